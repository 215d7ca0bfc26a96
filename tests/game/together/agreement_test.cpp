// Two press at the same moment, on devices that hear of each other a little later: all of them end up with the same, and nobody has lost
// anything.
#include "game/hud/hud_canvas.h"
#include "game/objects/exploding_box.h"
#include "ledger.h"

namespace {

// --- In a device ---

// Held or lying about.
std::multiset<std::string> WeaponsHere() {
    std::multiset<std::string> names;
    for (const Ref<RGWeapon>& weapon : FindAllOfType<RGWeapon>(true)) names.insert(weapon->Name());
    return names;
}
// Kept on the device between two requests of the test. CountWeapons has to run after the things
// are put down and before anybody presses; while this is empty, LostWeapons has nothing to miss.
std::multiset<std::string> weapons_before;
void CountWeapons() { weapons_before = WeaponsHere(); }
// Empty if nothing is lost. Weapons that have been added do not count. A name is listed once for
// each time it was there before: with two of "a" before and one now, the loop meets "a" twice and
// gives "a a ".
std::string LostWeapons() {
    std::string lost;
    const std::multiset<std::string> now = WeaponsHere();
    for (const std::string& name : weapons_before)
        if (now.count(name) < weapons_before.count(name)) lost += name + " ";
    return lost;
}

// Collected anew at each call, by room and then by child. The tests pick boxes by their index
// here, so an index means the same box on two devices only while both lists are alike; a broken
// box moves up those behind it.
std::vector<Ref<RGBox>> Boxes() {
    std::vector<Ref<RGBox>> boxes;
    for (const Ref<RGRoomX>& room : MapManager::Instance()->all_room)
        for (const Ref<RGBox>& box : room->object()->GetAllInChildren<RGBox>()) boxes.push_back(box);
    return boxes;
}
int BoxCount() { return int(Boxes().size()); }

// Everything happens within one request, with no time for the company to run in between. That way
// the switches come before the answer to the press.
void PressAndSwitch(const std::string& path, int switches) {
    Use(path);
    for (int k = 0; k < switches; ++k) OwnPlayer()->SwitchWeapon();
}

// --- In the test ---

class Agreement : public InALevel {
protected:
    // Gives the messages time to arrive, then compares the whole ledger and after it the weapons.
    // The devices could agree on a loss, so agreement alone is not enough: the second check asks
    // that nothing is missing. It needs CountWeapons on all devices beforehand.
    void ExpectOneWorld() {
        company.Run(.5);
        Agreed([] { return Ledger(); });
        EXPECT_EQ(Agreed([] { return LostWeapons(); }), "");
    }
};

// The host's answer comes when the weapon that was in the guest's hand hangs on his back.
TEST_F(Agreement, WhoTakesAWeaponAndChangesWeaponsAtOnceDropsTheSameOneEverywhere) {
    Begin(2);
    for (int switches = 0; switches < 4; ++switches)
        for (Device* taker : {&guest(), &host()}) {
            SCOPED_TRACE(std::to_string(switches) + (taker == &host() ? " switches of the host's" : " switches of the guest's"));
            // The guest's weapons run from weapon_001 to weapon_004 and the host's from weapon_011
            // to weapon_014, so that no two of the eight rounds share a name. All rounds are
            // played in the same level, with what the heroes hold from the round before.
            const std::string name = std::string(taker == &host() ? "weapon_01" : "weapon_00") + std::to_string(switches + 1);
            Put(name, name);
            company.AskAll([] { CountWeapons(); });
            taker->Ask([](std::string name, int switches) { PressAndSwitch("/" + name, switches); }, name, switches);
            ExpectOneWorld();
        }
}

TEST_F(Agreement, TwoWhoPressAtAnyTwoThingsLoseNothing) {
    Begin(2);
    const std::string kinds[] = {"weapon_005", "weapon_023", "health_pot", "restore_pot", "chest01", "chest_boss", "m_mech_0"};
    int number = 0;
    for (const std::string& first : kinds)
        for (const std::string& second : kinds) {
            SCOPED_TRACE(first + " and " + second);
            // Two equal kinds mean that both press at one and the same thing; different kinds lie
            // there as two. The first pair gives only thing_1, the second thing_2 and thing_2_too.
            // The running number keeps the paths apart from what earlier pairs have left lying.
            // All 49 ordered pairs are tried, as it matters who is the host.
            const std::string one = "thing_" + std::to_string(++number), other = first == second ? one : one + "_too";
            Put(first, one);
            if (other != one) Put(second, other);
            company.AskAll([] { CountWeapons(); });
            guest().Ask([](std::string path) { PressAndSwitch(path, 1); }, "/" + one);
            host().Ask([](std::string path) { PressAndSwitch(path, 1); }, "/" + other);
            ExpectOneWorld();
        }
}

// As a weapon does that puts itself away, or a skill that refuses the change on one device and has just ended on the other.
TEST_F(Agreement, AHerosCopyHoldsWhatTheHeroHolds) {
    Begin(3);
    Put("weapon_005", "weapon_005");
    guest().Ask([] { Use("/weapon_005"); });
    company.Run(.5);
    const std::string before = Agreed([] { return WeaponsOf(2); });
    // Goes to the hand itself and not through the player, whose SwitchWeapon the other tests use.
    guest().Ask([] { OwnHero()->hand->SwitchWeapon(); });
    company.Run(.5);
    // If the switch had reached nobody, the devices would agree as well; only the difference from
    // before shows that it has arrived.
    EXPECT_NE(Agreed([] { return WeaponsOf(2); }), before);
}

// A weapon that takes no place stays when another is taken, so the next one in turn is dropped, and may just have been in his hand.
TEST_F(Agreement, WhatAHeroHeldBeforeHeTookAWeaponTurnsNoneAfterIt) {
    Begin(3);
    const std::string light = "weapon_058", taken[] = {"weapon_005", "weapon_001", "weapon_023"};
    for (Device* taker : {&host(), &guest()}) {
        SCOPED_TRACE(taker == &host() ? "the host's" : "a guest's");
        Put(light, light);
        for (const std::string& each : taken) Put(each, each);
        company.AskAll([] { CountWeapons(); });
        // These two are taken one after the other with time for the answers, so that he holds them
        // for certain. The next two requests follow without a pause, and their answers meet the
        // switches.
        for (const std::string& each : {taken[0], light}) taker->Ask([](std::string path) { Use(path); }, "/" + each), company.Run(.3);
        taker->Ask([](std::string path) { PressAndSwitch(path, 2); }, "/" + taken[1]);
        taker->Ask([](std::string path) { Use(path); }, "/" + taken[2]);
        ExpectOneWorld();
    }
}

// The pennant and the trump card go back when they have worked. To another device they may not be ready yet.
TEST_F(Agreement, AWeaponThatPutsItselfAwayDoesSoOnAllDevicesBeforeTheNextIsTaken) {
    Begin(3);
    Put("weapon_250", "pennant"), Put("weapon_005", "pistol"), Put("weapon_001", "other");
    for (const char* const each : {"/pistol", "/pennant"})
        guest().Ask([](std::string path) { Use(path); }, std::string(each)), company.Run(.3);
    company.AskAll([] { CountWeapons(); });
    // Makes the guest's weapon unready in the host's eyes only, while on his own device it can
    // still work.
    host().Ask([] { HeroOf(2)->hand->front_weapon->activate = false; });
    guest().Ask([] {
        // With a thing in reach the attack button would take it, so that is cleared first. Attack
        // and press at the next weapon are in one request, so nothing from the host comes between
        // them.
        OwnHero()->SetItemtf({});
        for (const bool pressed : {true, false}) OwnPlayer()->RoleAtk(pressed);
        Use("/other");
    });
    ExpectOneWorld();
}

void Eat() {
    for (const bool pressed : {true, false}) OwnPlayer()->WeaponSpecial(pressed, emSpecialBtnType::Special);
}
// Forgets the thing in reach, as the attack button serves for taking as well, and the shot would
// otherwise become a press at it.
void Fire(bool pressed) { OwnHero()->SetItemtf({}), OwnPlayer()->RoleAtk(pressed); }
// Stops the animation of whatever player 2 has in front, on the asked device alone, so that the
// clip does not reach its end there. The weapon has to be in his hand by then.
void CutShort() { HeroOf(2)->hand->front_weapon->anim->SetEnabled(false); }

// The clip of a meal, a drink or a last rocket ends on some devices only. What his own device has seen holds.
TEST_F(Agreement, WhatAHeroHasUsedUpIsGoneOnAllDevicesOrOnNone) {
    Begin(3);
    Put("weapon_005", "weapon_005");
    guest().Ask([] { Use("/weapon_005"); });
    const std::string herring = "weapon_138", flask = "weapon_070", launcher = "weapon_101";
    int number = 0;
    for (const std::string& kind : {herring, flask, launcher})
        for (Device* cut : {&host(), &guest()}) {
            SCOPED_TRACE(kind + (cut == &host() ? ", cut short at the host's" : ", cut short at his own"));
            const std::string name = kind + "_" + std::to_string(++number);
            Put(kind, name);
            guest().Ask([](std::string path) { Use(path); }, "/" + name);
            company.Run(.5);
            // Has to come after the weapon has been taken and before it is used, or the clip would
            // be stopped on another weapon or too late.
            cut->Ask([] { CutShort(); });
            if (kind == herring) guest().Ask([] { Eat(); });
            for (const bool pressed : {true, false})
                if (kind != herring) guest().Ask([](bool pressed) { Fire(pressed); }, pressed), company.Run(.3);
            company.Run(4);
            const std::string held = Agreed([] { return WeaponsOf(2); });
            // WeaponsOf puts a space after each name, and searching with it matches whole names
            // only.
            const bool as_before = held.find(name + " ") != held.npos;
            // Cut short at the host's, the clip still ends on his own device, and the weapon is
            // gone for all. Cut short at his own, it stays for all, even though the others have
            // seen it end.
            EXPECT_EQ(as_before, cut == &guest()) << held;
            Agreed([] { return Ledger(); });
        }
}

// He has pressed at the pistol before, and the host answers late.
TEST_F(Agreement, WhoUsesAWeaponUpBeforeHeHasTheNextDropsTheSameOneEverywhere) {
    Begin(3);
    Put("weapon_101", "launcher"), Put("weapon_005", "pistol");
    guest().Ask([] { Use("/launcher"); });
    company.Run(.3);
    // Puts the launcher out of his hand. The switch in PressAndSwitch then brings it back while
    // the host stands still, so that Fire spends the launcher before the pistol has come.
    guest().Ask([] { OwnPlayer()->SwitchWeapon(); });
    company.Run(.3);
    host().stalled = true;
    guest().Ask([] { PressAndSwitch("/pistol", 1); });
    for (const bool pressed : {true, false}) guest().Ask([](bool pressed) { Fire(pressed); }, pressed), company.Run(.4);
    host().stalled = false;
    company.Run(1);
    // The launcher is used up, and the weapon he held when he pressed has made room, so only the
    // pistol is left.
    EXPECT_EQ(Agreed([] { return WeaponsOf(2); }), "pistol ");
    Agreed([] { return Ledger(); });
}

TEST_F(Agreement, AFlaskIsDrunkOnceHoweverLateTheHostHears) {
    Begin(2);
    Put("weapon_070", "flask");
    // Takes energy away first, as a full hero could gain nothing and the drink would not show.
    guest().Ask([] { Use("/flask"), OwnHero()->role_attribute->RestoreEnergy(-150, false, false); });
    company.Run(.5);
    const auto energy = [] { return OwnHero()->role_attribute->energy(); };
    const int before = guest().Ask(energy);
    host().stalled = true;
    for (int presses = 0; presses < 3; ++presses)
        for (const bool pressed : {true, false}) guest().Ask([](bool pressed) { Fire(pressed); }, pressed), company.Run(.7);
    host().stalled = false;
    company.Run(1);
    // One drink gives 60. Three presses were made while the host stood still, and if more than one
    // counted, the gain would be larger.
    EXPECT_EQ(guest().Ask(energy), before + 60);
    Agreed([] { return Ledger(); });
}

TEST_F(Agreement, ACheeseIsEatenOnceHoweverLateTheHostHears) {
    Begin(2);
    Put("weapon_141", "cheese");
    guest().Ask([] { Use("/cheese"); });
    company.Run(.5);
    const auto armour = [] { return OwnHero()->role_attribute->max_armor; };
    const int before = guest().Ask(armour);
    host().stalled = true;
    // Each meal gets time to end on his own device before the next press, while the host hears of
    // none of them yet.
    for (int presses = 0; presses < 3; ++presses) guest().Ask([] { Eat(); }), company.Run(1.5);
    host().stalled = false;
    company.Run(1);
    EXPECT_EQ(guest().Ask(armour), before + 1);
    Agreed([] { return Ledger(); });
}

void StepTo(const std::string& thing, Vec2 from_it) { OwnHero()->SetPosition(FindObject(thing)->Position() + from_it); }

TEST_F(Agreement, WhoHasLeftWhenTheHostAnswersHasHisMountAndWishesNoMore) {
    Begin(2);
    const Vec2 near{0, -1}, far{0, -8};
    for (const std::string thing : {"/ostler", "/well"}) {
        SCOPED_TRACE(thing);
        Put(thing == "/well" ? "wishing_well" : "mount_seller", thing.substr(1));
        guest().Ask([](std::string thing, Vec2 by) { StepTo(thing, by), Coins() = 100; }, thing, near);
        company.Run(.3);
        host().stalled = true;
        // Twice, as with the furnace below: the first press shows the price, the second accepts
        // it.
        guest().Ask([](std::string thing) { Use(thing), Use(thing); }, thing);
        company.Run(.3);
        guest().Ask([](std::string thing, Vec2 by) { StepTo(thing, by); }, thing, far);
        company.Run(.3);
        // To the ostler he comes back before the answer, from the well he stays away. So the
        // answer finds one hero in reach again and the other one gone.
        if (thing == "/ostler") guest().Ask([](std::string thing, Vec2 by) { StepTo(thing, by); }, thing, near);
        company.Run(.3);
        host().stalled = false;
        company.Run(1);
        // Having left does not undo the purchase: the price is paid in both cases.
        EXPECT_LT(guest().Ask([] { return Coins(); }), 100);
        // The mount must be gone from the ostler on all devices. At the well it is enough that the
        // late answer does not put the guest back in reach of it.
        if (thing == "/ostler")
            EXPECT_EQ(Agreed([] { return FindObject("/ostler/item")->ChildCount(); }), 0);
        else
            EXPECT_FALSE(guest().Ask([] { return OwnHero()->in_item(); }));
        company.AskAll([](std::string thing) { Destroy(FindObject(thing)); }, thing);
    }
}

// Two are in the level and use it while the third still loads.
TEST_F(Agreement, WhoComesLaterIntoTheLevelFindsWhatTheOthersHaveDone) {
    company.Meet(3, "--until 17");
    ASSERT_TRUE(company.AllReach("Loading"));
    Device& late = company[2];
    ASSERT_TRUE(company.Until([&] { return late.Scene() == "Scene_Game"; }));
    // Stopped as soon as its scene has the level's name. The last checks ask whether it still gets
    // a hero of its own and the same ledger.
    late.stalled = true;
    ASSERT_TRUE(company.Until([&] { return guest().Ask([] { return OwnHero() && OwnHero()->awake; }); }));
    company.TakeOver();
    guest().Ask([] { OwnPlayer()->SwitchWeapon(); });
    host().Ask([] { Boxes()[3]->Hit(99, OwnHero()->object(), 0); });
    company.Run(.5);
    // The index is counted after the host's box has had time to go, so it refers to the shortened
    // list.
    guest().Ask([] { Boxes()[5]->Hit(99, OwnHero()->object(), 0); });
    company.Run(1);
    late.stalled = false;
    // TakeOver came while this device stood still, so its script is switched off once more here.
    late.Script(false);
    company.Run(4);
    EXPECT_TRUE(late.Ask([] { return bool(OwnHero()); }));
    Agreed([] { return Ledger(); });
}

// The first press shows the price.
void Feed() { Use("/furnace"), Use("/furnace"); }

TEST_F(Agreement, OfTwoWhoFeedOneFurnaceTheSecondKeepsHisWeaponAndHisCoins) {
    Begin(2);
    Put("furnace", "furnace");
    company.AskAll([] { Coins() = 100; });
    guest().Ask([] { Feed(); });
    host().Ask([] { Feed(); });
    company.Run(3);
    Agreed([] { return Ledger(); });
    const auto has_his_weapon = [] { return WeaponsOf(NetControllerManager::Inst()->localNetId) != ""; };
    const bool hosts = host().Ask(has_his_weapon), guests = guest().Ask(has_his_weapon);
    // Who is first is left open; exactly one of them must have lost his weapon. The checks below
    // tie the coins to it: whoever kept the weapon has all 100, and the other has paid.
    EXPECT_NE(hosts, guests);
    EXPECT_EQ(host().Ask([] { return Coins(); }) == 100, hosts);
    EXPECT_EQ(guest().Ask([] { return Coins(); }) == 100, guests);
}

TEST_F(Agreement, AThingHasOneNumberThoughADeviceAsksForItBeforeItHasStarted) {
    Begin(2);
    // Each device makes its own copy under the same name. Only the host asks for the number at
    // once, in the same request, before the object has had a frame to start; the guest leaves it
    // to the normal course.
    const auto put = [](bool asks) {
        const Ref<Object> weapon = Clone(ResourcesUtil::Load("weapon_005"), OwnHero()->Position() + Vec2{0, 4});
        weapon->name = "early";
        if (asks) RGGetPath::GetNetId(weapon);
    };
    host().Ask(put, true);
    guest().Ask(put, false);
    company.Run(.3);
    Agreed([] { return IdOf("/early"); });
}

// It hides his weapons before they have started.
TEST_F(Agreement, WhoComesOnAMechLeavesAWeaponAndTakesItBack) {
    Begin(2);
    const auto use = [&](const std::string& path) { guest().Ask([](std::string path) { Use(path); }, path), company.Run(.5); };
    for (const std::string thing : {"weapon_010", "m_mech_1"}) Put(thing, thing), use("/" + thing);
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    company.TakeOver();
    company.Run(2);
    EXPECT_TRUE(Agreed([] { return bool(HeroOf(2)->mount); }));
    Put("weapon_005", "weapon_005");
    // Taking weapon_005 drops weapon_010, which then lies under /temp_objects_parent. Taking that
    // back drops weapon_005 in turn, so he ends with weapon_010 and the weapon he began with.
    use("/weapon_005"), use("/temp_objects_parent/weapon_010");
    EXPECT_EQ(Agreed([] { return WeaponsOf(2); }), "weapon_010 weapon_init_ranger ");
}

// A mech has hidden the egg until he lands. A device that stands still hears of that and of the meal in one frame.
TEST_F(Agreement, WhoLandsFromAMechAndEatsHasEatenOnAllDevices) {
    Begin(3);
    // The second round goes on from the level the first one has reached, with a new egg and a new
    // mech.
    for (Device* late : {&host(), &company[2]}) {
        SCOPED_TRACE(late == &host() ? "the host is late" : "a friend is late");
        // The egg comes first: he has to hold it already when he mounts, for the mech to hide it.
        for (const std::string thing : {"weapon_143", "m_mech_0"}) {
            Put(thing, thing);
            guest().Ask([](std::string path) { Use(path); }, "/" + thing);
            company.Run(.5);
        }
        LeaveLevel();
        ASSERT_TRUE(company.AllReach("Loading"));
        ChooseTalent();
        company.TakeOver();
        company.Run(2);
        late->stalled = true;
        guest().Ask([] {
            // On a mech the skill button makes him land, and that brings the egg back into his
            // hand.
            for (const bool pressed : {true, false}) OwnPlayer()->RoleSkill(pressed);
        });
        company.Run(.5);
        guest().Ask([] { Eat(); });
        company.Run(3);
        late->stalled = false;
        company.Run(1);
        EXPECT_EQ(Agreed([] { return WeaponsOf(2); }).find("weapon_143"), std::string::npos);
    }
}

// A painted egg holds a weapon. One device hears in the same frame that it is eaten, and that the next weapon takes the new one's place.
TEST_F(Agreement, AWeaponThatIsDroppedAsSoonAsItWasMadeHasOneNumber) {
    Begin(3);
    Put("weapon_143", "egg"), Put("weapon_005", "pistol");
    guest().Ask([] { Use("/egg"); });
    company.Run(.5);
    guest().Ask([] { Eat(); });
    // Stopped only after the meal has been asked for. The three seconds let the egg be eaten and
    // its weapon appear on the others, and the pistol is taken before this device goes on.
    company[2].stalled = true;
    company.Run(3);
    guest().Ask([] { Use("/pistol"); });
    company.Run(.5);
    company[2].stalled = false;
    company.Run(1);
    // The device that was late must number the egg's weapon as the others did, though there it is
    // made and dropped at once.
    Agreed([] { return Ledger(); });
}

std::string LabelShown() { return UICanvas::GetInstance()->object_tap->Find("Text")->Get<Text>()->text; }

// The host hears one of them. The other is told nothing, and the thing is gone.
TEST_F(Agreement, OfTwoWhoPressAtOneThingNeitherKeepsItsName) {
    Begin(2);
    company.AskAll([] {  // or the potion would refuse
        for (const int player : {1, 2}) HeroOf(player)->role_attribute->hp = 1;
    });
    for (const std::string kind : {"health_pot", "weapon_005", "chest01"}) {
        SCOPED_TRACE(kind);
        Put(kind, kind);
        company.AskAll([](std::string kind) { OwnHero()->SetPosition(FindObject("/" + kind)->Position()); }, kind);
        company.Run(.3);
        // Makes sure that the name was shown on both devices; otherwise the empty label after the
        // press would prove nothing.
        EXPECT_NE(Agreed([] { return LabelShown(); }), "");
        company.AskAll([] {
            for (const bool pressed : {true, false}) OwnPlayer()->RoleAtk(pressed);
        });
        company.Run(.3);
        EXPECT_EQ(Agreed([] { return LabelShown(); }), "");
        company.AskAll([] { OwnHero()->SetPosition(MapManager::Instance()->centerPoint); });
        company.Run(.3);
    }
}

TEST_F(Agreement, ABoxThatOneDeviceBreaksIsBrokenOnAll) {
    Begin(3);
    const int before = Agreed([] { return BoxCount(); });
    // Fatal, since the indexes 3 and 7 below would reach past the end of a short list.
    ASSERT_GT(before, 10);
    const auto breaks = [](int number) { Boxes()[number]->Hit(99, OwnHero()->object(), 0); };
    guest().Ask(breaks, 3);
    host().Ask(breaks, 7);
    ExpectOneWorld();
    EXPECT_EQ(Agreed([] { return BoxCount(); }), before - 2);

    // What a weapon makes is each device's own: nothing waits for it elsewhere, and nothing breaks in its place.
    guest().Ask([] { Clone(ResourcesUtil::Load("wax_lump"), OwnHero()->Position() + Vec2{0, 3})->name = "lump"; });
    company.Run(.1);
    guest().Ask([] { FindObject("/lump")->Get<RGBox>()->Hit(99, OwnHero()->object(), 0); });
    company.Run(.5);
    // Nothing may be left waiting for a path that exists on the guest's device alone.
    EXPECT_EQ(Agreed([] { return int(RGGetPath::Waiting()); }), 0);
    // The lump does not hang below a room, so it is not among the counted boxes, and its end must
    // not cost one of them.
    EXPECT_EQ(Agreed([] { return BoxCount(); }), before - 2);
}

TEST_F(Agreement, AWolfStaysOneForAllUntilHisOwnDeviceEndsIt) {
    company.Host(2, "--until 17");
    company.Join("--until 17 --hero werewolf");
    ASSERT_TRUE(company.AllReach("Scene_Game"));
    company.TakeOver();
    company.Run(2);
    guest().Ask([] {
        for (const bool pressed : {true, false}) OwnPlayer()->RoleSkill(pressed);
    });
    company.Run(5);
    guest().Ask([] { OwnHero()->Dizzy(2.f); });  // his time stands still
    company.Run(1.5);
    // About 6.5 seconds after the press he must still be a wolf for all. A copy that counted by
    // its own clock would be ahead by the time he was dizzy and could end too soon.
    EXPECT_TRUE(Agreed([] { return HeroOf(2)->SkillRuns(); }));
    company.Run(4);
    // Four seconds more are enough for the skill to end on his own device and for the others to
    // follow.
    EXPECT_FALSE(Agreed([] { return HeroOf(2)->SkillRuns(); }));
}

TEST_F(Agreement, WhoeverWasUnhurtIsSoForAllWhenATalentBringsHealth) {
    Begin(2);
    company.AskAll([] { BattleData::data().LearnBuffAddition(emBuff::MaxHp, true); });
    company.Run(.5);
    // Compares what is missing and not the health itself, as the talent raises the maximum. If
    // only the maximum rose on some device, a hero who was unhurt would look wounded there.
    const auto hurt = [](int player) {
        const RoleAttributePlayer& made_of = *HeroOf(player)->role_attribute;
        return made_of.max_hp - made_of.hp;
    };
    for (const int player : {1, 2}) EXPECT_EQ(Agreed(hurt, player), 0);
}

}  // namespace
