// Builds a level's rooms from the run's map seed, and answers questions about them while it is played. One in each game scene.
#pragma once

#include "game/foundation/random/rg_random.h"
#include "game/game.h"

class RGRoomX;

// A map as a plain grid.
struct MapInfo {
    float map_time = 0;
    std::vector<std::vector<int>> map;
    int width = 0, height = 0;
};

class MapManager : public Behaviour {
public:
    RGRandom rg_random;
    std::string level = "1-1";  // its label
    std::string bgm_clip;       // its tune
    float camera_bg_r = 0, camera_bg_g = 0, camera_bg_b = 0, camera_bg_a = 0;
    Vec2 centerPoint{102, 102};  // where heroes and pets arrive
    std::vector<Ref<RGRoomX>> all_room;
    bool enterNextMap = false;  // somebody has taken an exit

    virtual int chestLevel() { return 0; }
    virtual int CurrentWave() { return 0; }            // of a defence: its stands' prices rise with it
    virtual bool WaveGivesTalents() { return false; }  // ... and its closable chests hold books now
    void WhenStarted() override;
    virtual void SetRGRandomSeed(int seed);
    virtual void CreateMap() {}
    virtual int GetAdditionDamage(int) { return 0; }  // what a side's damage gains here
    virtual Ref<RGRoomX> GetRoomByName(const std::string& room_name);

    // Whose doors are shut for a fight. It draws all heroes in, so a second one must not begin: the first would stay shut for ever.
    static Ref<RGRoomX> RoomInFight();

    static Ref<MapManager> Instance();
    static std::string GetMapManagerName(int levelIndex);
    static void StatisticGameStart();

private:
    inline static bool gameStartTracked = false;
};
