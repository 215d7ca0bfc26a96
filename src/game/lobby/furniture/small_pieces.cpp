// Furniture that has no levels and does one small thing: trash can, the egg machine's sign, magic well, mysterious statue.
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/joining.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/util/anime_util.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/paid_ahead.h"
#include "game/objects/state_item.h"
#include "game/objects/talk.h"
#include "game/run/music_manager.h"
#include "game/weapons/weapon.h"
#include "game/weapons/weapon_item_base.h"

// Swallows the weapon in the hero's hand; what was fitted to it falls beside.
class ItemTrashCan : public RGStateItem {
protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override {
        RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button);
        const Ref<RGWeapon> weapon = controller->DropWeapon();
        // Empty hands end here: the button sound has played, but nothing is counted.
        if (!weapon) return;
        // The fitted item has to leave before the weapon is destroyed, so that it isn't lost with
        // it.
        if (weapon->weapon_item) weapon->weapon_item->Drop({});
        Destroy(weapon->object());
        StatisticData& statistics = StatisticData::data();
        statistics.AddEventCount(RGGameConst::WEAPON_RECYCLE, 1, true);
        AchieveInfos::info().CheckUnlock(emAchievementType::CCleaner, statistics.GetEventCount(RGGameConst::WEAPON_RECYCLE));
    }
};

// Tells what is in the eggs.
class ItemSignEggMachine : public RGItem {
protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override {
        RGItem::OnItemTriggerSuccess(controller);
        Clone(ResourcesUtil::Load("window_egg_tips"), UICanvas::GetInstance()->object());
    }
};

// One free sip: for the coming run, every orb gives a point more energy.
class ObjectMagicWell : public RGItem {
public:
    Sound wellAudio;
    bool used = false;

    void WhenStarted() override {
        RGItem::WhenStarted();
        used = BattleData::data().GetAdditionAttribute(emRoleAttribute::ExtAddEnergy) > 0;  // before he went to practise, say
    }
    void MakeMoreMagic() {
        used = true;
        BattleData::data().ChangeAttribute(emRoleAttribute::ExtAddEnergy, 1);
    }

protected:
    // Counts the press as a side effect, so it must run once for each. From 0, the first press
    // fails and leaves 1, the second leaves 2 and succeeds unless the well is used, and a further
    // one leaves 3.
    bool Triggerable(Ref<RGController>) override { return triggerState++ == 1 && !used; }
    // Sees the count that Triggerable has already raised: 1 is the offer, 2 the refusal of a used
    // well, and beyond that it returns to 0 so that the talk can begin again.
    void OnItemTriggerFail(Ref<RGController>) override {
        if (triggerState == 1)
            ShowTap("object/magic_well_talk1", true);
        else if (triggerState == 2 && used)
            ShowTap("object/magic_well_talk2", true);
        else
            triggerState = 0;
    }
    void OnItemTriggerSuccess(Ref<RGController> controller) override {
        RGItem::OnItemTriggerSuccess(controller);
        Talk::Say(controller->object(), "item/drink_water_talk");
        Talk::Play(wellAudio);
        MakeMoreMagic();
    }
};

struct StatueInfo {
    int statueIdx = 1;
    int weight = 0;
};

// Sells the blessing of some statue for gems, dearer with each that was bought today.
class ObjectMysteriouStatue : public RGItem {
public:
    Sound statue_audio;
    std::vector<StatueInfo> statues;
    bool canUse = true;

    void WhenStarted() override {
        RGItem::WhenStarted();
        canUse = BattleData::data().statueIndex == 0;  // the last blessing may still wait for its run
        Find("light")->SetActive(canUse);
        // Leaving the room and coming back doesn't bring another blessing.
        rg_random.SetRandomSeed(PlayerSaveData::statue_random_seed());
    }
    // Each blessing sold today adds 100, up to 1200: with an item_value of 500, the fourth of the
    // day costs 800.
    int GetItemValue() override { return std::min(1200, item_value + 100 * ItemData::data().TodayStatueTimes); }
    void AddStatue(const Ref<RGController>& controller);
    int GetRandomStatue();

protected:
    bool Triggerable(Ref<RGController>) override {
        // The order of the tests matters, as ConsumeGem takes the gems. It is reached only at the
        // second press and while canUse holds, so neither the first press nor a spent statue costs
        // anything.
        return triggerState++ == 1 && canUse && RGSaveManager::Inst()->ConsumeGem(GetItemValue());
    }
    void OnItemTriggerFail(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
};

void ObjectMysteriouStatue::OnItemTriggerFail(Ref<RGController> controller) {
    if (triggerState == 1 && canUse)
        ShowTap(Talk::Words("object/mysteriou_statue_talk1") + " " + Talk::Gems(std::to_string(GetItemValue())), false);
    else if (triggerState == 1)
        Talk::Say(controller->object(), "object/mysteriou_statue_talk2");
    else if (triggerState == 2 && canUse) {
        // With canUse set, a failed second press means that ConsumeGem refused, so the shop is
        // offered. The next press raises the count to 3 and resets it, and the one after names the
        // price again.
        if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowUIWindowShop();
    } else {
        if (!canUse) Talk::Say(controller->object(), "nothing_happen");
        triggerState = 0;
    }
}

void ObjectMysteriouStatue::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    // Must come before AddStatue, which raises TodayStatueTimes and with it GetItemValue: below
    // the cap, the hero would otherwise read a price 100 higher than he paid.
    ShowTalk(controller->object(), Talk::Gems("-" + std::to_string(GetItemValue())));
    Talk::Play(statue_audio);
    canUse = false;
    // For another player's hero just the words and the sound are played; the day's count, the draw
    // and BattleData are left alone.
    if (controller->IsLocalPlayer()) AddStatue(controller);
}

void ObjectMysteriouStatue::AddStatue(const Ref<RGController>& controller) {
    ++ItemData::data().TodayStatueTimes;
    ItemData::Save();
    const int statue = GetRandomStatue();
    Talk::Chime();
    Talk::Say(controller->object(), "object/mysteriou_statue_talk3");
    Gift::Bless(controller, statue);
    BattleData::data().SetStatus(statue);
    PaidAhead::Note();
    for (const Ref<SpriteRenderer>& glow : Find("light")->GetAllInChildren<SpriteRenderer>())
        AnimeUtil::AlphaTween(glow, 0, .8f, Ease::linear);
}

// Walks the list, taking each weight off r until it falls below 0. With weights 1 and 3, an r of 0
// picks the first statue and 1 to 3 the second. Joining::blessing weighs 0 while
// Joining::Allowed() is false, so it can't be picked. The sum and the walk must use the same
// weights, or the shares would shift.
int ObjectMysteriouStatue::GetRandomStatue() {
    const auto weight = [](const StatueInfo& one) { return one.statueIdx != Joining::blessing || Joining::Allowed() ? one.weight : 0; };
    int totalWeight = 0;
    for (const StatueInfo& one : statues) totalWeight += weight(one);
    int r = rg_random.Range(0, totalWeight);
    for (const StatueInfo& one : statues)
        if ((r -= weight(one)) < 0) return one.statueIdx;
    // Reached if the list is empty or its weights are all 0.
    return 1;
}

RECORD(StatueInfo) { FIELDS(statueIdx, weight); }
CLASS(ItemTrashCan, RGStateItem) {}
CLASS(ItemSignEggMachine, RGItem) {}
CLASS(ObjectMagicWell, RGItem) { FIELDS(wellAudio); }
CLASS(ObjectMysteriouStatue, RGItem) {
    PATHS("light");
    FIELDS(statue_audio, statues);
}
