// The five pieces of furniture that have levels.
#include <cmath>

#include "game/characters/controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/furniture_gains.h"
#include "game/foundation/lists/game_constants.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/furniture/furniture.h"
#include "game/lobby/lobby_object.h"
#include "game/objects/object_distribution.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

static std::string Plus(const std::string& term, int bonus) { return ScriptLocalization::Get(term) + "+" + std::to_string(bonus); }
static bool Chance(int percent) { return Random::Range(0, 100) < percent; }

// Critical hits. Now and then a stick falls from the top shelf.
class ObjectBook : public Furniture {
public:
    Template stick;  // none once it has fallen, or if it doesn't lie there today

    ObjectBook() : Furniture("Object_book", &PlayerSaveData::furniture_book_level) {}
    void WhenStarted() override {
        Furniture::WhenStarted();
        // About one visit in five begins without the stick, and then each press opens the window.
        if (Chance(20)) stick = {};
    }
    void ItemTrigger(Ref<RGController> controller) override;

protected:
    std::string Bonus(int level) const override { return Plus("A_critical", FurnitureGains::Critical(level)); }
};

void ObjectBook::ItemTrigger(Ref<RGController> controller) {
    // While the stick is still up there, about one press in five brings it down instead of opening
    // the window.
    if (!stick || !Chance(20)) return Furniture::ItemTrigger(controller);
    const Ref<Object> fallen = Clone(stick, object());
    fallen->name = stick->name;
    fallen->SetLocalPosition({0, 3.5f});
    // Up there no hero could reach it.
    MoveLocal(fallen, {1.6f, -1.8f}, .7f).SetEase(Ease::out_bounce);
    stick = {};
}

// The pet's health, then its bite.
class ObjectCatFood : public Furniture {
public:
    ObjectCatFood() : Furniture("Object_petfood", &PlayerSaveData::furniture_pet_food_level) {}

protected:
    std::string Bonus(int level) const override {
        // A level without a bite gets one line. With a bite there are two, and
        // Furniture::FillWindow joins them with a comma when it announces the next level.
        const int bite = FurnitureGains::PetBite(level);
        return Plus("A_pet_hp", FurnitureGains::PetHealth(level)) + (bite > 0 ? "\n" + Plus("A_pet_atk", bite) : "");
    }
};

// Coins to begin a run with.
class ObjectSafe : public Furniture {
public:
    ObjectSafe() : Furniture("Object_safe", &PlayerSaveData::furniture_safe_level) {}

protected:
    std::string Bonus(int level) const override { return Plus("Object_safe_info", FurnitureGains::Coins(level)); }
    void Upgraded() override {
        // Adds the amount of level 1, whichever level was bought, to the coins already in hand.
        RGGameProcess::Inst()->coin_value += FurnitureGains::Coins(1);
        UICanvas::Inst()->UpdateCoin();
    }
};

// The hero's speed.
class ObjectPlant : public Furniture {
public:
    Sprite img_1, img_2;  // from level 2 on, and at the last

    ObjectPlant() : Furniture("Object_plant", &PlayerSaveData::furniture_plant_level) {}

protected:
    std::string Bonus(int level) const override {
        // Plus takes whole numbers, so the speed is counted in tenths and put together again: 1.5
        // becomes 15 and reads +1.5, while 1.0 becomes 10 and reads +1. Rounding matters, since a
        // cast alone would turn 2.9999 tenths into 2.
        const int tenths = int(std::lround(10 * FurnitureGains::Speed(level)));
        return Plus("A_speed", tenths / 10) + (tenths % 10 ? "." + std::to_string(tenths % 10) : "");
    }
    void ShowLevel() override {
        // Levels 0 and 1 keep the sprite the object came with. With the five prices of the base
        // class, 2 to 4 show img_1 and 5 shows img_2.
        if (this_level >= 2) Get<SpriteRenderer>()->sprite = this_level == max_level() ? img_2 : img_1;
    }
};

// A fish for each level. Once in a visit a patient hero catches one, and has a weapon.
class ObjectFishBowl : public Furniture {
public:
    std::vector<ObjectDistribution> drop_objects;  // in the order in which they move in
    Ref<Object> drop_container;
    bool canUse = true;            // nothing has been caught yet
    bool play_catch_fish = false;  // one has been spotted: the next press gets it
    int catch_fish_rnd = 20;       // percent
    Sound find_fish, fish_jump;

    // There is no StoredInt to read, so LoadLevel and StoreLevel must both stay overridden: the
    // base versions would dereference null. Three prices make three levels.
    ObjectFishBowl() : Furniture("object/fish_bowl", nullptr) { gem_list = {500, 800, 1000}; }
    void WhenCreated() override { drop_container = Find("drop_container"); }
    void ItemTrigger(Ref<RGController> controller) override;
    // Draws from the whole list, whatever the level, and without asking canUse.
    void TestDrop() { Catch(int(drop_objects.size())); }

protected:
    std::string Bonus(int level) const override {
        return Plus(ScriptLocalization::Get("Object_fishbowl_info").empty() ? "object/fish_bowl_fish" : "Object_fishbowl_info", level);
    }
    int LoadLevel() const override { return StatisticData::data().GetEventCount(RGGameConst::ROOM_DECORATE_FISHBOWL_LEVEL); }
    void StoreLevel() const override { StatisticData::data().SetEventCount(RGGameConst::ROOM_DECORATE_FISHBOWL_LEVEL, this_level, true); }
    void ShowLevel() override;
    Sprite Picture() const override { return Find("decorate_img")->Get<SpriteRenderer>()->sprite; }

private:
    void Catch(int kinds);
    Ref<Object> shoal;  // the fish of this level, a child for each
};

// Leaves just the group of the current level active, and none at level 0, where shoal stays empty.
// A level whose group can't be found is skipped.
void ObjectFishBowl::ShowLevel() {
    for (int level = 1; level <= max_level(); ++level) {
        const Ref<Object> fish = Find("fish_root/state" + std::to_string(level));
        if (!fish) continue;
        fish->SetActive(level == this_level);
        if (level == this_level) shoal = fish;
    }
}

// Takes one of three ways at each press. A fish spotted earlier is caught; otherwise a roll may
// spot one, which only sets play_catch_fish; otherwise the upgrade window opens. At level 0 or
// after a catch the window is all that is left.
void ObjectFishBowl::ItemTrigger(Ref<RGController> controller) {
    const bool fishing = canUse && this_level > 0;
    if (fishing && play_catch_fish) {
        Catch(this_level);
        LobbyObject::CloseFocus(controller);
    } else if (fishing && Chance(catch_fish_rnd)) {
        play_catch_fish = true;
        ShowTap("?!", false);
        RGMusicManager::Inst()->PlayEffect(find_fish);
    } else
        Furniture::ItemTrigger(controller);
}

// Draws among the first entries only, as many as kinds says, so a level 2 bowl can't yield the
// third fish. The std::min keeps the range valid if the list is shorter than that.
void ObjectFishBowl::Catch(int kinds) {
    rg_random.SetRandomSeed(GameUtil::GenerateRandomSeedNumber());
    const std::vector<ObjectDistribution> swimming(drop_objects.begin(), drop_objects.begin() + std::min(kinds, int(drop_objects.size())));
    if (const ObjectDistribution* caught = ObjectDistributionUtil::GetRandomObject(swimming, &rg_random)) {
        if (caught->gameObject) Clone(caught->gameObject, drop_container->Position(), {}, object())->name = caught->gameObject->name;
        // caught points into swimming, so the distance from its start is the index of the kind.
        // The children of shoal must lie in the order of drop_objects, or the wrong fish would
        // vanish.
        const int index = int(caught - swimming.data());
        if (shoal && index < shoal->ChildCount()) shoal->Child(index)->SetActive(false);
    }
    RGMusicManager::Inst()->PlayEffect(fish_jump);
    canUse = false;
}

CLASS(ObjectBook, Furniture) { FIELDS(stick); }
CLASS(ObjectCatFood, Furniture) {}
CLASS(ObjectSafe, Furniture) {}
CLASS(ObjectPlant, Furniture) { FIELDS(img_1, img_2); }
CLASS(ObjectFishBowl, Furniture) {
    FIELDS(drop_objects, catch_fish_rnd, find_fish, fish_jump);
    METHODS(TestDrop);
    PATHS("drop_container", "decorate_img");
}
