// Weapons that only work in a game of several players. Every device hears of every press, so each does the same to its own copies.
#include "game/bullets/bullet_factory.h"
#include "game/bullets/hits.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/data_util.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/box.h"
#include "game/run/game_util.h"
#include "game/weapons/weapon.h"

class TeamWeapon : public RGWeapon, public WeaponInterface {
public:
    void Attack() override {}

protected:
    static bool AtHome() { return DataUtil::IsHeroRoom() || DataUtil::IsMultiRoom(); }
    // Refuses in a single game even when the weapon is ready and can be paid for.
    bool Usable() { return activate && Affordable() && GameUtil::IsMultiGame(); }
    void SayNotHere() { Say(ScriptLocalization::Get("item/wishing_well_fail")); }
};

// While the key is held, a beam joins its holder to the next player and hurts what comes between them.
class GunTeammate1 : public TeamWeapon {
public:
    static constexpr float reach = 24;
    Ref<Object> target;
    Template hit_object;
    Ref<Object> the_bullet, bullet_img, end;  // the beam, its picture, and where it ends
    float rate = .2f;                         // seconds between two hits

    void WhenCreated() override;
    void EveryFrame() override;
    void SetAttack(bool down, bool) override;
    void StartUseWeapon() override;
    void StopWeapon() override;
    void ShowCollider();

private:
    void HideBeam() {
        the_bullet->SetActive(false);
        CancelCalls("ShowCollider");
    }
    void Stretch(float length);
    bool Hurt(const Ref<Object>& other);
};

void GunTeammate1::WhenCreated() {
    TeamWeapon::WhenCreated();
    // The beam is part of the weapon's own prefab and is shown and hidden, not made anew for each
    // press.
    the_bullet = gun_point->Find("bullet");
    bullet_img = the_bullet->Find("img/bullet");
    end = the_bullet->Find("end");
}

// The partner is chosen here, when the weapon is taken up, and not at each press. At home, alone
// or without a hero the old target stays as it is.
void GunTeammate1::StartUseWeapon() {
    RGWeapon::StartUseWeapon();
    if (AtHome() || GameUtil::IsSingleGame() || !Hero()) return;
    const Ref<RGController> next = NetControllerManager::Inst()->GetNextController(Hero());
    target = next ? next->object() : Ref<Object>();
}

void GunTeammate1::StopWeapon() {
    Trigger("stop");
    AttackStop();
    // Needed besides AttackStop, as the beam and its pending hit would otherwise outlast the
    // weapon's use.
    HideBeam();
    activate = true;
}

void GunTeammate1::SetAttack(bool down, bool) {
    if (down && AtHome()) return SayNotHere();
    const bool usable = Usable();
    if (!usable) Refuse();
    if (down && usable && !atk_b()) {
        AttackStart();
        PlayAttackSound();
    } else if (!down && atk_b()) {
        // A release is obeyed even when the weapon has become unusable, for instance when the
        // energy ran out; otherwise the beam would go on with no key held.
        AttackStop();
        HideBeam();
        AfterAttackEvent();
    }
}

void GunTeammate1::EveryFrame() {
    if (!atk_b() || !controller) return;
    if (!target) return HideBeam();  // that player has left
    const float length = Distance(controller->Position(), target->Position());
    // The key still counts as held, so the beam comes back by itself once the two are less than 24
    // apart.
    if (length >= reach) return HideBeam();
    Stretch(length);
    // ShowCollider calls itself again, so it is started only when the beam appears; starting it in
    // every frame would multiply the hits.
    if (the_bullet->ActiveSelf()) return;
    the_bullet->SetActive(true);
    ShowCollider();
}

void GunTeammate1::Stretch(float length) {
    // The picture's scale is also the size of the area that hurts. Players 10 apart give 10.2 by
    // 1, or by 2 with the MasterLaser buff.
    bullet_img->SetLocalScale({length + .2f, BattleData::data().HasBuff(emBuff::MasterLaser) ? 2.f : 1.f});
    end->SetLocalPosition({length, 0});
    const Vec2 way = target->Position() + Vec2{0, .5f} - Position();
    // The rotation is local to a weapon that is mirrored with its holder, so x is mirrored as
    // well: facing left with the target 3 to the left, -3 * -1 = 3 gives an angle of 0.
    the_bullet->SetLocalRotation(Atan2(way.y, way.x * float(controller->facing())));
}

// Hurts what lies in a box along the beam, and then calls itself again after the rate, .2 being
// five times a second, until the key is released or the beam is hidden.
void GunTeammate1::ShowCollider() {
    if (!the_bullet->ActiveSelf()) return;
    const Vec2 size = bullet_img->LocalScale(), along = the_bullet->Right();
    // The beam starts at its own position, so the middle of the box is half its length further on:
    // 5.1 for 10.2.
    const Vec2 middle = the_bullet->Position() + along * (size.x / 2);
    for (const Ref<Collider>& other : Physics::OverlapBoxList(middle, size, along.Angle(), MaskOf(layer_body_e, layer_obstacle))) {
        if (!other) continue;
        const Vec2 place = other->Position() + Vec2{0, .5f};
        if (Hurt(other->object())) Clone(hit_object, place, {}, Hits::TempObjects());
    }
    if (atk_b()) CallLater("ShowCollider", rate);
}

// Tells whether something was really hit, since plain walls are found too and should show no hit
// effect.
bool GunTeammate1::Hurt(const Ref<Object>& other) {
    const int damage = GetDamageInfo().damage;
    if (const Ref<RGEController> enemy = other->Get<RGEController>()) {
        // The push goes in a random direction, and its strength grows with the damage.
        enemy->GetForce(Vec2{rg_random.Range(-1.f, 1.f), rg_random.Range(-1.f, 1.f)}, float(damage * repel()));
        enemy->GetHurt(damage, controller->object());
        return true;
    }
    const Ref<RGBox> box = other->Get<RGBox>();
    return box && box->Hit(damage, controller->object(), 0);
}

// One press gives something to every player; then it rests.
class TeamGift : public TeamWeapon {
public:
    Sprite sprite_ready, sprite_cd;
    bool is_ready = true;

    void SetAttack(bool down, bool) override;
    bool TakesHeldKey() override { return false; }
    // Every device hands it to its own hero, and so has to know whether it was ready.
    float ChargeSoFar() override { return is_ready; }
    void TakeCharge(float ready) override {
        // The flag travels as a number, 1 for ready and 0 for resting.
        if (ready > 0)
            TurnReady();
        else
            is_ready = false;
    }
    void TurnReady() {
        is_ready = true;
        ChangeSprite(sprite_ready);
        ShowCostOnButton();
    }

protected:
    virtual void GiveTo(RGController& hero) = 0;
    virtual void Finish() = 0;
    // Decides whether letting go of the key is refused aloud too when the weapon cannot be used;
    // the aura stays silent then.
    virtual bool RefusesReleases() { return true; }

    // Closes the weapon for the given seconds; TurnReady, called by name, opens it again and
    // brings back the picture.
    void Rest(float seconds) {
        is_ready = false;
        ChangeSprite(sprite_cd);
        ShowCostOnButton();
        CallLater("TurnReady", seconds);
    }
    void PutAway() {
        if (const Ref<RGController> hero = Hero()) NetPlayerController::PutWeaponAway(hero);
    }
};

// Gives to all players first and then calls Finish once, so cost, rest and sound do not depend on
// how many there are. A press during the rest is passed over without a word.
void TeamGift::SetAttack(bool down, bool) {
    if ((down && DataUtil::IsHeroRoom()) || DataUtil::IsMultiRoom()) return SayNotHere();
    if (!Usable()) {
        if (down || RefusesReleases()) Refuse();
        return;
    }
    if (!down || !is_ready) return;
    for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers)
        if (player && player->controller) GiveTo(*player->controller);
    Finish();
    AfterAttackEvent();
}

// An aura.
class GunTeammate2 : public TeamGift {
protected:
    bool RefusesReleases() override { return false; }
    void GiveTo(RGController& hero) override {
        // The aura is found again by its template's name, so a hero who still has one gets no
        // second.
        if (!hero.Find(bullet()->name)) Clone(bullet(), hero.object())->name = bullet()->name;
    }
    void Finish() override {
        PlayAttackSound();
        Rest(12);
        PutAway();
    }
};

// A heart, also for the creatures that they ride.
class GunTeammate3 : public TeamGift {
protected:
    void GiveTo(RGController& hero) override {
        hero.attribute()->RestoreHealth(1, false);
        // Mounts that are no creatures, such as machines, are not healed.
        if (hero.mount && hero.mount->isCreature) hero.mount->RestoreHealth(1);
    }
    void Finish() override {
        MakeConsume();
        Rest(12);
        Clone(bullet(), controller->Position());
        PlayAttackSound();
    }
};

// A shield.
class GunTeamate4 : public TeamGift {
public:
    void WhenCreated() override { RGWeapon::WhenCreated(); }

protected:
    void GiveTo(RGController& hero) override {
        // A hero whose prism still stands keeps it as it is; it is not renewed.
        if (hero.Find("shield_prism")) return;
        const BulletInfo info = GetBulletInfo(0).SetAngle(0).SetPosition(hero.Position());
        BulletFactory::CreateBullet(info, GetDamageInfo(0), true, hero.object())->name = "shield_prism";
    }
    void Finish() override {
        Rest(10);
        PlayAttackSound();
        PutAway();
        MakeConsume();
    }
};

CLASS(TeamWeapon, RGWeapon) { METHODS(Attack); }
CLASS(GunTeammate1, TeamWeapon) {
    FIELDS(hit_object, rate);
    // The repeated hits are called by this name, and HideBeam cancels them by it.
    METHODS(ShowCollider);
    PATHS("w/gun_point/bullet/img/bullet", "w/gun_point/bullet/end");
}
CLASS(TeamGift, TeamWeapon) {
    FIELDS(sprite_ready, sprite_cd);
    METHODS(TurnReady);
}
CLASS(GunTeammate2, TeamGift) {}
CLASS(GunTeammate3, TeamGift) {}
CLASS(GunTeamate4, TeamGift) {}
