/*
 * Brings several scripted players together in one network game and keeps them together until the
 * end. Take reads the options; after that CodePlayer asks the other methods frame by frame, and
 * they give one step or say whether to wait. Title leads through the menu to the room, WaitingRoom
 * starts the game, and the rest hold a player back or send him to a friend or a chest. The friends
 * come from NetControllerManager; AllArrived and AllNear hold when it lists none, so a player
 * alone is never kept waiting by them.
 */
#include "player/party.h"

#include <algorithm>
#include <thread>

#include "game/data/saves/player_save_data.h"
#include "game/dungeon/chests.h"
#include "game/dungeon/map_manager.h"
#include "game/dungeon/room.h"
#include "game/foundation/lists/game_modes.h"
#include "game/multiplayer/multiplayer_window.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/multiplayer/network_manager.h"
#include "game/multiplayer/teammate_hp.h"
#include "game/screens/title/title.h"
#include "game/startup/options.h"
#include "player/player.h"

std::optional<Party> Party::Take(std::vector<char*>& words) {
    Party party;
    party.joins = TakeSwitch(words, "--join");
    RGNetWorkManager::lanWithoutScreen = TakeSwitch(words, "--lan");
    // Only looked up and left among the words, because PlayedMode::Take still has to read it; so
    // this must run before the mode is taken out.
    party.boss_rush = std::find(words.begin(), words.end(), std::string("bossrush")) != words.end();
    if (!TakeNumber(words, "--host", 4, party.players) || !TakeNumber(words, "--port", 65535, party.port) ||
        !TakeNumber(words, "--pace", 100, party.pace))
        return std::nullopt;
    return party;
}

void Party::KeepPace() {
    if (!*this || pace == 0 || !Application::Headless()) return;
    // Each frame is due a fixed step after the last one's due time, not after now: a slow frame is
    // made up for by later ones that don't sleep. At pace 4 the step is 1000000 / 60 / 4 = 4166
    // microseconds.
    next_frame = next_frame.value_or(std::chrono::steady_clock::now()) + std::chrono::microseconds(1000000 / 60 / pace);
    std::this_thread::sleep_until(*next_frame);
}

void Party::Title(CodePlayer& player) const {
    const Ref<UITitle> title = FindOfType<UITitle>();
    const Ref<UIWindowMultiplayer> window = title->GetInChildren<UIWindowMultiplayer>(true);
    const auto tap = [&](const char* path) { player.hands.Tap(window->Find(path)->Get<Selectable>()); };
    if (port >= 0) RGNetWorkManager::Inst()->networkPort = port;
    if (window->isConnecting || !window->can_build) return;

    // One tap a frame; the next frame reads from the window how far that has led.
    if (title->anim->GetInteger("show_window") != UITitle::multiplayer) {
        const bool goes_on = PlayerSaveData::has_save_date && BattleData::data().gameId != 0;
        player.TapNamed(goes_on ? "/Canvas/title_scene/button_bar/btn_continue" : "/Canvas/title_scene/button_bar/btn_multiplayer");
    } else if (window->this_tab_index == UIWindowMultiplayer::start_tab)
        tap(joins ? "tab0/btn_join" : "tab0/btn_host");
    else if (!joins)
        tap(boss_rush && window->gamemode != emGameMode::BossRush ? "tab1/Toggles/bossrush" : "tab1/btn_build");
    else if (!window->Find("tab2/ip_dialog")->Active())
        tap("tab2/btn_address");
    else {
        window->Find("tab2/ip_dialog/input")->Get<InputField>()->Set("127.0.0.1");
        tap("tab2/ip_dialog/btn_confirm");
    }
}

void Party::WaitingRoom(CodePlayer& player) const {
    // With --join alone players stays 0, so this holds from the first frame.
    if (NetControllerManager::Inst()->playerCount >= players) player.TapNamed("/Canvas/btn_start");
}

bool Party::WaitsForHost() {
    const Ref<NetControllerManager> registry = NetControllerManager::Inst();
    registry->SetupServerController();
    return registry->isClient() && registry->serverController && !registry->serverController->IsReady();
}

bool Party::HelpsUp(CodePlayer& player, const Ref<RGController>& hero) {
    for (const Ref<NetPlayerController>& other : NetControllerManager::Inst()->GetOtherControllers()) {
        const Ref<NetTeammateHp> bar = other->teammate_hp;
        // Skips whoever stands, and a fallen friend whose revival is under way without this
        // player's help.
        if (!bar || !other->controller || !other->controller->dead || (bar->reborning && !bar->helping)) continue;
        if (bar->helping) player.hands.LetGo();
        return bar->helping || player.Use(hero, bar->object());
    }
    return false;
}

static Ref<RGChestBig> FoundBigChest() {
    for (const Ref<RGRoomX>& room : MapManager::Instance()->all_room)
        if (const Ref<Object> things =
                room && room->room_type == RoomKind::chest && room->process != RoomState::not_entered ? room->Find("enemy_group") : nullptr)
            if (const Ref<RGChestBig> chest = things->GetInChildren<RGChestBig>()) return chest;
    return {};
}

// The first players take a button each.
bool Party::OpensBigChest(CodePlayer& player, const Ref<RGController>& hero) {
    if (!*this) return false;
    if (!chest && Time::Frame() % 30 == 0) chest = FoundBigChest(), chest_found = Time::Now();
    // Sixty seconds after the find it walks on, whether the chest has opened or not.
    if (!chest || !chest->Get<Collider>()->Enabled() || Time::Now() - chest_found > 60) return false;
    const Ref<NetControllerManager> registry = NetControllerManager::Inst();
    const int buttons = int(chest->buttons.size());
    // With two buttons, indices 0 and 1 go there, while 2 and 3 see to other things.
    if (registry->localControllerIndex >= buttons) return false;
    player.hands.Hold(Hands::attack, false);
    return player.GoTo(hero, chest->buttons[registry->localControllerIndex]->Position(), .8f);
}

bool Party::WaitsForGuests() {
    // The first call starts the 30 seconds; later ones leave the clock alone.
    if (!done) done = Time::Real();
    return players > 0 && NetControllerManager::Inst()->playerCount > 1 && Time::Real() - *done < 30;
}

bool Party::AllArrived() {
    return std::ranges::all_of(NetControllerManager::Inst()->GetOtherControllers(),
                               [](const Ref<NetPlayerController>& other) { return !other->controller || other->positionHeard; });
}

bool Party::AllNear(Vec2 place) {
    return std::ranges::all_of(NetControllerManager::Inst()->GetOtherControllers(), [&](const Ref<NetPlayerController>& other) {
        return other->IsDead() || Distance(other->controller->Position(), place) < 6;
    });
}
