/*
 * Hangs a clone of a buff on its target, fits its sign to the target's height and credits it to
 * its source.
 */
#include "game/effects/buffs/buff.h"

#include "game/bullets/hits.h"
#include "game/effects/buffs/marks.h"

Ref<Object> AttachBuff(const Template& buff, const Ref<Object>& target, bool is_enemy, const Ref<Object>& source, bool several) {
    if (!buff || !target || (!several && target->Find(buff->name))) return {};
    const Ref<Object> given = Clone(buff, target->Position());
    if (const Ref<RGBuff> effect = given->Get<RGBuff>()) effect->is_enemy = is_enemy;
    // The search above finds a buff by its template's name.
    given->name = buff->name;
    given->SetParent(target);
    // Whoever is taller than the others wears its signs higher.
    constexpr float usual_height = 2;
    const Ref<BuffPivot> pivot = target->Get<BuffPivot>();
    // A position_y of 3 lifts the sign by 1 unit, one of 1.5 lowers it by .5. Without a pivot it
    // stays.
    if (const Ref<Object> sign = pivot ? given->Find("sign") : Ref<Object>())
        sign->SetLocalPosition(sign->LocalPosition() + Vec2{0, pivot->position_y - usual_height});
    Hits::Credit(given, source);
    return given;
}

CLASS(RGBuff, Behaviour) {
    FIELDS(is_enemy, buff_time, canMultiple);
    METHODS(BuffEnd);
}
