/*
 * Opens small windows on behalf of any screen and keeps no record of them: the loading overlay and
 * the message line are found again by name below their parent. A second request therefore reuses
 * the one that is there, and one that ends is renamed so that it isn't found.
 */
#include "game/windows/ui_util.h"

#include "engine/content/translated.h"
#include "game/bullets/prefab_pool.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/run/music_manager.h"
#include "game/sdk/channel_manager.h"
#include "game/windows/dialog.h"
#include "game/windows/temp_message.h"
#include "game/workshop/gain_windows.h"

void PlayClick() { RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button); }

void UiUtil::ShowLoadingWindow(Ref<Object> parent, float destroyTime) {
    Ref<Object> overlay = parent->Find("ui_loading");
    const bool fresh = !overlay;
    if (fresh) overlay = PrefabPool::Inst()->Take(ResourcesUtil::Load("ui_loading"));
    const Ref<RGAutoDestory> timer = overlay->Get<RGAutoDestory>();
    // An overlay in use may still be counting down for an earlier call. That is stopped before the
    // new time is set, and OnTaken comes last, when d_time is right.
    timer->CancelDestroy();
    timer->d_time = destroyTime;
    if (fresh) {
        overlay->name = "ui_loading";
        overlay->SetParent(parent, false);
        overlay->SetAsLastSibling();
    }
    timer->OnTaken();
}
void UiUtil::HideLoadingWindow(Ref<Object> parent) {
    const Ref<Object> overlay = parent->Find("ui_loading");
    if (!overlay) return;
    // Renamed first, so that a ShowLoadingWindow that follows at once takes a new overlay and not
    // the one about to go.
    overlay->name = "ui_loading_ends";
    PrefabPool::Inst()->RemoveUsingObject(overlay);
    Destroy(overlay);
}

void UiUtil::ShowDialogWindow(Ref<Object> parent, const std::string& title, const std::string& content, std::function<void()> onConfirm,
                              std::function<void()> onCancel, int hideConfirmOrCancel) {
    UIWindowDialog::ShowDialog(parent, title, content, std::move(onConfirm), std::move(onCancel), hideConfirmOrCancel);
}

void UiUtil::ShowGainWindow(Sprite sprite, const std::string& name) {
    const Ref<Object> canvas = FindObject("/Canvas");
    // Without a "Canvas" in the scene, or without the prefab, nothing is shown.
    const Template prefab = canvas ? ResourcesUtil::Load("window_show_object") : Template();
    if (prefab) Clone(prefab, canvas)->Get<UIWinodwShowObject>()->SetUpWindow(sprite, name);
}

bool UiUtil::SwitchLanguage(const std::string& name) {
    // Kept as a copy, since the language has to be set before its texts can be tried, and is put
    // back if it fails.
    const std::string before = LanguageUtil::CurrentLanguage();
    LanguageUtil::SetCurrentLanguage(name);
    // One text stands for all: a language without "ui/yes" counts as having none. Persian also
    // needs the Bazaar channel.
    const bool spoken =
        !Content::Text("ui/yes", LanguageUtil::CurrentCode()).empty() && (!LanguageUtil::IsPersian() || ChannelConfig::IsBazaar());
    if (!spoken) LanguageUtil::SetCurrentLanguage(before);
    // Also after a refusal, when the old language is back.
    LanguageUtil::ResetRTL();
    for (const Ref<Translated>& text : FindAllOfType<Translated>(true)) text->WhenEnabled();
    return spoken;
}

void UiUtil::ShowTempMessage(Ref<Object> parent, const std::string& message, float duration, bool localize) {
    Ref<Object> line = parent->Find("temp_message");
    if (!line) {
        line = Clone(ResourcesUtil::Load("temp_message"), parent);
        line->name = "temp_message";
    }
    // A reused line may have got below others since it was made.
    line->SetAsLastSibling();
    line->Get<UITempMessage>()->SetMessage(message, duration, localize);
}
