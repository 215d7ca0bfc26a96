/*
 * Lays a button over the one that is to be learned and does the taught thing when it is pressed.
 * Pointer finds the target, follows it and notices when the player uses the real key instead.
 * UITeaching goes by its index: through skill and weapon switch in the first tutorial, otherwise
 * through the choice of a hero until it points at the portal. UITeachingCommon teaches a single
 * button, whose operation it finds by name.
 */
#include "game/screens/story/pointers.h"

#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/foundation/content/resources_util.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/screens/home/hero_choice.h"
#include "game/sdk/analytics.h"

static void Track(const char* step) { TAUtil::Track("show_tip", {{"step_name", step}}); }

void Pointer::EveryFrame() {
    // The target is followed on every fourth frame only, which spares the search by name in
    // between.
    frame_count = (frame_count + 1) % 4;
    if (frame_count == 0) Follow();
}

// True when the taught key goes down and this window doesn't take it itself. The lesson then ends
// without doing the thing a second time.
bool Pointer::Done() const { return awake && !Takes(Taught()) && Input::ButtonDown(Taught()); }

Ref<Object> Pointer::Target(const TeachTargetInfo& info) {
    const Ref<Object> canvas = FindObject(info.canvas_name);
    return canvas ? canvas->Find(info.canvas_path) : canvas;
}

void Pointer::MoveOnto(const Ref<Object>& target) {
    if (!target) return;
    // What it points at may go away for a while: a locked hero can't be chosen. Until it is back, everything else answers.
    const Ref<CanvasGroup> group = object()->GetOrAdd<CanvasGroup>();
    group->blocks = target->Active();
    group->alpha = group->blocks ? 1.f : 0.f;
    const Ref<Place> place = target->Get<Place>();
    const Ref<Canvas> canvas = target->GetInParents<Canvas>(true);
    // A place on a screen canvas is in screen points already; things in the world, or on a world
    // canvas, go through the camera first.
    Vec2 middle = place ? place->ScreenArea().Centre() : target->Position();
    if (!canvas || canvas->world) middle = Camera::Main()->WorldToScreen(middle);
    if (place) {
        // Ring and hand answer, too. At a wide button they stay at its right end, beside the words.
        const Vec2 size = place->Extent();
        the_button->SetSize(size);
        // At a width of 200 the spot moves 100 to the right, which is the edge; up to 120 it stays
        // in the middle.
        Find("Button/spot")->Get<Place>()->SetAt({size.x > 120 ? size.x / 2 : 0, 0});
    }
    // The distance is in screen points and the canvas has its own units: 300 points at a scale of
    // 2 are 150.
    the_button->SetAt((middle - Get<Place>()->ScreenArea().Centre()) / GetInParents<Canvas>(true)->Scale());
}

void UITeaching::StopForWave() {
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    const Ref<Object> pointer = canvas ? canvas->Find("ui_teaching") : Ref<Object>();
    // The second lesson destroys the pointer, so later waves find nothing to do here.
    if (!pointer || pointer->Destroyed()) return;
    const Ref<UITeaching> lesson = pointer->Get<UITeaching>();
    // The lesson needs a skill that is ready, so a running cooldown is refreshed.
    if (const Ref<RGController> hero = Focus::OwnHero(); hero && !hero->role_attribute->skill_ready()) {
        if (lesson->index == 0) hero->StopSkill();  // or the press that is taught would show nothing
        hero->role_attribute->ReflashSkillCd();
    }
    pointer->SetActive(true);
    lesson->Open();
    lesson->ShowTip(1);  // when it starts, the first time, it puts its first tip in this one's place
}

// Looks up the hero choice only outside the first tutorial. EveryFrame takes an empty
// ui_chose_hero as the sign that there is no choice to follow.
void UITeaching::WhenStarted() {
    MoveToPos(0);
    if (RGGameProcess::Inst()->InFirstTutorial())
        ShowTip(index);
    else
        ui_chose_hero = object()->Parent()->Find("ui_chose")->Get<UIChoseHero>();
}

void UITeaching::EveryFrame() {
    Pointer::EveryFrame();
    if (!ui_chose_hero || object()->Destroyed()) return;
    // Keys take the choice a step back or ahead without a tap.
    if (Focus::OwnHero()) return PointAtPortal();
    const int step = !ui_chose_hero->awake ? 0 : ui_chose_hero->skin_mode ? 2 : 1;
    // The choice itself sets the step: 0 while it is closed, 1 for the hero, 2 for the skin. The
    // pointer moves only when the step changes.
    if (std::exchange(index, step) != step) MoveToPos(index);
}

void UITeaching::AfterFrames() {
    if (Done()) EndFightLesson();
}

Ref<Object> UITeaching::GetRectTransformByIdx(int idx) const {
    return idx < int(teach_target_infos.size()) ? Target(teach_target_infos[std::size_t(idx)]) : Ref<Object>();
}
void UITeaching::ShowTip(int tip) const { UICanvas::GetInstance()->ShowTempMessage(tip_list.at(std::size_t(tip)), -1, true); }

void UITeaching::OnBtnClick() {
    if (RGGameProcess::Inst()->InFirstTutorial())
        TeachFight();
    else
        TeachChoice();
}

// The overlay has caught the tap, so the action is done here before the lesson ends.
void UITeaching::TeachFight() {
    if (index == 0)
        Focus::OwnHero()->BtnSkillDown();
    else
        Focus::OwnHero()->BtnSwitchWeaponClick();
    EndFightLesson();
}

void UITeaching::EndFightLesson() {
    // Kept now, because index is changed below.
    const bool skill = index == 0;
    CloseQuietly();
    UICanvas::GetInstance()->EndTempMessage();
    Track(skill ? "use_skill" : "switch_weapon");
    if (!skill) return Destroy(object());
    index = 1;
    MoveToPos(index);
    // After the skill the pointer sleeps with index 1 until StopForWave wakes it for the weapons;
    // after those it is destroyed.
    object()->SetActive(false);
}

void UITeaching::TeachChoice() {
    constexpr const char* steps[] = {"chose_hero", "confirm_hero", "confirm_skin"};
    if (index == 0)
        ui_chose_hero->GetChoice(0, false);
    else
        ui_chose_hero->BtnConfirm();
    // Tracked before the index goes up, so a press at step 0 is sent as "chose_hero". The limit
    // keeps a higher index inside the three names.
    Track(steps[std::min(index, 2)]);
    if (++index < 3)
        MoveToPos(index);
    else
        PointAtPortal();
}

void UITeaching::PointAtPortal() {
    ShowTip(3);
    UICanvas::GetInstance()->Find("temp_message")->Get<Place>()->SetAt({0, -14});  // it stays, and isn't to hide the gates' names
    Clone(ResourcesUtil::Load("target_point"), Hits::TempObjects());
    Destroy(object());
}

Ref<Object> UITeachingCommon::GetRectTransform() const {
    return targetInfo.canvas_name.empty() || targetInfo.canvas_path.empty() ? Ref<Object>() : Target(targetInfo);
}

void UITeachingCommon::AfterFrames() {
    // A press of the real key only closes the pointer. It is destroyed once CloseQuietly has
    // agreed.
    if (Done() && CloseQuietly()) Destroy(object());
}

void UITeachingCommon::OnBtnClick() {
    Log("UITeachingCommon Click");
    CloseQuietly();
    // An unknown name gives no operation, and the press then does no more than close the pointer.
    if (const Operation operation = GetMethodByName(targetInfo.trigger_method)) operation();
    Destroy(object());
}

UITeachingCommon::Operation UITeachingCommon::GetMethodByName(const std::string& name) {
    return name == "ClickSpecialBtn" ? ClickSpecialBtn : name == "ClickFusionBtn" ? ClickFusionBtn : nullptr;
}
void UITeachingCommon::ClickSpecialBtn() { Focus::OwnHero()->BtnSpecialClick(true, emSpecialBtnType::Special); }
void UITeachingCommon::ClickFusionBtn() { Focus::OwnHero()->BtnSpecialClick(true, emSpecialBtnType::Fusion); }

RECORD(TeachTargetInfo) { FIELDS(canvas_name, canvas_path); }
CLASS(Pointer, RGUIWindow) { PATHS("Button/spot"); }
CLASS(UITeaching, Pointer) {
    FIELDS(tip_list, teach_target_infos);
    METHODS(OnBtnClick);
}
CLASS(UITeachingCommon, Pointer) { METHODS(OnBtnClick); }
