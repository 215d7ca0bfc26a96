/*
 * Plays the opening pictures one after another while the bundles and singletons load, then goes to
 * the title. NextSplash starts PlaySplashSequence, which hands over to FadeOutSplash, which calls
 * NextSplash again until the list is through. Loading runs beside this in CreatingSingleton, and
 * the two meet at readyToNextScene: the title waits for whichever takes longer. With the Pellmar
 * agent the list holds the channel's pictures and the maker's; otherwise it holds one big sign.
 */
#include "game/startup/splash.h"

#include "game/data/asset_bundle_loader.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/text_util.h"
#include "game/sdk/agents/pellmar_agent.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/sdk_manager.h"

// May be called again: the check finds the group by its name, which is why the clone is given
// exactly that one.
void BringSingletons() {
    if (FindObject("/singleton_group")) return;
    if (const Template group = ResourcesUtil::Load("singleton_group")) Clone(group)->name = "singleton_group";
}

static void Show(const Ref<Object>& object, bool on) {
    if (object) object->SetActive(on);
}

void UISplash::WhenCreated() {
    if (const Ref<Object> cat = Find("running_cat")) {
        animCat = cat->Get<Animator>();
        // A clip of one second at normal speed is stretched to last maker_time.
        if (animCat) animCat->speed = 1 / maker_time;  // it runs by once
        cat->SetActive(false);
    }
    logoTime = maker_time;
}

void UISplash::WhenStarted() {
    const Ref<Object> channel = Find(LowerCase(ChannelConfig::GetChannelName()));
    healthyGame = Find("healthy_game_text");
    if (!SdkManager::Instance()->Get<PellmarAgent>()) {
        for (const char* sign : {"splash_tolvane", "splash_vrenna", "splash_tolvane_big"}) Show(Find(sign), false);
        if (ChannelConfig::IsBazaar() || ChannelConfig::IsHuaWeiOutseas()) Show(healthyGame, false);
        if (channel) {
            Show(channel, true);
            StartRoutine(HideObjectInTime(channel, channel_time));
            StartRoutine(ShowCat(1.2f));
            // The channel's picture and the big sign start together, so the sign gets the extra
            // time: with 1 second for the channel and 2 for the maker it stays for 3, of which 2
            // come after the channel's has gone.
            logoTime += channel_time;
        }
        if (const Ref<Object> big = Find("splash_tolvane_big")) _splashes = {big->Get<Image>()};
    } else {
        _splashes.clear();
        Show(channel, true);
        for (int i = 0; channel && i < channel->ChildCount(); ++i) _splashes.push_back(channel->Child(i)->Get<Image>());
        Show(healthyGame, false);
        if (const Ref<Object> sign = Find("splash_vrenna")) vrsplash = sign->Get<Image>();
        if (vrsplash) vrsplash->SetEnabled(false);
        if (const Ref<Object> sign = Find("splash_tolvane")) tvsplash = sign->Get<Image>();
        // The maker's sign goes last. vrsplash isn't put in the list, because it is played beside
        // this one.
        _splashes.push_back(tvsplash);
        // PlaySplashSequence uses its image without a check, so empty ones have to go before the
        // index starts to run.
        std::erase_if(_splashes, [](const Ref<Image>& image) { return !image; });
        for (const Ref<Image>& image : _splashes) image->SetEnabled(false);
    }
    // NextSplash counts up first, so -1 makes it begin with picture 0. Loading is started before
    // it, to use the time that the pictures take.
    _index = -1;
    StartRoutine(CreatingSingleton());
    NextSplash();
}

void UISplash::NextSplash() {
    ++_index;
    if (_index < int(_splashes.size()))
        StartRoutine(PlaySplashSequence(_splashes[_index], true));
    else
        NextScene();
}

// The image is taken by value, so that the routine holds its own reference while it waits.
Routine UISplash::PlaySplashSequence(Ref<Image> image, bool toNext) {
    Log("Show: " + image->Name());
    const bool maker = (tvsplash && image == tvsplash) || image->Name() == "splash_tolvane_big";
    const float time = maker ? logoTime : channel_time;
    if (maker && animCat) animCat->object()->SetActive(true);
    if (tvsplash && image == tvsplash) {
        // Played with toNext false: if both pictures called NextSplash, the index would move on
        // twice.
        if (vrsplash) StartRoutine(PlaySplashSequence(vrsplash, false));
        Show(healthyGame, true);
    }
    image->object()->SetActive(true);
    image->SetEnabled(true);
    image->SetAlpha(1);
    co_await Seconds{time};
    StartRoutine(FadeOutSplash(image, toNext));
}

Routine UISplash::FadeOutSplash(Ref<Image> image, bool toNext) {
    co_await NextFrame{};
    // The last one stays until the title is there.
    if (_index + 1 >= int(_splashes.size())) {
        if (toNext) NextSplash();
        co_return;
    }
    // Goes by frames and not by time: from 1 down to .15 in steps of .05 takes about 17 frames,
    // and the rest is cut off at once.
    while (image->colour.a > .15f) {
        image->SetAlpha(image->colour.a - .05f);
        co_await NextFrame{};
    }
    image->SetAlpha(0);
    image->SetEnabled(false);
    if (tvsplash && image == tvsplash) Show(healthyGame, false);
    if (toNext) NextSplash();
}

Routine UISplash::HideObjectInTime(Ref<Object> go, float time) {
    co_await Seconds{time};
    Show(go, false);
}

// PlaySplashSequence may have shown the cat already; switching it off first makes sure that it is
// activated anew.
Routine UISplash::ShowCat(float time) {
    co_await Seconds{time};
    if (!animCat) co_return;
    animCat->object()->SetActive(false);
    animCat->object()->SetActive(true);
}

void UISplash::NextScene() { StartRoutine(GoingNextScene()); }

Routine UISplash::GoingNextScene() {
    while (!readyToNextScene) co_await NextFrame{};
    Scene::Load("Title");
}

// Waits for the loader's Init before it clones the singletons. The flag is set last, because
// GoingNextScene looks at it in each frame and loads the title as soon as it is true.
Routine UISplash::CreatingSingleton() {
    const Ref<AssetBundleLoader> loader = AssetBundleLoader::Inst();
    co_await loader->StartRoutine(loader->Init());
    BringSingletons();
    co_await Seconds{.2f};
    readyToNextScene = true;
    Log("Ready for the title");
}

// Picks one of the first two controllers, and needs both. Only the first one's probability counts:
// at .3 it is chosen in about 3 of 10 starts, and the second in the others.
void UISplashCat::WhenStarted() {
    if (animatorControllers.size() < 2) return;
    const bool first = Random::Range(0.f, 1.f) < animatorControllers[0].probablity;
    if (const Ref<Animator> animator = Get<Animator>()) animator->SetController(animatorControllers[first ? 0 : 1].controller);
}

CLASS(UISplash, Behaviour) { METHODS(NextSplash, NextScene); }
RECORD(AnimatorProbability) { FIELDS(controller, probablity); }
CLASS(UISplashCat, Behaviour) { FIELDS(animatorControllers); }
