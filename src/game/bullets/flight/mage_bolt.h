// The mage's bolt: it glides out of his hand while it fades in, and only then flies and homes.
#pragma once

#include "game/bullets/homing_bullets.h"
#include "game/foundation/util/easing.h"

class BulletInitMage : public Bullet02 {
public:
    std::vector<Ref<SpriteRenderer>> sprite_renderers;
    std::vector<float> max_alphas;  // one for each
    EasingFunction::Ease alpha_ease = EasingFunction::Ease::Linear, position_ease = EasingFunction::Ease::Linear;

    void OnTaken() override;
    // From where it is. The glide follows the hand.
    void InitAnime(Vec2 target_position, Ref<Object> controller_transform, float anime_time);
    void AlphaSetting(float percentage);
    void PositionSetting(Vec2 target_position, Ref<Object> controller_transform, float percentage);

private:
    Routine Gliding(Vec2 target_position, Ref<Object> hand, float seconds);

    RoutineHandle gliding;
    Vec2 leaves;  // from the hand
};
