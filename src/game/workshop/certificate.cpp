/*
 * Fills a certificate for one won run and opens it, then lets the player share a picture of it. A
 * run comes from one of two sources: ShowWindow reads the notes kept under keys for a mode and a
 * magic stone, ShowHistoryWindow takes one entry of the list of past runs. Both hand their values
 * to the same small Show methods, and both fill the window before they open it. Sharing hides its
 * own button first and captures the screen at the end of that frame.
 */
#include "game/workshop/certificate.h"

#include "game/data/saves/battle_data.h"
#include "game/data/saves/owned_keys.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/util/bugly_util.h"
#include "game/foundation/util/sprite_map.h"
#include "game/hud/hud_canvas.h"
#include "game/sdk/native.h"
#include "game/weapons/weapon.h"

CLASS(UIWindowCertificate, RGUIWindow) {
    FIELDS(gem_list, bgdge_bg_list, bgdge_bg_list2);
    METHODS(BtnCloseClick, BtnShareClick);
    PATHS("panel/text_title", "panel/weapon_root/bg/weapon1/name", "panel/weapon_root/bg/weapon2/icon", "panel/weapon_root/bg/weapon3/icon",
          "panel/time_root/pass_time", "panel/time_root/cost_time", "panel/gem", "btn_share", "panel/mode_root/bg/mode_root/mode_icon",
          "panel/mode_root/bg/mode_root/mode_icon2", "panel/mode_root/bg/text_mode_name", "panel/char_root/hero_icon",
          "panel/char_root/text_name", "panel/char_root/text_skin_name");
}

void UIWindowCertificate::WhenCreated() {
    RGUIWindow::WhenCreated();
    // The window serves a single run. That is why boss pictures are only switched on here and the
    // share button is only switched off: nothing in this class puts them back for a second
    // showing.
    once = true;
    // What Find returns is used unchecked, so the template has to hold every path below, with a
    // Text or an Image on it.
    const auto text = [&](const char* path) { return Find(path)->Get<Text>(); };
    const auto image = [&](const char* path) { return Find(path)->Get<Image>(); };
    img_badge_bg = image("panel");
    text_title = text("panel/text_title");
    text_weapon1 = text("panel/weapon_root/bg/weapon1/name"), img_weapon1 = image("panel/weapon_root/bg/weapon1/icon");
    text_weapon2 = text("panel/weapon_root/bg/weapon2/name"), img_weapon2 = image("panel/weapon_root/bg/weapon2/icon");
    text_weapon3 = text("panel/weapon_root/bg/weapon3/name"), img_weapon3 = image("panel/weapon_root/bg/weapon3/icon");
    text_pass_time = text("panel/time_root/pass_time");
    text_cost_time = text("panel/time_root/cost_time");
    img_gem = image("panel/gem");
    btn_share = Find("btn_share");
    img_mode_icon = image("panel/mode_root/bg/mode_root/mode_icon");
    img_mode_icon2 = image("panel/mode_root/bg/mode_root/mode_icon2");
    text_mode = text("panel/mode_root/bg/text_mode_name");
    img_char_icon = image("panel/char_root/hero_icon");
    text_char_name = text("panel/char_root/text_name");
    text_skin_name = text("panel/char_root/text_skin_name");
}
void UIWindowCertificate::WhenStarted() { text_title->SetText(ScriptLocalization::Get("I_certificate")); }

// Gives the term to look up, not the text to show; ShowHero passes it through ScriptLocalization.
// With skin 0 it stands for the hero's own name.
std::string UIWindowCertificate::GetCharName(int hero, int skin) { return NameUtil::SkinTerm(hero, skin); }
// A stone without a picture of its own is no error: no boss is switched on then.
void UIWindowCertificate::ShowBossSprite(int index) {
    if (const Ref<Object> boss = Find("panel/boss_sprites/boss" + std::to_string(index))) boss->SetActive(true);
}

// --- Opening ---

void UIWindowCertificate::ShowWindowGet(int index, emGameMode mode, bool from_cellar) {
    // ShowWindow asks the same, but only after the animator would have been told "get", and a
    // window already open must not be switched to the award animation.
    if (awake) return;
    if (anim) anim->SetBool("get", true);
    ShowWindow(index, mode, from_cellar);
}

void UIWindowCertificate::ShowWindow(int index, emGameMode mode, bool from_cellar) {
    if (awake) return;
    // Filling comes before opening, so that a bad index, which makes at() throw in ShowBadge,
    // leaves the window closed and reported instead of open and half filled.
    try {
        Fill(index, mode, from_cellar);
        Open();
    } catch (const std::exception& error) {
        BuglyUtil::ReportException("open_window_certifcate", error.what());
        LogError(std::string("The certificate can't be shown: ") + error.what());
    }
}

// from_cellar decides only where the difficulty comes from: the notes for an older run, the
// current battle otherwise. Times, hero, skin and weapons are read from the saves in both cases,
// so a run that was just won has to be noted before its certificate is shown.
void UIWindowCertificate::Fill(int index, emGameMode mode, bool from_cellar) {
    const std::string stone = std::to_string(index);
    const auto note = [](const std::string& key) { return StatisticData::data().GetPassInfoStr(key); };
    // atoi turns an empty or unreadable note into 0, so a missing hero or skin becomes the first
    // one and doesn't throw.
    const auto number = [&](const std::string& key) { return std::atoi(note(key).c_str()); };
    // 2 for badass and 1 for normal, the same numbers that ShowBadge uses as places in its lists.
    const int now = BattleData::data().isBadass() ? 2 : 1;
    using Key = RGGameConst;
    int hero = 0, skin = 0;
    std::vector<std::string> weapons;

    if (mode == emGameMode::BossRush) {
        ShowBadge(index, mode, from_cellar ? number(Key::PASS_BOSSRUSH_LEVEL) : now);
        ShowMode(mode, (from_cellar ? note(Key::PASS_BOSSRUSH_CUR_LEVEL) : std::to_string(now)) != "1", true);
        text_pass_time->SetText(note(Key::PASS_BOSSRUSH_PASS_TIME));
        text_cost_time->SetText(note(Key::PASS_BOSSRUSH_COST_TIME));
        // The boss rush has one set of notes for the whole mode, so its keys go without the stone.
        hero = number(Key::PASS_BOSSRUSH_CHAR), skin = number(Key::PASS_BOSSRUSH_SKIN);
        for (const char* key : {Key::PASS_BOSSRUSH_W1, Key::PASS_BOSSRUSH_W2, Key::PASS_BOSSRUSH_W3}) weapons.push_back(note(key));
    } else if (mode == emGameMode::Normal) {
        ShowBadge(index, mode, from_cellar ? PlayerSaveData::GetInt(CertificateKey(index, "level")) : now);
        ShowMode(mode, (from_cellar ? number(Key::PASS_NORMAL_CUR_LEVEL + stone) : now) == 2, true);
        text_pass_time->SetText(PlayerSaveData::GetString(CertificateKey(index, "time")));
        text_cost_time->SetText(note(Key::PASS_NORMAL_COST_TIME + stone));
        // In the normal mode each stone has notes of its own: for stone 3 the key is
        // PASS_NORMAL_CHAR with "3" behind it. Level, pass time and weapons come from
        // PlayerSaveData under CertificateKey instead.
        hero = number(Key::PASS_NORMAL_CHAR + stone), skin = number(Key::PASS_NORMAL_SKIN + stone);
        for (const char* slot : {"w1", "w2", "w3"}) weapons.push_back(PlayerSaveData::GetString(CertificateKey(index, slot)));
        ShowBossSprite(index);
    }
    ShowHero(hero, skin);
    ShowWeapons(weapons);
}

// Needs no keys, as one PassInfo holds the whole run. An entry outside the list, or a window that
// is already open, changes nothing. A boss is shown for normal runs only, as in Fill.
void UIWindowCertificate::ShowHistoryWindow(int entry) {
    const std::vector<PassInfo>& runs = StatisticData::data().pass_history_list();
    if (awake || entry < 0 || entry >= int(runs.size())) return;
    const PassInfo& run = runs[entry];
    ShowBadge(run.magic_stone_idx, run.game_mode, run.badass ? 2 : 1);
    // With false for by_name, a mode that has no translation stays nameless here, while Fill gives
    // it a built-in name.
    ShowMode(run.game_mode, run.badass, false);
    if (run.game_mode == emGameMode::Normal) ShowBossSprite(run.magic_stone_idx);
    text_pass_time->SetText(run.pass_time);
    text_cost_time->SetText(run.cost_time);
    ShowHero(run.character, run.skin);
    ShowWeapons(run.weapon_list);
    Open();
}

// --- What stands on it ---

void UIWindowCertificate::ShowBadge(int index, emGameMode mode, int level) {
    // Level is a place in the badge list and the stone a place in gem_list. A badass win of stone
    // 4 in the normal mode takes bgdge_bg_list2.at(2) and gem_list.at(4). In the boss rush the
    // stone doesn't matter: the gem is the last of gem_list, which must not be empty, and the
    // badge comes from bgdge_bg_list.
    const bool rush = mode == emGameMode::BossRush;
    const std::vector<Sprite>& badges = !rush && (index == 1 || index == 4) ? bgdge_bg_list2 : bgdge_bg_list;
    img_gem->sprite = rush ? gem_list.back() : gem_list.at(index);
    img_badge_bg->sprite = badges.at(level);
}

// by_name: the mode has a name even where nobody has translated it.
void UIWindowCertificate::ShowMode(emGameMode mode, bool hard, bool by_name) {
    const bool rush = mode == emGameMode::BossRush;
    std::string name = ScriptLocalization::Get(rush ? "gamemode/bossrush" : "gamemode/normal");
    if (hard)
        name += "-" + ScriptLocalization::Get("gamemode/badass");
    else if (name.empty() && by_name)
        name = rush ? "试炼之地" : "关卡模式";
    text_mode->SetText(name);
    img_mode_icon->object()->SetActive(hard);
    img_mode_icon2->object()->SetActive(rush);
    // The icons' common parent goes as well when neither is shown, which is the case for a normal
    // run without badass. A badass boss rush shows both.
    img_mode_icon->object()->Parent()->SetActive(hard || rush);
}

void UIWindowCertificate::ShowHero(int hero, int skin) {
    img_char_icon->sprite = RGSaveManager::Inst()->GetHeroUISprite(hero, skin);
    text_char_name->SetText(ScriptLocalization::Get(GetCharName(hero, 0)));
    text_skin_name->SetText(ScriptLocalization::Get(GetCharName(hero, skin)));
    text_skin_name->object()->SetActive(skin != 0);  // the first one is called like its hero
}

// Fills three rows whatever the length of the list. With two names the third row gets an empty one
// and is hidden, and a gap in the middle hides just its own row. Names beyond the third are
// ignored.
void UIWindowCertificate::ShowWeapons(const std::vector<std::string>& names) {
    const std::pair<Ref<Text>, Ref<Image>> rows[] = {{text_weapon1, img_weapon1}, {text_weapon2, img_weapon2}, {text_weapon3, img_weapon3}};
    for (int i = 0; i < 3; ++i) {
        const auto& [text, picture] = rows[i];
        const std::string name = i < int(names.size()) ? names[i] : "";
        // Name and icon hang under the same parent, so this hides or shows the whole row.
        text->object()->Parent()->SetActive(!name.empty());
        if (name.empty()) continue;
        const Ref<RGWeapon> weapon = ResourcesUtil::Load<RGWeapon>(name);
        // A weapon that can't be loaded still gets its row, with the colour of level 0.
        text->SetText(NameUtil::GetStringWithColor(ScriptLocalization::Get("weapon/" + name), weapon ? weapon->item_level : 0));
        picture->sprite = SpriteMap::weaponSprite().GetSprite(name);
    }
}

// --- Sharing ---

void UIWindowCertificate::BtnShareClick() {
    if (!awake) return;
    btn_share->SetActive(false);  // it has no place in the picture
    StartRoutine(Share());
}
Routine UIWindowCertificate::Share() {
    // The button was hidden in this frame, but the screen shows that only once the frame is drawn.
    // Captured earlier, the picture could still have the button in it.
    co_await EndOfFrame{};
    NativeShare::Init();
    NativeShare::ShareTexture(Screen::CaptureTexture());
}
