/*
 * Draws the set of rules for a run, reading its rows and patterns at the first call of info() into
 * one shared table. GetChallenges draws a pattern by weight, which yields a list of difficulties,
 * and then draws one rule by weight for each. A rule that is already drawn or contradicts one that
 * is gets drawn again, so each choice depends on those before it. The rows are grouped by
 * difficulty when first asked for. A content check walks through the possible orders of drawing to
 * find patterns that could get stuck.
 */
#include "game/data/tables/challenge_info.h"
#include "game/foundation/lists/talents_and_factors.h"

#include "engine/content/checks.h"

using enum emBattleFactor;

static constexpr int most_tries = 1000;  // of a draw, before the first that will do is taken

// Each pair stands here once, as IsFactorContradict looks at it from both sides. A factor may
// appear in several pairs, as LackHp does.
const std::vector<ContradictFactorPair> ChallengeInfo::contradictFactors = {
    {BadLuck, GoodLuck},          {LessBuff, MoreBuff}, {LessChoice, MoreChoice}, {FastShooter, SlowShooter},
    {LackEnergy, InfiniteEnergy}, {Tiny, Huge},         {DoubleCd, HalfCd},       {HardShield, RandomCharactor},
    {LackHp, RandomCharactor},    {LackHp, Tenacious},  {LackHp, Huge},
};

namespace {

struct PatternRow {  // of content/tables/challenge_patterns.csv
    int weight = 0;
    std::vector<int> difficulties;
};

// Empty until info() or SetInfo() fills it. A static within a function is made at the first call,
// so the order in which source files are initialized doesn't matter.
std::optional<ChallengeInfo>& Table() {
    static std::optional<ChallengeInfo> table;
    return table;
}

// Fills up the columns of patterns shorter than the longest. It must stay outside the range that
// IsDifficulty accepts, or the padding would be drawn as a rule.
constexpr int blank = 9;
bool IsDifficulty(int value) { return value >= -2 && value <= 3; }
bool Holds(const std::vector<emBattleFactor>& factors, emBattleFactor factor) {
    return std::find(factors.begin(), factors.end(), factor) != factors.end();
}

// Turns the patterns, one to a line, into columns. Weight 5 with {1, 2} and weight 3 with {0}
// become the rows {5, 3}, {1, 0} and {2, 9}. Row 0 holds the weights, hence longest + 1 rows.
ChallengeInfo Read() {
    ChallengeInfo table;
    table.challenges = ReadTable<ChallengeInfoRow>("challenges");
    const std::vector<PatternRow> patterns = ReadTable<PatternRow>("challenge_patterns");
    std::size_t longest = 0;
    for (const PatternRow& pattern : patterns) longest = std::max(longest, pattern.difficulties.size());
    table.DifficultyPattern.assign(longest + 1, std::vector<int>(patterns.size(), blank));
    for (std::size_t column = 0; column < patterns.size(); ++column) {
        table.DifficultyPattern[0][column] = patterns[column].weight;
        for (std::size_t i = 0; i < patterns[column].difficulties.size(); ++i)
            table.DifficultyPattern[i + 1][column] = patterns[column].difficulties[i];
    }
    return table;
}

}  // namespace

RECORD(ChallengeInfoRow) { FIELDS(icon, battleFactor, difficulty, weight); }
RECORD(PatternRow) { FIELDS(weight, difficulties); }

// Not const, since drawing fills difficulty2Chanllenges in the shared table.
ChallengeInfo& ChallengeInfo::info() {
    if (!Table()) Table() = Read();
    return *Table();
}
// Replaces the whole table, along with whatever grouping the given one already carries in
// difficulty2Chanllenges.
void ChallengeInfo::SetInfo(const ChallengeInfo& table) { Table() = table; }

// The groups hold copies of the rows and are built once, while the map is empty. A later change to
// challenges doesn't reach them unless the map is cleared.
const std::vector<ChallengeInfoRow>& ChallengeInfo::OfDifficulty(int difficulty) {
    if (difficulty2Chanllenges.empty())
        for (const ChallengeInfoRow& row : challenges) difficulty2Chanllenges[row.difficulty].push_back(row);
    // Outlives the call, so that a difficulty without rows can be answered by reference too.
    static const std::vector<ChallengeInfoRow> none;
    const auto at = difficulty2Chanllenges.find(difficulty);
    return at == difficulty2Chanllenges.end() ? none : at->second;
}

// Picks a column by the weights in row 0 and reads down it from row 1, leaving out blanks. A
// column of {5, 1, 9} gives {1}. Without patterns the answer is empty, and so no rules are drawn.
std::vector<int> ChallengeInfo::GetDifficultyPattern(RGRandom& random) const {
    std::vector<int> difficulties;
    if (DifficultyPattern.empty() || DifficultyPattern[0].empty()) return difficulties;
    const int column = RandomUtil::GetRandomWeightIndex(DifficultyPattern[0], random);
    for (std::size_t row = 1; row < DifficultyPattern.size(); ++row)
        if (const int value = DifficultyPattern[row][column]; IsDifficulty(value)) difficulties.push_back(value);
    return difficulties;
}

// Takes the weights off r until it falls below 0. With weights 2 and 3, r is 0 to 4: 0 and 1 give
// the first row, 2 to 4 the second. ChallengeBegin is the answer when the difficulty has no rows.
emBattleFactor ChallengeInfo::GetChallenge(int difficulty, RGRandom& random) {
    const std::vector<ChallengeInfoRow>& rows = OfDifficulty(difficulty);
    if (rows.empty()) return ChallengeBegin;
    int sum = 0;
    for (const ChallengeInfoRow& row : rows) sum += row.weight;
    int r = random.Range(0, sum);
    for (const ChallengeInfoRow& row : rows)
        if ((r -= row.weight) < 0) return row.battleFactor;
    return ChallengeBegin;
}

// With Tiny among the factors, Huge is refused through factor2, and the other way round through
// factor. Drawing the same factor twice is no contradiction here; GetChallenges tests for that
// itself.
bool ChallengeInfo::IsFactorContradict(const std::vector<emBattleFactor>& factors, emBattleFactor newFactor) {
    return std::any_of(contradictFactors.begin(), contradictFactors.end(), [&](const ContradictFactorPair& pair) {
        return (pair.factor == newFactor && Holds(factors, pair.factor2)) || (pair.factor2 == newFactor && Holds(factors, pair.factor));
    });
}

std::vector<emBattleFactor> ChallengeInfo::GetChallenges(RGRandom& random) {
    std::vector<emBattleFactor> drawn;
    const auto fits = [&](emBattleFactor factor) { return !Holds(drawn, factor) && !IsFactorContradict(drawn, factor); };
    for (int difficulty : GetDifficultyPattern(random)) {
        emBattleFactor factor = GetChallenge(difficulty, random);
        // Each new try takes another number from the caller's random stream, so how far the stream
        // moves depends on how many draws were refused.
        for (int tries = 0; !fits(factor) && tries < most_tries; ++tries) factor = GetChallenge(difficulty, random);
        if (!fits(factor)) {
            LogError("Hardly any rule of difficulty " + std::to_string(difficulty) + " goes with the others");
            const std::vector<ChallengeInfoRow>& rows = OfDifficulty(difficulty);
            // Chance has failed, so the weights no longer count: the first row in table order that
            // fits is taken.
            const auto any = std::find_if(rows.begin(), rows.end(), [&](const ChallengeInfoRow& row) { return fits(row.battleFactor); });
            // Nothing of this difficulty fits, so the set comes out shorter than its pattern.
            if (any == rows.end()) continue;
            factor = any->battleFactor;
        }
        drawn.push_back(factor);
    }
    return drawn;
}

// Every set is worth the same, however hard.
int ChallengeInfo::GetRewardLevel(const std::vector<emBattleFactor>&) const { return 4; }

// The first row with the factor decides; a factor without a row gets an empty sprite.
Sprite ChallengeInfo::GetSprite(emBattleFactor factor) const {
    for (const ChallengeInfoRow& row : challenges)
        if (row.battleFactor == factor) return row.icon;
    return {};
}

// Hardest first, and within a difficulty in the order of the enum. Groups that OfDifficulty has
// already built keep their old order.
void ChallengeInfo::Reorder() {
    std::stable_sort(challenges.begin(), challenges.end(), [](const ChallengeInfoRow& a, const ChallengeInfoRow& b) {
        return a.difficulty != b.difficulty ? a.difficulty > b.difficulty : a.battleFactor < b.battleFactor;
    });
}
// Adds up a pattern's weight for each time a difficulty occurs in it: weight 5 with difficulty 1
// twice counts 10 for it.
void ChallengeInfo::CheckDifficulty() const {
    OrderedMap<int, int> times;
    for (std::size_t row = 1; row < DifficultyPattern.size(); ++row)
        for (std::size_t column = 0; column < DifficultyPattern[row].size(); ++column)
            if (IsDifficulty(DifficultyPattern[row][column])) times[DifficultyPattern[row][column]] += DifficultyPattern[0][column];
    for (const auto& [difficulty, count] : times) Log("Difficulty:" + std::to_string(difficulty) + ", Times:" + std::to_string(count));
}

// Whatever was drawn before it, each rule of a pattern must still find one of its difficulty that goes with the others.
static const bool checked =
    AddTableCheck<ChallengeInfoRow>("challenges") && AddTableCheck<PatternRow>("challenge_patterns") &&
    AddContentCheck("challenges", [](ContentReport& report) {
        // Reads a table of its own, so that the check neither fills nor alters the shared one.
        const ChallengeInfo table = Read();
        std::vector<emBattleFactor> drawn;
        // Tells whether some order of draws leaves a place in the pattern that no row can fill. It
        // tries each row that could be drawn at this place and goes on to the next with it in
        // drawn. It is a std::function because it calls itself.
        std::function<bool(const std::vector<int>&, std::size_t)> stuck = [&](const std::vector<int>& pattern, std::size_t at) {
            if (at == pattern.size()) return false;
            bool any = false;
            for (const ChallengeInfoRow& row : table.challenges) {
                // The same test as in GetChallenges, but rows without weight are left out too, as
                // a weighted draw can't reach them.
                if (row.difficulty != pattern[at] || row.weight <= 0 || Holds(drawn, row.battleFactor) ||
                    ChallengeInfo::IsFactorContradict(drawn, row.battleFactor))
                    continue;
                any = true;
                drawn.push_back(row.battleFactor);
                const bool wrong = stuck(pattern, at + 1);
                // Taken off before the result is looked at, so drawn is as it was on either way
                // out and is empty again for the next pattern.
                drawn.pop_back();
                if (wrong) return true;
            }
            return !any;
        };
        int at = 0;
        for (const PatternRow& pattern : ReadTable<PatternRow>("challenge_patterns")) {
            std::vector<int> difficulties;
            // Drops the blanks as GetDifficultyPattern does, so that the check sees what a draw
            // would see.
            std::copy_if(pattern.difficulties.begin(), pattern.difficulties.end(), std::back_inserter(difficulties), IsDifficulty);
            if (stuck(difficulties, 0)) report.Wrong("table/challenge_patterns", at, "The rules that exist can't always fill this pattern");
            ++at;
        }
    });
