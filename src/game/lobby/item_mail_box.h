#pragma once

#include "game/objects/item.h"

// The hero room's mail box: it shows from afar whether something waits to be read.
class ItemMailBox : public RGItem {
public:
    Sprite NoEmailSprite, AllReadEmailSprite, NotReadEmailSprite;
    Ref<SpriteRenderer> spriteRenderer;
    Ref<Object> tab;  // marks unread mail

    void WhenCreated() override;
    void WhenStarted() override;

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override;

private:
    void Refresh();
};
