/*
 * Reads and writes the fixed-width entries of an alliance's member and application lists. There
 * are no separators, so the order and widths in each list function must match its text function
 * and add up to kWidth: 1 + 30 + 2 + 7 + 10 + 5 make 55 for a member.
 */
#include "game/Gameplayerinfo/AllianceRecords.h"

#include <algorithm>

#include "game/core/RecordCutter.h"

namespace {

constexpr std::size_t kNameWidth = 30;

}  // namespace

std::string fixedNumber(int number, int width) {
    // A width of 2 gives an end of 100, so 250 is written as 99 and -5 as 00. A longer number
    // would shift the fields after it.
    long long end = 1;
    for (int digit = 0; digit < width; ++digit) end *= 10;
    return zeroPadded(std::clamp<long long>(number, 0, end - 1), width);
}

std::vector<AllianceMemberRecord> AllianceMemberRecord::list(std::string_view text) {
    std::vector<AllianceMemberRecord> members;
    // A tail shorter than one entry is ignored: 120 characters give two members.
    for (RecordCutter cut(text); cut.left() >= kWidth;) {
        AllianceMemberRecord& member = members.emplace_back();
        member.duty = cut.view(1)[0];
        member.name = cut.text(kNameWidth);
        member.level = cut.digits(2);
        member.power = cut.digits(7);
        member.time = readLong(cut.view(10));
        member.donation = cut.digits(5);
    }
    return members;
}

std::string AllianceMemberRecord::text() const {
    // The name goes out as it is held, so the entry has its full width only while the name fills
    // its 30 characters.
    return duty + name + fixedNumber(level, 2) + fixedNumber(power, 7) + formatText("%10ld", time) +
           fixedNumber(donation, 5);
}

std::vector<AllianceApplicationRecord> AllianceApplicationRecord::list(std::string_view text) {
    std::vector<AllianceApplicationRecord> applications;
    RecordCutter cut(text);
    // The leading count is skipped unread; the length of the text decides how many entries come
    // out.
    for (cut.skip(1); cut.left() >= kWidth;) {
        AllianceApplicationRecord& application = applications.emplace_back();
        application.name = cut.text(kNameWidth);
        application.level = cut.digits(2);
        application.power = cut.digits(7);
    }
    return applications;
}

std::string AllianceApplicationRecord::text() const {
    return name + fixedNumber(level, 2) + fixedNumber(power, 7);
}
