/*
 * Keeps a captive locked up until the room around the cage is won, then lets a hero break it. The
 * first press of this device's player only shows a hint, the next one opens the cage; a friend's
 * press arrives through SyncItemTrigger. Success draws the captive and makes it at once, but it
 * appears only when the blasts are over. Whoever opened the cage is remembered, because a freed
 * animal may need a master.
 */
#include "game/objects/cage.h"

#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/companions/joining.h"
#include "game/companions/mercenary_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/dungeon/room.h"
#include "game/foundation/util/events.h"
#include "game/objects/focus.h"
#include "game/objects/people/escape_talk.h"
#include "game/objects/talk.h"
#include "game/objects/trade/ware.h"
#include "game/run/music_manager.h"

void CageItem::WhenStarted() {
    RGItem::WhenStarted();
    ChangeState(false);
    // Without its collider the cage can't be reached; OnRoomClear switches it on again.
    Get<BoxCollider>()->SetEnabled(false);
    AddEvent();
}
void CageItem::ChangeState(bool broken) {
    Find("img/broken")->SetActive(broken);
    Find("img/intact")->SetActive(!broken);
}

void CageItem::AddEvent() {
    if (const Ref<RGRoomX> room = GetInParents<RGRoomX>()) target_room_name = room->Name();
    SimpleEventManager::AddEventListener<ClearRoomEvent>(this, &CageItem::OnRoomClear);
}
// Takes back what AddEvent registered, so that no event goes to a cage that is gone.
void CageItem::WhenDestroyed() { SimpleEventManager::RemoveListener<ClearRoomEvent>(this, &CageItem::OnRoomClear); }
void CageItem::OnRoomClear(const EventBase& e) {
    // The event tells of any room that is won, so the name has to match the one that AddEvent
    // kept.
    if (static_cast<const ClearRoomEvent&>(e).roomName == target_room_name) Get<BoxCollider>()->SetEnabled(true);
}

void CageItem::ItemTrigger(Ref<RGController> controller) {
    if (controller->IsLocalPlayer()) {
        if (triggerState == 0) {
            ShowTap("object/broke_cage", true);
            triggerState = 1;
            // Leaves before SetItemtf, so the cage remains the hero's item and the next press
            // finds triggerState at 1.
            return;
        }
        Focus::Press(object(), controller, [&] { OnItemTriggerSuccess(controller); });
    }
    controller->SetItemtf({});
}
void CageItem::SyncItemTrigger(Ref<RGController> controller, std::string) { OnItemTriggerSuccess(controller); }
void CageItem::OnItemTriggerSuccess(Ref<RGController> controller) {
    rescuer = controller;
    // This draw and the one in CreateNpc use rg_random, while the blasts use Random; so the blasts
    // don't change who comes out.
    CreateNpc(rg_random.Range(0, 100));
    Focus::Release(object());
}

// With rnd at 80 it is a mount, at 50 one of the others. At 20 it depends on the run: a mercenary
// if none is hired, a trainer if the hired one can still improve, otherwise one of the others, as
// also where joining isn't allowed.
const std::vector<ObjectDistribution>& CageItem::Captives(int rnd) const {
    if (rnd > 65) return mount_distributions;
    if (rnd > 32 || !Joining::Allowed()) return other_npc_distributions;
    const MercenaryInBattle& hired = BattleData::data().mercenary;
    if (hired.mercenaryName.empty()) return mercenary_distributions;
    return hired.level < NpcMercenaryController::best_trained ? trainer_distributions : other_npc_distributions;
}

void CageItem::CreateNpc(int rnd) {
    ShowBrokenEffect();
    const ObjectDistribution* found = ObjectDistributionUtil::GetRandomObject(Captives(rnd), &rg_random);
    npc_proto = found ? found->gameObject : Template();
    if (!npc_proto) return Log("rnd: " + std::to_string(rnd) + " proto is null");
    MakeNpc();
    // Keeps the cage from being opened again while the blasts go on.
    Get<BoxCollider>()->SetEnabled(false);
    StartRoutine(UnlockCage());
}

void CageItem::ShowBrokenEffect() {
    if (const Template flash = PrefabManager::GetPrefab(PrefabName::fusion_effect)) Clone(flash, Find("img/effect"));
    // Falls between the third blast, at about .16 seconds, and the fourth, at .24, which hide the
    // change of pictures.
    CallLater("Break", .2f);
}
void CageItem::Break() {
    ChangeState(true);
    RGMusicManager::Inst()->PlayEffect(fx_cage_broken);
}

Routine CageItem::UnlockCage() {
    for (int i = 0; i < 4; ++i) {
        CreateExplosion();
        co_await Seconds{.08f};
    }
    // Four pauses of .08 and this one make about .72 seconds until the captive appears.
    co_await Seconds{.4f};
    ShowNpc();
}

void CageItem::CreateExplosion() {
    const float x = Random::Range(-1.1f, 1.1f), y = Random::Range(0.f, 1.5f);
    if (explosion) Clone(explosion, Position() + Vec2{x, y}, {}, Hits::TempObjects());
}

void CageItem::MakeNpc() {
    the_npc = Ware::Prepare(Gift::Put(npc_proto, Find("root")->Position()));
    talk_comp = the_npc->GetInChildren<TalkEscapeCage>(true);
    if (talk_comp) talk_comp->SetEnabled(true);
}
void CageItem::ShowNpc() {
    if (!the_npc) return;
    the_npc->SetActive(true);
    AfterCreateNpc();
}
void CageItem::AfterCreateNpc() {
    // Animals go along with whoever freed them; a mercenary waits to be hired.
    const bool for_hire = the_npc->Get<NpcMercenaryController>() && !the_npc->Get<PetWeaponController>();
    // A mercenary that also has a PetWeaponController counts as an animal here. One that has a
    // master already keeps it.
    if (const Ref<RGPetController> pet = the_npc->Get<RGPetController>(); pet && !for_hire && !pet->master_tf && rescuer)
        pet->SetMaster(rescuer->object());
}

CLASS(CageItem, RGItem) {
    PATHS("img/broken", "img/intact", "img/effect", "root");
    FIELDS(explosion, fx_cage_broken, mercenary_distributions, trainer_distributions, mount_distributions, other_npc_distributions);
    METHODS(Break);
}
