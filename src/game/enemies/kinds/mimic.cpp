/*
 * Passes for a chest until a hero opens it, then fights as an enemy for a limited time. While it
 * sleeps, its trigger offers it to this device's hero through Focus, and a press here or word from
 * a peer ends in Wake. Wake gives it the layer, tag and size of a foe, starts its cycle and sets
 * the timer for DisAppear. From there it either dies, which runs ChildDead and drops a weapon, or
 * its time runs out and DisAppear removes it without one.
 */
#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/data/tables/weapon_info.h"
#include "game/enemies/enemy_weapon.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/multiplayer/get_path.h"
#include "game/objects/focus.h"
#include "game/objects/item_interface.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"

// A chest that bites. It sleeps until a hero opens it; then it gives up its weapon if it is killed in time, or is gone with it.
class EnemyAI08 : public RGEController, public ItemInterface {
public:
    bool need_tap = true;  // it winds up before it shoots
    int chest_level = 0;   // drop level of its weapon
    bool can_use = true;

    void WhenStarted() override;
    void RunReflection() override { Chase({.path = ChaseRule::closes_in, .winds_up = need_tap, .without_target = ChaseRule::whole_cycle}); }
    void ShootReflection() override;
    void FixedRotation() override { TurnAndAim(AimAt()); }
    void ChildDead() override;
    void OnGameStateChange(int) override {}
    void GenNetId() override;

    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController> controller, std::string ext_info) override;
    // Asking uses it up: the first call gets true and clears can_use, so later calls get false
    // until somebody sets it again.
    bool CanUse() override { return std::exchange(can_use, false); }
    std::string GetItemName() override { return ScriptLocalization::Get("Object_chest"); }

    void GetWeapon();
    void DisAppear();

private:
    static constexpr float patience = 10;  // seconds for which it fights

    void Wake();
    Ref<RGController> Visitor(const Ref<Collider>& other) const;  // this device's hero, while it is taken for a chest
};

void EnemyAI08::WhenStarted() {
    const int areas_passed = RGGameProcess::Inst()->AreasPassed();
    // Each area passed adds more the better the chest: at chest_level 2 after 3 areas it gains 3 *
    // (2 * 5 + 10) = 60. hp is filled up afterwards, or it would start out wounded.
    role_attribute->max_hp += areas_passed * (chest_level * 5 + 10);
    role_attribute->hp = role_attribute->max_hp;
    RGEController::WhenStarted();
}

// Temporary though it is, all players must agree on who opens it.
void EnemyAI08::GenNetId() {
    if (GameUtil::IsSingleGame()) return;
    netId = RGGetPath::GetNetId(object());
    RGGetPath::RegisterTransform(object());
}

// Answers nobody once it is awake, so from then on TriggerExit no longer gives back the focus;
// Wake has to release it itself.
Ref<RGController> EnemyAI08::Visitor(const Ref<Collider>& other) const {
    const Ref<RGController> hero = awake ? Ref<RGController>() : Focus::HeroOf(other);
    return hero && hero->IsLocalPlayer() ? hero : Ref<RGController>();
}
void EnemyAI08::TriggerEnter(Ref<Collider> other) {
    if (const Ref<RGController> hero = Visitor(other)) Focus::Take(hero, object(), GetItemName(), 2);
}
void EnemyAI08::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Visitor(other)) Focus::Leave(hero, object());
}

void EnemyAI08::ItemTrigger(Ref<RGController> controller) {
    if (!controller->IsLocalPlayer()) return;
    Focus::Press(object(), controller, [&] { Wake(); });
    controller->SetItemtf({});
}

void EnemyAI08::SyncItemTrigger(Ref<RGController>, std::string) { Wake(); }

void EnemyAI08::Wake() {
    // A press here and a peer's message may both arrive, and only the first may set the timer.
    // DisAppear clears awake, so dead has to be asked too: it stays around for another second and
    // mustn't wake in it.
    if (awake || dead) return;
    Focus::Release(object());  // whoever opened it: a friend beside him wants to shoot, too
    PlaySound(clip_dead);
    Find("shadow")->Get<SpriteRenderer>()->SetEnabled(false);
    Get<BoxCollider>()->SetSize({1, 1});
    object()->layer = layer_body_e;
    object()->tag = "Body_E";
    WakeUp();
    Scout();
    anim->SetTrigger("awake");
    CallLater("DisAppear", patience);
    StopRoutine("CheckPositionValid");
}

void EnemyAI08::ShootReflection() {
    if (CanAct()) {
        hand->SetAttackTrigger();
        StartCooldown();
    }
    EndCycle();
}

void EnemyAI08::ChildDead() {
    CountKill();
    GetWeapon();
}

void EnemyAI08::GetWeapon() {
    // This draw decides nothing, but every peer makes it.
    const auto& weapons = WeaponDropInfo::info().level2Weapon;
    // A level missing from the table gives the range 0 to 0; at() would throw for it. The draw has
    // to stay before the next line, which picks the name with the same rg_random.
    rg_random.Range(0, weapons.contains(chest_level) ? int(weapons.at(chest_level).size()) : 0);
    const std::string name = WeaponDropInfo::GetWeaponWithDropLevel(chest_level, rg_random);
    const Template kind = ResourcesUtil::Load(name);
    if (!kind) return;
    const Ref<Object> weapon = Clone(kind, Position(), {}, Hits::TempObjects());
    weapon->name = name;
    weapon->SetLocalScale(1);
}

// Sets dead by hand instead of calling Dead, so ChildDead doesn't run from here: no kill is
// counted and no weapon drops. The object itself stays for one more second, hidden, still and
// without its body collider.
void EnemyAI08::DisAppear() {
    dead = true;
    awake = false;
    SetHittable(false);
    anim->SetEnabled(false);
    inertial_vel = 0;
    rigibody->SetVelocity({});
    for (const char* seen : {"img", "warning"}) Find(seen)->SetActive(false);
    bodyCol()->SetEnabled(false);
    BuffDestroy();
    if (const Template puff = PrefabManager::GetPrefab(PrefabName::effect_show_out)) Clone(puff, Position());
    Destroy(object(), 1);
}

CLASS(EnemyAI08, RGEController) {
    FIELDS(need_tap, chest_level);
    METHODS(DisAppear);
    PATHS("img/body", "img/h1", "shadow", "collider", "warning");
}
