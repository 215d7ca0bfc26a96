/*
 * Shows health over heads and the boss's card, bar and faces, and plays the screen flash and the
 * weapon button's pictures. A boss card pauses the game in ShowBossInfo, after which its animation
 * calls NextAnim, which may open a following card, and EndAnim, which brings in the bar and
 * resumes the game. The bar's full length stands for the bosses given to RegisterBoss;
 * UpdateBossHp measures what is left against it.
 */
#include "game/hud/bars.h"

#include "engine/physics/on_the_way.h"
#include "game/bosses/boss_controller.h"
#include "game/characters/role_attribute.h"
#include "game/enemies/enemy_infos.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/labels.h"
#include "game/multiplayer/game_info.h"
#include "game/run/game_scene_manager.h"
#include "game/run/music_manager.h"
#include "game/weapons/weapon_item_base.h"

CLASS(UIHpBar, Behaviour) { FIELDS(slider); }
CLASS(UIFollowWorldObject, Behaviour) { FIELDS(offset); }
CLASS(BossInfo, Behaviour) {
    FIELDS(boss_id, audio_clip);
    METHODS(ShowBossInfo, NextAnim, EndAnim, HideHpBar);
    PATHS("Text1", "boss_hp/hp");
    CLIP_EVENTS("NextAnim", "EndAnim");
}
CLASS(UIFlicker, Behaviour) { METHODS(ShowFlicker); }
CLASS(WeaponIcon, Behaviour) { FIELDS(normalButtonSprite, weaponItemButtonSprite); }

// --- Over heads ---

void UIHpBar::UpdateHpBar(float value, float maxValue, bool forceShow) {
    if (!slider) return;
    // No maximum means an empty bar, not a division by zero.
    slider->Set(maxValue > 0 ? value / maxValue : 0, false);
    // Full health hides the bar unless forceShow is set; at zero it is hidden even then.
    slider->object()->SetActive(value > 0 && (forceShow || value < maxValue));
}
void UIHpBar::SetWidth(int width) {
    const Ref<Place> place = slider->Get<Place>();
    place->SetSize({float(width), place->size.y});
}

void UIFollowWorldObject::WhenStarted() {
    // Kept before the move, since Parent() gives the world's canvas afterwards.
    parent = object()->Parent();
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (!canvas || !canvas->canvas_world) return;
    object()->SetParent(canvas->canvas_world, false);
    object()->SetLocalScale(1);
    EveryFrame();
}
void UIFollowWorldObject::EveryFrame() {
    // No longer a child of its owner, the piece has to remove itself when the owner is gone.
    if (!parent) return Destroy(object());
    object()->SetPosition(OnTheWay::Seen(parent) + offset);
}

// --- Bosses ---

static constexpr Vec2 boss_bar{400, 25};

void BossInfo::WhenCreated() {
    anim = Get<Animator>();
    hp_anim = Find("boss_hp")->Get<Animator>();
    boss_name = Find("Text1")->Get<Text>();
    boss_hp = Find("boss_hp/hp")->Get<Image>();
    UpdateBossHp();
}
void BossInfo::WhenStarted() {
    // It covers its canvas, whoever brought it.
    const Ref<Place> place = Get<Place>();
    place->SetSize({0, 0});
    place->SetAt({0, 0});
}

void BossInfo::RegisterBoss(Ref<RGEBossController> newBoss) {
    // A boss listed twice would count twice in both sums.
    if (!newBoss || std::find(bosses.begin(), bosses.end(), newBoss) != bosses.end()) return;
    bosses.push_back(newBoss);
    UpdateBossMaxHp();
}
void BossInfo::UpdateBossMaxHp() {
    maxHp = 0;
    for (const Ref<RGEBossController>& boss : bosses)
        if (boss) maxHp += boss->role_attribute->max_hp;
    UpdateBossHp();
}
void BossInfo::UpdateBossHp() {
    // Each boss is held at 0 before adding: one at -20 and one at 100 leave 100, not 80.
    int hp = 0;
    for (const Ref<RGEBossController>& boss : bosses)
        if (boss) hp += std::max(0, boss->role_attribute->hp);
    // Before a boss registers the bar is full; later 150 of 600 gives a share of .25 and a width
    // of 100.
    const float share = maxHp < 1 ? 1 : float(hp) / float(maxHp);
    boss_hp->Get<Place>()->SetSize({boss_bar.x * share, boss_bar.y});
    ShowFaces();
}

void BossInfo::ShowFaces() {
    // The plates count from boss_0, and the first missing number ends the loop. A plate without a
    // boss, or with one that EnemyInfos doesn't know, is hidden.
    for (std::size_t i = 0; const Ref<Object> plate = Find("boss_hp/boss_" + std::to_string(i)); ++i) {
        const Ref<RGEBossController> boss = i < bosses.size() ? bosses[i] : Ref<RGEBossController>();
        const EnemyInfo* known = boss ? EnemyInfos::info().GetEnemyById(boss->enemy_id) : nullptr;
        plate->SetActive(known);
        if (!known) continue;
        const Ref<Image> face = plate->Find("face")->Get<Image>();
        const Ref<Text> name = plate->Find("name")->Get<Text>();
        face->sprite = known->sprite;
        name->SetText(ScriptLocalization::Get(known->enemyId));
        // A fallen boss that is still referred to stays beside the bar, dimmed.
        plate->Get<CanvasGroup>()->alpha = boss->role_attribute->hp > 0 ? 1 : .35f;
    }
}

void BossInfo::ShowBossInfo() {
    animBegun = true;
    RGGameInfo::Inst()->PauseGame(object());
    anim->SetTrigger("play");
    boss_name->SetText(boss_id.empty() ? "Boss" : ScriptLocalization::Get(boss_id));
    if (audio_clip) RGMusicManager::Inst()->PlayBGM(audio_clip.Name());
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowBattleFactors(false);
}

void BossInfo::NextAnim() {
    Log("NextAnim");
    if (nextInfoName.empty()) return;
    const Template prefab = ResourcesUtil::Load(nextInfoName);
    const Ref<Object> canvas = FindObject("/Canvas");
    if (!prefab || !canvas) {
        nextInfoName.clear();  // nobody else would begin the fight
        return;
    }
    const Ref<Object> card = Clone(prefab, canvas);
    card->name = "boss_info_addition";
    card->SetLocalPosition({0, 0});
    card->SetLocalScale(1);
    const Ref<BossInfo> next = card->Get<BossInfo>();
    next->isNextInfo = true;
    card->SetActive(true);
    next->ShowBossInfo();
}
void BossInfo::EndAnim() {
    hp_anim->SetBool("show", true);
    RGGameInfo::Inst()->ContinueGame(object());
    // With a follower named, the fight waits for that card's EndAnim; NextAnim clears the name if
    // the card can't be opened, so that this one begins it.
    if (nextInfoName.empty()) {
        if (const Ref<RGGameSceneManager> scene = RGGameSceneManager::GetInstance()) scene->OnGameStateChange(RGGameSceneManager::fight);
    }
    // A following card goes once it has played, while the first stays and keeps the bar.
    if (isNextInfo)
        Destroy(object());
    else
        animEnd = true;
}
void BossInfo::HonourFall() {
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (!canvas) return;
    std::string names;
    for (const Ref<RGEBossController>& boss : bosses)
        if (boss) names += (names.empty() ? "" : " · ") + ScriptLocalization::Get(boss->enemy_id);
    canvas->message_bar->Find("fallen")->Get<Text>()->SetText(names);
    canvas->message_bar->anim->SetTrigger("boss_fell");
}
void BossInfo::HideHpBar() {
    hp_anim->SetBool("show", false);
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowBattleFactors(true);
}

// --- A flash ---

static Ref<UIFlicker> flicker_script;

void UIFlicker::StartFlicker() {
    // One flash is kept and played again; it is cloned anew only when the reference is empty.
    if (!flicker_script) {
        const Template prefab = ResourcesUtil::Load(FLICKER_OBJECT);
        if (!prefab) return;
        flicker_script = Clone(prefab)->Get<UIFlicker>();
    }
    flicker_script->ShowFlicker();
}
void UIFlicker::ShowFlicker() { Get<Animator>()->SetTrigger("flicker"); }

// --- The weapon's button ---

void WeaponIcon::WhenCreated() {
    button_image = Get<Image>();
    // Taken by position, so the third child of the button has to stay the item's picture.
    weapon_item_image = object()->Child(2)->Get<Image>();
}
void WeaponIcon::FlushIcon(Ref<WeaponItemBase> weapon_item) {
    button_image->sprite = weapon_item ? weaponItemButtonSprite : normalButtonSprite;
    // The two button pictures may differ in size, so the size is taken again after each change.
    button_image->SetNativeSize();
    weapon_item_image->SetEnabled(bool(weapon_item));
    if (!weapon_item) return;
    weapon_item_image->sprite = weapon_item->weapon_item_sprite;
    weapon_item_image->SetNativeSize();
}
