#pragma once

#include "game/GamePlatFun/GameEngine/GameBaseClass/Tabs.h"
#include "game/UI/Arena/Ranking.h"
#include "game/UI/Shared/ReplyListener.h"

// All players by battle power, by their stars in the campaign, and by honour.
class RankLayer : public GameBaseUILayer, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;

    void RankButton01(Node*, int);
    void RankButton02(Node*, int);
    void RankButton03(Node*, int);
    void CloseButton(Node* sender, int event);

private:
    void choose(int list);
    void sendF1(float elapsed);

    static constexpr int kLists = 3;
    Tabs _tabs;
    Ranking _rankings[kLists];
    Member<Label> _value;  // what the column holds
};
