#include "game/foundation/layers.h"

#include "game/game.h"

// Walls, edges and doors hold everything. What lies around only meets them, companions and heroes, who lie on Default while they
// are hidden.
static const struct {
    Layer layer;
    const char* name;
    LayerMask passes = 0;  // and these pass it
} layers[] = {
    {layer_default, "Default"},
    {layer_ui, "UI"},
    {layer_body_p, "Body_P"},
    {layer_body, "Body"},
    {layer_body_e, "Body_E"},
    {layer_body_pet, "Body_pet"},
    {layer_fly, "Fly", MaskOf(layer_obstacle, layer_bunker)},
    {layer_wall, "Wall"},
    {layer_obstacle, "Obstacle"},
    {layer_drop, "Drop", ~MaskOf(layer_default, layer_wall, layer_edge, layer_door, layer_body_p, layer_body_pet)},
    {layer_door, "Door"},
    {layer_edge, "Edge"},
    {layer_bunker, "Bunker"},
    {layer_bullet, "Bullet", MaskOf(layer_bullet, layer_drop, layer_ui)},
    {layer_rebound, "Rebound", ~MaskOf(layer_wall, layer_edge, layer_door, layer_obstacle)},
    {layer_notice, "Notice", ~MaskOf(layer_body_p, layer_default)},
    {layer_feet_p, "Feet_P", MaskOf(layer_feet_p, layer_feet_pet)},
    {layer_feet_pet, "Feet_pet"},
};

// Every program with the game in it, the packer too, tells the engine before it begins.
static const bool told = [] {
    for (const auto& [layer, name, passes] : layers) {
        NameLayer(layer, name);
        for (int other = 0; other < 32; ++other)
            if (passes >> other & 1) Physics::SetLayersTouch(layer, other, false);
    }
    Physics::SetSwarm(layer_bullet);
    SetSortingLayers({"Floor", "Shadow", "Default", "Wall", "Character", "Effect", "WallFont"}, "Character");
    return true;
}();
