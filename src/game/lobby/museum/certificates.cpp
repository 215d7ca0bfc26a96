// What the museum keeps of won runs.
#include "game/characters/controller.h"
#include "game/data/saves/owned_keys.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/game_modes.h"
#include "game/lobby/museum/exhibits.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"
#include "game/workshop/certificate.h"
#include "game/workshop/open_window.h"

// Of the runs that were won with one magic stone.
class ObjectCertificate : public Exhibit {
public:
    int certificate_index = 0;  // the magic stone of the run

    void WhenStarted() override {
        // Level 0 stands for a stone without a won run: the name stays as it was, the icon becomes
        // a silhouette and the frame plain.
        if (Level() != 0) the_name = ScriptLocalization::Get("I_certificate");
        booth().Light(Level() != 0);
        ChangeEdge();
    }
    // Booth::Edge knows the levels 0, 1 and 2; another one would leave the booth without a frame
    // picture.
    void ChangeEdge() const { booth().Edge(Level()); }
    void ItemTrigger(Ref<RGController> hero) override {
        if (Level() == 0) return;
        OpenWindow<UIWindowCertificate>("window_certificate")->ShowWindow(certificate_index, Mode(), true);
        CloseFocus(hero);
    }

protected:
    // Together with Mode the point where a derived certificate differs; WhenStarted, ChangeEdge
    // and ItemTrigger work from these two.
    virtual int Level() const { return PlayerSaveData::GetInt(CertificateKey(certificate_index, "level")); }
    virtual emGameMode Mode() const { return emGameMode::Normal; }
};

class ObjectBossRushCertificate : public ObjectCertificate {
    // The level is kept as text here; atoi turns text that doesn't begin with a number into 0,
    // which then reads as not won.
    int Level() const override { return std::atoi(StatisticData::data().GetPassInfoStr(RGGameConst::PASS_BOSSRUSH_LEVEL).c_str()); }
    emGameMode Mode() const override { return emGameMode::BossRush; }
};

// One of the last won runs.
class ObjectPassHistory : public LobbyObject {
public:
    int pass_history_idx = 0;
    bool has_pass_history = false;

    ObjectPassHistory() : LobbyObject("object/pass_history", 3) {}
    // Settled once at start: with 3 runs in the list, places 0 to 2 have one, while place 3 shows
    // a question mark and ignores a press. The cast avoids comparing a signed index with an
    // unsigned size.
    void WhenStarted() override { has_pass_history = pass_history_idx < int(StatisticData::data().pass_history_list().size()); }
    void ItemTrigger(Ref<RGController> hero) override {
        if (!has_pass_history) return;
        OpenWindow<UIWindowCertificate>("window_certificate")->ShowHistoryWindow(pass_history_idx);
        CloseFocus(hero);
    }

protected:
    std::string LabelText() override { return has_pass_history ? LobbyObject::LabelText() : "？"; }
};

// Asks the platform for its own list of achievements, which none has so far.
class ObjectAchievenment : public LobbyObject {
public:
    ObjectAchievenment() : LobbyObject("Object_Achievenment", 1.5f) {}
    void ItemTrigger(Ref<RGController> hero) override {
        RGGameProcess::Inst()->ShowAchievement();
        RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
        CloseFocus(hero);
    }
};

CLASS(ObjectCertificate, Exhibit) { FIELDS(certificate_index); }
CLASS(ObjectBossRushCertificate, ObjectCertificate) {}
CLASS(ObjectPassHistory, LobbyObject) { FIELDS(pass_history_idx); }
CLASS(ObjectAchievenment, LobbyObject) {}
