#pragma once

#include "engine/draw/Sprite.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tabs.h"
#include "game/UI/Shared/FleetHub.h"
#include "game/UI/Shared/ReplyListener.h"

// The fleet hub: where every fleet is set up and sent out, those at sea are followed, and damaged ships are
// repaired. A page is made when it is first looked at.
class AEFFightingLayer : public GameBaseUINode, public FleetHub, public ReplyListener {
public:
    static constexpr int kTagSetUp = 766, kTagMissions = 767, kTagRepair = 768;

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void open(FleetHubMode mode, int stage, int page, int items) override;
    void playerChanged(const ServerReply& reply) override;
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;

    void RefreshAEFighting();
    // For an elite stage, with the items that are used in the fight.
    void RefreshAllianceAEFighting(bool flagA, bool flagB, int stage);
    void RefreshNew();

    void Box4Button1(Node*, int) { choose(SetUp); }
    void Box4Button2(Node*, int) { choose(Missions); }
    void Box4Button3(Node*, int) { choose(Repair); }
    // In the defence's mode it stays until the formation is on its way to the server.
    void CloseButton(Node* sender, int event);

    int currentTab = SetUp;
    FleetHubMode hubMode = FleetHubMode::Defence;
    int stageIndex = 0;  // of the campaign, from 0

private:
    void SetFleet();
    void choose(int page);
    void showPage(int page, int tag, std::string_view layout);
    void saveAndLeave(float elapsed);
    void leave(float = 0);
    int fought() const;  // the elite fights of the day, or the stars of the campaign's stage

    Tabs _tabs;
    Member<Sprite> _missionsNews, _repairNews;
    int _eliteStage = 0, _fought = 0;
    bool _eliteFlagA = false, _eliteFlagB = false;
};
