#include "game/UI/Production/IslandBuild.h"

#include "engine/scene/Director.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/UI/Production/Resourceslayer.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/SubMenuTop.h"
#include "game/core/GameBaseSound.h"

namespace {

constexpr int kUranium = GamePlayerBuildingInfo::UraniumFactory;
constexpr float kRowHeight = Resourcesbuild::kHeight;

GamePlayerBuildingOne& building() { return *GamePlayerBuildingOne::sharedGamePlayerBuildingOne(); }
// Not even begun: what has just been finished waits for the server to say so.
bool isEmpty() {
    return building().level == 0 && player().playerWorkingInfo.checkBuildingWorking(building().number) != 1;
}
std::string title() {
    return isEmpty() ? gameText("resourceBuilding")
                     : gameText("allianceName", building().name, building().level);
}

// Each kind of factory is heard when it opens.
void playFactory(int type) {
    constexpr const char* kSounds[] = {"building3.mp3", "building2.mp3", "building1.mp3", "building3.mp3",
                                       "building4.mp3"};
    GameBaseSound::sharedGameBaseSound()->gamePlaySoundWithSoundKey(
        kSounds[type >= 1 && type <= kUranium ? type : 0], false, true);
}

}  // namespace

void IslandBuild::bind(LayoutBinder& layout) {
    layout.handler("Box3Button1", &IslandBuild::Box3Button1);
    layout.handler("Box3Button2", &IslandBuild::Box3Button2);
    layout.handler("Box3Close", &IslandBuild::Box3Close);
}

void IslandBuild::onNodeLoaded() {
    _plot = building().number;
    addScreenFrame(this, title());
    isEmpty() ? showChoice() : showFactory();
}

void IslandBuild::showChoice() {
    constexpr float kBelow = 55, kAbove = 230;
    const float height = Director::sharedDirector()->windowSize().height - kBelow - kAbove;
    _kinds = RowList::create({{5, kBelow}, {640, height}}, kRowHeight, kTagRows);
    addChild(_kinds, 1, kTagList);
    GameBaseSound::sharedGameBaseSound()->gamePlaySoundWithSoundKey("building9.mp3", false, true);

    const bool isUranium = GamePlayerBuildingInfo::isMine(_plot);
    _kinds->fill(isUranium ? 1 : kUranium - 1, [&](int index) {
        const int type = isUranium ? kUranium : index + 1;
        auto* row = _kinds->add<Resourcesbuild>("Resourcesbuild.ccbi", index, 1000 + type);
        if (!row) return;
        row->show(_plot, type, !isUranium);
        if (isUranium) row->keepOpen();
    });
}

void IslandBuild::showFactory() {
    const float top = Director::sharedDirector()->windowSize().height;
    playFactory(building().type);
    if (Ref<Resourcesbuild> factory = loadLayout<Resourcesbuild>("Resourcesbuild.ccbi", this)) {
        factory->setPosition(5, top - 226 - kRowHeight);
        addChild(factory, 1, kTagFactory);
        factory->show(_plot, building().type, false);
    }
    if (Ref<Resourceslayer> panel = loadLayout<Resourceslayer>("Resourceslayer.ccbi", this)) {
        panel->setPosition(5, top - 226 - kRowHeight - Resourceslayer::kHeight);
        addChild(panel, 11, kTagPanel);
        panel->show(_plot, 0);
    }
}

// The shared building has been read anew.
void IslandBuild::BuildRefresh() {
    if (auto* bar = childByTag<SubMenuTop>(ScreenFrame{}.titleTag)) bar->setTitle(title());
    const bool wasEmpty = _kinds != nullptr;
    if (isEmpty() != wasEmpty) {  // built or taken down meanwhile
        for (int tag : {kTagList, kTagFactory, kTagPanel}) removeChildByTag(tag);
        _kinds = nullptr;
        return wasEmpty ? showFactory() : showChoice();
    }
    if (_kinds)
        for (const Ref<Resourcesbuild>& row : _kinds->rows<Resourcesbuild>()) row->BuildRefresh();
    if (auto* factory = childByTag<Resourcesbuild>(kTagFactory)) factory->BuildRefresh();
    if (auto* panel = childByTag<Resourceslayer>(kTagPanel)) panel->BuildRefresh();
}

void IslandBuild::Box3Close(Node*, int) {
    playClick();
    closeScreen(this);
}
