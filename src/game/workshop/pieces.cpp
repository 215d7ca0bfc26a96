/*
 * Serves the workshop windows with rows, labels and pictures. A list keeps its pattern row as its
 * first child; AddRow copies it, and ClearRows removes the copies. PictureOf digs a sprite out of
 * a template, and FitPicture turns it into a shown and sized image, or a hidden one.
 */
#include "game/workshop/pieces.h"

#include "game/hud/hud_canvas.h"
#include "game/windows/navigation.h"
#include "game/windows/window.h"

Ref<Object> AddRow(const Ref<Object>& pattern) {
    const Ref<Object> row = Clone(pattern, pattern->Parent());
    row->SetActive(true);
    return row;
}
void ClearRows(const Ref<Object>& list, int patterns) {
    // Counting down keeps the remaining indexes valid while children go.
    for (int i = list->ChildCount() - 1; i >= patterns; --i) DestroyNow(list->Child(i));
}

void SetLabel(const Ref<Object>& label, const std::string& text) { label->Get<Text>()->SetText(text); }

void FitPicture(const Ref<Object>& image, Sprite picture, Vec2 room, float pixel) {
    image->Get<Image>()->sprite = picture;
    image->Get<Image>()->SetEnabled(bool(picture));
    if (!picture) return;
    const Vec2 pixels{picture->area.w, picture->area.h};
    // The smallest of three scales wins: 100 by 20 pixels in a room of 104 by 56 with `pixel` 2
    // gives min(2, 1.04, 2.8), so 104 by 20.8.
    image->Get<Place>()->SetSize(pixels * std::min({pixel, room.x / pixels.x, room.y / pixels.y}));
}

void ShowPickable(const Ref<Object>& image, const Template& item, float room) {
    FitPicture(image, PictureOf(item), {room, room}, 1.5f * canvas_pixel);
    const Ref<Object> flag = image->Child(0);
    if (!flag) return;
    const Sprite becomes = PictureOf(item, 1);
    // `becomes` is tested first: a sprite there proves that the second child and its renderer
    // exist.
    flag->SetActive(becomes && item->Child(1)->GetInChildren<SpriteRenderer>(true)->Enabled());
    if (!flag->ActiveSelf()) return;
    FitPicture(flag, becomes, {room * .8f, room * .6f});
    flag->SetLocalAngle(item->Child(1)->Angle());
}

Sprite PictureOf(const Template& thing, int child) {
    const Ref<Object> part = thing ? thing->Child(child) : Ref<Object>();
    const Ref<SpriteRenderer> renderer = part ? part->GetInChildren<SpriteRenderer>(true) : Ref<SpriteRenderer>();
    return renderer ? renderer->sprite : Sprite();
}

void HideOnly(RGUIWindow& window) {
    // The old value of `once` comes back after the closing.
    const bool once = std::exchange(window.once, false);
    window.CloseQuietly();
    window.once = once;
}
void SayTooFewMaterials(float seconds) { UICanvas::GetInstance()->ShowTempMessage("object/no_enough_material", seconds, true); }

Routine LinkControls(std::vector<Ref<Object>> controls, float maxAngle) {
    co_await NextFrame{};
    UiNavigationLibrary::CalculateNavigation(controls, maxAngle);
}
