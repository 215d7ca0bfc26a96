/*
 * Plays the game by itself, one step a frame, until a goal is reached or nothing moves on. The
 * lambda at the end reads the options and puts Play into options.done; Play picks a handler by the
 * scene's name, and Level hands a living hero to the mode. In Dungeon the first task that returns
 * true has the frame, from fighting down to exploring. The tasks share the hands, the ways, room,
 * goal and the clock moved, which StillMoving sets. End only marks the run as ended, so its
 * callers have to return after it.
 */
#include "player/player.h"

#include <cstdio>

#include "engine/interface/fingers.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/dungeon/chests.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/dungeon/transfer_gate.h"
#include "game/enemies/enemy_controller.h"
#include "game/enemies/enemy_infos.h"
#include "game/hud/buff_bar.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/objects/coin.h"
#include "game/objects/focus.h"
#include "game/objects/item_pickable.h"
#include "game/objects/magic_stone.h"
#include "game/objects/pots.h"
#include "game/objects/trade/ware.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/screens/home/hero_choice.h"
#include "game/screens/home/hero_widgets.h"
#include "game/screens/title/title.h"
#include "game/startup/options.h"
#include "game/startup/start.h"
#include "game/weapons/weapon.h"
#include "game/windows/window.h"
#include "player/frame_watch.h"
#include "player/shopping.h"
#include "player/skill_sense.h"
#include "player/weapon_sense.h"

static constexpr double patience = 120;  // seconds of game time in which something has to move on
static constexpr int most_defeats = 10;

static Ref<RGController> Hero() { return Focus::OwnHero(); }

bool CodePlayer::Play() {
    if (ended) return true;
    party.KeepPace();
    if (party && !digest) digest.emplace();
    if (digest) digest->Watch();
    hands.Frame();
    // What was known of the old scene is dropped here: held buttons, traps, ways, the things given
    // up, the room and the goal.
    if (scene != Scene::Name()) {
        hands.LetGo();
        scene = Scene::Name();
        ways.hazards.Survey({});
        ways.Look();
        left.clear();
        room = nullptr, goal = nullptr;
        if (scene == "Scene_Game") Tell("begins");
        // Stays true from the first shared game on, so that Title can tell a company that has
        // split from one that has yet to meet.
        has_met = has_met || GameUtil::IsMultiGame();
    }
    // Screen is asked last, so a mode is bothered neither while a scene loads nor after
    // StillMoving has ended the run.
    if (!StillMoving() || Scene::Loading() || mode->Screen(*this)) return ended;
    // Before AnswerWindows, since HeroRoom calls that itself, and only while there is no hero.
    if (scene == "HeroRoom") return HeroRoom(), ended;
    if (AnswerWindows()) return ended;
    if (scene == "Title") Title();
    if (scene == "Multi_Room") party.WaitingRoom(*this);
    if (scene == "Loading") Loading();
    if (scene == "Scene_Game" || scene == "Scene_Tutorial") Level();
    if (scene == "Statements") Statement();
    return ended;
}

// The code is 0 for a run that came to its end, 1 for one that got stuck, fell too often or lost
// its company, and 2 for a wish that can't be granted. Once ended is set, Play returns true before
// it does anything else.
void CodePlayer::End(int code, const std::string& why) {
    if (!beaten.empty()) std::printf("Beaten:");
    for (const std::string& foe : beaten) std::printf(" %s%s", foe.c_str(), foe == *beaten.rbegin() ? "\n" : "");
    std::printf("%s\n", why.c_str());
    if (const int errors = ErrorsLogged()) std::printf("%d errors were logged\n", errors);
    std::printf("The skill was cast %d times.\n", casts);
    std::fflush(stdout);
    ended = true;
    Application::Quit(code);
}

void CodePlayer::Tell(const std::string& what) {
    const Ref<RGController> hero = Hero();
    const Ref<RGGameProcess> run = RGGameProcess::Inst();
    // The run's finds may name other things too; only names that EnemyInfos knows go into beaten.
    for (const auto& [name, count] : run->finds.object2Objtain)
        if (EnemyInfos::info().GetEnemyById(name)) beaten.insert(name);
    const std::string where = room ? "room " + std::to_string(room->room_x) + "/" + std::to_string(room->room_y) : "level";
    std::printf("level %2d  %-9s %-7s %7.1f s", run->this_index, where.c_str(), what.c_str(), Time::Now());
    if (hero && hero->role_attribute) std::printf("  health %d/%d", hero->role_attribute->hp, hero->role_attribute->max_hp);
    std::printf("  kills %d  coins %d\n", run->kill_count, run->coin_value);
    std::fflush(stdout);
}

// --- Does anything move on? ---

bool CodePlayer::StillMoving() {
    // Once in 60 frames, all that can move on is put into one text and compared with the last.
    // Rooms in the states 0, 2 and 1 add "021", and the health of the foes in the room is summed,
    // so that a long fight counts as progress while they lose any.
    if (Time::Frame() % 60) return true;
    std::string now = Scene::Name() + " " + mode->Progress();
    int health = 0;
    if (scene == "Scene_Game" || scene == "Scene_Tutorial") {
        now += " " + std::to_string(mode->Reached());
        const Ref<RGGameProcess> run = RGGameProcess::Inst();
        now += " " + std::to_string(run->this_index) + " " + std::to_string(run->kill_count);
        if (const Ref<MapManagerLevel> level = MapManagerLevel::Instance())
            for (const Ref<RGRoomX>& each : level->all_room)
                if (each) now += char('0' + each->process);
        if (room)
            for (const Ref<RGEController>& foe : room->object()->GetAllInChildren<RGEController>())
                if (!foe->dead && foe->role_attribute) health += foe->role_attribute->hp;
        now += " " + std::to_string(health);
    }
    // More than this limit hangs on moved: ShakesLoose, the fighter's boldness and the patience
    // with straw guards go by it too.
    if (now != state) state = now, moved = Time::Real();
    const bool waits = NetControllerManager::netContinue;  // for the next level, however long the others take
    if (Time::Real() - moved < patience || mode->Aimless() || waits) return true;
    const Ref<RGController> hero = Hero();
    std::string where = scene;
    if (hero)
        where += Format(" at {0}/{1}", {std::to_string(int(FeetOf(hero->object()).x)), std::to_string(int(FeetOf(hero->object()).y))});
    if (goal) where += ", on the way to " + goal->Path();
    if (hero && hero->hand && hero->role_attribute)
        where += Format(", with {0} and {1} energy, {2}", {hero->GetHoldingWeaponName(), std::to_string(hero->role_attribute->energy()),
                                                           hero->target_obj ? "aims" : "sees nobody"});
    if (hero && hero->item_tf) where += ", before " + hero->item_tf->Path();
    if (const Ref<RGUIWindow> window = RGUIWindow::Uppermost()) where += ", behind " + window->object()->Path();
    // Solid things within .8 of the feet, apart from the hero's own parts: what may be blocking
    // him.
    if (hero)
        for (const Ref<Collider>& near : Physics::OverlapCircleList(FeetOf(hero->object()), .8f))
            if (!near->trigger && !near->object()->IsChildOf(hero->object())) where += ", beside " + near->object()->Path();
    if (room)
        for (const Ref<RGEController>& foe : room->object()->GetAllInChildren<RGEController>())
            if (!foe->dead)
                where += Format(", {0} {1} at {2}/{3}", {foe->awake ? "fights" : "sleeps", foe->enemy_id,
                                                         std::to_string(int(foe->Position().x)), std::to_string(int(foe->Position().y))});
    End(1, "Nothing has moved on for " + std::to_string(int(patience)) + " seconds: " + where + " (--at " +
               std::to_string(int(Time::Real())) + ")");
    return false;
}

// --- Screens ---

bool CodePlayer::TapNamed(const char* path) {
    const Ref<Object> found = FindObject(path);
    const Ref<Selectable> button = found ? found->Get<Selectable>() : nullptr;
    return button && hands.Tap(button);
}

// Closes whatever lies over the game; where it can't be closed, it takes what is offered first.
bool CodePlayer::AnswerWindows() {
    const Ref<RGUIWindow> uppermost = RGUIWindow::Uppermost();
    if (!uppermost || uppermost->Get<TitleWindow>()) return false;  // a company meets in one of those
    hands.Stick({});
    hands.Hold(Hands::attack, false);
    // A store that is left without a login asks for ever.
    if (uppermost->Name() == "bridge_login") return hands.Tap(uppermost->Find("log_in")->Get<Selectable>()), true;
    Ref<Selectable> choice;
    for (const Ref<RGUIWindow>& window : FindAllOfType<RGUIWindow>()) {
        if (!window->awake) continue;
        for (const Ref<Selectable>& button : window->object()->GetAllInChildren<Selectable>()) {
            if (!button->Usable() || !Reachable(*button)) continue;
            // The first usable button is kept until one marked first comes along; a button that
            // closes or cancels ends the search at once.
            if (!choice || button->first) choice = button;
            if (button->key == "Cancel" || button->Name() == "btn_close" || button->Name() == "close") {
                hands.Tap(button);
                return true;
            }
        }
    }
    hands.Tap(choice);
    // True even if nothing could be tapped: the game beneath gets no orders while a window is
    // open.
    return true;
}

void CodePlayer::Title() {
    const Ref<UITitle> title = FindOfType<UITitle>();
    if (!title) return;
    // Once for each player, and before Grant and the taps, so that the saved game is ready when
    // they need it.
    if (!std::exchange(prepared, true)) {
        // The max leaves a count above 1 as it is.
        if (!mode->Newcomer())
            PlayerSaveData::has_tutorial = 1, PlayerSaveData::first_in_room = std::max<int>(PlayerSaveData::first_in_room, 1);
        mode->Prepare();
    }
    if (wish.asked && !wish.Grant()) return End(2, NameOf(wish.hero) + " has no skin " + std::to_string(wish.skin) + ".");
    if (!title->anim->GetBool("show_btn_bar")) return void(TapNamed("/Canvas/title_scene/tap"));
    if (party) return has_met ? End(1, "The company has broken up.") : party.Title(*this);
    TapNamed(PlayerSaveData::has_save_date ? "/Canvas/title_scene/button_bar/btn_continue" : "/Canvas/title_scene/button_bar/btn_new_game");
}

void CodePlayer::HeroRoom() {
    if (done) {
        // The run is over and back here: a host stays up to 30 seconds for his guests, then Home
        // has the last word.
        if (!party.WaitsForGuests()) mode->Home(*this);
        return;
    }
    // Once for the hero, once for what he wears.
    const Ref<UIChoseHero> choice = FindOfType<UIChoseHero>();
    if (choice && choice->awake) {
        // A tap on a figure may have met its neighbour.
        const int wanted = choice->skin_mode ? wish.skin : int(wish.hero);
        const int shown = choice->skin_mode ? choice->_skin_index : choice->char_index;
        Ref<Object> next = choice->Find("mask_down/btn_ok");
        // Each frame compares what is shown with the wish and taps one thing, until only btn_ok is
        // left. Hero 3 is the figure c4, since those names count from 1. The skill is looked at
        // only once the figure is right.
        if (wish.asked && shown != wanted)
            next = choice->Find("choices/c" + std::to_string(wanted + 1));
        else if (wish.asked && choice->Figure(choice->char_index)->skillIndex != wish.skill)
            next = choice->skillList->Child(wish.skill + 1);
        hands.Tap(next->Get<Selectable>());
        return;
    }
    const Ref<RGController> hero = Hero();
    if (!hero) {
        if (AnswerWindows()) return;  // what the last run has unlocked
        for (const Ref<UIBtnChoseHero>& figure : FindAllOfType<UIBtnChoseHero>())
            if (figure->index == int(wish.hero)) hands.Tap(figure->GetInChildren<Selectable>());
        return;
    }
    // WaitsForHost also sets up the host's controller, so it has to be asked before anybody enters
    // the portal.
    if (!hero->awake || Party::WaitsForHost()) return;
    // In company every mode begins at the portal.
    (party ? PlayedMode::Make("normal") : mode)->Enter(*this, hero);
}

void CodePlayer::Loading() {
    const Ref<UIBuffBar> talents = FindOfType<UIBuffBar>();
    if (!talents || !talents->can_click) return;
    const int middle = UIBuffBar::slots / 2;
    if (Hands::kind != Hands::fingers) {
        // Another place each time, so that it has to go there.
        const int wanted = middle - 1 + int(BattleData::data().buffs.size()) % 3;
        // With 0, 1 or 2 talents so far, wanted is middle - 1, middle or middle + 1, and with 3 it
        // starts over. A frame turns by one step at most, and the button is pressed only on the
        // wanted card.
        if (talents->focus_index == wanted) return hands.Press(Hands::attack);
        return hands.Turn(talents->focus_index > wanted ? -1 : 1);
    }
    // A negative index means that no card is in focus; then it takes the middle one.
    const int slot = talents->focus_index >= 0 ? talents->focus_index : middle;
    if (const Ref<Object> card = talents->buff_grid->Child(slot)) hands.Tap(card->Get<Selectable>());
}

void CodePlayer::Statement() {
    // Set before the tap below leaves the statement, since HeroRoom tells by done whether to end
    // the run or to begin another.
    done = done || (mode->Won() && !PlaysOn());
    for (const Ref<Selectable>& button : FindAllOfType<Selectable>())
        if (button->first) hands.Tap(button);
}

// --- The dungeon ---

void CodePlayer::Toughen(const Ref<RGController>& hero) {
    RoleAttributePlayer& made_of = *hero->role_attribute;
    // The limit of 100 also marks who has been toughened: 6 becomes 600 and is left alone from
    // then on. That makes it fit to be called in every frame, for whichever hero there is.
    if (!sturdy || made_of.max_hp >= 100) return;
    made_of.max_hp *= 100;
    made_of.hp = made_of.max_hp;
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->UpdateHpBar();
}

void CodePlayer::Level() {
    const Ref<RGController> hero = Hero();
    if (!hero || !MapManager::Instance()) return;
    if (party && !RGGameInfo::Inst()->isSetUp()) return;  // the level is over, and stays until all are ready
    // Once reached, it stays so, even if Reached should fall again.
    done = done || mode->Reached() >= until;
    if (hero->dead) {
        hands.LetGo();
        // From the second dead frame on last_level is -1, until he is up again, so a fall is told
        // and counted once, however long he lies there.
        if (last_level >= 0) Tell("death");
        if (last_level >= 0 && !mode->Aimless() && ++defeats == most_defeats)
            End(1, "The hero has fallen " + std::to_string(defeats) + " times.");
        last_level = -1;
        return;
    }
    last_level = RGGameProcess::Inst()->this_index;
    if (!hero->awake) return;
    Toughen(hero);
    // Each new hero gets the counter once. It captures this, so the player has to outlive the
    // hero's skill event; options.done keeps him alive.
    if (std::exchange(counted, hero) != hero) hero->OnRoleSkillStart.Add([this] { ++casts; });
    if (done) return party.WaitsForGuests() ? hands.LetGo() : mode->Finish(*this, hero);
    if (!Party::AllArrived()) return;
    mode->Play(*this, hero);
}

// The last resort, whatever holds it up: now and then it walks off to some side, hitting what is there, and begins anew from there.
bool CodePlayer::ShakesLoose(const Ref<RGController>& hero) {
    constexpr double first = 45, every = 12, lasts = 4;  // seconds
    // The bouts begin 45 seconds after the last progress and come every 12. After 46 seconds stuck
    // is 1 and it acts; after 50 it is 5 and the usual play goes on; after 58 it is 13 and the
    // next bout runs.
    const double stuck = Time::Real() - moved - first;
    if (stuck < 0 || std::fmod(stuck, every) > lasts) return false;
    // Another direction every two seconds. Steps of 137.5 degrees come back to the same one only
    // after 144 turns.
    const int turn = int(moved) + int(stuck / 2);
    hands.Stick(Direction(float(turn) * 137.5f));
    // Beside an item the same button would use it, as Use does, instead of striking.
    hands.Hold(Hands::attack, !hero->in_item() && Time::Frame() % 60 < 45);
    hands.Hold(Hands::skill, Time::Frame() % 30 < 15);
    ways.Look();
    return true;
}

// Spikes rise and fall also when the fight is over: nobody waits on them for what a chest gives.
bool CodePlayer::LeavesSpikes(const Ref<RGController>& hero) {
    const Vec2 here = FeetOf(hero->object());
    // Without BravesSpikes this would turn him back while GoTo is crossing on purpose.
    if (!ways.hazards.OnSpikes(here, .25f) || BravesSpikes()) return false;
    // Rings from near to far with 16 directions in each, so the first that fits is the shortest
    // way out. If none does, the other tasks go on from where he stands.
    for (float far = .5f; far <= 4; far += .5f)
        for (int way = 0; way < 16; ++way) {
            const Vec2 direction = Direction(float(way) * 22.5f);
            if (ways.hazards.OnTrap(here + direction * far) || Ways::Room(here, direction, far) < far) continue;
            hands.Hold(Hands::attack, false);
            hands.Stick(direction);
            return true;
        }
    return false;
}

void CodePlayer::Dungeon(const Ref<RGController>& hero) {
    const Ref<MapManagerLevel> level = MapManagerLevel::GetInstance();
    if (!level || level->all_room.empty()) return;
    if (party) {
        // The level's own notion of where the hero is follows whoever entered a room last.
        level->this_room_x = int(hero->Position().x) / MapManagerLevel::cell;
        level->this_room_y = int(hero->Position().y) / MapManagerLevel::cell;
        // A fight that friends have begun counts for this player too, even if he is in another
        // room.
        for (const Ref<RGRoomX>& each : level->all_room)
            if (each && each->FightIsOn()) level->the_room = each;
    }
    if (!(level->the_room == room)) {
        room = level->the_room;
        ways.hazards.Survey(room ? room->object() : Ref<Object>());
        ways.Look();
        if (room) Tell("entered");
    }
    // Before ShakesLoose, which may end the frame, so that the watch on the spikes has no gaps.
    ways.hazards.WatchSpikes();
    if (ShakesLoose(hero)) return;
    // Foes sleep until somebody enters their room, and can't be hurt before.
    const Ref<RGEController> foe = hero->target_obj ? hero->target_obj->GetInParents<RGEController>() : Ref<RGEController>();
    // What pours out of a rift has no end: it fights only those who come close, and walks on.
    const bool passing = foe && foe->temp_enemy && Distance(foe->Position(), hero->Position()) > 4;
    // It practises on a rest room's straw guards, and walks on when they outlast that.
    const bool outlasts = foe && foe->object()->Get("EnemyDummy") && Time::Real() - moved > 10;
    if ((room && room->FightIsOn()) || (foe && foe->awake && !passing && !outlasts && !foe->object()->Get("EnemyAIStake"))) {
        // Forgotten, so that Collect looks around anew after the fight.
        goal = nullptr;
        // Nothing for the first 4 seconds without progress, then one more for every 4: it is 1 at
        // 8 seconds and 2 at 12.
        fighter.boldness = std::max(0.f, float(Time::Real() - moved) - 4) / 4;
        return fighter.Fight(hero);
    }
    // Outside a fight the skill is held only if the hero must stand still and still wants it; in
    // all other cases this lets go of it.
    hands.Hold(Hands::skill, MustStandStill(*hero) && WantsSkill(*hero, false));
    // For room 2/1 that is two cells across and one up, and from there on to the middle.
    const Vec2 middle = Vec2(level->this_room_x, level->this_room_y) * MapManagerLevel::cell + RGRoomX::middle;
    if (LeavesSpikes(hero)) return;
    // A fallen friend and the shared chest go before loot, since others depend on them.
    if (Party::HelpsUp(*this, hero) || party.OpensBigChest(*this, hero)) return;
    if (Collect(hero, middle) || Gather(hero, middle) || Explore(hero, level)) return;
    hands.Hold(Hands::attack, false);
    hands.Stick({});
}

// It goes over spikes while they are down, or after some seconds, where they take turns, all the same.
bool CodePlayer::WaitsForSpikes(Vec2 here, Vec2 next) {
    // Looks .8 ahead, with .6 around that point, and only from firm ground: whoever is on a trap
    // already must not stop there.
    const bool before = ways.hazards.OnSpikes(here + (next - here).Normalized() * .8f, .6f) && !ways.hazards.OnTrap(here);
    // After 8 seconds the clock starts anew, which makes waiting and crossing take turns: seen at
    // 10, it waits until 14, may cross until 18, and then waits again.
    if (before && Time::Now() - spikes_seen > 8) spikes_seen = Time::Now();
    return before && !BravesSpikes();
}
bool CodePlayer::BravesSpikes() const {
    const double waited = Time::Now() - spikes_seen;
    return waited >= 4 && waited < 8;
}

bool CodePlayer::GoTo(const Ref<RGController>& hero, Vec2 place, float near) {
    const Vec2 here = FeetOf(hero->object());
    const std::optional<Vec2> next = ways.Next(here, place, near);
    // No way there: the hands are left as they were, and the caller has to choose something else.
    if (!next) return false;
    // Held up by a corner: round it by way of the middle of its cell.
    if (Distance(here, stood) > .5f || Time::Now() - std::exchange(walked, Time::Now()) > .5) stood = here, stood_since = Time::Now();
    // Waiting restarts stood_since, so patience before spikes isn't taken for being held up.
    if (WaitsForSpikes(here, *next)) return hands.Stick({}), stood_since = Time::Now(), true;
    const double held = Time::Now() - stood_since;
    // Cells are centred on whole numbers: from 3.7 it steers to 4, from 3.4 to 3. This lasts half
    // a second; then the plain way is tried again until 3 seconds are over.
    if (held > 1 && held < 1.5) return hands.Stick(Vec2{std::floor(here.x + .5f), std::floor(here.y + .5f)} - here), true;
    // Held up by somebody, whom the ways don't know: a few steps to some other side.
    if (held > 3 && Distance(here, place) > near + 1)
        aside = Direction(float(++asides) * 135), aside_until = Time::Now() + .6, stood_since = Time::Now();
    // Each sidestep lasts .6 seconds and turns 135 degrees further than the last, which goes
    // through eight directions before one comes again.
    if (Time::Now() < aside_until) return hands.Stick(aside), true;
    // As near as one can stand: on, into it.
    if (Distance(*next, here) < .2f) return hands.Stick(Distance(place, here) < .2f ? Vec2{} : place - here), true;
    if (!fighter.Step(hero, *next - here)) hands.Stick(*next - here);
    return true;
}

bool CodePlayer::Use(const Ref<RGController>& hero, const Ref<Object>& thing) {
    // What it takes replaces the weapon in its hand.
    const Ref<RGWeapon> offered = thing->Get<RGWeapon>();
    // Until the weapon that may go is in his hand, the button stays up, or he would give away
    // another one.
    const bool ready = !offered || fighter.Draw(hero, ToGiveUp(*hero, *offered));
    const bool there = hero->item_tf == thing;
    // Ten frames down and ten up, so that the button is pressed again and again and not held once.
    // On the way there it is let go.
    hands.Hold(Hands::attack, there && ready && Time::Frame() % 20 < 10);
    const Vec2 here = FeetOf(hero->object()), place = thing->Position();
    if (there) {
        hands.Stick({});
        return true;
    }
    // The button means something else here: a step back, and once more.
    if (Distance(here, place) > 2.5f) arrived = Time::Now();
    // The clock runs from the moment he is within 2.5. After two seconds without the thing
    // becoming item_tf he backs off for one, and then it starts anew.
    const double waited = Time::Now() - arrived;
    if (waited > 3) arrived = Time::Now();
    if (waited > 2) {
        float most = 0;
        for (int way = 0; way < 8; ++way) {
            const Vec2 direction = Direction(float(way) * 45);
            // Directions that lead towards the thing count as having no room, and the freest of
            // the others wins. If none has any, back keeps its old value.
            const float room = Dot(direction, here - place) < 0 ? 0 : Ways::Room(here, direction, 4);
            if (room > most) most = room, back = direction;
        }
        hands.Stick(back);
        return true;
    }
    // A thing may stand where he can't: a wider distance is tried only when there is no way to
    // come closer.
    for (const float near : {.3f, 1.5f, 2.6f})
        if (GoTo(hero, place, near)) return true;
    return false;
}

bool CodePlayer::Wants(const Ref<RGController>& hero, const Ref<Object>& thing) const {
    const Ref<Collider> shape = thing->Get<Collider>();
    if (!shape || !shape->ActiveAndEnabled()) return false;
    // Here can_open decides alone, and the tests below aren't asked.
    if (const Ref<RGChestRoomReward> reward = thing->Get<RGChestRoomReward>()) return reward->can_open;
    if (thing->Get<Chest>() || thing->Get<ItemPickable>() || thing->Get<RGChestMaterial>()) return true;
    if (thing->Get("ItemChestBattery") || (thing->Get("EnemyAI08") && !thing->Get<RGEController>()->awake)) return true;
    if (WorthTheVisit(*hero, thing)) return true;
    if (thing->Get<RGMountController>()) return !hero->mount;
    return Needs(*hero, thing);
}

Ref<Object> CodePlayer::Nearest(const Ref<RGController>& hero, Vec2 middle, const std::function<bool(const Ref<Object>&)>& wanted) {
    // One buffer for all calls: it holds up to 1024 hits and is overwritten by the next search.
    static std::vector<Ref<Collider>> found(1024);
    const int count =
        Physics::OverlapBoxAll(middle, Vec2(MapManagerLevel::cell, MapManagerLevel::cell), 0, found, ~MaskOf(layer_wall, layer_edge));
    Ref<Object> nearest;
    float least = 1e9f;
    for (int i = 0; i < count; ++i) {
        const Ref<Object> thing = found[std::size_t(i)]->object();
        const float distance = Distance(thing->Position(), FeetOf(hero->object()));
        // The distance comes first and wanted last, so that only things nearer than the best so
        // far are examined in full. At equal distance the first one stays.
        if (distance >= least || std::find(left.begin(), left.end(), thing) != left.end() || !wanted(thing)) continue;
        nearest = thing;
        least = distance;
    }
    return nearest;
}

bool CodePlayer::Collect(const Ref<RGController>& hero, Vec2 middle) {
    if (goal && (!goal->Active() || !Wants(hero, goal))) {
        // Still there but with its collider switched off: that is taken for an opened chest, and
        // starts the wait for what it gives.
        if (const Ref<Collider> shape = goal->Active() ? goal->Get<Collider>() : Ref<Collider>(); shape && !shape->Enabled())
            opened = Time::Now();
        goal = nullptr;
    }
    // What a chest gives has to come down before it can be taken.
    if (Time::Now() - opened < Ware::leaps_out + .1f) {
        // Returning true keeps Gather and Explore from walking away in the meantime.
        hands.LetGo();
        return true;
    }
    if (!goal && Time::Now() - looked > .5) {
        looked = Time::Now();
        goal = Nearest(hero, middle, [&](const Ref<Object>& thing) { return Wants(hero, thing); });
        began = Time::Now();
    }
    if (!goal) return false;
    // No way to it, or 20 seconds without success: it goes on the list that Nearest passes over
    // until the scene changes.
    if (!Use(hero, goal) || Time::Now() - began > 20) {
        left.push_back(goal);
        goal = nullptr;
    }
    return true;
}

// Coins and energy fly to whoever comes near.
bool CodePlayer::Gather(const Ref<RGController>& hero, Vec2 middle) {
    // Five seconds for each piece. One that is still there by then is given up for this scene; one
    // that has vanished needs no entry.
    if (loose && (!loose->Active() || Time::Now() - loose_since > 5)) {
        if (loose->Active()) left.push_back(loose);
        loose = nullptr;
    }
    if (!loose && Time::Frame() % 10 == 0) {
        // With a maximum of 180, energy is gathered from 159 downwards.
        const bool thirsty = hero->role_attribute->energy() < hero->role_attribute->max_energy - 20;
        loose =
            Nearest(hero, middle, [&](const Ref<Object>& thing) { return thing->Get<RGCoin>() && (thirsty || !thing->Get<RGEnergy>()); });
        loose_since = Time::Now();
    }
    if (!loose) return false;
    hands.Hold(Hands::attack, false);
    return GoTo(hero, loose->Position(), 2);
}

// Crates may stand all around a door. Without a target, shots and blows go where the hero walks.
bool CodePlayer::BreakThrough(const Ref<RGController>& hero, Vec2 place, float near) {
    // During the six seconds after a failure the plain way isn't tried, so he doesn't turn back
    // and forth between two ways.
    if (Time::Now() > breaks_until && GoTo(hero, place, near)) return true;
    if (Time::Now() > breaks_until) breaks_until = Time::Now() + 6;
    // Set for this one search only: other calls of GoTo must go on treating crates as obstacles.
    ways.through_crates = true;
    const bool found = GoTo(hero, place, near);
    ways.through_crates = false;
    // Strikes only after .3 seconds on one spot, when something is likely to be in the way.
    hands.Hold(Hands::attack, found && !hero->in_item() && Time::Now() - stood_since > .3 && Time::Frame() % 20 < 14);
    return found;
}

// To the nearest room that nobody has seen yet, and to the last one when there is no other.
bool CodePlayer::Explore(const Ref<RGController>& hero, const Ref<MapManagerLevel>& level) {
    // BreakThrough may have left the button down. At the way out it is left to Use.
    if (Time::Now() > breaks_until && !hero->CompareItem(way_out)) hands.Hold(Hands::attack, false);
    Ref<RGRoomX> next, last;
    float least = 1e9f;
    for (const Ref<RGRoomX>& each : level->all_room) {
        if (!each) continue;
        if (each->room_type == RoomKind::end) last = each;
        if (each->process != RoomState::not_entered || each->room_type == RoomKind::end) continue;
        // Counted in rooms, across plus up: from 1/1 to 3/2 it is 3.
        const float far = std::abs(float(each->room_x - level->this_room_x)) + std::abs(float(each->room_y - level->this_room_y));
        if (far < least) least = far, next = each;
    }
    if (next || (last && last->process == RoomState::not_entered)) {
        const Ref<RGRoomX> to = next ? next : last;
        // Its middle may be walled in; to be inside is enough.
        const float inside = std::max(5.f, float(std::min(to->room_width, to->room_height)) / 2 - 2);
        // For a room of 20 by 16, inside is 16 / 2 - 2 = 6; for 10 by 10 that would give 3, so 5
        // is used.
        return BreakThrough(hero, to->Middle(), inside);
    }
    if (!last) last = room;  // an arena has no last room, but a portal when it is won
    // Searched for only until something is found; a stone goes before a gate.
    if (!way_out && last && Time::Frame() % 30 == 0) {
        if (const Ref<RGTransferGate> gate = last->GetInChildren<RGTransferGate>()) way_out = gate->object();
        if (const Ref<ObjectMagicStone> stone = last->GetInChildren<ObjectMagicStone>()) way_out = stone->object();
    }
    // Stopping at 4.5 is well within the 6 that AllNear asks for, so whoever waits here counts as
    // near. Once there, the false lets Dungeon rest the hands.
    if (way_out && !Party::AllNear(way_out->Position()))
        return Distance(hero->Position(), way_out->Position()) > 4.5f && GoTo(hero, way_out->Position(), 3);
    return way_out && Use(hero, way_out);
}

// The program finds its scripted player here, for --autoplay.
static const bool known = [] {
    // These outlive the call that reads the options, because autoplayer needs them later, when it
    // makes the player.
    static HeroWish wish;
    static std::optional<Party> party;
    static std::shared_ptr<PlayedMode> mode;
    static std::optional<FrameWatch> watch;
    static int until = 2;
    static bool sturdy = false;
    autoplayer_options = [](std::vector<char*>& words) {
        if (TakeSwitch(words, "--time-frames")) watch.emplace();
        sturdy = TakeSwitch(words, "--sturdy");
        if (!TakeNumber(words, "--until", 100000, until)) return false;
        const std::optional<HeroWish> taken = HeroWish::Take(words);
        if (taken) wish = *taken;
        party = Party::Take(words);
        mode = PlayedMode::Take(words);
        // Wish, party and mode have all been read by now, so a mistake in one doesn't keep the
        // others from being checked. Hands::Take is reached only if they were right.
        return taken && party.has_value() && mode && Hands::Take(words);
    };
    autoplayer = [](Options& options) {
        if (wish.asked || !mode->UsesSavedGames()) options.files.clear();  // what it grants itself must not reach anybody's saved games
        const auto player = std::make_shared<CodePlayer>(until, sturdy, wish, mode);
        player->party = party.value_or(Party());
        // The function owns the player, who therefore lives as long as options.done does.
        options.done = [player] {
            // Stopped before Play and started after it, so that the time the player takes to think
            // is left out.
            if (watch) watch->Stop();
            const bool ended = player->Play();
            if (watch) {
                if (ended)
                    watch->Close();
                else
                    watch->Start();
            }
            return ended;
        };
    };
    return true;
}();
