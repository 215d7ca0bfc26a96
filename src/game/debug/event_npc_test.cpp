/*
 * Runs repeated trials of a smith or wishing well until a wanted item turns up or the attempts run
 * out. Prepare builds the form, loads the scene's mocks and then sets canTest; until that moment
 * ExecuteTest refuses. The form's texts go by position to the chosen tester, which checks them,
 * makes a root object in testGO and starts a Search routine below it. Everything a run creates
 * hangs under that root, so destroying testGO clears the whole run before the next one. Testers
 * are found through their class descriptions and kept by name in testerDic.
 */
#include "game/debug/event_npc_test.h"

#include "game/characters/controller.h"
#include "game/debug/debug_form.h"
#include "game/debug/mocks.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/text_util.h"
#include "game/run/game_process.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon_item_store.h"

namespace {

void Complain(const std::string& what) { LogError("[EventNpcTest] " + what); }
// Sets the purse instead of adding to it, so it can't overflow however often it is called. The
// searches call it again before each purchase, so that spent coins don't end a run early.
void FillPurse() { RGGameProcess::Inst()->coin_value = INT32_MAX; }

}  // namespace

// These only carry a test's routine.
class SmithTestComponent : public Behaviour {};
class WishingWellTestCompnent : public Behaviour {};

// Has one smith after the other work on a weapon.
class SmithTester : public AbstractEventNpcTester {
public:
    std::string name() const override { return "Smith"; }
    // The order is a contract: ExecuteTest reads its values by the same positions, 0 for the
    // times, 1 for the weapon and 2 for the target.
    std::vector<std::string> paramNameList() const override { return {"Max Times", "Weapon Name", "Target Name"}; }

    void ExecuteTest(const std::vector<std::string>& parameters) override {
        // All checks come before the first object is made, so a refused run leaves nothing behind.
        // Zero or a negative number passes, but then Search makes its hero and tries nothing.
        const std::optional<int> times = WholeNumber(parameters.at(0));
        const std::string &weapon = parameters.at(1), &target = parameters.at(2);
        if (!times) return Complain("Max Times需要是int");
        if (target.empty()) return Complain("target name需要不为空");
        if (weapon.empty()) return Complain("weapon name需要不为空");
        if (!ResourcesUtil::Load<RGWeapon>(weapon)) return Complain(Format("不存在的武器[{0}]", {weapon}));
        // The former root isn't destroyed here: EventNpcTest::ExecuteTest has done that for all
        // testers before it calls this.
        testGO = Object::Make("SmithTestParent");
        testGO->Add<SmithTestComponent>()->StartRoutine(Search(testGO, *times, weapon, target));
    }

private:
    // The strings are taken by value because the routine outlives the call that starts it;
    // references to the caller's list could dangle after the first co_await.
    static Routine Search(Ref<Object> root, int times, std::string weapon, std::string target) {
        const Ref<RGController> hero = MakeMockPlayer(root);
        hero->SetPosition({-3, 0});
        const Ref<Object> held = Clone(ResourcesUtil::Load(weapon), hero->hand->Position());
        held->name = weapon;
        hero->hand->PickUpItem(held, false);

        for (int attempt = 0; attempt < times; ++attempt) {
            FillPurse();
            // Each attempt gets its own parent for short-lived things, so the search below sees
            // just what this attempt has made, and one Destroy removes it.
            const Ref<Object> made = RGGameSceneManager::GetInstance()->temp_objects_parent = Object::Make("temp_parent", root);
            const Ref<WeaponItemStore> smith = Clone(ResourcesUtil::Load("smith"), root)->Get<WeaponItemStore>();
            // At ten times the speed an animation of 8 seconds takes .8, which fits into the one
            // second waited below.
            smith->GetInChildren<Animator>()->speed = 10;
            // Each press waits for a frame first, which gives the fresh clone time to start and
            // keeps the two presses in separate frames.
            for (int press = 0; press < 2; ++press) {
                co_await NextFrame{};
                smith->ItemTrigger(hero);
            }
            co_await Seconds{1};
            // On success nothing is destroyed, so the item and its smith stay in view until the
            // next run clears the root.
            if (made->Find(target)) {
                Log("<color=#00ff00>[NpcEventTest] 已生成道具" + target + "</color>");
                co_return;
            }
            Destroy(made);
            Destroy(smith->object());
        }
    }
};

// Throws coins into several wells at once.
class WishingWellTester : public AbstractEventNpcTester {
public:
    std::string name() const override { return "WishingWell"; }
    std::vector<std::string> paramNameList() const override { return {"Wishing Well Count", "Chest Level", "Max Times", "Target Name"}; }

    void ExecuteTest(const std::vector<std::string>& parameters) override {
        // The count of wells at position 0 is not checked here: the loop below takes a text that
        // is no number as 0 and makes no wells.
        const std::optional<int> chest_level = WholeNumber(parameters.at(1)), times = WholeNumber(parameters.at(2));
        if (!chest_level) return Complain("Chest Level需要是int");
        if (!times) return Complain("Max Times需要是int");
        if (parameters.at(3).empty()) return Complain("target name需要不为空");
        // The wells of an earlier run go before the flag is cleared, as their routines read the
        // same flag.
        Destroy(testGO);
        found = false;
        // OfScene raises an error without the mock map manager. Prepare makes it before canTest is
        // set, so a run started from the form finds it.
        MockMapManager::OfScene()->mapChestLevel = *chest_level;
        testGO = Object::Make("WishingWellTest Parent");
        for (int i = WholeNumber(parameters.at(0)).value_or(0); i > 0; --i) {
            const Ref<Object> place = Object::Make("WishingWellTest", testGO);
            place->SetPosition({Random::Range(-17.f, 17.f), Random::Range(-4.f, 4.f)});
            place->Add<WishingWellTestCompnent>()->StartRoutine(Search(place, *times, parameters.at(3)));
        }
    }

private:
    static constexpr int wishes = 40;  // at one well

    // Not static like the smith's: the routines of all wells share found, so one success ends the
    // others at their next check.
    Routine Search(Ref<Object> place, int times, std::string target) {
        const Ref<RGController> hero = MakeMockPlayer(place);
        hero->object()->SetLocalPosition({-2.4f, 0});  // at its rim: nobody else is asked for another coin
        // A random delay spreads the wells over five seconds, so that they don't all work in step.
        co_await Seconds{Random::Range(0.f, 5.f)};
        for (int attempt = 0; attempt < times && !found; ++attempt) {
            const Ref<RGItem> well = Clone(ResourcesUtil::Load("wishing_well"), place)->Get<RGItem>();
            co_await NextFrame{};
            Ref<Object> risen;
            // Ends when something has risen, when another well has succeeded, or after 40 coins,
            // which at half a second each is 20 seconds.
            for (int wish = 0; wish < wishes && !found && !risen; ++wish) {
                FillPurse();
                well->ItemTrigger(hero);
                co_await Seconds{.5f};
                risen = well->Find("created_weapons")->Child(0);
            }
            // The name must match exactly. Another item is logged and costs this well one attempt.
            if (risen && risen->name == target) {
                Log("<color=#00ff00>[EventNpcTest] 已生成道具" + target + "</color>");
                found = true;
                co_return;
            }
            if (risen) Log("[EventNpcTest] 生成" + risen->name);
            co_await Seconds{Random::Range(0.f, 5.f)};
            Destroy(well->object());
        }
        // Reached after the last attempt or another well's success, so the places without the
        // wanted item vanish and the lucky one stays. It comes last because the place also carries
        // this routine.
        Destroy(place);
    }

    bool found = false;  // at any of the wells
};

EventNpcTestFactory::EventNpcTestFactory() {
    const ClassInfo& base = ClassOf<AbstractEventNpcTester>();
    for (const ClassInfo* kind : ClassInfo::DerivedFrom(base)) {
        // Takes direct children only: a class derived from SmithTester would be passed over.
        if (kind->base != &base) continue;
        // make() gives an untyped pointer to the whole object; to_base moves it to the base part,
        // and only then is the cast valid. The shared pointer deletes through the base's virtual
        // destructor.
        const std::shared_ptr<AbstractEventNpcTester> tester(static_cast<AbstractEventNpcTester*>(kind->to_base(kind->make())));
        // Two testers with the same name would share one entry, and the later would replace the
        // earlier.
        testerDic[tester->name()] = tester;
    }
}

AbstractEventNpcTester& EventNpcTestFactory::Get(const std::string& name) {
    const auto filed = testerDic.find(name);
    if (filed == testerDic.end()) throw std::runtime_error("[EventNpcTest] 未找到测试 " + name);
    return *filed->second;
}

Routine EventNpcTest::Prepare() {
    testFactory.emplace();
    form = DebugForm::Open("test_form", object());
    Choose(testName);
    Object::Make("MockMapManager")->Add<EventNpcMockMapManager>();
    EventNpcMockUICanvas::Put();
    Log("[EventNpcTest] 正在加载AssetBundle");
    co_await PrepareTestScene(assetBundleNames);
    Log("[EventNpcTest] 实例化singletonGroup");
    // Comes after PrepareTestScene, so the bundles are loaded and the singletons are there before
    // the scene manager exists.
    Object::Make("GameSceneManager")->Add<EventNpcMockGameSceneManager>();
    canTest = true;
}

// Needs at least one tester, since an unknown name falls back to the first entry. All values start
// empty again, even when the same tester is chosen.
void EventNpcTest::Choose(const std::string& name) {
    testName = testFactory->testerDic.contains(name) ? name : testFactory->testerDic.begin()->first;
    form->Clear();
    paramNameList = testFactory->Get(testName).paramNameList();
    paramValueList.assign(paramNameList.size(), "");
    ShowParameters();
}

void EventNpcTest::ShowParameters() {
    form->Row();
    // Choose clears the form and with it the button being pressed, so the call is put off until
    // the click has been handled. The last function is false for the tester already chosen.
    for (const auto& [name, tester] : testFactory->testerDic)
        form->Action(
            name, [this, name] { AfterReal(0, [this, name] { Choose(name); }); }, [this, name] { return name != testName; });
    form->Action("ExecuteTest", [this] { ExecuteTest(); });
    form->Row();
    // Each field is handed its own element of paramValueList, the list ExecuteTest passes on.
    // Choose therefore clears the form before it refills the list.
    for (std::size_t i = 0; i < paramNameList.size(); ++i) form->Words(paramNameList[i], paramValueList[i]);
}

void EventNpcTest::ExecuteTest() {
    if (!canTest) return Complain("无法执行测试");
    AbstractEventNpcTester& chosen = testFactory->Get(testName);
    // Goes through all testers and not just the chosen one, so a run started before a switch of
    // tester ends too.
    for (const auto& [name, tester] : testFactory->testerDic) Destroy(tester->testGO);
    chosen.ExecuteTest(paramValueList);
}

RECORD(AbstractEventNpcTester) {}
CLASS(SmithTester, AbstractEventNpcTester) {}
CLASS(WishingWellTester, AbstractEventNpcTester) {}
CLASS(SmithTestComponent, Behaviour) {}
CLASS(WishingWellTestCompnent, Behaviour) {}
CLASS(EventNpcTest, Behaviour) { FIELDS(assetBundleNames, testName); }
