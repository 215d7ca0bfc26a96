/*
 * Fills a board of tasks, counts kills towards them and works out their rewards. Slot 0 holds a
 * challenge, slot 1 the boss rush task once that is unlocked, and the others foes to kill.
 * AddDailyTask clears, draws and saves; GetRandomTask takes foes from TaskInfo's lists and avoids
 * those on the board. A foe's task, drawn or loaded, counts nothing until FlushDelegate gives it
 * its callback, which OnEnemyDead then runs for each death and which saves the record.
 */
#include "game/data/saves/task_data.h"

#include "engine/content/checks.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/saved_record.h"
#include "game/data/tables/challenge_info.h"
#include "game/data/tables/pickable_distribution.h"
#include "game/enemies/enemy_infos.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/io/file_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/objects/item_pickable.h"
#include "game/run/game_util.h"
#include "game/sdk/promotion.h"

namespace {

constexpr int most_tries = 1000;  // of a draw, before any entry will do

struct TaskRow {  // of content/tables/task_enemies.csv
    std::string enemyId;
    int difficulty = 1;  // 1 to 3
    int rank = 1;
};

std::optional<TaskInfo>& Table() {
    static std::optional<TaskInfo> table;
    return table;
}

void BeginTasks();
SavedRecord<TaskDatas> saved{{.name = "task.data"}, BeginTasks, [](TaskDatas& read) { read.Settle(); }};

void BeginTasks() {
    // The record must be in place before Data is called, or Data would find none and come back
    // here without end. Setting it also runs Settle, which makes the five slots that AddDailyTask
    // fills.
    saved.Set(std::make_shared<TaskDatas>());
    saved.Data().AddDailyTask();
}

int HalfUp(int n) { return (n + 1) / 2; }

// A kill counts only for the foe asked for, up to the total: with 9 of 10, the next one makes 10
// and completes the task. Each counted kill writes the file.
void CountKill(TaskData& task, const std::string& enemyId) {
    if (enemyId != task.enemyId || task.isCompleted) return;
    if (task.count < task.total) ++task.count;
    task.isCompleted = task.count >= task.total;
    TaskDatas::Save();
}

}  // namespace

RECORD(TaskRow) { FIELDS(enemyId, difficulty, rank); }
ENUM(emTask) { VALUES(None, Challenge, Enemy); }
RECORD(TaskData) { FIELDS(type, enemyId, total, count, isCompleted, isRewarded, battleFactors, rewards, excludeFactors, day); }
RECORD(TaskDatas) { FIELDS(tasks, currentTask, completedTask, changeCount); }

const TaskInfo& TaskInfo::info() {
    std::optional<TaskInfo>& table = Table();
    if (!table) {
        table.emplace();
        for (const TaskRow& row : ReadTable<TaskRow>("task_enemies")) {
            const EnemyInfo* enemy = EnemyInfos::info().GetEnemyById(row.enemyId);
            auto& list = row.difficulty == 1 ? table->enemyTasks1 : row.difficulty == 2 ? table->enemyTasks2 : table->enemyTasks3;
            list.push_back({row.enemyId, row.rank, enemy ? enemy->sprite : Sprite()});
        }
        // Foes that none of the three lists has go into a list of their own, summoned ones aside.
        // GetInfo also searches the list being filled, so a foe of several places enters once.
        for (const auto& [place, foes] : EnemyInfos::info().scene2Enemy)
            for (const EnemyInfo& foe : foes)
                if (!foe.summonEnemy && !table->GetInfo(foe.enemyId))
                    table->enemyTasksAddition.push_back({foe.enemyId, foe.rank, foe.sprite});
    }
    return *table;
}
void TaskInfo::SetInfo(const TaskInfo& table) { Table() = table; }

const TaskEnemyRow* TaskInfo::GetInfo(const std::string& enemyId) const {
    for (const auto* list : {&enemyTasks1, &enemyTasks2, &enemyTasks3, &enemyTasksAddition})
        for (const TaskEnemyRow& row : *list)
            if (row.enemyId == enemyId) return &row;
    return nullptr;
}
Sprite TaskInfo::GetSprite(const std::string& enemyId) const {
    const TaskEnemyRow* row = GetInfo(enemyId);
    return row ? row->sprite : Sprite();
}
std::string TaskInfo::GetDesc(emBattleFactor factor) { return ScriptLocalization::Get("task/" + NameOf(factor)); }

// The callback isn't among the fields of the file, so it has to be set again after a read or a
// draw.
void TaskData::FlushDelegate() {
    if (type == emTask::Enemy && !enemyId.empty()) onEnemyDead = CountKill;
}

bool TaskDatas::BoardHangs() { return PlayerSaveData::room_level > 5; }

TaskDatas& TaskDatas::data() { return saved.Data(); }
std::shared_ptr<TaskDatas> TaskDatas::Shared() { return saved.Shared(); }
void TaskDatas::SetData(std::shared_ptr<TaskDatas> other) { saved.Set(std::move(other)); }
void TaskDatas::Save() { saved.Save(); }
void TaskDatas::NewData() { saved.Renew(); }

// The file holds the accepted challenge twice; in the game it is one and the same.
void TaskDatas::Settle() {
    FlushDelegate();
    if (tasks.size() < 5) tasks.resize(5);
    if (!tasks[0]) return;
    // Read from the file, equal tasks are separate objects. Equal text makes them one again, so
    // that a change to tasks[0] shows in currentTask and completedTask as well.
    const std::string first = JsonUtil::ToJson(*tasks[0]);
    for (std::shared_ptr<TaskData>* task : {&currentTask, &completedTask})
        if (*task && JsonUtil::ToJson(**task) == first) *task = tasks[0];
}

RGRandom& TaskDatas::Stream() {
    if (!stream) {
        stream = std::make_shared<RGRandom>();
        const int seed = Application::ClockSeed();
        Log("Seed : " + std::to_string(seed));
        stream->SetRandomSeed(seed);
    }
    return *stream;
}

void TaskDatas::AddDailyTask() {
    changeCount = RGGameConst::CHALLENGE_CHANGE_COUNT;
    const bool bossrush = DataUtil::IsBossRushUnlock();
    const int first_slot = bossrush ? 2 : 1;
    for (std::size_t slot = std::size_t(first_slot); slot < tasks.size(); ++slot)
        if (tasks[slot] && tasks[slot]->isRewarded) tasks[slot] = nullptr;
    // Tickets that nobody has fetched yet make room for the new day's.
    if (bossrush && RewardWaits(tasks[1]))
        if (const auto place = std::find(tasks.begin() + 2, tasks.end(), nullptr); place != tasks.end()) std::swap(*place, tasks[1]);
    // Listed only now, since the swap above may have filled a slot. From 2, 3, 4 a draw of place 1
    // gives slot 3 and leaves 2 and 4, so the second draw can't hit the same one.
    std::vector<int> empty;
    for (int slot = first_slot; slot < int(tasks.size()); ++slot)
        if (!tasks[slot]) empty.push_back(slot);
    const bool two = empty.size() >= 2;
    const auto draw = [&] {
        if (empty.empty()) return -1;
        const int at = two ? Random::Range(0, int(empty.size())) : 0, slot = empty[at];
        empty.erase(empty.begin() + at);
        return slot;
    };
    const int first = draw(), second = two ? draw() : -1;

    if (!RewardWaits(tasks[0])) tasks[0] = GetRandomTask(emTask::Challenge, true);
    if (bossrush && !RewardWaits(tasks[1])) {
        // The old task still stands in slot 1 during this draw, so its foe is avoided as well. The
        // drawn rewards then give way to two tickets.
        tasks[1] = GetRandomTask(emTask::Enemy, false);
        const Template ticket = PickableDistribution::GetBossRushTicket();
        tasks[1]->rewards = {{ticket ? ticket->name : RGGameConst::MAT_TICKET_BOSSRUSH, 2}};
    }
    // One foe is certain when a slot is empty; a second comes only when the draw gives 0 to 49.
    if (first >= 0) tasks[first] = GetRandomTask(emTask::Enemy, false);
    if (second >= 0 && Stream().Range(0, 100) <= 49) tasks[second] = GetRandomTask(emTask::Enemy, false);
    FlushDelegate();
    Save();
}

void TaskDatas::RefreshChallenge() {
    // Kept for the comparison, since slot 0 is overwritten: a challenge already paid today stays
    // paid when drawn anew, and so does one whose day is 0.
    const std::shared_ptr<TaskData> last = tasks[0];
    // Accepted for a run that still waits, it stays the very one that will be won and paid.
    if (RewardWaits(last) || (last && last == currentTask && last->day == PlayerSaveData::last_play_time)) return;
    tasks[0] = GetRandomTask(emTask::Challenge, true);
    // An older one that was paid only today leaves today's to be won.
    tasks[0]->isRewarded = last && last->isRewarded && (last->day == 0 || last->day == tasks[0]->day);
}

std::shared_ptr<TaskData> TaskDatas::GetRandomTask(emTask type, bool useDaySeed) {
    auto task = std::make_shared<TaskData>();
    task->type = type;
    if (type == emTask::Enemy) {
        RGRandom& random = Stream();
        const int one = random.Range(1, 4), other = random.Range(1, 4);
        // The smaller of two draws favours easy foes: 1 and 3 give 1, and a 3 takes two threes.
        int difficulty = std::min(one, other);
        const int index = PlayerSaveData::index_difficalty();
        // At index 0 the values 0 to 3 lower the difficulty, at index 3 only 0 does: 3 becomes 2,
        // and 2 becomes 1.
        if (index <= 3 && random.Range(0, 5) < 4 - index) difficulty = std::max(1, HalfUp(difficulty));
        const TaskInfo& table = TaskInfo::info();
        const std::vector<TaskEnemyRow>& rows = difficulty == 1   ? table.enemyTasks1
                                                : difficulty == 2 ? table.enemyTasks2
                                                                  : table.enemyTasks3;
        TaskEnemyRow row = RandomUtil::GetRandomObject(rows, random);
        // Draws again while the foe is on the board. After 1000 redraws a double is accepted, so
        // the loop ends even if every foe is taken.
        for (int tries = 0; ContainsEnemy(row.enemyId); ++tries) {
            if (tries == most_tries) {
                LogError("Every foe of difficulty " + std::to_string(difficulty) + " is asked for already");
                break;
            }
            row = RandomUtil::GetRandomObject(rows, random);
        }
        task->enemyId = row.enemyId;
        // Rank 1 asks for 10 kills, rank 2 for 5; rank 3 would come to 0 by the formula and gets
        // 1.
        task->total = row.rank == 3 ? 1 : 15 - 5 * row.rank;
        task->rewards = GetRewards(HalfUp(difficulty + row.rank), random);
    } else if (type == emTask::Challenge) {
        RGRandom random;
        task->count = 10;
        task->day = PlayerSaveData::last_play_time;
        // The day as seed gives the same factors however often they are drawn that day; debug
        // builds and callers without useDaySeed take the clock.
        random.SetRandomSeed(useDaySeed && !PromotionConst::isDebugBuild ? int(PlayerSaveData::last_play_time) : Application::ClockSeed());
        task->battleFactors = ChallengeInfo::info().GetChallenges(random);
        // Factors come first: they set the reward's level, and both draw from the same generator,
        // so their order shapes the day's result.
        task->rewards = GetRewards(ChallengeInfo::info().GetRewardLevel(task->battleFactors), random);
    }
    return task;
}

// A count of 0 leaves no entry; a name given twice gets the sum.
void TaskDatas::AddReward(const std::string& name, int count, OrderedMap<std::string, int>& rewards) {
    if (count > 0) rewards[name] += count;
}

// The extras are drawn without the stream, but from where its last draw has left the process's generator: a day's
// challenge has the same ones all day.
OrderedMap<std::string, int> TaskDatas::GetRewards(int level, RGRandom& random) {
    OrderedMap<std::string, int> rewards;
    if (level < 1 || level > 6) return LogError("There is no reward of level " + std::to_string(level)), rewards;
    AddReward(ItemData::GemName, rewardGem[level - 1], rewards);
    const auto extra = [&](int fertilizer_from, int fertilizer_to, int tickets_to) {
        if (!RGSaveManager::Inst()->UnlockAllHero() && Random::Range(0, 10) < 5)
            AddReward(ItemData::TryTicketName, tickets_to ? Random::Range(1, tickets_to) : 1, rewards);
        else
            AddReward(ItemData::FertilizeName, Random::Range(fertilizer_from, fertilizer_to), rewards);
    };
    if (level <= 3) {
        // Levels 1 and 2 have pool 0 alone, level 3 has 0 or 1.
        const int pool = random.Range(0, std::max(1, level - 1));
        if (const Template item = PickableDistribution::GetRandomObject(random, pool)) {
            const Ref<ItemPickable> pickable = item->Get<ItemPickable>();
            AddReward(item->name, pickable ? pickable->count : 1, rewards);
        }
        // Level 3 passes on 0, 1 and 2 of six values, half the time; level 1 once in six.
        if (Random::Range(0, 6) < level) extra(1, std::max(2, level), 0);
        return rewards;
    }
    const Template common = PickableDistribution::GetRandomMaterial(random, 0);
    const int one = random.Range(level - 2, 2 * level - 3), other = 2 * random.Range(level - 2, level - 3);
    if (common) AddReward(common->name, std::min(one, other), rewards);
    if (level == 6) {
        const Template better = PickableDistribution::GetRandomMaterial(random, 1);
        // The least of three draws from 1 and 2 is 2 only when all three are, one time in eight.
        const int a = random.Range(1, 3), b = random.Range(1, 3), c = random.Range(1, 3);
        if (better) AddReward(better->name, std::min({a, b, c}), rewards);
    }
    extra(0, level - 1, level - 3);
    return rewards;
}

// Finished tasks count too while they hold a slot; an empty name matches none.
bool TaskDatas::ContainsEnemy(const std::string& enemyId) const {
    return std::any_of(tasks.begin(), tasks.end(), [&](const auto& task) {
        return task && task->type == emTask::Enemy && !enemyId.empty() && task->enemyId == enemyId;
    });
}

void TaskDatas::OnEnemyDead(const std::string& enemyId) {
    if (!GameUtil::NeedCheckTask() || !BoardHangs()) return;
    for (const std::shared_ptr<TaskData>& task : tasks)
        if (task && task->onEnemyDead) task->onEnemyDead(*task, enemyId);
}
void TaskDatas::FlushDelegate() {
    for (const std::shared_ptr<TaskData>& task : tasks)
        if (task) task->FlushDelegate();
}

// Four of them can be asked for at once; a shorter list would have nobody left to draw.
static const bool checked =
    AddTableCheck<TaskRow>("task_enemies") && AddContentCheck("tasks", [](ContentReport& report) {
        // A set counts a foe once, however many rows name it. Place 0 stays empty, since
        // difficulties start at 1.
        std::array<std::set<std::string>, 4> foes;
        int at = 0;
        const std::vector<TaskRow> rows = ReadTable<TaskRow>("task_enemies");
        for (const TaskRow& row : rows) {
            if (!EnemyInfos::info().GetEnemyById(row.enemyId)) report.Wrong("table/task_enemies", at, row.enemyId + " is no enemy");
            if (row.rank < 1 || row.rank > 3 || row.difficulty < 1 || row.difficulty > 3)
                report.Wrong("table/task_enemies", at, row.enemyId + ": ranks are 1 to 3, difficulties too");
            else
                foes[row.difficulty].insert(row.enemyId);
            ++at;
        }
        // Five, because slots 1 to 4 may all hold foes of one difficulty while slot 1 is drawn
        // anew. An empty table is passed over here.
        for (int difficulty = 1; difficulty < 4 && !rows.empty(); ++difficulty)
            if (foes[difficulty].size() < 5)
                report.Wrong("table/task_enemies", "Difficulty " + std::to_string(difficulty) + " needs five enemies at least.");
    });
