/*
 * Fades and slides a piece in or out as an animator's parameter changes, and blocks presses while
 * too little of it is shown. WhenCreated finds the animator and the parts to move; then
 * AfterFrames compares the wanted state with the share reached so far and has Show take one step.
 * That share runs from 0, gone, to 1, fully there, and is -1 until something has been shown.
 */
#include "game/hud/shown_by.h"

#include <algorithm>

CLASS(ShownBy, Behaviour) { FIELDS(parameter, slide, time, comes); }

void ShownBy::WhenCreated() {
    for (const Ref<Animator>& animator : object()->GetAllInParents<Animator>(true))
        if (!canvas && animator->HasParameter(Parameter())) canvas = animator;
    if (!canvas && !parameter.empty()) LogWarning(object()->Path() + " waits for \"" + parameter + "\", which no animator above has");
    group = object()->GetOrAdd<CanvasGroup>();
    place = Get<Place>();
    AfterFrames();
}

bool ShownBy::Answers(const Ref<Object>& piece) {
    return std::ranges::none_of(piece->GetAllInParents<ShownBy>(true), [](const Ref<ShownBy>& around) {  // its own, too
        return around->SecondsToCome() > 0 && !around->group->interactable;
    });
}

void ShownBy::Unasked(const Ref<Object>& piece) {
    const Ref<ShownBy> self = piece->GetOrAdd<ShownBy>();
    self->unasked = true;
    self->Show(0);
}

bool ShownBy::Inverse() const { return parameter.starts_with('!'); }
std::string_view ShownBy::Parameter() const {
    const std::string_view name = std::string_view(parameter).substr(Inverse());
    return name.substr(0, name.find('='));
}
bool ShownBy::Wanted() const {
    if (parameter.empty()) return true;
    const std::size_t value = parameter.find('=');
    if (value != std::string::npos) return canvas->GetInteger(Parameter()) == std::stoi(parameter.substr(value + 1));
    return canvas->GetBool(Parameter()) != Inverse();
}

void ShownBy::AfterFrames() {
    if (!canvas && !parameter.empty()) return;
    const float wanted = Wanted() ? 1.f : 0.f;
    if (shown == wanted) return;
    // The first time it takes its state at once. A piece without a parameter begins at 0 instead,
    // so that it is seen to come.
    if (shown < 0) return Show(parameter.empty() ? 0 : wanted);
    const float takes = wanted > shown && SecondsToCome() > 0 ? SecondsToCome() : time, step = takes > 0 ? Time::RealDelta() / takes : 1;
    Show(wanted > shown ? std::min(wanted, shown + step) : std::max(wanted, shown - step));
    if (wanted == 0 && shown == 0) unasked = false;
}

void ShownBy::Show(float share) {
    const Ease way = SecondsToCome() > 0 ? Ease::linear : Ease::out_cubic;
    const float before = shown < 0 ? 1 : Eased(way, shown), now = Eased(way, share);
    // Moves by the difference, so the place itself holds the position. At first the layout counts
    // as fully shown: Show(0) then shifts by the whole slide.
    if (slide != Vec2()) place->SetAt(place->at + slide * (before - now));
    group->alpha = now;
    group->blocks = group->interactable = share > (SecondsToCome() > 0 ? .999f : .5f);
    shown = share;
}
