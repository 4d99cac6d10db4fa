#pragma once

#include <array>
#include <cstdint>

// What stands for chance in a fight: 10,000 values from 1 to 100, drawn one after the other. The servers hold
// the same ones, so neither the rule nor its seed may ever change.
inline constexpr auto BattleRandomTable = [] {
    constexpr int kLag = 31, kFirstUsed = 344;
    std::array<std::uint32_t, kLag> latest{};  // a ring
    latest[0] = 1382775230;
    for (int i = 1; i < kLag; ++i) latest[i] = std::uint64_t{16807} * latest[i - 1] % 2147483647;

    std::array<std::uint8_t, 10'000> table{};
    for (int i = kLag + 3; i < kFirstUsed + static_cast<int>(table.size()); ++i) {
        std::uint32_t value = latest[i % kLag] += latest[(i - 3) % kLag];
        if (i >= kFirstUsed) table[i - kFirstUsed] = 1 + (std::uint64_t{value / 2} * 100 >> 31);
    }
    return table;
}();
