#include "engine/graphics/figure.h"

#include <algorithm>

#include "engine/core/time.h"

namespace engine {

static std::vector<Figure*> figures;

Ref<Figure> Figure::Of(Ref<Object> part) {
    for (; part; part = part->Parent())
        if (const Ref<Figure> figure = part->Get<Figure>(); figure && figure->Enabled()) return figure;
    return {};
}

void Figure::WhenEnabled() {
    figures.push_back(this);
    from = Position();
}
void Figure::WhenDisabled() { std::erase(figures, this); }

void Figure::EveryStep() {
    from = Position();
    stepped = Time::Now();
}

void Figure::ShowOnTheirWay() {
    constexpr float leap = 1.5f;  // nobody walks that far in a step
    for (Figure* f : figures) {
        f->at = f->Position();
        f->moved = !(f->at == f->from) && Distance(f->at, f->from) < leap;
        if (f->moved) f->SetPosition(Lerp(f->from, f->at, Clamp01(float(Time::Now() - f->stepped) / Time::step)));
    }
}
void Figure::Return() {
    for (Figure* f : figures)
        if (f->moved) f->SetPosition(f->at);
}

}  // namespace engine

using namespace engine;

CLASS(Figure, Behaviour) { FIELDS(order); }
