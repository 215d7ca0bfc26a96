/*
 * Hands over what a ripe plant yields: a talent, a thing on the ground, goods for the save, a pet
 * or a weapon. Several classes narrow Triggerable() with conditions of their own, and explain a
 * refusal in OnItemTriggerFail(). On success the base class clears or resets the plant, before the
 * yield is given or, for a pet, after it. Gains for the next run are noted in BattleData, followed
 * by PaidAhead::Note(), while materials go into ItemData and are saved at once.
 */
#include "game/lobby/garden/harvests.h"

#include <algorithm>
#include <cstring>

#include "game/characters/controller.h"
#include "game/companions/joining.h"
#include "game/companions/pet_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/tables/pickable_distribution.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/forge.h"
#include "game/lobby/income.h"
#include "game/lobby/paid_ahead.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/objects/item_pickable.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"
#include "game/weapons/weapon.h"

using emEffect = RGMusicManager::emEffect;

// --- Talents ---

// Friends go down with their host's talents: a guest's harvest would be lost.
static bool HostChooses() { return NetControllerManager::Inst()->isClient(); }

// Gives None when nothing is left to learn, which the harvest then turns into one more talent to
// choose.
emBuff PlantBuff::GetValidBuffIndex() {
    const std::vector<emBuff> open = BattleData::data().TalentsToLearn();
    return open.empty() ? emBuff::None : RandomUtil::GetRandomObject(open, rg_random);
}

bool PlantBuff::Triggerable(Ref<RGController> controller) {
    // Only a fixed talent is checked here. A random one is drawn at the harvest from what can be
    // learnt, and None needs no check as it just raises buffCount. A fixed talent that can't be
    // learnt leaves the plant standing.
    return ItemPlant::Triggerable(controller) && !HostChooses() &&
           (IsRandomBuff || buff == emBuff::None || BattleData::data().CanLearn(buff));
}

void PlantBuff::OnItemTriggerSuccess(Ref<RGController> controller) {
    ItemPlant::OnItemTriggerSuccess(controller);
    // Must come before the test for None: with no talent open, the draw gives None and buffCount
    // goes up by one instead.
    if (IsRandomBuff) buff = GetValidBuffIndex();
    if (buff != emBuff::None)
        BattleData::data().LearnBuffAddition(buff, true);
    else
        ++BattleData::data().buffCount;
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    PaidAhead::Note();
    RGGameProcess::Inst()->SaveBuffChoice();
    UICanvas::Inst()->ShowBuff(controller->object(), int(buff), 2.25f, 1.5f);
    UICanvas::Inst()->UpdatePauseInfo();
}

void PlantBuff::OnItemTriggerFail(Ref<RGController> controller) {
    ItemPlant::OnItemTriggerFail(controller);
    // The base class deals with unripe plants and their tools; only a ripe plant that was refused
    // needs a reason here.
    if (!Ripe()) return;
    const char* reason = HostChooses() ? "multi/host_chooses" : BattleData::data().HasBuff(buff) ? "I_buff_repeat" : "item/no_use";
    ShowTalk(controller->object(), ScriptLocalization::Get(reason));
    HideTap(controller);
}

// --- Things ---

// What has grown lies there until somebody drinks or reads it, also when the game is closed meanwhile: a mark of the run to come names it,
// and the seed of its talent.
class LyingHarvest : public Behaviour {
public:
    Ref<Object> thing;
    // The key in BattleData::marks, kept so that the same entry can be reset once the thing is
    // used.
    std::string mark;

    static constexpr const char* prefix = "harvest/";

    static void Lay(const std::string& mark, Vec2 place) {
        // A mark reads prefix, template name, slash, seed. In "harvest/tea/42" the name starts at
        // 8 and the seed at 12, so the name has 12 - 1 - 8 = 3 letters, "tea", and the seed is 42.
        // The last slash is the one that counts.
        const std::size_t seed_at = mark.rfind('/') + 1, name_at = std::strlen(prefix);
        const Template kind = ResourcesUtil::Load(mark.substr(name_at, seed_at - 1 - name_at));
        // Without its template nothing is laid, and the mark stays as it is.
        if (!kind) return;
        const Ref<LyingHarvest> harvest = Object::Make("harvest")->Add<LyingHarvest>();
        harvest->mark = mark;
        harvest->thing = Clone(kind, place);
        harvest->thing->name = kind->name;
        harvest->thing->Get<RandomBehaviour>()->SetRGRandomSeed(std::stoi(mark.substr(seed_at)));
    }
    void AfterFrames() override {
        // The thing counts as used when it is gone or its collider is off, even if the object
        // itself still exists. Until then this check repeats and the mark stays.
        if (thing && !thing->Destroyed() && thing->Get<Collider>()->Enabled()) return;
        BattleData::data().ResetMark(mark);
        PaidAhead::Keep();  // with what it has taught him
        Destroy(object());
    }
};

bool PlantGrowItem::Triggerable(Ref<RGController> controller) { return ItemPlant::Triggerable(controller) && !HostChooses(); }

void PlantGrowItem::OnItemTriggerFail(Ref<RGController> controller) {
    ItemPlant::OnItemTriggerFail(controller);
    if (!Ripe()) return;
    ShowTalk(controller->object(), ScriptLocalization::Get("multi/host_chooses"));
    HideTap(controller);
}

void PlantGrowItem::OnItemTriggerSuccess(Ref<RGController> controller) {
    ItemPlant::OnItemTriggerSuccess(controller);
    // The random seed is drawn once and stored in the mark. When LayOut() lays the thing again, it
    // gets the same seed, so coming back can't change what it holds. The upper bound still fits
    // the int that std::stoi() reads.
    const std::string mark = LyingHarvest::prefix + targetItem->name + '/' + std::to_string(Random::Range(1, 1'000'000'000));
    BattleData::data().AddMark(mark);
    PaidAhead::Note();
    LyingHarvest::Lay(mark, controller->Position());
    RGMusicManager::Inst()->PlayEffect(emEffect::PickWeapon);
}

// Goes through the marks of harvested things and skips those at 0, which are spent. If nothing is
// paid ahead any more, the rest are set to 0. Otherwise they are laid in a row, each 1.5 further
// right: three of them from x = 4 lie at 4, 5.5 and 7.
void PlantGrowItem::LayOut(Vec2 place) {
    for (auto& [mark, lies] : BattleData::data().marks) {
        if (lies == 0 || !mark.starts_with(LyingHarvest::prefix)) continue;
        if (!PaidAhead::Any())
            lies = 0;  // a run has begun without it
        else
            LyingHarvest::Lay(mark, place), place.x += 1.5f;
    }
}

void PlantMaterial::WhenCreated() {
    // The choice comes first, because item has to belong to the material that was drawn.
    if (randomMaterial) material = RandomUtil::GetRandomObject(RandomMaterials);
    item = material->Get<ItemPickable>();
}

bool PlantMaterial::Triggerable(Ref<RGController> controller) { return IncomeAllowed() && ItemPlant::Triggerable(controller); }

void PlantMaterial::OnItemTriggerSuccess(Ref<RGController> controller) {
    ItemPlant::OnItemTriggerSuccess(controller);
    // For another player's hero the plant is still harvested on this machine, but nothing goes
    // into this save.
    if (!controller->IsLocalPlayer()) return;
    // What comes back may differ from what the plant offered. Material, item and count are all
    // replaced by it, so that ShowGetUI() shows exactly what was saved.
    const PickableInfo gain = PickableDistribution::NothingTwice({item->itemType, material->name, count});
    material = ResourcesUtil::Load(gain.name);
    item = material->Get<ItemPickable>();
    count = gain.count;
    ItemData::data().AddPickable(gain);
    ItemData::Save();
    ShowGetUI();
}

void PlantMaterial::OnItemTriggerFail(Ref<RGController> controller) {
    ItemPlant::OnItemTriggerFail(controller);
    if (!IncomeAllowed()) UICanvas::Inst()->ShowTempMessage("anti/fail_to_get", 6, true);
}

void PlantMaterial::ShowGetUI() {
    const auto picture = [&](int child) { return material->Child(child)->Get<SpriteRenderer>()->sprite; };
    const std::string caption = item->NameOfOne() + " × " + std::to_string(count);
    const Ref<UICanvas> canvas = UICanvas::Inst();
    // Blueprints and seeds are drawn from two pictures, the others from child 0 alone.
    if (item->itemType == emItemType::BluePrint)
        canvas->ShowUIWinowObjectBlueprint(picture(0), picture(1), caption);
    else if (item->itemType == emItemType::Seed)
        canvas->ShowUIWinowObjectWithFlag(picture(0), picture(1), object()->Child(1)->LocalAngle(), caption);
    else
        canvas->ShowUIWinowObject(picture(0), caption);
    RGMusicManager::Inst()->PlayEffect(emEffect::Coin);
}

// --- Pets ---

void PlantPet::WhenCreated() {
    // The pet is a child of the last stage, which is hidden until the plant is ripe, so the search
    // has to include inactive objects. Its body stays kinematic until the harvest.
    pet = trState()->Child(maxState())->GetInChildren<RGPetController>(true);
    pet->Get<Body>()->SetKind(Body::kinematic_body);
    petName = pet->Name();
}

bool PlantPet::Triggerable(Ref<RGController> controller) {
    // A pet that already comes along on the next run can't be harvested a second time.
    return ItemPlant::Triggerable(controller) && Joining::Allowed() && std::ranges::count(BattleData::data().petAdditions, petName) == 0;
}

void PlantPet::OnItemTriggerSuccess(Ref<RGController> controller) {
    pet->SetMaster(controller->object());
    // The pet must leave the plant before the base class runs below. That call destroys a plant
    // that isn't permanent, with its children, and the pet would go with it.
    pet->object()->SetParent({});
    pet->awake = true;
    pet->Get<Body>()->SetKind(Body::dynamic_body);
    pet->Scout();
    BattleData::data().AddPetAddition(petName);
    PaidAhead::Note();
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    ItemPlant::OnItemTriggerSuccess(controller);
}

void PlantPet::OnItemTriggerFail(Ref<RGController> controller) {
    ItemPlant::OnItemTriggerFail(controller);
    if (Ripe() && !Joining::Refused(controller->object())) ShowTalk(controller->object(), ScriptLocalization::Get("item/no_use"));
    RGMusicManager::Inst()->PlayEffect(emEffect::Button);
}

// --- Weapons ---

std::string PlantWeapon::GetItemName() { return ScriptLocalization::Get("weapon/" + weapon->name); }

void PlantWeapon::SetInfo(std::shared_ptr<PlantInfo> value) {
    _info = std::move(value);
    // Care adds one stage, and water and fertiliser together still add only one: a plant at stage
    // 1 with both is shown at 2. A permanent plant gets no such step. SetState() stops at the last
    // stage and writes the result into the record.
    if (_info) SetState(_info->state + (!permanent && (_info->watered || _info->fertilized)));
}

void PlantWeapon::OnItemTriggerSuccess(Ref<RGController> controller) {
    ItemPlant::OnItemTriggerSuccess(controller);
    const Ref<Object> picked = Clone(weapon, controller->Position());
    picked->name = weapon->name;
    picked->Get<RGWeapon>()->ItemTrigger(controller);
    ItemForge::GiveToPlayer(picked);
    RGMusicManager::Inst()->PlayEffect(emEffect::PickWeapon);
}

CLASS(PlantBuff, ItemPlant) { FIELDS(buff, IsRandomBuff, audio_clip); }
CLASS(PlantFurniture, ItemPlant) {}
CLASS(LyingHarvest, Behaviour) {}
CLASS(PlantGrowItem, ItemPlant) { FIELDS(targetItem, randomItem); }
CLASS(PlantMaterial, ItemPlant) { FIELDS(material, count, randomMaterial, RandomMaterials); }
CLASS(PlantPet, ItemPlant) { FIELDS(petSprite, audio_clip); }
CLASS(PlantWeapon, ItemPlant) { FIELDS(weapon, angle); }
