/*
 * Runs the bar at a hero: his health while he stands, and the progress of helping him up once he
 * has fallen. UpdateHpBar switches between the two and opens the zone in which a teammate can take
 * the focus. ItemTrigger then asks the host, SyncItemTrigger starts the count on the other
 * devices, and EveryFrame carries it to its end or breaks it off. Reborning means that somebody
 * helps, helping that it is this device's player; both are cleared together.
 */
#include "game/multiplayer/teammate_hp.h"

#include "game/characters/role_attribute_player.h"
#include "game/dungeon/transfer_gate.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/edge_tips.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/fallen_note.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/focus.h"
#include "game/run/music_manager.h"
#include "game/weapons/weapon.h"

static Ref<RGController> OwnHero() { return NetControllerManager::Inst()->HeroOf(NetControllerManager::Inst()->localNetId); }
// Without the first test, two empty references would count as the same hero.
static bool IsOwnHero(const Ref<Collider>& other) { return OwnHero() && Focus::HeroOf(other) == OwnHero(); }

void NetTeammateHp::WhenCreated() {
    bar_hp = Find("bar/hp");
    sprite_hp = bar_hp->Get<SpriteRenderer>();
    sprite_bar = Find("bar")->Get<SpriteRenderer>();
    anim = Get<Animator>();
    zone = Get<Collider>();
}

// GiveUp and FlnishReload name this object to other devices by its id from RGGetPath.
void NetTeammateHp::WhenStarted() { RGGetPath::RegisterTransform(object()); }

// Needs the bar to hang below its hero already, with his attributes in place.
void NetTeammateHp::StartNetTeammateHp() {
    hero = GetInParents<RGController>();
    max_hp = hero->role_attribute->max_hp;
    local_player = hero->IsLocalPlayer();
    Find("own")->SetActive(local_player);
    if (local_player) HideBar();
}

// --- Health ---

void NetTeammateHp::Show(bool shown) {
    sprite_bar->SetEnabled(shown);
    sprite_hp->SetEnabled(shown);
}

// Health above the maximum shows as a full bar.
void NetTeammateHp::Fill(float share) { bar_hp->SetLocalScale({Clamp(share, 0.f, 1.f), 1}); }

void NetTeammateHp::UpdateHpBar(int value) {
    // Not set up yet. Later the maximum is kept at 1 or more, so the division below never meets a
    // zero.
    if (max_hp == 0) return;
    const bool dead = value == 0;
    // The animator's flag is the memory of the last state. A second report of 0 therefore makes no
    // second call for help.
    if (dead != anim->GetBool("dead")) {
        anim->SetBool("dead", dead);
        // Only a fallen teammate can be helped, never oneself. One's own bar is hidden while one
        // stands and appears with the fall, to show the progress.
        zone->SetEnabled(dead && !local_player);
        Show(dead || !local_player);
        Find("own")->SetActive(!dead && local_player);
        if (dead)
            CallForHelp();
        else
            StopReborn();
    }
    max_hp = std::max(1, hero->role_attribute->max_hp);
    // 3 of 8 fills 0.375. A hero who has just fallen gets an empty bar, which EveryFrame then
    // fills with the helper's progress.
    Fill(float(value) / float(max_hp));
}

// The hero takes it down when getting up, and the arrow at the screen's edge goes with it.
void NetTeammateHp::CallForHelp() {
    const Ref<Object> call = Clone(call_for_help, hero->object());
    call->name = "reborn_talk";
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (!canvas) return;
    // A teammate's fall gets an arrow at the edge of the screen, one's own a note that follows
    // this bar.
    if (!local_player) return void(UIEdgeTips::MakeTips(call->GetInChildren<SpriteRenderer>(), Sprite::Named("icon_heart")));
    const Ref<FallenNote> words = Clone(note, canvas->object())->Get<FallenNote>();
    words->bar = Ref<NetTeammateHp>(this);
    canvas->PutBelowWindows(words->object());
}

void NetTeammateHp::ShowInHud() {
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    const Ref<NetPlayerController> player = players->GetNetController(hero);
    if (!canvas || !player || local_player) return;
    const int place = players->GetControllerIndex(player);
    // The portrait is set only when the place changes, for instance from 2 to 1 after somebody has
    // left. The amounts below are written every frame.
    if (std::exchange(hud_place, place) != place)
        canvas->UpdateInfoBarHeroSp(place, player->battleData->playerIndex, std::max(0, hero->skinIndex));
    RoleAttributePlayer& made_of = *hero->role_attribute;
    canvas->ShowTeamInfoBar(place, true);
    canvas->UpdateInfoBar(place, std::min(made_of.hp, made_of.max_hp), made_of.max_hp, std::min(made_of.energy(), made_of.max_energy),
                          made_of.max_energy);
}

// Those who stay move up, and show themselves again.
void NetTeammateHp::WhenDestroyed() {
    // While a scene loads the rows are left alone. Otherwise all are hidden, and ShowInHud brings
    // back those still in use.
    const Ref<UICanvas> canvas = hud_place >= 0 && !Scene::Loading() ? UICanvas::GetInstance() : nullptr;
    for (int place = 0; canvas && place < int(canvas->teaminfos.size()); ++place)
        if (canvas->teaminfos[place]) canvas->ShowTeamInfoBar(place, false);
}

// --- Helping up ---

std::string NetTeammateHp::GetItemName() { return ScriptLocalization::Get("I_revive"); }

void NetTeammateHp::TriggerEnter(Ref<Collider> other) {
    if (!reborning && IsOwnHero(other)) Focus::Take(OwnHero(), object(), GetItemName(), 2);
}

// Whoever stood here while another one gave up can take over. A friend comes before the weapon at his feet, and before a portal.
void NetTeammateHp::TriggerStay(Ref<Collider> other) {
    if (!zone->Enabled() || !IsOwnHero(other)) return;
    // IsOwnHero has made sure that there is a hero. If he already holds this object, it is neither
    // weapon nor portal, and the focus isn't taken again.
    const Ref<Object> thing = OwnHero()->item_tf;
    if (!thing || thing->Get<RGWeapon>() || thing->Get<RGTransferGate>()) TriggerEnter(other);
}

void NetTeammateHp::TriggerExit(Ref<Collider> other) {
    if (!IsOwnHero(other)) return;
    // Others may step out of the zone without breaking anything off: only the helper's own device
    // has helping set.
    if (reborning && helping) GiveUp();
    Focus::Leave(OwnHero(), object());
}

void NetTeammateHp::ItemTrigger(Ref<RGController> helper) {
    if (reborning) return;
    if (helper->IsLocalPlayer() && hero->dead) {
        // Set before the host answers, so the helper's count starts at once. If he steps off
        // meanwhile, GiveUp clears helping, and SyncItemTrigger ignores the late answer.
        reborning = helping = true;
        constexpr float until_let_go = 1e9f;  // a key that stays down would carry him away with his lance
        helper->SpendPress(until_let_go);
        Focus::AskHost(object());
    }
    helper->SetItemtf({});
}

void NetTeammateHp::SyncItemTrigger(Ref<RGController> helper, std::string) {
    // By the time the host agrees, the helper may have stepped off.
    if (!hero->dead || helper == hero || (helper->IsLocalPlayer() && !helping)) return;
    if (helper->IsLocalPlayer()) Focus::HideName();
    // On every device that gets here the own hero lets go, and TriggerEnter offers nothing while
    // reborning is set. So nobody begins a second time beside the helper.
    if (OwnHero()) Focus::Leave(OwnHero(), object());
    reborning = true;
    RGMusicManager::Inst()->PlayEffect(clip_helping);
}

void NetTeammateHp::EveryFrame() {
    ShowInHud();
    const Ref<NetPlayerController> player = NetControllerManager::Inst()->GetNetController(hero);
    Find("silent")->SetActive(player && player->Silent());
    if (!reborning) return;
    this_reborn_time += Time::Delta();
    Fill(this_reborn_time / reborn_time);
    if (this_reborn_time >= reborn_time) {
        // On the fallen player's own device a full count only stops. He gets up there through
        // GetReloadResult, while the other devices finish by themselves.
        if (local_player)
            StopReborn();
        else
            FlnishReload();
    }
    // A helper who falls himself gives up. If the count was completed just above, helping is
    // already cleared and the success isn't taken back.
    if (const Ref<RGController> own = OwnHero(); helping && own && own->dead) {
        GiveUp();
        own->SetItemtf({});
        Focus::HideName();
    }
}

void NetTeammateHp::GiveUp() {
    StopReborn();
    RGGameInfo::Inst()->SendRebornMessage(RGGetPath::GetNetId(object()), false);
}

void NetTeammateHp::StopReborn() {
    helping = reborning = false;
    this_reborn_time = 0;
    // An interrupted count starts again from nothing. When UpdateHpBar calls this for a hero
    // getting up, the flag is already false and the bar is left for his health.
    if (anim->GetBool("dead")) Fill(0);
}

void NetTeammateHp::FlnishReload() {
    helping = reborning = false;
    this_reborn_time = 0;
    // Closed at once, without waiting for the next health report, so that nobody starts to help a
    // hero who is already up.
    zone->SetEnabled(false);
    hero->DoReborn(false);
    RGGameInfo::Inst()->SendRebornMessage(RGGetPath::GetNetId(object()), true);
}

void NetTeammateHp::GetReloadResult(bool value) {
    StopReborn();
    // After a failure the hero stays down with his zone open, and anybody can try again.
    if (!value) return;
    if (local_player) HideBar();
    hero->DoReborn(false);
}

CLASS(NetTeammateHp, Behaviour) {
    FIELDS(reborn_time, call_for_help, note, clip_helping);
    // The same names are used with Find above: a renamed child must change in both places.
    PATHS("bar/hp", "own", "silent");
}
