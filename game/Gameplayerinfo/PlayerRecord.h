#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/Gameplayerinfo/GamePlayerBufferInfo.h"
#include "game/Gameplayerinfo/GamePlayerBuildingInfo.h"
#include "game/Gameplayerinfo/GamePlayerCheckPoints.h"
#include "game/Gameplayerinfo/GamePlayerCommanderInfo.h"
#include "game/Gameplayerinfo/GamePlayerConfigInfo.h"
#include "game/Gameplayerinfo/GamePlayerConters.h"
#include "game/Gameplayerinfo/GamePlayerGiftInfo.h"
#include "game/Gameplayerinfo/GamePlayerPropInfo.h"
#include "game/Gameplayerinfo/GamePlayerResourcesInfo.h"
#include "game/Gameplayerinfo/GamePlayerShipInfo.h"
#include "game/Gameplayerinfo/GamePlayerTaskInfo.h"
#include "game/Gameplayerinfo/GamePlayerTechnologyInfo.h"
#include "game/Gameplayerinfo/GamePlayerUnionInfo.h"
#include "game/Gameplayerinfo/GamePlayerWorkingInfo.h"

class RecordCutter;

// What the server's player record fills. It is replaced as a whole: a record that is refused changes nothing.
struct PlayerRecord {
    int m_iWorldPosX = 0;  // home island, cells 1 to 600; 0 before the first record
    int m_iWorldPosY = 0;
    std::string m_strUpdateTime;
    long long m_lUpdateTime = 0;     // the server's clock when it wrote the record, epoch seconds
    std::string m_strRecordVersion;  // "1": the record came in the old layout
    std::string m_strProfession;
    std::string m_strVipLevel = "0";
    std::string m_strVipValue = "000000";  // crystals ever bought
    std::string m_strFirstRecharge;        // "0" none yet, "1" its reward waits, "9" the reward was taken
    std::string m_strNickName;

    GamePlayerBuildingInfo playerBuildingInfo;
    GamePlayerResourcesInfo playerResourcesInfo;
    GamePlayerShipInfo playerShipInfo;
    GamePlayerWorkingInfo playerWorkingInfo;
    GamePlayerTechnologyInfo playerTechnologyInfo;
    GamePlayerCheckPoints playerCheckPoints;
    GamePlayerBufferInfo playerBufferInfo;
    GamePlayerPropInfo playerPropInfo;
    GamePlayerCommanderInfo playerCommanderInfo;
    GamePlayerTaskInfo playerTaskInfo;
    GamePlayerGiftInfo playerGiftInfo;
    GamePlayerConfigInfo m_C_PlayerConfigInfo;
    GamePlayerUnionInfo m_C_PlayerUnionInfo;
    GamePlayerConters m_c_PlayerConters;

    int m_iMsgQuantity = 0;      // prompts that the server asks for ...
    std::string m_strMsgBuffer;  // ... and their numbers, three characters each

    // "0" and a player's island, or "1" and an ore place. They are paid for, and stay until the player deletes
    // them.
    std::vector<std::string> m_arrScoutReport;

    // 0, or another number for a record that does not fit; it may be half read then.
    int read(std::string_view record, bool isNew);
    void clean();

private:
    void readHead(RecordCutter& cut);
    int readSlices(RecordCutter& cut, int variant, bool isNew);
    int readPrompts(RecordCutter& cut, bool isNew);
};
