// What the things and people of the hero room share: a name while a hero stands there, and a use that stays on this device.
#pragma once

#include "game/game.h"
#include "game/objects/item_interface.h"

// A class says what it is called in its constructor, and what a press does in ItemTrigger:
//
//     ObjectFridge() : LobbyObject("Object_fridge", 3) {}
class LobbyObject : public Behaviour, public ItemInterface {
public:
    std::string label_term;
    float label_height;  // units above its place

    explicit LobbyObject(std::string term = {}, float height = 2.5f) : label_term(std::move(term)), label_height(height) {}
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ItemTrigger(Ref<RGController>) override {}
    void SyncItemTrigger(Ref<RGController>, std::string) override {}
    bool CanUse() override { return true; }

    static void CloseFocus(const Ref<RGController>& hero);  // the label goes, and the button attacks again

protected:
    virtual std::string LabelText();          // the term, translated
    virtual int LabelRarity() { return 0; }   // the rarity whose colour it has
    void ShowLabel(const std::string& text);  // in place of its name
    void Say(const std::string& term, float height, float seconds);

    virtual void HeroCame(const Ref<RGController>& hero);  // it has the hero's focus; shows the label
    virtual void HeroLeft(const Ref<RGController>& hero);  // closes the focus, unless the hero has turned to another
};

// Somebody who talks, in steps.
class ObjectRoleAdapter : public LobbyObject {
public:
    Sound award_clip;
    bool multi_game_can_use = false;
    int state = 0;  // of the talk; 0 again when the hero leaves

    ObjectRoleAdapter() : LobbyObject("Object_hostess", 2) {}
    void ItemTrigger(Ref<RGController> controller) override;

protected:
    virtual void OnEnterShow(Ref<RGController> ctrl) { LobbyObject::HeroCame(ctrl); }
    virtual void OnExitShow(Ref<RGController> ctrl) { LobbyObject::HeroLeft(ctrl); }
    virtual void OnItemTrigger(Ref<RGController>) {}

private:
    void HeroCame(const Ref<RGController>& hero) final { OnEnterShow(hero); }
    void HeroLeft(const Ref<RGController>& hero) final;
};
