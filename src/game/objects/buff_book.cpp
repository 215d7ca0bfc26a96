/*
 * Gives a book its talent, shows what it teaches and hands it to the hero who uses it. The talent
 * is drawn when the seed arrives, unless the template fixes it, and the icon follows each draw.
 * Triggerable decides whether a hero can use the book; success changes the run's data and removes
 * the book, failure only says why.
 */
#include "game/objects/buff_book.h"

#include "game/characters/controller.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"
#include "game/run/music_manager.h"

emBuff ItemBuffBook::GetValidBuffIndex(const std::vector<std::string>& excluded, RGRandom* stream) {
    std::vector<emBuff> candidates = BattleData::data().TalentsToLearn();
    // Names are compared in lower case, so an entry with a capital letter in `excluded` would keep
    // nothing out.
    std::erase_if(candidates,
                  [&](emBuff talent) { return std::find(excluded.begin(), excluded.end(), LowerCase(NameOf(talent))) != excluded.end(); });
    return RandomUtil::GetRandomObject(candidates, stream ? stream : &rg_random);
}

void ItemBuffBook::OnSetRGRandomSeed(int) {
    // The draw takes from rg_random, so it waits for the seed.
    if (setupOnStart) ResetBuffType();
}
void ItemBuffBook::ResetBuffType() {
    if (use_target_buff)
        RefreshBuffIcon();
    else
        ResetBuffType({}, nullptr);
}
void ItemBuffBook::ResetBuffType(const std::vector<std::string>& excluded, RGRandom* stream) {
    buff = GetValidBuffIndex(excluded, stream);
    RefreshBuffIcon();
}

void ItemBuffBook::RefreshBuffIcon() {
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    // Without a canvas or a sprite for this talent the book keeps the picture it has.
    if (const Sprite icon = canvas ? canvas->GetBuffSprite(int(buff)) : Sprite()) Find("img")->Get<SpriteRenderer>()->sprite = icon;
}
void ItemBuffBook::ShowBuffInfo() {
    const std::string info = buff == emBuff::None ? ScriptLocalization::Get("item/blank_book_desc") : NameUtil::GetTalentInfo(buff);
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowItemInfo(info);
}

void ItemBuffBook::TriggerEnter(Ref<Collider> other) {
    RGItem::TriggerEnter(other);
    // The panel belongs to this device's screen, so a friend who walks up to the book doesn't open
    // it.
    if (RGController::IsLocalPlayer(Focus::HeroOf(other))) ShowBuffInfo();
}
void ItemBuffBook::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::LeaveWithPanel(hero, object());
}

// A blank book passes without a look at the run, as it teaches nothing that could be a repeat.
bool ItemBuffBook::Triggerable(Ref<RGController>) { return buff == emBuff::None || BattleData::data().CanLearn(buff); }

void ItemBuffBook::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    BattleData& run = BattleData::data();
    if (buff == emBuff::None)
        ++run.buffCount;
    else if (run.IsDefenceMode())
        run.LearnBuff(buff, true);
    else
        run.LearnBuffAddition(buff, true);
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Buy);
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) {
        // Only the reader's own device closes the panel; the icon below appears over the reader's
        // hero on the others, too.
        if (controller->IsLocalPlayer()) canvas->HideItemInfo();
        canvas->ShowBuff(controller->object(), int(buff), 2.25f, 1.5f);
        canvas->UpdatePauseInfo();
    }
    Destroy(object());
}
void ItemBuffBook::OnItemTriggerFail(Ref<RGController> controller) {
    // A talent that the run has already gets its own words; any other refusal gets the general
    // ones.
    ShowTalk(controller->object(), ScriptLocalization::Get(BattleData::data().HasBuff(buff) ? "I_buff_repeat" : "item/no_use"));
    Focus::HideLabels();
    controller->SetItemtf({});
}

CLASS(ItemBuffBook, RGItem) {
    FIELDS(buff, setupOnStart, use_target_buff);
    PATHS("img");
}
