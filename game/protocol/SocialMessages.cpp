#include <algorithm>

#include "game/Gameplayerinfo/GameWorldSimpleOne.h"
#include "game/core/HelperX.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/protocol/Reply.h"
#include "game/protocol/SavedList.h"
#include "game/rules/Refusals.h"

// Friends, the blacklist and the cards of other players.

namespace {

constexpr std::size_t kFields = 2;    // nickname, relation
constexpr int kFull = 3, kKnown = 6;  // refusals

GamePlayerInfo::Rows& socialList() { return GamePlayerInfo::sharedGamePlayerInfo()->m_arrSocial; }

int countRelation(int relation) {
    return std::count_if(socialList().begin(), socialList().end(), [&](const auto& entry) {
        return entry.size() >= kFields && readNumber(entry[1]) == relation;
    });
}

// Where somebody stands now who stood at this index when the player chose him. Without a name the index
// holds.
int placeOf(const std::string& nickname, int index) {
    const GamePlayerInfo::Rows& list = socialList();
    auto isHe = [&](const auto& entry) { return !entry.empty() && entry[0] == nickname; };
    if (nickname.empty()) return index;
    const auto found = std::find_if(list.begin(), list.end(), isHe);
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

// 0, or the refusal. Each relation has a list of its own length; who is known already changes sides.
int addPerson(const std::string& nickname, int relation) {
    GamePlayerInfo::Rows& list = socialList();
    const int place = placeOf(nickname, -1);
    const bool isKnown = place >= 0 && list[place].size() >= kFields;
    if (isKnown && readNumber(list[place][1]) == relation) return kKnown;
    if (countRelation(relation) >= GamePlayerInfo::kMostOfRelation) return kFull;
    if (isKnown)
        list[place][1] = std::to_string(relation);
    else
        list.push_back({nickname, std::to_string(relation)});
    return 0;
}

}  // namespace

int GameSysLoginInfo::World78(int opens) {
    return sendRequest("78", {playerId()}, RequestArguments().keeping(0, opens));
}

int GameSysLoginInfo::World79(const std::string& nickname, int operation, int relation, int index) {
    if (operation != 1) {
        if (operation == 3) index = placeOf(nickname, index);
        int refused = editSavedList(socialList(), operation, index, {nickname, std::to_string(relation)});
        if (refused == 0) m_bSocialListChanged = true;
        return refused;
    }
    if (int refused = requestRefusal()) return refused;
    if (!player().m_bSocialListFetched) {  // what is not known cannot be saved
        RequestArguments addition;
        addition.m_iTransArg3 = relation;
        addition.m_strTransArg = nickname;
        return sendRequest("78", {playerId()}, addition);
    }
    const int refused = addPerson(nickname, relation);
    const bool isToBeSaved = refused == kKnown && m_bSocialListChanged;
    if (refused != 0 && !isToBeSaved) return refused;
    m_bSocialListChanged = true;  // until the server has it
    const std::string list = savedListText(socialList(), kFields);
    return sendRequest("79", {playerId(), list}, keeping(1, list));
}

int GameSysLoginInfo::World79Send() {
    if (!m_bSocialListChanged) return 0;
    const std::string list = savedListText(socialList(), kFields);
    return sendRequest("79", {playerId(), list}, keeping(list));
}

int GameSysLoginInfo::World7A(const std::string& nickname) {
    return sendRequest("7A", {playerId(), nickname});
}

namespace {

// A list that the player has changed meanwhile stays as he has it, and is still to be saved.
void personList(Reply& reply) {
    if (reply.facade.m_bSocialListChanged) return;
    GamePlayerInfo::Rows& list = reply.player.m_arrSocial;
    list.clear();
    for (const std::string& entry : splitText(reply.body, "*")) {
        std::vector<std::string> fields = splitText(entry, "#");
        if (fields.size() >= kFields) list.push_back(std::move(fields));
    }
    reply.player.m_bSocialListFetched = true;
    const std::string addition = reply.asked.m_strTransArg;  // the list was fetched for
    if (!addition.empty() && reply.facade.World79(addition, 1, reply.asked.m_iTransArg3, 0) == kFull)
        reply.code = refusal::kTooMany;
}

// All of it is saved, unless he has changed it while it was on its way.
void listSaved(Reply& reply) {
    reply.facade.m_bSocialListChanged = savedListText(socialList(), kFields) != reply.asked.m_strTransArg;
    reply.facade.addMsgByNo(0, reply.asked.m_iTransArg1 == 1 ? "17900" : "17800");
    reply.facade.m_iTransArg1 = 0;
    reply.facade.m_strTransArg.clear();
}

void playerCard(Reply& reply) {
    GameWorldSimpleOne& card = *GameWorldSimpleOne::sharedGameWorldSimpleOne();
    if (card.getGameWorldSimpleOneByNetString(reply.body) < 0) reply.unreadable();
}

const ReplyRow kRows[] = {
    {"78", personList, Nothing}, {"79", listSaved, Nothing}, {"7A", playerCard, Nothing}};

}  // namespace

std::span<const ReplyRow> socialReplies() { return kRows; }
