// What lies in a chest or stands on a counter.
#pragma once

#include "game/objects/item_interface.h"

class RGRandom;

struct Ware {
    static constexpr float leaps_out = .9f;  // seconds, until what a chest gives hangs above it

    // A clone in the middle of `place`, called like its template: other devices and the weapon table know it by that name.
    // None without a template.
    static Ref<Object> Put(const Template& kind, const Ref<Object>& place);
    static Ref<Object> Display(const Template& kind, const Ref<Object>& place);  // the same, but nobody can just take it
    // It can be taken from wherever its container could be opened, high or low as it may hang, once it has risen. Where `among` lie
    // side by side, each has its share.
    static void LendReach(const Ref<Object>& ware, const Ref<BoxCollider>& container, float rises = leaps_out, int among = 1);
    static Template DrawWeapon(int drop_level, RGRandom& random);
    static Template Draw(const OrderedMap<std::string, int>& weights, RGRandom& random);  // none from an empty table
    static int ChestLevel();                                                              // by how much the place's chests are better

    // All of these take none for an answer, and whatever is no item.
    static Ref<ItemInterface> AsItem(const Ref<Object>& ware);
    static std::string NameOf(const Ref<Object>& ware);
    static int RarityOf(const Ref<Object>& ware);
    static void ShowInfo(const Ref<Object>& ware);  // a weapon's numbers, what a book teaches
    // A book may be known and a drink one too many. The ware then says so itself, before anything is paid for it or opened.
    static bool AcceptOrRefuse(const Ref<Object>& ware, const Ref<RGController>& buyer);
    // As if the buyer had taken it himself. In company this belongs to the host's answer to its seller, and so to every device: nobody is
    // asked a second time, or a price could be paid for what never comes.
    static void Give(const Ref<Object>& ware, const Ref<RGController>& buyer);
    // What a use gives is there from the host's answer on, and hidden until its giver shows it, by a clip say. Answers what it was given.
    static Ref<Object> Prepare(const Ref<Object>& made, const Ref<RGController>& buyer = {});
    // It was paid for, and is still being made. If the level ends before it can be taken, the buyer has it all the same.
    static void Promise(const Ref<Object>& ware, const Ref<RGController>& buyer);
};
