// How the scripted player works the game without touching its screen.
#pragma once

#include <string>

// By the keyboard's name for it; with a pad, the button or the stick that does the same.
void PushKey(const std::string& key, bool down);
