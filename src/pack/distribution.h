// What is packed for the channels and for the file server, beside the game's own content.
#pragma once

#include "pack/art/kit/kit.h"
#include "pack/text/node.h"

// channels/NAME.yaml and channels/project.yaml become the two enciphered files of the build NAME. The settings must be packed.
void PackChannels(const std::string& content, const std::string& out, Mistakes& mistakes);

// A drawing called "server/promotion/x.png" becomes that file, and one called "server/x.mp4" a video of its frames. Answers the others.
art::Sprites PackServerDrawings(const art::Sprites& sprites, const std::string& out);
