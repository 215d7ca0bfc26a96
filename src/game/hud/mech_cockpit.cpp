/*
 * Lays a tinted overlay with blinking gauges over the screen of the local player, one at a time,
 * held in the static instance. LoadFx clones it, and StartAnime takes the colour from the digit in
 * the name, picks gauges at random and starts the entrance. StartToggle begins the repeated
 * blinking, Dangerous flashes everything red, and unloadFx ends the overlay and lets go of it.
 */
#include "game/hud/mech_cockpit.h"

#include "game/characters/controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/util/anime_util.h"

static float EaseInOut(float share) { return Eased(Ease::in_out_cubic, Clamp01(share)); }

// The images are told apart by the order of the children: light, empty, fill. The fill stays off
// until FillAnime.
void UIMechItem::InitReference() {
    lineImage = Get<Image>();
    lightImage = object()->Child(0)->Get<Image>();
    emptyImage = object()->Child(1)->Get<Image>();
    fillImage = object()->Child(2)->Get<Image>();
    fillImage->SetEnabled(false);
}

// While the gauge grows, isAnime keeps FillAnime from starting on it.
Routine UIMechItem::FadeIn(float time) {
    isAnime = true;
    object()->SetLocalScale(0);
    co_await AnimeUtil::Animation(time, [this](float share) { object()->SetLocalScale(Eased(Ease::out_bounce, Clamp01(share))); });
    object()->SetLocalScale(1);
    isAnime = false;
}

Routine UIMechItem::FillAnime(float toggleTime, float maxAlpha) {
    // A gauge that is still busy skips this blink, so two runs never fight over the alpha of the
    // fill.
    if (isAnime) co_return;
    isAnime = true;
    fillImage->SetEnabled(true);
    fillImage->SetAlpha(0);
    co_await FillAlphaAnime(0, maxAlpha, toggleTime / 2);
    co_await FillAlphaAnime(maxAlpha, 0, toggleTime / 2);
    fillImage->SetEnabled(false);
    isAnime = false;
}

Routine UIMechItem::FillAlphaAnime(float from, float to, float time) {
    // The values are captured by copy, because the animation runs on after this call has returned.
    return AnimeUtil::Animation(time, [=, this](float share) { fillImage->SetAlpha(Lerp(from, to, Clamp01(share))); });
}

void UIMech::LoadFx(const std::string& mechName, Ref<RGController> controller) {
    // A second call while an overlay is up changes nothing, and the controllers of other players
    // get none.
    if (instance || !RGController::IsLocalPlayer(controller)) return;
    instance = Clone(ResourcesUtil::Load<UIMech>(MECH_OBJECT));
    instance->StartAnime(mechName);
}

void UIMech::unloadFx() {
    if (instance) instance->EndAnime();
    // Cleared at once, so that LoadFx can make a new overlay without waiting for the old one to be
    // gone.
    instance = {};
}

void UIMech::Dangerous() {
    if (instance) instance->StartRoutine(instance->ChangeColorDangerous());
}

// Reads just the first digit: "mech2" gives 2, "mech12" gives 1, and a name without digits -1.
int UIMech::MechNumber(const std::string& mechName) {
    const std::size_t digit = mechName.find_first_of("0123456789");
    return digit == mechName.npos ? -1 : mechName[digit] - '0';
}

void UIMech::StartAnime(const std::string& mechName) {
    if (const int number = MechNumber(mechName); number >= 0 && number < int(mechNameColorDict.size()))
        color = mechNameColorDict[number];
    else
        DestroySelf();
    // Must come before the colouring and the fading in, as it finds the background and fills
    // mechItems. The gauges get slightly different times, so they don't all grow in step.
    InitReference();
    SetColorAll(color);
    animator->SetTrigger("in");
    for (const Ref<UIMechItem>& gauge : mechItems) gauge->ItemFadeIn(fadeInTime + Random::Range(-fadeInTimeRange, fadeInTimeRange));
}

void UIMech::InitReference() {
    mechItems.clear();
    animator = Get<Animator>();
    background = object()->Child(0)->Get<Image>();
    for (const Ref<UIMechItem>& gauge : object()->GetAllInChildren<UIMechItem>()) {
        // Each gauge is kept with the chance toggleAmount. The others are switched off and stay
        // out of mechItems, so nothing later touches their images, which were never looked up.
        const bool shown = Random::Value() < toggleAmount;
        gauge->object()->SetActive(shown);
        if (!shown) continue;
        gauge->InitReference();
        mechItems.push_back(gauge);
    }
}

void UIMech::SetColorAll(Colour tint) {
    AnimeUtil::SetImageColor(background, tint);
    for (const Ref<UIMechItem>& gauge : mechItems)
        for (const Ref<Image>& image : {gauge->lineImage, gauge->lightImage, gauge->emptyImage, gauge->fillImage})
            AnimeUtil::SetImageColor(image, tint);
}

void UIMech::StartToggle() {
    ItemToggle();
    CallEvery("ItemToggle", toggleInterval, toggleInterval);
}

void UIMech::ItemToggle() {
    StartRoutine(ToggleBackground());
    StartRoutine(ToggleAnime());
}

// Dims the background and returns to the alpha it had at the start. A round that began before the
// last one ended would take a half dimmed alpha for the full one, so toggleInterval has to be
// longer than backgroundToggleTime.
Routine UIMech::ToggleBackground() {
    const float alpha = background->colour.a;
    co_await BackgroundAlphaAnime(alpha, backgroundMinAlpha, backgroundToggleTime / 2);
    co_await BackgroundAlphaAnime(backgroundMinAlpha, alpha, backgroundToggleTime / 2);
}

Routine UIMech::BackgroundAlphaAnime(float from, float to, float time) {
    return AnimeUtil::Animation(time, [=, this](float share) { background->SetAlpha(Lerp(from, to, EaseInOut(share))); });
}

// Here toggleAmount is the chance of a gauge to blink in this round. The wait follows only those
// that do, so they start one after another.
Routine UIMech::ToggleAnime() {
    for (const Ref<UIMechItem>& gauge : mechItems) {
        if (Random::Value() >= toggleAmount) continue;
        gauge->Toggle(Random::Range(minToggleAnimeTime, maxToggleAnimeTime), toggleMaxAlpha);
        co_await Seconds{toggleIntervalEach};
    }
}

// Half the time to red and half back to the overlay's own colour. Calls during a flash are
// ignored, so it runs to its end.
Routine UIMech::ChangeColorDangerous() {
    if (isHurt) co_return;
    isHurt = true;
    co_await ChangeColor(color, Colour::red, dangerousColorTime / 2);
    co_await ChangeColor(Colour::red, color, dangerousColorTime / 2);
    isHurt = false;
}

Routine UIMech::ChangeColor(Colour from, Colour to, float time) {
    return AnimeUtil::Animation(time, [=, this](float share) { SetColorAll(Lerp(from, to, EaseInOut(share))); });
}

CLASS(UIMechItem, Behaviour) {}
CLASS(UIMech, Behaviour) {
    FIELDS(backgroundToggleTime, backgroundMinAlpha, toggleAmount, toggleInterval, minToggleAnimeTime, maxToggleAnimeTime);
    FIELDS(toggleIntervalEach, toggleMaxAlpha, fadeInTime, fadeInTimeRange, dangerousColorTime, mechNameColorDict);
    // ItemToggle is called by name from CallEvery, so it has to be listed here.
    METHODS(StartToggle, ItemToggle, DestroySelf);
    CLIP_EVENTS("StartToggle", "DestroySelf");
}
