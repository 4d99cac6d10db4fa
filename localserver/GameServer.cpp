/*
 * Takes messages from the sockets and turns each into an answer from the tables of requests.
 * receive() hands ids that begin with 9 to the talk, whose connections stay open; the others go
 * through answer(), which checks the signature, calls a door row or answerPlayer(), saves the
 * realm and sends one reply before closing. passTime() moves the world on without a request. Both
 * hold the same mutex, as they share the realm, and both end by pushing the news that has
 * gathered.
 */
#include "localserver/GameServer.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "game/Gameplayerinfo/DataVersion.h"
#include "game/core/GameQenHelper.h"
#include "game/core/NetMsgHead.h"
#include "game/rules/Needs.h"
#include "localserver/Arena.h"
#include "localserver/Deeds.h"
#include "localserver/Neighbours.h"
#include "localserver/Request.h"

namespace {

constexpr std::string_view kDataVersion = "113";

// Never longer than its head can tell: the rest would be taken for another message. Clients take the day that the
// head tells for the server's.
std::string messageOf(long long now, std::string_view id, std::string_view body, std::string_view code) {
    // The second call has an empty body, which is within the limit, so it goes no deeper.
    if (body.size() > NetMsgHead::longestBody) {
        log::error("message %s has %d bytes", id, body.size());
        return messageOf(now, id, "", refusal::kNotNow);
    }
    return formatText("%s%04d%s%s%s", kDataVersion, body.size(), GameQenHelper::GetDateTime1(now), id, code) +
           std::string(body);
}

template <class Row>
const Row* find(std::span<const Row> rows, std::string_view id) {
    auto found = std::find_if(rows.begin(), rows.end(), [&](const Row& row) { return row.id == id; });
    // The pointer leads into the table itself, so the rows must outlive it.
    return found == rows.end() ? nullptr : &*found;
}

const RequestRow* requestRow(std::string_view id) {
    // The families are searched in this order and the first match wins, so an id listed in two of
    // them is answered by the earlier.
    for (auto family :
         {userRequests(), productionRequests(), itemRequests(), commanderRequests(), taskRequests(),
          giftRequests(), fleetRequests(), campaignRequests(), alarmRequests(), worldRequests(),
          mailRequests(), allianceRequests(), memberRequests(), donationRequests(), eliteRequests(),
          noticeRequests(), arenaRequests(), rankingRequests(), purchaseRequests()})
        if (const RequestRow* row = find(family, id)) return row;
    return nullptr;
}

// Newcomers have no way yet into the alliance hall and the arena.
bool isOpen(std::string_view id, const GamePlayerInfo& player) {
    if (id.starts_with('E')) return isAdmitted(player, kHallLevel);
    if (find(arenaRequests(), id)) return isAdmitted(player, kArenaLevel);
    return true;
}

}  // namespace

Answer answerPlayer(Realm& realm, std::string_view id, std::vector<std::string> fields) {
    // The first field names the account, so the list must not be empty.
    Island* island = realm.islands.byId(fields.front());
    if (!island) return {"", refusal::kWrongAccount};
    // Looked up before the island is entered, so an unknown id can return without a leave().
    const RequestRow* row = requestRow(id);
    if (!row) {
        log::error("request %s has no row here: it is refused", id);
        return {"", refusal::kNotNow};
    }
    GamePlayerInfo* player = realm.enter(*island);
    if (!player) return {"", refusal::kUnreadable};
    if (id != "20") player->CleanMsgBuffer();  // who plays has seen what ended
    Request request{std::move(fields), *island, *player, realm};
    const bool isNewcomer = island->name.empty() && id != "20" && id != "21";
    // The handler runs only if both checks pass. A player without a name gets no further than
    // requests 20 and 21.
    Answer answer = isNewcomer             ? Answer{"", refusal::kNoRole}
                    : !isOpen(id, *player) ? Answer{"", refusal::kNotReady}
                                           : row->answer(request);
    // The name is tested afresh, after the handler has run.
    if (!island->name.empty()) realm.leave(*island);
    // Orders for other players, such as those of threaten(), run once this player has been left.
    realm.runOrders();
    return answer;
}

GameServer::GameServer(const Options& options)
    : _faults(options.faults),
      _realm(options.folder, options.speed, options.days),
      _talk(
          _realm,
          [this](int connection, std::string_view id, std::string_view body, std::string_view code) {
              _sockets->send(connection, messageOf(_realm.now, id, body, code));
          },
          [this](int connection) { _sockets->close(connection); }) {
    setDataVersion(kDataVersion);
    settleNeighbours(_realm);
    closeArenaGaps(_realm.islands);
    // What the two steps above have changed is saved before a socket opens.
    _realm.keep();
    std::lock_guard lock(_mutex);  // the first request waits until its server is complete
    _sockets = std::make_unique<MessageServer>(
        [this](int connection, const std::string& message) { receive(connection, message); }, options.port,
        [this](int connection) {
            std::lock_guard lock(_mutex);
            _talk.leave(connection);
        });
    // Still under the lock: a request arriving already waits in receive() until _sockets and the
    // listing are set.
    const std::string port = std::to_string(_sockets->port());
    _realm.listing = "0Farwater|127.0.0.1|" + port + "|127.0.0.1|" + port + "|1|101*";
}

void GameServer::receive(int connection, const std::string& message) {
    std::lock_guard lock(_mutex);
    _realm.settle();
    const NetMsgHead head(message);
    // A negative length would turn into a huge unsigned one and take in the whole rest of the
    // message; this makes it an empty body.
    const std::vector<std::string> fields =
        splitText(message.substr(NetMsgHead::size, std::max(head.bodyLength, 0)), "|");
    // Must be tested before the general case, since 90 begins with 9 too.
    if (head.id == "90")
        _talk.bind(connection, fields);
    else if (head.id.starts_with('9'))
        _talk.hear(connection, head.id, fields);
    else
        reply(connection, answer(message));
    pushNews();
}

void GameServer::passTime() {
    std::lock_guard lock(_mutex);
    // The order matters: the realm is settled first, then the neighbours act on it, and their
    // deeds are saved before any news of them goes out.
    _realm.settle();
    letNeighboursAct(_realm);
    _realm.keep();
    _talk.passTime();
    pushNews();
}

void GameServer::pushNews() {
    // The list is emptied before the loop, so news added while pushing waits for the next call
    // instead of disturbing this one.
    for (const Realm::Push& each : std::exchange(_realm.news, {})) _talk.push(each);
}

std::string GameServer::answer(const std::string& message) {
    const NetMsgHead head(message);
    std::vector<std::string> fields = splitText(message.substr(NetMsgHead::size, head.bodyLength), "|");
    const bool isSigned = head.id != "01" && head.id != "02";
    if (isSigned && !GameQenHelper::checkMd5Str(message))
        return messageOf(_realm.now, head.id, "", refusal::kUnreadable);
    const DoorRow* door = find(doorRequests(), head.id);
    Answer answer = door ? door->answer(_realm, fields) : answerPlayer(_realm, head.id, std::move(fields));
    // If saving fails, the finished answer is replaced, so no client is told of a success that was
    // not stored.
    if (!_realm.keep()) answer = {"", refusal::kNotSaved};
    return messageOf(_realm.now, head.id, answer.body, answer.code);
}

// One reply for each connection, with the faults that were asked for.
void GameServer::reply(int connection, std::string text) {
    ++_replies;
    // An interval of 0 switches a fault off and also avoids dividing by it. With 3, the replies 3,
    // 6 and 9 are hit.
    auto isTurn = [this](int every) { return every > 0 && _replies % every == 0; };
    // Only the body is spoilt, every seventh character from its first: in one of 20 these are 0, 7
    // and 14. The head stays readable.
    if (isTurn(_faults.garble))
        for (std::size_t at = NetMsgHead::size; at < text.size(); at += 7) text[at] = '?';
    // The head still tells the full length, so the client gets less than it was promised.
    if (isTurn(_faults.cut)) text.resize(text.size() / 2);
    _sockets->send(connection, std::move(text), _faults.delay);
    _sockets->close(connection);
}
