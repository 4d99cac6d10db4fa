#include "game/UI/Battle/LoseLayer.h"

#include <vector>

#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/UI/Shared/FightShow.h"
#include "game/UI/Shared/Screen.h"

namespace {

using Buildings = GamePlayerBuildingInfo;

int levelOf(int building) {
    return GamePlayerInfo::sharedGamePlayerInfo()->playerBuildingInfo.levelOf(building);
}

// Out of the battle, and out of the mail box when it was one of its reports.
void leaveFor(Node* popup, std::string_view layout, const ScreenOpening& opening = {}) {
    playClick();
    GameScene* game = gameScene();
    if (!game) return endFight(popup);
    Node& scene = *game->root();
    showWhen(false, {scene.getChildByTag(kTagStageMap), scene.getChildByTag(kTagStageClose)});
    scene.removeChildByTag(kTagSharedScreen);
    scene.removeChildByTag(kTagMailBox);
    openScreen(layout, opening);
    endFight(popup, false);
}

void leaveForBuilding(Node* popup, std::string_view layout, int building) {
    GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->getOneBuildingInfobyNumber(building);
    leaveFor(popup, layout, {.tag = kTagBuildingScreen + building, .page = 2});
}

}  // namespace

void LoseLayer::bind(LayoutBinder& layout) {
    layout.member("research", _research);
    layout.member("leadership", _leadership);
    layout.member("skills", _skills);
    layout.member("shipyard", _shipyard);
    layout.handler("Button01", &LoseLayer::Button01);
    layout.handler("Button02", &LoseLayer::Button02);
    layout.handler("Button03", &LoseLayer::Button03);
    layout.handler("Button04", &LoseLayer::Button04);
    layout.handler("CloseButton", &LoseLayer::CloseButton);
    layout.handler("onBackButton1", &LoseLayer::onBackButton1);
}

// What is not advised leaves no gap.
void LoseLayer::onNodeLoaded() {
    _research->setVisible(levelOf(Buildings::kResearchCentre) >= 1);
    _shipyard->setVisible(levelOf(Buildings::kShipyard) >= 1);
    Node* const advice[] = {_research.get(), _leadership.get(), _skills.get(), _shipyard.get()};
    std::vector<Point> places;
    for (const Node* piece : advice) places.push_back(piece ? piece->position() : Point());
    auto place = places.begin();
    for (Node* piece : advice)
        if (piece && piece->isVisible()) piece->setPosition(*place++);
}

void LoseLayer::Button01(Node*, int) {
    HelperX::gameCCLog("Button01 ok,打开研发科技界面");
    leaveForBuilding(this, "Zhihuizhongxin_Layer", Buildings::kResearchCentre);
}

void LoseLayer::Button02(Node*, int) {
    HelperX::gameCCLog("Button02 ok,打开提升统预界面");
    leaveFor(this, "CharacterLayer");
}

void LoseLayer::Button03(Node*, int) {
    HelperX::gameCCLog("Button03 ok,打开提升技能界面");
    leaveFor(this, "CharacterLayer");
}

// The yard that has got further.
void LoseLayer::Button04(Node*, int) {
    HelperX::gameCCLog("Button04 ok,打开建造船坞界面");
    const bool isSecond = levelOf(Buildings::kShipyard) < levelOf(Buildings::kSecondShipyard);
    leaveForBuilding(this, "Zhihuizhongxin_Layer2",
                     isSecond ? Buildings::kSecondShipyard : Buildings::kShipyard);
}

void LoseLayer::CloseButton(Node*, int) {
    tapped("CloseButton");
    endFight(this);
}

void LoseLayer::onBackButton1(Node*, int) { HelperX::gameCCLog("请点击确认按钮"); }
