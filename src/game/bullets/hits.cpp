/*
 * Works out what one blow does to the collider it met, and makes the sparks, blasts and words that
 * go with a hit. Strike looks at the collider's tag and the blow's camp, then hands over to the
 * function for an enemy, a hero or a pet, or to the box itself. What comes back is false as a bool
 * when nothing took the blow. Spark borrows from the pool while Leave makes a plain clone, and
 * both hang the result under TempObjects.
 */
#include "game/bullets/hits.h"

#include "game/bullets/damage_carrier.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/companions/pet_controller.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/labels.h"
#include "game/objects/box.h"
#include "game/run/game_scene_manager.h"
#include "game/run/music_manager.h"

// The roll is met with equality too, so a chance of 25 succeeds for the 26 values from 0 to 25.
bool Hits::RollCritical(int critical) { return Random::Range(0, 100) <= critical; }

// Many shots hit at once. The word stands once over a foe, and each critical hit strikes it anew.
void Hits::SayCritical(Vec2 position) {
    const Ref<UICanvas> canvas = SceneService(UICanvas::GetInstance);
    if (!canvas || !canvas->canvas_world) return;
    const Ref<Object> labels = canvas->canvas_world;
    const std::string word = ScriptLocalization::Get("I_critical");
    constexpr float height = 1, wide_as_a_foe = 1.5f;
    // Serves twice: to find older words to remove, and to make sure of the new one before it is
    // coloured.
    const auto says_it = [&](const Ref<UITextInfo>& label) {
        return label && label->object()->ActiveSelf() && label->the_text && label->the_text->text == word;
    };
    // Counting down keeps the indices still to come valid if a removed label leaves the list at
    // once. The distance is taken from where the word stands, one unit above the position: for a
    // foe at (0, 0), a word at (1, 1) goes and one at (2, 1) stays.
    for (int i = labels->ChildCount(); i-- > 0;)
        if (const Ref<UITextInfo> label = labels->Child(i)->Get<UITextInfo>();
            says_it(label) && Distance(label->Position(), position + Vec2{0, height}) < wide_as_a_foe)
            label->DestroySelf();
    canvas->ShowTextInfo(position, word, height, .2f);
    // The new label is looked for as the last child. If something else is there, it keeps its own
    // colour and animation.
    const Ref<UITextInfo> said = labels->Child(labels->ChildCount() - 1)->Get<UITextInfo>();
    if (!says_it(said)) return;
    said->the_text->colour = {1, .78f, .23f};
    said->anim->SetTrigger("strikes");
}

Ref<Object> Hits::TempObjects() {
    const Ref<RGGameSceneManager> scene = SceneService(RGGameSceneManager::GetInstance);
    return scene ? scene->temp_objects_parent : Ref<Object>();
}

Ref<Object> Hits::Spark(const Template& effect, Vec2 position, bool critical) {
    if (!effect) return {};
    const Ref<Object> spark = PrefabPool::Inst()->Take(effect, position);
    if (!spark) return spark;
    spark->SetParent(TempObjects());
    if (critical) {
        // The pool sets the template's scale again at the next take, so this size doesn't stick to
        // the spark.
        spark->SetLocalScale(2);
        RGMusicManager::GetInstance()->PlayEffect(RGMusicManager::emEffect::Hit);
    }
    return spark;
}

Ref<Object> Hits::Leave(const Template& kind, Vec2 position, const Ref<Object>& source, int levels) {
    if (!kind) return {};
    const Ref<Object> thing = Clone(kind, position, {}, TempObjects());
    // The levels have to be in place before Credit, since that call can already set the thing to
    // work.
    if (const Ref<DamageCarrier> carrier = thing->Get<DamageCarrier>()) carrier->damageInfo.levels = levels;
    Credit(thing, source);
    return thing;
}

void Hits::Credit(const Ref<Object>& thing, const Ref<Object>& source) {
    if (const Ref<OffensiveInterface> offensive = thing->Get<OffensiveInterface>()) offensive->SetSourceObject(source);
}

void Hits::Play(const Sound& sound) {
    if (sound) RGMusicManager::GetInstance()->PlayEffect(sound);
}

static Landed StrikeEnemy(const Blow& blow, const Ref<Collider>& other) {
    const Ref<RGEController> enemy = other->Get<RGEController>();
    if (!enemy || (blow.passes_corpses && enemy->dead)) return {};
    const bool critical = Hits::RollCritical(blow.critical);
    if (blow.direction) {
        // With damage 10 and repel 2 the push is 20. A critical hit with critic_push 2 makes it
        // 40, which the cap brings down to 30.
        const float push = float(blow.damage) * float(blow.repel) * (critical ? blow.critic_push : 1);
        enemy->GetForce(*blow.direction, std::min(push, Hits::most_push));
    }
    // The blow may have killed what told of it.
    const Vec2 position = other->Position();
    // The product is cut to a whole number: damage 5 with a factor of 1.5 hurts for 7. A blow of 0
    // with says_zero off skips GetHurt, yet still counts as landed.
    if (blow.damage > 0 || blow.says_zero) enemy->GetHurt(int((critical ? blow.critic_factor : 1) * float(blow.damage)), blow.source);
    if (critical) Hits::SayCritical(position);
    return {Struck::enemy, critical};
}

static Landed StrikeHero(const Blow& blow, const Ref<Collider>& other) {
    const Ref<RGController> hero = other->Get<RGController>();
    if (!hero) return {};
    // Unlike the push on an enemy, this one has no upper limit and doesn't grow with a critical
    // roll.
    if (blow.direction) hero->GetForce(*blow.direction, float(blow.damage * blow.repel));
    hero->GetHurt(blow.damage, blow.source);
    // The roll comes after the damage and can't change it; without critical_for_all there is no
    // roll at all.
    return {Struck::hero, blow.critical_for_all && Hits::RollCritical(blow.critical)};
}

static Landed StrikePet(const Blow& blow, const Ref<Collider>& other) {
    const Ref<RGPetController> pet = other->Get<RGPetController>();
    if (!pet) return {};
    if (blow.direction) pet->GetForce(*blow.direction, float(blow.damage * blow.repel));
    pet->GetHurt(blow.damage);
    return {Struck::pet};
}

Landed Hits::Strike(const Blow& blow, const Ref<Collider>& other) {
    const std::string& tag = other->Tag();
    // A body of the blow's own side ends the search here with an empty result, so the shot can
    // tell that it met nobody it may hurt.
    if (tag == "Body_E") return blow.camp != 0 ? StrikeEnemy(blow, other) : Landed();
    if (tag == "Body_P") return blow.camp == 0 ? StrikeHero(blow, other) : Landed();
    if (tag == "Pet") return blow.camp == 0 ? StrikePet(blow, other) : Landed();
    // Boxes take blows from both camps. The box is looked for among the parents, as the collider
    // may be on a child, and only a true result from Hit counts as landed.
    if (tag == "Box" && !blow.passes_boxes)
        if (const Ref<RGBox> box = other->GetInParents<RGBox>(); box && box->Hit(blow.damage, blow.source, blow.camp)) return {Struck::box};
    return {};
}
