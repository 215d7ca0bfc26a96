// What goes when one save takes the place of another. The questions before an upload and before a download ask it alike.
#pragma once

#include <string>

struct CloudSaveGameData;

// "gems (54321), runs won (20), heroes (7)": all that `replaced` holds and the other doesn't, or holds less of. Empty: nothing goes.
std::string WhatGoes(const CloudSaveGameData& replaced, const CloudSaveGameData& by, bool purchases_stay);
// The same for what lies on this device, with the run that waits here and what was paid for the next one.
std::string WhatGoesHere(const CloudSaveGameData& replaced, const CloudSaveGameData& by, bool purchases_stay);
