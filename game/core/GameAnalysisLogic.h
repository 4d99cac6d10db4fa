#pragma once

#include "engine/base/Dict.h"
#include "engine/base/Shared.h"

// Places at which an analytics service of the game's own would listen. None does yet. The keys are
// "_Game_PlayerID", "_Game_AccountName", "_Game_Level", "_Game_ServerID", "_Game_Channel", "_Game_OrderID",
// "_Game_ProductName", "_Game_RMB" and "_Game_Coin".
class GameAnalysisLogic {
public:
    static GameAnalysisLogic* sharedGameAnalysisLogic() { return shared<GameAnalysisLogic>(); }

    void gameAnalysis_Start(const Dict&) {}
    void gameAnalysis_Account(const Dict&) {}
    void gameAnalysis_Payment(const Dict&) {}
    void gameAnalysis_EnterForeground(const Dict&) {}
    void gameAnalysis_EnterBackground(const Dict&) {}
    void gameAnalysis_ExitGame(const Dict&) {}
};
