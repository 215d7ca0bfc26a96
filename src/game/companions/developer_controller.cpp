#include "game/companions/developer_controller.h"

void RGDeveloperController::Restore() {
    if (std::exchange(restored, true)) return;
    if (index == 0) {
        Get<Animator>()->speed = 2;
        Clone(restoreFire, object());
    } else if (index == 1) {
        Find("img/body")->Get<SpriteRenderer>()->sprite = restoreSprite;
        UNBUILT("the second maker's talk is named \"hire/vosk_restore\" from now on");
    } else if (index == 2)
        Get<Animator>()->SetBool("restore", true);
    UNBUILT("the talk of a restored maker");
}

void RoleAttributeDeveloper::RestoreHealth(int value, bool) {
    RoleAttribute::RestoreHealth(value, false);
    Get<RGDeveloperController>()->Restore();
}

CLASS(RGDeveloperController, RGPetController) { FIELDS(index, restoreFire, restoreSprite); }
CLASS(RoleAttributeDeveloper, RoleAttribute) {}
