/*
 * Shows windows made from templates and hands the player's choice to a callback. Show opens a
 * window unless one of that name is awake; Answer calls back only if Close returned true, which
 * keeps it to one answer.
 */
#include "game/sdk/bridge/bridge_window.h"

#include "engine/interface/build.h"
#include "game/foundation/content/resources_util.h"

CLASS(BridgeWindow, RGUIWindow) {
    FIELDS(lasts);
    METHODS(Answer);
}

Ref<BridgeWindow> BridgeWindow::Show(const std::string& name, std::function<void(BridgeWindow&, int)> answered) {
    Ref<Object> canvas = FindObject("/bridge_canvas");
    if (!canvas) KeepAcrossScenes(canvas = MakeCanvas("bridge_canvas", 100));
    for (const Ref<BridgeWindow>& other : canvas->GetAllInChildren<BridgeWindow>())
        if (other->awake && other->Name() == name) return {};
    const Ref<BridgeWindow> window = Clone(ResourcesUtil::Load(name), canvas)->Get<BridgeWindow>();
    // The search above compares this name, and the desktop bridge finds an open checkout by it.
    window->object()->name = name;
    window->answered = std::move(answered);
    window->Open();
    return window;
}

void BridgeWindow::Write(const std::string& path, const std::string& words) { Find(path)->Get<Text>()->SetText(words); }

void BridgeWindow::EveryFrame() {
    // While the player types, the base class's work for the frame is skipped, but the timer below
    // goes on.
    if (!Interface::Typing()) RGUIWindow::EveryFrame();
    if (!awake || lasts <= 0) return;
    age += Time::RealDelta();
    Find("time/fill")->Get<Image>()->amount = Clamp01(age / lasts);
    if (age >= lasts) Answer(0);
}

void BridgeWindow::Answer(int button) {
    if (Close() && answered) answered(*this, button);
}
