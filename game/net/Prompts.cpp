// Short texts that the game shows by itself, known by codes.

#include <algorithm>

#include "game/GameplayerOne/GamePlayerTaskOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameQenHelper.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/SystemChatLine.h"
#include "game/tables/Catalogue.h"

namespace {

const GamePlayerInfo& player() { return *GamePlayerInfo::sharedGamePlayerInfo(); }

struct Prompt {
    std::string_view code;
    const char* key;
};
constexpr Prompt kPlain[] = {
    {"17800", "friend_scene_save_ok"},
    {"17900", "friend_scene_save_ok"},
    {"1096", "AllianceDBAccess loadBysql valid, db error"},
    {"P0B0", "cost_success1"},
    {"P0B1", "cost_fail1"},
    {"P0B3", "netretcode_Pay_Waiting"},
    {"P0BE", "db not cause"},
    {"192C9", "whisper_not_exist1"},
    {"192C8", "whisper_not_exist2"},
    {"17400", "collect_scene_save_ok"},
    {"17500", "collect_scene_save_ok"},
    {"11173", "player_info_leader_prompt_fail"},
};

std::string itemName(int item) { return gameText(formatText("sample_prop_name_%d", item)); }

std::string skillRaised(int skill) {
    if (skill < 1 || skill > GamePlayerCommanderInfo::kSkills) return "";
    return gameText("promptSkillLevelUp", gameText(formatText("sample_skill_name_1%02d", skill)),
                    player().playerCommanderInfo.get_commanderSkillLevel(skill));
}

std::string popularityBought(int choice) {
    constexpr int kGains[] = {20, 80, 400, 1000};
    return choice >= 1 && choice <= 4 ? gameText("reputation_prompt_success", kGains[choice - 1]) : "";
}

// A task was rewarded, and perhaps a new level reached with it, which the whole world may read.
std::string taskFinished(GameSysLoginInfo& facade, int newLevel) {
    std::string text;
    if (newLevel > 0) {
        text = gameText("promptBuildFinish", gameText("congratulations"), newLevel) + " !!!     ";
        facade.newMsgFromSoketLong("93", systemChatLine(text));
    }
    text += gameText("promptTaskFinish");
    for (const auto& reward : GamePlayerTaskOne::sharedGamePlayerTaskOne2()->rewards)
        if (!reward.name.empty()) text += formatText("%s:%d ", reward.name, reward.amount);
    return text;
}

// What the code asks to be said at once; empty when nothing is to be said.
std::string promptText(GameSysLoginInfo& facade, int n, std::string_view code) {
    const int argument = facade.m_iTransArg1;
    for (const Prompt& prompt : kPlain)
        if (prompt.code == code) return gameText(prompt.key);
    if (code == "EB00") return gameText(formatText("donateSuccess%d", n));
    if (code == "16300") return argument >= 1 && argument <= 2022 ? gameText("use_prop_success", itemName(argument)) : "";
    if (code == "16400") return gameText("buyPropPrompt", itemName(argument));
    if (code == "16500") return gameText("use_prop_success", itemName(argument));
    if (code == "11110") return skillRaised(argument);
    if (code == "11130") return popularityBought(argument);
    if (code == "11170") return gameText("player_info_leader_prompt_success", player().playerCommanderInfo.leadershipBonus());
    if (code == "11171") return gameText("player_info_defend_prompt_success", player().playerCommanderInfo.leadershipBonus());
    if (code == "11010") return taskFinished(facade, n);
    return "";
}

// Work that ended while the player was away: its kind, and its number.
std::string workFinished(char kind, int number) {
    const GamePlayerBuildingInfo& buildings = player().playerBuildingInfo;
    switch (kind) {
        case '1':
        case '2':
        case '3':
            return gameText("promptProduceFinish", gameText(ShipLib.text(GameQenHelper::getShipIndexByID(number), ShipLib.nameKey)));
        case '4':
            return gameText("promptResearchFinish", gameText(TechnologyLib.text(number - 1, TechnologyLib.nameKey)));
        case '6':
            return gameText("promptProduceFinish", gameText(ServiceLib.text(number - 1, ServiceLib.nameKey)));
        default:
            return gameText("promptBuildFinish",
                            gameText(BuildingLib.text(buildings.getBuilding_Int_Type_By_BuildingNO(number) - 1,
                                                      BuildingLib.nameKey)),
                            buildings.levelOf(number) + (kind == '7' ? 1 : 0));
    }
}

// Codes of the table above that begin like finished work.
bool isPromptCode(std::string_view code) {
    static constexpr std::string_view kCodes[] = {"16300", "16400", "16500", "11110", "11130", "11170", "11171", "11010"};
    return std::find(std::begin(kCodes), std::end(kCodes), code) != std::end(kCodes) ||
           std::any_of(std::begin(kPlain), std::end(kPlain), [&](const Prompt& prompt) { return prompt.code == code; });
}

}  // namespace

void GameSysLoginInfo::addMsgAry(const std::string& text) {
    if (std::find(m_pPendingPrompts.begin(), m_pPendingPrompts.end(), text) != m_pPendingPrompts.end()) return;
    m_pPendingPrompts.push_back(text);
    HelperX::gameCCLog(true, "[%d],[%s]", m_pPendingPrompts.size(), text);
}

void GameSysLoginInfo::removeMsgAry() {
    if (!m_pPendingPrompts.empty()) m_pPendingPrompts.erase(m_pPendingPrompts.begin());
}

void GameSysLoginInfo::addMsgByNo(int n, std::string_view code) {
    HelperX::gameCCLog(true, "消息类型为[%s]", code);
    if (code.size() < 3) return HelperX::gameCCLog(true, "MsgNo [%s]error", code);
    if (!isPromptCode(code) && code[0] >= '1' && code[0] <= '7') {
        m_pPendingPrompts.push_back(workFinished(code[0], readNumber(code.substr(1, 3))));
        return;
    }
    const std::string text = promptText(*this, n, code);
    if (text.empty()) return;
    HelperX::gameCCLog(true, "消息类型为 [%s]", text);
    NotificationCentre::sharedNotificationCentre()->postNotification(notification::mainPromptNow, text);
}
