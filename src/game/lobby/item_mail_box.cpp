/*
 * Keeps the picture of the box in step with the player's mails and opens the mail window on a
 * press. WhenCreated ties Refresh to the events of MailBoxManager, and WhenStarted picks the place
 * and draws the first state. Refresh holds no count of its own but reads the whole list each time.
 */
#include "game/lobby/item_mail_box.h"

#include "game/characters/controller.h"
#include "game/cloud/mail_box.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/util/events.h"
#include "game/objects/focus.h"
#include "game/run/music_manager.h"
#include "game/screens/home/mail_window.h"

CLASS(ItemMailBox, ObjectRoleAdapter) {
    FIELDS(NoEmailSprite, AllReadEmailSprite, NotReadEmailSprite, pos1, pos2);
    PATHS("tab");
}

void ItemMailBox::WhenCreated() {
    spriteRenderer = Get<SpriteRenderer>();
    tab = Find("tab");
    MailBoxManager& box = MailBoxManager::Instance();
    // What changed does not matter, as Refresh looks at the full list. There are two loops because
    // single mails and batches come with different callback types.
    for (Event<void(Mail)>* event : {&box.AddEmailCallback, &box.SetReadCallback, &box.RemoveEmailCallback})
        event->Add(this, [this](Mail) { Refresh(); });
    for (Event<void(Mails)>* event : {&box.RefleshAllEmail, &box.AddEmailsCallback, &box.SetReadsCallback, &box.RemoveEmailsCallback})
        event->Add(this, [this](Mails) { Refresh(); });
}

void ItemMailBox::WhenStarted() {
    SetPosition(PlayerSaveData::room_level >= 3 ? pos1 : pos2);
    // Mails that came before the box subscribed raise no event for it, so the first picture is
    // drawn here.
    Refresh();
    SimpleEventManager::Raise(EmailInitEvent());
}

void ItemMailBox::Refresh() {
    const Mails& mails = MailBoxManager::AlreadyGetEmails();
    const bool unread = std::any_of(mails.begin(), mails.end(), [](const Mail& mail) { return !mail->isRead; });
    // Emptiness is tested first: without mails unread is false too, and the box would look as if
    // all had been read.
    spriteRenderer->sprite = mails.empty() ? NoEmailSprite : unread ? NotReadEmailSprite : AllReadEmailSprite;
    tab->SetActive(unread);
}

void ItemMailBox::OnItemTrigger(Ref<RGController> controller) {
    if (!MailBoxManager::AlreadyGetEmails().empty()) return UIWindowMailBox::ShowWindow();
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
    // The second argument is the text for a missing term.
    const std::string empty = ScriptLocalization::Get("mailbox/empty_talk", LanguageUtil::IsChineseLanguage() ? "邮箱空空如也" : "...");
    Focus::Say(controller->object(), empty, 3);
    // The focus is given on entering, so he has to step up again to ask once more.
    CloseFocus(controller);
}
