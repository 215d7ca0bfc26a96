/*
 * Checks that everything the workshop researches, forges or builds costs what its data says, is
 * refused when a single piece is missing, and then hands over the right thing. The expected prices
 * are read from the same tables and templates the game uses, so most tests go through all entries
 * and need no list of their own. Each entry follows one path: open the window, choose the row,
 * compare what is shown, try to pay, then tidy up for the next. The later tests do the same for
 * mechs, which are chosen in the hero's choosing screen.
 */
#include "game/companions/mount_controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/tables/item_info.h"
#include "game/data/tables/weapon_info.h"
#include "game/objects/item_pickable.h"
#include "game/screens/home/hero_buttons.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon.h"
#include "game/workshop/blueprint_name.h"
#include "game/workshop/mech_dialog.h"
#include "workshop.h"

// Holds the steps that the tests of the station and the forge share. A window left over from one
// entry would get in the way of the next, so loops that open a new window each time end with Tidy.
class Research : public InTheWorkshop {
protected:
    using Bill = std::vector<std::pair<std::string, int>>;

    // Tries with each material one short, and then with three more of each than it takes.
    static void ExpectToCost(const Bill& bill, const std::function<void()>& attempt, const std::function<bool()>& done) {
        // With an empty bill the loops would have nothing to try, and a missing price would pass
        // unnoticed.
        ASSERT_FALSE(bill.empty());
        for (const auto& lacking : bill) {
            // The comparison counts as 1 for the lacking material and 0 for the rest: a bill of 4
            // wood and 2 gears is tried with 3 and 2, then with 4 and 1. Each material may stand
            // in the bill only once, or the later line would overwrite the earlier.
            for (const auto& [material, count] : bill) Hold(material, count - (material == lacking.first));
            attempt();
            EXPECT_TRUE(Refused() && !done()) << "short of " << lacking.first;
            // A refusal must take nothing, not even the materials of which there were enough.
            for (const auto& [material, count] : bill) EXPECT_EQ(Own().GetMaterialCount(material), count - (material == lacking.first));
        }
        // Three of each must be left over. This shows both a price that was not fully taken and
        // one that took too much.
        for (const auto& [material, count] : bill) Hold(material, count + 3);
        attempt();
        EXPECT_TRUE(done() && !Refused());
        for (const auto& [material, count] : bill) EXPECT_EQ(Own().GetMaterialCount(material), 3) << material;
    }
    // Compares the row with the panel of details opened by it. Each cost has one text under the
    // materials, so costs is the number of lines expected there.
    static void ExpectShown(const Ref<Object>& row, const Ref<Object>& panel, std::size_t costs) {
        EXPECT_TRUE(row->Find("icon")->Get<Image>()->sprite && panel->Find("icon")->Get<Image>()->sprite);
        EXPECT_TRUE(panel->Active() && !Words(row->Find("text")).empty() && !Words(panel->Find("title")).empty());
        EXPECT_EQ(panel->Find("materials")->GetAllInChildren<Text>().size(), costs);
    }
    static void FindEverything(int times) {
        for (const WeaponInfoRow& row : WeaponInfo::info().weapons) StatisticData::data().object2ObtainTime[row.name] = times;
    }
    // Closes the notices of gains first, then takes the hero off the mech that a research may have
    // put him on, and last destroys the window at once without waiting for it to close.
    static void Tidy(const Ref<RGUIWindow>& window) {
        DismissGains();
        if (Hero()->mount) Hero()->mount->Land();
        DestroyNow(window->object());
        Application::Run(.05);
    }
};

TEST_F(Research, EveryBlueprintIsShownAndCostsWhatItSays) {
    Enter();
    for (const ItemInfoRow& row : ItemInfo::info().blueprints) {
        const BlueprintName name(row.name);
        // Furniture is left out; the checks below cover weapons, mechs, skills and skins.
        if (name.kind == BlueprintName::furniture) continue;
        SCOPED_TRACE(row.name);
        const Ref<ItemBluePrint> blueprint = ResourcesUtil::Load<ItemBluePrint>(row.name);
        // Must come before the station opens, because a hidden blueprint gets its row only if it
        // has been found by then.
        if (!blueprint->noBlueprint) Own().GetBlueprint(row.name);
        const Ref<UIWeaponStation> station = Station();
        // Rows of skins go by the name of the blueprint itself, the others by the name of what it
        // makes.
        const Ref<Object> line = Rows(station)->Find(name.kind == BlueprintName::skin ? row.name : name.target);
        line->Get<Toggle>()->Set(true);
        const Bill bill(blueprint->_researchMaterial.begin(), blueprint->_researchMaterial.end());
        // The blueprint is shown as a cost of its own where one is needed: three materials make
        // four texts, or three when noBlueprint is set.
        ExpectShown(line, station->Find("detail_panel/panel"), bill.size() + !blueprint->noBlueprint);
        ExpectToCost(
            bill, [&] { station->OnClick_Research(); }, [&] { return ItemInfo::IsBlueprintUnlocked(row.name); });
        // Research hands the thing over at once: a weapon is in the hand, the hero sits on a mech,
        // and skills and skins are unlocked for their hero.
        if (name.kind == BlueprintName::weapon) { EXPECT_TRUE(Hero()->hand->HasWeapon(name.target)); }
        if (name.kind == BlueprintName::mech) { EXPECT_TRUE(Hero()->mount && Hero()->mount->Name() == name.target); }
        if (name.kind == BlueprintName::skill) { EXPECT_TRUE(RGSaveManager::Inst()->GetSkillUnlock(int(name.hero), name.index)); }
        if (name.kind == BlueprintName::skin) { EXPECT_TRUE(DataUtil::GetSkinUnlock(int(name.hero), name.index)); }
        EXPECT_FALSE(station->awake);
        Tidy(station);
    }
}

TEST_F(Research, KeysFindTheWayFromARowToItsButtonAndBack) {
    Enter();
    const Ref<UIWeaponStation> station = Station();
    Application::Run(.3);  // it opens
    // One row of each sort, a weapon and a skin paid in materials, because the two open different
    // panels, each with its own confirm button.
    for (const char* name : {"weapon_066", "c8_s6"}) {
        const Ref<Toggle> row = Rows(station)->Find(name)->Get<Toggle>();
        row->Select();
        row->Set(true);
        row->Move({1, 0});
        EXPECT_EQ(Selectable::Current()->Name(), "btn_confirm");
        // The way back must lead to the row that was left, not merely to some row of the list.
        Selectable::Current()->Move({-1, 0});
        EXPECT_EQ(Selectable::Current()->Name(), name);
    }
}

TEST_F(Research, AHiddenBlueprintIsListedOnceFoundAndNoneIsResearchedUnfoundOrTwice) {
    Enter();
    // Far more than anything costs, so a refusal below cannot come from missing materials.
    for (const ItemInfoRow& row : ItemInfo::info().materials) Hold(row.name, 5000);
    Ref<UIWeaponStation> station = Station();
    EXPECT_FALSE(Rows(station)->Find("blueprint_skin_alchemist_4"));
    // Unlike the hidden skin, this weapon is listed before its blueprint is found, but it cannot
    // be researched yet.
    Rows(station)->Find("weapon_016")->Get<Toggle>()->Set(true);
    station->OnClick_Research();
    EXPECT_TRUE(Refused());
    Tidy(station);

    Own().GetBlueprint("blueprint_skin_alchemist_4");
    Own().ResearchBlueprint("blueprint_weapon_066");  // needs no blueprint
    station = Station();
    EXPECT_TRUE(Rows(station)->Find("blueprint_skin_alchemist_4"));
    Rows(station)->Find("weapon_066")->Get<Toggle>()->Set(true);
    EXPECT_FALSE(station->Find("detail_panel/btn_confirm")->Active());
    // Called directly although the button is hidden: what is already researched must not be paid
    // for again, so the wood stays at 5000.
    station->OnClick_Research();
    EXPECT_EQ(Own().GetMaterialCount("material_wood"), 5000);
}

TEST_F(Research, EverySkinOfMaterialsCostsWhatItSaysAndNothingWhenItsGemsAreMissing) {
    Enter();
    for (const auto& [hero, skins] : SkinFragmentInfos::info().skin_material_dic)
        for (const SkinMaterialRelation& skin : skins) {
            const Ref<UIWeaponStation> station = Station();
            // Rows are named by hero and skin, so skin 6 of hero 8 is "c8_s6".
            const Ref<Object> line = Rows(station)->Find("c" + std::to_string(int(hero)) + "_s" + std::to_string(skin.skin_idx));
            line->Get<Toggle>()->Set(true);
            Bill bill;
            for (const SkinMaterialInfo& need : skin.material_list) bill.emplace_back(need.material, need.count);
            ExpectShown(line, station->Find("skin_detail_panel/panel"), bill.size());
            // The entry of a locked skin holds its price in gems. The gems join the bill only
            // after ExpectShown, since the panel lists materials alone.
            RGSaveManager::Inst()->char_list[int(hero)].skin_list[skin.skin_idx] = 700;
            bill.emplace_back(ItemData::GemName, 700);
            ExpectToCost(
                bill, [&] { station->OnClick_Research_Skin(); }, [&] { return DataUtil::GetSkinUnlock(int(skin.hero), skin.skin_idx); });
            EXPECT_EQ(DismissGains(), 1);
            Tidy(station);
        }
}

TEST_F(Research, EveryForgeableWeaponHasATabAndCostsWhatItSays) {
    Enter();
    FindEverything(8);
    const Ref<UIForge> forge = Forge();
    // A forged weapon lands in the first place of the rack. It is destroyed after each round, so
    // that the place is free and the next check cannot find an older weapon.
    const Ref<Object> slot = FindOfType<ItemForge>()->trRight->Child(0);
    // One window serves for all the forging in this test, so once is cleared before the first of
    // it.
    forge->once = forge->sounds = false;
    int forged = 0;
    for (int tab = 0; tab < 10; forge->MoveToolbar(1), ++tab) {
        EXPECT_GT(Rows(forge)->ChildCount(), 1) << tab;
        // Child 0 is not a weapon's row, which is why counting starts at 1 and why a filled tab
        // has more than one child. The loop ends at the first index without a child.
        for (int i = 1; const Ref<Object> line = Rows(forge)->Child(i); ++i, ++forged) {
            SCOPED_TRACE(line->name);
            const Ref<RGWeapon> weapon = ResourcesUtil::Load<RGWeapon>(line->name);
            // A successful forging closes the window, so it is opened again for each weapon.
            forge->Open();
            forge->OnClickButton(weapon);
            ExpectShown(line, forge->Find("detail_panel/panel"), weapon->GetMaterials().size());
            EXPECT_EQ(line->Get<Image>()->sprite, Sprite::Named("ui_card.1")) << "it looks chosen";
            ExpectToCost(
                weapon->GetMaterials(), [&] { forge->OnClick_DetailConfirm(); }, [&] { return bool(slot->Find(line->name)); });
            DestroyNow(slot->Child(0));
        }
    }
    const auto& all = WeaponInfo::info().weapons;
    // The rows of all ten tabs together must match the table, so a forgeable weapon that fits no
    // tab would show up as a difference.
    EXPECT_EQ(forged, std::count_if(all.begin(), all.end(), [](const WeaponInfoRow& row) { return row.forgeable; }));
}

TEST_F(Research, TheForgeOffersWhatWasResearchedOrFoundOften) {
    Enter();
    // Read from the window's template, so the test still holds when the number of finds needed is
    // changed.
    const int often = Content::FindTemplate("window_forge")->Get<UIForge>()->forgableCount;
    // One find short for every weapon, so only the three named below can be offered: one by
    // research and two by reaching the number exactly.
    FindEverything(often - 1);
    Own().ResearchBlueprint("blueprint_weapon_107");
    StatisticData::data().object2ObtainTime["weapon_023"] = StatisticData::data().object2ObtainTime["weapon_025"] = often;
    const Ref<UIForge> forge = Forge();
    EXPECT_EQ(forge->currentToolbarIndex, 5);  // bows come before blades
    // Three children are two weapons and the one child that is no row. The third weapon,
    // weapon_025, belongs to another tab.
    EXPECT_TRUE(Rows(forge)->ChildCount() == 3 && Rows(forge)->Find("weapon_023") && Rows(forge)->Find("weapon_107"));
    // Moves on to a tab in which nothing is offered, where a text has to stand in for the rows.
    forge->MoveToolbar(-9);
    EXPECT_TRUE(forge->Find("review_panel/empty_text")->Active());
}

// Mechs are looked through in the same screen as heroes, with the container of the bay handed over
// in place of a hero.
class InTheBay : public InTheWorkshop {
protected:
    static Ref<Object> Bay() { return FindOfType<ItemMechRoom>()->container; }
    // Takes the button's method as a pointer, so that each press is followed by the same wait
    // before the next.
    static void Do(void (UIChoseHero::*what)()) { (Choice().Get()->*what)(), Application::Run(.3); }
    static void Visit() { Choice()->GetChoiceMech(Bay()), Application::Run(.3); }
};

TEST_F(InTheBay, AMechIsBuiltOnlyOfEnoughMaterialsAndSurvivesALook) {
    Enter();
    const Vec2 stood = Hero()->Position();
    // The first mech takes 3 iron and 2 gears, so this is one gear short.
    Hold("material_iron", 4), Hold("material_gear", 1);
    Visit();
    // One step back from the first goes round to the end of the row, skipping a mech that is not
    // to be shown.
    Choice()->OnDirection(-1);  // past the hidden one
    EXPECT_EQ(Bay()->Child(0)->name, "m_mech_4");
    EXPECT_FALSE(Choice()->ui_mask_down->IsBtnConfirmActive());
    Choice()->OnDirection(1);
    Do(&UIChoseHero::BtnConfirm), Do(&UIChoseHero::BtnConfirm);
    // Refused at the second confirmation: the screen stays open and nothing stands in the room.
    EXPECT_TRUE(Choice()->awake && Own().mechInRoom.empty());

    Hold("material_gear", 2);
    Do(&UIChoseHero::BtnBack), Do(&UIChoseHero::BtnConfirm), Do(&UIChoseHero::BtnConfirm);
    // Makes the checks below read what was saved. Of 4 iron and 2 gears, 5 pieces were spent,
    // which leaves 1.
    ItemData::ResetData();
    EXPECT_EQ(Own().mechInRoom, "m_mech_0");
    EXPECT_EQ(Own().GetMaterialCount("material_iron") + Own().GetMaterialCount("material_gear"), 1);
    EXPECT_TRUE(Hero()->awake && Distance(Hero()->Position(), stood) < .5f);

    // Looks at another mech and leaves without choosing. What is then saved must still be the mech
    // that was built, not the one last looked at.
    Visit();
    Choice()->OnDirection(1);
    Press("escape");
    KeptAtHome::KeepAll();
    EXPECT_EQ(Own().mechInRoom, "m_mech_0");
    EXPECT_FALSE(UICanvas::GetInstance()->IsWindowPauseAwake());
}

TEST_F(InTheBay, TheHerosPanelsComeBackAfterAMechs) {
    Enter();
    Visit();
    Do(&UIChoseHero::BtnConfirm);
    // While a mech is shown the hero's values are hidden. Both share one screen, so they have to
    // be turned on again for the next hero.
    EXPECT_FALSE(Choice()->Find("ui_left/value1")->Active());
    Do(&UIChoseHero::BtnBack), Do(&UIChoseHero::BtnBack);
    DataUtil::ResetChoseHero();
    Application::Run(.3);
    Choice()->GetChoice(1, false);
    for (const char* part : {"ui_left/value1", "ui_rigjt/title", "star_bar"}) EXPECT_TRUE(Choice()->Find(part)->Active()) << part;
    EXPECT_FALSE(Choice()->Find("ui_left/mech_panel")->Active());
}

TEST_F(InTheBay, TheDialogConfirmsOnlyWhatCanBePaid) {
    Enter();
    // The iron is exactly enough both times, so the gears alone decide: 1 is refused, 2 builds.
    for (const int gears : {1, 2}) {
        Hold("material_iron", 3), Hold("material_gear", gears);
        bool built = false;
        UIWindowMechDialog::ShowWindow("m_mech_0", UICanvas::GetInstance()->object(), [&] { built = true; }, {})->OnClick_Confirm();
        EXPECT_EQ(built, gears == 2);
        EXPECT_EQ(Refused(), !built);
    }
}
