/*
 * Shows a hero's numbers, stars and portrait, and passes taps in the hero room on to the choice
 * window. Each display collects its child objects by name or position when created, and its later
 * calls rely on those lists, so the children must match. Numbers and stars are handed in by the
 * caller as hero and level. Grey figures and portraits instead read the saved heroes once at the
 * start; a later unlock has to be reported through UnLockChar or GetUnLock.
 */
#include "game/screens/home/hero_widgets.h"

#include "game/characters/controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/save_manager.h"
#include "game/run/game_process.h"
#include "game/screens/home/hero_choice.h"

CLASS(UIHeroInfo, Behaviour) {}
CLASS(UILevelBar, Behaviour) { FIELDS(color_list); }
CLASS(RGCharGray, Behaviour) {
    FIELDS(index);
    METHODS(UnLockChar);
}
CLASS(UIBtnChoseHero, Behaviour) {
    FIELDS(index);
    METHODS(BtnClick);
}
CLASS(UIBtnStart, Behaviour) { METHODS(OnBtnClick); }
CLASS(UIChoiceBar, Behaviour) { FIELDS(item_count); }

// The numbers at level 0; GetChoice adds what the levels bring. Both tables have one row per hero
// in the same order, so a new hero needs a row in each.
const std::vector<std::array<int, 4>> UIHeroInfo::hero_value = {
    {6, 5, 180, 5}, {5, 3, 180, 10}, {3, 5, 240, 0}, {4, 4, 180, 10}, {5, 5, 180, 5}, {5, 5, 180, 5}, {3, 4, 120, 5}, {1, 8, 120, 0},
    {5, 4, 180, 5}, {11, 1, 120, 5}, {3, 5, 200, 0}, {6, 3, 130, 5},  {3, 6, 180, 0}, {9, 3, 150, 5}, {3, 5, 240, 0}};
// These bars stay the same at every level; only the numbers beside them grow.
const std::vector<std::array<int, 4>> UIHeroInfo::hero_info = {{4, 3, 3, 2}, {3, 2, 3, 4}, {2, 3, 4, 1}, {2, 2, 3, 4}, {3, 3, 3, 2},
                                                               {3, 3, 3, 2}, {2, 2, 2, 2}, {1, 4, 2, 1}, {3, 2, 3, 2}, {4, 1, 2, 2},
                                                               {2, 3, 4, 1}, {4, 2, 2, 2}, {2, 3, 3, 1}, {4, 2, 2, 2}, {2, 3, 4, 1}};

void UIHeroInfo::WhenCreated() {
    for (int k = 1; k <= 4; ++k) {
        img_list.push_back(Find("value" + std::to_string(k) + "/Image")->Get<Image>());
        text_list.push_back(Find("value" + std::to_string(k) + "/Text")->Get<Text>());
    }
}
// Hero 0 at level 3 starts from 6, 5, 180, 5 and shows 7, 6, 200, 5. His first bar, 4 quarters, is
// 140 wide, and each quarter less takes off 35. Only the first lookup checks its range, so
// hero_info must be as long as hero_value.
void UIHeroInfo::GetChoice(int hero, int level) {
    std::array<int, 4> values = hero_value.at(hero);
    values[0] += level >= 1;
    values[1] += level >= 2;
    values[2] += level >= 3 ? 20 : 0;
    for (int i = 0; i < 4; ++i) {
        img_list[i]->Get<Place>()->SetSize({hero_info[hero][i] * 140 * .25f, 24});
        text_list[i]->SetText(std::to_string(values[i]));
    }
}

void UILevelBar::WhenCreated() {
    img_bg = Get<Image>();
    for (int i = 0; i < 5; ++i) star_list.push_back(object()->Child(i)->Get<Image>());
}
// Without a colour for this index the background keeps the one it has. Level 2 lights two of the
// five stars, and levels above 5 light no more than all five.
void UILevelBar::ShowLevelBar(int level, int color_index) {
    if (img_bg && color_index < int(color_list.size())) img_bg->colour = color_list[color_index];
    for (int i = 0; i < int(star_list.size()); ++i) star_list[i]->colour = i < level ? Colour::white : Colour(.2f, .2f, .2f);
}

void RGCharGray::WhenStarted() {
    const std::vector<RGCharacterInfo>& heroes = RGSaveManager::Inst()->char_list;
    // A figure with no entry among the saved heroes is left as it is.
    if (index < int(heroes.size()) && !heroes[index].unlock) Get<RGController>()->GetGray();
}
void RGCharGray::UnLockChar() { Get<RGController>()->GrayBack(); }

// Elsewhere the button removes itself from play. If the window isn't found, chose_hero stays empty
// and BtnClick does nothing.
void UIBtnChoseHero::WhenStarted() {
    if (!DataUtil::IsHeroRoom()) return object()->SetActive(false);
    if (const Ref<Object> window = FindObject("/Canvas/ui_chose")) chose_hero = window->Get<UIChoseHero>();
}
void UIBtnChoseHero::BtnClick() {
    if (!DataUtil::IsHeroRoom() || !chose_hero) return;
    if (index == -1)
        chose_hero->GetChoicePet();
    else
        chose_hero->GetChoice(index, false);
}

// The h key does the same as a tap.
void UIBtnStart::EveryFrame() {
    if (Input::KeyDown("h")) OnBtnClick();
}
void UIBtnStart::OnBtnClick() { RGGameProcess::Inst()->NextScene(); }

void UIChoiceBar::WhenCreated() {
    the_tag = Find("tag")->Get<Place>();
    // The children count from 1 and the lists from 0: hero 0 has "c1".
    for (int k = 1; k <= item_count; ++k) {
        items.push_back(Find("c" + std::to_string(k))->Get<Place>());
        char_img_list.push_back(Find("c" + std::to_string(k) + "/Image")->Get<Image>());
    }
}
void UIChoiceBar::WhenStarted() {
    const std::vector<RGCharacterInfo>& heroes = RGSaveManager::Inst()->char_list;
    // There may be fewer portraits than heroes, or the reverse, so the shorter list sets the end.
    // Only owned heroes are brightened; the rest keep the colour they came with.
    for (int i = 0; i < int(std::min(items.size(), heroes.size())); ++i)
        if (heroes[i].unlock) GetUnLock(i);
}
// The index must be that of an existing portrait, as at() throws beyond the last.
void UIChoiceBar::GetChoice(int index) { the_tag->SetAt(items.at(index)->at); }
void UIChoiceBar::GetUnLock(int index) { char_img_list.at(index)->colour = Colour::white; }
