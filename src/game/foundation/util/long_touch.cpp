/*
 * Tells a long press from a short one. A press starts a routine that waits for the held time and
 * then reports true; the release stops it, and reports false only if true came before.
 */
#include "game/foundation/util/long_touch.h"

void LongTouch::WhenCreated() {
    const Ref<PointerArea> area = object()->GetOrAdd<PointerArea>();
    const auto self = Ref<LongTouch>(this);
    area->on_press.Add([self](int, Vec2) {
        if (self) self->OnPointerDown();
    });
    area->on_release.Add([self](int, Vec2) {
        if (self) self->OnPointerUp();
    });
}
void LongTouch::OnPointerDown() {
    // A new press before any release starts the wait from the beginning.
    touching.Stop();
    touching = StartRoutine(Touching());
}
void LongTouch::OnPointerUp() {
    if (longTouched && onLongTouch) onLongTouch(false);
    longTouched = false;
    touching.Stop();
}
Routine LongTouch::Touching() {
    longTouched = false;
    for (float time = 0; time <= held; time += Time::RealDelta()) co_await NextFrame{};
    if (!onLongTouch) co_return;
    longTouched = true;
    onLongTouch(true);
}

CLASS(LongTouch, Behaviour) {}
