// Builds the sandbox's scene from the map that is being edited, for editing and for playing alike.
#pragma once

#include "game/dungeon/map_manager.h"
#include "game/sandbox/sandbox_maps.h"

class MapManagerSandbox : public MapManager {
public:
    Vec2 mapSize{205, 205};  // cells
    int floorTileId = 0;
    Sprite floorTile;
    Sprite floorTileHorizontal, floorTileVerticle, floorTileCross;  // the lines of the editor's grid
    Template startPointProto;
    Ref<Object> startPoint;  // the marker, while the map is edited
    Ref<Object> floorRoot;
    std::vector<SandboxObjectData> unbuilt;  // records that make no sense to us: they are saved again as they came

    static Ref<MapManagerSandbox> Instance();  // none in other scenes
    static void MarkChanged();                 // nothing happens in other scenes, nor once the scene is to make room for another map
    static bool hasChanged() { return EditedMap().hasChanged; }

    void WhenCreated() override;
    void WhenDestroyed() override;
    void WhenPaused(bool) override { KeepDraft(); }
    void WhenQuit() override { KeepDraft(); }
    void SetRGRandomSeed(int seed) override;
    void CreateMap() override;
    void SetUpMapSetting();
    void RefreshFloor(int tileId);
    void CreateSanboxObject();
    void RefreshStartPoint(Ref<Object> newStartPoint);
    void SetMapIndex(int mapIndex);
    void CreateTips();
    void MissPortal();     // a try of a map without one has no end
    void NameHiddenMap();  // whoever has downloaded one looks for it, and finds his draft

    void Empty();  // as a new map is, but for its start
    bool IsFull() const;
    void KeepDraft();  // as it stands here, unless nothing has changed

private:
    std::weak_ptr<SandboxMapData> map;  // that the scene was built from
};
