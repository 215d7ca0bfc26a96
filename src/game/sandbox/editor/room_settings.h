// The window for a placed room: its kind, look, size and doors, and beside them the foes of a battle room.
#pragma once

#include "game/sandbox/editor/editor_panel.h"
#include "game/sandbox/room_info.h"

class SBRoomX;

class UIWindowSettingSBRoom : public EditorPanel {
public:
    Ref<SBRoomX> room;
    Ref<Object> trRoomPanal, trEnemyPanal;
    Ref<InputField> ipWidth, ipHeight, ipHpPercentage, ipDensity, ipEnemyPoint, ipAtkOffset;
    Ref<Dropdown> dpRoomType, dpLevelScene;
    Ref<Toggle> tgDoorNorth, tgDoorSounth, tgDoorEast, tgDoorWest, tgExEnemy;
    Ref<Slider> slLevelIndex;
    Ref<Text> txLevelIndex;

    static Ref<UIWindowSettingSBRoom> ShowWindow(const Ref<SBRoomX>& room);
    void WhenCreated() override;
    void Refresh();
    void OnValueChanged_RoomType(int index);
    void OnSliderChanged_LevelIndex(float value);
    static void OnEditEnd_ClampValue(const Ref<InputField>& field, Limits limits);
    void ShowEnemyPanel();
    void HideSubPanel();
    bool IsRoomPlacable(int width, int height) const;
    void OnClick_Confirm();
    void OnClick_Cancel() override;

private:
    void FindControls();
    std::array<std::pair<Ref<Toggle>, emDirection>, 4> Doors() const;
    SBEnemeyRoomInfo EnemiesAsShown() const;

    bool enemies_shown = false;  // or on their way in
};
