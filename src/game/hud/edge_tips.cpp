/*
 * Points from the screen's edge to something out of view. MakeTips clones the marker and ties it
 * to a target; each frame it is hidden while the camera sees the target, and otherwise moved to
 * where the way from the player's own hero meets the edge. It removes itself when the target is
 * gone or, for a chest, opened.
 */
#include "game/hud/edge_tips.h"

#include "game/characters/controller.h"
#include "game/dungeon/chests.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/util/sixtieths.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"

Ref<UIEdgeTips> UIEdgeTips::MakeTips(Ref<SpriteRenderer> target, Sprite icon) {
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    const Ref<UIEdgeTips> tip = Clone(ResourcesUtil::Load("ui_edge_tips"), canvas->object())->Get<UIEdgeTips>();
    canvas->PutBelowWindows(tip->object());
    tip->target = target;
    if (icon) tip->imIcon->Get<Image>()->sprite = icon;
    tip->AddCallback();
    tip->EveryFrame();
    return tip;
}

void UIEdgeTips::WhenCreated() {
    rectTransform = Get<Place>();
    image = Find("img");
    imIcon = image->Find("icon");
}

void UIEdgeTips::AddCallback() {
    if (const Ref<RGChest> chest = target ? target->GetInParents<RGChest>() : Ref<RGChest>())
        chest->onOpen.Add(this, &UIEdgeTips::DestroySelf);
}

void UIEdgeTips::DestroySelf() {
    target = {};
    Destroy(object());
}

void UIEdgeTips::EveryFrame() {
    if (!target) return DestroySelf();
    const Ref<Camera> camera = Camera::Main();
    const bool in_view = camera && camera->View().Overlaps(target->Bounds());
    if (const bool shown = !in_view && !forceHide; shown != image->ActiveSelf()) {
        image->SetActive(shown);
        // At a change it jumps to its place, or it would slide in from where it was last seen.
        UpdatePosition(false);
    }
    if (!in_view) UpdatePosition(true);
}

void UIEdgeTips::UpdatePosition(bool lerp) {
    const Ref<RGController> own_hero = Focus::OwnHero();
    if (!own_hero) return;
    Vec2 way = (target->Position() - own_hero->Position()).Normalized();
    object()->SetAngle(std::fmod(way.Angle(), 180.f) + float(angleOffset));
    imIcon->SetAngle(0);

    // Both axes run from -1 to 1 over the screen. The way is drawn out until it meets an edge.
    const Vec2 screen = object()->Parent()->Get<Canvas>()->Size(), own = rectTransform->Extent();
    const float size = std::max(own.x, own.y);
    const Vec2 most{1 - size / screen.x, 1 - size / screen.y};
    // On a screen of 1600 by 800 the way (.8, .6) becomes (.4, .6), then (.67, 1): it meets the
    // upper edge, 533 right of the middle.
    way.x *= screen.y / screen.x;
    const float longer = std::max(std::abs(way.x), std::abs(way.y));
    way = longer > 0 ? way / longer : Vec2{0, 1};
    Vec2 place = Vec2{Clamp(way.x, -most.x, most.x), Clamp(way.y, -most.y, most.y)} * screen / 2;
    // In their corner health and coins stay readable: it comes nearer, and still lies where it points.
    const Rect corner = object()->Parent()->Find("state_bar/back")->Get<Place>()->Area();
    const Vec2 beside = Vec2{corner.Max().x + size / 2, corner.y - size / 2} - screen / 2;
    // Shrinking by the larger ratio goes only as far as needed: from (-700, 350) with beside at
    // (-300, 250) it is 250 / 350, which gives (-500, 250), just below the corner.
    if (place.x < beside.x && place.y > beside.y) place = place * std::max(beside.x / place.x, beside.y / place.y);
    // A fifth of the distance goes in a sixtieth of a second, so .8 is left, and .64 after two.
    rectTransform->SetAt(lerp ? Lerp(place, rectTransform->at, LeftAfterFrame(.2f)) : place);
}

CLASS(UIEdgeTips, Behaviour) {
    FIELDS(angleOffset);
    PATHS("img/icon");
}
