/*
 * Fires coins and pays with them. SetAttack lets a press through only if the purse covers the
 * present price; Attack fires in the present mode and ends with ChangeMode, which draws the next
 * mode and its price. So mode and consume describe the coming attack, and an attack must be paid
 * for before ChangeMode runs. Pennies come from a coroutine that outlives Attack, while silver and
 * gold leave at once.
 */
#include "game/characters/controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/run/game_process.h"
#include "game/weapons/volleys.h"

// Fires the run's coins: a stream of pennies, a handful of silver, or one piece of gold. After each attack it is shaken, and chance
// decides what comes next and what that costs.
class GunCoin : public RGWeapon {
public:
    enum Grade { normal, silver, gold };

    int normal_count = 3;
    float normal_time_interval = .1f;  // seconds
    int multiCount = 3;                // pieces of silver
    float speed_correction = 0;        // by which each of them may be faster or slower
    int angle = 15;                    // degrees by which every coin misses the aim
    Template bullet_silver, bullet_gold;
    int silver_atk = 0, gold_atk = 16;
    int silver_consume = 0, gold_consume = 0;
    int gold_bullet_speed = 24;
    Sound shake_audio;
    std::vector<float> probability;  // of gold, and of silver
    int mode = normal;               // of the next attack
    int single_consume = 0;          // the price of pennies

    emWeaponType default_type() override { return emWeaponType::Gun; }
    void WhenStarted() override {
        RGWeapon::WhenStarted();
        // Kept here because ChangeMode overwrites consume after each attack.
        single_consume = consume;
    }
    void SetAttack(bool down, bool manual) override;
    bool Affordable() override { return Purse() >= consume; }
    void MakeConsume() override;
    std::array<int, 4> icons() override { return {5, 7, 4, 6}; }
    std::array<std::string, 4> texts() override;
    void Attack();
    void Attack2() { Attack(); }
    void ChangeMode();

private:
    int Purse();
    void CreateBullet(const Template& coin, int damage, float speed);
    Routine CreateBulletContinuous(Template coin, int damage, float speed);
    void FireSilverOrGold();
};

// A friend's copy spends what the friend has.
int GunCoin::Purse() {
    if (!Hero() || Hero()->IsLocalPlayer()) return RGGameProcess::Inst()->coin_value;
    const BattleData* run = NetPlayerController::RecordOf(Hero());
    // Without a record the purse counts as empty, which still covers a price of 0.
    return run ? run->coinValue : 0;
}

void GunCoin::SetAttack(bool down, bool manual) {
    const bool ready = activate && Affordable();
    // A release goes through whether or not the coins suffice, so an attack can be ended with an
    // empty purse.
    if (!down)
        AttackKeyUp(manual);
    else if (ready)
        AttackKeyDown(manual);
    if (!ready) Refuse();
}

void GunCoin::MakeConsume() {
    // Each device knows the purse of its own player alone.
    if (!RGController::IsLocalPlayer(Hero())) return;
    int& coins = RGGameProcess::Inst()->coin_value;
    coins = std::max(0, coins - consume);
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->UpdateCoin();
}

void GunCoin::Attack() {
    if (mode == normal) {
        StartRoutine(CreateBulletContinuous(bullet(), atk(), bullet_speed()));
        // Paid once for the whole stream, and here instead of in the routine, because ChangeMode
        // has replaced consume by the time the stream ends.
        MakeConsume();
    } else
        FireSilverOrGold();
    PlayAttackSound();
    ChangeMode();
}

Routine GunCoin::CreateBulletContinuous(Template coin, int damage, float speed) {
    for (int i = 0; i < normal_count; ++i) {
        // Without a holder the remaining coins are left out, but the waits go on and the events
        // still come, after 3 times .1 = .3 seconds with the numbers above.
        if (controller) CreateBullet(coin, damage, speed);
        co_await Seconds{normal_time_interval};
    }
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

void GunCoin::FireSilverOrGold() {
    if (mode == gold)
        CreateBullet(bullet_gold, gold_atk, float(gold_bullet_speed));
    else
        for (int i = 0; i < multiCount; ++i) CreateBullet(bullet_silver, silver_atk, DrawSpeed(*this, speed_correction));
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
}

void GunCoin::CreateBullet(const Template& coin, int damage, float speed) {
    // The coin goes into both the flight and the damage, since the kind fired may differ from that
    // of record 0.
    const BulletInfo info = GetBulletInfo(0).SetBullet(coin).RotateAngle(float(angle)).SetSpeed(speed);
    Shoot(*this, info, GetDamageInfo(0).SetBullet(coin).SetOwnDamage(damage));
}

void GunCoin::ChangeMode() {
    const float luck = rg_random.Range(0.f, 1.f);
    // One draw against stacked limits: with .1 for gold and .3 for silver, .05 gives gold, .25
    // gives silver as it is below .4, and .7 gives pennies.
    mode = luck < probability.at(0) ? gold : luck < probability.at(0) + probability.at(1) ? silver : normal;
    consume = mode == gold ? gold_consume : mode == silver ? silver_consume : single_consume;
    // Half, rounded up: 5 becomes 3 and 1 stays 1. consume was just set from the full price, so
    // the halving doesn't pile up from one attack to the next.
    if (BattleData::data().HasBuff(emBuff::ExpertShop)) consume = (consume + 1) / 2;
    FlushIcon();
    PlaySound(shake_audio);
    // The new price may be more than is left, and a held key must then stop firing.
    if (Affordable()) return;
    AttackStop();
    Refuse();
}

std::array<std::string, 4> GunCoin::texts() {
    const auto three = [](int a, int b, int c) { return std::to_string(a) + "/" + std::to_string(b) + "/" + std::to_string(c); };
    const DamageInfo hit = GetDamageInfo(0);
    return {three(hit.damage, hit.Grown(silver_atk), hit.Grown(gold_atk)), three(consume, silver_consume, gold_consume), GetDescCritic(),
            GetDescDeviation()};
}

CLASS(GunCoin, RGWeapon) {
    FIELDS(normal_count, normal_time_interval, multiCount, speed_correction, angle, bullet_silver, bullet_gold, silver_atk, gold_atk,
           silver_consume, gold_consume, gold_bullet_speed, shake_audio, probability);
    METHODS(Attack, Attack2);
    PATHS("w/gun_point");
    CLIP_EVENTS("Attack");
}
