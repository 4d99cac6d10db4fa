#pragma once

#include <array>
#include <charconv>
#include <concepts>
#include <cstring>
#include <string>
#include <string_view>
#include <vector>

// A fight as the show plays it, one ReplayEntry after another; slots are 1 to 6 on the left, 7 to 12 on the
// right. "R-40^" stands for the round and the number of rounds.
//
//   R-40^slot|kind|ships|0|0|0|0|targets           a stack attacks; its targets are joined by ";"
//   R-40^slot|kind + 20|ships|0|0|0|0|targets|fx   what its shot looks like on the other side
//   R-40^hit,hit,...                               what it did; a ReplayHit each, none when nobody was there
//   FF^result                                      0 a draw, 1 won, 2 lost
//
// Kinds are the attacker's class, 31 and 33 for a battleship and a cruiser that fire at one stack only, and
// class + 12 for the sign of a further attack.
//
// The entries stand in one buffer: a long fight writes thousands.
class ReplayList {
public:
    void clear() {
        _texts.clear();
        _ends.clear();
    }
    void add(std::string_view entry) {
        _texts += entry;
        _ends.push_back(_texts.size());
    }

    std::size_t size() const { return _ends.size(); }
    bool empty() const { return _ends.empty(); }
    std::string_view operator[](std::size_t index) const {
        std::size_t begin = index == 0 ? 0 : _ends[index - 1];
        return std::string_view(_texts).substr(begin, _ends[index] - begin);
    }

private:
    std::string _texts;
    std::vector<std::size_t> _ends;
};

// One hit: "slot|code|ships|damage|critical|destroyed|0".
struct ReplayHit {
    int slot;
    int code;   // attacker's class + 4, + 8 when it destroys; 8 opening strike, 17 stun, 18 its end
    int ships;  // that are left
    long long damage = 0;  // as a negative number
    int critical = 0;      // 2: missed
    int destroyed = 0;
};

// A short text put together from numbers and texts without asking the heap for each. There is room for every
// entry and every hit.
class ReplayText {
public:
    template <class... Pieces>
    explicit ReplayText(const Pieces&... pieces) {
        (add(pieces), ...);
    }
    operator std::string_view() const { return {_bytes.data(), _size}; }

private:
    template <std::size_t Size>
    void add(const char (&text)[Size]) {
        add(std::string_view(text, Size - 1));
    }
    void add(std::string_view text) {
        if (text.size() > _bytes.size() - _size) return;
        std::memcpy(_bytes.data() + _size, text.data(), text.size());
        _size += text.size();
    }
    void add(std::integral auto number) {
        char* begin = _bytes.data();
        _size = std::to_chars(begin + _size, begin + _bytes.size(), number).ptr - begin;
    }

    std::array<char, 120> _bytes;
    std::size_t _size = 0;
};
