/*
 * Keeps a hero's armour, health, energy and skill clock. SetUpChar builds the maxima in layers,
 * from talents, level, factors and the run's additions, and only then takes over stored health and
 * energy, because a stored value may stand for full. In play, the owner's device passes health and
 * energy on through its NetPlayerController, and other devices apply changes with sync set.
 * ArmorReload, SkillReload and EnergyReLoad add up the time of a frame, so they keep their pace
 * only if called once in each.
 */
#include "game/characters/role_attribute_player.h"

#include <cmath>

#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/characters/heroes/skills.h"
#include "game/characters/maxima.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/furniture_gains.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/multiplayer/teammate_hp.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/weapons/hand.h"

namespace {

BattleData& Run() { return BattleData::data(); }
bool Has(emBattleFactor factor) { return Run().CompareFactor(factor); }

void Attach(PrefabName effect, const Ref<Object>& to) {
    if (const Template prefab = PrefabManager::GetPrefab(effect)) Clone(prefab, to);
}

// What fires by itself found too little, and goes on when there is enough again.
void GoOnFiring(const RGController& hero) {
    const Ref<RGWeapon> weapon = hero.hand ? hero.hand->front_weapon : Ref<RGWeapon>();
    // Leaves out a hero who is stunned or fallen, a weapon put away, one that doesn't fire by
    // itself and one that is firing already.
    if (hero.awake && weapon && weapon->object()->Active() && weapon->_autoAttack() && !weapon->atk_b() && weapon->TakesHeldKey())
        weapon->CheckAutoAttack();
}

// Below 0 a run that was stored means full.
int Stored(int value, int most) { return value < 0 ? most : std::clamp(value, 1, std::max(1, most)); }

}  // namespace

Ref<RGController> RoleAttributePlayer::controller() { return Get<RGController>(); }
SkillInfo& RoleAttributePlayer::skillInfo() { return controller()->skillInfo(); }
bool RoleAttributePlayer::skillCasting() { return controller()->skillCasting; }
float RoleAttributePlayer::skillCd() { return skillInfo().cd; }
bool RoleAttributePlayer::is_local_player() { return controller()->IsLocalPlayer(); }
bool RoleAttributePlayer::skill_ready() {
    // A skill with charges needs one in store; for the others the clock must have counted up to
    // cd.
    const SkillInfo& skill = skillInfo();
    return skill.hasMultiCount() ? skill.count > 0 : this_skill_time >= skill.cd;
}

// Adds to the values it finds, those of the skill included, so a second call on the same hero
// would count everything twice.
void RoleAttributePlayer::SetUpChar() {
    SkillInfo& skill = skillInfo();
    const Maxima learnt = AddedByTalents(Run());
    max_hp += learnt.hp, max_armor += learnt.armor, max_energy += learnt.energy;
    if (Run().HasBuff(emBuff::MasterContinuous) && skill.hasMultiCount()) skill.maxCount += 1;

    // On other devices a hero has its owner's level, but this device's furniture.
    const bool in_company = !GameUtil::IsSingleGameOrHeroRoomMultiGame();
    BattleData* const owners = in_company ? NetPlayerController::RecordOf(controller()) : nullptr;
    if (in_company) {
        const auto furniture = [](emRoomObject object) {
            const auto level = Run().furnitureLevel.find(int(object));
            return level == Run().furnitureLevel.end() ? 0 : level->second;
        };
        if (owners) c_level = owners->heroLevel;
        speed += FurnitureGains::Speed(furniture(emRoomObject::Planet));
        critical += FurnitureGains::Critical(furniture(emRoomObject::Book));
    } else {
        // A character the save has no entry for keeps the level it came with.
        if (RGSaveManager::Exists() && c_index < int(RGSaveManager::Inst()->char_list.size()))
            c_level = RGSaveManager::Inst()->char_list[std::size_t(c_index)].level;
        speed += FurnitureGains::Speed(PlayerSaveData::furniture_plant_level);
        critical += FurnitureGains::Critical(PlayerSaveData::furniture_book_level);
    }

    // Each level keeps what the lower ones gave: level 3 means 1 health, 1 armour and 20 energy
    // more.
    if (c_level >= 1) max_hp += 1;
    if (c_level >= 2) max_armor += 1;
    if (c_level >= 3) max_energy += 20;
    if (c_level >= 4) skill.cd -= 2;
    if (c_level >= 6) Run().LearnBuffCharctor(default_buff, true);

    // The factors multiply what the level has left: a cd of 10 is 8 at level 4, and DoubleCd makes
    // that 16.
    if (Run().HasBuff(emBuff::SkillCd)) skill.cd *= RGGameConst::BUFF_CD_FACTOR;
    if (Has(emBattleFactor::Huge)) atk += 2, max_hp += 4, max_armor += 1, speed -= 1;
    if (Has(emBattleFactor::Tiny)) {
        atk -= 1;
        // Held at 1 or more, since a maximum of 2 would otherwise become 0.
        max_hp = std::max(1, max_hp - 2);
        max_armor = std::max(1, max_armor - 1);
        speed += 1.5f;
    }
    // These two come after talents, level and size, so LackEnergy halves the whole sum and LackHp
    // leaves 1 whatever was added. ChangeAttribute applies both again to later additions.
    if (Has(emBattleFactor::LackEnergy)) max_energy /= 2;
    if (Has(emBattleFactor::LackHp)) max_hp = 1;
    if (Has(emBattleFactor::InfiniteEnergy)) StartRoutine(RestoringEnergy());
    if (Has(emBattleFactor::DoubleCd)) skill.cd *= 2;
    if (Has(emBattleFactor::HalfCd)) skill.cd *= .5f;
    hp = max_hp;  // until it is known: the bars, which hear of what is added, would warn
    SetUpAddition();
    if (Run().IsDefenceMode()) controller()->OnAdditionLevelChanged();  // before what the run has kept, which counts its levels already

    if (owners) {
        // With a maximum of 7, a stored -1 becomes 7, 9 becomes 7 and 0 becomes 1, so nobody
        // starts out fallen. The record is corrected along with the hero.
        hp = owners->hp = Stored(owners->hp, max_hp);
        if (owners->energy < 0) owners->energy = max_energy;
        _energy = owners->energy;
    } else {
        hp = Stored(Run().hp, max_hp);
        // A negative number is the mark for full, and the run keeps it rather than a fixed amount.
        if (Run().hp >= 0) Run().SetHp(hp);
        _energy = Run().energy < 0 ? max_energy : std::min(Run().energy, max_energy);
    }
    if (Has(emBattleFactor::RandomCharactor)) {
        const BattleData& run = owners ? *owners : Run();
        // A new character has other maxima, so shares of them replace the amounts taken over
        // above. They are rounded up: half of 7 is 4.
        hp = std::max(1, int(std::ceil(run.hpPercentage * float(max_hp))));  // he may have lain on the floor as the others went on
        _energy = int(std::ceil(run.energyPercentage * float(max_energy)));
    }
    if (owners) {
        const Ref<Object> bar = Clone(ResourcesUtil::Load("teammate_hp"), object());
        bar->name = "hp_bar";
        NetControllerManager::Inst()->id2Controllers.at(controller()->p_index)->SetTeammateBar(bar->Get<NetTeammateHp>());
    }
    // Waits until the maxima and cd are final, for he starts with full armour and a ready skill.
    armor = max_armor;
    this_skill_time = skill.cd;
    skill.count = skill.maxCount;
}

void RoleAttributePlayer::SetUpAddition() {
    // A friend has paid the altar with his own health.
    const BattleData* const owners = NetPlayerController::RecordOf(controller());
    // This is a copy, so the loop doesn't depend on the record while ChangeAttribute runs.
    const auto additions = (owners ? *owners : Run()).attributeAddition;
    for (const auto& [attribute, value] : additions) ChangeAttribute(attribute, value);
}

// A rise also fills: 3 of 7 health with +2 becomes 5 of 9. A cut lowers the maximum, and the
// present value only as far as it must: 3 of 7 with -5 becomes 2 of 2. Only the local hero's bars
// are redrawn.
void RoleAttributePlayer::ChangeAttribute(emRoleAttribute attribute, int value) {
    const Ref<UICanvas> screen = is_local_player() ? UICanvas::GetInstance() : Ref<UICanvas>();
    switch (attribute) {
        case emRoleAttribute::MaxHp:
            max_hp = Has(emBattleFactor::LackHp) ? 1 : std::max(1, max_hp + value);
            hp = std::clamp(hp + std::max(0, value), 1, max_hp);
            if (screen) screen->UpdateHpBar();
            break;
        case emRoleAttribute::MaxEnergy:
            // SetUpChar halves the maximum before the additions arrive, so each of them has to be
            // halved here: +50 counts as 25.
            if (Has(emBattleFactor::LackEnergy)) value /= 2;
            max_energy += value;
            _energy = std::max(0, std::min(_energy + std::max(0, value), max_energy));
            if (screen) screen->UpdateEnergyBar();
            break;
        case emRoleAttribute::MaxArmor:
            max_armor += value;
            armor = std::min(max_armor, std::max(0, armor + std::max(0, value)));
            if (screen) screen->UpdateArmorBar();
            break;
        case emRoleAttribute::Critic: critical += value; break;
        case emRoleAttribute::Defence: defence += value; break;
        // The value is in hundredths: 50 adds half a unit a second.
        case emRoleAttribute::MoveSpeed: speed += float(value) / 100; break;
        case emRoleAttribute::AttackSpeed:
            atk_speed += float(value) / 100;
            // Told after atk_speed has changed, so that the controller can read the new value.
            controller()->AttackSpeedChange();
            break;
        case emRoleAttribute::Deviation: deviation += float(value); break;
        case emRoleAttribute::ExtAddEnergy: break;
    }
}

void RoleAttributePlayer::ArmorReload() {
    // The first point after a blow takes armor_load and armor_rate together. Each point sets the
    // clock back to armor_load only, so the next takes just armor_rate: with 3 and 1, points come
    // after 4, 5 and 6 seconds.
    if (armor_time < armor_load + armor_rate) {
        armor_time += Time::Delta();
        return;
    }
    // HardShield keeps armour from growing back, but the clock still runs out, so Tenacious gets
    // its turn below.
    if (!Has(emBattleFactor::HardShield) && armor < max_armor) {
        ++armor;
        armor_time = armor_load;
        if (const Ref<UICanvas> screen = UICanvas::GetInstance(); screen && is_local_player()) screen->UpdateArmorBar();
    }
    TenaciousRestoreHp();
}

void RoleAttributePlayer::TenaciousRestoreHp() {
    // Heals up to half the maximum, rounded up: with 7 it stops at 4. It uses the armour's clock,
    // so these points come armor_rate apart too.
    if (!Has(emBattleFactor::Tenacious) || hp >= (max_hp + 1) / 2) return;
    armor_time = armor_load;
    ++hp;
    if (const Ref<UICanvas> screen = UICanvas::GetInstance(); screen && is_local_player()) screen->UpdateHpBar();
}

void RoleAttributePlayer::ReSetArmorReload() { armor_time = 0; }

// While this is true, this_skill_time counts down as time left; otherwise it counts up towards cd.
bool RoleAttributePlayer::TimeRunsOut() {
    const emSkillType type = skillInfo().skillType;
    return skillCasting() && (type == emSkillType::Lasting || type == emSkillType::Channel);
}

void RoleAttributePlayer::SkillReload() { SkillReload(Time::Delta()); }

// Moves the skill's clock on by one step. Charges fill one after another, a lasting skill uses up
// its time, and any other reloads until it is ready. The bar gets -1 as the count for a skill
// without charges.
void RoleAttributePlayer::SkillReload(float deltaTime) {
    SkillInfo& skill = skillInfo();
    const Ref<RGController> hero = controller();
    const auto show = [&](float time, float whole, int count, bool power) {
        if (const Ref<UICanvas> screen = UICanvas::GetInstance(); screen && hero->IsLocalPlayer())
            screen->UpdateSkillMask(time, whole, count, power);
    };
    const bool runs = TimeRunsOut();
    if (skill.hasMultiCount()) {
        if (skill.count < skill.maxCount) {
            this_skill_time += deltaTime;
            if (this_skill_time >= skill.cd) {
                ++skill.count;
                OnSkillReady();
                // With a full store the clock rests at cd; otherwise the next charge starts from
                // 0.
                this_skill_time = skill.count >= skill.maxCount ? skill.cd : 0;
            }
        }
        show(this_skill_time, skill.cd, skill.count, skill.skillType == emSkillType::PowerUp);
    } else if (runs && skill.maxTime > 0) {
        // A stunned hero loses nothing of the skill's time.
        if (hero->awake) this_skill_time -= deltaTime;
        if (this_skill_time <= 0) {
            // Set before RoleSkillEnd, so that a value written there is not overwritten.
            this_skill_time = skill.cd;
            hero->RoleSkillEnd();
        }
        show(this_skill_time, skill.maxTime, -1, false);
    } else if (runs)
        show(1, 1, -1, false);
    else if (!skill_ready()) {
        this_skill_time += deltaTime;
        if (skill_ready()) {
            // The last step may overshoot, and the bar should show exactly full.
            this_skill_time = skill.cd;
            OnSkillReady();
        }
        show(this_skill_time, skill.cd, -1, false);
    }
    // Holding the skill gathers charge beside the reload, and maxTime is the most it can gather.
    if (skill.skillType == emSkillType::Prepare && hero->skillCasting)
        skill.time = std::min(skill.time + deltaTime * ChargeSpeed(), skill.maxTime);
}

void RoleAttributePlayer::ReSetSkillReload() {
    SkillInfo& skill = skillInfo();
    if (!skill.hasMultiCount()) {
        this_skill_time = 0;
        return;
    }
    // Only a full store starts the clock anew. With 3 of 3 it begins at 0 and 2 remain; with 2 of
    // 3 and 4 seconds done, those 4 seconds are kept and 1 remains.
    if (skill.count == skill.maxCount) this_skill_time = 0;
    if (skill.count > 0) --skill.count;
}

void RoleAttributePlayer::ReflashSkillCd() {
    const SkillInfo& skill = skillInfo();
    // With charges this finishes the one being loaded: the next SkillReload finds the clock at cd
    // and adds it, unless the store is full.
    this_skill_time = skill.cd;
    if (const Ref<UICanvas> screen = UICanvas::GetInstance(); screen && is_local_player())
        screen->UpdateSkillMask(skill.cd, skill.cd, skill.hasMultiCount() ? skill.count : -1, false);
}

// Without charges, the clock is moved only if readiness really differs, so hearing "not ready"
// doesn't restart a reload that is half done. While a lasting skill runs, the clock means time
// left and is not touched.
void RoleAttributePlayer::SetReady(int charges) {
    SkillInfo& skill = skillInfo();
    if (skill.hasMultiCount())
        skill.count = std::clamp(charges, 0, skill.maxCount);
    else if (!TimeRunsOut() && skill_ready() != (charges > 0))
        this_skill_time = charges > 0 ? skill.cd : 0;
}

bool RoleAttributePlayer::CanDie() { return !RGGameProcess::Inst()->InTutorial() && !Run().IsSandboxEditing(); }

void RoleAttributePlayer::RestoreHealth(int value, bool sync) {
    const bool local = is_local_player();
    // Another player's hero changes only by synced values, and the dead can't be healed here.
    if ((!local && !sync) || controller()->dead) return;
    const Ref<UICanvas> screen = UICanvas::GetInstance();
    hp += value;
    // A gain stops at max_hp. A loss stops at 0, or at 1 where CanDie says no.
    if (value > 0) {
        if (screen) screen->ShowTextHp(Position(), value, 2, Name());
        hp = std::min(hp, max_hp);
        Attach(PrefabName::effect_health, object());
    } else if (hp < 1)
        hp = CanDie() ? 0 : 1;
    // A synced change ends here, or it would be sent out again as if it were new.
    if (!local || sync) return;
    if (screen) screen->UpdateHpBar();
    const Ref<NetControllerManager> net = NetControllerManager::Inst();
    // Sends the total and not the change, so it fits whatever the others had before.
    if (GameUtil::IsMultiGame() && net->localController) net->localController->SetHeroHp(hp);
}

void RoleAttributePlayer::RestoreEnergy(int value, bool sync, bool playEffect) {
    const bool local = is_local_player();
    // The owner's device takes only unsynced changes and the others only synced ones, so nothing
    // is counted twice.
    if (value == 0 || local == sync) return;
    const Ref<UICanvas> screen = UICanvas::GetInstance();
    _energy += value;
    if (value > 0) {
        if (screen) screen->ShowTextEnergy(Position(), value, 2, Name());
        _energy = std::min(_energy, max_energy);
        if (value > 8) Attach(PrefabName::effect_energy, object());
    } else
        _energy = std::max(0, _energy);

    if (local) {
        if (screen) screen->UpdateEnergyBar();
        // Others need to know at once when it runs out, and when it doesn't any more.
        bool tell = false;
        // lowEnergy is set when what is left wouldn't pay the same cost again: 5 less 3 leaves 2,
        // which is below 3. The next gain clears it, however small, and both are sent on; a cost
        // that leaves enough is not.
        if (value > 0 && lowEnergy) {
            lowEnergy = false;
            tell = true;
            const Ref<RGHand> hand = controller()->hand;
            if (hand && hand->front_weapon) hand->front_weapon->OnRestoreEnergyWhenLow();
        } else if (value < 0 && _energy < -value)
            lowEnergy = tell = true;
        if (value > 0) GoOnFiring(*controller());
        const Ref<NetControllerManager> net = NetControllerManager::Inst();
        if (tell && net->localController && (GameUtil::IsMultiGame() || DataUtil::IsHeroRoom()))
            net->localController->SetHeroEnergy(_energy);
    }
    if (playEffect) Attach(PrefabName::effect_energy, object());
}

void RoleAttributePlayer::RestoreHealthAndEnergy(int hpValue, int mpValue, bool sync) {
    const bool local = is_local_player();
    if ((hpValue == 0 && mpValue == 0) || local == sync) return;
    if (controller()->dead) return RestoreEnergy(mpValue, sync, false);  // a fallen friend with health would get up on the others' devices
    const Ref<UICanvas> screen = UICanvas::GetInstance();
    // One text for both amounts is why this doesn't simply call the two other methods.
    if (screen) screen->ShowTextHpAndMp(Position(), hpValue, mpValue, 2, Name());
    hp += hpValue;
    if (hpValue > 0) {
        hp = std::min(hp, max_hp);
        Attach(PrefabName::effect_health, object());
    }
    if (hp < 1) hp = RGGameProcess::Inst()->InTutorial() ? 1 : 0;
    _energy += mpValue;
    if (mpValue > 0) {
        _energy = std::min(_energy, max_energy);
        if (mpValue > 8) Attach(PrefabName::effect_energy, object());
    }
    // mpValue may be negative, so the floor is needed besides the cap above.
    _energy = std::max(0, _energy);
    if (!local) return;
    if (screen) screen->UpdateHpBar(), screen->UpdateEnergyBar();
    if (mpValue > 0) GoOnFiring(*controller());
    const Ref<NetControllerManager> net = NetControllerManager::Inst();
    if (!GameUtil::IsSingleGameOrHeroRoomMultiGame() && net->localController) {
        net->localController->SetHeroHp(hp);
        net->localController->SetHeroEnergy(_energy);
    }
}

void RoleAttributePlayer::RestoreArmor(int value, bool showText) {
    if (value == 0 || !is_local_player()) return;
    // HardShield refuses gains only; losses go on as usual.
    if (value > 0 && Has(emBattleFactor::HardShield)) return;
    const Ref<UICanvas> screen = UICanvas::GetInstance();
    armor += value;
    if (value > 0) {
        armor = std::min(armor, max_armor);
        if (screen && showText) screen->ShowTextArmor(Position(), value, 2, Name());
    } else {
        // The effect shows only when the blow asks for more than there was: 2 armour less 2 is 0
        // without it, 2 less 3 breaks through. It is put among the temporary objects and not on
        // the hero.
        if (armor < 0) {
            armor = 0;
            if (const Template effect = PrefabManager::GetPrefab(PrefabName::effect_armor))
                Clone(effect, Position(), {}, Hits::TempObjects());
        }
        // Goes off at each loss, also when armour is left.
        if (Run().HasBuff(emBuff::ShieldBlast)) Hits::Leave(PrefabManager::GetPrefab(PrefabName::explode_blast), Position(), object());
    }
    if (screen) screen->UpdateArmorBar();
}

// Adds the value now and takes the same amount off later, rather than bringing back an old total.
// So changes may overlap: 2 and 3 make 5, and each takes off only its own.
static Routine ForAWhile(Ref<RoleAttributePlayer> hero, float duration, void (*change)(RoleAttributePlayer&, int), int value) {
    change(*hero, value);
    co_await Seconds{duration};
    // The hero may have been destroyed during the wait.
    if (hero) change(*hero, -value);
}

void RoleAttributePlayer::ChangeDefenceTemp(int value, float duration) {
    StartRoutine(ForAWhile(
        Ref<RoleAttributePlayer>(this), duration, [](RoleAttributePlayer& hero, int by) { hero.defence += by; }, value));
}

void RoleAttributePlayer::ChangeAtkSpeedTemp(int change_val, float duration) {
    // Goes through ChangeAttribute so that the controller hears of the change both when it comes
    // and when it ends.
    StartRoutine(ForAWhile(
        Ref<RoleAttributePlayer>(this), duration,
        [](RoleAttributePlayer& hero, int by) { hero.ChangeAttribute(emRoleAttribute::AttackSpeed, by); }, change_val));
}

Routine RoleAttributePlayer::RestoringEnergy() {
    // Gives one point every tenth of a second and never ends, so it goes on once a full hero
    // spends energy again.
    while (true) {
        if (_energy < max_energy) {
            ++_energy;
            if (const Ref<UICanvas> screen = UICanvas::GetInstance()) screen->UpdateEnergyBar();
        }
        co_await Seconds{.1f};
    }
}

void RoleAttributePlayer::EnergyReLoad() {
    // At full energy the clock stands still and keeps the time it had.
    if (_energy >= max_energy) return;
    energy_time += Time::Delta();
    if (energy_time < 2) return;
    // One point comes every 2 seconds, and what the last step had beyond that is dropped.
    energy_time = 0;
    ++_energy;
    if (const Ref<UICanvas> screen = UICanvas::GetInstance(); screen && is_local_player()) screen->UpdateEnergyBar();
}

CLASS(RoleAttributePlayer, RoleAttribute) {
    FIELDS(max_armor, armor, max_energy, _energy, atk, in_skill_time, c_index, default_buff, atk_speed, defence, armor_load, armor_rate);
}
ENUM(emRoleAttribute) { VALUES(MaxHp, MaxEnergy, MaxArmor, Critic, Defence, MoveSpeed, AttackSpeed, Deviation, ExtAddEnergy); }
