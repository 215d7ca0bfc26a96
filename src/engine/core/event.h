// Events keep their listeners in order. Changes while one is raised take effect the next time; listeners whose object is gone drop out.
//
//     Event<void(int, int)> onHpChanged;
//     onHpChanged.Add(this, &UIHpBar::UpdateHpBar);
//     onHpChanged(hp, max_hp);
#pragma once

#include <functional>
#include <memory>
#include <typeinfo>
#include <vector>

#include "engine/core/ref.h"

namespace engine {

void LogListenerError(const Thing* owner);  // of the exception that is being handled

template <class F> class Event;
template <class R, class... A> class Event<R(A...)> {
public:
    // The same listener may be added twice; it is then called twice.
    template <class T, class C, class M> void Add(T* owner, M C::*method) {
        AddListener(AsThing(owner), Bytes(method), [=](A... a) -> R { return (static_cast<C*>(owner)->*method)(a...); });
    }
    template <class T, class C, class M> void Add(const Ref<T>& owner, M C::*method) { Add(&*owner, method); }
    // Answers a number to remove it by.
    int Add(std::function<R(A...)> call) { return AddListener(nullptr, {}, std::move(call)); }
    template <class T> int Add(T* owner, std::function<R(A...)> call) { return AddListener(AsThing(owner), {}, std::move(call)); }

    template <class T, class C, class M> void Remove(T* owner, M C::*method) {
        const Thing* thing = AsThing(owner);
        const Key key = Bytes(method);
        RemoveLast([&](const Listener& l) { return l.owner.id == Link(thing).id && !key.empty() && l.method == key; });
    }
    template <class T, class C, class M> void Remove(const Ref<T>& owner, M C::*method) {
        if (owner) Remove(&*owner, method);
    }
    void Remove(int number) {
        RemoveLast([&](const Listener& l) { return l.number == number; });
    }
    void Clear() { listeners = std::make_shared<List>(); }
    bool Empty() const { return !listeners || listeners->empty(); }
    explicit operator bool() const { return !Empty(); }

    // An error in one listener is logged, and the others still hear. The last answer counts; without one, R's plain value.
    R operator()(A... a) const {
        const std::shared_ptr<List> now = listeners;  // changes make a new list
        if constexpr (std::is_void_v<R>) {
            if (now)
                for (const Listener& l : *now) Call(l, [&] { l.call(a...); });
        } else {
            R answer{};
            if (now)
                for (const Listener& l : *now) Call(l, [&] { answer = l.call(a...); });
            return answer;
        }
    }

private:
    using Key = std::vector<unsigned char>;
    struct Listener {
        Link owner;
        const Thing* thing;
        Key method;
        int number;
        std::function<R(A...)> call;
    };
    using List = std::vector<Listener>;

    template <class T> static const Thing* AsThing(T* owner) {
        if constexpr (std::is_base_of_v<Thing, T>)
            return owner;
        else
            return dynamic_cast<const Thing*>(owner);
    }
    template <class M> static Key Bytes(M method) {
        const auto* bytes = reinterpret_cast<const unsigned char*>(&method);
        return Key(bytes, bytes + sizeof method);
    }
    template <class F> static void Call(const Listener& l, F call) {
        if (l.thing && !l.owner.Alive()) return;
        try {
            call();
        } catch (...) { LogListenerError(l.owner.Alive() ? l.thing : nullptr); }
    }
    int AddListener(const Thing* owner, Key method, std::function<R(A...)> call) {
        auto next = std::make_shared<List>();
        if (listeners)
            for (const Listener& l : *listeners)
                if (!l.thing || l.owner.Alive()) next->push_back(l);
        next->push_back({Link(owner), owner, std::move(method), ++last, std::move(call)});
        listeners = std::move(next);
        return last;
    }
    template <class Is> void RemoveLast(Is is) {
        if (!listeners) return;
        for (std::size_t i = listeners->size(); i-- > 0;) {
            if (!is((*listeners)[i])) continue;
            auto next = std::make_shared<List>(*listeners);
            next->erase(next->begin() + i);
            listeners = std::move(next);
            return;
        }
    }

    std::shared_ptr<List> listeners;
    int last = 0;
};

}  // namespace engine
