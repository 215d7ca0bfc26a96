/*
 * Turns ticket names into things and back. A name holds kind, target and level; ReadTicket takes
 * it apart for both forms of ticket, and DrawTicket then paints them. The slip in the hand carries
 * the name behind a prefix, and the saved count of a ticket less its slips tells how many can
 * still be taken out. The pick-up form also draws the reward, from a random stream that the caller
 * supplies.
 */
#include "game/lobby/machines/tickets.h"

#include <algorithm>

#include "game/characters/controller.h"
#include "game/data/saves/item_data.h"
#include "game/data/tables/pickable_distribution.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/objects/focus.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon_item_store.h"

// Stands before the ticket's name in the name of a slip. GetTicketKey cuts off exactly this
// length, and the token machine knows a slip by it.
static constexpr std::string_view carried_prefix = "weapon_";

// Empty and "none" both mean no target: names spell it out, while ReadTicket stores it as empty.
static bool HasTarget(const std::string& target) { return !target.empty() && target != ItemTokenTicket::NoneTargetString; }

// A name of any other form than token_KIND_TARGET_LEVEL changes nothing.
static void ReadTicket(const std::string& name, emTokenTicket& kind, std::string& target, int& level) {
    // "token_weapon_none_3" gives four parts, and from them the kind Weapon, an empty target and
    // level 3.
    const std::vector<std::string> parts = Split(name, '_');
    if (parts.size() != 4) return;
    // Cleared first, so that an unknown kind reads as None and not as whatever the ticket was
    // before. Case is ignored because GetTokenName writes kinds in lower case.
    kind = emTokenTicket::None;
    for (const auto& [known, value] : EnumOf<emTokenTicket>().values)
        if (SameIgnoringCase(known, parts[1])) kind = emTokenTicket(value);
    target = HasTarget(parts[2]) ? parts[2] : "";
    // A level that isn't a whole number counts as 0.
    level = WholeNumber(parts[3]).value_or(0);
}

// The target's picture sits in the middle of the ticket, at most half a unit wide.
static void DrawTicket(SpriteRenderer& paper, SpriteRenderer& icon, emTokenTicket kind, const std::string& target) {
    paper.sprite = ItemTokenTicket::GetTicketSprite(kind, target);
    const Template thing = HasTarget(target) ? ResourcesUtil::Load(target) : Template();
    const Ref<Object> look = thing ? thing->Find("w") : Ref<Object>();
    const Ref<SpriteRenderer> picture = PartOf<SpriteRenderer>(look);
    // A ticket without a target, or whose target has no picture under "w", hides the icon. It may
    // still hold an earlier sprite, which then stays unseen.
    icon.SetEnabled(bool(picture));
    if (picture) icon.sprite = picture->sprite;
    if (!icon.sprite) return;
    const Vec2 size = icon.sprite.Size();
    // The longer side decides: a picture 2 units wide gets .25 and ends half a unit wide, while
    // one of 1 unit would get .5 and is held at .333.
    const float scale = std::min(.5f / std::max(size.x, size.y), .333f);
    icon.object()->SetLocalScale(scale);
    // Moves the icon so that its middle, not its pivot, lies on the ticket's origin. With the
    // pivot in the lower left corner, 2 by 1 units at scale .25 shift by (-.25, -.125).
    icon.object()->SetLocalPosition((icon.sprite->pivot / pixels_per_unit - size / 2) * scale);
}

Ref<GunTokenTicket> GunTokenTicket::Prototype() { return ResourcesUtil::Load<GunTokenTicket>("weapon_token"); }

int GunTokenTicket::CountLeft(const std::string& ticket) {
    const auto& own = ItemData::data().tokenTickets;
    const auto held = own.find(ticket);
    int left = held == own.end() ? 0 : held->second;
    // A slip taken out stays in the saved count until its reward is made, so slips that exist are
    // subtracted: three saved and one in the hand leave two. Those already destroyed no longer
    // count.
    for (const Ref<GunTokenTicket>& out : FindAllOfType<GunTokenTicket>(true))
        left -= !out->object()->Destroyed() && out->GetTicketKey() == ticket;
    return left;
}
bool GunTokenTicket::AnyLeft() {
    // Tests for more than zero because a slip whose ticket isn't among the saved ones takes the
    // count below it.
    return std::ranges::any_of(ItemData::data().tokenTickets, [](const auto& ticket) { return CountLeft(ticket.first) > 0; });
}

void GunTokenTicket::SetTokenName(const std::string& ticket) {
    // The name is the slip's record of its ticket, for instance "weapon_token_seed_none_1"; the
    // fields are only read from it.
    object()->name = std::string(carried_prefix) + ticket;
    ReadTicket(ticket, tokenType, targetName, item_level);
    ResetIcon();
}
void GunTokenTicket::ResetIcon() {
    DrawTicket(*Find("w")->Get<SpriteRenderer>(), *Find("w/icon")->Get<SpriteRenderer>(), tokenType, targetName);
}

std::string GunTokenTicket::GetTicketKey() const { return Name().substr(carried_prefix.size()); }
std::string GunTokenTicket::GetItemName() { return NameUtil::GetTokenTicketName(GetTicketKey(), false); }

void GunTokenTicket::TriggerEnter(Ref<Collider> other) {
    // The weapon's own handling comes first, then the slip takes the focus with its own label. The
    // level is held within 0 to 7, so 9 shows as 7.
    RGWeapon::TriggerEnter(other);
    // Its name is no term, as a weapon's is.
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Take(hero, object(), GetItemName(), 1, std::clamp(item_level, 0, 7));
}

Ref<ItemTokenTicket> ItemTokenTicket::Prototype() { return ResourcesUtil::Load<ItemTokenTicket>("token_none_none_0"); }

Sprite ItemTokenTicket::GetTicketSprite(emTokenTicket tokenType, const std::string& target) {
    const std::vector<Sprite>& pictures = HasTarget(target) ? Prototype()->ticketSpritesWithTarget : Prototype()->ticketSprites;
    // The kind is an index into the list, so both lists have to follow the order of the enum.
    return pictures.at(std::size_t(RandomUtil::ValidValue(int(tokenType), int(pictures.size()))));
}

std::string ItemTokenTicket::GetTokenName(emTokenTicket tokenType, const std::string& target, int level) {
    // The counterpart of ReadTicket: an empty target is written as "none", since an empty part
    // wouldn't read well in a name and is turned back on reading.
    return Format("token_{0}_{1}_{2}", {LowerCase(NameOf(tokenType)), target.empty() ? NoneTargetString : target, std::to_string(level)});
}
PickableInfo ItemTokenTicket::GetInfo(emTokenTicket tokenType, const std::string& target, int level) {
    return {emItemType::TokenTicket, GetTokenName(tokenType, target, level), 1};
}

Ref<GunTokenTicket> ItemTokenTicket::CreateWeapon(const std::string& ticketName) {
    // Needs this device's hero to exist, since the slip is laid at his position.
    const Ref<GunTokenTicket> carried = Clone(GunTokenTicket::Prototype(), Focus::OwnHero()->Position());
    carried->SetTokenName(ticketName);
    return carried;
}

std::string ItemTokenTicket::NameOfOne() { return NameUtil::GetTokenTicketName(Name(), true); }

void ItemTokenTicket::SetTokenName(const std::string& name) {
    object()->name = name;
    ReadTicket(name, tokenType, item_name, item_level);
    ResetSprite();
}
void ItemTokenTicket::ResetSprite() {
    Picture(0)->object()->SetLocalScale(1);
    DrawTicket(*Picture(0), *Picture(1), tokenType, item_name);
}

Template ItemTokenTicket::DrawWeapon(RGRandom& stream) {
    // A ticket for one certain weapon needs no draw and leaves the stream untouched.
    if (item_name.starts_with("weapon")) return ResourcesUtil::Load(item_name);
    int level = GetItemLevel();
    if (level <= 4) {
        // The lower of two draws counts, which makes weaker weapons likelier: 3 and 2 give 2.
        // Levels above 4 skip this and are used as they are.
        const int one = stream.Range(level, 5), other = stream.Range(level, 5);
        level = std::min(one, other);
    }
    return ResourcesUtil::Load(WeaponInfo::GetWeaponWithLevel(level, stream, 10));
}

Template ItemTokenTicket::GetTargetObject(RGRandom& stream) {
    // Only for the materials, seeds and blueprints, whose tables go from 0 to 2: a level of 5 uses
    // table 2. Weapons read the level unclamped.
    const int table = std::clamp(GetItemLevel(), 0, 2);
    Template found;
    switch (tokenType) {
        case emTokenTicket::Weapon: found = DrawWeapon(stream); break;
        case emTokenTicket::Material: found = PickableDistribution::GetRandomMaterial(stream, table); break;
        case emTokenTicket::Seed: found = PickableDistribution::GetRandomSeed(stream, table); break;
        case emTokenTicket::Blueprint: found = PickableDistribution::GetRandomBlueprint(stream, table, true); break;
        case emTokenTicket::Equipment:
            // Equipment is made to fit the weapon in the hero's hand, so without one nothing is
            // found.
            if (const Ref<RGController> hero = Focus::OwnHero(); hero && hero->hand->front_weapon)
                found = WeaponItemFactory::GetWeaponItem(hero->hand->front_weapon, stream, true);
            break;
        case emTokenTicket::None:
        case emTokenTicket::Skin: break;
    }
    // The ticket itself stands for "nothing found", and ItemTokenMachine::CreateReward compares
    // against it.
    return found ? found : object();
}

CLASS(GunTokenTicket, RGWeapon) {
    PATHS("w/icon");
    FIELDS(tokenType, targetName);
}
CLASS(ItemTokenTicket, ItemPickable) { FIELDS(tokenType, ticketSprites, ticketSpritesWithTarget); }
