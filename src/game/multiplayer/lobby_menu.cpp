#include "game/multiplayer/lobby_menu.h"

#include "game/characters/skill_info.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/hud/input_manager.h"
#include "game/multiplayer/multi_room.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/multiplayer/network_manager.h"
#include "game/run/music_manager.h"
#include "game/screens/home/hero_widgets.h"
#include "game/windows/temp_message.h"
#include "game/windows/ui_util.h"
#include "game/workshop/gain_windows.h"

namespace {

Colour Grey(float value) { return {value, value, value}; }
Colour TintOf(bool owned) { return Grey(owned ? 1 : .3f); }
std::string RingName(int ring) { return "ring_" + std::to_string(ring); }
bool HasRing(int ring) { return StatisticData::data().GetObtainTime(RingName(ring)) > 0; }
bool HasSkin(int hero, int skin) { return Progress().char_list.at(hero).skin_list.at(skin) == owned_skin; }

Ref<Object> ButtonOf(const Ref<Object>& bar, int index) { return bar->Find("Content/Btn" + std::to_string(index)); }
Ref<Image> PictureOf(const Ref<Object>& button) { return button->Find("Image")->Get<Image>(); }

Ref<Object> AddButton(const Ref<Object>& bar, const Template& kind, int index, Sprite picture, bool owned) {
    const Ref<Object> button = Clone(kind, bar->Find("Content"));
    button->name = "Btn" + std::to_string(index);
    PictureOf(button)->sprite = picture;
    PictureOf(button)->colour = TintOf(owned);
    return button;
}

void RemoveButtons(const Ref<Object>& bar) {
    while (const Ref<Object> button = bar->Find("Content")->Child(0)) DestroyNow(button);
}

void MarkChosen(const Ref<Object>& bar, int index, float light) {
    const Ref<Object> row = bar->Find("Content"), chosen = ButtonOf(bar, index);
    for (int i = 0; i < row->ChildCount(); ++i) row->Child(i)->Get<Image>()->colour = Grey(row->Child(i) == chosen ? light : .125f);
}

void ShowWeapon(const Ref<Object>& place, const std::string& name) {
    const Template weapon = name.empty() ? Template() : ResourcesUtil::Load(name);
    const Ref<Object> look = weapon ? weapon->Find("w") : nullptr;
    const Ref<Image> picture = place->Get<Image>();
    picture->SetEnabled(bool(look));
    if (!look) return;
    picture->sprite = look->Get<SpriteRenderer>()->sprite;
    picture->SetNativeSize();
}

bool TellChoice(int hero, int ring, int skin, int skill) {
    const Ref<NetPlayerController> own = NetControllerManager::Inst()->localController;
    if (!own) return false;
    own->ConfirmChoice(hero, ring, skin, skill);
    own->RequestAllData();
    own->UploadData(true);
    return true;
}

}  // namespace

// --- Starting the run ---

void UIMulPlayerInfo::WhenStarted() {
    if (!BattleData::data().isNewGame) CallLater("LoadData", .5f);
    CallLater("RequestData", .2f);
}

void UIMulPlayerInfo::LoadData() { MultiLobby::LoadData(); }
void UIMulPlayerInfo::RequestData() { MultiLobby::RequestData(); }

void UIMulPlayerInfo::OnBtnStartClick() {
    if (!NetControllerManager::Inst()->IsAllPlayerReady()) return;
    MultiLobby::StartRun();
    start_btn->SetActive(false);
    awake = false;
}

// --- The menu ---

void UIMulMenu::WhenCreated() {
    const Ref<Object> menu = Find("UI_Net_Menu");
    anim = menu->Get<Animator>();
    hero_icon = menu->Find("player_img")->Get<Image>();
    hero_text = menu->Find("mask_up/Text")->Get<Text>();
    ip_text = menu->Find("ip")->Get<Text>();
    hero_level_bar = menu->Find("player_img/star_bar")->Get<UILevelBar>();
    start_btn = menu->Find("btn_start");
    const Ref<Object> below = menu->Find("mask_down");
    btn_yes = below->Find("BtnYes");
    char_bar = below->Find("Viewport_char"), skin_bar = below->Find("Viewport_skin");
    ring_bar = below->Find("Viewport_ring"), skill_bar = below->Find("Viewport_skill");
    MultiLobby::StopSearching();
}

void UIMulMenu::WhenStarted() {
    for (const Ref<Object>& panel : multiInfos) panel->SetActive(false);
    RingStart();
    for (int hero = 0; hero < hero_count; ++hero) {
        const Ref<Object> button =
            AddButton(char_bar, obj_btn_mul_skin, hero, Progress().GetHeroUISprite(hero, 0), DataUtil::GetHeroUnlock(hero));
        button->Get<Button>()->on_click.Add([this, hero] { OnBtnPlayerClick(hero); });
    }
    ip_text->SetText(RGNetWorkManager::Inst()->networkAddress);
    OnBtnPlayerClick(hero_index);
    if (!BattleData::data().isNewGame) ShowSavedRun();
    UIMulPlayerInfo::WhenStarted();
}

void UIMulMenu::ShowSavedRun() {
    const BattleData& run = BattleData::data();
    hero_index = run.playerIndex, skin_index = run.skinIndex, hero_level = run.heroLevel;
    btn_yes->SetActive(false);
    anim->SetBool("show_mask", false);
    ShowBar({});
    hero_text->SetText(NameUtil::GetSkinName(emHero(hero_index), 0));
    hero_icon->sprite = Progress().GetHeroUISprite(hero_index, skin_index);
    hero_level_bar->ShowLevelBar(hero_level, hero_index);
}

void UIMulMenu::EveryFrame() {
    if (Input::ButtonUp("BtnA")) OnBtnYesClick();
    if (state == hero_step && Input::ButtonUp("BtnL")) OnBtnPlayerClick((hero_index + hero_count - 1) % hero_count);
    if (state == hero_step && Input::ButtonDown("BtnR")) OnBtnPlayerClick((hero_index + 1) % hero_count);
    if (InputManager::IsPassMenuKey()) OnBtnNoClick();

    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    if (awake && players->isServer) start_btn->SetActive(MultiLobby::CanStart());
    for (int place = 0; place < int(multiInfos.size()); ++place) SetUpInfo(place, players->GetNetControllerByIndex(place));
}

void UIMulMenu::ShowBar(const Ref<Object>& shown) {
    for (const Ref<Object>& bar : {char_bar, skin_bar, ring_bar, skill_bar}) bar->SetActive(bar == shown);
}

void UIMulMenu::ShowOwned(bool owned) {
    hero_icon->colour = TintOf(owned);
    btn_yes->SetActive(owned);
}

void UIMulMenu::OnBtnYesClick() {
    const bool has_hero = Progress().char_list.at(hero_index).unlock;
    if (state == hero_step && has_hero) {
        state = skin_step;
        UpdateSkinBarBtn();
        ShowBar(skin_bar);
    } else if (state == skin_step && has_hero && HasSkin(hero_index, skin_index)) {
        state = ring_step;
        RemoveSkinBarBtn();
        OnBtnRingClick(ring_index);
        ShowBar(ring_bar);
    } else if (state == ring_step) {
        state = skill_step;
        UpdateSkillBarBtn();
        ShowBar(skill_bar);
    } else if (state == skill_step && Progress().GetSkillUnlock(hero_index, skill_index))  // a pad needs no button to be shown
        Confirm();
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button);
}

void UIMulMenu::Confirm() {
    RemoveSkillBarBtn();
    ShowBar({});
    if (TellChoice(hero_index, ring_index, skin_index, skill_index))
        btn_yes->SetActive(false);
    else
        ShowTempMessage("I_mul_tip3", 2, true);
}

void UIMulMenu::OnBtnNoClick() {
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button);
    if (state == hero_step) return RGNetWorkManager::LeaveGame();
    if (state != skin_step) {
        TellChoice(-1, -1, 0, 0);
        anim->SetBool("show_mask", false);
    }
    skin_index = skill_index = 0;
    RemoveSkinBarBtn();
    RemoveSkillBarBtn();
    state = hero_step;
    ShowBar(char_bar);
    SetUpP1Info(hero_index, hero_level);
}

// --- Its four steps ---

void UIMulMenu::OnBtnPlayerClick(int hero) {
    hero_index = hero;
    hero_text->SetText(NameUtil::GetSkinName(emHero(hero), 0));
    hero_level = DataUtil::GetHeroLevel(hero);
    MarkChosen(char_bar, hero, .3f);
    SetUpP1Info(hero, hero_level);
}

void UIMulMenu::SetUpP1Info(int hero, int level) {
    ShowOwned(Progress().char_list.at(hero).unlock);
    hero_icon->sprite = Progress().GetHeroUISprite(hero, 0);
    hero_level_bar->ShowLevelBar(level, hero);
}

void UIMulMenu::UpdateSkinBarBtn() {
    const std::vector<int>& skins = Progress().char_list.at(hero_index).skin_list;
    for (int skin = 0; skin < int(skins.size()); ++skin) {
        if (skins[skin] == hidden_skin) continue;
        const Sprite picture = Progress().GetHeroUISprite(hero_index, skin);
        const Ref<Object> button = AddButton(skin_bar, obj_btn_mul_skin, skin, picture, HasSkin(hero_index, skin));
        button->Get<Button>()->on_click.Add([this, button] { OnBtnCharSkinClickX(button); });
    }
    MarkChosen(skin_bar, skin_index, .5f);
}
void UIMulMenu::RemoveSkinBarBtn() { RemoveButtons(skin_bar); }

void UIMulMenu::OnBtnCharSkinClickX(Ref<Object> button) { OnBtnCharSkinClick(std::stoi(button->name.substr(3))); }
void UIMulMenu::OnBtnCharSkinClick(int skin) {
    skin_index = skin;
    MarkChosen(skin_bar, skin, .5f);
    ShowOwned(HasSkin(hero_index, skin));
    hero_icon->sprite = Progress().GetHeroUISprite(hero_index, skin);
}

// Whoever owns no ring is given one.
void UIMulMenu::RingStart() {
    StatisticData& counted = StatisticData::data();
    bool has_any = false;
    for (int ring = 0; ring < int(ring_list.size()); ++ring) {
        const int taken = PlayerSaveData::GetInt("score_" + RingName(ring));
        if (taken > counted.GetObtainTime(RingName(ring))) counted.AddObtainTimes(RingName(ring), taken, true);
        has_any = has_any || HasRing(ring);
    }
    if (!has_any) {
        const int gift = Random::Range(0, int(ring_list.size()));
        PlayerSaveData::SetInt("first_mul", 1);
        counted.AddObtainTimes(RingName(gift), 1, true);
        PlayerSaveData::unlock_ring_index = gift;
        PlayerSaveData::last_ring_index = gift;
    }
    for (int ring = 0; ring < int(ring_list.size()); ++ring) {
        ring_list[ring] = PictureOf(ButtonOf(ring_bar, ring));
        ring_list[ring]->colour = TintOf(HasRing(ring));
    }
    OnBtnRingClick(PlayerSaveData::last_ring_index);

    const int news = PlayerSaveData::unlock_ring_index;
    if (news < 0 || news >= int(ring_list.size())) return;
    const Ref<Object> window = Clone(ResourcesUtil::Load("window_show_object"), object());
    window->Get<UIWinodwShowObject>()->SetUpWindow(ring_list[news]->sprite, ScriptLocalization::Get(RingName(news)));
    PlayerSaveData::unlock_ring_index = -1;
}

void UIMulMenu::OnBtnRingClick(int ring) {
    MarkChosen(ring_bar, ring, .5f);
    btn_yes->SetActive(HasRing(ring));
    if (!HasRing(ring)) return;
    ring_index = ring;
    PlayerSaveData::last_ring_index = ring;
}

void UIMulMenu::UpdateSkillBarBtn() {
    for (int skill = 0; skill < Progress().char_list.at(hero_index).skillCount; ++skill) {
        const Sprite picture = Progress().GetSkillInfo(hero_index, skill)->icon;
        const Ref<Object> button = AddButton(skill_bar, obj_btn_mul_skill, skill, picture, Progress().GetSkillUnlock(hero_index, skill));
        button->Get<Button>()->on_click.Add([this, skill] { OnBtnCharSkillClick(skill); });
    }
    OnBtnCharSkillClick(0);
}
void UIMulMenu::RemoveSkillBarBtn() { RemoveButtons(skill_bar); }

void UIMulMenu::OnBtnCharSkillClick(int skill) {
    skill_index = skill;
    MarkChosen(skill_bar, skill, .5f);
    for (int each = 0; const Ref<Object> button = ButtonOf(skill_bar, each); ++each) button->Find("mask")->SetActive(each != skill);
    ShowOwned(Progress().GetSkillUnlock(hero_index, skill));
}

// --- What it tells ---

void UIMulMenu::SetUpInfo(int index, const Ref<NetPlayerController>& player) {
    const Ref<Object> panel = multiInfos.at(index);
    panel->SetActive(bool(player));
    if (!player) return;
    const BattleData& run = *player->battleData;
    for (const char* part : {"icon", "weapon_1", "weapon_2", "stars"}) panel->Find(part)->SetActive(run.playerIndex != -1);
    if (run.playerIndex == -1) return;
    panel->Find("icon")->Get<Image>()->sprite = Progress().GetHeroUISprite(run.playerIndex, std::max(run.skinIndex, 0));
    ShowWeapon(panel->Find("weapon_1"), player->GetWeaponName(0));
    ShowWeapon(panel->Find("weapon_2"), player->GetWeaponName(1));
    const Ref<Object> stars = panel->Find("stars");
    for (int i = 0; i < stars->ChildCount(); ++i) stars->Child(i)->Get<Image>()->colour = Grey(i < run.heroLevel);
}

void UIMulMenu::ShowTempMessage(const std::string& text, float seconds, bool isLocalized) {
    const Ref<Object> there = FindObject("/Canvas/temp_message");
    UiUtil::ShowTempMessage(there ? there->Parent() : object(), text, seconds, isLocalized);
}

void UIMulMenu::EndTempMessage() {
    for (const Ref<Object>& message : {FindObject("/Canvas/temp_message"), Find("temp_message")})
        if (message) message->Get<UITempMessage>()->EndMessage();
}

CLASS(UIMulPlayerInfo, NetworkBehaviour) {
    FIELDS(multiInfos, start_btn);
    METHODS(OnBtnStartClick, LoadData, RequestData);
}
CLASS(UIMulMenu, UIMulPlayerInfo) {
    FIELDS(obj_btn_mul_skin, obj_btn_mul_skill);
    METHODS(OnBtnYesClick, OnBtnNoClick, OnBtnRingClick);
    PATHS("UI_Net_Menu/player_img/star_bar", "UI_Net_Menu/mask_up/Text", "UI_Net_Menu/ip", "UI_Net_Menu/btn_start",
          "UI_Net_Menu/mask_down/BtnYes", "UI_Net_Menu/mask_down/Viewport_char/Content", "UI_Net_Menu/mask_down/Viewport_skin/Content",
          "UI_Net_Menu/mask_down/Viewport_ring/Content", "UI_Net_Menu/mask_down/Viewport_skill/Content");
}
