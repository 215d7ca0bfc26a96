// Whatever one save would lose to another is told before.
#include <random>

#include "device.h"
#include "game/cloud/mail_box.h"
#include "game/cloud/save_loss.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/saves/ulvo_game_data.h"
#include "game/sandbox/sandbox_maps.h"
#include "game/workshop/forge_window.h"

namespace {

using Saves = OnDevices;

// A kind of thing, the first `count` of which a save gets.
struct Kind {
    // The key of a text with a place for one number, which is the amount lost and not the amount
    // left.
    const char* term;
    // A plain function pointer is enough, because the generic lambdas below capture nothing and
    // convert to it with auto as CloudSaveGameData.
    void (*give)(CloudSaveGameData& save, int count);
};
// The order counts: the expected text is joined in the order of this table, so it must be the
// order in which WhatGoes names the kinds. The loops number things downwards from count, so a
// smaller count gives a part of what a larger one gives. With 4 heroes before and 1 after, heroes
// 2, 3 and 4 go, a loss of exactly 3.
const Kind kinds[] = {
    {"cloudsave/lost_gems", [](auto& save, int count) { save.gameData->gems = count; }},
    {"cloudsave/lost_wins", [](auto& save, int count) { save.statisticData->event2Count["pass"] = count; }},
    {"cloudsave/heroes",
     [](auto& save, int count) {
         while (count > 0) save.gameData->heroUnlock[emHero(count--)] = true;
     }},
    {"cloudsave/skills",
     [](auto& save, int count) {
         while (count > 0) save.gameData->heroSkillUnlock[emHero::Knight][count--] = true;
     }},
    {"cloudsave/skins",
     [](auto& save, int count) {
         while (count > 0) save.gameData->skinLock[emHero::Knight][20 + count--] = 1;
     }},
    {"cloudsave/pets",
     [](auto& save, int count) {
         while (count > 0) save.gameData->petUnlock[emPet(count--)] = true;
     }},
    {"cloudsave/lost_levels", [](auto& save, int count) { save.gameData->heroLevel[emHero::Mage] = count; }},
    {"cloudsave/lost_fish", [](auto& save, int count) { save.gameData->fishChip = count; }},
    {"cloudsave/lost_materials", [](auto& save, int count) { save.itemData->materials["material_iron"] = count; }},
    {"cloudsave/lost_seeds", [](auto& save, int count) { save.itemData->seeds["plant_shallot_seed"] = count; }},
    {"cloudsave/lost_plants",
     [](auto& save, int count) {
         while (count > 0) save.itemData->plants[3 + count--] = std::make_shared<PlantInfo>(PlantInfo{"plant_eator"});
     }},
    {"cloudsave/lost_blueprints",
     [](auto& save, int count) {
         while (count > 0) save.itemData->blueprints[std::to_string(count--)] = emBluePrintStatus::Got;
     }},
    {"cloudsave/lost_tickets", [](auto& save, int count) { save.itemData->tokenTickets["token_ticket_pet"] = count; }},
    {"cloudsave/lost_weapons",
     [](auto& save, int count) {
         while (count > 0) save.statisticData->object2ObtainTime["weapon_00" + std::to_string(count--)] = 1;
     }},
    {"cloudsave/lost_kept",
     [](auto& save, int count) {
         while (count > 0) save.itemData->forgeWeapons.push_back("weapon_01" + std::to_string(count--));
     }},
    {"cloudsave/lost_furnishings", [](auto& save, int count) { save.gameData->roomLevel = count; }},
    {"cloudsave/lost_certificates",
     [](auto& save, int count) {
         while (count > 0) save.gameData->certificates.at(std::size_t(--count)).passLevel = emPassGameLevel(1);
     }},
    {"cloudsave/lost_achievements",
     [](auto& save, int count) {
         while (count > 0) save.statisticData->achieve_record[count--].unlock = true;
     }},
    {"cloudsave/lost_letters",
     [](auto& save, int count) {
         // Each letter gets a uid of its own, so a save with fewer letters lacks particular ones.
         // The local mail shares the stored object, and what is set through it reaches the save.
         while (count > 0) {
             const Mail mail = save.statisticData->alreadyGetEmails.emplace_back(std::make_shared<BaseEmail>());
             mail->uid = count--, mail->award = "a gift";
         }
     }},
    {"cloudsave/lost_maps",
     [](auto& save, int count) {
         while (count > 0) save.maps->GetMapData(count).objectDatas.push_back({.id = count, .datas = {}}), --count;
     }},
};

// Compares random pairs of saves with a loss worked out by simple subtraction. The seed is a
// constant, so a failing pair fails again on the next run. A roll of 0 to 7 less 3, cut off at 0,
// gives nothing in five of eight cases and 4 at the most.
TEST_F(Saves, WhateverShrinksIsNamedAndNothingElse) {
    Launch("phone", [] {
        std::mt19937 dice(7);
        for (int pair = 0; pair < 300; ++pair) {
            const auto replaced = CloudSaveGameData::CreateNew(), by = CloudSaveGameData::CreateNew();
            std::string expected;
            for (const Kind& kind : kinds) {
                const int before = std::max(0, int(dice() % 8) - 3), after = std::max(0, int(dice() % 8) - 3);
                kind.give(*replaced, before), kind.give(*by, after);
                // Only a drop is a loss: from 3 to 1 adds the term with "2", while equal or
                // growing counts add nothing, not even a comma.
                if (before > after)
                    expected += (expected.empty() ? "" : Say("cloudsave/comma")) + Format(Say(kind.term), {std::to_string(before - after)});
            }
            ASSERT_EQ(WhatGoes(*replaced, *by, false), expected) << pair;
        }
        const auto often = CloudSaveGameData::CreateNew(), seldom = CloudSaveGameData::CreateNew();
        // Taken from the window itself, so the test follows the forge if its limit changes. At
        // this count the weapon can be made, at one less it cannot, and that alone counts as
        // losing it.
        const int enough = Content::FindTemplate("window_forge")->Get<UIForge>()->forgableCount;
        often->statisticData->object2ObtainTime["weapon_001"] = enough, seldom->statisticData->object2ObtainTime["weapon_001"] = enough - 1;
        EXPECT_EQ(WhatGoes(*often, *seldom, false), Format(Say("cloudsave/lost_weapons"), {"1"})) << "the forge no longer makes it";
        EXPECT_EQ(WhatGoes(*seldom, *often, false), "");
    });
}

// Both, at their longest.
TEST_F(Saves, AQuestionHasRoomForAllThatGoes) {
    Launch("phone", [] {
        const auto rich = CloudSaveGameData::CreateNew();
        for (const Kind& kind : kinds) kind.give(*rich, kind.term == std::string("cloudsave/lost_gems") ? 1'234'567 : 4);
        for (const char* language : {"Chinese", "English"}) {
            UiUtil::SwitchLanguage(language);
            const std::string lost = WhatGoes(*rich, *CloudSaveGameData::CreateNew(), false);
            const std::string warning =
                Say("cloudsave/changed_meanwhile") + Say("cloudsave/device_behind") + Format(Say("cloudsave/cloud_loses"), {lost});
            const Ref<UIWindowDialog> question =
                UIWindowDialog::ShowDialog(Title()->object(), "", Format(Say("cloudsave/really_save"), {warning}), {});
            // The step comes before measuring, so that the dialog has been laid out when its room
            // is read.
            Application::Step();
            const Vec2 room = question->content->Get<Place>()->Extent();
            // With best_fit on, the text could shrink to suit the room. At a set size of 18, and
            // wrapped to the width of the room, its height tells whether it fits.
            question->content->best_fit = false, question->content->size = 18;
            EXPECT_LE(question->content->PreferredSize(room.x).y, room.y) << language;
            question->OnClickCancel();
        }
    });
}

}  // namespace
