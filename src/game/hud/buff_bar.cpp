/*
 * Offers talents between two levels and teaches the one chosen. The host, or a lone player, draws
 * them with a seeded generator if NeedAddBuff allows it, sends them to the others in a shared game
 * and decides in Confirm; a guest draws nothing and shows what HostOffers and HostHasChosen bring.
 * Clicks, stick and buttons all go through BtnClick, where the first choice of a card highlights
 * it and a second confirms it. can_click is set by Offer and cleared by ShowTaken, so choices
 * count only between the two.
 */
#include "game/hud/buff_bar.h"

#include <algorithm>

#include "engine/content/checks.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/shown_by.h"
#include "game/multiplayer/game_hub.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/screens/run/loading.h"
#include "game/screens/run/pause_window.h"

CLASS(UIBuffBar, Behaviour) {
    FIELDS(audio_clip, buff_img_list);
    METHODS(BtnClick, StartLoad);
    PATHS("back/heading/label", "back/how", "target", "grid/buff1", "grid/buff2", "grid/buff3", "grid/buff4", "grid/buff5");
}

static constexpr int middle = UIBuffBar::slots / 2;

// Arrows, stick and cross, to the left or to the right.
static int Leaning() {
    const float tilt = Input::Axis("Horizontal");
    return tilt > .5f ? 1 : tilt < -.5f ? -1 : 0;
}

void UIBuffBar::WhenCreated() {
    if (const Ref<Object> screen = FindObject("/Loading_img")) ui_loading = screen->Get<UILoading>();
    if (!ui_loading) ui_loading = FindOfType<UILoading>();
    target = Find("target")->Get<Place>();
    buff_grid = Find("grid");
    if (const Ref<Object> parent = object()->Parent()) {
        if (const Ref<Object> tip = parent->Find("Tip")) text_tip = tip->Get<Text>();
        anim = parent->Get<Animator>();
    }
    for (const char* arrow : {"rightArrow", "leftArrow"})
        if (const Ref<Object> hidden = Find(arrow)) hidden->SetActive(false);
}

void UIBuffBar::WhenStarted() {
    // The count is odd, so the cards stay centred: 3 shows slots 1 to 3, 5 shows all and 1 only
    // slot 2. Both factors together cancel out.
    buffCount = 3 + (GameUtil::HasFactor(emBattleFactor::MoreChoice) ? 2 : 0) - (GameUtil::HasFactor(emBattleFactor::LessChoice) ? 2 : 0);
    for (int slot = 0; slot < slots; ++slot) buff_grid->Child(slot)->SetActive(std::abs(slot - middle) <= buffCount / 2);
    // A guest takes the host's offer from the hub if it is already there.
    if (NetControllerManager::Inst()->isClient()) {
        if (const auto& early = RGGameInfo::Inst()->hub().talents()) HostOffers(early->offered);
    } else if (NeedAddBuff()) {
        // Seeded right before the draw, so that the same seed in the same state of the run gives
        // the same offer.
        rg_random.SetRandomSeed(RGGameInfo::Inst()->sample_random_seed);
        GetBuffIndex();
        Offer();
        if (GameUtil::IsMultiGame()) RGGameInfo::Inst()->SendTalentsMessage(buff_index);
    }
    if (ui_loading) ui_loading->UpdateRandomSeed();
}

void UIBuffBar::HostOffers(std::span<const int> talents) {
    if (can_click) return;
    buff_index.assign(talents.begin(), talents.end());
    Offer();
    Find("back/heading/label")->Get<Text>()->SetText(ScriptLocalization::Get("talents/hosts_heading"));
    Find("back/how")->Get<Text>()->SetText(ScriptLocalization::Get("talents/how_to_read"));
    if (anim) anim->SetBool("show", true);
    if (text_tip) text_tip->SetText(ScriptLocalization::Get("multi/host_chooses"));
}

bool UIBuffBar::NeedAddBuff() {
    const BattleData& run = BattleData::data();
    const int held = int(run.buffs.size()), open = run.buffCount - held, level = RGGameProcess::Inst()->this_index;
    if (run.IsDefenceMode() || open < 1 || level < 2) return false;
    if (run.GetMark(talent_level) == level) return false;  // a run that goes on passes this screen again
    // One from each of these levels on; sooner if many places are open.
    static constexpr int from[] = {2, 4, 6, 9, 11};
    // With one talent held and two places open, level 3 passes k = 0 and stops at 3 < 4, while
    // level 4 gets an offer. With one held and five places open, k = 0 already allows one at level
    // 2.
    for (int k = 0; k < 5; ++k) {
        if (level < from[k]) return false;
        if (held <= k || open >= 5 - k) return true;
    }
    return true;
}

void UIBuffBar::GetBuffIndex() {
    const BattleData& run = BattleData::data();
    random_list.clear();
    for (int talent = 1; talent < int(emBuff::Count); ++talent)
        if (std::ranges::count(run.buffs, emBuff(talent)) == 0) random_list.push_back(talent);
    // A slot stays at -1 if its card is hidden or the list runs out, so WhenStarted has to switch
    // the cards on and off before this is called.
    buff_index.assign(slots, -1);
    for (int slot = 0; slot < slots; ++slot)
        // What was learnt elsewhere is passed over only when it is drawn: then one seed still offers the same others.
        while (buff_grid->Child(slot)->ActiveSelf() && buff_index[slot] < 0 && !random_list.empty()) {
            const auto drawn = random_list.begin() + rg_random.Range(0, int(random_list.size()));
            if (run.CanLearn(emBuff(*drawn))) buff_index[slot] = *drawn;
            // Struck off whether taken or refused, so no talent is drawn twice and the loop must
            // end.
            random_list.erase(drawn);
        }
}

void UIBuffBar::Offer() {
    for (int slot = 0; slot < slots; ++slot) {
        const int talent = buff_index[slot];
        if (talent < 1) continue;
        const Ref<Object> card = buff_grid->Child(slot);
        // Past the end of the list the card keeps the picture it had; the name is still set.
        if (talent < int(buff_img_list.size())) card->Find("img")->Get<Image>()->sprite = buff_img_list[talent];
        card->Find("name")->Get<Text>()->SetText(NameUtil::GetTalentName(emBuff(talent)));
    }
    can_click = true;
}

void UIBuffBar::FocusOn(int slot) {
    if (slot < 0 || slot >= slots || !can_click || !text_tip) return;
    const int buff = buff_index[slot];
    text_tip->SetText(buff < 1 ? "" : NameUtil::GetTalentInfo(emBuff(buff)));
}
void UIBuffBar::OnHighlightChanged(Ref<Object>, Ref<Object> current) {
    // Cards are named from buff1, slots count from 0: buff3 is slot 2. Anything else leaves the
    // focus where it was.
    for (int slot = 0; slot < slots; ++slot)
        if (current && current->name == "buff" + std::to_string(slot + 1)) focus_index = slot;
    Log("focus_index " + std::to_string(focus_index));
    if (focus_index >= 0 && focus_index < int(buff_index.size())) Log("buff_index " + std::to_string(buff_index[focus_index]));
    FocusOn(focus_index);
}

void UIBuffBar::BtnClick(int slot) {
    if (!can_click || slot < 0 || slot >= slots) return;
    if (slot == focus_index)
        Confirm();
    else
        Highlight(slot);
}
void UIBuffBar::Highlight(int slot) {
    const Ref<Object> last = focus_index < 0 ? Ref<Object>() : buff_grid->Child(focus_index), card = buff_grid->Child(slot);
    target->object()->SetActive(true);
    target->SetPosition({card->Position().x, target->Position().y});
    OnHighlightChanged(last, card);
}
void UIBuffBar::Confirm() {
    if (NetControllerManager::Inst()->isClient()) {
        if (text_tip) text_tip->SetText(ScriptLocalization::Get("multi/host_chooses"));
        return;
    }
    const int buff = buff_index[focus_index];
    // An empty slot teaches nothing and sets no mark, yet the choice still ends and StartLoad
    // follows.
    if (buff > 0) {
        RGGameProcess::Inst()->LearnBuff(buff);
        BattleData::data().marks[talent_level] = RGGameProcess::Inst()->this_index;
        RGGameProcess::Inst()->SaveBuffChoice();
    }
    ShowTaken(focus_index);
    // ShowTaken has cleared can_click, so no second choice can be made during this wait.
    CallLater("StartLoad", 1);
    if (GameUtil::IsMultiGame()) RGGameInfo::Inst()->SendSelectBuffMessage(buff);
}

void UIBuffBar::HostHasChosen(int buff) {
    const auto offered = std::ranges::find(buff_index, buff);
    // A talent that isn't on offer here, or one that comes after the choice was shown, is ignored.
    if (!can_click || offered == buff_index.end()) return;
    const int slot = int(offered - buff_index.begin());
    // Before ShowTaken, since FocusOn does nothing once can_click is cleared.
    FocusOn(slot);
    ShowTaken(slot);
}

// Its card grows, and the others go.
void UIBuffBar::ShowTaken(int taken) {
    can_click = false;
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    // Triggers count from 1 as the cards do: slot 0 plays get_buff_1.
    if (anim) anim->SetTrigger("get_buff_" + std::to_string(taken + 1));
    for (int slot = 0; slot < slots; ++slot)
        if (const Ref<Animator> other = buff_grid->Child(slot)->Get<Animator>(); other && slot != taken) other->SetTrigger("fade");
    target->object()->SetActive(false);
}
void UIBuffBar::StartLoad() {
    if (ui_loading) ui_loading->StartLoad();
}

void UIBuffBar::Move(int steps) {
    // The first move lands on the middle whichever way it goes. Later ones stop at the last card
    // shown: of three cards, slot 3 and a step right give 4, two from the middle where one is
    // allowed.
    const int slot = focus_index < 0 ? middle : focus_index + steps;
    if (steps != 0 && slot != focus_index && std::abs(slot - middle) <= buffCount / 2) BtnClick(slot);
}

void UIBuffBar::EveryFrame() {
    // Read even while the screen doesn't answer, so that a stick already held by then isn't taken
    // for a new move.
    const int leaned = std::exchange(leaning, Leaning());
    if (!ShownBy::Answers(object())) return;  // whoever still runs through the portal, or presses its button, chooses nothing
    if (leaning != leaned) Move(leaning);
    Move(Input::ButtonDown("BtnR") - Input::ButtonDown("BtnL"));
    // The pad's A is both, and counts once.
    if (Input::ButtonDown("BtnA") || Input::ButtonDown("Submit")) BtnClick(focus_index < 0 ? middle : focus_index);
}

// A talent without these would be offered as a blank card.
static const bool checked = AddContentCheck("talents", [](ContentReport& report) {
    if (!Content::HasTemplate("buff_bar") || !Content::HasTemplate("window_pause")) return;
    const Template bar = Content::FindTemplate("buff_bar"), pause = Content::FindTemplate("window_pause");
    const auto& offered = bar->Get<UIBuffBar>()->buff_img_list;
    const auto& known = pause->Get<UIWindowPause>()->buff_sprite_list;
    // Talents start at 1, as in GetBuffIndex, and index both picture lists directly, so entry 0 of
    // a list isn't looked at.
    for (int talent = 1; talent < int(emBuff::Count); ++talent) {
        const std::string whose = " of the talent " + NameOf(emBuff(talent)) + ".";
        for (const char* beginning : {"talents/name_", "Buff_info_"})
            if (const std::string term = NameUtil::TalentTerm(beginning, emBuff(talent)); !Content::HasText(term))
                report.Wrong(bar->name, "There is no text \"" + term + "\"" + whose);
        if (talent >= int(offered.size()) || !offered[talent]) report.Wrong(bar->name, "buff_img_list lacks the picture" + whose);
        if (talent >= int(known.size()) || !known[talent]) report.Wrong(pause->name, "buff_sprite_list lacks the picture" + whose);
    }
});
