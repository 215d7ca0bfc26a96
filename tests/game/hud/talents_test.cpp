/*
 * Checks when a talent is due, what an offer holds and how it is taken with taps, keys, a pad or
 * by a host. The tests write the run's talents, places and factors and the level first, then Offer
 * opens the loading screen and hands back its bar. The bar's buff_index has five slots, in which
 * -1 marks an empty one, and focus_index is the slot looked at, or -1 before the first look. A
 * taken talent ends up in the run's buffs, which is where the tests look for it.
 */
#include <gtest/gtest.h>

#include "../pretend_players.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/buff_bar.h"
#include "game/multiplayer/game_info.h"
#include "game/run/game_process.h"
#include "stage.h"

TEST(Talents, ComeWhenTheyAreDue) {
    Stage stage;
    BattleData& run = BattleData::data();
    // Level, talents held, places, due. With 4 places the second talent comes at level 4 and not
    // at 3, but with 6 places it comes at 3 already. Nothing is due once the places are full, as
    // with 5 of 5 at level 11.
    const std::tuple<int, int, int, bool> rows[] = {{1, 0, 5, false}, {2, 0, 5, true}, {3, 1, 4, false}, {3, 1, 6, true}, {4, 1, 4, true},
                                                    {4, 2, 4, false}, {6, 2, 5, true}, {8, 3, 4, false}, {9, 3, 4, true}, {10, 4, 5, false},
                                                    {11, 4, 5, true}, {9, 4, 6, true}, {11, 5, 5, false}};
    for (const auto& [level, held, places, due] : rows) {
        // The number held is what counts here, so one talent repeated will do.
        run.buffs.assign(held, emBuff::MaxHp);
        run.buffCount = places;
        RGGameProcess::Inst()->this_index = level;
        EXPECT_EQ(UIBuffBar::NeedAddBuff(), due) << "level " << level << ", " << held << " of " << places;
    }
}

static Ref<UIBuffBar> Offer(int seed) {
    // The seed is set before the screen is made, and one step then lets the bar draw its cards.
    RGGameInfo::Inst()->sample_random_seed = seed;
    const Ref<Object> screen = Clone(ResourcesUtil::Load("canvas_loading"));
    screen->Get<Animator>()->SetBool("show", true);
    Application::Step();
    return screen->Find("buff_bar")->Get<UIBuffBar>();
}
TEST(Talents, NobodyIsOfferedWhatHeHas) {
    Stage stage;
    BattleData& run = BattleData::data();
    run.buffCount = 5, run.factors = {emBattleFactor::MoreChoice, emBattleFactor::LackHp};
    RGGameProcess::Inst()->this_index = 6;
    // The remainder by 4 deals them out: 1 goes to the chosen ones, 2 to the books, 3 to his own,
    // and multiples of 4 stay free.
    for (int talent = 1; talent < int(emBuff::Count); ++talent)  // chosen, read in books, his own; a few are left
        if (talent % 4) (talent % 4 == 1 ? run.buffs : talent % 4 == 2 ? run.buffsAddtion : run.buffsCharactor).push_back(emBuff(talent));
    // This leaves 1 and 5 as chosen. With 2 of 5 places taken a talent is due at level 6; with all
    // places full there would be no offer to look at.
    run.buffs.resize(2);
    for (int seed = 1; seed <= 20; ++seed)
        for (const int offered : Offer(seed)->buff_index) {
            // This holds for all five slots because MoreChoice fills the outer two, which are -1
            // otherwise.
            EXPECT_GT(offered, 0);
            EXPECT_FALSE(run.HasBuff(emBuff(offered))) << NameOf(emBuff(offered));
            EXPECT_NE(offered, int(emBuff::MaxHp)) << "this run's hearts stay weak";
        }
}

// Once more at the portal: it isn't meant for a talent.
static void PressOn() {
    // Three presses of 0.2 seconds and the wait after them make 1.2 seconds. Presses this early
    // must neither focus nor take a card.
    for (int press = 0; press < 3; ++press)
        Input::PressKey("j", true), Application::Run(.1), Input::PressKey("j", false), Application::Run(.1);
    Application::Run(.6);
}

TEST(Talents, EveryPlayerSeesTheSameOffer) {
    Stage stage;
    BattleData& run = BattleData::data();
    run.buffCount = 5, run.buffs = {emBuff::MaxHp};
    RGGameProcess::Inst()->this_index = 4;
    const std::vector<int> first = Offer(77)->buff_index;
    EXPECT_EQ(Offer(77)->buff_index, first);
    EXPECT_NE(Offer(78)->buff_index, first);
    EXPECT_EQ(first[0], -1);
    EXPECT_EQ(first[4], -1);
    for (int slot : {1, 2, 3}) EXPECT_TRUE(first[slot] > 0 && first[slot] != int(emBuff::MaxHp));

    run.factors = {emBattleFactor::MoreChoice};
    const std::vector<int> more = Offer(77)->buff_index;
    EXPECT_EQ(std::count(more.begin(), more.end(), -1), 0);
    run.factors.push_back(emBattleFactor::LessChoice);
    // More and less choice cancel out, which leaves the same three cards in the middle slots.
    EXPECT_EQ(Offer(77)->buff_index, first);
}

TEST(Talents, TheFirstTapLooksAndTheSecondTakes) {
    Stage stage;
    BattleData& run = BattleData::data();
    run.buffCount = 5, run.buffs.clear(), run.factors = {emBattleFactor::LessChoice};
    RGGameProcess::Inst()->this_index = 2;
    const Ref<UIBuffBar> bar = Offer(3);
    PressOn();
    EXPECT_EQ(bar->focus_index, -1);
    // Press and release each get a step of their own, so that the bar sees both.
    const auto tap = [](const char* button) {
        Input::PressPad(button, true);
        Application::Step();
        Input::PressPad(button, false);
        Application::Step();
    };
    tap("BtnA");
    EXPECT_EQ(bar->focus_index, 2);
    EXPECT_FALSE(bar->text_tip->text.empty());
    tap("BtnR"), tap("BtnL");
    EXPECT_EQ(bar->focus_index, 2) << "there is only one";
    EXPECT_TRUE(run.buffs.empty());
    // One tap is enough to take the focused card. The other must not add a second talent.
    tap("BtnA"), tap("BtnA");
    ASSERT_EQ(run.buffs.size(), 1u);
    EXPECT_EQ(int(run.buffs[0]), bar->buff_index[2]);
}

TEST(Talents, AGuestSeesWhatTheHostTakes) {
    Stage stage;
    BattleData& run = BattleData::data();
    run.buffCount = 5, run.buffs.clear(), run.factors.clear();
    RGGameProcess::Inst()->this_index = 2;
    PretendPlayers(2);
    const Ref<UIBuffBar> bar = Offer(3);
    EXPECT_FALSE(bar->can_click) << "it draws nothing by itself";
    // From here on the guest has cards to read, in slots 1 to 3, and can_click turns true.
    bar->HostOffers(std::array{-1, 5, 12, 3, -1});
    EXPECT_EQ(bar->Find("back/heading/label")->Get<Text>()->text, ScriptLocalization::Get("talents/hosts_heading"));
    bar->BtnClick(2), bar->BtnClick(2);
    EXPECT_TRUE(run.buffs.empty() && bar->can_click) << "It may read, and takes nothing";
    // The host names the talent and not the slot: slot 3 happens to hold talent 3. Its card grows
    // and the others shrink away.
    bar->HostHasChosen(bar->buff_index[3]);
    Application::Run(1);
    EXPECT_GT(bar->buff_grid->Child(3)->LocalScale().x, 1.2f);
    EXPECT_LT(bar->buff_grid->Child(2)->LocalScale().x, .1f);
    PretendPlayers(0);
}

TEST(Talents, EachHandReachesEachCard) {
    using Act = std::function<void(bool down)>;
    const auto key = [](const char* name) { return [=](bool down) { Input::PressKey(name, down); }; };
    const auto lean = [](float way) { return [=](bool down) { Input::TiltPad("Horizontal", down ? way : 0); }; };
    // The pad sends both names at once, and the bar must take that as a single choice.
    const auto pad_a = [](bool down) { Input::PressPad("BtnA", down), Input::PressPad("Submit", down); };
    const struct {
        const char* hand;
        Act left, right, take;
    } hands[] = {{"arrows", key("left"), key("right"), key("return")},
                 {"letters", key("a"), key("d"), key("space")},
                 {"the other keys", key("q"), key("e"), key("j")},
                 {"pad", lean(-1), lean(1), pad_a}};
    for (const auto& hand : hands)
        for (const int slot : {1, 2, 3}) {
            SCOPED_TRACE(std::string(hand.hand) + ", card " + std::to_string(slot));
            // A new stage for each card, so that no earlier choice or focus is left over.
            Stage stage;
            BattleData& run = BattleData::data();
            run.buffCount = 5, run.buffs.clear(), run.factors.clear();
            RGGameProcess::Inst()->this_index = 2;
            const Ref<UIBuffBar> bar = Offer(3);
            PressOn();
            const auto press = [](const Act& act) {
                for (const bool down : {true, false}) {
                    act(down);
                    Application::Step();
                }
            };
            press(slot == 1 ? hand.left : hand.right);
            EXPECT_EQ(bar->focus_index, 2) << "it begins in the middle";
            // From the middle one press reaches card 1 or 3. The second must stay there, since
            // slots 0 and 4 are empty.
            for (int tries = 0; tries < 2 && slot != 2; ++tries) press(slot == 1 ? hand.left : hand.right);
            EXPECT_EQ(bar->focus_index, slot);
            EXPECT_NEAR(bar->target->Position().x, bar->buff_grid->Child(slot)->Position().x, .1f);
            EXPECT_FALSE(bar->text_tip->text.empty());
            EXPECT_TRUE(run.buffs.empty()) << "looking takes nothing";
            press(hand.take);
            ASSERT_EQ(run.buffs.size(), 1u);
            EXPECT_EQ(int(run.buffs[0]), bar->buff_index[slot]);
        }
}
