/*
 * Shows the agreement in a scrolling window and records the answer. init() makes the scroll view
 * and its text layer, onNodeLoaded() joins them, and AddTxt() fills the layer from the foot
 * upwards before setTextHeight() fixes the range of scrolling. Agreeing lets a waiting parent go
 * on, while each of the closing buttons ends in closePopup().
 */
#include "game/UI/Start/UserAgreement.h"

#include "game/UI/Shared/AgreementGate.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Start/AgreementText.h"

namespace {

constexpr Size kWindow{560, 660};
constexpr int kTagScroll = 8002, kTagFirstPiece = 1000;

}  // namespace

// Both nodes are made here, because onNodeLoaded() uses them without a test.
bool UserAgreement::init() {
    if (!GameBaseUILayer::init()) return false;
    _text = Layer::create();
    _scroll = GameScrollView::create();
    return true;
}

void UserAgreement::bind(LayoutBinder& layout) {
    layout.handler("AgreeButton", &UserAgreement::AgreeButton);
    layout.handler("DisagreeButton", &UserAgreement::DisagreeButton);
    layout.handler("CloseButton", &UserAgreement::CloseButton);
    layout.handler("BackButton", &UserAgreement::BackButton);
}

void UserAgreement::onNodeLoaded() {
    setTouchEnabled(true);
    _scroll->setPosition(40, 260);
    _scroll->setViewSize(kWindow);
    _scroll->setContainer(_text);
    _scroll->setDelegate(this);
    _scroll->setTouchEnabled(true);
    AddTxt();
    addChild(_scroll, 31, kTagScroll);
}

void UserAgreement::setTextHeight(float height) {
    const Size text{kWindow.width, height};
    _text->setSize(text);
    _scroll->setContentSize(text);
    // Brings the beginning of the text to the upper edge: a text 1000 high in the window of 660
    // gets the offset -340.
    _scroll->setContentOffset({0, kWindow.height - height});
}

// The last piece stands at the foot, each other one on the one that follows it.
void UserAgreement::AddTxt() {
    float height = 0;
    for (int i = static_cast<int>(std::size(kAgreementText)) - 1; i >= 0; --i) {
        Ref<Label> piece = Label::create("", "Helvetica", 21);
        piece->setAnchor(0, 0);
        piece->setDimensions({kWindow.width, 0});
        piece->setText(kAgreementText[i]);
        piece->setPosition(0, height);
        _text->addChild(piece, 31, kTagFirstPiece + i);
        // The height is read after width and text are set, since the dimension 0 leaves it to the
        // wrapped lines.
        height += piece->size().height;
    }
    // Leaves 10 above the first piece and drops the fraction: 1234.6 becomes 1244.
    setTextHeight(static_cast<float>(static_cast<int>(height + 10)));
}

void UserAgreement::registerWithTouchDispatcher() {
    setTouchRole({.priority = -9});
    GameBaseUILayer::registerWithTouchDispatcher();
}

void UserAgreement::AgreeButton(Node*, int) {
    HelperX::gameCCLog("AgreeButton ok");
    // The flag is set before goOn(), so that whatever continues there finds the agreement given.
    GameSysLoginInfo::sharedGameSysLoginInfo()->setreadFlag(true);
    if (auto* gate = dynamic_cast<AgreementGate*>(parent())) gate->goOn();
    closePopup(this);
}

void UserAgreement::DisagreeButton(Node*, int) {
    HelperX::gameCCLog("DisagreeButton ok");
    GameSysLoginInfo::sharedGameSysLoginInfo()->setreadFlag(false);
    closePopup(this);
}

// Leaves the flag as it was, unlike the two answers.
void UserAgreement::CloseButton(Node*, int) {
    tapped("CloseButton");
    closePopup(this);
}

void UserAgreement::BackButton(Node*, int) {}

void AgreementTxt::bind(LayoutBinder& layout) { layout.member("txt", _text); }
