#include "game/multiplayer/get_path.h"

#include "game/multiplayer/net_controller_manager.h"

// Alone nobody asks for an object by its number.
static bool Alone() { return NetControllerManager::Inst()->playerCount == 0; }

void RGGetPath::RegisterTransform(Ref<Object>) {
    if (!Alone()) UNBUILT("numbers of scene objects");
}
int RGGetPath::GetNetId(Ref<Object>) { return Alone() ? 0 : (UNBUILT("numbers of scene objects"), 0); }
Ref<Object> RGGetPath::GetTransform(int) { return UNBUILT("numbers of scene objects"), nullptr; }
Ref<Object> RGGetPath::GetEnemy(int) { return UNBUILT("numbers of scene objects"), nullptr; }
void RGGetPath::ResetDic() {}
