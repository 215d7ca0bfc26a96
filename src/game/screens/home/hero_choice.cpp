/*
 * Runs the choice of hero, skin and pet in the hero room, up to the point where a figure becomes
 * the player's. GetChoice and GetChoicePet open a view, steps and picks move char_index or
 * _skin_index, and the view is then redrawn through GetChoice or ShowEntry. Browsing changes only
 * the look of the figures. A hero's choice reaches the saved progress and the run's BattleData in
 * ConfirmChoice, a pet's is saved in BtnConfirm. What an input means depends on mode, skin_mode
 * and awake together, so these have to be set before the methods that read them are called.
 */
#include "game/screens/home/hero_choice.h"

#include <nlohmann/json.hpp>

#include "engine/interface/fingers.h"
#include "game/characters/controller.h"
#include "game/characters/skin_data.h"
#include "game/companions/mounts/mech_infos.h"
#include "game/companions/pet_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/furniture_gains.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/util/relatives.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/input_manager.h"
#include "game/lobby/paid_ahead.h"
#include "game/lobby/room_dressing.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/screens/home/hero_buttons.h"
#include "game/screens/home/hero_widgets.h"
#include "game/sdk/analytics.h"
#include "game/sdk/channel_manager.h"
#include "game/windows/ui_util.h"
#include "game/workshop/gain_windows.h"

using HeroWeaponIcon = UIChoseHero::WeaponIcon;
RECORD(HeroWeaponIcon) { FIELDS(icon, iconUpdateds, angle); }
CLASS(UIChoseHero, RGUIWindow) {
    FIELDS(buff_sprite, weapon_icon_infos, levelup_clip, start_clip);
    // SetAwakeTrue and SetAwakeFalse are reached by name, through the strings given to CallLater,
    // so renaming one means changing those strings too.
    METHODS(BtnConfirm, BtnBack, BtnHomeClick, BtnRewardClick, BtnCommunityClick, ShowShopUI, OnDirection, Pick, SetAwakeTrue,
            SetAwakeFalse);
    // The Find calls below use these paths letter for letter, `ui_rigjt` included, so a new
    // spelling has to be made in both places.
    PATHS("ui_left", "ui_left/buff", "ui_left/talent_name", "ui_left/weapon/icon", "star_bar", "choices", "ui_rigjt/panel/down",
          "ui_rigjt/list_skill", "ui_rigjt/title", "ui_rigjt/info", "ui_rigjt/infox", "ui_rigjt/icon", "mask_up/Layout/text_name",
          "ui_left/mech_panel/value3/Image", "ui_rigjt/mech_panel/materials", "ui_rigjt/mech_panel/title", "mask_down",
          "btn_group/btn_reward", "btn_group/btn_community");
}

static constexpr int robot = int(emHero::Robot);

static Ref<UICanvas> Hud() { return UICanvas::GetInstance(); }

// --- Its life ---

void UIChoseHero::WhenCreated() {
    RGUIWindow::WhenCreated();
    // Outside the hero room the window switches itself off and returns before any of the
    // references below are looked up.
    if (!DataUtil::IsHeroRoom()) return object()->SetActive(false);
    const auto text = [&](const char* path) { return Find(path)->Get<Text>(); };
    const auto image = [&](const char* path) { return Find(path)->Get<Image>(); };
    pet = FindObject("/pet");
    temp_target = FindObject("/room");
    hero_info = Find("ui_left")->Get<UIHeroInfo>();
    level_bar = Find("star_bar")->Get<UILevelBar>();
    choice_bar = Find("choices")->Get<UIChoiceBar>();
    panel_right_down = Find("ui_rigjt/panel/down");
    skillList = Find("ui_rigjt/list_skill");
    hero_name = text("mask_up/Layout/text_name");
    skill_name = text("ui_rigjt/title");
    skill_info = text("ui_rigjt/info");
    skill_info_x = text("ui_rigjt/infox");
    skill_icon = image("ui_rigjt/icon");
    buff_icon = image("ui_left/buff");
    weapon_icon = image("ui_left/weapon/icon");
    ui_mask_down = Find("mask_down")->Get<UIBtnMaskDown>();
    skillList->Child(0)->SetActive(false);
    Find("btn_group/btn_community")->SetActive(ChannelConfig::TapTap() || ChannelConfig::IntlRelease());
    // The button is only switched on here. When the condition fails it keeps the state that the
    // layout gave it.
    if (ChannelConfig::Brightline() && PlayerSaveData::has_oppo_reward()) Find("btn_group/btn_reward")->SetActive(true);
}

void UIChoseHero::WhenStarted() {
    if (const Ref<UICanvas> hud = Hud()) hud->ShowGem();
    PlayerSaveData::first_in_room += 1;
    // The counter has just been raised, so one that stood at 0 now reads 1 and passes this test
    // and the one for the event below. One that stood at -1 would read 0 and pass only this one.
    if (PlayerSaveData::first_in_room <= 1) {
        // Whoever has come past the story, as a guest or with --scene, is spared the pointer too.
        if (PlayerSaveData::has_tutorial) Clone(ResourcesUtil::Load("ui_teaching"), object()->Parent());
        if (GameUtil::IsSingleGame()) RGGameProcess::Inst()->ReSetInfo(true);  // a room's run has its id and its rules already
        if (PlayerSaveData::first_in_room == 1) FirebaseUtil::LogEvent("new_player");
    }
    SelectTip();
}

void UIChoseHero::SelectTip() {
    const Ref<UICanvas> hud = Hud();
    if (!hud) return;
    hud->ShowTempMessage(NetControllerManager::Inst()->playerCount > 1 ? "I_mul_select_char" : "I_teaching_01", -1, true);
}

void UIChoseHero::EveryFrame() {
    // On the pad the key that taps a control is also one of these: whatever has answered in this frame has answered.
    const bool at_control = Fingers::Submitted();
    if (awake && !at_control && !AnyOpen()) {
        if (Input::ButtonDown("BtnA") || Input::ButtonDown("Submit")) {
            // J takes the framed portrait, as Enter does. At the one that is shown already, and anywhere else, it goes on.
            const Ref<Selectable> framed = Selectable::ByKeys() ? Fingers::ForSubmit() : nullptr;
            // RefreshChoices sets `first` on the portrait of the entry that is shown, so a framed
            // portrait in the bar without that mark is a different entry.
            const bool another = framed && !framed->first && framed->object()->IsChildOf(choice_bar->object());
            // The same limit as in Pick: heroes, skins and pets can be picked from the bar, mechs
            // only while skin_mode is set.
            another && (mode == emMode::Hero || skin_mode) ? framed->Submit() : BtnConfirm();
        } else if (Input::ButtonDown("BtnX") && !Input::KeyDown("k"))  // that key is known as the skill's, and would take gems
            ui_mask_down->BtnLevelUp();
        else if (Input::ButtonDown("BtnB") || InputManager::IsPassCancelKey())
            BtnBack();
        else if (Input::ButtonDown("BtnL"))
            OnDirection(int(KeyDirection::Left));
        else if (Input::ButtonDown("BtnR"))
            OnDirection(int(KeyDirection::Right));
    }
    // The key that closed the window, or went down in another one, doesn't open it.
    const bool down = Input::ButtonDown("BtnA") || Input::ButtonDown("Submit"), up = Input::ButtonUp("BtnA") || Input::ButtonUp("Submit");
    const Ref<RGGameSceneManager> scene = RGGameSceneManager::GetInstance();
    // TakeFigure sets the scene's controller, so once a hero has been taken the keys no longer
    // open the window.
    const bool closed = !awake && scene && !scene->controller;
    // Decided anew at each press and used up at the release. A press made while the window was
    // open leaves this false, even if the window has closed by the time the key comes up.
    if (down) opens = closed && !at_control && !AnyOpen();
    if (up && opens && closed) {
        const Ref<Selectable> chosen = Fingers::ForSubmit();
        const Ref<UIBtnChoseHero> figure = chosen ? chosen->Get<UIBtnChoseHero>() : nullptr;
        if (figure)
            figure->BtnClick();
        else
            GetChoice(0, false);
    }
    if (up) opens = false;
}

// --- The figures ---

void UIChoseHero::SetupHeroList() {
    // The list has character_count slots whatever is found, and its index is the hero's number. A
    // hero without a figure in the room leaves a null slot, so whoever walks the list has to test
    // for null.
    _hero_list.assign(std::size_t(character_count), {});
    const Ref<Object> characters = FindObject("characters");
    if (!characters) return;
    for (const Ref<RGController>& hero : characters->GetAllInChildren<RGController>(true)) {
        // Heroes without a class of their own don't know who they are.
        const Ref<RGCharGray> figure = hero->Get<RGCharGray>();
        // The controller's own type wins. If that is Count, the index of the RGCharGray is taken,
        // and without one the result is -1, which the range test below drops. If two figures claim
        // the same slot, the later one keeps it.
        const int index = hero->GetHeroType() != emHero::Count ? int(hero->GetHeroType()) : figure ? figure->index : -1;
        if (index >= 0 && index < character_count) _hero_list[std::size_t(index)] = hero->object();
    }
}
const std::vector<Ref<Object>>& UIChoseHero::HeroList() {
    // One null slot is enough to search the room again, and this goes on at each call while the
    // slot stays null. The search rewrites the member that the returned reference points to.
    if (_hero_list.empty() || std::any_of(_hero_list.begin(), _hero_list.end(), [](const Ref<Object>& hero) { return !hero; }))
        SetupHeroList();
    return _hero_list;
}
// Needs a filled slot: at() checks the range but not for null. GetChoice tests the slot before it
// asks for the figure.
Ref<RGController> UIChoseHero::Figure(int hero) { return HeroList().at(std::size_t(hero))->Get<RGController>(); }
Ref<RGPetController> UIChoseHero::Pet() const { return PartOf<RGPetController>(pet); }
const RGCharacterInfo& UIChoseHero::Info() const { return Progress().char_list.at(std::size_t(char_index)); }

// The camera follows a helper object instead of the target itself, which is what makes the offset
// possible. The position is taken once: a figure at (3, 2) with the offset (0, 1) puts the aim at
// (3, 3), and it stays there if the figure walks off. The helper is made on first use and then
// reused.
void UIChoseHero::AimAt(const Ref<Object>& target, Vec2 offset) {
    const Ref<CameraFollow> follow = GameUtil::CameraFollower();
    if (!follow || !target) return;
    if (!aim) aim = Object::Make("camera_aim");
    aim->SetPosition(target->Position() + offset);
    follow->targets.clear();
    follow->AddTarget(aim);
}

// In the skin view the figure's colour tells whether the skin is owned, otherwise whether the hero
// is. An owned hero can therefore turn gray while a locked skin is shown. The answer depends on
// skin_mode, so callers that switch views have to do that first.
void UIChoseHero::CheckCharGray() {
    if (mode == emMode::Mech) return;
    const bool owned = skin_mode ? DataUtil::GetSkinUnlock(char_index, _skin_index) : Info().unlock;
    if (owned)
        Figure()->GrayBack();
    else
        Figure()->GetGray();
}
// Only dresses the figure. Nothing is saved, which lets BtnBack put the former skin back by
// wearing it again.
void UIChoseHero::WearOnFigure(int skin) {
    const Ref<RGController> hero = Figure();
    WearSkin(hero->anim, char_index, skin);
    SendDown(hero->object(), "OnSkinChanged", Data(skin));
}
void UIChoseHero::WearOnPet(int index) {
    const Ref<RGPetController> figure = Pet();
    if (!figure) return;
    // Pet 3 wears `pet_3_skin_0`. If no such controller is found the pet keeps its present looks,
    // but its parts are still told of the new index below.
    if (const Controller looks = Controller::Named("pet_" + std::to_string(index) + "_skin_0"))
        figure->Get<Animator>()->SetController(looks);
    SendDown(pet, "OnSkinChanged", Data(index));
}

// --- Views ---

void UIChoseHero::GetChoice(int value, bool is_joy_input) {
    SetupHeroList();
    // Indexed by emMode, so the order has to follow the enum.
    static const char* const modes[] = {"None", "Hero", "Pet", "Mech"};
    Log(std::to_string(value) + (is_joy_input ? " True " : " False ") + modes[int(mode)]);
    // Taps are turned down while the window is open, whereas steps and picks from inside it pass
    // is_joy_input to get through. The range is tested before the list is read, so a bad value
    // never becomes an index.
    if ((awake && !is_joy_input) || value < 0 || value >= character_count || !HeroList()[std::size_t(value)]) return;
    // Both are set before anything is drawn. ShowCharInfoUI calls CheckCharGray, which does
    // nothing while mode is still Mech and otherwise looks at the hero in char_index.
    char_index = value;
    mode = emMode::Hero;
    ShowMechPanels(false);
    Find("btn_group")->SetActive(true);  // a choice may have been taken back
    Hud()->EndTempMessage();
    AimAt(Figure()->object(), {0, 1});
    ShowCharInfoUI();
    // The hero's saved skin, not the last one looked at. The skin view opens on it when BtnConfirm
    // goes on from here.
    _skin_index = Progress().GetCurrentSkin(value);
    ui_mask_down->ShowBtnChar(value);
    hero_name->SetText(DataUtil::GetSkinName(value, _skin_index, false));
    const int level = Info().level;
    RefreshSkillList();
    RefreshSkillPanel();
    RefreshTalent(value, level);
    RefreshWeaponIcon(value, level);
    hero_info->GetChoice(value, level);
    level_bar->ShowLevelBar(level, value);
    Figure()->anim->SetEnabled(true);
    RefreshChoices();
    SelectControl();
}

// Pets borrow the skin view: ShowSkinUI sets skin_mode, and _skin_index holds the pet's number
// instead of a skin's. Code that reads _skin_index has to look at mode first.
void UIChoseHero::GetChoicePet() {
    if (awake || !pet) return;
    mode = emMode::Pet;
    AimAt(pet, {0, .6f});
    ShowSkinUI();
    _skin_index = Progress().LoadLastPetIndex();
    hero_name->SetText(NameUtil::GetPetName(emPet(_skin_index)));
    ui_mask_down->ShowBtnPet(_skin_index);
    Hud()->EndTempMessage();
    RefreshChoices();
    SelectControl();
}

void UIChoseHero::ShowCharInfoUI() {
    anim->SetBool("show_ui", true);
    anim->SetInteger("show_lr", 1);
    GameUtil::NarrowCamera(Camera::Main());
    anim->SetBool("show_star_bar", true);
    // Cleared before CheckCharGray, which would otherwise judge the skin instead of the hero.
    skin_mode = false;
    CheckCharGray();
    CallLater("SetAwakeTrue", 0);
}
void UIChoseHero::ShowSkinUI() {
    anim->SetBool("show_ui", true);
    anim->SetInteger("show_lr", 2);
    GameUtil::NarrowCamera(Camera::Main());
    anim->SetBool("show_star_bar", false);
    skin_mode = true;
    CallLater("SetAwakeTrue", 0);
}
// Leaves mode alone. BtnBack sets it to None afterwards, while a confirmed hero keeps Hero.
void UIChoseHero::HideUI() {
    if (const Ref<UICanvas> hud = Hud()) hud->EnlargeCamera();
    anim->SetBool("show_ui", false);
    anim->SetInteger("show_lr", 0);
    anim->SetBool("show_star_bar", false);
    skin_mode = false;
    Selectable::Deselect();
    CallLater("SetAwakeFalse", 0);
}
void UIChoseHero::ShowMaskUpButton(bool show) {
    for (const char* arrow : {"mask_up/Layout/Left", "mask_up/Layout/Right"})
        if (const Ref<Object> button = Find(arrow)) button->SetActive(show);
}

// Keys and pads begin at the button that goes on. While there is none, the portrait stands in for it: what costs gems has to be chosen.
void UIChoseHero::SelectControl() {
    const Ref<Selectable> now = Selectable::Current();
    // A control of this window that the player has moved to keeps its selection through a redraw.
    // A caller that wants to start over calls Deselect first, as BtnConfirm and BtnBack do when
    // they change views.
    if (!now || Fingers::AtBeginning() || !now->object()->IsChildOf(object())) SelectFirst(object());
}

// --- Stepping ---

void UIChoseHero::OnDirection(int dir) {
    Answered();
    if (mode == emMode::None || (mode == emMode::Mech && !skin_mode)) return;
    if (skin_mode) return SkinBtnNext(dir);
    if (!awake) return;
    // Adding the count keeps the sum from going negative before the remainder is taken. With 15
    // heroes, left from 0 gives (0 - 1 + 15) % 15 = 14, and right from 14 gives 30 % 15 = 0.
    const auto step = [&] { char_index = (char_index + dir + character_count) % character_count; };
    step();
    // A locked robot is passed over by a second step in the same direction. Info() already reads
    // the new char_index here.
    if (char_index == robot && !Info().unlock) step();
    GetChoice(char_index, true);
}

// The number of entries in the present view. Hidden, SkinBtnNext and RefreshChoices all number
// entries in this way, from 0 to one less than this count.
int UIChoseHero::EntryCount() const {
    if (mode == emMode::Mech) return int(MechInfos::info().mechInfos.size());
    return !skin_mode ? character_count : mode == emMode::Pet ? int(Progress().pet_list.size()) : int(Info().skin_list.size());
}
bool UIChoseHero::Hidden(int entry) const {
    if (mode == emMode::Mech) return MechHidden(entry);
    if (!skin_mode) return entry == robot && !DataUtil::GetHeroUnlock(robot);  // it has to be mended first
    // For a hero's skin the listed state alone decides. A pet with the same mark, below, is hidden
    // only until it is unlocked.
    if (mode != emMode::Pet) return Info().skin_list.at(std::size_t(entry)) == hidden_skin;
    const RGPetInfo& info = Progress().pet_list.at(std::size_t(entry));
    return info.unlock_gem == hidden_skin && !info.unlock;
}

void UIChoseHero::SkinBtnNext(int value) {
    if (!awake) return;
    // A step back is made as count - 1 steps forward, so the remainder never sees a negative
    // number: with 5 entries, back from 0 is (0 + 4) % 5 = 4. The count must not be 0.
    const int count = EntryCount(), by = value < 1 ? count - 1 : 1;
    int entry = _skin_index;
    do entry = (entry + by) % count;
    while (Hidden(entry) && entry != _skin_index);
    _skin_index = entry;
    ShowEntry();
}

void UIChoseHero::Pick(int index) {
    Answered();
    if (!awake || (mode == emMode::Mech && !skin_mode) || Hidden(index)) return;
    // Another hero changes skills, talent and weapon as well, so the whole view is built again.
    // For skins and pets ShowEntry is enough.
    if (!skin_mode) return GetChoice(index, true);
    _skin_index = index;
    ShowEntry();
}

// Redraws the view after _skin_index has changed. The hero branch is about skins only, since a
// step from hero to hero goes through GetChoice.
void UIChoseHero::ShowEntry() {
    if (mode == emMode::Hero) {
        CheckCharGray();
        ui_mask_down->ShowBtnCharSkin(char_index, _skin_index);
        ShowSkinName();
        WearOnFigure(_skin_index);
    } else if (mode == emMode::Pet) {
        const RGPetInfo& info = Progress().pet_list.at(std::size_t(_skin_index));
        ui_mask_down->ShowBtnPet(_skin_index);
        if (const Ref<RGPetController> figure = Pet()) {
            if (info.unlock)
                figure->GrayBack();
            else
                figure->GetGray();
        }
        std::string name = NameUtil::GetPetName(emPet(_skin_index));
        if (!info.unlock && info.unlock_gem == skin_to_come) {
            // A locked pet that is still to come may have a text of its own, for pet 3
            // `Pet_name_3_lock`. If that comes back empty, the general one is shown.
            name = ScriptLocalization::Get("Pet_name_" + std::to_string(_skin_index) + "_lock");
            if (name.empty()) name = ScriptLocalization::Get("I_ComingSoon");
        }
        hero_name->SetText(name);
        WearOnPet(_skin_index);
    } else if (mode == emMode::Mech) {
        RefreshMech();
        ui_mask_down->ShowBtnMech(mech, 0, true);
    }
    RefreshChoices();
    SelectControl();
}
void UIChoseHero::ShowSkinName() {
    const int state = Info().skin_list.at(std::size_t(_skin_index));
    // Null stands for the skin's own name. That is shown for a skin that is owned, whatever its
    // listed state, and for a locked one in a state that isn't named here.
    const char* otherwise = DataUtil::GetSkinUnlock(char_index, _skin_index) ? nullptr
                            : state == skin_to_come                          ? "I_ComingSoon"
                            : state == earned_skin                           ? "I_AchievementSkin"
                            : state == researched_skin                       ? "I_FragmentSkin"
                                                                             : nullptr;
    hero_name->SetText(otherwise ? ScriptLocalization::Get(otherwise) : DataUtil::GetSkinName(char_index, _skin_index, false));
}

void UIChoseHero::RefreshChoices() {
    std::vector<int> entries;
    // The bar has a fixed set of cards. Entries beyond them get no card, though SkinBtnNext can
    // still step to them.
    for (int i = 0; i < std::min(EntryCount(), int(choice_bar->items.size())); ++i)
        if (!Hidden(i)) entries.push_back(i);
    // All cards go dark first, so none is left over from a view with more entries.
    for (const Ref<Place>& item : choice_bar->items) item->object()->SetActive(false);
    constexpr float step = 80;
    for (std::size_t k = 0; k < entries.size(); ++k) {
        const int entry = entries[k];
        const Ref<Place> item = choice_bar->items[std::size_t(entry)];
        const bool pets = mode == emMode::Pet;
        const MechInfos::MechInfo* machine = mode == emMode::Mech ? &MechInfos::info().mechInfos[std::size_t(entry)] : nullptr;
        // Pets are tested before skin_mode because that flag is set for them too. The other way
        // round, a pet's number would be looked up among the hero's skins. The pictures below
        // follow the same order.
        const bool owned = machine     ? ItemData::data().GetBluePrintStatus(machine->unlockKey) == emBluePrintStatus::Researched
                           : pets      ? Progress().pet_list.at(std::size_t(entry)).unlock
                           : skin_mode ? DataUtil::GetSkinUnlock(char_index, entry)
                                       : Progress().char_list.at(std::size_t(entry)).unlock;
        item->object()->SetActive(true);
        item->Get<Button>()->first = entry == (skin_mode ? _skin_index : char_index);
        // Centres the row: four cards stand at -120, -40, 40 and 120, three at -80, 0 and 80. The
        // place comes from k, which counts only the entries shown, so hidden ones leave no gap.
        item->SetAt({step * (float(k) - float(entries.size() - 1) / 2), 0});
        // Cards and pictures are both indexed by entry, not by place in the row, so the two lists
        // have to match.
        const Ref<Image> picture = choice_bar->char_img_list[std::size_t(entry)];
        picture->sprite = machine     ? machine->sprite
                          : pets      ? Progress().GetPetUISprite(entry)
                          : skin_mode ? Progress().GetHeroUISprite(char_index, entry)
                                      : Sprite::Named("portrait_" + std::to_string(entry));
        // Portraits fill their card; whole figures are as large as the game draws them.
        picture->Get<Place>()->SetSize(skin_mode && !machine ? picture->sprite.Size() * 38.4f : Vec2{60, 60});
        picture->colour = owned ? Colour::white : Colour::Hex(0x6e60b8);
        item->object()->Find("lock")->SetActive(!owned);
    }
    choice_bar->GetChoice(skin_mode ? _skin_index : char_index);
}

// --- Answers ---

void UIChoseHero::BtnConfirm() {
    Answered();
    if (!ui_mask_down->IsBtnConfirmActive() || !awake) return;
    if (mode == emMode::Mech) return ConfirmMech();
    if (mode == emMode::Pet) {
        // Saved before BtnBack, which puts the saved pet back on the figure and so leaves this one
        // in place.
        Progress().SaveLastPetIndex(_skin_index);
        return BtnBack();
    }
    // A locked hero gets past this point only with a ticket. The skin still has to be owned, as
    // the test further down asks regardless of tryMode.
    if (mode != emMode::Hero || (!Info().unlock && !ui_mask_down->tryMode)) return;
    if (!skin_mode) {
        ui_mask_down->ShowBtnCharSkin(char_index, _skin_index);
        ShowSkinUI();
        // Comes after ShowSkinUI, since this and RefreshChoices read the skin_mode that it sets.
        CheckCharGray();
        RefreshChoices();
        Selectable::Deselect();  // each view begins at its own first control
        SelectControl();
        return PlayClick();
    }
    if (!DataUtil::GetSkinUnlock(char_index, _skin_index)) return;
    RGGameSceneManager::GetInstance()->select_hero = true;
    HideUI();
    Find("btn_group")->SetActive(false);
    Hud()->HideGem();
    ConfirmChoice();
    // HideUI leaves this flag to CallLater. Clearing it here as well makes BtnConfirm turn down a
    // further press from now on.
    awake = false;
    RGMusicManager::Inst()->PlayEffect(start_clip);
}

// Goes back one view at a time: from the skins to their hero, with the window still open, and from
// a hero or a pet out to the room. Whatever was only being looked at is replaced by what was
// saved.
void UIChoseHero::BtnBack() {
    Answered();
    if (!awake) return;
    if (mode == emMode::Mech) return BackFromMech();
    if (mode == emMode::Pet) {
        const int saved = Progress().LoadLastPetIndex();
        if (const Ref<RGPetController> figure = Pet()) figure->GrayBack();
        WearOnPet(saved);
    } else if (mode == emMode::Hero && skin_mode) {
        _skin_index = Progress().GetCurrentSkin(char_index);
        hero_name->SetText(DataUtil::GetSkinName(char_index, _skin_index, false));
        WearOnFigure(_skin_index);
        // Clears skin_mode, so it has to run before RefreshChoices for the bar to list heroes
        // again.
        ShowCharInfoUI();
        ui_mask_down->ShowBtnChar(char_index);
        RefreshChoices();
        Selectable::Deselect();
        SelectControl();
        return PlayClick();
    }
    AimAt(temp_target, {});
    HideUI();
    // HideUI leaves awake to CallLater, but without a mode OnDirection and BtnConfirm already do
    // nothing.
    mode = emMode::None;
    SelectTip();
    PlayClick();
}

void UIChoseHero::ConfirmChoice() {
    if (const Ref<CameraFollow> follow = GameUtil::CameraFollower()) {
        follow->smooth = .25f;
        follow->targets.clear();
    }
    const Ref<RGController> hero = Figure();
    // BtnConfirm has tested the skin already, but OnAdRewardSuccess comes here without that test.
    // A locked skin gives way to skin 0, and a locked skill to skill 0 unless a ticket is being
    // used.
    if (_skin_index < int(Info().skin_list.size()) && !DataUtil::GetSkinUnlock(char_index, _skin_index)) _skin_index = 0;
    if (!Progress().GetSkillUnlock(char_index, hero->skillIndex) && !ui_mask_down->tryMode) hero->skillIndex = 0;

    // The run is filled in before anything is saved. If saving throws, the error is logged and the
    // chosen hero still goes into the run. If the skill can't be saved, the skin isn't tried.
    BattleData& run = BattleData::data();
    run.SetPlayerIndex(char_index);
    run.SetSkinIndex(_skin_index);
    run.skillIndex = hero->skillIndex;
    try {
        Progress().SetSkillIndex(char_index, hero->skillIndex);
        Progress().SetCurrentSkin(char_index, _skin_index);
    } catch (const std::exception& error) {
        LogError(error.what());
        FirebaseUtil::LogEvent("GameDataError", "Log", error.what());
    }
    TakeFigure(hero);
    TakePet(hero->object());

    const Ref<UICanvas> hud = Hud();
    hud->SetWindowPausePlayer();
    hud->SetUpJoyController();
    if (const Ref<Object> change = FindObject("characters/item_change_hero")) change->SetPosition(hero->Position() + Vec2{0, .8f});
    for (const Ref<Object>& other : HeroList()) {
        // Null slots and the chosen figure are passed over. Each of the others needs both an
        // RGController and an RGCharGray.
        if (!other || other == hero->object()) continue;
        other->Get<RGController>()->NotChose();
        other->Get<RGCharGray>()->UnLockChar();
    }
    // Sets the coins instead of adding to them: if the furniture brings 5 and the run holds 10,
    // the hero starts with 15, whatever was there before. UpdateCoin comes after it to show the
    // new amount.
    RGGameProcess::Inst()->coin_value = FurnitureGains::Coins(PlayerSaveData::furniture_safe_level) + run.coinValue;
    hud->UpdateCoin();
    // The ticket is spent only after the figure has been taken. tryMode has to keep its value
    // until here, because the skill test above reads it as well.
    if (ui_mask_down->tryMode) PaidAhead::TakeTicket();
    if (const Ref<Object> buttons = FindObject("/Canvas_world/hero_btn")) buttons->SetActive(false);
    if (const Ref<Object> board = FindObject("/room/objects/hire_board")) board->Get<Animator>()->SetEnabled(true);
}

void UIChoseHero::TakeFigure(const Ref<RGController>& hero) {
    const Ref<Object> figure = hero->object();
    figure->name = "p1";
    if (const Ref<NetPlayerController> own = NetControllerManager::Inst()->localController) {
        own->UploadData(true);
        own->RequestAllData();
    }
    if (const Ref<Object> dark = FindObject("/room_tilemap_blackedge/room_black_mask")) dark->Get<RoomBlackArea>()->DoWhite();
    figure->SetLocalScale(1);
    if (const Ref<Object> talk = figure->Find("talk")) talk->SetActive(false);
    // A hero played with a ticket may still be locked, and CheckCharGray has then turned it gray,
    // so the colours are given back here.
    hero->GrayBack();
    RGGameSceneManager::GetInstance()->controller = hero;
    hero->GetChose();
}

// The one that waits in the basket stays there, unseen, in case the hero is sent back.
void UIChoseHero::TakePet(const Ref<Object>& master) {
    if (!pet) return;
    const Ref<RGGameSceneManager> scene = RGGameSceneManager::GetInstance();
    // The waiting pet gives up the name `pet`, which then goes to the companion made below. If
    // none is made, the method ends with the waiting one hidden and the hero without a companion.
    pet->SetActive(false);
    pet->name = "pet_proto";
    scene->pet = pet;
    const Ref<Object> companion = scene->CreatePet("pet", pet->Position());
    if (!companion) return;
    companion->name = "pet";
    const Ref<RGPetController> follows = companion->Get<RGPetController>();
    follows->master_tf = master;
    follows->awake = true;
    follows->Scout();
}

// A reward takes the hero straight from the present view, without the tests in BtnConfirm;
// ConfirmChoice replaces a locked skin or skill itself. The behaviour is disabled at once, while
// its object is destroyed after a delay.
void UIChoseHero::OnAdRewardSuccess(bool value) {
    if (!value || !awake) return;
    Figure()->GrayBack();
    RGGameSceneManager::GetInstance()->select_hero = true;
    HideUI();
    Hud()->HideGem();
    ConfirmChoice();
    Destroy(object(), 1);
    SetEnabled(false);
    RGMusicManager::Inst()->PlayEffect(start_clip);
}

void UIChoseHero::ShowShopUI() { Hud()->ShowUIWindowShop(false); }
void UIChoseHero::BtnHomeClick() {
    Answered();
    Hud()->BtnRetryClick();
    PlayClick();
}
void UIChoseHero::BtnRewardClick() {
    // Hidden before the window is loaded, so the button goes away even if there is no window to
    // open.
    Find("btn_group/btn_reward")->SetActive(false);
    if (const Template window = ResourcesUtil::Load("window_reward")) Clone(window, object()->Parent())->Get<UIWindowReward>()->Open();
}
void UIChoseHero::BtnCommunityClick() { KTUtil::Show(); }
