/*
 * Fills the port with its buildings and ships and turns taps on them into screens. initStart
 * creates the elements under tags made of a base and a number; refreshes find them by tag and show
 * the state from the player's record, and taps turn the tag back into the number. Ships are
 * refreshed as they are added, buildings wait for a refresh call. getBuildInfo chooses the screen,
 * or a refusal, after it has filled the shared building that errview reads. onAddArenaInfo has to
 * run before setArenaInfo, since it creates the label.
 */
#include "game/UI/Main/MainMap.h"

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameElementNode.h"
#include "game/GameplayerOne/GameBuildingRefresh.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/TextColors.h"
#include "game/core/GameBaseSound.h"
#include "game/core/Notifications.h"
#include "game/rules/Needs.h"
#include "game/tables/Catalogue.h"

namespace {

constexpr int kAllianceHall = 15, kArena = 51;
constexpr Color kNameColor{255, 255, 255}, kLockedNameColor{166, 166, 166};

struct PortBuilding {
    int number;
    Point place;
    // grayPicture is null for buildings 1, 15 and 51, and addBuilding then makes no gray picture.
    // nameKey is a key for gameText, not the name itself.
    const char *picture, *grayPicture, *nameKey;
    int sound;
};
constexpr PortBuilding kBuildings[] = {
    {1, {505, 1155}, "zhi_hui_zhong_xin.png", nullptr, "sample_build_name_07", 7},
    {2, {853, 879}, "zhu_bi_chang.png", "zhu_bi_chang_gray.png", "sample_build_name_05", 5},
    {3, {413, 709}, "yan_jiu_yuan.png", "yan_jiu_yuan_gray.png", "sample_build_name_08", 8},
    {4, {1337, 1006}, "cang_ku.png", "cang_ku_gray.png", "sample_build_name_10", 10},
    {5, {1190, 1075}, "cang_ku.png", "cang_ku_gray.png", "sample_build_name_10", 10},
    {6, {657, 823}, "zhi_zao_zhong_xin.png", "zhi_zao_zhong_xin_gray.png", "sample_build_name_09", 9},
    {7, {1234, 530}, "sheng_ji_chang.png", "sheng_ji_chang_gray.png", "sample_build_name_14", 6},
    {8, {0, 0}, "dao_dan_che.png", "dao_dan_che.png", "sample_build_name_12", 7},
    {9, {0, 0}, "hai_an_pao.png", "hai_an_pao.png", "sample_build_name_13", 7},
    {10, {0, 0}, "hong_zha_ji.png", "hong_zha_ji.png", "sample_build_name_11", 7},
    {11, {480, 400}, "chuan_wu.png", "chuan_wu_gray.png", "sample_build_name_06", 6},
    {12, {695, 490}, "chuan_wu.png", "chuan_wu_gray.png", "sample_build_name_06", 6},
    {13, {1060, 780}, "qiang_hua_che_jian.png", "sheng_ji_chang_gray.png", "sample_build_name_15", 6},
    {14, {0, 0}, "hai_an_pao.png", "hai_an_pao.png", "sample_build_name_11", 7},
    {kAllianceHall, {220, 975}, "lian_meng.png", nullptr, "alliance_scene_title", 7},
    {kArena, {885, 1175}, "jing_ji_chang.png", nullptr, "Arena_title", 7},
};

const PortBuilding* find(int number) {
    for (const PortBuilding& building : kBuildings)
        if (building.number == number) return &building;
    return nullptr;
}

// The queue whose running job a building shows, and the effect that it plays while it stands.
struct Workshop {
    int number;
    enum Work { Research, Items, Ships } work;
    // Index into shipLines, read only for Ships; the zeros of the other kinds mean nothing.
    int shipLine;
    // Handed to playAni; 0 plays none, as for 3 and 6.
    int effect;
};
constexpr Workshop kWorkshops[] = {
    {3, Workshop::Research, 0, 0}, {6, Workshop::Items, 0, 0},   {7, Workshop::Ships, 2, 7},
    {11, Workshop::Ships, 0, 11},  {12, Workshop::Ships, 1, 12}, {13, Workshop::Ships, 3, 11},
};

// The picture of what is being worked on, empty when nothing is.
std::string workPicture(const Workshop& workshop) {
    // Slot 0 of a queue is the one shown, and number 0 there means that it is idle.
    const GamePlayerWorkingInfo& jobs = player().playerWorkingInfo;
    switch (workshop.work) {
        case Workshop::Research: {
            const int technology = jobs.research[0].number;
            // Numbers count from 1 and table rows from 0, so technology 5 is read from row 4.
            return technology ? std::string(TechnologyLib.text(technology - 1, TechnologyLib.icon)) : "";
        }
        case Workshop::Items: {
            const int item = jobs.items[0].number;
            return item ? std::string(ServiceLib.text(item - 1, ServiceLib.icon)) : "";
        }
        case Workshop::Ships: {
            const int ship = jobs.shipLines[workshop.shipLine][0].number;
            return ship ? std::string(ShipLib.text(ShipLib.row(ship), ShipLib.icon)) : "";
        }
    }
    return "";
}

// Ships from the fourth tier on lie in the port as their own pictures show them.
std::string shipPicture(int order, const GamePlayerShipOne& ship) {
    static constexpr const char* kClasses[] = {"zhan_lie_jian", "qian_ting", "xun_yang_jian", "hang_mu"};
    if (order <= 12) return ship.picture;
    // From 13 on, the four classes repeat and the tier grows by one every four orders: 13 gives
    // zhan_lie_jian_0_4_1.png, and 18, with class 5 % 4 = 1 and tier 4 + 5 / 4 = 5, gives
    // qian_ting_0_5_1.png.
    return formatText("%s_0_%d_1.png", kClasses[(order - 13) % 4], 4 + (order - 13) / 4);
}

std::string buildingTap(int number) { return formatText("_portBuilding%d_tap", number); }
std::string buildingProgress(int number) { return formatText("_portBuilding%d_Progress", number); }
std::string shipTap(int order) { return formatText("_shipinfo%d_tap", order); }

// Sets colour and opacity on each call, so that the defaults undo the dim look of a locked
// building once it opens.
void showName(GameElementNode& element, bool visible, int plateOpacity = 255, Color color = kNameColor) {
    if (element.nameBackground) {
        element.nameBackground->setOpacity(plateOpacity);
        element.nameBackground->setVisible(visible);
    }
    if (element.nameLabel) {
        element.nameLabel->setColor(color);
        element.nameLabel->setVisible(visible);
    }
}

void showGray(GameElementNode& element, bool visible) {
    if (Node* gray = element.getChildByTag(GameElementNode::kTagGray)) gray->setVisible(visible);
}

// What a building makes stands beside it.
void mark(const GameElementNode& element, std::string_view picture) {
    const Member<Sprite>& mark = element.stateMark;
    mark->setVisible(!picture.empty());
    // An empty picture only hides the mark; its frame, scale and position stay as they were.
    if (picture.empty()) return;
    mark->setFrame(picture);
    // Large pictures are halved and smaller ones shrink to three quarters, so one 120 wide and one
    // 80 wide both come out at 60.
    mark->setScale(mark->size().width > 100 ? 0.5f : 0.75f);
    mark->setPosition(70, 66);
}

// That it can be built now, or waits for the command centre, stands where its level will.
void markUnbuilt(const GameElementNode& element, bool isLocked) {
    mark(element, isLocked ? "lock.png" : "plus.png");
    // Has to follow mark, which sets a scale and a position of its own; set before it, these would
    // be lost.
    element.stateMark->setScale(isLocked ? 0.7f : 1.4f);
    element.stateMark->setPosition(0, -48);
}

}  // namespace

BuildingPlace buildingPlace(int number) {
    using Buildings = GamePlayerBuildingInfo;
    if (number >= 1 && number <= 5) return BuildingPlace::Port;
    if (number == Buildings::kWorkshop || number == Buildings::kRefitYard) return BuildingPlace::Yard;
    if (number >= Buildings::kShipyard && number <= Buildings::kStrengtheningWorkshop)
        return BuildingPlace::Yard;
    if (number >= Buildings::kFirstPlot && number <= Buildings::kBuildings) return BuildingPlace::Plot;
    return BuildingPlace::None;
}

MainMap::~MainMap() = default;

void MainMap::bind(LayoutBinder& layout) {
    // The layout names the markers from 1, the array counts from 0: ship1_Log goes to _ships[0].
    for (int order = 1; order <= kShips; ++order)
        layout.member(formatText("ship%d_Log", order), _ships[order - 1]);
    layout.member("animation_light_01", _light);
}

void MainMap::onNodeLoaded() { AnimationRun(); }

void MainMap::AnimationRun() {
    _light->setVisible(true);
    _light->runAction(repeatForever(sequence({fadeTo(1, 20), fadeTo(1, 100)})));
}

void MainMap::initStart() {
    for (int number = 1; number <= 14; ++number) addBuilding(number, number + 2);
    for (int order = 1; order <= kShips; ++order) addShip(order);
    _light->setZOrder(4);
    addBuilding(kAllianceHall, kAllianceHall + 2);
    if (auto arena = addBuilding(kArena, kArena + 2)) arena->playAni(kArena);
    if (auto flight = loadLayoutIfThere("shipflying.ccbi", this)) addChild(flight, 102, kTagFlight);
}

Ref<GameElementNode> MainMap::addBuilding(int number, int z) {
    auto element = loadLayout<GameElementNode>("GameElement.ccbi", this);
    const PortBuilding* row = find(number);
    if (!element || !row) return nullptr;
    element->initTapNotify(this, &MainMap::onBuildingTap, buildingTap(number));
    // Only buildings 1 to 14 are given a progress name; the hall and the arena have no work of
    // their own to report here.
    if (number < kAllianceHall)
        element->initProgressNotify(this, &MainMap::onBuildingFinished, buildingProgress(number));
    element->setPosition(row->place);
    element->initGameElementNode(row->picture, false);
    if (row->grayPicture) element->CreateGray(row->grayPicture);
    element->nameLabel->setText(portBuildingName(number));
    // Measured after the text is set, for the plate is cut to it: a name of 80 by 20 gets a plate
    // of 90 by 22.
    const Size text = element->nameLabel->size();
    element->nameBackground->setSize({text.width + 10, text.height + 2});
    // Counted from the picture's own depth, first the plate and then the name on it, so that
    // neither disappears behind the building.
    const int pictureZ = element->picture()->zOrder();
    element->nameBackground->setZOrder(pictureZ + 1);
    element->nameLabel->setZOrder(pictureZ + 2);
    showName(*element, true);
    addChild(element, z, kTagBuilding + number);
    return element;
}

// The marker's picture shows the ships; the element over it takes the tap and tells their number.
void MainMap::addShip(int order) {
    GamePlayerShipOne ship;
    ship.getOneShipInfobyNumber(order, 0);
    setshiplogo(order, shipPicture(order, ship));
    // Read before the marker starts to move, since getshippoint gives its position at the moment;
    // later it may be up to 4 off.
    const Point place = getshippoint(order);
    // The remainder sets neighbours out of step: ship 6 takes 1.6 + 0.78 = 2.38 seconds each way,
    // ship 7 takes 1.6.
    const float swell = 1.6f + 0.13f * static_cast<float>(order % 7);  // rides at anchor
    _ships[order - 1]->runAction(
        repeatForever(sequence({moveTo(swell, place + Point{0, 4}), moveTo(swell, place)})));
    auto element = loadLayout<GameElementNode>("GameElement.ccbi", this);
    if (!element) return;
    element->initTapNotify(this, &MainMap::onShipinfoTap, shipTap(order));
    element->setPosition(place);
    element->levelBackground->setFrame("ty_89.png");
    element->initGameElementNode(shipPicture(order, ship), true);
    showName(*element, false);
    addChild(element, order + 3, kTagShip + order);
    RefreshShipinfo(order);
}

// Who leads the arena, over its roof.
void MainMap::onAddArenaInfo() {
    _arenaBadge = Sprite::create("arena_sign.png");
    if (_arenaBadge) {
        _arenaBadge->setScale(0.5f);
        addChild(_arenaBadge, 54, kTagArenaBadge);
    }
    _arenaText = Label::create("", "Helvetica-Bold", 20);
    _arenaText->setColor(textColor::kGold);
    _arenaText->setShadow(true);
    _arenaText->setAnchor(0, 0.5f);
    addChild(_arenaText, 54, kTagArenaText);
    setArenaInfo(false, "");
}

void MainMap::setArenaInfo(bool show, const char* text) {
    constexpr float kAboveRoof = 104, kBadge = 34;
    _arenaText->setText(text);
    showWhen(show, {_arenaBadge, _arenaText});
    // Centres badge and text together over the roof. A text 66 wide gives left = -(34 + 66) / 2 =
    // -50; the badge is placed at -50 + 15 = -35 and the text begins at -50 + 34 = -16. The text
    // has to be set first, because its width is needed.
    const float left = -(kBadge + _arenaText->size().width) / 2;
    const Point roof = getportpoint(kArena) + Point{left, kAboveRoof};
    if (_arenaBadge) _arenaBadge->setPosition(roof + Point{kBadge / 2 - 2, 0});
    _arenaText->setPosition(roof + Point{kBadge, 0});
}

GameElementNode* MainMap::building(int number) const {
    return childByTag<GameElementNode>(kTagBuilding + number);
}

void MainMap::RefreshPortBulidingAll() {
    for (int number = 1; number <= kAllianceHall; ++number) RefreshPortBuliding(number);
}

void MainMap::RefreshPortBuliding(int number) {
    GameElementNode* element = building(number);
    if (!element) return;
    // The hall takes its level from the alliance, so it turns off before the building's record is
    // asked.
    if (number == kAllianceHall) return showAlliance(*element);
    GameBuildingRefresh building;
    building.getOneBuildingInfobyNumber(number);
    // Above 0 the building stands; 0 is open to build or under construction; -1 waits for the
    // command centre; anything lower is disabled and loses its name.
    const int level = player().playerBuildingInfo.levelOf(number);
    element->showUpgrade(building.isBusy, building.upgradeSeconds, building.secondsLeft);
    if (level > 0) return showBuilt(*element, number);

    // At -1 the element stays enabled, because a tap on it leads through getBuildInfo to errview,
    // which tells the level needed.
    element->setDisabled(level < -1);
    showGray(*element, false);
    mark(*element, {});
    // A building under construction gets neither marker: the plus would offer what has already
    // been ordered.
    if (level == -1 || (level == 0 && !building.isBusy)) markUnbuilt(*element, level == -1);
    if (level == 0) {  // may be built, or is under construction
        element->setOpacity(150);
        element->setLevelInfoVisibled("00", building.isBusy);
        showName(*element, true);
    } else if (level == -1) {  // waits for the command centre
        // All but clears the coloured picture, for the gray one stands in for it.
        element->setOpacity(1);
        showGray(*element, true);
        element->setLevelInfoVisibled("-1", false);
        showName(*element, true, 200, kLockedNameColor);
    } else {
        element->setLevelInfoVisibled("-2", false);
        showName(*element, false);
    }
}

void MainMap::showBuilt(GameElementNode& element, int number) {
    element.setDisabled(false);
    element.setOpacity(255);
    // Clears a plus or a lock left from before; showWork sets marks only for the buildings in
    // kWorkshops.
    mark(element, {});
    element.setLevelInfoVisibled(player().playerBuildingInfo.getBuildingLevel(number), true);
    showGray(element, false);
    showWork(element, number);
    if (number == GamePlayerBuildingInfo::kWorkshop) element.smokeFrom({{-50, 74}, {-20, 90}});
    showName(element, true);
}

void MainMap::showWork(GameElementNode& element, int number) {
    for (const Workshop& workshop : kWorkshops) {
        if (workshop.number != number) continue;
        const std::string picture = workPicture(workshop);
        // An empty picture hides the mark, so that of a finished job disappears at the next
        // refresh. The effect below plays with or without a job.
        mark(element, picture);
        if (workshop.effect) element.playAni(workshop.effect);
    }
}

void MainMap::showAlliance(GameElementNode& element) {
    const GamePlayerUnionInfo& alliance = player().m_C_PlayerUnionInfo;
    if (alliance.isInUnion())
        element.setLevelInfoVisibled(std::to_string(alliance.m_iUnionLevel), true);
    else
        element.setLevelInfoVisibled("-1", false);
}

void MainMap::RefreshShipinfoAll() {
    for (int order = 1; order <= kShips; ++order) RefreshShipinfo(order);
}

void MainMap::RefreshShipinfo(int order) {
    auto* element = childByTag<GameElementNode>(kTagShip + order);
    if (!element) return;
    GamePlayerShipOne ship;
    ship.getOneShipInfobyNumber(order, 0);
    // Element and marker are shown and hidden together, or a picture would be left without its
    // number.
    element->setVisible(ship.owned > 0);
    setshiptag(order, ship.owned > 0);
    if (ship.owned < 1) return;
    // The marker already shows the ship, so the element's own picture is made all but transparent;
    // it is there for the tap and the number.
    element->setOpacity(1);
    element->setLevelInfoVisibled(std::to_string(ship.owned), true);
}

void MainMap::onBuildingTap(const Payload& payload) {
    auto* element = payload.as<GameElementNode>();
    if (!element) return;
    const int number = element->tag() - kTagBuilding;
    const PortBuilding* row = find(number);
    GameBaseSound::sharedGameBaseSound()->gamePlaySoundWithSoundKey(
        formatText("building%d.mp3", row ? row->sound : 7), false, true);
    getBuildInfo(number);
}

void MainMap::getBuildInfo(int number) {
    auto* selected = GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    selected->getOneBuildingInfobyNumber(number);
    // The arena is not judged by a building level but by letsIn further down. errview needs the
    // shared building filled by the call before.
    if (number != kArena && player().playerBuildingInfo.levelOf(number) == -1) return errview(number);
    if (buildingPlace(number) == BuildingPlace::Port) return twochoose(number);
    if (buildingPlace(number) == BuildingPlace::Yard) return threechoose(number);

    if (number == kAllianceHall) {
        if (letsIn(kHallLevel, "port_scene_level_2")) openScreen("AllianceSceneLayer");
    } else if (number == kArena) {
        if (letsIn(kArenaLevel, "port_scene_level_3")) openScreen("Arena_Layer");
    } else {
        HelperX::gameCCLog("err");
    }
}

// Tells the player the level needed when it refuses, so callers have nothing more to say.
bool MainMap::letsIn(int level, std::string_view refusalKey) const {
    if (isAdmitted(player(), level)) return true;
    NotificationCentre::sharedNotificationCentre()->postNotification(notification::mainPromptNow,
                                                                     gameText(refusalKey, level));
    return false;
}

void MainMap::twochoose(int number) {
    openScreen("Zhihuizhongxin_Layer", {.tag = kTagBuildingScreen + number});
}

void MainMap::threechoose(int number) {
    // The guide finds the shipyard's screen by a tag made in this way, so its steps depend on it.
    openScreen("Zhihuizhongxin_Layer2", {.tag = kTagBuildingScreen + number});
}

void MainMap::errview(int) {
    // The number passed in is not used: the level comes from the shared building, so getBuildInfo
    // must have filled it for the same one.
    const int needed = GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->unlockLevel;
    if (MainMapLayer_all* scene = MainMapLayer_all::of(this))
        showNotice(scene, gameText("Building_need_commandCenterLevel", needed), kNoticePort);
}

void MainMap::onShipinfoTap(const Payload& payload) {
    auto* element = payload.as<GameElementNode>();
    if (!element) return;
    playClick();
    getShipInfo(element->tag() - kTagShip);
}

void MainMap::getShipInfo(int order) {
    GamePlayerShipOne::sharedGamePlayerShipOne()->getOneShipInfobyNumber(order, 0);
    MainMapLayer_all* scene = MainMapLayer_all::of(this);
    if (!scene) return;
    if (Ref<Node> details = loadLayoutIfThere("ShipmxLayer.ccbi", this))
        openPopup(details, scene, {.z = 70, .tag = kTagShipDetails});
}

void MainMap::cleanButtonNotify() {
    NotificationCentre::sharedNotificationCentre()->removeAllObservers(this);
}

Point MainMap::getportpoint(int number) const {
    const PortBuilding* row = find(number);
    return row ? row->place : Point{};
}

std::string MainMap::portBuildingName(int number) const {
    const PortBuilding* row = find(number);
    return row ? gameText(row->nameKey) : "ERR";
}

std::string MainMap::porbuildingPNG(int number) const {
    if (const PortBuilding* row = find(number)) return row->picture;
    // Numbers above 100 ask for the gray picture: 102 gives that of building 2,
    // zhu_bi_chang_gray.png, while 101 gives ERR, as building 1 has none.
    const PortBuilding* gray = find(number - 100);
    return gray && gray->grayPicture ? gray->grayPicture : "ERR";
}

Point MainMap::getshippoint(int order) const {
    // An order out of range gets the origin; otherwise the position includes the swell of the
    // moment.
    return order >= 1 && order <= kShips ? _ships[order - 1]->position() : Point{};
}

void MainMap::setshiptag(int order, bool visible) {
    // Orders outside 1 to kShips do nothing, which keeps order - 1 inside the array.
    if (order >= 1 && order <= kShips) _ships[order - 1]->setVisible(visible);
}

void MainMap::setshiplogo(int order, std::string_view picture) {
    if (order >= 1 && order <= kShips) _ships[order - 1]->setFrame(picture);
}
