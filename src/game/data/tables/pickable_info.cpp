#include "game/data/tables/pickable_info.h"

#include "game/data/saves/item_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/objects/item_interface.h"

namespace {

// The picture on the nth child of a template.
Sprite PictureOf(const std::string& path, int child) {
    const Template prefab = ResourcesUtil::Load(path);
    const Ref<Object> part = prefab ? prefab->Child(child) : Ref<Object>();
    const Ref<SpriteRenderer> renderer = part ? part->Get<SpriteRenderer>() : Ref<SpriteRenderer>();
    return renderer ? renderer->sprite : Sprite();
}

Ref<ItemInterface> ItemOf(const std::string& path) {
    const Template prefab = ResourcesUtil::Load(path);
    return prefab ? prefab->Get<ItemInterface>() : Ref<ItemInterface>();
}

// Costumes, skills and furniture have no template that could tell their names.
bool MakesAnItem(const std::string& blueprint) {
    const std::string made = WithoutPrefix(blueprint, "blueprint_");
    return !made.starts_with("skin_") && !made.starts_with("skill_") && !made.starts_with("room_decorate_");
}

}  // namespace

void PickableInfo::GetReward(bool showUi) { ItemData::data().AddPickable(itemType, name, count, showUi); }

std::string PickableInfo::GetPickableName(bool withCount) const {
    std::string text;
    if (itemType == emItemType::Seed) {
        if (const Ref<ItemInterface> seed = ItemOf(name)) text = seed->GetItemName();
    } else if (itemType == emItemType::BluePrint && !MakesAnItem(name))
        text = NameUtil::GetBlueprintName(name);
    else if (itemType == emItemType::BluePrint) {
        std::string weapon;
        if (const Ref<ItemInterface> item = ItemOf(WithoutPrefix(name, "blueprint_")))
            weapon = NameUtil::GetStringWithColor(item->GetItemName(), item->GetItemLevel());
        text = Format("{0} [{1}]", {ScriptLocalization::Get("items/blueprint"), weapon});
    } else if (itemType == emItemType::Material)
        text = ScriptLocalization::Get(name);
    else if (itemType == emItemType::TokenTicket)
        text = Format(ScriptLocalization::Get("token_ticket"), {ScriptLocalization::Get(name)});
    if (withCount && count > 1) text += " × " + std::to_string(count);
    return text;
}

Sprite PickableInfo::GetSprite() const { return PictureOf(itemType == emItemType::TokenTicket ? "token_ticket" : name, 0); }

Sprite PickableInfo::GetFlag() const {
    if (itemType == emItemType::Seed || itemType == emItemType::BluePrint) return PictureOf(name, 1);
    if (itemType == emItemType::TokenTicket) return PictureOf(WithoutPrefix(name, "token_ticket_"), 1);
    return {};
}

RECORD(PickableInfo) { FIELDS(itemType, name, count); }
