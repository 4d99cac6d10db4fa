/*
 * Lets the player pick one of two faces, type or draw a name, and ask for a role with them.
 * SetupButton checks the name here, sends the request and shows a notice when either step fails.
 * On success this screen does nothing more by itself, as the reply is handled by the login screen.
 * The way back slides the widgets out, waits for the slide to end and then gives the screen back
 * to the login box or to HomeLayer.
 */
#include "game/UI/Start/NewplayLayer.h"

#include "engine/scene/Director.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Start/HomeLayer.h"
#include "game/UI/Start/StartScreens.h"
#include "game/core/GameQenHelper.h"

namespace {

constexpr int kTagName = 100;
constexpr int kRefusedName = 1, kRefusedRole = 2;  // the notice's kinds; both only close

}  // namespace

bool NewplayLayer::init() {
    const Size window = Director::sharedDirector()->windowSize();
    _name = EditBox::create({260, 40}, "ccbResources/empty.png");
    _name->setMaxLength(GameQenHelper::kLongestName);
    _name->setSensitive(true);
    _name->setDelegate(this);
    _name->setPosition(0.5f * window.width, 0.46f * window.height);
    addChild(_name, 100, kTagName);
    return true;
}

void NewplayLayer::bind(LayoutBinder& layout) {
    layout.member("_HeadNo1", _head1);
    layout.member("_HeadNo2", _head2);
    layout.handler("HeadNo1", &NewplayLayer::HeadNo1);
    layout.handler("HeadNo2", &NewplayLayer::HeadNo2);
    layout.handler("SetupButton", &NewplayLayer::SetupButton);
    layout.handler("onBackButton", &NewplayLayer::onBackButton);
    layout.handler("RandomButton", &NewplayLayer::RandomButton);
}

// Goes through the button's own handler, so the first face is marked and _head leaves 0 before
// SetupButton can send it. It needs the two sprites that bind has connected.
void NewplayLayer::onNodeLoaded() { HeadNo1(nullptr, 0); }

// --- The face and the name

void NewplayLayer::HeadNo1(Node*, int) {
    HelperX::gameCCLog("HeadNo1 Clicked");
    chooseHead(1);
}

void NewplayLayer::HeadNo2(Node*, int) {
    HelperX::gameCCLog("HeadNo2 Clicked");
    chooseHead(2);
}

// Keeps the number for the request and redraws both marks, so exactly one is set: with 2, _head1
// gets login_4.png and _head2 gets login_5.png.
void NewplayLayer::chooseHead(int number) {
    playClick();
    _head = number;
    _head1->setFrame(number == 1 ? "login_5.png" : "login_4.png");
    _head2->setFrame(number == 2 ? "login_5.png" : "login_4.png");
}

void NewplayLayer::RandomButton(Node*, int) {
    HelperX::gameCCLog("RandomButton Clicked");
    const std::string name =
        GameQenHelper::getRandomNickName(GameSysLoginInfo::sharedGameSysLoginInfo()->language());
    HelperX::gameCCLog("RandomName: %s", name);
    _name->setFont("Helvetica.ttf", 24);
    _name->setText(name);
}

void NewplayLayer::editBoxEditingDidBegin(EditBox*) { HelperX::gameCCLog("start edit"); }
void NewplayLayer::editBoxEditingDidEnd(EditBox*) { HelperX::gameCCLog("end edit"); }
void NewplayLayer::editBoxTextChanged(EditBox*, const std::string&) { HelperX::gameCCLog("textchanged"); }
void NewplayLayer::editBoxReturn(EditBox*) { HelperX::gameCCLog("editboxreturn"); }

// --- Creating the role; the reply comes to the login screen

void NewplayLayer::SetupButton(Node*, int) {
    HelperX::gameCCLog("SetupButton Clicked");
    const std::string name = _name->text();
    HelperX::gameCCLog("Text Input: %s", name);
    // Names that are not allowed are turned away before the length is looked at, so a name failing
    // both tests gets only this notice.
    if (!GameQenHelper::mayBeCalled(name))
        return onCreateErrNode(gameText("name is not valid"), kRefusedName);
    // size() counts bytes, not characters: in UTF-8 a Chinese character usually counts as three,
    // so a short Chinese name may pass where as many Latin letters fail.
    if (name.size() < GameQenHelper::kFewestNameBytes)
        return onCreateErrNode(gameText("login_account_length_invalid", GameQenHelper::kFewestNameBytes),
                               kRefusedRole);

    HelperX::gameCCLog("name is ok");
    // The face travels as text, "1" or "2". A result of 0 leaves the screen open, waiting for the
    // reply; anything else is explained below.
    const int result =
        GameSysLoginInfo::sharedGameSysLoginInfo()->UserregisterWithPlayerNo(std::to_string(_head), name);
    if (result == 0) return;
    // Stands for every result not named below. The key picks the text the player sees, while the
    // reason goes only to the log.
    const char *key = "netretcode_Other", *reason = "未知错误 ";
    if (result == kRequestNoServer) key = "netretcode_60", reason = "请选择服务器";
    if (result == 2) key = "netretcode_B5", reason = "输入名字超限";
    HelperX::gameCCLog(reason);
    onCreateErrNode(gameText(key), kRefusedRole);
}

void NewplayLayer::onCreateErrNode(const std::string& text, int errType) {
    HelperX::gameCCLog("NewplayLayer::onCreateErrNode %s", text);
    showNotice(this, text, errType, 999);
}

// --- Back to the login screen

void NewplayLayer::onBackButton(Node*, int) {
    HelperX::gameCCLog("onBackButton Clicked");
    playClick();
    shieldFromTaps(this);
    slideOut(*this, 20001, 20006, 640);
    slideOut(*this, 20007, 20010, -640);
    // Removal waits as long as the slide takes; removing the node at once would cut the movement
    // off.
    schedule(&NewplayLayer::removeNode, kSlideSeconds);
}

void NewplayLayer::removeNode(float) {
    // Stops the timer, so that it serves as a single delay.
    unschedule(&NewplayLayer::removeNode);
    if (auto* home = ancestorAs<HomeLayer>(1)) {
        // If the login box is still there, it is shown again and the home widgets stay out for it;
        // only without one does HomeLayer bring its widgets back.
        if (Node* loginBox = home->getChildByTag(kTagLoginBox))
            loginBox->setVisible(true);
        else
            home->popupClosed();
    }
    removeFromParent();
}
