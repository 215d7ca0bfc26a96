// An item that wants several presses: each but the last one tells more.
#pragma once

#include "game/objects/item.h"

class RGStateItem : public RGItem {
public:
    std::vector<std::string> talkStates;  // terms of the hints
    std::string talkFail, talkSuccess;
    int totalState = 0;  // presses until it acts

    void ItemTrigger(Ref<RGController> controller) override;

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;
    virtual void OnItemTriggerState(int) {}
};
