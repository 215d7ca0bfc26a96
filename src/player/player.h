// A player made of code. It plays by the same touches as a person, from the title to the end of a run, and looks at the scene only to
// decide. Whatever stops it would stop people, too.
#pragma once

#include <set>

#include "player/digest.h"
#include "player/fighter.h"
#include "player/hero_wish.h"
#include "player/party.h"
#include "player/played_mode.h"

class RGRoomX;
class MapManagerLevel;

class CodePlayer {
public:
    CodePlayer(int until, bool sturdy, HeroWish wish = {}, std::shared_ptr<PlayedMode> mode = PlayedMode::Make("normal"))
        : until(until), sturdy(sturdy), wish(wish), mode(std::move(mode)) {}
    bool Play();  // once a frame; true when it has ended, with the program's exit code set

    // What the modes make use of.
    void Dungeon(const Ref<RGController>& hero);                        // fights, collects and explores a level of rooms
    bool Collect(const Ref<RGController>& hero, Vec2 middle);           // what lies in a room's square; false: nothing is left
    bool GoTo(const Ref<RGController>& hero, Vec2 place, float near);   // false: there is no way
    bool Use(const Ref<RGController>& hero, const Ref<Object>& thing);  // goes there first; false: there is no way
    bool TapNamed(const char* path);
    void Tell(const std::string& what);
    bool PlaysOn() const { return party && until > 17; }  // a company that has won begins another run
    void End(int code, const std::string& why);
    bool AnswerWindows();  // closes whatever lies over the game; false: nothing does

    Party party;
    int until;
    bool sturdy;
    HeroWish wish;
    int last_level = 0;   // -1 after a death
    int defeats = 0;      // too many of them end the game
    Ref<Object> way_out;  // of the level, once it has been seen
    Hands hands;
    Ways ways;
    Fighter fighter{hands, ways};

private:
    void Title();
    void HeroRoom();
    void Loading();
    void Level();
    void Statement();

    bool Explore(const Ref<RGController>& hero, const Ref<MapManagerLevel>& level);
    bool BreakThrough(const Ref<RGController>& hero, Vec2 place, float near);
    bool ShakesLoose(const Ref<RGController>& hero);
    bool LeavesSpikes(const Ref<RGController>& hero);
    bool WaitsForSpikes(Vec2 here, Vec2 next);
    bool BravesSpikes() const;
    bool Gather(const Ref<RGController>& hero, Vec2 middle);
    Ref<Object> Nearest(const Ref<RGController>& hero, Vec2 middle, const std::function<bool(const Ref<Object>&)>& wanted);
    bool Wants(const Ref<RGController>& hero, const Ref<Object>& thing) const;
    void Toughen(const Ref<RGController>& hero);
    bool StillMoving();

    bool ended = false;
    bool prepared = false, done = false;  // done: it has come far enough, and is on its way home
    std::optional<Digest> digest;         // only in company
    bool has_met = false;                 // its company
    std::shared_ptr<PlayedMode> mode;
    Ref<RGController> counted;  // whose casts it counts
    int casts = 0;
    std::string scene;
    Ref<RGRoomX> room;
    Ref<Object> goal;
    Ref<Object> loose;  // a coin or some energy
    double loose_since = 0;
    std::vector<Ref<Object>> left;  // not worth another try
    double looked = 0, began = 0, moved = Time::Real(), arrived = 0, opened = -10;
    Vec2 back, stood, aside;
    double stood_since = 0, walked = 0, aside_until = 0, breaks_until = 0, spikes_seen = -10;
    int asides = 0;
    std::string state;             // changes when something moves on
    std::set<std::string> beaten;  // kinds of foes
};
