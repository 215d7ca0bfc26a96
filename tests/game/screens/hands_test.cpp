// Whoever has only keys, or only a pad, gets everywhere.
#include "engine/interface/fingers.h"
#include "game/screens/run/revive_windows.h"
#include "game/workshop/forge_window.h"
#include "screen.h"

namespace {

// What arrows lead to from here.
std::vector<Ref<Selectable>> WithinReach(const Ref<Selectable>& from) {
    std::vector<Ref<Selectable>> found{from};
    for (std::size_t i = 0; i < found.size(); ++i)
        for (const Vec2 way : {Vec2{-1, 0}, {1, 0}, {0, 1}, {0, -1}}) {
            const Selectable& here = *found[i];
            const Ref<Selectable>& set = way.x < 0 ? here.left : way.x > 0 ? here.right : way.y > 0 ? here.up : here.down;
            const Ref<Selectable> next = set && set->Usable() ? set : Neighbour(here, way);
            if (next && std::ranges::find(found, next) == found.end()) found.push_back(next);
        }
    return found;
}

class Hands : public AtTheScreen, public testing::WithParamInterface<const char*> {
protected:
    bool pad() const { return GetParam() == std::string("pad"); }
    void Arrow() {
        pad() ? Input::TiltPad("Vertical", -1) : Input::PressKey("down", true);
        Application::Run(.05);
        pad() ? Input::TiltPad("Vertical", 0) : Input::PressKey("down", false);
        Application::Run(.1);
    }
    void Cancel() { pad() ? Pad("Cancel") : Press("escape"); }

    void GoHome() {
        Start("HeroRoom");
        for (int presses = 0; presses < 3; ++presses) Press("return");  // the first hero, in his own clothes
    }
    void TryWindow(const std::string& name) {
        SCOPED_TRACE(name);
        const Ref<Object> made = Clone(Content::FindTemplate(name), FindObject("/Canvas"));
        Application::Step();
        const Ref<RGUIWindow> window = made->Get<RGUIWindow>();
        if (const Ref<UIForge> forge = made->Get<UIForge>())
            forge->ShowWindow();
        else if (const Ref<UIWindowReborn> revive = made->Get<UIWindowReborn>())
            revive->ShowWindow();
        else
            window->Open();
        Application::Run(.7);
        Arrow();
        const Ref<Selectable> first = Selectable::Current();
        const bool inside = first && first->object()->IsChildOf(made) && Selectable::ByKeys();
        const std::vector<Ref<Selectable>> reached = inside ? WithinReach(first) : std::vector<Ref<Selectable>>();
        for (const Ref<Selectable>& control : made->GetAllInChildren<Selectable>()) {
            const bool closes = control->Name().find("close") != std::string::npos;  // as Cancel does
            if (control->Usable() && Reachable(*control) && control->key.empty() && !closes && !control->Get<ScrollView>() &&
                std::ranges::find(reached, control) == reached.end())
                ADD_FAILURE() << control->object()->Path() << " is out of reach";
        }
        Cancel();
        const bool wants_an_answer = name == "window_anti_guest_confirm" || name == "window_show_privacy_policy";
        EXPECT_FALSE(window && window->awake && !wants_an_answer) << "it can't be left";
        Application::Run(.6);
        if (made) DestroyNow(made);
        Application::Run(.1);
    }
};

TEST_P(Hands, WorkEveryWindow) {
    GoHome();
    for (const std::string& name : Content::Templates()) {
        if (!name.starts_with("window_") || !Content::FindTemplate(name)->Get<RGUIWindow>()) continue;
        if (name == "window_vivo_confirm") continue;  // nobody opens it without a product
        TryWindow(name);
        if (Scene::Name() != "HeroRoom") TearDown(), GoHome();  // who doesn't want to be revived ends the run
    }
}

INSTANTIATE_TEST_SUITE_P(With, Hands, testing::Values("keys", "pad"), [](const auto& each) { return std::string(each.param); });

}  // namespace
