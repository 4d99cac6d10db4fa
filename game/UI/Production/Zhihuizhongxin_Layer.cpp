/*
 * Runs a building's screen with two tabs: the building itself, and a second page that depends on
 * the building. The research centre gets a list of technologies there, the command centre an
 * explaining text, and for other buildings the tab is switched off. The second page is made when
 * its tab is first chosen. After that, catchUp refills the list whenever the building is
 * refreshed, with queued technologies on top.
 */
#include "game/UI/Production/Zhihuizhongxin_Layer.h"

#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerTechnologyOne.h"
#include "game/Gameplayerinfo/DataVersion.h"
#include "game/UI/Production/YjyBox1.h"
#include "game/UI/Shared/Screen.h"

namespace {

using Buildings = GamePlayerBuildingInfo;

// From the top of the list to its end.
constexpr int kTechnologies[] = {15, 2,  1,  16, 4, 3,  17, 6,  5,  18, 8,  7,  23,
                                 19, 25, 20, 22, 9, 10, 11, 12, 13, 14, 21, 24, 26};

}  // namespace

void Zhihuizhongxin_Layer::bind(LayoutBinder& layout) {
    _tabs.bind(layout, {{"_Box3Button1", "Box3Button1Name"}, {"_Box3Button2", "Box3Button2Name"}});
    layout.member("_Box3Close", _close);
    layout.handler("Box3Button1", &Zhihuizhongxin_Layer::Box3Button1);
    layout.handler("Box3Button2", &Zhihuizhongxin_Layer::Box3Button2);
    layout.handler("Box3Close", &Zhihuizhongxin_Layer::Box3Close);
}

void Zhihuizhongxin_Layer::onNodeLoaded() {
    showBuilding();
    // The list is added empty here. The pointer to it also marks the research centre for the
    // methods below, which do nothing with technologies while it is null.
    if (buildingNo == Buildings::kResearchCentre) {
        _technologies = addList(kTagSecondPage);
        setText(_tabs[2].caption, "startResearch");
    } else if (buildingNo != Buildings::kCommandCentre) {
        _tabs[2].caption->setText("  ");
        _tabs[2].button->setEnabled(false);
    }
    RefreshLayer(1);
}

void Zhihuizhongxin_Layer::RefreshLayer(int tab) {
    const bool isBuilding = tab == 1;
    // The page must exist before the visibility is set below, because it is found by its tag.
    if (!isBuilding && !_isSecondPageMade) makeSecondPage();
    _tabs.choose(isBuilding ? 1 : 2);
    showWhen(isBuilding, {getChildByTag(kTagPanel + buildingNo)});
    showWhen(!isBuilding, {getChildByTag(kTagSecondPage)});
}

void Zhihuizhongxin_Layer::makeSecondPage() {
    _isSecondPageMade = true;
    // The flag is already set at this point, so the page is made once. List and text share one
    // tag, which lets RefreshLayer switch either without knowing which it is.
    if (_technologies) return yjylist(0);
    if (Ref<Node> text = loadLayout("ZhzxShuoming.ccbi", this)) addChild(text, 1, kTagSecondPage);
}

void Zhihuizhongxin_Layer::Box3Button1(Node*, int) {
    playClick();
    RefreshLayer(1);
}

void Zhihuizhongxin_Layer::Box3Button2(Node*, int) {
    playClick();
    RefreshLayer(2);
}

// What was ordered is researched or waits at the top of the list.
void Zhihuizhongxin_Layer::BuildRefresh() {
    // The list is refilled first, so that the row scrolled to is the new first one.
    catchUp();
    if (!_technologies) return;
    const std::vector<Ref<YjyBox1>> rows = _technologies->rows<YjyBox1>();
    if (!rows.empty()) _technologies->showFromTop(rows.front());
}

void Zhihuizhongxin_Layer::catchUp() {
    BuildingLayer::BuildRefresh();
    // Before the second tab has been opened there are no rows to renew; makeSecondPage will fill
    // them in.
    if (_technologies && _isSecondPageMade) yjylist(0);
}

// What is researched or waits stands above the rest.
void Zhihuizhongxin_Layer::yjylist(float) {
    HelperX::gameCCLog("yjylist ok");
    if (!_technologies) return;
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    std::vector<int> numbers;
    // Busy jobs come first, in the order of the queue. The table's order follows without them: if
    // 4 is queued and all are available, the list begins 4, 15, 2, 1, 16, 3.
    for (const ProductionQueueSlot& job : player.playerWorkingInfo.research)
        if (job.isBusy()) numbers.push_back(job.number);
    // Without the new layouts the last entry of the table, 26, is left out, so that entry must
    // stay at the end.
    const int known = hasNewLayouts() ? 26 : 25;
    for (int i = 0; i < known; ++i) {
        GamePlayerTechnologyOne technology;
        const int number = kTechnologies[i];
        // Only isAvailable is read from this copy; each row later loads its technology with the
        // player's real levels.
        technology.getOneTechnologyInfobyNumber(number, 1, 1);
        const bool isQueued = std::find(numbers.begin(), numbers.end(), number) != numbers.end();
        if (technology.isAvailable && !isQueued) numbers.push_back(number);
    }
    _technologies->refill(static_cast<int>(numbers.size()),
                          [&](int index) { addTechnology(numbers[index], index); });
    HelperX::gameCCLog("%d 个技能研究可显示", numbers.size());
}

void Zhihuizhongxin_Layer::addTechnology(int number, int index) {
    // The tag follows the technology and not the row's place: technology 15 gets 1015 wherever it
    // stands.
    if (auto* row = _technologies->add<YjyBox1>("YjyBox1.ccbi", index, 1000 + number)) row->show(number);
}

void ZhzxShuoming::onNodeLoaded() {
    // One ending for each of the ten texts: a single line break keeps two texts together, a double
    // one leaves an empty line, and the last text has none. The loop below needs both counts to
    // match.
    static constexpr const char* kAfter[] = {"\n",   "\n\n", "\n",   "\n\n", "\n\n",
                                             "\n\n", "\n\n", "\n\n", "\n\n", ""};
    std::string text;
    for (int i = 0; i < 10; ++i) text += gameText(formatText("command_scene_info_%d", i + 1)) + kAfter[i];
    lbl_1->setText(text);
}
