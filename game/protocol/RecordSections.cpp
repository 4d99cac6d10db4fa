#include "game/protocol/RecordSections.h"

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

// Widths of the old and the new layout; 0 takes the rest.
struct SectionForm {
    RecordSection section;
    std::size_t oldWidth, newWidth;
    int (*read)(GamePlayerInfo& player, std::string_view text);
};
constexpr SectionForm kForms[] = {
    {RecordSection::Items, 108, 219,
     [](GamePlayerInfo& player, std::string_view text) {
         return player.playerPropInfo.getPropInfoFromNetString(text);
     }},
    {RecordSection::Buffs, 77, 91,
     [](GamePlayerInfo& player, std::string_view text) { return player.readBuffs(text); }},
    {RecordSection::Commander, 64, 74,
     [](GamePlayerInfo& player, std::string_view text) {
         return player.playerCommanderInfo.getCommanderInfoFromNetString(text);
     }},
    {RecordSection::Tasks, 85, 89,
     [](GamePlayerInfo& player, std::string_view text) {
         return player.playerTaskInfo.getTaskInfoFromNetString(text);
     }},
    {RecordSection::Gifts, 4, 4,
     [](GamePlayerInfo& player, std::string_view text) {
         return player.playerGiftInfo.getGiftInfoFromNetString(text);
     }},
    {RecordSection::CheckPoints, 176, 256,
     [](GamePlayerInfo& player, std::string_view text) {
         return player.playerCheckPoints.getCheckPointsFromString(text);
     }},
    {RecordSection::Resources, 0, 0,
     [](GamePlayerInfo& player, std::string_view text) {
         return player.playerResourcesInfo.getResourcesInfoFromNetString(text);
     }},
};

}  // namespace

std::optional<std::string_view> readSections(Reply& reply, std::string_view text,
                                             std::initializer_list<RecordSection> sections) {
    for (RecordSection section : sections) {
        const SectionForm& form = kForms[static_cast<int>(section)];
        std::size_t width = hasNewLayouts() ? form.newWidth : form.oldWidth;
        if (width == 0) width = text.size();
        if (text.size() < width || form.read(reply.player, text.substr(0, width)) != 0) {
            reply.unreadable();
            return std::nullopt;
        }
        text.remove_prefix(width);
        if (section != RecordSection::Commander) continue;
        reply.facade.UsercleanPowerMassage();
        reply.facade.UsermakePowerMassage();
    }
    return text;
}

bool applySections(Reply& reply, std::initializer_list<DigitCode> codes,
                   std::initializer_list<RecordSection> sections, std::string_view prompt) {
    if (!acceptResultDigit(reply, std::span(codes.begin(), codes.size()))) return false;
    if (!readSections(reply, std::string_view(reply.body).substr(1), sections)) return false;
    if (!prompt.empty()) reply.facade.addMsgByNo(0, prompt);
    return true;
}
