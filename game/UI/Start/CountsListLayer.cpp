/*
 * Lists the remembered accounts and lets the player sign in with one, delete one or add another.
 * showUserAccountlist makes the rows from the facade's m_pUsedAccounts, and each row keeps its
 * index in that list. Rows act through the facade by this index, so the rows have to be filled
 * again after a deletion.
 */
#include "game/UI/Start/CountsListLayer.h"

#include "game/UI/Shared/Screen.h"
#include "game/UI/Start/HomeLayer.h"
#include "game/UI/Start/StartScreens.h"

namespace {

constexpr float kRowHeight = 53;

}  // namespace

bool CountsListLayer::init() {
    if (!buildList({{130, 25}, {420, 550}}, kRowHeight)) return false;
    showUserAccountlist();
    return true;
}

void CountsListLayer::bind(LayoutBinder& layout) {
    layout.handler("onBackButton1", &CountsListLayer::onBackButton1);
    layout.handler("onBackButton2", &CountsListLayer::onBackButton2);
    layout.handler("AddButton", &CountsListLayer::AddButton);
    layout.handler("LoginButton", &CountsListLayer::LoginButton);
}

void CountsListLayer::showUserAccountlist() {
    const std::vector<UsedAccount>& accounts = facade().m_pUsedAccounts;
    fillList<UserAccountPiece>(
        "UserAccountPiece.ccbi", static_cast<int>(accounts.size()),
        [&](auto& row, int i) { row.setUserAccountInfo(accounts[i].serverName, accounts[i].user, i); });
}

void CountsListLayer::AddButton(Node*, int) {
    // The home layer is found among the ancestors, so this has to happen while the panel still
    // hangs in the tree.
    if (auto* home = ancestorAs<HomeLayer>(1)) home->SetButton1(this);
    ClearLayer();
}

void CountsListLayer::LoginButton(Node*, int) {}

// --- A row

void UserAccountPiece::bind(LayoutBinder& layout) {
    layout.member("onServiceName", _server);
    layout.member("onServiceState", _user);
    layout.handler("onService0Button", &UserAccountPiece::onService0Button);
    layout.handler("onDeleteButton", &UserAccountPiece::onDeleteButton);
}

void UserAccountPiece::setUserAccountInfo(const std::string& serverName, const std::string& userName,
                                          int index) {
    _index = index;
    // "1Harbour" becomes "Harbour". The check for empty is needed, since substr(1) throws on an
    // empty string.
    _server->setText(serverName.empty() ? "" : serverName.substr(1));  // without its state
    // The limit counts bytes: four Chinese characters take 12 in UTF-8 and stay whole, six take 18
    // and go through cutUtf8.
    _user->setText(userName.size() > 14 ? std::string(cutUtf8(userName, 15)) + "..." : userName);
}

void UserAccountPiece::onService0Button(Node*, int) {
    // showResult is silent about a busy line unless the caller lists a text for it, as here.
    showResult(RowList::screenOf(this), facade().ServerloginWithLoginUsedNumber(_index),
               {{kRequestBusy, "netretcode_2"}}, 3);
}

void UserAccountPiece::onDeleteButton(Node*, int) {
    // Held as a Ref, and looked up before the deletion: filling the list again may replace this
    // very row, so nothing of the row is used after that.
    Ref<CountsListLayer> panel = RowList::screenOf<CountsListLayer>(this);
    if (!panel || panel->tag() != kTagAccountList) return;
    facade().ServerDeleteUsedByNumber(_index);
    panel->showUserAccountlist();  // the entries behind it have moved up
}
