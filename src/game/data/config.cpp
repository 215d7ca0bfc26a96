/*
 * Answers false for each document and passes both configuration requests to UNBUILT.
 */
#include "game/data/config.h"

bool IConfig::TryUseConfig() { return false; }
void ConfigManager::UseLocalConfig() { UNBUILT("remote configuration"); }
void ConfigManager::FetchConfig(bool) { UNBUILT("remote configuration"); }
