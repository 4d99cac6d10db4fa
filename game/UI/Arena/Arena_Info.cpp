#include "game/UI/Arena/Arena_Info.h"

#include <algorithm>

#include "engine/scene/Director.h"
#include "game/UI/Arena/ArenaNoticeNode.h"
#include "game/UI/Shared/BusyLine.h"
#include "game/UI/Shared/LostReply.h"
#include "game/UI/Shared/Places.h"
#include "game/UI/Shared/RewardViews.h"
#include "game/UI/Shared/Screen.h"
#include "game/rules/Arena.h"

namespace {

GamePlayerArena& state() { return *GamePlayerArena::sharedGamePlayerArena(); }
bool areFightsUsed() { return state().fightCount >= state().fightCountMax; }

// The arena around an opponent's row: dialogs lie over its tabs and its close button.
Node* arenaAround(Node* row) {
    Node* page = RowList::screenOf(row);
    return page ? page->parent() : nullptr;
}

}  // namespace

void Arena_Info::bind(LayoutBinder& layout) {
    layout.member("rank_medal", _medal);
    layout.member("lbl_rank", _rank);
    layout.member("lbl_name", _name);
    layout.member("lbl_level", _level);
    layout.member("challenge_times", _fights);
    layout.member("challenge_scene_interval", _countdown);
    layout.member("yesterday_ranking", _yesterday);
    layout.member("G5_button", _speedUp);
    layout.member("reward_button", _reward);
    layout.member("reward_cells", _cells);
    layout.handler("InfoButton", &Arena_Info::InfoButton);
    layout.handler("G5Button", &Arena_Info::G5Button);
    layout.handler("RewardButton", &Arena_Info::RewardButton);
    layout.handler("NoticeButton", &Arena_Info::NoticeButton);
}

void Arena_Info::onNodeLoaded() {
    constexpr float kBelow = 134, kAbove = 440;
    const float height = Director::sharedDirector()->windowSize().height - kBelow - kAbove;
    _opponents = RowList::create({{0, kBelow}, {640, height}}, Arena_challenge_piece::kHeight);
    _opponents->sayWhenEmpty("arena_no_opponents");
    addChild(_opponents, 1, 8002);
    RefreshArenaInfo();
}

// --- What the server says

void Arena_Info::playerChanged(const ServerReply& reply) {
    if (reply.changed(Part::Arena)) RefreshArenaInfo();
}

void Arena_Info::RefreshArenaInfo() {
    const GamePlayerArena& arena = state();
    const GamePlayerArena::ArenaEntry& own = arena.entries[0];
    HelperX::gameCCLog("%d,%d,%d", arena.CoolingTime, arena.fightCount, arena.fightCountMax);
    showPlace(_medal, _rank, own.rank);
    setFittedText(_name, player().m_strNickName);
    setText(_level, "arena_level", player().playerCommanderInfo.getCommanderLevel());
    _yesterday->setText(arena.yesterdayRank > 0
                            ? gameText("challenge_scene_yesterday_rank", std::to_string(arena.yesterdayRank))
                            : gameText("arena_no_yesterday"));
    unschedule(&Arena_Info::updateTime);
    showFightsLeft();
    RefreshRewardState();

    const bool canFight = arena.coolingSeconds() <= 0 && !areFightsUsed();
    const int opponents = std::clamp(arena.opponentCount, 0, static_cast<int>(arena.entries.size()) - 1);
    _opponents->refill(opponents, [&](int index) {
        const GamePlayerArena::ArenaEntry& opponent = arena.entries[index + 1];
        const int tag = RowList::tagOf(opponent.name);
        if (auto* row = _opponents->add<Arena_challenge_piece>("Arena_challenge_piece.ccbi", index, tag))
            row->RefreshPieceInfo(canFight, opponent, own.rank - opponent.rank);
    });
}

// --- Fights and the rest between them

void Arena_Info::showFightsLeft() {
    const GamePlayerArena& arena = state();
    const bool rests = arena.coolingSeconds() > 0 && !areFightsUsed();
    showWhen(!rests, {_fights});
    showWhen(rests, {_countdown, _speedUp});
    setText(_fights, "challenge_scene_challenge_count", arena.fightCount, arena.fightCountMax);
    if (!rests) return;
    showPrice(_speedUp, arena::endRestPrice(arena.coolingSeconds()));
    setText(_countdown, "challenge_scene_interval", HelperX::diffOfTimesBylong(0, arena.coolingSeconds(), 0),
            arena.fightCount, arena.fightCountMax);
    schedule(&Arena_Info::updateTime, 1);
}

void Arena_Info::updateTime(float) {
    if (state().coolingSeconds() <= 0) return RefreshArenaInfo();
    showFightsLeft();
}

void Arena_Info::G5Button(Node*, int) {
    const int price = arena::endRestPrice(state().coolingSeconds());
    askQuestion(parent(), "G5", gameText("speedUp", price), {.z = 90, .tag = 7000});
}

// --- Yesterday's reward

void Arena_Info::RefreshRewardState() {
    const GamePlayerArena& arena = state();
    const arena::Band band = arena::bandOf(arena::kDailyBands, arena.yesterdayRank);
    const Rewards rewards = {{RewardKind::Crystals, 0, band.crystals}, {RewardKind::Item, band.item, 1}};
    for (int i = 0; i < 2; ++i)
        if (auto* cell = _cells->childByTag<::RewardButton>(711 + i)) {
            cell->setVisible(band.crystals > 0);
            cell->show(rewards[i]);
        }
    const bool isClaimable = arena.hasReward && arena.rewardWaiting;
    _reward->setEnabled(isClaimable);
    setCaption(_reward,
               gameText(arena.hasReward && !arena.rewardWaiting ? "arena_collected" : "daily_scene_get"));
}

void Arena_Info::RewardButton(Node*, int) {
    playClick();
    facade().ArenaG4();
}

// --- Other pages

void Arena_Info::InfoButton(Node*, int) {
    playClick();
    openScreen("Arena_Email_Layer", {.over = parent()});
}

void Arena_Info::NoticeButton(Node*, int) {
    playClick();
    openPopup<ArenaNoticeNode>("ArenaNoticeNode.ccbi", parent(), {.z = 64, .tag = ArenaNoticeNode::kTag});
}

// --- An opponent

void Arena_challenge_piece::bind(LayoutBinder& layout) {
    layout.member("rank_medal", _medal);
    layout.member("lbl_rank", _rank);
    layout.member("lbl_name", _name);
    layout.member("lbl_level", _level);
    layout.member("up", _up);
    layout.member("places_up", _placesUp);
    layout.member("attack_button", _attack);
    layout.handler("AttackButton", &Arena_challenge_piece::AttackButton);
    layout.handler("InfoButton", &Arena_challenge_piece::InfoButton);
}

void Arena_challenge_piece::RefreshPieceInfo(bool canFight, const GamePlayerArena::ArenaEntry& opponent,
                                             int placesUp) {
    _canFight = canFight;
    _opponent = opponent;
    showPlace(_medal, _rank, opponent.rank);
    setFittedText(_name, opponent.name);
    setText(_level, "arena_level", opponent.level);
    showWhen(placesUp > 0, {_up, _placesUp});
    _placesUp->setText(std::to_string(placesUp));
    beside(_up, _level, 14);
    beside(_placesUp, _up, 4);
    paint(_attack, canFight ? ButtonLook::Acts : ButtonLook::Waits);
}

// A grey one tells why it waits.
void Arena_challenge_piece::AttackButton(Node*, int) {
    tapped("AttackButton");
    Node* arena = arenaAround(this);
    if (!_canFight) {
        showNotice(arena, gameText(areFightsUsed() ? "no_arena_battle_count" : "arena_crews_rest"), 4);
        return;
    }
    askQuestion(arena, "G3", gameText("sure_challenge_player", _opponent.name), {.z = 90, .tag = kTagNotice},
                {.m_iArenaArg = _opponent.rank, .m_strOpponentId = _opponent.name});
}

void Arena_challenge_piece::InfoButton(Node*, int) {
    playClick();
    showResult(arenaAround(this), facade().World7A(_opponent.name),
               {{kRequestNoServer, ""}, {kOtherResult, "net is wrong"}});
}

// --- The ranking

void Arena_Rank::onNodeLoaded() {
    constexpr float kBelow = 45, kFromTop = 214;
    _ranking.build(*this, Ranking::Arena, kBelow, kFromTop, 8001);
}

void Arena_Rank::askFirst(float) {
    if (_ranking.isEmpty()) askOnceFree<&Arena_Rank::askFirst>(*this, facade().ArenaG6(1));
}

void Arena_Rank::requestRefused(const ServerReply& reply) {
    if (reply.id == "G6") askAfterLoss<&Arena_Rank::askFirst>(*this, reply);
}

void Arena_Rank::replyArrived(const ServerReply& reply) {
    if (reply.id == "G6") _ranking.take(reply.text, reply.asked.m_iTransArg1);
    if (reply.id == "G3") RefreshArenaRank();
}

void Arena_Rank::RefreshArenaRank() {
    const GamePlayerInfo& me = player();
    _ranking.replace(RankRow({std::to_string(state().entries[0].rank), me.m_strNickName,
                              me.playerCommanderInfo.getCommanderLevel(),
                              std::to_string(me.playerCommanderInfo.getMAXBattle())}),
                     me.m_arrArenaRank);
}

// --- The reward, once it has been collected

void RedemptionCodeReward::bind(LayoutBinder& layout) {
    layout.handler("QuitButton", &RedemptionCodeReward::QuitButton);
}

void RedemptionCodeReward::RefreshArenaInfo(std::string_view reward) {
    constexpr int kCrystals = 3001, kItem = 3002;
    std::vector<std::string> fields = splitText(reward, "|");
    if (fields.size() != 3) fields.assign(3, "");
    if (auto* line = childByTag<RewardNode>(kCrystals))
        line->RefreshCodeInfo(std::to_string(kCrystalsAsItem), fields[2]);
    if (auto* line = childByTag<RewardNode>(kItem)) line->RefreshCodeInfo(fields[1], "1");
}

void RedemptionCodeReward::QuitButton(Node*, int) {
    playClick();
    closePopup(this);
}
