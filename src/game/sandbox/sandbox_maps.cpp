#include "game/sandbox/sandbox_maps.h"

#include "engine/storage/frame_journal.h"
#include "game/data/saves/saved_record.h"
#include "game/hud/hud_canvas.h"

RECORD(SandboxObjectData) { FIELDS(id, datas); }
RECORD(SandboxMapData) { FIELDS(version, tileFloor, startPosition, cameraSize, objectDatas); }
RECORD(SandboxMaps) { FIELDS(maps); }
RECORD(SandboxConfigData) { FIELDS(firstEnter, recentColors, mapIndex); }

SandboxMapData SandboxMapData::Clone() const {
    SandboxMapData copy = *this;
    copy.version = CurrentVersion;
    copy.hasChanged = false;
    return copy;
}

void SandboxMapData::Reset() {
    version = CurrentVersion;
    tileFloor = 0;
    cameraSize = usual_camera_size;
    objectDatas.clear();
}

// --- The store ---

static std::shared_ptr<SandboxMaps> store;
static const SavedFile maps_file{.name = "sandbox_maps.data", .form = SavedFile::plain, .reported_as = "SandboxMap"};

std::string SandboxMaps::Path() { return maps_file.Path(); }

SandboxMaps& SandboxMaps::data() {
    if (!store) Load();
    return *store;
}
std::shared_ptr<SandboxMaps> SandboxMaps::Shared() { return data(), store; }
void SandboxMaps::SetData(const SandboxMaps& other) { store = std::make_shared<SandboxMaps>(other); }

void SandboxMaps::Load() {
    store = maps_file.Read<SandboxMaps>();
    if (store) return;
    SetData({});
    Save(false);  // a damaged file is kept aside
}

bool SandboxMaps::Save(bool updateMap) {
    SandboxMaps& all = data();
    std::optional<SandboxMapData> before;
    if (updateMap) {
        before = all.currentMap();
        all.UpdateCurrentMap();
    }
    bool written = maps_file.Write(all);
    if (!updateMap) return written;

    if (!written) all.currentMap() = std::move(*before);
    written = written && FrameJournal::WriteNow();  // on a full disk it waits there, but isn't done
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance())
        canvas->ShowTempMessage(written ? "sb/save_done" : "error/unknown_err", written ? 1 : 2, true);
    return written;
}

SandboxMapData& SandboxMaps::GetMapData(int mapIndex) {
    if (mapIndex >= int(maps.size())) maps.resize(std::size_t(mapIndex) + 1);
    return maps.at(mapIndex);
}
SandboxMapData& SandboxMaps::currentMap() { return GetMapData(SandboxConfigData::data().mapIndex); }

SandboxMapData& SandboxMaps::editingMap() {
    if (!editing) ReloadEditingMap();
    return *editing;
}

// --- The settings ---

static std::shared_ptr<SandboxConfigData> config;

static const SavedFile config_file{.name = "sandbox_config.data", .form = SavedFile::plain, .reported_as = "SandboxConfig"};

std::string SandboxConfigData::Path() { return config_file.Path(); }

SandboxConfigData& SandboxConfigData::data() {
    if (!config) Load();
    return *config;
}

void SandboxConfigData::Load() {
    config = config_file.Read<SandboxConfigData>();
    if (!config) {
        config = std::make_shared<SandboxConfigData>();
        Save();  // a damaged file is kept aside
    }
    if (config->mapIndex < 0 || config->mapIndex >= slots) config->mapIndex = 0;
}

void SandboxConfigData::Save() { config_file.Write(data()); }

void SandboxConfigData::AddRecentColor(Colour colour) {
    std::erase_if(recentColors, [&](Colour known) { return SameColour(known, colour); });
    recentColors.push_back(colour);
    if (int(recentColors.size()) > most_recent_colors) recentColors.erase(recentColors.begin(), recentColors.end() - most_recent_colors);
}
