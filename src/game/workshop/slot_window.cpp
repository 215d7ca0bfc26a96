/*
 * Runs a slot machine whose result is fixed before the reels turn. RollBtnClick takes the stake,
 * draws three symbols and starts the reels one after another. Each reel slows down by itself,
 * shows its symbol from `reslut` and reports to EndRoll, and the third report pays. A win that is
 * still turning is stored in `owed`, so that ShowWindow can pay it if the game ended too early.
 * `can_roll` blocks a new spin, a new stake and the closing meanwhile.
 */
#include "game/workshop/slot_window.h"

#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/tables/weapon_info.h"
#include "game/dungeon/map_manager.h"
#include "game/foundation/content/resources_util.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/forge.h"
#include "game/objects/coin.h"
#include "game/objects/focus.h"
#include "game/run/music_manager.h"
#include "game/windows/cost_rows.h"
#include "game/windows/ui_util.h"

CLASS(UISlot, RGUIWindow) {
    FIELDS(bullet_boom, levelup_clip, error_clip, gems_icon2);
    METHODS(RollBtnClick, OnAddClick, OnSubClick, RollTap2, RollTap3);
    PATHS("tap/tap1", "tap/tap2", "tap/tap3", "Button/Text", "luck/fill");
}
CLASS(UISlotTap, Behaviour) {
    FIELDS(spr_list, this_index, click_clip);
    METHODS(LowDown, ChangeImg);
    PATHS("img_1", "img_2", "img_3");
}

static constexpr int top_level = 5, gems_a_level = 50;
static constexpr StoredInt owed{"slot_owed"};  // the symbol that all reels are about to show, unless it is the bomb

void UISlot::ForgetOwed() { owed = 0; }

static int AnySymbol() { return Random::Range(0, int(UISlot::symbol_count)); }

void UISlot::WhenCreated() {
    RGUIWindow::WhenCreated();
    tap1 = Find("tap/tap1")->Get<UISlotTap>();
    tap2 = Find("tap/tap2")->Get<UISlotTap>();
    tap3 = Find("tap/tap3")->Get<UISlotTap>();
    text_consume = Find("Button/Text")->Get<Text>();
}

void UISlot::ShowWindow() {
    if (!Open()) return;
    Focus::OwnHero()->RoleMove({});  // or he runs on when it closes
    Focus::OwnHero()->awake = false;
    if (owed == 0) return;
    // The game has ended before the reels had stopped.
    reslut.fill(owed);
    // Two reels count as stopped, so this one call of EndRoll is the third: it clears the debt,
    // closes the window and pays without a spin.
    rolled_count = 2;
    EndRoll();
}
void UISlot::CloseBtnClick() {
    // The hero wakes only if the window really closed, which it refuses while reels turn.
    if (can_roll && Close()) Focus::OwnHero()->awake = true;
}

// --- The stake ---

void UISlot::ChangeStake(int by) {
    if (!awake || !can_roll) return;
    PlayClick();
    PlayerSaveData::slot_rate_level = Clamp(PlayerSaveData::slot_rate_level + by, 1, top_level);
    ShowStake();
}
void UISlot::ShowStake() {
    const int level = PlayerSaveData::slot_rate_level;
    // Level 3 costs 150 gems and fills the luck bar to 3/5.
    consume = gems_a_level * level;
    text_consume->SetText(GemPrice(consume));
    text_consume->GetInParents<GemButton>()->price = consume;
    Find("luck/fill")->Get<Image>()->amount = float(level) / top_level;
}

// --- A spin ---

std::array<int, 3> UISlot::Draw(int stakeLevel) {
    // Of 100 numbers, 5 give the jackpot, 30 the bomb, 8 the heap of gems, 12 gems, 20 the fine
    // weapon and 25 the weapon.
    const int draw = Random::Range(0, 100);
    const int first = draw <= 4    ? jackpot
                      : draw <= 34 ? bomb
                      : draw <= 42 ? gem_heap
                      : draw <= 54 ? gems
                      : draw <= 74 ? fine_weapon
                                   : weapon;
    // A stake of 1 lets a reel follow the first in 50 of 100 cases, a stake of 5 in 90, so both
    // follow in 25% or 81%. Reels that don't follow draw freely and may still match by chance.
    const auto follows = [&] { return Random::Range(0, 100) < 40 + 10 * stakeLevel; };
    if (!follows()) return {first, AnySymbol(), AnySymbol()};
    return {first, first, follows() ? first : AnySymbol()};
}

void UISlot::RollBtnClick() {
    if (!awake || !can_roll) return;
    // Too few gems open the shop above this window, and nothing has been drawn or started yet.
    if (!RGSaveManager::Inst()->ConsumeGem(consume)) return UICanvas::GetInstance()->ShowUIWinowShop(this, {});
    RGMusicManager::Inst()->PlayEffect(levelup_clip);
    tap1->StartRoll();
    CallLater("RollTap2", .3f);
    rolled_count = 0;
    can_roll = false;
    reslut = Draw(PlayerSaveData::slot_rate_level);
    // The bomb is symbol 0, which also means that nothing is owed, so three bombs aren't
    // remembered.
    owed = AllAlike() ? reslut[0] : 0;
}
void UISlot::RollTap2() {
    tap2->StartRoll();
    CallLater("RollTap3", .3f);
}
void UISlot::RollTap3() { tap3->StartRoll(); }

void UISlot::EndRoll() {
    if (++rolled_count < 3) return RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
    // Must come before CloseBtnClick, which does nothing while this is false.
    can_roll = true;
    // Cleared before the payment, so a win isn't paid again at the next opening.
    owed = 0;
    if (!AllAlike()) return RGMusicManager::Inst()->PlayEffect(error_clip);
    CloseBtnClick();  // first: closing wakes the hero, and the bomb may fell him
    Pay(Symbol(reslut[0]));
}

// --- What it pays ---

void UISlot::Pay(Symbol symbol) {
    switch (symbol) {
        case jackpot: return GetGems(1000);
        case gem_heap: return GetGems(500);
        case gems: return GetGems(200);
        case fine_weapon: return GetWeapon(3);
        case weapon: return GetWeapon(2);
        default: Clone(bullet_boom, Focus::OwnHero()->Position()); RGMusicManager::Inst()->PlayEffect(error_clip);
    }
}
void UISlot::GetGems(int count) {
    RGSaveManager::Inst()->AddGem(count);
    UICanvas::GetInstance()->ShowUIWinowObject(gems_icon2, std::to_string(count) + "Gem");
}
void UISlot::GetWeapon(int baseLevel) {
    RGMusicManager::Inst()->PlayEffect(levelup_clip);
    const Ref<MapManager> map = MapManager::Instance();
    // A base of 3 with stake level 4 and no map gives 3 + 0 + 2 = 5. The halving drops the
    // remainder, so level 5 adds 2 as well, and level 1 adds nothing.
    const int level = std::min(baseLevel + (map ? map->chestLevel() : 0) + PlayerSaveData::slot_rate_level / 2, 5);
    const std::string path = WeaponDropInfo::GetWeaponWithDropLevel(level, {});
    const Ref<Object> won = Clone(ResourcesUtil::Load(path), Focus::OwnHero()->Position());
    won->name = path;
    ItemForge::GiveToPlayer(won, false);
}
void UISlot::CreateCoin(const std::array<int, 3>& counts) {
    // The index is the coin's size: {2, 0, 1} throws two coins of size 0 and one of size 2, each
    // in its own random direction.
    for (std::size_t size = 0; size < counts.size(); ++size)
        for (int i = 0; i < counts[size]; ++i) {
            const Vec2 direction{Random::Range(-1.f, 1.f), Random::Range(-1.f, 1.f)};
            Clone(PrefabManager::GetCoin(int(size)), Focus::OwnHero()->Position())
                ->Get<RGCoin>()
                ->GetForce(direction.x, direction.y, float(Random::Range(5, 15)));
        }
}

// --- A reel ---

void UISlotTap::WhenStarted() {
    the_slot = GetInParents<UISlot>();
    anim = Get<Animator>();
    images = {Find("img_1")->Get<Image>(), Find("img_2")->Get<Image>(), Find("img_3")->Get<Image>()};
}

void UISlotTap::StartRoll() {
    lowdow = fast;
    anim->speed = a_speed = 2;
    anim->SetBool("play", true);
    // Reels with the indexes 0, 1 and 2 begin to slow after 2, 2.5 and 3 seconds, counted from
    // their own start, so they stop in turn.
    CallLater("LowDown", 2 + .5f * float(this_index));
}

void UISlotTap::EveryFrame() {
    if (lowdow != slowing) return;
    // From 2 the speed reaches .5 after 28 frames, and only then may the result appear.
    anim->speed = a_speed = std::max(a_speed * .95f, .5f);
    if (a_speed <= .5f) lowdow = slow;
}

void UISlotTap::ChangeImg(int row) {
    // The clip can still call after the reel has stopped; such a call must not change the
    // pictures.
    if (!anim->GetBool("play")) return;
    RGMusicManager::Inst()->PlayEffect(click_clip);
    // The reel stops in two steps. Row 1 puts the result on the first picture, and the next call
    // for row 2 stops the clip. A call for row 0 between them would overwrite the result with a
    // random symbol.
    if (row == 1 && lowdow == slow) {
        images[0]->sprite = spr_list.at(std::size_t(the_slot->reslut.at(std::size_t(this_index))));
        lowdow = landing;
    } else if (row == 2 && lowdow == landing) {
        anim->SetBool("play", false);
        the_slot->EndRoll();
    } else
        images.at(std::size_t(row))->sprite = spr_list.at(std::size_t(AnySymbol()));
}
