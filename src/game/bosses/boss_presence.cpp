#include "game/dungeon/room.h"
#include "game/enemies/enemy_controller.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/run/game_util.h"
#include "game/foundation/run/hit_stop.h"
#include "game/foundation/run/music_manager.h"

// On a boss: while it fights the camera leans towards it, and its end shakes the hall.
class BossPresence : public Behaviour {
public:
    float weight = .45f;  // beside the hero's 1

    void EveryFrame() override {
        const Ref<RGEController> boss = Get<RGEController>();
        if (!boss) return;
        // It is looked at from the moment the doors close, while its name is read.
        const Ref<RGRoomX> room = boss->the_maker ? boss->the_maker->the_room : Ref<RGRoomX>();
        const bool fights = !boss->dead && (boss->awake || (room && room->process == 1));
        if (fights == watched) return;
        watched = fights;
        const Ref<Camera> camera = Camera::Main();
        const Ref<CameraFollow> follow = camera ? camera->Get<CameraFollow>() : Ref<CameraFollow>();
        if (follow && fights) follow->AddTarget(object(), weight);
        if (follow && !fights) follow->RemoveTarget(object());
        if (fights) {
            RGMusicManager::GetInstance()->PlayEffect(Sound::Named("boss_roar"));
            GameUtil::CameraShake(2);
            return;
        }
        GameUtil::CameraShake(3);
        HitStop(.18f);
    }

private:
    bool watched = false;
};

CLASS(BossPresence, Behaviour) { FIELDS(weight); }
