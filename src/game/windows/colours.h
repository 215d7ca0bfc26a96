#pragma once

#include "game/game.h"

// Of the pictures on switches.
struct ColorManager {
    static constexpr Colour light_color = Colour::Hex(0xc19f6d), back_color = Colour::Hex(0x584d3e);  // on, off

    // Our pictures have colours of their own: a switch that is off only loses them, and shows its crossed-out picture if it has one.
    static void ShowSwitch(const Ref<Image>& icon, bool on, const std::string& picture = {}) {
        icon->colour = on ? Colour::white : Colour::Hex(0x7a70c0);
        if (!picture.empty()) icon->sprite = Sprite::Named(on ? picture : picture + ".1"), icon->colour = Colour::white;
    }

    // Gold is for what the player will most likely want. Keys and pads begin there, too.
    static void Gild(const Ref<Object>& button, bool on) {
        ShowGold(button, on);
        button->Get<Button>()->first = on;
    }
    static void ShowGold(const Ref<Object>& button, bool on) {
        const std::string picture = on ? "ui_button_gold" : "ui_button";
        const Ref<Object> face = button->Find("face");
        (face ? face : button)->Get<Image>()->sprite = Sprite::Named(picture);
        const Ref<Button> control = button->Get<Button>();
        if (control->pressed_sprite) control->pressed_sprite = Sprite::Named(picture + ".1");
    }
};
