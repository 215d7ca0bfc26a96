// What makes one room look different from run to run.
#include "game/dungeon/room.h"
#include "game/objects/object_distribution.h"
#include "game/run/random_behaviour.h"

// One thing of its list, in the middle of the room. All players find the same.
class RandomObject : public SerializedRandomBahaviour {
public:
    std::vector<ObjectDistribution> distributions;

    void WhenStarted() override { SetUpRGRandom(); }
    void OnSetRGRandomSeed(int) override {
        const ObjectDistribution* entry = ObjectDistributionUtil::GetRandomObject(distributions, &rg_random);
        if (!entry || !entry->gameObject) return LogError("proto is null!" + (object()->Parent() ? object()->Parent()->name : ""));
        const Ref<Object> made = Clone(entry->gameObject, object());
        made->name = entry->gameObject->name;
        made->SetLocalPosition(RGRoomX::middle);
    }
};

// Shows one of several arrangements. Players don't agree on which: they are for the eye alone.
class RandomDecorator : public Behaviour {
public:
    std::vector<Ref<Object>> roots;

    void WhenStarted() override {
        const Ref<Object> shown = RandomUtil::GetRandomObject(roots);
        for (const Ref<Object>& root : roots) root->SetActive(root == shown);
    }
};

// Shows one of several pictures.
class RandomSprite : public Behaviour {
public:
    std::vector<Sprite> sprites;

    void WhenCreated() override {
        const Sprite shown = RandomUtil::GetRandomObject(sprites);
        if (const Ref<SpriteRenderer> picture = Get<SpriteRenderer>(); picture && shown) picture->sprite = shown;
    }
};

// A cell of a room that shows nothing itself: it sets its thing down at the middle of its lower edge.
class ObjectTile : public Behaviour {
public:
    Template gameObject;

    void WhenCreated() override {
        const Ref<Object> made = Clone(gameObject, object()->Parent());
        made->name = gameObject->name;
        made->SetLocalPosition(object()->LocalPosition() - Vec2{.5f, .5f});
        StartUp(made);
        Destroy(object());
    }
    static void StartUp(const Ref<Object>& made) { made->Translate({.5f, 0}); }  // from the cell's corner
};

CLASS(RandomObject, SerializedRandomBahaviour) { FIELDS(distributions); }
CLASS(RandomDecorator, Behaviour) { FIELDS(roots); }
CLASS(RandomSprite, Behaviour) { FIELDS(sprites); }
CLASS(ObjectTile, Behaviour) { FIELDS(gameObject); }
