#include "game/characters/controller.h"
#include "game/run/game_util.h"

// Below a hero who has fallen: the dungeon sinks into the dark, and only he is still seen, until he gets up.
class FallenHero : public Behaviour {
public:
    float size = 6.2f;  // how near the camera comes
    float dark = .72f;

    void WhenStarted() override {
        hero = GetInParents<RGController>();
        camera = Camera::Main();
        if (!hero || !camera) return;
        usual = camera->size;
        // In company the fight goes on, and whoever has fallen wants to see the others come.
        if (GameUtil::IsMultiGame()) size = usual, dark /= 3;
        if (const Ref<CameraFollow> follow = camera->Get<CameraFollow>())
            follow->AddTarget(object(), 12);  // more than the room and its boss together
        GameUtil::SetCameraSize(camera, size, .9f);
        for (const Ref<SpriteRenderer>& part : hero->object()->GetAllInChildren<SpriteRenderer>()) {
            if (part->object()->IsChildOf(object())) continue;
            lifted.push_back({part, part->sorting_layer, part->order});
            part->SetSortingLayer("Effect");
            part->order += 20;
        }
        TweenValue(0, dark, .6f, [self = Ref<FallenHero>(this)](float shade) {
            if (self) self->Darken(shade);
        }).SetTarget(object());
    }
    void EveryFrame() override {
        if (hero && hero->dead) return;
        for (const Lifted& one : lifted)
            if (one.part) one.part->SetSortingLayer(one.layer), one.part->order = one.order;
        if (camera) GameUtil::SetCameraSize(camera, usual, .5f);
        Darken(0);
        Destroy(object());
    }

private:
    void Darken(float shade) {
        if (const Ref<SpriteRenderer> night = GetInChildren<SpriteRenderer>()) night->colour.a = shade;
    }

    struct Lifted {
        Ref<SpriteRenderer> part;
        std::string layer;
        int order;
    };
    std::vector<Lifted> lifted;
    Ref<RGController> hero;
    Ref<Camera> camera;
    float usual = 9.5f;
};

CLASS(FallenHero, Behaviour) { FIELDS(size, dark); }
