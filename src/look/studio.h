// A real level whose first room is the one that is wanted, with a real hero in it.
#pragma once

#include "look/wishes.h"

class RGController;
class RGEController;
class RGRoomX;

class Studio {
public:
    Wishes wishes;
    Ref<RGController> hero;  // none in a scene without one
    Ref<RGRoomX> room;
    Vec2 middle;  // of the picture

    explicit Studio(Wishes wishes) : wishes(std::move(wishes)) {}

    void Open(const std::string& room_name = "room_studio");  // raises an error if the level can't be built
    Ref<Object> Put(const std::string& name, Vec2 from_middle);
    void PutTargets();              // three foes before the hero, which stand still and outlast everything
    void PutBeside();               // what was wished
    void RunUntil(double seconds);  // since it opened; the hero can't die, and does what was wished

private:
    void OpenLevel(const std::string& room_name);
    void Frame();
    void Direct(const Ref<RGEController>& boss);
    std::vector<Ref<RGEController>> Foes() const;
    int frames = 0;
};
