/*
 * Runs two windows that send the player out of the game. The egg note opens a page in the browser
 * and removes itself. The poster picks its pictures by language, and sharing runs as a routine:
 * hide the button, wait for the frame, cut the middle strip out of the screen, hand it to the
 * native share dialog, then unlock the skin if the poster earns one, and close. The number drawn
 * in ShowWindow is kept until then, as it decides on the reward.
 */
#include "game/workshop/share_windows.h"

#include "engine/graphics/texture.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/content/compiled_setting.h"
#include "game/foundation/language/language_util.h"
#include "game/hud/hud_canvas.h"
#include "game/sdk/analytics.h"
#include "game/sdk/native.h"
#include "game/windows/ui_util.h"
#include "game/workshop/pieces.h"

CLASS(UIWindowEggTips, RGUIWindow) {
    METHODS(OnClick_Close, OnClick_Confirm);
    PATHS("btn_confirm");
}
CLASS(UIWindowShareUnlockSkin, RGUIWindow) {
    FIELDS(sprite_info_list, sprite_info_en, title_cn, title_en, e_index, unlock_char_index, unlock_skin_index, tip);
    METHODS(BtnShareClick, BtnCloseClick);
    PATHS("panel/info", "panel/title", "btn_share/Text");
}

void UIWindowEggTips::WhenCreated() {
    // The button leads to an address built from this setting, so without one it is hidden.
    Find("btn_confirm")->SetActive(!BuildSettings::Text("web_site").empty());
    Open();
}
void UIWindowEggTips::OnClick_Close() {
    if (Close()) Destroy(object());
}
void UIWindowEggTips::OnClick_Confirm() {
    AppExtendAndroid::RedirectUrl(BuildSettings::Text("web_site") + "/niudan/");
    OnClick_Close();
}

// --- A skin for sharing ---

void UIWindowShareUnlockSkin::ShowWindow() {
    if (!Open()) return;
    is_cn = LanguageUtil::IsChineseSystem(true);
    if (is_cn) SetLabel(Find("btn_share/Text"), tip);
    // Drawn in either language, since CaptureCamera compares the number with 0 later.
    info_index = Random::Range(0, int(sprite_info_list.size()));
    const Ref<Image> img_info = Find("panel/info")->Get<Image>(), img_title = Find("panel/title")->Get<Image>();
    img_info->sprite = is_cn ? sprite_info_list.at(std::size_t(info_index)) : sprite_info_en;
    img_title->sprite = is_cn ? title_cn : title_en;
    if (is_cn && RGCompiledSetting::show_QRcode()) img_title->Get<Place>()->SetAt({-30, -140});
    img_info->SetNativeSize();
    img_title->SetNativeSize();
}
void UIWindowShareUnlockSkin::BtnCloseClick() {
    if (Close()) PlayClick();
}

void UIWindowShareUnlockSkin::BtnShareClick() {
    if (!awake) return;
    Find("btn_share")->SetActive(false);  // it has no place in the picture
    StartRoutine(CaptureCamera());
}
Routine UIWindowShareUnlockSkin::CaptureCamera() {
    // The screen is read only after a frame has been drawn without the button that BtnShareClick
    // hid.
    co_await EndOfFrame{};
    const Sprite code = is_cn && RGCompiledSetting::show_QRcode() ? Sprite::Named("e" + std::to_string(e_index)) : Sprite();
    if (const std::shared_ptr<Texture> screen = Screen::CaptureTexture()) {
        NativeShare::Init();
        NativeShare::ShareTexture(CutOut(*screen, code));
    }
    if (info_index == 0) UnLockSkin();
    BtnCloseClick();
}

std::shared_ptr<Texture> UIWindowShareUnlockSkin::CutOut(const Texture& screen, Sprite code) {
    // A screen of 1280 by 720 gives a strip 405 wide and 720 high that starts at x 437.
    const int width = screen.width * 405 / 1280, height = screen.height, left = (screen.width - width) / 2;
    // Four bytes a pixel, in rows without gaps.
    const auto pixel = [](auto& pixels, int row_length, int x, int y) { return pixels.data() + 4 * (std::size_t(y) * row_length + x); };
    const Texture::Pixels all = screen.Read();
    Texture::Pixels strip(std::size_t(4 * width * height));
    for (int y = 0; y < height; ++y) std::copy_n(pixel(all, screen.width, left, y), 4 * width, pixel(strip, width, 0, y));

    if (code) {
        const Texture::Pixels atlas = code->texture->Read();
        // With a code of 80 by 80 on a screen of 1280 by 720, the stamp begins at x 290 and row
        // 604, which is 720 - 36 - 80, and leaves 36 rows free below.
        const Rect area = code->area;
        // Its place counts from the lower left corner, rows from above.
        const int to_x = screen.width * 290 / 1280, to_y = height - height * 36 / 720 - int(area.h);
        // A code taller than the space above its lower edge loses its first rows, and the loop
        // over x ends at the strip's right edge, so nothing is written outside the strip.
        for (int y = std::max(0, -to_y); y < int(area.h); ++y)
            for (int x = 0; x < std::min(int(area.w), width - to_x); ++x) {
                const std::uint8_t* from = pixel(atlas, code->texture->width, int(area.x) + x, int(area.y) + y);
                // Fully transparent pixels leave the screen visible. Only the three colour bytes
                // are copied, so the strip keeps its own alpha.
                if (from[3] > 0) std::copy_n(from, 3, pixel(strip, width, to_x + x, to_y + y));
            }
    }
    return MakeTexture(width, height, strip.data());
}

void UIWindowShareUnlockSkin::UnLockSkin() {
    const Ref<RGSaveManager> progress = RGSaveManager::Inst();
    // A skin that is owned already brings neither the message nor the event again.
    if (progress->char_list.at(std::size_t(unlock_char_index)).skin_list.at(std::size_t(unlock_skin_index)) == owned_skin) return;
    progress->HeroSkinUnlock(unlock_char_index, unlock_skin_index);
    if (const Ref<UICanvas> hud = UICanvas::GetInstance())
        hud->ShowUIWinowObject(progress->GetHeroUISprite(unlock_char_index, unlock_skin_index), "");
    FirebaseUtil::LogEvent("share_skin", "role_name", std::string("c01"));
}
