// Floors that do something to whoever stands on them. Each is one cell; its place is the middle of that cell's lower edge.
#pragma once

#include "game/game.h"

// Spikes. They wake when their room's fight begins, and rise and sink from then on.
class ObjectSting : public Behaviour {
public:
    int damage = 2;                      // enemies take half
    float offet_time = 0;                // seconds from the fight's beginning to their first rise
    float show_time = 1, hide_time = 2;  // seconds up, and down
    bool hit_player = true, hit_enemy = true;
    bool restless = false;  // they wait for no fight
    bool show_sting = false;
    bool can_hit = false;

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;
    void AddDelegate();
    void RemoveDelegate();
    void OnGameStateChange(int state);
    void ShowSting();
    void HideSting();
    void TurnCanHit();

private:
    void Show(bool up);
    Ref<SpriteRenderer> spikes;
};

// Lava. It burns whoever steps in while it flares.
class ObjectFireFloor : public Behaviour {
public:
    int damage = 1;

    void WhenCreated() override;
    void TriggerEnter(Ref<Collider> other) override;
};

// Lets all the lava of a scene flare together.
class LavaManager : public Behaviour {
public:
    std::vector<Sprite> riseSprites, lavaSprites, fallSprites;  // five, four and five
    std::vector<Ref<SpriteRenderer>> lavaRenderers;
    std::vector<Ref<Collider>> lavaCols;
    int _index = 0;           // the frame; 0 is the rest
    float _intervel = .125f;  // seconds of a frame
    float _time = 5;          // ... until the next one
    float _cd = 10;           // ... of the rest

    static Ref<LavaManager> GetManager();  // made when the first lava asks
    void EveryFrame() override;
    void Register(const ObjectFireFloor& floor);
    void UpdateSprite();
};

// Makes faster, or slower.
class ObjectSpeedUp : public Behaviour {
public:
    float speed_rate = .4f;   // enemies feel half
    bool speed_down = false;  // it is a mire: whatever keeps gas off keeps this off, too

    void WhenStarted() override { GetTrigger(); }
    void GetTrigger();
};
