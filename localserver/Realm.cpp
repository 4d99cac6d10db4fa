#include "localserver/Realm.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "localserver/PlayerRecordWriter.h"
#include "localserver/Progress.h"

int Realm::duration(long long seconds) const {
    constexpr long long kLongest = 9'999'999;  // that a record can tell
    return static_cast<int>(std::clamp((seconds + speed - 1) / speed, 1LL, kLongest));
}

GamePlayerInfo* Realm::enter(const Island& island) {
    GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    player = GamePlayerInfo();
    player.m_strPlayerID = island.id;
    if (island.name.empty()) return &player;
    if (player.read(island.record, true) != 0) return nullptr;
    player.Calculated_on_basic_data();
    player.m_C_PlayerShipInfoPK.getShipInfoPKFromNetStringNew(island.fleets, player.getMaxActionFleets());
    player.m_iAnnounceState = std::max(1, readNumber(island.loginDay));
    letTimePass(player, *this);
    return &player;
}

void Realm::leave(Island& island) {
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    const PlayerRecordWriter write(player, true);
    island.record = write.record();
    island.place = formatText("%03d%03d", player.m_iWorldPosX, player.m_iWorldPosY);
    island.fleets = write.fleets(player.m_C_PlayerShipInfoPK);
    island.loginDay = std::to_string(player.m_iAnnounceState);
    if (!islands.save(island)) log::error("player %s could not be saved", island.id);
}
