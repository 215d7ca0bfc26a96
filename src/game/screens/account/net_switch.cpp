/*
 * A button labelled with the login server that LoginApi is using, and coloured to match. LoginApi
 * holds the state; the button only asks it to change and redraws itself when onNetChange reports
 * the new state.
 */
#include "game/account/login_api.h"
#include "game/foundation/language/script_localization.h"

// A developer's button that shows which login server is asked, and switches between the test server and the public one.
class CloudSaveChanger : public Behaviour {
public:
    using NetState = LoginApi::NetState;
    bool switches = false;  // else it only shows

    void WhenStarted() override {
        button = GetInChildren<Button>(true);
        button->SetInteractable(switches);
        button->on_click.Add(this, &CloudSaveChanger::ClickSwitchBtn);
        LoginApi::Inst()->onNetChange.Add(this, &CloudSaveChanger::NetChange);
        // The event reports changes only, so the state already in force is drawn once by hand. The
        // button must have been found by then, because NetChange colours it.
        NetChange(LoginApi::Inst()->GetNetState());
    }

    void NetChange(NetState state) {
        const bool local = state == NetState::LocalNet, spare = state == NetState::SpareNet;
        Find("Text")->Get<Text>()->SetText(ScriptLocalization::Get(local   ? "account/net_local"
                                                                   : spare ? "account/net_spare"
                                                                           : "account/net_public"));
        button->Get<Image>()->colour = Colour::Hex(local ? 0x2cb070 : spare ? 0x4775f2 : 0xe02a52);
    }

    void ClickSwitchBtn() {
        const Ref<LoginApi> api = LoginApi::Inst();
        // Anything but LocalNet goes to LocalNet, so a press on the spare server leads there as
        // well and not to OutNet.
        api->ChangeNetState(api->GetNetState() == NetState::LocalNet ? NetState::OutNet : NetState::LocalNet);
    }

private:
    Ref<Button> button;
};
CLASS(CloudSaveChanger, Behaviour) {
    FIELDS(switches);
    PATHS("Text");
}
