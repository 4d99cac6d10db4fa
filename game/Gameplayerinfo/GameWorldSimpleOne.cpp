#include "game/Gameplayerinfo/GameWorldSimpleOne.h"

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/HelperX.h"
#include "game/core/RecordCutter.h"

namespace {

// 1 friend, 2 blacklisted, 0 neither; the last entry about a player counts.
int relationTo(const std::string& nickname) {
    int relation = 0;
    for (const std::vector<std::string>& entry : GamePlayerInfo::sharedGamePlayerInfo()->m_arrSocial) {
        if (entry.size() < 2 || entry[0] != nickname) continue;
        int kind = readNumber(entry[1]);
        if (kind == 1 || kind == 2) relation = kind;
    }
    return relation;
}

}  // namespace

int GameWorldSimpleOne::getGameWorldSimpleOneBySTDLib(int x, int y) {
    cleanGameWorldSimpleOne();
    const int result = getGameWorldListOneBySTDLib(x, y);
    isOwn = isMarked;
    return result;
}

int GameWorldSimpleOne::getGameWorldSimpleOneByNetString(std::string_view record) {
    constexpr int kLongestName = 28, kLongestAlliance = 18;
    if (record.size() <= 68 || readNumber(record.substr(9, 2)) > kLongestName ||
        readNumber(record.substr(48, 2)) > kLongestAlliance)
        return -1;
    cleanGameWorldSimpleOne();
    RecordCutter cut(record);
    int x = cut.digits(3);
    int y = cut.digits(3);
    kind = cut.digits(1);
    level = cut.digits(2);
    name = cut.name(2 + kLongestName);
    rank = cut.digits(2);
    power = cut.digits(7);
    allianceName = cut.name(2 + kLongestAlliance);
    isProtected = cut.digits(1) == 1;
    gender = cut.left() > 0 ? cut.text(1) : "1";

    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    std::string ownAlliance = nameFromSlot(player.m_C_PlayerUnionInfo.get_UnionNickName());
    HelperX::gameCCLog("%s, %s", allianceName, ownAlliance);
    standAt(x, y);
    picture = kPlayerIslandPicture;
    isOwn = x == player.m_iWorldPosX && y == player.m_iWorldPosY;
    isAlly = !allianceName.empty() && allianceName == ownAlliance;
    relation = relationTo(name);
    return 0;
}
