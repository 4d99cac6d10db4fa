/*
 * Lets the player write a letter to one receiver or a message to the alliance. Receiver and title
 * are edit boxes, while the body is typed in the system's input view and comes back through a
 * notification. send checks the fields, picks the request by _isToAlliance and leaves the screen
 * open; the F4 or EJ reply closes it. _isTyping and _sendsTyped tie the two together, so that a
 * tap on send during typing waits for the finished text.
 */
#include "game/UI/Mail/WriteEmailLayer.h"

#include "engine/scene/Director.h"
#include "game/UI/Shared/BusyLine.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/GameQenHelper.h"
#include "game/core/Notifications.h"
#include "game/core/OneOf.h"
#include "game/net/transport/GameInputUILogic.h"

namespace {

// Names the input in both places, the observer and the call that opens the input view. If they
// differed, the typed text would not come back here.
constexpr std::string_view kInput = "0001";

// The bar parts the fields of a request.
bool canBeSent(const std::string& text) {
    return GameQenHelper::checkString(text) && text.find('|') == std::string::npos;
}

}  // namespace

void WriteEmailLayer::bind(LayoutBinder& layout) {
    layout.member("lbl_receiver", _receiverCaption);
    layout.member("lbl_theme", _titleCaption);
    layout.member("Text", _hint);
    layout.member("input_bg", _paper);
    layout.member("m_pCursorSprite", _cursor);
    layout.member("send_button", _send);
    layout.handler("SendEmailButton", &WriteEmailLayer::SendEmailButton);
    layout.handler("CloseButton", &WriteEmailLayer::CloseButton);
}

void WriteEmailLayer::onNodeLoaded() {
    addScreenFrame(this, gameText("email_write"), {.titleZ = 51, .bottomZ = 51, .coverZ = 50});
    _receiver = addLine(*_receiverCaption, 20, kTagReceiver);
    _title = addLine(*_titleCaption, 50, kTagTitle);
    const Rect paper = _paper->boundingBox();
    constexpr float kMargin = 22;
    // The text is inset by 22 on all four sides, so a paper 300 wide leaves 256 for it.
    _text = TextPage::create({paper.origin + Point{kMargin, kMargin},
                              {paper.size.width - 2 * kMargin, paper.size.height - 2 * kMargin}},
                             30);
    addChild(_text, 1, kTagText);
    setTouchEnabled(true);
    NotificationCentre::sharedNotificationCentre()->addObserver(
        this, &WriteEmailLayer::Game_Input_BackKey, notification::inputPrefix + std::string(kInput));
}

Ref<EditBox> WriteEmailLayer::addLine(const Label& caption, int mostCharacters, int tag) {
    constexpr int kPriority = -18;
    Ref<EditBox> line = EditBox::create({400, 50}, "Email_bg1.png");
    line->setMaxLength(mostCharacters);
    line->setSensitive(true);
    line->setTouchPriority(kPriority);
    line->setPosition(caption.position() + Point{330, 0});
    line->addCompanion(_send.get());
    line->addCompanion(_paper.get());
    addChild(line, 2, tag);
    return line;
}

void WriteEmailLayer::address(std::string_view receiver, std::string_view title) {
    _receiver->setText(receiver);
    _title->setText(title);
}

// Switches to a message for the alliance. The receiver line can no longer be edited but still has
// to be filled through address, because send refuses an empty one in this mode too, although the
// request does not carry it.
void WriteEmailLayer::removeRect1() {
    _receiver->setEnabled(false);
    _isToAlliance = true;
}

// --- The text

bool WriteEmailLayer::onTouchBegan(Touch*) { return true; }

void WriteEmailLayer::onTouchEnded(Touch* touch) {
    // The paper's box is in this layer's coordinates, so the touch is converted first. While the
    // input view is open, further taps must not open it again.
    if (_isTyping || touch->hasStrayed() || !_paper->boundingBox().contains(toNodeSpace(touch->location)))
        return;
    _isTyping = true;
    // Ends the editing of a receiver or title line before the system's input view takes over.
    if (EditBox* line = EditBox::edited()) line->endEditing();
    GameInputUILogic::sharedGameInputUILogic()->showOSInputView({{20, 20}, {280, 200}}, kInput, _text->text(),
                                                                true);
}

// Takes over the typed text and ends the typing. The text has to be shown before a waiting send
// runs, since send reads it back from _text.
void WriteEmailLayer::Game_Input_BackKey(const Payload& text) {
    _isTyping = false;
    _text->show(text.text());
    _hint->setVisible(text.text().empty());
    _cursor->setVisible(true);
    // The flag is cleared as it is read, so one tap on send leads to one sending and the next
    // typing does not send by itself.
    if (std::exchange(_sendsTyped, false)) send(0);
}

// --- Sending

void WriteEmailLayer::SendEmailButton(Node*, int) {
    playClick();
    if (_isTyping)
        _sendsTyped = true;
    else
        send(0);
}

void WriteEmailLayer::send(float) {
    const std::string &receiver = _receiver->text(), &title = _title->text(), &text = _text->text();
    if (receiver.empty()) {
        showNotice(parent(), gameText("email_receiver_null"), kNoticePlain, 999);
        return;
    }
    // One bad field stops the whole letter: a title such as "a|b" would be split into two fields.
    // What was written stays for correction.
    if (!canBeSent(receiver) || !canBeSent(title) || !canBeSent(text)) {
        showNotice(this, gameText("emailTXT is not valid"), 1);
        return;
    }
    const int result =
        _isToAlliance ? facade().UnionEJ(title, text) : facade().MailTopF4(receiver, title, text);
    // The result is shown here just when askOnceFree returns false. A request that is too long
    // gets words of its own.
    if (!askOnceFree<&WriteEmailLayer::send>(*this, result))
        showResult(this, result, {{kRequestTooLong, "email_too_long"}});
}

void WriteEmailLayer::replyArrived(const ServerReply& reply) {
    // F4 answers a letter and EJ a message to the alliance. Until one of them comes, the screen
    // and its text remain.
    if (isOneOf(reply.id, {"F4", "EJ"})) leaveScreen(this);
}

void WriteEmailLayer::CloseButton(Node*, int) {
    playClick();
    leaveScreen(this);
}
