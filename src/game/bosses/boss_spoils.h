// What stands around a boss fight: the card with the bar, and the gate and the chest that wait for the end.
#pragma once

#include <optional>

#include "game/game.h"

class BossInfo;
class EnemyMaker;
class RGEController;
class RGRandom;

Ref<BossInfo> MakeBossCard(const std::string& name);
Ref<BossInfo> FindBossCard();  // none until the room's first boss has made it

Ref<Object> MakeHiddenGate(const std::string& name, const Ref<Object>& parent);
// None where the mode or the level gives no chest. `boss_index` moves it aside for a second one.
Ref<Object> MakeHiddenChest(const Ref<EnemyMaker>& maker, int boss_index, const Template& weapon, RGRandom& random);

// Where one more find comes to lie so that it can be walked up to and read by itself: around the way out, off gate and chests. The hall
// alone says where, so that it is the same place on all devices. None outside a hall.
std::optional<Vec2> PlaceOfFind(const Ref<RGEController>& boss);

void LetMinionsFall(const Ref<Object>& parent);                                   // for good: a boss has fallen
void EndBossFight(const Ref<BossInfo>& card, const Ref<Object>& minions_parent);  // the music stops, and the minions fall
void ShowSpoils(const Ref<BossInfo>& card, const Ref<Object>& gate, const Ref<Object>& chest);
