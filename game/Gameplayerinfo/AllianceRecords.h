#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

// Entries of an alliance's lists, as the server writes them one after the other. Names stand in their slot of
// 30 characters, see nameFromSlot.

struct AllianceMemberRecord {
    static constexpr std::size_t kWidth = 55;
    static constexpr char kLeader = '1', kDeputy = '2', kMember = '3';

    static std::vector<AllianceMemberRecord> list(std::string_view text);
    std::string text() const;

    char duty = kMember;
    std::string name;
    int level = 0;
    int power = 0;
    long long time = 0;  // of the last login or change, by the server's clock
    int donation = 0;    // in all
};

struct AllianceApplicationRecord {
    static constexpr std::size_t kWidth = 39;

    // The list begins with the number of its entries.
    static std::vector<AllianceApplicationRecord> list(std::string_view text);
    std::string text() const;

    std::string name;
    int level = 0;
    int power = 0;
};

// A number held within the width of its field.
std::string fixedNumber(int number, int width);
