#include "game/Gameplayerinfo/ShownPlayer.h"

#include <algorithm>
#include <cstdlib>
#include <utility>
#include <vector>

namespace {

using Player = GamePlayerInfo;

// True when one of these members differs; they are the same afterwards.
template <auto... members>
bool renew(Player& shown, const Player& now) {
    if (((shown.*members == now.*members) && ...)) return false;
    ((shown.*members = now.*members), ...);
    return true;
}

struct PartRow {
    Part part;
    bool (*renew)(Player& shown, const Player& now);
};
constexpr PartRow kParts[] = {
    {Part::Account,
     renew<&Player::m_iWorldPosX, &Player::m_iWorldPosY, &Player::m_strNickName, &Player::m_strProfession,
           &Player::m_strVipLevel, &Player::m_strVipValue, &Player::m_strFirstRecharge>},
    {Part::Buildings, renew<&Player::playerBuildingInfo>},
    {Part::Technologies, renew<&Player::playerTechnologyInfo>},
    {Part::Resources, renew<&Player::playerResourcesInfo, &Player::m_iMetalProduce, &Player::m_iOilProduce,
                            &Player::m_iSiliconProduce, &Player::m_iUraniumProduce, &Player::m_iMoneyProduce,
                            &Player::m_iMetalMax, &Player::m_iOilMax, &Player::m_iSiliconMax,
                            &Player::m_iUraniumMax, &Player::m_iMoneyMax, &Player::m_iProtectedResources>},
    {Part::Items, renew<&Player::playerPropInfo>},
    {Part::Offers, renew<&Player::m_arrShop1, &Player::m_arrShop2, &Player::m_arrShop3, &Player::m_arrShop4,
                         &Player::m_c_PlayerConters, &Player::m_bShortcutFlag>},
    {Part::Ships, renew<&Player::playerShipInfo>},
    {Part::Fleets, renew<&Player::m_C_PlayerShipInfoPK>},
    {Part::Attacks, renew<&Player::m_C_AlarmInfo>},
    {Part::Commander, renew<&Player::playerCommanderInfo>},
    {Part::Tasks, renew<&Player::playerTaskInfo>},
    {Part::CheckPoints, renew<&Player::playerCheckPoints>},
    {Part::Gifts, renew<&Player::playerGiftInfo>},
    {Part::Options, renew<&Player::m_C_PlayerConfigInfo>},
    {Part::Alliance, renew<&Player::m_C_PlayerUnionInfo, &Player::m_C_Union>},
    {Part::Arena, renew<&Player::m_strArenaInfo, &Player::m_arrArenaRank>},
    {Part::Notices, renew<&Player::m_C_NoticeInfo>},
    {Part::Friends, renew<&Player::m_arrSocial>},
    {Part::Bookmarks, renew<&Player::m_arrBookmark>},
    {Part::Mail,
     renew<&Player::m_arrMail, &Player::m_arrReport, &Player::m_arrSentMail, &Player::m_arrArenaMail,
           &Player::m_bMailNotice, &Player::m_bUnreadMail, &Player::m_bUnreadReport>},
    {Part::Work, renew<&Player::playerWorkingInfo>},
    {Part::Boosts, renew<&Player::playerBufferInfo>},
};

// The seconds that jobs and boosts had left when the record was read.
std::vector<int*> secondsOf(Player& player) {
    std::vector<int*> seconds;
    auto addJobs = [&](auto& jobs) {
        for (ProductionQueueSlot& job : jobs) seconds.push_back(&job.seconds);
    };
    GamePlayerWorkingInfo& work = player.playerWorkingInfo;
    addJobs(work.buildings);
    addJobs(work.research);
    addJobs(work.items);
    for (GamePlayerWorkingInfo::Queue& line : work.shipLines) addJobs(line);
    for (int& boost : player.playerBufferInfo.seconds) seconds.push_back(&boost);
    return seconds;
}

// What runs on has fewer seconds left in a later record, and is the same as before.
void letTimePass(Player& shown, Player& now) {
    constexpr int kRounded = 2;
    const long long passed = now.m_lParseTime - shown.m_lParseTime;
    shown.m_lParseTime = now.m_lParseTime;
    const std::vector<int*> before = secondsOf(shown), after = secondsOf(now);
    for (std::size_t i = 0; i < before.size(); ++i)
        if (*before[i] > 0 && std::abs(*before[i] - passed - *after[i]) <= kRounded) *before[i] = *after[i];
}

}  // namespace

PlayerParts ShownPlayer::catchUp(const std::string& day) {
    PlayerParts changed;
    auto mark = [&](Part part) { changed.set(static_cast<std::size_t>(part)); };
    letTimePass(_player, player());
    for (const PartRow& row : kParts)
        if (row.renew(_player, player())) mark(row.part);
    if (const int running = runningBoosts(); std::exchange(_boosts, running) > running) mark(Part::Boosts);
    const GamePlayerArena& arena = *GamePlayerArena::sharedGamePlayerArena();
    if (!(_arena == arena)) mark(Part::Arena);
    _arena = arena;
    if (!day.empty() && day != _day) {
        if (!_day.empty()) mark(Part::Day);
        _day = day;
    }
    return changed;
}

bool ShownPlayer::hasBoostEnded() const { return runningBoosts() < _boosts; }

int ShownPlayer::runningBoosts() {
    const auto& seconds = player().playerBufferInfo.seconds;
    return static_cast<int>(std::count_if(seconds.begin(), seconds.end(), [](int whenRead) {
        return whenRead > 0 && player().secondsLeft(whenRead) > 0;
    }));
}
