/*
 * Puts one weapon after the other into the dummy's hand, fires each for a while and shows which of
 * its events came. Keys, buttons and AutoStep all lead to Hold, which swaps the weapon and hangs a
 * fresh MockEventAdder on it, and to Attack, which runs TestAttack as a routine. The adder's flags
 * are raised by the weapon's callbacks, lowered at the start of a test and read by ShowState in
 * each frame. temp_weapon and temp_eventAdder belong together and are set and cleared in Hold.
 */
#include "game/debug/weapon_scene.h"

#include "game/characters/role_attribute.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/tables/weapon_info.h"
#include "game/debug/mocks.h"
#include "game/foundation/content/resources_util.h"
#include "game/run/game_process.h"
#include "game/weapons/charge.h"

static void Announce(const std::string& message) { Log(Format("===== {0} =====", {message})); }

// The dummy's. Others than heroes have 25 energy, and could not fire the dearest weapons.
class TirelessAttribute : public RoleAttribute {
public:
    int energy() override { return 1000; }
};

void MockEventAdder::WhenStarted() {
    const Ref<RGWeapon> weapon = Get<RGWeapon>();
    // The callbacks only raise flags and never lower them. TestAttack does that, so a flag tells
    // of the latest test and not of a single shot.
    weapon->onBulletCreate.Add([this](Ref<Object>) { createBullet = true; });
    weapon->afterBulletCreate.Add([this] { afterBulletCreate = true; });
    weapon->afterAttack.Add([this] { afterAttack = true; });
}

void WeaponScene::WhenCreated() { StartRoutine(Prepare()); }

Routine WeaponScene::Prepare() {
    const std::vector<std::string> bundles{AssetBundleLoader::Common, AssetBundleLoader::LevelObjects};
    co_await PrepareTestScene(bundles);
    co_await Seconds{.2f};
    RGGameProcess::Inst()->coin_value = 1000;
}

void WeaponScene::WhenStarted() {
    // A list filled in the scene is kept as it is. An empty one takes the whole table, so that
    // temp_index then follows the order of its rows.
    if (weapon_list.empty())
        for (const WeaponInfoRow& row : WeaponInfo::info().weapons) weapon_list.push_back(ResourcesUtil::Load(row.name));
    controller = Get<RGBaseController>();
    controller->SetFacing(1);
    controller->SetAttribute(Get<RoleAttribute>());

    const Ref<Object> canvas = FindObject("/Canvas");
    weapon_name = canvas->Find("weapon_name")->Get<Text>();
    create_bullet = canvas->Find("create_bullet")->Get<Text>();
    after_create_bullet = canvas->Find("after_create_bullet")->Get<Text>();
    after_attack = canvas->Find("after_attack")->Get<Text>();
    auto_switch_mode_text = canvas->Find("btn_panel/auto_switch_mode/Text")->Get<Text>();
    weapon_name_input = canvas->Find("btn_panel/target_weapon_root/target_weapon_input")->Get<InputField>();
    RefreshEnemies();
}

void WeaponScene::EveryFrame() {
    ShowState();
    if (Input::PointerHeld())
        Log(Format("mouse_pos: ({0}, {1})", {std::to_string(int(Input::Pointer().x)), std::to_string(int(Input::Pointer().y))}));
    // Whoever types a weapon's name must not set off the keys: an "h" in it would attack and an
    // "r" would renew the enemies.
    if (Interface::Typing()) return;
    if (Input::KeyDown("h")) Attack();
    if (Input::KeyDown("right")) NextWeapon();
    if (Input::KeyDown("left")) PreviousWeapon();
    if (Input::KeyDown("r")) RefreshEnemies();
}

void WeaponScene::ShowState() const {
    // The flag is passed as a pointer to member, so one lambda serves all three labels. With no
    // weapon in hand there is no adder, and the label stays blank instead of saying "False".
    const auto flag = [&](bool MockEventAdder::*raised) -> std::string {
        return !temp_eventAdder ? "" : (*temp_eventAdder).*raised ? "True" : "False";
    };
    weapon_name->SetText("Weapon: " + (temp_weapon ? temp_weapon->Name() : "null"));
    create_bullet->SetText("Create Bullet: " + flag(&MockEventAdder::createBullet));
    after_create_bullet->SetText("After Create Bullet: " + flag(&MockEventAdder::afterBulletCreate));
    after_attack->SetText("After Attack: " + flag(&MockEventAdder::afterAttack));
    auto_switch_mode_text->SetText(std::string("Auto Switch Mode: ") + (auto_mode ? "ON" : "OFF"));
}

void WeaponScene::Hold(const Template& weapon) {
    if (temp_weapon) Destroy(temp_weapon->object());
    // Both are cleared before the early return, so an empty template leaves the hand empty and no
    // reference to the destroyed weapon behind.
    temp_weapon = nullptr;
    temp_eventAdder = nullptr;
    if (!weapon) return;
    const Ref<Object> made = Clone(weapon, hand);
    made->name = weapon->name;
    temp_eventAdder = made->Add<MockEventAdder>();
    temp_weapon = made->Get<RGWeapon>();
    temp_weapon->SetController(controller);
}

void WeaponScene::WeaponSwitch(int index) {
    // An index outside the list empties the hand but leaves temp_index alone. NextWeapon and
    // PreviousWeapon wrap round: with 3 weapons, 2 is followed by 0. Before the first weapon
    // temp_index is -1, from which the next is 0 and the previous is 2.
    const bool listed = index >= 0 && index < Count();
    Hold(listed ? weapon_list[index] : Template());
    if (listed) temp_index = index;
}

void WeaponScene::ChangeTargetWeapon() {
    std::string path = weapon_name_input->text;
    // Blanks are dropped before the lookup, so "weapon 1" is looked up as "weapon1".
    std::erase(path, ' ');
    const Template weapon = Content::HasTemplate(path) ? ResourcesUtil::Load(path) : Template();
    // A name without a template, or a template that is no weapon, is logged and leaves the held
    // weapon as it was.
    if (!weapon || !weapon->Get<RGWeapon>()) return LogError(Format("不存在的武器[{0}]", {path}));
    Hold(weapon);
    // Counting down leaves the first place if the weapon is listed twice. If it isn't listed,
    // temp_index stays, and switching goes on from the old place.
    for (int i = Count() - 1; i >= 0; --i)
        if (weapon_list[i] == weapon) temp_index = i;
}

float WeaponScene::AttackDuration() const {
    constexpr float usual = 2.5f;
    // A weapon that charges must be held past its full charge: 4 seconds of charge give 4.5, and 1
    // second gives 3, because 2.5 is the least. Others get 2.5. A weapon must be in hand when this
    // is called.
    const Ref<ChargeWeaponInterface> charged = temp_weapon->Get<ChargeWeaponInterface>();
    return charged ? std::max(charged->GetMaxChargeTime(), usual) + .5f : usual;
}

void WeaponScene::Attack() {
    // A new attack ends the running test, so two never overlap. The stopped routine can't set
    // can_attack back any more, which is why it is done here.
    StopRoutine(attacking);
    can_attack = true;
    if (temp_weapon) attacking = StartRoutine(TestAttack(temp_weapon));
}

// The weapon may be switched, or use itself up, while this waits.
Routine WeaponScene::TestAttack(Ref<RGWeapon> weapon) {
    can_attack = false;
    // The duration and the flags are taken from the held weapon, so they come before the first
    // wait. After it temp_weapon and temp_eventAdder may be others, or none.
    const float duration = AttackDuration();
    temp_eventAdder->createBullet = temp_eventAdder->afterBulletCreate = temp_eventAdder->afterAttack = false;
    co_await NextFrame{};  // a weapon that was just taken hasn't started yet
    if (weapon) weapon->StartUseWeapon();
    Announce("持续攻击测试开始");
    // An exception thrown by the weapon is logged, and the routine goes on, so that the attack is
    // still released and can_attack comes back.
    try {
        if (weapon) weapon->SetAttack(true, true);
    } catch (const std::exception& error) { LogError(std::string("exception : ") + error.what()); }
    co_await Seconds{duration};
    if (weapon) weapon->SetAttack(false, true);
    co_await Seconds{1.5f};
    if (weapon) weapon->StopWeapon();
    can_attack = true;
    Announce("持续攻击测试结束");
}

void WeaponScene::SwitchAutoMode() {
    auto_mode = !auto_mode;
    // Drops the step that is still pending. Otherwise switching off and on again quickly would
    // leave two chains of steps running.
    CancelCalls("AutoStep");
    if (auto_mode) CallLater("AutoStep", .1f);
}

void WeaponScene::AutoStep() {
    NextWeapon();
    // Comes after NextWeapon, so the duration is the new weapon's. A test takes that duration and
    // 1.5 seconds more, so the next step follows about 0.9 seconds after its end: 4.9 against 4
    // for a usual weapon.
    CallLater("AutoStep", AttackDuration() + 2.4f);
    Attack();
}

void WeaponScene::RefreshEnemies() {
    Destroy(the_enemy_root);
    // The clone lies beside its prototype, under the same parent. The prototype is switched off,
    // so the clone has to be switched on.
    the_enemy_root = Clone(enemy_root_proto, enemy_root_proto->Parent());
    the_enemy_root->SetActive(true);
}

CLASS(TirelessAttribute, RoleAttribute) {}
CLASS(MockEventAdder, Behaviour) {}
CLASS(WeaponScene, Behaviour) {
    FIELDS(weapon_list, enemy_root_proto, hand);
    METHODS(NextWeapon, PreviousWeapon, ChangeTargetWeapon, Attack, SwitchAutoMode, AutoStep, RefreshEnemies);
}
