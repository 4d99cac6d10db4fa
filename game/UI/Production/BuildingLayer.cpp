#include "game/UI/Production/BuildingLayer.h"

#include "engine/scene/Director.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/UI/Production/ZhzxJianzhu.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/SubMenuTop.h"

std::string BuildingLayer::title() {
    const GamePlayerBuildingOne& building = *GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    return gameText("allianceName", building.name, building.level);
}

void BuildingLayer::showBuilding() {
    buildingNo = GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->number;
    HelperX::gameCCLog("建筑编号 %d", buildingNo);
    addScreenFrame(this, title());
    if (Ref<Node> building = loadLayout("ZhzxJianzhu.ccbi", this))
        addChild(building, 1, kTagPanel + buildingNo);
}

ZhzxJianzhu* BuildingLayer::panel() const { return childByTag<ZhzxJianzhu>(kTagPanel + buildingNo); }

void BuildingLayer::BuildRefresh() {
    if (auto* bar = childByTag<SubMenuTop>(ScreenFrame{}.titleTag)) bar->setTitle(title());
    if (ZhzxJianzhu* building = panel()) building->BuildRefresh();
}

// Between the tabs and the bottom bar.
Ref<RowList> BuildingLayer::addList(int tag, int containerTag) {
    constexpr float kBelow = 55, kAbove = 226, kRowHeight = 105;
    const float height = Director::sharedDirector()->windowSize().height - kBelow - kAbove;
    Ref<RowList> list = RowList::create({{5, kBelow}, {630, height}}, kRowHeight, containerTag);
    list->setVisible(false);
    addChild(list, 31, tag);
    return list;
}

void BuildingLayer::close(Node*, int) {
    playClick();
    closeScreen(this);
}
