#include "game/lobby/paid_ahead.h"

#include "game/companions/joining.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/saved_record.h"
#include "game/run/game_util.h"

static const SavedFile file{.name = "paid_ahead.data", .form = SavedFile::plain, .goes_as_a_whole = true};
static constexpr const char* paid = "paid_ahead";  // a mark of the run

static std::string kept;    // what the file holds, as far as this visit knows
static bool older = false;  // it is from a visit alone, and friends leave it alone

static bool Untouchable() { return GameUtil::IsMultiGame() && older; }

void PaidAhead::Keep() {
    if (Untouchable()) return;
    if (!Any()) return Forget();
    const std::string now = JsonUtil::ToJson(BattleData::data());
    if (now != kept && file.Write(BattleData::data())) kept = now;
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

bool PaidAhead::Waits() { return Files::Exists(file.Path()); }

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
    older = Waits();
    if (GameUtil::InMultiGame() || !older) return;
    const std::shared_ptr<BattleData> run = file.Read<BattleData>();
    if (!run) return;
    run->gameMode = emGameMode::Normal;
    if (std::exchange(run->gameId, 0) != 0) {  // friends who never went down. What the host had chosen goes with them
        run->isHost = false;
        run->SetBadass(false);
        run->factors.clear();
        run->customFactors.clear();
    }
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
    if (Untouchable()) return;
    Forget();
    BattleData& run = BattleData::data();
    const bool sentry = run.statueIndex == Joining::blessing;
    if (Joining::Allowed() || (run.petAdditions.empty() && !sentry)) return;
    BattleData next;
    next.Init();
    next.AddMark(paid);
    std::swap(next.petAdditions, run.petAdditions);
    if (sentry) std::swap(next.statueIndex, run.statueIndex);
    if (file.Write(next)) BattleData::Save();
}

void PaidAhead::Forget() {
    if (Untouchable()) return;
    if (Any())
        for (const char* mark : {paid, ItemData::TryTicketName}) BattleData::data().ResetMark(mark);
    kept.clear();
    if (Waits()) Files::Remove(file.Path());
}
