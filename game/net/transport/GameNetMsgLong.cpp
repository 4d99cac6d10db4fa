#include "game/net/transport/GameNetMsgLong.h"

#include <algorithm>
#include <vector>

#include "engine/service/NotificationCentre.h"
#include "game/core/HelperX.h"
#include "game/core/NetMsgHead.h"
#include "game/core/Notifications.h"
#include "game/core/OneOf.h"

namespace {

// What everybody says may come faster than anybody reads: of so many lines at once the newest stay, and the
// game goes on smoothly. Whoever comes into the game gets as many as the chat shows.
void keepNewestLines(std::vector<NetMsg>& results) {
    constexpr int kLinesAtOnce = 31;
    int lines = 0;
    auto isTooOld = [&](const NetMsg& result) {
        return result.name == notification::longMessage &&
               isOneOf(NetMsgHead(result.data).id, {"93", "96"}) && ++lines > kLinesAtOnce;
    };
    std::reverse(results.begin(), results.end());
    std::erase_if(results, isTooOld);
    std::reverse(results.begin(), results.end());
}

}  // namespace

void GameNetMsgLong::addSysMsg(std::string_view name, std::string_view data,
                               std::shared_ptr<const NetSource> source) {
    // The data may be a private line of a player: only its length is logged.
    HelperX::gameCCLog("add long msg pool msgID[%s]data[%d]", name, data.size());
    _results.add({std::string(name), std::string(data), std::move(source)});
}

void GameNetMsgLong::msgSendscheduleUpdate(float) {
    std::vector<NetMsg> results = _results.take();
    keepNewestLines(results);
    for (const NetMsg& result : results) {
        if (!result.wanted()) continue;
        HelperX::gameCCLog(result.data.empty() ? "Long Send Notify2" : "Long Send Notify1");
        NotificationCentre::sharedNotificationCentre()->postNotification(result.name, result.data);
    }
}

void GameNetMsgLong::cleanGameNetMsgLong() {
    _results.take();
    HelperX::gameCCLog("GameNetMsgLong:recvdata memset[0x00]");
}
