// A company that has just come into its first level. The test has the controls.
#pragma once

#include "company.h"
#include "engine/net/network.h"
#include "game/characters/role_attribute_player.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/foundation/content/resources_util.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/game_messages.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/item_interface.h"
#include "game/run/game_process.h"
#include "game/weapons/hand.h"

// --- In a device ---

inline Ref<NetPlayerController> OwnPlayer() { return NetControllerManager::Inst()->localController; }
inline int IdOf(const std::string& path) { return RGGetPath::GetNetId(FindObject(path)); }
inline int Level() { return RGGameProcess::Inst()->this_index; }
inline int& Coins() { return RGGameProcess::Inst()->coin_value; }

// The fall comes from HurtHp, the way a hit does, instead of from setting the health to zero.
inline void Fall() { OwnHero()->HurtHp(9999, {}); }

// The own hero presses the button at a thing, wherever that is.
inline void Use(const Ref<Object>& thing) {
    // With no thing to press at, the button must not go down at all, for the hero would then
    // attack or use whatever item was set before.
    if (!thing) return;
    OwnHero()->SetItemtf(thing);
    // Down and up follow within one call, so no turn of the device passes between them and the key
    // is not left held.
    for (const bool pressed : {true, false}) OwnPlayer()->RoleAtk(pressed);
}
inline void Use(const std::string& path) { Use(FindObject(path)); }

// A space follows each name, the last one too: two weapons give "weapon_008 weapon_009 ". Callers
// search this text or put more words behind it.
inline std::string WeaponsOf(int player) {
    std::string names;
    for (const Ref<RGWeapon>& weapon : HeroOf(player)->hand->GetAllWeapons()) names += weapon->Name() + " ";
    return names;
}

// The first in the order of all_room. The result is empty if the level has no room of type 1.
inline Ref<RGRoomX> FirstFight() {
    for (const Ref<RGRoomX>& room : MapManager::Instance()->all_room)
        if (room->room_type == 1) return room;
    return {};
}
inline Vec2 MiddleOf(const Ref<RGRoomX>& room) { return room->Middle(); }

// One line for each room, in the order of all_room and unsorted, so two devices give the same text
// only if their rooms were listed in the same order.
inline std::string Layout() {
    std::string text;
    for (const Ref<RGRoomX>& room : MapManager::Instance()->all_room)
        text += Format("{0} {1} {2} {3}\n", {room->Name(), std::to_string(room->rg_random.seed), std::to_string(room->need_cage),
                                             std::to_string(room->floor_list.size())});
    return text;
}

// --- In the test ---

class InALevel : public testing::Test {
protected:
    // Device k plays player k + 1: company[0] is the host and player 1, company[1] is player 2.
    Company company;
    Device& host() { return company[0]; }
    Device& guest() { return company[1]; }

    // A failed ASSERT leaves only this method, and the calling test goes on unless it checks for
    // that.
    void Begin(int players) {
        company.Meet(players, "--until 17");
        ASSERT_TRUE(company.AllReach("Scene_Game"));
        company.TakeOver();
        company.Run(2);
    }

    // On every device, some steps from where the heroes arrive. Its path is "/" + name.
    void Put(const std::string& kind, const std::string& name) {
        const auto put = [](std::string kind, std::string name) {
            Clone(ResourcesUtil::Load(kind), MapManager::Instance()->centerPoint + Vec2{0, 4})->name = name;
        };
        company.AskAll(put, kind, name);
        company.Run(.3);
    }

    // What all devices answer. The test fails if they differ.
    template <class Question, class... Values> auto Agreed(Question question, const Values&... values) {
        // The first device is asked twice, once here and once in the loop, so a question must not
        // change what it answers about.
        const auto first = company.Running().at(0)->Ask(question, values...);
        for (Device* each : company.Running()) EXPECT_EQ(each->Ask(question, values...), first);
        return first;
    }

    // Returns before the scene has changed, so callers wait for "Loading" next.
    void LeaveLevel() {
        Put("transfer_gate", "gate");
        host().Ask([] { Use("/gate"); });
    }
    // Call this once "Loading" is reached, since the level that was left bears the same scene name
    // as the next one. The host's script makes the choice, and is switched off so that it does not
    // play the new level.
    void ChooseTalent() {
        host().Script(true);
        ASSERT_TRUE(company.AllReach("Scene_Game"));
        host().Script(false);
    }
};
