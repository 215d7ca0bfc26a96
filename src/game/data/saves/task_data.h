// What the officer in the hero room asks for each day: a challenge, and foes to be killed.
#pragma once

#include "game/foundation/lists/game_modes.h"
#include "game/foundation/random/rg_random.h"

enum class emBattleFactor;

enum class emTask { None, Challenge, Enemy };

struct TaskEnemyRow {
    std::string enemyId;
    int rank = 1;  // 1 to 3
    Sprite sprite;
};

struct TaskInfo {
    std::vector<TaskEnemyRow> enemyTasks1, enemyTasks2, enemyTasks3;  // by difficulty
    std::vector<TaskEnemyRow> enemyTasksAddition;                     // nobody asks for them; they count as kills all the same

    static const TaskInfo& info();
    static void SetInfo(const TaskInfo& table);
    const TaskEnemyRow* GetInfo(const std::string& enemyId) const;  // none if there is none
    Sprite GetSprite(const std::string& enemyId) const;
    static std::string GetDesc(emBattleFactor factor);
};

class TaskData {
public:
    emTask type = emTask::None;
    std::string enemyId;
    int total = 0, count = 0;  // kills
    bool isCompleted = false, isRewarded = false;
    std::vector<emBattleFactor> battleFactors;
    OrderedMap<std::string, int> rewards;  // items by name
    OrderedMap<emGameMode, std::vector<emBattleFactor>> excludeFactors;
    int day = 0;  // whose challenge it is, as last_play_time counts; 0 if an earlier version has drawn it

    std::function<void(TaskData&, const std::string&)> onEnemyDead;  // not stored

    void FlushDelegate();  // begins to count
};

class TaskDatas {
public:
    static constexpr int rewardGem[] = {200, 300, 400, 400, 500, 600};  // by reward level, from 1

    static TaskDatas& data();                    // loaded at its first use
    static std::shared_ptr<TaskDatas> Shared();  // the same, for whoever keeps it
    static void SetData(std::shared_ptr<TaskDatas> record);
    static void ResetData() { SetData(nullptr); }  // the next use loads the file again
    static void Save();
    static void NewData();
    static bool BoardHangs();  // in the hall; before that nobody knows of any task
    // Until it is fetched, however many days later.
    static bool RewardWaits(const std::shared_ptr<TaskData>& task) { return task && task->isCompleted && !task->isRewarded; }

    void AddDailyTask();      // the first visit of a day
    void RefreshChallenge();  // every other one: the day's challenge stays the same
    std::shared_ptr<TaskData> GetRandomTask(emTask type, bool useDaySeed);
    OrderedMap<std::string, int> GetRewards(int level, RGRandom& random);
    static void AddReward(const std::string& name, int count, OrderedMap<std::string, int>& rewards);
    bool ContainsEnemy(const std::string& enemyId) const;
    void OnEnemyDead(const std::string& enemyId);
    void FlushDelegate();
    void Settle();  // what a file can't hold

    std::vector<std::shared_ptr<TaskData>> tasks{5};       // the challenge first, then the foes
    std::shared_ptr<TaskData> currentTask, completedTask;  // the challenge itself: accepted, or done and not yet paid
    int changeCount = 0;                                   // how often the challenge may still be changed today

private:
    RGRandom& Stream();
    std::shared_ptr<RGRandom> stream;
};
