// What a fighter is made of: its side, health and speed. Heroes have more of it (role_attribute_player.h).
#pragma once

#include "game/game.h"

class RoleAttribute : public Behaviour {
public:
    int camp = 0;          // 0 is the enemies' side
    float speed = 5;       // units a second
    float speed_rate = 0;  // added to 1, times speed
    int max_hp = 5;
    int hp = 5;
    float deviation = 0;                   // degrees added to those of its weapons
    int critical = 0;                      // percent added to that of its weapons
    std::string speed_change_id = "null";  // the timed speed change that runs; "null" for none
    float speed_change_value = 0;
    Event<void(float value, float max_value)> OnHpChanged;

    virtual int energy() { return 25; }  // only heroes run out of it
    virtual void SetEnergy(int) {}
    virtual void RestoreHealth(int value, bool sync);  // a loss where it is negative
    virtual void RestoreEnergy(int, bool, bool) {}

    void ChangeSpeed(std::string id, float value, float time);
    void ChangeSpeedNE(std::string id, float value, float time);  // without the effect
    void SpeedBack();
};
