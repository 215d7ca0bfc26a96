/*
 * Small independent behaviours: they time a long press, turn or show objects, pass on animator
 * states, play a sound or load a scene. Several act once, at creation or at the start. AutoFacing,
 * FixAngle and FlipWhenRotate look again every frame and correct what has changed since. The two
 * animator relays find their listeners among the components of their own object.
 */
#include "game/foundation/util/scene_behaviours.h"

#include "game/dungeon/object_distribution.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/random/random_behaviour.h"
#include "game/foundation/run/music_manager.h"
#include "game/sandbox/serializable.h"

void LongTouch::WhenCreated() {
    const Ref<PointerArea> area = object()->GetOrAdd<PointerArea>();
    const auto self = Ref<LongTouch>(this);
    // The area holds on to this call, so it asks whether the component is still there before using
    // it.
    area->on_press.Add([self](int, Vec2) {
        if (self) self->OnPointerDown();
    });
    area->on_release.Add([self](int, Vec2) {
        if (self) self->OnPointerUp();
    });
}
void LongTouch::OnPointerDown() {
    // A second press before the release starts the time anew instead of running two timers side by
    // side.
    touching.Stop();
    touching = StartRoutine(Touching());
}
void LongTouch::OnPointerUp() {
    // False is told only after true was: a short tap tells the listener nothing.
    if (longTouched && onLongTouch) onLongTouch(false);
    longTouched = false;
    touching.Stop();
}
Routine LongTouch::Touching() {
    longTouched = false;
    // Real time, so it doesn't depend on the speed of the game. With frames of .1 seconds it waits
    // for three of them, as .2 is still within held and .3 is not.
    for (float time = 0; time <= held; time += Time::RealDelta()) co_await NextFrame{};
    if (!onLongTouch) co_return;
    // Set only once there is a listener to tell, and before telling it, so that the release knows
    // it has to follow with false.
    longTouched = true;
    onLongTouch(true);
}

// Looks where it goes.
class AutoFacing : public Behaviour, public ISandboxSerializable {
public:
    static constexpr const char* key = "facing";
    Ref<Body> rigid;

    void WhenCreated() override { rigid = Get<Body>(); }
    void EveryFrame() override {
        const float vx = rigid ? rigid->Velocity().x : 0;
        // Turns only when movement and picture disagree: at a speed of -2 and a scale of 1 the
        // scale becomes -1, and the next frame finds both negative. Standing still keeps the last
        // direction.
        if (vx != 0 && (vx < 0) != (object()->LocalScale().x < 0)) Turn(-1);
    }
    Datas GetSerializedData() override { return {{key, object()->LocalScale().x >= 0 ? "1" : "-1"}}; }
    bool SetSerializedData(const Datas& dic) override {
        const auto facing = dic.find(key);
        if (facing == dic.end()) return false;
        Turn(facing->second == "-1" ? -1 : 1);
        return true;
    }

private:
    void Turn(float by) {
        const Vec2 scale = object()->LocalScale();
        object()->SetLocalScale({scale.x * by, scale.y});
    }
};

// Tells the components on its object that the animator has entered the state they name. They are
// looked up at each change, so those added later hear of it too. Without an animator it does
// nothing.
class AnimatorStateEnterTrigger : public Behaviour {
public:
    void WhenStarted() override {
        if (const Ref<Animator> animator = Get<Animator>())
            animator->OnEnter([self = Ref<Behaviour>(this)](const std::string& state) {
                if (!self) return;
                for (const Ref<IStateEnterListener>& listener : self->object()->GetAll<IStateEnterListener>())
                    if (listener->EnterStateName() == state) listener->OnStateEnter();
            });
    }
};
// The same for leaving a state: only listeners whose ExitStateName is exactly the state that ended
// are called.
class AnimatorStateExitTrigger : public Behaviour {
public:
    void WhenStarted() override {
        if (const Ref<Animator> animator = Get<Animator>())
            animator->OnExit([self = Ref<Behaviour>(this)](const std::string& state) {
                if (!self) return;
                for (const Ref<IStateExitListener>& listener : self->object()->GetAll<IStateExitListener>())
                    if (listener->ExitStateName() == state) listener->OnStateExit();
            });
    }
};

// One of several sounds, whenever a clip asks.
class AnimAudioPlayer : public RandomBehaviour {
public:
    std::vector<Sound> audioClips;

    void WhenStarted() override { SetUpRGRandom(); }
    void PlayAudio() { RGMusicManager::Inst()->PlayEffect(RandomUtil::GetRandomObject(audioClips, rg_random)); }
};

// Switches its object off in any scene but the named one, whatever the case of the letters. It
// never switches anything on.
class ShowInSpecificScene : public Behaviour {
public:
    std::string targetScene;
    void WhenCreated() override {
        if (!SameIgnoringCase(Scene::Name(), targetScene)) object()->SetActive(false);
    }
};

// One of its children, another one each time.
class ShowRandomChild : public Behaviour {
public:
    // True chooses at creation, false waits for the start; either way it chooses by itself only
    // once.
    bool showInAwake = false;

    void WhenCreated() override {
        if (showInAwake) ShowRandom();
    }
    void WhenStarted() override {
        if (!showInAwake) ShowRandom();
    }
    void ShowRandom() {
        // Without children no number is drawn, and the loop below has nothing to do.
        const int count = object()->ChildCount(), shown = count ? Random::Range(0, count) : 0;
        for (int i = 0; i < count; ++i) object()->Child(i)->SetActive(i == shown);
    }
};

// Shows or hides its object once, at the start. Without a list the object stays as it is; an empty
// list shows it, and an entry that is null counts as not fulfilled.
class ShowWithCondition : public Behaviour {
public:
    std::optional<std::vector<std::shared_ptr<ConditionBase>>> show_condi;
    void WhenStarted() override {
        if (!show_condi) return;
        object()->SetActive(std::all_of(show_condi->begin(), show_condi->end(), [](const auto& one) { return one && one->IsValid(); }));
    }
};

// Stays upright, or at any other angle, whatever it hangs on.
class FixAngle : public Behaviour {
public:
    float angle = 0;  // degrees
    bool isGlobal = false;
    void EveryFrame() override {
        // Compared first, so that an object already at its angle isn't written to. The world
        // rotation also carries the flip, which is passed on unchanged.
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
        // Straight up and straight down don't count as left: 90 leaves the picture as it is, 91
        // turns it over.
        const bool left = angle > 90 && angle < 270;
        if (picture && flipY) picture->flip_y = left;
        if (picture && flipX) picture->flip_x = left;
    }
};

// Goes on to another scene as soon as it starts; with an empty name it stays in this one.
class LoadScene : public Behaviour {
public:
    std::string sceneName;
    void WhenStarted() override {
        if (!sceneName.empty()) Scene::Load(sceneName);
    }
};

CLASS(LongTouch, Behaviour) {}
CLASS(AutoFacing, Behaviour) {}
CLASS(AnimatorStateEnterTrigger, Behaviour) {}
CLASS(AnimatorStateExitTrigger, Behaviour) {}
CLASS(AnimAudioPlayer, RandomBehaviour) {
    FIELDS(audioClips);
    METHODS(PlayAudio);
}
CLASS(ShowInSpecificScene, Behaviour) { FIELDS(targetScene); }
CLASS(ShowRandomChild, Behaviour) { FIELDS(showInAwake); }
CLASS(ShowWithCondition, Behaviour) { FIELDS(show_condi); }
CLASS(FixAngle, Behaviour) { FIELDS(angle, isGlobal); }
CLASS(FlipWhenRotate, Behaviour) { FIELDS(flipY, flipX); }
CLASS(LoadScene, Behaviour) { FIELDS(sceneName); }
