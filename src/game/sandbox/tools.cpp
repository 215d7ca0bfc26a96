/*
 * Lets the builder place things on a sandbox map, choose among their variants and pick out what
 * has settings. The changeable tools share one path: the special button moves an index to the next
 * variant, and RefreshSpriteAndIcon then shows that choice in the preview and on the button.
 * Placable decides whether a spot will do, and a full map refuses everything but the start point.
 * The staff places nothing: it offers its hero, through the focus, the thing that it touches.
 */
#include "game/sandbox/tools.h"

#include <algorithm>

#include "game/characters/controller.h"
#include "game/characters/skin_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"
#include "game/sandbox/linkers.h"
#include "game/sandbox/placed_object.h"
#include "game/sandbox/sandbox_map_manager.h"
#include "game/sandbox/sandbox_room.h"
#include "game/weapons/hand.h"

static bool MapIsFull() {
    // Where there is no sandbox manager there is no limit, and the map counts as having room.
    const Ref<MapManagerSandbox> manager = MapManagerSandbox::Instance();
    return manager && manager->IsFull();
}

void GunBoxChangable::WeaponSpecial(bool isDown) {
    // The release is reported too; without this check one press and its release would skip a
    // variant.
    if (!isDown) return;
    NextVariant();
    RefreshSpriteAndIcon();
    PlaySound(Sound::Named("tool_turns"));
}

void GunBoxChangable::StartUseWeapon() {
    GunBox::StartUseWeapon();
    RefreshSpriteAndIcon();
}

// What may be built over would otherwise pile up on itself for as long as the button is held.
bool GunBoxChangable::Placable(Vec2 position) {
    const Ref<SandboxObject> kind = bullet()->Get<SandboxObject>();
    // A template without a SandboxObject has no id to look for, so only the base's rule and the
    // map's limit count for it.
    return GunBox::Placable(position) && !MapIsFull() && !(kind && SandboxObject::StandsAt(kind->id, position - hightOffset));
}

// --- Sets of things ---

// Places one of its shots' templates.
class GunBoxMultiObject : public GunBoxChangable {
public:
    int objIndex = 0;
    std::string boxSpriteName = "w2";  // the child that is a template's picture; empty: the template itself

    Template bullet() override { return bulletsInfo.at(objIndex).bulletProto; }
    void RefreshSpriteAndIcon() override;

private:
    // Goes round: with three templates 0, 1, 2 and then 0 again. The list must hold at least one,
    // as the remainder by zero is undefined.
    void NextVariant() override { objIndex = (objIndex + 1) % int(bulletsInfo.size()); }
};

void GunBoxMultiObject::RefreshSpriteAndIcon() {
    const auto picture = [&](const Ref<Object>& of) {
        return (boxSpriteName.empty() ? of : of->Find(boxSpriteName))->Get<SpriteRenderer>();
    };
    const Ref<SpriteRenderer> model = picture(bullet()), preview = picture(boxPreview);
    preview->sprite = model->sprite;
    // The preview keeps its own alpha, so it stays as see-through as it was, whatever the
    // template's colour.
    preview->colour = model->colour.Alpha(preview->colour.a);
    // With an empty name the picture is the whole template, and copying its position would move
    // the preview itself out of its place.
    if (!boxSpriteName.empty()) {
        preview->object()->SetLocalPosition(model->object()->LocalPosition());
        preview->object()->SetLocalAngle(model->object()->LocalAngle());
    }
    ChangeSprite(model->sprite);
    FlushIcon();
}

// --- Figures ---

// Places the figure of one of the heroes, facing as its holder does.
class GunBoxCharactor : public GunBoxChangable {
public:
    int charactorIndex = 0;
    Ref<SpriteRenderer> previewCharactor;

    void WhenCreated() override;
    void OnBoxPlayced(Ref<Object> box) override;
    void RefreshSpriteAndIcon() override;

private:
    void NextVariant() override { charactorIndex = (charactorIndex + 1) % int(emHero::Count); }
};

void GunBoxCharactor::WhenCreated() {
    GunBoxChangable::WhenCreated();
    // The preview is only a still picture, so its animation doesn't run.
    boxPreview->Get<Animator>()->speed = 0;
    previewCharactor = boxPreview->Find("img/body")->Get<SpriteRenderer>();
}

void GunBoxCharactor::RefreshSpriteAndIcon() {
    const Ref<Animator> still = boxPreview->Get<Animator>();
    WearSkin(still, charactorIndex, 0);
    still->Play("idle");
    ChangeSprite(previewCharactor->sprite);
    FlushIcon();
}

void GunBoxCharactor::OnBoxPlayced(Ref<Object> box) {
    GunBox::OnBoxPlayced(box);
    // A box with a list of sprites takes the one at the hero's number, so the list must follow the
    // order of the heroes. Any other box takes the picture that the preview shows.
    if (const Ref<SerializeLinkerSprites> choice = box->Get<SerializeLinkerSprites>())
        choice->rendererProvider->sprite = choice->sprites.at(charactorIndex);
    else
        box->GetInChildren<SpriteRenderer>()->sprite = previewCharactor->sprite;
    // Facing the other way is a mirror image: a width of -1 with the height unchanged.
    box->SetLocalScale({controller->facing() == 1 ? 1.f : -1.f, 1});
}

// --- Colours ---

static const std::vector<StoredColour>& RecentColors() { return SandboxConfigData::data().recentColors; }

Colour GunBoxColor::color() const {
    // Index 1 means entry 0. An index that the list doesn't reach gives white: with four recent
    // colours, 5 does.
    return colorIndex < 1 || colorIndex > int(RecentColors().size()) ? Colour::white : Colour(RecentColors()[colorIndex - 1]);
}

void GunBoxColor::NextVariant() {
    // Runs backwards, from white to the newest colour and on to the oldest. With three colours the
    // order is 0, 3, 2, 1, 0; with none it stays at 0.
    if (--colorIndex < 0) colorIndex = int(RecentColors().size());
}

void GunBoxColor::SetColor(Colour wanted) {
    // The listed colours were rounded when they were stored, so an exact comparison could miss
    // one. The third entry gives index 3, as 0 is kept for white.
    const auto found = std::ranges::find_if(RecentColors(), [&](Colour known) { return SameColour(known, wanted); });
    colorIndex = int(found - RecentColors().begin()) + (found != RecentColors().end());
    RefreshSpriteAndIcon();
}

void GunBoxColor::OnBoxPlayced(Ref<Object> box) {
    GunBox::OnBoxPlayced(box);
    box->Find("w2")->Get<SpriteRenderer>()->colour = color();
}

void GunBoxColor::RefreshSpriteAndIcon() {
    PictureRenderer()->colour = color();
    TintPreview(color().Alpha(isUsing ? .5f : 1));
    FlushIcon();
}

void GunBoxColor::FlushIcon() {
    GunBox::FlushIcon();
    // Comes after the base's own refresh, so that the icon with the colour is the one that
    // remains.
    if (const Ref<UICanvas> canvas = Button()) canvas->ChangeWeaponIcon(Picture(), consume, color());
}

// --- Rooms and the start ---

// Places a room, where a new one would touch neither another nor the map's edge.
class GunBoxRoom : public GunBox {
public:
    bool Placable(Vec2 position) override {
        const auto in_the_way = [](const Ref<Collider>& other) { return other->Get<SBRoomX>() || other->object()->layer == layer_edge; };
        // Tests a box of a whole room's size around the position. The base's rule isn't asked
        // here, only the map's limit and what the box meets.
        return !MapIsFull() && std::ranges::none_of(Physics::OverlapBoxList(position, SBRoomInfo().size, 0, masks()), in_the_way);
    }
};

// Moves the place where the map begins.
class GunBoxStartPoint : public GunBox {
public:
    // Neither a full map nor anything that stands there keeps the start from being moved.
    bool Placable(Vec2) override { return true; }
    void OnBoxPlayced(Ref<Object> box) override {
        GunBox::OnBoxPlayced(box);
        if (const Ref<MapManagerSandbox> manager = MapManagerSandbox::Instance()) manager->RefreshStartPoint(box);
    }
};

// --- The staff ---

void GunMagicStaff::TriggerEnter(Ref<Collider> other) {
    // Without a controller nobody holds the staff, and it behaves like any other weapon.
    if (!controller) return RGWeapon::TriggerEnter(other);
    if (!Hero() || !other->Get<ISBSettable>()) return;
    currCollision = other;
    NameThing();
}

// Reads the name anew at each call, so calling this after a change of name brings the focus up to
// date.
void GunMagicStaff::NameThing() {
    if (const Ref<ISBSettable> thing = PartOf<ISBSettable>(currCollision); thing && Hero())
        Focus::Take(Hero(), currCollision->object(), ScriptLocalization::Get("sb/edit") + " " + thing->GetItemName(), 2);
}

void GunMagicStaff::TriggerExit(Ref<Collider> other) {
    if (!controller) return RGWeapon::TriggerExit(other);
    // Gives up only the thing that was left; currCollision stays, as it may already be another
    // one.
    if (Hero() && other->Get<ISBSettable>()) Focus::Leave(Hero(), other->object());
}

void GunMagicStaff::StopWeapon() {
    RGWeapon::StopWeapon();
    // The staff can be put away while it still touches something, so the focus is given up here as
    // well.
    if (Hero() && currCollision) Focus::Leave(Hero(), currCollision->object());
}

void GunMagicStaff::SetAttack(bool isAttack, bool) {
    if (!isAttack || !controller) return;
    // The word goes in twice: as the term to look up, and as the text to say if there is no such
    // term.
    Focus::Say(controller->object(), ScriptLocalization::Get(word, word));
    PlayAttackSound();
}

CLASS(GunBoxChangable, GunBox) {}
CLASS(GunBoxMultiObject, GunBoxChangable) { FIELDS(objIndex, boxSpriteName); }
CLASS(GunBoxCharactor, GunBoxChangable) {
    FIELDS(charactorIndex);
    PATHS("w/preview_box/img/body");
}
CLASS(GunBoxColor, GunBoxChangable) { FIELDS(colorIndex); }
CLASS(GunBoxRoom, GunBox) {}
CLASS(GunBoxStartPoint, GunBox) {}
CLASS(GunMagicStaff, RGWeapon) { FIELDS(word); }
