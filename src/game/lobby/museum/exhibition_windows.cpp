#include "game/lobby/museum/exhibition_windows.h"

#include "game/data/saves/statistic_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/lobby/garden/plant.h"
#include "game/weapons/weapon.h"
#include "game/workshop/open_window.h"
#include "game/workshop/weapon_numbers.h"

void ExhibitionWindow::Present(Sprite icon, const std::string& name, const std::string& info, bool met) {
    const Ref<Image> picture = Find("img/Image")->Get<Image>();
    picture->sprite = icon;
    if (met)
        Find("text_name")->Get<Text>()->SetText(name);
    else
        picture->colour = silhouette;
    Find("text_info")->Get<Text>()->SetText(info);
    Open();
}

void UIWinodwExhibition::ShowWindow(Sprite icon, const std::string& name, const std::string& info, int level) {
    if (awake) return;
    for (int star = level + 1; star <= 5; ++star) Find("s" + std::to_string(star))->Get<Image>()->colour = Colour{.2f, .2f, .2f, 1};
    Present(icon, name, info, level > 0);
}

void UIWinodwExhibitionWeapon::ShowWindow(Sprite icon, const std::string& item_id, const std::string& info, bool show_info) {
    if (awake) return;
    Find("numbers")->SetActive(show_info);
    if (show_info) {
        const Ref<RGWeapon> weapon = ResourcesUtil::Load<RGWeapon>(item_id);
        Find("text_name")->Get<Text>()->colour = UICanvas::Inst()->object_level[std::size_t(weapon->item_level)];
        ShowWeaponNumbers(Find("numbers"), weapon);
        UNBUILT("the marks of weapons that no forge makes or no chest holds, and the Chinese introduction");
    }
    Present(icon, ScriptLocalization::Get("weapon/" + item_id), info, show_info);
}

void UIWindowExhibitionSkin::ShowWindow(Sprite icon, const std::string& name, int passTime, bool unlock) {
    UNBUILT("the skin's author");
    OpenWindow<UIWindowExhibitionSkin>("window_exhibition_skin")
        ->Present(icon, name, ScriptLocalization::Get("I_pass_times") + "\n" + std::to_string(passTime), unlock);
}

void UIWinodwExhibitionPlant::ShowWindow(const Ref<ItemPlant>& plant) {
    if (awake) return;
    const int count = StatisticData::data().GetObtainTime(plant->Name());
    if (count > 0) Find("text_name")->Get<Text>()->colour = UICanvas::Inst()->object_level[std::size_t(plant->GetItemLevel())];
    Find("growth")->Get<Text>()->SetText(ScriptLocalization::Get("museum/stages") + std::to_string(plant->maxState()) + "\n" +
                                         ScriptLocalization::Get(plant->permanent ? "museum/repeats" : "museum/once"));
    UNBUILT("a picture of what the plant gives");
    const std::string info =
        count > 0 ? ScriptLocalization::Get("I_get") + " " + std::to_string(count) : ScriptLocalization::Get("I_did_not_found");
    Present(plant->icon, plant->GetItemName(), info, count > 0);
}

CLASS(ExhibitionWindow, RGUIWindow) { PATHS("img/Image", "text_name", "text_info"); }
CLASS(UIWinodwExhibition, ExhibitionWindow) { PATHS("s1", "s2", "s3", "s4", "s5"); }
CLASS(UIWinodwExhibitionWeapon, ExhibitionWindow) { PATHS("numbers"); }
CLASS(UIWindowExhibitionSkin, ExhibitionWindow) {}
CLASS(UIWinodwExhibitionPlant, ExhibitionWindow) { PATHS("growth"); }
