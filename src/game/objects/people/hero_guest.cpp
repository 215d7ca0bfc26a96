/*
 * Lets a guest hand over a single gift, chosen by char_npc_type. FreeTalk handles walking up and
 * asking, ItemTrigger sorts the local player's presses, and Give does the handing over;
 * SyncItemTrigger goes straight to Give, with no question and no refusal. Once has_trigger is set,
 * further presses get at most the closing line. What is left to chance comes from rg_random,
 * seeded at the start, so the order of draws decides the gift.
 */
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/joining.h"
#include "game/companions/pet_controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/item_data.h"
#include "game/data/tables/pickable_distribution.h"
#include "game/dungeon/room.h"
#include "game/dungeon/transfer_gate.h"
#include "game/effects/buffs/buff.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/objects/object_distribution.h"
#include "game/objects/people/free_talk.h"
#include "game/objects/people/hiring.h"
#include "game/objects/trade/ware.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"

// The talk of a hero who stayed at home, and has come to the start of a level with one gift.
class TalkCharNpc : public FreeTalk {
public:
    // A new kind needs a case in Give and its name in the ENUM list at the end.
    enum class CharNpcType { MERCENARY, WEAPON, ENERGY, POT, OBJECT, GATE, TICKEY, HP, WOLF, SEED, MATERIAL, DRINK, EQUIPMENT };

    CharNpcType char_npc_type = CharNpcType::MERCENARY;
    int char_index = 0;                                 // an emHero; it speaks only to players who own it
    std::string talk_name, talk_string1, talk_string2;  // terms: its name, its offer, and what it says as it gives
    bool can_use = true;
    bool has_trigger = false;  // it has given
    Template the_object;       // a POT's buff, an OBJECT, a TICKEY's prize, a WOLF
    std::vector<ObjectDistribution> drinkDistribute;

    void WhenStarted() override;
    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController> controller, std::string) override { Give(controller); }
    // The first call returns true and leaves can_use false, so of two who ask, the second is
    // turned down.
    bool CanUse() override { return std::exchange(can_use, false); }

protected:
    std::string NameTerm() const override { return talk_name; }
    float LabelHeight() const override { return 2; }
    bool Helps(const RGController& hero) const override;

private:
    void Give(const Ref<RGController>& hero);
    // Spoken by the parent, the guest himself, who stays when Join destroys this talk.
    void SayLine() { Talk::Say(object()->Parent(), talk_string2); }
    void Experiment(const Ref<RGController>& hero);
    void OpenGate();
    void Collect(const Ref<RGController>& hero);
    Template DrawSeed();
    Template DrawMaterial();
    void TossDrink(Vec2 to);
};

void TalkCharNpc::WhenStarted() {
    RGGetPath::RegisterTransform(object());
    rg_random.SetRandomSeed(RGGameInfo::Inst()->sample_random_seed);
    // A company isn't led past its last fight.
    if (char_npc_type == CharNpcType::GATE && GameUtil::IsMultiGame() && RGGameProcess::Inst()->this_index == 15)
        object()->SetActive(false);
}

void TalkCharNpc::ItemTrigger(Ref<RGController> controller) {
    // A press by another player's hero only clears his item here; the question is for the device
    // he is played on.
    if (!controller->IsLocalPlayer()) return controller->SetItemtf({});
    Talk::Chime();
    if (!DataUtil::GetHeroUnlock(char_index)) {
        if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowTempMessage("Character_lock", 1, true);
        return;
    }
    const bool companion = char_npc_type == CharNpcType::MERCENARY || char_npc_type == CharNpcType::WOLF;
    // Only those who would follow the hero can be refused by Joining. A refused companion says no
    // line here and keeps has_trigger as it was, so he can be asked again later.
    const bool refused = companion && Joining::Refused(controller->object());
    if (refused || has_trigger) {
        if (!refused) SayLine();
        controller->SetItemtf({});
        Focus::HideName();
    } else
        AskOrAct(controller, talk_string1, [&] { Give(controller); });
}

// Only HP and ENERGY can be useless, when the hero is already full. AskOrAct then stops before
// Give, so the gift isn't spent.
bool TalkCharNpc::Helps(const RGController& hero) const {
    RoleAttributePlayer& body = *hero.role_attribute;
    if (char_npc_type == CharNpcType::HP) return body.hp < body.max_hp;
    return char_npc_type != CharNpcType::ENERGY || body.energy() < body.max_energy;
}

// A case that ends in break is followed by the closing line; one that returns skips it. EQUIPMENT
// leaves before has_trigger is set, so its case below only completes the switch.
void TalkCharNpc::Give(const Ref<RGController>& hero) {
    using enum CharNpcType;
    if (hero->IsLocalPlayer()) Focus::HideName();
    if (char_npc_type == EQUIPMENT) return Log("A guest has no equipment to give");
    has_trigger = true;
    Talk::Play(audio_clip);
    const Vec2 at = hero->Position();
    switch (char_npc_type) {
        case MERCENARY: TalkMercenary::Join(object(), hero); break;
        // One better than the chests here, but at most 5: a chest level of 3 gives 4, and 5 stays
        // 5.
        case WEAPON: Gift::Put(Ware::DrawWeapon(std::min(Ware::ChestLevel() + 1, 5), rg_random), at); break;
        case ENERGY: hero->role_attribute->RestoreEnergy(200, false, true); break;
        case POT: Experiment(hero); break;
        case OBJECT: Gift::Put(the_object, at); break;
        case GATE: OpenGate(); break;
        case HP: hero->role_attribute->RestoreHealth(4, false); break;
        case SEED: Gift::Put(DrawSeed(), at); break;
        case MATERIAL: Gift::Put(DrawMaterial(), at); break;
        // These speak for themselves, or not at all.
        case TICKEY: return Collect(hero);
        case DRINK: return TossDrink(at);
        case WOLF: return Gift::Put(the_object, Position() + Vec2{.5f, 0})->Get<RGPetController>()->SetMaster(hero->object());
        case EQUIPMENT: return;
    }
    SayLine();
}

// One brew in three has gone wrong.
void TalkCharNpc::Experiment(const Ref<RGController>& hero) {
    // Yields 0, 1 or 2. On 0 the buff is attached and nothing is healed; otherwise the hero
    // regains that many points and gets no buff.
    const int health = rg_random.Range(0, 3);
    if (health == 0) AttachBuff(the_object, hero->object(), false, {}, true);
    hero->role_attribute->RestoreHealth(health, false);
}

void TalkCharNpc::OpenGate() {
    // Hung on the guest's own parent, two levels above this talk, so the local position set next
    // is measured from there and replaces the empty one given to Put.
    const Ref<Object> gate = Gift::Put(ResourcesUtil::Load("transfer_gate"), {}, object()->Parent()->Parent());
    gate->SetLocalPosition(RGRoomX::middle);
    const BattleData& run = BattleData::data();
    // This holds for level index 0 as well as for each multiple of PER_LEVEL_COUNT.
    if (run.IsNormalMode() && run.levelIndex % RGGameProcess::PER_LEVEL_COUNT == 0)
        gate->Get<RGTransferGate>()->creator_name = "bosstransfergate";
}

// A few coins for the box; one giver in ten is thanked with a prize.
void TalkCharNpc::Collect(const Ref<RGController>& hero) {
    // A purse of 20 gives 5 and a purse of 3 gives 3. An empty one skips the payment but still
    // gets the draw for the prize.
    if (const int alms = std::min(5, RGGameProcess::Inst()->coin_value); alms > 0) Coins::Pay(hero, alms);
    if (rg_random.Range(0, 100) >= 10) return SayLine();
    Gift::Put(the_object, hero->Position());
    Talk::Say(object()->Parent(), "Character10_talk3", 2.5f, 2);
}

// Keeps the lowest of three rolls from 0 to 2, so rolls of 2, 1, 2 give level 1. Level 0 comes up
// 19 times in 27, level 1 7 times and level 2 once.
Template TalkCharNpc::DrawSeed() {
    int level = 2;
    for (int i = 0; i < 3; ++i) level = std::min(level, rg_random.Range(0, 3));
    return PickableDistribution::GetRandomSeed(rg_random, level);
}

Template TalkCharNpc::DrawMaterial() {
    // 0 to 24 is iron, 25 to 49 a gear, and 50 to 99 a battery, which is thus twice as likely as
    // either.
    const int percent = rg_random.Range(0, 100);
    return ResourcesUtil::Load(percent < 25 ? ItemData::IronName : percent < 50 ? ItemData::GearName : ItemData::BatteryName);
}

void TalkCharNpc::TossDrink(Vec2 to) {
    constexpr float seconds = 1.25f, height = 2.5f;
    const ObjectDistribution* drawn = ObjectDistributionUtil::GetRandomObject(drinkDistribute, &rg_random);
    if (!drawn) return;
    const Vec2 from = Position() + Vec2{0, .5f};
    // The drink starts upside down at 180 and makes half a turn, ending at 0 when it flies to the
    // right and at 360 otherwise, upright both ways.
    const float turn = Position().x < to.x ? -180.f : 180.f;
    const Ref<Object> drink = Gift::Put(drawn->gameObject, from);
    drink->SetAngle(180);
    // Off during the flight, so that it can't be touched in the air; OnComplete turns it on again.
    drink->Get<Collider>()->SetEnabled(false);
    drink->Find("img")->Get<SpriteRenderer>()->order = 10;
    const auto fly = [=](float t) {
        // The added arc is 0 at both ends and highest halfway: at t = .5 it is 4 * 2.5 * .25 =
        // 2.5, the height.
        drink->SetPosition(Lerp(from, to, t) + Vec2{0, 4 * height * t * (1 - t)});
        drink->SetAngle(180 + turn * t);
    };
    TweenValue(0, 1, seconds, fly).SetEase(Ease::linear).SetTarget(drink).OnComplete([drink, guest = Ref<TalkCharNpc>(this)] {
        drink->Get<Collider>()->SetEnabled(true);
        // The guest may be gone by the time the drink lands, so he is checked, while the collider
        // comes back either way.
        if (guest) guest->SayLine();
    });
}

using CharNpcType = TalkCharNpc::CharNpcType;
ENUM(CharNpcType) { VALUES(MERCENARY, WEAPON, ENERGY, POT, OBJECT, GATE, TICKEY, HP, WOLF, SEED, MATERIAL, DRINK, EQUIPMENT); }
// audio_clip comes from FreeTalk, which isn't named as the base here, so it is listed with this
// class's own fields.
CLASS(TalkCharNpc, RandomBehaviour) {
    FIELDS(char_npc_type, audio_clip, char_index, talk_name, talk_string1, talk_string2, the_object, drinkDistribute);
}
