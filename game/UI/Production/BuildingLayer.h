#pragma once

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tabs.h"
#include "game/UI/Shared/BuildingScreen.h"
#include "game/UI/Shared/PagedScreen.h"
#include "game/UI/Shared/RowList.h"

class ZhzxJianzhu;

// The screen of a building of the home port: its first tab is the building itself. Which building it is, the
// shared one tells when the screen opens.
class BuildingLayer : public GameBaseUILayer, public PagedScreen, public BuildingScreen {
public:
    static constexpr int kTagOrders = 8002, kTagSecondPage = 8003, kTagPanel = 8301;  // and its number

    void BuildRefresh() override;  // after a reply
    void LockLayer(bool) {}
    virtual void RefreshLayer(int tab) = 0;
    void showPage(int page) override { RefreshLayer(page); }

    int buildingNo = 0;

protected:
    void showBuilding();  // frame and panel
    ZhzxJianzhu* panel() const;
    Ref<RowList> addList(int tag, int containerTag = -1);
    void close(Node* sender, int event);

    Tabs _tabs;
    Member<ControlButton> _close;

private:
    static std::string title();
};
