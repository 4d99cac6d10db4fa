#include "game/UI/Communication/ChatPlayerInfo.h"

#include "game/Gameplayerinfo/GameWorldSimpleOne.h"
#include "game/UI/Communication/ChatLayer.h"
#include "game/UI/Shared/Letters.h"
#include "game/UI/Shared/People.h"
#include "game/UI/Shared/Ranks.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/RecordCutter.h"

namespace {

constexpr const char* kNoAlliance = "FFFF";
constexpr int kNoticeSelf = 1;

}  // namespace

void openPlayerCard(Node* screen) { ChatPlayerInfo::open(screen); }

// --- Who he is

ChatPlayerInfo::Person ChatPlayerInfo::personOf(const ChatLine::Record& line) {
    enum Field { kAlliance = 1, kNickname = 5, kGender, kLevel, kRank, kAllianceName, kPower, kFields = 13 };
    if (line.size() != kFields) return {};
    const std::string alliance = line[kAlliance] == kNoAlliance ? "" : nameFromSlot(line[kAllianceName]);
    return {line[kNickname],          line[kGender], readNumber(line[kLevel]), readNumber(line[kRank]),
            readNumber(line[kPower]), alliance};
}

ChatPlayerInfo::Person ChatPlayerInfo::personAsked() {
    const GameWorldSimpleOne& card = *GameWorldSimpleOne::sharedGameWorldSimpleOne();
    return {card.name, card.gender, card.level,
            card.rank, card.power,  card.allianceName == kNoAlliance ? "" : card.allianceName};
}

// --- The card

void ChatPlayerInfo::open(Node* screen, const ChatLine::Record& line) { open(screen, personOf(line)); }
void ChatPlayerInfo::open(Node* screen) { open(screen, personAsked()); }

void ChatPlayerInfo::open(Node* screen, const Person& person) {
    if (auto* card = openPopup<ChatPlayerInfo>("ChatPlayerInfo.ccbi", screen, {.z = 64, .tag = kTag}))
        card->RefreshNode(person);
}

void ChatPlayerInfo::bind(LayoutBinder& layout) {
    layout.member("lblPlayer_name", _title);
    layout.member("lblPowerNum", _power);
    layout.member("lblAllianceName", _alliance);
    layout.member("head_icon", _head);
    layout.member("friend_button", _friend);
    layout.member("blacklist_button", _blacklist);
    layout.handler("onBackButton1", &ChatPlayerInfo::onBackButton1);
    layout.handler("CloseButton", &ChatPlayerInfo::CloseButton);
    layout.handler("Chat_privateButton", &ChatPlayerInfo::Chat_privateButton);
    layout.handler("EmailButton", &ChatPlayerInfo::EmailButton);
    layout.handler("FriendButton", &ChatPlayerInfo::FriendButton);
    layout.handler("BlackListButton", &ChatPlayerInfo::BlackListButton);
}

void ChatPlayerInfo::RefreshNode(const Person& person) {
    _name = person.name;
    _head->setFrame(person.gender == "2" ? "player_head2.png" : "player_head1.png");
    setText(_title, "city_info_playerInfo", person.name, person.level, rankName(person.rank));
    _power->setText(std::to_string(person.power));
    _alliance->setText(person.alliance.empty() ? "---" : person.alliance);
    refreshState();
}

// The last entry with his name counts.
int ChatPlayerInfo::relation() const {
    int relation = kStranger;
    for (const std::vector<std::string>& entry : player().m_arrSocial)
        if (entry.size() >= 2 && entry[0] == _name) relation = readNumber(entry[1]);
    return relation;
}

void ChatPlayerInfo::refreshState() {
    _friend->setEnabled(!isPlayerHimself() && relation() != kFriend);
    _blacklist->setEnabled(!isPlayerHimself() && relation() != kBlacklisted);
}

void ChatPlayerInfo::replyArrived(const ServerReply& reply) {
    if (reply.id == "79") refreshState();
}

bool ChatPlayerInfo::isPlayerHimself() const { return _name == player().m_strNickName; }

void ChatPlayerInfo::onCreateErrNode(const std::string& text, int errType) {
    showNotice(parent(), text, errType, 999);
}

// --- What one can do

void ChatPlayerInfo::CloseButton(Node*, int) {
    tapped("CloseButton");
    closePopup(this);
}

// The card goes, the chat comes: this one's private page, or one over the screen below.
void ChatPlayerInfo::Chat_privateButton(Node*, int) {
    tapped("Chat_privateButton");
    if (isPlayerHimself()) return onCreateErrNode(gameText("message_scene_whiper_prompt"), kNoticeSelf);
    if (auto* chat = dynamic_cast<ChatLayer*>(parent()))
        chat->whisperTo(_name);
    else
        whisperTo(_name, parent());
    removeFromParent();
}

void ChatPlayerInfo::EmailButton(Node*, int) {
    tapped("EmailButton");
    if (isPlayerHimself()) return onCreateErrNode(gameText("email_cant_send_self"), kNoticeSelf);
    writeLetter(_name, parent());
}

void ChatPlayerInfo::FriendButton(Node*, int) {
    playClick();
    addPerson(kFriend, "Friend_same_book_mark");
}

void ChatPlayerInfo::BlackListButton(Node*, int) {
    playClick();
    addPerson(kBlacklisted, "Black_same_book_mark");
}

void ChatPlayerInfo::addPerson(Relation relation, std::string_view knownKey) {
    constexpr int kListFull = 3, kKnown = 6;
    const int result = facade().World79(_name, 1, relation, 0);
    if (result == kListFull)
        return onCreateErrNode(gameText("Social_Friend_Max", player().kMostOfRelation), kNoticePlain);
    if (result == kKnown) return onCreateErrNode(gameText(knownKey, _name), kNoticePlain);
    showResult(parent(), result, {{kRequestNoServer, ""}, {kOtherResult, "net is wrong"}}, kNoticePlain, 999);
}
