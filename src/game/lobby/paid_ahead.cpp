#include "game/lobby/paid_ahead.h"

#include "game/companions/joining.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/saved_record.h"
#include "game/run/game_util.h"

static constexpr const char* paid = "paid_ahead";  // a mark of the run

// Each visit has a file of its own: what is paid for among friends waits beside what has waited before.
static constexpr int most_visits = 100;
static int visit = 0;
static std::string kept;  // what its file holds, as far as this visit knows

static SavedFile FileOf(int number) {
    const std::string after_the_first = number > 0 ? "_" + std::to_string(number) : "";
    return {.name = "paid_ahead" + after_the_first + ".data", .form = SavedFile::plain, .goes_as_a_whole = true};
}
static bool HasFile(int number) { return Files::Exists(FileOf(number).Path()); }
static int First(bool with_file) {  // 0 if there is none
    int first = 0;
    while (first < most_visits && HasFile(first) != with_file) ++first;
    return first % most_visits;
}

void PaidAhead::Keep() {
    if (!Any()) return Forget();
    const std::string now = JsonUtil::ToJson(BattleData::data());
    if (now != kept && FileOf(visit).Write(BattleData::data())) kept = now;
}

void PaidAhead::Note() {
    BattleData::data().AddMark(paid);
    Keep();
}

void PaidAhead::TakeTicket() {
    ItemData::data().ConsumeMaterial(ItemData::TryTicketName, 1);
    BattleData::data().AddMark(ItemData::TryTicketName);
    Keep();
}

bool PaidAhead::Any() {
    const BattleData& run = BattleData::data();
    return run.GetMark(paid) + run.GetMark(ItemData::TryTicketName) > 0;
}

bool PaidAhead::Waits() { return HasFile(First(true)); }

void PaidAhead::PutAside() {
    kept.clear();  // the disk may have been full
    Keep();
    BattleData& run = BattleData::data();
    run.statueIndex = 0;
    run.additionStatues.clear();
    run.buffsAddtion.clear();
    run.petAdditions.clear();
    run.attributeAddition.clear();
    run.ResetMarks();
}

void PaidAhead::BringBack() {
    kept.clear();
    visit = First(!GameUtil::InMultiGame());
    if (GameUtil::InMultiGame() || !HasFile(visit)) return;
    const std::shared_ptr<BattleData> run = FileOf(visit).Read<BattleData>();
    if (!run) return;
    run->gameMode = emGameMode::Normal;
    if (std::exchange(run->gameId, 0) != 0) {  // friends who never went down. What the host had chosen goes with them
        run->isHost = false;
        run->SetBadass(false);
        run->factors.clear();
    }
    run->customFactors.clear();  // the stones are chosen anew: a weapon that one gave has gone with the last hall
    run->patternMap.clear();
    run->playerIndex = run->skinIndex = run->skillIndex = 0;
    run->buffsCharactor.clear();
    run->furnitureLevel = BattleData::GetFurnitureLevel();
    BattleData::SetData(run);
    BattleData::OnBattleDataLoad()(*run);
    BattleData::Save();
    const int tickets = run->GetMark(ItemData::TryTicketName);
    if (tickets == 0) return;
    run->ResetMark(ItemData::TryTicketName);
    ItemData::data().AddMaterial(ItemData::TryTicketName, tickets);
    Keep();
}

void PaidAhead::RunBegins() {
    Forget();
    BattleData& run = BattleData::data();
    const bool sentry = run.statueIndex == Joining::blessing;
    if (Joining::Allowed() || (run.petAdditions.empty() && !sentry)) return;
    BattleData next;
    next.Init();
    next.AddMark(paid);
    std::swap(next.petAdditions, run.petAdditions);
    if (sentry) std::swap(next.statueIndex, run.statueIndex);
    if (FileOf(visit).Write(next)) BattleData::Save();
}

void PaidAhead::Forget() {
    if (Any())
        for (const char* mark : {paid, ItemData::TryTicketName}) BattleData::data().ResetMark(mark);
    kept.clear();
    if (HasFile(visit)) Files::Remove(FileOf(visit).Path());
}

void PaidAhead::ForgetAll() {
    for (visit = most_visits - 1; visit > 0; --visit) Forget();
    Forget();
}
