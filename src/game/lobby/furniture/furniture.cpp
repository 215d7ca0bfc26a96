/*
 * Carries a piece of furniture from its saved level to its window and back. WhenStarted reads the
 * level and words the text of each one, ItemTrigger fills a new window before showing it, and the
 * window calls BtnClick1 once the gems are paid. this_level is the state they share, and it is
 * stored again after each purchase.
 */
#include "game/lobby/furniture/furniture.h"

#include "game/characters/controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/furniture/furniture_window.h"
#include "game/lobby/lobby_object.h"
#include "game/objects/focus.h"

int Furniture::LoadLevel() const { return *stored; }
void Furniture::StoreLevel() const { *stored = this_level; }

void Furniture::WhenStarted() {
    this_level = Clamp(LoadLevel(), 0, max_level());
    // Counts max_level() as well, so info_list has one entry more than gem_list: five prices make
    // six texts, for 0/5 to 5/5.
    for (int level = 0; level <= max_level(); ++level)
        info_list.push_back(std::to_string(level) + "/" + std::to_string(max_level()) + "\n" + Bonus(level));
    ShowLevel();
}

std::string Furniture::LabelText() { return ScriptLocalization::Get(name_term); }

void Furniture::ItemTrigger(Ref<RGController> controller) {
    the_window = Clone(ui_window, UICanvas::Inst()->object())->Get<UIWindowFurniture>();
    FillWindow();
    the_window->ShowWindow();
    LobbyObject::CloseFocus(controller);
}

void Furniture::FillWindow() {
    const std::size_t level = std::size_t(this_level);
    const std::string title = ScriptLocalization::Get(name_term);
    // At the last level gem_list has no entry for level, so this must return before the price is
    // looked up.
    if (this_level == max_level()) return the_window->SetInfo(Picture(), title, info_list[level], this);
    the_window->SetInfo(Picture(), title, info_list[level], ScriptLocalization::Get("UPGRADE"), gem_list[level], this);
    std::string next = Bonus(this_level + 1);
    if (const std::size_t line = next.find('\n'); line != next.npos) next.replace(line, 1, ", ");
    the_window->text_next->SetText(next);
}

void Furniture::BtnClick1() {
    if (this_level >= max_level()) return;
    ++this_level;
    StoreLevel();
    ShowLevel();
    Upgraded();
    if (the_window) FillWindow();
}

CLASS(Furniture, RGItem) { FIELDS(ui_window); }
