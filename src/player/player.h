// A player made of code. It plays by the same touches as a person, from the title to the end of a run, and looks at the scene only to
// decide. Whatever stops it would stop people, too.
#pragma once

#include <set>

#include "player/fighter.h"
#include "player/hero_wish.h"

class RGRoomX;
class MapManagerLevel;

class CodePlayer {
public:
    CodePlayer(int until, bool sturdy, HeroWish wish = {}) : until(until), sturdy(sturdy), wish(wish) {}
    bool Play();  // once a frame; true when it has ended, with the program's exit code set

private:
    void Title();
    void HeroRoom();
    void Loading();
    void Level();
    void Statement();
    bool AnswerWindows();
    bool TapNamed(const char* path);

    bool Explore(const Ref<RGController>& hero, const Ref<MapManagerLevel>& level);
    bool Collect(const Ref<RGController>& hero, const Ref<MapManagerLevel>& level);
    Ref<Object> Choose(const Ref<RGController>& hero, Vec2 room);  // something worth going to
    bool Wants(const Ref<RGController>& hero, const Ref<Object>& thing) const;
    bool GoTo(const Ref<RGController>& hero, Vec2 place, float near);   // false: there is no way
    bool Use(const Ref<RGController>& hero, const Ref<Object>& thing);  // goes there first; false: there is no way
    void Toughen(const Ref<RGController>& hero);
    void Tell(const char* what);
    bool StillMoving();
    void End(int code, const std::string& why);

    int until;
    bool sturdy, ended = false;
    HeroWish wish;
    Ref<RGController> counted;  // whose casts it counts
    int casts = 0;
    Hands hands;
    Ways ways;
    Fighter fighter{hands, ways};
    std::string scene;
    Ref<RGRoomX> room;
    Ref<Object> goal, way_out;
    std::vector<Ref<Object>> left;  // not worth another try
    double looked = 0, began = 0, moved = 0, arrived = 0;
    Vec2 back, stood;
    double stood_since = 0;
    std::string state;  // changes when something moves on
    int defeats = 0, last_level = 0;
    std::set<std::string> beaten;  // kinds of foes
};
