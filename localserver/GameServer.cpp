#include "localserver/GameServer.h"

#include <algorithm>

#include "game/Gameplayerinfo/DataVersion.h"
#include "game/core/GameQenHelper.h"
#include "game/core/NetMsgHead.h"
#include "localserver/Neighbours.h"
#include "localserver/Request.h"

namespace {

constexpr std::string_view kDataVersion = "113";
constexpr std::size_t kChatFields = 13;

// Fields of a chat line.
constexpr std::size_t kWho = 0, kAlliance = 1, kChannel = 3, kName = 5;

std::string messageOf(std::string_view id, std::string_view body, std::string_view code = "00") {
    return formatText("%s%04d%s%s%s", kDataVersion, body.size(), GameQenHelper::GetDateTime1(), id, code) +
           std::string(body);
}

template <class Row>
const Row* find(std::span<const Row> rows, std::string_view id) {
    auto found = std::find_if(rows.begin(), rows.end(), [&](const Row& row) { return row.id == id; });
    return found == rows.end() ? nullptr : &*found;
}

const RequestRow* requestRow(std::string_view id) {
    for (auto family : {userRequests(), productionRequests(), itemRequests(), commanderRequests(),
                        taskRequests(), giftRequests(), fleetRequests(), alarmRequests(), worldRequests(),
                        mailRequests(), furtherRequests()})
        if (const RequestRow* row = find(family, id)) return row;
    return nullptr;
}

}  // namespace

Answer answerPlayer(Realm& realm, std::string_view id, std::vector<std::string> fields) {
    Island* island = realm.islands.byId(fields.front());
    if (!island) return {"", refusal::kWrongAccount};
    const RequestRow* row = requestRow(id);
    if (!row) return {};
    GamePlayerInfo* player = realm.enter(*island);
    if (!player) return {"", refusal::kUnreadable};
    Request request{std::move(fields), *island, *player, realm};
    const bool isNewcomer = island->name.empty() && id != "20" && id != "21";
    Answer answer = isNewcomer ? Answer{"", refusal::kNoRole} : row->answer(request);
    if (!island->name.empty()) realm.leave(*island);
    realm.runOrders();
    return answer;
}

GameServer::GameServer(const Options& options)
    : _faults(options.faults), _realm(options.folder, options.speed) {
    setDataVersion(kDataVersion);
    settleNeighbours(_realm);
    std::lock_guard lock(_mutex);  // the first request waits until its server is complete
    _sockets = std::make_unique<MessageServer>(
        [this](int connection, const std::string& message) { receive(connection, message); }, options.port);
    const std::string port = std::to_string(_sockets->port());
    _realm.listing = "0Farwater|127.0.0.1|" + port + "|127.0.0.1|" + port + "|1|101*";
}

void GameServer::receive(int connection, const std::string& message) {
    std::lock_guard lock(_mutex);
    _realm.settle();
    const NetMsgHead head(message);
    const std::string body = message.substr(NetMsgHead::size, std::max(head.bodyLength, 0));
    if (head.id.starts_with('9')) {
        std::vector<std::string> fields = splitText(body, "|");
        if (head.id == "90") return bind(connection, fields);
        return chat(connection, head.id, std::move(fields));
    }
    reply(connection, answer(message));
    pushNews();
}

void GameServer::settle() {
    std::lock_guard lock(_mutex);
    _realm.settle();
    pushNews();
}

std::string GameServer::answer(const std::string& message) {
    const NetMsgHead head(message);
    std::vector<std::string> fields = splitText(message.substr(NetMsgHead::size, head.bodyLength), "|");
    const bool isSigned = head.id != "01" && head.id != "02";
    if (isSigned && !GameQenHelper::checkMd5Str(message)) return messageOf(head.id, "", refusal::kUnreadable);
    const DoorRow* door = find(doorRequests(), head.id);
    Answer answer = door ? door->answer(_realm, fields) : answerPlayer(_realm, head.id, std::move(fields));
    return messageOf(head.id, answer.body, answer.code);
}

// One reply for each connection, with the faults that were asked for.
void GameServer::reply(int connection, std::string text) {
    ++_replies;
    auto isTurn = [this](int every) { return every > 0 && _replies % every == 0; };
    if (isTurn(_faults.garble))
        for (std::size_t at = NetMsgHead::size; at < text.size(); at += 7) text[at] = '?';
    if (isTurn(_faults.cut)) text.resize(text.size() / 2);
    _sockets->send(connection, std::move(text), _faults.delay);
    _sockets->close(connection);
}

// --- Long connections.

// Whoever was bound as this player before has to go.
void GameServer::bind(int connection, const std::vector<std::string>& fields) {
    if (!_realm.islands.byId(fields.front())) return _sockets->close(connection);
    auto [listener, isNew] = _listeners.try_emplace(fields.front());
    if (!isNew && listener->second.connection != connection) {
        _sockets->send(listener->second.connection, messageOf("97", ""));
        _sockets->close(listener->second.connection);
    }
    listener->second = {connection, fields.size() > 1 ? fields[1] : ""};
    _sockets->send(connection, messageOf("90", ""));
}

void GameServer::chat(int connection, std::string_view id, std::vector<std::string> line) {
    auto sender = std::find_if(_listeners.begin(), _listeners.end(),
                               [&](const auto& each) { return each.second.connection == connection; });
    if (sender == _listeners.end() || line.size() != kChatFields) return;
    line[kName] = _realm.islands.byId(sender->first)->name;
    if (id == "92") return whisper(connection, line);
    if (id != "93" && id != "96") return;
    line[kWho] = sender->first;
    const std::string message = messageOf(id, joinText(line, "|"));
    for (const auto& [player, listener] : _listeners)
        if (id == "93" || listener.alliance == sender->second.alliance)
            _sockets->send(listener.connection, message);
}

// The sender gets a copy on a channel of its own.
void GameServer::whisper(int connection, const std::vector<std::string>& line) {
    const Island* recipient = _realm.islands.find(&Island::name, line[kWho]);
    auto listener = recipient ? _listeners.find(recipient->id) : _listeners.end();
    if (listener == _listeners.end())
        return _sockets->send(connection, messageOf("92", "", recipient ? "C9" : "C8"));
    _sockets->send(listener->second.connection, messageOf("92", joinText(line, "|")));
    std::vector<std::string> copy = line;
    copy[kChannel] = "6";
    _sockets->send(connection, messageOf("92", joinText(copy, "|")));
}

void GameServer::pushNews() {
    for (const Realm::Push& each : std::exchange(_realm.pushes, {})) push(each);
}

void GameServer::push(const Realm::Push& push) {
    for (const auto& [player, listener] : _listeners)
        if (push.player.empty() || push.player == player)
            _sockets->send(listener.connection, messageOf(push.id, push.body));
}

void GameServer::showLife() {
    std::lock_guard lock(_mutex);
    push({.player = "", .id = "98", .body = ""});
}
