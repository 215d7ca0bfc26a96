#pragma once

#include "game/debug/character_debug.h"

class DebugForm;

// In a development build F1 opens and closes a form with everything that CharacterDebug can do.
class DeveloperWindow : public Behaviour {
public:
    void EveryFrame() override;

private:
    using Operation = void (CharacterDebug::*)();
    void Open();
    void AddProgressRows();
    void AddHeroRows();
    void AddLevelRows();
    std::function<void()> Doing(Operation operation);
    std::function<void()> Asking(Operation wiping);

    std::optional<CharacterDebug> tool;
    int material_count = 100;
    Template npc;
    Ref<DebugForm> form;
};
