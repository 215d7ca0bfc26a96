// The hall's gallery, and the window with its pictures.
#include "game/characters/controller.h"
#include "game/data/asset_bundle_loader.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"
#include "game/objects/item.h"
#include "game/objects/talk.h"
#include "game/run/game_util.h"
#include "game/windows/window.h"

class ItemGallery : public RGItem {
public:
    std::string assetBundle;  // holds the window; empty if that is always loaded
    std::string uiPrefab;

    void TriggerEnter(Ref<Collider> other) override {
        // Only the player's own hero wakes the item, so others walking by leave it as it is.
        if (Triggerable(Focus::HeroOf(other))) RGItem::TriggerEnter(other);
    }

protected:
    bool Triggerable(Ref<RGController> controller) override { return controller == Focus::OwnHero(); }
    void OnItemTriggerSuccess(Ref<RGController> controller) override;

private:
    Routine ShowingUi();
};

void ItemGallery::OnItemTriggerSuccess(Ref<RGController> controller) {
    // Refused before the base class runs: no window and no chime, just the words over the gallery.
    if (GameUtil::MultiGameInHeroRoom()) return Talk::Say(object(), "I_single_game", label_height);
    RGItem::OnItemTriggerSuccess(controller);
    StartRoutine(ShowingUi());
    Talk::Chime();
}

Routine ItemGallery::ShowingUi() {
    // The window's template may lie in this bundle, so the routine waits for it before loading
    // uiPrefab.
    if (!assetBundle.empty()) co_await AssetBundleLoader::Inst()->LoadBundle(assetBundle);
    Clone(ResourcesUtil::Load(uiPrefab), UICanvas::Inst()->object())->name = uiPrefab;
}

// Two pages of drawings. A tap shows one in full, over its painter's name, which is that of its object.
class UIWindowDraw : public RGUIWindow {
public:
    Ref<Object> fullImgGroup;
    Ref<Image> fullImg;
    Ref<Text> auth;

    void WhenCreated() override;
    void OnClick_SwitchForword() { Turn(false); }
    void OnClick_SwitchBackword() { Turn(true); }
    void OnClick_Image(Ref<Object> source);
    void OnClick_ZoomOut();
    void OnClick_Close();
    void CloseBtnClick() override { OnClick_Close(); }

private:
    void Turn(bool first_page);
    Ref<Button> opened;  // keys and pads go on from there
};

void UIWindowDraw::WhenCreated() {
    RGUIWindow::WhenCreated();
    // Gives the pictures on both pages the same handler, each with its own object as the source. A
    // button that already has something in its on field is passed over.
    for (const char* page : {"panel1", "panel2"})
        for (const Ref<Button>& picture : Find(page)->GetAllInChildren<Button>())
            if (picture->on.empty()) picture->on_click.Add(this, [this, source = picture->object()] { OnClick_Image(source); });
    // The window opens itself, so whoever clones it has nothing more to call.
    Open();
}

void UIWindowDraw::Turn(bool first_page) { anim->SetBool("forword", first_page); }

void UIWindowDraw::OnClick_Image(Ref<Object> source) {
    constexpr float widest = 1060;
    fullImgGroup->SetActive(true);
    fullImgGroup->GetInChildren<ScrollView>()->SetPosition({0, 1});
    fullImg->sprite = source->Get<Image>()->sprite;
    // The native size has to be set first, as the limit is worked out from it. Both sides shrink
    // alike: 2120 by 1000 becomes 1060 by 500, and narrower pictures keep their size.
    fullImg->SetNativeSize();
    const Ref<Place> place = fullImg->Get<Place>();
    if (place->size.x > widest) place->SetSize(place->size * (widest / place->size.x));
    // A name that isn't one of emHero gives an empty result, and is then shown as it stands.
    const std::optional<emHero> painter = ValueOf<emHero>(source->name);  // heroes have a name in every language
    auth->SetText(painter ? NameUtil::GetSkinName(*painter, 0) : source->name);
    anim->SetBool("zoom", true);
    opened = source->Get<Button>();
    Find("close")->Get<Button>()->Select();
}

void UIWindowDraw::OnClick_ZoomOut() {
    anim->SetBool("zoom", false);
    fullImgGroup->SetActive(false);
    if (opened) opened->Select();
}

// Goes back one step at a time: with a picture in full it returns to the page, and the next call
// closes the window. Whether fullImgGroup is active decides which, so OnClick_Image and
// OnClick_ZoomOut must keep that in step with what is shown.
void UIWindowDraw::OnClick_Close() {
    if (!awake) return;
    if (fullImgGroup->ActiveSelf())
        OnClick_ZoomOut();
    else
        CloseQuietly();
    Talk::Chime();
}

CLASS(ItemGallery, RGItem) { FIELDS(uiPrefab, assetBundle); }
CLASS(UIWindowDraw, RGUIWindow) {
    FIELDS(fullImgGroup, fullImg, auth);
    METHODS(OnClick_SwitchForword, OnClick_SwitchBackword, OnClick_ZoomOut, OnClick_Close);
    PATHS("panel1", "panel2", "close");
}
