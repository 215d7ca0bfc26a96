// Behaviours that are there for authors, and that no template of the game carries yet.
#include <nlohmann/json.hpp>

#include "game/bullets/prefab_pool.h"
#include "game/foundation/language/language_util.h"
#include "game/hud/labels.h"
#include "game/modes/arena.h"
#include "game/objects/item_interface.h"
#include "game/windows/console.h"
#include "hall.h"

namespace {

using Made = Ref<Object>;

// An object as the packer would write it, and what it must do once it has started.
struct Trial {
    // Make puts kind in quotes but pastes fields as it stands, so fields must be a whole JSON
    // object, even for a component that needs none.
    std::string kind, fields = "{}";
    std::string beside = {};    // other components: ["Body", {}]
    std::string children = {};  // {"name": "a"}, {"name": "b"}
    // Runs after some frames have passed. It gets the object that carries the component, which by
    // then may have been hidden or destroyed.
    std::function<void(const Made&)> expect;
};

// The sum of the steps can round to just below the bound and so cost one frame more. Expectations
// therefore keep away from exact moments: a life of .3 is looked at after .2 and .4.
void Pass(double seconds) {
    for (double time = 0; time < seconds; time += .02) World::Frame(.02);
}
// Calls a method by its name, as content does, on the last component. That is the one under trial
// because Make writes it behind those in beside.
void Call(const Made& on, const std::string& method) { Handler::Of(method).Call(*on->Components().back()); }
// Joins the names of the active children in their order and passes over hidden ones. With names of
// one letter the length is also the number shown. ActiveSelf asks for the child's own switch,
// whatever its parent's is.
std::string Shown(const Made& parent) {
    std::string names;
    for (int i = 0; i < parent->ChildCount(); ++i) names += parent->Child(i)->ActiveSelf() ? parent->Child(i)->name : "";
    return names;
}
void IsShown(const Made& made) { EXPECT_TRUE(made->ActiveSelf()); }
void IsHidden(const Made& made) { EXPECT_FALSE(made->ActiveSelf()); }

// Uses the trial's object as the prefab. Its lifeTime of .3 lies between the two looks: at .2 the
// taken object is still active, at .4 it has gone back. The second Take must then hand out that
// same object and not a new copy.
void ComesBackToThePool(const Made& prefab) {
    const Made taken = PrefabPool::Inst()->Take(prefab, Vec2{1, 1});
    Pass(.2);
    EXPECT_TRUE(taken->Active());
    Pass(.2);
    EXPECT_FALSE(taken->Active());
    EXPECT_EQ(PrefabPool::Inst()->Take(prefab, Vec2{1, 1}), taken);
}

// An item that can be used at any time and counts its triggers, so that a test can tell one use
// from none or two.
class Bell : public Behaviour, public ItemInterface {
public:
    int rung = 0;
    void ItemTrigger(Ref<RGController>) override { ++rung; }
    void SyncItemTrigger(Ref<RGController>, std::string) override {}
    bool CanUse() override { return true; }
};
CLASS(Bell, Behaviour) {}

// Pieces for Make, which adds the outer brackets itself: picture is one entry of the component
// list, three is the inside of the child list.
const std::string picture = R"(["SpriteRenderer", {}])", three = R"({"name": "a"}, {"name": "b"}, {"name": "c"})";

// One kind may have several rows, which differ in their fields. A ShowWithCondition without
// conditions, or with an empty list, leaves its object shown, while a null among them hides it.
// Trials that need a neighbour or children bring them as JSON, so the references in fields find
// them by name.
const Trial trials[] = {
    {"ShowInSpecificScene", R"({"targetScene": "scene_nowhere"})", "", "", IsShown},
    {"ShowInSpecificScene", R"({"targetScene": "Title"})", "", "", IsHidden},
    {"ShowWithCondition", "{}", "", "", IsShown},
    {"ShowWithCondition", R"({"show_condi": []})", "", "", IsShown},
    {"ShowWithCondition", R"({"show_condi": [null]})", "", "", IsHidden},
    {"ShowRandomChild", "{}", "", three, [](const Made& made) { EXPECT_EQ(Shown(made).size(), 1u); }},
    {"LoadScene", R"({"sceneName": "Scene_Elsewhere"})", "", "", [](const Made&) { EXPECT_EQ(Scene::Name(), "Scene_Elsewhere"); }},
    {"AutoFacing", "{}", R"(["Body", {}])", "",
     [](const Made& made) {
         // Movement to the left has to mirror the object, which shows as a scale of -1 in x. The
         // component gets a few frames to see the new velocity.
         made->Get<Body>()->SetVelocity({-1, 0});
         Pass(.04);
         EXPECT_EQ(made->LocalScale().x, -1);
     }},
    {"FixAngle", R"({"angle": 30})", "", "", [](const Made& made) { EXPECT_EQ(made->LocalAngle(), 30); }},
    {"FlipWhenRotate", R"({"flipY": true})", picture, "",
     [](const Made& made) {
         // 180 comes first so that 90 also proves that the flip is taken back; the other way
         // round, a flip that sticks would pass.
         for (const float angle : {180.f, 90.f}) {
             made->SetAngle(angle);
             Pass(.02);
             EXPECT_EQ(made->Get<SpriteRenderer>()->flip_y, angle == 180);
         }
     }},
    {"AnimAudioPlayer", R"({"audioClips": ["bleat"]})", "", "",
     [](const Made& made) {
         // Playing the clip again straight away answers 0 if the component has just begun it, so
         // the 0 is the proof that PlayAudio made a sound.
         Call(made, "PlayAudio");
         EXPECT_EQ(Audio::Play(Sound::Named("bleat")), 0) << "the same sound doesn't begin twice in a moment";
     }},
    {"BezierLineBehaviour", R"({"control_points": ["a", "b", "c"], "node_num": 5, "len": 1, "speed": 9})", R"(["LineRenderer", {}])", three,
     [](const Made& made) {
         // Only one control point is moved, and the rope then gets four seconds to follow and
         // settle. Its first node must sit on that point exactly; the last one swings, so it is
         // given a tolerance.
         made->Find("a")->SetPosition({0, 1});
         Pass(4);
         const std::vector<Vec2>& rope = made->Get<LineRenderer>()->points;
         // Stops here if the node count is wrong, because the next lines read elements 0 and 4.
         ASSERT_EQ(rope.size(), 5u);
         EXPECT_EQ(rope[0], (Vec2{0, 1}));
         EXPECT_LT(Distance(rope[4], {2, 1}), .2f);
     }},
    {"SpriteTextureOffsetUtil", R"({"offset_speed": [1, 2]})", picture, "",
     [](const Made& made) {
         const Material& material = made->Get<SpriteRenderer>()->material;
         // The offsets depend on how many frames have passed, so their ratio is compared instead:
         // speeds of 1 and 2 keep y at twice x.
         EXPECT_GT(material.Number("_OffsetX"), 0);
         EXPECT_FLOAT_EQ(material.Number("_OffsetY"), 2 * material.Number("_OffsetX"));
     }},
    {"TileMapAlign", "{}", "", "",
     [](const Made&) {
         // Builds a map of its own because the reference ".." needs a parent above the aligned
         // object, which the trial's object doesn't have.
         const Made map = MakeObject(
             Data::parse(R"({"name": "map", "children": [{"name": "a", "components": [["TileMapAlign", {"tile_map_obj": ".."}]]}]})"));
         map->Find("a")->SetPosition({2.7f, -2.7f});
         Pass(.04);
         // Both coordinates lose their fraction towards zero: 2.7 becomes 2 and -2.7 becomes -2,
         // where rounding down would give -3.
         EXPECT_EQ(map->Find("a")->Position(), (Vec2{2, -2}));
     }},
    {"TrailSortingLayer", R"({"sortingLayerName": "Character", "sortingOrder": 4})", R"(["TrailRenderer", {}])", "",
     [](const Made& made) {
         EXPECT_EQ(made->Get<TrailRenderer>()->sorting_layer, "Character");
         EXPECT_EQ(made->Get<TrailRenderer>()->order, 4);
     }},
    {"PrefabPoolEffect", R"({"lifeTime": 0.3})", "", "", ComesBackToThePool},
    {"PrefabPoolAnimEffect", R"({"lifeTime": 0.3})", "", "", ComesBackToThePool},
    {"UILocalize", R"({"chineseObject": "a", "otherObject": "b"})", "", three,
     [](const Made& made) { EXPECT_EQ(Shown(made), LanguageUtil::IsChineseLanguage() ? "ac" : "bc"); }},
    {"LocalizeSwitch", R"({"cnObject": "a", "enObject": "b"})", "", R"({"name": "a", "active": false}, {"name": "b", "active": false})",
     [](const Made& made) { EXPECT_EQ(Shown(made), LanguageUtil::IsChineseSystem(true) ? "a" : "b"); }},
    {"TextBestWithoutCN", "{}", R"(["Text", {}])", "",
     [](const Made& made) { EXPECT_NE(made->Get<Text>()->best_fit, LanguageUtil::IsChineseLanguage()); }},
    {"UILabelInfo", "{}", "", R"({"name": "title", "components": [["Text", {}]]})",
     [](const Made& made) {
         // The second value arrives while the label still shows the first, so they add up to 2 + 3
         // in one text.
         for (const int value : {2, 3}) made->Get<UILabelInfo>()->AddValue(value, .2f);
         EXPECT_EQ(made->GetInChildren<Text>()->text, "+5");
         Pass(.8);
         // The label destroys its own object when its time is over, and the reference then tests
         // as false.
         EXPECT_FALSE(made);
     }},
    {"FixDropdown", R"({"drop": "list", "inputField": "field"})", "",
     R"({"name": "list", "components": [["Dropdown", {"options": ["wax", "oil"], "value": 1}]]},
        {"name": "field", "components": [["InputField", {}]]})",
     [](const Made& made) {
         // Value 1 counts from zero, so the chosen option is the second, "oil", and its text goes
         // into the input field.
         made->Get<FixDropdown>()->OnSelect();
         EXPECT_EQ(made->GetInChildren<InputField>()->text, "oil");
     }},
    {"SwitchDropdown", R"({"syncDropdown": "list"})", "",
     R"({"name": "list", "components": [["Dropdown", {"options": ["wax", "oil"], "value": 1}]]})",
     [](const Made& made) {
         Call(made, "SyncDropdown");
         // Reads the component's own copies, not the list's. If the options hadn't come along, at
         // would throw instead of reading past the end.
         EXPECT_EQ(made->Get<SwitchDropdown>()->options.at(made->Get<SwitchDropdown>()->value), "oil");
     }},
    {"SwitchInputField", R"({"inputField": "field"})", "", R"({"name": "field", "components": [["InputField", {"interactable": false}]]})",
     [](const Made& made) {
         Call(made, "SyncInputField");
         EXPECT_FALSE(made->Get<SwitchInputField>()->interactable);
     }},
    {"SwitchBettleUI", R"({"att": "icon_gem", "attItem": "icon_star", "atk": "sign"})", "",
     R"({"name": "sign", "components": [["Image", {}]]})",
     [](const Made& made) {
         // With false the sign gets the picture from attItem, not the one from att.
         made->Get<SwitchBettleUI>()->SwitchAtkBtn(false);
         EXPECT_EQ(made->GetInChildren<Image>()->sprite.Name(), "icon_star");
     }},
    {"UITap", "{}", "", "",
     [](const Made& made) {
         // The bell becomes the controller's current item, so the click has to travel from the
         // button through the controller to ItemTrigger, and exactly once.
         const Ref<Bell> bell = Object::Make("bell")->Add<Bell>();
         RGGameSceneManager::Inst()->controller->SetItemtf(bell->object());
         Call(made, "BtnClick");
         EXPECT_EQ(bell->rung, 1);
     }},
    {"EndlessMapManager", R"({"enabled": false})", "", "",
     [](const Made& made) { EXPECT_EQ(EndlessMapManager::GetInstance()->object(), made); }},
    {"UIBtnStart", "{}", "", "",
     [](const Made& made) {
         Call(made, "OnBtnClick");
         EXPECT_EQ(RGGameProcess::Inst()->this_index, 2);
     }},
};

class SpareBehaviours : public Hall {
protected:
    // Writes the object as JSON text and has it made from that. FixAngle with its 30 degrees
    // becomes {"name": "spare", "components": [["FixAngle", {"angle": 30}]], "children": []}. The
    // trial's component stays last in the list, which Call relies on.
    static Made Make(const Trial& trial) {
        const std::string own = "[\"" + trial.kind + "\", " + trial.fields + "]";
        return MakeObject(Data::parse(R"({"name": "spare", "components": [)" + (trial.beside.empty() ? own : trial.beside + ", " + own) +
                                      R"(], "children": [)" + trial.children + "]}"));
    }
};

TEST_F(SpareBehaviours, EachDoesItsOneThing) {
    for (const Trial& trial : trials) {
        SCOPED_TRACE(trial.kind + ' ' + trial.fields);
        // Sets the hall up anew for each row, so that what one trial leaves, such as the scene
        // that LoadScene went to, doesn't decide the next.
        SetUp();
        const Made made = Make(trial);
        // A few frames, so that the component has started before it is judged.
        Pass(.06);
        trial.expect(made);
    }
}

// They do nothing, but a template may name them.
TEST_F(SpareBehaviours, MarkersAreKnownByName) {
    for (const char* kind :
         {"BBSText", "CanvasCreator", "HierachyReorderer", "MuseumWeaponAdding", "MyFont", "ObjectModeGate", "ObjectQuestBoard",
          "ResReference", "RoomDecorateEffect", "RGEShortLaser", "RGTransferGateEndless", "SwitchButtonTip", "WeaponReforge"}) {
        const Made made = Make({kind, "{}", "", "", IsShown});
        Pass(.04);
        // Must hold before back is called, which is undefined on an empty list.
        ASSERT_FALSE(made->Components().empty()) << kind;
        EXPECT_EQ(made->Components().back()->Class().name, kind);
    }
}

}  // namespace
