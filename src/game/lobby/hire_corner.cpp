/*
 * Decides whether the board stands in the hero room on this visit, moves the local hero to its
 * target when he uses it, and runs the talk of the makers. In HireTalkTrigger the lines and the
 * gift share one counter, talkIndex; Restore sets it back and raises the flag that the gift
 * depends on. A press goes to HandleGift while justRestored and giveGift both hold, and otherwise
 * to the next line. Leaving hides the panel and lets a finished talk start anew.
 */
#include "game/lobby/hire_corner.h"

#include "game/characters/controller.h"
#include "game/companions/developer_controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/forge.h"
#include "game/objects/focus.h"
#include "game/objects/talk.h"
#include "game/sdk/native.h"

// The remainder keeps the sign of the seed, hence abs: -1207 gives -7, then 7, and the board may
// show; 1234 gives 34, and it may not.
bool ItemHireboard::showable() { return std::abs(BattleData::data().gameSeed % 100) <= 9 && PlayerSaveData::total_indexes > 0; }

// Board and gallery never stand there together: whichever loses is switched off here.
void ItemHireboard::WhenStarted() {
    label_height = 2;
    if (!showable())
        object()->SetActive(false);
    else if (itemGallery)
        itemGallery->SetActive(false);
}
void ItemHireboard::TriggerEnter(Ref<Collider> other) {
    if (Focus::HeroOf(other) == Focus::OwnHero()) RGItem::TriggerEnter(other);
}
void ItemHireboard::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    // Another player's hero still passes through the base class, but is not moved from here.
    if (controller == Focus::OwnHero()) controller->SetPosition(targetPosition);
}

// A sign that opens the makers' page in the browser. The page is written in Chinese only.
class HireBoardWeb : public RGItem {
public:
    void WhenStarted() override {
        RGItem::WhenStarted();
        label_height = 1.5f;
        // Without its collider the sign cannot be triggered, so for other systems it is mere
        // scenery.
        Get<Collider>()->SetEnabled(LanguageUtil::IsChineseSystem(false));
    }
    void TriggerEnter(Ref<Collider> other) override {
        RGItem::TriggerEnter(other);
        Get<Animator>()->SetBool("show", true);
    }
    void TriggerExit(Ref<Collider> other) override {
        RGItem::TriggerExit(other);
        Get<Animator>()->SetBool("show", false);
    }
    std::string GetItemName() override { return item_name; }

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override {
        RGItem::OnItemTriggerSuccess(controller);
        // With an empty setting the press opens nothing. The path is appended as it is, so the
        // setting has to come without a slash at its end.
        if (const std::string site = BuildSettings::Text("web_site"); !site.empty()) AppExtendAndroid::RedirectUrl(site + "/about/");
    }
};

// The makers' notice. Persian needs more room for it.
class HireDialogBox : public Behaviour {
public:
    void WhenStarted() override {
        const bool persian = LanguageUtil::IsPersian();
        Log(std::string("HireDialogBox : ") + (persian ? "True" : "False"));
        if (!persian) return;
        const Ref<Place> place = Find("dialog")->Get<Place>();
        // Only the width changes; the height stays as it was.
        place->SetSize({620, place->size.y});
        for (const char* path : {"dialog", "dialog/text"}) Find(path)->Get<Text>()->spacing = .8f;
    }
};

static constexpr const char* fragment_given = "VoskGift";

void HireTalkTrigger::Restore() {
    talkIndex = 0;
    restored = justRestored = true;
}

// Maker 0 has his gift ready until achievement 37 is unlocked. Maker 1 needs three things at once:
// no fragment given before, the blueprint not yet researched, and fewer than 8 fragments in stock,
// so that 7 still earn one and 8 do not. Any other index gives nothing.
bool HireTalkTrigger::giveGift() const {
    constexpr int found_the_bug = 37, fragments_in_a_skin = 8;
    const int maker = GetInParents<RGDeveloperController>()->index;
    if (maker == 0) return !StatisticData::data().GetAchievementRecordById(found_the_bug).unlock;
    const ItemData& own = ItemData::data();
    return maker == 1 && !StatisticData::data().IsEventRecord(fragment_given) &&
           own.GetBluePrintStatus("blueprint_skin_ranger_6") != emBluePrintStatus::Researched &&
           own.GetMaterialCount("material_skin_fragment_shop") < fragments_in_a_skin;
}

// A restored maker without restore lines falls back to the ordinary terms.
std::string HireTalkTrigger::GetTalk(int index) const {
    return Talk::Words(item_name + (restored && talkRestoreCount > 0 ? "_talk_restore_" : "_talk_") + std::to_string(index));
}

void HireTalkTrigger::ShowPanel(const std::string& words) {
    for (const Ref<Text>& text : talkObject->GetAllInChildren<Text>(true)) text->text = words;
    talkObject->SetPosition(Position() + offset);
    talkObject->SetActive(true);
}

void HireTalkTrigger::OnItemTriggerSuccess(Ref<RGController> controller) {
    if (justRestored && giveGift()) return HandleGift(controller);
    if (talkIndex == -1)
        talkObject->SetActive(false);
    else
        ShowPanel(GetTalk(talkIndex));
    // With three lines talkIndex runs 0, 1, 2, -1: three presses speak, the fourth closes the
    // panel. From -1 the sum is 0 and turns into -1 again, so he stays silent until TriggerExit
    // resets him. The max keeps the divisor from being zero.
    talkIndex = (talkIndex + 1) % std::max(1, restored ? talkRestoreCount : talkCount);
    if (talkIndex == 0) talkIndex = -1;
    Talk::Chime();
    Focus::HideName();
    controller->SetItemtf(object());
}

// Takes two presses: the first shows the gift's words and sets talkIndex to 1, the second hands
// the gift over. A hero who leaves in between finds the index still at 1 and gets it at once.
void HireTalkTrigger::HandleGift(const Ref<RGController>& hero) {
    if (talkIndex == 0) {
        ShowPanel(Talk::Words(giftString));
        hero->SetItemtf(object());
        talkIndex = 1;
        return;
    }
    if (skinFragment) {
        ItemForge::GiveToPlayer(Gift::Put(skinFragment, Position() + Vec2{0, .5f}));
        // giveGift asks for this record, so a later Restore brings no second fragment.
        StatisticData::data().RecordEvent(fragment_given, true);
    } else {
        constexpr int bug = int(emPet::Bug);
        DataUtil::SetPetUnlock(bug, true);
        if (const Ref<UICanvas> canvas = UICanvas::GetInstance())
            canvas->ShowUIWinowObject(RGSaveManager::Inst()->pet_list.at(bug).icon, NameUtil::GetPetName(emPet::Bug));
        AchieveInfos::info().CheckUnlock(emAchievementType::None, 0, "Bug");
    }
    talkObject->SetActive(false);
    // From here on presses reach the ordinary talk, beginning with its first line.
    justRestored = false;
    talkIndex = 0;
}

void HireTalkTrigger::TriggerExit(Ref<Collider> other) {
    RGItem::TriggerExit(other);
    if (!RGController::IsLocalPlayer(Focus::HeroOf(other))) return;
    talkObject->SetActive(false);
    // A talk broken off halfway keeps its index and goes on with the next line.
    if (talkIndex == -1) talkIndex = 0;
}

CLASS(ItemHireboard, RGItem) { FIELDS(itemGallery, targetPosition); }
CLASS(HireBoardWeb, RGItem) {}
CLASS(HireDialogBox, Behaviour) { PATHS("dialog/text"); }
CLASS(HireTalkTrigger, RGItem) { FIELDS(talkCount, talkRestoreCount, talkObject, offset, giftString, skinFragment); }
