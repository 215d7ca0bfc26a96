// A run on its way: which level it has reached, what it has earned, and how it goes on.
#pragma once

#include "game/foundation/lists/game_modes.h"
#include "game/foundation/util/singleton.h"
#include "game/run/level_finds.h"

class RGGameProcess : public Singleton<RGGameProcess> {
public:
    static constexpr int PER_LEVEL_COUNT = 5;     // levels of an area
    static constexpr int BR_PER_LEVEL_COUNT = 4;  // of a group in a boss rush

    emGameMode game_type = emGameMode::Normal;  // and stays so: what is played is BattleData::gameMode
    int this_index = 0;                         // 0 the hero room, 1 to 16 a level, -1 the first tutorial, -3 the advanced one
    int coin_value = 0, kill_count = 0;
    float start_time = 0;  // of the play time that isn't counted yet, in game seconds
    LevelFinds finds;      // since the last level's end
    std::string cur_bossrush_room;
    bool use_br_ticket_flag = false;

    void WhenStarted() override;
    bool BeginsArea() const { return this_index % PER_LEVEL_COUNT == 1; }
    bool EndsArea() const { return this_index % PER_LEVEL_COUNT == 0; }
    int AreasPassed() const { return (this_index - 1) / PER_LEVEL_COUNT; }
    bool InFirstTutorial() const { return this_index == -1; }
    bool InAdvToturial() const { return this_index == -3; }
    bool InTutorial() const { return InFirstTutorial() || InAdvToturial(); }

    void BeginTogether();    // in company; alone the hall's door ends the stay at home like a level
    void SetUpPlayerInfo();  // the end of a level
    void SetUpPlayerInfoReBorn();
    float PlayedTime() const;  // of this run, in seconds
    void UpdateGameTime();
    void CheckUseBossRushTicket();
    void NextScene();
    void GoToMultiRoom();
    void TryAgain();
    void EndRun();      // from here on its statement is owed, whoever closes the game
    void StateMents();  // its statement
    void GameFail();
    std::string GetManagerName();
    void ReSetInfo(bool resetBattleData);
    void SaveThisGame();
    void LoadSavedGame();

    void SaveBuffChoice();
    void SyncGetLoadingBuff(int value);
    void LearnBuff(int buffIndex);  // chosen while a level loads, whose heroes begin with it
    int GetBuffCount();
    void StatisticObtainObject(const std::string& name, int count = 1);
    void PickUp(const PickableInfo& item);  // at home it is the player's at once
    void AddPickableAndStatistic();         // the level's finds are
    bool ConsumeCoin(int count);            // false, and nothing paid, if there are too few
    void GetAchievement(const std::string&) {}
    void ShowAchievement() {}
};
