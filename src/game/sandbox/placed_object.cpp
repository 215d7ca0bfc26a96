/*
 * Turns a placed thing into a record of its id, place and linker values, and sets a thing up from
 * such a record. SandboxObject handles the place itself and leaves everything else to the linkers
 * found on the same object. The catalogue ties ids to templates: on loading it stamps each
 * template with its id, and the lookups then use an id as an index. A content check reports rows
 * whose id and index differ.
 */
#include "game/sandbox/placed_object.h"

#include <algorithm>

#include "engine/content/checks.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/text_util.h"

static constexpr const char* catalogue_name = "sanbox_object_info";

int StoredNumber(const std::string& text) {
    const std::optional<int> number = WholeNumber(text);
    if (!number) throw std::runtime_error("\"" + text.substr(0, 40) + "\" is no whole number");
    return *number;
}

void SandboxObject::WhenCreated() {
    const bool editing = BattleData::data().IsSandboxEditing();
    // Both lists are set in either mode, so the result doesn't depend on how the template was
    // left.
    for (const Ref<Object>& part : editing_only) part->SetActive(editing);
    for (const Ref<Object>& part : playing_only) part->SetActive(!editing);
}

void SandboxObject::WhenStarted() {
    // While editing, physics must not move things away from where they were put.
    if (const Ref<Body> body = Get<Body>(); body && BattleData::data().IsSandboxEditing()) body->SetKinematic(true);
}

static bool CanBeStored(Vec2 place) {
    // Tested before rounding, with both edges allowed: 255 can be stored, 255.3 can't. NaN fails
    // every comparison and is refused too.
    return place.x >= 0 && place.y >= 0 && place.x <= SandboxObject::most_coordinate && place.y <= SandboxObject::most_coordinate;
}
bool SandboxObject::PositionValid() const { return CanBeStored(Position()); }

std::optional<SandboxObjectData> SandboxObject::GetSerializedData() const {
    if (!PositionValid()) return {};
    SandboxObjectData record{id, {{key_x, std::to_string(std::lround(Position().x))}, {key_y, std::to_string(std::lround(Position().y))}}};
    // A later linker overwrites an equal key, so the linkers on one thing need keys that differ
    // from each other and from the two of the place.
    for (const Ref<ISandboxSerializable>& linker : object()->GetAll<ISandboxSerializable>())
        for (const auto& [key, value] : linker->GetSerializedData()) record.datas[key] = value;
    return record;
}

// An error may come after the place or some linkers have been set, so the caller must discard the
// thing, as CreateSanboxObject does. What a linker returns is ignored: a missing key leaves the
// template's value.
void SandboxObject::SetSerializedData(const SandboxObjectData::Datas& dic) {
    if (!dic.contains(key_x) || !dic.contains(key_y)) throw std::runtime_error("it has no place");
    const Vec2 place(StoredNumber(dic.at(key_x)), StoredNumber(dic.at(key_y)));
    if (!CanBeStored(place)) throw std::runtime_error("it lies outside every map");
    SetPosition(place);
    for (const Ref<ISandboxSerializable>& linker : object()->GetAll<ISandboxSerializable>()) linker->SetSerializedData(dic);
}

bool SandboxObject::StandsAt(int id, Vec2 place) {
    // The probe lies half a cell above the lower edge, in the middle of the cell.
    return std::ranges::any_of(Physics::OverlapCircleList(place + Vec2{0, .5f}, .1f), [&](const Ref<Collider>& part) {
        const Ref<SandboxObject> thing = part->GetInParents<SandboxObject>();
        // Rules out a large thing of this kind that reaches into the cell but stands elsewhere:
        // one at (10, 10) isn't at (11, 10).
        return thing && thing->id == id && Distance(thing->Position(), place) < .5f;
    });
}

// --- The catalogue ---

SandboxObjectInfo& SandboxObjectInfo::info() {
    static Ref<SandboxObjectInfo> loaded;
    if (!loaded) {
        loaded = ResourcesUtil::Load<SandboxObjectInfo>(catalogue_name);
        // Needed before the first thing is cloned, since GetSerializedData writes this id into the
        // record.
        loaded->SetUpObjectId();
    }
    return *loaded;
}

void SandboxObjectInfo::SetUpObjectId() {
    for (const ObjectConfigInfo& entry : objectInfos) entry.sandboxObject->Get<SandboxObject>()->id = entry.id;
}

Ref<SandboxObject> SandboxObjectInfo::id2Sandbox(int id) const {
    return id >= 0 && id < int(objectInfos.size()) ? objectInfos[id].sandboxObject->Get<SandboxObject>() : Ref<SandboxObject>();
}
const TileConfigInfo* SandboxObjectInfo::id2Tile(int id) const { return id >= 0 && id < int(tileInfos.size()) ? &tileInfos[id] : nullptr; }

// The variable exists only so that its initializer registers the check at start-up.
[[maybe_unused]] static const bool checked = AddContentCheck("sandbox", [](ContentReport& report) {
    if (!Content::HasTemplate(catalogue_name)) return;
    const Ref<SandboxObjectInfo> catalogue = ResourcesUtil::Load<SandboxObjectInfo>(catalogue_name);
    for (int row = 0; const ObjectConfigInfo& entry : catalogue->objectInfos) {
        // With id 8 in row 7, a thing from row 7 would be stored as 8 and come back as the thing
        // in row 8.
        if (entry.id != row) report.Wrong("table/sandbox_objects", row, "Its id must be its place, " + std::to_string(row) + '.');
        if (entry.sandboxObject && !entry.sandboxObject->Get<SandboxObject>())
            report.Wrong("table/sandbox_objects", row, entry.sandboxObject->name + " is no SandboxObject.");
        ++row;
    }
    for (int row = 0; const TileConfigInfo& entry : catalogue->tileInfos) {
        if (entry.id != row) report.Wrong("table/sandbox_floors", row, "Its id must be its place, " + std::to_string(row) + '.');
        if (!entry.tile) report.Wrong("table/sandbox_floors", row, "It has no picture.");
        ++row;
    }
});

CLASS(SandboxObject, Behaviour) { FIELDS(id, editing_only, playing_only); }
RECORD(ObjectConfigInfo) { FIELDS(id, sandboxObject); }
RECORD(TileConfigInfo) { FIELDS(id, name, tile, colour, background); }
CLASS(SandboxObjectInfo, Component) { FIELDS(objectInfos, tileInfos); }
