/*
 * Closes a run on screen: it takes the run's figures once at the start, picks title, picture and
 * story by game mode, then answers two taps. The first tap collects the gems and sends the hero
 * along the map, a chain of short tweens in which each step raises the sum that the per-frame
 * counter runs after. The second cuts that walk short, puts the final figures up and leaves, alone
 * by loading a scene or in company by reporting ready. The walk, the counter and the gains of the
 * hero room share keyframe_index, counts_to and room_level, so the starting values must be in
 * place before a tap is taken.
 */
#include "game/screens/run/statement.h"

#include "engine/interface/fingers.h"
#include "game/account/limits/limit_windows.h"
#include "game/account/real_name.h"
#include "game/bullets/prefab_pool.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/mode_traits.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sprite_map.h"
#include "game/hud/input_manager.h"
#include "game/hud/shown_by.h"
#include "game/modes/defence_mode_data.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/multiplayer/network_manager.h"
#include "game/multiplayer/runs_together.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/screens/run/statement_owed.h"
#include "game/sdk/adverts.h"
#include "game/sdk/native.h"
#include "game/windows/canvas_root.h"
#include "game/windows/ui_util.h"
#include "game/windows/window.h"
#include "game/workshop/gain_windows.h"

CLASS(UIStatement, Behaviour) {
    FIELDS(level_list, bossrush_level_list, cartons_open, object_img, object_name, magic_area_img, magic_area_name, magic_stone_sps,
           magic_stone_light_color, gamemode_icons, get_award_clip);
    // CallLater reaches DelayFlushCartons and PlayLight1 to PlayLight4 by name, the latter put
    // together from a number. A renaming has to be made here and in those strings together.
    METHODS(OnBtnClick, OnClick_AntiAddition, Keyframe, FlushBossImg, PlayLight1, PlayLight2, PlayLight3, PlayLight4, DelayFlushCartons);
    PATHS("mask_up/text_name/mode_icon", "mask_up/story", "mask_down/btn_ok", "mask_down/waiting", "info/map/player/Text",
          "info/map/cartons", "info/map/mode1", "info/map/mode2", "info/map/mode3", "info/map/img03", "info/map/img04", "gem/Text",
          "gem/anti/anti_btn/anti_text", "text_gems/Text", "info/detial/coin/Text", "info/detial/time/Text", "info/detial/kill/Text",
          "info/detial/found_none", "info/detial/stone_base/stone", "info/detial/stone_base/lights/light1",
          "info/detial/stone_base/lights/light2", "info/detial/stone_base/lights/light3", "info/detial/stone_base/lights/light4",
          "info/detial/stone_base_old", "info/detial/tombstone/time_text1", "info/detial/tombstone/time_text2");
}

void UIStatement::SetText(const char* path, const std::string& text) const { Find(path)->Get<Text>()->SetText(text); }
// The list may be empty or shorter than the run was long, so its users check or clamp the index.
// Names count from 0, while levels and their markers count from 1.
const std::vector<std::string>& UIStatement::LevelNames() const {
    return BattleData::data().IsBossRushMode() ? bossrush_level_list : level_list;
}
bool UIStatement::HasLevels() const { return ModeTraits::Of(BattleData::data().gameMode).HasLevels(); }

// --- The screen opens ---

void UIStatement::WhenCreated() {
    // Turns the list into a lookup from the room's level to the run level it asks for. A room
    // level past the end has no entry, which is how the rest of the screen knows that nothing more
    // is to be gained.
    for (int level = 0; level < int(Owed::room_asks.size()); ++level) level2Index[level] = Owed::room_asks[level];
    player = Find("info/map/player");
    cartons = Find("info/map/cartons");
    for (const char* number : {"gem/Text", "info/detial/coin/Text", "info/detial/kill/Text"}) SetText(number, "0");
    SetText("info/detial/time/Text", "0:0");
    _incomeFactor = RealNameUtil::IncomeFactor();
    Log("Income Factor : " + std::to_string(_incomeFactor));
    Find("gem/anti")->SetActive(_incomeFactor < 1);
    // Shown as the loss, not as what is left: a factor of .6 gives 60 - 100, so "-40%". Rounding
    // comes before the cast, which would otherwise cut a float just short of a whole number.
    SetText("gem/anti/anti_btn/anti_text", std::to_string(int(std::lround(_incomeFactor * 100 - 100))) + "%");
}

// Order matters here. The figures are copied into fields first, because ShowMode and TellStory
// read is_pass, level_index, coins and kills, and NameButton needs tap_count still at 0.
void UIStatement::WhenStarted() {
    Log("Statement Start");
    if (const Ref<Animator> balance = Find("text_gems")->Get<Animator>()) balance->SetBool("show", true);
    const BattleData& run = BattleData::data();
    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    level_index = process->this_index;
    coins = process->coin_value;
    kills = process->kill_count;
    game_time = PlayerSaveData::game_time;
    if (run.defenceMode) defence_mode_wave_idx = run.defenceMode->waveIndex;
    // Stays false in modes without levels, whatever their index says; a won sandbox map is told by
    // victoryFlag instead.
    is_pass = HasLevels() && level_index >= ModeTraits::Of(run.gameMode).last_level;
    // Kept as it stood at the start, since ShowGems adds the counted gems on top. A total that
    // already held them would show them twice.
    gem_total = RGSaveManager::Inst()->GetGem();
    SetText("text_gems/Text", std::to_string(gem_total));

    ShowMode();
    TellStory();
    NameButton();
    if (HasLevels()) {
        room_level = PlayerSaveData::room_level;
        PrefabPool::Inst()->Reset();
        CallLater("DelayFlushCartons", .1f);
        // The comparison is strict: where the room asks for level 5, a run with level_index 5
        // leaves this false and one with 6 sets it. SecondTap uses it to show a gain that the walk
        // hasn't come to yet.
        need_unlock = level2Index.contains(room_level) && level2Index.at(room_level) < level_index;
    }
    RGMusicManager::Inst()->PlayBGM(is_pass || (run.IsSandbox() && run.victoryFlag) ? "victory" : "defeat");
    WriteRecords();
    // The company may have ended after its run, and before the statement.
    if (const WhyHere why = std::exchange(RGNetWorkManager::why_here, WhyHere::meant_to); why != WhyHere::meant_to)
        UiUtil::ShowTempMessage(object(), Words(why), 5, false);
}

// Whoever left a game that goes on until he does has lost nothing: each has words of its own.
static const char* GameOf(const BattleData& run) {
    // The word returned is part of the terms "statement/..." and "statement/..._over", so a new
    // game here needs both. Null means a mode that is told in the usual way, and callers test for
    // it.
    switch (run.gameMode) {
        case emGameMode::Endless: return "arena";
        case emGameMode::RacingCar: return "race";
        case emGameMode::Soccer: return "match";
        default: return nullptr;
    }
}

// Hides the parts that differ between modes, then lets one branch show its own. Marker looks for
// lamps on an active map only, so what is shown here also decides whether the hero finds a way to
// walk.
void UIStatement::ShowMode() {
    const BattleData& run = BattleData::data();
    const auto show = [&](const std::string& path, bool on = true) { Find(path)->SetActive(on); };
    for (const char* part : {"map/mode1", "map/mode2", "map/mode3", "map/img03", "map/img04", "detial/stone_base", "detial/tombstone",
                             "detial/stone_base_old"})
        show(std::string("info/") + part, false);
    const auto title = [&](bool won) { SetText("mask_up/text_name", ScriptLocalization::Get(won ? "I_victory" : "I_gameover")); };
    const Ref<Image> icon = Find("mask_up/text_name/mode_icon")->Get<Image>();

    if (run.IsBossRushMode()) {
        show("info/map/mode2"), show("info/map/img04"), show("info/detial/tombstone");
        title(is_pass);
        if (gamemode_icons.size() > 1) icon->sprite = gamemode_icons[1];
        const std::string time = GameUtil::GetHourMinSecStr(int(game_time));
        SetText("info/detial/tombstone/time_text1", time), SetText("info/detial/tombstone/time_text2", time);
    } else if (run.IsNormalMode()) {
        show("info/map/mode1"), show("info/map/img03"), show("info/detial/stone_base");
        title(is_pass);
        if (run.isBadass() && !gamemode_icons.empty()) icon->sprite = gamemode_icons[0];
        icon->object()->SetActive(run.isBadass());
        if (!is_pass && level_index > 5) NativeReviewRequest::RequestReview();
    } else if (run.IsDefenceMode()) {
        show("info/map/mode3"), show("info/detial/stone_base_old");
        title(false);
        if (defence_mode_wave_idx > 14) NativeReviewRequest::RequestReview();
    } else {
        title(run.IsSandbox() && run.victoryFlag);
        // A nought says nothing about them.
        if (const char* game = GameOf(run)) {
            SetText("mask_up/text_name", ScriptLocalization::Get(std::string("statement/") + game));
            show("info/detial/coin", coins > 0), show("info/detial/kill", kills > 0);
        }
        // There is no way to go along: the hero stands on the shore until the numbers come.
        player->Get<Place>()->SetSize(player->Get<Place>()->size * 2);
        player->Find("Text")->SetActive(false);
        if (run.IsSandbox()) player->SetParent(Find("mask_down"), false);
        player->Get<Place>()->SetAt(run.IsSandbox() ? Vec2{-360, 100} : Vec2{0, -280});
    }
    // The icon may have got no sprite, as the list of icons can be too short for the mode or the
    // mode may have none. Without this an Image with no picture would remain beside the title.
    if (!icon->sprite) icon->object()->SetActive(false);
    const Sprite hero = RGSaveManager::Inst()->GetHeroUISprite(run.playerIndex, run.skinIndex);
    player->Get<Image>()->sprite = hero;
    const std::string name = hero.Name();
    // The animator's look is the sprite's name up to its last "_idle": "knight_idle_0" gives
    // "knight". With no such part, rfind returns npos and the whole name is kept.
    player->Get<Animator>()->look = name.substr(0, name.rfind("_idle"));
}

// Later cases overwrite earlier ones, so the mode's own words win over the story of levels. A mode
// that none of them covers ends with an empty line.
void UIStatement::TellStory() {
    const BattleData& run = BattleData::data();
    std::string story;
    if (HasLevels() && level_index > 0) {
        const std::string hero = NameUtil::GetSkinName(emHero(run.playerIndex), 0);
        const std::vector<std::string>& names = LevelNames();
        // level_index counts from 1, hence the - 1, and the check above for more than 0 keeps it
        // from going below the list. Levels beyond the last name reuse it: with 15 names, level 20
        // reads names[14].
        const std::string level = names.empty() ? "" : names[std::min(level_index, int(names.size())) - 1];
        const std::optional<EndedRun> end = EndedRun::Last();
        const std::string foe = end && !end->ended_by.empty() ? ScriptLocalization::Get(end->ended_by) : "";
        const char* term = is_pass ? "statement/won" : foe.empty() ? "statement/lost" : "statement/lost_to";
        story = Format(ScriptLocalization::Get(term), {hero, level, foe});
    }
    if (const char* game = GameOf(run))
        story = Format(ScriptLocalization::Get(std::string("statement/") + game + "_over"), {std::to_string(kills)});
    if (run.IsDefenceMode()) story = Format(ScriptLocalization::Get("statement/held"), {std::to_string(defence_mode_wave_idx)});
    if (run.IsSandbox()) story = ScriptLocalization::Get(run.victoryFlag ? "statement/map_won" : "statement/map_lost");
    SetText("mask_up/story", story);
}

// The first tap sends the hero along the lamps, where there are any.
void UIStatement::NameButton() const {
    // Called at the start and again from FirstTap, after tap_count has become 1; that change is
    // what turns the label.
    const bool lights = tap_count == 0 && (HasLevels() || BattleData::data().IsDefenceMode());
    SetText("mask_down/btn_ok/label", ScriptLocalization::Get(lights ? "statement/light" : "statement/go_on"));
}

void UIStatement::EveryFrame() {
    // Stands before the return, so that the gems go on counting while a window lies over the
    // screen.
    CountUp();
    // A press that closes a window, or opened one, isn't meant for what lies behind. Escape is Cancel, too: still one tap.
    if (RGUIWindow::AnyOpen() || !ShownBy::Answers(object())) return;
    Fingers::StayIn(object());
    if (Input::ButtonDown("BtnR") || InputManager::IsPassCancelKey() || Input::KeyDown("escape")) OnBtnClick();
}

void UIStatement::OnClick_AntiAddition() { UICanvasRoot::Inst()->ShowAntiAdditionWindow(UIWindowAntiAddiction::GetTimeWarnText(-1)); }

// --- Gems ---

int UIStatement::GemsOf(int level) const {
    // The first level brings nothing for itself, the later ones 50 apiece. Level 4 with 31 coins
    // and 45 kills gives 150 + 15 + 22 = 187; ExpertGem makes it 233, and an income factor of .5
    // then leaves 116. Fractions are dropped at each step, so another order of the steps can
    // change the sum.
    int sum = 50 * std::max(0, level - 1) + std::max(0, coins / 2) + kills / 2;
    if (BattleData::data().HasBuff(emBuff::ExpertGem)) sum = int(float(sum) * 1.25f);
    return int(_incomeFactor * float(sum));
}
int UIStatement::DefenceGemsOf(int waves) const {
    int earned = int(std::max(0.f, float(coins) * RGGameConst::statement_defence_coin_gem_factor)) +
                 int(float(kills) * RGGameConst::statement_defence_kill_gem_factor);
    if (BattleData::data().HasBuff(emBuff::ExpertGem)) earned = int(float(earned) * 1.25f);
    // The waves are added after ExpertGem, which therefore raises coins and kills but not them.
    // The income factor covers all three.
    return int(_incomeFactor * float(earned + int(std::max(0.f, float(waves) * RGGameConst::statement_defence_wave_gem_num))));
}
// A run that never reached level 1 is worth nothing, even with coins in hand, and so is a mode
// that has neither levels nor waves.
int UIStatement::Gems() const {
    if (HasLevels()) return level_index > 0 ? GemsOf(level_index) : 0;
    return BattleData::data().IsDefenceMode() ? DefenceGemsOf(defence_mode_wave_idx) : 0;
}

void UIStatement::ShowGems(int gems) const {
    SetText("gem/Text", "+" + std::to_string(gems));
    SetText("text_gems/Text", std::to_string(gem_total + gems));
}

// The numbers run after what the marker has reached.
void UIStatement::CountUp() {
    if (tap_count == 0 || int(counted) == counts_to) return;
    const float gap = float(counts_to) - counted;
    // Fast at first, then slowing: a gap of 200 runs at 1800 gems a second, and from a gap of
    // about 6 down the floor of 60 a second takes over. Without that floor the last few would
    // creep. The outer min keeps a long frame from overshooting.
    counted = std::min(float(counts_to), counted + std::max(gap * 9, 60.f) * Time::Delta());
    // Closes the last fraction, so that the whole part reaches counts_to and the early return
    // above can stop the counting.
    if (float(counts_to) - counted < 1) counted = float(counts_to);
    ShowGems(int(counted));
    // Measured against the whole payment, not against counts_to, which during the walk is just the
    // sum up to the marker. The final sound and the punch thus wait for the full amount, and that
    // last step ignores next_tick; the ticks before it keep at least .07 seconds apart.
    const bool whole = int(counted) == gem_this_value;
    if (!whole && (next_tick -= Time::Delta()) > 0) return;
    next_tick = .07f;
    RGMusicManager::Inst()->PlayEffect(Sound::Named(whole ? "gem" : "gem_counts"));
    if (whole) PunchScale(Find("gem"), {.25f, .25f}, .4f, 4);
}

// --- Across the map ---

Ref<Object> UIStatement::Marker(int mode, int number) const {
    const Ref<Object> map = Find("info/map/mode" + std::to_string(mode));
    for (int i = 0; map && map->ActiveSelf() && i < map->ChildCount(); ++i)
        if (const Ref<Object> marker = map->Child(i)->Find("lv" + std::to_string(number))) return marker;
    return {};
}
Ref<Object> UIStatement::GetLvTF(int lv, int scale_factor) const {
    const BattleData& run = BattleData::data();
    // With a scale_factor above 1 several steps share a lamp: in the defence, which passes 3,
    // waves 6 to 8 stand at "lv2".
    return Marker(run.IsBossRushMode() ? 2 : run.IsDefenceMode() ? 3 : 1, lv / scale_factor);
}
Ref<Object> UIStatement::GetDefenceModeLvTF(int lv, int scale_factor) const { return Marker(3, lv / scale_factor); }

static void PutAbove(const Ref<Object>& what, const Ref<Object>& marker) {
    if (marker) what->SetPosition({marker->Position().x, what->Position().y});
}

// One step of the walk: when the tween ends, the lamp is lit and the next step called, so the
// chain runs over frames, not by nesting. With no marker the hero stays where he is, but the step
// still takes its .3 seconds and the chain goes on. The tween is tied to player so that SecondTap
// can end it with KillTweens.
void UIStatement::MoveTowards(const Ref<Object>& marker, void (UIStatement::*then)()) {
    const float from = player->Position().x, to = marker ? marker->Position().x : from;
    TweenValue(from, to, .3f,
               [this](float x) {
                   player->SetPosition({x, player->Position().y});
               })
        .SetTarget(player)
        .OnComplete([this, marker, then] {
            Light(marker);
            (this->*then)();
        });
}

void UIStatement::StandAboveNumbers() const {
    const Ref<Place> hero = player->Get<Place>();
    TweenValue(hero->at.y, -82, .3f, [hero](float y) { hero->SetAt({hero->at.x, y}); }).SetTarget(player);
}

// Each lamp that the hero has passed burns again; the one where the run ended stays dark.
void UIStatement::Light(const Ref<Object>& marker) const {
    // keyframe_index was raised before the tween began, so on arrival it is the number of this
    // lamp. After a run lost on level 4, lamps 1 to 3 burn and the fourth does not.
    if (HasLevels() && !is_pass && keyframe_index >= level_index) return;
    const Ref<Object> flame = marker ? marker->Find("lit") : nullptr;
    if (!flame || flame->ActiveSelf()) return;
    flame->SetActive(true);
    RGMusicManager::Inst()->PlayEffect(Sound::Named("lamp_lights"));
}

// Calls itself again through MoveTowards until keyframe_index has reached level_index: a run that
// ended on level 3 takes three steps, about .9 seconds. At level 0 it goes straight to the final
// pose.
void UIStatement::MovePlayer() {
    if (keyframe_index >= level_index) {
        Pose(is_pass ? "waits" : "falls");
        if (BattleData::data().IsNormalMode() && level_index >= 16) FlushStoneSprite();
        return;
    }
    const std::vector<std::string>& names = LevelNames();
    // Read before the index is raised, because names count from 0 and lamps from 1: at index 2 it
    // shows the third name, then walks to "lv3".
    if (keyframe_index < int(names.size())) SetText("info/map/player/Text", names[keyframe_index]);
    ++keyframe_index;
    MoveTowards(GetLvTF(keyframe_index, 1), &UIStatement::MovePlayer);
    FlushGemText(keyframe_index);
    if (level2Index.contains(room_level) && level2Index.at(room_level) == keyframe_index) UnLockObject();
}

// Walks three waves at a time, with lamps up to wave 45. For 20 waves it stops at 0, 3 and so on
// to 18, where the text already says 20 and the gems are those of wave 20, not 21. For 50 it stops
// at the lamp of 45 and then writes 50. Modes without levels or waves come here too: they take one
// step on the spot and then wait.
void UIStatement::MovePlayerToEnd() {
    const int waves = defence_mode_wave_idx, cap = std::min(waves, 45);
    if (keyframe_index > cap) {
        if (waves >= 46) SetText("info/map/player/Text", std::to_string(waves));
        return Pose("waits");
    }
    SetText("info/map/player/Text", std::to_string(waves <= keyframe_index + 3 ? waves : keyframe_index));
    const Ref<Object> marker = GetDefenceModeLvTF(keyframe_index, 3);
    keyframe_index += 3;
    MoveTowards(marker, &UIStatement::MovePlayerToEnd);
    if (BattleData::data().IsDefenceMode()) FlushDefenceGemText(keyframe_index >= cap ? waves : keyframe_index);
}

// --- What the hero room gains ---

void UIStatement::DelayFlushCartons() {
    cartons->SetActive(room_level <= 8);
    // The cartons stand above the level that the room asks for next. Where there is no entry or no
    // lamp, they keep their place.
    if (level2Index.contains(room_level)) PutAbove(cartons, GetLvTF(level2Index.at(room_level), 1));
}

void UIStatement::UnLockObject() {
    // The walk, a clip and the second tap may each ask for this, and room_level has moved on after
    // the first time, so the walk could match the next threshold too. The flag lets the gains be
    // shown once.
    if (std::exchange(unlocked, true) || !level2Index.contains(room_level)) return;
    // A run may raise the room by several levels, and each opens a window of its own. The first,
    // from level 0, opens a second one for the magic area. Pictures and terms are paired by index,
    // so the shorter list sets the limit.
    for (const int level : Owed::RaiseRoom()) {
        if (level < int(std::min(object_img.size(), object_name.size()))) ShowGain(object_img[level], object_name[level]);
        room_level = level + 1;
        if (room_level == 1) ShowGain(magic_area_img, magic_area_name);
    }
    cartons->Get<Image>()->sprite = cartons_open;
    need_unlock = false;
}
void UIStatement::ShowGain(Sprite picture, const std::string& term) {
    const Template prefab = ResourcesUtil::Load("window_show_object");
    if (!prefab) return;
    const Ref<Object> window = Clone(prefab, object());
    window->Get<UIWinodwShowObject>()->SetUpWindow(picture, ScriptLocalization::Get(term));
    ShownBy::Unasked(window);
    // It goes beneath those that still stand, so that gains are read in the order in which they were earned.
    int place = 0;
    while (!object()->Child(place)->Get<UIWinodwShowObject>()) ++place;
    // The search above meets the new window too, if no other, and so comes to an end. Taking the
    // place of the first one found puts this window before the older ones among the children.
    window->SetSiblingIndex(place);
}

// --- The stone at the end of the way ---

void UIStatement::FlushStoneSprite() {
    // Picture and colours are checked against their own lists, so an index outside either leaves
    // that part as the scene has it. The four lights play all the same, one after another, at .5,
    // .75, 1 and 1.25 seconds.
    const int index = PlayerSaveData::magic_stone_index;
    const Ref<Object> base = Find("info/detial/stone_base");
    if (index >= 0 && index < int(magic_stone_sps.size())) {
        base->Find("stone")->SetActive(true);
        base->Find("stone")->Get<Image>()->sprite = magic_stone_sps[index];
    }
    for (int i = 1; i <= 4; ++i) {
        if (index >= 0 && index < int(magic_stone_light_color.size()))
            base->Find("lights/light" + std::to_string(i))->Get<Image>()->colour = magic_stone_light_color[index];
        CallLater("PlayLight" + std::to_string(i), .25f + .25f * float(i));
    }
}
void UIStatement::PlayLight(int light) {
    Find("info/detial/stone_base/lights/light" + std::to_string(light))->Get<Animator>()->Play("statement_light");
}

// --- Taps ---

void UIStatement::OnBtnClick() {
    // SecondTap and the way back to the sandbox clear awake, so that further taps while the scene
    // is going do nothing.
    if (!awake) return;
    BattleData& run = BattleData::data();
    if (run.IsSandbox()) {
        run.levelIndex = 0;
        run.SetSandboxEditing(true);
        Scene::Load("Loading");
        awake = false;
        return PlayClick();
    }
    // An advert that is owed uses up this tap without raising tap_count; the next one goes on as
    // usual. need_ad is cleared before it is shown, and if none is ready the debt stands and the
    // tap counts.
    if (PlayerSaveData::need_ad && AdsUtil::IsRewardVideoReady(AdsUtil::Reborn)) {
        PlayerSaveData::need_ad = false;
        AdsUtil::ShowRewardVideo(AdsUtil::Reborn);
        RGMusicManager::Inst()->StopBgm();
        Log("show ad");
        return PlayClick();
    }
    if (tap_count == 0)
        FirstTap();
    else
        SecondTap();
    PlayClick();
}

// tap_count comes first, as NameButton and CountUp both read it. The payment must be known before
// the walk, because CountUp compares with gem_this_value to find the end. Pose("walks") also comes
// before the walk, which may strike its final pose at once.
void UIStatement::FirstTap() {
    tap_count = 1;
    NameButton();
    if (const Ref<Animator> screen = Get<Animator>()) screen->SetBool("details", true);
    SetUpDetialInfo();
    // Only what the screen wrote down at its start is paid, so that nothing is paid again by the title.
    gem_this_value = Owed::TakeGems();
    ShowGems(0);
    Pose("walks");
    if (HasLevels())
        MovePlayer();
    else
        MovePlayerToEnd();
    if (GameOf(BattleData::data())) {
        StandAboveNumbers();
        Find("gem")->SetActive(gem_this_value > 0);  // they pay in finds
    }
    if (!FlushPickable()) SetText("info/detial/found_none", ScriptLocalization::Get("statement/found_none"));
    if (AdsUtil::IsInterstitialVideoReady(AdsUtil::Statement)) AdsUtil::ShowInterstitialVideo(AdsUtil::Statement);
}

// Jumps to where the walk would have led, whether it has finished or not. It reads the run's data
// before GoBack resets the process, and opens a gain still due before Leave begins to wait for
// windows.
void UIStatement::SecondTap() {
    const BattleData& run = BattleData::data();
    KillTweens(player);
    if (HasLevels()) {
        // levelIndex counts from 0 here: at 4 the hero stands above "lv5" and the text is
        // names[4].
        PutAbove(player, GetLvTF(run.levelIndex + 1, 1));
        const std::vector<std::string>& names = LevelNames();
        if (!names.empty()) SetText("info/map/player/Text", names[std::clamp(run.levelIndex, 0, int(names.size()) - 1)]);
    } else if (run.IsDefenceMode()) {
        PutAbove(player, GetDefenceModeLvTF(defence_mode_wave_idx, 3));
        SetText("info/map/player/Text", std::to_string(defence_mode_wave_idx));
    }
    // Both are set together, so CountUp finds nothing left to count and plays no last sound or
    // punch.
    counts_to = gem_this_value, counted = float(counts_to);
    ShowGems(gem_this_value);
    if (HasLevels() && need_unlock) UnLockObject();
    GoBack();
    awake = false;
}

void UIStatement::GoBack() {
    PrefabPool::Inst()->Reset();
    RGMusicManager::Inst()->StopBgm();
    // Copied by value, not by reference, because ReSetInfo runs before they are put back. In
    // company the server gives the next run the same factors and difficulty under a new id; alone,
    // neither is restored here.
    const std::vector<emBattleFactor> factors = BattleData::data().factors;
    const bool hard = BattleData::data().isBadass();
    RGGameProcess::Inst()->ReSetInfo(true);
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    if (GameUtil::IsSingleGame()) return void(StartRoutine(Leave()));
    players->ResetNetControllers();
    if (players->isServer) {
        BattleData::data().gameId = RunsTogether::NewId();
        BattleData::data().factors = factors;
        BattleData::data().SetBadass(hard);
        players->localController->OnGetBattleFacotr();
    }
    // In company no scene is loaded from here. Each player reports ready, and the button gives way
    // to the sign for waiting.
    RGGameInfo::Inst()->SendCliendReadyToNextScence("HeroRoom", true);
    Find("mask_down/btn_ok")->SetActive(false);
    Find("mask_down/waiting")->SetActive(true);
}

// What the room has gained is seen before the scene goes.
Routine UIStatement::Leave() {
    co_await While([] { return RGUIWindow::AnyOpen(); });
    // The exchange puts "HeroRoom" back as it reads, so another destination holds for one
    // departure. The field is static and would otherwise send the next run's end there too.
    AssetBundleLoader::Inst()->LoadScene(std::exchange(leads_to, "HeroRoom"));
}

// --- For clips ---

void UIStatement::Keyframe() {
    // Advances by one name at each call, on the same keyframe_index as the walk. The index is
    // raised last, so the first call shows the first name and adds nothing for levels.
    if (keyframe_index < int(level_list.size())) SetText("info/map/player/Text", level_list[keyframe_index]);
    ShowGems(std::max(0, coins / 2) + kills / 2 + 50 * keyframe_index);
    if (level2Index.contains(room_level) && level2Index.at(room_level) == keyframe_index) UnLockObject();
    ++keyframe_index;
}

void UIStatement::FlushBossImg(int boss) {
    const BattleData& run = BattleData::data();
    // boss counts from 1: 2 means pass_boss[1] and the picture "boss2". A number beyond the bosses
    // met is ignored, and so is a name without "boss" in it.
    if (run.IsBossRushMode() || boss < 1 || boss > int(run.pass_boss.size())) return;
    const std::string& name = run.pass_boss[boss - 1];
    const Ref<Object> picture = Find("info/map/boss" + std::to_string(boss));
    if (!picture || name.find("boss") == name.npos) return;
    picture->SetLocalScale(0);
    picture->Get<Image>()->sprite = SpriteMap::bossWiteEdgeSprite().GetSprite(name);
    ScaleTo(picture, {-1, 1}, .5f);
    const Ref<Place> place = picture->Get<Place>();
    TweenValue(0, 1, .5f, [place, ground = place->at](float share) {
        // A hop that ends where it began: share * (1 - share) is 0 at both ends and .25 halfway,
        // so the picture rises by 50 at most. ground is captured once, since reading the place
        // anew would add each height to the last.
        place->SetAt(ground + Vec2{0, 200 * share * (1 - share)});
    }).SetTarget(picture);
}
