// What somebody leaves behind: materials, seeds, blueprints and other things, each with its own chance.
#pragma once

#include "game/game.h"
#include "game/objects/coin.h"
#include "game/objects/object_distribution.h"

class ItemPickable;

class RGDropper : public Behaviour {
public:
    Vec2 dropOffset{0, .5f};
    OrderedMap<Template, float> drops;    // of pickables: below 1 the chance of one, else how many at most
    OrderedMap<Template, float> goDrops;  // of anything else
    std::vector<ObjectProbabilityConditional> dropsCondtion;

    static Material material();  // of what has just dropped
    void WhenCreated() override;
    void WhenStarted() override;
    virtual void DropItem(RGRandom& stream);
    void DoublePosibility();
    void CreateItem(std::vector<Ref<ItemPickable>> items);
    void CreateItem(const std::vector<Template>& objects);
    bool CheckSkinFragmentCanDrop(const Ref<Object>& fragment);  // true when the player has enough of them
    void ReplaceMaterial(const Ref<Object>& made);
    Routine CreateCollider(Ref<Object> made);

    OrderedMap<std::string, float> _drops, _goDrops;  // as content names them

private:
    void Scale(float by);
    Ref<Object> Place(const Template& kind);
    void Scatter(const Ref<Object>& made, int i, int count, float force);
};

class RGDropperCondition : public RGDropper {
public:
    std::shared_ptr<ConditionBase> condition;
    void DropItem(RGRandom& stream) override;
};

// Something to carry home that flies to the hero by itself. An ItemPickable beside it tells what it is.
class DropPickable : public RGCoin {
public:
    void WhenStarted() override;
    void GetItem() override;

protected:
    float Reach() override;
};
