// Somebody who tests the game: starts it again on the same files, types into forms, and reads the log.
#pragma once

#include "../screens/screen.h"

class AsATester : public AtTheScreen {
protected:
    void SetUp() override {
        listener = OnLog([this](LogKind, std::string_view line) { log += std::string(line) + "\n"; });
    }
    void TearDown() override {
        OffLog(listener);
        AtTheScreen::TearDown();
    }

    bool Logged(const std::string& text) const { return log.find(text) != std::string::npos; }
    bool RunUntil(const std::function<bool()>& holds, double most) {
        for (double passed = 0; passed < most && !holds(); passed += .1) Application::Run(.1);
        return holds();
    }
    void Fill(const std::string& name, const std::string& text) {
        const Ref<InputField> field = FindObject(name)->GetInChildren<InputField>();
        field->Set("");
        Tap(field->object());
        Input::Type(text);
        Application::Run(.1);
        Press("return");
    }

    std::string log;

private:
    int listener = 0;
};
