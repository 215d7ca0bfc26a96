// The hero room with the Knight in it, and a player who has whatever a test gives him.
#pragma once

#include "../screens/screen.h"
#include "game/characters/controller.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/saves/task_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/lobby/forge.h"
#include "game/run/game_scene_manager.h"
#include "game/screens/home/hero_choice.h"
#include "game/workshop/forge_window.h"
#include "game/workshop/gain_windows.h"
#include "game/workshop/open_window.h"
#include "game/workshop/station_window.h"

class InTheWorkshop : public AtTheScreen {
protected:
    void Enter(Vec2 screen = {1280, 720}) {
        // What an earlier test left is cleared before the scene starts and reads it. Gems aren't
        // among it: they outlast Enter, so a test that counts them sets them with Hold or notes
        // them first.
        BattleData::ResetData(), ItemData::ResetData(), StatisticData::ResetData(), TaskDatas::ResetData();
        Start("HeroRoom", screen);
        UiUtil::SwitchLanguage("English");
        Destroy(FindObject("/Canvas/ui_teaching"));
        // The stake of the slot machine is kept between windows, so each test has to start from a
        // known one.
        PlayerSaveData::slot_rate_level = 1;
        ChooseKnight();
    }
    static void ChooseKnight() {
        Choice()->GetChoice(0, false);
        // Waits, confirms, waits, confirms and waits once more: each screen needs its time before
        // it takes a click. The void() only gives the last round something to do.
        for (int step = 0; step < 3; ++step) Application::Run(.2), step < 2 ? Choice()->BtnConfirm() : void();
        ASSERT_TRUE(Hero());
    }
    static Ref<UIChoseHero> Choice() { return FindOfType<UIChoseHero>(); }
    // Asked anew each time, because a scene that is loaded again has another controller.
    static Ref<RGController> Hero() { return RGGameSceneManager::GetInstance()->controller; }
    static ItemData& Own() { return ItemData::data(); }

    // Sets the amount, it doesn't add. Gems can only be changed by a difference: with 30 in hand,
    // 50 adds 20 and 10 adds -20.
    static void Hold(const std::string& material, int count) {
        if (material == ItemData::GemName)
            RGSaveManager::Inst()->AddGem(count - RGSaveManager::Inst()->GetGem());
        else
            Own().materials[material] = count;
    }
    // Opens the window, hands it the arguments and lets one frame pass, so that the caller finds
    // it started.
    template <class T, class... Arguments> static Ref<T> Show(const std::string& name, Arguments... arguments) {
        const Ref<T> window = OpenWindow<T>(name);
        window->ShowWindow(arguments...);
        Application::Step();
        return window;
    }
    static Ref<UIWeaponStation> Station() { return Show<UIWeaponStation>("window_weapon_station"); }
    static Ref<UIForge> Forge() { return Show<UIForge>("window_forge", FindOfType<ItemForge>()); }
    static Ref<Object> Rows(const Ref<Behaviour>& window) { return window->GetInChildren<ScrollView>(true)->content->object(); }
    static std::string Words(const Ref<Object>& label) { return label->Get<Text>()->text; }

    // Whether the refusal is on the screen; it is taken away for the next question.
    static bool Refused() {
        bool said = false;
        // Taking the text out while comparing it makes a second question answer false until a new
        // refusal appears.
        for (const Ref<Text>& text : UICanvas::GetInstance()->object()->GetAllInChildren<Text>())
            if (text->Name() == "temp_message")
                said = std::exchange(text->text, "") == ScriptLocalization::Get("object/no_enough_material");
        return said;
    }
    static int DismissGains() {
        int count = 0;
        // The comma comes last in precedence, so awake is counted before the click turns it off.
        // Windows already closing are clicked too but not counted.
        for (const Ref<GainWindow>& gain : FindAllOfType<GainWindow>()) count += gain->awake, gain->BtnClick();
        return count;
    }
};
