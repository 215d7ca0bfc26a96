/*
 * Passes healing on to the maker's health and then runs the change that its index picks, ending
 * with the talk trigger's own Restore.
 */
#include "game/companions/developer_controller.h"

#include "game/lobby/hire_corner.h"

void RGDeveloperController::Restore() {
    // Each healing calls this, so the flag is set and tested in one go: the second call ends here.
    if (std::exchange(restored, true)) return;
    if (index == 0) {
        Get<Animator>()->speed = 2;
        Clone(restoreFire, object());
    } else if (index == 1) {
        Find("img/body")->Get<SpriteRenderer>()->sprite = restoreSprite;
        GetInChildren<HireTalkTrigger>()->item_name = "hire/vosk_restore";
    } else if (index == 2)
        Get<Animator>()->SetBool("restore", true);
    GetInChildren<HireTalkTrigger>()->Restore();
}

void RoleAttributeDeveloper::RestoreHealth(int value, bool) {
    RoleAttribute::RestoreHealth(value, false);
    Get<RGDeveloperController>()->Restore();
}

CLASS(RGDeveloperController, RGPetController) { FIELDS(index, restoreFire, restoreSprite); }
CLASS(RoleAttributeDeveloper, RoleAttribute) {}
