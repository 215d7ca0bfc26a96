// A weapon on the floor: who walks up to it, who takes it, and what is fitted to it.
#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/companions/mercenary_controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/util/events.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/weapons/fusion.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon_item_base.h"

void RGWeapon::TriggerEnter(Ref<Collider> other) {
    PlayerIn(other);
    MercenaryIn(other);
}
void RGWeapon::TriggerExit(Ref<Collider> other) {
    PlayerOut(other);
    MercenaryOut(other);
}

void RGWeapon::PlayerIn(const Ref<Collider>& other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero || Focus::IsFigure(hero)) return;
    hero->SetItemtf(object());
    // Remote heroes get the weapon as their item too, but the label, the fusion button and the
    // event are for the local player alone.
    if (!hero->IsLocalPlayer()) return;
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance())
        canvas->ShowObjectInfo(Position() + Vec2{0, 1}, ScriptLocalization::Get("weapon/" + Name()), item_level);
    ShowItemInfo();
    ResetFusionButton(hero, true);
    OnTriggerEnterEvent reached;
    reached.triggerItem = Class().name;
    reached.objName = Name();
    SimpleEventManager::Raise(reached);
}

void RGWeapon::PlayerOut(const Ref<Collider>& other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::LeaveWithPanel(hero, object());
}

static Ref<NpcMercenaryController> Mercenary(const Ref<Collider>& other) {
    // Clients get an empty result, so mercenaries start and stop picking only where isClient() is
    // false.
    if (other->Tag() != "Pet" || NetControllerManager::Inst()->isClient()) return {};
    return other->Get<NpcMercenaryController>();
}
void RGWeapon::MercenaryIn(const Ref<Collider>& other) {
    if (const Ref<NpcMercenaryController> mercenary = Mercenary(other); mercenary && mercenary->master_tf) mercenary->StartPickWeapon(this);
}
void RGWeapon::MercenaryOut(const Ref<Collider>& other) {
    // Stopping doesn't ask for master_tf, so a mercenary that has lost its master since it came
    // still gets the call.
    if (const Ref<NpcMercenaryController> mercenary = Mercenary(other)) mercenary->StopPickWeapon(this);
}

// The button that fuses two weapons.

void RGWeapon::ResetFusionButton(Ref<RGController> hero, bool enter) {
    // While the hero rides, his mount answers for the fusion button; otherwise this weapon does it
    // itself.
    if (hero->mount) {
        if (enter)
            hero->mount->ColliderTriggerWithWeaponEnter(this);
        else
            hero->mount->ColliderTriggerWithWeaponLeave(this);
    } else if (enter)
        ColliderTriggerWithControllerEnter(hero);
    else
        ColliderTriggerWithControllerLeave(hero);
}

// Gives the special button back to the weapon in hand. The last argument of ShowBtnSpecial is
// false for that weapon's special and true for fusing. With no front weapon the button is left as
// it is.
static void ShowSpecialOfFront(const Ref<RGController>& hero) {
    const Ref<RGWeapon> front = hero->hand ? hero->hand->front_weapon : Ref<RGWeapon>();
    if (!front) return;
    front->FlushIcon();
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowBtnSpecial(front->isSpecialWeapon(), false);
}

void RGWeapon::ColliderTriggerWithControllerEnter(Ref<RGController> hero) {
    if (!CanFusionWhenEnter(hero))
        ShowSpecialOfFront(hero);
    else if (const Ref<UICanvas> canvas = UICanvas::GetInstance())
        canvas->ShowBtnSpecial(true, true);
}
void RGWeapon::ColliderTriggerWithControllerLeave(Ref<RGController> hero) {
    // The fusion button is put away first, so that the front weapon has the last word on what the
    // button shows.
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowBtnSpecial(false, true);
    ShowSpecialOfFront(hero);
}
bool RGWeapon::CanFusionWhenEnter(Ref<RGController> hero) {
    if (!hero || !hero->hand || DataUtil::IsHeroRoom() || DataUtil::IsMultiRoom()) return false;
    std::vector<Ref<RGWeapon>> weapons = hero->hand->GetAllWeapons();
    const Ref<RGWeapon> found(this);
    // The weapon on the floor is put first in a local copy of the hero's list, as if he already
    // had it. His hand isn't changed by this.
    weapons.insert(weapons.begin(), found);
    const Ref<WeaponFusion> recipe = FindFusion(weapons, [&](WeaponFusion& known) { return known.CanFusion(found, weapons); });
    if (!recipe) return false;
    // The event has room for two names: a recipe with a single source raises none, and one with
    // three tells only its first two.
    if (recipe->sourceWeapons.size() > 1) {
        CanFusionEvent could;
        could.wp1 = recipe->sourceWeapons[0]->name;
        could.wp2 = recipe->sourceWeapons[1]->name;
        SimpleEventManager::Raise(could);
    }
    return true;
}

// Taking it.

bool RGWeapon::CanUse() { return std::exchange(can_use, false); }

// Both ways of taking end here: TakeOrAsk when it succeeds at once, and SyncTake when the taking
// is told from outside. The controller is set before PickUpItem, so the weapon already knows its
// hero while he picks it up.
void RGWeapon::Take(const Ref<RGController>& hero, bool fusion) {
    if (hero->IsLocalPlayer()) AchieveInfos::info().CheckUnlock(emAchievementType::GetSpecialWeapon, 1, Name());
    controller = hero;
    hero->PickUpItem(object(), fusion);
    RGMusicManager::GetInstance()->PlayEffect(RGMusicManager::emEffect::PickWeapon);
}

// Stands in for Focus::AskHost when the weapon is to be fused; the message names the weapon and
// the local player by their net ids.
static void AskToFuse(const Ref<Object>& weapon) {
    RGGameInfo::Inst()->SendItemFusionMessage(RGGetPath::GetNetId(weapon), NetControllerManager::Inst()->localNetId);
}

// Whether it was taken at once. Otherwise the host decides among those who ask.
bool RGWeapon::TakeOrAsk(const Ref<RGController>& hero, bool fusion) {
    bool taken = false;
    // Passed to Press as the way to take the weapon at once. It sets taken by reference, so
    // TakeOrAsk can return true only if Press has run it before returning.
    const auto take = [&] {
        StatisticPickCount();
        Focus::HideLabels();
        Take(hero, fusion);
        taken = true;
    };
    Focus::Press(object(), hero, take, fusion ? AskToFuse : Focus::AskHost);
    // Cleared on both ways, so the hero has no item set while the host is still deciding.
    hero->SetItemtf({});
    return taken;
}

void RGWeapon::ItemTrigger(Ref<RGController> hero) {
    // The success is raised only for a weapon that was taken at once; a mere request raises
    // nothing here.
    if (TakeOrAsk(hero, false)) GameUtil::RaseTriggerSuccess(Class().name, object());
}
void RGWeapon::FusionTrigger(Ref<RGController> hero) { TakeOrAsk(hero, true); }

void RGWeapon::SyncTake(const Ref<RGController>& hero, bool fusion) {
    if (hero->IsLocalPlayer()) {
        // has_picked belongs to the weapon, not to the hero: one that is dropped and taken again
        // isn't scored twice.
        if (!has_picked) {
            const std::string score = "score_" + Name();
            // A score of 0 marks a name that was never scored, so it has to be read before SetInt
            // raises it below.
            if (PlayerSaveData::GetInt(score) == 0) {
                PlayerSaveData::achievement_weapon = PlayerSaveData::achievement_weapon + 1;
                if (PlayerSaveData::achievement_weapon == 130) RGGameProcess::Inst()->GetAchievement("weapon_collection");
            }
            PlayerSaveData::SetInt(score, PlayerSaveData::GetInt(score) + 1);
            if (!fusion) StatisticCount();
            has_picked = true;
        }
        Focus::HideLabels();
    } else
        Focus::Release(object());
    Take(hero, fusion);
}
void RGWeapon::SyncItemTrigger(Ref<RGController> hero, std::string) { SyncTake(hero, false); }
void RGWeapon::SyncFusionTrigger(Ref<RGController> hero) { SyncTake(hero, true); }

void RGWeapon::StatisticCount() {
    if (BattleData::data().IsSandbox()) return;
    const std::string name = WeaponNameNormalized(Name());
    Guarded(this, "WeaponCount", [&] {
        // Here, too, 0 means the first time, so the question comes before StatisticObtainObject
        // records this one.
        if (StatisticData::data().GetObtainTime(name) == 0) {
            PlayerSaveData::achievement_weapon = PlayerSaveData::achievement_weapon + 1;
            // The feat comes nine short of the whole table: with 139 rows it is reached at 130.
            // The test is for equality, so a count that is already past the number doesn't set it
            // off.
            if (int(WeaponInfo::info().weapons.size()) == PlayerSaveData::achievement_weapon + 9)
                RGGameProcess::Inst()->GetAchievement("weapon_collection");
        }
        RGGameProcess::Inst()->StatisticObtainObject(name, 1);
    });
}
void RGWeapon::StatisticPickCount() {
    if (has_picked) return;
    StatisticCount();
    // Set even where StatisticCount returned early, as it does in a sandbox.
    has_picked = true;
}

// What is fitted to it.

std::vector<std::string> RGWeapon::GetWeaponItems() { return weapon_item ? std::vector{weapon_item->Name()} : std::vector<std::string>(); }

// Makes the named items anew and fits those that suit. One that doesn't is left lying in the world
// if remainIfNoSuit is set, else destroyed.
void RGWeapon::SetWeaponItems(std::vector<std::string> names, bool remainIfNoSuit) {
    for (const std::string& name : names) {
        const Template found = ResourcesUtil::Load(name);
        if (!found) {
            LogError("Try to Instantiate null Object: Equipment/" + name);
            // A name without a template costs only that item; the others are still fitted.
            continue;
        }
        const Ref<Object> copy = Clone(found);
        copy->name = name;
        const Ref<WeaponItemBase> item = copy->Get<WeaponItemBase>();
        emWeaponItemSuit suit{};
        // A copy without a WeaponItemBase is treated like one that doesn't suit.
        if (item && item->IsSupport(this, suit)) {
            copy->SetParent(object());
            item->SetWeapon(this, true);
        } else if (remainIfNoSuit) {
            copy->SetParent(Hits::TempObjects());
            // It lies at the weapon's controller if there is one, else at the weapon itself.
            copy->SetPosition(controller ? controller->Position() : Position());
        } else
            Destroy(copy);
    }
}

void RGWeapon::AddWeaponItem(Ref<WeaponItemBase> item) {
    // The old item drops where the new one is now, so this has to come before the new one is moved
    // to the weapon.
    if (weapon_item) weapon_item->Drop(item->Position());
    item->object()->SetParent(object());
    item->object()->SetLocalPosition({});
    item->SetWeapon(this, false);
    // SetWeapon may have ended both, so nothing of the item or of this weapon may be touched
    // before this test.
    if (!item) return;  // used up, and the weapon with it
    const Ref<RGController> hero = Hero();
    // The item is fitted by now; without a hero, or on a mount with weapons of its own, only the
    // name and the icon are left out.
    if (!hero || HasOwnWeapons(hero->mount)) return;
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (canvas && item->shouldShowNameAfterEquiped()) canvas->ShowTextTalk(hero->hand->object(), GetItemName(), 2.5f, 1, item_level);
    FlushIcon();
}
