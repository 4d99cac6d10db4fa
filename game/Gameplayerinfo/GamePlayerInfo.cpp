#include "game/Gameplayerinfo/GamePlayerInfo.h"

#include <algorithm>
#include <cstdlib>

#include "engine/base/Clock.h"
#include "game/core/GameQenHelper.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Catalogue.h"

GamePlayerInfo::GamePlayerInfo() : m_lCreateTime(clock::now()) { srand48(m_lCreateTime); }

// What the first replies to the next player replace anyway stays: fleets, notices, gifts and counters.
void GamePlayerInfo::cleanSharedPlayerInfo() {
    PlayerRecord::clean();
    m_C_Union.cleanSharedUnionInfo();
    m_C_PlayerWorldInfo.cleanSharedPlayerWorldInfo();
    m_C_AlarmInfo.cleanSharedGameAlarmInfo();
    m_strPlayerID.clear();
    m_strArenaInfo.clear();
    for (int* number :
         {&m_iMetalProduce, &m_iOilProduce, &m_iSiliconProduce, &m_iUraniumProduce, &m_iMoneyProduce,
          &m_iMetalMax, &m_iOilMax, &m_iSiliconMax, &m_iUraniumMax, &m_iMoneyMax, &m_iProtectedResources})
        *number = 0;
    for (bool* flag :
         {&m_bTaskNotice, &m_bTaskFlag1, &m_bTaskFlag2, &m_bFleetNotice, &m_bFleetOut, &m_bRepairNeeded,
          &m_bMailNotice, &m_bUnreadMail, &m_bUnreadReport, &m_bShortcutFlag, &m_bBookmarksFetched,
          &m_bSocialListFetched})
        *flag = false;
    for (Rows* rows :
         {&m_arrAllChat, &m_arrUnionChat, &m_arrPrivateChat, &m_arrWorldChat, &m_arrMail, &m_arrReport,
          &m_arrSentMail, &m_arrArenaMail, &m_arrBookmark, &m_arrSocial, &m_arrArenaRank})
        rows->clear();
    for (auto* entries : {&m_arrShop1, &m_arrShop2, &m_arrShop3, &m_arrShop4, &m_arrScoutReport})
        entries->clear();
}

int GamePlayerInfo::initWithNetString(std::string_view record) { return readRecord(record, hasNewLayouts()); }

int GamePlayerInfo::initWithNetStringNew(std::string_view record) { return readRecord(record, true); }

int GamePlayerInfo::readRecord(std::string_view record, bool isNew) {
    PlayerRecord next = *this;
    if (int refused = next.read(record, isNew)) return refused;
    static_cast<PlayerRecord&>(*this) = std::move(next);
    m_lParseTime = clock::now();
    return Calculated_on_basic_data() == 0 ? 0 : -1;
}

int GamePlayerInfo::getPlayerVipLevel() const {
    return std::clamp(readNumber(std::string_view(m_strVipLevel).substr(0, 1)), 0, 9);
}

int GamePlayerInfo::setPlayerVipLevel(int level) {
    if (level < 0 || level > 9) return -1;
    m_strVipLevel = int2str(level);
    return 0;
}

int GamePlayerInfo::getMaxActionFleets() const { return 3 + getPlayerVipLevel() / 2; }

int GamePlayerInfo::setWorldPOS(int x, int y) {
    if (!isWorldCell(x, y)) return -1;
    m_iWorldPosX = x;
    m_iWorldPosY = y;
    return 0;
}

int GamePlayerInfo::setNickName(std::string_view slot) {
    if (slot.size() != 30) return -1;
    m_strNickName = nameFromSlot(slot);
    return 0;
}

int GamePlayerInfo::setPlayerProfession(std::string_view profession) {
    bool isValid = profession.size() == 1;
    m_strProfession = isValid ? profession : "1";
    return isValid ? 0 : -1;
}

int GamePlayerInfo::checkBlackList(std::string_view nickname) const {
    return std::any_of(m_arrSocial.begin(), m_arrSocial.end(), [&](const std::vector<std::string>& entry) {
        return entry.size() >= 2 && entry[0] == nickname && readNumber(entry[1]) == 2;
    });
}

int GamePlayerInfo::Building_Demolition(int number) {
    if (number < GamePlayerBuildingInfo::kFirstPlot || number > GamePlayerBuildingInfo::kLastPlot) return 3;
    if (playerWorkingInfo.checkBuildingWorking(number) == 1) return 1;
    int type = playerBuildingInfo.getBuilding_Int_Type_By_BuildingNO(number);
    if (BuildingLib.text(type - 1, BuildingLib.demolishable) != "TRUE") return 2;
    return playerBuildingInfo.resetBuildingLevel(number);
}

void GamePlayerInfo::CleanMsgBuffer() {
    m_iMsgQuantity = 0;
    m_strMsgBuffer.clear();
}

int GamePlayerInfo::secondsLeft(GamePlayerBufferInfo::Buff buff) const {
    const int seconds = playerBufferInfo.seconds[buff];
    return seconds > 0 ? std::max(secondsLeft(seconds), 0) : 0;
}

int GamePlayerInfo::secondsLeft(int whenRead) const {
    return boundedSum(whenRead, m_lParseTime - clock::now());
}

int GamePlayerInfo::readBuffs(std::string_view record) {
    if (playerBufferInfo.getBufferInfoFromNetString(record) != 0) return -1;
    for (int& seconds : playerBufferInfo.seconds)
        if (seconds > 0) seconds = boundedSum(seconds, clock::now() - m_lParseTime);
    return 0;
}

int GamePlayerInfo::setUpdateTime(long long time) {
    m_lUpdateTime = time;
    return 1;
}

double GamePlayerInfo::getRandom(double low, double high) const {
    return GameQenHelper::getRandom(low, high);
}

std::string GamePlayerInfo::int2str(int number, int width) {
    std::string digits = zeroPadded(std::abs(static_cast<long long>(number)), width);
    return number < 0 ? '-' + digits : digits;
}
