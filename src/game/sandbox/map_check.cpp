/*
 * Packs a map into text and reads such a text back, refusing what would cost too much to parse or
 * build. Import goes step by step: the text is unpacked up to a limit, its shape is scanned, it is
 * parsed, its objects and rooms are counted, and only then are single values corrected. Refusals
 * are raised as errors with a reason, while start, camera and floor values out of range are moved
 * to a limit or a default.
 */
#include "game/sandbox/map_check.h"

#include "game/foundation/io/json_util.h"
#include "game/foundation/io/zip_helper.h"
#include "game/foundation/language/text_util.h"
#include "game/sandbox/placed_object.h"
#include "game/sandbox/sandbox_room.h"
#include "protocol/digests.h"

namespace {

// A map nests four deep: the map, its objectDatas, one record and that record's datas. A room's
// text has enemyRoomInfo inside it and so needs two.
constexpr int map_depth = 4, value_depth = 2;  // of a map, and of a JSON text inside its "datas"
constexpr int most_keys = 64;                  // of one record: the parser looks each new key up among all before it
constexpr int most_values = 10 * MapCheck::most_objects;

// Before the parser sees it: what it costs to parse grows with depth, keys and values.
void CheckShape(std::string_view json, int most_depth) {
    std::vector<int> keys;  // of each record or list that is open
    int values = 0;
    bool in_text = false;
    for (std::size_t i = 0; i < json.size(); ++i) {
        const char c = json[i];
        if (c == '"') in_text = !in_text;
        if (in_text) {
            // Skips the character after a backslash, so that an escaped quote doesn't end the
            // text.
            i += c == '\\';
            continue;
        }
        if (c == '{' || c == '[') keys.push_back(0);
        if ((c == '}' || c == ']') && !keys.empty()) keys.pop_back();
        if (int(keys.size()) > most_depth) throw std::runtime_error("it is nested deeper than a map can be");
        // The colon counts for the innermost open record only; the 65th in one record raises the
        // error.
        if (c == ':' && !keys.empty() && ++keys.back() > most_keys) throw std::runtime_error("a record in it has too many keys");
        if (c == ',' && ++values > most_values) throw std::runtime_error("it has too many values");
    }
}

void CheckObjects(const SandboxMapData& map) {
    if (map.objectDatas.size() > MapCheck::most_objects) throw std::runtime_error("it has too many objects");
    const SandboxObjectInfo& catalogue = SandboxObjectInfo::info();
    int rooms = 0;
    for (const SandboxObjectData& record : map.objectDatas) {
        // These values may be JSON texts of their own, which the scan of the whole map passed over
        // as quoted text.
        for (const auto& [key, value] : record.datas) CheckShape(value, value_depth);
        const Ref<SandboxObject> kind = catalogue.id2Sandbox(record.id);
        // An id that the catalogue lacks counts as no room.
        if (kind && kind->Get<SBRoomX>() && ++rooms > MapCheck::most_rooms) throw std::runtime_error("it has too many rooms");
    }
}

}  // namespace

std::string MapCheck::Export(const SandboxMapData& map) { return ZipHelper::GZipCompressString(JsonUtil::ToJson(map.Clone())); }

SandboxMapData MapCheck::Import(const std::string& text) {
    const std::optional<std::string> packed = protocol::FromBase64(Trimmed(text));
    if (!packed || packed->empty()) throw std::runtime_error(packed ? "it is empty" : "it is no Base64");
    const std::string json = ZipHelper::Decompress(*packed, 0, int(packed->size()), most_bytes);
    CheckShape(json, map_depth);
    const std::shared_ptr<SandboxMapData> map = JsonUtil::ParseJson<SandboxMapData>(json);
    if (!map) throw std::runtime_error("it holds no map");
    CheckObjects(*map);
    Correct(*map);
    return std::move(*map);
}

void MapCheck::Correct(SandboxMapData& map) {
    const SandboxMapData usual;
    const auto keep = [](float& value, float low, float high, float otherwise) {
        // NaN and infinity take the default, other values the nearest limit: a camera size of 50
        // becomes 20.
        value = std::isfinite(value) ? SevenDigits(Clamp(value, low, high)) : otherwise;
    };
    keep(map.startPosition.x, floor.x, floor.Max().x, usual.startPosition.x);
    keep(map.startPosition.y, floor.y, floor.Max().y, usual.startPosition.y);
    keep(map.cameraSize, least_camera_size, most_camera_size, usual.cameraSize);
    // RefreshFloor looks the id up with at(), which would throw for an unknown one.
    if (!SandboxObjectInfo::info().id2Tile(map.tileFloor)) map.tileFloor = 0;
}
