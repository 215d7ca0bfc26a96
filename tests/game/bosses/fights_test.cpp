// Whole fights, in the real halls with a real hero. BOSS_SEEDS=20 makes a soak of them.
#include <deque>

#include "../lobby/whole_game.h"
#include "game/bosses/boss_creator.h"
#include "game/bosses/kinds/eclipse_moons.h"
#include "game/bosses/kinds/flue_and_damper.h"
#include "game/bosses/safe_area.h"
#include "game/bullets/bullet.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/pet_controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/dungeon/transfer_gate.h"
#include "game/effects/buffs/marks.h"
#include "game/enemies/enemy_laser.h"
#include "game/enemies/enemy_maker.h"
#include "game/enemies/kinds/alien_team.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/bars.h"
#include "game/hud/hud_canvas.h"
#include "game/modes/factors/static_custom_factor_manager.h"
#include "game/multiplayer/game_info.h"
#include "game/objects/dropper.h"
#include "game/objects/item_pickable.h"
#include "game/objects/magic_stone.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/screens/run/statement.h"
#include "game/screens/run/statement_owed.h"
#include "game/weapons/hand.h"
#include "game/windows/window.h"
#include "player/boss_watch.h"
#include "player/fighter.h"

namespace {

// One row for each fight. The level is a branch letter and a number: "A10" is branch A, level 10.
// Attacks are read digit by digit, so "1345" asks for atk_1, atk_3, atk_4 and atk_5.
struct Hall {
    std::string boss, level;
    std::string attacks;  // the numbers of the states "atk_N" that it has to come to
    // The magic stone that this boss leads to, also an index into the frames of "way_stone"; -1
    // where the boss leads to none.
    int stone = -1;
};
const Hall halls[] = {
    {"koi", "A5", "12345"},          {"wisteria", "A5", "1"},         {"pruner", "A5", "12345"},    {"porter", "B5", "12345"},
    {"beacon", "B5", "1234"},        {"sorbet", "B5", "123"},         {"crucible", "C5", "12345"},  {"hermit", "C5", "12345"},
    {"candelabrum", "C5", "123456"}, {"tinker", "C5", "1234"},        {"lampeater", "A10", "1234"}, {"hearth", "A10", "1234"},
    {"mothmother", "A10", "12"},     {"sexton", "B10", "1345"},       {"widow", "B10", "12345"},    {"belfry", "B10", "123"},
    {"juggler", "C10", "12345"},     {"rider", "C10", "123456"},      {"seller", "C10", "1234"},    {"eclipse", "A15", "123", 2},
    {"nebula", "A15", "1234", 3},    {"astronomer", "A15", "123", 4}, {"fuse", "B15", "12345", 0},  {"foreman", "B15", "1234", 1},
    {"twins", "B15", "1234", 5},
};
// The boss must stand in the table, since the result of the search is dereferenced as it is.
const Hall& HallOf(const std::string& boss) { return *std::ranges::find(halls, boss, &Hall::boss); }
// Found by GoogleTest through its name, so that a failure shows the boss and not the bytes of the
// row.
void PrintTo(const Hall& hall, std::ostream* out) { *out << hall.boss; }

int Seeds() { return std::getenv("BOSS_SEEDS") ? std::atoi(std::getenv("BOSS_SEEDS")) : 1; }

// Starts a real level whose first room is the hall, and gives the tests the means to move the
// hero, fell bosses and measure losses. Enter has to come first: hero and room are unset until
// then, and it may be called again for another fight in the same test.
class Fights : public WholeGame {
protected:
    static constexpr double frame = .04;       // seconds
    static constexpr double for_the_gate = 3;  // it takes two seconds, and each shot that still meets the hero stops the clock
    // Both the hero's health and the blow that fells a boss, so a hero with this much outlasts
    // long tests and losses are counted from it.
    static constexpr int sturdy = 100000;
    Ref<RGController> hero;
    Ref<RGRoomX> room;
    int errors = 0;

    void SetUp() override {
        Open("Scene_Game");
        Application::Run(.5);
        // Counted after the scene has opened, so that TearDown blames the test only for errors
        // logged since.
        errors = ErrorsLogged();
    }
    void TearDown() override {
        EXPECT_EQ(ErrorsLogged(), errors);
        WholeGame::TearDown();
    }

    // A level that begins with the hall, up to where the bosses wake.
    void Enter(const Hall& hall, int seed, const std::function<void(BattleData&)>& prepare = {}, const std::string& second = "") {
        // Two bosses have no room named after them: the twins stand in that of boss12, and the
        // hermit takes the crucible's place in the crucible's room.
        const std::string name = hall.boss == "twins"    ? "room_boss12"
                                 : hall.boss == "hermit" ? "room_boss_crucible"
                                                         : "room_boss_" + hall.boss;
        const Template made = ResourcesUtil::Load(name);
        const Ref<BossCreator> creator = made->GetInChildren<BossCreator>(true);
        const Ref<MapManagerLevel> map = ResourcesUtil::Load("map_" + hall.level)->Get<MapManagerLevel>();
        // Map and creator are loaded prefabs which are changed in place for this one level. The
        // tuple holds copies of the old values, to be put back once the level is built.
        const auto as_packed =
            std::tuple{map->room_start_list, map->room_end_list, map->map_long, creator->distributions, creator->subspecies_boss_rate};
        // One start room, an empty end and a length of one: the hall is the first room, and the
        // hero need not walk to it.
        map->room_start_list = {made}, map->room_end_list = {{}}, map->map_long = 1;
        // 100 makes the crucible's creator choose the other kind for certain; 0 keeps it from
        // doing so when another boss was asked for.
        creator->subspecies_boss_rate = hall.boss == "hermit" ? 100 : 0;
        if (!second.empty()) creator->distributions = {{ResourcesUtil::Load(second), 1, {}}};

        Random::Seed(seed);
        // The reset comes before the record is fetched and filled, and all of it before the scene
        // loads, which starts the level from these values.
        RGGameProcess::Inst()->ReSetInfo(true);
        BattleData& run = BattleData::data();
        // "B15" gives level 15 here and branch "B" below.
        run.levelIndex = RGGameProcess::Inst()->this_index = std::stoi(hall.level.substr(1));
        run.branchIndex = hall.level.substr(0, 1);
        if (!second.empty()) run.factors = {emBattleFactor::DoubleBoss};
        // Comes after the factors have been set, so a test that assigns factors of its own
        // replaces the one for two bosses.
        if (prepare) prepare(run);
        RGGameInfo::Inst()->SetMapRandomSeed(seed);
        RGGameInfo::Inst()->sample_random_seed = seed;
        Scene::Load("Scene_Game");
        Application::Run(1.2);
        // Only after the scene has had 1.2 s to build the level; any sooner, and it could be built
        // from the packed rooms.
        std::tie(map->room_start_list, map->room_end_list, map->map_long, creator->distributions, creator->subspecies_boss_rate) =
            as_packed;

        // A pet would bite the boss and disturb what is measured. Tests that want one clone it
        // themselves.
        RGGameSceneManager::GetInstance()->CancelCalls("CreatePet");
        hero = RGGameSceneManager::GetInstance()->controller;
        room = MapManagerLevel::Instance()->all_room.front();
        hero->role_attribute->hp = hero->role_attribute->max_hp = sturdy;
        hero->SetPosition(Middle() + Vec2{-8, 0});
        room->StartRoom();
        // Waits at most 300 * .04 = 12 s for the first boss to wake. It returns in either case, so
        // whoever depends on that has to check awake.
        for (int i = 0; i < 300 && !Bosses().front()->awake; ++i) Application::Step(frame);
    }
    Vec2 Middle() const { return room->Middle(); }
    // Searched anew at each call, so a boss that joins during the fight, as the Rider's horse
    // does, is found as well.
    std::vector<Ref<BossAI>> Bosses() const { return room->object()->GetAllInChildren<BossAI>(); }
    // The hero wanders about the open middle of the hall, and never fires.
    void Wait(double seconds) {
        // Half a frame of tolerance takes up the rounding of repeated subtraction: Wait(frame) is
        // exactly one step, and Wait(1) is 25.
        for (double left = seconds; left > frame / 2; left -= frame) {
            // 40 degrees a second on a circle of radius 5, thus once round in 9 s. The place is
            // set before each step, so neither a push nor a pull carries him off for long.
            hero->SetPosition(Middle() + Direction(float(Time::Now()) * 40) * 5);
            Application::Step(frame);
        }
    }
    void Kill(const Ref<BossAI>& boss) { boss->SyncGetHurt(sturdy); }  // also through a stance or a charge
    // For the messages of failed checks: each place is given from the middle of the hall, and the
    // hero's present target is marked.
    std::string WhoIsWhere() const {
        const auto where = [&](const Ref<Object>& one) {
            const Vec2 at = one->Position() - Middle();
            return one->name + " " + std::to_string(at.x) + "/" + std::to_string(at.y) + (one == hero->target_obj ? " (aimed at)\n" : "\n");
        };
        std::string all = where(hero->object());
        for (const Ref<RGEController>& foe : room->object()->GetAllInChildren<RGEController>()) all += where(foe->object());
        return all;
    }
    int Gates() const { return int(room->object()->GetAllInChildren<RGTransferGate>().size()); }

    // "aims" while it announces an aimed shot; empty while it announces nothing.
    static std::string PoseOf(const Ref<BossAI>& boss) {
        // The pose is the sprite's name without its frame and its first five letters:
        // "omen_aims.0" becomes "omen_aims" and then "aims". A hidden omen stands for the bare
        // "omen_", which leaves an empty text.
        const Ref<SpriteRenderer> omen = boss->Find("omen")->Get<SpriteRenderer>();
        const std::string name = omen->Enabled() ? omen->sprite.Name() : "omen_";
        return name.substr(0, name.find('.')).substr(5);
    }
    // What a hero loses who leans against a wall, after some seconds or as soon as it is enough.
    int LostAt(Vec2 wall, double seconds, int enough) {
        hero->SetPosition(Middle() + Vec2{-5, 0});
        // Walks until three steps no longer change his height, which means that the wall holds
        // him.
        for (float last = 0; hero->Position().y != last;) {
            last = hero->Position().y;
            hero->RoleMove({wall, 1});
            for (int i = 0; i < 3; ++i) Application::Step(frame);
        }
        hero->RoleMove({});
        const Vec2 place = hero->Position();
        RoleAttributePlayer& made_of = *hero->role_attribute;
        // Without armour each hit shows in the health at once, and no maximum is left up to which
        // armour could grow back.
        made_of.armor = made_of.max_armor = 0;
        made_of.hp = sturdy;
        // With enough = 1 the first loss ends it; with enough = sturdy it runs for the whole time
        // unless he loses everything.
        for (double t = 0; t < seconds && sturdy - made_of.hp < enough; t += frame) {
            // Held in place, or a blow that pushes him would take him from the wall that is being
            // tested.
            hero->SetPosition(place);
            Application::Step(frame);
        }
        return sturdy - made_of.hp;
    }
    // Whether that attack, and nothing else, hurts a hero who stands still so far from the boss.
    bool Hurts(const Ref<BossAI>& boss, const std::string& state, Vec2 away) {
        // Ends whatever the boss was doing: its clip, its delayed calls, its shooting and its
        // speed. A leftover of any of them could hurt the hero and be taken for the attack under
        // test.
        boss->anim->Play("idle");
        boss->CancelCalls();
        boss->shooting = false;
        boss->anim->SetBool("holds_3", false);
        boss->rigibody->SetVelocity({});
        boss->SetPosition(Middle() - Vec2{0, .5f});
        // The hero and the point aimed at are the same place, so a miss comes from the attack and
        // not from stale aim.
        hero->SetPosition(boss->target_point = boss->Position() + away);
        boss->target_obj = hero->object();
        boss->weapon_lock_target = true;
        Application::Run(.1);
        // Shots from before are put away only after the short run, and the health is read after
        // that, so that they cannot count.
        for (const Ref<RGBullet>& shot : FindAllOfType<RGBullet>()) shot->object()->SetActive(false);
        const Ref<RoleAttributePlayer> health = hero->role_attribute;
        health->armor = health->max_armor = 0;
        const int before = health->hp;
        boss->anim->Play(state);
        for (double t = 0; t < 3; t += frame / 2) {
            // Follows the boss at the same distance, so that an attack that moves the boss is
            // still measured from the offset asked for.
            hero->SetPosition(boss->Position() + away);
            // Once the clip is over the boss is sent to idle, or it might go on to another attack.
            // The exception is a first attack that passes into "volley": within its first .7 s
            // that follow-up still belongs to it.
            if (!boss->anim->IsState(state))
                boss->anim->Play(state == "atk_1" && t < .7 && boss->anim->HasState("volley") ? "volley" : "idle");
            Application::Step(frame / 2);
        }
        return health->hp < before;
    }

    // The scripted player fights the boss until it falls, and loses so much.
    int FightItOut(const Hall& hall, int seed, BossWatch& watch);

    // Every decision draws. With one chain of them, and no attacks, draws lie at least half a cycle apart.
    void ExpectOneChainOfDecisions(const Ref<BossAI>& boss) {
        // A cycle of 2 s and no attacks: decisions then lie at least 1 s apart. The old values are
        // kept and put back at the end.
        const float cycle = std::exchange(boss->scout_rate, 2.f);
        const int idling = std::exchange(boss->ai_level, 0);
        double last_draw = -1;
        for (double t = 0; t < 17; t += frame) {
            // A decision cannot be seen from outside, but it draws from the boss's own generator
            // and so changes that state.
            const Random::State before = boss->rg_random.this_state;
            // Repeated each frame, since the delayed call would allow the boss to shoot again.
            boss->CancelCalls("TurnCanShoot");
            boss->can_shoot = false;
            Wait(frame);
            // The first 9 s are passed over, so that what was pending under the old cycle can run
            // out.
            if (t < 9 || boss->rg_random.this_state == before) continue;
            if (boss->anim->State().starts_with("atk")) continue;
            // .9 leaves some room below the full second. Draws at 10.0 and 11.2 are one chain;
            // another at 10.4 in between gives a second one away.
            EXPECT_TRUE(last_draw < 0 || t - last_draw > .9) << "two decisions were pending";
            last_draw = t;
        }
        EXPECT_GT(last_draw, 0) << "it decides nothing any more";
        boss->scout_rate = cycle, boss->ai_level = idling, boss->can_shoot = true;
    }
};

int Fights::FightItOut(const Hall& hall, int seed, BossWatch& watch) {
    const int level = std::stoi(hall.level.substr(1));
    Enter(hall, seed, [=](BattleData& run) {
        // The hero's weapon goes by the level of the hall: one each for levels 5 and 10, and a
        // third for 15.
        run.InitWeapons(level == 5 ? "weapon_008" : level == 10 ? "weapon_009" : "weapon_017");
        if (const char* hero = std::getenv("BOSS_HERO")) run.playerIndex = std::atoi(hero);
    });
    Hands hands;
    Ways ways;
    Fighter fighter(hands, ways);
    ways.Look();
    RoleAttributePlayer& made_of = *hero->role_attribute;
    int damage = 0;
    watch.NewFight();
    const double begun = Time::Now();
    // A fight that is not over after 240 s is left, and the check of the room below then fails.
    while (room->FightIsOn() && Time::Now() - begun < 240) {
        const int before = made_of.hp + made_of.armor;
        // Refilled each frame, so that the outcome does not hang on how thriftily the player
        // shoots.
        made_of.RestoreEnergy(made_of.max_energy, false, false);
        hands.Frame();
        // Nothing for the first minute, then a quarter more each second: after 100 s it is (100 -
        // 60) / 4 = 10.
        fighter.boldness = std::max(0.f, float(Time::Now() - begun) - 60) / 4;  // as in a run, when a fight drags on
        fighter.Fight(hero);
        Application::Step(1. / 30);
        // Adds up the falls alone, so what heals in between does not hide a hit: 100, 97, 99, 95
        // counts as 3 + 4 = 7, not as 5.
        damage += std::max(0, before - made_of.hp - made_of.armor);
        watch.Frame(*room, hero->Position());
    }
    hands.LetGo();
    EXPECT_EQ(room->process, RoomState::passed) << "seed " << seed << ": " << WhoIsWhere();
    return damage;
}

// Each TEST_P of this class runs once for each row of halls.
class EachBoss : public Fights, public testing::WithParamInterface<Hall> {};

// Under random stuns and falling minions a boss must show all its listed attacks, then live
// through ten seconds of anger, and must not start a second chain of decisions by any of this. It
// is then felled, and has to stay down. The first seed that fails ends the loop.
TEST_P(EachBoss, UsesAllItsAttacksThroughStunsAndAngerAndStaysDown) {
    for (int seed = 1; seed <= Seeds() && !HasFailure(); ++seed) {
        SCOPED_TRACE("seed " + std::to_string(seed));
        Enter(GetParam(), seed, [=](BattleData& run) { run.SetBadass(seed % 3 == 0); });
        const Ref<BossAI> boss = Bosses().front();
        ASSERT_TRUE(boss->awake);
        // A generator of the test's own, so that its stuns and waits repeat with the seed and take
        // no draws from the game.
        RGRandom chance;
        chance.SetRandomSeed(seed);
        std::set<char> unused(GetParam().attacks.begin(), GetParam().attacks.end());
        // These have other attacks once they are angry.
        const std::string calm_only = GetParam().boss == "candelabrum" ? "456" : GetParam().boss == "rider" ? "56" : "";
        const double angry_at = chance.Range(6.f, 12.f);
        std::map<std::string, std::string> poses;  // by the attack's state
        double idle = 0, beam = 0, angry_for = 0;
        // Ends when nothing is left unused and the anger has lasted 10 s, or after 400 s; what is
        // still unused then is reported below.
        for (double t = 0; t < 400 && (!unused.empty() || angry_for < 10); t += frame) {
            Wait(frame);
            const std::string& state = boss->anim->State();
            // The first frames of a clip: later ones may foretell what comes next.
            const float played = boss->anim->NormalizedTime() * boss->anim->Length();
            if (state.starts_with("atk_") && played > .05f && played < .25f && !PoseOf(boss).empty()) poses[state] = PoseOf(boss);
            // An attack counts once its clip has played for .05 s. The last letter of the state is
            // its number: "atk_3" takes out '3'.
            if (state.starts_with("atk_") && played > .05f) unused.erase(state.back());
            // Adds up time spent in waiting states. A stun halts the count without clearing it, so
            // stuns neither excuse a boss that has stopped attacking nor accuse one that cannot
            // move.
            idle = state == "idle" || state == "run" || state == "below" || state == "faded" ? idle + (boss->dizzy ? 0 : frame) : 0;
            beam = boss->GetInChildren<RGELaser>() ? beam + frame : 0;
            ASSERT_LT(idle, 10) << "without an attack at " << t;
            const Vec2 off = boss->Position() - Middle();
            // Inside half the width and half the height of the room, where the height is measured
            // around a point .8 below the middle.
            ASSERT_TRUE(std::abs(off.x) * 2 < float(room->room_width) && std::abs(off.y + .8f) * 2 < float(room->room_height))
                << WhoIsWhere();
            ASSERT_LT(beam, 3) << "a beam burns on at " << t;
            // A draw from 0 to 9 falls below .04 once in 225 frames, which is one stun in about 9
            // s.
            if (chance.Range(0.f, 9.f) < frame) boss->Dizzy(chance.Range(.2f, 1.5f), false);
            // A boss with attacks that anger takes away is not angered until each of them has been
            // seen, or they could never be ticked off.
            const bool calm_is_over = t > angry_at && std::ranges::none_of(calm_only, [&](char attack) { return unused.contains(attack); });
            // Leaves a third of the full health, below the half at which bosses turn angry: from
            // 900 of 900 the blow is 600. It is tried again each frame until the boss is angry.
            if (calm_is_over && !boss->angry) boss->SyncGetHurt(boss->role_attribute->hp - boss->role_attribute->max_hp / 3);
            angry_for += boss->angry ? frame : 0;
            // Whom it has called falls now and then, or it would stop calling.
            if (chance.Range(0.f, 5.f) < frame)
                for (const Ref<RGEController>& minion : FindAllOfType<RGEController>())
                    if (minion->temp_enemy && minion->destory_on_dead) minion->GetHurt(sturdy, {});
        }
        EXPECT_EQ(std::string(unused.begin(), unused.end()), "");
        std::set<std::string> distinct;
        for (const auto& [state, pose] : poses) distinct.insert(pose);
        // The Eclipse makes one announcement before the attack's clip begins, where the sampling
        // above does not look. Of its three attacks only two poses are therefore asked for.
        const std::size_t announced_beforehand = GetParam().boss == "eclipse";
        EXPECT_GE(distinct.size() + announced_beforehand, GetParam().attacks.size()) << "each attack has a pose of its own";
        // Only now, because stuns and anger are what could have set off a second chain.
        ExpectOneChainOfDecisions(boss);

        // A random pause, so that the fall comes at different moments of what the boss is doing.
        Wait(chance.Range(0.f, 3.f));
        for (const Ref<BossAI>& each : Bosses()) {
            // Checked before each blow: with twins the door must still be shut after the first has
            // fallen.
            EXPECT_FALSE(room->door_open);
            Kill(each);
        }
        EXPECT_TRUE(room->door_open);
        EXPECT_EQ(room->e_maker->this_count, 0);
        Wait(9);
        EXPECT_EQ(Gates(), 1);
        // 9 s after its death no late call may have brought the body back to another clip, and
        // below, no beam and no shot of its own may be left.
        EXPECT_EQ(boss->anim->State(), "lies");
        EXPECT_FALSE(FindOfType<RGELaser>());
        for (const Ref<RGBullet>& shot : FindAllOfType<RGBullet>()) EXPECT_FALSE(shot->source_objcet == boss->object()) << shot->Name();
        // Bosses without a stone of their own leave the index at 0.
        EXPECT_EQ(PlayerSaveData::magic_stone_index, std::max(GetParam().stone, 0));
    }
}

// Felled in the midst of an attack. BOSS_SEEDS=5 makes 500 falls of it.
TEST_P(EachBoss, HurtsNobodyOnceItHasFallen) {
    // What a death itself sets off still hurts: blasts and slimes, and the bombs of the bombers that the Foreman has called.
    const bool dies_hard = std::ranges::count(std::array<std::string, 3>{"sorbet", "astronomer", "foreman"}, GetParam().boss) > 0;
    int lost = 0;
    // Four falls for each unit of BOSS_SEEDS: 25 halls * 4 * 5 = 500.
    for (int seed = 1; seed <= 4 * Seeds(); ++seed) {
        SCOPED_TRACE("seed " + std::to_string(seed));
        Enter(GetParam(), seed, [=](BattleData& run) { run.SetBadass(seed % 3 == 0); });
        const Ref<BossAI> boss = Bosses().front();
        RGRandom chance;
        chance.SetRandomSeed(seed);
        Wait(chance.Range(1.f, 4.f));
        // Every second fall is that of an angry boss: three fifths are taken, and 400 of 1000 is
        // below half.
        if (seed % 2 == 0)
            for (const Ref<BossAI>& each : Bosses()) each->SyncGetHurt(each->role_attribute->hp * 3 / 5);
        Wait(chance.Range(4.f, 12.f));
        // Waits up to 10 s for an attack to begin; the next line goes up to 1.5 s into it, so the
        // boss falls at any stage of it.
        for (double t = 0; t < 10 && !boss->anim->State().starts_with("atk"); t += frame) Wait(frame);
        Wait(chance.Range(0.f, 1.5f));
        // One round is not enough for all of them: the Rider's horse may join later, and the fight
        // goes on until it has fallen too.
        while (room->FightIsOn()) {
            for (const Ref<BossAI>& each : Bosses())
                if (!each->dead) Kill(each);
            Wait(frame);
        }
        RoleAttributePlayer& made_of = *hero->role_attribute;
        // Set after the last fall, so that only what comes later is counted over the 12 s that
        // follow.
        made_of.armor = made_of.max_armor = 0;
        const int before = made_of.hp;
        Wait(12);
        lost += before - made_of.hp;
        ASSERT_TRUE(dies_hard || made_of.hp == before);
    }
    std::printf("%-12s %3d lost after %d falls\n", GetParam().boss.c_str(), lost, 4 * Seeds());
}

// A wall behind him hides nobody, and stops no shot.
TEST_P(EachBoss, HurtsWhoLeansAgainstTheUpperWall) {
    Enter(GetParam(), 3);
    // Stops at the first loss, so the 90 s are a limit and not the usual length.
    EXPECT_GT(LostAt({0, 1}, 90, 1), 0);
}

TEST_F(Fights, BossesHurtAtTheUpperWallNearlyAsAtTheLower) {
    int upper = 0, lower = 0;
    for (int seed = 1; seed <= 3; ++seed)
        for (const Hall& hall : halls)
            for (int* lost : {&upper, &lower}) {
                // The same hall and seed for both walls. The pointer tells which sum is filled
                // and, below, which way the hero walks.
                Enter(hall, seed);
                *lost += LostAt({0, lost == &upper ? 1.f : -1.f}, 20, sturdy);
            }
    // If the lower wall costs 8000 in all, the upper one must cost at least 6000. The sums run
    // over all halls, so a single boss may differ more.
    EXPECT_GE(upper, lower * 3 / 4) << "of health; and " << lower << " at the lower wall";
}

// Also prints the figures of docs/bosses.md.
TEST_P(EachBoss, FallsToTheScriptedPlayer) {
    BossWatch all;
    int damage = 0;
    // One watch gathers all seeds; the print below divides by their number, while the shares are
    // taken of the whole time watched.
    for (int seed = 1; seed <= Seeds(); ++seed) damage += FightItOut(GetParam(), seed, all);
    std::printf("%-12s %4.0f s, %3d damage, idle %2.0f %% with pauses up to %4.1f s and %3.1f over 4 s, rock %2.0f %%\n",
                GetParam().boss.c_str(), all.seconds / Seeds(), damage / Seeds(), 100 * all.idle / all.seconds, all.pause,
                double(all.long_pauses) / Seeds(), 100 * all.rock / all.seconds);
}

// Between their attacks, too: what they have sent is still on its way, or lies there.
TEST_F(Fights, BossesLeaveTheHeroInPeaceForAThirdOfTheFightAtMost) {
    struct Case {
        std::string boss;
        int long_pauses;  // in ten fights; the Eclipse makes nine on average of sixty
    };
    for (const auto& [boss, long_pauses] : {Case{"eclipse", 16}, {"hermit", 4}, {"pruner", 7}, {"tinker", 2}}) {
        BossWatch all;
        for (int seed = 1; seed <= 10; ++seed) FightItOut(HallOf(boss), seed, all);
        // The watch covers all ten fights together, so one quiet fight may be made up for by the
        // others.
        EXPECT_LT(all.idle, all.seconds / 3) << boss;
        EXPECT_LE(all.long_pauses, long_pauses) << boss;
    }
}

// Names each test after its boss, as in Halls/EachBoss.FallsToTheScriptedPlayer/koi. GoogleTest
// wants these names to be unique.
INSTANTIATE_TEST_SUITE_P(Halls, EachBoss, testing::ValuesIn(halls), [](const auto& info) { return info.param.boss; });

// Once with the twins alone and once with the Foreman beside them. Whichever falls, there is one
// bar, and the further reward waits for the second twin.
TEST_F(Fights, TwinsShareOneBarAndOneReward) {
    for (const std::string second : {"", "boss_foreman"}) {
        Enter(HallOf("twins"), 2, {}, second);
        for (const Ref<BossAI>& boss : Bosses()) boss->object()->Send("InAtk03");  // the Foreman's brings minions
        const std::vector<Ref<BossAI12>> twins = room->object()->GetAllInChildren<BossAI12>();
        ASSERT_EQ(twins.size(), 2u);
        EXPECT_EQ(FindAllOfType<BossInfo>().size(), 1u);
        EXPECT_EQ(FindOfType<BossInfo>()->bosses.size(), second.empty() ? 2u : 3u);
        // Counts the droppers on both twins. Each has one from the start, and the third appears
        // when the last twin falls.
        const auto droppers = [&] {
            return twins[0]->object()->GetAll<RGDropper>().size() + twins[1]->object()->GetAll<RGDropper>().size();
        };
        Kill(twins[0]);
        EXPECT_EQ(droppers(), 2u);
        EXPECT_FALSE(BattleData::data().boss12_dead);
        Kill(twins[1]);
        EXPECT_EQ(droppers(), 3u);
        EXPECT_TRUE(BattleData::data().boss12_dead);
        // Open at once if the twins were alone, still shut while the Foreman stands.
        EXPECT_EQ(room->door_open, second.empty());
        for (const Ref<BossAI>& boss : Bosses()) Kill(boss);
        Wait(for_the_gate);
        EXPECT_TRUE(room->door_open);
        EXPECT_EQ(Gates(), 1);
        for (const Ref<RGEController>& foe : room->object()->GetAllInChildren<RGEController>()) EXPECT_TRUE(foe->dead) << foe->Name();
    }
}

// It opens under his feet, and nobody leaves the boss's weapon behind unasked.
TEST_F(Fights, ThePortalAsksAboutTheChestThatABossLeaves) {
    for (const emGameMode mode : {emGameMode::Normal, emGameMode::BossRush})
        for (const bool opened : {false, true}) {
            // In both modes with the chest shut and opened, four runs in all.
            Enter(HallOf("koi"), 1, [&](BattleData& run) { run.gameMode = mode, run.patternMap = "map_A5"; });
            for (const Ref<BossAI>& boss : Bosses()) Kill(boss);
            Wait(for_the_gate);
            // Whatever else lies about is removed, so that the chest alone decides whether the
            // portal asks.
            for (const Ref<ItemPickable>& loose : room->object()->GetAllInChildren<ItemPickable>()) DestroyNow(loose->object());
            for (const char* chest : {"chest_boss(Clone)", "chest_gold_single_big(Clone)"})
                if (const Ref<Object> left = room->floor_group->Find(chest); left && opened) left->Get<ItemInterface>()->ItemTrigger(hero);
            Wait(1);
            const Ref<RGTransferGate> gate = room->object()->GetInChildren<RGTransferGate>();
            gate->ItemTrigger(hero);
            // The first use with a shut chest only raises the question; with an opened one there
            // is nothing to ask.
            EXPECT_EQ(gate->secondConfirm, !opened) << NameOf(mode);
        }
}

// Some of whom the hero fells get up again, as copies. Gargoyles and minions are counted by no room, nor are their copies.
TEST_F(Fights, WithEchoesAHallOpensAndNobodyGetsUpAfterItsBoss) {
    // Kept over all runs, so that the test cannot pass without a single copy having risen.
    int copies = 0;
    for (const char* boss : {"belfry", "mothmother", "porter"})
        for (int seed = 1; seed <= 5; ++seed) {
            SCOPED_TRACE(boss + std::to_string(seed));
            Enter(HallOf(boss), seed, [](BattleData&) { StaticCustomFactorManager::AddCustomFactor("echoes"); });
            // Counts the foes other than bosses that still stand, notes the copies among them, and
            // fells them if asked.
            const auto others = [&](bool fall) {
                int standing = 0;
                for (const Ref<RGEController>& foe : room->object()->GetAllInChildren<RGEController>()) {
                    if (foe->dead || foe->isBoss()) continue;
                    ++standing;
                    copies += foe->HasTag(emEnemyTag::Copy);
                    // The blow comes from the hero, since it is those whom he fells that may get
                    // up again.
                    if (fall) foe->GetHurt(sturdy, hero->object());
                }
                return standing;
            };
            Wait(8 + seed);
            // First fells the originals, gives their copies 2 s to rise, counts those, and then
            // fells them as well, just before the boss.
            others(true);
            Wait(2);
            others(false);
            others(true);  // some copies are on their way when the boss falls
            for (const Ref<BossAI>& each : Bosses()) Kill(each);
            EXPECT_TRUE(room->door_open);
            EXPECT_EQ(room->e_maker->this_count, 0);
            Wait(for_the_gate);
            EXPECT_EQ(others(false), 0) << WhoIsWhere();
        }
    EXPECT_GT(copies, 0);
}

TEST_F(Fights, ABossAtTheUpperWallIsSeenBelowItsBar) {
    Enter(HallOf("eclipse"), 2);
    const Ref<BossAI> boss = Bosses().front();
    for (const float above : {5.f, 7.f}) {
        const Vec2 stands = Middle() + Vec2{0, float(room->room_height) / 2 - 2};
        // 60 steps are 2.4 s with both held in place, which gives the camera time to settle.
        for (int i = 0; i < 60; ++i) {
            boss->SetPosition(stands);
            hero->SetPosition(stands - Vec2{0, above});
            Application::Step(frame);
        }
        const Rect seen = Camera::Main()->View();
        // The bar is taken to cover the upper 12 % of the view: with a view 10 high the head must
        // stay below the topmost 1.2.
        const float bar = seen.h * .12f, head = boss->Get<BuffPivot>()->position_y;
        EXPECT_LT(stands.y + head, seen.y + seen.h - bar) << above;
        EXPECT_GT(hero->Position().y, seen.y + 1) << "the hero is seen, too";
    }
}

TEST_F(Fights, InACornerTheHeroIsSeenAndHardlyMoreRockThanElsewhere) {
    Enter(HallOf("pruner"), 2);
    // Half the room less one on each side: 30 by 20 gives (14, 9), and the corner {1, -1} turns
    // that into (14, -9).
    const Vec2 to_corner = Vec2{float(room->room_width), float(room->room_height)} / 2 - Vec2{1, 1};
    for (const Vec2 corner : {Vec2{1, 1}, Vec2{1, -1}, Vec2{-1, 1}, Vec2{-1, -1}}) {
        const Vec2 stands = Middle() + to_corner * corner;
        for (int i = 0; i < 60; ++i) {
            // One step towards the middle from the hero, so that the boss does not draw the view
            // away from the corner.
            Bosses().front()->SetPosition(stands - corner);
            hero->SetPosition(stands);
            Application::Step(frame);
        }
        const Rect seen = Camera::Main()->View();
        const Vec2 off = stands - seen.Centre();
        // The hero must be more than 2 inside each edge of the view.
        EXPECT_TRUE(std::abs(off.x) < seen.w / 2 - 2 && std::abs(off.y) < seen.h / 2 - 2) << corner.x << "/" << corner.y;
        BossWatch watch;
        // A single frame is enough here, as nothing moves any more: its share of rock is that of
        // this view.
        watch.Frame(*room, stands);
        EXPECT_LT(watch.rock / watch.seconds, .45) << corner.x << "/" << corner.y;
    }
}

// Wherever the bosses fall: the places come from the hall, so that a player's device and his friend's agree on them.
TEST_F(Fights, WhatTwoBossesLeaveLiesApartAndInTheSamePlacesOnAllDevices) {
    std::vector<Vec2> before;
    // The same hall and seed twice, with the bosses falling at different ends of it.
    for (const Vec2 falls : {Vec2{-7, 4}, Vec2{6, -5}}) {
        Enter(HallOf("hearth"), 3, {}, "boss_sexton");
        for (const Ref<BossAI>& boss : Bosses()) {
            boss->SetPosition(Middle() + falls);
            Kill(boss);
        }
        hero->SetPosition(Middle() + Vec2{0, 60});  // gems fly to whoever is near, and would leave gaps
        Application::Run(5);                        // thrown, and slid to their places
        std::vector<Vec2> lie;
        for (const Ref<ItemPickable>& find : room->object()->GetAllInChildren<ItemPickable>()) lie.push_back(find->Position() - Middle());
        ASSERT_GT(lie.size(), 6u);
        for (std::size_t i = 0; i < lie.size(); ++i) {
            for (std::size_t k = 0; k < i; ++k) EXPECT_GT(Distance(lie[i], lie[k]), 2) << "a name lies on the next find";
            // These three places must stay free as well; like the finds they are measured from the
            // middle of the hall.
            for (const Vec2 taken : {Vec2{0, 0}, Vec2{-2, -4}, Vec2{2, -4}}) EXPECT_GT(Distance(lie[i], taken), 1.8f);
        }
        // The first round is kept and compared with itself; the second must then match it, find by
        // find and in the same order.
        if (before.empty()) before = lie;
        for (std::size_t i = 0; i < std::min(lie.size(), before.size()); ++i) EXPECT_LT(Distance(lie[i], before[i]), .01f);
    }
}

TEST_F(Fights, WhoWalksStraightToWhatABossHasLeftStandsAtItAndReadsItsName) {
    Enter(HallOf("hearth"), 3, {}, "boss_sexton");
    for (const Ref<BossAI>& boss : Bosses()) Kill(boss);
    Application::Run(5);
    const std::vector<Ref<ItemPickable>> finds = room->object()->GetAllInChildren<ItemPickable>();
    ASSERT_GT(finds.size(), 6u);
    // Each find is approached from eight sides. One that vanishes during the walk is given up, and
    // those with a DropPickable are left out.
    for (const Ref<ItemPickable>& find : finds)
        for (float from = 0; from < 360 && find && !find->Get<DropPickable>(); from += 45) {
            // 21 steps from 5 away down to 0. The limit lies just below zero, so that the last
            // step stands on the find itself.
            for (float away = 5; away > -.1f; away -= .25f) {
                hero->SetPosition(find->Position() + Direction(from) * away);
                Application::Step(frame);
            }
            Application::Run(.1);
            EXPECT_TRUE(hero->CompareItem(find->object())) << find->Name() << " from " << from;
            EXPECT_EQ(UICanvas::GetInstance()->object_tap->Find("Text")->Get<Text>()->text, find->GetItemName());
        }
}

TEST_F(Fights, TheRidersHorseComesOnceWithHisHealthAndMustFallToo) {
    for (const std::string second : {"", "boss_hearth"}) {
        Enter(HallOf("rider"), 2, {}, second);
        const Ref<BossAI> rider = Bosses().front();
        // One, or two with a second boss beside him; the horse must add exactly one to that.
        const std::size_t before = Bosses().size();
        // Leaves him 100, the health that the horse is then expected to bring.
        rider->SyncGetHurt(rider->role_attribute->hp - 100);
        Wait(12);
        ASSERT_EQ(Bosses().size(), before + 1);
        const Ref<BossAI> horse = Bosses().back();
        EXPECT_EQ(horse->role_attribute->hp, 100);
        EXPECT_EQ(rider->boss_info->bosses.size(), before + 1);
        // Alone the horse falls first, with a second boss the Rider does. In both cases somebody
        // still stands, so no second horse may come and the door must stay shut.
        Kill(second.empty() ? horse : rider);
        Wait(10);
        EXPECT_EQ(Bosses().size(), before + 1);
        EXPECT_FALSE(room->door_open);
        for (const Ref<BossAI>& boss : Bosses()) Kill(boss);
        Wait(for_the_gate);
        EXPECT_TRUE(room->door_open);
        EXPECT_EQ(Gates(), 1);
    }
}

TEST_F(Fights, TheHorseHasNoChestAndSoDropsItsWeapon) {
    Enter(HallOf("rider"), 2);
    const Ref<BossAI> rider = Bosses().front();
    rider->SyncGetHurt(rider->role_attribute->hp - 100);
    Wait(12);
    const Ref<BossAI> horse = Bosses().back();
    const Template trophy = horse->boss_weapon;
    // Sets the weapon's own entry among the drops, so that the test does not hang on luck.
    horse->Get<RGDropper>()->goDrops.at(trophy) = 1;
    for (const Ref<BossAI>& boss : Bosses()) Kill(boss);
    Wait(3);
    const Ref<Object> dropped = horse->object()->Parent()->Find(trophy->name);
    ASSERT_TRUE(dropped);
    // The hero could not pick up a weapon whose collider was still switched off.
    EXPECT_TRUE(dropped->Get<Collider>()->Enabled());
    const Ref<RGController> hero = RGGameSceneManager::GetInstance()->controller;
    dropped->Get<ItemInterface>()->ItemTrigger(hero);
    EXPECT_TRUE(hero->hand->HasWeapon(trophy->name));
}

TEST_F(Fights, TheBelfrysCirclesSpareAHeroInsideAndItsOverlayFadesEitherWay) {
    for (const bool inside : {true, false}) {
        Enter(HallOf("belfry"), 2);
        const Ref<BossAI> belfry = Bosses().front();
        const Ref<SpriteRenderer> overlay = belfry->Find("danger_area")->Get<SpriteRenderer>();
        // Cancels the decisions that are pending, so that the attack started by hand is not
        // replaced by another.
        belfry->CancelCalls();
        belfry->StartAttack(2);
        Wait(2);
        const int health = belfry->role_attribute->hp;
        belfry->GetHurt(9, {});
        // In this stance a blow of 9 takes nothing.
        EXPECT_EQ(belfry->role_attribute->hp, health);
        EXPECT_GT(overlay->colour.a, .1f);
        ASSERT_EQ(SafeArea::SafeAreaList().size(), 9u);
        const auto from_belfry = [&](const Ref<SafeArea>& circle) { return Distance(circle->Position(), Middle()); };
        // Inside is the circle farthest from the middle, outside is a spot 11 to the right.
        const Vec2 place = inside ? std::ranges::max(SafeArea::SafeAreaList(), {}, from_belfry)->Position() : Middle() + Vec2{11, 0};
        for (double t = 0; t < 2.6; t += frame) {
            hero->SetPosition(place);
            Application::Step(frame);
        }
        // Whoever stood outside carries the buff afterwards, whoever stood inside does not; the
        // overlay has to be gone for both.
        EXPECT_EQ(bool(hero->Find("buff_inversdir")), !inside);
        EXPECT_EQ(overlay->colour.a, 0);
    }
}

TEST_F(Fights, TheBelfrysGargoylesWakeWithItAndDieOnce) {
    Enter(HallOf("belfry"), 2);
    const std::vector<Ref<RGEController>> gargoyles = room->wall_group->GetAllInChildren<RGEController>();
    ASSERT_EQ(gargoyles.size(), 2u);
    EXPECT_TRUE(gargoyles[0]->awake && gargoyles[1]->awake);
    Wait(3);  // until their hands have turned out of the wall
    // Looks for a shot that belongs to the first gargoyle, since the boss fires as well.
    EXPECT_TRUE(std::ranges::any_of(FindAllOfType<RGBullet>(), [&](auto shot) { return shot->source_objcet == gargoyles[0]->object(); }));
    gargoyles[0]->GetHurt(sturdy, {});
    Wait(1);
    // A gargoyle's fall does not end the fight, yet the one left over dies with the boss.
    EXPECT_FALSE(room->door_open);
    Kill(Bosses().front());
    EXPECT_TRUE(gargoyles[1]->dead);
}

TEST_F(Fights, TheAstronomerCallsHisTeamAndTakesItAlongWhenHeFalls) {
    Enter(HallOf("astronomer"), 2);
    // The team is called when the boss chooses to, so it is given up to 90 s.
    for (int second = 0; second < 90 && !FindOfType<EnemyAIAlien>(); ++second) Wait(1);
    ASSERT_TRUE(FindOfType<EnemyAIAlien>());
    Kill(Bosses().front());
    Wait(3);
    EXPECT_FALSE(FindOfType<EnemyAIAlien>());
}

TEST_F(Fights, TheAstronomersChargeTurnsAtWallsAndNotAtPets) {
    Enter(HallOf("astronomer"), 2);
    const Ref<BossAI> boss = Bosses().front();
    boss->CancelCalls();
    boss->SetPosition(Middle());
    boss->target_point = Middle() + Vec2{8, 0};
    // A pet that is not awake stays where it is put, in the path of the charge.
    Clone(ResourcesUtil::Load("pet"), Middle() + Vec2{3, 0})->Get<RGPetController>()->awake = false;
    boss->object()->Send("InAtk03");
    Application::Run(.4);
    // After .4 s he must be past the pet at 3 and still heading right; .6 s later the wall has
    // turned him to the left.
    EXPECT_GT(boss->Position().x, Middle().x + 4);
    EXPECT_EQ(boss->force_direction, Vec2(1, 0));
    Application::Run(.6);
    EXPECT_EQ(boss->force_direction, Vec2(-1, 0));
}

TEST_F(Fights, APetBitesABossWhoseBodyKeepsItFromHisMiddle) {
    Enter(HallOf("belfry"), 2);
    const Ref<BossAI> boss = Bosses().front();
    const int health = boss->role_attribute->hp;
    const Ref<RGPetController> pet = Clone(ResourcesUtil::Load("pet"), Middle() - Vec2{3, 0})->Get<RGPetController>();
    // The hero in Wait never fires, so whatever the boss loses in these 20 s is the pet's doing.
    pet->SetMaster(hero->object());
    pet->state = 1;
    Wait(20);
    EXPECT_LT(boss->role_attribute->hp, health);
}

TEST_F(Fights, WhoeverBurnsOrStampsStandsFromTheMomentThatItAims) {
    for (const auto& [name, attack] : {std::pair{"twins", 2}, {"nebula", 3}, {"pruner", 4}}) {
        Enter(HallOf(name), 2);
        const Ref<BossAI> boss = Bosses().front();
        for (const Ref<BossAI>& each : Bosses()) each->CancelCalls();
        // Set walking first, or a boss that stood anyway would pass.
        boss->SetMoveDirection({0, 1});
        Application::Run(.1);
        const Vec2 place = boss->Position();
        boss->StartAttack(attack);
        Application::Run(.8);
        EXPECT_LT(Distance(boss->Position(), place), .1f) << name;
    }
}

TEST_F(Fights, AMoonsEnergyBallHurtsForTheEclipse) {
    Enter(HallOf("eclipse"), 2);
    for (const Ref<BossAI>& each : Bosses()) each->CancelCalls(), each->SetMoveDirection({});
    const Ref<BossAI06Child> moon = FindOfType<BossAI06Child>();
    hero->role_attribute->armor = hero->role_attribute->max_armor = 0;
    hero->role_attribute->hp = 4;
    // Close below the moon and with 4 health, so that the ball itself fells him.
    hero->SetPosition(moon->Position() - Vec2{0, .7f});
    moon->Attack(BossAI06Child::energy_ball);
    // The shots that come with it are put away at once; otherwise one of them could be what kills
    // the hero.
    for (const Ref<RGBullet>& pearl : FindAllOfType<RGBullet>()) pearl->object()->SetActive(false);
    Application::Run(.1);
    ASSERT_TRUE(hero->dead);
    // The moon struck, but the run has to name its master.
    EXPECT_EQ(EndedRun::Last()->ended_by, "boss_eclipse");
}

TEST_F(Fights, TheWidowsFieldPullsTheHero) {
    Enter(HallOf("widow"), 2);
    const Ref<BossAI> widow = Bosses().front();
    widow->CancelCalls();
    widow->SetMoveDirection({});
    hero->SetPosition(widow->Position() + Vec2{6, 0});
    widow->Find("gravity")->SetActive(true);
    Application::Run(1);
    const float pulled = 6 - Distance(hero->Position(), widow->Position());
    EXPECT_GT(pulled, .5f);
    // Pulled by less than half of what he runs in that second, he still gains ground when he runs
    // straight away.
    EXPECT_LT(pulled, hero->role_attribute->speed / 2);  // whoever runs gets away
}

// What fires by itself where it is put must hurt heroes, and not its boss.
TEST_F(Fights, BeamsBlastsAndWhatFallsHurtAHeroWhoStandsStill) {
    struct Case {
        const char *boss, *event;
        Vec2 hero;           // from the boss
        bool grown = false;  // its hands are higher then, and a level beam must not pass over the hero's head
    };
    // The events are sent to the boss directly, without its clip. That leaves out its choice and
    // its aiming, and tests what the attack puts into the hall.
    const Case cases[] = {{"beacon", "InAtk01", {6, 0}},       {"nebula", "InAtk03", {-6, 0}},       {"koi", "InAtk04", {1.8f, 0}},
                          {"seller", "InAtk02", {1.8f, 0}},    {"seller", "InAtk05", {5, 0}},        {"porter", "InAtk01", {6, 0}},
                          {"belfry", "InAtk03_1", {-2.5f, 0}}, {"hermit", "InAtk04", {5.75f, 0}},    {"foreman", "InAtk02", {0, 4}},
                          {"rider", "InAttack05", {6, 0}},     {"beacon", "InAtk01", {6, 0}, true},  {"nebula", "InAtk03", {-6, 0}, true},
                          {"sexton", "InAtk05H1", {0, -5}},    {"sexton", "InAtk05H1", {6, 0}, true}};
    for (const Case& c : cases) {
        Enter(HallOf(c.boss), 2, [&](BattleData& run) {
            if (c.grown) run.factors = {emBattleFactor::ExEnemy};
        });
        const Ref<BossAI> boss = Bosses().front();
        // The Belfry's gargoyles shoot too, and their hits would be taken for the boss's.
        for (const Ref<RGEController>& gargoyle : room->wall_group->GetAllInChildren<RGEController>()) Destroy(gargoyle->object());
        boss->CancelCalls();
        // With such a cycle no further decision falls due during the 4 s that are watched.
        boss->scout_rate = 1000;
        boss->role_attribute->speed = 0;
        hero->SetPosition(boss->target_point = boss->Position() + c.hero);
        boss->target_obj = hero->object();
        Application::Run(.1);
        const int health = boss->role_attribute->hp;
        boss->object()->Send(c.event);
        bool hurt = false;
        for (double t = 0; t < 4 && !hurt; t += frame) {
            const int before = hero->role_attribute->hp + hero->role_attribute->armor;
            Application::Step(frame);
            hurt = hero->role_attribute->hp + hero->role_attribute->armor < before;
        }
        EXPECT_TRUE(hurt) << c.boss << " " << c.event << (c.grown ? ", grown" : "");
        // Also covers the boss's own health: what it has put down must not turn on it.
        EXPECT_EQ(boss->role_attribute->hp, health) << c.boss << " " << c.event;
    }
}

// Bosses aim from foot to foot, and fire from hands and heads that are higher than a hero, above all when they are grown.
TEST_F(Fights, AimedAttacksDoNotPassOverAHeroWhoStandsLevelWithTheBoss) {
    const std::pair<const char*, std::string> aimed[] = {
        {"koi", "25"},    {"pruner", "12"},    {"porter", "23"}, {"beacon", "14"},  {"crucible", "5"}, {"candelabrum", "5"},
        {"tinker", "13"}, {"lampeater", "14"}, {"hearth", "2"},  {"sexton", "35"},  {"widow", "4"},    {"juggler", "124"},
        {"rider", "246"}, {"seller", "1"},     {"nebula", "3"},  {"foreman", "14"}, {"fuse", "1"},     {"twins", "12"}};
    for (const auto& [name, attacks] : aimed)
        for (const bool grown : {false, true}) {
            Enter(HallOf(name), 2);
            const Ref<BossAI> boss = Bosses().front();
            for (const Ref<BossAI>& each : Bosses()) each->scout_rate = 1000, each->role_attribute->speed = 0, each->CancelCalls();
            // Only the picture, with the hands in it, is enlarged, so the muzzles rise while the
            // feet stay where they are.
            boss->Find("img")->SetLocalScale(grown ? 1.5f : 1);
            for (float side = 1; const char attack : attacks) {
                // Changes sides with each attack, first left and then right, so both ways of
                // facing occur where a boss has more than one.
                side = -side;
                EXPECT_TRUE(Hurts(boss, std::string("atk_") + attack, {6 * side, 0})) << name << " " << attack << (grown ? ", grown" : "");
            }
        }
}

TEST_F(Fights, AttacksThatFireWithTheirChoiceAreAnnouncedBeforeIt) {
    struct Case {
        const char *boss, *pose, *shot;
        bool meanwhile = false;  // it fires beside other attacks, whose poses go first
    };
    for (const Case& c : {Case{"sexton", "whirls", "foe_wax_far"},
                          {"eclipse", "aims", "boss_seeker"},
                          {"eclipse", "swells", "boss_lingering_ember"},
                          {"astronomer", "fans", "boss_flagging_needle", true},
                          {"wisteria", "whirls", "boss_petal"}}) {
        SCOPED_TRACE(std::string(c.boss) + " " + c.pose);
        Enter(HallOf(c.boss), 2);
        const Ref<BossAI> boss = Bosses().front();
        boss->GetHurt(1, {});
        // A shot counts if it comes from this boss and its name begins as given, since copies
        // carry an ending.
        const auto fired = [&] {
            return std::ranges::any_of(FindAllOfType<RGBullet>(), [&](const Ref<RGBullet>& shot) {
                return shot->source_objcet == boss->object() && shot->Name().starts_with(c.shot);
            });
        };
        std::deque<std::string> poses;                          // of the last half second
        for (double t = 0; t < 2000 && !fired(); t += frame) {  // some choose it seldom
            poses.push_front(PoseOf(boss));
            // Keeps the latest 12 frames, .48 s, with the newest in front. Early on the list is
            // filled up with empty poses, so a shot without warning fails as well.
            poses.resize(12);
            if (boss->IsCallPending("Atk3CreateBullet")) boss->CallLater("EndAtk3", 0);  // no choice can be foreseen through a spray
            Wait(frame);
        }
        EXPECT_TRUE(fired());
        // Three empty frames are .12 s of grace. Below, the pose itself must have stood for at
        // least 9 of the 12, or .36 s.
        EXPECT_LE(std::ranges::count(poses, ""), 3);
        if (!c.meanwhile) { EXPECT_GE(std::ranges::count(poses, c.pose), 9); }
    }
}

TEST_F(Fights, EachOfTheLastSixLeadsToItsOwnStoneAndStatement) {
    for (const Hall& hall : halls) {
        if (hall.stone < 0) continue;
        SCOPED_TRACE(hall.boss);
        // Ends one game and opens another for each hall, so that errors are checked hall by hall
        // and nothing of the last run is carried over.
        TearDown();
        SetUp();
        PlayerSaveData::room_level = 10;  // or the statement would stop to show what the home gains
        Enter(hall, 1);
        // Set to a wrong stone on purpose, the next one round (5 becomes 0), so that the right one
        // can come only from the boss's fall.
        PlayerSaveData::magic_stone_index = (hall.stone + 1) % 6;
        for (const Ref<BossAI>& boss : Bosses()) Kill(boss);
        Wait(for_the_gate);
        // Goes straight to the level after the last bosses, where the stone stands.
        BattleData::data().levelIndex = RGGameProcess::Inst()->this_index = 16;
        Scene::Load("Scene_Game");
        Application::Run(2);
        const Ref<ObjectMagicStone> stone = FindOfType<ObjectMagicStone>();
        ASSERT_TRUE(stone);
        EXPECT_EQ(stone->stone_type, hall.stone);
        const Ref<Object> honoured =
            ResourcesUtil::Load("window_certificate")->Find("panel/boss_sprites/boss" + std::to_string(stone->stone_type));
        // The certificate shows the boss that belongs to the stone; for the twins it is the
        // Damper.
        EXPECT_EQ(honoured->Get<Image>()->sprite.Name(), (hall.boss == "twins" ? "damper" : hall.boss) + "_idle");
        // The stone ends the run here, so no gate may lead on, not even a hidden one.
        EXPECT_FALSE(FindOfType<RGTransferGate>(true));
        EXPECT_FALSE(stone->GetInParents<RGRoomX>()->isBattleRoom());
        stone->ItemTrigger(RGGameSceneManager::GetInstance()->controller);
        // Gives the scene up to 500 * .04 = 20 s to change.
        for (int i = 0; i < 500 && Scene::Name() != "Statements"; ++i) Application::Step(frame);
        Application::Run(2);
        FindOfType<UIStatement>()->OnBtnClick();
        // Twenty rounds of half a second: a window that opens later is closed in a later round.
        for (int i = 0; i < 20; ++i, Application::Run(.5))
            for (const Ref<RGUIWindow>& window : FindAllOfType<RGUIWindow>())
                if (window->awake) window->Close();  // the certificate of a won run stops the time
        const Sprite shown = FindOfType<UIStatement>()->Find("info/detial/stone_base/stone")->Get<Image>()->sprite;
        EXPECT_EQ(shown.Name(), Sprite::Frames("way_stone")[std::size_t(hall.stone)].Name());
    }
}

}  // namespace
