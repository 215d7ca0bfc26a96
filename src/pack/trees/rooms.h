// Rooms that are laid out by hand: one letter for each cell.
#pragma once

#include "pack/text/node.h"

// rooms/legend.yaml says what the letters mean:
//     room: { like: room, RGRoomX: { room_width: <width>, room_height: <height> } }   # what every room begins with
//     area: 41                      # the grid lies in the middle of so many units each way
//     cells: { .: { in: b_point }, o: { like: pot }, " ": none }
// In a room's file, lines above "---" change what it begins with.
Node ReadRoom(const std::string& path, const std::string& shown, const std::string& name, const Node& legend, Mistakes& mistakes);
