// What a companion or a mount can get wrong silently: the packer asks.
#include <algorithm>

#include "engine/content/checks.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mercenary_controller.h"
#include "game/companions/mount_controller.h"
#include "game/companions/mounts/mech_infos.h"
#include "game/companions/mounts/multi_hand.h"
#include "game/companions/wild_controller.h"
#include "game/hud/mech_cockpit.h"

namespace {

struct Suspect {
    Template thing;
    ContentReport& report;

    // The sentence goes on from the quoted name, so callers begin it with a verb.
    void Wrong(const std::string& sentence) const { report.Wrong(thing->name, "\"" + thing->name + "\" " + sentence); }
};

void CheckHands(const RGMountController& mount, const Suspect& suspect) {
    const std::vector<Ref<MultiHand>>& hands = mount.hands;
    // One hand alone needs no switching and passes whatever its flags. With two or more, at least
    // one must have neither autoSwitch nor autoUse.
    if (hands.size() > 1 && std::ranges::all_of(hands, [](const Ref<MultiHand>& hand) { return hand->autoSwitch || hand->autoUse; }))
        suspect.Wrong("has no hand to switch to: switching would never end.");
    // The emptiness test comes first, since hands[0] exists only in a list that isn't empty.
    if (!mount.useControllerWeapon && (hands.empty() || hands[0]->object()->ChildCount() == 0))
        suspect.Wrong("fights with its own weapons, but its first hand is empty.");
    for (const Ref<MultiHand>& hand : hands)
        for (int i = 0; i < hand->object()->ChildCount(); ++i)
            if (!hand->object()->Child(i)->GetInChildren<RGWeapon>(true))
                suspect.Wrong("has a child of its hand \"" + hand->Name() + "\" without a weapon.");
}

void CheckMech(const RGMountController& mech, const Suspect& suspect) {
    const int number = UIMech::MechNumber(mech.Name());
    const int tints = int(Content::FindTemplate(UIMech::MECH_OBJECT)->Get<UIMech>()->mechNameColorDict.size());
    // The number is an index into the tints: with nine of them, 0 to 8 pass, while 9 and a
    // negative number are reported.
    if (number < 0 || number >= tints) suspect.Wrong("has no digit in its name for which the cockpit has a tint.");
    // A mech that the list doesn't know is let through; only an entry that differs in one of the
    // four values is reported.
    const MechInfos::MechInfo* told = MechInfos::info().GetMechInfo(mech.Name());
    if (told && (told->maxHp != mech.Get<RoleAttributePlayer>()->max_hp || told->defence != mech.defence || told->speed != mech.speedRate ||
                 told->unlockKey != mech.unlock_key))
        suspect.Wrong("isn't what \"mech_infos\" says of it.");
}

// talk_dead is left out because it is spoken as it stands, without a look-up.
void CheckLines(const NpcMercenaryController& mercenary, const Suspect& suspect) {
    std::vector<std::string> lines = mercenary.talk_fire;
    lines.insert(lines.end(), mercenary.talk_finish.begin(), mercenary.talk_finish.end());
    lines.insert(lines.end(), {mercenary.talk_get_mercenary, mercenary.talk_pick_weapon});
    for (const std::string& term : lines)
        if (!term.empty() && !Content::HasText(term)) suspect.Wrong("says \"" + term + "\", which has no text.");
}

// A companion answers for itself, so a mercenary says no and an armed pet yes. Without a pet
// controller, only a wild one makes the answer yes.
bool Recovers(const Ref<Object>& creature) {
    const Ref<RGPetController> companion = creature->Get<RGPetController>();
    return companion ? companion->Recovers() : bool(creature->Get<RGWildController>());
}

void CheckCompanions(ContentReport& report) {
    for (const std::string& name : Content::Templates()) {
        const Suspect suspect{Content::FindTemplate(name), report};
        if (const Ref<RGMountController> mount = suspect.thing->Get<RGMountController>()) {
            CheckHands(*mount, suspect);
            if (mount->IsMech()) CheckMech(*mount, suspect);
        }
        if (const Ref<NpcMercenaryController> mercenary = suspect.thing->Get<NpcMercenaryController>()) CheckLines(*mercenary, suspect);
        // Recover adds max_hp / 5 in whole numbers: 4 / 5 is 0 and would add nothing for ever,
        // while 5 gives 1 each time.
        for (const Ref<RoleAttribute>& health : suspect.thing->GetAllInChildren<RoleAttribute>(true))
            if (health->max_hp < 5 && Recovers(health->object()))
                suspect.Wrong("recovers by fifths of its health, and so wants at least 5, or it would never get up.");
    }
}

// Initialising this constant is what registers the check, so it has to stay although nothing reads
// it.
const bool checked = AddContentCheck("companions", CheckCompanions);

}  // namespace
