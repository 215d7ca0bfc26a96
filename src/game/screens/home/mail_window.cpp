/*
 * Lists the player's mails, shows the chosen one with its gifts, and lets him claim or delete. The
 * mails belong to MailBoxManager: the buttons only ask it for a change, and its callbacks, hooked
 * up in WhenCreated, redraw what changed. Two things are shared by the methods here: rows, which
 * Fill rebuilds, and currectShowEmail, which Choose sets and both ShowMarks and ShowDetail read.
 * Show clears out expired mails before it opens, and fills the list only once the window is open.
 */
#include "game/screens/home/mail_window.h"

#include "game/account/real_name.h"
#include "game/data/tables/achieve_infos.h"
#include "game/data/tables/rewards.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/util/long_touch.h"
#include "game/hud/hud_canvas.h"
#include "game/windows/dialog.h"
#include "game/windows/navigation.h"
#include "game/windows/ui_util.h"

CLASS(UIWindowMailBox, RGUIWindow) {
    METHODS(GetAwardButtonMethod, GetAllAwardButtonMethod, DeleteButtonMethod, DeleteAllButtonMethod);
    PATHS("Emails/view/content", "EmialItem/Type", "EmialItem/AchieveIcon", "EmialItem/Read", "EmialItem/UnRead", "EmialItem/RemainTime",
          "EmialItem/chosen", "EmailDetails/TitleContent", "EmailDetails/SenderName", "EmailDetails/Details/view/content/text",
          "EmailDetails/Reward", "EmailDetails/Reward/Scroll View/RewardDetails", "GetReward", "Delete",
          "item_icon_proto/img_icon/flag_icon", "item_icon_proto/Text", "item_icon_proto/Image", "item_icon_proto/DecribeText/words");
}

static constexpr float letter_above_gifts = 138, letter_alone = 310;  // how much of the text is seen at once

// A window that already exists is used again; otherwise one is made under the canvas. With neither
// canvas nor prefab it only logs an error.
void UIWindowMailBox::ShowWindow() {
    Ref<UIWindowMailBox> window = FindOfType<UIWindowMailBox>(true);
    if (!window) {
        const Ref<UICanvas> screen = UICanvas::GetInstance();
        const Ref<Object> canvas = screen ? screen->object() : FindObject("Canvas");
        const Template prefab = canvas ? ResourcesUtil::Load("UIWindowEmail") : Template();
        if (!prefab) return LogError("There is no place for the mails");
        window = Clone(prefab, canvas)->Get<UIWindowMailBox>();
    }
    window->Show();
}

void UIWindowMailBox::WhenCreated() {
    RGUIWindow::WhenCreated();
    list = Find("Emails/view/content");
    cells = Find("EmailDetails/Reward/Scroll View/RewardDetails");
    // The patterns stay hidden and are only copied, so each copy has to be switched on by itself.
    for (const char* pattern : {"EmialItem", "item_icon_proto"}) Find(pattern)->SetActive(false);

    // Hooked up once, as the window is kept and reused. The callbacks also come while it is
    // closed, which is why AddRow and Removed look at awake.
    MailBoxManager& box = MailBoxManager::Instance();
    box.RefleshAllEmail.Add(this, [this](Mails mails) { Fill(std::move(mails)); });
    box.AddEmailCallback.Add(this, [this](Mail mail) { AddRow(mail); });
    box.RemoveEmailCallback.Add(this, [this](Mail) { Removed(); });
    box.RemoveEmailsCallback.Add(this, [this](Mails) { Removed(); });
    box.GetAwardCallback.Add(this, [this](Mail) { ShowDetail(); });
    box.GetAwardsCallback.Add(this, [this](Mails) { ShowDetail(); });
    box.SetReadCallback.Add(this, [this](Mail) { ShowMarks(); });
    box.SetReadsCallback.Add(this, [this](Mails) { ShowMarks(); });
}

void UIWindowMailBox::Show() {
    MailBoxManager& box = MailBoxManager::Instance();
    Mails expired;
    for (const Mail& mail : MailBoxManager::AlreadyGetEmails())
        if (mail->Expires() && mail->TimeLeft() == 0) expired.push_back(mail);
    // The expired ones are gathered first and removed together, so that the box's list doesn't
    // change under the loop.
    if (!expired.empty()) box.RemoveEmail(expired);
    // Sending the whole list through the callback is what reaches Fill.
    if (Open()) box.RefleshAllEmail(MailBoxManager::AlreadyGetEmails());
}

// --- The list ---

void UIWindowMailBox::Fill(Mails mails, int chosen) {
    // rows is emptied before the objects go, so it never holds a destroyed one.
    for (const Row& row : std::exchange(rows, {})) DestroyNow(row.object);
    currectShowEmail = nullptr;
    // Oldest first; mails of the same moment keep their order.
    std::stable_sort(mails.begin(), mails.end(), [](const Mail& a, const Mail& b) { return a->gengerateTime < b->gengerateTime; });
    for (const Mail& mail : mails) AddRow(mail);
    if (!rows.empty()) {
        // An index past the end falls back to the first row: 3 with three rows gives row 0.
        // Choosing also marks the mail as read.
        Choose(rows[chosen < int(rows.size()) ? std::size_t(chosen) : 0].mail);
        if (Uppermost() == this) SelectFirst(object());
    } else {
        ShowDetail();
        // Without mails there is nothing to show, so the window closes itself, also after the last
        // one was deleted.
        Hide();
    }
}

// A mail that arrives while the window is open goes to the end; the order by time is made only in
// Fill.
void UIWindowMailBox::AddRow(Mail mail) {
    if (!awake) return;  // the list is made anew when it opens
    const Ref<Object> row = Clone(Find("EmialItem"), list);
    row->SetActive(true);
    row->Get<Button>()->on_click.Add(this, [this, mail] { Choose(mail); });
    rows.push_back({mail, row});
    ShowRow(rows.back());
    ShowMarks();
}

// A mail for an achievement carries that achievement's id as its uid, and takes name and icon from
// it. If the table doesn't know the id, the mail's own title and the common icon serve.
void UIWindowMailBox::ShowRow(const Row& shown) {
    const auto& [mail, row] = shown;
    const AchievementInfo* feat =
        mail->emailType == EmailType::AchievementAward ? AchieveInfos::info().GetAchievementInfoById(mail->uid) : nullptr;
    row->Find("Type")->Get<Text>()->SetText(feat ? feat->GetLocalizedName() : mail->title.value_or(""));
    row->Find("AchieveIcon")->Get<Image>()->sprite = feat ? feat->icon : Sprite::Named("home_mail_box");

    // TimeLeft counts ten million to the second, so this many make an hour. 50 hours show as 2
    // days and 2 hours, 23 as hours alone, and less than one hour as 0.
    const std::int64_t hours = mail->Expires() ? mail->TimeLeft() / 36'000'000'000 : 0;
    const Ref<Object> left = row->Find("RemainTime");
    left->SetActive(mail->Expires());
    left->Get<Text>()->SetText(
        hours < 24 ? Format(ScriptLocalization::Get("mailbox/hours_left"), {std::to_string(hours)})
                   : Format(ScriptLocalization::Get("mailbox/days_left"), {std::to_string(hours / 24), std::to_string(hours % 24)}));
}

// Redraws a mail already in the list, found by identity and not by content. An unknown one is only
// logged, not added.
void UIWindowMailBox::OnRefleshEmail(const Mail& mail) {
    const auto row = std::find_if(rows.begin(), rows.end(), [&](const Row& each) { return each.mail == mail; });
    if (row == rows.end()) return LogError("OnRefleshEmail not exist email");
    if (mail == currectShowEmail) ShowDetail();
    ShowRow(*row);
    ShowMarks();
}

void UIWindowMailBox::SetupNavigation() { StartRoutine(LinkRows()); }
Routine UIWindowMailBox::LinkRows() {
    // The rows are read after the wait, so those added or replaced in the same frame are counted
    // correctly.
    co_await NextFrame{};
    std::vector<Ref<Object>> objects;
    for (const Row& row : rows) objects.push_back(row.object);
    UiNavigationLibrary::CalculateNavigation(objects);
}

// The next one takes its place, or the first if it was the last.
void UIWindowMailBox::Removed() {
    if (!awake) return;
    // The place must be found before Fill empties rows. With A, B, C and B removed, index 1 now
    // means C; with C removed, index 2 is past the end and Fill takes A.
    const auto shown = std::find_if(rows.begin(), rows.end(), [&](const Row& row) { return row.mail == currectShowEmail; });
    Fill(MailBoxManager::AlreadyGetEmails(), int(shown - rows.begin()));
}

void UIWindowMailBox::Choose(const Mail& mail) {
    // Set before the marks are drawn, since they compare each row with it. For an unread mail
    // SetRead's callback draws them, so ShowMarks is called directly only for one already read.
    currectShowEmail = mail;
    if (mail->isRead)
        ShowMarks();
    else
        MailBoxManager::Instance().SetRead(mail);
    ShowDetail();
    // Back to the top, or the new mail would open where the last one was scrolled to.
    for (const Ref<ScrollView>& view : Find("EmailDetails")->GetAllInChildren<ScrollView>()) view->SetPosition({0, 1});
}

// Goes over every row, because a choice changes two of them: the new one and the one before.
void UIWindowMailBox::ShowMarks() {
    for (const Row& row : rows) {
        row.object->Find("Read")->SetActive(row.mail->isRead);
        row.object->Find("UnRead")->SetActive(!row.mail->isRead);
        row.object->Find("chosen")->SetActive(row.mail == currectShowEmail);
        row.object->Get<Button>()->first = row.mail == currectShowEmail;
    }
}

// --- The chosen one ---

void UIWindowMailBox::ShowDetail() {
    // Works without a chosen mail too: texts, gifts and buttons are then cleared away.
    const Mail mail = currectShowEmail;
    Label("EmailDetails/TitleContent")->SetText(mail ? mail->title.value_or("") : "");
    Label("EmailDetails/SenderName")->SetText(mail ? mail->sender.value_or("") : "");
    Label("EmailDetails/Details/view/content/text")->SetText(mail ? mail->details.value_or("") : "");
    while (cells->ChildCount() > 0) DestroyNow(cells->Child(0));
    const bool gift = mail && mail->HasAward(), claimed = gift && mail->isAwarded;
    const bool waits = gift && MailBoxManager::WaitsForUpdate(mail);
    Find("Delete")->SetActive(bool(mail));
    // Only a gift that is neither claimed nor waiting for an update can be taken.
    Find("GetReward")->SetActive(gift && !claimed && !waits);
    Find("EmailDetails/Reward")->SetActive(gift);
    const Ref<Place> letter = Find("EmailDetails/Details")->Get<Place>();
    letter->SetSize({letter->size.x, gift ? letter_above_gifts : letter_alone});
    // The rest is about gifts, and their part of the window is already hidden.
    if (!gift) return;
    if (const auto package = MailBoxManager::GetGiftPackage(mail))
        for (const std::shared_ptr<IRewardable>& reward : AwardManager::GetRewardables(*package)) AddCell(*reward);
    if (claimed)
        for (int i = 0; i < cells->ChildCount(); ++i)
            for (const char* part : {"img_icon", "img_icon/flag_icon", "Text", "DecribeText/words"})
                cells->Child(i)->Find(part)->Get<Graphic>()->colour = {.5f, .5f, .5f};
    // Claimed comes before waiting if both hold. With no state the title stands without brackets.
    const std::string state = claimed ? "mailbox/got_reward" : waits ? "mailbox/waits_for_update" : "";
    Label("EmailDetails/Reward")
        ->SetText(ScriptLocalization::Get("officer/reward_title") + (state.empty() ? "" : " (" + ScriptLocalization::Get(state) + ")"));
}

void UIWindowMailBox::AddCell(const IRewardable& reward) {
    const Ref<Object> cell = Clone(Find("item_icon_proto"), cells), flag = cell->Find("img_icon/flag_icon");
    cell->SetActive(true);
    cell->Find("img_icon")->Get<Image>()->sprite = reward.GetSprite();
    flag->Get<Image>()->sprite = reward.GetFlag();
    flag->SetActive(bool(reward.GetFlag()));
    // The number is left out for a single piece.
    cell->Find("Text")->Get<Text>()->SetText(reward.GetName() + (reward.GetCount() > 1 ? "\n× " + std::to_string(reward.GetCount()) : ""));
    const Ref<Object> name = cell->Find("DecribeText");
    name->Find("words")->Get<Text>()->SetText(reward.GetName());
    // The name is seen only as long as the finger stays on the cell.
    cell->Find("Image")->Get<LongTouch>()->onLongTouch = [name](bool held) { name->SetActive(held); };
}

// A factor of 0 means that he may earn nothing at present; he is told so, and the gift stays
// unclaimed in the mail.
bool UIWindowMailBox::MayEarn() {
    if (RealNameUtil::IncomeFactor() != 0) return true;
    UiUtil::ShowTempMessage(object(), "anti/fail_to_get", 6, true);
    return false;
}

void UIWindowMailBox::GetAwardButtonMethod() {
    if (!awake || !MayEarn() || !currectShowEmail || !currectShowEmail->HasAward() || currectShowEmail->isAwarded) return;
    // Nothing is redrawn here: GetAwardCallback leads to ShowDetail, which greys the gifts and
    // hides the button.
    MailBoxManager::Instance().GetAward(currectShowEmail);
}

void UIWindowMailBox::GetAllAwardButtonMethod() {
    if (!awake || !MayEarn()) return;
    Mails gifts;
    // Gifts that wait for an update are passed over and stay in the box for later.
    for (const Mail& mail : MailBoxManager::AlreadyGetEmails())
        if (mail->HasAward() && !mail->isAwarded && !MailBoxManager::WaitsForUpdate(mail)) gifts.push_back(mail);
    if (gifts.empty()) return Log("all email is awarded");
    MailBoxManager::Instance().GetAward(gifts);
    // Claimed this way, the mails were perhaps never opened, so they are marked as read here.
    MailBoxManager::Instance().SetRead(gifts);
}

// Asks first only if one of the mails still holds an unclaimed gift. The list is copied into
// remove because the dialog is answered after this method has returned.
void UIWindowMailBox::Delete(const Mails& mails) {
    const auto remove = [mails] { MailBoxManager::Instance().RemoveEmail(mails); };
    if (std::all_of(mails.begin(), mails.end(), [](const Mail& mail) { return mail->isAwarded || !mail->HasAward(); })) return remove();
    const std::string title = ScriptLocalization::Get("mailbox/delete"), question = ScriptLocalization::Get("mailbox/really_delete");
    UIWindowDialog::ShowDialog(object(), title, question, remove)->SuggestNo();
}
void UIWindowMailBox::DeleteButtonMethod() {
    if (awake && currectShowEmail) Delete({currectShowEmail});
}
void UIWindowMailBox::DeleteAllButtonMethod() {
    if (!awake) return;
    Mails done;
    // A mail that was read but whose gift is unclaimed is included, and it is what makes Delete
    // ask.
    for (const Mail& mail : MailBoxManager::AlreadyGetEmails())
        if (mail->isAwarded || mail->isRead) done.push_back(mail);
    if (done.empty()) return Log("awardedOrReadEmails is empty");
    Delete(done);
}
