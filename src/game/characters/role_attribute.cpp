/*
 * Changes a fighter's speed for a time, and its health. One speed change runs at a time:
 * speed_change_id names it, and until SpeedBack takes its value off again, changes under another
 * id are ignored. ChangeSpeed shows an effect besides, unless the value is 0, and leaves the
 * change itself to ChangeSpeedNE.
 */
#include "game/characters/role_attribute.h"

#include "game/bullets/prefab_pool.h"
#include "game/foundation/content/resources_util.h"
#include "game/hud/hud_canvas.h"

void RoleAttribute::ChangeSpeed(std::string id, float value, float time) {
    // The same id only renews the time; the value is not added again, so repeated hits don't pile
    // up.
    if (speed_change_id == id && id != "null") {
        CancelCalls("SpeedBack");
        CallLater("SpeedBack", time);
        return;
    }
    if (speed_change_id != "null") return;
    ChangeSpeedNE(id, value, time);
    if (value == 0) return;
    if (const Template effect = ResourcesUtil::Load(value > 0 ? "effect_up" : "effect_down"))
        PrefabPool::Inst()->Take(effect, Position())->SetParent(object());
}

void RoleAttribute::ChangeSpeedNE(std::string id, float value, float time) {
    if (speed_change_id != "null") return;
    speed_change_value = value;
    speed_change_id = id;
    speed_rate += value;
    CallLater("SpeedBack", time);
}

void RoleAttribute::SpeedBack() {
    speed_change_id = "null";
    speed_rate -= speed_change_value;
}

void RoleAttribute::RestoreHealth(int value, bool) {
    hp += value;
    if (value >= 0) {
        if (const Ref<UICanvas> screen = UICanvas::GetInstance()) screen->ShowTextHp(Position(), value, 2, Name());
        hp = std::min(hp, max_hp);
        if (const Template effect = PrefabManager::GetPrefab(PrefabName::effect_health)) Clone(effect, object());
    } else
        hp = std::max(hp, 0);
    OnHpChanged(float(hp), float(max_hp));
}

CLASS(RoleAttribute, Behaviour) {
    FIELDS(camp, speed, speed_rate, max_hp, hp, deviation, critical);
    METHODS(SpeedBack);
}
