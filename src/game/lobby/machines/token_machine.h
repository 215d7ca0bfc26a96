// It swallows a ticket, shakes, and offers what the ticket is good for.
#pragma once

#include "game/foundation/lists/item_kinds.h"
#include "game/objects/item.h"

class GunTokenTicket;
class RGWeapon;

class ItemTokenMachine : public RGItem {
public:
    Sound audioGiveTicket, audioWave, audioSendReward;
    Ref<SpriteRenderer> ticketRecver;  // shows the ticket in the slot
    Ref<Object> itemContainer;         // the reward waits below it
    std::vector<Sprite> tickets;       // by emTokenTicket

    void SetUpRGRandom() override;
    void EveryFrame() override;
    void TriggerEnter(Ref<Collider> other) override;

    bool isWorking() const;  // from the ticket until it has closed again
    void CheckTicket(const Ref<RGController>& controller);
    void ReceiveTicket(const Ref<RGWeapon>& weapon, const std::string& ticketName, emTokenTicket ticketType);
    void CreateReward(const std::string& ticketName);
    void OnChestOpen();
    void OnChestClosed();

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;

private:
    void SetWorking(bool working);
    void ShowTicketWindow();
    Routine Working(std::string ticketName, Ref<GunTokenTicket> ticket);
};
