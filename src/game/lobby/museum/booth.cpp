/*
 * Draws a museum booth's icon, light and frame. Icons are placed by the middle of their picture,
 * so sprites with different pivots, scales and angles still sit in the same spot; the frame's
 * edged look is found by its place in the list of plain boards.
 */
#include "game/lobby/museum/booth.h"

#include <cmath>

#include "game/foundation/util/silhouette.h"

Sprite MuseumRes::GetEdge(Sprite board, int level) const {
    if (level == 0) return board;
    // The three lists run in parallel: the board's index picks its edge, so edges_normal and
    // edges_badass need an entry for each board.
    const auto i = std::size_t(std::find(boards.begin(), boards.end(), board) - boards.begin());
    if (i == boards.size()) return {};
    return level == 1 ? edges_normal[i] : level == 2 ? edges_badass[i] : Sprite();
}

// From an icon's place to the middle of its picture.
static Vec2 ToMiddle(const Ref<SpriteRenderer>& icon) {
    if (!icon->sprite) return {};
    const Ref<Object> holder = icon->object();
    return Rotated((icon->sprite.Size() / 2 - icon->sprite->pivot / 16) * holder->LocalScale().x, holder->LocalAngle());
}

void Booth::ShowIcon(Sprite picture, float scale, float angle) const {
    const Ref<SpriteRenderer> icon = Icon();
    // Measured before sprite, scale and angle change, since ToMiddle depends on all three.
    const Vec2 middle = icon->object()->LocalPosition() + ToMiddle(icon);
    icon->sprite = picture;
    icon->object()->SetLocalScale(scale);
    icon->object()->SetLocalAngle(angle);
    icon->object()->SetLocalPosition(middle - ToMiddle(icon));
}

void Booth::FitIcon(Sprite picture, bool isLarge, float angle) const {
    if (!picture) return;
    // Small pictures grow by whole pixels only, or their pixels would be uneven.
    const float scale = (isLarge ? 2.375f : 1.75f) / LongerSide(picture);
    // A normal booth's 1.75 over a side of .5 gives 3.5 and is cut to 3; a side of 3.5 gives .5,
    // which is kept.
    ShowIcon(picture, scale > 1 ? std::floor(scale) : scale, angle);
}

void Booth::Light(bool met) const {
    ShowAsSilhouette(*Icon(), !met);
    if (const Ref<Object> lamp = object->Find("lamp")) lamp->SetActive(met);
}

void Booth::Edge(int level) const {
    // The present sprite is the search key, so this must run while the plain board is still shown.
    const Ref<SpriteRenderer> frame = object->Get<SpriteRenderer>();
    frame->sprite = object->GetInParents<MuseumRes>()->GetEdge(frame->sprite, level);
}

CLASS(MuseumRes, Behaviour) { FIELDS(boards, edges_normal, edges_badass); }
