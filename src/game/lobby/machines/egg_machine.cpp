/*
 * Sells eggs for gems in two presses: the first names the price, the second pays. Triggerable
 * counts the presses in triggerState and takes the gems. OnItemTriggerFail reads the same count to
 * choose its answer, while OnItemTriggerSuccess throws the egg and counts it against the daily
 * limit. The egg then flies in a routine of its own, which turns its colliders on at the end.
 */
#include "game/characters/controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/unopened.h"
#include "game/objects/focus.h"
#include "game/objects/item.h"
#include "game/objects/talk.h"
#include "game/run/music_manager.h"
#include "game/sdk/channel_manager.h"

// Tells its price at the first press, and throws out an egg for gems at the second.
class ItemEggMachine : public RGItem {
public:
    Template eggProto;  // its own collider and that of its child "col" are off until it lands
    Sound buyAudio;
    Ref<Object> gun_point;  // the spout

    static bool limitTimes() { return LanguageUtil::IsChineseSystem(true) && !ChannelConfig::IsBazaar(); }  // to so many a day
    void WhenStarted() override;
    void ShootEgg();
    Routine ShootingObject(Ref<Object> obj, Vec2 velocity);

protected:
    bool Triggerable(Ref<RGController>) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;

private:
    std::string Offer() const;
};

void ItemEggMachine::WhenStarted() {
    RGItem::WhenStarted();
    gun_point = Find("gun_point");
    label_height = 4;
}

bool ItemEggMachine::Triggerable(Ref<RGController>) {
    // The count goes up at every press, paid or not: the first finds 0 and fails, the second finds
    // 1 and goes on to the other tests. ConsumeGem must stay last, since it takes the gems and no
    // later test may then refuse.
    return triggerState++ == 1 && PlayerSaveData::egg_machine_times >= 1 && RGSaveManager::Inst()->ConsumeGem(item_value);
}

std::string ItemEggMachine::Offer() const {
    const std::string name = ScriptLocalization::Get("talk/gashapon"), price = Talk::Gems(std::to_string(item_value));
    if (!limitTimes()) return LanguageUtil::PriceRTL ? price + " " + name : name + " " + price;
    return name + price + "<size=24>\n" + ScriptLocalization::Get("item/egg_machine_left") +
           std::to_string(PlayerSaveData::egg_machine_times) + "</size>";
}

void ItemEggMachine::OnItemTriggerFail(Ref<RGController> controller) {
    // Triggerable has already raised the count, so 1 means the first press and 2 a second one that
    // wasn't paid. If eggs are left, the gems were short, hence the shop.
    if (triggerState == 1)
        ShowTap(Offer(), false);
    else if (PlayerSaveData::egg_machine_times < 1)
        ShowTalk(controller->object(), ScriptLocalization::Get("item/egg_machine_nomore"));
    else if (triggerState == 2)
        UICanvas::Inst()->ShowUIWindowShop();
    else
        triggerState = 0;
}

void ItemEggMachine::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    ShowTalk(controller->object(), Talk::Gems("-" + std::to_string(item_value)));
    RGMusicManager::Inst()->PlayEffect(buyAudio);
    ShootEgg();
    if (limitTimes()) PlayerSaveData::egg_machine_times -= 1;
    StartRoutine(Focus::RestUntilLeft(GetInParents<Collider>()));  // the area of the slot that it stands in
}

void ItemEggMachine::ShootEgg() {
    // The throw below follows the spout's Right(), so the angle has to be set first; -90 points
    // straight down.
    gun_point->SetAngle(float(Random::Range(-70, -110)));
    const Ref<Object> egg = Clone(eggProto, gun_point->Position(), 160);
    Unopened::Add(eggProto->name);
    StartRoutine(ShootingObject(egg, gun_point->Right() * Random::Range(2.5f, 4.f)));
}

Routine ItemEggMachine::ShootingObject(Ref<Object> obj, Vec2 velocity) {
    // Gravity comes to 2 * 7 / .7 = 20, which turns a rise of 7 into a fall of 7 within the
    // flight. The hop thus ends about level with its start, and only the throw is left: at speed
    // 3, some 2.1 units.
    constexpr float flight = .7f, launch = 7, gravity = 2 * launch / flight;
    const float tilt = obj->Angle();
    for (float flown = 0, rising = launch; flown < flight;) {
        const float step = Time::Delta();
        flown += step;
        obj->SetPosition(obj->Position() + (velocity + Vec2{0, rising}) * step);
        rising -= gravity * step;
        // The last step can overrun the flight, so the share that is left is held at zero.
        obj->SetAngle(tilt * std::max(0.f, 1 - flown / flight));
        co_await NextFrame{};
        // The egg may have been destroyed during the wait.
        if (!obj) co_return;
    }
    obj->Find("col")->Get<Collider>()->SetEnabled(true);
    obj->Get<Collider>()->SetEnabled(true);
}

CLASS(ItemEggMachine, RGItem) {
    FIELDS(eggProto, buyAudio);
    PATHS("gun_point");
}
