/*
 * Keeps the sandbox's maps and settings in memory, each loaded from its file at the first use, and
 * lets one slot's map be edited as a copy. ShareEditingMap makes that copy from the current slot,
 * or from the slot's draft where unsaved work is left; KeepDraft writes the draft, and Save(true)
 * takes the scene into the slot, writes the file and drops the draft. Digests of the stored JSON
 * tell whether slot, draft and copy agree. The current slot is the settings' mapIndex, so draft
 * paths and currentMap() follow it as soon as it changes.
 */
#include "game/sandbox/sandbox_maps.h"

#include <filesystem>

#include "engine/storage/frame_journal.h"
#include "game/data/saves/saved_record.h"
#include "game/foundation/io/file_util.h"
#include "game/hud/hud_canvas.h"
#include "protocol/digests.h"

RECORD(SandboxObjectData) { FIELDS(id, datas); }
// hasChanged and grown_from aren't fields here, so they reach neither the file nor DigestOf: two
// maps with the same content have the same digest, whatever their state of editing.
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

// --- Drafts ---

// What isn't saved yet, by slot. It lies below the app's folder: in that itself, all files would wait for it on a full disk.
struct SandboxDraft {
    std::string grown_from;
    SandboxMapData map;
};
RECORD(SandboxDraft) { FIELDS(grown_from, map); }

static std::string DigestOf(const SandboxMapData& map) { return protocol::Md5(JsonUtil::ToJson(map)); }
static std::string DraftPath() {
    return Files::Folder() + "/sandbox_drafts/" + std::to_string(SandboxConfigData::data().mapIndex) + ".data";
}
static void RemoveDraft() { Files::Remove(DraftPath()); }
static void WriteDraft(const std::string& grown_from, const SandboxMapData& map) {
    constexpr std::uintmax_t for_progress = 4 << 20;  // bytes: a device's last room is for what the player owns
    // If the space can't be found out, available is the largest number there is, and the draft is
    // written all the same.
    std::error_code unknown;
    if (std::filesystem::space(Files::Folder(), unknown).available < for_progress) return;
    const std::string text = JsonUtil::ToJson(SandboxDraft{grown_from, map});
    if (Files::Read(DraftPath()) != text) Files::Write(DraftPath(), text);
}
static std::shared_ptr<SandboxDraft> ReadDraft() {
    if (!Files::Exists(DraftPath())) return {};
    try {
        return FileUtil::ReadObject<SandboxDraft>(DraftPath());
    } catch (const std::exception&) { Files::SetAside(DraftPath()); }  // a later version's, perhaps
    return {};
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
void SandboxMaps::SetData(const SandboxMaps& other) {
    store = std::make_shared<SandboxMaps>(other);
    store->editing = {};  // its slot may hold another map now
}

void SandboxMaps::Load() {
    store = maps_file.Read<SandboxMaps>();
    if (store) return;
    // The store must be set before Save, whose data() would otherwise call Load again without end.
    SetData({});
    Save(false);  // a damaged file is kept aside
}

bool SandboxMaps::Save(bool updateMap) {
    SandboxMaps& all = data();
    if (!updateMap) return maps_file.Write(all);

    const std::shared_ptr<SandboxMapData> edited = all.ShareEditingMap();
    SandboxMapData before = all.currentMap();
    all.UpdateCurrentMap();
    if (edited->hasChanged) WriteDraft(edited->grown_from, all.currentMap());  // or a save that is cut short would leave an older one
    bool written = maps_file.Write(all);
    // After a failure the slot gets its old map back, or a later Save(false) would store what the
    // player was told isn't saved.
    if (written)
        edited->grown_from = DigestOf(all.currentMap());
    else
        all.currentMap() = std::move(before);
    written = written && FrameJournal::WriteNow();  // on a full disk it waits there, but isn't done
    if (written) RemoveDraft(), edited->hasChanged = false;
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance())
        canvas->ShowTempMessage(written ? "sb/save_done" : "error/unknown_err", written ? 1 : 2, true);
    return written;
}

SandboxMapData& SandboxMaps::GetMapData(int mapIndex) {
    // With 2 maps, index 4 makes it 5. Growing can move the maps, so references to them must not
    // be kept across such a call; a negative index makes at() throw.
    if (mapIndex >= int(maps.size())) maps.resize(std::size_t(mapIndex) + 1);
    return maps.at(mapIndex);
}
SandboxMapData& SandboxMaps::currentMap() { return GetMapData(SandboxConfigData::data().mapIndex); }

// --- The copy that is edited ---

std::shared_ptr<SandboxMapData> SandboxMaps::ShareEditingMap() {
    if (editing) return editing;
    const SandboxMapData& held = currentMap();
    // Taken from the slot, not from the copy: Clone sets the version, which is part of the JSON,
    // so an older map's copy would have another digest than its slot.
    const std::string digest = DigestOf(held);
    editing = std::make_shared<SandboxMapData>(held.Clone());
    editing->grown_from = digest;
    const std::shared_ptr<SandboxDraft> draft = ReadDraft();
    if (!draft) return editing;
    if (DigestOf(draft->map) == digest) return RemoveDraft(), editing;  // the program ended while it was being saved
    *editing = std::move(draft->map);
    // The draft keeps its own origin, not the slot's present digest: if the slot has got another
    // map since, WouldReplaceAnother can tell.
    editing->grown_from = draft->grown_from;
    editing->hasChanged = true;
    return editing;
}

void SandboxMaps::ReloadEditingMap() {
    RemoveDraft();
    editing = {};
}

void SandboxMaps::SetEditingMap(SandboxMapData map) {
    RemoveDraft();
    editing = std::make_shared<SandboxMapData>(std::move(map));
}

void SandboxMaps::KeepDraft() {
    if (editing && editing->hasChanged) WriteDraft(editing->grown_from, *editing);
}

bool SandboxMaps::WouldReplaceAnother() {
    const SandboxMapData& held = currentMap();
    const std::string digest = DigestOf(held);
    if (held.objectDatas.empty() || digest == editingMap().grown_from) return false;
    SandboxMapData scene = editingMap();
    scene.UpdateMap();
    return digest != DigestOf(scene);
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
    // mapIndex picks a slot and names its draft, so a value outside 0 to 5 falls back to 0.
    if (config->mapIndex < 0 || config->mapIndex >= slots) config->mapIndex = 0;
}

void SandboxConfigData::Save() { config_file.Write(data()); }

void SandboxConfigData::AddRecentColor(Colour colour) {
    std::erase_if(recentColors, [&](Colour known) { return SameColour(known, colour); });
    recentColors.push_back(colour);
    // With 8 colours the first one goes; a longer list from a file is cut down to 7 as well.
    if (int(recentColors.size()) > most_recent_colors) recentColors.erase(recentColors.begin(), recentColors.end() - most_recent_colors);
}
