// Two heaps of scrap that only the Engineer can mend: a motorcycle, and the Robot.
#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/objects/focus.h"
#include "game/objects/item.h"
#include "game/run/music_manager.h"

// The Engineer's first press shows what it takes, the second repairs.
class Wreck : public RGItem {
public:
    Ref<Object> tap;  // the hint, on the world's canvas

    // The check for a hero comes first, so this is simply false while there is no own hero. It
    // asks about the player's own hero, not about the controller handed to the callbacks.
    static bool isEngineer() { return Focus::OwnHero() && Focus::OwnHero()->GetHeroType() == emHero::Engineer; }
    void WhenStarted() override;
    void TriggerExit(Ref<Collider> other) override {
        RGItem::TriggerExit(other);
        // Walking away hides the hint, but only for a collider that belongs to a hero; WhenStarted
        // must have found tap by then.
        if (Focus::HeroOf(other)) tap->SetActive(false);
    }

protected:
    using Parts = std::vector<std::pair<const char*, int>>;
    Wreck(const char* hint, Parts parts) : hint(hint), parts(std::move(parts)) {}
    // OnItemTriggerFail raises triggerState from 0 to 1 at the Engineer's first press, which lets
    // the next one through. For other heroes this stays false whatever the count.
    bool Triggerable(Ref<RGController>) override { return isEngineer() && triggerState == 1; }
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;
    virtual bool Repair() = 0;  // false, with nothing changed, if it is refused

private:
    // Kept as a bare pointer, so the text must outlive the object; the string literals of the
    // derived classes do.
    const char* hint;
    Parts parts;
};

void Wreck::WhenStarted() {
    RGItem::WhenStarted();
    tap = FindObject("/Canvas_world")->Find(hint);
    tap->SetActive(false);
}

void Wreck::OnItemTriggerFail(Ref<RGController> controller) {
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
    if (isEngineer()) {
        tap->SetActive(true);
        ++triggerState;
        return;
    }
    ShowTalk(controller->object(), ScriptLocalization::Get("object/robot_talk"));
    // The class name in the call bypasses the override below, so other heroes get the base
    // handling of a finished press without reaching the repair.
    RGItem::OnItemTriggerSuccess(controller);
}

void Wreck::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    tap->SetActive(false);
    ItemData& items = ItemData::data();
    // The parts are checked before anything changes: with 15 iron but 14 gears for the motorcycle,
    // 14 < 15 ends it here and the iron stays.
    if (std::any_of(parts.begin(), parts.end(), [&](const auto& part) { return items.GetMaterialCount(part.first) < part.second; }))
        return ShowTalk(controller->object(), ScriptLocalization::Get("object/robot_no_gear"));
    // The parts are taken only after Repair agrees, so a refusal costs none of them.
    if (!Repair()) return;
    for (const auto& [material, count] : parts) items.ConsumeMaterial(material, count);
    Clone(PrefabManager::GetPrefab(PrefabName::effect_show_up), Position(), {}, Hits::TempObjects());
    RGMusicManager::Inst()->PlayEffect(Sound::Named("forge"));
}

class ItemBrokenMotorcycles : public Wreck {
public:
    static constexpr const char* MotorKey = "Motorcycle";
    Ref<Object> motor;  // what stands there afterwards

    ItemBrokenMotorcycles() : Wreck("motor_tap", {{ItemData::IronName, 15}, {ItemData::GearName, 15}, {ItemData::CellName, 10}}) {}
    void WhenStarted() override {
        Wreck::WhenStarted();
        // Read from the saves at start: a motorcycle repaired earlier stands there at once and the
        // heap turns itself off.
        Show(ItemData::data().IsItemUnlock(MotorKey));
    }

protected:
    void OnItemTriggerFail(Ref<RGController> controller) override {
        Wreck::OnItemTriggerFail(controller);
        Focus::HideName();
    }
    bool Repair() override {
        ItemData::data().UnlockItem(MotorKey);
        Show(true);
        return true;
    }

private:
    void Show(bool repaired) {
        motor->SetActive(repaired);
        object()->SetActive(!repaired);
    }
};

// Child 0 is the heap, child 1 the place where it lay. Until it is mended, the Robot and its sheep wait far outside the house.
class ItemBrokenRobot : public Wreck {
public:
    Ref<Object> robot, elec_sheep;

    ItemBrokenRobot() : Wreck("robot_tap", {{ItemData::GearName, 20}, {ItemData::BatteryName, 20}}) {}
    void WhenStarted() override;
    void EnableTalk(bool enable);
    void CreateHelloWorldTalk();
    void ShowTalkItem() { EnableTalk(true); }

protected:
    bool Repair() override;

private:
    static constexpr int hero = int(emHero::Robot);
    void ShowLook();
};

void ItemBrokenRobot::WhenStarted() {
    Wreck::WhenStarted();
    robot = FindObject("/characters")->Find("c12");
    elec_sheep = FindObject("/room")->Find("objects/elec_sheep");
    ShowLook();
    if (DataUtil::GetHeroUnlock(hero)) return;
    FindObject("/Canvas_world")->Find("hero_btn/c12")->SetActive(false);
    if (robot) robot->SetPosition({0, 100});
    elec_sheep->SetPosition({0, 95});
}

// Asks the saves rather than taking a flag, so Repair has to unlock the hero before calling it.
// Once mended, the collider and this component go off but the object stays on, because child 1
// still has to be seen.
void ItemBrokenRobot::ShowLook() {
    const bool mended = DataUtil::GetHeroUnlock(hero);
    object()->Child(0)->SetActive(!mended);
    object()->Child(1)->SetActive(mended);
    Get<Collider>()->SetEnabled(!mended);
    SetEnabled(!mended);
}

bool ItemBrokenRobot::Repair() {
    // The Robot has a price like every hero, which the repair brings along.
    constexpr int price = 10;
    const Ref<RGSaveManager> save = RGSaveManager::Inst();
    // The gems must be there before HeroUnLock runs. From 3 gems the balance goes to 13, and if
    // the unlocking is refused, ConsumeGem brings it back to 3, which keeps the promise that a
    // refused Repair changes nothing.
    save->AddGem(price);
    if (!save->HeroUnLock(hero)) return save->ConsumeGem(price), false;
    ShowLook();
    robot->SetPosition(Position());
    robot->Get<RGController>()->GrayBack();
    robot->Get<RGController>()->SetFacing(-1);
    EnableTalk(false);
    // Called by name, so the method must stay listed under METHODS at the end of the file. The
    // talk comes back .5 + 7.5 = 8 seconds after the repair.
    CallLater("CreateHelloWorldTalk", .5f);
    return true;
}

void ItemBrokenRobot::CreateHelloWorldTalk() {
    // The name given below is what this looks for, so a greeting still hanging on the Robot keeps
    // a second one from being made.
    if (robot->Find("hello_world_talk")) return;
    const Ref<Object> greeting = Clone(ResourcesUtil::Load("hello_world_talk"), robot);
    greeting->name = "hello_world_talk";
    greeting->SetLocalPosition({.4f, 1.6f});
    CallLater("ShowTalkItem", 7.5f);
}

void ItemBrokenRobot::EnableTalk(bool enable) {
    if (const Ref<Object> talk = robot->Find("talk")) talk->SetActive(enable);
}

// Says its lines one after the other, unasked.
class Monologue : public Behaviour {
public:
    std::vector<std::string> lines;  // terms
    float seconds = 2.4f;            // for each
    Sound voice;

    void WhenStarted() override { StartRoutine(Speak()); }

private:
    // Each line waits its full time before the next; at 2.4 seconds, Say gets 2.4 - .3 = 2.1 as
    // its last argument. The loop holds a place in lines across the waits, so the list must not
    // change while it speaks.
    Routine Speak() {
        for (const std::string& line : lines) {
            Focus::Say(object(), ScriptLocalization::Get(line), .5f, seconds - .3f);
            RGMusicManager::Inst()->PlayEffect(voice);
            co_await Seconds{seconds};
        }
    }
};

CLASS(Wreck, RGItem) {}
CLASS(ItemBrokenMotorcycles, Wreck) { FIELDS(motor); }
CLASS(ItemBrokenRobot, Wreck) { METHODS(CreateHelloWorldTalk, ShowTalkItem); }
CLASS(Monologue, Behaviour) { FIELDS(lines, seconds, voice); }
