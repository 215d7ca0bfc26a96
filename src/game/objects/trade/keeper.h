// A shop's keeper walks to each stand that wants a new ware, one after the other, and then back to his place.
#pragma once

#include <deque>

#include "game/game.h"

template <class Base, class Stand> class Keeper : public Base {
public:
    Vec2 originPos;
    bool isReplacing = false;  // on his way
    std::deque<Ref<Stand>> replacingPlace;

    void WhenCreated() override { originPos = this->object()->LocalPosition(); }  // local: a room is moved after it is made

    void ChangeCommodity(Ref<Stand> stand) {
        if (!HasStock()) return;
        replacingPlace.push_back(stand);
        CheckReplace();
    }
    void CheckReplace() {
        if (isReplacing) return;
        if (!replacingPlace.empty()) {
            const Ref<Stand> next = replacingPlace.front();
            replacingPlace.pop_front();
            DoChangeCommodity(next);
        } else if (Distance(this->Position(), Home()) > .1f)
            BackToOriginPos();
    }
    void DoChangeCommodity(Ref<Stand> stand) {
        if (HasStock()) this->StartRoutine(Walk(stand->Position() + Vec2{0, .5f}, stand));
    }
    void BackToOriginPos() { this->StartRoutine(Walk(Home(), {})); }

protected:
    virtual bool HasStock() = 0;
    virtual void Restock(Stand& stand) = 0;

private:
    Vec2 Home() const {
        const Ref<Object> parent = this->object()->Parent();
        return parent ? parent->ToWorld(originPos) : originPos;
    }
    Routine Walk(Vec2 to, Ref<Stand> stand) {
        constexpr float pause = .5f, speed = 5;
        isReplacing = true;
        const float way = Distance(this->Position(), to) / speed;
        co_await Seconds{pause};
        MoveTo(this->object(), to, way);
        co_await Seconds{way + pause};
        if (stand) Restock(*stand);
        isReplacing = false;
        CheckReplace();
    }
};
