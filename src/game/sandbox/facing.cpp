// How an object is turned, whatever moves it.
#include "game/sandbox/serializable.h"

// Looks where it goes.
class AutoFacing : public Behaviour, public ISandboxSerializable {
public:
    static constexpr const char* key = "facing";
    Ref<Body> rigid;

    void WhenCreated() override { rigid = Get<Body>(); }
    void EveryFrame() override {
        // Without a body the speed counts as 0, and the object is never turned.
        const float vx = rigid ? rigid->Velocity().x : 0;
        // Turns only when speed and scale point opposite ways: at a speed of -2 a scale of 1
        // becomes -1, and the next frame leaves it. Standing still keeps the last facing.
        if (vx != 0 && (vx < 0) != (object()->LocalScale().x < 0)) Turn(-1);
    }
    Datas GetSerializedData() override { return {{key, object()->LocalScale().x >= 0 ? "1" : "-1"}}; }
    bool SetSerializedData(const Datas& dic) override {
        const auto facing = dic.find(key);
        if (facing == dic.end()) return false;
        // Multiplies the scale it finds, so "-1" faces left only if the scale was positive before.
        Turn(facing->second == "-1" ? -1 : 1);
        return true;
    }

private:
    // Keeps the size: a scale of {2, 3} turned by -1 becomes {-2, 3}.
    void Turn(float by) {
        const Vec2 scale = object()->LocalScale();
        object()->SetLocalScale({scale.x * by, scale.y});
    }
};

// Stays upright, or at any other angle, whatever it hangs on.
class FixAngle : public Behaviour {
public:
    float angle = 0;  // degrees
    bool isGlobal = false;
    void EveryFrame() override {
        // The flip is handed back as it was, so only the angle changes.
        if (isGlobal && object()->Angle() != angle) object()->SetWorldRotation({angle, object()->WorldRotation().flip});
        if (!isGlobal && object()->LocalAngle() != angle) object()->SetLocalAngle(angle);
    }
};

// Never upside down: pointing left, its picture is turned over.
class FlipWhenRotate : public Behaviour {
public:
    bool flipY = false, flipX = false;
    void EveryFrame() override {
        const Ref<SpriteRenderer> picture = Get<SpriteRenderer>();
        const float angle = object()->Angle();
        // Straight up, at 90, and straight down, at 270, don't count as left.
        const bool left = angle > 90 && angle < 270;
        if (picture && flipY) picture->flip_y = left;
        if (picture && flipX) picture->flip_x = left;
    }
};

CLASS(AutoFacing, Behaviour) {}
CLASS(FixAngle, Behaviour) { FIELDS(angle, isGlobal); }
CLASS(FlipWhenRotate, Behaviour) { FIELDS(flipY, flipX); }
