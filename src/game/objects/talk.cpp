/*
 * Gathers small helpers without state of their own. The Talk half turns terms into words over a
 * speaker and plays sounds; the Gift half clones objects into the level, heals a hero together
 * with his mount, and hangs a statue's sign on him.
 */
#include "game/objects/talk.h"

#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/objects/focus.h"
#include "game/objects/given.h"
#include "game/run/music_manager.h"

std::string Talk::Words(const std::string& term) { return ScriptLocalization::Get(term, term); }

void Talk::Say(const Ref<Object>& speaker, const std::string& term, float height, float seconds) {
    Focus::Say(speaker, Words(term), height, seconds);
}

void Talk::Chime() { RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message); }
void Talk::Play(Sound sound) { RGMusicManager::Inst()->PlayEffect(sound); }
std::string Talk::Gems(const std::string& amount) { return "<color=#00c6ffff>" + amount + "</color>"; }

Ref<Object> Gift::Put(const Template& kind, Vec2 at, const Ref<Object>& parent) {
    if (!kind) return {};
    const Ref<Object> made = Clone(kind, at, {}, parent ? parent : Hits::TempObjects());
    // Named before Introduce, which therefore already receives it under its template's name.
    made->name = kind->name;
    Introduce(made);
    return made;
}

// The health isn't shared out: hero and creature each get the full amount. A mount that is no
// creature gets nothing.
void Gift::Heal(const Ref<RGController>& hero, int health) {
    hero->role_attribute->RestoreHealth(health, false);
    if (hero->mount && hero->mount->isCreature) hero->mount->RestoreHealth(health);
}

// One wounded body is enough: a hero at 7 of 7 on a creature at 3 of 10 still counts.
bool Gift::Heals(const RGController& hero) {
    const auto hurt = [](const RoleAttribute& body) { return body.hp < body.max_hp; };
    return hurt(*hero.role_attribute) || (hero.mount && hero.mount->isCreature && hurt(*hero.mount->attribute));
}

void Gift::Bless(const Ref<RGController>& hero, int statue) {
    const Ref<Object> sign = Clone(ResourcesUtil::Load("buff_statue_" + std::to_string(statue)), hero->object());
    sign->name = "buff_statue";
    sign->SetLocalPosition(hero->statuePosition);
    // Drawn if he is on foot or his mount has a coverController. This is decided once, when the
    // sign is made.
    sign->Get<SpriteRenderer>()->SetEnabled(!hero->mount || hero->mount->coverController);
}
