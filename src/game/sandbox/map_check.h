// Maps as the text that players hand on, and what keeps a stranger's map from doing harm.
#pragma once

#include "game/sandbox/sandbox_maps.h"

struct MapCheck {
    static constexpr std::size_t most_bytes = 32 << 20;  // unpacked
    static constexpr int most_objects = 100'000, most_rooms = 500;
    static constexpr float least_camera_size = 5, most_camera_size = 20;
    static constexpr Rect floor{1, 0, 204, 204};  // where a start may lie, edges included

    static std::string Export(const SandboxMapData& map);
    static SandboxMapData Import(const std::string& text);  // corrected; raises an error that names the reason
    // Start, camera and floor. Rooms and fields keep to their limits when they are built, and what can't be built is left out then.
    static void Correct(SandboxMapData& map);
};
