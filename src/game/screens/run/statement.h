// Where every run ends: how far the hero came, who ended it, and what it was worth. The first tap tells it, the second leads home.
#pragma once

#include "game/game.h"

class UIStatement : public Behaviour {
public:
    // Of the scene.
    std::vector<std::string> level_list, bossrush_level_list;  // the levels' names, from the first one
    Sprite cartons_open;
    std::vector<Sprite> object_img;        // what the hero room gains, by its level before that
    std::vector<std::string> object_name;  // terms
    Sprite magic_area_img;                 // and what else comes with the first one
    std::string magic_area_name;
    std::vector<Sprite> magic_stone_sps;  // by emMagicStone
    std::vector<Colour> magic_stone_light_color;
    std::vector<Sprite> gamemode_icons;  // the hard way, the boss rush
    Sound get_award_clip;
    static inline std::string leads_to = "HeroRoom";  // once, back to the title for whoever has given a run up to join friends

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;

    void OnBtnClick();
    void OnClick_AntiAddition();

    void DelayFlushCartons();  // when the map has found its place

    // For clips.
    void Keyframe();
    void FlushBossImg(int boss);
    void PlayLight1() { PlayLight(1); }
    void PlayLight2() { PlayLight(2); }
    void PlayLight3() { PlayLight(3); }
    void PlayLight4() { PlayLight(4); }

private:
    // The screen.
    void ShowMode();
    void TellStory();
    void NameButton() const;
    void SetText(const char* path, const std::string& text) const;
    const std::vector<std::string>& LevelNames() const;
    bool HasLevels() const;  // its map shows levels, and the hero room may grow by them

    // The way across the map.
    Ref<Object> GetLvTF(int lv, int scale_factor) const;
    Ref<Object> GetDefenceModeLvTF(int lv, int scale_factor) const;
    Ref<Object> Marker(int mode, int number) const;
    void MoveTowards(const Ref<Object>& marker, void (UIStatement::*then)());
    void MovePlayer();
    void MovePlayerToEnd();
    void StandAboveNumbers() const;  // where there is no way
    void Light(const Ref<Object>& marker) const;
    void Pose(const char* state) const { player->Get<Animator>()->Play(state); }
    void UnLockObject();
    void ShowGain(Sprite picture, const std::string& term);
    void FlushStoneSprite();
    void PlayLight(int light);

    // Gems, which count up.
    int GemsOf(int level) const;
    int DefenceGemsOf(int waves) const;
    int Gems() const;  // what the whole run is worth
    void FlushGemText(int level) { counts_to = GemsOf(level); }
    void FlushDefenceGemText(int waves) { counts_to = DefenceGemsOf(waves); }
    void ShowGems(int gems) const;
    void CountUp();

    void FirstTap();
    void SecondTap();
    void GoBack();
    Routine Leave();

    // Written once, before the first tap: statement_records.
    void WriteRecords();
    void RecordBossRush();
    void RecordNormal();
    void ProcessTask();
    void ShowCertificate(int index);
    void AddPassHistory();
    void RecordProgress();
    void StatisticDatas();
    void TrackRun();
    void SavePassLevel();
    void CheckAchievementUnlock();

    // What was found on the way: statement_details.
    void SetUpDetialInfo();
    bool FlushPickable();
    Routine DelayFlushPickable();
    void SparkleOn(const Ref<Object>& entry);

    bool awake = true;
    int tap_count = 0;
    int level_index = 0;  // the level it ended on
    int defence_mode_wave_idx = 0;
    bool is_pass = false;
    int keyframe_index = 0;  // how far the marker has come
    int gem_total = 0;       // before this run's
    int gem_this_value = 0;
    float _incomeFactor = 1;
    int room_level = 0;
    bool need_unlock = false, unlocked = false;
    float game_time = 0;  // seconds
    OrderedMap<int, int> level2Index;

    int coins = 0, kills = 0;
    float counted = 0;  // gems, as the text runs after them
    int counts_to = 0;
    float next_tick = 0;
    Ref<Object> player, cartons;
};
