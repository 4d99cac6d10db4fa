#pragma once

#include "engine/widget/ControlButton.h"
#include "engine/widget/ScrollView.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/PagedScreen.h"
#include "game/UI/Shared/ReplyListener.h"

// The report of a scout: openScreen("ScoutTitleLayer", {.page = n}) shows the n-th that the player keeps.
// From here he may attack the place.
class ScoutTitleLayer : public GameBaseUINode, public PagedScreen, public ReplyListener {
public:
    enum Tag { kTagScroll = 9102, kTagBody = 102 };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void showPage(int report) override;  // from 1, in the order in which they came
    void replyArrived(const ServerReply& reply) override;

    void AttackButton(Node* sender, int event);
    void DeleteButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);

private:
    int _report = 0;
    Ref<ScrollView> _view;
    Member<ControlButton> _attack;
};
