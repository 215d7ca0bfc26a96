/*
 * Shows log lines on the screen in two separate ways. For LogConsole, Append may run on any thread
 * and just queues text under a lock; EveryFrame takes the queue over and turns it into labels, as
 * long as the panel is open. DebugConsole keeps a few lines and rewrites a single text at each
 * call. The command line passes what is typed to LogConsole::RunCommand.
 */
#include "game/debug/log_console.h"

#include "game/foundation/content/res.h"
#include "game/foundation/util/log_util.h"

void LogConsole::WhenCreated() {
    instance = this;
    KeepAcrossScenes(object());
}

void LogConsole::WhenStarted() {
    listener = OnLog([this](LogKind kind, std::string_view text) { Append(kind, text); });
    LogUtil::AddSavedLog([this](LogKind kind, const std::string& text) { Append(kind, text); });
}

// The listener holds a bare this, so it has to go before the console does.
void LogConsole::WhenDestroyed() { OffLog(listener); }

void LogConsole::Append(LogKind kind, std::string_view text) {
    constexpr std::size_t longest = 600;  // a whole document would take seconds to set
    const std::lock_guard guard(lock);
    unseen.emplace_back(kind, text.substr(0, longest));
    // While the panel is folded nobody empties the queue; this bound keeps the newest 300 lines
    // and drops the oldest.
    if (unseen.size() > most) unseen.pop_front();
}

void LogConsole::EveryFrame() {
    if (!panel->ActiveSelf()) return;
    // New lines have their places only after a layout.
    if (std::exchange(scroll_to_end, false)) lines->SetPosition({0, 0});

    decltype(unseen) fresh;
    {
        // The lock is held just for the swap. Labels are built outside it, so other threads can
        // log meanwhile, and a line logged by this very code can't deadlock on the mutex.
        const std::lock_guard guard(lock);
        fresh.swap(unseen);
    }
    if (fresh.empty()) return;
    const Ref<Object> list = lines->content->object();
    // Must be measured before the new labels are added. Content no taller than the view can't be
    // scrolled, so it counts as being at the end.
    const bool all_seen = lines->content->Extent().y <= lines->Get<Place>()->Extent().y;
    scroll_to_end = all_seen || lines->Position().y < .001f;  // whoever has scrolled back is reading
    for (const auto& [kind, text] : fresh) {
        const Ref<Text> label = Clone(line, list)->Get<Text>();
        label->SetText(text);
        // Info lines keep the colour of the template.
        if (kind != LogKind::info) label->colour = Colour::Hex(kind == LogKind::error ? 0xff6b6b : 0xffd166);
    }
    while (list->ChildCount() > most) DestroyNow(list->Child(0));
}

// Knows no command: any text that isn't empty is answered with a warning in the log.
void LogConsole::RunCommand(const std::string& command) {
    if (!command.empty()) LogWarning("unknown command: " + command);
}

void DebugConsole::Log(const std::string& text) {
    static Ref<DebugConsole> shown;
    if (!LogUtil::Detailed()) return;
    if (!shown) {
        shown = Res::Make<DebugConsole>("DebugConsoleController");
        // After a failure shown stays null, so the next call tries again.
        if (!shown) return;
        shown->object()->name = "DebugConsoleController";
        KeepAcrossScenes(shown->object());
    }
    shown->lines.push_back(text);
    if (shown->lines.size() > most) shown->lines.pop_front();
    std::string all;
    for (const std::string& each : shown->lines) all += (all.empty() ? "" : "\n") + each;
    shown->GetInChildren<Text>()->SetText(all);
}

// The console's command line.
class InGameDebugUI : public Behaviour {
public:
    Ref<Button> confirmButton;
    Ref<InputField> inputField;

    void WhenCreated() override {
        confirmButton->on_click.Add([field = inputField] {
            LogConsole::RunCommand(field->text);
            field->Set("");
        });
    }
};

// An empty grid for buttons of a tester's own.
class InGameDebugPanel : public Behaviour {
public:
    Ref<Button> closeButton;
    Ref<LayoutGroup> buttonsLayoutGroup;
};

// Knows the parts that can be put beside the console.
class InGameDebugManager : public Behaviour {
public:
    static Template inputField() { return Content::FindTemplate("InGameDebugInputField"); }
    static Template panel() { return Content::FindTemplate("InGameDebugPanel"); }
};

CLASS(LogConsole, Behaviour) {
    FIELDS(panel, lines, line);
    METHODS(Fold);
}
CLASS(DebugConsole, Behaviour) {}
CLASS(InGameDebugUI, Behaviour) { FIELDS(confirmButton, inputField); }
CLASS(InGameDebugPanel, Behaviour) { FIELDS(closeButton, buttonsLayoutGroup); }
CLASS(InGameDebugManager, Behaviour) {}
