// Two who speak at the first press, and act at the second.
#include "game/account/real_name.h"
#include "game/bullets/prefab_pool.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/lobby_object.h"
#include "game/lobby/post.h"
#include "game/lobby/unopened.h"
#include "game/objects/talk.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/windows/canvas_root.h"

// Switches the hard mode of the next run on and off.
class ObjectHostess : public LobbyObject {
public:
    Sound award_clip;
    int state = 0;  // 1: she has asked

    ObjectHostess() : LobbyObject("Object_hostess", 2) {}
    void ItemTrigger(Ref<RGController> controller) override;
    // Runs after the switch, so the mode it reads is the new one: talk4 if hard mode is now on,
    // talk3 if it is off.
    void EndTalk() {
        Talk::Chime();
        Say(BattleData::data().isBadass() ? "I_hostess_talk4" : "I_hostess_talk3", 2.5f, 2);
    }

protected:
    void HeroCame(const Ref<RGController>& hero) override {
        LobbyObject::HeroCame(hero);
        // Whoever walked off after her question is asked again, instead of switching the mode with
        // his next first press.
        state = 0;
    }
};

void ObjectHostess::ItemTrigger(Ref<RGController> controller) {
    // Leaves before state is touched, so a refused press does not count as the question.
    if (GameUtil::MultiGameInHeroRoom()) return Say("I_single_game", 2, 1);
    BattleData& run = BattleData::data();
    // The exchange returns the old state and stores 1 in the same step: the first press sees 0 and
    // only asks, the next sees 1 and goes on to the switch.
    if (std::exchange(state, 1) == 0) {
        Talk::Chime();
        return ShowLabel(ScriptLocalization::Get(run.isBadass() ? "I_hostess_talk2" : "I_hostess_talk1"));
    }
    // Has to come before EndTalk, which picks her answer by the mode.
    run.SetBadass(!run.isBadass());
    UICanvas::Inst()->UpdateBadassmode();
    RGMusicManager::Inst()->PlayEffect(award_clip);
    CloseFocus(controller);
    EndTalk();
}

// Brings gems once a day, or a special delivery, and leaves a parcel behind.
class ObjectPostman : public LobbyObject {
public:
    int state = 0;              // 1: he has spoken
    Ref<Object> importemt_tab;  // points him out
    // Depart clears it, so that HeroLeft does not bring the tab back when the hero walks away from
    // a postman who is done.
    bool show_tab = true;
    Sound award_clip;
    Sprite gems_icon;
    Template packageProto;
    // May be null, which means the daily gems. It is borrowed from PostManUtil and not freed here.
    const PostInfo* specialReward = nullptr;
    // Stays empty if the hall already holds too many unopened parcels.
    Ref<Object> package;

    ObjectPostman() : LobbyObject("Object_postman", 2) {}
    // The daily gems set the value to -1, which ends his visits until something makes it 1 again.
    static bool NeedShow() { return PlayerSaveData::show_post_man == 1; }
    void WhenCreated() override;
    void ItemTrigger(Ref<RGController> controller) override;
    void GetReward();
    void CreateDailyPackage();
    void PostmanGone();
    void ShowHostessTable();
    void ShowHostess() { BringIn("npc_hostess", 1); }

protected:
    void HeroCame(const Ref<RGController>& hero) override {
        importemt_tab->SetActive(false);
        LobbyObject::HeroCame(hero);
        state = 0;
    }
    void HeroLeft(const Ref<RGController>& hero) override {
        importemt_tab->SetActive(show_tab);
        LobbyObject::HeroLeft(hero);
    }

private:
    // Asked anew at each step, so a reward that stops being valid after he was created gives way
    // to the daily gems.
    bool Special() const { return specialReward && specialReward->IsValid(); }
    void Depart(const Ref<RGController>& hero);
    void BringIn(const char* sibling, float flash);
};

void ObjectPostman::WhenCreated() {
    importemt_tab = Find("importemt_tab");
    specialReward = PostManUtil::GetValidReward();
}

void ObjectPostman::ItemTrigger(Ref<RGController> controller) {
    // With no income allowed he leaves without paying; show_post_man keeps its value.
    if (RealNameUtil::IncomeFactor() == 0) {
        UICanvasRoot::Inst()->ShowMessage("anti/fail_to_get", 6, true);
        return Depart(controller);
    }
    if (std::exchange(state, 1) == 0) {
        const std::string title = Special() ? specialReward->title : "";
        Talk::Chime();
        // A special title serves as the term and also as its own fallback text; without one he
        // says his usual line.
        return ShowLabel(title.empty() ? ScriptLocalization::Get("Object_postman_talk") : ScriptLocalization::Get(title, title));
    }
    // This switches off the package he carries, but GetReward can still read its place to set the
    // parcel down there.
    Depart(controller);
    GetReward();
    RGMusicManager::Inst()->PlayEffect(award_clip);
}

void ObjectPostman::GetReward() {
    if (Special())
        specialReward->GetRewards(true);
    else {
        RGSaveManager::Inst()->AddGem(500);
        PlayerSaveData::show_post_man = -1;
        const std::string words = ScriptLocalization::Get("I_get_daily_reward"), gems = "<color=#0066ffff>500G</color> ";
        // PriceRTL decides whether the amount stands before the words or after them.
        UICanvas::Inst()->ShowUIWinowObject(gems_icon, LanguageUtil::PriceRTL ? gems + " " + words : words + " " + gems);
    }
    CreateDailyPackage();
}

void ObjectPostman::CreateDailyPackage() {
    constexpr int most = 3;  // whoever opens none would soon find no way through his hall
    // Two unopened ones still allow a third; with three there, package stays empty. The reward
    // itself has been given by then.
    if (Unopened::Count(packageProto->name) >= most) return;
    package = Clone(packageProto, Find("package")->Position(), {}, object()->Parent());
    // Entered under the same name that the count above asks for, or the limit would not hold.
    Unopened::Add(packageProto->name);
}

// Takes away his colliders and the focus at once, so that no further press can earn a second
// reward in the two seconds before he vanishes.
void ObjectPostman::Depart(const Ref<RGController>& hero) {
    show_tab = false;
    Find("package")->SetActive(false);
    Get<BoxCollider>()->SetEnabled(false);
    Find("collider")->SetActive(false);
    UICanvas::Inst()->HideTempUI();
    CloseFocus(hero);
    CallLater("PostmanGone", 2);
}

void ObjectPostman::PostmanGone() {
    // Only the picture goes. The object stays, since Say below still speaks from it.
    Get<SpriteRenderer>()->SetEnabled(false);
    importemt_tab->SetActive(false);
    Say("Object_postman_gone", 2, 2);
    Clone(PrefabManager::GetPrefab(PrefabName::effect_show_out), Position());
    // The parcel was made two seconds earlier; its collider is switched on once he is out of the
    // way.
    if (package) package->Get<Collider>()->SetEnabled(true);
}

// The table comes first with a flash of double size, and she follows a second later.
void ObjectPostman::ShowHostessTable() {
    BringIn("hostess", 2);
    CallLater("ShowHostess", 1);
}
// The sibling has to exist under the same parent, switched off or not.
void ObjectPostman::BringIn(const char* sibling, float flash) {
    const Ref<Object> arrival = object()->Parent()->Find(sibling);
    Clone(PrefabManager::GetPrefab(PrefabName::effect_show_up), arrival->Position())->SetLocalScale(flash);
    arrival->SetActive(true);
}

CLASS(ObjectHostess, LobbyObject) {
    FIELDS(award_clip);
    METHODS(EndTalk);
}
CLASS(ObjectPostman, LobbyObject) {
    FIELDS(award_clip, gems_icon, packageProto, show_tab);
    // CallLater finds its method by a string, so PostmanGone and ShowHostess have to be listed
    // here under exactly these names.
    METHODS(PostmanGone, ShowHostessTable, ShowHostess);
    PATHS("importemt_tab", "package", "collider");
}
