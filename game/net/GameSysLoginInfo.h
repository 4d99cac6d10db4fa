#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Dict.h"
#include "engine/base/Object.h"
#include "engine/service/NotificationCentre.h"
#include "game/net/ServerReply.h"

class GamePlayerFleet;
class ShortRequest;

// What the request builders answer besides the refusals of their own (2 to 10, and above 10 the missing
// crystals plus 10).
constexpr int kRequestSent = 0;
constexpr int kRequestBusy = -1;     // another request is in flight
constexpr int kRequestNoServer = 1;  // no server has been chosen
constexpr int kRequestTooLong = -3;  // the text does not fit into a message: nothing was sent

enum FollowStep {
    kFollowNothing = 0,
    kFollowEntering = 1,  // fleets, friends, what has come meanwhile
    kFollowAlarm = 2,     // fleets, attacks on the way
    kFollowNotices = 3,   // a player has come into the game: the notices, then as for 1
};

// An account that has signed in on this device.
struct UsedAccount {
    std::string serverName;  // with its state digit
    std::string user;
    std::string password;
    std::string serverID;
    std::string type;  // "0" of the device, "1" with name and password
    bool operator==(const UsedAccount&) const = default;
};

// Login state, settings and protocol: every action that needs the game server goes through a member of this
// class. One request is in flight at a time. Main thread only.
//
// The message families live in files of their own: logins and server list beside this file, requests and
// replies under game/protocol/.
class GameSysLoginInfo : public Object, public RequestArguments {
public:
    static GameSysLoginInfo* sharedGameSysLoginInfo();
    GameSysLoginInfo();
    ~GameSysLoginInfo() override;
    virtual int init();

    // --- The chosen server.
    std::string m_szServerIP, m_szServerPort, m_szServerIPLong, m_szServerPortLong;
    std::string m_szServerName;  // begins with its state digit
    std::string m_strServerID;
    std::string m_szServerType;  // "0" none chosen, "2" chosen, "1" signed in

    // --- The server list, one entry per server in each.
    std::vector<std::string> m_pServerNames, m_pServerIPs, m_pServerPorts, m_pServerIPsLong,
        m_pServerPortsLong, m_pServerStates, m_pServerIDs;
    std::string m_strListedArea;  // whose servers these are

    // --- The request in flight.
    std::string m_strTransType;  // its message id, kept after it has ended
    bool m_bNetBusy = false;
    std::string m_strMsgPrefix, m_strLoginPrefix;
    std::string m_strChannelID;

    // What the replies lead on to by themselves; it outlives the requests. FollowUps.cpp has the table.
    int m_iFollowStep = kFollowNothing;
    void followUp(std::string_view reply);
    void stepRefused(std::string_view id);  // that step comes again, as after a lost reply
    void catchUp();                         // with what has happened while the game was away
    void fetchFleetsAndAlarms();

    // --- Settings, mirrored from the store.
    std::string m_strServerChooseType, m_strServerChooseIndex, m_strStopTime, m_szLastServerName,
        m_szLoginName, m_szLoginPassword, m_szPlayerType, m_strTextSetList, m_strMusicFlag, m_strSoundFlag,
        m_strNoticeVer;
    bool m_bReadFlag = false;
    void setMusicFlag(bool on);
    void setSoundFlag(bool on);
    void setreadFlag(bool read);
    int ServerchangeDefTextList(int language);  // 1 simplified Chinese, 2 traditional Chinese, 3 English
    int language() const;                       // 0 for texts of another origin

    // --- Lists and shop data.
    std::vector<UsedAccount> m_pUsedAccounts;
    std::vector<std::string> m_pPendingPrompts;
    std::string m_strProductList;
    std::vector<std::vector<std::string>> m_pProductRows;
    void readProducts(std::string_view list);  // "id,name,price,bonus*..."
    bool m_bPayNoticeMode = false;
    std::string m_strPayNotice, m_strDownloadURL;

    // --- What screens share.
    bool m_bInGame = false;  // the game scene stands
    bool m_bPromptShowing = false;
    bool m_bCollectListChanged = false, m_bSocialListChanged = false, m_bDefenceFleetEdited = false;
    // The player's defence and options, in the form of their messages, while the server has not answered to
    // them: they go out again, and no record writes over them.
    std::string m_strDefenceToSave, m_strOptionsToSave;
    bool m_bSdkReLogin = false;  // the next login of a device account goes through the channel SDK
    int m_iFleetHomeFlag = 0;    // 1: the next list of fleets leads on to "36"
    int m_iGuideStep = 99;       // above 98 the guide is over
    int m_iNoticeType = 0;
    int m_iUnionDuty = 0;
    int m_iLastShareTime = 0;
    std::string m_strLoginPlayerID;
    std::string m_strChannelAccount;  // that the player entered the game with

    // --- The send gate, used by every request builder:
    //
    //     int GameSysLoginInfo::PropUse(int position) {
    //         ...                                                // local checks, each with its number
    //         return sendRequest("63", {playerId(), std::to_string(prop), m_strServerID}, keeping(prop));
    //     }
    //
    // sendRequest() itself answers a refusal. Builders whose local checks come after it ask for it first.
    int requestRefusal() const;  // 0, kRequestNoServer or kRequestBusy
    int sendRequest(std::string_view id,
                    const std::vector<std::string>& fields);  // with the present arguments
    int sendRequest(std::string_view id, const std::vector<std::string>& fields,
                    const RequestArguments& arguments);
    // For what the server may refuse before that time: the player waits for it as for a reply.
    int sendRequestAt(long long time, std::string_view id, const std::vector<std::string>& fields);
    int shortSend(const std::string& message, std::string_view id);
    int shortSend(const std::string& message, std::string_view id, const RequestArguments& arguments);
    const std::string& playerId() const;
    void openSocket();  // gives the request in flight up; its late reply changes nothing
    // What the game asks for by itself, such as a job or the map around the player. No wait lock shows, no
    // failure either, and what the player asks for meanwhile follows at once.
    template <class Request>
    int inBackground(const Request& request) {
        _asksInBackground = true;
        const int result = request();
        _asksInBackground = false;
        return result;
    }
    bool isAskingByItself() const { return m_bNetBusy && _isInBackground; }
    // From now on the player waits for that, and for what has become of an order in doubt.
    void awaitNews();
    bool isPlayerWaiting() const { return _next || (m_bNetBusy && !_isInBackground) || isOrderAwaited(); }
    void sendNext();  // what has waited, once it may go; a pump of the main thread calls it
    void setPaymentType(const std::string& channelId);

    // --- Orders of the player's whose answer is lost (LostOrders.cpp). His next record tells whether they
    // were carried out, and until then the next order waits.
    bool takeOrderAsLost(std::string_view code);  // the one that was sent last; false when it was none
    bool isOrderInDoubt() const;
    bool isOrderAwaited() const;  // by the player, to hear what has become of it
    // For the wait lock, whose patience has ended: openSocket(), but an order stays in doubt. True when the
    // player is to hear of that.
    bool giveUpWaiting();

    // --- Replies and failures.
    void netShortRetSuccess(const Payload& payload);
    void netShortRetFail(const Payload& payload);
    void netReturnErrorLogingScene(const std::string& code);
    void netReturnNotifyToLogingScene(const Dict& reply);
    // The whole player record, or nothing when it does not parse. Everything timed follows it.
    [[nodiscard]] bool applyPlayerRecord(std::string_view record);
    void keepUnsaved();  // the two settings above, in a record that has just come

    // --- The phone and the channel SDK.
    void Game_Androind_BackKey(const Payload& payload);
    void Game_Input_BackKey(const Payload& payload);
    void ChannelSDK_Notify_Payment(const Payload& payload);
    void ChannelSDK_Notify_ActionResult(const Payload& payload);
    void Game_Android_ChannelSDK_Callback(const Payload& payload);

    // --- Local prompts (Prompts.cpp).
    void addMsgAry(const std::string& text);
    void removeMsgAry();
    void forgetPrompts();
    void addMsgByNo(int n, std::string_view code);

    // --- Server list and logins (Logins.cpp). The list is asked for at the service's number first, then by
    // its name. Areas: "1" simplified, "2" traditional Chinese. Rows and accounts count from 0.
    int ServergetServerList(const std::string& area, bool autoChoose);
    int ServergetServerListDNS(const std::string& area, bool autoChoose);
    int ServergetPayList(const std::string& type);
    int ServergetPayListDNS(const std::string& type);
    int ServergetServerListBynetString(const std::string& body);
    int ServerchooseServer(int row);          // -2 for a row that the list has not
    bool isServerListed() const;              // the chosen one
    int ServerDeleteUsedByNumber(int index);  // -2 for an account that there is not
    int ServerloginWithMac();
    int ServerloginWithLoginNamePassWord(const std::string& name, const std::string& password);
    int ServerloginWithLoginUsedNumber(int index);  // -2 for an account that there is not
    int ServerloginWithLast();
    int ServerbindUserName(const std::string& name, const std::string& password);
    int ServerchangePassWord(const std::string& oldPassword, const std::string& newPassword);
    int ServerbindInviterID14(const std::string& inviterId);
    int UserloginWithPlayerNo();
    int UserregisterWithPlayerNo(const std::string& headIcon, const std::string& nickname);
    void pointAtGameServer();  // the next requests go to the chosen one
    void rememberAccount(const UsedAccount& account);
    void saveUsedAccounts() const;

    // --- Timed jobs and device notices made from the player record (JobMaker.cpp).
    void UsermakeMassage();  // running work
    void UsercleanAllMassage();
    void UsermakeShipMassage();  // fleets at sea
    void UsercleanShipAllMassage();
    void UsermakePowerMassage();  // energy and defence points
    void UsercleanPowerMassage();
    void UsermakeOnlineMassage();  // reminders to come back
    void UsercleanOnlineMassage();

    // --- What the long connection brings (ChatMessages.cpp).
    int newMsgFromSoketLong(std::string_view id, const std::string& body);

    // --- Requests: user (protocol/UserMessages.cpp). Until somebody signs in most answer 0 and send nothing.
    int UsergetPlayerinfo22(int mode);  // the player record anew
    int UserGetMailAndFightFlag();      // 24: what has come meanwhile
    int UserSetGuideStep(int step);     // 25
    int UserGetAlarm26(int mode = 0);   // attacks on the way; with mode 2 the derived values follow them
    int UserCheckLine27();              // keeps the player signed in
    int UserCheckComplete34();          // settles finished buildings and items
    int UserUpdateComplete36();         // settles finished research and ships

    // --- Requests: buildings, research, ships (protocol/ProductionMessages.cpp). They act on the building,
    // the technology, the ship and the item that the player chose last, as the shared view models show them.
    // Queues count their places from 1. Finishing a job at once and opening a further building place answer
    // above 10 when crystals are missing.
    int BuildingUpDate();                    // 30
    int BuildingCompleteWorking();           // 31
    int BuildingCancelWorking();             // 32
    int BuildingDestroy();                   // 33
    int BuildingAreaBuy();                   // 35
    int TechnologyUpDate();                  // 40
    int TechnologyCompleteWorking();         // 41
    int TechnologyCancelWorking();           // 42
    int ShipProduce(int count);              // 50
    int ShipCompleteWorking();               // 51
    int ShipCancelWorking(int place);        // 52
    int Ship2Produce(int count);             // 50
    int Ship2CompleteWorking();              // 51
    int Ship2CancelWorking(int place);       // 52
    int RefitShipBeginWork(int count);       // 50
    int RefitShipCompleteWorking();          // 51
    int RefitShipCancelWorking(int place);   // 52
    int UpdateShipBeginWork(int count);      // 50
    int UpdateShipCompleteWorking();         // 51
    int UpdateShipCancelWorking(int place);  // 52
    int PropProduce(int count);              // 60
    int PropCompleteWorking();               // 61
    int PropCancelWorking(int place);        // 62

    // --- Requests: items (protocol/ItemMessages.cpp). The bag and the shop know their items by position.
    int PropUse(int position);                    // 63
    int PropBuy(int position);                    // 64
    int PropBuyAndUse(int position);              // 65
    int PropShopListH1();                         // the offers of the day
    int PropBuyFromShopH2(int id, int discount);  // in tenths of the price

    // --- Requests: commander (protocol/CommanderMessages.cpp).
    int CommerderInfoGet();                   // B0
    int CommerderSkillUpdate(int skill);      // B1
    int CommerderSkillReset();                // B2
    int CommerderBuyPopularity(int choice);   // B3: 1 for money, 2 to 4 for crystals; -2 for another choice
    int CommerderGetPopularity();             // B4
    int CommerderRandUpdate();                // B5
    int CommerderBuyPower();                  // B6
    int CommerderLeadershipUpdate();          // B7
    int CommerderGetPopularity_Day();         // B9
    int CommerderGetPopularity_Daily();       // BA
    int CommerderDefenseUpdate();             // BB
    int CommerderDefenseRefresh(int points);  // BD: 0: all that are missing

    // --- Requests: world map (protocol/WorldMessages.cpp). Places are points of the map, 160 for a cell.
    int World70(int x, int y);  // the area around a place
    int World7B(int x, int y);  // the same, and saves the bookmarks
    // What lies there; mode 1 asks the server, anything else the sea chart. It shows on the map, or 1 over the
    // screen that asks.
    int World71(int x, int y, int mode, int overScreen = 0);
    // For the screen of a report: its player may have moved away since, or be an ally.
    int askWhoLivesAt(int cellX, int cellY);
    int World72(int x, int y, int level, int kind);  // scouts; kind 0 is a player's island
    // No server has the reports of scouts: they stand on the device, for each player, until he deletes them.
    void readScoutReports();
    void keepScoutReports();     // as they are now, and no more than a hundred
    int World73(int opens = 0);  // fetches the bookmarks; 2 opens their list
    int World74();               // saves them when they have changed
    // Operation 1 adds and sends; 2 replaces and 3 removes the entry at the index, from 0, to be saved later.
    int World75(int cellX, int cellY, const std::string& name, int operation, int marks, int index);
    int World76();                                   // moves the player's island somewhere
    int World77(int cellX, int cellY, int payment);  // moves it there; 0 for an item, 1 for crystals

    // --- Requests: fleets (protocol/FleetMessages.cpp).
    int ShipPK80();                                                 // fetches the fleets at sea
    int ShipPK81(const GamePlayerFleet* fleet);                     // sends it out
    int ShipPK82(const std::string& fleetId);                       // finishes its way at once, for crystals
    int ShipPK82Auto(const std::string& fleetId, int missionType);  // settles a way that is long over
    int ShipPK83(const std::string& fleetId);                       // calls it home
    int ShipPK84(const GamePlayerFleet* fleet);                     // the defence of the home island
    int ShipPK85(int shipIndex, int payment);  // repairs, 0 all ships; 1 for money, 2 for crystals

    // --- Requests: friends, blacklist and player cards (protocol/SocialMessages.cpp).
    int World78(int opens = 0);  // fetches the list; 2 opens its screen
    // Operations as for World75. Relation 1 is a friend, 2 blacklisted.
    int World79(const std::string& nickname, int operation, int relation, int index);
    int World79Send();  // saves the list when it has changed
    int World7A(const std::string& nickname);

    // --- Requests: tasks and check points (protocol/TaskMessages.cpp). Pay is 0 or 1, for crystals.
    int TaskInfoGet();                        // A0
    int TaskComplete(int taskType, int pay);  // A1
    int TaskRefresh(int kind);                // A2: 1 the list of daily tasks, 2 a further round of them
    int TaskDaily(int taskNo, int kind);      // A3: 1 takes a daily task up, 2 gives it up
    int CheckPointInfoGet();                  // D1
    int CheckPointFight(const GamePlayerFleet* fleet, int checkPoint);  // D2: 1 to 256

    // --- Requests: gifts, notices, options (protocol/GiftMessages.cpp). Notice types: 1 activities,
    // 2 announcements, 3 the podium.
    int GiftC1(int kind);  // draws; 1 free, 2 for ten crystals, 3 for fifty
    // The player's options: attack, building done and energy full are announced; mining fleets stay, ships
    // are resupplied by themselves.
    int GiftC2(int attack, int building, int energy, int stay, int resupply);
    int GiftC3(const std::string& code);                     // a gift code of 8 to 10 characters
    int GiftC4();                                            // the reward for the first recharge
    int GiftC5(int noticeType);                              // the notices of a type
    int GiftC6(int noticeType, const std::string& version);  // marks them as read
    int GiftC7(const std::string& id);                       // takes a notice's reward
    int GiftC8(const std::string& value);                    // this and the next two are for tests of servers
    int GiftC9(int value);
    int GiftCA();

    // --- Requests: mail and rankings (protocol/MailMessages.cpp). Mail types: 1 received, 2 battle reports,
    // 3 sent, 5 arena reports. Pages count from 1.
    int MailTopF1(int listType, int page);  // 1 power, 2 stars, 3 honour
    int MailTopF2(int mailType, int page);
    int MailTopF3(const std::string& mailId, int mailType);
    int MailTopF4(const std::string& receiver, const std::string& title, const std::string& text);
    int MailTopF5(const std::string& mailIds, int mailType);  // deletes, "0" all of the type

    // --- Requests: alliance (protocol/AllianceMessages.cpp). Pages count from 1. From E6 on they answer 4
    // for a player without alliance.
    int UnionE1(int page);                                                        // the ranking
    int UnionE2(const std::string& name);                                         // searches
    int UnionE3(const std::string& allianceName, const std::string& allianceId);  // one alliance's details
    // Mode 1 applies to join, 2 takes the application back.
    int UnionE4(const std::string& allianceId, const std::string& allianceName, int mode);
    int UnionE5(const std::string& name);                               // founds one
    int UnionE6();                                                      // leaves
    int UnionE7(int page);                                              // events
    int UnionE8();                                                      // home
    int UnionE9(int page);                                              // members
    int UnionEA(const std::string& memberName, int action, int value);  // changes a duty or removes a member
    // Donates. The resource: 1 money, 2 metal, 3 oil, 4 silicon, 5 uranium. Mode 1 pays with it, 2 with
    // crystals.
    int UnionEB(const std::string& option, const std::string& resourceKind, int mode);
    int UnionEC();           // the elite stages
    int UnionED(int stage);  // opens a stage's box
    // Fights at a stage; first and second are 1 when the item of that place is used.
    int UnionEF(int stage, int first, int second, const GamePlayerFleet* fleet);
    int UnionEG();                                                   // applications
    int UnionEH(const std::string& applicantName, int decision);     // 1 agrees, 2 refuses
    int UnionEI(const std::string& text, int kind);                  // sets the alliance's text 1 or 2
    int UnionEJ(const std::string& title, const std::string& text);  // mail to all members
    int UnionEK();                                                   // technologies

    // --- Requests: arena (protocol/ArenaMessages.cpp).
    int ArenaG1();                                                   // the player's arena
    int ArenaG2(const GamePlayerFleet* fleet);                       // sets the formation
    int ArenaG3(int opponentRank, const std::string& opponentName);  // fights
    int ArenaG4();                                                   // takes the reward for yesterday's rank
    int ArenaG5();          // ends the rest between two fights, for crystals
    int ArenaG6(int page);  // the ranking

    // --- Requests: payment (protocol/PaymentMessages.cpp). Without a user of the channel SDK it asks for a
    // login instead and answers 0.
    int PayGetOrderTrace(const std::string& productId, int count);  // P0

private:
    void saveLists();
    void saveSettingsLater();
    void settingsAnswered(std::string_view id);
    void giveUpRequest();
    bool mayFollow() const;
    void showWaitLock();
    int sendLater(std::function<void()> request, long long time = 0);  // the player waits for it already
    void readReply(const ShortRequest& request);
    void requestFailed(const std::string& code);
    int sendListRequest(int number, const std::string& asked, bool byName, RequestArguments arguments);
    void channelSignedIn();
    int loginRefusal();
    int sendDeviceLogin();
    int sendPasswordLogin(const std::string& name, const std::string& password, bool typed);
    int chooseAutomatically() const;  // the row in the list, or none
    void loadUsedAccounts();
    void postFailure(const std::string& id, const std::string& code, const Dict& error);
    void rememberOrder(std::string_view id, const RequestArguments& arguments);
    bool isHeldBack(std::string_view id) const;
    void awaitOrder();
    int orderAfterLost(std::function<void()> next);
    void waitForLostOrder();
    void leaveInDoubt();
    void settleLostOrder();

    bool _asksInBackground = false, _isInBackground = false;  // who asks now; the request in flight
    // The player's request that waits for the end of one in the background, or for its time.
    std::function<void()> _next;
    long long _nextTime = 0;
    bool _awaitsChannel = false;  // a login, until the channel has signed the player in
    struct Order;
    std::shared_ptr<Order> _order;  // the player's last request, if it was one
};

inline GameSysLoginInfo& facade() { return *GameSysLoginInfo::sharedGameSysLoginInfo(); }
