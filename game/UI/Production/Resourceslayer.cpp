#include "game/UI/Production/Resourceslayer.h"

#include "game/GamePlatFun/GameEngine/GameBaseClass/UIhelper.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/UI/Production/BoxParameter_Layer.h"
#include "game/UI/Shared/BuildingWork.h"
#include "game/UI/Shared/Screen.h"

namespace {

constexpr PopupPlace kQuestion{.z = 95, .tag = kTagNotice};

// Into the shared model, on which requests act.
const GamePlayerBuildingOne& choose(int plot, int kind) {
    GamePlayerBuildingOne& building = *GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    if (kind == 0 || kind == GamePlayerBuildingInfo::UraniumFactory)
        building.getOneBuildingInfobyNumber(plot);
    else
        building.getOneBuildingInfobyType(plot, kind);
    return building;
}

const char* pictureOf(int type) {
    constexpr const char* kPictures[] = {"ERR", "bldg_metal_factory.png", "bldg_oil_factory.png",
                                         "bldg_silicon_factory.png", "bldg_uranium_factory.png"};
    return kPictures[type >= 1 && type <= 4 ? type : 0];
}

}  // namespace

// --- The kind

void Resourcesbuild::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "Boxlogo", .title = "Boxname", .note = "Boxdescribe"});
    layout.member("BoxTime", _time);
    layout.member("BoxTimeImg", _clock);
    layout.member("_Boxlist", _list);
    bindArrow(layout, "_Boxlistlogo");
    layout.handler("Boxlist", &Resourcesbuild::Boxlist);
}

float Resourcesbuild::cardHeight() const { return Resourceslayer::kHeight; }

void Resourcesbuild::show(int plot, int type, bool isChoice) {
    _plot = plot;
    _type = type;
    _isChoice = isChoice;
    showWhen(isChoice, {_list, arrow()});
    BuildRefresh();
}

void Resourcesbuild::BuildRefresh() {
    GamePlayerBuildingOne building;
    if (_isChoice)
        building.getOneBuildingInfobyType(_plot, _type);
    else
        building.getOneBuildingInfobyNumber(_plot);
    _face.show(building, building.description);
    _face.picture->setFrame(pictureOf(_type));
    showWhen(building.level < building.maximumLevel, {_time, _clock});
    _time->setText(UIhelper::sharedUIhelper()->getUitime(building.upgradeSeconds));
    if (auto* panel = dynamic_cast<Resourceslayer*>(card())) panel->BuildRefresh();
}

void Resourcesbuild::keepOpen() {
    showWhen(true, {arrow()});
    unfold();
    showWhen(false, {arrow()});
}

Ref<Node> Resourcesbuild::makeCard() {
    Ref<Resourceslayer> panel = loadLayout<Resourceslayer>("Resourceslayer.ccbi", this);
    if (panel) panel->show(_plot, _type);
    return panel;
}

// --- Its panel

void Resourceslayer::bind(LayoutBinder& layout) {
    layout.member("_Box3BuildButton", _build);
    layout.member("_Box3UpgradeButton", _upgrade);
    layout.member("_Box3RemoveButton", _remove);
    layout.member("Box3Notice", _notice);
    _job.bind(layout, kBuildingJob);
    layout.handler("Box3BuildButton", &Resourceslayer::Box3BuildButton);
    layout.handler("Box3UpgradeButton", &Resourceslayer::Box3UpgradeButton);
    layout.handler("Box3AccelerateButton", &Resourceslayer::Box3AccelerateButton);
    layout.handler("Box3QuitButton", &Resourceslayer::Box3QuitButton);
    layout.handler("Box3RemoveButton", &Resourceslayer::Box3RemoveButton);
}

void Resourceslayer::show(int plot, int kind) {
    _plot = plot;
    _kind = kind;
    BuildRefresh();
}

void Resourceslayer::BuildRefresh() {
    const GamePlayerBuildingOne& building = choose(_plot, _kind);
    const bool isHighest = building.level >= building.maximumLevel, isIdle = building.isIdle;
    const bool stands = building.level > 0;
    showWhen(isHighest, {_notice});
    showWhen(isIdle && !stands && _kind != 0, {_build});
    showWhen(isIdle && stands && !isHighest, {_upgrade});
    showWhen(isIdle && stands && !isHighest && building.isDemolishable, {_remove});
    if (!building.isDemolishable) _upgrade->setPosition(_build->position());  // it stands alone
    _job.show(building.isBusy, building.upgradeSeconds, building.secondsLeft);
    if (!stands) showWhen(false, {_job.finish, _job.quit});  // a first factory is waited for
    const ButtonLook look = isMet(building.needs) ? ButtonLook::Acts : ButtonLook::Waits;
    paint(_build, look);
    paint(_upgrade, look);
    if (auto* needs = childByTag<BoxParameter_Layer>(BoxParameter_Layer::kTag)) needs->refreshParameter();
}

// Several panels may be open at once: each builds its own kind.
void Resourceslayer::Box3BuildButton(Node*, int) {
    tapped("Box3BuildButton");
    choose(_plot, _kind);
    raiseBuilding(this, {{2, "index nowBuilding is have"},
                         {3, "resource limit"},
                         {4, "not enough director"},
                         {kOtherResult, "netretcode_Other"}});
}

void Resourceslayer::Box3UpgradeButton(Node* sender, int event) { Box3BuildButton(sender, event); }

void Resourceslayer::Box3AccelerateButton(Node*, int) {
    tapped("Box3AccelerateButton");
    askToFinish(this, 31, choose(_plot, _kind).secondsLeft, kTagNotice, _plot);
}

void Resourceslayer::Box3QuitButton(Node*, int) {
    tapped("Box3QuitButton");
    askQuestion(screenAround(this), 32, gameText("BuildBoard_cancel_prompt"), kQuestion,
                {.m_iSelectArg = _plot});
}

void Resourceslayer::Box3RemoveButton(Node*, int) {
    tapped("Box3RemoveButton");
    askQuestion(screenAround(this), 33, gameText("BuildBoard_remove_prompt"), kQuestion,
                {.m_iSelectArg = _plot});
}
