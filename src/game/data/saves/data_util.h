// Questions about what the player owns and has done that many rooms ask.
#pragma once

#include "game/game.h"

struct DataUtil {
    static bool GetHeroUnlock(int hero);
    static void SetHeroUnlock(int hero, bool unlock);
    static int GetHeroLevel(int hero);
    static void SetHeroLevel(int hero, int level);
    static bool GetSkinUnlock(int hero, int skin);  // a researched skin becomes the player's here
    static void SetSkinUnlock(int hero, int skin, bool unlock);
    static std::string GetSkinName(int hero, int skin, bool forceCn = false);
    static bool GetPetUnlock(int pet);
    static void SetPetUnlock(int pet, bool unlock);

    static bool IsBossRushUnlock();
    static int GetWeaponCount();
    static std::int64_t GetAllKillCount();
    static std::int64_t GetEnemyKillCountById(const std::string& enemyId);

    static bool CurIsTargetScene(const std::string& name) { return Scene::Name() == name; }
    static bool IsHeroRoom() { return CurIsTargetScene("HeroRoom"); }
    static bool IsMultiRoom() { return CurIsTargetScene("Multi_Room"); }
    static std::string GetCurSceneName() { return Scene::Name(); }

    static void ResetChoseHero();  // back to the hero room's choice
};
