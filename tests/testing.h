// What every test has. The build precompiles it and puts it before each file of tests.
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>

#include "engine/engine.h"

std::string SourceFile(const std::string& path);  // a file of the project: "content/settings.json"
