/*
 * Writes texts and signs into four named rows of a panel, with a weapon supplying its own through
 * ShowWeaponNumbers.
 */
#include "game/workshop/weapon_numbers.h"

#include <sstream>

#include "game/hud/labels.h"
#include "game/weapons/weapon.h"

void ShowWeaponNumbers(const Ref<Object>& panel, const Ref<RGWeapon>& weapon) {
    const std::vector<Sprite>& table = panel->Get<WeaponInfoIcon>()->icons;
    std::vector<Sprite> signs;
    // A negative index turns huge in the cast, so it too gets an empty sprite, and the signs stay
    // in step with the texts.
    for (const int index : weapon->icons()) signs.push_back(std::size_t(index) < table.size() ? table[std::size_t(index)] : Sprite());
    const std::array<std::string, 4> texts = weapon->texts();
    ShowNumbers(panel, signs, {texts.begin(), texts.end()});
}

// Two texts fill atk and consume and hide the other rows. Every text shown needs a sign at the
// same position, or at() throws.
void ShowNumbers(const Ref<Object>& panel, const std::vector<Sprite>& signs, const std::vector<std::string>& texts) {
    std::size_t i = 0;
    for (const char* name : {"atk", "consume", "critic", "accurate"}) {
        const Ref<Object> row = panel->Find(name);
        row->SetActive(i < texts.size());
        if (i < texts.size()) {
            row->Get<Image>()->sprite = signs.at(i);
            row->Child(0)->Get<Text>()->SetText(texts[i]);
        }
        ++i;
    }
}

std::string Percent(float share) {
    std::ostringstream text;
    text << share * 100;
    return text.str();
}
