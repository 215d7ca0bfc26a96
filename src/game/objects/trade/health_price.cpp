/*
 * Checks and takes prices that lower a hero's greatest health.
 */
#include "game/objects/trade/health_price.h"

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/saves/battle_data.h"
#include "game/multiplayer/net_player_controller.h"

// Strictly less, so at least 1 is left: with 5, a price of 4 passes and 5 doesn't.
bool HealthPrice::Bearable(int price, const RGController& hero) { return price < hero.role_attribute->max_hp; }

void HealthPrice::Take(int price, RGController& hero) {
    hero.role_attribute->ChangeAttribute(emRoleAttribute::MaxHp, -price);
    // Not every hero needs to have a record.
    if (BattleData* run = NetPlayerController::RecordOf(&hero)) run->ChangeAttribute(emRoleAttribute::MaxHp, -price);
}

std::string HealthPrice::InRed(int number) { return "<color=#FF0000FF>" + std::to_string(number) + "</color>"; }
