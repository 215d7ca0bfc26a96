/*
 * Lends the Knight two more hands for the length of his skill. With skillIndex 1 the weapons on
 * his back move into hand2 and hand3; otherwise the held weapon is copied into hand2, or boosted
 * if it is a pair. The first hand leads: the others take its aim, and its press and release reach
 * them a little later. RoleSkillEnd puts everything back and does nothing when no skill runs, so
 * methods that need the weapons in their usual places simply call it first.
 */
#include "game/characters/heroes/knight.h"

#include "game/characters/heroes/skills.h"
#include "game/characters/phoenix.h"
#include "game/characters/role_attribute_player.h"
#include "game/characters/skin_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/hud/hud_canvas.h"
#include "game/run/music_manager.h"
#include "game/weapons/double_weapon.h"
#include "game/weapons/hand.h"

void C01Controller::WhenCreated() {
    RGController::WhenCreated();
    hand2 = Find("img/h2")->Get<RGHand>();
    hand3 = Find("img/h3")->Get<RGHand>();
}
void C01Controller::WhenStarted() {
    hand2->target_layer = 4;
    RGController::WhenStarted();
}

void C01Controller::SetUpChar() {
    RGController::SetUpChar();
    hand2->SetController(Ref<RGController>(this));
    hand3->SetController(Ref<RGController>(this));
    OnSkillChanged();
}
// The animator may still be missing when this is called, so SetUpChar calls it once more after the
// base class has set up.
void C01Controller::OnSkillChanged() {
    if (anim) anim->SetInteger("skill_idx", skillIndex);
}
void C01Controller::DoSkinChanged(int) { OnSkillChanged(); }

void C01Controller::AutoLock() {
    RGController::AutoLock();
    // They follow the first hand's press, and go on by themselves as it does.
    const bool attacks = skillCasting && attack_key == AttackKey::Attacks;
    // Hand3Atk is the later of the two delayed presses. While it is pending, the extra hands are
    // still waiting their turn, and pressing them here would undo the stagger from RoleAtk.
    const bool goes_on = attacks && !hand->AwaitsPress() && !FoeAtArm() && !IsCallPending("Hand3Atk");
    for (const Ref<RGHand>& extra : {hand2, hand3}) {
        extra->Point(temp_lock_dir);
        if (goes_on && extra->front_weapon && extra->AwaitsPress()) extra->SetAttack(true);
    }
}

// The skill.

void C01Controller::RoleSkill() {
    if (!BeginSkill()) return;
    const int skin = GetSkinIndex();
    if (const Sound clip = GetAudioClipBySkinIndex(skin)) RGMusicManager::Inst()->PlayEffect(clip);
    role_attribute->this_skill_time = skill_time = skillInfo().maxTime;
    // RoleSkillEnd finds the effect by this name to destroy it.
    if (const Template effect = GetSkillEffectBySkinIndex(skin)) Clone(effect, object())->name = "skill_effect";
    // With an empty hand nothing is taken, yet the skill still starts and runs its time.
    if (hand->object()->ChildCount() > 0) {
        if (skillIndex == 1)
            TakeThree();
        else
            TakeBoth();
    }
    skillCasting = true;
    anim->SetBool("in_skill", true);
    onKnightSkillStart(skin);
}

// The list is taken once, before anything moves, so emptying place 1 doesn't shift place 0. With a
// single weapon on his back only hand2 gets one. If the phoenix is in place 0, it stays there and
// hand2 remains empty, while hand3 still takes place 1.
void C01Controller::TakeThree() {
    const std::vector<Ref<RGWeapon>> back = hand->GetBackWeapons();
    const auto take = [&](std::size_t which, const Ref<RGHand>& into) {
        if (back.size() <= which || back[which]->Name() == phoenix) return;  // that one saves lives from his back
        into->SetUpWeapon(back[which]->object());
        back[which]->object()->SetLocalRotation({});
        // Hands over the present state of the attack button, so a weapon taken during a held
        // attack joins in without a new press.
        if (hand->front_weapon) into->SetAttack(hand->front_weapon->attackPressed);
    };
    take(1, hand3);
    take(0, hand2);
}

// A pair already fills both hands, so it is boosted instead of copied. Weapons paid by the piece,
// and those without a template under their name, get no second one; the skill then runs with the
// first hand alone.
void C01Controller::TakeBoth() {
    const Ref<Object> held = hand->object()->Child(0);
    if (const Ref<IDoubleWeapon> pair = held->Get<IDoubleWeapon>()) return pair->DoubleWeaponBoostStart();
    const Template prefab = ResourcesUtil::Load(held->name);
    if (!prefab || held->Get<RGWeapon>()->PaidByThePiece()) return;
    const Ref<Object> copy = Clone(prefab);
    copy->name = held->name;
    const Ref<RGWeapon> weapon = copy->Get<RGWeapon>(), original = held->Get<RGWeapon>();
    weapon->CopyFrom(original);
    hand2->SetUpWeapon(copy);
    hand2->SetAttack(original->atk_b());
}

void C01Controller::RoleSkillEnd() {
    // Makes repeated calls harmless, which SwitchWeapon, DropWeapon, PickUpItem and others rely
    // on.
    if (!skillCasting) return;
    skillCasting = false;
    anim->SetBool("in_skill", false);
    // Listeners hear of the end while the extra hands still hold their weapons.
    onKnightSkillEnd();
    if (skillIndex == 1) {
        LayDown(hand2);
        LayDown(hand3);
        // Has to wait until both weapons lie on his back again, since one of them may be what he
        // now takes in hand.
        if (!hand->front_weapon) hand->SwitchWeapon();  // he has eaten what he held
    } else {
        if (const Ref<IDoubleWeapon> pair = PartOf<IDoubleWeapon>(hand->front_weapon)) pair->DoubleWeaponBoostEnd();
        if (hand2->front_weapon) {
            // Keeps hold of the copy, because the hand's own reference is cleared before the
            // object is destroyed.
            const Ref<RGWeapon> copy = hand2->front_weapon;
            hand2->DropWeapon();
            hand2->front_weapon = nullptr;
            Destroy(copy->object());
        }
    }
    // A press still on its way would otherwise reach an extra hand after the skill is over.
    for (const char* call : {"Hand2Atk", "Hand2AtkStop", "Hand3Atk", "Hand3AtkStop"}) CancelCalls(call);
    EndSkill();
    Destroy(Find("skill_effect"));
    if (!IsLocalPlayer()) return;
    if (hand->front_weapon)
        hand->front_weapon->FlushIcon();
    else if (const Ref<UICanvas> screen = UICanvas::GetInstance()) {
        screen->ChangeWeaponIcon({}, 0);
        screen->ChangeWeaponItemIcon({});
    }
    OfferFusion();
}

// Releases the attack while the weapon is still in the hand, then returns it to his back. The
// sibling index is 0 for hand2 and 1 for hand3, the places TakeThree took them from; hence hand2
// is laid down first. An empty hand is skipped.
void C01Controller::LayDown(const Ref<RGHand>& extra) {
    const Ref<RGWeapon> weapon = extra->front_weapon;
    if (!weapon) return;
    extra->SetAttack(false);
    hand->SetWeaponBack(weapon);
    weapon->ResetWeaponSpeed();  // a blessing that ended meanwhile only told the weapons in their places
    extra->front_weapon = nullptr;
    weapon->object()->SetSiblingIndex(extra == hand3);  // before what stayed on his back
    hand->ResetBackWeaponPositions();
}

Sound C01Controller::GetAudioClipBySkinIndex(int skinIdx) {
    const std::shared_ptr<SkinSkillCfg> skins = SkinSkillCfg::Of(skillInfo());
    return skins ? skins->data.GetSkinAudioClip(skinIdx) : skillInfo().audioClip();
}
// Returns an empty template when the skill has no skin document, or the skin's entry is of another
// kind or names no prefab. RoleSkill then shows no effect.
Template C01Controller::GetSkillEffectBySkinIndex(int skinIdx) {
    const std::shared_ptr<SkinSkillCfg> skins = SkinSkillCfg::Of(skillInfo());
    const auto data = skins ? std::dynamic_pointer_cast<SimpleSkinData>(skins->data.GetSkinData(skinIdx)) : nullptr;
    return data && !data->prefab.empty() ? ResourcesUtil::Load(data->prefab) : Template();
}

// With skill_strengthen, a kill during the skill adds half a second, up to the full time: if
// maxTime is 5, then 4.2 becomes 4.7, but 4.8 becomes 5.
void C01Controller::KillSomeOne() {
    if (skillCasting && role_attribute->skill_strengthen())
        role_attribute->this_skill_time = std::min(role_attribute->this_skill_time + .5f, skillInfo().maxTime);
    RGController::KillSomeOne();
}

// The other hands follow the first.

void C01Controller::RoleAtk(bool value) {
    RoleAttackEvent(value);
    if (!awake) return;
    if (value) {
        if (in_item()) {
            // Weapons and furnaces deal with what he carries, so borrowed weapons go back before
            // the item is used.
            if (StandsAt(*this, {"RGWeapon", "ItemFurnace", "ItemInverseFurnace"})) RoleSkillEnd();
            return TriggerItem();
        }
        // A cut replaces the shot. The second hand cuts along with it during the skill, and no
        // delayed presses are sent.
        if (CutInstead(2)) {
            if (skillCasting) Cut(hand2);
            return;
        }
    }
    hand->SetAttack(value);
    if (!skillCasting) return;
    // Hand2 follows after a tenth of a second and hand3 after two. Releases have the same delays,
    // so they reach the hands in the same order as the presses.
    if (value) {
        CallLater("Hand2Atk", .1f);
        CallLater("Hand3Atk", .2f);
    } else {
        TakeBackLater("Hand2AtkStop", .1f);
        TakeBackLater("Hand3AtkStop", .2f);
    }
}

void C01Controller::Hand2Atk() { hand2->SetAttack(true); }
void C01Controller::Hand3Atk() { hand3->SetAttack(true); }
void C01Controller::Hand2AtkStop() { hand2->SetAttack(false); }
void C01Controller::Hand3AtkStop() { hand3->SetAttack(false); }

void C01Controller::BtnSpecialClick(bool isDown, emSpecialBtnType btnType) {
    RGController::BtnSpecialClick(isDown, btnType);
    // A dead hero's press is dropped but his release still goes through, so that a special begun
    // before can be let go.
    if (btnType != emSpecialBtnType::Special || (isDown && dead)) return;
    StartRoutine(DelaySpecial(2, isDown));
    StartRoutine(DelaySpecial(3, isDown));
}

// Waits .2 seconds for hand2 and .3 for hand3. The weapon is looked up only after the wait,
// because the skill may have ended or the hand been emptied meanwhile.
Routine C01Controller::DelaySpecial(int handIndex, bool isDown) {
    co_await Seconds{float(handIndex) * .1f};
    const Ref<RGWeapon> weapon = (handIndex == 2 ? hand2 : hand3)->front_weapon;
    if (!skillCasting || !weapon || !weapon->isSpecialWeapon()) co_return;
    if (IWeaponSpecial* special = weapon->weaponSpecial()) special->WeaponSpecial(isDown);
}

void C01Controller::DeadChild() {
    if (!skillCasting) return;
    hand2->StopWeapon();
    hand3->StopWeapon();
}
void C01Controller::Dizzy(float the_time) {
    RGController::Dizzy(the_time);
    if (!skillCasting) return;
    hand2->StopWeapon();
    hand3->StopWeapon();
}

// Whatever needs his weapons in their places ends the skill.

void C01Controller::SwitchWeapon() {
    // If his first hand was empty, RoleSkillEnd may already have brought a weapon forward. A
    // second change would then put it away again, so the base class is called only if he held
    // something before or still holds nothing.
    const bool had_eaten = !hand->front_weapon;
    RoleSkillEnd();
    if (!had_eaten || !hand->front_weapon) RGController::SwitchWeapon();  // else that was the change
}
Ref<RGWeapon> C01Controller::DropWeapon() {
    RoleSkillEnd();
    return RGController::DropWeapon();
}
// Ending the skill first removes the copy and returns the borrowed weapons, so the base class sees
// only what he really carries.
std::vector<BattleData::WeaponInBattle> C01Controller::GetWeaponsData() {
    RoleSkillEnd();
    return RGController::GetWeaponsData();
}
void C01Controller::OnMount(bool isMount) {
    RGController::OnMount(isMount);
    if (isMount) RoleSkillEnd();
}

void C01Controller::PickUpItem(Ref<Object> temp_tf, bool fusion) {
    RoleSkillEnd();
    RGController::PickUpItem(temp_tf, fusion);
}
void C01Controller::TriggerItem() {
    if (StandsAt(*this, {"RGWeapon", "ItemSellPlaceGem", "ObjectFertilizer", "RGContainer"})) RoleSkillEnd();
    RGController::TriggerItem();
}

// Passes from hand to hand in a ring: first to hand2, hand2 to hand3, hand3 back to the first. If
// hand3 is empty, hand2 leads straight to the first. The check for null matters, because null
// would equal the weapon of an empty hand.
Ref<RGWeapon> C01Controller::GetPhatomWeapon(Ref<RGWeapon> phatomStaff) {
    if (skillCasting && skillIndex == 1 && phatomStaff) {
        if (phatomStaff == hand->front_weapon && hand2->front_weapon) return hand2->front_weapon;
        if (phatomStaff == hand2->front_weapon) return hand3->front_weapon ? hand3->front_weapon : hand->front_weapon;
        if (phatomStaff == hand3->front_weapon) return hand->front_weapon;
    }
    return RGController::GetPhatomWeapon(phatomStaff);
}

CLASS(C01Controller, RGController) {
    // CallLater and CancelCalls go by name, so the strings used above must match these.
    METHODS(Hand2Atk, Hand3Atk, Hand2AtkStop, Hand3AtkStop);
    PATHS("img/h2", "img/h3");
}
