// A ticket for the token machine is a name among the player's items, a pick-up on the floor, or a slip in a hero's hand.
#pragma once

#include "game/data/tables/pickable_info.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/objects/item_pickable.h"
#include "game/weapons/weapon.h"

// In the hand, or in the machine. It stays among the player's things until it has brought its reward, however the game ends meanwhile.
class GunTokenTicket : public RGWeapon {
public:
    emTokenTicket tokenType = emTokenTicket::None;
    std::string targetName;  // the template that it is good for; empty: any of its kind

    static Ref<GunTokenTicket> Prototype();
    static int CountLeft(const std::string& ticket);  // how many of the player's haven't been taken out
    static bool AnyLeft();
    void TriggerEnter(Ref<Collider> other) override;
    std::string GetItemName() override;

    void SetTokenName(const std::string& ticket);
    std::string GetTicketKey() const;  // the ticket's name
    void ResetIcon();
};

// On the floor. Its target stands in item_name; its first child shows the ticket, the second its target.
class ItemTokenTicket : public ItemPickable {
public:
    static constexpr const char* NoneTargetString = "none";
    emTokenTicket tokenType = emTokenTicket::None;
    std::vector<Sprite> ticketSprites, ticketSpritesWithTarget;  // by kind; the prototype's count for all

    static Ref<ItemTokenTicket> Prototype();
    static Sprite GetTicketSprite(emTokenTicket tokenType, const std::string& target);
    static std::string GetTokenName(emTokenTicket tokenType, const std::string& target, int level);  // "token_seed_none_1"
    static PickableInfo GetInfo(emTokenTicket tokenType, const std::string& target, int level);
    static Ref<GunTokenTicket> CreateWeapon(const std::string& ticketName);  // at the feet of this device's hero

    std::string NameOfOne() override;
    void SetTokenName(const std::string& name);
    std::string GetTokenName() { return GetTokenName(tokenType, item_name, GetItemLevel()); }
    void ResetName() { object()->name = GetTokenName(); }
    void ResetSprite();
    Template GetTargetObject(RGRandom& stream);  // what it is good for; its own object if there is nothing

private:
    Template DrawWeapon(RGRandom& stream);
};
