#include "testing.h"

std::string SourceFile(const std::string& path) { return SOURCES "/" + path; }
