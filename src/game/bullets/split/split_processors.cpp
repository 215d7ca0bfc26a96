// What a split does to strikes, beams, bombs and whatever else doesn't simply fly.
#include "game/bullets/areas/bursts.h"
#include "game/bullets/bomb.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/simple_bullets.h"
#include "game/bullets/split/bullet_split.h"
#include "game/companions/pet_controller.h"
#include "game/effects/beams/laser.h"
#include "game/effects/beams/short_laser.h"
#include "game/effects/blasts/scatter.h"
#include "game/effects/strikes/sword.h"
#include "game/weapons/weapon.h"

// Most treat the original as the first of the fan.
class SplitProcessor : public Behaviour, public IBulletSplitProcessor {
public:
    void OriginalBulletOnSplit(BulletSplitConfig& config) override { Process(0, config); }
    void NewBulletOnSplit(Ref<Object>, int index, BulletSplitConfig& config) override { Process(index, config); }

protected:
    virtual void Process(int index, const BulletSplitConfig& config) = 0;

    void Turn(float angle) { object()->SetLocalAngle(object()->LocalAngle() + angle); }
    void Scale(Vec2 factor) { object()->SetLocalScale(object()->LocalScale() * factor); }
    void Weaken(const BulletSplitConfig& config) { BulletSplitUtil::SetDamageWithFactor(Get<DamageCarrier>(), config.damageFactor); }
    template <class Carrier> void WeakenAndFlush(const BulletSplitConfig& config) {
        Weaken(config);
        if (const Ref<Carrier> carrier = Get<Carrier>()) carrier->FlushInfo();
    }
};

// Summoned creatures are only smaller.
class SummonSplitProcessor : public SplitProcessor {
protected:
    void Process(int, const BulletSplitConfig& config) override { Scale({config.scaleFactor, config.scaleFactor}); }
};

// Phantoms are also frailer, and so are their weapons.
class PhantomSplitProcessor : public SummonSplitProcessor {
public:
    float damageFactor = .5f;

    void SetDamage() {
        if (const Ref<RGWeapon> weapon = GetInChildren<RGWeapon>())
            for (BulletInfoInspector& shot : weapon->bulletsInfo) shot.damage = BulletSplitUtil::Weakened(shot.damage, damageFactor);
        if (const Ref<RGPetController> phantom = Get<RGPetController>())
            for (int* health : {&phantom->attribute()->hp, &phantom->attribute()->max_hp})
                *health = BulletSplitUtil::Weakened(*health, damageFactor);
    }

protected:
    void Process(int index, const BulletSplitConfig& config) override {
        SummonSplitProcessor::Process(index, config);
        SetDamage();
    }
};

// Thrusts fan out.
class SpearBulletSplitProcessor : public SplitProcessor {
protected:
    void Process(int index, const BulletSplitConfig& config) override {
        Turn(config.GetSplitAngle(index));
        WeakenAndFlush<RGSword>(config);
    }
};

// Swings fan out widely, and follow each other from above to below.
class SwordBulletSplitProcessor : public SplitProcessor {
public:
    float exactAngle = 30;      // degrees between them, whatever the split says
    float timeInterval = .05f;  // seconds

protected:
    void Process(int index, const BulletSplitConfig& config) override {
        Turn(BulletSplitConfig{.count = config.count, .angle = exactAngle}.GetSplitAngle(index));
        WeakenAndFlush<RGSword>(config);
        const bool faces_right = object()->LocalScale().x > 0;
        // Hiding a strike ends its countdown, so each begins anew when it is shown.
        BeginLater(object(), timeInterval * float(faces_right ? config.count + 1 - index : index));
    }
};

// Beams fan out, and are thinner.
template <class Beam> class BeamSplitProcessor : public SplitProcessor {
protected:
    void Process(int index, const BulletSplitConfig& config) override {
        Turn(config.GetSplitAngle(index));
        Scale({1, config.scaleFactor});
        if (index > 0) BulletFactory::OnBulletTaken(object());
        WeakenAndFlush<Beam>(config);
    }
};

class ShortLaserBulletSplitProcessor : public BeamSplitProcessor<RGShortLaser> {};

// Only the original of held beams costs energy.
class LaserBulletSplitProcessor : public BeamSplitProcessor<RGLaser> {
protected:
    void Process(int index, const BulletSplitConfig& config) override {
        BeamSplitProcessor::Process(index, config);
        if (index > 0) Get<RGLaser>()->isSplitted = true;
    }
};

// Growing bullets grow less, and are done with it sooner.
class Bullet03SplitProcessor : public SplitProcessor {
public:
    void WhenDisabled() override {
        if (!unsplit) return;
        const Ref<Bullet03> bullet = Get<Bullet03>();
        if (bullet) std::tie(bullet->max_size, bullet->max_time) = *unsplit;
        unsplit.reset();
    }

protected:
    void Process(int index, const BulletSplitConfig& config) override {
        const Ref<Bullet03> bullet = Get<Bullet03>();
        WeakenAndFlush<Bullet03>(config);
        if (!unsplit) unsplit = {bullet->max_size, bullet->max_time};
        bullet->max_size *= config.scaleFactor;
        bullet->max_time *= config.scaleFactor;
        BulletSplitUtil::Turn(object(), config.GetSplitAngle(index));
    }

private:
    std::optional<std::pair<float, float>> unsplit;  // size and time, for its next flight
};

// What doesn't fly lands around the original, one after the other.
class ScatteringSplitProcessor : public SplitProcessor {
public:
    float scaleFactor = .75f;
    float newBulletShowInterval = .02f;  // seconds
    float positionOffset = 1.5f;         // most units from where it would have been

protected:
    float Delay(int index) const { return newBulletShowInterval * float(index + 1); }
};

class FireBallSplitProcessor : public ScatteringSplitProcessor {
protected:
    void Process(int index, const BulletSplitConfig& config) override {
        Scale({scaleFactor, scaleFactor});
        Scatter(Get<DamageCarrier>(), positionOffset * object()->LocalScale().x);
        Weaken(config);
        if (index > 0) BeginLater(object(), Delay(index));
    }
};

// The copies of a bomb start from what the split has left of the original, and so are smaller and weaker still.
class BulletBoomSplitProcessor : public ScatteringSplitProcessor {
public:
    void NewBulletOnSplit(Ref<Object> original, int index, BulletSplitConfig& config) override {
        const Ref<BulletBoom> first = original->Get<BulletBoom>(), bomb = Get<BulletBoom>();
        // Before it has its records: a bomb that is hidden forgets that it had any.
        AppearLater(object(), Delay(index), [bomb] { bomb->StartBoom(); });
        bomb->UpdateInfo(first->bulletInfo, first->damageInfo);
        bomb->boom_time = first->boom_time;
        bomb->boom_at_start = false;
        Process(index, config);
    }

protected:
    void Process(int, const BulletSplitConfig& config) override {
        const Ref<BulletBoom> bomb = Get<BulletBoom>();
        bomb->bulletInfo.size *= scaleFactor;
        if (const Ref<RGWeapon> weapon = bomb->bulletInfo.sourceWeapon)
            object()->Translate(weapon->rg_random.RandomInCircle(positionOffset));
        bomb->damageInfo = BulletSplitUtil::SetDamageWithFactor(bomb->damageInfo, config.damageFactor);
    }
};

// Further flashes follow the first, weaker still.
class CameraBulletSplitProcessor : public SplitProcessor {
public:
    float timeInterval = .1f;  // seconds

    void NewBulletOnSplit(Ref<Object> original, int index, BulletSplitConfig& config) override {
        const Ref<BulletFullScreen> flash = Get<BulletFullScreen>();
        flash->CopyFrom(original->Get<BulletFullScreen>());
        Process(index, config);
        AppearLater(object(), timeInterval * float(index), [flash] { flash->OnAttack(); });
    }

protected:
    void Process(int, const BulletSplitConfig& config) override {
        int& damage = Get<BulletFullScreen>()->damage;
        damage = BulletSplitUtil::Weakened(damage, config.damageFactor);
    }
};

CLASS(SummonSplitProcessor, Behaviour) {}
CLASS(PhantomSplitProcessor, Behaviour) { FIELDS(damageFactor); }
CLASS(SpearBulletSplitProcessor, Behaviour) {}
CLASS(SwordBulletSplitProcessor, Behaviour) { FIELDS(exactAngle, timeInterval); }
CLASS(ShortLaserBulletSplitProcessor, Behaviour) {}
CLASS(LaserBulletSplitProcessor, Behaviour) {}
CLASS(Bullet03SplitProcessor, Behaviour) {}
CLASS(FireBallSplitProcessor, Behaviour) { FIELDS(scaleFactor, newBulletShowInterval, positionOffset); }
CLASS(BulletBoomSplitProcessor, Behaviour) { FIELDS(scaleFactor, newBulletShowInterval, positionOffset); }
CLASS(CameraBulletSplitProcessor, Behaviour) { FIELDS(timeInterval); }
