// The first pictures, while everything that the game needs comes in behind them.
#pragma once

#include "game/game.h"

class UISplash : public Behaviour {
public:
    static constexpr float channel_time = 1.25f, maker_time = 5.5f;  // seconds

    std::vector<Ref<Image>> _splashes;  // shown in turn
    Ref<Image> vrsplash, tvsplash;      // the partner's and the maker's sign
    Ref<Object> healthyGame;
    Ref<Animator> animCat;
    float logoTime = 2;
    int _index = -1;
    bool readyToNextScene = false;

    void WhenCreated() override;
    void WhenStarted() override;
    void NextSplash();
    void NextScene();

private:
    Routine PlaySplashSequence(Ref<Image> image, bool toNext);
    Routine FadeOutSplash(Ref<Image> image, bool toNext);
    Routine HideObjectInTime(Ref<Object> go, float time);
    Routine ShowCat(float time);
    Routine GoingNextScene();
    Routine CreatingSingleton();
};

// Who runs along below the maker's sign: now and then somebody else.
struct AnimatorProbability {
    Controller controller;
    float probablity = 0;  // 0 to 1
};
class UISplashCat : public Behaviour {
public:
    std::vector<AnimatorProbability> animatorControllers;  // the first two count
    void WhenStarted() override;
};

// Everything that lives as long as the application: the template "singleton_group".
void BringSingletons();
