/*
 * Keeps the cooldown of a statue's blessing and defines four blessings that differ in what they
 * cast. WhenStarted settles the length of the cooldown, EveryFrame counts towards it, and UseSkill
 * spends it and starts the Casting routine, which calls the virtual Cast once or twice. The sprite
 * tells the player whether the blessing is ready, so using it, cooling down and mounting all
 * switch it. A blessing that changes its numbers does so in its own WhenStarted before it calls
 * the shared one.
 */
#include "game/effects/buffs/statue.h"

#include "game/bullets/bullet_factory.h"
#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/companions/pet_controller.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/music_manager.h"
#include "game/weapons/volleys.h"

void BuffStatue::WhenStarted() {
    if (BattleData::data().HasBuff(emBuff::SkillCd)) cd *= RGGameConst::BUFF_CD_FACTOR;
    // The factors multiply, so DoubleCd and HalfCd together cancel out: 5 seconds become 10 and
    // then 5 again.
    if (BattleData::data().CompareFactor(emBattleFactor::DoubleCd)) cd *= 2;
    if (BattleData::data().CompareFactor(emBattleFactor::HalfCd)) cd *= .5f;
    // Begins ready, without a first wait.
    this_time = cd;
}

void BuffStatue::EveryFrame() {
    // Leaving early while ready makes OnCoolDown run once for each cooldown, in the frame that
    // completes it.
    if (Ready()) return;
    this_time += Time::Delta();
    if (Ready()) OnCoolDown();
}

void BuffStatue::OnCoolDown() {
    const Ref<RGController> hero = GetInParents<RGController>();
    buff_img()->SetEnabled(!hero || !hero->mount || hero->mount->coverController);
}

void BuffStatue::OnMount(bool isMount) {
    // During the cooldown the sprite is hidden anyway, and OnCoolDown looks at the mount for
    // itself when the time comes.
    if (Ready()) buff_img()->SetEnabled(!isMount);
}

void BuffStatue::UseSkill() {
    if (!Ready()) return;
    // The cooldown runs from the use and not from the last cast, and a further call meanwhile does
    // nothing.
    this_time = 0;
    buff_img()->SetEnabled(false);
    StartRoutine(Casting(BattleData::data().HasBuff(emBuff::ExpertStatus) ? 2 : 1));
}

Routine BuffStatue::Casting(int castTimes) {
    const Ref<RGController> hero = GetInParents<RGController>();
    // With ExpertStatus the casts come at 0 and .35 seconds. The hero is checked before each one,
    // because he may be gone after the wait.
    for (int i = 0; i < castTimes && hero; ++i) {
        Cast(*hero);
        RGMusicManager::GetInstance()->PlayEffect(audio_clip);
        co_await Seconds{.35f};
    }
}

// Fires a fan of bullets where its hero aims.
class BuffStatue01 : public BuffStatue {
public:
    Template bullet;
    float speed = 12;
    int atk = 3;
    int count = 4;
    int angle = 45;  // degrees between two of them
    bool pierced = false;
    float offset = 0;           // units ahead at which they begin
    bool buff_accurate = true;  // the talent for aiming narrows it

    void WhenStarted() override {
        if (BattleData::data().HasBuff(emBuff::MasterShotgun)) count += 2;
        // Whole degrees: 45 is halved to 22.
        if (buff_accurate && BattleData::data().HasBuff(emBuff::MasterAccurate)) angle /= 2;
        BuffStatue::WhenStarted();
    }

protected:
    void Cast(RGController& hero) override;
};

void BuffStatue01::Cast(RGController& hero) {
    const DamageInfo hit = DamageInfo().SetUp(bullet, atk, hero.attribute()->critical, 3, hero.camp()).SetThrough(pierced);
    for (int i = 0; i < count; ++i) {
        // Facing left mirrors the angle about the vertical: an aim of 30 degrees becomes 150, so
        // the fan keeps its tilt up or down.
        const float aim = hero.fixed_angle + FanAngle(i, count, float(angle)), way = hero.facing() > 0 ? aim : 180 - aim;
        const BulletInfo shot = BulletInfo().SetUp(bullet, hero.object(), speed, Position() + Direction(way) * offset, way, hero.camp());
        const Ref<Object> made = BulletFactory::TakeBullet(shot, hit, false);
        Hits::Credit(made, hero.object());
        BulletFactory::OnBulletTaken(made);
    }
}

// Summons a creature. Its bullet is that.
class BuffStatue02 : public BuffStatue {
public:
    Template bullet, smoke_effect;

    void WhenStarted() override {
        // Taken off before the factors apply: 5 seconds become 3.5, and DoubleCd makes that 7.
        // Taken off afterwards, it would leave 8.5.
        if (!Stays()) cd -= 1.5f;
        BuffStatue::WhenStarted();
    }

protected:
    void Cast(RGController& hero) override;

private:
    bool Stays() const { return bool(bullet->Get("NpcSummon01")); }
};

void BuffStatue02::Cast(RGController& hero) {
    const Ref<Object> creature = Clone(bullet, Position());
    Clone(smoke_effect, Position());
    if (const Ref<RoleAttribute> attribute = creature->Get<RoleAttribute>()) attribute->camp = hero.camp();
    const Ref<RGPetController> pet = creature->Get<RGPetController>();
    if (pet) pet->SetMaster(hero.object());
    // A creature that stays keeps its state and gets no time limit; the others are gone after 20
    // seconds.
    if (Stays()) return;
    if (pet) pet->state = 1;
    Destroy(creature, 20);
}

// Lets go one bullet, mostly an area, and may quicken its hero.
class BuffStatue03 : public BuffStatue {
public:
    Template bullet;             // what it lets go is named after this
    bool player_parent = false;  // that moves with the hero
    float speed_factor = 0;      // added to his speed rate for two seconds
    BulletInfoInspector info;

protected:
    void Cast(RGController& hero) override;
};

void BuffStatue03::Cast(RGController& hero) {
    // Position, source and camp are filled in at the moment of the cast, since info holds just
    // what was set up beforehand.
    const BulletInfo shot = info.GetBulletInfo().SetPosition(Position()).SetSourceObject(hero.object()).SetCamp(hero.camp());
    const Ref<Object> made =
        BulletFactory::TakeBullet(shot, info.GetDamageInfo().SetCamp(hero.camp()), true, player_parent ? hero.object() : Ref<Object>());
    if (bullet) made->name = bullet->name;
    Hits::Credit(made, hero.object());
    // A negative factor passes this test too, and slows him.
    if (speed_factor != 0) hero.attribute()->ChangeSpeed(Name(), speed_factor, 2);
}

// Mends its hero's armour, and may give him a buff, which is its bullet.
class BuffStatue04 : public BuffStatue {
public:
    Template bullet;

protected:
    void Cast(RGController& hero) override {
        // Made as the hero's child, so it goes where he goes. Under ExpertStatus the whole Cast
        // runs twice, which gives two buffs and asks for 4 armour.
        if (bullet) Hits::Credit(Clone(bullet, Position(), {}, hero.object()), hero.object());
        hero.role_attribute->RestoreArmor(2, true);
    }
};

CLASS(BuffStatue, Behaviour) {
    FIELDS(cd, audio_clip);
    METHODS(UseSkill, OnMount);
}
CLASS(BuffStatue01, BuffStatue) { FIELDS(bullet, speed, atk, count, angle, pierced, offset, buff_accurate); }
CLASS(BuffStatue02, BuffStatue) { FIELDS(bullet, smoke_effect); }
CLASS(BuffStatue03, BuffStatue) { FIELDS(bullet, player_parent, speed_factor, info); }
CLASS(BuffStatue04, BuffStatue) { FIELDS(bullet); }
