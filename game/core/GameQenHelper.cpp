/*
 * Builds and checks the signed messages of the network protocol, and prepares error texts and
 * numbers for display. A message is a head, a body and a signature over date and body; sending and
 * checking use the same signature method, so both sides of it change together. Error codes are
 * first reduced to a shared code and then looked up in the text loader. All of this works on the
 * arguments, the build settings and the loaded texts, without state of its own.
 */
#include "game/core/GameQenHelper.h"

#include "game/core/BuildSettings.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/Md5.h"
#include "game/core/NetMsgHead.h"
#include "game/core/RecordCutter.h"

namespace {

std::string head(std::string_view prefix, std::string_view body, std::string_view dateTime,
                 std::string_view id) {
    // The length counts bytes, not characters, and is padded to four digits: a body of 3 bytes
    // gives "0003". It keeps that width up to 9999 bytes.
    return formatText("%s%04d%s%s00", prefix, body.size(), dateTime, id);
}

// Codes that share one text.
struct CodeGroup {
    std::string_view codes;
    std::string_view text;
};
constexpr CodeGroup kCodeGroups[] = {
    {"17 20 22 24 33 34 89 B1", "17"},
    {"70 71 75 90 91 92 93 94 95 96 97 98 99", "70"},
    {"A0 A1 A2 B2 B4 B5", "A0"},
};

std::string_view textOfCode(std::string_view code) {
    // The groups are searched as plain text, where "7" would be found inside "17" and an empty
    // code at the very start. Two characters without a blank can match only a whole entry: "89"
    // gives "17", and "D6", which is in no group, stays as it is.
    if (code.size() != 2) return code;
    for (const CodeGroup& group : kCodeGroups)
        if (group.codes.find(code) != std::string_view::npos) return group.text;
    return code;
}

// The digits behind the point are cut, not rounded.
struct ShortForm {
    int from;
    const char* format;
    int unit;
    // The worth of one step in the last digit shown. It has to suit the format: 10'000 within a
    // unit of 1'000'000 leaves two digits, hence "%02d".
    int fraction;
};
// Sorted from large to small, because the first row that fits is used. Formats without a point
// ignore the second value, but it is still computed, so their fraction is 1 and not 0.
constexpr ShortForm kShortForms[] = {
    {1'000'000'000, "%d.%02dB", 1'000'000'000, 10'000'000},
    {100'000'000, "%dM", 1'000'000, 1},
    {10'000'000, "%d.%01dM", 1'000'000, 100'000},
    {1'000'000, "%d.%02dM", 1'000'000, 10'000},
    {100'000, "%dK", 1'000, 1},
    {10'000, "%d.%01dK", 1'000, 100},
    {1'000, "%d.%02dK", 1'000, 10},
};

}  // namespace

std::string GameQenHelper::getSendNetMsg(std::string_view prefix, std::string_view id,
                                         std::string_view body) {
    // Fetched once, since head and signature must carry the same second; otherwise the signature
    // would not fit the date in the head.
    std::string dateTime = GetDateTime1();
    return head(prefix, body, dateTime, id) + std::string(body) + signature(dateTime, body);
}

std::string GameQenHelper::getSendNetMsgLong(std::string_view prefix, int id, std::string_view body) {
    // This form carries no signature. The id is padded, so 7 becomes "07".
    return head(prefix, body, GetDateTime1(), zeroPadded(id, 2)) + std::string(body);
}

std::string GameQenHelper::signature(std::string_view dateTime, std::string_view body) {
    std::string signedText = buildSettings().signaturePrefix;
    // The receiver has to join prefix, date, body and suffix in this same order to reach the same
    // digest.
    signedText.append(dateTime).append(body).append(buildSettings().signatureSuffix);
    std::uint8_t digest[16];
    md5_calc_64(digest, signedText.data(), signedText.size());
    std::string bytes(reinterpret_cast<const char*>(digest), sizeof digest);
    return bytes.substr(0, bytes.find('\0'));
}

bool GameQenHelper::checkMd5Str(std::string_view message) {
    NetMsgHead head(message);
    // A negative length is refused before the cast below, which would turn it into a huge one.
    if (message.size() < NetMsgHead::size || head.bodyLength < 0) return false;
    std::string_view rest = message.substr(NetMsgHead::size);
    auto length = static_cast<std::size_t>(head.bodyLength);
    // A body that was cut short ends here; substr would throw for a start beyond the end.
    if (rest.size() < length) return false;
    // Everything behind the body is compared, so surplus bytes at the end fail too.
    return rest.substr(length) == signature(head.dateTime, rest.substr(0, length));
}

std::string GameQenHelper::GetDateTime1(long long epochSeconds) {
    std::tm now = clock::localTime(epochSeconds);
    // tm_year counts from 1900 and tm_mon from 0, so a tm_mon of 0 is written as "01". The result
    // has 14 digits for a year of four.
    return formatText("%04d%02d%02d%02d%02d%02d", now.tm_year + 1900, now.tm_mon + 1, now.tm_mday,
                      now.tm_hour, now.tm_min, now.tm_sec);
}

std::string GameQenHelper::getDicStr(const Dict& dictionary, std::string_view separator) {
    std::vector<std::string> pieces;
    // Keys and values are joined alike: a=1 and b=2 with the separator "," become "a,1,b,2".
    for (const auto& [key, value] : dictionary) {
        pieces.push_back(key);
        pieces.push_back(value);
    }
    return joinText(pieces, separator);
}

std::string GameQenHelper::getNetErrorCode(std::string_view code) {
    return GameBaseTextLoader::sharedGameBaseTextLoader()->getTextWithKey("netretcode_" +
                                                                          std::string(textOfCode(code)));
}

std::string GameQenHelper::errorText(const Dict& error) {
    const std::string code = error.get("_Net_RetCode"), said = error.get("retData");
    // Only for D6 does the reply's own text count, and only if it says more than the code itself.
    // In other cases the text comes from the tables.
    return code == "D6" && !said.empty() && said != code ? said : getNetErrorCode(code);
}

std::string GameQenHelper::getUINumber(int number) {
    for (const ShortForm& form : kShortForms)
        if (number >= form.from)
            return formatText(form.format, number / form.unit, number % form.unit / form.fraction);
    return getStrFromInt(number);
}

std::string GameQenHelper::getStrFromInt(int number) { return std::to_string(number); }

std::string GameQenHelper::getStrFromIntForLen(int number, int width) { return zeroPadded(number, width); }
