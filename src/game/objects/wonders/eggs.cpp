// Eggs burst at one press. All players find the same in them; only where coins and gems roll is left to each device.
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/companions/joining.h"
#include "game/companions/pet_controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/tables/pickable_distribution.h"
#include "game/foundation/content/resources_util.h"
#include "game/lobby/forge.h"
#include "game/lobby/unopened.h"
#include "game/objects/coin.h"
#include "game/objects/item.h"
#include "game/objects/talk.h"
#include "game/objects/trade/ware.h"
#include "game/run/game_util.h"

static constexpr float cracking_time = .6f;  // seconds
static constexpr Vec2 weapon_grip{-.35f, 0};

// Draws from the global Random and not from an egg's rg_random, so the number of coins thrown does
// not move the shared sequence on.
static void Scatter(const Ref<Object>& coin) {
    const float x = Random::Range(-1.f, 1.f), y = Random::Range(-1.f, 1.f);
    coin->Get<RGCoin>()->GetForce(x, y, float(Random::Range(5, 15)));
}

class Egg : public RGItem {
public:
    Sound audio_clip;

    // Subclasses that draw from rg_random at their start must call this first, since in the hero
    // room it sets a new seed.
    void WhenStarted() override {
        RGItem::WhenStarted();
        label_height = 1;
        if (DataUtil::IsHeroRoom()) rg_random.SetRandomSeed(GameUtil::GenerateRandomSeedNumber());
    }

protected:
    // The percent is drawn first and MakeInside draws after it, both before the wait. Hatch later
    // gets the same percent, so the two agree on what the egg holds. With its collider off, the
    // egg cannot be reached again while it cracks.
    void OnItemTriggerSuccess(Ref<RGController> controller) override {
        Get<Animator>()->SetBool("OPEN", true);
        Get<Collider>()->SetEnabled(false);
        Talk::Play(audio_clip);
        const int percent = rg_random.Range(0, 100);
        StartRoutine(Opening(percent, Ware::Prepare(MakeInside(percent)), controller));
    }
    virtual Ref<Object> MakeInside(int /*percent*/) { return {}; }  // what can be taken; hidden until the shell is open
    virtual void Hatch(int percent, const Ref<RGController>& opener) = 0;

private:
    // Takes its Refs by value: a coroutine outlives the call that started it, and a reference
    // could dangle after the wait.
    Routine Opening(int percent, Ref<Object> inside, Ref<RGController> opener) {
        co_await Seconds{cracking_time};
        // During the wait the thing may have been destroyed or moved to another parent. Then it is
        // left as it is.
        if (inside && inside->Parent() == object()) inside->SetActive(true);
        Hatch(percent, opener);
    }
};

// Found in a nest: rabbits, a weapon, coins, or something else.
class ItemEgg : public Egg {
public:
    int level = 1;  // drop level of its weapon
    std::vector<Template> objects;
    Template mineral_obj;
    std::string obj_name = "object/egg";
    bool need_rabbit = true;

    std::string GetItemName() override { return Talk::Words(obj_name); }

protected:
    Ref<Object> MakeInside(int percent) override;
    void Hatch(int percent, const Ref<RGController>& opener) override;

private:
    // With need_rabbit, a percent below 25 means rabbits, 25 to 49 an object, 50 to 74 a weapon,
    // and from 75 on coins. Without it, below 40 is an object, 40 to 79 a weapon, and from 80 on
    // coins. If Joining::Allowed() says no, the rabbits' share falls to the objects.
    bool HoldsRabbits(int percent) const { return need_rabbit && percent < 25 && Joining::Allowed(); }
    bool HoldsCoins(int percent) const { return percent >= (need_rabbit ? 75 : 80); }
    void ReleaseRabbits(const Ref<RGController>& master);
};

// Returns nothing for rabbits and coins, because Hatch makes those once the shell is open.
Ref<Object> ItemEgg::MakeInside(int percent) {
    if (HoldsRabbits(percent) || HoldsCoins(percent)) return {};
    if (percent < (need_rabbit ? 50 : 40)) return Gift::Put(RandomUtil::GetRandomObject(objects, rg_random), Position(), object());
    return Gift::Put(Ware::DrawWeapon(level, rg_random), Position() + weapon_grip, object());
}

// An object or a weapon needs nothing more here, as Opening has shown it already. Coins come in
// fives: a draw of 2 gives 5 * (1 + 2) = 15.
void ItemEgg::Hatch(int percent, const Ref<RGController>& opener) {
    if (HoldsRabbits(percent))
        ReleaseRabbits(opener);
    else if (HoldsCoins(percent))
        for (int left = 5 * (1 + rg_random.Range(0, 4)); left > 0; --left) Scatter(Gift::Put(mineral_obj, Position()));
    GetInChildren<SpriteRenderer>()->order = -1;
}

// The rabbits leave in evenly spaced directions: four of them go at 0, 90, 180 and 270 degrees. A
// single one stays where it is. Their number comes from rg_random, the strength of the push from
// Random.
void ItemEgg::ReleaseRabbits(const Ref<RGController>& master) {
    const int count = rg_random.Range(1, 6);
    for (int i = 0; i < count; ++i) {
        const Ref<RGPetController> rabbit = Gift::Put(ResourcesUtil::Load("easter_rabbit"), Position(), object())->Get<RGPetController>();
        if (count > 1) rabbit->GetForce(Direction(float(i * (360 / count))), float(Random::Range(5, 15)));
        rabbit->SetMaster(master->object());
    }
}

// Out of the hero room's machine: gems, a weapon, something to keep, or a joke.
class ItemRoomEgg : public Egg {
public:
    Template gem_obj, boom_obj;
    std::vector<Template> pot_objs;
    int finalLevel = 2;  // drop level of its weapon

    void WhenStarted() override {
        Egg::WhenStarted();
        // Drawn after Egg::WhenStarted, so that in the hero room it comes from the new seed. The
        // default of 2 is overwritten here.
        finalLevel = rg_random.Range(2, 6);
    }

protected:
    // The base turns off the egg's own collider only. This egg can also be moving and has a second
    // collider on "col", so both are dealt with before the base starts the opening.
    void OnItemTriggerSuccess(Ref<RGController> controller) override {
        Get<Body>()->SetVelocity({});
        Find("col")->Get<Collider>()->SetEnabled(false);
        Egg::OnItemTriggerSuccess(controller);
    }
    void Hatch(int percent, const Ref<RGController>& opener) override;

private:
    // Takes the gems from the pool instead of creating them. A count of zero or less throws none.
    void ThrowGems(int count) {
        while (count-- > 0) Scatter(PrefabPool::Inst()->Take(gem_obj, Position()));
    }
};

void ItemRoomEgg::Hatch(int percent, const Ref<RGController>&) {
    Unopened::Remove("room_egg");
    // Weights in percent, adding up to 100. The lambdas put the work off: just the chosen one
    // creates its reward and draws what it needs.
    const std::pair<int, std::function<void()>> rewardDistribution[] = {
        {16, [&] { ThrowGems(10); }},
        {8, [&] { ThrowGems(20); }},
        {2, [&] { ThrowGems(50); }},
        {1, [&] { ThrowGems(100); }},
        {20, [&] { Gift::Put(boom_obj, Position()); }},
        {5, [&] { Gift::Put(RandomUtil::GetRandomObject(pot_objs), Position()); }},
        {13, [&] { ItemForge::GiveToPlayer(Gift::Put(PickableDistribution::GetRandomObject(rg_random, 4, 2, 1), Position())); }},
        {35, [&] { ItemForge::GiveToPlayer(Gift::Put(Ware::DrawWeapon(finalLevel, rg_random), Position() + weapon_grip), false); }},
    };
    // Walks down the weights until the percent falls below zero. For 25: 25 - 16 = 9, 9 - 8 = 1, 1
    // - 2 = -1, so the third entry throws 50 gems. Without the break, the entries after it would
    // pay out as well.
    for (const auto& [weight, give] : rewardDistribution)
        if ((percent -= weight) < 0) {
            give();
            break;
        }
    Find("img")->Get<SpriteRenderer>()->SetSortingLayer("Wall");
}

CLASS(Egg, RGItem) { FIELDS(audio_clip); }
CLASS(ItemEgg, Egg) { FIELDS(level, objects, mineral_obj, obj_name, need_rabbit); }
CLASS(ItemRoomEgg, Egg) {
    PATHS("col", "img");
    FIELDS(gem_obj, boom_obj, pot_objs);
}
