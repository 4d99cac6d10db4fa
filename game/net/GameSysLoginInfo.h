#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Dict.h"
#include "engine/base/Object.h"
#include "engine/service/NotificationCentre.h"
#include "game/net/transport/ShortRequest.h"

// What the request builders answer besides the refusals of their own (2 to 10, and above 10 the missing
// crystals plus 10).
constexpr int kRequestSent = 0;
constexpr int kRequestBusy = -1;     // another request is in flight
constexpr int kRequestNoServer = 1;  // no server has been chosen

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

    // --- The request in flight.
    std::string m_strTransType;  // its message id, kept after it has ended
    bool m_bNetBusy = false;
    std::string m_strMsgPrefix, m_strLoginPrefix;
    std::string m_strChannelID;
    const std::string& dataVersion() const;  // m_strDataVersion: kept by the model, which reads records by it

    // What is asked for next while a player enters the game: the replies C5, 80, 78 and 24 (or 26) lead on
    // from one to the next. It outlives the requests. 0: no chain runs.
    int m_iFollowStep = 0;

    // --- Settings, mirrored from the store.
    std::string m_strServerChooseType, m_strServerChooseIndex, m_strStopTime, m_szLastServerName,
        m_szLoginName, m_szLoginPassword, m_szPlayerType, m_strTextSetList, m_strMusicFlag, m_strSoundFlag,
        m_strNoticeVer;
    bool m_bReadFlag = false;
    void setMusicFlag(bool on);
    void setSoundFlag(bool on);
    void setreadFlag(bool read);
    int ServerchangeDefTextList(int language);  // 1 simplified Chinese, 2 traditional Chinese, 3 English

    // --- Lists and shop data.
    std::vector<std::string> m_pUsedAccounts;
    std::vector<std::string> m_pPendingPrompts;
    std::string m_strProductList;
    std::vector<std::vector<std::string>> m_pProductRows;
    bool m_bPayNoticeMode = false;
    std::string m_strPayNotice, m_strDownloadURL;

    // --- What screens share.
    bool m_bPromptShowing = false;
    bool m_bCollectListChanged = false, m_bSocialListChanged = false, m_bDefenceFleetEdited = false;
    bool m_bSdkReLogin = false;  // the next login of a device account goes through the channel SDK
    bool m_bArenaRankChanged = false;
    int m_iFleetHomeFlag = 0;
    int m_iGuideStep = 99;  // above 98 the guide is over
    int m_iMapNo = 0, m_iMapX = 0, m_iMapY = 0;
    int m_iNoticeType = 0;
    int m_iUnionDuty = 0;
    int m_iLastShareTime = 0;
    std::string m_strLoginPlayerID;

    // --- The send gate, used by every request builder:
    //
    //     int GameSysLoginInfo::PropUse(int position) {
    //         ...                                                // local checks, each with its number
    //         RequestArguments arguments = *this;
    //         arguments.m_iTransArg1 = prop;
    //         return sendRequest("63", {playerId(), formatText("%d", prop), m_strServerID}, arguments);
    //     }
    //
    // sendRequest() itself answers a refusal. Builders whose local checks come after it ask for it first.
    int requestRefusal() const;  // 0, kRequestNoServer or kRequestBusy
    int sendRequest(std::string_view id,
                    const std::vector<std::string>& fields);  // with the present arguments
    int sendRequest(std::string_view id, const std::vector<std::string>& fields,
                    const RequestArguments& arguments);
    int shortSend(const std::string& message, std::string_view id);
    const std::string& playerId() const;
    void openSocket();  // gives the request in flight up; its late reply changes nothing
    void setPaymentType(const std::string& channelId);

    // --- Replies and failures.
    void netShortRetSuccess(const Payload& payload);
    void netShortRetFail(const Payload& payload);
    void netReturnErrorLogingScene(const std::string& code);
    void netReturnNotifyToLogingScene(const Dict& reply);

    // --- The phone and the channel SDK.
    void Game_Androind_BackKey(const Payload& payload);
    void Game_Input_BackKey(const Payload& payload);
    void ChannelSDK_Notify_Payment(const Payload& payload);
    void ChannelSDK_Notify_ActionResult(const Payload& payload);
    void Game_Android_ChannelSDK_Callback(const Payload& payload);

    // --- Local prompts (Prompts.cpp).
    void addMsgAry(const std::string& text);
    void removeMsgAry();
    void addMsgByNo(int n, std::string_view code);

    // --- Server list and logins (Logins.cpp).

    // --- Timed jobs and device notices made from the player record (JobMaker.cpp).

    // --- What the long connection brings (ChatMessages.cpp).
    int newMsgFromSoketLong(std::string_view id, const std::string& body);

    // --- Requests: user (protocol/UserMessages.cpp).

    // --- Requests: buildings, research, ships (protocol/ProductionMessages.cpp). They act on the building,
    // the technology, the ship and the item that the player chose last, as the shared view models show them.
    // Queues count their places from 1. Finishing a job at once and opening a further building place answer
    // above 10 when crystals are missing.
    int BuildingUpDate();
    int BuildingCompleteWorking();
    int BuildingCancelWorking();
    int BuildingDestroy();
    int BuildingAreaBuy();
    int TechnologyUpDate();
    int TechnologyCompleteWorking();
    int TechnologyCancelWorking();
    int ShipProduce(int count);
    int ShipCompleteWorking();
    int ShipCancelWorking(int place);
    int Ship2Produce(int count);
    int Ship2CompleteWorking();
    int Ship2CancelWorking(int place);
    int RefitShipBeginWork(int count);
    int RefitShipCompleteWorking();
    int RefitShipCancelWorking(int place);
    int UpdateShipBeginWork(int count);
    int UpdateShipCompleteWorking();
    int UpdateShipCancelWorking(int place);
    int PropProduce(int count);
    int PropCompleteWorking();
    int PropCancelWorking(int place);

    // --- Requests: items (protocol/ItemMessages.cpp). The bag and the shop know their items by position.
    int PropUse(int position);
    int PropBuy(int position);
    int PropBuyAndUse(int position);
    int PropShopListH1();
    int PropBuyFromShopH2(int id, int discount);  // in tenths of the price

    // --- Requests: commander (protocol/CommanderMessages.cpp).
    int CommerderInfoGet();
    int CommerderSkillUpdate(int skill);
    int CommerderSkillReset();
    int CommerderBuyPopularity(int choice);  // 1 for money, 2 to 4 for crystals; -2 for another choice
    int CommerderGetPopularity();
    int CommerderRandUpdate();
    int CommerderBuyPower();
    int CommerderLeadershipUpdate();
    int CommerderGetPopularity_Day();
    int CommerderGetPopularity_Daily();
    int CommerderDefenseUpdate();
    int CommerderDefenseRefresh(int points);  // 0: all that are missing

    // --- Requests: world map, fleets, social lists (protocol/WorldMessages.cpp, FleetMessages.cpp,
    // SocialMessages.cpp).

    // --- Requests: tasks, gifts, check points (protocol/TaskMessages.cpp, GiftMessages.cpp).

    // --- Requests: alliance, mail and rankings, arena, payment (protocol/AllianceMessages.cpp,
    // MailMessages.cpp,
    //     ArenaMessages.cpp, PaymentMessages.cpp).
};
