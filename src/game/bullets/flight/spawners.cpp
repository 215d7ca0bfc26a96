// Bullets that give birth to others while they fly.
#include "game/bullets/bullet_trigger.h"
#include "game/bullets/child_shot.h"
#include "game/bullets/homing_bullets.h"
#include "game/bullets/simple_bullets.h"
#include "game/foundation/util/sight.h"
#include "game/foundation/util/sixtieths.h"
#include "game/run/random_behaviour.h"
#include "game/weapons/weapon.h"
#include "game/weapons/weapon_item_kinds.h"

template <class Flight> class Spawner : public Flight {
public:
    Template bullet;
    int child_bullet_damage = 3;
    float child_bullet_speed = 8;

protected:
    ChildShot Child() const {
        return ChildShot::Of(*this, {.kind = bullet,
                                     .from = this->Position(),
                                     .speed = child_bullet_speed,
                                     .damage = child_bullet_damage,
                                     .critical = this->critical,
                                     .repel = this->repel / 2});
    }
};

// Shoots a ring again and again, also when it was stopped. One that spins lays a spiral.
template <class Flight> class RingSpawner : public Spawner<Flight> {
public:
    int angle = 90;          // degrees between the children
    float child_rate = .1f;  // seconds between two rings
    bool add_parent_speed = true;
    float child_destory_time = 4;
    RoutineHandle bulletCreator;

    void UpdateAttribute(Ref<Object> source, int amount, float the_speed, bool through, int push) override {
        // One from the pool may have been sent back.
        this->camp = this->damageInfo.camp;
        this->SetHitOn(false);
        this->speed = the_speed * (this->IsEnemyBullet() ? this->PaceOfFoes() : 1);
        this->SetSourceObject(source);
        const Ref<RGBulletTrigger> trigger = this->b()->template Get<RGBulletTrigger>();
        trigger->SetInfo(amount, this->camp, through, push, 0);
        trigger->rigid2d = this->rigid2d;
    }
    void SetAwakeTrue() override {
        Flight::SetAwakeTrue();
        StartRings();
    }
    void StopBullet() override {
        Flight::StopBullet();
        this->CancelCalls();
    }

protected:
    void StartRings() {
        if (this->awake && !bulletCreator) bulletCreator = this->StartRoutine(Rings());
    }

private:
    Routine Rings() {
        for (;;) {
            co_await Seconds{sixtieth};
            if (angle == 0) continue;
            ChildShot child = this->Child();
            child.duration = child_destory_time;
            if (add_parent_speed && this->rigid2d) child.carried = this->rigid2d->Velocity();
            const int count = 360 / angle;
            for (int i = 0; i < count; ++i) child.Fire(this->object()->Angle() + (count == 1 ? 0 : float(i * angle - 90)));
            co_await Seconds{child_rate};
        }
    }
};

// A ring spawner that flies straight.
class RGSBullet01 : public RingSpawner<SpinningBullet> {
public:
    void WhenStarted() override {
        SetUpTrail(object(), "Character", 1);
        OnTaken();
    }
    void OnTaken() override {
        if (!awake) return;
        BeginFlight();
        UpdateBulletVelocity(speed);
        StartRings();
        StopDestroy();
        DestroySelf();
    }
};

// A ring spawner that homes.
class RGSBulletFollow : public RingSpawner<Bullet02> {
public:
    void OnTaken() override {
        StartRings();
        Begin();
    }
    void FindTarget() override { Bullet02::FindTarget(hides_all); }
};

// Shoots one fan as soon as it starts, and carries it along or is gone.
class RGSBullet02 : public Spawner<RGBullet> {
public:
    int count = 1;   // half of the fan
    int angle = 15;  // degrees between neighbours
    bool this_parent = true;
    Event<void(const std::vector<Ref<Object>>& createdBulletList)> onBulletCreate;

    void WhenStarted() override;
    void UpdateAttribute(Ref<Object> source, int, float the_speed, bool through, int) override {
        source_objcet = source;
        can_through = through;
        speed = the_speed * (IsEnemyBullet() ? PaceOfFoes() : 1);
    }
};

void RGSBullet02::WhenStarted() {
    SetUpTrail(object(), "Character", 1);
    if (awake) {
        UpdateBulletVelocity(speed);
        Destroy(object(), destroy_time);
    }
    ChildShot child = Child();
    child.carried = object()->Right() * speed;
    std::vector<Ref<Object>> createdBulletList;
    for (int i = -count; bullet && i < count; ++i)
        createdBulletList.push_back(child.Fire(object()->Angle() + float(i * angle), true, this_parent ? object() : Ref<Object>()));
    onBulletCreate(createdBulletList);
    if (!this_parent) Destroy(object());
}

// Beside a fan spawner: what a weapon item would do to that, it does to one bullet of the fan.
class RGSBullet02WIBulletModifier : public SerializedRandomBahaviour, public ICustomWIBulletModifier {
public:
    Ref<RGSBullet02> bullet;
    Ref<WIBulletModify> originModifier;

    void WhenCreated() override { bullet = Get<RGSBullet02>(); }
    void BulletMod(Ref<WIBulletModify> modifier) override {
        originModifier = modifier;
        // Each spawner is new, and without a seed of its own would pick the same child as the last.
        if (modifier->owner) rg_random.SetRandomSeed(modifier->owner->rg_random.Range(1, 1 << 30));
        bullet->onBulletCreate.Add(this, &RGSBullet02WIBulletModifier::BulletSplited);
    }
    void BulletSplited(const std::vector<Ref<Object>>& fan) {
        bullet->onBulletCreate.Remove(this, &RGSBullet02WIBulletModifier::BulletSplited);
        if (originModifier && !fan.empty()) originModifier->BulletMod(RandomUtil::GetRandomObject(fan, rg_random));
    }
};

CLASS(RGSBullet01, RGBullet) {
    FIELDS(bullet, angle, child_rate, child_bullet_damage, child_bullet_speed, add_parent_speed, child_destory_time);
}
CLASS(RGSBulletFollow, Bullet02) {
    FIELDS(bullet, angle, child_rate, child_bullet_damage, child_bullet_speed, add_parent_speed, child_destory_time);
}
CLASS(RGSBullet02, RGBullet) {
    FIELDS(bullet, count, angle, child_bullet_damage, child_bullet_speed, this_parent);
    ONLY_ONCE;
}
CLASS(RGSBullet02WIBulletModifier, Behaviour) {}
