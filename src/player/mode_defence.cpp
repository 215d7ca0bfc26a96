/*
 * Plays the defence mode: it buys and places turrets between the waves and fights before the stone
 * while they last. Play takes the first thing that applies at each call: a kit in the hand, an
 * empty hand, a fight, the shops, or the way back to its post. The wave, its beginning and the
 * current errand are kept from one call to the next. Finish caps the stone's health and keeps the
 * hero away, but shares Guard with Play for foes that take too long.
 */
#include <cstdio>

#include "game/companions/mount_controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/game_modes.h"
#include "game/modes/defence/base_stone.h"
#include "game/modes/defence/defence_map.h"
#include "game/modes/defence/masters.h"
#include "game/modes/mode_gate.h"
#include "game/objects/shops/closable_chests.h"
#include "game/objects/shops/stands.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/weapon_catalogue/tools/gun_box.h"
#include "game/weapons/hand.h"
#include "player/player.h"
#include "player/weapon_sense.h"

// Shops between the waves and meets the foes before the stone. When it has come far enough, it lets them through.
class Defence : public PlayedMode {
public:
    void Prepare() override {
        PlayerSaveData::room_level = ModeGate::room_level_for_defence;
        RGSaveManager::Inst()->AddGem(150);
    }
    bool Screen(CodePlayer& player) override;
    void Enter(CodePlayer& player, const Ref<RGController>& hero) override;
    void Play(CodePlayer& player, const Ref<RGController>& hero) override;
    void Finish(CodePlayer& player, const Ref<RGController>& hero) override;

    std::string Counts() const override { return "Wave"; }
    // The record is asked only while there is a map; without one this is wave 0.
    int Reached() const override { return MapManagerDefence::Instance() ? MapManagerDefence::Record().waveIndex : 0; }
    std::string Progress() const override;

private:
    void Guard(CodePlayer& player, const Ref<RGController>& hero);
    bool PutTurret(CodePlayer& player, const Ref<RGController>& hero);
    bool Shop(CodePlayer& player, const Ref<RGController>& hero);
    Ref<Object> Wanted(const Ref<RGController>& hero) const;

    // Where the hero stands while there is nothing to buy and nobody to fetch.
    static constexpr Vec2 post{37, 26};
    int wave = 0, coins = 0;
    double wave_began = 0;
    bool resigned = false;
    Ref<Object> errand;
};

bool Defence::Screen(CodePlayer& player) {
    // The stick follows a finger that never lifts, and in the end leaves the screen.
    if (Time::Frame() % 180 == 0) return player.hands.Stick({}), true;
    if (Scene::Name() == "Scene_Plot_Defence") {
        for (const Ref<Button>& button : FindAllOfType<Button>()) player.hands.Tap(button);
        return true;
    }
    const Ref<Object> ending = Scene::Name() == "Scene_Game" ? FindObject("/Canvas/windowDefence/end_plot") : Ref<Object>();
    if (!ending || !ending->Active()) return false;
    player.hands.LetGo();
    player.TapNamed("/Canvas/windowDefence/end_plot/btn_plot");
    return true;
}

void Defence::Enter(CodePlayer& player, const Ref<RGController>& hero) {
    // The wave is 0 until Play has seen one. To be asked in again after that means that the
    // defence is over, so the run ends here instead of starting a second time.
    if (wave > 0) return player.End(1, "The stone has broken in wave " + std::to_string(wave) + ".");
    UseGate(player, hero, emGameMode::Defence);
}

std::string Defence::Progress() const {
    const Ref<MapManagerDefence> map = MapManagerDefence::Instance();
    // The foes' health falls within a wave, too, while the wave's number stands still. Two foes
    // with 30 and 12 give "42"; without a map it is "0".
    int health = 0;
    if (map)
        for (const Ref<RGEController>& foe : map->enemyRoot()->GetAllInChildren<RGEController>()) health += foe->role_attribute->hp;
    return std::to_string(health);
}

void Defence::Play(CodePlayer& player, const Ref<RGController>& hero) {
    const DefenceModeData& record = MapManagerDefence::Record();
    if (std::exchange(wave, record.waveIndex) != wave) {
        // Bound to the first wave, or the stone's health would be multiplied again with later
        // ones.
        if (wave == 1 && player.sturdy) DFMagicStone::hp() *= 100;
        if (wave == 1) std::printf("%d gems are left.\n", RGSaveManager::Inst()->GetGem());
        player.Tell(Format("wave {0}: stone {1}, hero level {2}, {3} turrets of level {4}",
                           {std::to_string(wave), std::to_string(record.baseHp), std::to_string(record.heroLevel),
                            std::to_string(MapManagerDefence::Instance()->batteries.size()), std::to_string(record.batteryLevel)}));
        wave_began = Time::Now();
        errand = {};
    }
    if (Time::Frame() % 120 == 0) player.ways.Look();  // doors and turrets come and go
    // This comes before the fight, because a kit takes the weapon's place in the hand.
    if (PutTurret(player, hero)) return;
    // A kit that is used up leaves the hand empty.
    if (!hero->hand->front_weapon) return player.hands.Hold(Hands::weapon, Time::Frame() % 20 < 10), Guard(player, hero);
    // The weapon key may still be down when the hand is filled, and then the branch above no
    // longer runs to release it. This does so at the same beat.
    if (Time::Frame() % 20 == 10) player.hands.Hold(Hands::weapon, false);
    if (RGGameSceneManager::FightIsOn()) return Guard(player, hero);
    player.hands.Hold(Hands::skill, false);
    if (wave > 0 && Shop(player, hero)) return;
    player.hands.Hold(Hands::attack, false);
    player.GoTo(hero, post, 1.5f);
}

// The foe that is nearest to the stone comes first.
void Defence::Guard(CodePlayer& player, const Ref<RGController>& hero) {
    const Vec2 here = FeetOf(hero->object()), stone = MapManager::Instance()->Find("items/stone")->Position();
    std::optional<Vec2> first;
    for (const Ref<RGEController>& foe : MapManagerDefence::Instance()->enemyRoot()->GetAllInChildren<RGEController>())
        if (!foe->dead && (!first || Distance(foe->Position(), stone) < Distance(*first, stone))) first = foe->Position();
    if (first && Time::Now() - wave_began > 120 && Time::Frame() % 1200 == 0)
        player.Tell(Format("a foe is left at {0}/{1}", {std::to_string(int(first->x)), std::to_string(int(first->y))}));
    // It waits at its post for whoever comes, and fetches the rest.
    const bool fetches = first && (Distance(*first, stone) < 14 || Time::Now() - wave_began > 60);
    // A foe 20 away from the stone is left alone for the first 60 seconds and fetched after that;
    // one 12 away is met at once. The hero walks up to 9 from it and fights from there.
    const bool walks = fetches ? Distance(*first, here) > 9 : Distance(here, post) > 5;
    player.fighter.boldness = 1;
    if (hero->target_obj || (fetches && !walks))
        player.fighter.Fight(hero);
    else
        player.hands.Hold(Hands::attack, false);
    // Walking and fighting can go together, when a target turns up on the way. If nobody is to be
    // fetched, a hero with a target stays within 5 of his post, and one without goes back to it.
    if (walks || (!fetches && !hero->target_obj)) player.GoTo(hero, fetches ? *first : post, 1.5f);
}

// In two rows before the stone, beside the way.
bool Defence::PutTurret(CodePlayer& player, const Ref<RGController>& hero) {
    const Ref<RGWeapon> held = hero->hand->front_weapon;
    const Ref<GunBox> kit = PartOf<GunBox>(held);
    if (!kit) return false;
    Vec2 spot;
    // The test for k == 0 has the body choose a spot before Placable is asked about it. The two
    // rows take turns: (33, 29), (33, 23), (35, 29), (35, 23) and so on, until the kit fits.
    for (int k = 0; k == 0 || !kit->Placable(spot + kit->hightOffset); ++k) spot = Vec2(33 + k / 2 * 2, k % 2 ? 23 : 29);
    // The walk below aims for .3, closer than the .4 that counts as there, so that small shifts
    // don't start it again.
    const bool there = Distance(FeetOf(hero->object()), spot) < .4f;
    if (there)
        player.hands.Stick({});
    else
        player.GoTo(hero, spot, .3f);
    // Ten frames down and ten up make a new press each time; on the way the key stays up.
    player.hands.Hold(Hands::attack, there && Time::Frame() % 20 < 10);
    return true;
}

Ref<Object> Defence::Wanted(const Ref<RGController>& hero) const {
    const Ref<Object> hall = MapManager::Instance()->Find("items/hall");
    const Ref<RGWeapon> held = hero->hand->front_weapon;
    for (const Ref<ItemChestClosable>& chest : hall->Find("arms")->GetAllInChildren<ItemChestClosable>()) {
        if (!chest->isOpen() || !chest->itemObject) continue;
        const Ref<RGWeapon> ware = chest->itemObject->Get<RGWeapon>();
        // A weapon is wanted only if it hurts, isn't melee and has a higher level than the one in
        // the hand: with a 3 held, another 3 stays in its chest. Anything else is wanted only in a
        // buff wave.
        if (ware ? Hurts(*ware) && !ware->is_melee && (!held || ware->item_level > held->item_level)
                 : MapManagerDefence::Instance()->isBuffWave())
            return chest->object();
    }
    // Turrets first; once there are some, their levels, too.
    const bool levels = int(MapManagerDefence::Instance()->batteries.size()) > 2 * MapManagerDefence::Record().batteryLevel;
    // The first seller who can be paid wins, so the order is the priority. At battery level 2,
    // five turrets put the master first, but four don't, as 4 > 4 is false. The tutor replaces s3
    // in waves 5, 10 and so on.
    const char* order[] = {levels ? "turret_master" : "turrets/s4", "turrets/s4", wave % 5 == 0 ? "tutor" : "turrets/s3"};
    for (const char* path : order) {
        const Ref<RGItem> seller = hall->Find(path)->Get<RGItem>();
        const Ref<ItemSellPlace> stand = seller->Get<ItemSellPlace>();
        // A seller without a stand has no stock to check. The coins are those that Shop read just
        // before it called this.
        if ((!stand || stand->Stocked()) && seller->GetItemValue() <= coins) return seller->object();
    }
    return {};
}

bool Defence::Shop(CodePlayer& player, const Ref<RGController>& hero) {
    const Ref<MapManagerDefence> map = MapManagerDefence::Instance();
    // Shopping stops a second before the interval is over: with 20 seconds, after 19. Play then
    // sends the hero to his post.
    if (Time::Now() - wave_began > (map->wave().isSpecial() ? map->waveExInterval : map->waveInterval) - 1) return false;
    coins = RGGameProcess::Inst()->coin_value;
    // Coins and wares change, so the choice is made anew every 30 frames, not just when there is
    // none.
    if (!errand || Time::Frame() % 30 == 0) errand = Wanted(hero);
    return errand && player.Use(hero, errand);
}

// Far from the ways, where no foe sees it. Those who never come have to be fetched all the same.
void Defence::Finish(CodePlayer& player, const Ref<RGController>& hero) {
    if (!std::exchange(resigned, true)) player.Tell("wave " + std::to_string(Reached()) + " is reached");
    // This only lowers: a stone with 3 left keeps 3.
    DFMagicStone::hp() = std::min(DFMagicStone::hp(), 5);  // or a sturdy stone would stand for hours
    if (std::exchange(wave, Reached()) != wave) wave_began = Time::Now();
    // Guard fetches every foe after 60 seconds by the same clock, so at 100 the distance to the
    // stone no longer matters.
    if (Time::Now() - wave_began > 100) return Guard(player, hero);
    player.hands.Hold(Hands::attack, false);
    player.hands.Hold(Hands::skill, false);
    if (Time::Frame() % 120 == 0) player.ways.Look();
    if (!player.GoTo(hero, {25, 2}, 1.5f)) player.hands.Stick({});
}

// The value itself isn't the point: its initialiser enters the class under this name when the
// program starts.
static const bool known = PlayedMode::Add<Defence>("defence");
