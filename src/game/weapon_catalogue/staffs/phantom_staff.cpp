/*
 * Each attack calls up at most one phantom: into a free place while there are fewer than count,
 * else in place of the first that DismissOutdated finds unfit. If all still suit the hero's
 * present weapon, the attack plays its sound and raises the two update events, but costs nothing.
 * CallPhantom adds the new one at the end of the list, which keeps the oldest in front.
 */
#include "game/weapon_catalogue/staffs/phantom_staff.h"

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/companion_ways.h"
#include "game/companions/joining.h"
#include "game/companions/mercenary_controller.h"
#include "game/companions/pet_hand.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/game_scene_manager.h"

void GunPhantom::WhenStarted() {
    RGWeapon::WhenStarted();
    if (BattleData::data().HasBuff(emBuff::MasterStaff)) ++count;
}

// The phantoms don't outlive the staff. The list may hold empty references and dead ones, which
// are passed over.
void GunPhantom::WhenDestroyed() {
    for (const Ref<NpcMercenaryController>& phantom : phantoms)
        if (phantom && !phantom->dead) phantom->Dead();
}

void GunPhantom::Attack() {
    const Ref<RGController> hero = Hero();
    if (!hero) return;
    PlayAttackSound();
    if (Joining::Refused(hero->object())) return;
    beforePhantomsUpdate(phantoms);
    // Dead phantoms stay in the list and count towards its size. It is DismissOutdated that frees
    // their place, and it runs only when the list is full.
    if (int(phantoms.size()) < count || DismissOutdated(hero->GetPhatomWeapon(Ref<RGWeapon>(this)))) {
        BulletCreateEvent(CallPhantom(hero)->object());
        AfterBulletCreateEvent();
        MakeConsume();
        AfterAttackEvent();
    }
    afterPhantomsUpdated(phantoms);
}

bool GunPhantom::DismissOutdated(const Ref<RGWeapon>& model) {
    const std::string wanted = model ? model->Name() : "";
    const auto outdated = std::find_if(phantoms.begin(), phantoms.end(), [&](const Ref<NpcMercenaryController>& phantom) {
        if (!phantom || phantom->dead) return true;
        const std::string held = phantom->hand->GetWeaponKey();
        // Two tests, because a phantom may hold something other than what it was called with.
        // Called with "a" and now holding "b", it stays while "a" is wanted. With an empty hand it
        // goes as soon as any weapon is wanted, and stays if none is.
        return held != wanted && (held.empty() || phantom->called_with != wanted);
    });
    if (outdated == phantoms.end()) return false;
    // Copied out of the list, since the iterator is of no use after the erase. Listeners of
    // onRemovePhantom may be handed an empty reference or a dead phantom.
    const Ref<NpcMercenaryController> old = *outdated;
    onRemovePhantom(old);
    if (old && !old->dead) old->Dead();
    phantoms.erase(outdated);
    return true;
}

static void Arm(NpcMercenaryController& phantom, const Ref<RGWeapon>& model) {
    if (const Ref<RGWeapon> own = phantom.GetInChildren<RGWeapon>(true)) DestroyNow(own->object());
    const Template found = model ? ResourcesUtil::Load(model->Name()) : Template();
    // The phantom's own weapon is gone by now, so without a model or a template of its name the
    // phantom stays unarmed. CallPhantom then says so above its head.
    if (!found) return;
    const Ref<RGWeapon> copy = Clone(found)->Get<RGWeapon>();
    copy->object()->name = model->Name();
    phantom.hand->SetWeapon(copy, false);
    phantom.ResetIsCharge(copy);
    phantom.is_melee = copy->is_melee;
}

Ref<NpcMercenaryController> GunPhantom::CallPhantom(const Ref<RGController>& hero) {
    const Ref<NpcMercenaryController> phantom = Clone(bullet(), Position())->Get<NpcMercenaryController>();
    phantoms.push_back(phantom);
    const Ref<RoleAttribute> body = phantom->attribute();
    // Armor counts as health here: a hero with 5 health and 4 armor gets a phantom with 9, or 18
    // with ExpertPet.
    body->max_hp = hero->role_attribute->max_hp + hero->role_attribute->max_armor;
    if (BattleData::data().HasBuff(emBuff::ExpertPet)) body->max_hp *= 2;
    phantom->anim->look = hero->anim->look;
    phantom->anim->SetController(hero->anim->controller);
    phantom->SetMaster(hero->object());
    const Ref<RGWeapon> model = hero->GetPhatomWeapon(Ref<RGWeapon>(this));
    phantom->called_with = model ? model->Name() : "";
    Arm(*phantom, model);
    body->speed = hero->role_attribute->speed;
    // Filled only now that the maximum is final.
    body->hp = body->max_hp;
    if (const Ref<RGGameSceneManager> scene = RGGameSceneManager::GetInstance()) phantom->state = scene->game_state;
    phantom->GetForce({-float(hero->facing()), 0}, 14);  // out of its hero, who would hide it
    if (!phantom->hand->Carried()) SayAbove(phantom->object(), ScriptLocalization::Get("staff/unarmed_phantom"), 2);
    return phantom;
}

CLASS(GunPhantom, Staff) { FIELDS(count); }
