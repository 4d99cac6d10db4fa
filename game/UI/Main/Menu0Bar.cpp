#include "game/UI/Main/Menu0Bar.h"

#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Main/MenuBar.h"
#include "game/UI/Shared/FleetHub.h"
#include "game/UI/Shared/Screen.h"

namespace {

struct Entry {
    const char *button, *label, *textKey;
};
constexpr Entry kMenu[] = {
    {"_guangqia", "lbl_t1", "mainCheckPoint"}, {"_jiandui", "lbl_t2", "mainFleet"},
    {"_renwu", "lbl_t3", "mainTaskItem"},      {"_wupin", "lbl_t4", "mainProp"},
    {"_youjian", "lbl_t5", "mainMail"},        {"_paihangban", "lbl_t6", "mainRank"},
    {"_shezhi", "lbl_t7", "mainOpt"},          {"_bangzhu", "lbl_t8", "mainHelp"},
    {"_moreGames", "lbl_t9", "moreGames"},
};
constexpr int kMoreGames = 8;  // there are none yet

}  // namespace

void Menu0Bar::bind(LayoutBinder& layout) {
    static_assert(std::size(kMenu) == kEntries);
    for (int i = 0; i < kEntries; ++i) {
        layout.member(kMenu[i].button, _buttons[i]);
        layout.member(kMenu[i].label, _labels[i]);
    }
    layout.member("FleetNews", _fleetNews);
    layout.member("TaskNews", _taskNews);
    layout.member("EmailNews", _mailNews);
    layout.handler("GuangqiaButton", &Menu0Bar::GuangqiaButton);
    layout.handler("JianduiButton", &Menu0Bar::JianduiButton);
    layout.handler("RenwuButton", &Menu0Bar::RenwuButton);
    layout.handler("WupinButton", &Menu0Bar::WupinButton);
    layout.handler("YoujianButton", &Menu0Bar::YoujianButton);
    layout.handler("PaihangbanButton", &Menu0Bar::PaihangbanButton);
    layout.handler("ShezhiButton", &Menu0Bar::ShezhiButton);
    layout.handler("FAQButton", &Menu0Bar::FAQButton);
    layout.handler("MoreGameButton", &Menu0Bar::MoreGameButton);
}

void Menu0Bar::onNodeLoaded() {
    for (int i = 0; i < kEntries; ++i) setText(_labels[i], kMenu[i].textKey);
    showWhen(false, {_buttons[kMoreGames], _labels[kMoreGames]});
    refreshNotice();
}

void Menu0Bar::refreshNotice() {
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    _taskNews->setVisible(player.m_bTaskNotice || player.m_bTaskFlag1 || player.m_bTaskFlag2);
    _fleetNews->setVisible(player.m_bFleetNotice);
    _mailNews->setVisible(player.m_bMailNotice);
}

bool Menu0Bar::isDrag() const {
    const auto* bar = ancestorAs<MenuBar>(3);
    return bar && bar->isDrag();
}

// A finger that slid the menu opens nothing, though the lock shows for its moment.
Node* Menu0Bar::open(std::string_view layout) {
    if (!isDrag()) return openScreen(layout);
    if (GameScene* game = gameScene()) game->lockForScreen();
    return nullptr;
}

void Menu0Bar::GuangqiaButton(Node*, int) {
    tapped("GuangqiaButton");
    MainMapLayer_all* scene = MainMapLayer_all::of(this);
    if (!scene || isDrag()) return;
    if (!open("PointsMap")) return;
    scene->m_iMainMapNo = kMapStage;
    scene->SetShowState(true);  // a view, which no screen covers
}

void Menu0Bar::JianduiButton(Node*, int) {
    tapped("JianduiButton");
    if (!isDrag()) openFleetHub(FleetHubMode::Defence);
}

void Menu0Bar::RenwuButton(Node*, int) {
    tapped("RenwuButton");
    open("TaskLayer");
}

void Menu0Bar::WupinButton(Node*, int) {
    tapped("WupinButton");
    open("PropsSceneLayer");
}

void Menu0Bar::YoujianButton(Node*, int) {
    playClick();
    MainMapLayer_all* scene = MainMapLayer_all::of(this);
    if (!scene) return;
    if (isDrag()) return scene->lockForScreen();
    HelperX::gameCCLog("EmailLayer ok");
    if (GameSysLoginInfo::sharedGameSysLoginInfo()->MailTopF2(1, 1) == kRequestSent) {
        open("EmailLayer");
        return;
    }
    scene->lockForScreen();
    showNotice(scene, gameText("cannotConnect"));
}

void Menu0Bar::PaihangbanButton(Node*, int) {
    tapped("RankLayer");
    open("RankLayer");
}

void Menu0Bar::ShezhiButton(Node*, int) {
    tapped("ShezhiButton");
    open("SyssetLayer");
}

void Menu0Bar::FAQButton(Node*, int) {
    tapped("FAQButton");
    open("FAQlayer");
}

void Menu0Bar::MoreGameButton(Node*, int) {
    HelperX::gameCCLog("MoreGameButton ok");
    HelperX::openDownLoadMoreGamesURL();
}
