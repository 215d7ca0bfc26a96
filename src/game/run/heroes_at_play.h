// What a change of the run's record does at once in the level: to the heroes who are at play, and on the screen.
#pragma once

class BattleData;
enum class emBuff;

struct HeroesAtPlay {
    static void TalentTurned(const BattleData& run, emBuff talent, bool learnt);  // they gain, or lose, what it adds
    static void ShowTalents();
    // With the factor RandomCharactor a run goes on with another hero after each level, who is as fit as the last one.
    static void DrawNextHero(BattleData& run);
};
