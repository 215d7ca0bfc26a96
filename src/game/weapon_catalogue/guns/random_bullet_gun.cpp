/*
 * Fires one or more of a gun's bullet records at each attack. Attack picks the record by turn or
 * by weighted draw, or starts a routine that goes through them all, and CreateBullet builds each
 * shot from that record's own bullet and damage. Turn and draw share one index. Init has to run
 * before the first draw or text, since it sums the weights and finds the extremes that the texts
 * show.
 */
#include <numeric>

#include "game/weapons/volleys.h"

// Each of its bullet records is another shot. They come in turn, by lot, or all in one burst.
class GunRandomBullet : public RGWeapon, public WeaponInterface {
public:
    std::vector<int> weights;  // of the records, for the lot
    bool allAtOnce = false;
    bool byOrder = true;
    int reflectCount = 0;
    int _index = 0;  // whose turn it is, or who won the last lot
    int _total = 0;  // of the weights
    int minAtk = INT_MAX, maxAtk = 0;
    int minCritic = INT_MAX, maxCritic = 0;
    bool init = false;

    void WhenStarted() override {
        RGWeapon::WhenStarted();
        Init();
    }
    std::array<std::string, 4> texts() override;
    void Init();
    void Attack() override;
    void CreateBullet(int i) { Shoot(*this, GetBulletInfo(i).SetReflectCount(reflectCount), GetDamageInfo(i)); }
    Routine CreateAllBullet();

private:
    void DrawLot();
};

void GunRandomBullet::Init() {
    // WhenStarted and texts both call this, and only the first call counts, so weights that change
    // later don't reach _total.
    if (std::exchange(init, true)) return;
    _total = std::accumulate(weights.begin(), weights.end(), 0);
    for (const BulletInfoInspector& record : bulletsInfo) {
        minAtk = std::min(minAtk, record.damage);
        maxAtk = std::max(maxAtk, record.damage);
        minCritic = std::min(minCritic, record.critic);
        maxCritic = std::max(maxCritic, record.critic);
    }
}

std::array<std::string, 4> GunRandomBullet::texts() {
    Init();
    const auto range = [](int least, int most) { return least == most ? std::to_string(most) : RangeText(least, most); };
    const DamageInfo hit = GetDamageInfo(0);
    return {range(hit.Grown(minAtk), hit.Grown(maxAtk)), GetDescConsume(), range(minCritic, maxCritic), GetDescDeviation()};
}

void GunRandomBullet::Attack() {
    if (allAtOnce)
        StartRoutine(CreateAllBullet());
    else if (byOrder) {
        CreateBullet(_index);
        _index = (_index + 1) % int(bulletsInfo.size());
    } else {
        DrawLot();
        CreateBullet(_index);
    }
    // An attack is paid for once, even when a burst is still firing.
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
}

// Weights 2 and 3 give a lot from 0 to 4. A lot of 1 drops to -1 at record 0 and picks it; a lot
// of 4 passes it with 2 left and drops to -1 at record 1. A weight of 0 never wins.
void GunRandomBullet::DrawLot() {
    int lot = rg_random.Range(0, _total);
    for (int i = 0; i < int(weights.size()); ++i) {
        lot -= weights[i];
        if (lot >= 0) continue;
        _index = i;
        return;
    }
}

Routine GunRandomBullet::CreateAllBullet() {
    // The gun may lose its holder during a pause, which ends the burst.
    for (int i = 0; i < int(bulletsInfo.size()) && controller; ++i) {
        CreateBullet(i);
        co_await Seconds{.15f};
    }
}

CLASS(GunRandomBullet, RGWeapon) {
    FIELDS(weights, allAtOnce, byOrder, reflectCount);
    METHODS(Attack);
    PATHS("w/gun_point");
    CLIP_EVENTS("Attack");
}
