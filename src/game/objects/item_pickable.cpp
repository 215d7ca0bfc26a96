/*
 * Handles a find from its throw to the message that it was gained. GetForce slides it away from
 * where it fell and StartWave keeps its pictures bobbing. A press goes from ItemTrigger straight
 * to OnItemTriggerSuccess, which counts, shows and destroys it without asking the host. The
 * object's name serves as the key for translations, counts and blueprint states, so renaming the
 * object changes what the player gains.
 */
#include "game/objects/item_pickable.h"

#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/util/sight.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/income.h"
#include "game/objects/dropper.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"

std::string ItemPickable::GetItemName() { return NameOfOne() + (count > 1 ? " × " + std::to_string(count) : ""); }

std::string ItemPickable::NameOfOne() { return item_name.empty() ? ScriptLocalization::Get(Name()) : RGItem::GetItemName(); }
std::string ItemSeed::NameOfOne() {
    // The plant's term is what stands before _seed; a name without that mark is used whole.
    const std::string plant = ScriptLocalization::Get(Name().substr(0, Name().find("_seed")));
    return Format("{0} [{1}]", {ScriptLocalization::Get("items/seed"), GetStringWithColor(plant, item_level)});
}
std::string ItemBluePrint::NameOfOne() {
    const std::string target = GetStringWithColor(NameUtil::GetBlueprintTarget(Name()), item_level);
    return Format("{0} [{1}]", {ScriptLocalization::Get("items/blueprint"), target});
}

bool ItemPickable::inGameScene() { return Scene::Name() == RGGameConst::SCENE_GAME; }

Ref<SpriteRenderer> ItemPickable::Picture(int child) const {
    const Ref<Object> part = object()->Child(child);
    return PartOf<SpriteRenderer>(part);
}

void ItemPickable::WhenCreated() {
    if (!BattleData::data().IsSandbox()) return;
    // Switched off first, so that it is out of play even before the destruction takes effect.
    object()->SetActive(false);
    Destroy(object());
}
void ItemPickable::WhenStarted() {
    RGItem::WhenStarted();
    // Set after the start, so it replaces whatever height the content gave.
    label_height = 1.25f;
}

// What flies to the hero by itself wants no press, and must not take one that is meant for something else.
void ItemPickable::TriggerEnter(Ref<Collider> other) {
    if (!Get<DropPickable>()) RGItem::TriggerEnter(other);
}

bool ItemPickable::Triggerable(Ref<RGController> controller) { return IncomeAllowed() && RGItem::Triggerable(controller); }

void ItemPickable::ItemTrigger(Ref<RGController> controller) {
    // Skips AcceptOrRefuse, so the check applies to other players' heroes as well as to the local
    // one.
    if (!Triggerable(controller)) return OnItemTriggerFail(controller);
    controller->SetItemtf({});
    Focus::HideName();
    OnItemTriggerSuccess(controller);
}
void ItemPickable::OnItemTriggerFail(Ref<RGController> controller) {
    RGItem::OnItemTriggerFail(controller);
    // Triggerable may also refuse for a reason of a derived kind; this message is just for income
    // that isn't allowed.
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance(); canvas && !IncomeAllowed())
        canvas->ShowTempMessage("anti/fail_to_get", 6, true);
}
void ItemPickable::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    if (!RGController::IsLocalPlayer(controller)) return;
    // What is already marked as counted is still shown and removed, but not entered twice. The
    // display comes before the destruction because it reads the pictures from the children.
    if (!counted) RGGameProcess::Inst()->PickUp({itemType, Name(), count});
    ShowGetUI(controller);
    Destroy(object());
}

void ItemPickable::ShowGetUI(Ref<RGController> hero) { ShowGain(hero, itemType == emItemType::BluePrint); }

void ItemPickable::ShowGain(const Ref<RGController>& hero, bool as_blueprint) {
    const Ref<SpriteRenderer> picture = Picture(0), small = Picture(1);
    const Sprite icon = picture ? picture->sprite : Sprite();
    const std::string name = GetItemName();
    const bool seed = itemType == emItemType::Seed;
    // A ticket's second picture may be present but switched off; then the ticket is shown without
    // a flag.
    const bool ticket = itemType == emItemType::TokenTicket && small && small->Enabled();
    const Sprite flag = small && (seed || as_blueprint || ticket) ? small->sprite : Sprite();
    const float angle = seed && small ? small->object()->Angle() : 0;
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) {
        if (inGameScene())
            canvas->ShowPickable(hero->object(), itemType, Name(), count, icon, flag, angle, 2.25f, 1.5f);
        else if (seed)
            canvas->ShowUIWinowObjectWithFlag(icon, flag, angle, name);
        else if (as_blueprint || ticket)
            canvas->ShowUIWinowObjectBlueprint(icon, flag, name);
        else
            canvas->ShowUIWinowObject(icon, name);
    }
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Coin);
}

void ItemPickable::GetForce(float direction_x, float direction_y, float forceValue) {
    const Vec2 direction = Vec2{direction_x, direction_y}.Normalized();
    float travel = forceValue * .2f;
    // The ray looks .5 further than the way, to keep that distance from a wall. With a force of 6
    // the way is 1.2; a wall at 1 cuts it to .5, and one nearer than .5 leaves the find where it
    // is.
    if (const Hit wall = Physics::Ray(Position(), direction, travel + .5f, PhysicsUtil::WallEdgeMask))
        travel = std::max(0.f, Distance(Position(), wall.point) - .5f);
    MoveTo(object(), Position() + direction * travel, 1.2f).SetEase(Ease::out_quad);
}

void ItemPickable::StartWave() { StartRoutine(Wave()); }
Routine ItemPickable::Wave() {
    constexpr float speed = .33f, limit = .26f;
    float offset = 0;
    for (bool up = true;;) {
        for (int i = 0; i < object()->ChildCount(); ++i) {
            const float by = speed * Time::Delta() * (up ? 1 : -1);
            // The offset adds up the steps of all children, so they share the limit: a single
            // child swings about .26 either way, two about .13 each. The loop has no end of its
            // own.
            offset += by;
            const Ref<Object> child = object()->Child(i);
            child->SetLocalPosition(child->LocalPosition() + Vec2{0, by});
        }
        if (up && offset > limit)
            up = false;
        else if (offset < -limit)
            up = true;
        co_await NextFrame{};
    }
}

void ItemBluePrint::SetBlueprintRandomWeapon(int level) {
    const WeaponInfo& table = WeaponInfo::info();
    std::vector<std::string> candidates;
    if (const auto found = table.level2Weapon.find(level); found != table.level2Weapon.end())
        for (const int index : found->second) {
            const std::string& name = table.weapons[index].name;
            if (ItemData::data().GetBluePrintStatus("blueprint_" + name) == emBluePrintStatus::None) candidates.push_back(name);
        }
    // With an unknown level, or when the player has some state for each blueprint of it, the item
    // stays as it is and nothing is drawn from rg_random.
    if (candidates.empty()) return;
    const std::string name = candidates[rg_random.Range(0, int(candidates.size()))];
    const Template weapon = ResourcesUtil::Load(name);
    const Ref<Object> look = weapon ? weapon->Child(0) : Ref<Object>();
    const Ref<SpriteRenderer> picture = PartOf<SpriteRenderer>(look);
    SetBlueprintIcon(picture ? picture->sprite : Sprite(), name);
}

void ItemBluePrint::SetBlueprintIcon(Sprite sprite, std::string targetName) {
    // The new name is set even if the pictures are missing, because it decides which blueprint is
    // gained.
    object()->name = "blueprint_" + targetName;
    _targetName = targetName;
    const Ref<SpriteRenderer> paper = Picture(0), flag = Picture(1);
    if (!sprite || !paper || !flag) return;
    flag->sprite = sprite;
    const Vec2 size = sprite.Size(), room = paper->sprite.Size() * .7f;
    // Fits the picture into 70 percent of the paper without ever enlarging it. With a room of 7 by
    // 7, a picture of 14 by 7 gets min(.5, 1, 1) = .5.
    const float scale = std::min({room.x / size.x, room.y / size.y, 1.f});
    flag->object()->SetLocalScale(scale);
    // Makes up for a pivot away from the middle. A size of {2, 1} with the pivot at {16, 0} gives
    // {0, -.5}, and at {16, 8} gives {0, 0}, each times the scale.
    flag->object()->SetLocalPosition((sprite->pivot / 16 - size / 2) * scale);
}

const std::string& ItemBluePrint::targetName() {
    // Worked out once and kept; a later change of the object's name reaches it just through
    // SetBlueprintIcon.
    if (_targetName.empty()) _targetName = WithoutPrefix(Name(), "blueprint_");
    return _targetName;
}

OrderedMap<Template, int> ItemBluePrint::researchMaterial() const {
    OrderedMap<Template, int> cost;
    // Built anew on each call. A material that doesn't load is missing from the cost.
    for (const auto& [name, needed] : _researchMaterial)
        if (const Template material = ResourcesUtil::Load(name)) cost[material] = needed;
    return cost;
}

bool ItemFragment::Droppable() {
    const ItemData& own = ItemData::data();
    return own.GetMaterialCount(Name()) >= maxCount && blueprint &&
           own.GetBluePrintStatus(blueprint->name) != emBluePrintStatus::Researched;
}

static std::string Filled(std::string text, const std::string& mark, const std::string& with) {
    // Replaces the first mark alone; a translation without it comes back unchanged.
    if (const auto at = text.find(mark); at != text.npos) text.replace(at, mark.size(), with);
    return text;
}
std::string ItemSkinFragment::NameOfOne() {
    if (!is_boss_fragment) return ItemFragment::NameOfOne();
    return Filled(ScriptLocalization::Get("material_skin_fragment"), "{}", ScriptLocalization::Get(bossName));
}
std::string ItemSkillFragment::NameOfOne() {
    const std::string skill = GetStringWithColor(NameUtil::GetSkillName(hero, skillIndex), 5);
    return Filled(ScriptLocalization::Get("material_skill_fragment"), "{0}", skill);
}
// Passed on as a blueprint unless it is a seed, so that its second picture appears as the flag.
void ItemSkillFragment::ShowGetUI(Ref<RGController> hero) { ShowGain(hero, itemType != emItemType::Seed); }

CLASS(ItemPickable, RGItem) { FIELDS(itemType, count, item_level); }
CLASS(ItemSeed, ItemPickable) {}
CLASS(ItemBluePrint, ItemPickable) {
    FIELD(_targetName, "targetName");
    // Kept by name and turned into templates when researchMaterial() is asked.
    FIELD(_researchMaterial, "researchMaterial");
    FIELDS(noBlueprint, isHidden, bluePrintLevel, weaponDropLevel);
}
CLASS(ItemFragment, ItemPickable) { FIELDS(maxCount, blueprint); }
CLASS(ItemSkinFragment, ItemFragment) { FIELDS(bossName, is_boss_fragment); }
CLASS(ItemSkillFragment, ItemFragment) { FIELDS(hero, skillIndex); }
CLASS(RandomPickable, ItemPickable) { FIELDS(itemDistribution); }
