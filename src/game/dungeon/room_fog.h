// Fog and darkness in rooms.
#pragma once

#include "game/game.h"

// A cloud that drifts to the right, comes slowly and goes slowly.
class RoomFog : public Behaviour {
public:
    float move_speed = .5f;  // units a second
    float fade_speed = .33f;
    Ref<SpriteRenderer> img;

    void WhenCreated() override;
    void EveryFrame() override;
    void FadeIn();
    void FadeOut(float duration);  // begins after so many seconds; then the cloud is gone
    void SetWidth(int width);      // it fades when it has crossed so many units

private:
    Routine FadingIn();
    Routine FadingOut(float duration);
};

// Sends clouds through its room, from time to time.
class RoomFogCreator : public Behaviour {
public:
    int width = 0, height = 0;
    Template proto;

    void WhenStarted() override;
    void CreateFog();

private:
    Routine Releasing();
};

// A line between two areas: the one that this device's hero isn't in lies in the dark. He comes from the left.
class RoomMaskTrigger : public Behaviour {
public:
    Ref<Object> leftObject, rightObject;
    float fadeSpeed = 5;

    void WhenCreated() override;
    void EveryFrame() override;  // a friend's fight takes him along without a step across the line

private:
    bool hero_is_left = true;

    Routine Cover(Ref<Object> area, bool dark);
};

// Whoever walks into it meets a ghost of themselves.
class GhostFog : public Behaviour {
public:
    Template phantom, smoke;
    Sound audioClip;

    void TriggerEnter(Ref<Collider> other) override;
};
