/*
 * Shows and hides the developer form with F1 and fills it on the first press. The form's fields
 * write straight into the CharacterDebug held in tool, and its buttons call that object's methods.
 * Doing wraps a method so that it reports when done, and Asking puts a question before it. Queries
 * keep a button dark while the hero or the template it needs is missing.
 */
#include "game/debug/developer_window.h"

#include "game/characters/controller.h"
#include "game/data/saves/save_manager.h"
#include "game/debug/debug_form.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_modes.h"
#include "game/windows/dialog.h"

static bool HasHero() { return bool(CharacterDebug::Hero()); }

void DeveloperWindow::EveryFrame() {
    if (!Input::KeyDown("f1")) return;
    // Later presses only hide or show the same form, so what was typed into it stays.
    if (form)
        form->object()->SetActive(!form->object()->ActiveSelf());
    else
        Open();
}

void DeveloperWindow::Open() {
    std::vector<int> skins;
    for (const RGCharacterInfo& hero : RGSaveManager::Inst()->char_list) skins.push_back(int(hero.skin_list.size()));
    // The rows keep references to fields of this object, so it is made before them and must not be
    // replaced while the form lives.
    tool.emplace(skins, int(RGSaveManager::Inst()->pet_list.size()));
    form = DebugForm::Open("developer_form", object());
    AddProgressRows();
    AddHeroRows();
    AddLevelRows();
}

std::function<void()> DeveloperWindow::Doing(Operation operation) {
    return [this, operation] {
        ((*tool).*operation)();
        form->Say(ScriptLocalization::Get("debug/done"));
    };
}

std::function<void()> DeveloperWindow::Asking(Operation wiping) {
    return [this, wiping] {
        // The operation is handed to the dialog as its callback and does not run on the press
        // itself. No is the suggested answer, because what is wiped does not come back.
        UIWindowDialog::ShowDialog(form->object(), ScriptLocalization::Get("debug/wipe"), ScriptLocalization::Get("debug/wipe_question"),
                                   Doing(wiping))
            ->SuggestNo();
    };
}

void DeveloperWindow::AddProgressRows() {
    // The three that wipe progress ask first; the other two only add to it and run at once.
    form->Row()
        .Action("InitData", Asking(&CharacterDebug::InitData))
        .Action("UnlockRoom", Asking(&CharacterDebug::UnlockRoom))
        .Action("UnlockAllHeroPet", Asking(&CharacterDebug::UnlockAllHeroPet))
        .Action("UnlockAllSkin", Doing(&CharacterDebug::UnlockAllSkin))
        .Action("HeroMaxLevel", Doing(&CharacterDebug::HeroMaxLevel));
    form->Row()
        .Action("UnlockHeroSecondSkill", Doing(&CharacterDebug::UnlockHeroSecondSkill))
        .Action("GetAllWeapon", Doing(&CharacterDebug::GetAllWeapon))
        .Action("GetAllBlueprints", Doing(&CharacterDebug::GetAllBlueprints))
        .Action("ResetTutorial", Doing(&CharacterDebug::ResetTutorial))
        .Action("ResetBossRushTimes", Doing(&CharacterDebug::ResetBossRushTimes));
    form->HalfRow().Number("gemCount", tool->gemCount).Action("GetGem", Doing(&CharacterDebug::GetGem));
    // This method takes a number and so does not fit Operation; the lambda passes it and repeats
    // the message that Doing would give.
    form->HalfRow().Number("materialCount", material_count).Action("GetAllMaterials", [this] {
        tool->GetAllMaterials(material_count);
        form->Say(ScriptLocalization::Get("debug/done"));
    });
}

void DeveloperWindow::AddHeroRows() {
    const auto with_hero = [this](bool (CharacterDebug::*query)() const) {
        // The hero is asked for first, then the tool's own query. Both are needed: the query looks
        // only at the template, while the operation uses the hero unchecked.
        return [this, query] { return HasHero() && ((*tool).*query)(); };
    };
    form->HalfRow().Number("hp", tool->hp).Action("SetHp", Doing(&CharacterDebug::SetHp), HasHero);
    form->HalfRow().Number("armor", tool->armor).Action("SetArmor", Doing(&CharacterDebug::SetArmor), HasHero);
    form->HalfRow().Number("energy", tool->energy).Action("SetEnergy", Doing(&CharacterDebug::SetEnergy), HasHero);
    // No query, since coins are kept by the run and not by the hero.
    form->HalfRow().Number("coin", tool->coin).Action("SetCoin", Doing(&CharacterDebug::SetCoin));
    form->HalfRow()
        .Prefab("weapon", tool->weapon)
        .Action("GetWeapon", Doing(&CharacterDebug::GetWeapon), with_hero(&CharacterDebug::CanGetWeapon));
    form->HalfRow()
        .Prefab("weaponItem", tool->weaponItem)
        .Action("GetWeaponItem", Doing(&CharacterDebug::GetWeaponItem), with_hero(&CharacterDebug::CanGetWeaponItem));
    // Needs a weapon template but no hero, because it works on a sample of its own.
    form->HalfRow()
        .Prefab("checkWeapon", tool->checkWeapon)
        .Action("GetWeaponSupportedItem", Doing(&CharacterDebug::GetWeaponSupportedItem),
                [this] { return tool->CanGetWeaponSupportedItem(); });
    form->HalfRow()
        .Prefab("npcPath", npc)
        .Action(
            "NpcSummonProcess",
            [this] {
                // The template's name serves as its path, which is how NpcSummonProcess looks it
                // up again. The query below keeps npc from being empty here.
                InstantiatorDebug::NpcSummonProcess({npc->name, npc->name});
            },
            [this] { return npc && HasHero(); });
    form->Row()
        .Prefab("item", tool->item)
        .Number("itemCount", tool->itemCount)
        .Action("GetItem", Doing(&CharacterDebug::GetItem), with_hero(&CharacterDebug::CanGetItem));
}

void DeveloperWindow::AddLevelRows() {
    std::vector<std::string> modes;
    // The names are added in the order of the enum from 0, so the number of the chosen option is
    // the mode itself.
    for (int mode = 0; mode < int(emGameMode::ModeMax); ++mode) modes.push_back(NameOf(emGameMode(mode)));
    // Branches start at 1 in the enum and options at 0, so option 2 becomes 3, which is C. The
    // level must be above 0, because SetLevel takes 1 from it to get the run's index. A hero is
    // not demanded here, as CanSetLevel also accepts a saved run.
    form->Row()
        .Choice("gameMode", modes, [this](int mode) { tool->gameMode = emGameMode(mode); })
        .Choice("branch", {"A", "B", "C"}, [this](int branch) { tool->branch = emlevelBranch(branch + 1); })
        .Number("levelIndex", tool->levelIndex)
        .Action("SetLevel", Doing(&CharacterDebug::SetLevel),
                [this] { return tool->levelIndex > 0 && tool->CanSetLevel() && tool->IsBranchSuitable(); });
    form->Row().Action("BackHeroRoom", Doing(&CharacterDebug::BackHeroRoom)).Put(ResourcesUtil::Load("CloudSaveChanger"));
}

CLASS(DeveloperWindow, Behaviour) {}
