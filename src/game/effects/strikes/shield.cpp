/*
 * Ends a shield through a delayed DestoryObject; resetting cancels the pending call first, so that
 * the full duration runs again from that moment.
 */
#include "game/effects/strikes/shield.h"

void RGShield::WhenStarted() {
    if (duration > 0) CallLater("DestoryObject", duration);
}

void RGShield::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    DamageCarrier::UpdateInfo(std::move(bullet), hit);
    CallLater("DestoryObject", duration);
}

void RGShield::ReSetDestoryTime() {
    CancelCalls("DestoryObject");
    CallLater("DestoryObject", duration);
}

CLASS(RGShield, DamageCarrier) {
    FIELDS(duration);
    METHODS(DestoryObject);
}
