#pragma once

// Copies the files of this device's progress into the folder "replaced/DATE" beside them, before other progress takes their place.
// docs/cloud_save.md tells how to take them back. False if they can't be kept.
bool KeepProgressAside();
