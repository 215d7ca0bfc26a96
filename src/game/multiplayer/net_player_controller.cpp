#include "game/multiplayer/net_player_controller.h"

bool NetPlayerController::IsDead() { return controller && controller->dead; }
void NetPlayerController::SetUpControler() { UNBUILT("other players"); }
void NetPlayerController::InitBattleData() { UNBUILT("other players"); }
void NetPlayerController::ReSetInfo() {
    battleData = std::make_shared<BattleData>();
    battleData->Init();
    battleData->playerIndex = -1;
}
void NetPlayerController::LoadNetData() { UNBUILT("other players"); }
void NetPlayerController::UploadData(bool) { UNBUILT("other players"); }
void NetPlayerController::RequestAllData() { UNBUILT("other players"); }
void NetPlayerController::ConfirmChoice(int, int, int, int) { UNBUILT("other players"); }
void NetPlayerController::ChangeMovementInput(float, float, float) { UNBUILT("other players"); }
void NetPlayerController::ChangeMovementInput(MovementInput) { UNBUILT("other players"); }
void NetPlayerController::RoleAtk(bool) { UNBUILT("other players"); }
void NetPlayerController::RoleSkill(bool) { UNBUILT("other players"); }
void NetPlayerController::SwitchWeapon() { UNBUILT("other players"); }
void NetPlayerController::WeaponSpecial(bool, emSpecialBtnType) { UNBUILT("other players"); }
void NetPlayerController::SyncTarget(Ref<Object>) { UNBUILT("other players"); }
void NetPlayerController::SetHeroHp(int) { UNBUILT("other players"); }
void NetPlayerController::SetHeroStatue(int) { UNBUILT("other players"); }
void NetPlayerController::SetHeroEnergy(int) { UNBUILT("other players"); }
void NetPlayerController::SetMountHp(int value) {
    mount_hp = value;
    UNBUILT("other players");
}
void NetPlayerController::SetTeammateBar(Ref<NetTeammateHp>) { UNBUILT("other players"); }

CLASS(NetPlayerController, Behaviour) {}
