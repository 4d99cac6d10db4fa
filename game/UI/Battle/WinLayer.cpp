#include "game/UI/Battle/WinLayer.h"

#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/UI/Shared/GameScene.h"
#include "game/UI/Shared/RewardViews.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/core/HelperX.h"

namespace {

constexpr Color kGold{255, 212, 90}, kQuiet{148, 218, 255};

// Where contests are started: the alliance's map of elite stages in its frame, and the arena with its pages.
constexpr int kTagEliteMap = 9777, kTagEliteMapClose = 9778, kEliteFrame = 3;
constexpr int kTagArena = kTagBuildingScreen + 51;
constexpr int kTagOpponents = 901, kTagArenaRanking = 902, kTagFormation = 903;

// Answers whether a contest's screen is there to come back.
bool returnToContest(GameScene& game) {
    Node& scene = *game.root();
    if (Node* map = scene.getChildByTag(kTagEliteMap)) {
        game.removeTop(kEliteFrame);
        showWhen(true, {map, scene.getChildByTag(kTagEliteMapClose)});
        return true;
    }
    Node* arena = scene.getChildByTag(kTagArena);
    if (!arena) return false;
    showWhen(true, {arena, arena->getChildByTag(kTagOpponents)});
    showWhen(false, {arena->getChildByTag(kTagArenaRanking), arena->getChildByTag(kTagFormation)});
    return true;
}

// Those with nothing to tell leave no gap. Answers whether there is any.
bool arriveInTurn(std::initializer_list<RewardNode*> lines) {
    constexpr float kLineHeight = 82, kFirst = 0.2f, kApart = 0.15f;
    float gap = 0, after = kFirst;
    for (RewardNode* line : lines) {
        if (!line->isVisible()) {
            gap += kLineHeight;
            continue;
        }
        line->setPosition(line->position() + Point{0, gap});
        line->arrive(after);
        after += kApart;
    }
    return after > kFirst;
}

}  // namespace

void WinLayer::bind(LayoutBinder& layout) {
    layout.member("winIcon", _winIcon);
    layout.member("rays", _rays);
    layout.member("outcome", _outcome);
    layout.member("lbl_title1", _title);
    layout.member("lbl_title3", _unionLine);
    layout.handler("CloseButton", &WinLayer::CloseButton);
    layout.handler("onBackButton1", &WinLayer::onBackButton1);
}

void WinLayer::showResult(const GameFightOne& fight, bool won) {
    _fight = fight;
    chooseIcon(won);
    RefreshLayer();
}

void WinLayer::chooseIcon(bool won) {
    HelperX::gameCCLog("fightType:%d", _fight.kind);
    _isWin = won;
    _winIcon->setFrame(won ? "win_01.png" : "lose_01.png");
    setText(_outcome, won ? "fight_won" : "fight_lost");
    _outcome->setColor(won ? kGold : kQuiet);
    _rays->setVisible(won);
}

void WinLayer::RefreshLayer() {
    auto* experience = childByTag<RewardNode>(RewardNode::kExperience);
    auto* reputation = childByTag<RewardNode>(RewardNode::kReputation);
    auto* item = childByTag<RewardNode>(RewardNode::kItem);
    if (!experience || !reputation || !item) return;
    const bool isArena = _fight.kind == FightType::Arena, hasPrize = _fight.rewardCount > 0;
    experience->experience = _fight.experience;
    experience->RefreshNode();
    reputation->RefreshNode();
    if (hasPrize)
        (isArena ? experience : item)
            ->RefreshArenaRewardInfo(_fight.rewardIcon, _fight.rewardName,
                                     std::to_string(_fight.rewardCount));
    experience->setVisible(isArena ? hasPrize : _fight.experience >= 0);
    reputation->setVisible(!isArena);
    item->setVisible(!isArena && hasPrize);
    const bool hasLines = arriveInTurn({experience, reputation, item});
    setText(_title, hasLines ? "fight_award" : "fight_no_award");

    const bool isElite = _fight.kind == FightType::UnionStage;
    if (isElite) HelperX::gameCCLog(_isWin ? "精英胜利" : "精英失败");
    _unionLine->setVisible(isElite && _isWin);
    setText(_unionLine, "alliance_challenge_exp", _fight.stage);
}

void WinLayer::CloseButton(Node*, int) {
    tapped("CloseButton");
    GameScene* game = gameScene();
    endFight(this, !(game && returnToContest(*game)));
}

void WinLayer::onBackButton1(Node*, int) { HelperX::gameCCLog("请点击确认按钮"); }
