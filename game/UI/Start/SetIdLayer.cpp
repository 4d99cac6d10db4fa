/*
 * Runs the login box: it shows the chosen server and offers two ways in, as a visitor or with
 * account and password. Both hand the result of their request to explain, which stays quiet when
 * it was sent, has HomeLayer fetch the servers when none are known, and otherwise shows a notice.
 * The edit boxes are made in init but placed in onNodeLoaded, since their frames come from the
 * layout.
 */
#include "game/UI/Start/SetIdLayer.h"

#include <cstdio>

#include "game/UI/Shared/Screen.h"
#include "game/UI/Start/HomeLayer.h"
#include "game/UI/Start/StartScreens.h"

namespace {

constexpr int kTagAccount = 100, kTagPassword = 101;
constexpr std::string_view kSeparators = "*|";  // of messages and of the remembered accounts

// Looks for both separators without stopping at the first, so each kind found is logged: "a*b|c"
// gives two lines and true.
bool hasSeparator(std::string_view text) {
    bool found = false;
    for (char separator : kSeparators) {
        if (text.find(separator) == std::string_view::npos) continue;
        std::puts("你输入了系统分隔符！");
        found = true;
    }
    return found;
}

}  // namespace

bool SetIdLayer::init() {
    auto addBox = [&](int tag) {
        Ref<EditBox> box = EditBox::create({320, 60}, "ccbResources/empty.png");
        box->setMaxLength(100);
        box->setInputMode(EditBox::InputMode::EmailAddress);
        // With the anchor in the corner, the position taken from the frame later is where the
        // box's lower left corner lies.
        box->setAnchor(0, 0);
        addChild(box, 10, tag);
        return box;
    };
    _accountBox = addBox(kTagAccount);
    _accountBox->setSensitive(true);
    _passwordBox = addBox(kTagPassword);
    _passwordBox->setPassword(true);
    SetInputBoxVisible(true);
    return true;
}

void SetIdLayer::SetInputBoxVisible(bool visible) {
    _accountBox->setVisible(visible);
    _passwordBox->setVisible(visible);
}

void SetIdLayer::bind(LayoutBinder& layout) {
    layout.member("service_id", _service);
    layout.member("service_id_shadow", _serviceShadow);
    layout.member("lbl_login", _login);
    layout.member("input_icon1", _accountFrame);
    layout.member("input_icon2", _passwordFrame);
    layout.handler("VistorButton", &SetIdLayer::VistorButton);
    layout.handler("UserButton", &SetIdLayer::UserButton);
    layout.handler("BackButton", &SetIdLayer::BackButton);
    layout.handler("ServerListButton", &SetIdLayer::ServerListButton);
}

void SetIdLayer::onNodeLoaded() {
    _accountBox->setPosition(_accountFrame->position());
    _passwordBox->setPosition(_passwordFrame->position());

    const std::string& type = facade().m_szServerType;
    if (type == "1" || type == "2")
        showServer(formatText("%s[%s]", chosenServerName(), gameText("click_to_switch")));
    else if (type == "0")
        showServer("");
    else
        _service->setText("");

    // The server's name follows the login label. With that label at (100, 200) and 80 wide, the
    // text goes to (210, 200) and its shadow to (212, 199).
    const Point at = _login->position();
    const float width = _login->size().width;
    _service->setPosition(at + Point{width + 30, 0});
    _serviceShadow->setPosition(at + Point{width + 32, -1});
}

void SetIdLayer::showServer(const std::string& text) {
    _service->setText(text);
    _serviceShadow->setText(text);
}

// Writes the bare name, without the hint about switching that onNodeLoaded adds.
void SetIdLayer::refresh() { showServer(chosenServerName()); }

// --- The two ways in; the replies come to the login screen

void SetIdLayer::VistorButton(Node*, int) {
    HelperX::gameCCLog("VistorButton Clicked");
    // Passes its own handler along, so that explain can press the same button again once the
    // servers have come.
    explain(facade().ServerloginWithMac(), "cannotGetServerAddress", &SetIdLayer::VistorButton);
}

void SetIdLayer::UserButton(Node*, int) {
    HelperX::gameCCLog("UserButton ok");
    const std::string account = _accountBox->text(), password = _passwordBox->text();
    // Worked out before the condition, so that both fields are searched and logged even if the
    // password alone is enough to refuse.
    const bool accountRefused = hasSeparator(account);
    if (hasSeparator(password) || accountRefused) return refuse(gameText("netretcode_CJ"));
    // Lengths are in bytes, and the account is checked first: if both are too short, only the
    // account's notice appears.
    if (account.size() < kShortestLogin)
        return refuse(gameText("login_account_length_invalid", kShortestLogin));
    if (password.size() < kShortestLogin) return refuse(gameText("login_pw_length_invalid", kShortestLogin));

    HelperX::gameCCLog("name&pw is ok");
    explain(facade().ServerloginWithLoginNamePassWord(account, password), "netretcode_60",
            &SetIdLayer::UserButton);
}

void SetIdLayer::explain(int result, std::string_view noServerKey, void (SetIdLayer::*button)(Node*, int)) {
    if (result == kRequestSent) return;
    const bool noServer = result == kRequestNoServer;
    auto* home = ancestorAs<HomeLayer>(1);
    // No server could be chosen because none are known, so the login is put off rather than
    // refused. The weak call is there because the player may close this box before the list
    // arrives.
    if (noServer && home && facade().m_pServerNames.empty())
        return home->fetchServers([press = weakCall(this, button)] { press(nullptr, 0); });
    HelperX::gameCCLog(noServer ? "请先选择服务器" : "未知错误");
    // Reached with no server chosen though a list is known, with no HomeLayer found, or with
    // another failure. The caller's key serves only the missing server: UserButton then shows
    // netretcode_60, and other failures show netretcode_Other.
    refuse(gameText(noServer ? noServerKey : "netretcode_Other"));
}

void SetIdLayer::refuse(const std::string& text) { showNotice(this, text, 1); }

// --- Back, and to another server

void SetIdLayer::BackButton(Node*, int) {
    shieldFromTaps(this);
    slideOut(*this, 2000, 2004, 640);
    slideOut(*this, 2005, 2013, -640);
    // The box stays until the slide is over; removeNode then stops this timer and takes it away.
    schedule(&SetIdLayer::removeNode, kSlideSeconds);
}

void SetIdLayer::removeNode(float) {
    unschedule(&SetIdLayer::removeNode);
    // HomeLayer is looked up through the parents, so it must be told before the box leaves them.
    if (auto* home = ancestorAs<HomeLayer>(1)) home->popupClosed();
    removeFromParent();
}

// The list belongs to the login screen: it comes also when this box has gone by then.
void SetIdLayer::ServerListButton(Node*, int) {
    HelperX::gameCCLog("ServerListButton ok");
    if (auto* home = ancestorAs<HomeLayer>(1)) home->ServerListButton(this, 0);
}
