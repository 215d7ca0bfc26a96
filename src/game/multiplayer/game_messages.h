// What the devices of one run tell each other about the dungeon. Objects go by their numbers (get_path.h), players by their net ids.
#pragma once

#include <array>

#include "engine/net/wire.h"
#include "game/game.h"

enum GameMsgType {
    MsgSampleSeed = 1000,
    MsgMapSeed,
    MsgRandomSeed,
    MsgPosition,
    MsgHurtEnemy,
    MsgSelectBuff,
    MsgRandomReady,
    MsgReborn,
    MsgReadyNextScene,
    MsgItemTrigger,
    MsgItemTriggerResult,
    MsgGameFail,
    MsgDead,
    MsgDestroy,
    MsgMercenaryPick,
    MsgEnemyPosition,
    MsgRoomClear,
    MsgRoomStart,
    MsgCustom,
    MsgEnemyForce,
    MsgEnemyAttack,
    MsgNextLevel,
    MsgItemFusion,
    MsgRunEnded,    // those who have no hero in the last level hear of its end by this
    MsgSecondLife,  // all had fallen, and may get up once more
    MsgTalents,     // among which the host may choose
    MsgForceDisConnect = 1100,
};

struct SampleRandomSeedMessage {
    int f_sample_seed = 0, f_map_seed = 0;
    void Fields(auto& wire) { wire(f_sample_seed, f_map_seed); }
};
struct RandomSeedMessage {
    static constexpr int everybody = -1;
    int transformId = 0, seed = 0, netId = 0;
    void Fields(auto& wire) { wire(transformId, seed, netId); }
};
struct PositionMessage {
    int transformId = 0;
    Vec2 position;
    float z = 0;
    void Fields(auto& wire) { wire(transformId, position, z); }
};
struct GetHurtMessage {
    int transformId = 0;
    int damage = 0;  // of MsgEnemyAttack: which attack
    void Fields(auto& wire) { wire(transformId, damage); }
};
struct SeedRequireMessage {
    int transformNetId = 0, netId = 0;
    void Fields(auto& wire) { wire(transformNetId, netId); }
};
struct TalentsMessage {
    std::array<int, 5> offered{};  // by their place on the screen; -1: nothing there
    void Fields(auto& wire) {
        for (int& talent : offered) wire(talent);
    }
};
struct RebornMessage {
    int transformNetId = 0;
    bool value = false;  // the hero is back
    void Fields(auto& wire) { wire(transformNetId, value); }
};
struct ItemTriggerMessage {
    int transformId = 0, p_index = 0;
    std::string ext_info = {};  // nobody acts on one that has any
    void Fields(auto& wire) { wire(transformId, p_index, ext_info); }
};
struct DeadMessage {
    int transfromId = 0, killerId = 0;
    void Fields(auto& wire) { wire(transfromId, killerId); }
};
struct DestroyMessage {
    int transformId = 0;
    float delay = 0;  // seconds
    void Fields(auto& wire) { wire(transformId, delay); }
};
struct MercenaryPickMessage {
    int mercenaryId = 0, weaponId = 0;
    void Fields(auto& wire) { wire(mercenaryId, weaponId); }
};
struct EnemyMotionMessage {
    int transformId = 0;
    Vec2 position, direction;
    float inertial = 0;
    Vec2 forceDirection;
    void Fields(auto& wire) { wire(transformId, position, direction, inertial, forceDirection); }
};
struct RoomStartMessage {
    int transformId = 0;
    Vec2 position;  // of the hero who came in
    void Fields(auto& wire) { wire(transformId, position); }
};
struct CustomMessage {
    int transformId = 0;
    std::string methodName;
    void Fields(auto& wire) { wire(transformId, methodName); }
};
struct EnemyForceMessage {
    int transformId = 0;
    float inertial = 0;
    Vec2 direction;
    void Fields(auto& wire) { wire(transformId, inertial, direction); }
};

// These two have no id yet.
struct ObjectVector2Message {
    int transformId = 0;
    Vec2 vector2;
    void Fields(auto& wire) { wire(transformId, vector2); }
};
struct SelectBuffMessage {
    std::string path;
    int buff_index = 0;
    void Fields(auto& wire) { wire(path, buff_index); }
};
