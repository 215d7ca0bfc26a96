// What the windows of the cloud-save page share.
#pragma once

#include "game/foundation/language/script_localization.h"
#include "game/game.h"
#include "protocol/err.h"

class UITitle;
class UIWindowCloudSave;

// An answer may come when the player has long left the title: then nobody hears it.
template <class F> auto WhileAlive(Behaviour* listener, F call) {
    return [alive = Ref<Behaviour>(listener), call](auto... values) {
        if (alive) call(values...);
    };
}
template <class T, class... A> auto WhileAlive(T* listener, void (T::*method)(A...)) {
    return WhileAlive(static_cast<Behaviour*>(listener), [listener, method](A... values) { (listener->*method)(values...); });
}

// "The login failed: the server is away": what failed, as a term, and why.
std::string FailureText(const std::string& term, const std::string& reason);
std::string FailureText(const std::string& term, Err reason);

class AccountPanel : public Behaviour {
public:
    static constexpr float message_time = 2.5f;  // seconds

    void ShowMessage(const std::string& text, float seconds = message_time) const;  // on the title, as it stands
    void OnClickDetailInfo() { OpenPage("/cloudsavedetail/"); }

protected:
    static std::string Say(const std::string& term) { return ScriptLocalization::Get(term); }
    static void OpenPage(const std::string& path);  // of the makers' web site
    static void Toggle(const Ref<Object>& part) { part->SetActive(!part->ActiveSelf()); }
    static void ShowOnly(const Ref<Object>& parent, int child);

    Ref<UITitle> Title() const;
    Ref<UIWindowCloudSave> Page() const;
    Ref<InputField> Field(const std::string& path) const { return Find(path)->Get<InputField>(); }

    // These say what is wrong.
    bool CheckMail(const std::string& address, bool showMsg = true) const;
    bool CheckPassword(const std::string& password, bool isNew, bool showMsg = true) const;
    static bool Repeated(const Ref<InputField>& first, const Ref<InputField>& again, const char* marker);  // the marker lies beside `again`
};

// The button beside a password that shows its letters, and hides them again.
class PasswordEye : public Behaviour {
public:
    std::vector<Ref<InputField>> fields;  // a password, and the same once more

    void OnClickShowOrHidePassWord();
    static void ShowOrHidePassWord(const Ref<InputField>& field, bool plain);
};
