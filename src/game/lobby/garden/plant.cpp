/*
 * Runs a plant's growth, care and harvest. Its progress lives in a PlantInfo record shared with
 * the save, and SetState() keeps the picture and the record in step. A ripe plant is harvested; an
 * unripe one looks for a known tool in the hero's hand, shows a hint at the first press and does
 * the work at the next. Water and fertiliser are marked both in the record and on the pot, whose
 * sprites outlast the plant.
 */
#include "game/lobby/garden/plant.h"

#include "game/characters/controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/lobby/garden/fertilizer_sack.h"
#include "game/lobby/garden/plant_pot.h"
#include "game/objects/item_pickable.h"
#include "game/run/music_manager.h"
#include "game/sdk/analytics.h"
#include "game/weapons/hand.h"

static void Play(const char* sound) { RGMusicManager::Inst()->PlayEffect(Sound::Named(sound)); }

// "rose_seed" gives "rose". A name without "_seed" comes back whole, since rfind() then returns
// npos.
std::string ItemPlant::NameOfSeed(const std::string& seed) { return seed.substr(0, seed.rfind("_seed")); }

int ItemPlant::GetItemLevel() {
    const Ref<ItemPickable> seed = ResourcesUtil::Load<ItemPickable>(Name() + "_seed");
    return seed ? seed->item_level : 0;
}
std::string ItemPlant::GetItemName() { return item_name.empty() ? ScriptLocalization::Get(Name()) : RGItem::GetItemName(); }

void ItemPlant::SetInfo(std::shared_ptr<PlantInfo> value) {
    _info = std::move(value);
    if (_info) FlushSprite();
}
void ItemPlant::SetPot(Ref<ItemPlantPot> value) {
    pot = value;
    object()->SetParent(pot->plantContainer, false);
}
void ItemPlant::SetState(int value) {
    // With four pictures the last stage is 3, so 7 becomes 3 and -1 becomes 0. Without a record
    // only the picture changes.
    const int shown = Clamp(value, 0, maxState());
    const Ref<Object> stages = trState();
    for (int i = 0; i < stages->ChildCount(); ++i) stages->Child(i)->SetActive(i == shown);
    if (_info) _info->state = shown;
}

void ItemPlant::Water() {
    _info->watered = true;
    pot->waterSprite->SetActive(true);
    ItemData::Save();
}
void ItemPlant::Fertilize() {
    _info->fertilized = true;
    pot->fertilizedSprite->SetActive(true);
    ItemData::Save();
}
void ItemPlant::Shovel() { pot->SetInfo(nullptr); }

void ItemPlant::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    Play("harvest");
    // SetState() changes only the record in memory, so this branch has to save by itself. The
    // other one empties the pot, and SetInfo() saves there.
    if (permanent)
        SetState(restartState), ItemData::Save();
    else
        pot->SetInfo(nullptr);
    FirebaseUtil::LogEvent("TriggerPlant", "Name", Name());
    TAUtil::Properties progress = TAUtil::GetDicGameProcess();
    progress["plant_name"] = ScriptLocalization::GetCN(Name());
    TAUtil::Track("use_plant", progress);
}

// --- Tools ---

void ItemPlant::OnItemTriggerFail(Ref<RGController> controller) {
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button);
    // Without a record there is nothing to care for, and a ripe plant that refuses is explained by
    // its own class.
    if (state() < 0 || Ripe()) return;

    struct Tool {
        const char *weapon, *hint;
        void (ItemPlant::*work)(const Ref<RGController>&);
    };
    static constexpr Tool tools[] = {{"weapon_shower", "objects/plantpot_watering", &ItemPlant::Pour},
                                     {ObjectFertilizer::weapon_name, "objects/plantpot_fertilizing", &ItemPlant::Feed},
                                     {"weapon_shovel", "objects/plantpot_shoveling", &ItemPlant::Dig}};
    const Ref<RGWeapon> held = controller->hand->front_weapon;
    // An empty hand matches no tool.
    const Tool* tool = std::find_if(std::begin(tools), std::end(tools), [&](const Tool& t) { return held && held->Name() == t.weapon; });
    if (tool == std::end(tools)) ShowTalk(controller->object(), ScriptLocalization::Get("object/plant_grows"));
    // A plant that is already fertilised stops here, before Feed() could use up another helping.
    if (tool == std::end(tools) || (tool->work == &ItemPlant::Feed && _info->fertilized)) return controller->SetItemtf({});

    // The first press only shows the hint and raises triggerState to 1; the next one gets past
    // this block. The pot sets it back to 0 when a hero steps up, so the hint comes first again.
    if (triggerState == 0) {
        controller->SetItemtf(pot->object());
        controller->asked = true;
        ShowTap(tool->hint, true);
        ++triggerState;
        return;
    }
    (this->*tool->work)(controller);
    // Calls RGItem directly: this class's own version would harvest the plant.
    RGItem::OnItemTriggerSuccess(controller);
}

void ItemPlant::Pour(const Ref<RGController>& hero) {
    hero->Dizzy(1);
    hero->hand->front_weapon->Trigger("atk_t");
    const Vec2 way = Position() - hero->Position();
    // The sign of x is dropped, so a plant at (-2, 1) from the hero gives the same angle as one at
    // (2, 1).
    hero->hand->object()->SetLocalAngle(Vec2{std::abs(way.x), way.y}.Angle());
    Water();
    Play("water");
}

void ItemPlant::Feed(const Ref<RGController>& hero) {
    hero->hand->front_weapon->Trigger("atk_t");
    if (const Ref<RGWeapon> sack = hero->hand->DropWeapon()) {
        // Only a helping from the garden's sack, known by its item_value, is paid for now. Other
        // fertiliser costs nothing from the stock.
        if (sack->item_value == ObjectFertilizer::handed_out) ItemData::data().ConsumeMaterial(ItemData::FertilizeName, 1);
        Destroy(sack->object());
    }
    Fertilize();
    Play("grow");
}

void ItemPlant::Dig(const Ref<RGController>& hero) {
    hero->hand->front_weapon->Trigger("atk_t");
    Shovel();
    Play("sow");
}

CLASS(ItemPlant, RGItem) { FIELDS(icon, permanent, restartState); }
