/*
 * Turns single properties of a placed thing into texts and back: its colour, angle, room settings,
 * picture or force field. The base class stores the text from Stored under the linker's key, and
 * on the way back looks that key up and hands its text to Restore. A thing whose record lacks the
 * key keeps what it has, while an error raised in Restore passes through to whoever is building
 * the thing. The force field also has a settings window, whose rows go through the same
 * SetSerializedData as a stored record and so meet the same limits.
 */
#include "game/sandbox/linkers.h"

#include <algorithm>

#include "game/data/saves/battle_data.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/sandbox/editor/object_settings.h"
#include "game/sandbox/placed_object.h"
#include "game/sandbox/sandbox_room.h"

// ParseJson may give nothing without raising an error. That becomes an error here, so that each
// Restore can use the record unchecked.
template <class Record> static Record Parsed(const std::string& json) {
    const std::shared_ptr<Record> record = JsonUtil::ParseJson<Record>(json);
    if (!record) throw std::runtime_error("it has an empty " + ClassOf<Record>().name);
    return *record;
}

SerializeLinker::Datas SerializeLinker::GetSerializedData() {
    const std::string text = Stored();
    // An empty text adds no key at all, so Restore isn't called for it when the record comes back.
    return text.empty() ? Datas() : Datas{{key(), text}};
}
bool SerializeLinker::SetSerializedData(const Datas& dic) {
    const auto found = dic.find(key());
    // False means that the key is absent or that Restore left the thing as it was.
    return found != dic.end() && Restore(found->second);
}

// --- Colour, direction, picture and room ---

struct SBColor {
    std::uint8_t r = 0, g = 0, b = 0;
};

class SerializeLinkerColor : public SerializeLinker {
public:
    Ref<SpriteRenderer> colorProvider;

private:
    const char* key() const override { return "color"; }
    // The cast drops the fraction: 200 / 255 kept as 0.7843137 comes to just under 200, which
    // alone could give 199, and with .001 added gives 200.
    std::string Stored() override {
        // A recent colour that was kept with seven digits may lie a hair below its byte.
        const auto byte = [](float channel) { return std::uint8_t(Clamp01(channel) * 255 + .001f); };
        const Colour colour = colorProvider->colour;
        return JsonUtil::ToJson(SBColor{byte(colour.r), byte(colour.g), byte(colour.b)});
    }
    bool Restore(const std::string& text) override {
        const SBColor bytes = Parsed<SBColor>(text);
        colorProvider->colour = {bytes.r / 255.f, bytes.g / 255.f, bytes.b / 255.f};
        return true;
    }
};

class SerializeLinkerDirection : public SerializeLinker {
public:
    Ref<Object> rotationPrivider;  // none: the thing itself

private:
    Ref<Object> Turned() const { return rotationPrivider ? rotationPrivider : object(); }
    const char* key() const override { return "direction"; }
    // Rounded, 44.6 to 45, because Restore accepts whole numbers only.
    std::string Stored() override { return std::to_string(std::lround(Turned()->Angle())); }
    bool Restore(const std::string& text) override {
        // The remainder keeps its sign: 450 becomes 90 and -450 becomes -90. It is taken while the
        // number is still an int, as a float can't hold every large one exactly.
        Turned()->SetAngle(float(StoredNumber(text) % 360));
        return true;
    }
};

class SerializeLinkerRoom : public SerializeLinker {
    const char* key() const override { return "room"; }
    // All settings become one JSON text inside the record, which is why MapCheck examines such
    // values on their own.
    std::string Stored() override { return JsonUtil::ToJson(Get<SBRoomX>()->roomInfo); }
    bool Restore(const std::string& text) override {
        Get<SBRoomX>()->SetRoomInfo(Parsed<SBRoomInfo>(text));
        return true;
    }
};

std::string SerializeLinkerSprites::Stored() {
    // A picture that isn't in the list is stored as 0.
    const auto shown = std::ranges::find(sprites, rendererProvider->sprite);
    return std::to_string(shown == sprites.end() ? 0 : shown - sprites.begin());
}
bool SerializeLinkerSprites::Restore(const std::string& text) {
    const std::optional<int> index = WholeNumber(text);
    // Text that is no whole number leaves the picture alone, but a number outside the list raises
    // an error: with three pictures, 0 to 2 are valid.
    if (!index) return false;
    if (*index < 0 || *index >= int(sprites.size())) throw std::runtime_error("it has no picture " + text);
    rendererProvider->sprite = sprites[*index];
    return true;
}

// --- Force fields ---

void SerializeLinkerGravity::WhenStarted() {
    if (provider) provider->SetEnabled(!BattleData::data().IsSandboxEditing());
}

// The kind of effector decides what range means. Any other kind, or no effector, yields nothing;
// Stored then gives an empty text and GetDatas no rows.
std::optional<SBGravityInfo> SerializeLinkerGravity::GetGravityInfo() {
    if (const auto* point = dynamic_cast<PointEffector*>(provider.Get()))
        return SBGravityInfo{int(point->force), {0, 0, point->Get<CircleCollider>()->radius}};
    if (const auto* area = dynamic_cast<AreaEffector*>(provider.Get())) {
        const Vec2 size = area->Get<BoxCollider>()->size;
        // Projecting on the kept direction brings the sign back: -300 at angle 0 was set as a
        // vector pointing the opposite way and gives -300 again. Rounding is needed because the
        // products may miss the whole number by a hair.
        return SBGravityInfo{int(std::lround(Dot(area->force, Direction(angle)))), {size.x, size.y, angle}};
    }
    return {};
}

// Records and the settings window both end here. Their numbers may be anything, so they are
// limited before they reach the scene.
void SerializeLinkerGravity::SetSerializedData(const SBGravityInfo& field) {
    // A negative number or NaN fails the comparison and becomes 0; 300 becomes 256, and so does
    // infinity.
    const auto reach = [](float wanted) { return wanted > 0 ? std::min(wanted, most_reach) : 0; };
    const float force = float(std::clamp(field.force, -most_force, most_force));
    if (auto* point = dynamic_cast<PointEffector*>(provider.Get())) {
        const float radius = reach(field.range.z);
        point->force = force;
        point->Get<CircleCollider>()->SetRadius(radius);
        // The picture is scaled by the diameter: a radius of 3 gives 6.
        Find("img")->SetLocalScale(2 * radius);
    } else if (auto* area = dynamic_cast<AreaEffector*>(provider.Get())) {
        const Vec2 size{reach(field.range.x), reach(field.range.y)};
        // Must be set before the force, whose vector is built from it. Infinity is caught first,
        // as fmod would make NaN of it.
        angle = std::isfinite(field.range.z) ? std::fmod(field.range.z, 360.f) : 0;
        area->force = Direction(angle) * force;
        area->Get<BoxCollider>()->SetSize(size);
        Find("img")->SetLocalScale(size);
        // A negative force pushes against the angle, so the arrow is turned by half a circle: -300
        // at 90 shows 270.
        if (const Ref<Object> arrow = Find("arrow")) arrow->SetLocalAngle(force < 0 ? angle + 180 : angle);
    }
}

std::string SerializeLinkerGravity::Stored() {
    const std::optional<SBGravityInfo> field = GetGravityInfo();
    return field ? JsonUtil::ToJson(*field) : "";
}
bool SerializeLinkerGravity::Restore(const std::string& text) {
    SetSerializedData(Parsed<SBGravityInfo>(text));
    return true;
}

void SerializeLinkerGravity::ShowSettingWindow() { UIWindowSettingSandbox::ShowWindow(Get<ISBSettable>()); }
std::string SerializeLinkerGravity::GetItemName() { return ScriptLocalization::Get("weapon/weapon_gravity_source"); }

// SetDatas looks for the row keys used here, so both must change together. Sizes are cut to whole
// numbers, 5.5 to 5, and a radius below 1 is offered as 0.
std::vector<SBSetting> SerializeLinkerGravity::GetDatas() {
    const std::optional<SBGravityInfo> field = GetGravityInfo();
    if (!field) return {};
    const auto label = [](const std::string& name) { return ScriptLocalization::Get("sb/setting/" + name); };
    const StoredVec3 range = field->range;
    const SBSetting force{label("gravity"), "force", field->force, emSettingValueType::Interger, 25};
    if (dynamic_cast<PointEffector*>(provider.Get())) return {{label("radius"), "radius", range.z < 1 ? 0 : range.z}, force};
    return {{label("effect_area"), "size", SBSetting::Pair(int(range.x), int(range.y)), emSettingValueType::Area},
            {label("angle"), "angle", range.z, emSettingValueType::Interger, 15},
            force};
}

// A row that the player has left unreadable comes back as it was offered, which may be with a fraction.
static float NumberOf(const SBSetting& row) {
    if (const int* whole = std::get_if<int>(&row.value)) return float(*whole);
    return std::get<float>(row.value);
}

// Begins with the default field, so a part whose row is missing keeps its default: force 0, range
// 5.
void SerializeLinkerGravity::SetDatas(const std::vector<SBSetting>& datas) {
    SBGravityInfo field;
    for (const SBSetting& row : datas) {
        // Keep turns a number too large for an int into the greatest int, where a plain cast would
        // be undefined; SetSerializedData then limits it to most_force.
        if (row.key == "force") field.force = Limits{}.Keep(NumberOf(row));
        if (row.key == "radius") field.range = {0, 0, NumberOf(row)};
        if (row.key == "angle") field.range.z = std::fmod(NumberOf(row), 360.f);
        if (row.key == "size") std::tie(field.range.x, field.range.y) = std::get<SBSetting::Pair>(row.value);
    }
    SetSerializedData(field);
}

RECORD(SBColor) { FIELDS(r, g, b); }
RECORD(SBGravityInfo) { FIELDS(force, range); }
CLASS(SerializeLinker, Behaviour) {}
CLASS(SerializeLinkerColor, SerializeLinker) { FIELDS(colorProvider); }
CLASS(SerializeLinkerDirection, SerializeLinker) { FIELDS(rotationPrivider); }
CLASS(SerializeLinkerRoom, SerializeLinker) {}
CLASS(SerializeLinkerSprites, SerializeLinker) { FIELDS(rendererProvider, sprites); }
CLASS(SerializeLinkerGravity, SerializeLinker) {
    FIELDS(provider);
    // SetSerializedData uses this child without a check, whereas "arrow" may be missing.
    PATHS("img");
}
