/*
 * Runs the Viking's two skills and the double that trails him during the second. The frenzy lets
 * the front weapon attack by itself and ends through a delayed call; the split shot hands that
 * weapon to the bullet splitter and is checked in every frame until its time is up, the weapon
 * changes or he is no longer awake. Both go by skillCasting, so whatever disturbs the weapon can
 * end either one through RoleSkillEnd. The double copies his sprite each frame and chases his
 * position each step until FadeOut freezes it.
 */
#include "game/characters/heroes/viking.h"

#include "game/bullets/hits.h"
#include "game/bullets/split/bullet_split.h"
#include "game/characters/heroes/phantom_creator.h"
#include "game/characters/heroes/skills.h"
#include "game/characters/role_attribute_player.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon_item_base.h"

// The weapon's own attack and the delayed end both take this value, so that they stop together.
static constexpr float frenzy_lasts = .5f;  // seconds

void C14Controller::WhenCreated() {
    RGController::WhenCreated();
    phantom_creator = Find("phantom")->Get<PhantomCreator>();
    HidePhatom();
    bulletSpliter = std::make_shared<BulletSpliter>();
}

void C14Controller::EveryFrame() {
    RGController::EveryFrame();
    // Only the split shot is watched here; the frenzy has its delayed call.
    if (awake && skillCasting && skillIndex == 1 && NeedEndSkill1()) RoleSkillEnd();
}

void C14Controller::GetHurt(int damage, Ref<Object> source_object) {
    const bool hardened = skillCasting && role_attribute->skill_strengthen();
    // A third, rounded down, but at least 1: 10 becomes 3 and 2 becomes 1.
    RGController::GetHurt(hardened ? std::max(1, damage / 3) : damage, source_object);
}

void C14Controller::DeadChild() {
    if (GetSkinIndex() == 4)
        Clone(ResourcesUtil::Load("effect_c14_dead_skin4"), Position(), {}, Hits::TempObjects())->SetLocalScale({float(facing()), 1});
    // Otherwise the critical chance of a trained frenzy, or the split on his weapon, would outlive
    // him.
    if (skillCasting) RoleSkillEnd();
}

// Whatever needs his weapon as it is ends the skill.

std::vector<BattleData::WeaponInBattle> C14Controller::GetWeaponsData() {
    // Ended before the base class gathers the weapons, so that it finds them without the skill at
    // work.
    if (skillCasting) RoleSkillEnd();
    return RGController::GetWeaponsData();
}
void C14Controller::TriggerItem() {
    // Other things he can use leave the skill running.
    if (skillCasting && StandsAt(*this, {"RGWeapon", "ItemSellPlaceGem", "ObjectFertilizer", "RGContainer"})) RoleSkillEnd();
    RGController::TriggerItem();
}
void C14Controller::OnMount(bool isMount) {
    RGController::OnMount(isMount);
    if (isMount && skillCasting) RoleSkillEnd();
}

// The frenzy.

void C14Controller::RoleSkill0() {
    if (!awake || !role_attribute->skill_ready()) return;
    Cast();
    if (role_attribute->skill_strengthen()) {
        // Rounded down before the 25 is added: a level of 3 gives 7.5, so 7, and 32 in all.
        const int keener = int(float(additionLevel()) * 2.5f) + 25;
        role_attribute->critical += keener;
        // Added up rather than overwritten, so that the end takes back the whole sum even if two
        // frenzies overlap.
        criticChange += keener;
        skillCasting = true;
    }
    // With empty hands the frenzy still runs, with its cooldown, sound and effects.
    if (hand->front_weapon) hand->front_weapon->SetAutoAttack(3, frenzy_lasts, "c14_skill");
    role_attribute->ReSetSkillReload();
    UpdateShadowLock();
    TakeBackLater("RoleSkillEnd", frenzy_lasts);
    ShowFrenzy();
}

void C14Controller::ShowFrenzy() {
    const int skin = GetSkinIndex();
    if (is_master2()) ShowPhatom();
    // A skin past the end of the list makes no sound; one whose entry is empty falls back to the
    // common clip.
    if (const std::vector<Sound>& cries = skillInfo().audioClips; skin < int(cries.size()))
        PlaySkillSound(cries[std::size_t(skin)] ? cries[std::size_t(skin)] : clip_skill);
    if (skin == masterIndex)
        ShowEffect("effect_c14_skill_skin3", object());
    else if (skin == leeIndex)
        ShowEffect("effect_c14_skill_skin5", object());
    else if (skin == wuyongIndex)
        ShowEffect("effect_c14_skill_skin6", object())->SetLocalPosition({0, .2f});
}

void C14Controller::RoleSkillEnd0() {
    // The exchange leaves 0 behind, so a second call takes nothing more away, and an untrained
    // frenzy, which added nothing, loses nothing.
    role_attribute->critical -= std::exchange(criticChange, 0);
    skillCasting = false;
    if (!is_master2()) return;
    // A hide still waiting from an earlier end would otherwise cut this one short.
    CancelCalls("HidePhatom");
    TakeBackLater("HidePhatom", .1f);
}

void C14Controller::ShowPhatom() { phantom_creator->SetEnabled(true); }
void C14Controller::HidePhatom() { phantom_creator->SetEnabled(false); }

// The split shot.

void C14Controller::RoleSkill1() {
    // The weapon is checked first, so that with empty hands the skill doesn't even begin.
    if (!hand->front_weapon || !BeginSkill()) return;
    role_attribute->this_skill_time = skillInfo().maxTime;
    skillCasting = true;
    skillStartTime = Time::Now();
    // Kept for the whole skill: NeedEndSkill1 compares it with the weapon in hand, and the end
    // works on this one even if he has switched.
    frontWeapon = hand->front_weapon;
    // The splitter gets a function instead of finished numbers, so it can ask for the talents and
    // deviation of the moment.
    bulletSpliter->StartSplitBullet(frontWeapon, [self = Ref<C14Controller>(this)] { return self->GetBulletSplitConfig(); });
    // After the splitter has started, since the weapon is to begin its attack anew with the split
    // in place.
    FrontWeaponAttackRetrigger();
    skill1Effect = Clone(skillInfo().skillObject(), Position(), {}, Hits::TempObjects())->Get<C14Skill1Effect>();
    skill1Effect->Init(this, object(), bodyRenderer);
}

bool C14Controller::NeedEndSkill1() {
    // Switching away counts even if he switches back later, because this is asked in every frame.
    return Time::Now() - skillStartTime > skillInfo().maxTime || hand->front_weapon != frontWeapon || !awake;
}

void C14Controller::RoleSkillEnd1() {
    // Makes a repeated call harmless: the splitter is stopped and the weapon pressed again just
    // once.
    if (!skillCasting) return;
    EndSkill();
    bulletSpliter->EndSplitBullet();
    FrontWeaponAttackRetrigger();
    if (skill1Effect) skill1Effect->FadeOut();
}

BulletSplitConfig C14Controller::GetBulletSplitConfig() {
    const RoleSkill1Config& own = skill1Config;
    BulletSplitConfig split;
    // The three add up: 2 extra bullets, 1 for training and 1 for the talent make 4.
    split.count = own.extraBulletCount + (role_attribute->skill_strengthen() ? own.extraBulletForLevelUp : 0) +
                  (HasTalent(emBuff::MasterShotgun) ? own.extraBulletWithMasterShotGunBuff : 0);
    split.angle = own.extraBulletAngle;
    split.scaleFactor = own.bulletScaleFactor;
    split.damageFactor = own.damageFactor;
    // His own deviation comes on top of the skill's.
    split.deviation = own.deviation + role_attribute->deviation;
    return split;
}

// Lets go of the weapon and presses it again shortly after, because an attack already under way
// would go on as it began. The item's effect is taken off before the release and put back after
// it.
void C14Controller::FrontWeaponAttackRetrigger() {
    if (!frontWeapon) return;
    // Both are read before anything changes, as the release below would alter the answer.
    const bool attacks = frontWeapon->atk_b(), by_itself = frontWeapon->_autoAttack();
    const Ref<WeaponItemBase> item = by_itself ? Ref<WeaponItemBase>() : frontWeapon->weapon_item;  // clockwork would press at once
    if (item) item->RemoveEffect();
    if (attacks) frontWeapon->SetAttack(false, !by_itself), hand->press_taken = true;
    if (item) item->MakeEffect(false);
    // In the next frame, or its clip never notices that it had ended. One that rests first is pressed by the key that is still down.
    if (!attacks) return;
    // The weapon is captured by value, as frontWeapon may be another one by the time the timer
    // fires.
    TweenTimer(.05f).SetTarget(object()).OnComplete([this, weapon = frontWeapon] {
        // All of this may have changed during the delay: he may have fallen, mounted or switched.
        if (!awake || MountFights() || !weapon || hand->front_weapon != weapon) return;
        weapon->CheckAutoAttack();
        if (attack_key == AttackKey::Attacks) hand->SetAttack(true);
    });
}

// His double.

void C14Skill1Effect::Init(Ref<RGController> hero, Ref<Object> followed, Ref<SpriteRenderer> body) {
    controller = hero;
    followTransform = followed;
    followSprite = body;
    // At once, or the double would start out with the sprite of its template.
    Copy();
}

void C14Skill1Effect::Copy() {
    SpriteRenderer& own = *Get<SpriteRenderer>();
    own.sprite = followSprite->sprite;
    own.flip_x = controller->facing() < 0;
    own.SetSortingLayer(followSprite->sorting_layer);
    own.order = followSprite->order;
}

void C14Skill1Effect::EveryFrame() {
    // Without a hero to follow it removes itself. While it fades it does neither, and keeps its
    // last pose.
    if (!isControllerExists())
        Destroy(object());
    else if (isAlive)
        Copy();
}

// A spring so damped that it just doesn't swing.
void C14Skill1Effect::EveryStep() {
    if (!isAlive || !isControllerExists()) return;
    // The goal lies behind his back, so when he turns round it jumps to his other side and the
    // double swings over.
    const Vec2 goal = followTransform->Position() - Vec2{float(controller->facing()) * positionOffset, 0}, away = Position() - goal;
    // With .05 the stiffness is 40. From rest, 1 unit away, a step of .02 seconds gives a decay of
    // about .45 and a pull of .8, which leaves 1.8 * .45, about .81 units. This solves the motion
    // exactly, so a long step doesn't make it unstable; smoothTime must not be 0.
    const float stiffness = 2 / smoothTime, decay = std::exp(-stiffness * Time::Delta());
    const Vec2 pull = (currentVelocity + away * stiffness) * Time::Delta();
    currentVelocity = (currentVelocity - pull * stiffness) * decay;
    SetPosition(goal + (away + pull) * decay);
}

void C14Skill1Effect::FadeOut() {
    // Stops both the copying and the chase, so it fades on the spot.
    isAlive = false;
    const Ref<SpriteRenderer> own = Get<SpriteRenderer>();
    TweenValue(own->colour.a, 0, fadeOutTime, [own](float alpha) { own->SetAlpha(alpha); }).SetEase(Ease::linear).SetTarget(object());
    Destroy(object(), fadeOutTime);
}

RECORD(RoleSkill1Config) {
    FIELDS(bulletScaleFactor, extraBulletAngle, extraBulletCount, extraBulletWithMasterShotGunBuff, extraBulletForLevelUp, deviation,
           damageFactor);
}
CLASS(C14Controller, RGController) {
    FIELDS(masterIndex, leeIndex, wuyongIndex, skill1Config);
    // HidePhatom is called by its name after a delay, so it has to be listed.
    METHODS(ShowPhatom, HidePhatom);
    PATHS("phantom");
    // RoleSkill1 clones the double from the second skill's objects.
    AT_LEAST(skills[1].skillObjects, 1);
}
CLASS(C14Skill1Effect, Behaviour) { FIELDS(smoothTime, positionOffset, fadeOutTime); }
