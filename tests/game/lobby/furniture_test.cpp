/*
 * Uses the house's furniture, chest and slot machine as a player would: the hero walks up,
 * presses, and the test works the window that opens. Prices are checked through the purse, which
 * is filled so that a known rest must remain. What the levels are worth is measured by entering a
 * run before and after buying them and comparing the two. Other tests cover finds that fall only
 * by chance, stored levels out of range, and presses that come faster than a window opens.
 */
#include "game/lobby/furniture/furniture.h"
#include "at_home.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/pet_controller.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/lobby/furniture/decoration_slot.h"
#include "game/lobby/furniture/decoration_windows.h"
#include "game/lobby/furniture/furniture_window.h"

namespace {

class Furnishing : public AtHome {
protected:
    // Past a falling stick or a fish.
    Ref<UIWindowFurniture> WindowOf(const std::string& path) {
        Application::Run(.6);
        // Each try is a new approach and a single press, and the loop stops after four even if no
        // window has come.
        for (int i = 0; i < 4 && !OpenWindow(); ++i) StandBefore(path), Use();
        return FindOfType<UIWindowFurniture>();
    }
    struct Strength {
        int critical, coins, pet_health, pet_damage;
        float speed;
    };
    // Comes home and walks into a level before reading the values, so hero belongs to the run
    // afterwards and a test has to call ComeHome before it uses the furniture. The values are
    // listed in the order of Strength's fields.
    Strength InARun() {
        ComeHome();
        EnterALevel();
        const Ref<RGPetController> pet = FindObject("/pet")->Get<RGPetController>();
        return {hero->role_attribute->critical, RGGameProcess::Inst()->coin_value, pet->attribute()->max_hp, pet->damage,
                hero->role_attribute->speed};
    }
};

TEST_F(Furnishing, EveryLevelIsBoughtAndFeltInARun) {
    const Strength before = InARun();
    ComeHome();
    for (const std::string piece : {"safe", "books", "pet_food", "plant"}) {
        SCOPED_TRACE(piece);
        // With an empty purse the tap leads to the shop, and escape then leads back to the same
        // window.
        SetGems(0);
        const Ref<UIWindowFurniture> window = WindowOf("roomdecorateslot_" + piece);
        Tap(window->Find("btn_confirm"));
        EXPECT_FALSE(window->awake) << "the shop lies over it";
        Press("escape");
        // The five levels cost 7500 together, so exactly 1 gem must be left.
        SetGems(7501);
        // Two taps with no time between them must buy one level only. The loop below waits .3
        // before each of the other four.
        Tap(window->Find("btn_confirm"));
        Tap(window->Find("btn_confirm"));
        EXPECT_TRUE(window->text_info->text.starts_with("1/5")) << "nobody has read yet what the second costs";
        for (int level = 1; level < 5; ++level) Application::Run(.3), Tap(window->Find("btn_confirm"));
        EXPECT_EQ(Gems(), 1);
        EXPECT_TRUE(window->text_info->text.starts_with("5/5"));
        SetGems(9000);
        // Called directly at the highest level, Confirm must not take any of the 9000 gems.
        window->Confirm();
        EXPECT_EQ(Gems(), 9000);
        CloseWindows();
    }
    const Strength after = InARun();
    // Differences between two runs, so the hero's and the pet's own values do not matter.
    EXPECT_EQ(after.critical - before.critical, 5);
    EXPECT_EQ(after.coins - before.coins, 10);
    EXPECT_EQ(after.pet_health - before.pet_health, 9);
    EXPECT_EQ(after.pet_damage - before.pet_damage, 2);
    EXPECT_NEAR(after.speed - before.speed, 1, .001);
}

TEST_F(Furnishing, TheBooksStickFallsWhereItCanBeTaken) {
    const auto stick = [] { return Thing("roomdecorateslot_books/container/room_decorate_books/weapon_shelf_stick"); };
    // It lies there at four visits of five, and falls at one press of five.
    for (int press = 0; press < 400 && (press == 0 || !stick()); ++press) {
        // Twenty presses make a visit, and there are at most twenty visits. By the odds above,
        // twenty presses miss a stick that is there about once in 87 visits (.8 to the power of
        // 20). At press 0 the loop does not look for the stick, as no room is loaded yet.
        if (press % 20 == 0) ComeHome();
        StandBefore("roomdecorateslot_books");
        Use();
        CloseWindows();
    }
    ASSERT_TRUE(stick());
    // Lets the stick come to rest, since its position is read next.
    Application::Run(1);
    StandAt(stick()->Position() - Vec2{0, .5f});
    Use();
    EXPECT_EQ(hero->hand->GetWeaponKey(), "weapon_shelf_stick");
}

TEST_F(Furnishing, AStoredLevelOutOfRangeIsClamped) {
    PlayerSaveData::furniture_safe_level = 40;
    ComeHome();
    EXPECT_TRUE(WindowOf("roomdecorateslot_safe")->text_info->text.starts_with("5/5"));
}

TEST_F(Furnishing, TheBowlIsBuiltFromItsBlueprintAndGivesOneFishAVisit) {
    ComeHome();
    ItemData& items = ItemData::data();
    // What building the bowl and its three further levels cost together, 2600, so the purse must
    // end at 0.
    SetGems(300 + 500 + 800 + 1000);
    items.AddMaterial("material_wood", 6);
    items.AddMaterial("material_magic_blue", 1);
    StandBefore("roomdecorateslot_fishbowl");
    Use();
    const Ref<Object> build = FindOfType<UIRoomDecorateUnlock>()->Find("btn_unlock");
    Tap(build);
    // The first tap comes with gems and materials in hand but no blueprint, and must not use up
    // any wood.
    EXPECT_EQ(items.GetMaterialCount("material_wood"), 6) << "without the blueprint";
    items.GetBlueprint("blueprint_room_decorate_fishbowl");
    Tap(build);
    EXPECT_EQ(items.GetMaterialCount("material_wood"), 0);

    const Ref<UIWindowFurniture> window = WindowOf("roomdecorateslot_fishbowl");
    for (int level = 0; level < 3; ++level) window->Confirm(), Application::Run(.6);
    EXPECT_EQ(Gems(), 0);
    CloseWindows();
    const Ref<Furniture> bowl = Thing("roomdecorateslot_fishbowl")->GetInChildren<Furniture>();
    // Sixty presses within one visit give chance enough for a second fish, yet only one may come
    // out. A window that opens instead is closed at once so that it does not stand in the way of
    // the next press.
    for (int press = 0; press < 60; ++press) {
        bowl->ItemTrigger(hero);
        if (bowl->the_window) bowl->the_window->CloseBtnClick();
    }
    EXPECT_EQ(bowl->object()->GetAllInChildren<RGWeapon>().size(), 1u);
    EXPECT_EQ(bowl->Find("fish_root")->GetAllInChildren<SpriteRenderer>().size(), 2u);
}

TEST_F(Furnishing, EveryBuiltPieceAnswersThroughItsSlot) {
    for (int item = 0; item < 10; ++item) ItemData::data().UnlockRoomDecorateItem(emRoomDecorateItem(item), 0, true);
    ComeHome();
    const auto slots = FindAllOfType<ItemRoomDecorateSlot>();
    ASSERT_EQ(slots.size(), 10u);
    for (const Ref<ItemRoomDecorateSlot>& slot : slots) {
        StandAt(slot->Position() - Vec2{0, .6f});
        // What he can use is the piece standing in the slot, not the slot itself.
        EXPECT_EQ(hero->item_tf, slot->decorate()->object()) << slot->Name();
        Use(2);
        CloseWindows();
        StandAt(rug);
        EXPECT_FALSE(hero->item_tf) << slot->Name();
    }
    // Each has one look, and it is the chosen one.
    const Ref<UISelectRoomDecorate> looks =
        Clone(ResourcesUtil::Load("window_select_room_decorate"), UICanvas::Inst()->object())->Get<UISelectRoomDecorate>();
    looks->ShowWindow(slots[0]);
    EXPECT_EQ(looks->roomDecorateList->ChildCount(), 1);
    // Adds a second entry beside the only look, so there is one to switch to before confirming.
    looks->CreateRoomDecorateItem(slots[0]->decorate()->Name());
    looks->roomDecorateList->Child(1)->Get<Toggle>()->Set(true);
    looks->OnClick_RoomDecorate();
    EXPECT_FALSE(looks->awake);
}

TEST_F(Furnishing, OneWindowOpensHoweverTheHeroComesAndHeStandsWhenItHasClosed) {
    ComeHome();
    SetGems(2000);
    const auto steps = [](int frames) {
        while (frames--) Application::Step();
    };
    const Vec2 button = UICanvas::Inst()->Find("control/btn_atk")->GetInChildren<Selectable>()->Get<Place>()->ScreenArea().Centre();
    for (const char* thing : {"static/chest", "static/machines/slot_machine"}) {
        StandBefore(thing);
        // He is still walking when the button is tapped twice, two frames down and two frames up
        // each time. Only one window may open, and the direction held at that moment must not
        // carry him on after it has closed.
        Input::PressKey("d", true), steps(2);
        for (const bool down : {true, false, true, false}) Input::PutFinger(1, button, down), steps(2);
        Input::PressKey("d", false), Application::Run(.3);
        EXPECT_EQ(std::ranges::count_if(FindAllOfType<RGUIWindow>(), [](const Ref<RGUIWindow>& window) { return window->awake; }), 1)
            << thing;
        CloseWindows();
        const Vec2 place = hero->Position();
        Application::Run(1);
        EXPECT_LT(Distance(hero->Position(), place), .1f) << thing;
    }
}

TEST_F(Furnishing, TheChestIsBoughtOnceAndGivesAWeaponEachVisit) {
    ComeHome();
    SetGems(1000);
    for (const char* again : {"static/chest", "static/machines/slot_machine"}) {
        StandBefore(again);
        for (int look = 0; look < 2; ++look) {
            Use();
            EXPECT_TRUE(OpenWindow()) << again << ", look " << look;
            CloseWindows();
        }
    }
    WindowOf("static/chest")->Confirm();
    for (int visit = 0; visit < 2; ++visit) {
        // The second press of a visit must not add another weapon, and the visit after it must
        // bring one without a new payment, as the purse is already empty.
        for (int press = 0; press < 2; ++press) {
            StandAt(Thing("static/chest")->Position() + Vec2{1.35f, -.6f});
            if (hero->CompareItem(Thing("static/chest"))) Use();
        }
        EXPECT_EQ(Thing("static/chest/box05/item")->ChildCount(), 1);
        ComeHome();
    }
    EXPECT_EQ(Gems(), 0);
}

}  // namespace
