// A map that is walked in the order in which its keys came: random draws that follow it are the same on every machine.
#pragma once

#include <initializer_list>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

// rows holds the pairs and places the index of each key's row; every change has to keep the two in
// step.
template <class Key, class Value, class Hash = std::hash<Key>, class Equal = std::equal_to<Key>> class OrderedMap {
public:
    using value_type = std::pair<Key, Value>;
    using iterator = typename std::vector<value_type>::iterator;
    using const_iterator = typename std::vector<value_type>::const_iterator;

    OrderedMap() = default;
    // Goes through operator[]: of a key given twice the last value counts, at the first one's
    // place.
    OrderedMap(std::initializer_list<value_type> list) {
        for (const auto& [key, value] : list) (*this)[key] = value;
    }

    // An unknown key gets a default Value at the end. The reference lasts only until a key is
    // added or erased, since rows may move.
    Value& operator[](const Key& key) {
        if (auto at = places.find(key); at != places.end()) return rows[at->second].second;
        places.emplace(key, rows.size());
        return rows.emplace_back(key, Value()).second;
    }
    iterator find(const Key& key) {
        auto at = places.find(key);
        return at == places.end() ? rows.end() : rows.begin() + at->second;
    }
    const_iterator find(const Key& key) const { return const_cast<OrderedMap*>(this)->find(key); }
    bool contains(const Key& key) const { return places.count(key) > 0; }
    // Throws std::out_of_range for an unknown key instead of adding it.
    const Value& at(const Key& key) const { return rows[places.at(key)].second; }
    Value& at(const Key& key) { return rows[places.at(key)].second; }

    bool erase(const Key& key) {
        auto at = places.find(key);
        if (at == places.end()) return false;
        const std::size_t place = at->second;
        places.erase(at);
        rows.erase(rows.begin() + place);
        // Rows behind the gap have moved up by one: with a, b, c at 0, 1, 2, erasing a leaves b at
        // 0 and c at 1. This visits every key left, so erasing takes linear time.
        for (auto& [other, row] : places) row -= row > place;
        return true;
    }
    void clear() { rows.clear(), places.clear(); }

    bool empty() const { return rows.empty(); }
    std::size_t size() const { return rows.size(); }
    iterator begin() { return rows.begin(); }
    iterator end() { return rows.end(); }
    const_iterator begin() const { return rows.begin(); }
    const_iterator end() const { return rows.end(); }

    // Order counts: the same pairs added in another order are not equal.
    bool operator==(const OrderedMap& other) const { return rows == other.rows; }

private:
    std::vector<value_type> rows;  // the keys are not to be written
    std::unordered_map<Key, std::size_t, Hash, Equal> places;
};

}  // namespace engine
