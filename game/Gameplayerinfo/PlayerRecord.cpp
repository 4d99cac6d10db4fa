#include "game/Gameplayerinfo/PlayerRecord.h"

#include <algorithm>

#include "game/Gameplayerinfo/SectionWidths.h"
#include "game/core/HelperX.h"
#include "game/core/RecordCutter.h"

namespace {

constexpr std::size_t kShortestRecord = 510;
constexpr std::string_view kWrongLength = "the length of DBString is Error!";

std::string wrongSection(int begin, std::size_t length, std::string_view text) {
    return formatText("%s %d %d %s ", kWrongLength, begin, length, text);
}

}  // namespace

void PlayerRecord::clean() {
    m_iWorldPosX = m_iWorldPosY = 0;
    for (std::string* text : {&m_strRecordVersion, &m_strProfession, &m_strVipLevel, &m_strVipValue,
                              &m_strFirstRecharge, &m_strNickName, &m_strMsgBuffer})
        text->clear();
    m_iMsgQuantity = 0;
    playerBuildingInfo.cleanSharedBuildingInfo();
    playerResourcesInfo.cleanSharedResourcesInfo();
    playerShipInfo.cleanSharedShipInfo();
    playerWorkingInfo.cleanSharedWorkingInfo();
    playerTechnologyInfo.cleanSharedTechnologyInfo();
    playerCheckPoints.cleanCheckPoints();
    playerBufferInfo.cleanSharedBufferInfo();
    playerPropInfo.cleanSharedPropInfo();
    playerCommanderInfo.cleanSharedCommanderInfo();
    playerTaskInfo.cleanSharedTaskInfo();
    m_C_PlayerConfigInfo.cleanSharedConfigInfo();
    m_C_PlayerUnionInfo.cleanSharedPlayerUnionInfo();
}

void PlayerRecord::readHead(RecordCutter& cut) {
    cut.skip(10);
    m_iWorldPosX = cut.digits(3);
    m_iWorldPosY = cut.digits(3);
    m_strUpdateTime = cut.text(10);
    m_lUpdateTime = readLong(m_strUpdateTime);
    m_strRecordVersion = cut.text(1);
    m_strProfession = cut.text(1);
    m_strVipLevel = cut.text(1);
    m_strVipValue = cut.text(6);
    m_strFirstRecharge = cut.text(1);
    m_strNickName = cut.name(30);
}

// A head of fixed width, then "resources*ships*" and a block of slices: all of them in the old layout or all
// in the new one.
int PlayerRecord::read(std::string_view record, bool isNew) {
    if (record.size() < kShortestRecord) return -1;
    auto refuse = [&](int line, std::string_view message = kWrongLength) {
        if (isNew) reportRecordLength("Gameplayerinfo/GamePlayerInfo", "initWithNetStringNew", line, message);
        return -1;
    };
    if (!isNew) clean();

    RecordCutter cut(record);
    readHead(cut);
    playerBuildingInfo.getBuildingInfoFromNetString(cut.view(width::kBuildings.in(false)));
    int variant = isNew ? readNumber(m_strRecordVersion) : kOldLayout;
    bool isOld = variant == kOldLayout;
    playerTechnologyInfo.getTechnologyInfoFromNetStringNew(cut.view(width::kTechnologies.in(isOld)), variant);
    playerCheckPoints.getCheckPointsFromStringNew(cut.view(width::kCheckPoints.in(isOld)), variant);

    int begin = isOld ? 422 : 504;
    std::string resources = cut.until("*");
    if (!cut.fits()) return refuse(__LINE__, wrongSection(begin, record.size(), record.substr(begin)));
    if (playerResourcesInfo.getResourcesInfoFromNetString(resources) != 0) {
        refuse(__LINE__, wrongSection(begin, resources.size(), resources));
        return begin;
    }
    std::string ships = cut.until("*");
    if (!cut.fits()) return refuse(__LINE__);
    if (playerShipInfo.getShipInfoFromNetStringNew(ships, variant) != 0)
        return refuse(__LINE__,
                      isOld ? kWrongLength : " unpack playerShipInfo err.the length of DBString is Error!");

    if (readSlices(cut, variant, isNew) != 0) return refuse(__LINE__);
    if (readPrompts(cut, isNew) != 0) return -1;
    if (isNew && isOld) m_strRecordVersion = "2";
    return 0;
}

int PlayerRecord::readSlices(RecordCutter& cut, int variant, bool isNew) {
    bool isOld = variant == kOldLayout;
    auto slice = [&](std::string_view name, SectionWidth width) {
        std::string_view text = cut.view(width.in(isOld));
        if (isNew) HelperX::gameCCLog("%s[%s]", name, text);
        return text;
    };
    return playerWorkingInfo.getWorkingInfoFromNetStringNew(slice("playerWorkingInfo", width::kJobs),
                                                            variant) ||
           playerBufferInfo.getBufferInfoFromNetStringNew(slice("playerBufferInfo", width::kBuffs),
                                                          variant) ||
           playerPropInfo.getPropInfoFromNetStringNew(slice("playerPropInfo", width::kItems), variant) ||
           playerCommanderInfo.getCommanderInfoFromNetStringNew(
               slice("playerCommanderInfo", width::kCommander), variant) ||
           playerTaskInfo.getTaskInfoFromNetStringNew(slice("playerTaskInfo", width::kTasks), variant) ||
           playerGiftInfo.getGiftInfoFromNetString(slice("playerGiftInfo", width::kGifts)) ||
           m_C_PlayerConfigInfo.getConfigInfoFromNetString(slice("m_C_PlayerConfigInfo", width::kOptions)) ||
           m_C_PlayerUnionInfo.getPlayerUnionInfoFromString(
               slice("m_C_PlayerUnionInfo", width::kMembership)) ||
           (!isOld &&
            m_c_PlayerConters.getContersFromNetString(slice("m_c_PlayerConters", width::kCounters), variant));
}

// A record may end without them.
int PlayerRecord::readPrompts(RecordCutter& cut, bool isNew) {
    m_iMsgQuantity = 0;
    m_strMsgBuffer.clear();
    if (cut.left() < 2) return 0;
    m_iMsgQuantity = std::max(cut.digits(2), 0);
    if (isNew) HelperX::gameCCLog("m_iMsgQuantity[%d]", m_iMsgQuantity);
    m_strMsgBuffer = cut.text(3 * m_iMsgQuantity);
    return cut.fits() ? 0 : -1;
}
