/*
 * Makes wares, lets them be reached, and hands them over. Lay clones and announces a ware for both
 * Put and Display. LentReach is a component that stretches a ware's collider over its container
 * until the ware leaves its place, and PromisedWare is one that hands a paid ware to its buyer if
 * the level ends too early. The remaining helpers draw templates from tables and treat any object
 * as a ware, falling back to neutral answers if it is no item.
 */
#include "game/objects/trade/ware.h"

#include "game/characters/controller.h"
#include "game/data/tables/weapon_info.h"
#include "game/dungeon/map_manager.h"
#include "game/foundation/content/resources_util.h"
#include "game/objects/buff_book.h"
#include "game/objects/drinks.h"
#include "game/objects/focus.h"
#include "game/objects/given.h"
#include "game/objects/pots.h"
#include "game/run/game_util.h"
#include "game/run/level_ends.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon.h"

// Position and scale are reset before a weapon adjusts its anchor, and the name is set before
// anybody is told of the object. `how` tells the listeners of OnGiven whether it may be taken or
// is only shown.
static Ref<Object> Lay(const Template& kind, const Ref<Object>& place, Given how) {
    if (!kind || !place) return {};
    const Ref<Object> made = Clone(kind, place);
    made->name = kind->name;
    made->SetLocalPosition({});
    made->SetLocalScale(1);
    if (const Ref<RGWeapon> weapon = made->Get<RGWeapon>()) weapon->AdjustAnchor();
    Introduce(made);
    OnGiven()(made, how);
    return made;
}

Ref<Object> Ware::Put(const Template& kind, const Ref<Object>& place) { return Lay(kind, place, Given::to_take); }
Ref<Object> Ware::Display(const Template& kind, const Ref<Object>& place) {
    const Ref<Object> made = Lay(kind, place, Given::on_display);
    if (const Ref<Collider> reach = PartOf<Collider>(made)) reach->SetEnabled(false);
    return made;
}

// The area of the container out of which a ware has come. It stays where it is while the ware bobs, and ends when that is taken.
class LentReach : public Behaviour {
public:
    // Needs the box that WhenCreated has found, and the ware already under the parent it lies on,
    // as a later change of parent means that it was taken. While it rises its collider is off.
    void Lend(const Rect& container, float rises, int among) {
        place = object()->Parent(), area = container, begins = Time::Now() + rises, shares = among;
        if (rises > 0) box->SetEnabled(false);
    }
    void WhenCreated() override { box = Get<BoxCollider>(), own_size = box->size, own_offset = box->offset; }
    void EveryStep() override {
        // Another parent means that somebody has it. Its own collider size comes back before this
        // component goes, or it would carry the container's reach along.
        if (!(object()->Parent() == place)) {
            Fit(own_size, own_offset);
            Destroy(Ref<Component>(this));
        } else if (Time::Now() >= begins) {
            if (!std::exchange(begun, true)) Begin();
            // Worked out anew each step, because the area is fixed in the world but the collider
            // moves and scales with the ware. A mirrored ware has a negative scale, hence the abs:
            // an area 4 wide at scale -2 needs a size of 2.
            const Vec2 scale = object()->WorldScale();
            Fit({area.w / std::abs(scale.x), area.h / std::abs(scale.y)}, object()->ToLocal(area.Centre()));
        }
    }

private:
    void Begin() {
        const Rect own = box->Bounds();
        // The sibling index picks the slice: an area from x = 0, 6 wide, for three wares gives
        // index 1 the part from 2 to 4. A single ware gets it all, whatever its index.
        const float share = area.w / float(shares), left = area.x + share * float(shares > 1 ? place->SiblingIndex() : 0);
        const Vec2 low{std::min(own.x, left), std::min(own.y, area.y)};
        const Vec2 high{std::max(own.Max().x, left + share), std::max(own.Max().y, area.Max().y)};
        // The slice is joined with the ware's own bounds, so lending never makes its reach smaller
        // than it was.
        area = {low.x, low.y, high.x - low.x, high.y - low.y};
        box->SetEnabled(true);
    }
    void Fit(Vec2 size, Vec2 offset) { box->SetSize(size), box->SetOffset(offset); }

    Ref<BoxCollider> box;
    Ref<Object> place;  // where the ware lies until somebody takes it
    Rect area;          // in the world
    Vec2 own_size, own_offset;
    double begins = 0;
    int shares = 1;
    bool begun = false;
};
CLASS(LentReach, Behaviour) {}

void Ware::LendReach(const Ref<Object>& ware, const Ref<BoxCollider>& container, float rises, int among) {
    if (ware && container && ware->Get<BoxCollider>()) ware->Add<LentReach>()->Lend(container->Bounds(), rises, among);
}

Template Ware::DrawWeapon(int drop_level, RGRandom& random) {
    return ResourcesUtil::Load(WeaponDropInfo::GetWeaponWithDropLevel(drop_level, random));
}
Template Ware::Draw(const OrderedMap<std::string, int>& weights, RGRandom& random) {
    const std::string name = RandomUtil::GetRandomObject(weights, random);
    return name.empty() ? Template() : ResourcesUtil::Load(name);
}
int Ware::ChestLevel() {
    const Ref<MapManager> map = MapManager::Instance();
    return map ? map->chestLevel() : 0;
}

Ref<ItemInterface> Ware::AsItem(const Ref<Object>& ware) { return PartOf<ItemInterface>(ware); }
std::string Ware::NameOf(const Ref<Object>& ware) { return AsItem(ware) ? AsItem(ware)->GetItemName() : ""; }
int Ware::RarityOf(const Ref<Object>& ware) { return AsItem(ware) ? AsItem(ware)->GetItemLevel() : 0; }

void Ware::ShowInfo(const Ref<Object>& ware) {
    if (!ware) return;
    if (const Ref<RGController> own = Focus::OwnHero()) own->asked = true;  // one press buys, and he may only be passing by
    if (const Ref<RGWeapon> weapon = ware->Get<RGWeapon>()) weapon->ShowItemInfo();
    if (const Ref<ItemBuffBook> book = ware->Get<ItemBuffBook>()) book->ShowBuffInfo();
    if (const Ref<ItemDrink> drink = ware->Get<ItemDrink>()) drink->ShowDescription();
}

// An RGItem decides for itself, and so does a Pot. Any other item has no say and counts as
// accepted; what is no item is refused.
bool Ware::AcceptOrRefuse(const Ref<Object>& ware, const Ref<RGController>& buyer) {
    if (!AsItem(ware)) return false;
    if (const Ref<RGItem> item = ware->Get<RGItem>()) return item->AcceptOrRefuse(buyer);
    const Ref<Pot> pot = ware->Get<Pot>();
    return !pot || pot->AcceptOrRefuse(buyer);
}
void Ware::Give(const Ref<Object>& ware, const Ref<RGController>& buyer) {
    const Ref<ItemInterface> item = AsItem(ware);
    if (!item) return;
    if (GameUtil::IsSingleGameOrHeroRoomMultiGame()) return item->ItemTrigger(buyer);
    // Called for its effect, not its answer: an item may mark itself as used here, as PaidTalk
    // does with can_use.
    item->CanUse();
    item->SyncItemTrigger(buyer, "");
}

// Sits on a ware that is paid for but not yet to be had. It removes itself once the ware can be
// taken or has left its place; until then the level's end triggers HandOver.
class PromisedWare : public Behaviour {
public:
    void Promise(const Ref<RGController>& hero) {
        buyer = hero, place = object()->Parent();
        OnLevelEnds().Add(this, &PromisedWare::HandOver);
    }
    void EveryFrame() override {
        if (!InTheMaking()) Destroy(Ref<Component>(this));
    }

private:
    // A ware is finished when it is active and has an enabled collider. One without a collider
    // counts as still in the making.
    bool InTheMaking() const {
        const Ref<Collider> reach = Get<Collider>();
        return object()->Parent() == place && !(object()->Active() && reach && reach->Enabled());
    }
    // Only the buyer's device acts. A weapon is picked up if his front hand is empty or his back
    // has room, and is otherwise left; anything else must first be accepted by the ware itself.
    void HandOver() {
        if (!InTheMaking() || !RGController::IsLocalPlayer(buyer)) return;
        if (!Get<RGWeapon>()) {
            if (Ware::AcceptOrRefuse(object(), buyer)) Ware::Give(object(), buyer);
        } else if (!buyer->hand->front_weapon || !buyer->hand->IsBackFull())
            buyer->PickUpItem(object(), false);
    }

    Ref<RGController> buyer;
    Ref<Object> place;  // where it is made
};
CLASS(PromisedWare, Behaviour) {}

Ref<Object> Ware::Prepare(const Ref<Object>& made, const Ref<RGController>& buyer) {
    // Hidden first: an inactive ware counts as in the making, so the promise holds until its giver
    // shows it with its collider on.
    if (made) made->SetActive(false);
    if (buyer) Promise(made, buyer);
    return made;
}
void Ware::Promise(const Ref<Object>& ware, const Ref<RGController>& buyer) {
    if (ware) ware->Add<PromisedWare>()->Promise(buyer);
}
