// What all things that a hero uses by walking up to them do alike.
#pragma once

#include "game/game.h"

class RGController;

struct Focus {
    static Ref<RGController> HeroOf(const Ref<Collider>& other);  // whose body that is; none for anything else
    static bool IsFigure(const Ref<RGController>& hero);          // of the hall, whom nobody has chosen: he uses nothing
    // The hero's button now means this thing. Its name shows on the hero's own device.
    static void Take(const Ref<RGController>& hero, const Ref<Object>& thing, const std::string& name, float height, int rarity = 0);
    static void Leave(const Ref<RGController>& hero, const Ref<Object>& thing);           // unless it has turned to another
    static void LeaveWithPanel(const Ref<RGController>& hero, const Ref<Object>& thing);  // the panel with its numbers goes, too
    static void Release(const Ref<Object>& thing);  // it can't be used any more: the hero of this device lets go of it
    static Ref<RGController> OwnHero();             // of this device, if there is one
    // After a sale this area is deaf until he has stepped away: by his next press he may mean something else.
    static Routine RestUntilLeft(Ref<Collider> reach);
    static void Say(const Ref<Object>& speaker, const std::string& text, float height = 2.5f, float seconds = 1);  // in a bubble
    static void ShowName(Vec2 at, const std::string& name, int rarity = 0);
    static void HideName();
    static void HideLabels();  // the name, and the panel with its numbers

    static void AskHost(const Ref<Object>& thing);  // by itself: for what a touch sets off, or what only a company has
    // A use that counts for every player: at once where the place is the hero's own, else the host decides among those who ask, and
    // every device hears of it by SyncItemTrigger. Whether it would work is asked before, on the device that knows the hero's purse.
    static void Press(const Ref<Object>& thing, const Ref<RGController>& hero, const std::function<void()>& here,
                      void (*ask)(const Ref<Object>&) = AskHost);
};
