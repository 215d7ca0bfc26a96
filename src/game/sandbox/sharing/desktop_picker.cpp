// A computer's file picker: a window of the game over one folder.
#include <nlohmann/json.hpp>

#include "game/foundation/content/resources_util.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/sandbox/editor/editor_panel.h"
#include "game/sandbox/editor/editor_window.h"
#include "game/sandbox/sharing/directory_picker.h"
#include "game/sandbox/sharing/map_folder.h"
#include "game/windows/dialog.h"

using PickedFile = DirectoryPickerFragmentCallBackData;

class UIWindowFilePicker : public EditorPanel {
public:
    // The order is that of the headings in Show, which are picked by this number.
    enum Purpose { picking, saving, deleting };

    std::function<void(PickedFile)> answer;  // is called once
    std::string name, text;                  // of what is to be saved

    void Show(Purpose purpose, const std::string& folder);
    void OnClick_Save();
    void OnClick_Cancel() override { Answer({}); }

private:
    void Fill();
    void Pick(const std::string& file);
    void AskToDelete(const std::string& file);
    void Ask(const std::string& term, const std::string& file, std::function<void()> onConfirm);
    void Answer(PickedFile result);

    Purpose purpose = picking;
    // Set by Show; the buttons' handlers use it without a check, so Show has to come before them.
    std::optional<MapFolder> folder;
};

// For a save, name and text must be set before this, since the label is filled here. A folder name
// that isn't plain throws before the window opens.
void UIWindowFilePicker::Show(Purpose wanted, const std::string& folder_name) {
    constexpr const char* headings[] = {"sb/picker/pick", "sb/picker/save", "sb/picker/delete"};
    purpose = wanted;
    folder.emplace(folder_name);
    Find("panel/heading/label")->Get<Text>()->SetText(ScriptLocalization::Get(headings[purpose]));
    Find("panel/path")->Get<Text>()->SetText(folder->Path());
    Find("panel/name")->Get<Text>()->SetText(name);
    Find("panel/btn_save")->SetActive(purpose == saving);
    Fill();
    Open();
}

void UIWindowFilePicker::Fill() {
    constexpr std::size_t most_rows = 500;
    // Child 0 is the pattern for the rows and stays. The others must go at once, as the loop below
    // counts the children until one is left.
    const Ref<Object> list = Find("panel/files/view/content");
    while (list->ChildCount() > 1) DestroyNow(list->Child(1));
    std::vector<std::string> files = folder->List();
    files.resize(std::min(files.size(), most_rows));
    for (const std::string& file : files) {
        const Ref<Object> row = Clone(list->Child(0), list);
        row->name = file;
        row->SetActive(true);
        row->Find("file/label")->Get<Text>()->SetText(file);
        const Ref<Button> button = row->Find("file")->Get<Button>();
        // While saving, the files are only there to be seen, but their bins work.
        button->interactable = purpose != saving;
        button->first = button->interactable && file == files.front();
        // file is copied, since the list it comes from ends with Fill.
        button->on_click.Add(this, [this, file] {
            if (purpose == deleting)
                AskToDelete(file);
            else
                Pick(file);
        });
        row->Find("bin")->Get<Button>()->on_click.Add(this, [this, file] { AskToDelete(file); });
    }
    Find("panel/empty")->SetActive(files.empty() && purpose != saving);
    RGUIWindow::SelectFirst(object());
}

// Answers either way, and a failed read does so with IsSuccess false. An empty file counts as
// read, as only the optional is tested.
void UIWindowFilePicker::Pick(const std::string& file) {
    const std::optional<std::string> read = folder->Read(file);
    if (read) return Answer({true, *read});
    LogWarning(file + " is no regular file of a map's size");
    UICanvas::GetInstance()->ShowTempMessage("error/parsing_error", 2, true);
    Answer({});
}

void UIWindowFilePicker::OnClick_Save() {
    // Here data carries the file's name, not its text. A name the folder refuses is never found by
    // Has, so it goes straight to Write and comes back as a failure.
    const auto write = [this] { Answer({folder->Write(name, text), name}); };
    if (folder->Has(name))
        Ask("sb/picker/replace_dialog", name, write);
    else
        write();
}

void UIWindowFilePicker::AskToDelete(const std::string& file) {
    // file is copied because Fill destroys the row whose button holds the original.
    Ask("sb/picker/delete_dialog", file, [this, file] {
        if (!folder->Remove(file)) UICanvas::GetInstance()->ShowTempMessage("error/unknown_err", 2, true);
        Fill();
    });
}

void UIWindowFilePicker::Ask(const std::string& term, const std::string& file, std::function<void()> onConfirm) {
    UIWindowSandbox::Ask(object(), ScriptLocalization::Get(term) + "\n" + file, std::move(onConfirm))->SuggestNo();
}

void UIWindowFilePicker::Answer(PickedFile result) {
    // Nothing is sent unless this call closes the window. answer is emptied before it is called,
    // so it can't run twice, and a deletion has none from the start.
    if (!CloseQuietly()) return;
    Destroy(object());
    if (const auto once = std::exchange(answer, {})) once(std::move(result));
}

class DesktopPicker : public Behaviour, public DirectoryPicker {
public:
    void SetPickReceiver(const std::string& object, const std::string& method) override { picks = {object, method}; }
    void SetSaveReceiver(const std::string& object, const std::string& method) override { saves = {object, method}; }
    void SaveWithFolderChoice(const std::string& name, const std::string& text, const std::string& folder) override {
        Open(saves);
        window->name = name, window->text = text;
        window->Show(UIWindowFilePicker::saving, folder);
    }
    void PickFile(const std::string& folder) override {
        Open(picks);
        window->Show(UIWindowFilePicker::picking, folder);
    }
    void OfferDeletion(const std::string& folder) override {
        Open({});
        window->Show(UIWindowFilePicker::deleting, folder);
    }
    // Needs no window and answers nobody; a failure only reaches the log.
    void SaveToDefaultFolder(const std::string& name, const std::string& text, const std::string& folder) override {
        if (!MapFolder(folder).Write(name, text)) LogError(name + " can't be written");
    }

private:
    struct Receiver {
        std::string object, method;
    };

    // One window at a time: an earlier one is destroyed here without an answer. An empty receiver,
    // as for deletions, leaves the new one without an answer too.
    void Open(const Receiver& receiver) {
        if (window) DestroyNow(window->object());
        window = UIWindowSandbox::OpenAbove("window_file_picker")->Get<UIWindowFilePicker>();
        if (receiver.object.empty()) return;
        // The routine runs on the picker, as the window is given up before the answer arrives.
        window->answer = [this, receiver](PickedFile result) { StartRoutine(Answering(receiver, JsonUtil::ToJson(result))); };
    }
    // Takes its parameters by value: references might no longer be valid after the wait for the
    // next frame.
    Routine Answering(Receiver receiver, std::string json) {
        co_await NextFrame{};
        // The receiver is looked up only now, so one that has gone meanwhile gets nothing.
        if (const Ref<Object> agent = FindObject("/" + receiver.object)) agent->Send(receiver.method, Data(json));
    }

    Receiver picks, saves;
    Ref<UIWindowFilePicker> window;
};

Ref<DirectoryPicker> DirectoryPicker::Get(const Ref<Object>& holder) {
    // Asking again for the same holder gives the same picker, with the receivers set so far.
    holder->GetOrAdd<DesktopPicker>();
    return holder->Get<DirectoryPicker>();
}

CLASS(DesktopPicker, Behaviour) {}
CLASS(UIWindowFilePicker, RGUIWindow) {
    METHODS(OnClick_Save, OnClick_Cancel);
    PATHS("panel/heading/label", "panel/path", "panel/name", "panel/btn_save", "panel/files/view/content", "panel/empty");
}
