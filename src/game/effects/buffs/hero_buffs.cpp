// What does a hero good for a while. Enemies have nothing of it.
#include "game/bullets/flight/bat.h"
#include "game/bullets/hits.h"
#include "game/bullets/offensive_interface.h"
#include "game/characters/role_attribute_player.h"
#include "game/effects/buffs/buff.h"

// Mends his armour point by point.
class BuffArmor : public RGBuff {
public:
    void WhenStarted() override {
        // On an enemy it goes at once.
        Destroy(object(), is_enemy ? 0 : buff_time);
        if (!is_enemy) GetArmor();
    }
    // The first point comes at the start, the next ones 1.6 seconds apart: a buff_time of 6 gives
    // points at 0, 1.6, 3.2 and 4.8, so 4 in all.
    void GetArmor() {
        if (const Ref<RoleAttributePlayer> hero = GetInParents<RoleAttributePlayer>()) hero->RestoreArmor(1, false);
        CallLater("GetArmor", 1.6f);
    }
};

class BuffAtkSpeedChange : public RGBuff {
public:
    int change_val = 0;  // percent of his weapons' speed

    // The hero is told the duration too, so the end of this object has nothing to undo.
    void WhenStarted() override {
        Destroy(object(), is_enemy ? 0 : buff_time);
        if (const Ref<RoleAttributePlayer> hero = GetInParents<RoleAttributePlayer>(); hero && !is_enemy)
            hero->ChangeAtkSpeedTemp(change_val, buff_time);
    }
};

// Lets one bat fly for him.
class BuffBat : public RGBuff, public OffensiveInterface {
public:
    Template bullet_bat;
    Ref<Object> source_object;

    void SetSourceObject(Ref<Object> value) override { source_object = value; }
    Ref<Object> GetSourceObject() override { return source_object; }
    // The source must be set before this, since the bat gets it only here. The bat hangs among the
    // temporary objects and not below the buff, so the buff's end doesn't take it along. The
    // template must carry a BulletBat.
    void WhenStarted() override {
        const Ref<BulletBat> bat = Clone(bullet_bat, Position(), {}, Hits::TempObjects())->Get<BulletBat>();
        bat->source_object = source_object;
        bat->move_angle = -180;
        Destroy(object(), buff_time);
    }
};

CLASS(BuffArmor, RGBuff) { METHODS(GetArmor); }
CLASS(BuffAtkSpeedChange, RGBuff) { FIELDS(change_val); }
CLASS(BuffBat, RGBuff) { FIELDS(bullet_bat); }
