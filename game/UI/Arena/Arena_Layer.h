#pragma once

#include "game/GamePlatFun/GameEngine/GameBaseClass/Tabs.h"
#include "game/UI/Arena/Ranking.h"
#include "game/UI/Shared/Contest.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/SceneTags.h"

class Arena_Info;
class Arena_Rank;
class Arena_SetFleet;

// The arena: opponents, the ranking, and the formation that attacks and defends there. Without a formation
// there is nothing else to see.
class Arena_Layer : public GameBaseUILayer, public ReplyListener, public Contest {
public:
    static constexpr int kTag = kTagBuildingScreen + 51;
    enum Page { kTagInfo = 901, kTagRank, kTagSetFleet };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void playerChanged(const ServerReply& reply) override;
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;
    void fightIsOver() override;

    void RefreshArenaScene();
    void Box4Button1(Node* sender, int event);
    void Box4Button2(Node* sender, int event);
    void Box4Button3(Node* sender, int event);
    void Box4Close(Node* sender, int event);
    void ClearLayer();

private:
    void SengG1(float elapsed);
    void choose(int tab);
    Node* page(int tab);

    Tabs _tabs;
    bool _isKnown = false;  // the server has told how the player stands
};
