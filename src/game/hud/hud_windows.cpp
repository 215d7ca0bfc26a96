// Windows over the game, and the way out of a run.
#include "game/account/limits/information_panels.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/mode_traits.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/room_object_manager.h"
#include "game/modes/defence/defence_window.h"
#include "game/multiplayer/network_manager.h"
#include "game/run/game_process.h"
#include "game/sandbox/editor/editor_window.h"
#include "game/sandbox/sandbox_maps.h"
#include "game/screens/run/revive_windows.h"
#include "game/sdk/analytics.h"
#include "game/workshop/gain_windows.h"
#include "game/workshop/shop_window.h"

template <class T> Ref<T> UICanvas::Window(const std::string& name) {
    const Template prefab = ResourcesUtil::Load(name);
    const Ref<Object> window = prefab ? Clone(prefab, object()) : Ref<Object>();
    return PartOf<T>(window);
}

void UICanvas::ShowUIWinowShop(Ref<RGUIWindow> value, std::function<void()> onBuyRebornCard, bool lacks_gems) {
    if (const Ref<UIWinodwShop> shop = Window<UIWinodwShop>("window_shop")) {
        shop->Find("lacking")->SetActive(lacks_gems);
        shop->Find("earned")->SetActive(!lacks_gems);
        shop->ShowWindow(value);
        shop->onBuyRebornCard = std::move(onBuyRebornCard);
    }
}
Ref<UIWinodwShowObject> UICanvas::ShowUIWinowObject(Sprite image, std::string name) {
    const Ref<UIWinodwShowObject> window = Window<UIWinodwShowObject>("window_show_object");
    if (window) window->SetUpWindow(image, name);
    return window;
}
Ref<UIWinodwShowObject> UICanvas::ShowUIWinowObjectWithFlag(Sprite image, Sprite flag, float flag_angle, std::string name) {
    const Ref<UIWinodwShowObject> window = Window<UIWinodwShowObject>("window_show_object");
    if (window) window->SetUpWindowWithFlag(image, flag, flag_angle, name);
    return window;
}
Ref<UIWinodwShowObject> UICanvas::ShowUIWinowObjectBlueprint(Sprite image, Sprite flag, std::string name) {
    const Ref<UIWinodwShowObject> window = Window<UIWinodwShowObject>("window_show_blueprint");
    if (window) window->SetUpWindowWithFlag(image, flag, 0, name);
    return window;
}
void UICanvas::ShowUIWinodReBorn() {
    if (const Ref<UIWindowReborn> window = Window<UIWindowReborn>("window_reborn")) window->ShowWindow();
}
void UICanvas::ShowUIWinodTryAgain() {
    if (const Ref<UIWinodwTryAgain> window = Window<UIWinodwTryAgain>("window_try_again")) window->ShowWindow();
}
void UICanvas::ShowUiSandbox(bool isShow) {
    if (!windowSandbox && isShow && BattleData::data().IsSandbox()) {
        windowSandbox = Window<UIWindowSandbox>("window_sandbox");
        windowSandbox->object()->name = "window_sandbox";
        windowSandbox->object()->SetSiblingIndex(Find("curtain")->SiblingIndex());  // the pause comes over it
    }
    if (windowSandbox) windowSandbox->ShowWindow(isShow);
}
void UICanvas::PutBelowWindows(const Ref<Object>& hint) {
    hint->SetAsLastSibling();
    hint->SetSiblingIndex((windowSandbox ? windowSandbox->object() : Find("curtain"))->SiblingIndex());
}
void UICanvas::ShowSignpostZombie() { windowDefence->ShowSignpostZombie(); }
void UICanvas::OnClick_RealNameInfo() { WindowAntiAddtionInfo::ShowWindow(object()); }
void UICanvas::BtnKtPlayClick() { KTUtil::Show(); }

void UICanvas::BtnRetryClick() {
    BattleData& run = BattleData::data();
    if (run.IsSandbox()) {
        if (!run.IsSandboxEditing()) {
            run.SetSandboxEditing(true);
            AssetBundleLoader::Inst()->LoadScene("Loading");
            return;
        }
        SandboxMaps::data().ReloadEditingMap();
    }
    if (!ModeTraits::Of(run.gameMode).saves) return RGGameProcess::Inst()->StateMents();
    if (DataUtil::IsHeroRoom()) RoomObjectManager::KeepGoods();
    // The canvas may be gone by then: nothing of it is captured.
    AssetBundleLoader::Inst()->LoadSceneBundle("Title", [] {
        RGNetWorkManager::LeaveGame();
        AssetBundleLoader::Inst()->LoadScene("Title");
    });
}
void UICanvas::StopClient() { RGNetWorkManager::Inst()->StopClient(); }
