// Weapons that the special button eats.
#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/callable_by_message.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/forge.h"
#include "game/lobby/paid_ahead.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/run/music_manager.h"
#include "game/run/random_behaviour.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon_item_base.h"

// A part of a food: one thing that it does to the hero who ate it.
class IWeaponEatEffect {
public:
    virtual ~IWeaponEatEffect() = default;
    virtual void MakeEffect(Ref<RGController> controller) = 0;
};

struct InterruptableCharacterSkill {
    int skillIndex = 0;
    std::string characterScriptType;  // exactly this class of hero
};

// Makes its weapon a food: the special button starts the eating clip, at whose end the food is gone and has its effects.
class WeaponSpecialEatable : public Behaviour, public IWeaponSpecial, public CallableByMessage {
public:
    std::string animTriggerName;
    Sound animAudioClip;
    bool shouldSwitchAfterEat = true;
    std::vector<Ref<IWeaponEatEffect>> eatEffects;
    Ref<RGWeapon> weapon;
    bool isSpecialWeapon = true;
    std::vector<InterruptableCharacterSkill> interruptableCharacterSkills = {{0, "C01Controller"}};  // he would hold a second one

    void WhenStarted() override;
    bool isSpecial() override { return isSpecialWeapon; }
    void WeaponSpecial(bool isDown) override;
    bool isFrontWeapon() const { return Eater() && Eater()->hand->front_weapon == weapon; }
    void OnSpecialAnimFinish();  // called by the eating clip
    void BeEaten();
    bool OffersToPeers(std::string_view method) const override { return method == "BeEaten"; }

private:
    bool eaten = false;

    Ref<RGController> Eater() const { return weapon ? PartOf<RGController>(weapon->controller) : nullptr; }
    void InterruptCharacterSkill();
    void TriggerAnim();
};

void WeaponSpecialEatable::WhenStarted() {
    eatEffects = object()->GetAll<IWeaponEatEffect>();
    weapon = Get<RGWeapon>();
}

void WeaponSpecialEatable::WeaponSpecial(bool isDown) {
    if (!isDown || !weapon || !object()->ActiveSelf()) return;  // a wolf has put it away
    InterruptCharacterSkill();
    TriggerAnim();
}

void WeaponSpecialEatable::InterruptCharacterSkill() {
    const Ref<RGController> hero = Eater();
    if (!hero || !hero->skillCasting) return;
    for (const auto& [skill, hero_class] : interruptableCharacterSkills)
        if (hero_class == hero->Class().name && skill == hero->skillIndex) return hero->RoleSkillEnd();
}

void WeaponSpecialEatable::TriggerAnim() {
    weapon->anim->SetTrigger(animTriggerName);
    if (const Ref<RGController> hero = Eater(); isFrontWeapon() && hero->IsLocalPlayer()) {
        // The hand goes on aiming; the food stays at the mouth.
        object()->SetParent(hero->hand->object()->Parent());
        object()->SetLocalRotation({});
        hero->hand->RemoveWeaponFlush();
    }
    if (weapon->weapon_item) weapon->weapon_item->Drop({});
}

void WeaponSpecialEatable::OnSpecialAnimFinish() {
    if (isFrontWeapon()) NetPlayerController::ChangeWeaponForGood(Eater(), object(), "BeEaten");
}

// He may have put it away meanwhile, or dropped it: then it stays.
void WeaponSpecialEatable::BeEaten() {
    const Ref<RGController> hero = Eater();
    if (!hero || std::exchange(eaten, true)) return;  // of several presses all may arrive when the host is late
    NetPlayerController::InTurn(hero, [&] {
        const bool in_hand = isFrontWeapon();
        hero->hand->RemoveWeapon(weapon);
        const auto before = BattleData::data().attributeAddition;
        for (const Ref<IWeaponEatEffect>& effect : eatEffects) effect->MakeEffect(hero);
        // Eaten at home, for the next run: from here on it is one or the other.
        if (Get<WeaponOfTheRack>() && BattleData::data().attributeAddition != before) PaidAhead::Note(), KeptAtHome::KeepAll();
        if (shouldSwitchAfterEat && in_hand) hero->hand->SwitchWeapon();
        hero->OfferFusion();
    });
    RGMusicManager::Inst()->PlayEffect(animAudioClip);
}

// --- What food does ---

// Who knows about pots gets more out of food, too.
static int Portion(int value, int extra) { return BattleData::data().HasBuff(emBuff::ExpertPot) ? value + extra : value; }

// For the rest of the run. The run's record is that of this device's hero: another player's meal leaves it alone.
static void RaiseMaximum(const Ref<RGController>& hero, emRoleAttribute maximum, int by) {
    hero->role_attribute->ChangeAttribute(maximum, by);
    if (hero->IsLocalPlayer()) BattleData::data().ChangeAttribute(maximum, by);
}

class WeaponEatHpRestore : public Behaviour, public IWeaponEatEffect {
public:
    int hpValue = 0, extraValue = 0;

    void MakeEffect(Ref<RGController> hero) override { hero->role_attribute->RestoreHealth(Portion(hpValue, extraValue), false); }
};

class WeaponEatEnergyRestore : public Behaviour, public IWeaponEatEffect {
public:
    int energyValue = 0, extraValue = 0;

    void MakeEffect(Ref<RGController> hero) override {
        hero->role_attribute->RestoreEnergy(Portion(energyValue, extraValue), false, false);
    }
};

class WeaponEatHpAndEnergyRestore : public Behaviour, public IWeaponEatEffect {
public:
    int hpValue = 0, extraHpValue = 0, energyValue = 0, extraEnergyValue = 0;

    void MakeEffect(Ref<RGController> hero) override {
        hero->role_attribute->RestoreHealthAndEnergy(Portion(hpValue, extraHpValue), Portion(energyValue, extraEnergyValue), false);
    }
};

// Food that makes a healthy hero stronger, and only heals a hurt one.
class WeaponEatMaxHpUp : public Behaviour, public IWeaponEatEffect {
public:
    int hpValue = 0, extraValue = 0;

    void MakeEffect(Ref<RGController> hero) override {
        const int portion = Portion(hpValue, extraValue);
        if (hero->role_attribute->hp == hero->role_attribute->max_hp) RaiseMaximum(hero, emRoleAttribute::MaxHp, portion);
        hero->role_attribute->RestoreHealth(portion, false);
    }
};

class WeaponEatMaxEnergyUp : public Behaviour, public IWeaponEatEffect {
public:
    int energyValue = 0, extraValue = 0;

    void MakeEffect(Ref<RGController> hero) override { RaiseMaximum(hero, emRoleAttribute::MaxEnergy, Portion(energyValue, extraValue)); }
};

class WeaponEatMaxArmorUp : public Behaviour, public IWeaponEatEffect {
public:
    int armorValue = 0, extraValue = 0;

    void MakeEffect(Ref<RGController> hero) override {
        const int portion = Portion(armorValue, extraValue);
        RaiseMaximum(hero, emRoleAttribute::MaxArmor, portion);
        hero->role_attribute->RestoreArmor(portion, false);
    }
};

// Food that raises the hero's greatest health, or lowers it. It never kills.
class WeaponEatMaxHpBet : public SerializedRandomBahaviour, public IWeaponEatEffect {
public:
    float successPossibility = .5f;
    int hpUpAmount = 1, extraHpAmount = 1;

    void WhenStarted() override { SetUpRGRandom(); }
    void MakeEffect(Ref<RGController> hero) override;
};

void WeaponEatMaxHpBet::MakeEffect(Ref<RGController> hero) {
    const int stake = Portion(hpUpAmount, extraHpAmount);
    if (rg_random.Range(0.f, 1.f) >= successPossibility) {
        hero->GetHurtHp(std::min(stake, hero->role_attribute->hp - 1), hero->object());
        return RaiseMaximum(hero, emRoleAttribute::MaxHp, -stake);
    }
    RaiseMaximum(hero, emRoleAttribute::MaxHp, stake);
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowTextHp(hero->Position(), stake, 2, hero->Name());
    Clone(PrefabManager::GetPrefab(PrefabName::effect_health), hero->object());
}

struct WeaponWeight {
    std::vector<int> levels;  // drop levels
    int weight = 0;
};

// Food with a weapon inside.
class WeaponEatGift : public SerializedRandomBahaviour, public IWeaponEatEffect {
public:
    std::vector<WeaponWeight> weaponWeights;

    void WhenStarted() override { SetUpRGRandom(); }
    void MakeEffect(Ref<RGController> hero) override;

private:
    std::vector<int> DrawLevels();
};

std::vector<int> WeaponEatGift::DrawLevels() {
    int total = 0;
    for (const WeaponWeight& entry : weaponWeights) total += entry.weight;
    int drawn = rg_random.Range(0, total);
    for (const WeaponWeight& entry : weaponWeights)
        if ((drawn -= entry.weight) < 0) return entry.levels;
    return {};
}

void WeaponEatGift::MakeEffect(Ref<RGController> hero) {
    std::vector<std::string> pool;
    for (const int level : DrawLevels())
        for (const WeaponDropRow& row : WeaponDropInfo::info().level2Weapon.at(level)) pool.push_back(row.name);
    if (pool.empty()) throw std::runtime_error("无法生成武器");
    const std::string& name = pool[rg_random.Range(0, int(pool.size()))];
    Hits::Spark(PrefabManager::GetPrefab(PrefabName::fusion_effect), hero->Position());
    const Ref<Object> gift = Clone(ResourcesUtil::Load(name), hero->Position());
    gift->name = name;
    if (hero->IsLocalPlayer()) gift->Get<RGWeapon>()->StatisticPickCount();
    hero->hand->PickUpItem(gift, false);
    ItemForge::PassOn(object(), gift);
}

RECORD(InterruptableCharacterSkill) { FIELDS(skillIndex, characterScriptType); }
RECORD(WeaponWeight) { FIELDS(levels, weight); }
CLASS(WeaponSpecialEatable, Behaviour) {
    FIELDS(animTriggerName, animAudioClip, shouldSwitchAfterEat, isSpecialWeapon, interruptableCharacterSkills);
    METHODS(OnSpecialAnimFinish, BeEaten);
    CLIP_EVENTS("OnSpecialAnimFinish");
}
CLASS(WeaponEatHpRestore, Behaviour) { FIELDS(hpValue, extraValue); }
CLASS(WeaponEatEnergyRestore, Behaviour) { FIELDS(energyValue, extraValue); }
CLASS(WeaponEatHpAndEnergyRestore, Behaviour) { FIELDS(hpValue, extraHpValue, energyValue, extraEnergyValue); }
CLASS(WeaponEatMaxHpUp, Behaviour) { FIELDS(hpValue, extraValue); }
CLASS(WeaponEatMaxEnergyUp, Behaviour) { FIELDS(energyValue, extraValue); }
CLASS(WeaponEatMaxArmorUp, Behaviour) { FIELDS(armorValue, extraValue); }
CLASS(WeaponEatMaxHpBet, RandomBehaviour) { FIELDS(successPossibility, hpUpAmount, extraHpAmount); }
CLASS(WeaponEatGift, RandomBehaviour) { FIELDS(weaponWeights); }
