// For a few hundredths of a second the world holds its breath, so that a heavy blow is felt.
#pragma once

void HitStop(float seconds);  // by the player's clock
