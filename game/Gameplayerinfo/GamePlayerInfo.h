#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Shared.h"
#include "game/Gameplayerinfo/DataVersion.h"
#include "game/Gameplayerinfo/GameAlarmInfo.h"
#include "game/Gameplayerinfo/GameNoticeInfo.h"
#include "game/Gameplayerinfo/GamePlayerShipInfoPK.h"
#include "game/Gameplayerinfo/GamePlayerWorldInfo.h"
#include "game/Gameplayerinfo/GameUnion.h"
#include "game/Gameplayerinfo/PlayerRecord.h"

// The client's model of the signed-in player. Main thread only.
class GamePlayerInfo : public PlayerRecord {
public:
    using Rows = std::vector<std::vector<std::string>>;  // each entry as its fields

    static GamePlayerInfo* sharedGamePlayerInfo() { return shared<GamePlayerInfo>(); }
    GamePlayerInfo();
    int init() { return 1; }
    void cleanSharedPlayerInfo();  // nobody is signed in
    bool isSignedIn() const { return m_strPlayerID.size() >= 10; }

    // 0, or another number for a refused record. Whoever applies a record also renews the timed jobs.
    int initWithNetString(std::string_view record);
    int initWithNetStringNew(std::string_view record);

    // Works out everything that follows from the records. Called after each change to them.
    int Calculated_on_basic_data();
    int CheckTaskVisiable(int line, int& number, std::string& kind);
    int CheckTaskComplete(int line);

    int getPlayerVipLevel() const;  // 0 to 9
    int setPlayerVipLevel(int level);
    int getMaxActionFleets() const;  // fleets that may be at sea
    int setWorldPOS(int x, int y);
    int setNickName(std::string_view slot);  // a name slot of 30 characters
    int setPlayerProfession(std::string_view profession);
    int checkBlackList(std::string_view nickname) const;
    int Building_Demolition(int number);
    void CleanMsgBuffer();

    // The player record tells the seconds that jobs and buffs have left, and fleets go by the server's clock.
    int secondsLeft(int whenRead) const;                     // of them now; below 0 when they are over
    int secondsLeft(GamePlayerBufferInfo::Buff buff) const;  // now; 0 when it does not run
    int readBuffs(std::string_view record);  // that come by themselves, with the seconds left now
    int setUpdateTime(long long time);
    long long getUpdateTime() const { return m_lUpdateTime; }

    double getRandom(double low, double high) const;
    static std::string int2str(int number) { return std::to_string(number); }
    static std::string int2str(int number, int width);

    std::string m_strPlayerID;    // ten characters once somebody is signed in
    long long m_lParseTime = 0;   // the device's clock when the last player record was read
    long long m_lCreateTime = 0;  // the device's clock when this model was made

    // In a minute.
    int m_iMetalProduce = 0;
    int m_iOilProduce = 0;
    int m_iSiliconProduce = 0;
    int m_iUraniumProduce = 0;
    int m_iMoneyProduce = 0;
    // That the storage holds.
    int m_iMetalMax = 0;
    int m_iOilMax = 0;
    int m_iSiliconMax = 0;
    int m_iUraniumMax = 0;
    int m_iMoneyMax = 0;
    int m_iProtectedResources = 0;  // of each resource, safe from plunder

    // Marks of the main menu.
    bool m_bTaskNotice = false;    // one of the next two
    bool m_bTaskFlag1 = false;     // a task of a line can be collected
    bool m_bTaskFlag2 = false;     // a daily task can be collected
    bool m_bFleetNotice = false;   // one of the next two
    bool m_bFleetOut = false;      // a fleet is at sea
    bool m_bRepairNeeded = false;  // a ship is damaged
    bool m_bMailNotice = false;    // something has come; one of the next two, once it is known what
    bool m_bUnreadMail = false;
    bool m_bUnreadReport = false;  // of a battle

    bool m_bInviterBound = false;
    bool m_bShortcutFlag = false;
    int m_iAnnounceState = 1;    // day of the seven-day login reward
    std::string m_strArenaInfo;  // shown in the home port when longer than two characters

    GameUnion m_C_Union;
    GamePlayerWorldInfo m_C_PlayerWorldInfo;
    GamePlayerShipInfoPK m_C_PlayerShipInfoPK;
    GameAlarmInfo m_C_AlarmInfo;
    GameNoticeInfo m_C_NoticeInfo;

    // Chat lines, the newest first: 13 fields each.
    Rows m_arrAllChat;
    Rows m_arrUnionChat;
    Rows m_arrPrivateChat;
    Rows m_arrWorldChat;
    // See MailListEntry.
    Rows m_arrMail;
    Rows m_arrReport;  // of battles
    Rows m_arrSentMail;
    Rows m_arrArenaMail;
    Rows m_arrBookmark;  // places of the world map: cell x, cell y, name, marks
    Rows m_arrSocial;    // nickname, "1" friend or "2" blacklisted
    static constexpr int kMostOfRelation = 20;  // friends, and as many others
    bool m_bBookmarksFetched = false, m_bSocialListFetched = false;
    Rows m_arrArenaRank;
    // Limited-time shop: four digits of item id, one of discount.
    std::vector<std::string> m_arrShop1;  // all of them ...
    std::vector<std::string> m_arrShop2;  // ... and those of item kinds 1 to 3
    std::vector<std::string> m_arrShop3;
    std::vector<std::string> m_arrShop4;

private:
    int readRecord(std::string_view record, bool isNew);
};

inline GamePlayerInfo& player() { return *GamePlayerInfo::sharedGamePlayerInfo(); }
