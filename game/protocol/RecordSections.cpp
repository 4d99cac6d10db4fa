/*
 * Cuts the front of a reply into sections and hands each to the part of the player that parses it.
 * readSections() finds width and parser in one table, moves along the text and stops at the first
 * section that fails. applySections() puts the result digit before that and the prompt after it.
 * Failures are noted in the reply itself, so a handler that gets a negative answer can simply
 * return.
 */
#include "game/protocol/RecordSections.h"

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/Gameplayerinfo/SectionWidths.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

// Makes a plain function out of a member of the player and that member's parser, so both fit into
// one pointer in the table. Buffs are read by the player itself and use a lambda instead.
template <auto record, auto parse>
int read(GamePlayerInfo& player, std::string_view text) {
    return ((player.*record).*parse)(text);
}

// A width of 0 takes the rest.
struct SectionForm {
    RecordSection section;
    SectionWidth width;
    int (*read)(GamePlayerInfo& player, std::string_view text);
};
using Player = GamePlayerInfo;
// readSections() takes the row by the value of the enum and does not look at its section field.
// The rows must therefore stand in the order of RecordSection.
constexpr SectionForm kForms[] = {
    {RecordSection::Items, width::kItems,
     read<&Player::playerPropInfo, &GamePlayerPropInfo::getPropInfoFromNetString>},
    {RecordSection::Buffs, width::kBuffs,
     [](GamePlayerInfo& player, std::string_view text) { return player.readBuffs(text); }},
    {RecordSection::Commander, width::kCommander,
     read<&Player::playerCommanderInfo, &GamePlayerCommanderInfo::getCommanderInfoFromNetString>},
    {RecordSection::Tasks, width::kTasks,
     read<&Player::playerTaskInfo, &GamePlayerTaskInfo::getTaskInfoFromNetString>},
    {RecordSection::Gifts, width::kGifts,
     read<&Player::playerGiftInfo, &GamePlayerGiftInfo::getGiftInfoFromNetString>},
    {RecordSection::CheckPoints, width::kCheckPoints,
     read<&Player::playerCheckPoints, &GamePlayerCheckPoints::getCheckPointsFromString>},
    {RecordSection::Resources,
     {},
     read<&Player::playerResourcesInfo, &GamePlayerResourcesInfo::getResourcesInfoFromNetString>},
};

}  // namespace

std::optional<std::string_view> readSections(Reply& reply, std::string_view text,
                                             std::initializer_list<RecordSection> sections) {
    for (RecordSection section : sections) {
        const SectionForm& form = kForms[static_cast<int>(section)];
        std::size_t width = form.width.current();
        if (width == 0) width = text.size();
        // The length is checked before the parser runs, so no parser gets a section that has been
        // cut short. Parsers answer 0 for success.
        if (text.size() < width || form.read(reply.player, text.substr(0, width)) != 0) {
            reply.unreadable();
            return std::nullopt;
        }
        // With widths of 10 and 20 and a text of 50, the first parser gets characters 0 to 9, the
        // second 10 to 29, and the last 20 are the answer.
        text.remove_prefix(width);
        // What follows the commander's section is done at once, before the next section is read,
        // so it has happened even if a later one does not parse.
        if (section != RecordSection::Commander) continue;
        reply.facade.UsercleanPowerMassage();
        reply.facade.UsermakePowerMassage();
    }
    return text;
}

bool applySections(Reply& reply, std::initializer_list<DigitCode> codes,
                   std::initializer_list<RecordSection> sections, std::string_view prompt) {
    if (!acceptResultDigit(reply, std::span(codes.begin(), codes.size()))) return false;
    // Leaving out the first character is possible because an accepted digit means that the body is
    // not empty.
    if (!readSections(reply, std::string_view(reply.body).substr(1), sections)) return false;
    if (!prompt.empty()) reply.facade.addMsgByNo(0, prompt);
    return true;
}
