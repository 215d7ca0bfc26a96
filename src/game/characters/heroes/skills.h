// What the skills of several heroes do alike.
#pragma once

#include "game/bullets/bullet_info.h"
#include "game/characters/controller.h"
#include "game/characters/skin_data.h"

enum class emBuff;

Template SkillObjectOfSkin(RGController& hero);

float AimAngle(RGController& hero);     // in the world, for what flies
float StrikeAngle(RGController& hero);  // for what is mirrored with the hero instead of turned

// The records of what a hero makes without a weapon.
BulletInfo SkillShot(RGController& hero, const Template& kind, Vec2 from, float angle = 0, float speed = 0);
struct SkillHarm {
    int damage = 0;
    int critical = 0;  // percent
    int repel = 0;
};
DamageInfo SkillDamage(RGController& hero, const Template& kind, SkillHarm harm);
// A strike that stands in the air, mirrored as the hero is.
Ref<Object> SkillStrike(RGController& hero, const Template& kind, Vec2 at, SkillHarm harm);

// How far a hero gets that way before the nearest wall or shut door. Doors are felt for with a probe that wide.
float DashLength(RGController& hero, Vec2 direction, float most, float probe);
Tween Dash(RGController& hero, Vec2 way, float seconds);  // whatever is solid still stops it

float ChargeSpeed();                               // of skills that are charged while the button is held
void AddCharges(RGController& hero, int charges);  // all of them are ready then
void AddChargesOfLevels(RGController& hero);       // one for every fifth level of the defence mode

Ref<Object> ShowEffect(const std::string& name, const Ref<Object>& on);  // a child, placed as its template is
void PlaySkillSound(const Sound& sound);
bool HasTalent(emBuff talent);
bool StandsAt(RGController& hero, std::initializer_list<const char*> classes);  // before a thing of one of these
