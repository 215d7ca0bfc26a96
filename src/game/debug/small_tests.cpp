// What stands in the scene "MockTest": each tries one thing of the engine or the game.
#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/data_util.h"
#include "game/debug/debug_form.h"
#include "game/debug/mocks.h"
#include "game/foundation/util/events.h"
#include "game/objects/focus.h"
#include "game/objects/item_interface.h"
#include "game/run/music_manager.h"
#include "game/sdk/agents/agent_base.h"

// Timers in real time, and two listeners of one event.
class TimerTest : public Behaviour {
public:
    void WhenStarted() override {
        // Starts a chain that logs 1, 2 and so on each second, until CancelTimer1 stops it after
        // about three seconds.
        Count(1);
        // The method is called by its name, so it has to be listed under METHODS below; renaming
        // it means changing both.
        CallLater("CancelTimer1", 3);
        AfterReal(.1f, [] { Log("timer22222222"); });

        // Both listeners get the same event: one logs "item : ObjectBossRushEngineer, objname:
        // bossrush", the other the same after "222222 ". Their numbers are kept because removal
        // needs them.
        const int first = Listen(""), second = Listen("222222 ");
        ItemTriggerSuccessEvent used;
        used.triggerItem = "ObjectBossRushEngineer";
        used.objName = "bossrush";
        SimpleEventManager::Raise(used);
        for (const int listener : {first, second}) SimpleEventManager::RemoveListener<ItemTriggerSuccessEvent>(listener);
    }
    // The waiting timer holds a bare this, so it must not outlive the object.
    void WhenDestroyed() override { CancelTimer1(); }
    void CancelTimer1() { CancelAfter(timer1); }

private:
    // Each timer fires once and starts the next with count + 1. timer1 is overwritten every time,
    // so it holds the timer now waiting, and cancelling that one ends the chain.
    void Count(int count) {
        timer1 = AfterReal(1, [this, count] {
            Log(Format("timer1 count: {0}", {std::to_string(count)}));
            Count(count + 1);
        });
    }
    static int Listen(const std::string& prefix) {
        // The prefix is copied into the listener, because the reference is no longer valid when
        // the event comes.
        return SimpleEventManager::AddEventListener<ItemTriggerSuccessEvent>([prefix](const EventBase& event) {
            const auto& used = event.As<ItemTriggerSuccessEvent>();
            Log(prefix + Format("item : {0}, objname: {1}", {used.triggerItem, used.objName}));
        });
    }
    int timer1 = 0;
};

class AssetLoadTest : public Behaviour {
public:
    void WhenStarted() override {
        StartRoutine(AssetBundleLoader::Inst()->LoadBundle(AssetBundleLoader::Common, [] { Log("assetbundle load complete!!"); }));
    }
};

// Undoes the choice of a hero, once.
class ItemChangeHero : public Behaviour, public ItemInterface {
public:
    float height = 1.6f;  // of its label
    bool can_use = true;

    void TriggerEnter(Ref<Collider> other) override {
        // Other things than heroes may touch the collider, and heroes of other players don't get
        // the label.
        if (const Ref<RGController> hero = Focus::HeroOf(other); RGController::IsLocalPlayer(hero))
            Focus::Take(hero, object(), "更换角色？（仅测试使用）", height);
    }
    void TriggerExit(Ref<Collider> other) override {
        if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Leave(hero, object());
    }
    // The focus and the label are let go first, whatever follows. Then come the refusals, and only
    // a use that passes them all sets can_use to false.
    void ItemTrigger(Ref<RGController> controller) override {
        RGMusicManager::Inst()->PlayEffect(10);
        Focus::HideName();
        controller->SetItemtf({});
        if (!controller->IsLocalPlayer() || !can_use) return;
        const Ref<UICanvas> canvas = UICanvas::GetInstance();
        // Returns before can_use is cleared, so the hero can dismount and try again.
        if (controller->mount) return canvas->ShowTextTalk(controller->object(), "当前有坐骑无法切换角色", height + .4f, 3);
        can_use = false;
        canvas->ShowTextTalk(controller->object(), "叮!~", height + .4f, 1);
        RGGameSceneManager::GetInstance()->select_hero = false;
        canvas->ShowGem();
        ResetChoseHero();
    }
    void SyncItemTrigger(Ref<RGController>, std::string) override {}
    bool CanUse() override { return true; }
    void ResetChoseHero() { DataUtil::ResetChoseHero(); }
};

// Points at its target, and lags behind the more, the longer a frame takes.
class RotationTest : public Behaviour {
public:
    Ref<Object> target;

    void EveryFrame() override {
        const Vec2 towards = target->Position() - Position();
        // The old direction keeps a share of 50 times the frame's length, at most 1. A frame of
        // .01 seconds keeps half of it and turns halfway in the blend; from .02 seconds on the
        // share is 1 and the direction doesn't change.
        const Vec2 right = towards + (object()->Right() - towards) * std::min(50 * Time::Delta(), 1.f);
        // SetAngle gets degrees: a direction of (0, 1) gives 90.
        object()->SetAngle(std::atan2(right.y, right.x) * 180 / std::numbers::pi_v<float>);
    }
};

// Adds entries with one or two pictures in their text to a list.
class testScrollView : public Behaviour {
public:
    Ref<Object> entry;

    void Add() {
        if (!entry) return;
        const std::string picture = "<sprite=icon_gem>";
        // The entry is both the template and a member of the list, as each clone goes under the
        // same parent. About half of the clones get two pictures.
        Clone(entry, entry->Parent())->GetInChildren<Text>()->SetText(Random::Range(0.f, 1.f) > .5f ? picture + picture : picture);
    }
};

// Writes the components of an object into the log.
class GetAllComps : public Behaviour {
public:
    Ref<Object> target;
    bool recursive = false;

    void GetAllCompsName() {
        if (!target) return;
        List(target->GetAll<Component>());
        // A second, separate pass, so the target's own components come first in the log.
        if (recursive) List(target->GetAllInChildren<Component>(true));
    }

private:
    static void List(const std::vector<Ref<Component>>& components) {
        for (const Ref<Component>& each : components) Log("obj_name: " + each->Name() + "| comp: " + each->Class().name);
    }
};

// Brings the scene's HUD and hero, and has a button for whatever here waits for one.
class MockTest : public Behaviour {
public:
    void WhenStarted() override {
        MockUICanvas::Put();
        // The hero is also given to the scene manager, so that code asking it for the controller
        // finds this one.
        hero = RGGameSceneManager::GetInstance()->controller = MakeMockPlayer(object());
        // The buttons look for their objects when pressed and not now, so the order in which the
        // scene's objects start doesn't matter. Each needs its object in the scene by then.
        DebugForm::Open("test_form", object())
            ->Row()
            .Action("Add", [] { FindOfType<testScrollView>()->Add(); })
            .Action("GetAllCompsName", [] { FindOfType<GetAllComps>()->GetAllCompsName(); })
            .Action("ItemChangeHero", [this] { FindOfType<ItemChangeHero>()->ItemTrigger(hero); })
            .Action("login", [] { FindObject("/scene")->Get<AgentBase>()->login(""); });
    }

private:
    Ref<RGController> hero;
};

CLASS(TimerTest, Behaviour) { METHODS(CancelTimer1); }
CLASS(AssetLoadTest, Behaviour) {}
CLASS(ItemChangeHero, Behaviour) {
    FIELDS(height, can_use);
    METHODS(ResetChoseHero);
}
CLASS(RotationTest, Behaviour) { FIELDS(target); }
CLASS(testScrollView, Behaviour) {
    FIELDS(entry);
    METHODS(Add);
}
CLASS(GetAllComps, Behaviour) {
    FIELDS(target, recursive);
    METHODS(GetAllCompsName);
}
CLASS(MockTest, Behaviour) {}
