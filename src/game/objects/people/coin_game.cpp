#include <algorithm>

#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/objects/talk.h"
#include "game/objects/trade/paid_talk.h"
#include "game/objects/trade/price.h"
#include "game/objects/trade/ware.h"

// A boy with a game of cups. The first try nearly always wins, later ones seldom; when he has earned enough, he is off.
class ObjectSlotInGame : public PaidTalk {
public:
    int max_time = 9;  // tries, give or take two
    std::string talk_name = "npc/naughty_boy_name", talk_money = "npc/naughty_boy_money", talk_answer = "npc/naughty_boy_answer",
                talk_item = "npc/naughty_boy_item", talk_enough = "npc/noughty_boy_enough";
    std::vector<Template> first_object_list, object_list;  // prizes of the first try, and of later ones beside weapons
    int time_ = 0;                                         // tries so far

    ObjectSlotInGame() { label_height = 2.25f; }
    void WhenStarted() override {
        // This draw seeds his stream with the run's sample seed, which all players share.
        max_time += rg_random.Range(-2, 3);
        item_value = Price::Here(item_value, Price::of_surprises);
        SetUpRGRandom();
    }
    bool CanUse() override { return can_use; }
    void OpenChest();
    void Talk() { Talk::Say(object(), Random::Range(0, 100) > 49 ? "npc/naughty_boy_answer" : talk_answer, label_height); }
    void Dismiss() {
        Hits::Spark(PrefabManager::GetPrefab(PrefabName::effect_show_out), Find("item")->Position());
        Destroy(object());
    }

protected:
    std::string Label() override { return Talk::Words(talk_name); }
    std::string Offer() override { return Coins::Offer(Talk::Words(talk_money), Asked()); }
    void Deliver(const Ref<RGController>&) override { OpenChest(); }

private:
    Template DrawPrize();  // mostly none
};

Template ObjectSlotInGame::DrawPrize() {
    const int luck = rg_random.Range(0, 100);
    if (time_ == 1) return luck < 80 ? RandomUtil::GetRandomObject(first_object_list, rg_random) : Template();
    if (luck >= 23) return {};
    if (rg_random.Range(0, 100) >= 65) return RandomUtil::GetRandomObject(object_list, rg_random);
    const int level = rg_random.Range(0, 100) < 8 ? 6 : std::clamp(Ware::ChestLevel() + rg_random.Range(-1, 1), 1, 5);
    return Ware::DrawWeapon(level, rg_random);
}

void ObjectSlotInGame::OpenChest() {
    const bool last = ++time_ >= max_time;
    const Vec2 place = Find("item")->Position();
    if (Gift::Put(DrawPrize(), place)) {
        Talk::Say(object(), talk_item, label_height);
        Hits::Spark(PrefabManager::GetPrefab(PrefabName::effect_open_chest), place);
    } else if (!last)
        CallLater("Talk", .3f);
    if (!last) return;
    can_use = false;
    Get<Collider>()->SetEnabled(false);
    Talk::Say(object(), talk_enough);
    CallLater("Dismiss", 2);
}

CLASS(ObjectSlotInGame, PaidTalk) {
    PATHS("item");
    FIELDS(max_time, talk_name, talk_money, talk_answer, talk_item, talk_enough, first_object_list, object_list);
    METHODS(Talk, Dismiss);
}
