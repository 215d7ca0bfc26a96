#include "testing.h"

#include "engine/core/life.h"

std::string SourceFile(const std::string& path) { return SOURCES "/" + path; }

// Tests that start no game still read its settings.
static const bool content_found = (engine::Files::SetShippedFolder(engine::Application::PackedFolder()), true);

// What is destroyed keeps its memory until the frame ends, and no frame follows the last test: it would count as leaked.
class LastBurial : public testing::Environment {
    void TearDown() override { engine::Life::Bury(); }
};
static const bool burial_added = testing::AddGlobalTestEnvironment(new LastBurial);
