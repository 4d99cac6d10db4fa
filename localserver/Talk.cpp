/*
 * Carries chat between long connections and sends out the server's own notices. bind() enters a
 * player and his connection in a map and leave() takes them out; other players are reached through
 * that map alone. hear() takes a line only from a connection in the map and sorts it by id into
 * whisper, everybody or alliance. What is said to everybody also joins a history that is kept in
 * the archive and told to whoever binds next. Answers of neighbours wait in the realm's queue
 * until they are due.
 */
#include "localserver/Talk.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/RecordCutter.h"
#include "localserver/Deeds.h"
#include "localserver/Plain.h"
#include "localserver/Remarks.h"

namespace {

constexpr std::string_view kChat = "chat";  // the file of what was said to everybody
constexpr std::size_t kHistory = 30;
constexpr int kRemarkSeconds = 180, kAnswerSeconds = 4;

// Fields of a line as clients send it. All others the server knows better.
constexpr std::size_t kRecipient = 0, kKind = 4, kTime = 11, kText = 12, kFields = 13;

constexpr std::string_view kWorld = "1", kAlliance = "2", kWhisper = "3", kOwnWhisper = "6";

// The first field names the recipient on the sender's own copy of a whisper. Elsewhere it was the sender's
// id: all that a client needs to act as him.
std::string lineOf(const Island& sender, std::string_view channel, std::string_view kind,
                   std::string_view text, long long now, std::string_view recipient = "0000000000") {
    const PlayerRecord player = recordOf(sender);
    const GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
    const GamePlayerUnionInfo& membership = player.m_C_PlayerUnionInfo;
    std::string level = commander.getCommanderLevel();
    // Whispers show the bare level. In the open channels level 12 with VIP level 3 reads "12 V3".
    const bool isOpen = channel == kWorld || channel == kAlliance;
    if (isOpen && player.m_strVipLevel != "0") level += " V" + player.m_strVipLevel;
    // Thirteen fields, with kind, time and text where kKind, kTime and kText count them from zero.
    // recall() drops a stored line with any other number.
    return formatText("%s|%s|101|%s|%s|%s|%s|%s|%s|%s|%07d|%d|%s", recipient, membership.get_UnionID(),
                      channel, kind, sender.name, player.m_strProfession, level, commander.getCommanderRank(),
                      membership.get_UnionNickName(), commander.maximumBattle, now, text);
}

std::string allianceOf(const Island& island) { return recordOf(island).m_C_PlayerUnionInfo.get_UnionID(); }

}  // namespace

Talk::Talk(Realm& realm, Send send, Close close)
    : _realm(realm), _send(std::move(send)), _close(std::move(close)) {}

// The stamp is the start of the turn and not the present: turn 10 is told as 1800, whenever the
// line is made. Empty when nobody speaks.
std::string Talk::remarkOf(long long turn) const {
    const Remark remark = remarkAt(_realm, turn);
    return remark.speaker ? lineOf(*remark.speaker, kWorld, "1", remark.text, turn * kRemarkSeconds) : "";
}

// A server that has started anew tells the same lines, and clients know them again. Whoever comes first finds
// that neighbours have talked meanwhile.
void Talk::recall() {
    constexpr int kRemarks = 8;
    long long heard = 0;
    if (const auto chat = _realm.archive.files().find(kChat); chat != _realm.archive.files().end())
        for (std::string& line : splitText(chat->second, "\n")) {
            const std::vector<std::string> fields = splitText(line, "|");
            if (fields.size() != kFields) continue;
            heard = readLong(fields[kTime]);
            _history.push_back(std::move(line));
        }
    _lastRemark = _realm.now / kRemarkSeconds;
    // If now is in turn 100 and the last stored line is from second 17500, that was turn 97, so 98
    // to 100 are added. Without a file it begins at 93, eight turns at most.
    for (long long turn = std::max(_lastRemark - kRemarks, heard / kRemarkSeconds) + 1; turn <= _lastRemark;
         ++turn)
        if (std::string line = remarkOf(turn); !line.empty()) remember(std::move(line));
}

// The whole file is written anew for each line, and the thirty-first line pushes out the oldest.
void Talk::remember(std::string line) {
    _history.push_back(std::move(line));
    if (_history.size() > kHistory) _history.pop_front();
    _realm.archive.put(std::string(kChat), joinText({_history.begin(), _history.end()}, "\n"));
}

// Null for a connection that has not bound. The pointer is to a key of the map and holds only as
// long as that entry does.
const std::string* Talk::playerOf(int connection) const {
    auto found = std::find_if(_listeners.begin(), _listeners.end(),
                              [&](const auto& each) { return each.second == connection; });
    return found == _listeners.end() ? nullptr : &found->first;
}

// Whoever was bound as this player before has to go.
void Talk::bind(int connection, const std::vector<std::string>& fields) {
    Island* player = _realm.islands.byId(fields.front());
    if (!player || player->name.empty()) return _close(connection);
    // An entry that is there already keeps its old connection here, so that one can still be told
    // and closed. Binding again on the same connection closes nothing.
    auto [listener, isNew] = _listeners.try_emplace(player->id, connection);
    if (!isNew && listener->second != connection) {
        _send(listener->second, "97", "", "00");
        _close(listener->second);
    }
    listener->second = connection;
    expectRaid(_realm, *player);
    _send(connection, "90", "", "00");
    // The first player to arrive has the archive read. This comes before any remember() from new
    // talk, which would otherwise overwrite the stored lines.
    if (_history.empty()) recall();
    for (const std::string& line : _history) _send(connection, "93", line, "00");
}

void Talk::leave(int connection) {
    // By connection and not by player: once a player has bound anew, the end of his old connection
    // finds nothing here and leaves the new one alone.
    std::erase_if(_listeners, [&](const auto& each) { return each.second == connection; });
}

void Talk::hear(int connection, std::string_view id, const std::vector<std::string>& line) {
    constexpr int kSilence = 20;
    constexpr std::size_t kLongest = 600;
    const std::string* player = playerOf(connection);
    if (!player) return _close(connection);  // nobody stays without having said who he is
    if (line.size() != kFields) return;
    const Island& sender = *_realm.islands.byId(*player);
    if (!_pace.allows(*player, _realm.now)) {
        // The warnings have a pace of their own, so a flood of lines does not bring a flood of
        // replies.
        if (_warnings.allows(*player, _realm.now))
            _send(connection, "9D", *player + '|' + std::to_string(kSilence), "00");
        return;
    }
    const std::string text = plain(cutUtf8(line[kText], kLongest), "\n");
    const std::string_view kind = line[kKind] == "2" ? "2" : "1";
    if (id == "92") return whisper(sender, connection, line[kRecipient], text);
    if (id == "93") return sayToAll(lineOf(sender, kWorld, kind, text, _realm.now));
    const std::string alliance = allianceOf(sender);
    // "FFFF" is treated as having no alliance, and the line is dropped without a reply.
    if (id != "96" || alliance == "FFFF") return;
    sayToAlliance(alliance, lineOf(sender, kAlliance, kind, text, _realm.now));
    for (const auto& [other, neighbour] : _realm.islands) {
        if (!isAwake(neighbour, _realm.now) || allianceOf(neighbour) != alliance) continue;
        // Only the first neighbour that fits answers. The queue keeps his id and looks the island
        // up when the time comes, so the answer is made from his state then. It also keeps this
        // Talk, which must outlive the entry.
        _realm.later.emplace(_realm.now + kAnswerSeconds, [this, alliance, from = other](Realm& realm) {
            const Island& member = *realm.islands.byId(from);
            sayToAlliance(alliance, lineOf(member, kAlliance, "1", answerOf(member, realm.now), realm.now));
        });
        break;
    }
}

void Talk::sayToAlliance(const std::string& alliance, const std::string& line) {
    // Membership is looked up for each line, so a change counts at once. The sender is among the
    // listeners and gets his own line back this way.
    for (const auto& [player, listener] : _listeners)
        if (allianceOf(*_realm.islands.byId(player)) == alliance) _send(listener, "96", line, "00");
}

void Talk::sayToAll(std::string line) {
    // Sending comes first, because the line is then moved into the history.
    for (const auto& [player, listener] : _listeners) _send(listener, "93", line, "00");
    remember(std::move(line));
}

// The sender gets a copy. Who has him on the blacklist hears nothing, and he does not learn of it.
void Talk::whisper(const Island& sender, int connection, const std::string& name, std::string_view text) {
    const Island* recipient = _realm.islands.named(name);
    if (!recipient) return _send(connection, "92", "", "C8");
    const auto listener = _listeners.find(recipient->id);
    const bool answers = isAwake(*recipient, _realm.now);
    // A neighbour who is awake needs no connection: the whisper passes and he answers after four
    // seconds. Anybody else has to be connected.
    if (listener == _listeners.end() && !answers) return _send(connection, "92", "", "C9");
    _send(connection, "92", lineOf(sender, kOwnWhisper, "1", text, _realm.now, recipient->name), "00");
    if (listener != _listeners.end() && !hasBlocked(*recipient, sender.name))
        _send(listener->second, "92", lineOf(sender, kWhisper, "1", text, _realm.now), "00");
    if (!answers) return;
    _realm.later.emplace(
        _realm.now + kAnswerSeconds, [this, from = recipient->id, to = sender.id](Realm& realm) {
            const Island& neighbour = *realm.islands.byId(from);
            // Sent by player and not by connection, so the answer still finds him if he has bound
            // anew meanwhile.
            push({to, "92", lineOf(neighbour, kWhisper, "1", answerOf(neighbour, realm.now), realm.now)});
        });
}

// An empty player means everybody. A player without a connection misses the push, as nothing is
// kept for him.
void Talk::push(const Realm::Push& push) {
    for (const auto& [player, listener] : _listeners)
        if (push.player.empty() || push.player == player) _send(listener, push.id, push.body, "00");
}

void Talk::passTime() {
    constexpr int kLifeSeconds = 20;
    if (_realm.now >= _lastLife + kLifeSeconds) {
        _lastLife = _realm.now;
        push({"", "98", ""});
    }
    const long long turn = _realm.now / kRemarkSeconds;
    // While nobody listens no turn is marked. If turn 100 was the last and somebody is here again
    // in 105, only the remark of 105 is said.
    if (_listeners.empty() || turn <= _lastRemark) return;
    _lastRemark = turn;
    if (std::string line = remarkOf(turn); !line.empty()) sayToAll(std::move(line));
}
