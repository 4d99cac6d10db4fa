#include "game/UI/Battle/WinLayer.h"

#include "game/UI/Shared/Contest.h"
#include "game/UI/Shared/FightShow.h"
#include "game/UI/Shared/RewardViews.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/TextColors.h"

namespace {

// Answers whether a contest's screen is there to come back.
bool returnToContest(GameScene& game) {
    const std::vector<Ref<Node>> screens = game.root()->children();
    for (const Ref<Node>& screen : screens)
        if (auto* contest = dynamic_cast<Contest*>(screen.get())) {
            contest->fightIsOver();
            return true;
        }
    return false;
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
    _outcome->setColor(won ? textColor::kGold : textColor::kQuiet);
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

    if (isArena)
        _unionLine->setText(_fight.placeWon ? gameText("arena_place_won", _fight.placeWon)
                                            : gameText("arena_place_kept"));
    const bool isElite = _fight.kind == FightType::UnionStage;
    if (isElite) HelperX::gameCCLog(_isWin ? "精英胜利" : "精英失败");
    if (isElite) setText(_unionLine, "alliance_challenge_exp", _fight.stage);
    _unionLine->setVisible(isArena || (isElite && _isWin));
    if (isElite && !_isWin && _fight.sunk > 0) showWornDown();
}

// Ships that are sunk stay sunk: whoever comes next finds fewer of them.
void WinLayer::showWornDown() {
    setText(_outcome, "fight_worn_down");
    _outcome->setColor(textColor::kGold);
    _winIcon->setFrame("win_01.png");
    setText(_unionLine, "fight_ships_sunk", _fight.sunk);
    _unionLine->setVisible(true);
}

void WinLayer::CloseButton(Node*, int) {
    tapped("CloseButton");
    GameScene* game = gameScene();
    endFight(this, !(game && returnToContest(*game)));
}

void WinLayer::onBackButton1(Node*, int) { HelperX::gameCCLog("请点击确认按钮"); }
