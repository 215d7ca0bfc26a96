#include "game/lobby/museum/achievements.h"

#include "game/characters/controller.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/data/tables/pickable_info.h"
#include "game/data/tables/rewards.h"
#include "game/foundation/language/script_localization.h"
#include "game/lobby/income.h"
#include "game/lobby/museum/exhibition_windows.h"
#include "game/objects/item_pickable.h"
#include "game/objects/small_things.h"
#include "game/workshop/open_window.h"

static AchieveInfo& RecordOf(int id) { return StatisticData::data().GetAchievementRecordById(id); }
static bool IsSecret(const AchievementInfo& entry) { return entry.is_hide && !RecordOf(entry.id).unlock; }

static std::unique_ptr<IRewardable> RewardOf(const AwardInfo& award) {
    const Template thing = ResourcesUtil::Load(award.award_obj);
    if (const Ref<ItemPickable> item = thing->Get<ItemPickable>())
        return std::make_unique<PickableInfo>(item->itemType, award.award_obj, award.num);
    if (const Ref<ItemPetAward> marker = thing->Get<ItemPetAward>()) return std::make_unique<PetRewardInfo>(marker->pet);
    return std::make_unique<WeaponRewardInfo>(award.award_obj);
}

// What was asked for, and the awards. They are handed over once: here or by mail.
class UIWinodwExhibitionAchievement : public ExhibitionWindow {
public:
    void ShowWindow(const AchievementInfo& entry);
    void AwardBtnClick();

private:
    void FlashAwardDesc();
    const AchievementInfo* shown = nullptr;
};

void UIWinodwExhibitionAchievement::ShowWindow(const AchievementInfo& entry) {
    if (awake) return;
    shown = &entry;
    for (const AwardInfo& award : entry.awards) {
        const Ref<Object> slot = Clone(Find("award"), Find("awards"));
        const std::unique_ptr<IRewardable> reward = RewardOf(award);
        slot->SetActive(true);
        slot->Find("img")->Get<Image>()->sprite = reward->GetSprite();
        slot->Find("img/flag")->Get<Image>()->sprite = reward->GetFlag();
        slot->Find("img/flag")->SetActive(bool(reward->GetFlag()));
        slot->Find("count")->Get<Text>()->SetText(dynamic_cast<PickableInfo*>(reward.get()) ? "X" + std::to_string(award.num) : "");
    }
    FlashAwardDesc();
    if (!IsSecret(entry)) Find("text_name")->Get<Text>()->SetText(entry.GetLocalizedName());
    Present(entry.icon, entry.GetLocalizedName(), IsSecret(entry) ? "???" : entry.GetLocalizedDesc(), RecordOf(entry.id).unlock);
}

void UIWinodwExhibitionAchievement::FlashAwardDesc() {
    const AchieveInfo& record = RecordOf(shown->id);
    Find("btn_award")->SetActive(!shown->awards.empty() && record.unlock && !record.got_award);
    Find("claimed")->SetActive(!shown->awards.empty() && record.got_award);
}

void UIWinodwExhibitionAchievement::AwardBtnClick() {
    if (!awake || !shown) return;
    if (!IncomeAllowed()) return UICanvas::Inst()->ShowTempMessage("anti/fail_to_get", 6, true);
    if (!RecordOf(shown->id).unlock || RecordOf(shown->id).got_award) return;
    RecordOf(shown->id).got_award = true;
    for (const AwardInfo& award : shown->awards) RewardOf(award)->GetReward(true);
    MailBoxManager::Instance().SetAwardByType_ID(EmailType::AchievementAward, shown->id);
    StatisticData::Save();
    AchievementExhibition::UpdateAchieveExhById(shown->id);
    FlashAwardDesc();
}

void AchievementExhibition::UpdateAchieveExhById(int id) {
    for (const Ref<AchievementExhibition>& exhibit : FindAllOfType<AchievementExhibition>())
        if (exhibit->achievement_id == id) exhibit->FlashView();
}

void AchievementExhibition::SetAchievementInfo(const AchievementInfo& info, bool isLarge) {
    achievement_id = info.id;
    FitIcon(info.icon, isLarge);
}

void AchievementExhibition::FlashView() {
    const AchievementInfo* const entry = AchieveInfos::info().GetAchievementInfoById(achievement_id);
    if (!entry) return;
    const AchieveInfo& record = RecordOf(achievement_id);
    the_name = IsSecret(*entry) ? "???" : entry->GetLocalizedName();
    Icon()->colour = record.unlock ? Colour{1, 1, 1, 1} : silhouette;
    Find("light_effect")->SetActive(record.unlock && (!record.has_show || (!entry->awards.empty() && !record.got_award)));
}

void AchievementExhibition::ItemTrigger(Ref<RGController> hero) {
    if (AchieveInfo& record = RecordOf(achievement_id); record.unlock) record.has_show = true;
    FlashView();
    if (const AchievementInfo* const entry = AchieveInfos::info().GetAchievementInfoById(achievement_id))
        OpenWindow<UIWinodwExhibitionAchievement>("window_exhibition_achievement")->ShowWindow(*entry);
    CloseFocus(hero);
}

CLASS(AchievementExhibition, Exhibit) {}
CLASS(UIWinodwExhibitionAchievement, ExhibitionWindow) {
    METHODS(AwardBtnClick);
    PATHS("award", "awards", "btn_award", "claimed");
}
