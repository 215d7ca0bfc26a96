#pragma once

// For how many players this level is built; 0 alone. Devices build at different moments, so whoever leaves or comes meanwhile must not
// count: it is their number at the host's change of scene, which every device hears in the same order with all comings and goings.
int PlayersInLevel();
