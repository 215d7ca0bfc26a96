/*
 * Checks the words that float over the world: numbers, finds, speech, names and messages. The
 * canvas puts a label under canvas_world and names it by kind and key, so damage with the key
 * "foe" is found as "hurt_foe". While a label collects, further values with its key go into it;
 * later ones begin anew. Application::Run moves that clock on, so the lengths of the runs decide
 * which of the two a test sees.
 */
#include <gtest/gtest.h>

#include <set>

#include "game/bullets/hits.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/hud/labels.h"
#include "game/windows/temp_message.h"
#include "stage.h"

// The texts of all labels that still collect, by name.
static std::string Shown(const Stage& stage, const std::string& name) {
    // A label that no longer collects isn't found by its name, and "none" stands for that.
    const Ref<Object> label = stage.canvas->canvas_world->Find(name);
    return label ? label->Find("Text")->Get<Text>()->text : "none";
}

TEST(Words, ValuesAddUpWhileTheyAreShown) {
    Stage stage;
    const Ref<Object> foe = Object::Make("foe");
    UICanvas& canvas = *stage.canvas;
    canvas.ShowTextHurt(foe, 7, 2, "foe");
    Application::Run(.15);
    canvas.ShowTextHurt(foe, 5, 2, "foe");
    EXPECT_EQ(Shown(stage, "hurt_foe"), "12");
    // The label was shown 2 above the foe, so at (3, 1) it has to stand at (3, 3).
    foe->SetPosition({3, 1});
    Application::Step();
    EXPECT_EQ(canvas.canvas_world->Find("hurt_foe")->Position(), Vec2(3, 3)) << "it stays above whom it belongs to";
    Application::Run(.3);
    EXPECT_EQ(Shown(stage, "hurt_foe"), "none");
    canvas.ShowTextHurt(foe, 2, 2, "foe");
    EXPECT_EQ(Shown(stage, "hurt_foe"), "2");
    // The label already holds 2, and the sum of 100000001 is cut to eight nines.
    canvas.ShowTextHurt(foe, 99999999, 2, "foe");
    EXPECT_EQ(Shown(stage, "hurt_foe"), "99999999");

    canvas.ShowTextEnergy({0, 0}, 2, 2, "player");
    // 2 - 5 gives -3 in the same label. The new position (9, 9) is ignored.
    canvas.ShowTextEnergy({9, 9}, -5, 2, "player");
    EXPECT_EQ(Shown(stage, "energy_player"), "-3");
    EXPECT_EQ(canvas.canvas_world->Find("energy_player")->Position(), Vec2(0, 2)) << "gains stay where they began";
    // Even no coins are worth a label. It takes the place at height 2, and the energy moves up to
    // 3.
    canvas.ShowTextCoin({0, 0}, 0, 2, "player");
    EXPECT_EQ(Shown(stage, "coin_player"), "+0");
    EXPECT_EQ(canvas.canvas_world->Find("coin_player")->Position(), Vec2(0, 2));
    EXPECT_EQ(canvas.canvas_world->Find("energy_player")->Position(), Vec2(0, 3)) << "and make room for the next";
    // The combined label doesn't count towards the health label: the 1 that follows reads "+1" and
    // not "+3".
    canvas.ShowTextHpAndMp({0, 0}, 2, 40, 2, "player");
    canvas.ShowTextHp({0, 0}, 1, 2, "player");
    EXPECT_EQ(Shown(stage, "hp_player"), "+1");
}

TEST(Words, NoGainStandsOnAnother) {
    Stage stage;
    UICanvas& canvas = *stage.canvas;
    // The newest stands lowest and lifts the older ones by 1, so the coin, shown first, ends at 4.
    // The key "hero" makes no difference: what counts is that they share a place.
    canvas.ShowTextCoin({0, 0}, 1, 2, "player");
    canvas.ShowTextArmor({0, 0}, 1, 2, "hero");
    canvas.ShowTextEnergy({0, 0}, 1, 2, "player");
    const auto height = [&](const char* name) { return canvas.canvas_world->Find(name)->Position().y; };
    EXPECT_EQ(height("energy_player"), 2);
    EXPECT_EQ(height("armor_hero"), 3);
    EXPECT_EQ(height("coin_player"), 4);
}

TEST(Words, FindsThatFlyToTheHeroStandAboveEachOtherEachTime) {
    Stage stage;
    const Ref<Object> labels = stage.canvas->canvas_world;
    for (const char* time : {"first", "second"}) {
        for (const char* found : {"Gem", "Wood", "Gear"}) stage.canvas->ShowTextItem({0, 0}, Sprite::Named("icon_gem"), {}, found, 1, 1);
        std::set<float> heights;
        for (const Ref<UITextInfo>& label : labels->GetAllInChildren<UITextInfo>()) heights.insert(label->Position().y);
        // A set drops equal heights, so three entries also mean that no two labels overlap. The
        // second round must start at 1 again and not above the first.
        EXPECT_EQ(heights, (std::set<float>{1, 2, 3})) << time;
        Application::Run(2);
    }
}

TEST(Words, NamesOfThingsThatAreFoundTogetherStandAboveEachOther) {
    Stage stage;
    const Ref<Object> hero = Object::Make("hero");
    const Sprite picture = Sprite::Named("icon_gem");
    for (const char* found : {"material_wood", "material_iron", "material_gear"})
        stage.canvas->ShowPickable(hero, emItemType::Material, found, 1, picture, {}, 0, 2.25f, 1.5f);
    stage.canvas->ShowTextCoin(hero->Position(), 3, 2, "player");
    // The hero moves after the labels were made, so they have to keep their distances while they
    // follow him.
    hero->SetPosition({5, 5});
    Application::Run(.3);
    std::vector<Rect> names;
    for (const Ref<UITextInfo>& label : stage.canvas->canvas_world->GetAllInChildren<UITextInfo>())
        if (label->target == hero) names.push_back(label->the_text->Get<Place>()->ScreenArea());
    ASSERT_EQ(names.size(), 3);
    // The names come in the order they were shown. The lower edge of each must be at or above the
    // upper edge of the next.
    for (std::size_t i = 1; i < names.size(); ++i) EXPECT_GE(names[i - 1].y, names[i].Max().y);
}

TEST(Words, CriticalStandsOnceOverAFoe) {
    Stage stage;
    const auto standing = [&] {
        int count = 0;
        for (int i = 0; i < stage.canvas->canvas_world->ChildCount(); ++i) {
            const Ref<UITextInfo> label = stage.canvas->canvas_world->Child(i)->Get<UITextInfo>();
            // Counted by text, since the word has no key to find it by. Children without a
            // UITextInfo add nothing.
            count += label && label->the_text->text == "Critical!";
        }
        return count;
    };
    for (int hit = 0; hit < 5; ++hit) {
        // The hits lie 0.1 apart and 0.12 seconds follow each, so the word must be renewed and not
        // doubled. At (5, 0) it is far enough away to count as another foe.
        Hits::SayCritical({hit * .1f, 0});
        EXPECT_EQ(standing(), 1);
        Application::Run(.12);
    }
    Hits::SayCritical({5, 0});
    EXPECT_EQ(standing(), 2) << "another foe has its own";
    Application::Run(1);
    EXPECT_EQ(standing(), 0);
}

TEST(Words, CriticalStaysBelowTheNumberOfAFoeThatIsHitOnAndOn) {
    Stage stage;
    const Ref<Object> foe = Object::Make("foe");
    stage.canvas->ShowTextHurt(foe, 9, 2, "foe");
    Hits::SayCritical({0, 0});
    // The word was added last, so it is the last child at this moment; the hits below may change
    // that order.
    const Ref<Object> word = stage.canvas->canvas_world->Child(stage.canvas->canvas_world->ChildCount() - 1)->Find("Text");
    for (int hit = 0; hit < 20; ++hit) {
        Application::Run(.05);
        // The word may end before the 20 rounds are over, and then there is nothing left to
        // compare.
        if (!word->Active()) break;
        stage.canvas->ShowTextHurt(foe, 1, 2, "foe");
        // The number is renewed by every hit, so its place is read again each time. The middle of
        // the word has to stay below the number's lower edge.
        const Rect number = stage.canvas->canvas_world->Find("hurt_foe/Text")->Get<Place>()->ScreenArea();
        EXPECT_LT(word->Get<Place>()->ScreenArea().Centre().y, number.y) << hit;
    }
}

TEST(Words, LabelsGoBackToThePool) {
    Stage stage;
    const Ref<Object> foe = Object::Make("foe");
    const auto hit = [&] {
        stage.canvas->ShowTextHurt(foe, 1, 2, "foe");
        const Ref<Object> label = stage.canvas->canvas_world->Find("hurt_foe");
        Application::Run(1);
        return label;
    };
    const Ref<Object> first = hit();
    // The label is switched off and kept, not destroyed, and the next hit gets the same object
    // back.
    EXPECT_FALSE(first->ActiveSelf());
    EXPECT_EQ(hit(), first);
    EXPECT_EQ(stage.canvas->canvas_world->ChildCount(), 1) << "only the object's label stays";
}

TEST(Words, OneBubbleForEachSpeaker) {
    Stage stage;
    const Ref<Object> seller = Object::Make("seller");
    stage.canvas->ShowTextTalk(seller, "Hello", 2.5f, 1);
    Application::Run(.8);
    stage.canvas->ShowTextTalk(seller, "Look here", 2.5f, 1, 2);
    // 1.6 seconds have passed, longer than the first bubble was to last. The second began at 0.8
    // and stays until 1.8, so the end of the first must not take it away.
    Application::Run(.8);
    const Ref<Object> bubble = stage.canvas->canvas_world->Find("talk_seller");
    ASSERT_TRUE(bubble);
    EXPECT_EQ(bubble->Find("Text")->Get<Text>()->text, "Look here");
    EXPECT_EQ(bubble->Find("Text")->Get<Text>()->colour, stage.canvas->object_level[2]);
    Application::Run(.4);
    EXPECT_FALSE(stage.canvas->canvas_world->Find("talk_seller"));
}

TEST(Words, WhatIsSaidAndNamedAtTheEdgeOfTheScreenIsReadable) {
    Stage stage;
    const Ref<Camera> camera = Camera::Main() ? Camera::Main() : Object::Make("camera")->Add<Camera>();
    const Rect view = camera->View();
    const Ref<Object> herald = Object::Make("herald");
    // Two opposite corners, half a unit inside. Centred on its speaker, so long a text would run
    // off the screen.
    for (const Vec2 edge : {view.Min() + Vec2{.5f, .5f}, view.Max() - Vec2{.5f, .5f}}) {
        herald->SetPosition(edge);
        stage.canvas->ShowTextTalk(herald, "It's finished! Win a run, then ask the herald.", 2.5f, 1);
        stage.canvas->ShowObjectInfo(edge + Vec2{0, 4}, "Twelve bosses, for one ticket?");
        Application::Run(.2);
        for (const char* plate : {"talk_herald/plate", "object_tap/plate"}) {
            const Rect words = stage.canvas->canvas_world->Find(plate)->Get<Place>()->ScreenArea();
            EXPECT_TRUE(words.x >= view.x - .1f && words.y >= view.y - .1f && words.Max().x <= view.Max().x + .1f &&
                        words.Max().y <= view.Max().y + .1f)
                << plate;
        }
    }
}

TEST(Words, WhatAHandSaysTakesThePlaceOfItsHerosWords) {
    Stage stage;
    const Ref<Object> hero = Object::Make("speaker"), hand = Object::Make("speakers_hand"), other = Object::Make("other");
    // Being a child of the hero is what ties the hand to him. The other speaker has no such tie
    // and keeps his bubble.
    hand->SetParent(hero);
    stage.canvas->ShowTextTalk(other, "Here!", 2.5f, 1);
    stage.canvas->ShowTextTalk(hero, "Not enough energy", 2.5f, 1, 0);
    stage.canvas->ShowTextTalk(hand, "Pistol", 2.5f, 1, 1);
    EXPECT_FALSE(stage.canvas->canvas_world->Find("talk_speaker"));
    EXPECT_TRUE(stage.canvas->canvas_world->Find("talk_speakers_hand"));
    EXPECT_TRUE(stage.canvas->canvas_world->Find("talk_other"));
}

TEST(Words, PickedUpThingsHaveLabelsByTheirKind) {
    Stage stage;
    const Ref<Object> hero = stage.hero->object();
    // The kind alone doesn't decide: material_skill_1 is a material but gets the label of a skill
    // book. An empty name means that no label is made.
    const std::tuple<emItemType, const char*, const char*> rows[] = {{emItemType::Seed, "plant_seed", "text_seed(Clone)"},
                                                                     {emItemType::Material, "material_iron", "text_material(Clone)"},
                                                                     {emItemType::Material, "material_skill_1", "text_skill_book(Clone)"},
                                                                     {emItemType::TokenTicket, "token_ticket_x", ""}};
    for (const auto& [kind, name, label] : rows) {
        const int before = stage.canvas->canvas_world->ChildCount();
        stage.canvas->ShowPickable(hero, kind, name, 1, {}, {}, 0, 2.25f, 1.5f);
        const int made = stage.canvas->canvas_world->ChildCount() - before;
        ASSERT_EQ(made, *label ? 1 : 0) << name;
        // New labels are added at the end, so the index of the new one is the number of children
        // before.
        EXPECT_EQ(made ? stage.canvas->canvas_world->Child(before)->name : "", label);
    }
}

TEST(Words, TheObjectsLabelHidesWhatWasToldBefore) {
    Stage stage;
    // Two texts fill the first two entries and leave the third picture hidden. "12" keeps size 24,
    // while the seven digits go down to 17 and are fitted.
    stage.canvas->ShowItemInfo({0, 1}, {"12", "1000000"}, 3);
    const UIItemInfo& panel = *stage.canvas->ui_item_info;
    EXPECT_TRUE(stage.canvas->anim->GetBool("show_item_info"));
    EXPECT_EQ(panel.text_list[0]->size, 24);
    EXPECT_EQ(panel.text_list[1]->size, 17);
    EXPECT_TRUE(panel.text_list[1]->best_fit);
    EXPECT_FALSE(panel.img_list[2]->object()->ActiveSelf());
    stage.canvas->ShowObjectInfo({4, 5}, "Chest", 3);
    EXPECT_FALSE(stage.canvas->anim->GetBool("show_item_info"));
    EXPECT_EQ(stage.canvas->object_tap->Position(), Vec2(4, 5));
    stage.canvas->HideObjectInfo();
    EXPECT_EQ(stage.canvas->object_tap->Find("Text")->Get<Text>()->text, "");
}

TEST(Words, AMessageIsReplacedAndEnds) {
    Stage stage;
    stage.canvas->ShowTempMessage("One", 1, false);
    stage.canvas->ShowTempMessage("Two", 1, false);
    const Ref<Object> message = stage.canvas->Find("temp_message");
    // The text sits in a child with the same name as the message itself.
    EXPECT_EQ(message->Find("temp_message")->Get<Text>()->text, "Two");
    Time::SetScale(0);
    // Time stands still, so the message has to count its second without the game's clock. After
    // the clock runs again, the object itself must be gone too.
    Application::Run(1.1);
    EXPECT_FALSE(stage.canvas->Find("temp_message")) << "also while the game is paused";
    Time::SetScale(1);
    Application::Run(1.1);
    EXPECT_FALSE(message);
}
