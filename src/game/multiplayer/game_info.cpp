#include "game/multiplayer/game_info.h"

void RGGameInfo::PauseGame() { Time::SetScale(0); }
void RGGameInfo::ContinueGame() { Time::SetScale(1); }

void RGGameInfo::SendSampleSeedMessage() { UNBUILT("messages between players"); }
void RGGameInfo::SendRandomSeedMessage(int, int, int) { UNBUILT("messages between players"); }
void RGGameInfo::SendRandomReadyMessage(int, int) { UNBUILT("messages between players"); }
void RGGameInfo::SendCliendReadyToNextScence(std::string, bool) { UNBUILT("messages between players"); }
void RGGameInfo::SendSelectBuffMessage(int) { UNBUILT("messages between players"); }
void RGGameInfo::SendNextLevel() { UNBUILT("messages between players"); }
void RGGameInfo::SendGameFailMessage() { UNBUILT("messages between players"); }
void RGGameInfo::SendItemTriggerMessage(int, int, std::string) { UNBUILT("messages between players"); }
void RGGameInfo::SendItemTriggerResult(int, int, std::string) { UNBUILT("messages between players"); }
void RGGameInfo::SendItemFusionMessage(int, int) { UNBUILT("messages between players"); }
void RGGameInfo::SendRoomStartMessage(int, float, float) { UNBUILT("messages between players"); }
void RGGameInfo::SendRoomClearMessage(int) { UNBUILT("messages between players"); }
void RGGameInfo::SendEnemyPositionMessage(int, Vec2, Vec2, Vec2, float) { UNBUILT("messages between players"); }
void RGGameInfo::SendEnemyForceMessage(int, float, Vec2) { UNBUILT("messages between players"); }
void RGGameInfo::SendEnemyAttack(int, int) { UNBUILT("messages between players"); }
void RGGameInfo::SendHurtEnemyMessage(int, int) { UNBUILT("messages between players"); }
void RGGameInfo::SendMercenaryPickWeapon(int, int) { UNBUILT("messages between players"); }
void RGGameInfo::SendDeadMessage(int, int) { UNBUILT("messages between players"); }

CLASS(RGGameInfo, Behaviour) {}
