/*
 * Tools that place a thing on the grid instead of shooting. While such a tool is in the hand,
 * EveryFrame and AfterFrames hold a picture at the rounded place by the hero's feet; Attack tests
 * the place ahead, clones the first shot's template there and then pays through MakeConsume. The
 * battery variant counts its uses down, keeps the spent ones in the run's marks and leaves the
 * hand at zero. What was placed ignores the hero's collider until he has moved more than one unit
 * away.
 */
#include "game/weapon_catalogue/tools/gun_box.h"

#include "game/bullets/hits.h"
#include "game/bullets/offensive_interface.h"
#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/hud/hud_canvas.h"
#include "game/sandbox/sandbox_map_manager.h"
#include "game/weapons/hand.h"

static constexpr Vec2 half_up{0, .5f};

// Halves round away from zero: 2.5 becomes 3, and -2.5 becomes -3.
static Vec2 OnGrid(Vec2 place) { return {std::round(place.x), std::round(place.y)}; }

void GunBox::WhenCreated() {
    RGWeapon::WhenCreated();
    boxPreview = Find("w/preview_box");
}

LayerMask GunBox::masks() const { return MaskOf(layer_wall, layer_obstacle, layer_bunker, layer_edge); }

// A very short ray to the right stands in for a point test. No hit at all means free, and hits on
// objects tagged "Vacant" don't count against the place.
bool GunBox::Placable(Vec2 position) {
    std::array<Hit, 16> hits;
    const int count = Physics::RayAll(position, {1, 0}, .05f, hits, masks());
    return std::all_of(hits.begin(), hits.begin() + count, [](const Hit& hit) { return hit.object()->tag == "Vacant"; });
}

// With the feet at (2.3, 4.6), an aim straight to the right and a createDistance of 1, the sum
// (3.3, 4.6) rounds to (3, 5); the default offset then gives (3, 5.5). Attack clones half a unit
// lower, at (3, 5).
Vec2 GunBox::TestedPlace() { return OnGrid(FeetOf(controller->object()) + Direction(fixedAngle()) * createDistance) + hightOffset; }
Vec2 GunBox::placePosition() { return OnGrid(FeetOf(controller->object())) + hightOffset - half_up; }

void GunBox::Attack() {
    if (!Hero()) return Refuse();
    if (!activate || !bullet()) return;
    // Kept in a variable, so that the place that was tested is the one that is used.
    const Vec2 tested = TestedPlace();
    if (!Placable(tested)) return;

    const Ref<Object> box = Clone(bullet(), tested - half_up, {}, Hits::TempObjects());
    if (const Ref<OffensiveInterface> owned = box->Get<OffensiveInterface>()) owned->SetSourceObject(controller->object());
    // This also starts the time in which the hero can walk out of it.
    if (const Ref<BoxPlaced> fresh = box->Get<BoxPlaced>()) fresh->SetSourceObject(controller->object());
    OnBoxPlayced(box);
    PlayAttackSound();
    MakeConsume();
    // Without a pause the tool stays active. Otherwise it rests until TurnActivate is called after
    // cd seconds.
    if (cd <= 0) return;
    activate = false;
    CallLater("TurnActivate", cd);
}

void GunBox::OnBoxPlayced(Ref<Object> box) {
    if (box) MapManagerSandbox::MarkChanged();
}

// Its picture.

void GunBox::FadePreview(float alpha) {
    for (const Ref<SpriteRenderer>& part : boxPreview->GetAllInChildren<SpriteRenderer>(true)) part->SetAlpha(alpha);
}
void GunBox::TintPreview(Colour colour) {
    // Replaces the whole colour, alpha included, so a caller that wants a pale picture has to pass
    // the alpha too. FadePreview leaves the tint alone.
    for (const Ref<SpriteRenderer>& part : boxPreview->GetAllInChildren<SpriteRenderer>(true)) part->colour = colour;
}

void GunBox::StartUseWeapon() {
    RGWeapon::StartUseWeapon();
    isUsing = true;
    boxPreview->SetActive(true);
    FadePreview(.5f);
    // From the weapon's own point the picture is normally off its grid place, so the next
    // EveryFrame moves it and calls OnPreviewPositionChanged.
    boxPreview->SetLocalPosition({});
}

void GunBox::EveryFrame() {
    // The place is rounded, so small steps of the hero change nothing. The hook runs when the
    // picture has to be moved, not in each frame.
    if (!isUsing || !controller || boxPreview->Position() == placePosition()) return;
    boxPreview->SetPosition(placePosition());
    OnPreviewPositionChanged();
}

// The hand turns and the tool kicks; the picture stays as the thing will stand.
void GunBox::AfterFrames() {
    if (!isUsing || !controller) return;
    const Vec2 inherited = boxPreview->Parent()->WorldScale();
    boxPreview->SetPosition(placePosition());
    boxPreview->SetWorldRotation({});
    // Undoes the scale of the parent: under (2, -1) the picture gets (0.5, -1), which multiplies
    // to (1, 1). A parent squeezed to zero has no inverse, so the old scale stays.
    if (inherited.x != 0 && inherited.y != 0) boxPreview->SetLocalScale({1 / inherited.x, 1 / inherited.y});
}

void GunBox::StopWeapon() {
    RGWeapon::StopWeapon();
    isUsing = false;
    boxPreview->SetLocalPosition({});
    boxPreview->SetActive(showInBack);
    if (showInBack) FadePreview(1);
}

void GunBox::DropWeapon(int target_layer) {
    RGWeapon::DropWeapon(target_layer);
    boxPreview->SetActive(true);
    FadePreview(1);
}

// The one that is used up.

void GunBoxBattery::WhenCreated() {
    GunBox::WhenCreated();
    // Here consume holds the uses that are left.
    consume = maxUseTimes;
}

// From 3 the count goes to 2 and the button shows it; from 1 it goes to 0 and the hand removes the
// tool, whose object lasts until the frame ends.
void GunBoxBattery::MakeConsume() {
    consume = std::max(0, consume - 1);
    if (consume > 0) return ShowUses();
    if (const Ref<RGController> hero = Hero()) hero->hand->RemoveWeapon(this);
}

// Stores the spent uses, not the remaining ones: with 5 at most and 2 left, 3 are stored, and
// GoOnWithUses gets 2 back. It leaves at least one use. The mark is kept by name, so tools of the
// same name share it.
void GunBoxBattery::RememberUses() const { BattleData::data().marks[Mark()] = maxUseTimes - consume; }
void GunBoxBattery::GoOnWithUses() { consume = std::max(1, maxUseTimes - BattleData::data().GetMark(Mark())); }

void GunBoxBattery::ShowUses() {
    if (const Ref<UICanvas> canvas = Button()) canvas->ChangeWeaponConsume(consume, {0, 1, 0, 1});
}
void GunBoxBattery::FlushIcon() {
    GunBox::FlushIcon();
    ShowUses();
}

void GunBoxBattery::OnPreviewPositionChanged() { TintPreview(Placable(TestedPlace()) ? Colour{1, 1, 1, .5f} : Colour{1, 0, 0, .5f}); }

void GunBoxBattery::StopWeapon() {
    // Clears a red tint before the picture may be shown on the back.
    TintPreview(Colour::white);
    GunBox::StopWeapon();
}

// What was put down.

void BoxPlaced::SetSourceObject(const Ref<Object>& hero) {
    // Has to be set first, since LetThrough looks for the hero's collider through it.
    sourceObject = hero;
    LetThrough(true);
    SetPosition(OnGrid(Position()));
    StartRoutine(WaitingForRoom());
}

void BoxPlaced::LetThrough(bool through) {
    const Ref<Object> feet = sourceObject->Find("collider");
    if (!feet) return;
    // Letting through passes over triggers. Ending it covers all colliders, so one that has become
    // a trigger meanwhile isn't left ignoring the hero.
    for (const Ref<Collider>& own : object()->GetAllInChildren<Collider>())
        if (!own->trigger || !through) Physics::Ignore(own, feet->Get<Collider>(), through);
}

Routine BoxPlaced::WaitingForRoom() {
    // Waits before the first look, then looks ten times a second until the hero is farther than
    // one unit or gone.
    do co_await Seconds{.1f};
    while (sourceObject && Distance(sourceObject->Position(), Position()) <= 1);
    // A hero who is gone has no collider to restore, and LetThrough would need him.
    if (sourceObject) LetThrough(false);
    sourceObject = {};
}

CLASS(GunBox, RGWeapon) {
    FIELDS(showInBack, createDistance, cd, hightOffset, editMode);
    METHODS(Attack);
    PATHS("w/preview_box");
}
CLASS(GunBoxBattery, GunBox) { FIELDS(maxUseTimes, size); }
CLASS(BoxPlaced, Behaviour) {}
