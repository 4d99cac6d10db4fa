// Short texts that the game shows by itself, known by codes.

#include <algorithm>
#include <optional>

#include "game/GameplayerOne/GamePlayerTaskOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameQenHelper.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/net/FinishedWork.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/SystemChatLine.h"
#include "game/rules/Prices.h"
#include "game/tables/Catalogue.h"

namespace {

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

// What these texts tell stands in the argument of the request that they answer.
std::string itemText(const char* key, int item) {
    return gameText(key, gameText(formatText("sample_prop_name_%d", item)));
}

std::string itemUsed(GameSysLoginInfo& facade, int) {
    constexpr int kLastUsable = 2022;
    const int item = facade.m_iTransArg1;
    return item >= 1 && item <= kLastUsable ? itemText("use_prop_success", item) : "";
}

std::string skillRaised(GameSysLoginInfo& facade, int) {
    const int skill = facade.m_iTransArg1;
    if (skill < 1 || skill > GamePlayerCommanderInfo::kSkills) return "";
    return gameText("promptSkillLevelUp", gameText(formatText("sample_skill_name_1%02d", skill)),
                    player().playerCommanderInfo.get_commanderSkillLevel(skill));
}

std::string popularityBought(GameSysLoginInfo& facade, int) {
    const int choice = facade.m_iTransArg1;
    if (choice < 1 || choice > 4) return "";
    return gameText("reputation_prompt_success", price::kPopularity[choice - 1].gain);
}

// A task was rewarded, and perhaps a new level reached with it, which the world chat tells too.
std::string taskFinished(GameSysLoginInfo& facade, int newLevel) {
    std::string text;
    if (newLevel > 0) {
        text = exclaimed(gameText("promptBuildFinish", gameText("congratulations"), newLevel), " !!!     ");
        facade.newMsgFromSoketLong("93", systemChatLine(text));
    }
    text += gameText("promptTaskFinish");
    for (const auto& reward : GamePlayerTaskOne::sharedGamePlayerTaskOne2()->rewards)
        if (!reward.name.empty()) text += formatText("%s:%d ", reward.name, reward.amount);
    return text;
}

struct FormedPrompt {
    std::string_view code;
    std::string (*text)(GameSysLoginInfo& facade, int n);  // empty: nothing to say
};
constexpr FormedPrompt kFormed[] = {
    {"EB00", [](GameSysLoginInfo&, int n) { return gameText(formatText("donateSuccess%d", n)); }},
    {"16300", itemUsed},
    {"16400", [](GameSysLoginInfo& facade, int) { return itemText("buyPropPrompt", facade.m_iTransArg1); }},
    {"16500",
     [](GameSysLoginInfo& facade, int) { return itemText("use_prop_success", facade.m_iTransArg1); }},
    {"11110", skillRaised},
    {"11130", popularityBought},
    {"11170",
     [](GameSysLoginInfo&, int) {
         return gameText("player_info_leader_prompt_success", player().playerCommanderInfo.leadershipBonus());
     }},
    {"11171",
     [](GameSysLoginInfo&, int) {
         return gameText("player_info_defend_prompt_success", player().playerCommanderInfo.leadershipBonus());
     }},
    {"11010", taskFinished},
};

// None for a code that no prompt has.
std::optional<std::string> promptText(GameSysLoginInfo& facade, int n, std::string_view code) {
    for (const Prompt& prompt : kPlain)
        if (prompt.code == code) return gameText(prompt.key);
    for (const FormedPrompt& prompt : kFormed)
        if (prompt.code == code) return prompt.text(facade, n);
    return std::nullopt;
}

std::string buildingText(int number, int level) {
    const int type = player().playerBuildingInfo.getBuilding_Int_Type_By_BuildingNO(number);
    return gameText("promptBuildFinish", gameText(BuildingLib.text(type - 1, BuildingLib.nameKey)), level);
}

}  // namespace

std::string finishedWorkText(char kind, int number) {
    const int level = player().playerBuildingInfo.levelOf(number);
    switch (kind) {
        case '4':
            return gameText("promptResearchFinish",
                            gameText(TechnologyLib.text(number - 1, TechnologyLib.nameKey)));
        case '5':
            return buildingText(number, level);
        case '6':
            return gameText("promptProduceFinish", gameText(ServiceLib.text(number - 1, ServiceLib.nameKey)));
        case '7':
            return buildingText(number, level + 1);
        default:
            return gameText("promptProduceFinish",
                            gameText(ShipLib.text(GameQenHelper::getShipIndexByID(number), ShipLib.nameKey)));
    }
}

void GameSysLoginInfo::addMsgAry(const std::string& text) {
    if (std::find(m_pPendingPrompts.begin(), m_pPendingPrompts.end(), text) != m_pPendingPrompts.end())
        return;
    m_pPendingPrompts.push_back(text);
    HelperX::gameCCLog("[%d],[%s]", m_pPendingPrompts.size(), text);
}

void GameSysLoginInfo::removeMsgAry() {
    if (!m_pPendingPrompts.empty()) m_pPendingPrompts.erase(m_pPendingPrompts.begin());
}

void GameSysLoginInfo::addMsgByNo(int n, std::string_view code) {
    HelperX::gameCCLog("消息类型为[%s]", code);
    if (code.size() < 3) return HelperX::gameCCLog("MsgNo [%s]error", code);
    if (const std::optional<std::string> text = promptText(*this, n, code)) {
        if (text->empty()) return;
        HelperX::gameCCLog("消息类型为 [%s]", *text);
        NotificationCentre::sharedNotificationCentre()->postNotification(notification::mainPromptNow, *text);
    } else if (code[0] >= '1' && code[0] <= '7') {
        m_pPendingPrompts.push_back(finishedWorkText(code[0], readNumber(code.substr(1, 3))));
    }
}
