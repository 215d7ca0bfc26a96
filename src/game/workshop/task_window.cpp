/*
 * Shows the saved task slots as papers on a board, and one of them close up with its rewards and
 * buttons. The board object opens the window; WhenCreated finds its parts, binds paper i to slot i
 * through Flush, and opens it. Clicking a paper stores its index in currIndex, which deletion and
 * the return of the selection rely on later. Accepting and cancelling are left to the officer,
 * while deletion changes the saved list directly and then redraws officer and board.
 */
#include "game/workshop/task_window.h"

#include <algorithm>

#include "game/data/saves/battle_data.h"
#include "game/data/saves/task_data.h"
#include "game/data/tables/challenge_info.h"
#include "game/data/tables/item_info.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/lobby/lobby_object.h"
#include "game/lobby/officer.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/sdk/analytics.h"
#include "game/windows/dialog.h"
#include "game/workshop/open_window.h"
#include "game/workshop/pieces.h"

// The board itself, beside the officer. Like him it serves those who play alone.
class ObjectTaskBoard : public LobbyObject {
public:
    ObjectTaskBoard() : LobbyObject("tasks/board", 3.6f) {}

    void ItemTrigger(Ref<RGController> hero) override {
        // In a shared game the board just speaks, and the window is never made.
        if (!GameUtil::IsSingleGame()) return Say("tasks/alone", 3.6f, 2);
        CloseFocus(hero);
        RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
        OpenWindow<UITask>("window_task");
    }
};

CLASS(ObjectTaskBoard, LobbyObject) {}
CLASS(UITask, RGUIWindow) {
    FIELDS(delete_clip, items);
    METHODS(OnClick_CloseDetail, OnClick_Accept, OnClick_Cancel, OnClick_Close, OnClick_DeletePaper, SetupNavigation);
    PATHS("content/task_panel", "content/full_image/content/enemy/text", "content/full_image/content/enemy/img",
          "content/full_image/content/challenge/factor/text", "content/full_image/content/reward/pickable",
          "content/full_image/content/title/challenge", "content/full_image/content/title/wanted", "content/full_image/content/done",
          "content/full_image/btn_accept", "content/full_image/btn_cancel", "content/full_image/btn_delete", "content/full_image/btn_back");
}
CLASS(PaperTask, Behaviour) {
    METHODS(OnClick_Task);
    PATHS("grid/factor/icon", "icon", "done");
}
CLASS(PanelPickable, Behaviour) { PATHS("seed", "material", "blueprint"); }

// Gives the new row back because the close-up also writes a description into it, while a small
// paper keeps the icon alone.
static Ref<Object> AddFactor(const Ref<Object>& pattern, emBattleFactor factor) {
    const Ref<Object> line = AddRow(pattern);
    FitPicture(line->Find("icon"), ChallengeInfo::info().GetSprite(factor), {48, 48});
    return line;
}

// --- The board ---

void UITask::WhenCreated() {
    RGUIWindow::WhenCreated();
    // The order of this list decides which slot a paper shows: the first one found gets slot 0.
    tasks = Find("content/task_panel")->GetAllInChildren<PaperTask>(true);
    detail = Find("content/full_image");
    trContent = detail->Find("content");
    pnReward = trContent->Find("reward/pickable")->Get<PanelPickable>();
    btnAccept = detail->Find("btn_accept");
    btnCancel = detail->Find("btn_cancel");
    btnDelete = detail->Find("btn_delete");
    // Accept, cancel and delete all go through this reference, so the officer must already stand
    // in the room when the window is made.
    officer = FindObject("/room")->Find("objects/task/officer")->Get<ItemOfficer>();
    // Must come before SelectPaper, which looks at the data that Flush puts on the papers.
    Flush();
    Open();
    SelectPaper();
}
void UITask::SetupNavigation() { StartRoutine(LinkControls(items, 70)); }

void UITask::Flush() {
    const auto& slots = TaskDatas::data().tasks;
    for (std::size_t i = 0; i < tasks.size(); ++i) {
        tasks[i]->index = int(i);
        // Papers beyond the list get null and hide themselves: with 5 papers and 3 slots, papers 3
        // and 4 vanish. Slots beyond the papers are not shown.
        tasks[i]->SetData(i < slots.size() ? slots[i] : nullptr);
    }
}

// Keys and pads go on at the paper that was read, or else at the first that hangs there.
void UITask::SelectPaper() {
    const auto hanging = std::ranges::find_if(tasks, [](const Ref<PaperTask>& paper) { return bool(paper->data); });
    // The index must belong to a paper, since at() throws otherwise. After a paper was torn off,
    // its data is null and the selection moves on to the first paper that still has some.
    if (tasks.at(std::size_t(currIndex))->data) return tasks[std::size_t(currIndex)]->Get<Selectable>()->Select();
    if (hanging == tasks.end())
        SelectFirst(object());
    else
        (*hanging)->Get<Selectable>()->Select();
}

void UITask::OnClick_Close() {
    if (!awake) return;
    // Closing goes one step at a time: the close-up first, and the window itself on the next call.
    if (detail->ActiveSelf())
        OnClick_CloseDetail();
    else
        Close();
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
}

// --- One paper, close up ---

void UITask::ShowDetail() {
    anim->SetBool("zoom", true);
    detail->SetActive(true);
    // Moves the selection into the close-up; OnClick_CloseDetail hands it back to a paper.
    detail->Find("btn_back")->Get<Selectable>()->Select();
}
void UITask::OnClick_CloseDetail() {
    anim->SetBool("zoom", false);
    detail->SetActive(false);
    SelectPaper();
}

void UITask::FlushDetail(const TaskData& data) {
    const bool challenge = data.type == emTask::Challenge, wanted = data.type == emTask::Enemy;
    // Asks whether there is any current task, not whether it is this one. A challenge therefore
    // shows either accept or cancel, never both, and a wanted paper shows neither.
    const bool accepted = bool(TaskDatas::data().currentTask);
    for (const char* part : {"challenge", "title/challenge"}) trContent->Find(part)->SetActive(challenge);
    for (const char* part : {"enemy", "title/wanted"}) trContent->Find(part)->SetActive(wanted);
    trContent->Find("done")->SetActive(data.isRewarded);
    btnAccept->SetActive(challenge && !accepted);
    btnCancel->SetActive(challenge && accepted);
    btnDelete->SetActive(wanted);
    pnReward->FlushPickable(data.rewards);

    if (challenge) {
        const Ref<Object> lines = trContent->Find("challenge");
        // Rows of the last reading must go first, or the factors would pile up. The first child
        // stays, as the pattern that the new rows are copied from.
        ClearRows(lines);
        for (const emBattleFactor factor : data.battleFactors)
            SetLabel(AddFactor(lines->Child(0), factor)->Find("text"), TaskInfo::GetDesc(factor));
    }
    if (!wanted) return;
    FitPicture(trContent->Find("enemy/img"), TaskInfo::info().GetSprite(data.enemyId), {300, 190}, 2.5f * canvas_pixel);
    // Without a total the name stands alone. Otherwise the count is capped: 7 of 5 reads "(5/5)"
    // after the name.
    const char* const form = data.total <= 0 ? "{0}" : "{0}({1}/{2})";
    SetLabel(trContent->Find("enemy/text"), Format(form, {ScriptLocalization::Get(data.enemyId),
                                                          std::to_string(std::min(data.count, data.total)), std::to_string(data.total)}));
}

void UITask::OnClick_Accept() {
    if (!awake) return;
    officer->AcceptTask();
    // Hidden before OnClick_Close is called, because that method would otherwise find the close-up
    // active and close just that instead of the whole window.
    detail->SetActive(false);
    OnClick_Close();
}
void UITask::OnClick_Cancel() {
    if (!awake) return;
    officer->CancelTask();
    // As in OnClick_Accept, this makes the next call close the window.
    detail->SetActive(false);
    OnClick_Close();
}

void UITask::OnClick_DeletePaper() {
    // Ignored while another window lies on top, so pressing again under the open dialog doesn't
    // ask twice. The paper itself goes only when the dialog runs the callback.
    if (!awake || Uppermost() != this) return;
    UIWindowDialog::ShowDialog(object(), ScriptLocalization::Get("I_mul_tip6"), ScriptLocalization::Get("officer/delete_dialog"), [this] {
        DeletePaper();
    })->SuggestNo();
}
void UITask::DeletePaper() {
    RGMusicManager::Inst()->PlayEffect(delete_clip);
    TaskDatas& list = TaskDatas::data();
    // A reference into the saved list, so setting it to null empties the slot there. The list
    // keeps its length, and the other papers keep their indices.
    std::shared_ptr<TaskData>& slot = list.tasks.at(std::size_t(currIndex));
    if (!slot) return;
    // Logged before the slot is emptied, since the enemy's id is read from it.
    FirebaseUtil::LogEvent("delete_wanted", "enemy_id", slot->enemyId);
    slot = nullptr;
    // Slot 0 is tied to the current task and the battle factors, so they go with it; emptying slot
    // 2 leaves both alone.
    if (currIndex == 0) {
        list.currentTask = nullptr;
        BattleData::data().factors.clear();
    }
    TaskDatas::Save();
    officer->Flush();
    // Renews the papers before OnClick_CloseDetail, whose SelectPaper must already see that this
    // one is gone.
    Flush();
    OnClick_CloseDetail();
}

// --- A paper ---

void PaperTask::SetData(std::shared_ptr<TaskData> task) {
    // The paper shares the task with the saved list instead of copying it, so the close-up reads
    // its present state.
    data = std::move(task);
    object()->SetActive(bool(data));
    if (!data) return;
    const Ref<Object> grid = Find("grid");
    // Cleared whatever the type, so a paper that held a challenge before doesn't keep its icons.
    ClearRows(grid);
    if (data->type == emTask::Challenge)
        for (const emBattleFactor factor : data->battleFactors) AddFactor(grid->Child(0), factor);
    FitPicture(Find("icon"), data->type == emTask::Enemy ? TaskInfo::info().GetSprite(data->enemyId) : Sprite(), {124, 116},
               1.5f * canvas_pixel);
    Find("done")->SetActive(data->isRewarded);
}

void PaperTask::OnClick_Task() {
    if (!data) return;
    const Ref<UITask> board = uiTask();
    // Set before anything else, as closing the close-up and deleting both act on this index.
    board->currIndex = index;
    board->ShowDetail();
    board->FlushDetail(*data);
}

// --- Rewards ---

void PanelPickable::ClearAll() { ClearRows(object(), 3); }

Ref<Object> PanelPickable::GetItem(emItemType type) {
    return AddRow(Find(type == emItemType::Seed ? "seed" : type == emItemType::BluePrint ? "blueprint" : "material"));
}

void PanelPickable::FlushPickable(const std::vector<PickableInfo>& amounts) {
    ClearAll();
    for (const PickableInfo& amount : amounts) {
        const Ref<Object> cell = GetItem(amount.itemType);
        // A reward with a template of its own is shown from that template; for the others the
        // picture comes from the amount. Either way child 0 takes the picture and child 1 the
        // count.
        if (Content::HasTemplate(amount.name))
            ShowPickable(cell->Child(0), ResourcesUtil::Load(amount.name), 52);
        else
            FitPicture(cell->Child(0), amount.GetSprite(), {52, 52});
        SetLabel(cell->Child(1), std::to_string(amount.count));
    }
}
// Names and counts alone don't tell which pattern to copy, so the type is looked up by name before
// the list version takes over.
void PanelPickable::FlushPickable(const OrderedMap<std::string, int>& amounts) {
    std::vector<PickableInfo> list;
    for (const auto& [name, count] : amounts) list.emplace_back(ItemInfo::GetPickableType(name), name, count);
    FlushPickable(list);
}
