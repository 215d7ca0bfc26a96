#include "game/windows/window.h"

#include <algorithm>

#include "engine/interface/fingers.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/input_manager.h"
#include "game/hud/shown_by.h"
#include "game/multiplayer/game_info.h"
#include "game/run/music_manager.h"
#include "game/windows/temp_message.h"

CLASS(RGUIWindow, Behaviour) {
    FIELDS(pauses, curtain, shows_gems, keys, sounds, once);
    METHODS(CloseBtnClick, Confirm);
}

std::vector<Ref<RGUIWindow>>& RGUIWindow::Opened() {
    static std::vector<Ref<RGUIWindow>> windows;
    std::erase_if(windows, [](const Ref<RGUIWindow>& window) { return !window || !window->awake || !window->object()->Active(); });
    return windows;
}

// How far up something is drawn: its canvas's order, then its way down from the root.
static std::vector<int> Height(const Ref<Object>& object) {
    std::vector<int> height;
    int order = 0;
    for (Ref<Object> o = object; o; o = o->Parent()) {
        height.push_back(o->SiblingIndex());
        if (const Ref<Canvas> canvas = o->Get<Canvas>()) order = canvas->order;
    }
    height.push_back(order);
    std::reverse(height.begin(), height.end());
    return height;
}

Ref<RGUIWindow> RGUIWindow::Uppermost() {
    const std::vector<Ref<RGUIWindow>>& all = Opened();
    if (all.size() < 2) return all.empty() ? nullptr : all.front();
    return *std::ranges::max_element(all, {}, [](const Ref<RGUIWindow>& window) { return Height(window->object()); });
}
static const bool told = [] {
    Fingers::uppermost = [] {
        const Ref<RGUIWindow> window = RGUIWindow::Uppermost();
        return window ? window->object() : nullptr;
    };
    return true;
}();
bool RGUIWindow::AnyOpen() { return changed == Time::Frame() || !Opened().empty(); }
bool RGUIWindow::Takes(const std::string& button) {
    if (changed == Time::Frame()) return true;
    const Ref<RGUIWindow> uppermost = Uppermost();
    return uppermost && !uppermost->LetsThrough(button);
}
bool RGUIWindow::LiesOverGame() { return Scene::Name() != "Scene_Splash" && Scene::Name() != "Title"; }
bool RGUIWindow::Hears() const {
    // A list that is open above it hears them first.
    const bool listed = Dropdown::opened && Height(object()) < Height(Dropdown::opened);
    const bool free = changed != Time::Frame() && !Interface::Typing() && !listed;
    return awake && keys && free && ShownBy::Answers(object()) && Uppermost() == this;
}

void RGUIWindow::WhenCreated() { anim = Get<Animator>(); }

void RGUIWindow::EveryFrame() {
    if (!Hears()) return;
    const bool confirms = Input::ButtonDown("BtnR");
    if (InputManager::IsPassCancelKey() || (Input::KeyDown("escape") && !confirms))
        CloseBtnClick();
    else if (confirms)
        Confirm();
}

bool RGUIWindow::Open() {
    if (awake) return false;
    if (anim) anim->SetBool("show", true);
    Raise();
    if (sounds) RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button);
    return true;
}

void RGUIWindow::Sleep() {
    slept_open = std::count(Opened().begin(), Opened().end(), Ref<RGUIWindow>(this)) > 0;
    awake = false;
}
void RGUIWindow::Wake() {
    awake = chooses = true;  // whoever comes from another window has his hands free
    if (std::exchange(slept_open, false)) Raise();
}

void RGUIWindow::Raise() {
    std::erase(Opened(), Ref<RGUIWindow>(this));
    awake = true;
    Opened().push_back(this);
    Answered();
    Behind(true);
    // A message that passes may be the answer of what was open before. This lies above it, with all that shares its place on the canvas.
    Ref<Object> branch = object();
    while (branch->Parent() && !branch->Parent()->Get<Canvas>()) branch = branch->Parent();
    for (const Ref<UITempMessage>& message : FindAllOfType<UITempMessage>())
        if (message->passes && Height(message->object()) > Height(object())) message->LieBelow(branch);
    if (Uppermost() == this) TakeHand();  // another one may have come over it from the start
}

void RGUIWindow::TakeHand() {
    const Ref<Selectable> chosen = Selectable::Current();
    if (chosen && chosen->object()->IsChildOf(object())) return;
    // What a finger has tapped is no place for keys: the pause button would be pressed again in the next fight.
    came_from = Fingers::ChosenBy() == Fingers::by_finger ? nullptr : chosen;
    BeginKeys();
}
void RGUIWindow::BeginKeys() const {
    if (chooses)
        SelectFirst(object());
    else
        Selectable::Deselect();
}
void RGUIWindow::GiveHandBack() {
    const Ref<Selectable> chosen = Selectable::Current(), before = std::exchange(came_from, {});
    if (chosen && !chosen->object()->IsChildOf(object())) return;
    const Ref<RGUIWindow> below = Uppermost();
    // Another one may have opened meanwhile, and lie over where it came from.
    const bool covered = before && below && Height(before->object()) < Height(below->object());
    if (before && before->Usable() && !covered)
        before->Select();
    else if (below)
        below->BeginKeys();
    else
        Selectable::Deselect();
}

bool RGUIWindow::Close() {
    if (!CloseQuietly()) return false;
    if (sounds) RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button);
    return true;
}
bool RGUIWindow::CloseQuietly() {
    if (!awake) return false;
    awake = false;
    Answered();
    if (anim) anim->SetBool("show", false);
    Behind(false);
    GiveHandBack();
    // Real time: the game may stand still for another window.
    if (once) AfterReal(UICommon::WindowCloseDelay(), [window = object()] { Destroy(window); });
    return true;
}

bool RGUIWindow::LeaveFor(std::function<void()>& action) {
    if (!CloseQuietly()) return false;
    const std::function<void()> once = std::exchange(action, {});
    Destroy(object());
    if (once) once();
    return true;
}

void RGUIWindow::Behind(bool open) const {
    // Another window may lie open below this one, and still needs it.
    const auto all = [](bool RGUIWindow::*rule) {
        return std::ranges::count_if(Opened(), [&](const Ref<RGUIWindow>& window) { return window.Get()->*rule; });
    };
    if (pauses) {
        if (open)
            RGGameInfo::Inst()->PauseGame(object());
        else
            RGGameInfo::Inst()->ContinueGame(object());
    }

    const Ref<UICanvas> screen = UICanvas::GetInstance();
    if (!screen) return;
    if (curtain && screen->anim && (open || !all(&RGUIWindow::curtain))) {
        static bool shown = true;  // before the first one opened: where a hero is chosen, the HUD isn't there yet
        if (open && !screen->anim->GetBool("curtain_alpha")) shown = screen->anim->GetBool("show");
        screen->anim->SetBool("show", !open && shown);
        screen->anim->SetBool("curtain_alpha", open);
    }
    const Ref<Object> gems = shows_gems ? screen->Find("text_gems") : nullptr;
    if (!gems || (!open && all(&RGUIWindow::shows_gems))) return;
    static bool counted = false;  // before the first one opened: where a hero is chosen, the purse is always there
    const Ref<Animator> purse = gems->Get<Animator>();
    if (open) {
        if (all(&RGUIWindow::shows_gems) == 1) counted = purse->GetBool("show");
        screen->UpdateGemText();
        gems->SetAsLastSibling();  // a window may bring a shade of its own
    }
    purse->SetBool("show", open || counted);
}

void RGUIWindow::SelectFirst(const Ref<Object>& window) { Fingers::BeginIn(window); }

void RGUIWindow::SetImageSize(Ref<Image> image, float maxSize) {
    const Vec2 size = image->sprite.Size();
    const float longer = std::max(size.x, size.y);
    if (const Ref<Place> place = image->Get<Place>(); place && longer > 0) place->SetSize(size * (maxSize / longer));
}
