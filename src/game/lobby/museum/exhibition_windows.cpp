/*
 * Fills and opens the window that tells of one exhibit. Each ShowWindow takes what the booth
 * already knows and hands it to the helpers of the base class, which write the picture, the name
 * and the line at the foot. Three of them call Open first and write nothing if it returns false;
 * the one for skins is static, fetches its own window and opens it last. Children are found by
 * path, so a renamed child has to be renamed here too.
 */
#include "game/lobby/museum/exhibition_windows.h"

#include "game/bosses/boss_creator.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/util/silhouette.h"
#include "game/hud/labels.h"
#include "game/lobby/garden/harvests.h"
#include "game/weapons/weapon.h"
#include "game/workshop/open_window.h"

// The flag turns round on its way: met is true for a picture in its colours, while
// ShowAsSilhouette takes true for a dark one.
void ExhibitionWindow::ShowPicture(Sprite icon, bool met) const {
    const Ref<Image> picture = ImageAt("bg/plane/img");
    picture->sprite = icon;
    ShowAsSilhouette(*picture, !met);
}

void ExhibitionWindow::ShowName(const std::string& path, const std::string& name, int rarity) const {
    TextAt(path)->SetText(name);
    TextAt(path)->colour = UICanvas::Inst()->LevelColour(rarity);
}

void ExhibitionWindow::ShowFootLine(const std::string& line) const { TextAt("plane_bottom/Image/Text")->SetText(line); }

// The rise is the panel's new y and not an addition to the old one, so a second call with the same
// number changes nothing.
void ExhibitionWindow::Introduce(const std::string& path, const std::string& words, float rise) const {
    Find("bg")->Get<Place>()->SetAt({0, rise});
    Find("introduce")->SetActive(true);
    TextAt(path)->SetText(words);
}

void UIWinodwExhibition::ShowWindow(Sprite icon, const std::string& name, const std::string& info, int level) {
    if (!Open()) return;
    ShowPicture(icon, level > 0);
    TextAt("bg/name")->SetText(name);
    ShowFootLine(info);
    // The stars are numbered from 1. With level 3, s1 to s3 turn white and s4 and s5 grey; level 0
    // leaves all five grey, and the picture dark as well.
    for (int star = 1; star <= 5; ++star)
        ImageAt("bg/start_bar/s" + std::to_string(star))->colour = star <= level ? Colour::white : Colour{.2f, .2f, .2f, 1};
}

void UIWinodwExhibitionWeapon::ShowWindow(Sprite icon, const std::string& item_id, const std::string& info, bool show_info) {
    if (!Open()) return;
    ShowPicture(icon, show_info);
    ShowFootLine(info);
    // For a weapon that was never met, the name, signs and rows are left as they are, and only the
    // caller's line tells about it.
    if (show_info) Describe(item_id);
}

// The id must be the name of a weapon that can be loaded, for its template is read here without a
// check.
void UIWinodwExhibitionWeapon::Describe(const std::string& item_id) const {
    const Ref<RGWeapon> weapon = ResourcesUtil::Load<RGWeapon>(item_id);
    ShowName("bg/start_bar/name", ScriptLocalization::Get("weapon/" + item_id), weapon->item_level);
    Find("bg/start_bar/notForgable")->SetActive(weapon->not_forgeable);
    // A drop level of -1 alone isn't enough for this sign: a weapon with a BossWeapon part goes
    // without it.
    Find("bg/start_bar/notInChest")->SetActive(WeaponDropInfo::GetWeaponLevel(item_id) == -1 && !weapon->Get<BossWeapon>());

    const std::vector<Sprite>& signs = Get<WeaponInfoIcon>()->icons;
    const auto icons = weapon->icons();
    const auto texts = weapon->texts();
    // Rows count from 1, so k = 3 fills "bg/info4". The weapon must give an icon number for each
    // text, and the window a row; at() throws if a number lies beyond the list of signs.
    for (std::size_t k = 0; k < texts.size(); ++k) {
        const std::string row = "bg/info" + std::to_string(k + 1);
        ImageAt(row)->sprite = signs.at(std::size_t(icons[k]));
        TextAt(row + "/Text")->SetText(texts[k]);
    }

    const WeaponInfoRow* const row = WeaponInfo::info().Find(item_id);
    if (row && !row->indroduce.empty() && LanguageUtil::CurrentLanguage() == "Chinese") Introduce("introduce/info", row->indroduce, 80);
}

void UIWindowExhibitionSkin::ShowWindow(Sprite icon, const std::string& name, const std::string& author, int passTime, bool unlock) {
    const Ref<UIWindowExhibitionSkin> window = OpenWindow<UIWindowExhibitionSkin>("window_exhibition_skin");
    window->ShowPicture(icon, unlock);
    if (unlock) window->ShowName("bg/name", name, 0);
    // The author's name needs an unlocked skin, a name to show and the language check; otherwise
    // the panel isn't raised.
    if (unlock && !author.empty() && LanguageUtil::IsChineseStrong()) window->Introduce("introduce/name", "--- " + author, 85);
    window->ShowFootLine(ScriptLocalization::Get("I_pass_times") + "\n" + std::to_string(passTime));
    window->Open();
}

// What a plant gives; none for one that only stands there.
static Sprite PictureOfHarvest(const Ref<ItemPlant>& plant) {
    const Ref<UICanvas> canvas = UICanvas::Inst();
    const auto picture_of = [](const Template& thing) {
        const Ref<SpriteRenderer> look = thing->GetInChildren<SpriteRenderer>(true);
        return look ? look->sprite : Sprite();
    };
    // The first part that is found decides, so the order matters for a plant with several. A
    // random harvest gets the unknown sign, as no single picture would be true.
    if (const auto kind = plant->Get<PlantBuff>())
        return kind->IsRandomBuff ? canvas->GetUnKnownSprite() : canvas->GetBuffSprite(int(kind->buff));
    if (const auto kind = plant->Get<PlantWeapon>()) return picture_of(kind->weapon);
    if (const auto kind = plant->Get<PlantMaterial>())
        return kind->randomMaterial ? canvas->GetUnKnownSprite() : picture_of(kind->material);
    if (const auto kind = plant->Get<PlantGrowItem>()) return kind->randomItem ? canvas->GetUnKnownSprite() : picture_of(kind->targetItem);
    if (const auto kind = plant->Get<PlantPet>()) return kind->petSprite;
    return {};
}

void UIWinodwExhibitionPlant::ShowWindow(const Ref<ItemPlant>& plant, bool show_info) {
    if (!Open()) return;
    ShowPicture(plant->icon, show_info);
    if (show_info) {
        ShowName("bg/name", plant->GetItemName(), plant->GetItemLevel());
        ShowFootLine(ScriptLocalization::Get("I_get") + " " + std::to_string(StatisticData::data().GetObtainTime(plant->Name())));
    } else
        ShowFootLine(ScriptLocalization::Get("I_did_not_found"));

    // From here on the lines are filled for an unknown plant too; only its picture, name and count
    // depend on show_info.
    TextAt("bg/time/Text")->SetText(std::to_string(plant->maxState()));
    Find("bg/repeat/no")->SetActive(!plant->permanent);
    Find("bg/repeat/yes")->SetActive(plant->permanent);
    // An empty sprite means no harvest or no picture of it, and the window's image then stays as
    // it was.
    if (const Sprite harvest = PictureOfHarvest(plant)) ImageAt("bg/type")->sprite = harvest;
    const Ref<PlantMaterial> counted = plant->Get<PlantMaterial>();
    Find("bg/type/Text")->SetActive(bool(counted));
    if (counted) TextAt("bg/type/Text")->SetText(std::to_string(counted->count));
}

CLASS(ExhibitionWindow, RGUIWindow) { PATHS("bg/plane/img"); }
// Of numbered children only the first and last are listed: s1 and s5 here, info1 and info4 for
// weapons.
CLASS(UIWinodwExhibition, ExhibitionWindow) { PATHS("bg/name", "bg/start_bar/s1", "bg/start_bar/s5", "plane_bottom/Image/Text"); }
CLASS(UIWinodwExhibitionWeapon, ExhibitionWindow) {
    PATHS("bg/start_bar/name", "bg/start_bar/notForgable", "bg/start_bar/notInChest", "bg/info1/Text", "bg/info4/Text", "introduce/info",
          "plane_bottom/Image/Text");
}
CLASS(UIWindowExhibitionSkin, ExhibitionWindow) { PATHS("bg/name", "introduce/name", "plane_bottom/Image/Text"); }
CLASS(UIWinodwExhibitionPlant, ExhibitionWindow) {
    PATHS("bg/name", "bg/type/Text", "bg/time/Text", "bg/repeat/no", "bg/repeat/yes", "plane_bottom/Image/Text");
}
