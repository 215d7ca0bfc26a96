// Whoever has a clear way to his foe should hit him as hard beside a wall as in the open, and nobody through one. Every weapon (on foot and
// riding), skill, mount, foe and boss is tried at all kinds of walls. No time is measured here: it prints who loses more than half, and who
// hurts where no way leads.
//
//   ONLY=weapon_01   takes only those whose names begin so
//   EACH=1           prints each place, not only how many
#include <benchmark/benchmark.h>

#include <cstdio>
#include <cstdlib>
#include <map>
#include <numeric>

#include "../tests/game/characters/training_ground.h"
#include "../tests/game/enemies/bare_floor.h"
#include "game/companions/mount_controller.h"
#include "game/companions/mounts/multi_hand.h"
#include "game/data/tables/weapon_info.h"
#include "game/enemies/enemy_infos.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/util/sight.h"

// Stands in for the hero where foes and bosses attack. Felt adds up the hurts that it has
// gathered.
CLASS(Dummy, RGController) {}

namespace {

// Walls around somebody's feet, who leans on them. Made of cells, as in a room.
struct Place {
    // More than a label: Build puts the cells of a place whose name begins with "block" on
    // layer_wall, all others on layer_edge.
    std::string name;
    std::vector<Vec2> cells;  // their middles, from the feet
};

// The cells that touch the feet on each side.
constexpr Vec2 right{.86f, .29f}, left{-.86f, .29f}, above{.21f, 1.29f}, below{.21f, -.53f};

void AddRow(Place& place, Vec2 first, Vec2 step, int count) {
    for (int i = 0; i < count; ++i) place.cells.push_back(first + step * float(i));
}
Place Wall(const std::string& name, std::initializer_list<Vec2> sides) {
    Place place{name, {}};
    for (const Vec2 side : sides) {
        // A side that lies mostly to the right or left gets an upright wall, one above or below a
        // level one.
        const Vec2 along = std::abs(side.x) > .5f ? Vec2{0, 1} : Vec2{1, 0};
        // Nine cells to either side of the one that touches: for the right side, x stays .86 and y
        // runs from -8.71 to 9.29.
        AddRow(place, side - along * 9, along, 19);
    }
    return place;
}

// One wall with a gap of five cells, as doors are wide. One leans on its post.
Place Doorway(const std::string& name, Vec2 post) {
    Place place{name, {}};
    // The way from the feet to the post, as a unit step along one axis. The wall runs along it.
    const Vec2 out = std::abs(post.x) > .5f ? Vec2{std::copysign(1.f, post.x), 0} : Vec2{0, std::copysign(1.f, post.y)};
    AddRow(place, post, out, 7);
    // For a post at x = .86 the first row goes from .86 to 6.86 and the second from -5.14 to
    // -11.14. Their nearest middles are six apart, which leaves five cells open.
    AddRow(place, post - out * 6, -out, 7);
    return place;
}

// The open has to stay first: Table takes place 0 as the measure for all the others.
std::vector<Place> AllPlaces() {
    std::vector<Place> places = {
        {"open", {}},
        Wall("wall right", {right}),
        Wall("wall left", {left}),
        Wall("wall above", {above}),
        Wall("wall below", {below}),
        Wall("corner above right", {above, right}),
        Wall("corner above left", {above, left}),
        Wall("corner below right", {below, right}),
        Wall("corner below left", {below, left}),
        Wall("wall a step to the right", {right + Vec2{.85f, 0}}),
        Wall("wall a step to the left", {left - Vec2{.85f, 0}}),
        Wall("wall a step above", {above + Vec2{0, .85f}}),
        Wall("wall a step below", {below - Vec2{0, .85f}}),
        Doorway("doorway, post right", {.86f, .4f}),
        Doorway("doorway, post left", {-.86f, .4f}),
        Doorway("doorway, post above", {0, 1.29f}),
        Doorway("doorway, post below", {0, -.53f}),
    };
    // Single cells, beside and diagonally off the feet. The last one hangs half a unit higher than
    // the one above.
    for (const auto& [name, cell] : std::initializer_list<std::pair<const char*, Vec2>>{{"right", right},
                                                                                        {"left", left},
                                                                                        {"above", above},
                                                                                        {"below", below},
                                                                                        {"above right", {.86f, 1.29f}},
                                                                                        {"above left", {-.86f, 1.29f}},
                                                                                        {"below right", {.86f, -.53f}},
                                                                                        {"below left", {-.86f, -.53f}},
                                                                                        {"half a unit above", {.21f, 1.79f}}})
        places.push_back({std::string("block ") + name, {cell}});
    return places;
}

// Wide enough for the longest row, whose farthest cell lies 11.14 from the middle, inside the
// outer walls at 14.
constexpr float apart = 30;  // from one place to the next
// Half of the .76 that Free takes for a body's height, so that its box stands on the feet.
const Vec2 feet_middle{0, .38f};

// Six places to a row: place 0 lies at the origin, place 7 at (30, 30).
Vec2 Centre(std::size_t place) { return {apart * float(place % 6), apart * float(place / 6)}; }

bool Free(Vec2 feet) { return !Physics::OverlapBox(feet + feet_middle, {.66f, .76f}, 0, stops_shots); }

// partly is for pairs of which neither can be asked, a full hit or none. Stands leaves them out.
enum Sight { clear, partly, hidden };

// From somebody to somebody: three lines beside each other, or no line at all between any two points of both.
Sight SightOf(Vec2 from, Vec2 to) {
    // beside stands at a right angle to the way and is .3 long: for a foe straight to the right it
    // is (0, .3).
    const Vec2 way = (to - from).Normalized(), beside = Vec2{-way.y, way.x} * .3f;
    int straight = 0, free = 0;
    for (const float here : {-1.f, 0.f, 1.f})
        for (const float there : {-1.f, 0.f, 1.f})
            if (!Physics::Line(from + feet_middle + beside * here, to + feet_middle + beside * there, stops_shots)) {
                ++free;
                // Of the nine lines, the three that join equal offsets run parallel. These alone
                // decide whether the way is clear; a blocked slanting one doesn't matter then.
                straight += here == there;
            }
    return straight == 3 ? clear : free > 0 ? partly : hidden;
}

struct Stand {
    std::size_t place;
    int angle;  // towards the foe
    // The attacker stands at feet and whoever is attacked at foe. With FoesAtWalls that means the
    // enemy at feet and the hero at foe.
    Vec2 feet, foe;
    Sight sight;
};

// Where two may face each other, so far apart.
std::vector<Stand> Stands(const std::vector<Place>& places, float distance) {
    // Asks the physics, so Build must have put up the walls before. The order is by place, which
    // brings the stands in the open to Table::Note first.
    std::vector<Stand> stands;
    for (std::size_t place = 0; place < places.size(); ++place)
        for (int axis = 0; axis < 360; axis += 90)
            for (const int beside : {-12, 0, 12, 45}) {
                // Sixteen angles for each place: around 90 they are 78, 90, 102 and 135. Every
                // place uses the same ones, so each has its counterpart in the open.
                const int angle = axis + beside;
                const Vec2 feet = Centre(place), foe = feet + Direction(float(angle)) * distance;
                // The foe would stand in a wall.
                if (!Free(foe)) continue;
                const Sight sight = SightOf(feet, foe);
                if (sight != partly) stands.push_back({place, angle, feet, foe, sight});
            }
    return stands;
}

// Needs the same list that Stands gets, since both find a place by its number through Centre.
void Build(const std::vector<Place>& places) {
    for (std::size_t place = 0; place < places.size(); ++place) {
        // Closes each place in with walls 14 from its middle, so that a shot doesn't reach the
        // neighbour's walls or foe.
        for (const float side : {-apart / 2 + 1, apart / 2 - 1}) {  // some shots fly from wall to wall
            AddWall(Centre(place) + Vec2{side, 0}, {1, apart - 1}, layer_edge);
            AddWall(Centre(place) + Vec2{0, side}, {apart - 1, 1}, layer_edge);
        }
        for (const Vec2 cell : places[place].cells)
            AddWall(Centre(place) + cell, {1, 1}, places[place].name.starts_with("block") ? layer_wall : layer_edge);
    }
}

// A foe's whole health. As a result it also means that the foe was gone after the attack, see
// Range::Try.
constexpr int everything = TrainingGround::foe_health;

// What is asked of each attack, and what came of it.
class Table {
public:
    explicit Table(const std::vector<Place>& places) : places(places) {}

    // The open comes first.
    void Note(const std::string& who, const Stand& stand, int dealt) {
        // In the open the result is its own measure, so it counts as tried but not as lost.
        if (stand.place == 0) open[{who, stand.angle}] = dealt;
        // Zero if the attack did nothing in the open at this angle. Then nothing can be lost, and
        // the attack isn't counted as tried.
        const int usual = open[{who, stand.angle}];
        if (stand.sight == clear) {
            // Who is turned into a sheep there, by chance, tells only that he was hit.
            const bool less = usual == everything ? dealt == 0 : dealt * 2 < usual;
            // With 10 in the open, 5 at a wall is still enough and 4 counts as lost. An entry is
            // made even when nothing was lost, which is why Print passes over zeros.
            if (usual > 0) ++tried, lost[who] += less;
            if (less) Tell(who, stand, dealt, usual);
        } else if (dealt > 0) {
            // The sum of the damage, over all stands of this attacker.
            through[who] += dealt;
            Tell(who, stand, dealt, 0);
        }
    }
    void Print(const char* what) const {
        int sum = 0;
        for (const auto& [who, times] : lost)
            if (times > 0) std::printf("lost %s %d\n", who.c_str(), times), sum += times;
        for (const auto& [who, dealt] : through) std::printf("through %s %d\n", who.c_str(), dealt);
        // The last number counts attackers, not attacks: one that hurts through three walls is one
        // entry in through.
        std::printf("%s: %d of %d attacks with a clear way deal less than half; %d hurt where no way leads\n", what, sum, tried,
                    int(through.size()));
    }

private:
    void Tell(const std::string& who, const Stand& stand, int dealt, int usual) const {
        // It is enough that the variable exists, whatever its value.
        if (!std::getenv("EACH")) return;
        std::printf("  %s, %s, %d degrees: %d", who.c_str(), places[stand.place].name.c_str(), stand.angle, dealt);
        // Note hands over a usual of 0 only for hurts without a way, so 0 can choose the wording.
        usual ? std::printf(" of %d\n", usual) : std::printf(" through\n");
    }

    // Only a reference: the list must outlive the table.
    const std::vector<Place>& places;
    // What each attacker dealt in the open, by name and angle.
    std::map<std::pair<std::string, int>, int> open;
    std::map<std::string, int> lost, through;
    int tried = 0;
};

// Without ONLY everything is wanted. The names compared are those in the output; for mounts it is
// the template's, without the weapon.
bool Wanted(const std::string& name) {
    const char* only = std::getenv("ONLY");
    return !only || name.starts_with(only);
}

// Heroes.

class Range : public TrainingGround {
public:
    // Puts up all places at once, so that Stands can be asked as soon as a Range exists. The hero
    // gets a foe's health and as much room for energy, to last through the attacks.
    Range(const Player& player, const std::vector<Place>& places) : TrainingGround(player) {
        Build(places);
        AddFoe({4, 0});
        hero->role_attribute->max_energy = foe_health;
        hero->role_attribute->hp = hero->role_attribute->max_hp = foe_health;
    }

    void Ride(const std::string& name) {
        Clone(ResourcesUtil::Load(name), hero->Position())->Get<RGMountController>()->Mount(hero);
        Run(.2);
    }
    // Leaves the hero with this weapon alone. Refs to the one he held before are of no more use,
    // so callers go on with the one returned.
    Ref<RGWeapon> Arm(const std::string& name) {
        for (const Ref<RGWeapon>& old : hero->hand->GetAllWeapons()) {
            old->StopWeapon();
            hero->hand->RemoveWeapon(old);
        }
        const Ref<Object> made = Clone(ResourcesUtil::Load(name), hero->Position());
        made->name = name;
        hero->PickUpItem(made, false);
        Run(.1);
        return made->Get<RGWeapon>();
    }

    // What attacking from there deals to a foe there.
    int Try(const Stand& stand, const std::function<void(Range&)>& attack) {
        // Clears away the attack before, while at still holds the old stand. Otherwise its late
        // shots could hurt the foe of this one.
        Sweep();
        at = stand;
        // The same chances for every stand, so that a difference from the open comes from the
        // walls. Weapons draw from a generator of their own, which needs the seed as well.
        Random::Seed(5);
        for (const Ref<RGWeapon>& weapon : hero->hand->GetAllWeapons()) weapon->rg_random.SetRandomSeed(5);
        hero->role_attribute->SetEnergy(foe_health);
        RGGameProcess::Inst()->coin_value = foe_health;
        // The foe may have died or been turned into something else. The dead entry has to go
        // first, because front() is taken for the foe everywhere.
        if (!foes.front()) foes.clear(), AddFoe(at.foe);
        foes.front()->role_attribute->hp = foe_health;
        foes.front()->SetPosition(at.foe);
        hero->RoleMove({(at.foe - at.feet).Normalized(), 1});  // he aims there also if he sees nobody
        hero->RoleMove({});
        Stay(.16);
        attack(*this);
        // With the foe gone there is no health left to compare, so it counts as all of it.
        return foes.front() ? Dealt() : everything;
    }
    void Stay(double seconds) {
        // Rounded to the nearest whole frame, not cut off.
        for (int i = 0, frames = int(seconds / Time::step + .5); i < frames; ++i) {
            // Puts the feet, not the object's own position, back on the stand before each frame,
            // so that recoil, pushes and dashes don't add up. The difference of the two is kept as
            // it is.
            hero->SetPosition(at.feet + hero->Position() - FeetOf(hero->object()));
            World::Frame(Time::step);
        }
    }
    void Press(double held, double rest) {
        hero->BtnAtkClick(true);
        Stay(held);
        hero->BtnAtkClick(false);
        Stay(rest);
    }

private:
    // Of shots, clouds and summons.
    void Sweep() {
        // Hidden children stay, only active ones are destroyed.
        const Ref<Object> loose = scene->temp_objects_parent;
        for (int i = 0; i < loose->ChildCount(); ++i)
            if (loose->Child(i)->ActiveSelf()) Destroy(loose->Child(i));
        // Whatever else has a controller was summoned by an attack. The hero and the foe are used
        // again.
        for (const Ref<RGBaseController>& other : FindAllOfType<RGBaseController>())
            if (other != hero && other != foes.front()) Destroy(other->object());
        hero->BuffDestroy();
        if (foes.front()) foes.front()->BuffDestroy();
        World::Frame(Time::step);
    }

    // Before the first Try this is the origin, the middle of the open place. MountsAtWalls
    // switches weapons there.
    Stand at{};
};

// On foot if mount is null. One Range serves all stands of a weapon, and only the weapon is made
// anew.
void EveryWeapon(const char* mount, const char* what) {
    OpenGame();
    const std::vector<Place> places = AllPlaces();
    Table table(places);
    // A copy, so that sorting leaves the game's own table as it is.
    std::vector<WeaponInfoRow> rows = WeaponInfo::info().weapons;
    std::ranges::sort(rows, {}, &WeaponInfoRow::name);
    for (const WeaponInfoRow& row : rows) {
        if (!Wanted(row.name)) continue;
        Range range({.hero = emHero::Knight}, places);
        if (mount) range.Ride(mount);
        Ref<RGWeapon> weapon = range.Arm(row.name);
        // Long enough to charge fully: a charge time of 1 is held for 1.2 seconds, one of .1 for
        // the least, .4.
        const double held = std::max(.4, weapon->ChargeTime() + .2);
        // Noted now, because weapon is replaced in the loop while the distance and the rest still
        // depend on it.
        const bool melee = weapon->is_melee;
        // At arm's length for melee. Others stand 4 away, and their shots get a longer rest to
        // arrive.
        for (const Stand& stand : Stands(places, melee ? 1.75f : 4)) {
            weapon = range.Arm(row.name);  // anew: some strike harder every third time, and some are thrown away
            table.Note(row.name, stand, range.Try(stand, [&](Range& there) { there.Press(held, melee ? .3 : .8); }));
        }
    }
    table.Print(what);
}
void WeaponsAtWalls(benchmark::State& state) {
    for (auto _ : state) EveryWeapon(nullptr, "weapons");
}
void WeaponsInTheSaddleAtWalls(benchmark::State& state) {
    for (auto _ : state) EveryWeapon("mgoose", "weapons in the saddle");
}
BENCHMARK(WeaponsAtWalls)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK(WeaponsInTheSaddleAtWalls)->Iterations(1)->Unit(benchmark::kSecond);

void SkillsAtWalls(benchmark::State& state) {
    OpenGame();
    const std::vector<Place> places = AllPlaces();
    Table table(places);
    for (auto _ : state)
        for (int hero = 0; hero < int(emHero::Count); ++hero)
            for (const int skill : {0, 1}) {
                const std::string name = "skill_" + NameOf(emHero(hero)) + '_' + std::to_string(skill);
                if (!Wanted(name)) continue;
                std::vector<Stand> stands;
                // The stands are known only once the first Range has built the walls, so the first
                // round has to begin with an empty list. Every round has a new Range, which leaves
                // nothing of the skill before.
                for (std::size_t i = 0; i == 0 || i < stands.size(); ++i) {
                    Range range({.hero = emHero(hero), .skill = skill}, places);
                    // These two are tried at arm's length.
                    const bool at_arm = emHero(hero) == emHero::Assassin || emHero(hero) == emHero::Viking;
                    if (i == 0) stands = Stands(places, at_arm ? 1.8f : 4);
                    table.Note(name, stands[i], range.Try(stands[i], [](Range& there) {
                        there.hero->BtnSkillDown();
                        there.Stay(.5);
                        there.hero->BtnSkillUp();
                        // Time for what the skill has set going to reach the foe.
                        there.Stay(4);
                    }));
                }
            }
    table.Print("skills");
}
BENCHMARK(SkillsAtWalls)->Iterations(1)->Unit(benchmark::kSecond);

// With weapons of their own.
void MountsAtWalls(benchmark::State& state) {
    OpenGame();
    const std::vector<Place> places = AllPlaces();
    Table table(places);
    for (auto _ : state)
        for (const std::string& name : Content::Templates()) {
            const Ref<RGMountController> kind = ResourcesUtil::Load<RGMountController>(name);
            // Leaves out mounts on which the rider uses his own weapon; those belong to the saddle
            // trial.
            if (!kind || kind->useControllerWeapon || !Wanted(name)) continue;
            std::vector<Stand> stands;
            std::string first;  // of its weapons, which come in turn
            // nth is how often the weapon is switched before the attack. With weapons A and B the
            // rounds hold A, B and A again, and the name of the first ends the loop.
            for (int nth = 0;; ++nth) {
                std::string weapon;
                for (std::size_t i = 0; i == 0 || i < stands.size(); ++i) {
                    Range range({.hero = emHero::Knight}, places);
                    range.Ride(name);  // anew: some strike harder every third time
                    // Each stand has a new mount, which begins with its first weapon, so the
                    // switching is repeated every time.
                    for (int before = 0; before < nth; ++before) {
                        range.hero->BtnSwitchWeaponClick();
                        range.Stay(.4);
                    }
                    const Ref<RGWeapon> held = range.hero->mount->hand->front_weapon;
                    weapon = held->Name();
                    // Leaves the stands only. The check after the loop tells a full turn, which
                    // ends the mount, from a weapon that is merely passed over.
                    if (weapon == first || held->object()->Get("GunMechBoom")) break;  // that one ends its mech
                    // Kept for the mount's other weapons too, as the places don't change.
                    if (stands.empty()) stands = Stands(places, 4);
                    table.Note(name + ' ' + weapon, stands[i], range.Try(stands[i], [](Range& there) { there.Press(1.2, 1); }));
                }
                if (weapon == first) break;
                if (nth == 0) first = weapon;
            }
        }
    table.Print("mounts");
}
BENCHMARK(MountsAtWalls)->Iterations(1)->Unit(benchmark::kSecond);

// Foes and bosses.

// In a room of its own.
Ref<RGEController> AddFighter(const std::string& name, Vec2 at) {
    const Ref<RGEController> fighter = AddEnemy(name, at, 4);
    fighter->object()->SetParent(Object::Make("room")->Add<EnemyMaker>()->object());
    return fighter;
}
int Felt(const Ref<Dummy>& hero) { return std::accumulate(hero->hurts.begin(), hero->hurts.end(), 0); }

// They stand still, and so does the hero.
void FoesAtWalls(benchmark::State& state) {
    OpenGame();
    const std::vector<Place> places = AllPlaces();
    Table table(places);
    for (auto _ : state)
        for (const auto& [scene, enemies] : EnemyInfos::info().scene2Enemy)
            for (const EnemyInfo& info : enemies) {
                // Summoned foes are left out, and bosses have a trial of their own. The template
                // is asked, so nothing is made for those passed over.
                if (info.summonEnemy || ResourcesUtil::Load<RGEController>(info.enemyId)->isBoss() || !Wanted(info.enemyId)) continue;
                std::vector<Stand> stands;
                for (std::size_t i = 0; i == 0 || i < stands.size(); ++i) {
                    // A new floor for every stand, so the walls have to be built again as well.
                    OpenBareFloor();
                    Build(places);
                    if (i == 0) stands = Stands(places, 4);
                    const Stand& stand = stands[i];
                    const Ref<Dummy> hero = AddHero(stand.foe);
                    const Ref<RGEController> foe = AddFighter(info.enemyId, stand.feet);
                    for (int frame = 0; frame < 1000; ++frame) {
                        // Held in place against its own steps. It may be gone before the thousand
                        // frames are over, hence the question.
                        if (foe) foe->SetPosition(stand.feet);
                        World::Frame(Time::step);
                    }
                    table.Note(info.enemyId, stand, Felt(hero));
                }
            }
    table.Print("foes");
}
BENCHMARK(FoesAtWalls)->Iterations(1)->Unit(benchmark::kSecond);

// In a hall of its own, where it moves as it likes; the hero stays in the middle, or leans on its walls and in its corners.
void BossesAtWalls(benchmark::State& state) {
    OpenGame();
    constexpr Vec2 half{10, 7};
    // No cells, because the hall's walls are put up below. The table needs only the names, and
    // they must stand in the same order as stands.
    const std::vector<Place> places = {{"open", {}},
                                       {"wall right", {}},
                                       {"wall left", {}},
                                       {"wall above", {}},
                                       {"wall below", {}},
                                       {"corner above right", {}},
                                       {"corner above left", {}},
                                       {"corner below right", {}},
                                       {"corner below left", {}}};
    // As far from the walls' middles as the cells right, above and below are from the feet: x ends
    // at 9.14 and -9.14, y at 5.71 and -6.47.
    constexpr float right_end = half.x - .86f, left_end = -right_end, upper_end = half.y - 1.29f, lower_end = .53f - half.y;
    const Vec2 stands[] = {{},
                           {right_end, 0},
                           {left_end, 0},
                           {0, upper_end},
                           {0, lower_end},
                           {right_end, upper_end},
                           {left_end, upper_end},
                           {right_end, lower_end},
                           {left_end, lower_end}};
    Table table(places);
    for (auto _ : state)
        for (const std::string& name : Content::Templates()) {
            const Ref<RGEController> kind = name.starts_with("boss_") ? ResourcesUtil::Load<RGEController>(name) : Ref<RGEController>();
            if (!kind || !kind->isBoss() || !Wanted(name)) continue;
            for (std::size_t place = 0; place < places.size(); ++place) {
                OpenBareFloor();
                for (const float side : {-1.f, 1.f}) {
                    // Walls of 15 and 21 units, one more than the distance between their middles,
                    // so that they overlap and close the corners.
                    AddWall({side * half.x, 0}, {1, 2 * half.y + 1}, layer_edge);
                    AddWall({0, side * half.y}, {2 * half.x + 1, 1}, layer_edge);
                }
                const Ref<Dummy> hero = AddHero(stands[place]);
                AddFighter(name, {0, 3});
                // Nobody is held here: the boss may come from any side in these frames.
                for (int frame = 0; frame < 2000; ++frame) World::Frame(Time::step);
                // The sight is not measured but given as clear, and the angle is the same for all,
                // so each place is compared with the open of the same boss.
                table.Note(name, {place, 0, {}, {}, clear}, Felt(hero));
            }
        }
    table.Print("bosses");
}
BENCHMARK(BossesAtWalls)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
