#include "testing.h"

std::string SourceFile(const std::string& path) { return SOURCES "/" + path; }

// Tests that start no game still read its settings.
static const bool content_found = (engine::Files::SetShippedFolder(engine::Application::PackedFolder()), true);
