// Who plays in the loaded scene, and whether they fight.
#pragma once

#include "game/game.h"

class NetPlayerController;
class RGController;

class RGGameSceneManager : public Behaviour {
public:
    static constexpr int fight = 1, idle = 2;

    Ref<Object> temp_objects_parent;  // short-lived things hang here and go with the scene
    std::vector<Ref<NetPlayerController>> net_controllers;
    Ref<RGController> controller;  // the hero of this device
    Ref<Object> pet;               // of the hero room
    int game_state = idle;
    Event<void(int)> GSDelegate;  // hears each new state
    bool select_hero = false;

    static Ref<RGGameSceneManager> GetInstance();  // of the loaded scene; none where there is none
    static Ref<RGGameSceneManager> Inst() { return GetInstance(); }
    // Whoever wants to hear of each new state, where there is a scene to tell of it.
    template <class T, class Method> static void Listen(T* who, Method method) {
        if (const Ref<RGGameSceneManager> scene = GetInstance()) scene->GSDelegate.Add(who, method);
    }
    template <class T, class Method> static void StopListening(T* who, Method method) {
        if (const Ref<RGGameSceneManager> scene = GetInstance()) scene->GSDelegate.Remove(who, method);
    }

    void WhenStarted() override;
    bool isLevelMode() const;
    void SetupInstance();
    void CreatePlayer();
    void CreateMultiRoomPlayers();
    void CreateMultiPlayer();
    void SetUpJoyController();
    Routine CreateWeapon(Vec2 position, float delay);
    Ref<Object> CreatePet(std::string path, Vec2 position);
    void CreatePet();
    Ref<NetPlayerController> GetLocalController();
    std::vector<Ref<NetPlayerController>> GetAnotherController();
    void OnGameStateChange(int state);
    // A boss's begins when his card has been read; MapManager::RoomInFight knows of it from the moment that his doors shut.
    static bool FightIsOn();

private:
    inline static Ref<RGGameSceneManager> instance;
};
