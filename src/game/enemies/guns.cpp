// What enemies fire and strike with. Their clips call Attack.
#include "engine/content/checks.h"
#include "game/bullets/bullet.h"
#include "game/bullets/flight/guard_ring.h"
#include "game/bullets/hits.h"
#include "game/bullets/muzzle.h"
#include "game/enemies/enemy_weapon.h"
#include "game/multiplayer/game_info.h"

// What all guns share: a muzzle, and a stream that begins alike on every device.
class EGun : public RGEWeapon {
public:
    bool has_trail = false;

    void WhenCreated() override {
        RGEWeapon::WhenCreated();
        // A child at this path replaces the gun_point that was set; without one, the old value
        // stays.
        if (const Ref<Object> muzzle = Find("w/gun_point")) gun_point = muzzle;
        has_trail = bullet && bullet->Get<TrailRenderer>();
    }
    void WhenStarted() override { rg_random.SetRandomSeed(RGGameInfo::Inst()->sample_random_seed); }

protected:
    void PlayShotSound() {
        // SetAttack and SetAttackTrigger of the base play the clip when fx_play_alone is false, so
        // between them and this a shot is not heard twice.
        if (fx_play_alone) Hits::Play(audio_clip);
    }
    // Takes from the owner's speed rate, and a negative value gives back. Every call needs its
    // counterpart, or the owner stays slow.
    void Slow(float by) { controller->role_attribute->speed_rate -= by; }
    // Bullets side by side around a direction; each flies a little faster or slower.
    void Fan(int half, float step, float speed_correction, float turn, bool clear_trail) {
        // Fires 2 * half + 1 bullets: with half 1 and step 15 they lie at -15, 0 and 15, each with
        // a deviation of its own.
        for (int i = -half; i <= half; ++i) {
            const int off = Spread();
            Shot shot = OwnShot();
            shot.speed += Random::Range(-speed_correction, speed_correction);
            // The turn is added after Pointing has mirrored the angle, so it goes the same way
            // round whichever side the weapon faces.
            Fire(bullet, shot, Pointing(float(i) * step) + float(off) + turn, clear_trail);
        }
    }
};

// One bullet.
class EGun001 : public EGun {
public:
    virtual void Attack() {
        // Drawn from the seeded stream, unlike Spread, so devices that have made the same draws
        // get the same angle.
        const int off = rg_random.Range(-deviation, deviation);
        Fire(bullet, OwnShot(), Pointing() + float(off), has_trail);
        PlayShotSound();
    }
    void CheckMode() {}
};

// A fan.
class EGun002 : public EGun {
public:
    float speed_correction = 0;
    int count = 1;   // on each side of the middle one
    int angle = 15;  // between neighbours

    void WhenCreated() override {
        EGun::WhenCreated();
        // The base looks exactly three levels up; this finds the owner of a gun that hangs at
        // another depth.
        if (!controller) controller = GetInParents<RGEController>(true);
    }
    virtual void Attack() {
        Fan(count, float(angle), speed_correction, 0, has_trail);
        PlayShotSound();
    }
};

// One bullet after the other, each a little further round.
class EGun003 : public EGun {
public:
    // So count + 1 bullets leave: count 2 and angle 15 give turns of 0, 15 and 30, before the
    // deviation.
    int count = 1;  // beside the first
    int angle = 15;
    float time_interval = 0;  // seconds
    int index = 0;

    virtual void Attack() {
        index = 0;
        CreateBullet();
        // With count 0, CreateBullet has already given this back before it is taken; the sum is
        // still zero.
        Slow(.5f);
        PlayShotSound();
    }
    void CreateBullet() {
        Fire(bullet, OwnShot(), Pointing(float(Spread() + angle * index)));
        // The last bullet restores the speed that Attack took; each one before it calls for the
        // next.
        if (++index > count)
            Slow(-.5f);
        else
            CallLater("CreateBullet", time_interval);
    }
};

// Charges some bullets at its muzzle, and lets them go.
class EGun004 : public EGun {
public:
    Sprite s_ide, s_atk;
    int count = 1;
    int angle = 15;
    Ref<SpriteRenderer> sprite_render;
    std::vector<Ref<Object>> the_bullets;

    void WhenCreated() override {
        EGun::WhenCreated();
        if (const Ref<Object> picture = Find("w")) sprite_render = picture->Get<SpriteRenderer>();
    }
    // The start hangs the bullets on the muzzle and the end lets them go, so here no clip is
    // needed to call Attack. Starts and ends must alternate for the owner's speed to come out
    // even.
    void SetAttack(bool value) override {
        if (!activate) return;
        anim->SetBool("atk_b", value);
        if (sprite_render) sprite_render->sprite = value ? s_atk : s_ide;
        Slow(value ? .2f : -.2f);
        if (!value) return Attack();
        need_lock = true;
        the_bullets.clear();
        for (int k = 0; k < count; ++k) {
            const Ref<Object> charged = Nock(bullet, gun_point);
            charged->SetLocalScale(1);
            // Centres the row on the muzzle's direction. With an angle of 15, three bullets lie at
            // -15, 0 and 15, and two at -7.5 and 7.5.
            charged->SetLocalRotation((float(k) + .5f - float(count) * .5f) * float(angle));
            the_bullets.push_back(charged);
        }
    }
    virtual void Attack() {
        for (const Ref<Object>& charged : the_bullets) {
            // One that has vanished while it was being charged is passed over.
            if (!charged) continue;
            const Ref<RGBullet> flying = charged->Get<RGBullet>();
            flying->UpdateAttribute(controller->object(), finalAtk(), bullet_speed, can_through, repel);
            // The world angle is read while the bullet still hangs from the muzzle, and is set
            // again under its new parent.
            const float way = charged->Angle();
            charged->SetParent(Hits::TempObjects());
            charged->SetAngle(facing == -1 ? 180 - way : way);
            LeaveMuzzle(charged, controller->object());
            // Comes last, when the bullet has its owner, its numbers and its direction.
            flying->SetAwakeTrue();
        }
        the_bullets.clear();
    }
};

// Announces its shot, and then fires where it pointed, whoever has left meanwhile.
class EGunAnnounced : public EGun {
public:
    Template aim;
    Ref<Object> the_aim;

    void Shoot() {
        Destroy(the_aim);
        anim->SetTrigger("atk_t");
        Hits::Play(audio_clip);
    }
    // Undoes what Announce changed: the lock on the target, the shooting flag and the speed. A
    // subclass must call it once, after its last shot; a second call would make the owner faster
    // than before.
    void EndShoot() {
        controller->weapon_lock_target = true;
        controller->shooting = false;
        Slow(-.3f);
    }

protected:
    static constexpr float notice = .6f;  // seconds

    // First step of the attack. After the notice, Shoot removes the mark and triggers the
    // animation, whose clip calls Attack; EndShoot closes the sequence.
    void Announce() {
        controller->SetTapAtk();
        controller->weapon_lock_target = false;
        controller->shooting = true;
        CallLater("Shoot", notice);
        Slow(.3f);
    }
    void ShowAim() {
        the_aim = aim ? PrefabPool::Inst()->Take(aim, gun_point->Position()) : Ref<Object>();
        if (!the_aim) return;
        // Hangs from the muzzle with no rotation of its own, so it shows the muzzle's direction.
        the_aim->SetParent(gun_point);
        the_aim->SetLocalRotation({});
    }
};

// Up to three shots after one notice, all around the angle held when it was announced.
class EGun005 : public EGunAnnounced {
public:
    int shot_count = 0;
    float angle = 0;

    void SetAttackTrigger() override {
        if (!activate) return;
        const std::string kind = anim->controller.Name();
        // Must match the number of times that the clip calls Attack: with fewer calls the count
        // does not reach 0, and EndShoot is not called.
        shot_count = kind == "weapon_m4" ? 3 : kind == "weapon_pistol" ? 2 : 1;
        // Kept from before the notice. Attack puts it in place of the newer aim that GetBulletInfo
        // reads.
        angle = fixedAngle();
        Announce();
        ShowAim();
    }
    virtual void Attack() {
        BulletInfo info = GetBulletInfo();
        info.directionAngle = angle + float(Spread());
        BulletFactory::TakeBullet(info, GetDamageInfo());
        // With three shots, the third call brings the count to 0 and ends the attack. A call
        // beyond that finds 0 already, and cannot give the speed back twice.
        if (shot_count >= 1 && --shot_count == 0) EndShoot();
    }
};

// Never the same twice: a ring, an aimed shot, a cross, or its owner is elsewhere.
class EGun006 : public EGun {
public:
    std::vector<Template> atk2_bullets;
    Template atk3_bullet;

    void SetAttackTrigger() override {
        // No sound here: Attack plays it, whichever way it then takes.
        if (activate) anim->SetTrigger("atk_t");
    }
    virtual void Attack() {
        // One draw picks the way: below 25 the ring, below 50 the aimed shot, below 75 the cross,
        // and otherwise the move. The bullets carry their own damage and speed, so atk and
        // bullet_speed have no effect on them.
        const int way = Random::Range(0, 100);
        Hits::Play(audio_clip);
        // Eighteen bullets from -180 to 160 degrees, 20 apart. The loop stops before 180, which
        // would repeat -180. The cross is built alike, from -180 to 90 in steps of 90.
        if (way < 25)
            for (int i = -9; i < 9; ++i) Fire(bullet, {4, 8, false, 3}, float(i * 20));
        else if (way < 50) {
            const int off = Spread();
            const Template kind = RandomUtil::GetRandomObject(atk2_bullets);
            const float straight = controller->fixed_angle;
            if (kind) Fire(kind, {2, 7, false, 3}, (facing < 0 ? 180 - straight : straight) + float(off));
        } else if (way < 75)
            for (int i = -2; i < 2; ++i) Fire(atk3_bullet, {3, 6, false, 3}, float(i * 90));
        else
            controller->InstantMove();
    }
};

// Sends something that circles its owner.
class EGun007 : public EGun {
public:
    // Both the life of what circles and the wait until the next, so with 6 a new one can come
    // after six seconds.
    float destory_time = 6;  // seconds
    bool can_atk = true;
    Vec2 target_offset;

    virtual void Attack() {
        if (!can_atk) return;
        const Ref<Object> made = Clone(bullet, Hits::TempObjects());
        const Ref<BulletFollow> ring = made->Get<BulletFollow>();
        // The life is passed where the other guns pass a speed.
        ring->UpdateAttribute(controller->object(), finalAtk(), destory_time, can_through, repel);
        ring->SetLife(destory_time);
        ring->target_obj = controller->object();
        ring->target_offset = target_offset;
        made->name = bullet->name;
        // Attack calls from the clip do nothing until TurnCanAtk.
        can_atk = false;
        CallLater("TurnCanAtk", destory_time);
    }
    void TurnCanAtk() { can_atk = true; }
};

// A shot, or a beam that it announces.
class EGun008 : public EGunAnnounced {
public:
    Template atk2_bullet;
    int atk2_damage = 0;
    int atk_type = 0;  // 1: the beam
    float laserAngle = 0;

    void SetAttackTrigger() override {
        if (!activate) return;
        atk_type = Random::Range(0, 2);
        Announce();
        // Only the beam shows a mark and keeps its angle. The plain shot takes its aim from
        // GetBulletInfo when it leaves, after the notice.
        if (atk_type != 1) return;
        ShowAim();
        // Without a mark, the weapon's own angle serves. Facing left, 20 degrees become 160.
        const float way = the_aim ? the_aim->Angle() : object()->Angle();
        laserAngle = controller->GetFacing() < 1 ? 180 - way : way;
    }
    virtual void Attack() {
        BulletInfo info = GetBulletInfo();
        DamageInfo damage = GetDamageInfo();
        // Both records were filled for the plain bullet, so the beam must replace its prototype,
        // its angle and its damage in them.
        if (atk_type == 1) {
            info.bulletProto = atk2_bullet;
            info.directionAngle = laserAngle;
            damage.SetBullet(atk2_bullet);
            damage.damage = atk2_damage;
        }
        BulletFactory::TakeBullet(info, damage);
        // One shot ends the attack, so the clip should call Attack once for each announcement.
        EndShoot();
    }
};

// Fans to all sides, with gaps to stand in.
class EGun009 : public EGun {
public:
    float speed_correction = 0;
    int count = 5;  // groups
    int angle = 3;
    int group_angle = 0, per_count = 0;

    void WhenCreated() override {
        EGun::WhenCreated();
        // Leaves before the divisions below, which would otherwise divide by zero when either is
        // 0.
        if (count < 1 || angle < 1) return LogError(Name() + " needs groups, and an angle between their bullets");
        group_angle = 360 / count;
        // Makes each fan cover about half of its group's share. Count 5 and angle 3 give groups 72
        // degrees apart and 6 bullets on each side: a fan spans 36 degrees, and a gap of 36
        // follows. Whole-number division rounds down, so other values can widen the gaps.
        per_count = 360 / (count * angle * 4);
    }
    virtual void Attack() {
        for (int group = 0; group < count; ++group) Fan(per_count, float(angle), speed_correction, float(group_angle * group), false);
        PlayShotSound();
    }
};

// Its owner lunges along with the shot.
class EGun010 : public EGun {
public:
    int camp = 1;
    int force = 10;
    float bulletSize = 1.5f;

    virtual void Attack() {
        BulletInfo info = GetBulletInfo();
        info.size = bulletSize;
        // GetBulletInfo has done this step once already; here it is repeated with the size set.
        info = LeaveMuzzle(info, gun_point ? gun_point->Position() : controller->Position());
        // The lunge follows the bullet's real direction, deviation included. If no bullet was
        // made, the owner is not pushed.
        if (const Ref<Object> fired = BulletFactory::TakeBullet(info, GetDamageInfo())) controller->GetForce(fired->Right(), float(force));
    }
};

// Heals everybody around.
class EGun011 : public EGun {
public:
    virtual void Attack() {
        constexpr float reach = 6;
        if (bullet) Clone(bullet, controller->Position(), {}, Hits::TempObjects());
        // The circle lies around the weapon, while the effect above appears at the owner. The
        // attack value is the amount healed, so whatever raises atkAddition also raises the
        // healing.
        for (const Ref<Collider>& near : Physics::OverlapCircleList(Position(), reach, MaskOf(layer_body_e)))
            if (const Ref<RGEController> friendly = PartOf<RGEController>(near)) friendly->role_attribute->RestoreHealth(finalAtk(), false);
        PlayShotSound();
    }
};

// Throws what it holds.
class EGun012 : public EGun {
public:
    Ref<SpriteRenderer> weaponSprite;

    void WhenCreated() override {
        EGun::WhenCreated();
        anim->SetInteger("mode", 1);
    }
    virtual void Attack() {
        const int off = rg_random.Range(-deviation, deviation);
        // The bullet starts where the first child is and with its rotation, so the weapon needs
        // one.
        const Ref<Object> from = object()->Child(0);
        const Ref<Object> thrown = PrefabPool::Inst()->Take(bullet, from->Position(), from->WorldRotation());
        const Ref<RGBullet> flying = thrown->Get<RGBullet>();
        flying->UpdateAttribute(controller->object(), finalAtk(), bullet_speed, can_through, repel);
        thrown->SetParent(Hits::TempObjects());
        // Spins against the facing: 10 becomes -10 when facing right and stays 10 when facing
        // left. The absolute value drops a sign that an earlier throw may have left on a pooled
        // bullet.
        flying->rotate_angle = -facing * std::abs(flying->rotate_angle);
        const float way = GetThrowAngle();
        thrown->SetAngle((facing >= 0 ? way : 180 - way) + float(off));
        LeaveMuzzle(thrown, controller->object());
        BulletFactory::OnBulletTaken(thrown);
        PlayShotSound();
    }
    // Answers how steeply the target lies above or below the horizontal, from -90 to 90, whichever
    // side it is on; Attack does the mirroring. A target 3 to the left and 3 up gives 45, which
    // becomes 135 when facing left.
    float GetThrowAngle() {
        if (!controller->target_obj) return controller->fixed_angle;
        const Vec2 to = controller->target_obj->Position() - Position();
        const float steep = std::abs(SignedAngle(to, {to.x < 0 ? -1.f : 1.f, 0}));
        return to.y < 0 ? -steep : steep;
    }
    void Prepare() {
        if (weaponSprite) weaponSprite->object()->SetActive(true);
    }
    void CheckMode() {}
};

// Strikes with the hand.
class ESword01 : public RGEWeapon {
public:
    int camp = 1;
    float bulletSize = 1.5f;

    void WhenStarted() override {
        if (const Ref<Object> tip = Find("w/gun_point")) gun_point = tip;
    }
    virtual void Attack() {
        BulletInfo info = GetBulletInfo();
        // The blow starts at the hand, the weapon's parent, and not at the muzzle that
        // GetBulletInfo used.
        info.createPosition = object()->Parent()->Position();
        info.size = bulletSize;
        BulletFactory::TakeBullet(info, GetDamageInfo());
    }
};

// Registered while statics are initialised, so nothing has to call it. It holds templates to the
// same limits as EGun009::WhenCreated, which can only log once a gun exists.
static const bool checked = AddContentCheck("enemy guns", [](ContentReport& report) {
    for (const std::string& name : Content::Templates())
        for (const Ref<EGun009>& gun : Content::FindTemplate(name)->GetAllInChildren<EGun009>(true))
            if (gun->count < 1 || gun->angle < 1)
                report.Wrong(name, "The EGun009 of " + name + " divides the circle by its count and its angle: neither may be 0.");
});

CLASS(EGun, RGEWeapon) {}
CLASS(EGun001, EGun) {
    METHODS(Attack, CheckMode);
    CLIP_EVENTS("Attack");
}
CLASS(EGun002, EGun) {
    FIELDS(speed_correction, count, angle);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
// CreateBullet is also named as text in CallLater, so a rename must change that call and this list
// together.
CLASS(EGun003, EGun) {
    FIELDS(count, angle, time_interval);
    METHODS(Attack, CreateBullet);
    CLIP_EVENTS("Attack");
}
// Attack is no clip event here, because SetAttack fires when the attack ends.
CLASS(EGun004, EGun) {
    FIELDS(s_ide, s_atk, count, angle);
    METHODS(Attack);
}
// Attack and its clip event are left to the subclasses; only the delayed Shoot belongs to the
// shared sequence.
CLASS(EGunAnnounced, EGun) {
    FIELDS(aim);
    METHODS(Shoot);
}
CLASS(EGun005, EGunAnnounced) {
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
CLASS(EGun006, EGun) {
    FIELDS(atk2_bullets, atk3_bullet);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
CLASS(EGun007, EGun) {
    FIELDS(destory_time, target_offset);
    METHODS(Attack, TurnCanAtk);
    CLIP_EVENTS("Attack");
}
CLASS(EGun008, EGunAnnounced) {
    FIELDS(atk2_bullet, atk2_damage);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
CLASS(EGun009, EGun) {
    FIELDS(speed_correction, count, angle);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
CLASS(EGun010, EGun) {
    FIELDS(force, bulletSize);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
CLASS(EGun011, EGun) {
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
CLASS(EGun012, EGun) {
    FIELDS(weaponSprite);
    METHODS(Attack, Prepare, CheckMode);
    CLIP_EVENTS("Attack", "Prepare");
}
CLASS(ESword01, RGEWeapon) {
    FIELDS(bulletSize);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
