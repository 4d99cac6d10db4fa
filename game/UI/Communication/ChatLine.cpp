#include "game/UI/Communication/ChatLine.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameQenHelper.h"

namespace {

enum Field { kRecipient, kAllianceId, kChannel = 3, kKind, kNickname, kLevel = 7, kText = 12, kFields };
enum Channel { kWorld = 1, kAlliance, kWhisper, kSystem, kMaster, kOwnWhisper };

constexpr Color kOrange{255, 128, 0};

struct Mark {
    const char* key;
    Color color;
};
constexpr Mark kMarks[] = {
    {"chat_world_icon", {0, 255, 0}},   {"chat_alliance_icon", {28, 216, 255}},
    {"chat_whisper_icon", {255, 0, 0}}, {"chat_system_icon", {255, 255, 0}},
    {"chat_gm_icon", {255, 255, 0}},    {"chat_whisper_icon", {255, 0, 0}},
};

// "25 V3" is a speaker of level 25 and VIP level 3.
std::string vipLevel(const std::string& level) {
    const std::size_t at = level.find('V');
    return at == std::string::npos ? "" : level.substr(at + 1);
}

Color vipColor(int level) {
    constexpr Color kColors[] = {
        {220, 240, 100}, {240, 240, 100}, {240, 200, 90}, {240, 180, 75}, {250, 130, 45}};
    return level > 0 ? kColors[std::min((level - 1) / 2, 4)] : Color{255, 255, 255};
}

// What he says. A shared report is its id, a star, and what it is about.
std::string wordsOf(const ChatLine::Record& record, ChatLine& line) {
    const std::vector<std::string> pieces = splitText(record[kText], "*");
    if (record[kKind] != "2" || pieces.size() < 2) return GameQenHelper::fixString(record[kText]);
    line.report = pieces[0];
    line.words.color = kOrange;
    return GameQenHelper::fixString(pieces[1]);
}

}  // namespace

bool isHeard(const ChatLine::Record& record) {
    if (record.size() != kFields) return true;
    const int channel = readNumber(record[kChannel]);
    if (channel == kAlliance && record[kAllianceId] != player().m_C_PlayerUnionInfo.get_UnionID())
        return false;
    return channel < kWorld || channel > kWhisper || !player().checkBlackList(record[kNickname]);
}

ChatLine::ChatLine(const Record& record, Place place) {
    if (record.size() == kFields) compose(record, place);
    if (place == Strip) shorten();
}

void ChatLine::compose(const Record& record, Place place) {
    const int channel = readNumber(record[kChannel]);
    if (channel < kWorld || channel > kOwnWhisper) return;
    const std::string said = wordsOf(record, *this), &name = record[kNickname];
    const std::string gap = place == Strip ? "" : " ";
    mark = {gameText(kMarks[channel - 1].key), kMarks[channel - 1].color};
    isByPlayer = channel != kSystem && channel != kMaster;

    if (channel == kWorld || channel == kAlliance) {
        const std::string vip = place == Page ? vipLevel(record[kLevel]) : "";
        speaker.text = gap + (vip.empty() ? "" : formatText("(Vip%s) ", vip)) + name + ":";
        if (report.empty()) speaker.color = vipColor(readNumber(vip));
        words.text = gap + said;
    } else if (channel == kOwnWhisper) {
        words.text = formatText(" %s: %s", gameText("chat_whisper_to", record[kRecipient]), said);
    } else if (channel == kWhisper && place != Strip) {
        words.text = formatText(" %s: %s", gameText("chat_whisper_from", name), said);
    } else {
        words.text = gap + (channel == kSystem ? "" : name + ":") + said;
    }
}

// The first character and 35 units more, two for each wide character; then dots.
void ChatLine::shorten() {
    constexpr int kUnits = 35;
    const std::string whole = text();
    std::string_view rest = whole;
    if (!rest.empty()) nextCharacter(rest);
    int units = 0;
    while (!rest.empty() && units <= kUnits) units += nextCharacter(rest) < 0x80 ? 1 : 2;
    if (units <= kUnits) return;
    std::size_t kept = whole.size() - rest.size();
    for (Part* part : {&mark, &speaker, &words}) {
        part->text.resize(std::min(part->text.size(), kept));
        kept -= part->text.size();
    }
    words.text += "...";
}
