#pragma once

#include "game/foundation/util/singleton.h"

// A console's own way of moving the selection. It has none yet: the engine's serves every device.
class SwitchInputModule : public Behaviour {
public:
    float m_InputActionsPerSecond = 15, m_RepeatDelay = .25f;
};

// Says whether the selection's frame lies on a window or in the room.
class HighlightSelect : public Behaviour {
public:
    enum class SpriteType { UI, SCENE };
    SpriteType type = SpriteType::UI;

    void SetSprite(SpriteType _type) { type = _type; }
};

// Sees to it that the engine's selection is the one that keys and pads move.
class UiNavigationManager : public Singleton<UiNavigationManager> {
public:
    static constexpr bool made_on_demand = false;

    Ref<SwitchInputModule> switchInputModule;
    Ref<HighlightSelect> highlightSelectCompoment;

    void WhenCreated() override;
    // The object moves, and its children stay where they are.
    static void MoveSelf(const Ref<Object>& object, Vec2 position);
    static void MoveSelfLocal(const Ref<Object>& object, Vec2 localPosition);
};
