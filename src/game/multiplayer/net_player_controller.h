// One player of a networked game, on every device. Its own device steers the hero and tells the others, through the host; they replay
// what was pressed on their copy of the hero, and pull that copy to where the hero is.
#pragma once

#include <deque>

#include "engine/net/network_behaviour.h"
#include "game/characters/controller.h"

class NetTeammateHp;

// What a hero's own device has made of all that was pressed. It tells the others after every press, and when something changes by itself:
// to them a skill may be over, or a weapon ready, a moment earlier or later.
struct HeroStand {
    int weapon = 0;  // in his hand; 0 for none
    int way = 0;     // to attack, of a weapon that has several
    int mount = 0;   // but none that belongs to a skill
    bool casts = false;
    int grants = 0;  // of the host's, of which that device had heard
    bool operator==(const HeroStand&) const = default;
    void Fields(auto& wire) { wire(weapon, way, mount, casts, grants); }
};

class NetPlayerController : public NetworkBehaviour {
public:
    static constexpr const char* stone_mark = "magic_stone";  // in the host's record: which one the last boss guarded

    Ref<RGController> controller;  // its hero in this scene
    Ref<NetTeammateHp> teammate_hp;
    bool set_controller = false;      // it has one
    bool isServerController = false;  // the host's own player
    int run_id = 0, run_level = 1;    // its run's game id and level, when this device came: the record arrives later
    int run_stone = 0;                // the colour of that run's magic stone
    std::string runs_over;            // of which the host knows (RunsTogether)
    std::shared_ptr<BattleData> battleData;
    bool battleDataReady = false;  // has arrived for the coming level
    float heartBeatMaxTime = 6;    // seconds without a word from the host, until the hero stops
    float heartBeatTimer = 0;
    Vec2 syncPosition;              // where its own device saw the hero last
    bool positionHeard = false;     // in this scene
    float unheard = 0;              // seconds since then; the host's heartbeat comes too seldom to tell
    int hero_hp = 0, mount_hp = 0;  // as they were sent last
    int grants = 0;                 // of the host's to this player in this scene, of which this device has heard

    void WhenSpawned() override;
    void WhenDestroyed() override;
    void EveryFrame() override;
    void EveryStep() override;
    void OnSerialize(NetWriter& writer) override;
    void OnDeserialize(NetReader& reader) override;
    void SetNetworkisServerController(bool value);

    void SetUpControler();  // takes the hero "/p" + netId
    void ReSetNetController();
    bool IsDead();                                             // or without a hero
    bool Silent() const { return Replays() && unheard >= 1; }  // its device is, or the way from there
    void SetTeammateBar(Ref<NetTeammateHp> value);

    // The controls, on the player's own device.
    void ChangeMovementInput(float x, float y, float weight);
    void ChangeMovementInput(MovementInput value) { ChangeMovementInput(value.dir.x, value.dir.y, value.weight); }
    void RoleAtk(bool value);
    void RoleSkill(bool value);
    void SwitchWeapon();
    void WeaponSpecial(bool isDown, emSpecialBtnType type);
    void SyncTarget(Ref<Object> target);
    void SetHeroHp(int value);
    void SetHeroEnergy(int value);
    void SetMountHp(int value);
    void SetHeroStatue(int statueIndex);

    // What the host has just granted to a hero happened there before he changed weapons here in the meantime. So it does here, or he would
    // drop another weapon than on the other devices.
    static void InTurn(const Ref<RGController>& hero, const std::function<void()>& granted);
    static void PressAttack(const Ref<RGController>& hero);  // by itself; on all devices
    // A weapon is done, and makes room for the next. The hero's own device sees to it, and the others hear of it in turn with what he
    // changes himself: to them it may be done a moment earlier, or not at all.
    static void PutWeaponAway(const Ref<RGController>& hero);
    // The same for what a clip does to a weapon for good, as the end of a meal. `what` is a method that the weapon offers to peers: it runs
    // on all devices, on his own too, when the host has passed it on. A weapon that goes does so InTurn. Without a hero a hired hand holds
    // it, and the host sees to that.
    static void ChangeWeaponForGood(const Ref<RGController>& hero, const Ref<Object>& weapon, const std::string& what);
    // Here it also happens now, however late the host is: nothing is drunk twice. The method bears to run again.
    static void ChangeWeaponAtOnce(const Ref<RGController>& hero, const Ref<Object>& weapon, const std::string& what);
    // The run of a hero's player: this device's, or what a friend's device has told of his. None once he has left.
    static BattleData* RecordOf(const Ref<RGController>& hero);

    // The player's run (player_record.cpp).
    void InitBattleData();
    void UploadData(bool fromMenu);
    void RequestAllData();
    void BroadcastData();
    void LoadNetData();
    void WaitForNextLevel();  // back in a level that is half over
    void ConfirmChoice(int hero_index, int ring_index, int skin_index, int skill_index);
    void OnGetBattleFacotr();
    void ReSetInfo();
    bool IsReady();
    std::string GetWeaponName(int index);
    void CallRpcStartGame();

    // What arrives from the host, on every device.
    void RpcHeartbeat();
    void RpcMovementInput(Vec2 direction);
    void RpcRoleAtk(bool pressed, bool active, float charge);
    void RpcRoleSkill(bool pressed, bool rides, SkillMoment found);
    void RpcSwitchWeapon();
    void RpcWeaponSpecial(bool isDown, int btnType);
    void RpcPlayerPosition(Vec2 position);
    void RpcTargetObject(int targetId);
    void RpcSetHeroHp(int hp);
    void RpcSetMountHp(int hp);
    void RpcSetHeroEnergy(int energy);
    void RpcSetHeroStatue(int statue);
    void RpcSetMountData(std::string mount, int hp);
    void RpcSetHeroCoins(int coins);
    void RpcSetHeroStand(HeroStand stand);
    void RpcSetBattleData(std::string dataJson, bool fromMenu);
    void RpcStartGame();

private:
    static Ref<NetPlayerController> AtPlay();  // this device's player, while his hero stands among others; none for whoever plays alone
    bool Bound() const { return set_controller && controller; }
    bool Replays() const { return !isLocalPlayer && Bound(); }
    bool HostIsHeard() const { return heartBeatTimer < heartBeatMaxTime; }
    void Repeat(std::function<void()> deed);  // on another player's hero: now, or when he stands
    HeroStand Stand();
    void TellStand(bool pressed);  // or else only what is new
    void PutRight(const HeroStand& stand);
    void TellEnergy();  // if it has changed
    void TakeHostsSettings(bool fromMenu);
    void RefreshInterface();

    bool started = false;      // its run
    float d_time = 0;          // seconds until the position is sent again
    std::deque<int> switches;  // of weapons, by each press that the host hasn't passed on yet
    HeroStand told;
    int told_energy = -1;
    int told_coins = -1;  // the others' copies of a piggy bank want to know
    Vec2 lastMovedir, syncVelocity;
};
