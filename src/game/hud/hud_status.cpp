// The HUD's bars, counters and icons.
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/tables/challenge_info.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/bars.h"
#include "game/hud/hud_canvas.h"
#include "game/modes/factors/static_custom_factor_manager.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

static constexpr Vec2 bar{180, 25};
static constexpr Colour ready{73 / 255.f, 217 / 255.f, 1};

static Ref<RoleAttributePlayer> LocalHero() {
    const Ref<RGController> hero = Focus::OwnHero();
    return hero ? hero->role_attribute : Ref<RoleAttributePlayer>();
}
static void DrawBar(const Ref<Image>& image, const Ref<Text>& text, int value, int most, bool full_without_most) {
    const float share = most < 1 ? (full_without_most ? 1.f : 0.f) : std::clamp(float(value) / float(most), 0.f, 1.f);
    image->Get<Place>()->SetSize({bar.x * share, bar.y});
    text->SetText(std::to_string(value) + "/" + std::to_string(most));
}
static bool BelowHalf(int value, int most) { return most > 0 && float(value) / float(most) < .5f; }

void UICanvas::UpdateHpBar() {
    const Ref<RoleAttributePlayer> hero = LocalHero();
    if (!hero) return;
    DrawBar(img_hp, text_hp, hero->hp, hero->max_hp, true);
    const bool low = BelowHalf(hero->hp, hero->max_hp), was_weak = std::exchange(weak, low && hero->hp > 0);
    ShowWarn(0, low);
    // Who falls at one blow needs no warning any more, but whom a friend helps up does.
    if (weak && !was_weak) RGMusicManager::Inst()->PlayEffect(Sound::Named("low_health"));
}
void UICanvas::UpdateArmorBar() {
    const Ref<RoleAttributePlayer> hero = LocalHero();
    if (!hero) return;
    DrawBar(img_armor, text_armor, hero->armor, hero->max_armor, true);
    ShowWarn(1, hero->armor == 0 && hero->max_armor > 0);
}
void UICanvas::UpdateEnergyBar() {
    const Ref<RoleAttributePlayer> hero = LocalHero();
    if (!hero) return;
    DrawBar(img_energy, text_energy, hero->energy(), hero->max_energy, false);
    ShowWarn(2, BelowHalf(hero->energy(), hero->max_energy));
}
void UICanvas::ShowWarn(int index, bool value) {
    static constexpr const char* warnings[] = {"hp_bar/warn", "armor_bar/warn", "energy_bar/warn"};
    if (index < 0 || index > 2) return;
    stateBar->Find(warnings[index])->SetActive(value);
}

void UICanvas::UpdateCoin() { text_coin->SetText(std::to_string(RGGameProcess::Inst()->coin_value)); }
void UICanvas::UpdateGemText() {
    const std::string gems = std::to_string(RGSaveManager::Exists() ? RGSaveManager::Inst()->GetGem() : int(PlayerSaveData::gems));
    text_gems->SetText(gems);
    text_gems2->SetText(gems);
}
void UICanvas::ShowGem() { anim_gem->SetBool("show", true); }
void UICanvas::HideGem() { anim_gem->SetBool("show", false); }

// --- The skill's button ---

static void Switch(const Ref<Object>& object, bool on) {
    if (object->ActiveSelf() != on) object->SetActive(on);
}
void UICanvas::UpdateSkillMask(float thisSkillTime, float cd, int multiCount, bool isPowerUp) {
    const bool charges = multiCount != -1, charged = charges && multiCount > 0;
    Switch(text_skill_count->object()->Parent(), charges);
    if (skill_mask_ready->Enabled() != charged) skill_mask_ready->SetEnabled(charged);
    if (charges) text_skill_count->SetText(std::to_string(multiCount));
    image_skill_count->colour = isPowerUp ? powerUpSkillMaskReadyColor : Colour::white;
    const float share = cd > 0 ? thisSkillTime / cd : 1;
    skill_icon_mask->amount = share;
    skill_icon_mask->colour = share == 1 ? ready : Colour::white;
}

// --- What makes the run special ---

void UICanvas::UpdateBadassmode() {
    const BattleData& run = BattleData::data();
    const Ref<Object> row = stateBar->Find("battle_factors");
    row->Child(0)->SetActive(run.isBadass());
    row->Child(1)->SetActive(run.IsBossRushMode() || RGGameProcess::Inst()->use_br_ticket_flag);
    UpdateCustomFactorIcon(row);
    UpdateBattleFactorIcon(row);
}
void UICanvas::UpdateCustomFactorIcon(Ref<Object> row) {
    const Ref<Object> icon = row->Child(2);
    icon->SetActive(StaticCustomFactorManager::HasFactor());
    if (icon->ActiveSelf()) icon->Get<Image>()->sprite = StaticCustomFactorManager::GetCurrentSprite();
}
int UICanvas::BeforeBattleFactorIconCount() { return StaticCustomFactorManager::HasFactor() ? 3 : 2; }

static Sprite FactorSprite(emBattleFactor factor) {
    const Sprite icon = ChallengeInfo::info().GetSprite(factor);
    return icon ? icon : Sprite::Named("icon_star");
}
void UICanvas::UpdateBattleFactorIcon(Ref<Object> row) {
    const std::vector<emBattleFactor>& factors = BattleData::data().factors;
    const int first = BeforeBattleFactorIconCount(), end = first + int(factors.size());
    if (!factors.empty())
        while (row->ChildCount() < end) Clone(row->Child(2), row);
    for (int i = first; i < row->ChildCount(); ++i) {
        const Ref<Object> icon = row->Child(i);
        icon->SetActive(i < end);
        if (i < end) icon->Get<Image>()->sprite = FactorSprite(factors[i - first]);
    }
}
void UICanvas::ShowBattleFactors(bool isShow) {
    const Ref<Object> row = stateBar->Find("battle_factors");
    const int first = BeforeBattleFactorIconCount();
    if (!BattleData::data().factors.empty())
        for (int i = first; i < row->ChildCount(); ++i) row->Child(i)->SetActive(isShow);
    if (first == 3) row->Child(2)->SetActive(isShow);
}

// --- Who plays along ---

static bool Known(const UICanvas& canvas, int player) { return player >= 0 && player < int(canvas.teaminfos.size()); }
void UICanvas::ShowTeamInfoBar(int player_idx, bool show) {
    if (Known(*this, player_idx))
        teaminfos[player_idx]->SetActive(show && NetControllerManager::Inst()->GetNetControllerByIndex(player_idx));
}
void UICanvas::UpdateInfoBar(int player_idx, int hp, int max_hp, int energy, int max_energy) {
    if (!Known(*this, player_idx)) return;
    const auto share = [](int value, int most) { return most > 0 ? float(value) / float(most) : 0.f; };
    teaminfos[player_idx]->Find("hp")->SetLocalScale({share(hp, max_hp), 1});
    teaminfos[player_idx]->Find("mp")->SetLocalScale({share(energy, max_energy), 1});
}
void UICanvas::UpdateInfoBarHeroSp(int player_idx, int character, int skin) {
    if (!Known(*this, player_idx)) return;
    teaminfos[player_idx]->Find("hero_mask/hero")->Get<Image>()->sprite = RGSaveManager::Inst()->GetHeroUISprite(character, skin);
}

// --- The weapon's button ---

void UICanvas::ChangeWeaponIcon(Sprite icon, int consume) { ChangeWeaponIcon(icon, consume, Colour::white); }
void UICanvas::ChangeWeaponIcon(Sprite icon, int consume, Colour colour) {
    weapon_icon->SetEnabled(bool(icon));
    weapon_icon->sprite = icon;
    weapon_icon->colour = colour;
    if (icon) {
        weapon_icon->SetNativeSize();
        // A long one is drawn smaller: its corners stay within the round button.
        const float across = weapon_icon->Get<Place>()->size.Length(), room = weapon_item_icon->Get<Place>()->size.x - 4;
        weapon_icon->object()->SetLocalScale(std::min(1.f, room / across));
    }
    ChangeWeaponConsume(consume, Colour::white);
}
void UICanvas::ChangeWeaponConsume(int consume, Colour colour) {
    weapon_consume->SetText(std::to_string(consume));
    weapon_consume->colour = colour;
}
void UICanvas::ChangeWeaponItemIcon(Ref<WeaponItemBase> item) { weapon_item_icon->FlushIcon(item); }
