/*
 * Decides from the hero's present state whether the skill button is down in this frame and how a
 * running skill bends the hero's movement. WantsSkill rules out riders, treats Elves apart, and
 * sends the other heroes through a shared pulse and CanCast before a rule for each type.
 */
#include "player/skill_sense.h"

#include "game/characters/heroes/assassin.h"
#include "game/characters/role_attribute_player.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/weapons/hand.h"

bool WantsSkill(RGController& hero, bool threatened) {
    if (hero.mount) return false;  // the button would get him off
    RoleAttributePlayer& made_of = *hero.role_attribute;
    const SkillInfo& skill = hero.skillInfo();
    // The pulse is down in frames 20 to 24 and up in 25 to 29, so a lasting wish becomes repeated
    // presses instead of one long hold.
    const bool first = hero.skillIndex == 0, beat = Time::Frame() % 10 < 5;
    // Without a target the distance is huge, so each range test below fails by itself.
    const float foe = hero.target_obj ? Distance(hero.target_obj->Position(), hero.Position()) : 1e9f;
    const bool sees_foe = foe < 14, hurt = made_of.hp < made_of.max_hp;

    if (hero.GetHeroType() == emHero::Elves) {
        // The rain is held until it is full. The stance is left at once, which lets the arrow fly.
        if (hero.skillCasting) return first ? beat : skill.time < skill.maxTime;
        return beat && made_of.skill_ready() && sees_foe && !(first && threatened);
    }
    if (!beat || !hero.CanCast()) return false;
    switch (hero.GetHeroType()) {
        // With 2 of 3 charges and no threat, the second skill waits; a threat releases it early,
        // but only with a foe nearer than 9.
        case emHero::Ranger: return first ? threatened : foe < 9 && (threatened || skill.count == skill.maxCount);
        case emHero::Mage: return first ? sees_foe : foe < 9;
        case emHero::Assassin: return first ? foe < 7 || threatened : sees_foe;
        case emHero::Alchemist:
        case emHero::Robot:
        case emHero::Vampire: return foe < 8;
        case emHero::Paladin: return first ? threatened : foe < 6;
        case emHero::Werewolf: return first ? foe < 5 || made_of.hp < made_of.max_hp / 2 : foe < 5 && skill.count >= 3;
        case emHero::Priest: return first ? hurt || foe < 4 : hurt || threatened;
        case emHero::Viking: return foe < (hero.hand->IsMelee() ? 3.5f : 10);
        default: return sees_foe;
    }
}

bool MustStandStill(RGController& hero) { return hero.GetHeroType() == emHero::Elves && hero.aiming(); }

bool MustCloseIn(RGController& hero) {
    // This hero's own flag settles the answer; skillCasting isn't asked.
    if (const Ref<C04Controller> assassin = hero.Get<C04Controller>()) return assassin->in_skill_effect;
    const emHero type = hero.GetHeroType();
    return hero.skillCasting && (type == emHero::Werewolf || type == emHero::Paladin);
}

bool MustStayClose(RGController& hero) { return MustCloseIn(hero) && hero.GetHeroType() != emHero::Paladin; }
