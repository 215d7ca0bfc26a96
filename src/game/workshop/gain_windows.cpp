/*
 * Shows the player what he has got, in windows cloned from templates under the object "Canvas". A
 * static function finds the canvas, clones the window and fills it; the filling ends in Show,
 * which opens the window and plays its sound. Keys and taps meet in BtnClick, which closes it. The
 * window for several things clones a cell for each from a pattern, lays out all cells anew after
 * each one, and opens only if it has a cell. The gift window at the end hands out materials
 * through Gifts, which shows them in windows of their own.
 */
#include "game/workshop/gain_windows.h"

#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/hud/input_manager.h"
#include "game/objects/item_pickable.h"
#include "game/run/music_manager.h"
#include "game/workshop/gifts.h"

CLASS(GainWindow, RGUIWindow) {
    FIELDS(audio_clip);
    METHODS(BtnClick);
}
CLASS(UIWinodwShowObject, GainWindow) {
    METHODS(TextFadeIn, TextFadeOut);
    PATHS("Text", "img_icon/flag");
}
CLASS(UIWinodwShowObjects, GainWindow) {
    PATHS("rewardInfo_root/item_root", "rewardInfo_root/hero_root", "rewardInfo_root/pet_root",
          "item_root/item_icon_proto/item/img_icon/flag_icon", "item_root/item_icon_proto/item/Text",
          "item_root/item_icon_proto/blueprint/img_icon/flag_icon", "item_root/item_icon_proto/blueprint/Text");
}
CLASS(UIWindowReward, RGUIWindow) { METHODS(OnClickConfirm); }

static bool AtTheSplash() { return Scene::Name() == "Scene_Splash"; }

// --- What they share ---

void GainWindow::WhenCreated() {
    RGUIWindow::WhenCreated();
    sounds = curtain = false;
    once = true;
}

void GainWindow::Show() {
    // Filling a window that is already open changes its contents, but neither opens it again nor
    // repeats the sound.
    if (awake) return;
    pauses = LiesOverGame();
    Open();
    if (!AtTheSplash()) RGMusicManager::Inst()->PlayEffect(audio_clip);
}

void GainWindow::EveryFrame() {
    // RGUIWindow::EveryFrame isn't called, so the keys handled here are just those listed below.
    // BtnClick is virtual: a key takes the same way as a tap, through the override that also runs
    // clickCallback.
    if (!Hears()) return;
    if (InputManager::IsPassCancelKey() || Input::ButtonDown("BtnR") || Input::ButtonDown("BtnA") || Input::KeyDown("escape") ||
        InputManager::IsPassSubmitKey())
        BtnClick();
}

void GainWindow::BtnClick() {
    // If Close refuses, there is no click sound either.
    if (!Close()) return;
    if (!AtTheSplash()) RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button);
}

// --- One thing ---

static Ref<UIWinodwShowObject> OnTheCanvas(const char* name) {
    const Ref<Object> canvas = FindObject("Canvas");
    // The template is loaded only if there is a canvas to hang it on. If either is missing, the
    // error is logged and the callers get null, which they must test.
    const Template window = canvas ? ResourcesUtil::Load(name) : Template();
    if (!window) return LogError(std::string("There is no place for ") + name), nullptr;
    return Clone(window, canvas)->Get<UIWinodwShowObject>();
}
void UIWinodwShowObject::ShowUIWinowObject(Sprite icon, const std::string& name) {
    if (const Ref<UIWinodwShowObject> window = OnTheCanvas("window_show_object")) window->SetUpWindow(icon, name);
}
// Of the three numbers only z counts: it becomes the angle of the flag. Gifts::Give passes a
// seed's angle here.
void UIWinodwShowObject::ShowUIWinowObjectWithFlag(Sprite icon, Sprite flag, float, float, float z, const std::string& name) {
    if (const Ref<UIWinodwShowObject> window = OnTheCanvas("window_show_object")) window->SetUpWindowWithFlag(icon, flag, z, name);
}
// Another template but the same class, so window_show_blueprint needs the same "Text" and
// "img_icon" with the flag inside.
void UIWinodwShowObject::ShowUIWinowObjectBlueprint(Sprite icon, Sprite flag, const std::string& name) {
    if (const Ref<UIWinodwShowObject> window = OnTheCanvas("window_show_blueprint")) window->SetUpWindowWithFlag(icon, flag, 0, name);
}

void UIWinodwShowObject::WhenCreated() {
    GainWindow::WhenCreated();
    text_name = Find("Text")->Get<Text>();
    img_icon = Find("img_icon")->Get<Image>();
    // The flag is taken as the first child of img_icon, not by its name. Another child put before
    // it in the template would be used instead.
    img_flag = img_icon->object()->Child(0)->Get<Image>();
}

void UIWinodwShowObject::SetUpWindow(Sprite icon, const std::string& name) {
    img_icon->sprite = icon;
    text_name->SetText(name);
    // A plain thing has no flag, so the template's is hidden. SetUpWindowWithFlag turns it on
    // again.
    img_flag->object()->SetActive(false);
    Show();
}
void UIWinodwShowObject::SetUpWindowWithFlag(Sprite icon, Sprite flag, float angle, const std::string& name) {
    img_icon->sprite = icon;
    img_flag->sprite = flag;
    img_flag->object()->SetAngle(angle);
    img_flag->object()->SetActive(true);
    text_name->SetText(name);
    Show();
}

static Tween Fade(const Ref<Text>& text, float from, float to, float seconds) {
    return TweenValue(from, to, seconds, [text](float alpha) { text->SetAlpha(alpha); }).SetTarget(text->object());
}
// Unscaled, so that the text still appears while the game's time stands still.
void UIWinodwShowObject::TextFadeIn(float seconds) { Fade(text_name, 0, 1, seconds).SetUnscaled(); }
void UIWinodwShowObject::TextFadeOut(float seconds) { Fade(text_name, 1, 0, seconds); }

// --- Several ---

Ref<UIWinodwShowObjects> UIWinodwShowObjects::ShowUIWinowObject(const std::vector<PickableInfo>& infos) {
    // The kind None ends a list, see SetUpWindow. If it stands first, nothing behind it would be
    // shown, so no window is made at all.
    if (infos.empty() || infos.front().itemType == emItemType::None) return {};
    const Ref<Object> canvas = FindObject("Canvas");
    const Template prefab = canvas ? ResourcesUtil::Load("window_show_objects") : Template();
    if (!prefab) return LogError("There is no place for window_show_objects"), nullptr;
    const Ref<UIWinodwShowObjects> window = Clone(prefab, canvas)->Get<UIWinodwShowObjects>();
    window->SetUpWindow(infos);
    // SetUpWindow destroys a window that got no cell and doesn't reach Show. Then awake is still
    // false and the caller gets null instead of a dying window.
    return window->awake ? window : nullptr;
}

void UIWinodwShowObjects::WhenCreated() {
    GainWindow::WhenCreated();
    item_icon_root_tf = Find("rewardInfo_root/item_root");
    item_icon_proto = Find("item_root/item_icon_proto");
    item_icon_proto->SetActive(false);
    // Measured before Arrange changes the height. Arrange runs after every new cell and starts
    // from this value, so the window doesn't grow a little more each time.
    low = Get<Place>()->size.y;
}

// Heroes come first, then pets, then items. Arrange numbers the cells through all three roots, so
// they share one grid in this order.
std::vector<Ref<Object>> UIWinodwShowObjects::Cells() const {
    std::vector<Ref<Object>> cells;
    for (const char* root : {"rewardInfo_root/hero_root", "rewardInfo_root/pet_root", "rewardInfo_root/item_root"})
        for (int i = 0; i < Find(root)->ChildCount(); ++i) cells.push_back(Find(root)->Child(i));
    return cells;
}

// The window has room for two rows. From the third on all become smaller.
void UIWinodwShowObjects::Arrange() {
    constexpr Vec2 step{160, 230};
    const std::vector<Ref<Object>> cells = Cells();
    const int count = int(cells.size());
    int rows = 0;
    float scale = 1;
    // Adds rows until all cells have a place. A row holds 6 at full size; three rows get the scale
    // 2/3 and hold 9 each, 27 in all. The .01 keeps a quotient just below 9 from being cut to 8.
    // With no cell rows would stay 0 and the division below would fail, but Cell calls this only
    // after it has added one.
    for (int places = 0; places < count; places = rows * int(6 / scale + .01f)) scale = std::min(1.f, 2 / float(++rows));
    const int columns = (count + rows - 1) / rows;
    for (int i = 0; i < count; ++i) {
        // The last row may be shorter and is centred by its own length. Seven cells make 2 rows of
        // 4 columns: the first row lies at x -240, -80, 80 and 240, the second at -160, 0 and 160,
        // and the rows at y 115 and -115.
        const int row = i / columns, in_row = std::min(columns, count - row * columns);
        cells[std::size_t(i)]->Get<Place>()->SetAt(step *
                                                   Vec2{float(i % columns) - float(in_row - 1) / 2, float(rows - 1) / 2 - float(row)});
    }
    // The scale shrinks the steps along with the cells. Three rows of 230 at 2/3 take 460, as much
    // as two full rows, so one extra step of height is enough for any number of rows.
    Find("rewardInfo_root")->SetLocalScale(scale);
    const Ref<Place> window = Get<Place>();
    window->SetSize({window->size.x, low + (rows > 1 ? step.y : 0)});
}

// The list may be empty if AddItem has already put cells in, as Gifts::Give does for heroes and
// pets. That is why the test below counts cells and not infos.
void UIWinodwShowObjects::SetUpWindow(const std::vector<PickableInfo>& infos, std::function<void()> callback) {
    for (const PickableInfo& info : infos) {
        if (info.itemType == emItemType::None) break;
        // One thing that can't be shown is logged and left out; the others still get their cells.
        try {
            Add(info);
        } catch (const std::exception& error) { LogError(info.name + " can't be shown: " + error.what()); }
    }
    // An empty window would only be in the way, and whoever waits for it would wait for ever.
    if (Cells().empty()) {
        Destroy(object());
        if (callback) callback();
        return;
    }
    // Kept until BtnClick. Without a cell it has been called at once above, so it isn't lost in
    // either case.
    clickCallback = std::move(callback);
    Show();
}

void UIWinodwShowObjects::Add(const PickableInfo& info) {
    const Template item = ResourcesUtil::Load(info.name);
    const Ref<ItemPickable> pickable = PartOf<ItemPickable>(item);
    if (!pickable) throw std::runtime_error("there is no such item");
    // Throws if the picture is missing. Both pictures are fetched before a cell is cloned, so a
    // failure leaves no half-filled cell behind.
    const auto picture = [&](int child) {
        const Ref<Object> part = item->Child(child);
        const Ref<SpriteRenderer> renderer = PartOf<SpriteRenderer>(part);
        if (!renderer) throw std::runtime_error("its picture " + std::to_string(child) + " is missing");
        return renderer->sprite;
    };
    const Sprite icon = picture(0);
    const std::string title = pickable->NameOfOne() + (info.count > 1 ? " × " + std::to_string(info.count) : "");
    // Skills are known by their names, not by their kind, and need a second child for the small
    // picture. A skill's material therefore passes the first two branches below and is shown on
    // the blueprint's face.
    const bool of_skill = item->ChildCount() > 1 && (info.name.starts_with("blueprint_skill") || info.name.starts_with("material_skill"));
    if (info.itemType == emItemType::Seed)
        AddSeedItem(icon, picture(1), item->Child(1)->Angle(), title);
    else if (info.itemType == emItemType::TokenTicket || (info.itemType == emItemType::Material && !of_skill))
        AddItem(icon, title, "");
    else if (of_skill)
        AddSkill_Material_Or_Bluemap(icon, picture(1), title, item);
    else if (info.itemType == emItemType::BluePrint)
        AddBlueprint(icon, picture(1), title);
}

// Answers the small flag picture, not the cell, so that the callers can turn or scale it.
Ref<Object> UIWinodwShowObjects::Cell(const char* face, Sprite icon, Sprite flag, const std::string& title, const Ref<Object>& root) {
    const Ref<Object> cell = Clone(item_icon_proto, root);
    cell->SetActive(true);
    cell->SetLocalScale(1);
    // One of the two must be a std::string: comparing two char pointers would compare addresses,
    // not letters.
    for (const char* side : {"item", "blueprint"}) cell->Find(side)->SetActive(side == std::string(face));
    const Ref<Object> shown = cell->Find(face), small = shown->Find("img_icon/flag_icon");
    shown->Find("img_icon")->Get<Image>()->sprite = icon;
    shown->Find("Text")->Get<Text>()->SetText(title);
    small->SetActive(bool(flag));
    small->Get<Image>()->sprite = flag;
    Arrange();
    return small;
}
void UIWinodwShowObjects::AddSeedItem(Sprite icon, Sprite flag, float angle, const std::string& title) {
    Cell("item", icon, flag, title, item_icon_root_tf)->SetAngle(angle);
}
void UIWinodwShowObjects::AddBlueprint(Sprite icon, Sprite flag, const std::string& title) {
    Cell("blueprint", icon, flag, title, item_icon_root_tf);
}
void UIWinodwShowObjects::AddSkill_Material_Or_Bluemap(Sprite icon, Sprite flag, const std::string& title, const Ref<Object>& pickable) {
    // The small picture copies its scale and material from the item's second child. Add has made
    // sure that there is one.
    const Ref<Object> small = Cell("blueprint", icon, flag, title, item_icon_root_tf), as = pickable->Child(1);
    small->SetLocalScale(as->LocalScale());
    small->Get<Image>()->material = as->Get<SpriteRenderer>()->material;
}
void UIWinodwShowObjects::AddItem(Sprite icon, const std::string& title, const std::string& parent) {
    // A parent must be one of the roots that Cells goes through, otherwise Arrange would not place
    // the new cell.
    Cell("item", icon, {}, title, parent.empty() ? item_icon_root_tf : Find("rewardInfo_root/" + parent));
}

void UIWinodwShowObjects::BtnClick() {
    GainWindow::BtnClick();
    // The callback is taken out before it is called, so a second click finds nothing to call.
    if (const std::function<void()> call = std::exchange(clickCallback, {})) call();
}

// --- The gift ---

void UIWindowReward::OnClickConfirm() {
    // A second confirmation ends here and gives nothing.
    if (!CloseQuietly()) return;
    if (PlayerSaveData::has_oppo_reward()) {
        Gifts::Give({emItemType::Material, ItemData::TryTicketName, 3});
        Gifts::Give({emItemType::Material, ItemData::GemName, 500});
        // Cleared after the gifts, so that this window gives nothing when it is opened another
        // time.
        PlayerSaveData::SetHasOppoReward(false);
    }
    Destroy(object());
}
