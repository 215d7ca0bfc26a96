// How a boss looks while it fights: the camera leans towards it, it announces each attack with a pose, it wears other pictures once it is
// angry, and its end shakes the hall. Nothing here changes the fight.
#pragma once

#include "game/game.h"

class RGEBossController;
class RGRoomX;

class BossPresence : public Behaviour {
public:
    float weight = .9f;        // for the camera, beside the hero's 1
    bool keeps_parts = false;  // its corpse still shows what hangs beside the body
    Sound voice;               // with which it enters; a roar if none is named
    bool bends = true;         // its body has a picture for each of its poses; else its clips pose its parts

    void WhenCreated() override;
    void EveryFrame() override;
    void AfterFrames() override;

    // Clips call these.
    void Announce(float seconds);           // it gathers itself under a sign for so many seconds of the clip, and then springs up
    void Pose(std::string name);            // after Announce: meanwhile it is "LOOK_name", with "omen_name" around it
    void DropParts();                       // of a corpse only the body stays
    void Crack();                           // while it falls, what it was lit by breaks out of it, here and there
    void Collapse();                        // it hits the floor, and goes out
    void Alternate(std::string parameter);  // flips it, so that clips can take turns

    void LookAway();  // the camera leaves it

    // For an attack that no clip leads up to. What a clip announces meanwhile goes first.
    void Foretell(const std::string& name, float seconds);

private:
    Ref<RGEBossController> boss;
    Ref<SpriteRenderer> body, warning, omen;
    Ref<Object> gaze;  // what the camera leans towards: its middle, or as far that way as leaves the hero in sight
    std::string calm_look;
    Vec2 above_head;  // where the sign is, unless it has grown
    bool watched = false;
    float gathering = 0, since = 0;  // seconds that it announces, and that have passed; 0: nothing is shown
    std::string pose;
    std::vector<Sprite> omen_frames;
    std::string foretold;
    double foretold_for = 0;  // the moment of that attack
    Sprite of_clip;           // what the pose hides

    bool Gathers() const { return since < gathering; }
    float Size() const { return Find("img")->LocalScale().y; }
    void ShowGathering();
    void ShowOmen();
    void AimCamera();
    static Rect WorthSeeing(const RGRoomX& hall, Vec2 hero);  // of a fight
    void Enter();
    void RearUp();
    void Fall();
    int cracks = 0;
    float entering = 0;  // seconds by the player's clock since the doors closed
};
