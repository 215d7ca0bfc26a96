// The Werewolf's second skill: up to three attacks, each as strong as the charges that are left for it.
#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/heroes/skills.h"
#include "game/characters/heroes/werewolf.h"
#include "game/characters/role_attribute_player.h"
#include "game/effects/triggers/hp_restore.h"
#include "game/weapons/volleys.h"

// By the factor of an attack, from 1.
static constexpr std::array skill1ExtraPawCount{2, 4};
// Each has an entry more than the list above because only the final attack can reach a factor of
// 3.
static constexpr std::array skill1FinalSpurCount{2, 4, 4};
// For an attack to the right; x is mirrored when he faces left.
static constexpr Vec2 skill1SpurPosition{2, .4f};
static constexpr float spur_radius = 1.59375f;

void C10Controller::RoleSkill1() {
    if (BeginSkill()) RoleSkill1Start();
}

void C10Controller::RoleSkill1Start() {
    skill1StartTime = Time::Now();
    // Sets skillCasting, without which Skill1Update and Skill1AtkCheck would do nothing.
    ShowClaws(true);
    // Copied before the loop below spends the charges, since the whole combo is measured by it. Of
    // 9 charges it takes 7 and leaves 2.
    skill1ComboLevel = std::min(skillInfo().count, longest_combo);
    for (int i = 0; i < skill1ComboLevel; ++i) role_attribute->ReSetSkillReload();
    // Before the animator is told to start, because each attack it enters counts this down.
    Skill1FlushComboCount();
    anim->SetBool("skill_1_combo", true);
    // Held so near its end, the recharge would bring a charge in every frame.
    const float recharged = role_attribute->this_skill_time, whole = skillInfo().cd;
    // With a cooldown of 8, a recharge of 7.95 is held at 7.2, while one of 5 stays at 5.
    currentSkillAmount = std::abs(recharged - whole) <= .1f ? .9f * whole : recharged;
    Howl();
}

void C10Controller::Skill1Update() {
    if (!inSkill1()) return;
    // Written back in every frame, which keeps the recharge standing still until the combo is
    // over.
    role_attribute->this_skill_time = currentSkillAmount;
    // Ends the combo even if the clip's check doesn't. A faster animator shortens the limit too:
    // at a speed of 1.5 it is .8 seconds.
    if (Time::Now() - skill1StartTime > 1.2f / anim->speed) RoleSkillEnd();
}

void C10Controller::RoleSkill1End() {
    ShowClaws(false);
    anim->SetBool("skill_1_combo", false);
    UpdateShadowLock();
}

// Two charges to an attack, rounded up, three attacks at most: 1 or 2 charges give one, 3 or 4
// give two, 5 to 7 give three.
void C10Controller::Skill1FlushComboCount() { skill1ComboCount = std::min((skill1ComboLevel + 1) / 2, 3); }

void C10Controller::Skill1AtkCheck() {
    // Called from the clip, so an attack that has begun plays up to that point before the combo
    // stops.
    if (inSkill1() && skill1ComboCount < 1) RoleSkillEnd();
}

// Deals the charges out in order: two to the first attack, two to the second, the rest to the
// final one. Seven make 2, 2 and 3; three make 2, 1 and 0. The final attack asks with 3 here,
// although its animator state carries the index 2.
int C10Controller::GetComboFactor(int comboIndex) const {
    switch (comboIndex) {
        case 0: return std::min(skill1ComboLevel, 2);
        case 1: return std::clamp(skill1ComboLevel - 2, 0, 2);
        case 3: return std::max(skill1ComboLevel - 4, 0);
        default: return 0;
    }
}

void C10Controller::Skill1AtkAnimEnter(int index) {
    // Counted on entering, so Skill1AtkCheck already sees what is left after this attack.
    --skill1ComboCount;
    if (index == 2)
        Skill1AtkFinalCombo();
    else
        Skill1AtkNormalCombo(index);
    if (role_attribute->skill_ready()) CastStatue();
}

void C10Controller::Skill1AtkNormalCombo(int comboIndex) {
    // Has to be 1 or 2: the list of slashes is read at factor - 1, and at() throws outside it.
    const int factor = GetComboFactor(comboIndex);
    // The factor multiplies the finished damage, and only an attack with two charges heals.
    ClawAt(Position(), GetSkillDamage(4) * factor, GetSkillCritic(), factor > 1);
    const Vec2 direction = ComboDirection();
    const Ref<Object> paw = comboIndex == 0 ? pawLEffectTransform : pawREffectTransform;
    const float turn = comboIndex == 0 ? 1.f : -1.f;
    // One charge shows 2 slashes, two show 4, each turned 60 degrees further. The second attack
    // turns them the other way and starts from the right paw.
    for (int i = 0; i < skill1ExtraPawCount.at(std::size_t(factor - 1)); ++i)
        Later(float(i) * .02f, [=, this] {
            Show(slash, paw->Position() + direction * 1.5f, turn * 60 * float(i), {float(facing()), turn});
        });
    PlaySkillSound(skillInfo().audioClip());
    Tween dash = Skill1Move(direction, 3);
    // At the end of the dash, so the thorns grow where he arrives: one after the first attack, two
    // after the second.
    if (factor > 1) dash.OnComplete([=, this] { Skill1CreateThorn(comboIndex + 1); });
}

void C10Controller::Skill1AtkFinalCombo() {
    const Vec2 direction = ComboDirection();
    const float side = float(facing());
    // Tilted by his aim and shifted a little up or down with the direction of the attack.
    const Vec2 reach = Rotated(skill1SpurPosition * Vec2{side, 1}, fixed_angle * side) + Vec2{0, direction.y * .3f};
    const int factor = GetComboFactor(3), spurs = skill1FinalSpurCount.at(std::size_t(factor - 1));
    // Damage and critical chance are captured now, so the second tear hits as hard as the first
    // even if his health changes in between.
    const auto tear = [=, this, damage = GetSkillDamage(4) * factor, critical = GetSkillCritic()](Vec2 offset) {
        ClawAt(Position() + offset + direction * spur_radius, damage, critical, factor > 1);
        Skill1CreateSpur(spurs, Position() + offset, direction);
    };
    tear(reach);
    // Starts from wherever the dash has brought him by then, but keeps the direction of the first.
    Later(.1f, [=, this] { tear(Rotated(reach, float(facing()) * 15)); });
    // One charge adds nothing more. Two bring 6 thorns and the poly, three bring 7 thorns and the
    // bite as well.
    Skill1Move(direction, 5).OnComplete([=, this] {
        if (factor < 2) return;
        Skill1CreateThorn(factor + 4);
        CreatePoly();
        if (factor > 2) CreateBite();
    });
    PlaySkillSound(skillInfo().audioClip());
}

// Towards his target if he has one, otherwise the way he is moving.
Vec2 C10Controller::ComboDirection() { return (target_obj ? target_obj->Position() - Position() : move_dir).Normalized(); }

Tween C10Controller::Skill1Move(Vec2 forceDir, float distance) {
    return Dash(*this, forceDir * DashLength(*this, forceDir, distance, 1), .1f);
}

void C10Controller::ClawAt(Vec2 place, int damage, int critical, bool heals) {
    const Ref<Object> strike = SkillStrike(*this, skillInfo().skillObjects.at(claw), place, {.damage = damage, .critical = critical});
    // Written in both cases, so that a strike which shouldn't heal doesn't keep an amount it came
    // with.
    strike->GetInChildren<HpRestoreEffectTrigger>(true)->restoreAmount = heals ? 1 : 0;
}

void C10Controller::Skill1CreateSpur(int spurCount, Vec2 spurPosition, Vec2 skillDirection) {
    const Vec2 centre = spurPosition + skillDirection * spur_radius;
    // At most 30 degrees apart and 60 across: 2 spurs stand 30 apart, 4 stand 20 apart. A single
    // one is handled first, as it would divide by 0.
    const float step = spurCount < 2 ? 0 : std::min(30.f, 60 / float(spurCount - 1));
    // They come at random moments, four of them within .12 seconds.
    for (int i = 0; i < spurCount; ++i)
        Later(random_.Range(0.f, float(spurCount) * .03f), [=, this] {
            const float side = float(facing()), angle = -FanAngle(i, spurCount, step) * side;
            // Each begins on a circle around the centre and points through it. In an attack
            // straight to the right, one at angle 0 begins exactly at spurPosition.
            Show(spur, centre - Direction(angle) * (spur_radius * side), angle, {side, 1});
        });
}

void C10Controller::Skill1CreateThorn(int directionCount) {
    for (int i = 0; i < directionCount; ++i) {
        const float up = random_.Range(-3.f, 3.f), right = random_.Range(-3.f, 3.f);
        // The place is worked out now and not when the timer fires, so all thorns stay around the
        // spot where he stood, up to 3 units off along either axis.
        Later(float(i) * .05f, [this, place = Position() + Vec2{right, up}] {
            Hits::Leave(skillInfo().skillObjects.at(thorn), place, object())->Get<C10ThornMaterial>()->Init(isMasterSkin2());
        });
    }
}

void C10Controller::CreatePoly() { Show(poly, Position()); }
// In front of him by his movement, not by the target that the attack was aimed at.
void C10Controller::CreateBite() { Show(bite, Position() + move_dir.Normalized() * 1.5f); }

Ref<Object> C10Controller::Show(ComboObject what, Vec2 place, float angle, Vec2 mirror) {
    const Template kind = skillInfo().skillObjects.at(what);
    const Ref<Object> shown = PrefabPool::Inst()->Take(kind, place, angle);
    shown->SetParent(Hits::TempObjects());
    // Set from the template and not from the object, which may come out of the pool still mirrored
    // from its last use.
    shown->SetLocalScale(kind->LocalScale() * mirror);
    return shown;
}

// What an attack has set going also appears when the skill is over, but not when he is gone.
void C10Controller::Later(float seconds, std::function<void()> call) {
    TweenTimer(seconds).SetTarget(object()).OnComplete(std::move(call));
}

void C10Skill1AnimBehaviour::WhenCreated() {
    // The animator keeps this function, so it checks that the behaviour still exists before using
    // it.
    Get<Animator>()->OnEnter([self = Ref<C10Skill1AnimBehaviour>(this)](const std::string& entered) {
        if (self && entered == self->state) self->Get<C10Controller>()->Skill1AtkAnimEnter(self->comboIndex);
    });
}

void C10ThornMaterial::Init(bool isMaster2) {
    // The first child must be the one that carries the sprite.
    object()->Child(0)->Get<SpriteRenderer>()->material = isMaster2 ? master2Material : nomalMaterial;
}

CLASS(C10Skill1AnimBehaviour, Behaviour) { FIELDS(state, comboIndex); }
CLASS(C10ThornMaterial, Behaviour) { FIELDS(nomalMaterial, master2Material); }
