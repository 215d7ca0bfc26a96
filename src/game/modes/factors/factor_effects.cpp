/*
 * Implements the effects that a factor's rules can call on, and lists which events they may
 * answer. AbstractFactorEffect casts the target and calls Act, which reads its settings from the
 * rule's parameters. The effects are shared constants without state of their own, so how often a
 * foe has come back is kept on the foe, in EnemyCopyTag. Copying a foe raises an event in turn, to
 * which another rule can attach something to see.
 */
#include "game/modes/factors/factor_effects.h"

#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/effects/buffs/buff.h"
#include "game/enemies/enemy_controller.h"
#include "game/enemies/way_points.h"
#include "game/foundation/content/resources_util.h"
#include "game/modes/defence/defence_map.h"
#include "game/modes/factors/static_custom_factor_manager.h"
#include "game/weapons/hand.h"

namespace {

using Type = ParamConfig::ParamType;

// A foe that falls gets up again, as a copy of itself.
class EnemyCopyEffect : public AbstractFactorEffect<Object> {
    // These defaults hold where a rule leaves the parameter out: a chance of 100 in 100, one
    // return, and a delay of 0.5.
    const ParamConfig probability{"Probability", "100", Type::Int}, most{"MaxCopyTimes", "1", Type::Int},
        delay{"ShowDelay", "0.5", Type::Float};

    std::string EffectName() const override { return "EnemyReborn"; }
    std::vector<ParamConfig> ParamConfigs() const override { return {probability, most, delay}; }
    void Act(const FactorParams& paramDic, Object& target) const override;

    static bool CanBeCopied(const RGEController& enemy);
    static Ref<RGEController> Copy(RGEController& origin, int generation);
    static void Revive(RGEController& copy);
    static void JoinWave(const Ref<RGEController>& copy, const Ref<Object>& goal);
};

bool EnemyCopyEffect::CanBeCopied(const RGEController& enemy) {
    return !enemy.HasTag(emEnemyTag::Boss | emEnemyTag::CannotCopy) && !enemy.object()->Get("EnemyAI05") &&
           !enemy.object()->Get("EnemyAIChestBattery");
}

// It has been cloned with whatever the last blow and its buffs had done to the origin.
void EnemyCopyEffect::Revive(RGEController& copy) {
    // The buffs go at once and before the values below are set, so nothing they do on leaving can
    // overwrite these.
    for (const Ref<RGBuff>& buff : copy.object()->GetAllInChildren<RGBuff>(true)) DestroyNow(buff->object());
    copy.role_attribute->hp = copy.role_attribute->max_hp;
    copy.role_attribute->speed_rate = 0;
    if (const Ref<BoxCollider> body = copy.Get<BoxCollider>()) body->SetEnabled(true);
    // Friction is read from the template of the same enemy_id, since the clone has whatever value
    // the origin had when it fell.
    if (const Ref<RGEController> kind = ResourcesUtil::Load<RGEController>(copy.enemy_id)) copy.friction = kind->friction;
    if (copy.body_render) copy.body_render->colour = Colour::white;
    if (copy.anim) copy.anim->speed = 1;
    copy.HitBack();
}

// In a defence the wave waits for it, and it walks on from where its origin fell.
void EnemyCopyEffect::JoinWave(const Ref<RGEController>& copy, const Ref<Object>& goal) {
    const Ref<MapManagerDefence> map = MapManagerDefence::Instance();
    // Outside a defence there is no such map, and the copy needs none of this.
    if (!map) return;
    map->OnEnemyCreate(copy);
    // Goes together with OnEnemyCreate: the map hears of the copy's arrival and also of its death.
    copy->onEnemyDead.Add(map, &MapManagerDefence::OnEnemyDead);
    copy->SetDefaultTarget(goal);
    if (const Ref<WayPointer> point = PartOf<WayPointer>(goal)) point->Register(copy);
}

Ref<RGEController> EnemyCopyEffect::Copy(RGEController& origin, int generation) {
    const Ref<Object> fallen = origin.object();
    // Whatever a clip has moved, tinted or switched would stay so on the clone.
    const bool posed = origin.anim && origin.anim->HasParameter("dead");
    // Setting the same controller again puts the animated values back before the clone is taken.
    // The trigger after the cloning sends the origin into its death once more.
    if (posed) origin.anim->SetController(origin.anim->controller);
    const Ref<Object> made = Clone(fallen, fallen->Position(), fallen->WorldRotation(), fallen->Parent());
    if (posed) origin.anim->SetTrigger("dead");
    // The clone of a copy already carries a tag, which is reused and given the new number.
    made->GetOrAdd<EnemyCopyTag>()->CopyTimes = generation;
    // The names add up: "a" becomes "a_reborn_1", and its own copy "a_reborn_1_reborn_2".
    made->name = fallen->name + "_reborn_" + std::to_string(generation);
    const Ref<RGEController> copy = made->Get<RGEController>();
    copy->enemyTag |= emEnemyTag::Copy;
    copy->facing = origin.facing;
    // The generation is at least 1, so the seed differs from the origin's and the copy doesn't
    // repeat its draws, yet the result can be reproduced. Seed 12 gives 13 for generation 1, and
    // 13 gives 15 for generation 2.
    copy->SetRGRandomSeed(origin.rg_random.seed ^ generation);
    Revive(*copy);
    // A temporary foe's copy stays out of the wave's count.
    if (!Share(origin.enemyTagRunTime, emEnemyTagRunTime::TempEnemy)) JoinWave(copy, origin.defaultTarget());
    return copy;
}

void EnemyCopyEffect::Act(const FactorParams& paramDic, Object& target) const {
    const Ref<RGEController> origin = target.Get<RGEController>();
    if (!origin) return;
    // Drawn before the other conditions are looked at, so a fall uses up one random number whether
    // or not a copy is allowed. With a Probability of 30, a draw of 29 passes and 30 doesn't.
    const bool drawn = origin->rg_random.Range(0, 100) < probability.GetIntValue(paramDic);
    const Ref<EnemyCopyTag> tag = target.Get<EnemyCopyTag>();
    // With MaxCopyTimes at 2, an untagged foe leaves copy 1, that one leaves copy 2, and copy 2
    // has reached the limit and stays down.
    if (!drawn || (tag && tag->CopyTimes >= most.GetIntValue(paramDic)) || !CanBeCopied(*origin)) return;

    const Ref<Object> copy = Copy(*origin, tag ? tag->CopyTimes + 1 : 1)->object();
    // Raised before the copy is hidden, so an effect tied to it shows at the start of the delay
    // and not at its end.
    StaticCustomFactorManager::EventDispatch("EnemyCopyInstantiate", copy);
    origin->AddExtraEnemy(1);
    copy->SetActive(false);  // before it starts: its set-up wakes it when it is shown
    // Either object may be gone when the delay is over. If the origin is still there, the copy
    // appears where it lies by then, not where it lay when cloned.
    After(delay.GetFloatValue(paramDic), [copy, origin] {
        if (!copy) return;
        if (origin) copy->SetPosition(origin->Position());
        copy->SetActive(true);
    });
}

// Something to see, where the target stands.
class VFXEffect : public AbstractFactorEffect<Object> {
    const ParamConfig name{"FxName", "", Type::String};

    std::string EffectName() const override { return "VFX"; }
    std::vector<ParamConfig> ParamConfigs() const override { return {name}; }
    void Act(const FactorParams& paramDic, Object& target) const override {
        const std::string wanted = name.GetStringValue(paramDic);
        if (wanted.empty()) return Complain("特殊因子：VFXEffect无法触发空特效");
        if (!Content::HasTemplate(wanted)) return Complain("特殊因子：特效'" + wanted + "'不存在");
        // Placed among the temporary objects and not under the target, so it remains visible when
        // the target is switched off, as a fresh copy is right after its event.
        Clone(ResourcesUtil::Load(wanted), target.Position(), {}, Hits::TempObjects());
    }
};

class RebornTwiceEffect : public AbstractFactorEffect<RGController> {
    std::string EffectName() const override { return "RebornTwice"; }
    // Assigns in both cases: where the save already has has_reborn_twice set, the hero's flag
    // becomes false.
    void Act(const FactorParams&, RGController& hero) const override { hero.CanRebornTwice = !PlayerSaveData::has_reborn_twice; }
};

// A weapon as a gift.
class EquipWeaponEffect : public AbstractFactorEffect<Object> {
    const ParamConfig name{"WeaponName", "", Type::String};

    std::string EffectName() const override { return "EquipWeapon"; }
    std::vector<ParamConfig> ParamConfigs() const override { return {name}; }
    void Act(const FactorParams& paramDic, Object& target) const override {
        Log("add weapon");
        const std::string wanted = name.GetStringValue(paramDic);
        if (wanted.empty()) return Complain("特殊因子：生成武器id为空");
        const Template kind = ResourcesUtil::Load(wanted);
        if (!kind) return;
        const Ref<Object> weapon = Clone(kind, target.Position() + Vec2{0, -1});
        weapon->name = kind->name;
        // A target that is no hero leaves the weapon lying at the spot where it was made.
        if (const Ref<RGController> hero = target.Get<RGController>()) hero->hand->PickUpItem(weapon, false);
    }
};

}  // namespace

// The statics live until the program ends, which the manager's bare pointers rely on. A new effect
// has to be entered in this list to be found by name.
const CustomFactorManager::Effects& FactorEffects() {
    static const EnemyCopyEffect copy;
    static const VFXEffect sight;
    static const RebornTwiceEffect revival;
    static const EquipWeaponEffect gift;
    static const CustomFactorManager::Effects all{&copy, &sight, &revival, &gift};
    return all;
}

// The factor check reads this table, while dispatching doesn't consult it. Its names must match
// the strings given to EventDispatch, such as "FactorAddTalk" from the stone.
const std::map<std::string, std::vector<std::string>>& EventSupportDic() {
    static const std::map<std::string, std::vector<std::string>> supported{{"EnemyDead", {"EnemyReborn", "VFX"}},
                                                                           {"EnemyCopyInstantiate", {"VFX"}},
                                                                           {"ControllerRebornConfirm", {"RebornTwice"}},
                                                                           {"FactorAddTalk", {"EquipWeapon"}}};
    return supported;
}

CLASS(EnemyCopyTag, Behaviour) {}
