/*
 * Runs the achievement booths and the window that opens from them, where awards are claimed.
 * Pressing at a booth marks an unlocked achievement as seen and opens the window with its table
 * entry; the window redraws the booth through the static map of booths by id, so neither holds the
 * other. Both work on the same saved record, reached by id: unlock, has_show and got_award decide
 * the light, the button and the texts. Claiming sets got_award, gives the rewards, informs the
 * mail box and saves, in that order.
 */
#include "game/lobby/museum/achievements.h"

#include "game/characters/controller.h"
#include "game/cloud/mail_box.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/data/tables/pickable_info.h"
#include "game/data/tables/rewards.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/lobby/income.h"
#include "game/lobby/museum/exhibition_windows.h"
#include "game/objects/item_pickable.h"
#include "game/objects/small_things.h"
#include "game/windows/canvas_root.h"
#include "game/workshop/open_window.h"

// A reference into the statistics, not a copy: setting got_award or has_show through it changes
// the record itself.
static AchieveInfo& RecordOf(int id) { return StatisticData::data().GetAchievementRecordById(id); }
static bool IsSecret(const AchievementInfo& entry) { return entry.is_hide && !RecordOf(entry.id).unlock; }

// The template's components decide the kind: a pickable gives its type and amount, a pet marker
// its pet, and anything else counts as a weapon, known by its resource name alone.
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
    void ShowAward(const AwardInfo& award) const;
    void FlashAwardDesc() const;
    // Points at the caller's entry, which must live as long as the window may use it; null until
    // the first ShowWindow.
    const AchievementInfo* tmp_achievement_info = nullptr;
};

void UIWinodwExhibitionAchievement::ShowWindow(const AchievementInfo& entry) {
    if (awake) return;
    tmp_achievement_info = &entry;
    // ItemTrigger has just set has_show on an unlocked achievement, so the booth's light can go
    // out now if no award is waiting.
    AchievementExhibition::UpdateAchieveExhById(entry.id);
    ShowPicture(entry.icon, RecordOf(entry.id).unlock);
    TextAt("bg/name")->SetText(IsSecret(entry) ? "???" : entry.GetLocalizedName());
    TextAt("bg/bg2/info_bg/lab_condition")->SetText(IsSecret(entry) ? "???" : entry.GetLocalizedDesc());
    for (const AwardInfo& award : entry.awards) ShowAward(award);
    FlashAwardDesc();
    Open();
}

void UIWinodwExhibitionAchievement::ShowAward(const AwardInfo& award) const {
    const Template thing = ResourcesUtil::Load(award.award_obj);
    const Ref<ItemPickable> item = thing->Get<ItemPickable>();
    const emItemType kind = item ? item->itemType : emItemType::None;
    const bool seed = kind == emItemType::Seed, blueprint = kind == emItemType::BluePrint;
    const Ref<Object> award_grid_tf = Find("introduce/award/award_bg/content");
    const Ref<Object> slot = Clone(award_grid_tf->Find(seed        ? "seed_item_proto"
                                                       : blueprint ? "bp_item_proto"
                                                                   : "mat_item_proto"),
                                   award_grid_tf);
    slot->name = award.award_obj;

    const std::unique_ptr<IRewardable> reward = RewardOf(award);
    // A pickable's picture sits on the first child of its template; pets and weapons have to
    // supply theirs through the reward.
    slot->Find("img")->Get<Image>()->sprite = item ? thing->Child(0)->Get<SpriteRenderer>()->sprite : reward->GetSprite();
    if (seed || blueprint) slot->Find("flag")->Get<Image>()->sprite = reward->GetFlag();
    if (seed) slot->Find("flag")->SetLocalAngle(thing->Child(1)->LocalAngle());
    // Only pickables show an amount: num 3 reads X3, while a pet or a weapon leaves the field
    // blank.
    slot->Find("count")->Get<Text>()->SetText(item ? "X" + std::to_string(award.num) : "");
    slot->SetActive(true);
}

void UIWinodwExhibitionAchievement::FlashAwardDesc() const {
    if (tmp_achievement_info->awards.empty()) {
        const Ref<Place> condition = Find("bg/bg2")->Get<Place>();
        // Nothing to hand out: the text box keeps its width and is set to a height of 260, and the
        // award part is hidden before the record is looked at.
        condition->SetSize({condition->Extent().x, 260});
        return Find("introduce/award")->SetActive(false);
    }
    const AchieveInfo& record = RecordOf(tmp_achievement_info->id);
    Find("introduce/award/btn_award")->SetActive(record.unlock && !record.got_award);
    TextAt("introduce/award/Text")->SetText(ScriptLocalization::Get(record.got_award ? "I_Claimed" : "officer/reward_title"));
}

void UIWinodwExhibitionAchievement::AwardBtnClick() {
    if (!awake || !tmp_achievement_info) return;
    // Checked before the record is touched, so a refusal leaves the award to be claimed later.
    if (!IncomeAllowed()) return UICanvasRoot::Inst()->ShowMessage("anti/fail_to_get", 6, true);
    const int id = tmp_achievement_info->id;
    if (!RecordOf(id).unlock || RecordOf(id).got_award) return;
    // Marked before the rewards go out, so that a further call stops at the check above instead of
    // paying twice.
    RecordOf(id).got_award = true;
    for (const AwardInfo& award : tmp_achievement_info->awards) RewardOf(award)->GetReward(true);
    MailBoxManager::Instance().SetAwardByType_ID(EmailType::AchievementAward, id);
    StatisticData::Save();
    AchievementExhibition::UpdateAchieveExhById(id);
    FlashAwardDesc();
}

void AchievementExhibition::UpdateAchieveExhById(int id) {
    if (const auto at = achieve_exh_dic.find(id); at != achieve_exh_dic.end() && at->second) at->second->FlashView();
}

void AchievementExhibition::SetAchievementInfo(const AchievementInfo& info, bool isLarge) {
    achievement_id = info.id;
    booth().FitIcon(info.icon, isLarge);
}

std::string AchievementExhibition::GetItemName() {
    const AchievementInfo* const entry = AchieveInfos::info().GetAchievementInfoById(achievement_id);
    return entry ? entry->GetLocalizedName() : "????";
}

void AchievementExhibition::FlashView() {
    const AchievementInfo* const entry = AchieveInfos::info().GetAchievementInfoById(achievement_id);
    if (!entry) return;
    const AchieveInfo& record = RecordOf(achievement_id);
    the_name = IsSecret(*entry) ? "???" : entry->GetLocalizedName();
    booth().Light(record.unlock);
    // A locked one stays dark. Unlocked, it shines until seen; with awards it goes on shining
    // after that until got_award is set, without awards being seen is enough.
    ShowLight(record.unlock && (!record.has_show || (!entry->awards.empty() && !record.got_award)));
}

void AchievementExhibition::ShowLight(bool shown) {
    // The effect's own name tells whether it is there, so repeated calls neither stack a second
    // one nor remove what is absent.
    const Ref<Object> there = Find("light_effect");
    if (there && !shown) DestroyNow(there);
    if (there || !shown) return;
    const Ref<Object> light = Clone(ResourcesUtil::Load("light_effect"), object());
    light->name = "light_effect";
    light->SetLocalScale(2);
    light->SetLocalPosition({0, 1});
}

void AchievementExhibition::ItemTrigger(Ref<RGController> hero) {
    // A locked achievement is not marked, so looking at it early doesn't use up the light it gets
    // when unlocked. This has to precede ShowWindow, which redraws the booth from the record.
    if (AchieveInfo& record = RecordOf(achievement_id); record.unlock) record.has_show = true;
    if (const AchievementInfo* const entry = AchieveInfos::info().GetAchievementInfoById(achievement_id))
        OpenWindow<UIWinodwExhibitionAchievement>("window_exhibition_achievement")->ShowWindow(*entry);
    CloseFocus(hero);
}

CLASS(AchievementExhibition, Exhibit) { FIELDS(achievement_id); }
CLASS(UIWinodwExhibitionAchievement, ExhibitionWindow) {
    METHODS(AwardBtnClick);
    PATHS("bg/name", "bg/bg2/info_bg/lab_condition", "introduce/award/Text", "introduce/award/btn_award",
          "introduce/award/award_bg/content/seed_item_proto", "introduce/award/award_bg/content/bp_item_proto",
          "introduce/award/award_bg/content/mat_item_proto");
}
