#include "game/characters/role_attribute_player.h"
#include "game/cloud/mail_box.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/setting_data.h"
#include "game/lobby/forge.h"
#include "game/lobby/furniture/furniture.h"
#include "game/lobby/furniture/furniture_window.h"
#include "game/lobby/garden/garden_windows.h"
#include "game/lobby/garden/plant_pot.h"
#include "game/lobby/item_mail_box.h"
#include "game/lobby/museum/exhibits.h"
#include "game/lobby/weapon_station.h"
#include "game/run/game_process.h"
#include "game/screens/home/mail_window.h"
#include "game/screens/title/title.h"
#include "game/workshop/shop_window.h"
#include "player/player.h"

namespace {

// From the first start to the end of the first run, by way of the settings and of every corner of the house: the mail, the shop, the
// garden, the workshop, the museum. He walks to each thing, presses, finds his way about its window and leaves it again.
class FirstEvening : public PlayedMode {
public:
    bool Newcomer() const override { return true; }
    int Reached() const override { return -1; }  // it ends when the run has
    std::string Progress() const override { return std::to_string(errand) + " " + std::to_string(first->Reached()); }

    // The house has grown, or half of it would be shut; and a pot is free.
    void Prepare() override {
        PlayerSaveData::room_level = 5;
        ItemData::data().plants[0] = nullptr;
        ItemData::data().seeds["plant_shallot_seed"] = 1;
        ItemData::Save();
        MailBoxManager::Instance().AddEmail(BaseEmail::CreatBaseEmail("Welcome", "Here is some wood.", {{"material_wood", 3}}));
        shake = SettingData::data().shakeLevel;
    }
    bool Screen(CodePlayer& player) override { return ChangeASetting(player) || first->Screen(player); }
    void Enter(CodePlayer& player, const Ref<RGController>& hero) override {
        if (fell) return player.End(0, "A first evening, with " + std::to_string(errand) + " errands, a run and its statement.");
        if (errand == std::size(errands)) return first->Enter(player, hero);
        Run(errands[errand], player, hero);
    }
    void Play(CodePlayer& player, const Ref<RGController>& hero) override {
        constexpr int far_enough = 2;  // levels
        fell = RGGameProcess::Inst()->this_index >= far_enough;
        if (fell) hero->role_attribute->hp = std::min<int>(hero->role_attribute->hp, 1), hero->role_attribute->armor = 0;
        first->Play(player, hero);
    }

private:
    struct Errand {
        Ref<Object> (*thing)();                                        // where he goes
        Ref<Object> (*wish)(const Ref<RGUIWindow>& window) = nullptr;  // what he taps in its window, until there is nothing
        Vec2 before{};                                                 // where he stands for it, if it is a whole part of the room
    };
    static const Errand errands[7];

    void Run(const Errand& next, CodePlayer& player, const Ref<RGController>& hero);
    bool ChangeASetting(CodePlayer& player);
    static void Back(CodePlayer& player) { Hands::kind == Hands::fingers ? void(player.AnswerWindows()) : player.hands.Back(); }

    std::shared_ptr<PlayedMode> first = PlayedMode::Make("first");
    std::size_t errand = 0;
    bool inside = false, fell = false;
    std::optional<int> shake;  // as it was before he came
};

template <class Thing> Ref<Object> The() {
    const Ref<Thing> thing = FindOfType<Thing>();
    return thing ? thing->object() : nullptr;
}

const FirstEvening::Errand FirstEvening::errands[] = {
    {The<ItemMailBox>,
     [](const Ref<RGUIWindow>& window) -> Ref<Object> {
         const Ref<UIWindowMailBox> box = window->Get<UIWindowMailBox>();
         const Ref<Object> take = box ? box->Find("GetReward") : nullptr;
         return take && take->Active() ? take : nullptr;
     }},
    // He can't pay, and finds the shop open.
    {The<Furniture>,
     [](const Ref<RGUIWindow>& window) -> Ref<Object> {
         return window->Get<UIWindowFurniture>() && !FindOfType<UIWinodwShop>() ? window->Find("btn_confirm") : nullptr;
     }},
    {[] { return ItemPlantPot::GetPotById(0)->object(); },
     [](const Ref<RGUIWindow>& window) -> Ref<Object> {
         const Ref<UIPlant> seeds = window->Get<UIPlant>();
         if (!seeds) return {};
         const Ref<Object> row = seeds->seedList->Child(1);
         return row->Get<Toggle>()->is_on ? seeds->Find("btn_plant") : row;
     }},
    {The<ItemWeaponStation>},
    {The<ItemForge>, nullptr, {-23, .3f}},
    {[] { return FindObject("/room")->Find("objects/cellar/door"); }},
    {The<WeaponExhibition>},
};

void FirstEvening::Run(const Errand& next, CodePlayer& player, const Ref<RGController>& hero) {
    const Ref<Object> thing = next.thing();
    const bool through = thing && thing->name == "door" && hero->Position().y < -40;  // it has no window, and leads down to the museum
    if (const Ref<RGUIWindow> window = RGUIWindow::Uppermost()) {
        inside = true;
        player.hands.LetGo();
        const Ref<Object> wish = next.wish ? next.wish(window) : nullptr;
        if (wish)
            player.hands.Tap(wish->Get<Selectable>());
        else
            Back(player);
    } else if (std::exchange(inside, false) || through) {
        player.Tell("errand " + std::to_string(++errand));
        player.ways.Look();
    } else if (thing && !(next.before == Vec2()) && hero->item_tf != thing)
        player.GoTo(hero, next.before, 1);
    else if (thing)
        player.Use(hero, thing);
}

// The shaking, in the bar behind the gear.
bool FirstEvening::ChangeASetting(CodePlayer& player) {
    const Ref<UITitle> title = shake && Scene::Name() == "Title" ? FindOfType<UITitle>() : nullptr;
    if (!title) return false;
    const bool open = title->anim->GetBool("show_setting_bar"), changed = SettingData::data().shakeLevel != *shake;
    if (changed && !open) return false;
    if (open && !changed)
        player.TapNamed("/Canvas/title_scene/setting_bar/btn_shake");
    else if (open && Hands::kind != Hands::fingers)
        player.hands.Back();
    else
        player.TapNamed("/Canvas/title_scene/window_setting/buttons/button_settings");
    return true;
}

const bool known = PlayedMode::Add<FirstEvening>("first-evening");

}  // namespace
