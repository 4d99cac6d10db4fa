#include "game/UI/Start/CountsListLayer.h"

#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/UI/Shared/Err1Bar.h"
#include "game/UI/Start/HomeLayer.h"
#include "game/UI/Start/StartScreens.h"
#include "game/core/HelperX.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

constexpr float kRowHeight = 53;

GameSysLoginInfo& facade() { return *GameSysLoginInfo::sharedGameSysLoginInfo(); }

}  // namespace

bool CountsListLayer::init() {
    if (!buildList({{130, 25}, {420, 550}})) return false;
    showUserAccountlist();
    return true;
}

void CountsListLayer::bind(LayoutBinder& layout) {
    layout.member("serviceName", _serviceName);
    layout.member("lbl_serviceListTitle", _title);
    layout.member("back_button", _backButton);
    layout.member("_addButton", _addButton);
    layout.member("_loginButton", _loginButton);
    layout.handler("onBackButton1", &CountsListLayer::onBackButton1);
    layout.handler("onBackButton2", &CountsListLayer::onBackButton2);
    layout.handler("AddButton", &CountsListLayer::AddButton);
    layout.handler("LoginButton", &CountsListLayer::LoginButton);
}

void CountsListLayer::onNodeLoaded() {
    setText(_title, "serverListTitle");
    if (_serviceName) _serviceName->setVisible(false);
    ::setTouchPriority(-9, {_backButton, _addButton, _loginButton});
    setCaption(_addButton, gameText("other_accounts"));
    if (_addButton) _addButton->setPosition(320, -50);
    setCaption(_loginButton, gameText("idLoginTitle"));
    if (_loginButton) _loginButton->setVisible(false);
}

void CountsListLayer::showUserAccountlist() {
    const std::vector<UsedAccount>& accounts = facade().m_pUsedAccounts;
    const int count = static_cast<int>(accounts.size());
    makeRoom(count, kRowHeight);
    for (int i = 0; i < count; ++i) {
        Ref<UserAccountPiece> row = loadLayout<UserAccountPiece>("UserAccountPiece.ccbi", this);
        if (!row) continue;
        addRow(row, i, kRowHeight);
        row->setUserAccountInfo(accounts[i].serverName, accounts[i].user, i);
    }
}

void CountsListLayer::AddButton(Node*, int) {
    if (auto* home = ancestorAs<HomeLayer>(1)) home->SetButton1(this);
    ClearLayer();
}

void CountsListLayer::LoginButton(Node*, int) {}

// --- A row

void UserAccountPiece::bind(LayoutBinder& layout) {
    layout.member("onServiceName", _server);
    layout.member("onServiceState", _user);
    layout.member("onServiceNotice", _notice);
    layout.member("service_button", _button);
    layout.member("_deleteButton", _deleteButton);
    layout.handler("onService0Button", &UserAccountPiece::onService0Button);
    layout.handler("onDeleteButton", &UserAccountPiece::onDeleteButton);
}

void UserAccountPiece::onNodeLoaded() {
    ::setTouchPriority(-9, {_button, _deleteButton});
    if (_deleteButton) _deleteButton->setVisible(true);
}

void UserAccountPiece::setUserAccountInfo(const std::string& serverName, const std::string& userName,
                                          int index) {
    _index = index;
    if (_server) {
        _server->setColor({255, 0, 0});
        _server->setText(serverName.empty() ? "" : serverName.substr(1));  // without its state
    }
    if (_user) {
        _user->setColor({0, 255, 0});
        _user->setText(userName.size() > 14 ? std::string(cutUtf8(userName, 15)) + "..." : userName);
    }
}

void UserAccountPiece::onService0Button(Node*, int) {
    auto* panel = ancestorAs<CountsListLayer>(3);
    if (!panel || panel->isDrag()) return;
    const int result = facade().ServerloginWithLoginUsedNumber(_index);
    if (result == 0) return;
    showNotice(panel,
               gameText(result == kRequestNoServer ? "netretcode_60"
                        : result == kRequestBusy   ? "netretcode_2"
                                                   : "netretcode_Other"),
               3);
}

void UserAccountPiece::onDeleteButton(Node*, int) {
    Ref<CountsListLayer> panel = ancestorAs<CountsListLayer>(3);
    if (!panel || panel->tag() != kTagAccountList || panel->isDrag()) return;
    facade().ServerDeleteUsedByNumber(_index);
    panel->showUserAccountlist();  // the entries behind it have moved up
}
