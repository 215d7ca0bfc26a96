/*
 * Walks the hero to the portal, leaves the levels to the player's dungeon play, and ends with
 * success when a won run shows its last scene.
 */
#include "game/data/saves/battle_data.h"
#include "game/lobby/room_door.h"
#include "player/player.h"

// Through the portal, and down the sixteen levels.
class NormalRun : public PlayedMode {
public:
    bool UsesSavedGames() const override { return true; }
    void Enter(CodePlayer& player, const Ref<RGController>& hero) override {
        if (const Ref<RoomDoorEnter> portal = FindOfType<RoomDoorEnter>()) player.GoTo(hero, portal->Position(), 2.3f);
    }
    void Play(CodePlayer& player, const Ref<RGController>& hero) override { player.Dungeon(hero); }
    bool Screen(CodePlayer& player) override {
        // The scene alone does not prove a win, so the level, the limit and the hero's survival
        // are asked too.
        const bool won = Scene::Name() == "Statements" && player.last_level >= 16 && player.until > 16 && !BattleData::data().player_dead;
        if (!won || player.PlaysOn()) return false;
        player.End(0, "The run is won.");
        return true;
    }
};

static const bool known = PlayedMode::Add<NormalRun>("normal");
