/*
 * Keeps the register of modes by name and gives the steps that a mode may leave as they are: what
 * counts as reached, and how a run ends with exit code 0. Make calls the stored maker, so each
 * call gives a new object with a state of its own.
 */
#include "player/played_mode.h"

#include <cstdio>

#include "game/data/saves/save_manager.h"
#include "game/foundation/lists/game_modes.h"
#include "game/modes/mode_gate.h"
#include "game/run/game_process.h"
#include "game/startup/options.h"
#include "player/player.h"

std::map<std::string, std::function<std::shared_ptr<PlayedMode>()>>& PlayedMode::Known() {
    // Built at the first call, because Add runs while the statics of other files are being set up,
    // in no certain order.
    static std::map<std::string, std::function<std::shared_ptr<PlayedMode>()>> known;
    return known;
}

std::shared_ptr<PlayedMode> PlayedMode::Make(const std::string& name) {
    const auto found = Known().find(name);
    return found == Known().end() ? nullptr : found->second();
}

std::shared_ptr<PlayedMode> PlayedMode::Take(std::vector<char*>& words) {
    const std::string name = TakeValue(words, "--mode").value_or("normal");
    if (const auto mode = Make(name)) return mode;
    std::string names;
    for (const auto& known : Known()) names += " " + known.first;
    std::fprintf(stderr, "There is no mode \"%s\". These there are:%s\n", name.c_str(), names.c_str());
    return nullptr;
}

int PlayedMode::Reached() const { return RGGameProcess::Inst()->this_index; }

void PlayedMode::Finish(CodePlayer& player, const Ref<RGController>&) {
    player.End(0, Counts() + " " + std::to_string(Reached()) + " is reached.");
}

void PlayedMode::Home(CodePlayer& player) {
    player.End(0, "Back in the hero room, with " + std::to_string(RGSaveManager::Inst()->GetGem()) + " gems.");
}

void PlayedMode::UseGate(CodePlayer& player, const Ref<RGController>& hero, emGameMode mode) {
    // Only the first gate of the mode is used; without one, nothing happens.
    for (const Ref<ModeGate>& gate : FindAllOfType<ModeGate>())
        if (gate->mode == mode) return void(player.Use(hero, gate->object()));
}
