/*
 * Shows one letter, which is asked for by id and kind once the layer is open. The F3 reply fills
 * the labels and the text and decides whether the letter can be answered; the F5 reply to its
 * deletion closes the layer. read must be called after opening, since _id and _kind feed the
 * requests and _id picks out the replies that matter.
 */
#include "game/UI/Mail/ReadEmailLayer.h"

#include "engine/scene/Director.h"
#include "game/UI/Mail/MailLine.h"
#include "game/UI/Shared/BusyLine.h"
#include "game/UI/Shared/Letters.h"
#include "game/UI/Shared/LostReply.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/OneOf.h"

void ReadEmailLayer::bind(LayoutBinder& layout) {
    layout.member("lbl_sender0", _partyCaption);
    layout.member("lbl_sender", _party);
    layout.member("lbl_theme", _title);
    layout.member("email_time", _time);
    layout.member("write_button", _answer);
    layout.member("clear_button", _delete);
    layout.handler("WriteEmailButton", &ReadEmailLayer::WriteEmailButton);
    layout.handler("ClearEmailButton", &ReadEmailLayer::ClearEmailButton);
    layout.handler("CloseButton", &ReadEmailLayer::CloseButton);
}

void ReadEmailLayer::onNodeLoaded() {
    addScreenFrame(this, gameText("email_read"));
    _text = TextPage::create({{30, 180}, {580, Director::sharedDirector()->windowSize().height - 500}});
    addChild(_text, 2, 4001);
}

void ReadEmailLayer::read(int kind, const std::string& id) {
    _kind = kind;
    _id = id;
    _answer->setVisible(false);  // until the letter tells who wrote it
    if (kind == MailLine::Sent) centreDelete();
    setText(_partyCaption, kind == MailLine::Sent ? "email_receiver" : "email_sender");
    // Has to come last, because the request is built from _id and _kind. A repeat after a loss
    // reads them again.
    askForLetter(0);
}

void ReadEmailLayer::centreDelete() { _delete->setPosition(size().width / 2, _delete->position().y); }

void ReadEmailLayer::askForLetter(float) {
    askOnceFree<&ReadEmailLayer::askForLetter>(*this, facade().MailTopF3(_id, _kind));
}

void ReadEmailLayer::requestRefused(const ServerReply& reply) {
    if (reply.id == "F3") askAfterLoss<&ReadEmailLayer::askForLetter>(*this, reply);
}

void ReadEmailLayer::replyArrived(const ServerReply& reply) {
    // Replies about other letters are dropped here, so a late one cannot overwrite this letter or
    // close the layer.
    if (reply.asked.m_strTransArg != _id) return;
    if (reply.id == "F3") RefreshEmail(reply.text);
    if (reply.id == "F5") leaveScreen(this);
}

void ReadEmailLayer::RefreshEmail(const std::string& letter) {
    enum { Type, Title, Party, Time, Text, Fields };
    constexpr char kFromNobody = '9';
    const std::vector<std::string> fields = splitText(letter, "|");
    // A reply with fewer than five fields, or of another type, changes nothing on the screen.
    if (fields.size() < Fields || !isOneOf(fields[Type].substr(0, 1), {"1", "9", "3"})) return;
    // Needs both: a letter from the list of received ones, and a type that does not begin with 9.
    _answer->setVisible(_kind == MailLine::Received && fields[Type].front() != kFromNobody);
    if (!_answer->isVisible()) centreDelete();
    _party->setText(fields[Party]);
    _title->setText(fields[Title]);
    _time->setText(mailTime(readLong(fields[Time])));
    // The text may itself contain bars, so all fields from the fifth on are joined again:
    // "1|Hi|Bob|0|a|b" shows "a|b".
    _text->show(joinText({fields.begin() + Text, fields.end()}, "|"));
}

// --- Buttons

void ReadEmailLayer::WriteEmailButton(Node*, int) {
    playClick();
    // Receiver, title and parent are taken before the layer leaves, as they come from its own
    // labels and its place in the scene.
    const std::string receiver = _party->text(), title = "re:" + _title->text();
    Node* box = parent()->getChildByTag(kTagMailBox);
    leaveScreen(this);
    writeLetter(receiver, box, title);
}

// It closes once the letter is gone.
void ReadEmailLayer::ClearEmailButton(Node*, int) {
    playClick();
    // The F5 reply does the closing, in replyArrived. This line deals with the immediate result of
    // the request alone.
    showResult(this, facade().MailTopF5(_id, _kind));
}

void ReadEmailLayer::CloseButton(Node*, int) {
    playClick();
    closeScreen(this);
}
