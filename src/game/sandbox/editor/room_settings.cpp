/*
 * Shows a room's roomInfo in a form and writes it back on confirm, if the new size fits. Refresh
 * copies the room into the controls, which alone hold the edits until OnClick_Confirm; cancelling
 * therefore has nothing to undo. The kind of room decides whether the foes' panel is out:
 * ShowEnemyPanel and HideSubPanel slide the two panels apart and together, and enemies_shown tells
 * them which way they last went.
 */
#include "game/sandbox/editor/room_settings.h"

#include <algorithm>

#include "game/characters/controller.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/util/sight.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"
#include "game/run/music_manager.h"
#include "game/sandbox/editor/controls.h"
#include "game/sandbox/editor/editor_window.h"
#include "game/sandbox/sandbox_map_manager.h"
#include "game/sandbox/sandbox_room.h"
#include "game/sandbox/tools.h"
#include "game/weapons/hand.h"
#include "game/windows/ui_util.h"

static Tween Slide(const Ref<Object>& panel, float to) {
    const Ref<Place> place = panel->Get<Place>();
    // A slide still under way would pull at the same x as the new one. The new one starts from
    // wherever the panel is now, so turning back halfway makes no jump.
    KillTweens(panel);
    // Only x is driven; y is read afresh at each step. SetTarget ties the tween to the panel, by
    // which KillTweens finds it.
    return TweenValue(place->at.x, to, .3f, [place](float x) { place->SetAt({x, place->at.y}); }).SetTarget(panel);
}

Ref<UIWindowSettingSBRoom> UIWindowSettingSBRoom::ShowWindow(const Ref<SBRoomX>& room) {
    const Ref<UIWindowSettingSBRoom> window = UIWindowSandbox::OpenAbove("setting_panel_room")->Get<UIWindowSettingSBRoom>();
    // The room has to be set before Refresh, which reads it at once.
    window->room = room;
    window->Refresh();
    window->Open();
    return window;
}

// The paths follow the template's tree, so a node renamed there needs its path changed here.
void UIWindowSettingSBRoom::FindControls() {
    trRoomPanal = Find("panel/general_panel");
    const Ref<Object> general = trRoomPanal->Find("content");
    ipWidth = ControlAt<InputField>(general, "item_size/value/width/input_field");
    ipHeight = ControlAt<InputField>(general, "item_size/value/height/input_field");
    dpRoomType = ControlAt<Dropdown>(general, "item_room_type/value/dropdown");
    dpLevelScene = ControlAt<Dropdown>(general, "item_scene_type/value/dropdown");
    tgDoorNorth = ControlAt<Toggle>(general, "item_door_dir/value/tg_N");
    tgDoorSounth = ControlAt<Toggle>(general, "item_door_dir/value/tg_S");
    tgDoorEast = ControlAt<Toggle>(general, "item_door_dir/value/tg_E");
    tgDoorWest = ControlAt<Toggle>(general, "item_door_dir/value/tg_W");

    trEnemyPanal = Find("panel/enemy_panel");
    const Ref<Object> foes = trEnemyPanal->Find("content");
    txLevelIndex = ControlAt<Text>(foes, "item_level_index/value/text");
    slLevelIndex = ControlAt<Slider>(foes, "item_level_index/value/slider");
    ipHpPercentage = ControlAt<InputField>(foes, "item_hp/value/input_field");
    ipDensity = ControlAt<InputField>(foes, "item_density/value/input_field");
    ipEnemyPoint = ControlAt<InputField>(foes, "item_enemy_point/value/input_field");
    ipAtkOffset = ControlAt<InputField>(foes, "item_atk_offset/value/input_field");
    tgExEnemy = ControlAt<Toggle>(foes, "item_ex/value/toggle");
}

void UIWindowSettingSBRoom::WhenCreated() {
    FindControls();
    // Matches enemies_shown being false at the start: hidden, and at x 0, where HideSubPanel also
    // brings it.
    trEnemyPanal->SetActive(false);
    trEnemyPanal->Get<Place>()->SetAt({});

    const auto limit = [this](const Ref<InputField>& field, Limits limits) {
        field->on_end.Add(this, [field, limits](std::string) { OnEditEnd_ClampValue(field, limits); });
    };
    // Confirm reads these fields under the same limits, so a change here has to be made there too.
    // The attack offset has no limits in either place.
    limit(ipWidth, SBRoomInfo::sides);
    limit(ipHeight, SBRoomInfo::sides);
    limit(ipHpPercentage, SBEnemeyRoomInfo::healths);
    limit(ipDensity, SBEnemeyRoomInfo::densities);
    limit(ipEnemyPoint, SBEnemeyRoomInfo::points);

    // The option's index is the emSBRoom value itself, with "none" at 0, and is cast straight back
    // on a change and on confirm. The options must therefore keep the enum's order without gaps.
    dpRoomType->options = {ScriptLocalization::Get("I_none")};
    for (int kind = 1; kind < int(emSBRoom::Count); ++kind) dpRoomType->options.push_back(NameUtil::GetRoomName(emSBRoom(kind)));
    dpRoomType->on_change.Add(this, &UIWindowSettingSBRoom::OnValueChanged_RoomType);
    dpLevelScene->options.clear();
    // Here the index is a position in SBRoomInfo::looks, not the enum's value, so Refresh and
    // Confirm translate through that list.
    for (const emLevelScene look : SBRoomInfo::looks) dpLevelScene->options.push_back(NameUtil::GetLevelSceneName(int(look)));
    slLevelIndex->on_change.Add(this, &UIWindowSettingSBRoom::OnSliderChanged_LevelIndex);
}

// The one place that ties a toggle to its side; Refresh and Confirm both go through it, so they
// can't disagree.
std::array<std::pair<Ref<Toggle>, emDirection>, 4> UIWindowSettingSBRoom::Doors() const {
    using enum emDirection;
    return {{{tgDoorNorth, Up}, {tgDoorSounth, Down}, {tgDoorEast, Right}, {tgDoorWest, Left}}};
}

void UIWindowSettingSBRoom::Refresh() {
    const SBRoomInfo& info = room->roomInfo;
    // The handler is called by hand on the last line instead, when the foes' fields are filled.
    dpRoomType->Set(int(info.roomType), false);
    // A look that stands third in the list selects option 2.
    dpLevelScene->Set(int(std::ranges::find(SBRoomInfo::looks, info.levelScene) - SBRoomInfo::looks.begin()));
    ShowNumber(ipWidth, int(info.size.x));
    ShowNumber(ipHeight, int(info.size.y));
    for (const auto& [toggle, side] : Doors()) toggle->Set(Share(info.doorDir, side));

    const SBEnemeyRoomInfo& foes = info.enemyRoomInfo;
    tgExEnemy->Set(foes.exEnemy);
    Log(std::string("Ex Enemy:") + (foes.exEnemy ? "True" : "False"));
    ShowNumber(ipHpPercentage, foes.hpFactor);
    ShowNumber(ipDensity, foes.enemyDensity);
    ShowNumber(ipEnemyPoint, foes.enemyPoint);
    ShowNumber(ipAtkOffset, foes.atkOffset);
    slLevelIndex->Set(float(foes.levelIndex));
    OnValueChanged_RoomType(dpRoomType->value);
}

void UIWindowSettingSBRoom::OnValueChanged_RoomType(int index) {
    if (emSBRoom(index) == emSBRoom::Enemy)
        ShowEnemyPanel();
    else
        HideSubPanel();
}
void UIWindowSettingSBRoom::OnSliderChanged_LevelIndex(float value) { txLevelIndex->SetText(std::to_string(int(value))); }
void UIWindowSettingSBRoom::OnEditEnd_ClampValue(const Ref<InputField>& field, Limits limits) {
    // Shows the player, as soon as he leaves the field, the number that Confirm would read from
    // it.
    ShowNumber(field, NumberIn(field, limits));
}

void UIWindowSettingSBRoom::ShowEnemyPanel() {
    // Both Refresh and a change of the dropdown lead here; a second call must not start the slides
    // again.
    if (std::exchange(enemies_shown, true)) return;
    trEnemyPanal->SetActive(true);
    Slide(trRoomPanal, -240);
    Slide(trEnemyPanal, 230);
}

void UIWindowSettingSBRoom::HideSubPanel() {
    if (!std::exchange(enemies_shown, false)) return;
    Slide(trRoomPanal, 0);
    // The panel stays active until it is back, or the slide would not be seen. If the foes are
    // wanted again before that, Slide kills this tween first. The callback holds the panel itself
    // and needs nothing of the window.
    Slide(trEnemyPanal, 0).OnComplete([panel = trEnemyPanal] { panel->SetActive(false); });
}

// Tests a box of the wanted size around the middle of the room's floor, not the size that the room
// has now. What blocks it is a collider on the edge layer; one that carries an SBRoomX does not
// count, be it this room's or another's.
bool UIWindowSettingSBRoom::IsRoomPlacable(int width, int height) const {
    const auto is_edge = [](const Ref<Collider>& other) { return !other->Get<SBRoomX>() && other->object()->layer == RGRoomX::EdgeLayer; };
    return std::ranges::none_of(Physics::OverlapBoxList(room->floor_group->Position(), Vec2(width, height), 0, PhysicsUtil::DoorEdgeMask),
                                is_edge);
}

// Reads the texts under their limits again, as a field may hold text whose editing has not ended.
// The slider's value is cut to a whole number, as its label shows it.
SBEnemeyRoomInfo UIWindowSettingSBRoom::EnemiesAsShown() const {
    return {.levelIndex = int(slLevelIndex->value),
            .enemyPoint = NumberIn(ipEnemyPoint, SBEnemeyRoomInfo::points),
            .hpFactor = NumberIn(ipHpPercentage, SBEnemeyRoomInfo::healths),
            .enemyDensity = NumberIn(ipDensity, SBEnemeyRoomInfo::densities),
            .atkOffset = NumberIn(ipAtkOffset),
            .exEnemy = tgExEnemy->is_on};
}

void UIWindowSettingSBRoom::OnClick_Confirm() {
    // The room may be gone while the window is open; then there is nothing to write to.
    if (!room) return OnClick_Cancel();
    const int width = NumberIn(ipWidth, SBRoomInfo::sides), height = NumberIn(ipHeight, SBRoomInfo::sides);
    // Checked before anything is written, so a size that doesn't fit leaves roomInfo as it was,
    // and the window stays open for another try.
    if (!IsRoomPlacable(width, height)) {
        UICanvas::GetInstance()->ShowTempMessage("sb/setting/room_outrange", 1.5f, true);
        return RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Error);
    }
    SBRoomInfo& info = room->roomInfo;
    info.roomType = emSBRoom(dpRoomType->value);
    info.size = Vec2(width, height);
    info.levelScene = SBRoomInfo::looks.at(dpLevelScene->value);
    // Built up from nothing, so that a toggle switched off also removes its door. With north and
    // east on, the result is Up and Right together.
    info.doorDir = emDirection::None;
    for (const auto& [toggle, side] : Doors())
        if (toggle->is_on) info.doorDir |= side;
    // For any other kind the foes' fields are not read, and the room keeps the foe settings that
    // it had.
    if (info.roomType == emSBRoom::Enemy) info.enemyRoomInfo = EnemiesAsShown();
    // Has to follow all the writes above, as it tells the room that its roomInfo is new.
    room->OnRoomInfoChanged(true);
    MapManagerSandbox::MarkChanged();
    // The window is on its way out after this, so the code below uses none of its members.
    OnClick_Cancel();
    // The staff still points at the room, under the name that it had.
    if (const Ref<RGController> builder = Focus::OwnHero(); builder && builder->hand->front_weapon)
        if (const Ref<GunMagicStaff> staff = builder->hand->front_weapon->Get<GunMagicStaff>()) staff->NameThing();
}

void UIWindowSettingSBRoom::OnClick_Cancel() {
    if (!CloseQuietly()) return;
    PlayClick();
    Destroy(object());
}

CLASS(UIWindowSettingSBRoom, RGUIWindow) {
    METHODS(OnClick_Confirm, OnClick_Cancel);
    PATHS("panel/general_panel/content", "panel/enemy_panel/content");
}
