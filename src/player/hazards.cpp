/*
 * Keeps a list of what can hurt and answers how bad a spot on the floor is. Survey collects what
 * belongs to the room, LookAround renews what comes and goes, and WatchSpikes has to run all along
 * for OnSpikes to foretell the next rise. At takes the worst single threat and adds nothing up.
 */
#include "player/hazards.h"

#include "game/bullets/bomb.h"
#include "game/dungeon/traps/floors.h"
#include "game/effects/blasts/clouds.h"
#include "game/effects/blasts/delay_explode.h"
#include "game/effects/blasts/explode.h"
#include "game/enemies/enemy_laser.h"
#include "game/objects/exploding_box.h"

static constexpr Vec2 chest{0, .7f};

void Hazards::Survey(const Ref<Object>& room) {
    traps.clear(), kegs.clear(), spikes.clear();
    if (!room) return;
    for (const Ref<ObjectSting>& plate : room->GetAllInChildren<ObjectSting>()) {
        traps.push_back(plate->Position());
        spikes.push_back({plate});
    }
    for (const Ref<ObjectFireFloor>& lava : room->GetAllInChildren<ObjectFireFloor>()) traps.push_back(lava->Position());
    for (const Ref<RGTBox>& keg : room->GetAllInChildren<RGTBox>()) kegs.push_back(keg->object());
}

static bool Threatens(const Behaviour& fuse, const Template& blast) {
    // A blast counts if it can hurt the player and its call is still due; one that has gone off is
    // no longer a fuse.
    const Ref<Explode> fire = PartOf<Explode>(blast);
    return fire && fire->hit_player && fuse.IsCallPending("ExplodeStart");
}

void Hazards::LookAround(Vec2 here) {
    // The searches over the whole scene run at most every quarter of a second, however often this
    // is called.
    if (std::abs(Time::Now() - looked) < .25) return;
    looked = Time::Now();
    clouds.clear(), beams.clear(), fuses.clear();
    for (const Ref<HazardCloud>& cloud : FindAllOfType<HazardCloud>()) {
        const Ref<SizedCloud> sized = cloud->Get<SizedCloud>();
        if (cloud->hit_player && !cloud->is_end) clouds.push_back({cloud->Position(), sized ? sized->damage_radius : 3});
    }
    for (const Ref<DelayExplode>& mark : FindAllOfType<DelayExplode>())
        if (Threatens(*mark, mark->bullet)) fuses.push_back(mark);
    for (const Ref<BulletBoom>& bomb : FindAllOfType<BulletBoom>())
        if (Threatens(*bomb, bomb->explode)) fuses.push_back(bomb);
    for (const Ref<Collider>& shape : Physics::OverlapCircleList(here, 6, MaskOf(layer_bullet)))
        if (shape->Get<RGELaserTrigger>()) beams.push_back(shape);
}

// The feet are raised by .2 and must then lie within .95 to the side and 1.25 up or down of the
// trap.
static bool Meets(Vec2 feet, Vec2 trap) { return std::abs(feet.x - trap.x) < .95f && std::abs(feet.y + .2f - trap.y) < 1.25f; }

bool Hazards::OnTrap(Vec2 feet) const {
    return std::any_of(traps.begin(), traps.end(), [&](Vec2 trap) { return Meets(feet, trap); });
}

void Hazards::WatchSpikes() {
    for (Spikes& each : spikes)
        if (each.plate && each.plate->show_sting) each.fell = Time::Now();
}

bool Hazards::OnSpikes(Vec2 feet, float seconds) const {
    return std::any_of(spikes.begin(), spikes.end(), [&](const Spikes& each) {
        if (!each.plate || !Meets(feet, each.plate->Position())) return false;
        // While the spikes are down, fell holds the last moment they were seen up. With that at
        // 10, a hide_time of 2 and seconds of .5, the plate counts from just after 11.5 on.
        return each.plate->show_sting ||
               (each.plate->IsCallPending("ShowSting") && Time::Now() + seconds > each.fell + each.plate->hide_time);
    });
}

float Hazards::At(Vec2 feet) const {
    float worst = OnTrap(feet) ? .8f : 0;
    for (const Cloud& cloud : clouds) worst = std::max(worst, std::min(1.f, (cloud.radius + 1.2f - Distance(cloud.at, feet)) / 3));
    // Unlike a cloud this has no upper limit: right at the chest it gives 3.4 / 1.5, about 2.3,
    // and outweighs the rest.
    for (const Ref<Behaviour>& fuse : fuses)
        if (fuse) worst = std::max(worst, (3.4f - Distance(fuse->Position(), feet + chest)) / 1.5f);
    for (const Ref<Object>& keg : kegs)
        if (keg) worst = std::max(worst, (4 - Distance(keg->Position(), feet)) / 8);
    for (const Ref<Collider>& beam : beams)
        if (beam && beam->ActiveAndEnabled()) worst = std::max(worst, 1 - Distance(beam->ClosestPoint(feet + chest), feet + chest) / 1.5f);
    return worst;
}
