#include "game/bosses/boss_controller.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/run/game_util.h"
#include "game/foundation/run/hit_stop.h"
#include "game/foundation/run/music_manager.h"

// How a boss looks while it fights: the camera leans towards it, it gathers itself before each attack, it wears other pictures once it is
// angry, and its end shakes the hall. Nothing here changes the fight.
class BossPresence : public Behaviour {
public:
    float weight = .45f;       // for the camera, beside the hero's 1
    bool keeps_parts = false;  // its corpse still shows what hangs beside the body

    void WhenCreated() override {
        boss = Get<RGEBossController>();
        body = Find("img/body");
        warning = Find("warning")->Get<SpriteRenderer>();
        calm_look = Get<Animator>()->look;
    }
    void EveryFrame() override {
        boss->anim->look = boss->angry ? calm_look + "_angry" : calm_look;
        ShowGathering();
        // It is looked at from the moment the doors close, while its name is read.
        const Ref<RGRoomX> room = boss->the_maker ? boss->the_maker->the_room : Ref<RGRoomX>();
        const bool fights = !boss->dead && (boss->awake || (room && room->process == 1));
        if (std::exchange(watched, fights) != fights) fights ? Enter() : Fall();
    }

    // Clips call these three. It crouches under a sign for so many seconds of the clip, and then springs up.
    void Announce(float seconds) {
        gathering = seconds;
        since = 0;
    }
    // Of a corpse only the body stays.
    void DropParts() {
        if (const Ref<Lamp> glow = Get<Lamp>()) glow->SetEnabled(false);
        const Ref<Object> img = body->Parent();
        for (int i = 0; i < img->ChildCount() && !keeps_parts; ++i)
            if (img->Child(i) != body) img->Child(i)->SetActive(false);
    }
    // Flips a parameter, so that clips can take turns.
    void Alternate(std::string parameter) { boss->anim->SetBool(parameter, !boss->anim->GetBool(parameter)); }

private:
    Ref<RGEBossController> boss;
    Ref<Object> body;
    Ref<SpriteRenderer> warning;
    std::string calm_look;
    bool watched = false;
    float gathering = 0, since = 0;  // seconds that it announces, and that have passed; 0: nothing is shown

    void ShowGathering() {
        if (gathering == 0) return;
        constexpr float spring = .25f;  // seconds
        since += Time::Delta() * boss->anim->speed;
        const bool over = boss->dead || since >= gathering + spring;
        const float squash = over                ? 0
                             : since < gathering ? .12f * Eased(Ease::out_cubic, since / gathering)
                                                 : -.12f * (1 - (since - gathering) / spring);
        body->SetLocalScale({1 + squash, 1 - squash});
        warning->SetEnabled(!over && since < gathering);
        if (over) gathering = 0;
    }
    static Ref<CameraFollow> Follower() { return Camera::Main() ? Camera::Main()->Get<CameraFollow>() : Ref<CameraFollow>(); }
    void Enter() {
        if (Follower()) Follower()->AddTarget(object(), weight);
        RGMusicManager::GetInstance()->PlayEffect(Sound::Named("boss_roar"));
        GameUtil::CameraShake(2);
    }
    void Fall() {
        if (Follower()) Follower()->RemoveTarget(object());
        GameUtil::CameraShake(3);
        HitStop(.18f);
    }
};

CLASS(BossPresence, Behaviour) {
    FIELDS(weight, keeps_parts);
    METHODS(Announce, DropParts, Alternate);
    PATHS("img/body", "warning");
}
