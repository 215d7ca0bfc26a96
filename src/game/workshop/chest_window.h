// What the player has brought home, and the tickets among it.
#pragma once

#include "game/windows/window.h"

class ItemTokenMachine;

// The material chest: a tab each for materials, seeds and tickets. A ticket can be taken out, to carry it to the token machine.
class UIMaterialChest : public RGUIWindow {
public:
    enum Kind { materials = 1, seeds = 2, tickets = 4 };

    std::vector<Ref<Toggle>> toggles;  // the tabs
    std::vector<Ref<Object>> items;    // what SetupNavigation links
    std::string selectedTicket;
    bool isTicket = false;  // the button that takes a ticket is shown
    int currentTabIndex = 0;

    void WhenCreated() override;
    void WhenStarted() override;
    void ShowWindow() { Open(); }
    void HideWindow();
    void Refresh(int index);  // the kinds that are listed, added up
    void OnClick_Tab(int index);
    void SelectTabLeft() { StepTab(-1); }
    void SelectTabRight() { StepTab(1); }
    void OnSelectTicket(const std::string& ticketName);
    void SwitchBtnGroup(bool ticket);
    virtual void OnClickConfirm();
    void SetupNavigation();
    bool IsSelf() const { return &Class() == &ClassOf<UIMaterialChest>(); }

protected:
    Ref<Object> itemList;

private:
    void StepTab(int by);
    void CreateItem(const std::string& materialName, int materialCount);
    void CreateSeedItem(const std::string& seedName, int seedCount);
    void CreateTicketItem(const std::string& ticketName, int count);

    Ref<Object> itemProto, seedProto, scrollProto, ticketProto;
    Ref<Object> trEmpty, btnGroupNormal, btnGroupTicket;
};

// The token machine asks which ticket it shall take.
class UITokenTicket : public UIMaterialChest {
public:
    Ref<ItemTokenMachine> machine;

    void WhenStarted() override;
    void OnClickConfirm() override;
};
