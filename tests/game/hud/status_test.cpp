/*
 * Drives the bars, the boss card and the map through a Stage and reads back what the canvas shows.
 * The tests set plain fields, such as a hero's health or a room's process, and then call the
 * update method themselves before they look. Where something takes time, Application::Run lets the
 * seconds pass first. The quiet and known classes replace lifecycle hooks of bosses, levels and
 * rooms, so that a test decides what these hold.
 */
#include <gtest/gtest.h>

#include "game/bosses/boss_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/bars.h"
#include "game/hud/map.h"
#include "game/run/game_process.h"
#include "stage.h"

static bool Shown(const Stage& stage, const char* path) { return stage.canvas->Find(path)->ActiveSelf(); }

TEST(Bars, ShowTheHerosValues) {
    Stage stage;
    RoleAttributePlayer& hero = *stage.hero->role_attribute;
    // A full bar is 180 wide, so 5 of 7 gives about 128.6. 9 of 7 stops at 180, and a maximum of 0
    // also gives the full width, without a warning, instead of a division by zero.
    const std::tuple<int, int, float, bool> health[] = {
        {5, 7, 180 * 5 / 7.f, false}, {3, 7, 180 * 3 / 7.f, true}, {9, 7, 180, false}, {3, 0, 180, false}};
    for (const auto& [hp, most, width, warns] : health) {
        hero.hp = hp, hero.max_hp = most;
        stage.canvas->UpdateHpBar();
        EXPECT_NEAR(stage.canvas->img_hp->Get<Place>()->size.x, width, .01f);
        EXPECT_EQ(stage.canvas->text_hp->text, std::to_string(hp) + "/" + std::to_string(most));
        EXPECT_EQ(Shown(stage, "state_bar/hp_bar/warn"), warns) << hp << " of " << most;
    }
    // Empty armor warns if the hero can have some; with a maximum of 0 there is nothing to warn
    // of.
    for (const auto& [most, warns] : {std::pair{0, false}, {4, true}}) {
        hero.armor = 0, hero.max_armor = most;
        stage.canvas->UpdateArmorBar();
        EXPECT_EQ(Shown(stage, "state_bar/armor_bar/warn"), warns) << most;
    }
}

TEST(Bars, TheyWarnOfLowHealthButNotTheFallen) {
    Stage stage;
    RoleAttributePlayer& hero = *stage.hero->role_attribute;
    hero.max_hp = 7;
    // The sound belongs to the drop, not to the low value: 3 after 7 is heard, 2 after 3 is not.
    // At 0 it stays quiet, and coming back from 0 to 1 is heard again.
    for (const auto& [hp, heard] : {std::pair{7, false}, {3, true}, {2, false}, {7, false}, {0, false}, {1, true}}) {
        hero.hp = hp;
        stage.canvas->UpdateHpBar();
        EXPECT_EQ(Audio::Play(Sound::Named("low_health")) == 0, heard) << hp;  // the same sound doesn't begin twice in a moment
        // Where the bar was quiet, the probe above has itself begun the sound. Without this pause
        // the next row would take that for the bar's own.
        Application::Run(.1);
    }
}

TEST(Bars, TheSkillFillsUp) {
    Stage stage;
    UICanvas& canvas = *stage.canvas;
    // 2 of 4 fills half the mask. A count of -1 hides the counter, whereas 0 below is shown as
    // "0".
    canvas.UpdateSkillMask(2, 4, -1, false);
    EXPECT_FALSE(canvas.image_skill_count->object()->ActiveSelf());
    EXPECT_EQ(canvas.skill_icon_mask->amount, .5f);
    EXPECT_EQ(canvas.skill_icon_mask->colour, Colour::white);
    canvas.UpdateSkillMask(4, 4, 0, true);
    EXPECT_TRUE(canvas.image_skill_count->object()->ActiveSelf());
    EXPECT_EQ(canvas.text_skill_count->text, "0");
    EXPECT_EQ(canvas.image_skill_count->colour, canvas.powerUpSkillMaskReadyColor);
    EXPECT_FALSE(canvas.skill_mask_ready->Enabled());
    EXPECT_NE(canvas.skill_icon_mask->colour, Colour::white);
    canvas.UpdateSkillMask(4, 4, 2, false);
    EXPECT_TRUE(canvas.skill_mask_ready->Enabled());
}

TEST(Bars, ALongWeaponStaysWithinItsRoundButton) {
    Stage stage;
    const float across = stage.canvas->weapon_item_icon->Get<Place>()->size.x;
    for (const char* weapon : {"weapon_rusty_pistol", "weapon_harpoon", "weapon_cudgel"}) {
        if (!Sprite::Exists(weapon)) ADD_FAILURE() << weapon;
        stage.canvas->ChangeWeaponIcon(Sprite::Named(weapon), 0);
        const Ref<Image> icon = stage.canvas->weapon_icon;
        // The length of the size is the icon's diagonal. A rectangle centred in a circle stays
        // inside it while its diagonal is shorter than the diameter.
        EXPECT_LT((icon->Get<Place>()->size * icon->object()->LocalScale()).Length(), across) << weapon;
    }
}

TEST(Bars, TheRunsFactorsHaveTheirIcons) {
    Stage stage;
    const Ref<Object> row = stage.canvas->stateBar->Find("battle_factors");
    const auto icons = [&] {
        int on = 0;
        for (int i = 2; i < row->ChildCount(); ++i) on += row->Child(i)->ActiveSelf();
        return on;
    };
    BattleData::data().factors = {emBattleFactor::MoreChoice, emBattleFactor::LessChoice};
    stage.canvas->UpdateBadassmode();
    EXPECT_EQ(icons(), 2);
    // The run still has both factors here, so this hides the icons without touching the data.
    stage.canvas->ShowBattleFactors(false);
    EXPECT_EQ(icons(), 0);
    BattleData::data().factors.clear();
    stage.canvas->UpdateBadassmode();
    EXPECT_EQ(icons(), 0);
}

TEST(Bars, TheCameraSeesEnoughOnEveryScreen) {
    // The shape of the screen decides: 1400 by 1000 is 1.4 and gets 12.5, 1.41 gets 9.5. While a
    // hero is being chosen, 1.19 gets 12.5 and 1.78 gets 7.5.
    const std::tuple<int, int, bool, float> screens[] = {
        {1400, 1000, false, 12.5f}, {1410, 1000, false, 9.5f}, {1190, 1000, true, 12.5f}, {1280, 720, true, 7.5f}};
    for (const auto& [width, height, choosing, size] : screens) {
        Stage stage(width, height);
        stage.scene->select_hero = choosing;
        stage.canvas->EnlargeCamera();
        Application::Run(.5);
        EXPECT_NEAR(Camera::Main()->size, size, .01f) << width;
    }
}

// --- Bosses ---

class QuietBoss : public RGEBossController {
public:
    // This replaces the base's own setup, so the attribute is looked up here. Boss() therefore
    // adds and fills it before the controller.
    void WhenCreated() override { role_attribute = Get<RoleAttribute>(); }
    void WhenStarted() override {}
    void EveryFrame() override {}
    void EveryStep() override {}
    void WhenDestroyed() override {}
};
CLASS(QuietBoss, RGEBossController) {}

static Ref<QuietBoss> Boss(int hp, int max_hp) {
    const Ref<Object> body = Object::Make("boss");
    const Ref<RoleAttribute> attribute = body->Add<RoleAttribute>();
    attribute->hp = hp, attribute->max_hp = max_hp;
    return body->Add<QuietBoss>();
}

TEST(BossBar, SumsAllBossesAndLetsTheGameGoOn) {
    Stage stage;
    const Ref<Object> card = Clone(ResourcesUtil::Load("boss_info"), stage.canvas->object());
    card->name = "boss_info";
    const Ref<BossInfo> info = card->Get<BossInfo>();
    const Ref<QuietBoss> one = Boss(50, 100), two = Boss(300, 300);
    // The first boss is registered twice but counts once: 100 + 300 makes 400. The width of 350
    // matches the health that is left, 50 + 300.
    info->RegisterBoss(one), info->RegisterBoss(two), info->RegisterBoss(one);
    EXPECT_EQ(info->maxHp, 400);
    EXPECT_EQ(info->boss_hp->Get<Place>()->size, Vec2(350, 25));

    info->ShowBossInfo();
    EXPECT_EQ(Time::Scale(), 0);
    EXPECT_EQ(info->boss_name->text, "Boss");
    // The card has set the time scale to 0, yet it must still reach its end, or the game would
    // stay paused.
    Application::Run(3);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(info->animEnd);
    EXPECT_TRUE(info->hp_anim->GetBool("show"));
    EXPECT_EQ(stage.scene->game_state, RGGameSceneManager::fight);
    info->HideHpBar();
    EXPECT_FALSE(info->hp_anim->GetBool("show"));
}

TEST(BossBar, ShowsWhoSharesIt) {
    Stage stage;
    const Ref<BossInfo> info = Clone(ResourcesUtil::Load("boss_info"), stage.canvas->object())->Get<BossInfo>();
    const auto plate = [&](int i) { return info->Find("boss_hp/boss_" + std::to_string(i)); };
    EXPECT_FALSE(plate(0)->ActiveSelf());
    const Ref<QuietBoss> koi = Boss(50, 100), horse = Boss(100, 100);
    // The ids come before RegisterBoss, since the names on the plates are expected right after it.
    koi->enemy_id = "boss_koi", horse->enemy_id = "boss_horse";
    info->RegisterBoss(koi), info->RegisterBoss(horse);
    EXPECT_EQ(plate(0)->Find("name")->Get<Text>()->text, "The Bathing Koi");
    EXPECT_EQ(plate(1)->Find("name")->Get<Text>()->text, "The Wooden Horse");
    EXPECT_FALSE(plate(2)->ActiveSelf());
    koi->role_attribute->hp = 0;
    info->UpdateBossHp();
    EXPECT_LT(plate(0)->Get<CanvasGroup>()->alpha, plate(1)->Get<CanvasGroup>()->alpha) << "who has fallen is told from who fights on";
    const float left = info->boss_hp->Get<Place>()->size.x;
    // Health below zero has to count as zero. Added as it is, -50 would leave 100 - 50 = 50 of the
    // horse's 100.
    koi->role_attribute->hp = -50;
    info->UpdateBossHp();
    EXPECT_EQ(info->boss_hp->Get<Place>()->size.x, left) << "a last blow that was too hard takes nothing from the other";
}

TEST(BossBar, ASecondCardFollowsAndThenTheGameGoesOn) {
    for (const char* next : {"boss_info", "boss_nobody_info"}) {
        Stage stage;
        const Ref<BossInfo> info = Clone(ResourcesUtil::Load("boss_info"), stage.canvas->object())->Get<BossInfo>();
        info->nextInfoName = next;
        info->ShowBossInfo();
        // By now a second card stands there if its name can be loaded. 2.5 seconds later it is
        // gone, and time runs again in both cases, so a name without a card can't hold the game
        // up.
        Application::Run(1.9);
        const bool exists(ResourcesUtil::Load(next));
        EXPECT_EQ(bool(stage.canvas->Find("boss_info_addition")), exists) << next;
        Application::Run(2.5);
        EXPECT_FALSE(stage.canvas->Find("boss_info_addition"));
        EXPECT_EQ(Time::Scale(), 1) << next;
    }
}

TEST(HealthBar, FollowsItsOwner) {
    Stage stage;
    const Ref<Object> foe = Object::Make("foe"), made = Clone(ResourcesUtil::Load("ui_enemy_hp_bar"), foe);
    const Ref<UIHpBar> bar = made->Get<UIHpBar>();
    made->Get<UIFollowWorldObject>()->offset = {0, 1.5f};
    foe->SetPosition({4, 2});
    Application::Step();
    // The foe's (4, 2) and the offset (0, 1.5) make (4, 3.5). The bar has also left the foe for
    // the world canvas.
    EXPECT_NEAR(Distance(made->Position(), {4, 3.5f}), 0, 1e-4f);
    EXPECT_EQ(made->Parent(), stage.canvas->canvas_world);
    // Health, forced, shown. A full bar appears only when forced, 4 of 10 appears by itself, and 0
    // hides it even when forced.
    const std::tuple<float, bool, bool> rows[] = {{10, true, true}, {10, false, false}, {4, false, true}, {0, true, false}};
    for (const auto& [hp, forced, shown] : rows) {
        bar->UpdateHpBar(hp, 10, forced);
        EXPECT_EQ(bar->slider->object()->ActiveSelf(), shown) << hp;
    }
    // The bar is no longer a child of the foe, so it doesn't go with it as a child would; it has
    // to notice that its owner is gone.
    Destroy(foe);
    Application::Run(.1);
    EXPECT_FALSE(made);
}

// --- The map ---

class KnownLevel : public MapManagerLevel {
public:
    void WhenCreated() override {}
    void WhenStarted() override {}
};
CLASS(KnownLevel, MapManagerLevel) {}
class KnownRoom : public RGRoomX {
public:
    void WhenCreated() override {}
    void WhenStarted() override {}
    bool isBattleRoom() override { return false; }
};
CLASS(KnownRoom, RGRoomX) {}

// Start (2, 2), then (3, 2), (3, 3) and the end (3, 4); (2, 3) lies beside the start, three steps on.
struct KnownMap {
    Ref<KnownLevel> level = Object::Make("map_manager")->Add<KnownLevel>();
    OrderedMap<std::string, Ref<KnownRoom>> rooms;
    KnownMap() {
        // The third number grows along the way. 22 and 32 hold 1 and 2 and are joined; 22 and 23
        // hold 1 and 4, so they touch without a way between them.
        for (const auto& [x, y, relation] : {std::tuple{2, 2, 1}, {3, 2, 2}, {3, 3, 3}, {3, 4, 4}, {2, 3, 4}}) {
            level->room_relation[x][y] = relation;
            const std::string name = std::to_string(x) + std::to_string(y);
            rooms[name] = Object::Make("room" + std::to_string(x) + "_" + std::to_string(y), level->object())->Add<KnownRoom>();
            rooms[name]->room_type = name == "34" ? 2 : name == "22" ? 0 : 4;
        }
    }
};

TEST(Map, ShowsWhatWasSeen) {
    Stage stage;
    KnownMap known;
    UIMap& map = *stage.canvas->ui_map;
    const auto cell = [&](const std::string& at) { return map.Find("room/room" + at); };
    const auto colour = [&](const std::string& at) { return cell(at)->Get<Image>()->colour; };
    // This position lies in room 22, and (124, 130) below lies in 33. The hero's room takes
    // color_0, a passed room he has left color_1, and a neighbour he can go to color_2.
    stage.hero->SetPosition({102, 102});
    known.rooms["22"]->process = RoomState::passed;
    RGGameProcess::Inst()->this_index = 5;
    map.UpdateMap();
    EXPECT_EQ(colour("22"), map.color_0);
    EXPECT_TRUE(cell("32")->ActiveSelf());
    EXPECT_EQ(colour("32"), map.color_2);
    EXPECT_FALSE(cell("23")->ActiveSelf()) << "no way leads there";
    // The numbers fit x + 5y: 22 is 12, 32 is 13 and 23 is 17. So a12_13 leads to the open
    // neighbour and a12_17 to the one without a way.
    EXPECT_TRUE(map.Find("a/a12_13")->ActiveSelf());
    EXPECT_FALSE(map.Find("a/a12_17")->ActiveSelf());

    known.rooms["32"]->process = known.rooms["33"]->process = RoomState::passed;
    stage.hero->SetPosition({124, 130});
    map.UpdateMap();
    EXPECT_EQ(colour("22"), map.color_1);
    EXPECT_EQ(colour("33"), map.color_0);
    const Ref<Object> boss = map.Find("target");
    EXPECT_EQ(boss->Get<Image>()->sprite, map.boss_logo);
    // The target stands on room 34: 105 - 170 = -65 across and 140 - 70 = 70 up.
    EXPECT_EQ(boss->Get<Place>()->at, Vec2(35 * 3 - 170, 35 * 4 - 70));
    EXPECT_EQ(ErrorsLogged(), 0);
}

TEST(Map, HidesWhileAFightGoesOn) {
    Stage stage;
    const Ref<Animator> anim = stage.canvas->ui_map->anim;
    stage.scene->OnGameStateChange(RGGameSceneManager::idle);
    EXPECT_TRUE(anim->GetBool("show"));
    stage.scene->OnGameStateChange(RGGameSceneManager::fight);
    // The map hides some time after a fight begins, between 1.5 and 2.1 seconds. Going idle at 1.5
    // has to cancel that, as 2.5 seconds have passed by the next check.
    Application::Run(1.5);
    stage.scene->OnGameStateChange(RGGameSceneManager::idle);
    Application::Run(1);
    EXPECT_TRUE(anim->GetBool("show")) << "the fight was over before";
    stage.scene->OnGameStateChange(RGGameSceneManager::fight);
    Application::Run(2.1);
    EXPECT_FALSE(anim->GetBool("show"));
}
