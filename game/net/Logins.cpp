// The road into the game: the list of servers, the accounts, the role.

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/service/Store.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/BuildSettings.h"
#include "game/core/GameChannelPayment_ChannelSDK.h"
#include "game/core/GameQenHelper.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/transport/GameShortSocket.h"
#include "game/net/transport/GameSysNotifyPool.h"

namespace {

constexpr std::size_t kShortestDeviceId = 10;  // below it the device does not tell
constexpr std::string_view kNobodySignedIn = "1096";
constexpr int kNoSuchRow = -2;

enum ServerField { kName, kIp, kPort, kIpLong, kPortLong, kState, kId, kServerFields };

bool isSignedInWithChannel() {
    constexpr std::size_t kNobody = 10;  // characters, at most
    return HelperX::getGameID().size() > kNobody;
}

std::string deviceId(const std::string& channelId) {
    std::string address = HelperX::getMacAddress();
    return address.size() >= kShortestDeviceId ? address : channelId + std::to_string(clock::now());
}

// -1 when the list lacks the server.
int rowOf(const std::string& id, const std::vector<std::string>& serverIds) {
    auto known = std::find(serverIds.begin(), serverIds.end(), id);
    return known == serverIds.end() ? -1 : static_cast<int>(known - serverIds.begin());
}

RequestArguments listArguments(const std::string& area, bool autoChoose) {
    RequestArguments arguments;
    arguments.m_iTransArg1 = autoChoose ? 1 : 2;
    arguments.m_strTransArg = area;
    return arguments;
}

// In the store an account is "server##user##password##id##type", and the accounts stand between "**". Names
// may hold such signs, so "#", "*" and "%" are written as "%23", "%2A" and "%25".
constexpr std::pair<char, const char*> kEscapes[] = {{'%', "%25"}, {'#', "%23"}, {'*', "%2A"}};

std::string escaped(std::string_view text) {
    std::string out;
    for (char character : text) {
        auto* known = std::find_if(std::begin(kEscapes), std::end(kEscapes),
                                   [&](const auto& escape) { return escape.first == character; });
        if (known == std::end(kEscapes))
            out += character;
        else
            out += known->second;
    }
    return out;
}

std::string unescaped(std::string text) {
    for (auto escape = std::rbegin(kEscapes); escape != std::rend(kEscapes); ++escape)
        text = HelperX::getReplaceAllStr(text, escape->second, std::string(1, escape->first));
    return text;
}

}  // namespace

void GameSysLoginInfo::pointAtGameServer() {
    if (m_szServerIP.size() <= 2) return;
    GameShortSocket::sharedGameShortSocket()->setIP(m_szServerIP);
    GameShortSocket::sharedGameShortSocket()->setport(readNumber(m_szServerPort));
}

// --- Servers and products.

int GameSysLoginInfo::sendListRequest(int number, const std::string& asked, bool byName,
                                      RequestArguments arguments) {
    if (m_bNetBusy) return kRequestBusy;
    const BuildSettings& settings = buildSettings();
    GameShortSocket* socket = GameShortSocket::sharedGameShortSocket();
    socket->setIPGetServer(byName ? settings.listServiceName : settings.listServiceAddress);
    socket->setportGetServer(readNumber(settings.listServicePort));
    arguments.m_strTransArg2 = byName ? "DNS" : "IP";
    arguments.m_strTransArg3 = asked;
    const std::string body = asked + m_strChannelID + (number == 1 ? "2" : m_strServerID);
    const int result = shortSend(GameQenHelper::getSendNetMsgLong(m_strMsgPrefix, number, body),
                                 formatText("%02d", number), arguments);
    pointAtGameServer();  // whatever becomes of this request, the next one goes there
    return result;
}

int GameSysLoginInfo::ServergetServerList(const std::string& area, bool autoChoose) {
    return sendListRequest(1, area, false, listArguments(area, autoChoose));
}

int GameSysLoginInfo::ServergetServerListDNS(const std::string& area, bool autoChoose) {
    return sendListRequest(1, area, true, listArguments(area, autoChoose));
}

int GameSysLoginInfo::ServergetPayList(const std::string& type) {
    return sendListRequest(2, type, false, *this);
}

int GameSysLoginInfo::ServergetPayListDNS(const std::string& type) {
    return sendListRequest(2, type, true, *this);
}

// Servers are "fields between |" and end with "*": what follows the last one is none.
int GameSysLoginInfo::ServergetServerListBynetString(const std::string& body) {
    std::vector<std::string> records = splitText(body, "*");
    records.pop_back();
    std::vector<std::vector<std::string>> servers;
    for (const std::string& record : records)
        if (auto fields = splitText(record, "|"); fields.size() >= kServerFields) servers.push_back(fields);
    if (servers.empty()) {
        queueNotification(notification::serverListError, m_strTransArg);
        for (const char* scene : {notification::mainError, notification::homeError})
            queueNotification(scene, requestError(m_strTransType, NetFailure::unreadable));
        return -1;
    }
    std::vector<std::string>* const columns[] = {&m_pServerNames,   &m_pServerIPs,       &m_pServerPorts,
                                                 &m_pServerIPsLong, &m_pServerPortsLong, &m_pServerStates,
                                                 &m_pServerIDs};
    static_assert(std::size(columns) == kServerFields);
    for (int i = 0; i < kServerFields; ++i) {
        columns[i]->clear();
        for (const auto& fields : servers) columns[i]->push_back(fields[i]);
    }
    const std::string area = m_strTransArg;
    m_strListedArea = area;
    if (m_iTransArg1 == 1) ServerchooseServer(chooseAutomatically());
    // The list of products is asked for by the address that has just worked.
    m_strTransArg2 == "DNS" ? ServergetPayListDNS("1") : ServergetPayList("1");
    queueNotification(notification::serverList, area);
    return 0;
}

bool GameSysLoginInfo::isServerListed() const { return rowOf(m_strServerID, m_pServerIDs) >= 0; }

// The server of last time, which stays as it was when the list lacks it: it will be back. Without one, the
// last one that is recommended.
int GameSysLoginInfo::chooseAutomatically() const {
    if (m_szServerType != "0") return rowOf(m_strServerID, m_pServerIDs);
    const int rows = static_cast<int>(m_pServerNames.size());
    int recommended = rows - 1;
    for (int row = 0; row < rows; ++row)
        if (m_pServerNames[row].starts_with('0')) recommended = row;
    return recommended;
}

int GameSysLoginInfo::ServerchooseServer(int row) {
    if (row < 0 || row >= static_cast<int>(m_pServerNames.size())) return kNoSuchRow;
    m_szServerIP = m_pServerIPs[row];
    m_szServerPort = m_pServerPorts[row];
    m_szServerIPLong = m_pServerIPsLong[row];
    m_szServerPortLong = m_pServerPortsLong[row];
    m_strServerID = m_pServerIDs[row];
    m_strServerChooseIndex = std::to_string(row);
    m_szServerName = m_szLastServerName = m_pServerNames[row];
    m_szServerType = "2";
    if (!m_strListedArea.empty()) m_strServerChooseType = m_strListedArea;
    const std::pair<const char*, const std::string&> stored[] = {
        {"lastServerName", m_szServerName},
        {"serverIP", m_szServerIP},
        {"serverPort", m_szServerPort},
        {"serverIPLong", m_szServerIPLong},
        {"serverPortLong", m_szServerPortLong},
        {"serverType", m_szServerType},
        {"ServerID", m_strServerID},
        {"serverChooseIndex", m_strServerChooseIndex},
        {"serverChooseType", m_strServerChooseType},
    };
    for (const auto& [key, text] : stored) store::setText(key, text);
    store::flush();
    pointAtGameServer();
    return 0;
}

// --- Remembered accounts.

void GameSysLoginInfo::loadUsedAccounts() {
    m_pUsedAccounts.clear();
    for (const std::string& record : splitText(store::getText("serverUsedAry"), "**")) {
        const std::vector<std::string> fields = splitText(record, "##");
        if (record.size() <= 8 || fields.size() < 5) continue;
        m_pUsedAccounts.push_back(
            {unescaped(fields[0]), unescaped(fields[1]), store::unprotect(fields[2]), fields[3], fields[4]});
    }
}

void GameSysLoginInfo::saveUsedAccounts() const {
    std::vector<std::string> records;
    for (const UsedAccount& account : m_pUsedAccounts)
        records.push_back(joinText({escaped(account.serverName), escaped(account.user),
                                    store::protect(account.password), account.serverID, account.type},
                                   "##"));
    store::setText("serverUsedAry", joinText(records, "**"));
    store::flush();
}

void GameSysLoginInfo::rememberAccount(const UsedAccount& account) {
    HelperX::gameCCLog("serverUsedStr[%s##%s##%s]", account.serverName, account.serverID, account.type);
    auto isKnown = [&](const UsedAccount& known) {
        if (account.type != "0") return known == account;
        return known.serverName == account.serverName && known.serverID == account.serverID &&
               known.type == "0";
    };
    if (std::any_of(m_pUsedAccounts.begin(), m_pUsedAccounts.end(), isKnown)) return;
    m_pUsedAccounts.push_back(account);
    saveUsedAccounts();
}

int GameSysLoginInfo::ServerDeleteUsedByNumber(int index) {
    if (index < 0 || index >= static_cast<int>(m_pUsedAccounts.size())) return kNoSuchRow;
    m_pUsedAccounts.erase(m_pUsedAccounts.begin() + index);
    saveUsedAccounts();
    return 0;
}

// --- Signing in.

int GameSysLoginInfo::loginRefusal() {
    if (int refused = requestRefusal()) return refused;
    if (m_szServerIP.size() <= 2) return kRequestBusy;
    pointAtGameServer();
    _awaitsChannel = false;
    return 0;
}

int GameSysLoginInfo::sendDeviceLogin() {
    m_strChannelAccount = HelperX::getGameID();
    const std::string body =
        joinText({m_strChannelAccount, deviceId(m_strChannelID), m_strServerID, m_strChannelID}, "|");
    HelperX::gameCCLog("Login with mac on serverName[%s]", m_szServerName);
    return shortSend(GameQenHelper::getSendNetMsg(m_strLoginPrefix, "10", body), "10");
}

// The reply remembers an account whose name and password were typed.
int GameSysLoginInfo::sendPasswordLogin(const std::string& name, const std::string& password, bool typed) {
    const std::string body =
        joinText({name, password, m_strServerID, deviceId(m_strChannelID), m_strChannelID}, "|");
    RequestArguments arguments;
    arguments.m_iTransArg2 = typed;
    arguments.m_strTransArg = name;
    arguments.m_strTransArg2 = password;
    return shortSend(GameQenHelper::getSendNetMsg(m_strLoginPrefix, "11", body), "11", arguments);
}

int GameSysLoginInfo::ServerloginWithMac() {
    if (int refused = loginRefusal()) return refused;
    if (isSignedInWithChannel()) return sendDeviceLogin();
    // The first scene is there, not the one that shows prompts.
    queueNotification(notification::homeError, requestError("10", kNobodySignedIn));
    return 0;
}

int GameSysLoginInfo::ServerloginWithLoginNamePassWord(const std::string& name, const std::string& password) {
    if (int refused = loginRefusal()) return refused;
    return sendPasswordLogin(name, password, true);
}

int GameSysLoginInfo::ServerloginWithLoginUsedNumber(int index) {
    if (index < 0 || index >= static_cast<int>(m_pUsedAccounts.size())) return kNoSuchRow;
    const UsedAccount account = m_pUsedAccounts[index];
    HelperX::gameCCLog("serverStr=[%s]", account.serverName);
    const int row = account.serverID.empty() ? 0 : rowOf(account.serverID, m_pServerIDs);
    if (int refused = ServerchooseServer(row)) return refused;  // its server is no longer there
    if (account.type == "0") return ServerloginWithMac();
    return ServerloginWithLoginNamePassWord(account.user, account.password);
}

int GameSysLoginInfo::ServerloginWithLast() {
    if (int refused = loginRefusal()) return refused;
    if (m_szPlayerType == "1") return sendPasswordLogin(m_szLoginName, m_szLoginPassword, false);
    if (m_szPlayerType != "0") return 0;
    if (!m_bSdkReLogin && isSignedInWithChannel()) return sendDeviceLogin();
    // The channel reports that it has signed the player in: channelSignedIn() goes on.
    m_bSdkReLogin = false;
    _awaitsChannel = true;
    GameChannelPayment_ChannelSDK::sharedGameChannelPayment_ChannelSDK()->channelSDK_ReLogin();
    return 0;
}

int GameSysLoginInfo::ServerbindUserName(const std::string& name, const std::string& password) {
    if (int refused = requestRefusal()) return refused;
    if (!isSignedInWithChannel()) {
        addMsgByNo(0, kNobodySignedIn);
        return 0;
    }
    RequestArguments arguments;
    arguments.m_strTransArg = name;
    arguments.m_strTransArg2 = password;
    return sendRequest("12", {HelperX::getGameID(), name, password, m_strServerID}, arguments);
}

int GameSysLoginInfo::ServerchangePassWord(const std::string& oldPassword, const std::string& newPassword) {
    if (int refused = requestRefusal()) return refused;
    if (m_szPlayerType == "0") return 2;
    RequestArguments arguments;
    arguments.m_strTransArg = newPassword;
    return sendRequest("13", {m_szLoginName, oldPassword, newPassword}, arguments);
}

int GameSysLoginInfo::ServerbindInviterID14(const std::string& inviterId) {
    if (int refused = requestRefusal()) return refused;
    const GamePlayerInfo* player = GamePlayerInfo::sharedGamePlayerInfo();
    if (player->m_bInviterBound) return 2;
    return sendRequest("14",
                       {player->m_strPlayerID, deviceId(m_strChannelID), inviterId, player->m_strNickName});
}

// --- The role.

int GameSysLoginInfo::UserloginWithPlayerNo() {
    if (int refused = requestRefusal()) return refused;
    m_strLoginPlayerID = playerId();
    return sendRequest("20", {playerId(), playerId(), m_strServerID, m_strChannelID});
}

int GameSysLoginInfo::UserregisterWithPlayerNo(const std::string& headIcon, const std::string& nickname) {
    if (int refused = requestRefusal()) return refused;
    if (nickname.size() < GameQenHelper::kFewestNameBytes || nickname.size() > GameQenHelper::kMostNameBytes)
        return 2;
    m_strLoginPlayerID = playerId();
    return sendRequest("21", {playerId(), nickname, headIcon, m_strServerID, playerId(), m_strChannelID});
}
