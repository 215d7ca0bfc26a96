// The first playable version called its weapons by words, "weapon_wasp_gun"; they have numbers now.
#pragma once

// Once for each saved game: blueprints, counts, certificates and the run that can go on get the new names.
void RenameFirstWeapons();
