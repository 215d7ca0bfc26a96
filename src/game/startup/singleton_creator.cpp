/*
 * Sets up the objects that come with the singleton group: the save manager, the analytics and the
 * debugging tools. The work is split between two moments: WhenCreated switches the save managers
 * and makes the password pad, and WhenStarted begins the analytics and adds the tools of a debug
 * build. Missing objects and templates are passed over.
 */
#include "game/account/real_name.h"
#include "game/data/saves/player_save_data.h"
#include "game/debug/debug_tools.h"
#include "game/debug/developer_window.h"
#include "game/debug/frame_rate.h"
#include "game/foundation/content/resources_util.h"
#include "game/sdk/analytics.h"
#include "game/sdk/promotion.h"

// Keeps its object across scenes.
class RGDontDestroy : public Behaviour {
public:
    void WhenStarted() override { KeepAcrossScenes(object()); }
};

// Comes with "singleton_group" when the game starts, and brings what only some may see.
class SingletonCreator : public Behaviour {
public:
    Ref<Object> saveManger, saveMangerSwitch;  // the first is used, the second isn't

    void WhenCreated() override {
        if (saveManger) saveManger->SetActive(true);
        if (saveMangerSwitch) saveMangerSwitch->SetActive(false);
        CreatePwdTrigger();
    }
    void WhenStarted() override { OnCreate(); }

    void OnCreate() {
        TAUtil::Init();
        // PrepareGame sets this flag from the options, so it has to run before this object starts.
        if (!PromotionConst::isDebugBuild) return;
        object()->Add<ShowFPS>();
        object()->Add<DeveloperWindow>();
    }

    // The debug window depends on the real-name configuration and not on the debug build. The pad
    // is made in either case, and its console opens at once if the player's save has the tools
    // unlocked.
    void CreatePwdTrigger() {
        if (RealNameUtil::config()->showDWin)
            if (const Template window = ResourcesUtil::Load("DebugCanvas")) Clone(window);
        const Template prefab = ResourcesUtil::Load("PasswordTrigger");
        const Ref<PasswordTrigger> pad = prefab ? Clone(prefab)->Get<PasswordTrigger>() : Ref<PasswordTrigger>();
        if (pad && PlayerSaveData::unlock_debug_tool) pad->OpenConsole();
    }
};

CLASS(RGDontDestroy, Behaviour) {}
CLASS(SingletonCreator, Behaviour) { FIELDS(saveManger, saveMangerSwitch); }
