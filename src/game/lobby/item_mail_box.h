#pragma once

#include "game/lobby/lobby_object.h"

// The hero room's mail box: it shows from afar whether something waits to be read.
class ItemMailBox : public ObjectRoleAdapter {
public:
    inline static bool isFetched = false;  // the server has been asked for mails alone
    Sprite NoEmailSprite, AllReadEmailSprite, NotReadEmailSprite;
    Ref<SpriteRenderer> spriteRenderer;
    Ref<Object> tab;                              // marks unread mail
    Vec2 pos1{-14.6f, -.5f}, pos2{-12.3f, -.5f};  // from room level 3 on, and before

    ItemMailBox() { label_term = "accout/email", label_height = 3; }
    void WhenCreated() override;
    void WhenStarted() override;

protected:
    void OnItemTrigger(Ref<RGController> controller) override;

private:
    void Refresh();
};
