#include "game/objects/item_pickable.h"

#include "game/data/item_data.h"
#include "game/foundation/name_util.h"
#include "game/foundation/resources_util.h"
#include "game/foundation/script_localization.h"
#include "game/foundation/text_util.h"

static std::string Without(const std::string& prefix, const std::string& text) {
    return text.starts_with(prefix) ? text.substr(prefix.size()) : text;
}

std::string ItemPickable::GetItemName() {
    const std::string key = Name();
    const std::string times = " × " + std::to_string(count);
    _name = RGItem::GetItemName();
    if (itemType == emItemType::Seed) {
        const std::string plant = ScriptLocalization::Get(key.substr(0, key.find("_seed")));
        _name = Format("{0} [{1}]", {ScriptLocalization::Get("items/seed"), GetStringWithColor(plant, item_level)});
        if (count != 1) _name += times;
    } else if (itemType == emItemType::BluePrint) {
        const std::string target = Without("blueprint_", key);
        std::string name;
        if (target.starts_with("skill_")) {
            const std::vector<std::string> parts = Split(target, '_');
            ItemData::data().blueprints[key] = emBluePrintStatus::Researched;  // skills need no research
            if (const auto hero = ValueOf<emHero>(parts.at(1)); hero && parts.size() > 2)
                name = GetStringWithColor(NameUtil::GetSkillName(*hero, std::atoi(parts[2].c_str())), 5);
        } else if (const Template item = ResourcesUtil::Load(target))
            if (const Ref<ItemInterface> made = item->Get<ItemInterface>())
                name = GetStringWithColor(made->GetItemName(), made->GetItemLevel());
        _name = Format("{0} [{1}]", {ScriptLocalization::Get("items/blueprint"), name});
    } else if (itemType == emItemType::Material) {
        if (item_name.empty()) _name = ScriptLocalization::Get(key);
        if (count > 1) _name += times;
    } else if (itemType == emItemType::TokenTicket)
        _name = NameUtil::GetTokenTicketName(key, true);
    return _name;
}

const std::string& ItemBluePrint::targetName() {
    if (_targetName.empty()) _targetName = Without("blueprint_", Name());
    return _targetName;
}

OrderedMap<Template, int> ItemBluePrint::researchMaterial() const {
    OrderedMap<Template, int> cost;
    for (const auto& [name, needed] : _researchMaterial)
        if (const Template material = ResourcesUtil::Load(name)) cost[material] = needed;
    return cost;
}

CLASS(ItemPickable, RGItem) { FIELDS(itemType, count, item_level); }
CLASS(ItemBluePrint, ItemPickable) {
    FIELD(_targetName, "targetName");
    FIELD(_researchMaterial, "researchMaterial");
    FIELDS(noBlueprint, isHidden, bluePrintLevel, weaponDropLevel);
}
