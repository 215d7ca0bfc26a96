// The quiet room in which heroes practise, and the ways in and out.
#include "game/characters/controller.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/lobby/lobby_exit.h"
#include "game/lobby/lobby_object.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

// The dummy in the workshop: whoever plays alone can go and practise.
class PracticeDummy : public LobbyObject {
public:
    PracticeDummy() : LobbyObject("practice/dummy", 3) {}

    void ItemTrigger(Ref<RGController> hero) override {
        if (!GameUtil::IsSingleGame()) return Say("practice/alone", 3, 2);
        if (!LobbyExit::Take()) return;
        CloseFocus(hero);
        LobbyExit::LeaveThings();
        LobbyExit::SaveProgress(0);
        RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Door);
        AssetBundleLoader::Inst()->LoadScene("Scene_Practice");
    }
};

// The way back to the hero room.
class PracticeDoor : public LobbyObject {
public:
    PracticeDoor() : LobbyObject("practice/door", 4) {}

    void ItemTrigger(Ref<RGController> hero) override {
        if (!LobbyExit::Take()) return;
        CloseFocus(hero);
        RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Door);
        AssetBundleLoader::Inst()->LoadScene("HeroRoom");
    }
};

// Whatever is learnt, held or counted while this stands in the scene is forgotten with it, however the scene is left.
class PracticeRoom : public Behaviour {
public:
    void WhenCreated() override {
        finds = RGGameProcess::Inst()->finds;
        ForgetRun();
        BattleData::data().patternMap = "map_practice";
        records = std::make_shared<StatisticData>(StatisticData::data());
    }
    void WhenDestroyed() override {
        StatisticData::SetData(records);
        StatisticData::Save();
        if (!process) return;  // the game is ending
        ForgetRun();
        process->finds = finds;
    }

private:
    void ForgetRun() {
        process = RGGameProcess::Inst();
        process->ReSetInfo(true);
    }

    Ref<RGGameProcess> process;
    std::shared_ptr<StatisticData> records;
    LevelFinds finds;  // at home
};

CLASS(PracticeDummy, LobbyObject) {}
CLASS(PracticeDoor, LobbyObject) {}
CLASS(PracticeRoom, Behaviour) {}
