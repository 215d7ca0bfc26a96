/*
 * Steers the local player's hero and keeps the copies of other players' heroes in step with their
 * own devices. A control acts on the own hero and goes out as a Command; the matching Rpc method
 * replays it on the copies and passes over the owner's hero. SetUpControler binds a hero for the
 * scene and ReSetNetController lets it go. What goes through Repeat in between is kept by the hub
 * until heroes stand, while movement, attacks and positions are dropped. As copies drift, a
 * HeroStand follows the presses for PutRight to correct, and EveryStep pulls the position.
 */
#include "game/multiplayer/net_player_controller.h"

#include <numeric>

#include "engine/net/network.h"
#include "engine/net/remote_call.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/util/events.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/joy_control.h"
#include "game/hud/joystick.h"
#include "game/multiplayer/game_hub.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/multi_room.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_sync_var.h"
#include "game/multiplayer/record_checks.h"
#include "game/multiplayer/runs_together.h"
#include "game/multiplayer/teammate_hp.h"
#include "game/run/game_process.h"
#include "game/weapons/hand.h"

namespace {

using Player = NetPlayerController;
// True while the player is bound to a hero; it takes whatever arguments the command carries and
// ignores them.
constexpr auto with_hero = [](Player& player, const auto&...) { return player.set_controller; };

// What is sent only when it changes has to arrive: only the position may be lost. The record's calls are in player_record.cpp.
const Command CmdMovementInput{1, "MovementInput", &Player::RpcMovementInput, with_hero};
const Command CmdRoleAtk{2, "RoleAtk", &Player::RpcRoleAtk, with_hero};
const Command CmdRoleSkill{3, "RoleSkill", &Player::RpcRoleSkill};
const Command CmdSwitchWeapon{4, "SwitchWeapon", &Player::RpcSwitchWeapon};
const Command CmdWeaponSpecial{5, "WeaponSpecial", &Player::RpcWeaponSpecial};
// A lost position does no harm: RpcPlayerPosition only overwrites the last one, and the next
// follows in a twentieth of a second.
const Command CmdPlayerPosition{6, "PlayerPosition", &Player::RpcPlayerPosition, {}, NetChannel::newest};
const Command CmdTargetObject{7, "TargetObject", &Player::RpcTargetObject};
const Command CmdSetHeroHp{8, "SetHeroHp", &Player::RpcSetHeroHp};
const Command CmdSetMountHp{9, "SetMountHp", &Player::RpcSetMountHp};
const Command CmdSetHeroEnergy{10, "SetHeroEnergy", &Player::RpcSetHeroEnergy};
const Command CmdSetHeroStatue{11, "SetHeroStatue", &Player::RpcSetHeroStatue};
const Command CmdSetMountData{12, "SetMountData", &Player::RpcSetMountData};
const Command CmdSetHeroCoins{17, "SetHeroCoins", &Player::RpcSetHeroCoins};
const Command CmdSetHeroStand{18, "SetHeroStand", &Player::RpcSetHeroStand};
const ClientCall Heartbeat{13, "Heartbeat", &Player::RpcHeartbeat};

// Twenty positions a second, and a heartbeat from the host with about every tenth of them.
constexpr float send_step = .05f, heartbeat_step = .5f;  // seconds
constexpr float replayed_weight = .8f;                   // a copy walks a little slower, and is pulled the rest of the way

}  // namespace

// --- Coming and going ---

void NetPlayerController::WhenSpawned() {
    NetSyncVar::GetInstance();
    // With netId 7 this object is "p7_controller", while the hero that SetUpControler looks for is
    // "/p7".
    object()->name = "p" + std::to_string(netId) + "_controller";
    Log("netId: " + std::to_string(netId));
    InitBattleData();
    EventManager::AddEvent(EventName::OnExitNetGameScene, this, &NetPlayerController::ReSetNetController);
    // Before RefreshInterface, which asks the manager for the index of this controller.
    NetControllerManager::Inst()->RegisterController(this);
    RefreshInterface();
    if (NetworkServer::active()) OnGetBattleFacotr();
}

void NetPlayerController::RefreshInterface() {
    if (const Ref<MultiRoomManager> room = MultiRoomManager::Here())
        room->SetUpInfo(NetControllerManager::Inst()->GetControllerIndex(this), this);
    if (!DataUtil::IsMultiRoom() && !DataUtil::IsHeroRoom()) return;
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->UpdateBadassmode();
}

void NetPlayerController::WhenDestroyed() {
    if (controller) Destroy(controller->object());
    EventManager::RemoveEvent(EventName::OnExitNetGameScene, this, &NetPlayerController::ReSetNetController);
    if (isLocalPlayer && battleData) BattleData::localData() = battleData;  // the company has ended; its run is this device's last one
    if (!NetControllerManager::Exists()) return;
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    // Out of the list first, so that neither the room nor CheckAllDead below still counts him.
    players->RemoveController(netId);
    if (!NetworkClient::active()) return;  // all go
    if (battleData && battleData->playerIndex >= 0) players->gone.push_back(DataUtil::GetSkinName(battleData->playerIndex, 0, false));

    if (const Ref<MultiRoomManager> room = MultiRoomManager::Here()) return room->OnPlayerLeave();
    // He may have been the last one standing, so the others are checked again without him.
    players->CheckAllDead();
}

void NetPlayerController::OnSerialize(NetWriter& writer) {
    // OnDeserialize reads these five in the same order, so a change here needs the same change
    // there. Only the host's own player carries the list of ended runs; for the others that text
    // is empty.
    writer(isServerController, battleData ? battleData->gameId : 0, RGGameProcess::Inst()->this_index,
           int(PlayerSaveData::magic_stone_index), isServerController ? RunsTogether::Over() : "");
}
void NetPlayerController::OnDeserialize(NetReader& reader) {
    if (isLocalPlayer) return;  // a guest knows that it is none
    reader(isServerController, run_id, run_level, run_stone, runs_over);
    // Keeps what arrived within the known levels: 0 becomes 1, and 20 becomes 16.
    run_level = std::clamp(run_level, 1, 16);
    run_stone = KnownStone(run_stone);
}
void NetPlayerController::SetNetworkisServerController(bool value) {
    isServerController = value;
    SetDirty();
}

// --- Its hero ---

void NetPlayerController::SetUpControler() {
    // If no such object is in the scene, controller becomes null and Bound() stays false, so the
    // controls do nothing and presses from others wait.
    const Ref<Object> hero = FindObject("/p" + std::to_string(netId));
    controller = hero ? hero->Get<RGController>() : nullptr;
    if (!controller) return;
    controller->p_index = netId;
    controller->skinIndex = battleData->skinIndex;
    controller->skillIndex = battleData->skillIndex;
    // The copy's target is where it stands now, or EveryStep would drag it towards a place from
    // the scene before.
    syncPosition = controller->Position();
    syncVelocity = lastMovedir = {};
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance(); canvas && isLocalPlayer) {
        canvas->GetInChildren<RGJoyStick>(true)->SetupControl(this);
        canvas->Get<RGJoyControl>()->SetupControl(this);
    }
    battleDataReady = positionHeard = false;
    unheard = 0;
    // Grants are counted anew for each hero bound, as PutRight only heeds a stand whose count
    // equals this one.
    grants = 0;
    // Against this empty stand, a hero who holds a weapon counts as changed, so the next
    // TellStand(false) sends his.
    told = {};
    // Last, as Bound() holds from here on and lets the controls and replays through.
    set_controller = true;
}

void NetPlayerController::ReSetNetController() {
    Log("ReSetNetController");
    // The scene stays until all are ready: nobody walks on in it.
    if (controller) controller->RoleMove({});
    // From here Bound() is false: position and values are no longer sent from EveryFrame, and
    // Repeat stores what arrives instead of doing it to a hero of the old scene.
    set_controller = false;
    controller = nullptr;
}

bool NetPlayerController::IsDead() { return !controller || controller->dead; }

void NetPlayerController::SetTeammateBar(Ref<NetTeammateHp> value) {
    teammate_hp = value;
    teammate_hp->StartNetTeammateHp();
    // Needs battleData, and shows its hp at once, because the next SetHeroHp may be long in
    // coming.
    teammate_hp->UpdateHpBar(battleData->hp);
}

// --- The controls ---

void NetPlayerController::ChangeMovementInput(float x, float y, float weight) {
    if (!Bound()) return;
    // Once heartBeatMaxTime has passed without a heartbeat the hero stands still, whatever the
    // stick says, as nobody would hear where he goes.
    if (!HostIsHeard()) weight = 0;
    controller->RoleMove({{x, y}, weight});
    const Vec2 direction = weight != 0 ? RGJoyStick::ClampVec8Way(x, y) : Vec2();
    // Sent only when the direction differs from the last one, so a stick that wobbles within one
    // direction costs nothing. A weight of 0 counts as no direction, and letting go is therefore
    // sent once.
    if (std::exchange(lastMovedir, direction) != direction) CmdMovementInput(*this, direction);
}
void NetPlayerController::RpcMovementInput(Vec2 direction) {
    // Only the direction of what arrives is used, not its length: (3, 4) becomes (0.6, 0.8), so no
    // input makes a copy run faster.
    if (Replays()) controller->RoleMove({direction.Normalized(), replayed_weight});
}

// Each press takes along what it finds on his own device: whether his weapon rests, how long it was charged, how his skill stands, and
// whether he rides.
void NetPlayerController::RoleAtk(bool pressed) {
    if (!Bound()) return;
    // Without the host a press turns into a release. A release goes through in any case, so that
    // no attack is left held down.
    pressed = pressed && HostIsHeard();
    const Ref<RGWeapon> held = controller->hand->front_weapon;
    TellEnergy();  // or a copy may think that he can't pay
    // A press at a thing means that thing, and the host hears of it in another way.
    if (!pressed || !controller->UsesThing()) CmdRoleAtk(*this, pressed, held && held->activate, held ? held->ChargeSoFar() : 0);
    // Only after the command, which had to read the weapon's state and charge as they were before
    // this click changes them.
    controller->BtnAtkClick(pressed);
    TellStand(true);
}
void NetPlayerController::RpcRoleAtk(bool pressed, bool active, float charge) {
    if (!Replays()) return;
    // The copy stands a little elsewhere; its player stood at nothing.
    if (pressed && controller->in_item()) controller->SetItemtf({});
    if (const Ref<RGWeapon> held = controller->hand->front_weapon) {
        // Only ever switches the weapon on: one that is ready here already stays ready, even if it
        // still rested on the player's device. A negative charge counts as none.
        held->activate |= active;
        held->TakeCharge(std::max(0.f, charge));
    }
    controller->BtnAtkClick(pressed);
}

// On that mount, or on foot. What belongs to a skill goes with it.
static void Ride(const Ref<RGController>& hero, int id) {
    const Ref<RGMountController> now = hero->mount, his = RGGetPath::Get<RGMountController>(id);
    // Nothing to do if he rides it already. Otherwise he stays as he is if the mount has a driver,
    // if an id other than 0 finds no mount here, or if he should be on foot but his mount can't be
    // left, as one that belongs to a skill.
    if (his == now || (his ? bool(his->driver) : id != 0 || !now->canTakeoff)) return;
    // The flag is set before Land, so that he also gets off a mount that couldn't be left when he
    // is to ride another.
    if (now) now->canTakeoff = true, now->Land();
    if (his) his->Mount(hero);
}

void NetPlayerController::RoleSkill(bool pressed) {
    // What is let go ends, or it would charge on until the next press.
    if (!Bound() || (pressed && !HostIsHeard())) return;
    // Both are read before the click, which may start the skill or take him off his mount. A press
    // that the skill doesn't heed stays on this device, but a release is sent in any case.
    const bool heeds = !pressed || controller->HeedsSkill(), rides = bool(controller->mount);
    const SkillMoment found = controller->FindSkill();
    controller->BtnSkillClick(pressed);
    if (heeds) CmdRoleSkill(*this, pressed, rides, found);
    TellStand(true);
}
void NetPlayerController::RpcRoleSkill(bool pressed, bool rides, SkillMoment found) {
    Repeat([=, this] {
        // The host may have put him on a mount before he heard of that press, and there it would only get him off.
        if (!rides) Ride(controller, 0);
        controller->RepeatSkill(pressed, found);
    });
}

void NetPlayerController::SwitchWeapon() {
    if (!Bound()) return;
    // The hand counts its switches, so the difference tells what the click really did: from 4 to 5
    // is one switch, from 4 to 4 a refusal.
    const int before = controller->hand->switches;
    controller->BtnSwitchWeaponClick();
    // A skill may have refused it, as a wolf's does.
    if (const int by = controller->hand->switches - before; by != 0 || HasOwnWeapons(controller->mount)) {
        // One entry for each command sent, even if it is 0, as when a mount changes its own
        // weapon. RpcSwitchWeapon takes off one entry for each command that comes back, and the
        // two would fall out of step otherwise.
        switches.push_back(by);
        CmdSwitchWeapon(*this);
    }
    TellStand(true);  // at once: he may take another in the next moment
}
void NetPlayerController::RpcSwitchWeapon() {
    // The host has passed on the oldest press of this player, so InTurn needn't undo it any more.
    if (isLocalPlayer && !switches.empty()) switches.pop_front();
    Repeat([this] { controller->BtnSwitchWeaponClick(); });
}

void NetPlayerController::WeaponSpecial(bool isDown, emSpecialBtnType type) {
    if (type == emSpecialBtnType::None || !Bound()) return;
    controller->BtnSpecialClick(isDown, type);
    CmdWeaponSpecial(*this, isDown, int(type));
    TellStand(true);
}
void NetPlayerController::RpcWeaponSpecial(bool isDown, int btnType) {
    Repeat([=, this] { controller->BtnSpecialClick(isDown, emSpecialBtnType(btnType)); });
}

void NetPlayerController::Repeat(std::function<void()> deed) {
    // Three cases: a copy with a hero does it now, the owner has done it already, and a copy
    // without a hero leaves it to the hub. The kept deed checks the player again, as he may have
    // left by then.
    if (Replays())
        deed();
    else if (!isLocalPlayer)
        RGGameInfo::Inst()->hub().KeepForHeroes([player = Ref<NetPlayerController>(this), deed = std::move(deed)] {
            if (player && player->Bound()) deed();
        });
}

void NetPlayerController::SyncTarget(Ref<Object> target) {
    if (Bound()) CmdTargetObject(*this, RGGetPath::GetNetId(target));
}
void NetPlayerController::RpcTargetObject(int targetId) {
    // Not kept for later like a press: a target that comes before the hero stands is dropped.
    if (Replays()) controller->target_obj = RGGetPath::GetTransform(targetId);
}

// --- Where the hero is, and whether the host is still there ---

void NetPlayerController::EveryFrame() {
    unheard += Time::Delta();
    // The timer only runs down on the player's own device and with a hero. Adding send_step below
    // instead of setting it keeps the pace even: at -0.01 the next wait is 0.04. After a long
    // frame it may stay negative, and the following frames each send until it has caught up.
    if (!isLocalPlayer || !Bound() || (d_time -= Time::Delta()) >= 0) return;
    CmdPlayerPosition(*this, controller->Position());
    // The coins go out only when they differ from the last that were sent; -1 at the start makes
    // the first amount count as new.
    if (const int coins = RGGameProcess::Inst()->coin_value; std::exchange(told_coins, coins) != coins) CmdSetHeroCoins(*this, coins);
    TellEnergy();
    TellStand(false);
    d_time += send_step;
    // On the host this is the time since its last heartbeat, which goes out at 0.5. On a guest's
    // device it is the time without one, which RpcHeartbeat sets back to 0 and HostIsHeard
    // compares with heartBeatMaxTime.
    heartBeatTimer += send_step;
    if (!isServerController || heartBeatTimer < heartbeat_step) return;
    Heartbeat.ToClients(*this);
    heartBeatTimer = 0;
}

void NetPlayerController::RpcHeartbeat() {
    // The call arrives at the host's player object, but the silence is counted on this device's
    // own player.
    if (const Ref<NetPlayerController> local = NetControllerManager::Inst()->localController) local->heartBeatTimer = 0;
}

void NetPlayerController::RpcPlayerPosition(Vec2 position) {
    if (!Replays()) return;
    syncPosition = position;
    positionHeard = true;
    unheard = 0;
}

void NetPlayerController::EveryStep() {
    if (!Replays()) return;
    const Vec2 here = controller->Position();
    // A gap of up to 0.1 is closed at once, and one of 3 or more is jumped, as gliding over it
    // would take him across the level. In between the copy is pulled along smoothly.
    if (const float off = Distance(here, syncPosition); off <= .1f || off >= 3) {
        controller->SetPosition(syncPosition);
        syncVelocity = {};
        return;
    }
    // This is the way for one step, not for a second: a third of the last step plus a share of the
    // gap. With a step of 0.02 s and a gap of 1, the first step covers about 0.088 and the second
    // about 0.11.
    syncVelocity = syncVelocity * .33f + (syncPosition - here) * (Time::step * 6.6f * .67f);
    controller->SetPosition(here + syncVelocity);
}

// --- Values. The owner hears its own again, later: by then it may have been hit, or have drunk. ---

void NetPlayerController::SetHeroHp(int value) {
    // hero_hp is set before sending, as it is what the echo is compared with. If 5 and then 4 were
    // sent, the 5 that comes back is ignored and can't undo the second hit.
    battleData->hp = hero_hp = value;
    if (teammate_hp) teammate_hp->UpdateHpBar(value);
    CmdSetHeroHp(*this, value);
}
void NetPlayerController::RpcSetHeroHp(int hp) {
    if (hp < 0 || !IsPlausible(hp) || (isLocalPlayer && hp != hero_hp)) return;
    battleData->hp = hp;
    // The record has the value already; only the hero is missing. The whole method runs again when
    // he stands, so an owner whose hp has changed since then ignores the old value.
    if (!Bound())
        return RGGameInfo::Inst()->hub().KeepForHeroes([player = Ref<NetPlayerController>(this), hp] {
            if (player) player->RpcSetHeroHp(hp);
        });
    // Its own device has seen the hero get up a moment before this one would have.
    if (hp > 0 && !isLocalPlayer) controller->DoReborn(false);
    if (teammate_hp) teammate_hp->UpdateHpBar(hp);
    controller->SyncHp(hp);
}

void NetPlayerController::SetMountHp(int value) {
    // Remembers the value in the same breath, for RpcSetMountHp to tell the owner's latest from an
    // older echo. On foot nothing is sent.
    if (Bound() && controller->mount) CmdSetMountHp(*this, mount_hp = value);
}
void NetPlayerController::RpcSetMountHp(int hp) {
    if (!IsPlausible(hp) || (isLocalPlayer && hp != mount_hp)) return;
    battleData->mountHp = hp;
    if (Bound() && controller->mount) controller->mount->SyncHp(hp);
}

void NetPlayerController::SetHeroEnergy(int value) { CmdSetHeroEnergy(*this, told_energy = value); }
void NetPlayerController::TellEnergy() {
    if (const int energy = controller->role_attribute->energy(); std::exchange(told_energy, energy) != energy) SetHeroEnergy(energy);
}
void NetPlayerController::RpcSetHeroEnergy(int energy) {
    // Unlike hp, the owner ignores every echo of its energy, even the latest, since it may have
    // spent some since.
    if (isLocalPlayer || !IsPlausible(energy)) return;
    battleData->energy = energy;
    if (Bound()) controller->SyncEnergy(energy);
}

void NetPlayerController::SetHeroStatue(int statueIndex) {
    if (isLocalPlayer) CmdSetHeroStatue(*this, battleData->statueIndex = statueIndex);
}
void NetPlayerController::RpcSetHeroStatue(int statue) {
    if (IsStatue(statue)) battleData->statueIndex = statue;
}

void NetPlayerController::RpcSetMountData(std::string mount, int hp) {
    if (!IsPlausible(hp)) return;
    // A name that isn't a known mount is recorded as none, but the hp that came with it is kept.
    battleData->mountName = IsMount(mount) ? mount : "";
    battleData->mountHp = hp;
}

void NetPlayerController::RpcSetHeroCoins(int coins) {
    if (!isLocalPlayer && IsPlausible(coins)) battleData->coinValue = coins;
}

// Names weapon and mount by net id, as the other devices have objects of their own. A mount that
// can't be left is given as 0, and Ride leaves such a mount alone when it reads 0.
HeroStand NetPlayerController::Stand() {
    const Ref<RGWeapon> held = controller->hand->front_weapon;
    IWeaponSpecial* const special = held ? held->weaponSpecial() : nullptr;
    const Ref<RGMountController> mount = controller->mount;
    return {held ? RGGetPath::GetNetId(held->object()) : 0, special ? special->WayNow() : 0,
            mount && mount->canTakeoff ? RGGetPath::GetNetId(mount->object()) : 0, controller->SkillRuns(), grants};
}

void NetPlayerController::TellStand(bool pressed) {
    if (!Bound()) return;
    const HeroStand now = Stand();
    // The exchange stands first so that it runs after a press too; behind `pressed` it would be
    // skipped, and told would grow stale.
    if (std::exchange(told, now) != now || pressed) CmdSetHeroStand(*this, now);
}

void NetPlayerController::RpcSetHeroStand(HeroStand stand) {
    Repeat([=, this] { PutRight(stand); });
}

void NetPlayerController::PutRight(const HeroStand& stand) {
    // What he held before the host's last grant he may have dropped by it. He says anew how he stands since.
    if (stand.grants != grants) return;
    // The skill ends before Ride, which for id 0 would leave a mount that belongs to it in place.
    if (!stand.casts) controller->StopSkill();
    Ride(controller, stand.mount);
    const std::vector<Ref<RGWeapon>> carried = controller->hand->GetAllWeapons();
    const Ref<Object> held = RGGetPath::GetTransform(stand.weapon);
    // Starts at 1, as the weapon at place 0 needs no turn. If the weapon isn't among those carried
    // here, the hand stays as it is.
    for (int place = 1; held && place < int(carried.size()); ++place)
        if (carried[place]->object() == held) {
            controller->hand->Turn(place);
            break;
        }
    const Ref<RGWeapon> front = controller->hand->front_weapon;
    // The way belongs to the weapon that was named; if another one is in front here, it must not
    // take it over.
    IWeaponSpecial* const special = front && front->object() == held ? front->weaponSpecial() : nullptr;
    if (special && special->WayNow() != stand.way) special->TakeWay(stand.way);
}

// As after so many switches, or as before them.
static void TurnWeapons(const RGController& hero, int by) {
    if (!HasOwnWeapons(hero.mount)) return hero.hand->Turn(by);
    while (by-- > 0) hero.mount->SwitchWeapon();
}

void NetPlayerController::InTurn(const Ref<RGController>& hero, const std::function<void()>& granted) {
    const Ref<NetPlayerController> own = NetControllerManager::Inst()->localController;
    // How many switches the host hasn't passed on yet. With two of them pending, the hand is
    // turned back by 2, the grant happens to the weapon the host saw, and the hand is turned on by
    // 2 again. For other heroes it is 0 and the grant happens directly.
    const int later = own && own->controller == hero ? std::accumulate(own->switches.begin(), own->switches.end(), 0) : 0;
    if (later == 0) return granted();
    TurnWeapons(*hero, -later);
    granted();
    // The grant may have done away with the hero, so he is checked again.
    if (hero) TurnWeapons(*hero, later);
}

Ref<NetPlayerController> NetPlayerController::AtPlay() {
    const Ref<NetPlayerController> own = NetControllerManager::Inst()->localController;
    return own && own->Bound() ? own : Ref<NetPlayerController>();
}

void NetPlayerController::PutWeaponAway(const Ref<RGController>& hero) {
    const Ref<NetPlayerController> own = AtPlay();
    if (!own)
        hero->BtnSwitchWeaponClick();
    else if (own->controller == hero)
        own->SwitchWeapon();
}

void NetPlayerController::PressAttack(const Ref<RGController>& hero) {
    const Ref<NetPlayerController> own = AtPlay();
    if (!own)
        hero->BtnAtkClick(true);
    else if (own->controller == hero)
        own->RoleAtk(true);
}

static bool DecidesFor(const NetPlayerController& own, const Ref<RGController>& holder) {
    // True on one device for each weapon, its holder's or else the host's, so that the message is
    // sent once and not by everyone who sees the clip.
    return holder ? own.controller == holder : own.isServerController;
}

void NetPlayerController::ChangeWeaponForGood(const Ref<RGController>& hero, const Ref<Object>& weapon, const std::string& what) {
    const Ref<NetPlayerController> own = AtPlay();
    if (!own)
        weapon->Send(what);
    else if (DecidesFor(*own, hero))
        RGGameInfo::Inst()->SendCustomMessage(RGGetPath::GetNetId(weapon), what);
}

void NetPlayerController::ChangeWeaponAtOnce(const Ref<RGController>& hero, const Ref<Object>& weapon, const std::string& what) {
    // The message goes first, as it needs the weapon's id and the method run here may do away with
    // the weapon.
    ChangeWeaponForGood(hero, weapon, what);
    if (const Ref<NetPlayerController> own = AtPlay(); own && DecidesFor(*own, hero)) weapon->Send(what);
}

BattleData* NetPlayerController::RecordOf(const Ref<RGController>& hero) {
    if (hero->IsLocalPlayer()) return &BattleData::data();
    for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers)
        if (player && player->controller == hero) return player->battleData.get();
    // No player has this hero, so callers must be ready for null. The pointer found above belongs
    // to the player's battleData and shouldn't be kept for longer than that.
    return nullptr;
}

CLASS(NetPlayerController, NetworkBehaviour) { FIELDS(heartBeatMaxTime); }
