/*
 * Casts the Necromancer's curse and his bomb, and carries on what they set off. RoleSkill shows
 * the staff and notes the time, and EveryFrame ends the cast after skillEndTime. The curse is a
 * child object of the foe, and its name tells whether that foe already has one. The bomb's
 * explosion leaves a poison circle and a spider, and the spider leaves another circle when it
 * dies. Foes that die of the plague can come back as skeletons on his side.
 */
#include "game/characters/heroes/necromancer.h"

#include "game/bullets/bullet_factory.h"
#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/heroes/skills.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/pet_controller.h"
#include "game/companions/summons/nec_spider_controller.h"
#include "game/effects/blasts/delay_explode.h"
#include "game/effects/buffs/marks.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/util/sight.h"

void C15Controller::WhenCreated() {
    RGController::WhenCreated();
    staffSpriteRenderer = Find("img/staff")->Get<SpriteRenderer>();
}

void C15Controller::EveryFrame() {
    RGController::EveryFrame();
    if (awake && skillCasting && Time::Now() - skillStartTime >= skillEndTime) RoleSkillEnd();
}

void C15Controller::DeadChild() { RoleSkillEnd(); }

// True from level 7 on; RoleSkill then takes the second staff sprite.
bool C15Controller::isUpdateWeapon() { return role_attribute->c_level > 6; }
Template C15Controller::GetSkinObj(const std::vector<Template>& list) { return ForSkin(list, GetSkinIndex()); }

void C15Controller::RoleSkill() {
    if (!BeginSkill()) return;
    staffSpriteRenderer->sprite = staffSprites.at(isUpdateWeapon() ? 1 : 0);
    staffSpriteRenderer->SetEnabled(true);
    skillCasting = true;
    // Set along with skillCasting, since EveryFrame measures from it: with the time of an earlier
    // cast this one would end on the next frame.
    skillStartTime = Time::Now();
    RGController::RoleSkill();
    PlaySkillSound(skillInfo().audioClip());
}

void C15Controller::RoleSkillEnd() {
    if (!skillCasting) return;
    staffSpriteRenderer->SetEnabled(false);
    EndSkill();
}

// The curse.

void C15Controller::RoleSkill0() {
    // His present target comes first. If it is cursed already, the first uncursed foe in sight
    // within 14 units gets the curse, in the order the physics query returns them, not by
    // distance. The query has room for 8 bodies. If none fits, nothing happens.
    if (!has_target()) return;
    if (canAddSkill0ToTarget(target_obj)) return AddSkill0Buff(target_obj);
    std::array<Ref<Collider>, 8> near;
    const int count = Physics::OverlapCircleAll(Position(), 14, near, MaskOf(layer_body_e));
    for (const Ref<Collider>& body : std::span(near).first(std::size_t(count)))
        if (canAddSkill0ToTarget(body->object()) && InSight(body->Position(), Position(), hides_foes)) return AddSkill0Buff(body->object());
}

bool C15Controller::canAddSkill0ToTarget(const Ref<Object>& target) { return !target->Find(skillInfo().skillObject()->name); }

void C15Controller::AddSkill0Buff(const Ref<Object>& target) {
    const Template kind = skillInfo().skillObject();
    const Ref<Object> made = Clone(kind, target->Position(), {}, target);
    // canAddSkill0ToTarget looks for a child with exactly this name; without it the same foe could
    // be cursed again and again.
    made->name = kind->name;
    const Ref<BuffNightmare> curse = made->Get<BuffNightmare>();
    curse->SetSourceObject(object());
    // Takes the second skill object, which is why the class demands two at the end.
    curse->InitState(role_attribute->skill_strengthen(), skillInfo().skillObjects.at(1), skill0Damage());
}

// The plague.

void C15Controller::RoleSkill1() {
    const Template kind = GetSkinObj(nec_fireball);
    const Ref<Object> bomb =
        BulletFactory::TakeBullet(SkillShot(*this, kind, Position()), SkillDamage(*this, kind, {.damage = skill1Damage(), .repel = 2}));
    // Not before it was taken: that sends its earlier listeners away.
    bomb->GetInChildren<DelayExplode>()->onExplodeStart.Add(this, [this, bomb] { Skill1Drop(bomb->Position()); });
    // Drawn separately for x and y, so a bomb without a target falls within a square of 5 units to
    // each side and can land about 7 units away in a corner.
    const auto anywhere = [&] { return random.Range(-bulletRange, bulletRange); };
    bomb->SetPosition(target_obj ? target_obj->Position() : Position() + Vec2{anywhere(), anywhere()});
}

void C15Controller::Skill1Drop(Vec2 position) {
    CreatePoisonCircle(position);
    SummonSpider(position);
}

void C15Controller::CreatePoisonCircle(Vec2 position) {
    // The circle comes from a pool and may have served before, so its parent and source are set
    // anew each time.
    const Ref<Object> circle = PrefabPool::Inst()->Take(GetSkinObj(nec_firegas), position);
    circle->SetParent(Hits::TempObjects());
    circle->Get<OffensiveInterface>()->SetSourceObject(object());
}

void C15Controller::SummonSpider(Vec2 position) {
    const Ref<NecSpiderController> spider = Clone(GetSkinObj(nec_spider), position, {}, Hits::TempObjects())->Get<NecSpiderController>();
    spider->damage = spiderDamage();
    spider->summon = true;
    spider->SetMaster(object());
    // A spider that outlives its master leaves no circle.
    spider->onDead.Add(this, [this](Vec2 where) {
        if (!dead) CreatePoisonCircle(where);
    });
}

void C15Controller::Skill1OnBuffEnemyDead(Ref<RGEController> enemy) {
    if (!role_attribute->skill_strengthen()) return;
    // Kind and position are settled now and passed by value, because the foe may be gone before
    // the routine needs them.
    StartRoutine(RaisingSkeleton(GetSkinObj(random.Range(0, 2) == 0 ? nec_skeleton1s : nec_skeleton2s), enemy->Position()));
}

// The effect shows after one second and the skeleton stands up .3 seconds later, 1.3 after the
// death.
Routine C15Controller::RaisingSkeleton(Template kind, Vec2 position) {
    co_await Seconds{1};
    Clone(GetSkinObj(effect_show_up), position, {}, Hits::TempObjects());
    co_await Seconds{.3f};
    Clone(kind, position, {}, Hits::TempObjects())->Get<RGPetController>()->SetMaster(object());
}

CLASS(C15Controller, RGController) {
    FIELDS(staffSprites, nec_fireball, nec_spider, nec_firegas, nec_skeleton1s, nec_skeleton2s, effect_show_up);
    PATHS("img/staff");
    AT_LEAST(skills[0].skillObjects, 2);
}
