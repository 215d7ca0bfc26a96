/*
 * Shows the second list's titles as a pile of pages and rewards a look at a store. ShowWindow
 * clones the window and notes which title comes first, then WhenStarted has Refresh build one page
 * for each title, the last child being the front. Drags, keys and clicks on pages behind lead to
 * PageDown, which passes the one shared video player from the old front page to the new. A click
 * on the front page opens the store, and a second later the title is marked as seen and, if still
 * unpaid, rewarded.
 */
#include "game/sdk/promotion/promotion_pages.h"

#include "engine/app/addresses.h"
#include "game/account/server_addresses.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/run/music_manager.h"
#include "game/sdk/analytics.h"

CLASS(UIPromotionPage, Button) { PATHS("back_image", "front_image", "video_mask/video_img"); }
CLASS(UIImageFlipper, Behaviour) {}
CLASS(UITolvaPromotion2, RGUIWindow) {
    METHODS(OnClickClose);
    PATHS("mask", "panel/content", "controller");
}

static constexpr float turn_drag = 60;    // canvas pixels that a finger must move
static constexpr float turn_time = .25f;  // seconds for each half of a turn

// The start is taken now, so a glide begun midway through another goes on from where the piece is.
// Unscaled time keeps it moving while the game is paused.
static Tween Glide(const Ref<Object>& piece, Vec2 to, float seconds) {
    const Ref<Place> place = piece->Get<Place>();
    return TweenValue(0, 1, seconds, [place, to, from = place->at](float share) { place->SetAt(Lerp(from, to, share)); })
        .SetUnscaled()
        .SetTarget(piece);
}

// What a finger can touch keeps its colour.
static void Shade(const Ref<Object>& page, Colour colour) {
    for (const Ref<Image>& image : page->GetAllInChildren<Image>(true))
        if (!image->touchable) image->colour = colour;
}

static std::vector<PromotionGameInfo> Titles() {
    return PromotionInfo2::info() ? PromotionInfo2::info()->gameInfos : std::vector<PromotionGameInfo>();
}

// --- A page ---

void UIPromotionPage::Setup(const PromotionGameInfo& title) {
    info = title;
    ChangeImage();
    hasVideos = !info.videoUrl.empty();
}

void UIPromotionPage::ChangeImage() {
    for (const auto& [child, file] : {std::pair{"front_image", info.frontImgPath()}, {"back_image", info.backImgPath()}}) {
        const Ref<Image> image = Find(child)->Get<Image>();
        image->sprite = PictureFromFile(file);
        image->SetEnabled(bool(image->sprite));
    }
}

void UIPromotionPage::OnShow() {
    Select();
    if (!hasVideos) return;
    videoImage()->object()->SetActive(false);
    // The pages share one player, so a page listens only while it is in front. OnHide must take
    // the handler off, or the old page would also show the next one's video.
    videoPlayer->on_prepared.Add(this, &UIPromotionPage::OnVideoStart);
    PlayVideos();
}

void UIPromotionPage::OnHide() {
    if (!hasVideos) return;
    videoPlayer->on_prepared.Remove(this, &UIPromotionPage::OnVideoStart);
    videoImage()->object()->SetActive(false);
    videoPlayer->Stop();
}

void UIPromotionPage::PlayVideos() {
    if (!hasVideos || IPManager::Reachability() != IPManager::local_network) return;
    videoPlayer->volume = PlayerSaveData::open_bgm ? 1 : 0;
    videoPlayer->SetAddress(info.videoUrl);
    videoPlayer->Play();
}

void UIPromotionPage::OnVideoStart() {
    videoImage()->texture = videoPlayer->texture;
    videoImage()->object()->SetActive(true);
}

void UIPromotionPage::JumpToUrl() { OpenAddress(info.downloadUrl); }

void UIPromotionPage::Drag(Vec2 to) {
    if (!dragged_from) dragged_from = to;
    GetInParents<UIImageFlipper>()->deltaDrag = to - *dragged_from;
}

void UIPromotionPage::Release(bool inside) {
    const Ref<UIImageFlipper> pile = GetInParents<UIImageFlipper>();
    // Read before EndDrag clears it. Less than 15 pixels counts as a tap: 10 pixels click, 40
    // neither click nor turn, and 70 straight up or down turn the pile.
    const bool tapped = pile->deltaDrag.Length() < turn_drag / 4;
    pile->EndDrag();
    Button::Release(inside && tapped);
}

bool UIPromotionPage::Move(Vec2 direction) {
    if (direction.y == 0) return Button::Move(direction);
    GetInParents<UIImageFlipper>()->PageDown(direction.y > 0);
    return true;
}

// --- The pile ---

Vec2 UIImageFlipper::GetImagePosition(int slot) const {
    // Slots are spread evenly about the middle. With three pages and a step of (40, -40), slot 0
    // lies at (-40, 40), slot 1 in the middle and slot 2, the front, at (40, -40), each plus
    // offsetPosition.
    return offsetPosition + deltaPosition * (float(slot) - float(object()->ChildCount() - 1) / 2);
}

void UIImageFlipper::ResetPositionAndColor() {
    for (int slot = 0; const Ref<Object> page = object()->Child(slot); ++slot) {
        page->Get<Place>()->SetAt(GetImagePosition(slot));
        Shade(page, GetImageColor(page == Front()->object()));
    }
}

void UIImageFlipper::EndDrag() {
    const float way = std::exchange(deltaDrag, {}).y;
    if (std::abs(way) > turn_drag) PageDown(way > 0);
}

void UIImageFlipper::PageDown(bool isUp) {
    // fliping stays set for both halves of a turn, half a second in all, so another turn can't
    // start on pages still in motion.
    if (fliping || object()->ChildCount() < 2) return;
    fliping = true;
    RGMusicManager::Inst()->PlayEffect(Sound::Named("page_turn"));
    Glide(Front()->object(), isUp ? Vec2{-175, 175} : Vec2{125, -175}, turn_time).OnComplete([this] { Settle(); });
}

void UIImageFlipper::Settle() {
    // Kept first, since Front() gives another page once this one has moved to the back. With A, B,
    // C and C in front, the new order is C, A, B, and B comes forward.
    const Ref<UIPromotionPage> old = Front();
    old->OnHide();
    old->object()->SetAsFirstSibling();
    for (int slot = 0; const Ref<Object> page = object()->Child(slot); ++slot) {
        Glide(page, GetImagePosition(slot), turn_time);
        // The first colour goes by the old front and the second by the new one, so just two pages
        // change shade.
        TweenColour(GetImageColor(page == old->object()), GetImageColor(page == Front()->object()), turn_time,
                    [page](Colour c) { Shade(page, c); })
            .SetUnscaled()
            .SetTarget(page);
    }
    TweenTimer(turn_time).SetUnscaled().SetTarget(object()).OnComplete([this] {
        fliping = false;
        Front()->OnShow();
    });
}

// --- The window ---

Ref<UITolvaPromotion2> UITolvaPromotion2::ShowWindow(Ref<Object> parent, const std::string& gameId) {
    const Ref<UITolvaPromotion2> window = Clone(ResourcesUtil::Load("window_promotion_2"), parent)->Get<UITolvaPromotion2>();
    const std::vector<PromotionGameInfo> titles = Titles();
    // An id that isn't in the list leaves pageOffset at 0, the first title. Refresh reads it, so
    // it has to be set before WhenStarted runs.
    for (int i = 0; i < int(titles.size()); ++i)
        if (titles[i].gameId == gameId) window->pageOffset = i;
    TAUtil::Track("promotion_show", "game_id", gameId.empty() && !titles.empty() ? titles[0].gameId : gameId);
    return window;
}

void UITolvaPromotion2::WhenCreated() {
    flipper = Find("panel/content")->Get<UIImageFlipper>();
    FirebaseUtil::LogEvent("PromoteWinowShow");
    ShowAnim();
}

void UITolvaPromotion2::WhenStarted() {
    if (Scene::Name() == "Scene_Splash") return;
    Open();
    Refresh();
    if (onShown) onShown();
}

Tween UITolvaPromotion2::Slide(bool in) {
    const Ref<Image> mask = Find("mask")->Get<Image>();
    // Closing may begin while the opening slide still runs. Without this, two tweens would pull
    // the same pieces in opposite directions.
    KillTweens(mask->object());
    KillTweens(Find("panel"));
    TweenColour(mask->colour, {0, 0, 0, in ? .275f : 0}, .5f, [mask](Colour c) { mask->colour = c; })
        .SetUnscaled()
        .SetTarget(mask->object());
    return Glide(Find("panel"), {0, in ? 0.f : 1280.f}, .5f);
}

void UITolvaPromotion2::ShowAnim() {
    Find("panel")->Get<Place>()->SetAt({0, 1280});
    Slide(true);
}

void UITolvaPromotion2::CloseAnim() {
    // Whoever closes the window on the way back from the store still gets the reward.
    Slide(false).OnComplete([this] {
        // GettingReward runs on this object and waits one real second. The slide's half second and
        // this delay of 1 outlast it, whereas destroying the window now would lose the reward.
        if (rewards_due)
            Destroy(object(), 1);
        else
            DestroySelf();
    });
}

void UITolvaPromotion2::Refresh() {
    const std::vector<PromotionGameInfo> titles = Titles();
    const int count = int(titles.size());
    const Ref<Object> pile = flipper->object();
    while (pile->ChildCount() < count) Clone(pile->Child(0), pile);
    while (pile->ChildCount() > count) DestroyNow(pile->Child(pile->ChildCount() - 1));
    // Front() needs at least one child, so an empty pile must stop here.
    if (count == 0) return;
    flipper->offsetPosition = PromotionInfo2::info()->offsetPosition, flipper->deltaPosition = PromotionInfo2::info()->deltaPosition;
    flipper->ResetPositionAndColor();
    for (int i = 0; i < count; ++i) {
        // i counts from the front, and the titles wrap round. With three titles and a pageOffset
        // of 1, the front child 2 gets title 1, child 1 gets title 2 and child 0 gets title 0.
        const Ref<UIPromotionPage> page = pile->Child(count - 1 - i)->Get<UIPromotionPage>();
        const int index = (i + pageOffset) % count;
        page->videoPlayer = Find("controller")->Get<VideoPlayer>();
        page->Setup(titles[index]);
        page->on_click.Add([this, index, page] { OnClickDownload(index, page); });
    }
    flipper->Front()->OnShow();
}

void UITolvaPromotion2::OnClickDownload(int index, Ref<UIPromotionPage> page) {
    const std::vector<PromotionGameInfo> titles = Titles();
    // index is the title's place in the list and not a slot, so it stays right as the pile turns.
    // It is checked again because the list is read afresh at each click.
    if (index >= int(titles.size()) || isClosing) return;
    if (page != flipper->Front()) return flipper->PageDown(true);
    OpenAddress(titles[index].downloadUrl);
    TAUtil::Track("promotion_download", "game_id", titles[index].gameId);
    FirebaseUtil::LogEvent("PromotionClickDownload", "game_id", titles[index].gameId);
    StartRoutine(GettingReward(titles[index]));
}

// The title is taken by value because the caller's list is gone before the wait ends.
Routine UITolvaPromotion2::GettingReward(PromotionGameInfo title) {
    ++rewards_due;
    co_await RealSeconds{1};
    --rewards_due;
    title.MarkSeen();
    GetReward(title);
}

void UITolvaPromotion2::GetReward(const PromotionGameInfo& title) {
    // Tested after the wait, so of two quick clicks only the first pays. The flag also stays when
    // a higher adVersion brings the title back, so it isn't paid twice.
    if (title.rewarded() || !onReward) return;
    onReward();
    title.SetRewarded(true);
    PlayerSaveData::Save();
    FirebaseUtil::LogEvent("PromotionGetReward");
}

void UITolvaPromotion2::OnClickClose() {
    if (std::exchange(isClosing, true)) return;
    Close();
    if (onHidden) onHidden();
    CloseAnim();
    TAUtil::Track("promotion_close");
}
