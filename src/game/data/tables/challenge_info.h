// Rules that a task may set for a run, and which of them come together.
#pragma once

#include "game/foundation/random/rg_random.h"

enum class emBattleFactor;

struct ChallengeInfoRow {
    Sprite icon;
    emBattleFactor battleFactor{};
    int difficulty = 0;  // -2 to 3
    int weight = 0;
};
struct ContradictFactorPair {
    emBattleFactor factor, factor2;
};

struct ChallengeInfo {
    std::vector<ChallengeInfoRow> challenges;
    // A column is a pattern: its weight, then a difficulty for each rule to draw. Anything but -2 to 3 is a blank.
    std::vector<std::vector<int>> DifficultyPattern;
    OrderedMap<int, std::vector<ChallengeInfoRow>> difficulty2Chanllenges;
    static const std::vector<ContradictFactorPair> contradictFactors;

    static ChallengeInfo& info();
    static void SetInfo(const ChallengeInfo& table);

    std::vector<emBattleFactor> GetChallenges(RGRandom& random);
    int GetRewardLevel(const std::vector<emBattleFactor>& selectedChallenges) const;
    std::vector<int> GetDifficultyPattern(RGRandom& random) const;
    emBattleFactor GetChallenge(int difficulty, RGRandom& random);
    static bool IsFactorContradict(const std::vector<emBattleFactor>& factors, emBattleFactor newFactor);
    Sprite GetSprite(emBattleFactor factor) const;

    // For editors.
    void Reorder();
    void CheckDifficulty() const;

private:
    const std::vector<ChallengeInfoRow>& OfDifficulty(int difficulty);
};
