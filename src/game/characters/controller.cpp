/*
 * Brings a hero to life in two steps. First he gathers the parts of his prefab and picks skin and
 * skill; later SetUpChar gives him weapons, statues and listeners from the record of a run. A hero
 * who is awake takes the second step when he starts, one in the hero room only when GetChose is
 * called. Until he is awake his frames do nothing. Other methods here rely on the parts found in
 * the first step.
 */
#include "game/characters/controller.h"

#include "game/characters/role_attribute_player.h"
#include "game/characters/skin_data.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/setting_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/run/game_scene_manager.h"
#include "game/run/game_util.h"
#include "game/weapons/hand.h"

void RGController::WhenCreated() { AwakeController(); }
void RGController::WhenStarted() {
    // A sleeper is left to GetChose. A second SetUpChar would scale the body and add the statues
    // again.
    if (awake) SetUpChar();
}
void RGController::EveryFrame() {
    if (!awake) return;
    AttributeUpdate();
    SeachUpdate();
    PressOn();
}
void RGController::EveryStep() { SetVelocity(); }
void RGController::WhenDestroyed() { RemoveDelegate(); }

void RGController::AwakeController() {
    rigibody = Get<Body>();
    anim = Get<Animator>();
    role_attribute = Get<RoleAttributePlayer>();
    transform_img = Find("img");
    // The prefab must have this child, the shadow and the body: what is found is used at once,
    // without a test.
    hand = Find("img/h1")->Get<RGHand>();
    camera_focus = Find("img/focus");
    shadow_lock = Find("shadow_lock")->Get<SpriteRenderer>();
    bodyRenderer = Find("img/body")->Get<SpriteRenderer>();

    if (GameUtil::IsSingleGameOrHeroRoomMultiGame()) {
        const int hero = role_attribute->c_index, skin = BattleData::data().skinIndex;
        // Skin 0 needs no unlocking. A locked one is not put on, and he keeps the look of his
        // prefab.
        if (skin == 0 || DataUtil::GetSkinUnlock(hero, skin)) WearSkin(anim, hero, skin);
    }
    skillIndex = RGSaveManager::Exists() && GetHeroType() != emHero::Count ? RGSaveManager::Inst()->GetSkillIndex(int(GetHeroType())) : 0;
    // The saved choice may lie beyond his list: with two skills, a saved 2 becomes 0.
    if (skillIndex >= int(skills.size())) skillIndex = 0;
    rg_random.SetRandomSeed(skillIndex + RGGameInfo::Inst()->sample_random_seed);
}

void RGController::SetUpChar() {
    RGGetPath::RegisterTransform(object());
    role_attribute->SetUpChar();
    role_attribute->OnSkillReady.Add(this, &RGController::UpdateShadowLock);
    role_attribute->OnSkillReady.Add(this, &RGController::ShowSkillCDEffect);
    hand->SetController(Ref<RGController>(this));

    if (GameUtil::HasFactor(emBattleFactor::Huge)) ScaleBody(RGGameConst::CHALLENGE_HUGE_SCALE, 1.75f);
    if (GameUtil::HasFactor(emBattleFactor::Tiny)) ScaleBody(RGGameConst::CHALLENGE_TINY_SCALE, .8f);

    const BattleData* run = &BattleData::data();
    // In other networked games skin, weapons and statues come from the record of the player who
    // owns him. Without such a record this device's own run serves, and the skin is left alone.
    if (!GameUtil::IsSingleGameOrHeroRoomMultiGame())
        if (const BattleData* const owners = NetPlayerController::RecordOf(this)) {
            run = owners;
            WearSkin(anim, role_attribute->c_index, run->skinIndex);
        }
    hand->SetUpWeapon(run->weapons);
    AddStatues(*run);

    if (mount) mount->ResetWeapons(true);
    shadow_lock->SetEnabled(!mount || mount->coverController);
    UpdateShadowLock();
    UpdateStateBar();
    AddDelegate();

    if (IsLocalPlayer()) {
        SetCameraFocus();
        if (const Ref<CameraFollow> follow = GameUtil::CameraFollower()) follow->AddTarget(camera_focus->Child(0));
        const SkillInfo& skill = skillInfo();
        // A skill without several charges passes -1 instead of a number of charges.
        if (const Ref<UICanvas> screen = UICanvas::GetInstance())
            screen->UpdateSkillMask(1, 1, skill.hasMultiCount() ? skill.maxCount : -1, skill.skillType == emSkillType::PowerUp);
    }
    // This subtracts from what is there, so each further call would take another half.
    if (BattleData::data().IsDefenceMode()) processSpeedFactor -= .5f;
    if (BattleData::data().IsSandboxEditing()) SetFlyable(SettingData::data().sandboxFlyable);
}

// The hands are moved but not resized. Factors multiply what they find: Huge and Tiny together
// leave a box of 1.75 * .8 = 1.4 times its size.
void RGController::ScaleBody(float factor, float box) {
    for (const Ref<Object>& part : {bodyRenderer->object(), shadow_lock->object()}) part->SetLocalScale(part->LocalScale() * factor);
    for (const char* path : {"img/h1", "img/h2"})
        if (const Ref<Object> part = Find(path)) part->SetLocalPosition(part->LocalPosition() * factor);
    if (const Ref<BoxCollider> body = Get<BoxCollider>()) body->SetSize(body->size * box);
}

void RGController::AddStatues(const BattleData& run) {
    // Index 0 means no statue. This one is made before the additional ones, because CastStatue
    // stops at the first it finds unless the run has MultiStatue.
    if (run.statueIndex != 0) AddStatue(run.statueIndex, {1, 1});
    const int count = int(run.additionStatues.size());
    // Up to four grow by .1 each: 1, 1.1, 1.2, 1.3. From five on they share .4, so five grow by
    // .08 up to 1.32, and no number of them reaches 1.4.
    const float step = count >= 5 ? .4f / float(count) : .1f;
    for (int i = 0; i < count; ++i) AddStatue(run.additionStatues[std::size_t(i)], Vec2{1, 1} * (1 + step * float(i)));
}

void RGController::AddStatue(int statue, Vec2 scale) {
    const Template prefab = ResourcesUtil::Load("buff_statue_" + std::to_string(statue));
    if (!prefab) return;
    const Ref<Object> made = Clone(prefab, object());
    // CastStatue finds statues by this name.
    made->name = "buff_statue";
    made->SetLocalScale(scale);
    made->SetLocalPosition(statuePosition);
    if (!IsSinglePlayer()) return;
    if (const Ref<SpriteRenderer> picture = made->Get<SpriteRenderer>()) picture->SetEnabled(!mount || mount->coverController);
}

void RGController::UpdateStateBar() {
    const Ref<UICanvas> screen = UICanvas::GetInstance();
    if (!screen || !IsLocalPlayer()) return;
    screen->UpdateArmorBar();
    screen->UpdateHpBar();
    screen->UpdateEnergyBar();
    screen->UpdateCoin();
}

void RGController::AddDelegate() {
    // Removing first keeps a repeated call from listening twice.
    RemoveDelegate();
    RGGameSceneManager::Listen(this, &RGController::OnGameStateChange);
    BattleData::data().OnBuffChanged.Add(this, &RGController::OnBuffChanged);
}
void RGController::RemoveDelegate() {
    RGGameSceneManager::StopListening(this, &RGController::OnGameStateChange);
    BattleData::data().OnBuffChanged.Remove(this, &RGController::OnBuffChanged);
}

void RGController::AttributeUpdate() {
    role_attribute->ArmorReload();
    role_attribute->SkillReload();
}

bool RGController::IsSinglePlayer() { return GameUtil::IsSingleGame(); }
bool RGController::IsLocalPlayer() {
    const Ref<NetPlayerController> local = NetControllerManager::Inst()->localController;
    // Without a local network player everyone counts as local, and so does everyone in the hero
    // room.
    return !local || DataUtil::IsHeroRoom() || local->netId == p_index;
}

Ref<RoleAttribute> RGController::attribute() { return role_attribute; }
void RGController::SetAttribute(Ref<RoleAttribute> value) {
    // Any other kind of attribute is ignored, and the old one stays.
    if (auto* player = dynamic_cast<RoleAttributePlayer*>(value.Get())) role_attribute = player;
}

// The hero room.

void RGController::GetChose() {
    // The weapons must be in the run's record before SetUpChar hands them to him, and only then is
    // there one to count.
    WeaponInit();
    SetUpChar();
    UpdateStateBar();
    awake = true;
    StatisticInitWeapon();
}

void RGController::NotChose() {
    anim->SetEnabled(true);
    rigibody->SetKinematic(true);
    if (const Ref<Object> collider = Find("collider")) collider->SetLocalPosition({0, .5f});
    bodyRenderer->order = 0;
}

void RGController::WeaponInit() { BattleData::data().InitWeapons(GetInitWeaponName(GetHeroType(), GetSkinIndex())); }

void RGController::StatisticInitWeapon() {
    if (hand->front_weapon) hand->front_weapon->StatisticCount();
}

std::string RGController::GetInitWeaponName(emHero heroType, int skinIndex) {
    const std::size_t hero = std::size_t(heroType);
    // A hero outside the saved list, or a game without a save, gets the plain weapon.
    const bool known = RGSaveManager::Exists() && hero < RGSaveManager::Inst()->char_list.size();
    const char* better = "";
    // From level 7 the name grows: the Knight's weapon_000 becomes weapon_000x, or weapon_000xx if
    // the table has a nonzero entry for his skin.
    if (known && RGSaveManager::Inst()->char_list[hero].level >= 7)
        better = UiHeroSkinWeaponIndex().GetSkinWeaponIndex(heroType, skinIndex) != 0 ? "xx" : "x";
    if (heroType == emHero::Knight) return std::string("weapon_000") + better;
    return "weapon_init_" + LowerCase(NameOf(heroType)) + better;
}

const UIHeroSkinWeaponIndex& RGController::UiHeroSkinWeaponIndex() {
    static std::shared_ptr<UIHeroSkinWeaponIndex> table;
    // A failed load leaves the pointer empty, so the next call tries again; meanwhile callers get
    // an empty table.
    if (!table) table = ResourcesUtil::Load<UIHeroSkinWeaponIndex>("HeroSkinWeaponIndex");
    static const UIHeroSkinWeaponIndex none;
    return table ? *table : none;
}

static void Grey(const Ref<Object>& img, bool on) {
    for (const Ref<SpriteRenderer>& part : img->GetAllInChildren<SpriteRenderer>(true)) part->material.Switch("GRAY_ON", on);
}
void RGController::GetGray() { Grey(transform_img, true); }
void RGController::GrayBack() { Grey(transform_img, false); }

CLASS(RGController, RGBaseController) {
    FIELDS(clip_skill, clip_hit, skills, statuePosition);
    // CallLater finds methods by these names, such as TurnCanCut and ForceReborn, so a renamed
    // method must change in both places.
    METHODS(CreateSmoke, TurnCanCut, HitBack, EndHitTrigger, EndDizzy, ForceReborn, Resurrection, RebornTwiceInNet, RoleSkillEnd,
            OnSkinChanged);
    PATHS("img", "img/h1", "img/focus", "img/body", "img/back", "shadow_lock", "collider");
}
