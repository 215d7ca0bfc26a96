// What a player does at home between two runs: he takes what is his, and spends what he has as somebody sensible would.
#pragma once

#include <map>

#include "game/foundation/lists/heroes_and_pets.h"
#include "game/game.h"

class RGController;

// It doesn't walk from one thing to the next, but goes through their windows and the functions behind them, and only where a door is open.
// So prices and conditions are the true ones.
class Household {
public:
    explicit Household(bool spends) : spends(spends) {}

    emHero hero = emHero::Knight;  // whom he plays: always the one whom he got last

    void ComeHome();                                  // from a run, with all that he has met there
    bool RunErrand(const Ref<RGController>& player);  // the next one of this evening; false: there is none left
    // What was new since the last time, by its kind: "bought", "built", "researched", "forged", "planted", and what was met for the first
    // time.
    std::map<std::string, std::vector<std::string>> TakeNews() { return std::exchange(news, {}); }
    int spent = 0;  // gems

private:
    struct Wish {
        std::string name;
        int price = 0;
        std::function<void()> buy;
    };
    using Wishes = std::vector<Wish>;

    // Each does one thing and answers true, or has nothing left to do.
    bool TakeLetters();
    bool TakePost();
    bool TakeBounty();
    bool Research();
    bool BuildPiece();
    bool UseTicket();
    bool Garden();
    bool Sow();
    bool Forge();
    bool Mend();
    bool Buy();

    Wishes Heroes();
    Wishes Trainings();
    Wishes ForTheHouse();
    Wishes Luxuries();

    void News(const std::string& kind, const std::string& name);
    void Press(const char* class_name, int times);

    bool spends;
    Ref<RGController> player;
    std::size_t errand = 0;
    int aim = 0;  // he saves for one thing at a time, of another kind after each purchase
    std::set<int> tended;
    int tickets_used = 0, refusals = 0;
    bool forged_today = false;
    std::map<std::string, std::set<std::string>> known;
    std::map<std::string, std::vector<std::string>> news;
};
