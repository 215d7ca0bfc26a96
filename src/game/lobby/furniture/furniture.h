// Furniture whose levels are bought with gems. What a level does is up to whoever reads it: the hero, the pet, the run's purse.
#pragma once

#include "game/objects/item.h"
#include "game/windows/question.h"

class StoredInt;
class UIWindowFurniture;

class Furniture : public RGItem, public UIBtnInterface {
public:
    Template ui_window;
    Ref<UIWindowFurniture> the_window;                          // while it is open
    std::vector<int> gem_list = {500, 1000, 1500, 2000, 2500};  // from each level to the next
    std::vector<std::string> info_list;                         // what the window says of each level
    int this_level = 0;

    int max_level() const { return int(gem_list.size()); }
    void WhenStarted() override;
    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController>, std::string) override {}
    bool CanUse() override { return true; }
    int GetItemValue() override { return 0; }
    std::string GetItemName() override { return "name"; }
    void BtnClick1() override;
    void BtnClick2() override { the_window = {}; }

protected:
    std::string LabelText() override;
    Furniture(const char* name_term, const StoredInt* stored) : name_term(name_term), stored(stored) {}
    virtual std::string Bonus(int level) const = 0;  // in words
    virtual int LoadLevel() const;
    virtual void StoreLevel() const;
    virtual void ShowLevel() {}  // when it starts, and after every purchase
    virtual void Upgraded() {}
    virtual Sprite Picture() const { return Get<SpriteRenderer>()->sprite; }

    const char* name_term;

private:
    void FillWindow();
    const StoredInt* stored;
};
