// The wanted board: a paper for each task of the day.
#pragma once

#include "game/data/tables/pickable_info.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/windows/window.h"

class ItemOfficer;
class PanelPickable;
class PaperTask;
class TaskData;

// Opens as soon as it is made. A tap on a paper brings it close: the challenge can be accepted or given up, a wanted foe torn off.
class UITask : public RGUIWindow {
public:
    Sound delete_clip;
    std::vector<Ref<Object>> items;  // what SetupNavigation links
    int currIndex = 0;               // the slot whose paper is read

    void WhenCreated() override;
    void Flush();
    void ShowDetail();
    void FlushDetail(const TaskData& data);
    void OnClick_CloseDetail();
    void OnClick_Accept();
    void OnClick_Cancel();
    void OnClick_Close();
    void OnClick_DeletePaper();
    void CloseBtnClick() override { OnClick_Close(); }
    void SetupNavigation();

private:
    void DeletePaper();
    void SelectPaper();

    std::vector<Ref<PaperTask>> tasks;
    Ref<Object> detail, trContent, btnAccept, btnCancel, btnDelete;
    Ref<PanelPickable> pnReward;
    Ref<ItemOfficer> officer;
};

class PaperTask : public Behaviour {
public:
    int index = 0;  // its slot
    std::shared_ptr<TaskData> data;

    Ref<UITask> uiTask() const { return GetInParents<UITask>(true); }
    void SetData(std::shared_ptr<TaskData> task);
    void OnClick_Task();
};

// A row of rewards. Its first three children are the patterns for seeds, blueprints and everything else.
class PanelPickable : public Behaviour {
public:
    void FlushPickable(const std::vector<PickableInfo>& amounts);
    void FlushPickable(const OrderedMap<std::string, int>& amounts);
    void ClearAll();

private:
    Ref<Object> GetItem(emItemType type);
};
