/*
 * Turns tables of chances into things that lie on the ground. Names from the content become
 * templates on creation, their chances are scaled at the start, and DropItem then draws from them
 * with the caller's stream; it counts on both steps having run. The drawn kinds go to CreateItem,
 * where Place clones them and Scatter throws them apart. DropPickable stands at the other end: a
 * find that comes to the hero and is counted for the run when it arrives.
 */
#include "game/objects/dropper.h"

#include "game/account/real_name.h"
#include "game/bosses/boss_controller.h"
#include "game/bosses/boss_spoils.h"
#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/tables/item_info.h"
#include "game/data/tables/skin_fragment_infos.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/log_util.h"
#include "game/foundation/util/utility.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"
#include "game/objects/given.h"
#include "game/objects/item_pickable.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/run/music_manager.h"

Material RGDropper::material() {
    static const Material outline = Material::Named("outline");
    return outline;
}

void RGDropper::WhenCreated() {
    // A table that code has already filled wins over the names. A name that loads nothing is left
    // out, so it can't become an empty key.
    const auto resolve = [](const OrderedMap<std::string, float>& named, OrderedMap<Template, float>& into) {
        if (!into.empty()) return;
        for (const auto& [name, value] : named)
            if (const Template found = ResourcesUtil::Load(name)) into[found] = value;
    };
    resolve(_drops, drops);
    resolve(_goDrops, goDrops);
}

// The chances in goDrops stay as they are, since Scale touches the two tables of pickables alone.
// With an income factor of 1, defence mode turns .6 into .3 and DoublePosibility brings it back to
// .6; as both multiply, either may come first.
void RGDropper::WhenStarted() { Scale(RealNameUtil::IncomeFactor() * (BattleData::data().IsDefenceMode() ? .5f : 1)); }
void RGDropper::DoublePosibility() { Scale(2); }
void RGDropper::Scale(float by) {
    for (auto& [kind, value] : drops) value *= by;
    for (ObjectProbability& entry : dropsCondtion) entry.probability *= by;
}

void RGDropper::DropItem(RGRandom& stream) {
    if (RealNameUtil::IncomeFactor() == 0 || BattleData::data().IsSandbox()) return;
    std::vector<Ref<ItemPickable>> items;
    const auto add = [&](const Template& kind) {
        if (const Ref<ItemPickable> item = PartOf<ItemPickable>(kind)) items.push_back(item);
    };
    // The order of the three draws is part of the result: on the same stream another order gives
    // other finds. What the player already owns is sorted out afterwards, in CreateItem, and so
    // doesn't disturb the draws.
    for (const Template& kind : RandomUtil::GetRandomObjects(drops, stream)) add(kind);
    for (const ObjectProbability* entry : ObjectDistributionUtil::GetRandomObjects(dropsCondtion, stream)) add(entry->gameObject);
    CreateItem(std::move(items));
    CreateItem(RandomUtil::GetRandomObjects(goDrops, stream));
}

bool RGDropper::CheckSkinFragmentCanDrop(const Ref<Object>& fragment) { return SkinFragmentInfos::CheckMatEnough(fragment->name); }

void RGDropper::CreateItem(std::vector<Ref<ItemPickable>> items) {
    if (!items.empty()) LogUtil::Log("CreateItem" + std::to_string(items.size()));
    // These items still belong to the templates; nothing is cloned yet. The count is taken after
    // the sorting, so that those left are spread over the whole circle without gaps.
    std::erase_if(items, [this](const Ref<ItemPickable>& item) {
        const std::string& name = item->Name();
        if (item->itemType == emItemType::BluePrint) return ItemInfo::IsBlueprintGot(name);
        return item->itemType == emItemType::Material && name.starts_with("material_skin_fragment") &&
               CheckSkinFragmentCanDrop(item->object());
    });
    const int count = int(items.size());
    for (int i = 0; i < count; ++i) {
        const Ref<Object> made = Place(items[i]->object());
        StartRoutine(CreateCollider(made));
        ReplaceMaterial(made);
        // A single find gets no push and stays where it was placed. Two or more get 6, which
        // GetForce turns into a way of 1.2.
        Scatter(made, i, count, count == 1 ? 0 : float(std::min(count, 2) + 4));
    }
}
void RGDropper::CreateItem(const std::vector<Template>& objects) {
    const int count = int(objects.size());
    // Here the push grows with the number, 7 for three. A thing without an ItemPickable isn't
    // thrown at all.
    for (int i = 0; i < count; ++i) Scatter(Place(objects[i]), i, count, count == 1 ? 0 : float(count + 4));
}

static void SetReach(const Ref<Object>& find, float wide) {
    if (const Ref<BoxCollider> box = find->Get<BoxCollider>()) box->SetSize({wide, wide});
}
constexpr float easy_reach = 1.5f;

Ref<Object> RGDropper::Place(const Template& kind) {
    const Ref<Object> made = Clone(kind, object()->Parent());
    // The name is the key under which a find is counted later, so the clone has to bear exactly
    // that of its kind.
    made->name = kind->name;
    if (const Ref<ItemPickable> item = made->Get<ItemPickable>()) item->count = 1;  // a chest may have drawn the kind in this very frame
    made->SetPosition(Position() + dropOffset);
    SetReach(made, Get<RGEBossController>() ? 3 : easy_reach);  // a boss lies in front of much of it
    OnGiven()(made, Given::to_take);
    return made;
}

// All around, evenly. An odd one out stands a little apart, so that nothing lies in one line.
void RGDropper::Scatter(const Ref<Object>& made, int i, int count, float force) {
    const Ref<ItemPickable> item = made->Get<ItemPickable>();
    if (!item) return;
    // Two finds go to 0 and 180 degrees, three to -30, 90 and 210.
    const float angle = (float(i) - (count % 2 ? .25f : 0)) / float(count) * 360;
    const Vec2 way = Utility::AngleToVec2(angle);
    item->GetForce(way.x, way.y, force);
    item->StartWave();
    // A boss leaves so much that it would lie on one heap. Once it is thrown, each find slides to a place of its own.
    constexpr float in_flight = 1.2f;  // seconds
    const Ref<RGEBossController> boss = Get<RGEBossController>();
    const std::optional<Vec2> place = boss ? PlaceOfFind(boss) : std::nullopt;
    if (!place) return;
    SetReach(made, easy_reach);  // there no two of them can be touched from the place of one
    // The delay equals the time of the throw in GetForce; change one without the other and two
    // moves may pull at the same find. The way is measured now, before the throw has carried it
    // off: 6 units take .5 + .5 = 1 second.
    MoveTo(made, *place, .5f + Distance(made->Position(), *place) / 12).SetDelay(in_flight).SetEase(Ease::in_out_quad).OnComplete([item] {
        // Its name stands where a hero met it on its way.
        const Ref<RGController> hero = item ? Focus::OwnHero() : Ref<RGController>();
        if (hero && hero->CompareItem(item->object())) Focus::Take(hero, item->object(), item->GetItemName(), item->label_height);
    });
}

void RGDropper::ReplaceMaterial(const Ref<Object>& made) {
    if (made->Get<ItemSkillFragment>()) return;
    for (int i = 0; i < made->ChildCount(); ++i)
        if (const Ref<SpriteRenderer> picture = made->Child(i)->Get<SpriteRenderer>()) picture->material = material();
}

Routine RGDropper::CreateCollider(Ref<Object> made) {
    co_await NextFrame{};
    // It may have been destroyed during that frame.
    if (!made) co_return;
    const Ref<Object> foot = Object::Make("col", made);
    foot->layer = layer_drop;
    foot->Add<CircleCollider>()->SetRadius(.2f);
}

void RGDropperCondition::DropItem(RGRandom& stream) {
    // A missing condition counts as a failed one: nothing drops, and the stream isn't touched.
    if (condition && condition->IsValid()) RGDropper::DropItem(stream);
}

void DropPickable::WhenStarted() {
    rigibody2d = Get<Body>();
    range = BattleData::data().HasBuff(emBuff::ExpertForce) ? 5 : 2;
}

// Outside a fight this gives 5, or 8 with ExpertForce.
float DropPickable::Reach() { return RGGameSceneManager::FightIsOn() ? range : range + 3; }

void DropPickable::GetItem() {
    const Ref<ItemPickable> item = Get<ItemPickable>();
    const Ref<RGController> hero = target->Get<RGController>();
    // For another player's hero it is neither counted nor destroyed here.
    if (!item || !RGController::IsLocalPlayer(hero)) return;
    const auto picture = [&](int i) {
        const Ref<Object> child = object()->Child(i);
        const Ref<SpriteRenderer> shown = PartOf<SpriteRenderer>(child);
        return shown ? shown->sprite : Sprite();
    };
    const bool flagged = item->itemType == emItemType::Seed || item->itemType == emItemType::BluePrint;
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance())
        canvas->ShowTextItem(hero->Position(), picture(0), flagged ? picture(1) : Sprite(), item->GetItemName(), 1, 1);
    RGGameProcess::Inst()->PickUp({item->itemType, Name(), item->count});
    Destroy(object());
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Energy);
}

CLASS(RGDropper, Behaviour) {
    FIELDS(dropOffset, dropsCondtion);
    FIELD(_drops, "drops");
    FIELD(_goDrops, "goDrops");
}
CLASS(RGDropperCondition, RGDropper) { FIELDS(condition); }
CLASS(DropPickable, RGCoin) {}
