/*
 * Gives a freshly made thing its network number and its seed; alone or in the hall neither is
 * needed.
 */
#include "game/objects/given.h"

#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/objects/item_interface.h"
#include "game/run/game_util.h"
#include "game/run/random_behaviour.h"

void Introduce(const Ref<Object>& made) {
    if (!made || GameUtil::IsSingleGameOrHeroRoomMultiGame()) return;
    for (const Ref<ItemInterface>& item : made->GetAllInChildren<ItemInterface>(true))
        RGGetPath::RegisterTransform(dynamic_cast<Component&>(*item).object());
    // Follows the registration because the number goes into the seed, which lets things made under
    // one sample seed differ.
    if (const Ref<RGRandomInterface> seeded = made->Get<RGRandomInterface>())
        seeded->SetRGRandomSeed(RGGameInfo::Inst()->sample_random_seed ^ RGGetPath::GetNetId(made));
}
