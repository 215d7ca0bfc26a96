/*
 * Puts notices of reached achievements above the current screen, spaced out in time. ShowWindow
 * clones a notice, which then waits, fills in its picture and name, and destroys itself after
 * Duration. The notices share only count, which sets how long a newcomer waits.
 */
#include "game/windows/achievement_tips.h"

#include "game/data/tables/achieve_infos.h"
#include "game/foundation/content/resources_util.h"
#include "game/hud/hud_canvas.h"

CLASS(UIWindowAchievementTips, RGUIWindow) {
    METHODS(ShowTips, DoDestory);
    PATHS("ui_root/achievement_name_lab", "ui_root/icon_img");
}

void UIWindowAchievementTips::ShowWindow(int achievement_id) {
    const Ref<UICanvas> screen = UICanvas::GetInstance();
    const Ref<Object> canvas = screen ? screen->object() : FindObject("Canvas");
    const Template prefab = canvas ? ResourcesUtil::Load("window_achievement_tips") : Template();
    if (!prefab) return;
    // A screen with something to read above keeps another place free for them.
    const Ref<Object> corner = canvas->Find("achievements");
    if (corner) corner->SetAsLastSibling();
    const Ref<UIWindowAchievementTips> tips = Clone(prefab, corner ? corner : canvas)->Get<UIWindowAchievementTips>();
    tips->id = achievement_id;
    tips->ShowWait();
    // Raised only after ShowWait has read it, so that a notice doesn't wait for itself: the first
    // has no delay, one with two before it waits 2 * 3.5 = 7 seconds.
    ++count;
}

void UIWindowAchievementTips::WhenCreated() {
    RGUIWindow::WhenCreated();
    title = Find("ui_root/achievement_name_lab")->Get<Text>();
    icon = Find("ui_root/icon_img")->Get<Image>();
}

// Also when its scene ends before its turn comes.
void UIWindowAchievementTips::WhenDestroyed() { count = std::max(count - 1, 0); }

void UIWindowAchievementTips::ShowWait() { CallLater("ShowTips", float(count) * Interval); }

void UIWindowAchievementTips::ShowTips() {
    const AchievementInfo* row = AchieveInfos::info().GetAchievementInfoById(id);
    // An id without a row shows nothing, and destroying the notice gives its place in count back.
    if (!row) return DoDestory();
    icon->sprite = row->icon;
    title->SetText(row->GetLocalizedName());
    awake = true;
    if (anim) anim->SetBool("show", true);
    CallLater("DoDestory", Duration);
}
