#include "game/lobby/item_mail_box.h"

#include "game/characters/controller.h"
#include "game/cloud/mail_box.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/run/events.h"
#include "game/foundation/run/music_manager.h"
#include "game/screens/home/mail_window.h"

CLASS(ItemMailBox, RGItem) {
    FIELDS(NoEmailSprite, AllReadEmailSprite, NotReadEmailSprite);
    PATHS("tab");
}

void ItemMailBox::WhenCreated() {
    spriteRenderer = Get<SpriteRenderer>();
    tab = Find("tab");
    MailBoxManager& box = MailBoxManager::Instance();
    for (Event<void(Mail)>* event : {&box.AddEmailCallback, &box.SetReadCallback, &box.RemoveEmailCallback})
        event->Add(this, [this](Mail) { Refresh(); });
    for (Event<void(Mails)>* event : {&box.RefleshAllEmail, &box.SetReadsCallback, &box.RemoveEmailsCallback})
        event->Add(this, [this](Mails) { Refresh(); });
}

void ItemMailBox::WhenStarted() {
    RGItem::WhenStarted();
    Refresh();
    SimpleEventManager::Raise(EmailInitEvent());
}

void ItemMailBox::Refresh() {
    const Mails& mails = MailBoxManager::AlreadyGetEmails();
    const bool unread = std::any_of(mails.begin(), mails.end(), [](const Mail& mail) { return !mail->isRead; });
    spriteRenderer->sprite = mails.empty() ? NoEmailSprite : unread ? NotReadEmailSprite : AllReadEmailSprite;
    tab->SetActive(unread);
}

void ItemMailBox::OnItemTriggerSuccess(Ref<RGController> controller) {
    if (!RGController::IsLocalPlayer(controller)) return;
    if (!MailBoxManager::AlreadyGetEmails().empty()) return UIWindowMailBox::ShowWindow();
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
    ShowTalk(controller->object(), ScriptLocalization::Get("mailbox/empty_talk", "..."));
}
