// Clouds that hurt nobody themselves: twice a second they hand their buff to whoever stands in them without it.
#include "game/bosses/kinds/nebula.h"
#include "game/bullets/areas/beating_area.h"
#include "game/characters/controller.h"
#include "game/effects/buffs/buff.h"
#include "game/foundation/util/sight.h"

class BuffGas : public PooledArea<> {
public:
    Template buff;

protected:
    static AreaTimes Lasting(float seconds) { return {.beat = .5f, .end = seconds, .gone = seconds + 2.5f}; }
    template <class T> std::vector<Ref<T>> Inside(Layer layer) const { return BodiesAround<T, 8>(Position(), 3, layer); }
};

// The necromancer's. It infects enemies.
class PlagueGas : public BuffGas {
public:
    float lifeTime = 4;  // seconds

protected:
    AreaTimes Times() const override { return Lasting(lifeTime); }
    void Beat() override {
        for (const Ref<RGEController>& enemy : Inside<RGEController>(layer_body_e)) AttachBuff(buff, enemy->object(), true, source_object);
    }
};

// A boss's. It poisons heroes, and hides its maker.
class VioletGas : public BuffGas {
public:
    bool hit_player = true, hit_enemy = true;

protected:
    AreaTimes Times() const override { return Lasting(6); }
    void Beat() override;
};

void VioletGas::Beat() {
    if (hit_enemy)
        for (const Ref<BossAI05>& boss : Inside<BossAI05>(layer_body_e)) boss->TurnInvisible();
    if (!hit_player) return;
    for (const Ref<RGController>& hero : Inside<RGController>(layer_body_p))
        if (!hero->ImmunGas()) AttachBuff(buff, hero->object(), false, source_object);
}

CLASS(BuffGas, Behaviour) {
    FIELDS(buff);
    METHODS(TurnCanHit, GasEnd);
}
CLASS(PlagueGas, BuffGas) { FIELDS(lifeTime); }
CLASS(VioletGas, BuffGas) { FIELDS(hit_player, hit_enemy); }
