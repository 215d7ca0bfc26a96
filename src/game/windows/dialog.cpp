/*
 * Builds question and notice windows from one shared prefab, and runs the delay on an agree
 * button. ShowDialog clones the prefab, fills in the texts, stores the callbacks and only then
 * opens the window; a tap later hands the matching callback to LeaveFor. UIWindowTips reuses the
 * prefab with a single button and its own handler. DelayConfirm sits on an object that is already
 * there, hides it when answered, and tells its listeners.
 */
#include "game/windows/dialog.h"

#include "engine/content/translated.h"
#include "game/foundation/content/resources_util.h"
#include "game/run/music_manager.h"
#include "game/windows/colours.h"

CLASS(UIWindowDialog, RGUIWindow) {
    METHODS(OnClickConfirm, OnClickCancel);
    PATHS("title/Text", "content/Text", "btn_confirm/face/label", "btn_cancel/face/label");
}
CLASS(UIWindowTips, RGUIWindow) { METHODS(OnClickConfirm); }
CLASS(DelayConfirm, Behaviour) {
    FIELDS(NeedDealyTime, DelayTime, DefaultAgreeString, AgreeButton, DisagreeButton);
    METHODS(OnClickAgree, OnClickDisagree);
}

// Texts from servers write line breaks as two letters.
static std::string WithLineBreaks(std::string text) {
    // Each pair of letters shrinks to one character, and ++at steps past it, so the search goes on
    // behind the new break.
    for (std::size_t at = 0; (at = text.find("\\n", at)) != text.npos; ++at) text.replace(at, 2, "\n");
    return text;
}
static Ref<Object> Dialog(const Ref<Object>& parent) {
    const Ref<Object> window = Clone(ResourcesUtil::Load("window_dialog"), parent);
    window->SetAsLastSibling();
    return window;
}
// It stands alone in the middle.
static void Alone(const Ref<Object>& window, const std::string& button, const std::string& hidden) {
    window->Find(hidden)->SetActive(false);
    // Anchors and pivot are set before the position, which is measured from them. With its centre
    // 70 from the anchor and a height of 130, the button's near edge lies 70 - 65 = 5 away.
    const Ref<Place> place = window->Find(button)->Get<Place>();
    place->SetAnchors({.5f, 0}, {.5f, 0});
    place->pivot = {.5f, .5f};
    place->SetAt({0, 70});
    place->SetSize({200, 130});
    window->Find(button + "/face/label")->Get<Translated>()->Say("ui/ok");  // nothing was asked
}

void UIWindowDialog::WhenCreated() {
    // Found on creation, because ShowDialog writes to both texts right after cloning.
    title = Find("title/Text")->Get<Text>();
    content = Find("content/Text")->Get<Text>();
}
Ref<UIWindowDialog> UIWindowDialog::ShowDialog(Ref<Object> parent, const std::string& title, const std::string& content,
                                               std::function<void()> onConfirm, std::function<void()> onCancel, int hideConfirmOrCancel) {
    const Ref<Object> window = Dialog(parent);
    const Ref<UIWindowDialog> dialog = window->Get<UIWindowDialog>();
    dialog->title->SetText(WithLineBreaks(title));
    dialog->content->SetText(WithLineBreaks(content));
    dialog->onConfirm = std::move(onConfirm);
    dialog->onCancel = std::move(onCancel);
    if (hideConfirmOrCancel == 1) Alone(window, "btn_cancel", "btn_confirm");
    if (hideConfirmOrCancel == 2) Alone(window, "btn_confirm", "btn_cancel");
    dialog->Open();
    return dialog;
}
void UIWindowDialog::SuggestNo() {
    ColorManager::Gild(Find("btn_confirm"), false);
    ColorManager::Gild(Find("btn_cancel"), true);
    // Gild only marks which button is first; the selection has to be moved afterwards.
    SelectFirst(object());
}
void UIWindowDialog::OnClickConfirm() { Answer(onConfirm); }
void UIWindowDialog::OnClickCancel() { Answer(onCancel); }
void UIWindowDialog::CloseBtnClick() {
    // Closing counts as the answer no. Where the cancelling button is hidden, closing runs
    // onConfirm instead, so the caller still hears that the window is done.
    if (Find("btn_cancel")->ActiveSelf())
        OnClickCancel();
    else
        OnClickConfirm();
}
void UIWindowDialog::Answer(std::function<void()>& action) {
    // The sound depends on LeaveFor: an answer that it turns down stays silent.
    if (LeaveFor(action)) RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button);
}

Ref<UIWindowTips> UIWindowTips::ShowDialog(Ref<Object> parent, const std::string& title, const std::string& content,
                                           std::function<void()> onConfirm) {
    const Ref<Object> window = Dialog(parent);
    // The prefab is made for UIWindowDialog, so this component may have to be added, and its texts
    // are looked up here.
    const Ref<UIWindowTips> tips = window->GetOrAdd<UIWindowTips>();
    tips->title = window->Find("title/Text")->Get<Text>();
    tips->content = window->Find("content/Text")->Get<Text>();
    tips->title->SetText(WithLineBreaks(title));
    tips->content->SetText(WithLineBreaks(content));
    tips->onConfirm = std::move(onConfirm);
    Alone(window, "btn_confirm", "btn_cancel");
    const Ref<Button> button = window->Find("btn_confirm")->Get<Button>();
    // Replaces the prefab's handlers, so that a tap reaches this component and its onConfirm.
    // Clearing the button's sound keeps the tap silent.
    button->on = {Handler::Of("UIWindowTips.OnClickConfirm")};
    button->sound.clear();
    tips->Open();
    return tips;
}
Ref<UIWindowTips> UIWindowTips::ShowDialog(Ref<Object> parent, const std::string& title, const std::string& content, int fontSize,
                                           std::function<void()> onConfirm) {
    const Ref<UIWindowTips> tips = ShowDialog(parent, title, content, std::move(onConfirm));
    // The other overload has already opened the window; only the size of the content changes, not
    // that of the heading.
    tips->content->size = float(fontSize);
    return tips;
}
void UIWindowTips::OnClickConfirm() { LeaveFor(onConfirm); }

void DelayConfirm::WhenStarted() {
    if (AgreeButton) AgreeButton->on_click.Add(this, &DelayConfirm::OnClickAgree);
    if (DisagreeButton) DisagreeButton->on_click.Add(this, &DelayConfirm::OnClickDisagree);
}
void DelayConfirm::WhenEnabled() {
    // Without a delay or an agree button no countdown is made, and OnClickAgree then lets the
    // first tap through.
    if (!NeedDealyTime || DelayTime <= 0 || !AgreeButton) return;
    countdown = AgreeButton->object()->GetOrAdd<CountdownButton>();
    // The term must be set before Begin, which writes the label at once.
    countdown->term = DefaultAgreeString;
    countdown->Begin(DelayTime);
}
void DelayConfirm::OnClickAgree() {
    // Taps during the countdown are dropped, and the window stays. Disagreeing never waits.
    if (countdown && !countdown->Ready()) return;
    // Hidden before the listeners are told, so that one of them may show the object again without
    // having it hidden afterwards.
    object()->SetActive(false);
    afterAgreeClick();
}
void DelayConfirm::OnClickDisagree() {
    object()->SetActive(false);
    afterDisagreeClick();
}
