#include "player/fighter.h"

#include "game/bullets/bullet.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_controller.h"
#include "game/weapons/hand.h"
#include "player/skill_sense.h"
#include "player/weapon_sense.h"

static constexpr float sees_shots = 9, sees_foes = 40;  // units
static constexpr float arms_length = 2.2f;              // a blade still hits, and a touch doesn't
static constexpr float hands_length = 1.2f;             // the bare hand strikes only whom it nearly touches
static constexpr Vec2 chest{0, .7f};                    // what is hit

static std::array<Ref<Collider>, 256> found;

void Fighter::LookForShots(const Ref<RGController>& hero) {
    const Vec2 here = FeetOf(hero->object()) + chest;
    shots.clear();
    const int count = Physics::OverlapCircleAll(here, sees_shots, found, MaskOf(layer_bullet));
    for (int i = 0; i < count; ++i) {
        const Ref<Collider>& shape = found[std::size_t(i)];
        const Ref<DamageCarrier> shot = shape->GetInParents<DamageCarrier>();
        if (!shot || !shot->IsEnemyBullet()) continue;
        const Ref<Body> body = shape->GetBody();
        const Vec2 size = shape->Bounds().Size();
        shots.push_back({shape->Centre(), body ? body->Velocity() : Vec2{}, std::max(size.x, size.y) / 2});
    }
}

void Fighter::LookAround(const Ref<RGController>& hero) {
    const Vec2 here = FeetOf(hero->object()) + chest;
    LookForShots(hero);
    ways.hazards.LookAround(here);
    foes.clear();
    const int count = Physics::OverlapCircleAll(here, sees_foes, found, MaskOf(layer_body_e));
    for (int i = 0; i < count; ++i) {
        const Ref<RGEController> foe = found[std::size_t(i)]->GetInParents<RGEController>();
        if (!foe || foe->dead) continue;
        // Ore and dummies are nobody to look for, and neither is who sleeps in the next room, however near that is.
        const bool bystander = foe->HasTag(emEnemyTag::Static) && !foe->HasTag(emEnemyTag::Remote) && !foe->temp_enemy;
        const Ref<RGRoomX> home = foe->awake ? Ref<RGRoomX>() : foe->GetInParents<RGRoomX>();
        if (bystander || (home && !home->FightIsOn())) continue;
        const float size = found[std::size_t(i)]->Bounds().w / 2;
        foes.push_back({foe->Position(), size});
        // Who hurts by touch is a slow shot.
        if (foe->HasTag(emEnemyTag::Hit) && foe->rigibody && Distance(foe->Position(), here) < sees_shots)
            shots.push_back({foe->Position() + chest, foe->rigibody->Velocity(), size});
    }
}

Vec2 Fighter::Choose(const Ref<RGController>& hero, Vec2 wish, float wanted_distance) {
    const Vec2 here = FeetOf(hero->object());
    const float speed = hero->role_attribute->speed * (1 + hero->role_attribute->speed_rate + hero->processSpeedFactor);
    Vec2 best;
    float best_score = -1e9f;
    threatened = false;
    for (int way = -1; way < 16; ++way) {
        const Vec2 direction = way < 0 ? Vec2{} : Direction(float(way) * 22.5f);
        const float room = way < 0 ? 0 : Ways::Room(here, direction, 2.5f);
        float score = Dot(direction, wish) * 2 + Dot(direction, last) * .4f;
        if (way >= 0 && room < 1) score -= 1.5f * (1 - room);
        float danger = 0;
        for (const Danger& shot : shots)
            for (const float later : {.05f, .15f, .25f, .35f, .5f, .65f}) {
                const Vec2 me = here + chest + direction * std::min(speed * later, room);
                const float gap = Distance(me, shot.at + shot.velocity * later) - shot.radius - .65f;
                if (gap > .5f) continue;
                danger += (gap < 0 ? 6.f : 1.5f) * (1.1f - later);
                break;
            }
        if (way < 0 && danger > 0) threatened = true;
        for (const float later : {.12f, .3f}) danger += 3 * ways.hazards.At(here + direction * std::min(speed * later, room));
        score -= danger / (1 + boldness);
        const Vec2 then = here + direction * std::min(speed * .4f, room);
        for (const Foe& foe : foes) {
            const float gap = Distance(then, foe.at) - foe.size;
            if (gap < 3.2f) score -= (3.2f - gap) * (wanted_distance <= arms_length ? .2f : 2.f);
        }
        if (hero->target_obj) score -= std::abs(Distance(then, hero->target_obj->Position()) - wanted_distance) * (.35f + boldness * .2f);
        if (score > best_score) best_score = score, best = direction;
    }
    return last = best;
}

// Units from which its shots still hit. What stays around its holder has no speed.
static float Reach(RGWeapon& weapon) {
    const Ref<RGBullet> shot = Hurts(weapon) ? PartOf<RGBullet>(weapon.bullet()) : nullptr;
    return shot ? std::max(arms_length, .75f * weapon.bullet_speed() * shot->destroy_time) : sees_foes;
}

bool Fighter::Draw(const Ref<RGController>& hero, const Ref<RGWeapon>& weapon) {
    if (!weapon || weapon == hero->hand->front_weapon || HasOwnWeapons(hero->mount)) return true;
    hands.Press(Hands::weapon);
    return false;
}

void Fighter::Shoot(const Ref<RGController>& hero) {
    const Ref<RGWeapon> weapon = hero->hand->front_weapon;
    const double held = Time::Now() - pressed;
    const bool near = hero->target_obj && !hero->hand->IsMelee() && Distance(hero->target_obj->Position(), FeetOf(hero->object())) < 2.2f;
    // A bare strike takes a press of its own, a charge wants to be full, and whatever else stops a weapon ends with the next press.
    const double charge = weapon ? weapon->ChargeTime() : 0;
    const bool charges = charge > 0 && (!near || weapon->is_melee);
    const double tap = weapon && weapon->IsHold() ? 1 : .25;  // a beam warms up before it hurts
    const double long_enough = charges ? charge + .25 : near ? tap : 3;
    const bool down = hero->target_obj && !hero->in_item() && held < long_enough;
    hands.Hold(Hands::attack, down);
    if (!down && held > long_enough + .05) pressed = Time::Now();
}

// A turret doesn't come out from behind what stops the shots: when nothing falls for long, it goes there. It keeps to one of them,
// or a second one that shows on the way would call it back for ever.
bool Fighter::Hunts(const Ref<RGController>& hero) {
    const Vec2 here = FeetOf(hero->object());
    if (boldness <= 3 || foes.empty()) return false;
    if (Time::Now() - hunts_since > 12) {
        const auto nearer = [&](const Foe& a, const Foe& b) { return Distance(a.at, here) < Distance(b.at, here); };
        quarry = hero->target_obj ? hero->target_obj->Position() : std::min_element(foes.begin(), foes.end(), nearer)->at;
        hunts_since = Time::Now();
    }
    const std::optional<Vec2> next =
        Distance(quarry, here) > 2 && Time::Now() - hunts_since < 9 ? ways.Next(here, quarry, 1.5f) : std::nullopt;
    if (next) hands.Stick(*next - here);
    return next.has_value();
}

void Fighter::Fight(const Ref<RGController>& hero) {
    Draw(hero, BestNow(*hero));
    Shoot(hero);
    hands.Hold(Hands::skill, WantsSkill(*hero, threatened));
    if (MustStandStill(*hero)) return hands.Stick({});
    if (Time::Now() - thought < .05) return;
    thought = Time::Now();
    LookAround(hero);

    // Who has no energy left strikes with the bare hand.
    const Ref<RGWeapon> weapon = hero->hand->front_weapon;
    const bool bare_handed = !hero->hand->IsMelee() && (!weapon || !weapon->Affordable());
    const bool melee = MustCloseIn(*hero) || hero->hand->IsMelee() || bare_handed;
    // Without armour it keeps away until that has come back.
    const RoleAttributePlayer& made_of = *hero->role_attribute;
    const bool bare = made_of.armor <= made_of.max_armor / 2 && made_of.armor + made_of.hp <= 7 && boldness < 1 && !MustStayClose(*hero);
    const float reach = bare_handed ? hands_length : melee ? arms_length : Reach(*weapon);
    const float distance = bare ? 10 : std::min(reach, 6.5f);
    const Vec2 here = FeetOf(hero->object());
    if (Hunts(hero)) return;
    Vec2 wish;
    if (hero->target_obj) {
        // Circling makes most shots miss.
        if (Time::Now() - turned > 2.5 || Ways::Room(here, last, 1) < .5f) turn = -turn, turned = Time::Now();
        const Vec2 towards = (hero->target_obj->Position() - here).Normalized();
        if (!melee) wish = Vec2{-towards.y, towards.x} * (float(turn) * .4f);
        // Out of reach, the straight way may be barred.
        if (!bare && Distance(hero->target_obj->Position(), here) > reach + 1.5f)
            if (const auto next = ways.Next(here, hero->target_obj->Position(), 1.5f)) wish = (*next - here).Normalized() * 1.5f;
    } else {
        // Nobody in sight: go where the nearest one is.
        Vec2 nearest;
        float least = 1e9f;
        for (const Foe& foe : foes)
            if (Distance(foe.at, here) < least) least = Distance(foe.at, here), nearest = foe.at;
        if (!foes.empty()) {
            const auto next = ways.Next(here, nearest, 1.5f);
            wish = ((next ? *next : nearest) - here).Normalized() * 1.5f;
            // Behind crates: a way is shot through them. Without a target shots go where the hero walks.
            if (!next || boldness > 1) {
                // Right behind a lamp, a foe is near enough and still unseen: a few steps to some other side show it.
                if (least < 2 && Time::Frame() / 40 % 3 == 0) return hands.Stick(Direction(float(Time::Frame() / 120 % 8) * 135));
                const bool around = next && Time::Frame() / 120 % 4;
                hands.Stick((around ? *next : nearest) - here);
                hands.Hold(Hands::attack, !hero->in_item() && Time::Frame() % 40 < 20);
                return;
            }
        }
    }
    hands.Stick(Choose(hero, wish, distance));
}

bool Fighter::Step(const Ref<RGController>& hero, Vec2 wish) {
    LookForShots(hero);
    if (shots.empty()) return false;
    LookAround(hero);
    const Vec2 way = Choose(hero, wish.Normalized(), 6);
    if (threatened) hands.Stick(way);
    return threatened;
}
