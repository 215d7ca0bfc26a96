/*
 * Hangs a clone of a buff on its target, unless one of the same name is there and several is
 * false.
 */
#include "game/effects/buff.h"

#include "game/characters/offensive_interface.h"

Ref<Object> AttachBuff(const Template& buff, const Ref<Object>& target, bool is_enemy, const Ref<Object>& source, bool several) {
    if (!buff || !target || (!several && target->Find(buff->name))) return {};
    const Ref<Object> given = Clone(buff, target->Position());
    if (const Ref<RGBuff> effect = given->Get<RGBuff>()) effect->is_enemy = is_enemy;
    // The search above goes by this name, so the clone must bear its template's.
    given->name = buff->name;
    given->SetParent(target);
    if (const Ref<OffensiveInterface> effect = given->Get<OffensiveInterface>()) effect->SetSourceObject(source);
    return given;
}

CLASS(RGBuff, Behaviour) {
    FIELDS(is_enemy, buff_time, canMultiple);
    METHODS(BuffEnd);
}
