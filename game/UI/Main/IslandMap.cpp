/*
 * Lays out the island's plots and keeps them showing their state. fristAddNode makes an element
 * for each row of kPlots and then refreshes them all; a refresh reads the plot's level and running
 * job and shows empty land, a factory or a closed plot. The tag, kTagPlot plus the plot's number,
 * ties this together: refreshing finds the element by it, and a tap turns it back into the number
 * whose screen is opened.
 */
#include "game/UI/Main/IslandMap.h"

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameElementNode.h"
#include "game/GameplayerOne/GameBuildingRefresh.h"
#include "game/UI/Shared/Screen.h"

namespace {

using Buildings = GamePlayerBuildingInfo;

struct Plot {
    int number;
    Point place;
};
// Looked up by number and not by index: the numbers begin at 16 and leave out 45.
constexpr Plot kPlots[] = {
    {16, {753, 410}},  {17, {912, 480}},  {18, {1051, 406}}, {19, {627, 464}},  {20, {467, 539}},
    {21, {328, 606}},  {22, {206, 670}},  {23, {372, 751}},  {24, {497, 689}},  {25, {627, 620}},
    {26, {779, 548}},  {27, {927, 612}},  {28, {764, 694}},  {29, {632, 759}},  {30, {507, 824}},
    {31, {635, 888}},  {32, {456, 962}},  {33, {772, 826}},  {34, {918, 754}},  {35, {1062, 679}},
    {36, {1190, 611}}, {37, {1325, 546}}, {38, {1192, 481}}, {39, {1059, 549}}, {40, {1327, 696}},
    {41, {1199, 762}}, {42, {1045, 837}}, {43, {912, 902}},  {44, {785, 967}},  {46, {462, 276}},
    {47, {358, 336}},  {48, {340, 215}},  {49, {240, 278}},  {50, {134, 218}},
};

// Plots nearer to the eye draw over those behind them; two stand in front of all the others.
int depthOf(int plot) {
    if (plot == 19) return 49;
    if (plot == 20) return 48;
    // Apart from mines and the two above, lower numbers draw in front: plot 21 gets 50 - 21 = 29
    // and lies over plot 24 with 26.
    return Buildings::isMine(plot) ? plot + 2 : 50 - plot;
}

// The codes run from 51 in the order of kPictures, so code 54 takes picture 54 - 51 = 3. A code
// added here needs its picture at the same place there.
enum PictureCode { kEmptyLand = 51, kMetal, kOil, kSilicon, kUraniumMine, kUranium };
constexpr const char* kPictures[] = {"empty_land.png",      "metal_factory.png", "oil_factory.png",
                                     "silicon_factory.png", "uranium_mine.png",  "uranium_factory.png"};
// By factory type.
constexpr int kFactoryCodes[] = {0, kMetal, kOil, kSilicon, kUranium};

const Buildings& buildings() { return player().playerBuildingInfo; }

std::string tapName(int plot) { return formatText("_islandBuilding%d_tap", plot); }
std::string progressName(int plot) { return formatText("_islandBuilding%d_Progress", plot); }

}  // namespace

void IslandMap::fristAddNode() {
    for (const Plot& plot : kPlots) {
        auto element = loadLayout<GameElementNode>("GameElement.ccbi", this);
        // One failed layout ends the whole setup, the refresh at the end included.
        if (!element) return;
        element->initTapNotify(this, &IslandMap::onBuildingTap, tapName(plot.number));
        element->initProgressNotify(this, &IslandMap::onBuildingFinished, progressName(plot.number));
        element->setPosition(plot.place);
        element->initGameElementNode(islandbuildingPNG(kEmptyLand), false);
        element->nameBackground->setVisible(false);
        addChild(element, depthOf(plot.number), kTagPlot + plot.number);
    }
    RefreshIslandBulidingAll();
}

void IslandMap::RefreshIslandBulidingAll() {
    for (const Plot& plot : kPlots) RefreshIslandBuliding(plot.number);
}

void IslandMap::RefreshIslandBuliding(int number) {
    auto* element = childByTag<GameElementNode>(kTagPlot + number);
    if (!element) return;
    GameBuildingRefresh building;
    building.getOneBuildingInfobyNumber(number);
    const int level = buildings().levelOf(number);
    if (building.isBusy) HelperX::gameCCLog("%d 正在升级", number);
    element->showUpgrade(building.isBusy, building.upgradeSeconds, building.secondsLeft);
    // Level 0 means two things: with a running job a factory is going up, without one the plot is
    // empty.
    if (level > 0 || (level == 0 && building.isBusy)) return showFactory(*element, number, building);
    element->stopAni();
    element->setDisabled(level < 0);  // not open yet
    element->setLevelInfoVisibled(level == 0 ? "00" : level == -1 ? "-1" : "-2", false);
    // A closed plot keeps the opacity and the picture that it had.
    if (level < 0) return;
    element->setOpacity(255);
    element->initGameElementNode(islandbuildingPNG(Buildings::isMine(number) ? kUraniumMine : kEmptyLand),
                                 false);
}

void IslandMap::showFactory(GameElementNode& element, int number, const GameBuildingRefresh& building) {
    const bool stands = building.level > 0;
    const int type = buildings().getBuilding_Int_Type_By_BuildingNO(number);
    // Types outside 1 to 4 have no picture code; the element is then disabled and keeps its
    // picture.
    const bool known = type >= 1 && type <= 4;
    if (known) element.initGameElementNode(islandbuildingPNG(kFactoryCodes[type]), false);
    element.setDisabled(!known);
    element.setOpacity(stands ? 255 : 150);
    element.setLevelInfoVisibled(buildings().getBuildingLevel(number), known);
    if (!known || !stands) return element.stopAni();
    // Effects follow the type: 61 for type 1 up to 64 for type 4.
    element.playAni(60 + type);
    if (type == Buildings::MetalFactory) element.smokeFrom({{-22, 63}});
    if (type == Buildings::UraniumFactory) element.smokeFrom({{-22, 30}});
}

void IslandMap::onBuildingTap(const Payload& payload) {
    if (auto* element = payload.as<GameElementNode>()) getislandBuildInfo(element->tag() - kTagPlot);
}

void IslandMap::getislandBuildInfo(int number) {
    if (buildings().levelOf(number) < 0) return HelperX::gameCCLog("等级不够 不显示");
    GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->getOneBuildingInfobyNumber(number);
    // The guide looks for the plot's screen by this tag, so both must change together.
    openScreen("IslandBuild", {.tag = kTagBuildingScreen + number});
}

void IslandMap::cleanButtonNotify() {
    NotificationCentre::sharedNotificationCentre()->removeAllObservers(this);
}

Point IslandMap::getislandpoint(int number) const {
    for (const Plot& plot : kPlots)
        if (plot.number == number) return plot.place;
    return {};
}

std::string IslandMap::islandbuildingPNG(int code) const {
    return code >= kEmptyLand && code <= kUranium ? kPictures[code - kEmptyLand] : "ERR";
}
