// What a login or a download means for the real name that the device knows.
#pragma once

#include <string>

// The device takes the account's name and birthday, unless its own person is at least as old.
void TakeOverOlderRealName(const std::string& account);
// The save that was just applied brought its own real names: the server has the last word.
void CheckRealNameAfterDownload();
