#pragma once

#include "game/foundation/lists/talents_and_factors.h"
#include "game/objects/item.h"

// A book that teaches a talent which the hero lacks. A blank one makes room for one more.
class ItemBuffBook : public RGItem {
public:
    emBuff buff = emBuff::None;
    bool setupOnStart = true;      // draws its talent when it gets its seed
    bool use_target_buff = false;  // keeps the one of its template

    void OnSetRGRandomSeed(int seed) override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;

    // `excluded` are talents' names in lower case. Without a stream it draws from its own.
    emBuff GetValidBuffIndex(const std::vector<std::string>& excluded, RGRandom* stream);
    void ResetBuffType();
    void ResetBuffType(const std::vector<std::string>& excluded, RGRandom* stream);
    void RefreshBuffIcon();
    void ShowBuffInfo();

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;
};
