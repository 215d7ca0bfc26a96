// What the players of one level own, can take, hide behind or wait for. It must be the same on every device once the messages have
// arrived: the ledger compares five times a second, and keeps what differs for longer than that takes.
#pragma once

#include "game/bullets/bomb.h"
#include "game/companions/mount_controller.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/objects/box.h"
#include "game/objects/item_pickable.h"
#include "game/objects/pots.h"
#include "in_a_level.h"

// --- In a device ---

inline void NoteHeroes(std::multiset<std::string>& lines) {
    for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers) {
        const std::string who = "player " + std::to_string(player->netId);
        if (!player->controller) continue;
        std::string held;
        for (const Ref<RGWeapon>& weapon : player->controller->hand->GetAllWeapons()) {
            held += " " + weapon->Name() + "#" + std::to_string(RGGetPath::GetNetId(weapon->object()));
            for (const std::string& fitted : weapon->GetWeaponItems()) held += "+" + fitted;
        }
        lines.insert(who + " holds" + held);
        lines.insert(who + " has coins: " + std::to_string(player->isLocalPlayer ? Coins() : player->battleData->coinValue));
        if (player->controller->mount) lines.insert(who + " rides " + player->controller->mount->Name());
    }
    std::string talents = "talents:";
    for (const emBuff talent : BattleData::data().buffs) talents += " " + std::to_string(int(talent));
    lines.insert(talents);
}

// Keepsakes, and what a box has given up, are each player's own. What somebody else than a hero carries can't be taken, nor a mount's guns.
inline bool IsForAll(const Ref<Object>& thing) {
    const Ref<RGWeapon> weapon = thing->Get<RGWeapon>();
    if (weapon && (weapon->controller || thing->GetInParents<RGMountController>())) return false;
    return !thing->Get<ItemPickable>() && !thing->Get<RGHealthPotBox>() && !thing->GetInParents<RGController>();
}

inline std::string Ledger() {
    std::multiset<std::string> lines;
    if (Scene::Name() != "Scene_Game" || Scene::Loading() || !RGGameInfo::Inst()->isSetUp()) return {};
    lines.insert("level " + std::to_string(Level()));
    NoteHeroes(lines);
    for (const Ref<RGRoomX>& room : MapManager::Instance()->all_room) {
        if (!room) continue;
        lines.insert(room->Name() + " is in state " + std::to_string(room->process));
        for (const Ref<RGBox>& box : room->object()->GetAllInChildren<RGBox>())
            if (!box->Get<BulletBoom>())
                lines.insert(Format("{0} stands at {1}/{2}", {box->object()->Path(), std::to_string(std::lround(2 * box->Position().x)),
                                                              std::to_string(std::lround(2 * box->Position().y))}));
    }
    for (const Ref<ItemInterface>& item : FindAllOfType<ItemInterface>()) {
        const Ref<Object> thing = dynamic_cast<Component&>(*item).object();
        const Ref<Collider> reach = thing->Get<Collider>();
        if (IsForAll(thing))
            lines.insert(Format("{0}#{1}{2}", {thing->name, std::to_string(RGGetPath::GetNetId(thing)),
                                               reach && reach->Enabled() ? " can be used" : " is there"}));
    }
    std::string text;
    for (const std::string& line : lines) text += line + "\n";
    return text;
}

// Tests build side rooms beyond the level.
constexpr float side_rooms = 300;
inline std::vector<Ref<Object>> UsableThings() {
    std::vector<Ref<Object>> found;
    for (const Ref<ItemInterface>& item : FindAllOfType<ItemInterface>()) {
        const Ref<Object> thing = dynamic_cast<Component&>(*item).object();
        const Ref<Collider> reach = thing->Get<Collider>();
        if (reach && reach->Enabled() && IsForAll(thing) && thing->Position().x > side_rooms - 10) found.push_back(thing);
    }
    return found;
}

// What a run remembers of all its players together.
inline std::string SharedRun() {
    const BattleData& run = BattleData::data();
    std::string text = "talents:";
    for (const std::vector<emBuff>& list : {run.buffs, run.buffsAddtion})
        for (const emBuff talent : list) text += " " + NameOf(talent);
    text += ", room for " + std::to_string(run.buffCount) + "\ndrinks:";
    for (const std::string& drink : run.drinks) text += " " + drink;
    return text + "\nmercenary: " + run.mercenary.mercenaryName + " with " + run.mercenary.weapon.weaponName + ", trained " +
           std::to_string(run.mercenary.level) + "\n";
}

// What each device keeps of every player's run, after a level.
inline std::string Records() {
    std::string text;
    for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers) {
        const BattleData& run = player->isLocalPlayer ? BattleData::data() : *player->battleData;
        text += "player " + std::to_string(player->netId) + ": " + JsonUtil::ToJson(run.weapons) + " " + std::to_string(run.coinValue) +
                " " + JsonUtil::ToJson(run.attributeAddition) + " " + std::to_string(run.statueIndex) + "\n";
    }
    return text;
}

// --- In the test ---

class LedgerCheck {
public:
    int compared = 0;               // looks
    std::set<std::string> differs;  // "since 61 s: not player 2: line", which the host has

    // `patience`: seconds that a message may take. One that is lost three times comes after four.
    explicit LedgerCheck(double patience) : patience(patience) {}

    // After every round of turns.
    void Look(Company& company) {
        if (company.Now() < next) return;
        next = company.Now() + .2;
        std::map<int, std::multiset<std::string>> ledgers;  // by player; whoever has no hero there has none
        for (Device* each : company.Running())
            if (const std::string text = each->Ask([] { return Ledger(); }); !text.empty())
                ledgers[each->Ask([] { return NetControllerManager::Inst()->localNetId; })] = LinesOf(text);
        suspicious = false;
        if (ledgers.size() < 2 || !ledgers.contains(1)) return since.clear();
        ++compared;
        std::map<std::string, double> still;
        for (const auto& [player, lines] : ledgers) {
            if (player == 1) continue;
            const std::string name = "player " + std::to_string(player);
            NoteMissing(ledgers[1], lines, "not " + name + ": ", company.Now(), still);
            NoteMissing(lines, ledgers[1], "only " + name + ": ", company.Now(), still);
        }
        since = std::move(still);
        // Restless hands may have changed weapons and back between two looks. In every round they can't.
        if (suspicious) next = company.Now();
    }

private:
    static std::multiset<std::string> LinesOf(const std::string& text) {
        std::multiset<std::string> lines;
        for (const std::string& line : Split(text, '\n'))
            if (!line.empty()) lines.insert(line);
        return lines;
    }
    void NoteMissing(const std::multiset<std::string>& there, const std::multiset<std::string>& here, const std::string& who, double now,
                     std::map<std::string, double>& still) {
        std::vector<std::string> missing;
        std::ranges::set_difference(there, here, std::back_inserter(missing));
        for (const std::string& line : missing) {
            const auto known = since.find(who + line);
            const double first = still[who + line] = known == since.end() ? now : known->second;
            suspicious |= now - first > patience;
            if (now - first > 2 * patience) differs.insert(Format("since {0} s: {1}", {std::to_string(int(first)), who + line}));
        }
    }

    const double patience;
    double next = 0;
    bool suspicious = false;
    std::map<std::string, double> since;  // when each difference was first seen
};
