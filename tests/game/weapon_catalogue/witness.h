// Writes down what a weapon does.
#pragma once

#include "../weapons/range.h"

// A field of a class that no header shows.
template <class T> T& FieldOf(const Ref<Component>& part, const char* name) {
    void* self = part->Class().from_component(&*part);
    const Field* field = part->Class().FindField(name, self);
    if (!field || field->type->type != typeid(T)) throw std::runtime_error(std::string("no such field: ") + name);
    return *static_cast<T*>(field->at(self));
}

// Holds a weapon without spread for somebody with energy to spare, and must outlive its attacks.
class Witness : private Range {
public:
    struct Made {
        Ref<Object> object;
        std::string kind;
        int angle;  // in the world, -179 to 180
        Vec2 place, scale;
        BulletInfo flight;
        DamageInfo hit;
        double time;
    };
    Ref<RGWeapon> weapon;
    Ref<RGBaseController> holder;
    std::vector<Made> made;

    explicit Witness(const std::string& number) : weapon(Hold("weapon_" + number)), holder(weapon->controller) {
        holder->object()->Add<Body>()->SetKinematic(true);
        weapon->deviation = 0;
        weapon->onBulletCreate.Add([this](Ref<Object> bullet) { Note('o'), Record(bullet); });
        weapon->afterBulletCreate.Add([this] { Note('b'); });
        weapon->afterAttack.Add([this] { Note('A'); });
        Run(.02);
    }
    ~Witness() override {
        if (weapon) DestroyNow(weapon->object());
        if (holder) DestroyNow(holder->object());
    }

    template <class T> T& Number(const char* name) { return FieldOf<T>(weapon, name); }
    int& energy() { return holder->Get<Purse>()->coins; }
    void SetEnergy(int value) { seen_energy = energy() = value; }
    void Call(const char* method) { weapon->object()->Send(method); }
    void Press(double held, double rest = .02) {
        weapon->SetAttack(true, true);
        Run(held);
        weapon->SetAttack(false, true);
        Run(rest);
    }

    // Since it was last asked: o a bullet, b all bullets are out, A the attack is over, $ energy was paid.
    std::string Story() {
        Note(0);
        return std::exchange(story, {});
    }
    template <class T> std::vector<T> Each(T Made::*what) {
        std::vector<T> all;
        for (const Made& one : std::exchange(made, {})) all.push_back(one.*what);
        return all;
    }

private:
    void TestBody() override {}
    void Note(char event) {
        if (std::exchange(seen_energy, energy()) > energy()) story += '$';
        if (event) story += event;
    }
    void Record(const Ref<Object>& bullet) {
        const Ref<DamageCarrier> carrier = bullet->Get<DamageCarrier>();
        made.push_back({bullet, bullet->name.substr(0, bullet->name.find('(')), int(std::lround(DeltaAngle(0, bullet->Angle()))),
                        bullet->Position(), bullet->LocalScale(), carrier ? carrier->bulletInfo : BulletInfo(),
                        carrier ? carrier->damageInfo : DamageInfo(), Time::Now()});
    }

    std::string story;
    int seen_energy = 1000;
};
