// Who speaks of the maker's other games: a visitor in the hero room, and a scene that shows the first window.
#include "game/characters/controller.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/remote/server_files.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/content/resources_util.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"
#include "game/objects/item.h"
#include "game/run/music_manager.h"
#include "game/sdk/promotion/promotion_pages.h"
#include "game/sdk/promotion/promotion_window.h"

// A figure from one of the other games. It opens that game's page, and pays for a look at its store.
class ItemPromoteMan : public RGItem {
public:
    static constexpr int reward = 500;  // gems
    Sprite gemsIcon;
    std::string gameId;
    bool movable = false;  // it wanders once the hero has bumped into it
    Ref<Object> tab;       // the mark of news
    // moved is set by the first bump against a controller and stays set, so one push is enough to
    // start the wandering. tabDissmissed keeps the mark from returning in TriggerExit.
    bool tabDissmissed = false, moved = false;

    void WhenStarted() override;
    void EveryFrame() override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ContactEnter(const Contact& contact) override { moved |= movable && contact.other->GetInParents<RGController>(); }
    void CheckVisible() { object()->SetActive(bool(PromotionInfo2::info())); }

private:
    bool Triggerable(Ref<RGController> controller) override { return controller == Focus::OwnHero(); }
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    Routine Scout();
    Routine Moving();
};

void ItemPromoteMan::WhenStarted() {
    RGItem::WhenStarted();
    tab = Find("tab");
    if (movable) {
        Get<Body>()->SetKind(Body::dynamic_body);
        StartRoutine(Scout());
    }
    CheckVisible();
    const std::vector<PromotionInfo>& titles = PromotionInfo::infos();
    // News means that some title is unrewarded, or that its adVersion is above the one stored when
    // it was last seen. With 2 stored and 3 in the list, a rewarded title counts as news again.
    const bool news = std::any_of(titles.begin(), titles.end(), [](const PromotionInfo& title) { return title.needShow(); });
    tab->SetActive(news);
    tabDissmissed = PromotionInfo::HasInfos() && !news;
}

void ItemPromoteMan::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero || hero != Focus::OwnHero()) return;
    hero->SetItemtf(object());
    if (!hero->IsLocalPlayer()) return;
    UICanvas::GetInstance()->ShowObjectInfo(Position() + Vec2{0, label_height}, GetItemName(), 0);
    tab->SetActive(false);
}

void ItemPromoteMan::TriggerExit(Ref<Collider> other) {
    RGItem::TriggerExit(other);
    // The mark was hidden while the hero stood near. It comes back unless the figure has been used
    // or had no news to tell at the start.
    tab->SetActive(!tabDissmissed);
}

void ItemPromoteMan::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    tabDissmissed = true;
    tab->SetActive(false);
    // The window calls this about a second after the click on download, when the figure may be
    // gone, so the icon is copied into the lambda instead of being read through this.
    const auto pay = [icon = gemsIcon] {
        RGSaveManager::Inst()->AddGem(reward);
        UICanvas::GetInstance()->ShowUIWinowObject(icon, std::to_string(reward));
    };
    const Ref<UITolvaPromotion2> window = UITolvaPromotion2::ShowWindow(UICanvas::GetInstance()->object(), gameId);
    window->pauses = true;
    window->Setup({}, {}, pay);
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect(10));
}

Routine ItemPromoteMan::Scout() {
    // The first check comes at once, the next ones every 4 seconds. A walk lasts 3 seconds at
    // most, so it is over before the next check and two walks don't overlap.
    for (;; co_await Seconds{4})
        if (Focus::OwnHero() && Get<Body>()->Velocity().Length() < .25f) StartRoutine(Moving());
}

Routine ItemPromoteMan::Moving() {
    if (!moved) co_return;
    const float x = Random::Range(-1.f, 1.f), y = Random::Range(-1.f, 1.f);
    // Each part of the velocity lies between -2.5 and 2.5, so a diagonal walk can start at about
    // 3.5. EveryFrame slows it from there.
    Get<Body>()->SetVelocity(Vec2{x, y} * 2.5f);
    co_await Seconds{Random::Range(1.f, 3.f)};
    Get<Body>()->SetVelocity({});
}

void ItemPromoteMan::EveryFrame() {
    if (!moved) return;
    const Ref<Body> body = Get<Body>();
    // A hundredth is lost each frame, so after 60 frames about 55 percent of the speed is left.
    // This also slows a figure that was shoved between walks.
    body->SetVelocity(body->Velocity() * .99f);
    if (body->Velocity().x != 0) object()->SetLocalScale({body->Velocity().x > 0 ? 1.f : -1.f, 1});
}

// Lets one of its figures visit: the one that the makers name, else one with news, else any.
class PromoteManGroup : public Behaviour {
public:
    void WhenCreated() override {
        const std::shared_ptr<PromotionInfo2> record = PromotionInfo2::info();
        // The whole group goes off here, so the three ways below can count on a record with at
        // least one title.
        if (!record || record->gameInfos.empty()) return object()->SetActive(false);
        // Each way is tried only if the one before it found no figure. ShowRandom needs no
        // matching name, as it chooses by place among the children.
        if (!ShowSpecified() && !ShowNotVisited()) ShowRandom();
    }
    bool ShowSpecified() {
        return !PromotionInfo2::info()->specifiedPromoMan.empty() && ShowOnly(PromotionInfo2::info()->specifiedPromoMan);
    }
    bool ShowNotVisited() {
        std::vector<std::string> news;
        for (const PromotionGameInfo& title : PromotionInfo2::info()->gameInfos)
            if (title.needShow()) news.push_back(title.gameId);
        return ShowOnly(news.empty() ? "" : news[Random::Range(0, int(news.size()))]);
    }
    void ShowRandom() {
        const int chosen = Random::Range(0, object()->ChildCount());
        for (int i = 0; const Ref<Object> figure = object()->Child(i); ++i) figure->SetActive(i == chosen);
    }

private:
    bool ShowOnly(const std::string& gameId) {
        // An id that no figure carries switches them off, and the result tells the caller to try
        // another way.
        for (const Ref<ItemPromoteMan>& figure : object()->GetAllInChildren<ItemPromoteMan>())
            figure->object()->SetActive(figure->gameId == gameId);
        return bool(GetInChildren<ItemPromoteMan>());
    }
};

// Fetches the promotions' folder, and opens the first window on a button.
class DemoPromotionController : public Behaviour {
public:
    Ref<Text> textInfo;
    bool textUpdate = false;

    void WhenCreated() override {
        SvrFileASync::Promotion().Refresh(PromotionConst::ServerPath() + "/", PromotionConst::LocalFileRoot(), {});
        StartRoutine(AssetBundleLoader::Inst()->DownloadPromoteVideos());
        textInfo->SetText("Waiting for downloading config file");
    }
    void EveryFrame() override {
        // The order of the two tests matters: textUpdate is set only once the fetch is done, and
        // from then on it keeps the text from being set again each frame.
        if (SvrFileASync::Promotion().IsDone && !std::exchange(textUpdate, true)) textInfo->SetText("Downloading complete");
    }
    void onShowButtonClick() {
        if (!SvrFileASync::Promotion().IsDone) return;
        // The inner lambda keeps the bare pointer, so say must be given literals, which live as
        // long as the program.
        const auto say = [](const char* words) { return [words] { Log(words); }; };
        const Ref<Object> window = Clone(ResourcesUtil::Load("window_promotion"), object());
        window->name = "window_promotion";
        window->Get<UITolvaPromotion>()->Setup(say("Show callback"), say("Hidden callback"), say("Reward callback"), say("Play callback"),
                                               say("ZoomOut callback"), 1);
    }
};

CLASS(ItemPromoteMan, RGItem) {
    FIELDS(gemsIcon, gameId, movable);
    PATHS("tab");
}
CLASS(PromoteManGroup, Behaviour) {}
CLASS(DemoPromotionController, Behaviour) {
    FIELDS(textInfo);
    METHODS(onShowButtonClick);
}
