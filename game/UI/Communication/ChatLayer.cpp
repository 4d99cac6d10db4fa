#include "game/UI/Communication/ChatLayer.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/input/Keys.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/scene/Director.h"
#include "game/UI/Communication/ChatBarCustomNode.h"
#include "game/UI/Shared/People.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/GameQenHelper.h"
#include "game/core/Notifications.h"
#include "game/net/GameSysChatLogic.h"

namespace {

using Lines = GamePlayerInfo::Rows;

struct PageView {
    const char *title, *icon, *whenEmpty;
    Lines GamePlayerInfo::*lines;
    std::size_t most;
    float foot;  // below the list
};
const PageView kPages[] = {
    {"chat_world", "chat_scene_world.png", "chat_nobody", &GamePlayerInfo::m_arrAllChat, 30, 140},
    {"chat_alliance", "chat_scene_alliance.png", "chat_nobody", &GamePlayerInfo::m_arrUnionChat, 20, 140},
    {"chat_private", "chat_scene_whisper.png", "chat_no_whispers", &GamePlayerInfo::m_arrPrivateChat, 20,
     220},
};
constexpr float kHead = 220;  // above the list
constexpr int kButtonPriority = -10;
constexpr int kNoticeChat = 1;
constexpr std::size_t kLongestName = 30;  // bytes

GameSysChatLogic& chat() { return *GameSysChatLogic::sharedGameSysChatLogic(); }

// A line's fields are separated by "|": what the player types shows the same with its wide twin.
std::string withoutSeparators(std::string_view text) { return joinText(splitText(text, "|"), "｜"); }

// Where the player has begun a line, else the first.
int begunPage() { return chat().drafts.empty() ? ChatLayer::kAll : chat().drafts.begin()->first; }

void prompt(const std::string& text) {
    NotificationCentre::sharedNotificationCentre()->postNotification(notification::mainPromptNow, text);
}

}  // namespace

void whisperTo(const std::string& name, Node* screen) {
    if (auto* window = openScreen<ChatLayer>("ChatLayer", {.page = ChatLayer::kPrivate, .over = screen}))
        window->whisperTo(name);
}

void ChatLayer::open() { openScreen("ChatLayer", {.page = begunPage()}); }

// --- What stands where

bool ChatLayer::init() {
    if (!GameBaseUILayer::init()) return false;
    NotificationCentre::sharedNotificationCentre()->addObserver(this, &ChatLayer::lineCameBack,
                                                                notification::chatDraft);
    return true;
}

void ChatLayer::bind(LayoutBinder& layout) {
    for (int i = 0; i < 3; ++i) layout.member(formatText("_Box4Button%d", i + 1), _tabs[i]);
    layout.member("foot", _foot);
    layout.member("recipient", _recipientParts);
    layout.member("chat_bg", _frame);
    layout.member("chat_type_icon", _pageIcon);
    layout.member("chat_button01", _send);
    layout.member("close_button", _close);
    layout.handler("Box4Button1", &ChatLayer::Box4Button1);
    layout.handler("Box4Button2", &ChatLayer::Box4Button2);
    layout.handler("Box4Button3", &ChatLayer::Box4Button3);
    layout.handler("ChatButton01", &ChatLayer::ChatButton01);
    layout.handler("CloseButton", &ChatLayer::CloseButton);
}

void ChatLayer::onNodeLoaded() {
    constexpr int kLongestLine = 90, kLongestRecipient = 30;  // characters
    _message = addBox({90, 80}, kLongestLine, kTagMessage);
    _recipient = addBox({90, 150}, kLongestRecipient, kTagRecipient);
    for (EditBox* box : {_message.get(), _recipient.get()}) {
        for (Node* part : {static_cast<Node*>(_message.get()), static_cast<Node*>(_recipient.get()),
                           static_cast<Node*>(_send.get()), static_cast<Node*>(_close.get())})
            box->addCompanion(part);
        for (const Member<ControlButton>& tab : _tabs) box->addCompanion(tab.get());
    }
    _lines = RowList::create({{40, 0}, {ChatBarCustomNode::kWidth, 0}}, 0, 9001);
    addChild(_lines, 1, kTagLines);
    nameTabs();
    showPage(begunPage());
}

Ref<EditBox> ChatLayer::addBox(Point place, int longest, int tag) {
    Ref<EditBox> box = EditBox::create({460, 40}, "ccbResources/empty.png");
    box->setAnchor(0, 0);
    box->setPosition(place);
    box->setFontColor({255, 255, 255});
    box->setMaxLength(longest);
    box->setSensitive(true);
    box->setTouchPriority(kButtonPriority);
    box->setDelegate(this);
    _foot->addChild(box, 20, tag);
    return box;
}

void ChatLayer::nameTabs() {
    for (int i = 0; i < 3; ++i) {
        setCaption(_tabs[i], gameText(kPages[i].title));
        _tabs[i]->setTitleColor({255, 255, 255}, ControlButton::Highlighted);
    }
}

// Who belongs to no alliance has nobody to speak to there, and reads what one is good for.
bool ChatLayer::hasNobodyToHear() const {
    return _page == kAlliance && !player().m_C_PlayerUnionInfo.isInUnion();
}

// A phone's keyboard lifts the boxes, and the list's foot with them.
void ChatLayer::placeParts() {
    constexpr float kKeyboard = 0.45f, kBoxes = 70, kBottom = 45;
    const PageView& page = kPages[_page - 1];
    const float height = Director::sharedDirector()->windowSize().height;
    const bool isTyping = keys::isOnScreen && (_message->isEditing() || _recipient->isEditing());
    const float lift = isTyping ? height * kKeyboard - kBoxes : 0;
    _foot->setPosition(0, lift);
    showWhen(_page == kPrivate, {_recipientParts.get(), _recipient.get()});
    showWhen(!hasNobodyToHear(), {_foot});

    const float below = (hasNobodyToHear() ? kBottom : page.foot) + lift, room = height - below - kHead;
    constexpr float kEdge = 10;
    _frame->setPosition(15, below);
    _frame->setSize({610, room});
    _lines->setPosition(40, below + kEdge);
    _lines->setViewSize({ChatBarCustomNode::kWidth, room - 2 * kEdge});
}

// --- The lines

void ChatLayer::showPage(int page) {
    _page = std::clamp<int>(page, kAll, kPrivate);
    showDraft();
    for (int i = 0; i < 3; ++i) _tabs[i]->setHighlighted(i + 1 == _page);
    const PageView& view = kPages[_page - 1];
    _pageIcon->setFrame(view.icon);
    placeParts();
    _lines->sayWhenEmpty(hasNobodyToHear() ? "chat_no_alliance" : view.whenEmpty);
    _lines->makeRoom(_lines->viewSize().height);
    if (hasNobodyToHear()) return;
    const Lines& lines = player().*view.lines;
    for (std::size_t i = std::min(lines.size(), view.most); i > 0; --i) addLine(lines[i - 1]);
}

void ChatLayer::addLine(const ChatLine::Record& record) {
    if (!isHeard(record)) return;
    _lines->append(ChatBarCustomNode::create(record), kPages[_page - 1].most);
}

void ChatLayer::refreshChatLayerTmp(int page, const std::string& line) {
    if (page == _page) addLine(splitText(line, "|"));
}

// Somebody else is on the blacklist, or the player has joined an alliance.
void ChatLayer::playerChanged(const ServerReply& reply) {
    if (reply.changed(Part::Friends, Part::Alliance)) showPage(_page);
}

void ChatLayer::replyArrived(const ServerReply& reply) {
    const std::string& line = reply.values.get("_Net_Ret_BodyContent");
    if (reply.id != "92" && reply.id != "93" && reply.id != "96") return;
    refreshChatLayerTmp(kAll, line);
    if (reply.id == "92") refreshChatLayerTmp(kPrivate, line);
    if (reply.id == "96") refreshChatLayerTmp(kAlliance, line);
}

void ChatLayer::Box4Button1(Node*, int) {
    playClick();
    showWorldChatList();
}
void ChatLayer::Box4Button2(Node*, int) {
    playClick();
    showUnionChatList();
}
void ChatLayer::Box4Button3(Node*, int) {
    playClick();
    showpersonalChatList();
}

// --- What the player says

void ChatLayer::whisperTo(const std::string& name) {
    showPage(kPrivate);
    if (!addressee().empty() && name != addressee()) _message->setText("");
    _recipient->setText(name);
    keepDraft();
}

void ChatLayer::ChatButton01(Node*, int) {
    playClick();
    if (_message->text().empty()) return onCreateErrNode(gameText("null_message_prompt"), kNoticeChat);
    SendMsg();
    TouchDispatcher::sharedTouchDispatcher()->passOverSecondTap();  // which would find nothing to send
}

void ChatLayer::SendMsg() {
    constexpr int kPause = 5;
    if (_message->text().empty()) return;
    const long long now = clock::now(), silence = readLong(facade().m_strStopTime) - now,
                    wait = _lastSent + kPause - now;
    if (silence > 0) return prompt(gameText("time_limit_prompt2", silence));
    if (wait > 0) return prompt(gameText("time_limit_prompt", wait));
    if (!say(GameQenHelper::fixString(withoutSeparators(_message->text())))) return;
    _lastSent = now;
    _message->setText("");
    keepDraft();
}

// Whether it has gone out. It comes back as a line of the server.
bool ChatLayer::say(const std::string& text) {
    if (_page == kAlliance)
        return chat().chat_96_SendUnionMsg({{"_ChatContent", text}, {"_ChatChannel", "2"}}) == 0;
    if (_page != kPrivate)
        return chat().chat_93_SendWorldMsg({{"_ChatContent", text}, {"_ChatChannel", "1"}}) == 0;
    const std::string name(cutUtf8(_recipient->text(), kLongestName));
    return mayWhisperTo(name) &&
           chat().chat_92_SendPrivateMsg(
               {{"_ChatContent", text}, {"_ChatChannel", "3"}, {"_ChatPlayerID", name}}) == 0;
}

bool ChatLayer::mayWhisperTo(const std::string& name) {
    const char* refusal = name.empty()                          ? "whisper_message_prompt"
                          : name == player().m_strNickName      ? "message_scene_whiper_prompt"
                          : name.find('|') != std::string::npos ? "whisper_not_exist2"
                                                                : nullptr;
    if (refusal) onCreateErrNode(gameText(refusal), kNoticeChat);
    return !refusal;
}

// A tap on the notice must not only end the typing.
void ChatLayer::onCreateErrNode(const std::string& text, int errType) {
    _message->endEditing();
    _recipient->endEditing();
    showNotice(this, text, errType, 999);
}

// --- Typing

void ChatLayer::editBoxEditingDidBegin(EditBox*) { keyboardMoves(); }
void ChatLayer::editBoxEditingDidEnd(EditBox*) { keyboardMoves(); }
void ChatLayer::keyboardMoves() {
    if (keys::isOnScreen) showPage(_page);
}

void ChatLayer::editBoxTextChanged(EditBox*, const std::string&) { keepDraft(); }

std::string ChatLayer::addressee() const {
    if (_page == kAlliance) return player().m_C_PlayerUnionInfo.get_UnionID();
    return _page == kPrivate ? _recipient->text() : "";
}

// Each page keeps its own line: no whisper may go out to everybody.
void ChatLayer::keepDraft() {
    if (_message->text().empty())
        chat().drafts.erase(_page);
    else
        chat().drafts[_page] = {_message->text(), addressee()};
}

// What the former alliance was to hear is not for the next one.
void ChatLayer::showDraft() {
    const auto begun = chat().drafts.find(_page);
    const bool isThere = begun != chat().drafts.end();
    if (isThere && _page == kPrivate) _recipient->setText(begun->second.recipient);
    _message->setText(isThere && begun->second.recipient == addressee() ? begun->second.text : "");
}

// Only the return key sends, and the next line can be typed at once.
void ChatLayer::editBoxReturn(EditBox* box) {
    if (!box->endedByReturn() || (box == _message && _message->text().empty())) return;
    _message->beginEditing();
    if (box == _message) SendMsg();
}

// Nobody has heard it. It stands where it was to go, and is shown unless the player is typing something else.
void ChatLayer::lineCameBack(const Payload& channel) {
    if (_message->text().empty()) showPage(readNumber(channel.text()));
}

void ChatLayer::CloseButton(Node*, int) {
    playClick();
    leaveScreen(this);
}
