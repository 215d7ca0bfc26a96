// Between two levels: choose one of a few talents.
#pragma once

#include "game/foundation/random/rg_random.h"

class UILoading;

class UIBuffBar : public Behaviour {
public:
    static constexpr const char* talent_level = "talent_level";  // the mark of the level before which the last one was taken
    static constexpr int slots = 5;

    Sound audio_clip;  // of the choice
    Ref<UILoading> ui_loading;
    Ref<Place> target;                  // the frame around the chosen one
    std::vector<Sprite> buff_img_list;  // by emBuff
    std::vector<int> random_list;       // what can still be drawn
    std::vector<int> buff_index;        // by slot; -1: nothing there
    Ref<Object> buff_grid;
    Ref<Text> text_tip;
    Ref<Animator> anim;
    int focus_index = -1;  // none yet
    int buffCount = 3;     // offered
    bool can_click = false;
    RGRandom rg_random;

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;

    static bool NeedAddBuff();
    void GetBuffIndex();
    void FocusOn(int slot);
    void OnHighlightChanged(Ref<Object> last, Ref<Object> current);
    void BtnClick(int slot);
    // On a guest's screen. What the host may choose is asked of nobody else: who comes back doesn't know yet what he has missed.
    void HostOffers(std::span<const int> talents);
    void HostHasChosen(int buff);
    void StartLoad();
    void SaveBuffList() {}
    void LoadBuffList() {}

private:
    void Offer();  // shows what was drawn
    void Move(int steps);
    void Highlight(int slot);
    void Confirm();
    void ShowTaken(int slot);

    int leaning = 0;  // the stick or the arrows: -1, 0 or 1
};
