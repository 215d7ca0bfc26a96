// The host decides, and believes a guest only about that guest.
#include "game/bullets/bullet.h"
#include "game/bullets/bullet_factory.h"
#include "game/companions/mount_controller.h"
#include "game/companions/pet_controller.h"
#include "game/dungeon/aisle.h"
#include "game/dungeon/chests.h"
#include "game/enemies/enemy_controller.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/map.h"
#include "game/weapons/weapon_item_base.h"
#include "in_a_level.h"

namespace {

using Authority = InALevel;

// Each test gathers a few devices, lets one of them send a message or press something, runs the
// company for a while and then compares what the devices hold. Code given to Ask runs inside a
// device, so it captures nothing: values go in as arguments and come back as results. The run in
// between carries the messages, and a check made before it would read the old state. Several tests
// first show that something does happen, so that its later absence means something.
int heard = 0;  // in a device: what a handler of the test's has counted

TEST_F(Authority, AGuestSpeaksOnlyForItself) {
    Begin(3);
    const std::string third = Agreed([] { return WeaponsOf(3); });
    Put("weapon_001", "weapon_001");
    // The message names player 3 but comes from player 2's device, so the weapon has to end up
    // with hero 2.
    guest().Ask([] { NetworkClient::Send(MsgItemTrigger, ToWire(ItemTriggerMessage{IdOf("/weapon_001"), 3})); });
    company.Run(.5);
    EXPECT_TRUE(Agreed([] { return HeroOf(2)->HasWeapon("weapon_001"); }));

    Put("weapon_002", "weapon_002");
    guest().Ask([] { NetworkClient::Send(MsgItemFusion, ToWire(ItemTriggerMessage{IdOf("/weapon_002"), 3})); });
    company.Run(.5);
    EXPECT_TRUE(Agreed([] { return HeroOf(2)->HasWeapon("weapon_002"); }));
    // Compared with what he held before both messages, so neither the trigger nor the fusion has
    // given him anything or taken it away.
    EXPECT_EQ(Agreed([] { return WeaponsOf(3); }), third);

    guest().Ask([] {
        // The handler writes to the device's own copy of the counter, which is why the test
        // fetches it with another Ask.
        NetworkClient::RegisterHandler(MsgRandomSeed, HandlerOf<RandomSeedMessage>([](const auto& seed, int) { heard = seed.netId; }));
        NetworkClient::Send(MsgRandomReady, ToWire(SeedRequireMessage{RGGetPath::GetNetId(FirstFight()->object()), 3}));
    });
    company.Run(.5);
    // The request said 3, and the answer carries the asker's own number. A 0 would mean that no
    // answer came at all.
    EXPECT_EQ(guest().Ask([] { return heard; }), 2);

    guest().Ask([] {
        constexpr int set_hero_hp = 8;
        for (const int player : {1, 2, 3}) NetworkClient::Send(msg_command, ToWire(set_hero_hp, player, 1));
    });
    company.Run(.5);
    // All three heroes were named with one hit point, but only the sender's own may be set to it.
    EXPECT_EQ(host().Ask([] { return HeroOf(2)->role_attribute->hp; }), 1);
    // The smaller of the two is compared, so the check fails if either of the others was brought
    // down to 1.
    EXPECT_GT(Agreed([] { return std::min(HeroOf(1)->role_attribute->hp, HeroOf(3)->role_attribute->hp); }), 1);
}

TEST_F(Authority, AGuestNeitherEndsTheLevelNorNamesAnyScene) {
    Begin(2);
    guest().Ask([] {
        NetworkClient::Send(MsgNextLevel, {});
        for (const char* scene : {"Title", "Multi_Room", "Scene_Tutorial", ""})
            NetworkClient::Send(MsgReadyNextScene, ToWire(StringMessage{scene}));
    });
    company.Run(2);
    // Scene and level are joined into one text, so a change of either shows: level 2 would read
    // "Scene_Game2".
    EXPECT_EQ(Agreed([] { return Scene::Name() + std::to_string(Level()); }), "Scene_Game1");
    EXPECT_TRUE(host().Ask([] { return NetControllerManager::Inst()->readyClient.empty() && RGGameInfo::Inst()->isSetUp(); }));
}

TEST_F(Authority, APositionIsDroppedOnlyForANewerOneOfTheSamePlayer) {
    Begin(3);
    // Writes a position by hand as the host would send it: whose it is, its running number, and
    // the place.
    const auto say = [](int player, int number, float x) {
        constexpr int player_position = 6;
        NetworkServer::SendToClient(1, msg_client_call, ToWire(player_position, player, number, Vec2(x, 0)));
    };
    host().Ask(say, 1, 2'000'000, 1.f);
    // This number is lower than the one just sent for player 1. With one count for all players it
    // would be dropped as old.
    host().Ask(say, 3, 1'000'000, 2.f);
    // One less than player 1's last number, so it is late and its x of 3 must not replace the 1.
    host().Ask(say, 1, 1'999'999, 3.f);
    company.Run(.5);
    const auto heard = [](int player) { return NetControllerManager::Inst()->id2Controllers.at(player)->syncPosition.x; };
    EXPECT_EQ(guest().Ask(heard, 1), 1);
    EXPECT_EQ(guest().Ask(heard, 3), 2);
}

TEST_F(Authority, TwoAtOneDoorStartTheRoomOnceAndASlowGuestHearsTheSecond) {
    Begin(3);
    // The offset marks whose call a hero has followed: the host calls from 4 left of the middle,
    // the guest from 4 right of it.
    const auto enter = [](float aside) {
        const Vec2 door = MiddleOf(FirstFight()) + Vec2{aside, 0};
        RGGameInfo::Inst()->SendRoomStartMessage(RGGetPath::GetNetId(FirstFight()->object()), door.x, door.y);
    };
    // While this is off the third device doesn't take up the host's call, and its room stays at 0
    // below.
    company[2].Ask([] { OwnPlayer()->set_controller = false; });
    host().Ask(enter, -4.f);
    company.Run(.1);
    EXPECT_EQ(company[2].Ask([] { return FirstFight()->process; }), 0);
    company[2].Ask([] { OwnPlayer()->set_controller = true; });
    guest().Ask(enter, 4.f);
    company.Run(.15);
    EXPECT_EQ(Agreed([] { return FirstFight()->process; }), 1);
    const auto aside = [] { return OwnHero()->Position().x - MiddleOf(FirstFight()).x; };
    EXPECT_LT(host().Ask(aside), 0);
    // He called from the right himself, but the host's call had already brought him to the left,
    // and a second call for the same room moves nobody who is in it.
    EXPECT_LT(guest().Ask(aside), 0);
    // He missed the first call, so the guest's is the one that brings him in, on the right.
    EXPECT_GT(company[2].Ask(aside), 0);
}

TEST_F(Authority, TheMapShowsTheRoomToWhichAFriendsFightHasCalled) {
    Begin(2);
    guest().Ask([] {
        const Vec2 inside = MiddleOf(FirstFight());
        RGGameInfo::Inst()->SendRoomStartMessage(RGGetPath::GetNetId(FirstFight()->object()), inside.x, inside.y);
    });
    company.Run(.3);
    EXPECT_TRUE(Agreed([] {
        const UIMap& map = *UICanvas::Inst()->ui_map;
        const Ref<MapManagerLevel> level = MapManagerLevel::Instance();
        // The cell's name is made of both coordinates without a gap: column 2, row 3 gives
        // "room/room23".
        const Ref<Object> cell = map.Find("room/room" + std::to_string(level->this_room_x) + std::to_string(level->this_room_y));
        return cell->ActiveSelf() && cell->Get<Image>()->colour == map.color_0;
    }));
}

// Places the hero by his feet, the same point by which LeftOutside judges who is in the room.
void Stand(Vec2 floor) { PutFeet(OwnHero()->object(), floor); }

// The first battle room that has a door on that side, which nobody has entered.
Ref<RGRoomX> AnewBehind(int side) {
    Ref<RGRoomX> found;
    // The loop goes on after a room is found, because fights still on in later rooms have to be
    // ended too.
    for (const Ref<RGRoomX>& room : MapManager::Instance()->all_room) {
        if (room->FightIsOn()) room->process = RoomState::passed;
        if (!found && room->room_type == RoomKind::battle && room->entrance[side]) found = room;
    }
    // A level may have no battle room with a door on that side. The null goes back to the caller,
    // who skips the side.
    if (!found) return found;
    // The same room may have been fought in for an earlier side or rider, so it is made new and
    // its doors are opened again.
    found->process = RoomState::not_entered;
    found->OpenDoor();
    return found;
}

// Who of the heroes and their companions isn't in the room that is fought in.
std::string LeftOutside() {
    const Ref<RGRoomX> room = MapManagerLevel::Instance()->the_room;
    // Without a fight the text isn't empty, so an empty answer means both that a fight is on and
    // that everybody is in it.
    std::string outside = room->FightIsOn() ? "" : "no fight";
    for (const Ref<RoleAttribute>& one : FindAllOfType<RoleAttribute>()) {
        const Vec2 off = FeetOf(one->object()) - room->Middle();
        // Half the size is taken as a float: a room 17 wide reaches 8.5 from its middle, where
        // whole numbers would give 8.
        const bool inside = std::abs(off.x) < float(room->room_width) / 2 && std::abs(off.y) < float(room->room_height) / 2;
        // Foes have a RoleAttribute as well, so only those with a hero's or a companion's
        // controller are counted.
        if (!inside && (one->Get<RGController>() || one->Get<RGPetController>())) outside += one->Name() + " ";
    }
    return outside;
}

TEST_F(Authority, WhoeverEntersAFightTakesAllWithHimOnEveryDevice) {
    Begin(2);
    company.AskAll([] {
        // The heroes go through up to twelve fights here, and one who fell would spoil the later
        // ones.
        OwnHero()->can_hurt = false;
        for (const int player : {1, 2})
            Clone(ResourcesUtil::Load("summon_wolf_0"))->Get<RGPetController>()->SetMaster(HeroOf(player)->object());
    });
    int entered = 0;
    // Round 0 has nobody mounted, then hero 1 gets a mount, then hero 2. Nothing here takes hero 1
    // down again.
    for (const int rider : {0, 1, 2}) {
        if (rider)
            company.AskAll([](int rider) { Clone(ResourcesUtil::Load("mmoth"))->Get<RGMountController>()->Mount(HeroOf(rider)); }, rider);
        for (int side = 0; side < 4; ++side) {
            SCOPED_TRACE("side " + std::to_string(side) + ", rider " + std::to_string(rider));
            // Every device moves its hero back to the centre and renews the room before anyone
            // enters. Otherwise the last fight would still be on and the heroes already inside.
            if (!Agreed([](int side) { return Stand(MapManager::Instance()->centerPoint), bool(AnewBehind(side)); }, side)) continue;
            company.Run(.3);
            // Host and guest take turns: side 0 is entered by the host in round 0 and by the guest
            // in round 1, so both get to lead through the same side.
            company[(side + rider) % 2].Ask(
                [](int side) {
                    const Ref<RGRoomX> room = AnewBehind(side);
                    // The order has to be that of entrance and steps4, since one index is used for
                    // all three.
                    const Ref<RGDoor> doors[] = {room->door_e, room->door_s, room->door_w, room->door_n};
                    Stand(doors[side]->Position() - steps4[side]);
                },
                side);
            company.Run(.4);
            EXPECT_EQ(Agreed([] { return LeftOutside(); }), "");
            ++entered;
        }
    }
    // Skipped sides count for nothing. Of the 3 rounds of 4 sides at least 7 must be played, so
    // doors on two sides only, which give 6, are too few.
    EXPECT_GT(entered, 6);
}

// Chests that begin a fight, and a door, at one moment.
TEST_F(Authority, ABatteryAndADoorBeginOneFightAtATime) {
    Begin(2);
    company.AskAll([] {
        // Every device gets its own copy far from the level, and adding it to all_room lets it be
        // found among the rooms that may have a fight.
        const Ref<Object> room = Clone(ResourcesUtil::Load("room_battery"), Vec2(300, 0));
        room->name = "batteries";
        MapManager::Instance()->all_room.push_back(room->Get<RGRoomX>());
        OwnHero()->can_hurt = false;
    });
    company.Run(.5);
    // Names each room with a fight on, followed by a space, so two fights at once make a longer
    // text than the one expected.
    const auto fights = [] {
        std::string names;
        for (const Ref<RGRoomX>& room : MapManager::Instance()->all_room) names += room->FightIsOn() ? room->Name() + " " : "";
        return names;
    };
    const auto enter = [] {
        const Vec2 inside = MiddleOf(FirstFight());
        RGGameInfo::Inst()->SendRoomStartMessage(RGGetPath::GetNetId(FirstFight()->object()), inside.x, inside.y);
    };
    const std::string fight = Agreed([] { return FirstFight()->Name() + " "; });
    host().Ask(enter);
    guest().Ask([] { Use("/batteries/enemy_group/chests/left"); });
    company.Run(.5);
    EXPECT_EQ(Agreed(fights), fight);
    // The guest's press came to nothing while the other fight was on, and the chest must still be
    // there to be pressed again.
    EXPECT_TRUE(Agreed([] { return FindObject("/batteries/enemy_group/chests/left")->Get<Collider>()->Enabled(); })) << "it is lost";
    // Ends the first fight on every device, or the second half would begin with one already on.
    company.AskAll([] { FirstFight()->process = RoomState::not_entered; });

    // Now the roles are changed: the host is at the chest and the guest at the door, and it's the
    // chest's fight that has to win.
    host().Ask([] { Use("/batteries/enemy_group/chests/left"); });
    guest().Ask(enter);
    company.Run(.5);
    EXPECT_EQ(Agreed(fights), "batteries ");
}

TEST_F(Authority, ABigChestWantsAsManyOnItsPlatesAsThereAreHeroesButTwoAtMost) {
    Begin(3);
    Put("chest_big", "chest");
    const auto step_on = [](int button) {
        OwnHero()->SetPosition(FindObject("/chest")->GetAllInChildren<RGChestBigButton>()[button]->Position());
    };
    // A chest that has opened can't be pressed any more, so its collider being off is taken as the
    // sign.
    const auto open = [] { return !FindObject("/chest")->Get<Collider>()->Enabled(); };
    host().Ask(step_on, 0);
    company.Run(.5);
    EXPECT_FALSE(Agreed(open));
    guest().Ask(step_on, 1);
    company.Run(.5);
    // Three heroes are in the level, but two on the plates are enough.
    EXPECT_TRUE(Agreed(open));

    // The old chest goes at once, so that the path finds the new one, and the heroes leave the
    // place where its plates will be.
    company.AskAll([] { DestroyNow(FindObject("/chest")), OwnHero()->SetPosition(MapManager::Instance()->centerPoint); });
    company.Run(.5);
    Put("chest_big", "chest");
    host().Ask(step_on, 0);
    guest().Ask([] { Fall(); });
    company.Run(.5);
    // With the guest on the floor, the host and the third are still two who could stand there, so
    // one plate isn't enough yet.
    EXPECT_FALSE(Agreed(open));
    company[2].Quit();
    company.Run(.5);
    EXPECT_TRUE(Agreed(open)) << "nobody else can stand on the other plate";
}

// What bosses send may lie there for seconds.
TEST_F(Authority, AWonFightIsOverOnEveryDevice) {
    Begin(2);
    host().Ask([] {
        const Vec2 inside = MiddleOf(FirstFight());
        RGGameInfo::Inst()->SendRoomStartMessage(RGGetPath::GetNetId(FirstFight()->object()), inside.x, inside.y);
    });
    // Leaves time for the foes to appear, since one of them is needed as the sender of the leaf.
    company.Run(1.5);
    company.AskAll([] {
        const Template leaf = ResourcesUtil::Load("boss_lingering_leaf");
        const Ref<Object> foe = FirstFight()->GetInChildren<RGEController>()->object();
        BulletFactory::TakeBullet(BulletInfo().SetUp(leaf, foe, 1, MiddleOf(FirstFight()) + Vec2{0, 3}, 0, 0), DamageInfo().SetDamage(4));
    });
    company.Run(.5);
    const auto lie = [] {
        return int(
            std::ranges::count_if(FindAllOfType<RGBullet>(), [](const auto& shot) { return shot->Name().starts_with("boss_lingering"); }));
    };
    // The leaf still lies there after half a second, so that it is gone later is due to the won
    // fight and not to its own end.
    EXPECT_EQ(Agreed(lie), 1);
    // Only the host clears the room. The guest has to hear of it and sweep away his own leaf.
    host().Ask([] { FirstFight()->ForceClearRoom(); });
    company.Run(1);
    EXPECT_EQ(Agreed(lie), 0);
}

TEST_F(Authority, TwoWhoPressAtOneThingGetOneResult) {
    Begin(3);
    const auto all_press = [&](const std::string& path) {
        // All devices press before the company runs, so none has heard of another's press when it
        // makes its own.
        company.AskAll([](std::string path) { Use(path); }, path);
        company.Run(1);
    };
    Put("chest_boss", "chest");
    all_press("/chest");
    EXPECT_EQ(Agreed([] { return FindObject("/chest/box05/item")->ChildCount(); }), 1);

    const std::string found = Agreed([] { return FindObject("/chest/box05/item")->Child(0)->name; });
    all_press("/chest/box05/item/" + found);
    const auto holders = [](std::string weapon) {
        std::string players;
        for (const int player : {1, 2, 3})
            if (HeroOf(player)->HasWeapon(weapon)) players += std::to_string(player);
        return players;
    };
    // The text holds one digit for each hero who has the weapon: "2" is one holder, "13" would be
    // two.
    EXPECT_EQ(Agreed(holders, found).size(), 1u);

    Put("transfer_gate", "gate");
    all_press("/gate");
    ASSERT_TRUE(company.AllReach("Loading"));
    // Three presses at the gate lead one level on, from 1 to 2, and not one for each press.
    EXPECT_EQ(Agreed([] { return Level(); }), 2);
}

// Before the host is asked, and again if the buyer has another weapon in hand by the time it answers.
TEST_F(Authority, WhoHasNothingThatFitsUsesNothingUp) {
    Begin(2);
    const auto hold = [](int rarity) { HeroOf(2)->hand->front_weapon->item_level = rarity; };
    const auto press = [](std::string path) { Use(path); };
    for (const std::string seller : {"giver_of_equipment", "smith"}) {
        SCOPED_TRACE(seller);
        Put(seller, seller);
        guest().Ask([] { Coins() = 1000; });
        // He starts with 1000 coins for each seller, so anything less means that he has paid.
        const auto paid = [&] { return guest().Ask([] { return Coins(); }) < 1000; };
        guest().Ask(press, "/" + seller);  // the price
        // Rarity 5 is what neither seller takes here and 1 what both take. It is set on all
        // devices, so they agree on what he holds.
        company.AskAll(hold, 5);
        guest().Ask(press, "/" + seller);
        company.Run(.5);
        EXPECT_FALSE(paid());
        company.AskAll(hold, 1);
        guest().Ask(press, "/" + seller);
        // The press went out with a fitting weapon in hand, and the change comes before the
        // company runs, so the answer finds one that doesn't fit.
        company.AskAll(hold, 5);
        company.Run(.5);
        EXPECT_FALSE(paid());
        company.AskAll(hold, 1);
        // The guest pays from his own purse, so an empty one at the host mustn't stop him.
        host().Ask([] { Coins() = 0; });
        guest().Ask(press, "/" + seller);
        company.Run(2.5);
        EXPECT_TRUE(paid());
        EXPECT_NE(Agreed([] {
                      const Ref<WeaponItemBase> made = FindOfType<WeaponItemBase>();
                      const std::string name = made ? made->Name() : "";
                      // The made weapon is removed on each device, or the next seller's round
                      // would find this one and take it for its own.
                      if (made) Destroy(made->object());
                      return name;
                  }),
                  "");
    }
}

TEST_F(Authority, ARewardThatOnlyOneDeviceSawTouchedOpensOnAll) {
    Begin(2);
    Put("chest_room_reward", "reward");
    // The touch is called by hand on one device alone, so the host can know of it only through the
    // guest.
    guest().Ask([] { FindObject("/reward")->Get<Behaviour>()->TriggerEnter(OwnHero()->Get<Collider>()); });
    company.Run(.5);
    EXPECT_FALSE(Agreed([] { return FindObject("/reward")->Get<Collider>()->Enabled(); }));
}

// One aims before each shot, the other's trigger stays down.
TEST_F(Authority, FoesOfAHostWhoIsntHeardHoldTheirFire) {
    Begin(2);
    const auto lost = [] { return 999 - OwnHero()->role_attribute->hp; };
    for (const std::string kind : {"enemy_bookworm", "enemy_pinwheel"}) {
        SCOPED_TRACE(kind);
        host().Ask([] { OwnHero()->SetPosition(MapManager::Instance()->centerPoint - Vec2{6, 0}); });
        // Without armor each hit takes hit points, which is all that is counted, and 999 at the
        // start of each round sets the loss back to 0.
        guest().Ask(
            [] { OwnHero()->role_attribute->hp = 999, OwnHero()->role_attribute->armor = OwnHero()->role_attribute->max_armor = 0; });
        const auto bring = [](std::string kind) {
            // Other foes, and the one of the round before, would also hurt the guest and blur
            // whose fire it was.
            for (const Ref<RGEController>& other : FindAllOfType<RGEController>()) Destroy(other->object());
            const Ref<RGEController> foe =
                Clone(ResourcesUtil::Load<RGEController>(kind), MapManager::Instance()->centerPoint + Vec2{3, 0});
            foe->start_awake = true;
            foe->SetRGRandomSeed(7);
        };
        company.AskAll(bring, kind);
        ASSERT_TRUE(company.Until([&] { return guest().Ask(lost) > 0; }));
        host().stalled = true;
        // Gives the guest time to notice the silence and lets shots already in the air land before
        // the loss is noted.
        company.Run(4);
        const int before = guest().Ask(lost);
        company.Run(4);
        EXPECT_EQ(guest().Ask(lost), before);
        host().stalled = false;
        EXPECT_TRUE(company.Until([&] { return guest().Ask(lost) > before; })) << "and go on when he is back";
    }
}

TEST_F(Authority, TimeGoesOnInAPauseAndALateEchoUndoesNothing) {
    Begin(2);
    guest().Ask([] {
        RGGameInfo::Inst()->PauseGame(OwnHero()->object());
        EXPECT_EQ(Time::Scale(), 1);
    });

    Put("m_mech_0", "mount");
    guest().Ask([] { Use("/mount"); });
    company.Run(1);

    // The first blow's echo arrives after the second blow, whose own echo is still on its way.
    const auto hit = [] {
        OwnHero()->role_attribute->RestoreHealth(-1, false);
        // The mount's hit points are lowered first and the new value is sent, so the device is
        // ahead of what the others know.
        OwnPlayer()->SetMountHp(--OwnHero()->mount->attribute->hp);
    };
    const auto health = [] { return Vec2(HeroOf(2)->role_attribute->hp, HeroOf(2)->mount->attribute->hp); };
    const Vec2 before = guest().Ask(health);
    guest().Ask(hit);
    // Just these two turn, so the first blow reaches the host while his echo still waits for the
    // guest.
    guest().Turn(1), host().Turn(1);
    guest().Ask(hit);
    guest().Turn(1);
    // With 10 at first, the guest stands at 8 when the echo saying 9 comes in. It mustn't lift him
    // back to 9.
    EXPECT_EQ(guest().Ask(health), before - Vec2(2, 2));
    company.Run(.3);
    EXPECT_EQ(Agreed(health), before - Vec2(2, 2));
}

}  // namespace
