// The better forms of the Knight's pistol, and how two of his skins hold them while his skill runs.
#include "game/characters/heroes/knight.h"
#include "game/weapon_catalogue/guns/gun.h"
#include "game/weapons/volleys.h"

struct HandState {
    Vec2 position;
    bool shouldFlip = false;  // the picture points backwards
};

// Beside a weapon: puts the hand that holds it into a pose.
class GunInitKnightXXSkillListener : public Behaviour {
public:
    OrderedMap<std::string, HandState> handPositionDic;  // by the name of the hand

    void OnKnightSkillStart(int);
    void OnKnightSkillEnd();

private:
    void Flip(bool on) { object()->Child(0)->Get<SpriteRenderer>()->flip_x = on; }

    Ref<Object> posed;
    Vec2 prevPosition;
};

void GunInitKnightXXSkillListener::OnKnightSkillStart(int) {
    const Ref<Object> hand = object()->Parent();
    const auto pose = handPositionDic.find(hand->name);
    if (pose == handPositionDic.end()) return;
    posed = hand;
    prevPosition = hand->LocalPosition();
    hand->SetLocalPosition(pose->second.position);
    Flip(pose->second.shouldFlip);
}

void GunInitKnightXXSkillListener::OnKnightSkillEnd() {
    if (const Ref<Object> hand = std::exchange(posed, {})) hand->SetLocalPosition(prevPosition);
    Flip(false);
}

// A pistol that now and then fires a whole fan.
class GunMasterKnight : public Gun001 {
public:
    int probability = 0;       // of a fan, in percent
    int multiCount = 3;        // its bullets
    int angle = 10;            // degrees between two of them
    int speed_correction = 0;  // each is up to so much slower
    Sound max_audio_clip;
    int master_skin_index = 0;   // in this skin it changes its picture while the skill runs
    int master2_skin_index = 0;  // in this one the hands strike a pose
    Sprite master_skill_sprite, init_sprite;

    void StartUseWeapon() override;
    void StopWeapon() override;
    void Attack() override;

private:
    void SkillStart(int skin);
    void SkillEnd();
    void StopListening();

    Ref<C01Controller> knight;  // to whom it listens
};

void GunMasterKnight::StartUseWeapon() {
    Gun001::StartUseWeapon();
    StopListening();
    ChangeSprite(init_sprite);
    knight = PartOf<C01Controller>(controller);
    if (!knight) return;
    knight->onKnightSkillStart.Add(this, &GunMasterKnight::SkillStart);
    knight->onKnightSkillEnd.Add(this, &GunMasterKnight::SkillEnd);
}

void GunMasterKnight::StopWeapon() {
    RGWeapon::StopWeapon();
    StopListening();
}

// It won't hear of the skill's end any more, so it takes back now what the skill has changed.
void GunMasterKnight::StopListening() {
    if (!knight) return;
    knight->onKnightSkillStart.Remove(this, &GunMasterKnight::SkillStart);
    knight->onKnightSkillEnd.Remove(this, &GunMasterKnight::SkillEnd);
    knight = {};
    SkillEnd();
}

void GunMasterKnight::SkillStart(int skin) {
    if (skin == master_skin_index) ChangeSprite(master_skill_sprite);
    if (const auto poses = Get<GunInitKnightXXSkillListener>(); poses && skin == master2_skin_index) poses->OnKnightSkillStart(skin);
}

void GunMasterKnight::SkillEnd() {
    ChangeSprite(init_sprite);
    if (const auto poses = Get<GunInitKnightXXSkillListener>()) poses->OnKnightSkillEnd();
}

void GunMasterKnight::Attack() {
    if (rg_random.Range(0, 100) < probability) {
        for (int i = 0; i < multiCount; ++i)
            CreateBullet(bullet_speed() + float(rg_random.Range(-speed_correction, 0)),
                         controller->fixed_angle + FanAngle(i, multiCount, float(angle)));
        PlaySound(max_audio_clip);
    } else {
        CreateBullet(bullet_speed(), controller->fixed_angle);
        PlayAttackSound();
    }
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
}

RECORD(HandState) { FIELDS(position, shouldFlip); }
CLASS(GunInitKnightXXSkillListener, Behaviour) { FIELDS(handPositionDic); }
CLASS(GunMasterKnight, Gun001) {
    FIELDS(probability, multiCount, angle, speed_correction, max_audio_clip, master_skin_index, master2_skin_index, master_skill_sprite,
           init_sprite);
}
