// How a hammer's blasts and balls are split: into smaller ones that appear around the first.
#include "game/bullets/split/bullet_split.h"
#include "game/effects/blasts/hammer_blast.h"
#include "game/effects/blasts/lightning_ball.h"
#include "game/effects/blasts/scatter.h"

// The steps that the splits below share. They work on the object that carries the processor, be it
// the first blast or a copy, and their order matters, since the scatter reads the scale that
// Shrink changes.
class ScatteringSplitProcessor : public Behaviour, public IBulletSplitProcessor {
public:
    float scaleFactor = .75f;
    float newBulletShowInterval = .02f;  // seconds between two copies
    float positionOffset = 1.5f;         // times its size: how far it may land

protected:
    void Shrink() { object()->SetLocalScale(object()->LocalScale() * scaleFactor); }
    // Counts from one, so that the copies follow the first blast: index 0 waits .02 seconds, index
    // 2 waits .06.
    void ShowInTurn(int index) { BeginLater(object(), newBulletShowInterval * float(index + 1)); }
    template <class Carrier> Ref<Carrier> ScatterAndWeaken(const BulletSplitConfig& config) {
        const Ref<Carrier> carrier = Get<Carrier>();
        // At a scale of 2 the reach is 3 units.
        Scatter(carrier, positionOffset * object()->LocalScale().x);
        BulletSplitUtil::SetDamageWithFactor(carrier, config.damageFactor);
        // The factor goes into the records; a hammer strikes with its fields, which get the weaker
        // damage here.
        carrier->FlushInfo();
        return carrier;
    }
};

class ExplodeHammerSplitProcessor : public ScatteringSplitProcessor {
public:
    void OriginalBulletOnSplit(BulletSplitConfig& config) override {
        ScatterAndWeaken<ExplodeHammer>(config);
        // Has to come last: FlushInfo sets a hammer's scale from its record and would undo the
        // shrinking. A size of 2 ends at 1.5.
        Shrink();
    }
    void NewBulletOnSplit(Ref<Object> original, int index, BulletSplitConfig& config) override {
        // Written after the flush, so it does not touch the scale, which is taken from the
        // original below. It is what ResetSize and Largable go by later.
        ScatterAndWeaken<ExplodeHammer>(config)->bulletInfo.size = original->Get<ExplodeHammer>()->bulletInfo.size;
        object()->SetLocalScale(original->LocalScale());
        ShowInTurn(index);
    }
};

class ExplodeHammerLightningBulletSplitProcessor : public ExplodeHammerSplitProcessor {};

class HammerLightningBallSplitProcessor : public ScatteringSplitProcessor {
public:
    void OriginalBulletOnSplit(BulletSplitConfig& config) override {
        // Here the shrinking comes first, so the ball lands nearer: a scale of 2 becomes 1.5, and
        // the reach 2.25 instead of 3.
        Shrink();
        ScatterAndWeaken<HarmmerLightningArc>(config);
    }
    void NewBulletOnSplit(Ref<Object> original, int index, BulletSplitConfig& config) override {
        Shrink();
        ScatterAndWeaken<HarmmerLightningArc>(config)->CopyFrom(*original->Get<HarmmerLightningArc>());
        ShowInTurn(index);
    }
};

CLASS(ScatteringSplitProcessor, Behaviour) { FIELDS(scaleFactor, newBulletShowInterval, positionOffset); }
CLASS(ExplodeHammerSplitProcessor, ScatteringSplitProcessor) {}
CLASS(ExplodeHammerLightningBulletSplitProcessor, ExplodeHammerSplitProcessor) {}
CLASS(HammerLightningBallSplitProcessor, ScatteringSplitProcessor) {}
