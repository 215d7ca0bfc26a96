/*
 * Gives a counted item to the player, either through Gifts or straight into the item data, and
 * finds the name, picture and badge to show for it. The texts and pictures come from the item's
 * template, except that tickets take their name from NameUtil and share one template for the main
 * picture.
 */
#include "game/data/tables/pickable_info.h"

#include "game/data/saves/item_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/objects/item_pickable.h"
#include "game/workshop/gifts.h"

namespace {

// The picture on the nth child of a template.
Sprite PictureOf(const std::string& path, int child) {
    // A missing template or renderer ends in an empty sprite instead of an error.
    const Template prefab = ResourcesUtil::Load(path);
    const Ref<Object> part = prefab ? prefab->Child(child) : Ref<Object>();
    const Ref<SpriteRenderer> renderer = PartOf<SpriteRenderer>(part);
    return renderer ? renderer->sprite : Sprite();
}

}  // namespace

void PickableInfo::GetReward(bool showUi) {
    if (showUi)
        Gifts::Give(*this);
    else
        ItemData::data().AddPickable(*this);
}

std::string PickableInfo::GetPickableName(bool withCount) const {
    std::string text;
    if (itemType == emItemType::TokenTicket)  // not each has a template
        text = NameUtil::GetTokenTicketName(name, false);
    else if (const Ref<ItemPickable> item = ResourcesUtil::Load<ItemPickable>(name))
        text = item->NameOfOne();
    if (withCount && count > 1) text += " × " + std::to_string(count);
    return text;
}

Sprite PickableInfo::GetSprite() const { return PictureOf(itemType == emItemType::TokenTicket ? "token_ticket" : name, 0); }

Sprite PickableInfo::GetFlag() const {
    if (itemType == emItemType::Seed || itemType == emItemType::BluePrint) return PictureOf(name, 1);
    // The badge's template carries the ticket's own name: "token_ticket_abc" is looked up as
    // "abc".
    if (itemType == emItemType::TokenTicket) return PictureOf(WithoutPrefix(name, "token_ticket_"), 1);
    return {};
}

RECORD(PickableInfo) { FIELDS(itemType, name, count); }
