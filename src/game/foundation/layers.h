// What touches what. layers.cpp has their names in content, whom each passes, and the order in which things are drawn.
#pragma once

enum Layer {  // effectors in content spell out the numbers
    layer_default = 0,
    layer_ui = 5,
    layer_body_p = 8,
    layer_body = 9,
    layer_body_e = 10,
    layer_body_pet = 11,
    layer_fly = 12,
    layer_wall = 13,
    layer_obstacle = 14,
    layer_drop = 15,
    layer_door = 16,
    layer_edge = 17,
    layer_bunker = 18,
    layer_bullet = 19,
    layer_rebound = 20,   // the solid core of a shot that bounces
    layer_notice = 21,    // what notices a hero, and hides nothing
    layer_feet_p = 22,    // what stands on the floor: of a hero,
    layer_feet_pet = 23,  // and of a companion
};
