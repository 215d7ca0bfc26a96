// From a boss's blueprint to a weapon in the first level; the game is ended and begun again after each step.
#include "../sdk/store.h"
#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/tables/item_info.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/lobby/forge.h"
#include "game/lobby/room_door.h"
#include "game/objects/item_pickable.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/screens/home/hero_choice.h"
#include "game/screens/practice/practice_window.h"
#include "game/weapons/weapon.h"
#include "game/workshop/forge_window.h"
#include "game/workshop/offer_windows.h"
#include "game/workshop/open_window.h"
#include "game/workshop/station_window.h"

// Plays whole stretches of the game and checks what is carried from one visit to the next.
// References do not outlive a change of scene, so the helpers look up hero, windows and rack
// afresh at each call.
class TheRoad : public AtTheStore {
protected:
    static Ref<RGController> Hero() { return RGGameSceneManager::GetInstance()->controller; }
    static int Held(const std::string& material) { return ItemData::data().GetMaterialCount(material); }
    // Opens the room anew, takes away the teaching panel that would lie over it, and enters with
    // hero 0. Counts read after this have therefore gone through the save.
    void ComeHome() {
        Open("HeroRoom");
        Destroy(FindObject("/Canvas/ui_teaching"));
        FindOfType<UIChoseHero>()->GetChoice(0, false);
        Confirm(2);
    }
    // Waits once before the first press and once after each, so two presses take .9 seconds and
    // the screen has settled when this returns.
    static void Confirm(int times) {
        for (Application::Run(.3); times > 0; --times, Application::Run(.3)) FindOfType<UIChoseHero>()->BtnConfirm();
    }
    // Finds things by the name of their class and triggers them as if the hero had used them. A
    // name that fits nothing triggers nothing, and only the step after it will fail.
    static void Use(const char* class_name) {
        for (const Ref<Behaviour>& thing : FindAllOfType<Behaviour>())
            if (thing->Class().name == class_name) thing->Get<ItemInterface>()->ItemTrigger(Hero());
        Application::Run(.4);
    }
    // Gives an empty reference when no such weapon hangs there, so that the tests can ask for its
    // absence too.
    static Ref<RGWeapon> OnTheRack(const std::string& name) {
        for (const Ref<RGWeapon>& weapon : FindOfType<ItemForge>()->trRight->GetAllInChildren<RGWeapon>())
            if (weapon->Name() == name) return weapon;
        return {};
    }
    static Ref<Object> Row(const Ref<Behaviour>& window, const char* name) {
        return window->GetInChildren<ScrollView>()->content->Find(name);
    }
};

TEST_F(TheRoad, ABlueprintBecomesAWeaponInTheFirstLevelAndAMechCarriesItThere) {
    Open("Scene_Game");
    Application::Run(2);
    for (const char* name : {"blueprint_weapon_016", "material_wood", "material_gear", "material_iron"}) {
        const Ref<ItemPickable> found = Clone(ResourcesUtil::Load(name), Hero()->Position())->Get<ItemPickable>();
        // The copy is given the plain name of its template, the name under which the material or
        // blueprint is counted later.
        found->object()->name = name;
        // 40 of each material; the later checks count down from there.
        if (found->itemType == emItemType::Material) found->count = 40;
        Application::Step();
        found->ItemTrigger(Hero());
    }
    RGGameProcess::Inst()->SetUpPlayerInfo();
    Application::Step();

    ComeHome();
    Use("ItemWeaponStation");
    Tap(Row(FindOfType<UIWeaponStation>(), "weapon_016"));
    Tap(FindOfType<UIWeaponStation>()->Find("detail_panel/btn_confirm"));

    ComeHome();
    // The research took 4 wood of the 40, and this still holds after the game has been begun
    // again.
    EXPECT_EQ(Held("material_wood"), 36);
    ASSERT_TRUE(OnTheRack("weapon_016")) << "the first one comes with its research";
    DestroyNow(OnTheRack("weapon_016")->object());  // that makes room for another
    Use("ItemForge");
    FindOfType<UIForge>()->MoveToolbar(UIForge::GetWeaponTypeOrder(ResourcesUtil::Load<RGWeapon>("weapon_016")->weapon_type));
    Tap(Row(FindOfType<UIForge>(), "weapon_016"));
    Tap(FindOfType<UIForge>()->Find("detail_panel/btn_confirm"));
    // Noted after the forging, so that the difference checked further down is the price of the
    // mech alone.
    const int iron = Held("material_iron");
    EXPECT_LT(iron, 40);

    ComeHome();
    Use("ItemMechRoom");
    // The first confirmation chooses the mech, the second builds it.
    Confirm(2);

    ComeHome();
    EXPECT_EQ(Held("material_iron"), iron - 3);
    // The forged weapon has come through another beginning of the game on its rack. Weapon and
    // mech are both taken before the hero goes to the door, since only what he has with him can
    // come along.
    OnTheRack("weapon_016")->ItemTrigger(Hero());
    Application::Run(.3);
    FindOfType<ItemMechRoom>()->container->GetInChildren<RGMountController>()->ItemTrigger(Hero());
    Application::Run(.3);
    Hero()->SetPosition(FindOfType<RoomDoorEnter>()->Position());
    // Loading takes an unknown time, so this looks every half second, for at most 20 seconds,
    // until both the level and its hero are there. The assertion after it stops the test if they
    // never came.
    for (int waited = 0; waited < 40 && (Scene::Name() != "Scene_Game" || !Hero()); ++waited) Application::Run(.5);
    ASSERT_EQ(Scene::Name(), "Scene_Game");
    Application::Run(1);
    EXPECT_TRUE(Hero()->mount && Hero()->mount->Name() == "m_mech_0");
    const std::vector<Ref<RGWeapon>> carried = Hero()->object()->GetAllInChildren<RGWeapon>(true);
    // Exactly one: the weapon must be neither lost on the way nor given twice.
    EXPECT_EQ(std::count_if(carried.begin(), carried.end(), [](const Ref<RGWeapon>& weapon) { return weapon->Name() == "weapon_016"; }), 1);

    ComeHome();
    // What was taken along has left the house: the rack is empty of it and the bay holds no mech.
    EXPECT_FALSE(OnTheRack("weapon_016"));
    EXPECT_EQ(ItemData::data().mechInRoom, "");
}

// The feats of empty hands count the first weapon too.
TEST_F(TheRoad, OnlyWhoHasUsedTheTrashCanBeginsARunWithEmptyHands) {
    ComeHome();
    // Set before the loop, so that each ComeHome in it opens a room that has already grown to this
    // level.
    PlayerSaveData::room_level = 8;
    Application::Step();
    for (const bool thrown_away : {false, true}) {
        ComeHome();
        // Only the second round uses the can, and it does so twice. The first round goes the same
        // way without it, to show that a run otherwise begins with a weapon.
        for (int press = 0; thrown_away && press < 2; ++press) Use("ItemTrashCan");
        Hero()->SetPosition(FindOfType<RoomDoorEnter>()->Position());
        for (int waited = 0; waited < 40 && (Scene::Name() != "Scene_Game" || !Hero()); ++waited) Application::Run(.5);
        ASSERT_EQ(Scene::Name(), "Scene_Game");
        Application::Run(1);
        EXPECT_EQ(BattleData::data().has_weapon, !thrown_away);
    }
}

TEST_F(TheRoad, NothingOfAPracticeComesHome) {
    ComeHome();
    Use("PracticeDummy");
    Application::Run(2);
    const Ref<UIWindowPractice> window = FindOfType<UIWindowPractice>();
    window->BtnPlayerClick(-1);
    // Picks a talent in each of the two places. The second one becomes number 2, which is the one
    // looked for in the practice and again after it.
    for (const int place : {0, 1}) window->BtnBuffClick(place);
    EXPECT_EQ(window->buff_index_list[1], 2);
    // Steps through as many weapons as there are in the choice, so a missing picture is reported
    // with the index of its weapon.
    for (int step = 0; step < UIWindowPractice::weapon_count; ++step) {
        window->BtnWeaponClick(-1);
        EXPECT_TRUE(window->Find("ui_weapon/img_weapon")->Get<Image>()->sprite) << window->this_weapon_index;
    }
    Tap(window->Find("btn_continue"));
    Application::Run(1.5);
    EXPECT_TRUE(Hero()->GetHeroType() == emHero::Elves && BattleData::data().HasBuff(emBuff(2)));
    // The hero chosen in the window has replaced the one who came in, and holds that hero's own
    // first weapon.
    EXPECT_EQ(Hero()->GetHoldingWeaponName(), "weapon_init_elves");
    // Leaves two traces during the practice, a counted death and a find, so that there is
    // something that could wrongly come home.
    StatisticData::data().AddEventCount("dead", 1, true);
    RGGameProcess::Inst()->StatisticObtainObject("enemy_stake");

    Use("PracticeDoor");
    EXPECT_EQ(Scene::Name(), "HeroRoom");
    EXPECT_FALSE(BattleData::data().HasBuff(emBuff(2)) || RGGameProcess::Inst()->finds.object2Objtain.contains("enemy_stake"));
    // Begins the game once more, so that the count of deaths is also checked as it was saved.
    ComeHome();
    EXPECT_EQ(StatisticData::data().GetEventCount("dead"), 0);
}

TEST_F(TheRoad, OffersCountWhatWasPaidEvenAfterTheirWindowHasGone) {
    ComeHome();
    const Ref<UIWindowShopLimit> offer = UIWindowShopLimit::ShowWindow();
    const Ref<Button> buy = offer->purchaseGroups[0].btnBuy;
    // First round: the checkout is closed without paying, and the offer must remain open to buy.
    offer->OnClick_Buy(buy);
    Application::Run(.4);
    Shown("bridge_checkout")->CloseBtnClick();
    Application::Run(.6);
    EXPECT_TRUE(offer->purchaseGroups[0].canBuy());
    // Second round, on the same offer: once the payment is accepted it can no longer be bought,
    // and the colour of its text shows that.
    offer->OnClick_Buy(buy);
    Accept();
    EXPECT_FALSE(offer->purchaseGroups[0].canBuy());
    EXPECT_NE(offer->purchaseGroups[0].txBuy->colour, Colour::white);
    CloseWindows();

    // Neither the dishes nor their presents may change the gems, which is checked at the very end.
    const int gems = Gems();
    // The first dish brings the pet; the second also brings the skin.
    for (const int plate : {1, 2}) {
        const Ref<UIWindowPlutus> dish = OpenWindow<UIWindowPlutus>("window_plutus");
        dish->ShowWindow();
        dish->BtnYesClick();
        // The window is left before the payment is accepted, so the purchase has to be counted
        // without it.
        dish->BtnBackClick();
        Application::Run(.7);
        Accept();
        CloseWindows();
        EXPECT_TRUE(DataUtil::GetPetUnlock(int(emPet::Panda)));
        OpenWindow<UIWindowPlutus>("window_plutus")->ShowWindow();  // the skin waits for the next visit
        Application::Run(.3);
        CloseWindows();
        EXPECT_EQ(DataUtil::GetSkinUnlock(0, 7), plate == 2);
    }
    EXPECT_EQ(Gems(), gems);
}

TEST_F(TheRoad, TheLuckyCatOwesItsPresentsAlsoWhereNothingMoreIsSold) {
    // Opened without the store, so nothing can be bought here and the skin can come only from the
    // count set below.
    Open("HeroRoom", "common", false);
    // Two dishes already paid for, as after the second round of the test above. Showing the window
    // must be enough to hand over the skin still owed.
    PlayerSaveData::fish_chips_count = 2;
    OpenWindow<UIWindowPlutus>("window_plutus")->ShowWindow();
    Application::Run(.3);
    EXPECT_TRUE(DataUtil::GetSkinUnlock(0, 7));
}
