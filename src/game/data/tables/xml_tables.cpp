/*
 * Reads chest contents and weapon introductions from two shipped XML files. The readers keep the
 * raw text and parse it anew for each lookup, finding an entry by attribute and its values by
 * their place among the children. A missing chest entry raises an error, while a missing
 * introduction gives the default texts. AllIntroductions needs no instance and reads the file
 * itself.
 */
#include "game/data/tables/xml_tables.h"

#include <pugixml.hpp>

// A missing file counts as empty text, in which no entry is found.
static std::string Shipped(const std::string& name) { return Files::Read(Files::Shipped(name)).value_or(""); }

// Compared as a value, whatever it holds; none if there is none.
static pugi::xml_node Entry(const pugi::xml_document& document, const char* list, const char* entry, const char* key,
                            const std::string& value) {
    return document.child(list).find_child_by_attribute(entry, key, value.c_str());
}
// Counts from 0; past the end the node is empty, and pugixml reads such a node as empty text or 0.
static pugi::xml_node ChildAt(const pugi::xml_node& parent, int at) {
    pugi::xml_node child = parent.first_child();
    while (child && at-- > 0) child = child.next_sibling();
    return child;
}

void ChestXmlReader::Load() { chest_data = Shipped("chest_data.xml"); }
ChestInfo ChestXmlReader::GetChestInfo(const std::string& chest_level) {
    if (chest_data.empty()) Load();
    return Read(chest_data, chest_level);
}
ChestInfo ChestXmlReader::Read(const std::string& xml, const std::string& chest_level) {
    pugi::xml_document document;
    document.load_string(xml.c_str());
    const pugi::xml_node entry = Entry(document, "chest_list", "chest_info", "level", chest_level);
    if (!entry) throw std::runtime_error("there are no chests of level " + chest_level);
    ChestInfo chest;
    // The items sit in the entry's first child. Name and rate are pushed together, so one index
    // fits both lists.
    for (const pugi::xml_node& item : entry.first_child()) {
        chest.items.push_back(ChildAt(item, 0).text().get());
        chest.rates.push_back(ChildAt(item, 1).text().as_int());
    }
    return chest;
}

void WeaponIntroduceXmlReader::WhenStarted() { weapon_introduce = Shipped("weapon_introduce.xml"); }
WeaponIntroduce WeaponIntroduceXmlReader::Read(const std::string& xml, const std::string& weapon_id) {
    pugi::xml_document document;
    document.load_string(xml.c_str());
    const pugi::xml_node entry = Entry(document, "weapon_list", "weapon", "id", weapon_id);
    // Also catches a missing entry, whose children are empty nodes.
    if (!ChildAt(entry, 1)) return {};
    return {ChildAt(entry, 0).text().get(), ChildAt(entry, 1).text().get()};
}

OrderedMap<std::string, std::string> WeaponIntroduceXmlReader::AllIntroductions() {
    pugi::xml_document document;
    document.load_string(Shipped("weapon_introduce.xml").c_str());
    OrderedMap<std::string, std::string> all;
    for (const pugi::xml_node& entry : document.child("weapon_list").children("weapon"))
        all[entry.attribute("id").value()] = entry.first_child().text().get();
    return all;
}

CLASS(ChestXmlReader, Behaviour) {}
CLASS(WeaponIntroduceXmlReader, Behaviour) {}
