/*
 * Asks for consent before play and keeps the answer as text in the preferences, under the tag that
 * the config names. HandleDefaultPrivacyConfig sets whether a build asks at all; ShowWindow looks
 * only at the stored answer and returns if it is yes. Fill writes the text and labels one button
 * per link, and OpenLink finds its page by the same index, so the buttons must keep the order of
 * linkDataList. Agree stores yes and closes; Disagree stores no and quits.
 */
#include "game/account/limits/privacy.h"

#include <regex>

#include "engine/app/addresses.h"
#include "engine/interface/fingers.h"
#include "game/cloud/config_documents.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/sdk_config.h"
#include "game/windows/dialog.h"

CLASS(UIWindowShowPrivacyPolicy, NoticeWindow) {
    METHODS(Agree, Disagree, OpenLink);
    PATHS("panel/content/Text", "panel/links");
}

void PrivacyPolicyUtil::HandleDefaultPrivacyConfig() {
    PrivatePrivacyConfig& config = *PrivatePrivacyConfig::config();
    config.needShow = ChannelConfig::Brightline() && !ChannelConfig::IsBazaar() && !ChannelConfig::IsHuaWeiOutseas();
    if (SdkConfigManager_RunTime::config().agentName == "Pellmar") config.LinkTo(BuildSettings::Text("publisher_privacy_site"));
}
bool PrivacyPolicyUtil::NeedShowPrivacyPolicy() { return PrivatePrivacyConfig::config()->needShow; }
// Without a stored answer "False" is read, so a first launch counts as not agreed.
bool PrivacyPolicyUtil::HasAgreePrivacyPolicy() { return ReadBool(Preferences::GetText(PrivatePrivacyConfig::config()->showTag, "False")); }
void PrivacyPolicyUtil::SetHasAgreePrivacyPolicy(bool agreed) {
    Preferences::SetText(PrivatePrivacyConfig::config()->showTag, BoolText(agreed));
}

void UIWindowShowPrivacyPolicy::ShowWindow(const Ref<Object>& parent) {
    if (PrivacyPolicyUtil::HasAgreePrivacyPolicy()) return;
    const Ref<UIWindowShowPrivacyPolicy> window = Make<UIWindowShowPrivacyPolicy>(m_name, parent, m_name);
    const PrivatePrivacyConfig& config = *PrivatePrivacyConfig::config();
    const Ref<Text> text = window->Find("panel/content/Text")->Get<Text>();
    text->size = float(config.contentfontSize);
    // The text fills its area but for a margin above and on the right.
    const Vec2 margin{15, float(config.topValue)};
    text->Get<Place>()->SetSize(-margin);
    // Moving by half of what was cut leaves the left and bottom edges in place: a topValue of 40
    // takes 15 and 40 off the size and moves the text by -7.5 and -20.
    text->Get<Place>()->SetAt(-margin / 2);
    window->Fill();
}

void UIWindowShowPrivacyPolicy::Fill() {
    language = LanguageUtil::CurrentLanguage();
    static const std::regex anchor("<a href=[^>]*>(.*?)</a>");
    // The lazy group ends at the nearest closing tag, so two links in one line stay two. Only
    // their words are kept, in colour; the address is dropped, as the buttons open the pages.
    const std::string words = std::regex_replace(PrivatePrivacyConfig::GetContentWithUrlData(), anchor, "<color=#4fd8f0>$1</color>");
    Find("panel/content/Text")->Get<Text>()->SetText(words);

    const std::vector<linkData>& links = PrivatePrivacyConfig::config()->linkDataList;
    const Ref<Object> buttons = Find("panel/links");
    for (int i = 0; i < buttons->ChildCount(); ++i) {
        // Buttons beyond the last link are hidden: with 2 links, only 0 and 1 show.
        buttons->Child(i)->SetActive(i < int(links.size()));
        if (i < int(links.size())) buttons->Child(i)->GetInChildren<Text>(true)->SetText(links[i].Word());
    }
}

void UIWindowShowPrivacyPolicy::EveryFrame() {
    if (language != LanguageUtil::CurrentLanguage()) Fill();
    if (awake) Fingers::StayIn(object());  // scenes change below it, and take the selection with them
}

// Where there is no page to open, the game has the words itself.
void UIWindowShowPrivacyPolicy::OpenLink(int index) {
    const linkData link = PrivatePrivacyConfig::config()->linkDataList.at(index);
    if (IsWebAddress(link.link)) return void(OpenAddress(link.link));
    UIWindowTips::ShowDialog(object(), link.Word(), ScriptLocalization::Get("privacy/page/" + link.nameKey));
}

void UIWindowShowPrivacyPolicy::Agree() {
    PrivacyPolicyUtil::SetHasAgreePrivacyPolicy(true);
    Dismiss();
}

void UIWindowShowPrivacyPolicy::Disagree() {
    PrivacyPolicyUtil::SetHasAgreePrivacyPolicy(false);
    Log("Quit game");
    Application::Quit();
}
