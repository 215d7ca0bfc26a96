// What can be placed in a map, and how a placed thing becomes a record and comes back.
#pragma once

#include "game/sandbox/serializable.h"

// On every placed thing. Its place is the middle of its cell's lower edge.
class SandboxObject : public Behaviour {
public:
    static constexpr const char *key_x = "x", *key_y = "y";
    static constexpr int most_coordinate = 255;

    int id = 0;                             // stamped by the catalogue
    std::vector<Ref<Object>> editing_only;  // such as the handle by which it is struck away
    std::vector<Ref<Object>> playing_only;  // off in the template: whatever would shoot, open or be used up

    void WhenCreated() override;
    void WhenStarted() override;
    bool PositionValid() const;
    std::optional<SandboxObjectData> GetSerializedData() const;   // none where it can't be stored
    void SetSerializedData(const SandboxObjectData::Datas& dic);  // raises an error for a record that can't be built

    static bool StandsAt(int id, Vec2 place);  // one of that kind
};

// A whole number of a record; raises an error for anything else.
int StoredNumber(const std::string& text);

struct ObjectConfigInfo {
    int id = 0;
    Template sandboxObject;
};

struct TileConfigInfo {
    int id = 0;
    std::string name;  // a term
    Sprite tile;       // its further frames are strewn in
    Colour colour;
    Colour background;
};

// The catalogue. Ids are places in its lists, and players' files hold them: rows are only ever added at the end.
class SandboxObjectInfo : public Component {
public:
    std::vector<ObjectConfigInfo> objectInfos;
    std::vector<TileConfigInfo> tileInfos;

    static SandboxObjectInfo& info();  // the bundle "sandbox" must be loaded
    void SetUpObjectId();
    Ref<SandboxObject> id2Sandbox(int id) const;  // of the template; none for an id that it lacks
    const TileConfigInfo* id2Tile(int id) const;
};
