/*
 * Keeps pairs in one vector and finds a key by walking it from the front, so a lookup takes longer
 * the more entries there are. New entries come in through set alone, which keeps keys unique.
 */
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Names.h"

namespace engine {

// A small dictionary, text to text, that keeps the order in which keys were first set.
class Dict {
public:
    using Entry = std::pair<std::string, std::string>;

    Dict() = default;
    // A key given twice keeps its first place and takes the last value: a=1, b=2, a=3 becomes a=3,
    // b=2.
    Dict(std::initializer_list<Entry> entries) {
        for (const auto& [key, value] : entries) set(key, value);
    }

    void set(std::string_view key, std::string_view value) {
        if (std::string* known = find(key))
            *known = value;
        else
            entries_.emplace_back(key, value);
    }
    // Empty when the key is missing.
    const std::string& get(std::string_view key) const {
        static const std::string none;
        const std::string* known = find(key);
        return known ? *known : none;
    }
    // The pointer leads into the vector, so adding a key, remove or clear can make it invalid.
    const std::string* find(std::string_view key) const {
        for (const auto& entry : entries_)
            if (entry.first == key) return &entry.second;
        return nullptr;
    }
    std::string* find(std::string_view key) {
        return const_cast<std::string*>(std::as_const(*this).find(key));
    }
    bool contains(std::string_view key) const { return find(key) != nullptr; }
    void remove(std::string_view key) {
        std::erase_if(entries_, [&](const Entry& entry) { return entry.first == key; });
    }
    void clear() { entries_.clear(); }
    bool empty() const { return entries_.empty(); }
    std::size_t size() const { return entries_.size(); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }
    // Order counts: a=1, b=2 differs from b=2, a=1.
    bool operator==(const Dict&) const = default;

private:
    std::vector<Entry> entries_;
};

}  // namespace engine
