// The maps that the player has built, and the sandbox's settings. Both are plain JSON files; players hand single maps on.
#pragma once

#include "game/sandbox/stored_values.h"

// One placed thing.
struct SandboxObjectData {
    using Datas = OrderedMap<std::string, std::string>;

    int id = 0;   // its place in the catalogue
    Datas datas;  // "x", "y", and a key for each of its linkers

    SandboxObjectData Clone() const { return *this; }
};

struct SandboxMapData {
    static constexpr int CurrentVersion = 1;
    static constexpr float usual_camera_size = 7.5f;

    int version = CurrentVersion;
    int tileFloor = 0;  // its place in the catalogue
    StoredVec2 startPosition{102, 102};
    float cameraSize = usual_camera_size;
    std::vector<SandboxObjectData> objectDatas;
    bool hasChanged = false;  // since it was saved; not stored
    std::string grown_from;   // the digest of what its slot held then; "" if it came from a file. Not stored in its slot either

    SandboxMapData Clone() const;
    void Reset();      // the start stays
    void UpdateMap();  // takes over what stands in the scene
};

class SandboxMaps {
public:
    std::vector<SandboxMapData> maps;  // by slot

    static SandboxMaps& data();                     // loaded at its first use
    static std::shared_ptr<SandboxMaps> Shared();   // the same, for whoever keeps it
    static void SetData(const SandboxMaps& store);  // the file stays as it is until the next save
    static std::string Path();
    static void Load();
    // With updateMap the scene goes into the current slot first, and the player is told how it went. False if nothing was written.
    static bool Save(bool updateMap);

    SandboxMapData& GetMapData(int mapIndex);  // empty maps fill the slots up to it
    SandboxMapData& currentMap();
    void UpdateCurrentMap() { currentMap().UpdateMap(); }

    // The copy that the scene is built from. What of it isn't saved outlasts the program as its slot's draft.
    SandboxMapData& editingMap() { return *ShareEditingMap(); }
    std::shared_ptr<SandboxMapData> ShareEditingMap();  // for its scene: as soon as another takes its place, nobody else holds it
    void ReloadEditingMap();                            // gives it up, with its draft: the next use finds what the current slot has
    void SetEditingMap(SandboxMapData map);             // likewise, for one that comes from elsewhere
    void KeepDraft();
    bool WouldReplaceAnother();  // the slot holds a map that isn't the scene's, nor what it has grown from

private:
    std::shared_ptr<SandboxMapData> editing;
};
inline SandboxMapData& EditedMap() { return SandboxMaps::data().editingMap(); }

class SandboxConfigData {
public:
    static constexpr int slots = 6, most_recent_colors = 7;

    bool firstEnter = true;
    std::vector<StoredColour> recentColors;  // the newest last
    int mapIndex = 0;                        // the current slot

    static SandboxConfigData& data();  // loaded at its first use
    static std::string Path();
    static void Load();
    static void Save();

    void AddRecentColor(Colour colour);
};
