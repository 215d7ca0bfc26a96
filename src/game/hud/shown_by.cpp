#include "game/hud/shown_by.h"

CLASS(ShownBy, Behaviour) { FIELDS(parameter, slide, time); }

void ShownBy::WhenCreated() {
    canvas = object()->GetInParents<Animator>(true);
    group = object()->GetOrAdd<CanvasGroup>();
    place = Get<Place>();
    AfterFrames();
}

void ShownBy::AfterFrames() {
    if (!canvas) return;
    const bool inverse = !parameter.empty() && parameter[0] == '!';
    const float wanted = canvas->GetBool(inverse ? std::string_view(parameter).substr(1) : parameter) != inverse ? 1.f : 0.f;
    if (shown == wanted) return;
    const float step = time > 0 ? Time::RealDelta() / time : 1;
    Show(shown < 0 ? wanted : wanted > shown ? std::min(wanted, shown + step) : std::max(wanted, shown - step));
}

void ShownBy::Show(float share) {
    const float before = shown < 0 ? 1 : Eased(Ease::out_cubic, shown), now = Eased(Ease::out_cubic, share);
    if (slide != Vec2()) place->SetAt(place->at + slide * (before - now));
    group->alpha = now;
    group->blocks = group->interactable = share > .5f;
    shown = share;
}
