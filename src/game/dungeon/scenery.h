// What makes a place somebody's home: windows and hangings on the long wall, a seal worn into the floor, and furniture along the walls,
// some of it too heavy to walk through.
#pragma once

#include "game/game.h"

class RGAisle;
class RGRoomX;

class Scenery : public Component {  // beside the map manager
public:
    std::string place;               // the first word of its pictures
    std::vector<Template> windows;   // two units wide
    std::vector<Template> hangings;  // one unit wide
    std::vector<Template> things;    // stand along the walls
    std::vector<Template> puddles;   // lie on the floor
    Sprite rails;                    // a piece of a track that crosses the room
    Template seal;                   // in the middle of it

    static void Furnish(RGRoomX& room);
    void FurnishWall(RGRoomX& room) const;

private:
    void FurnishFloor(RGRoomX& room) const;
    void FurnishPassage(RGRoomX& room, const RGAisle& aisle) const;
    void LayRails(RGRoomX& room, int row) const;
};
