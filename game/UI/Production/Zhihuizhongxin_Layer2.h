#pragma once

#include "game/UI/Production/BuildingLayer.h"

struct ProductionQueueSlot;
struct ShipLine;

// The buildings that make things: the shipyards, the refit yard, the strengthening workshop and the workshop.
class Zhihuizhongxin_Layer2 : public BuildingLayer {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void BuildRefresh() override;
    void catchUp() override;
    void RefreshLayer(int tab) override;

    void Box4Button1(Node* sender, int event);
    void Box4Button2(Node* sender, int event);
    void Box4Button3(Node* sender, int event);
    void Box4Close(Node* sender, int event) { close(sender, event); }

private:
    void showTabs();
    void fillOrders();
    void refreshOrders();
    void fillQueue();
    void addShipJob(const ShipLine& line, const ProductionQueueSlot& job, int index, int place,
                    int secondsLeft);
    void addItemJob(const ProductionQueueSlot& job, int index, int place, int secondsLeft);

    Ref<RowList> _orders, _queue;
};
