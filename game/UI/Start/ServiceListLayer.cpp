/*
 * Shows a region's servers and makes the tapped one current. A region button sends a request, the
 * arriving list is announced to servidelist, and that builds a row for each name in the facade. A
 * row knows its server only by its index in that list; when tapped, it sets the server and then
 * calls chosen, where the panel's tag decides what follows.
 */
#include "game/UI/Start/ServiceListLayer.h"

#include "game/UI/Shared/Screen.h"
#include "game/UI/Start/HomeLayer.h"
#include "game/UI/Start/SetIdLayer.h"
#include "game/UI/Start/StartScreens.h"
#include "game/core/Notifications.h"

namespace {

constexpr float kRowHeight = 51;
constexpr const char *kRegion1 = "简体中文区", *kRegion2 = "繁體中文區";

constexpr Color kGreen{0, 255, 0}, kRed{255, 0, 0}, kWhite{255, 255, 255};

// A server's state by the first character of its name.
constexpr struct {
    char state;
    const char* key;
    Color color;
} kStates[] = {
    {'0', "best", kGreen},     {'1', "best", kGreen}, {'2', "busy", kRed},
    {'3', "maintain", kWhite}, {'4', "new", kGreen},
};

}  // namespace

bool ServiceListLayer::init() {
    if (!buildList({{210, 25}, {340, 550}}, kRowHeight)) return false;
    NotificationCentre::sharedNotificationCentre()->addObserver(this, &ServiceListLayer::servidelist,
                                                                notification::serverList);
    return true;
}

void ServiceListLayer::bind(LayoutBinder& layout) {
    layout.member("serviceName", _serviceName);
    layout.handler("onService1Button", &ServiceListLayer::onService1Button);
    layout.handler("onService2Button", &ServiceListLayer::onService2Button);
    layout.handler("onBackButton1", &ServiceListLayer::onBackButton1);
    layout.handler("onBackButton2", &ServiceListLayer::onBackButton2);
}

// Sets the heading only; no list is requested here.
void ServiceListLayer::onNodeLoaded() { _serviceName->setText(kRegion1); }

void ServiceListLayer::servidelist(const Payload&) {
    const std::vector<std::string>& names = facade().m_pServerNames;
    // The rows are laid out from the end of the list: of three names, the top place 0 shows entry
    // 2. The row is given the entry, not the place, so its index fits m_pServerNames.
    fillList<Service0Layer>("Service0Layer.ccbi", static_cast<int>(names.size()), [&](auto& row, int i) {
        // An empty name has no first character to read; the space passed instead matches no state,
        // so the row reads "normal".
        row.setServerInfo(shownServerName(names[i]), names[i].empty() ? ' ' : names[i][0], i);
    });
}

void ServiceListLayer::chosen() {
    // In the game the choice leads back to the login scene, and nothing below is done, as it
    // concerns HomeLayer.
    if (tag() == kTagServerListInGame) {
        if (GameScene* game = gameScene()) game->backToLogin();
        return;
    }
    auto* home = ancestorAs<HomeLayer>(1);
    if (tag() != kTagServerList || !home) return;
    removeCurtain();
    home->setButtonEnabled(home, "10004|10005|10006|10009", "");
    home->setActivateNodeState(true);
    home->Refresh(0);
    // The login box may be open beneath the list and shows the server too, so it is brought up to
    // date as well.
    if (auto* box = home->childByTag<SetIdLayer>(kTagLoginBox)) box->refresh();
    removeFromParent();
}

void ServiceListLayer::onService1Button(Node*, int) {
    tapped("onService1Button");
    showRegion(kRegion1, "1");
}

void ServiceListLayer::onService2Button(Node*, int) {
    tapped("onService2Button");
    showRegion(kRegion2, "2");
}

void ServiceListLayer::showRegion(const char* name, const char* region) {
    _serviceName->setText(name);
    // The heading has changed already, while the rows of the former region stay until servidelist
    // runs.
    facade().ServergetServerList(region, false);
}

// --- A row

void Service0Layer::bind(LayoutBinder& layout) {
    layout.member("onServiceName", _name);
    layout.member("onServiceState", _state);
    layout.handler("onService0Button", &Service0Layer::onService0Button);
}

void Service0Layer::setServerInfo(const std::string& name, char state, int index) {
    _index = index;
    setFittedText(_name, name);
    const char* key = "normal";
    Color color = kWhite;
    // Compares characters, not numbers: '2' gives "busy" in red, while one missing from the table,
    // such as '7', keeps "normal" in white.
    for (const auto& known : kStates)
        if (known.state == state) key = known.key, color = known.color;
    _state->setColor(color);
    setText(_state, key);
}

void Service0Layer::onService0Button(Node*, int) {
    HelperX::gameCCLog("onService0Button ok");
    auto* list = RowList::screenOf<ServiceListLayer>(this);
    if (!list || !getActivateNodeState()) return;
    // A list that has come since may be shorter than the rows say.
    if (_index >= static_cast<int>(facade().m_pServerNames.size())) return;
    // Must come before chosen, which has the login box read the current server again.
    facade().ServerchooseServer(_index);
    HelperX::gameCCLog("%s", shownServerName(facade().m_szServerName));
    list->chosen();
}
