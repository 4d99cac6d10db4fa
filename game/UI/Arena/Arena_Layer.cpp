#include "game/UI/Arena/Arena_Layer.h"

#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/UI/Arena/ArenaNoticeNode.h"
#include "game/UI/Arena/Arena_Info.h"
#include "game/UI/Arena/Arena_SetFleet.h"
#include "game/UI/Shared/BusyLine.h"
#include "game/UI/Shared/LostReply.h"
#include "game/UI/Shared/People.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/OneOf.h"

namespace {

const GamePlayerArena& arenaState() { return *GamePlayerArena::sharedGamePlayerArena(); }

// Nobody may have asked for it: above whatever has opened meanwhile.
void showAboveAll(const std::string& text) {
    if (GameScene* game = gameScene()) game->onCreateErrNode(text, kNoticePlain);
}

constexpr std::string_view kPages[] = {"Arena_Info.ccbi", "Arena_Rank.ccbi", "Arena_SetFleet.ccbi"};

}  // namespace

void Arena_Layer::bind(LayoutBinder& layout) {
    _tabs.bind(layout, {{"_Box4Button1", "Box4Button1Name"},
                        {"_Box4Button2", "Box4Button2Name"},
                        {"_Box4Button3", "Box4Button3Name"}});
    layout.handler("Box4Button1", &Arena_Layer::Box4Button1);
    layout.handler("Box4Button2", &Arena_Layer::Box4Button2);
    layout.handler("Box4Button3", &Arena_Layer::Box4Button3);
    layout.handler("Box4Close", &Arena_Layer::Box4Close);
}

void Arena_Layer::onNodeLoaded() {
    _tabs.choose(1);
    SengG1(0);
}

// Nobody waits for news of what shows already: a wait lock would take the player's taps.
void Arena_Layer::SengG1(float) {
    const auto ask = [] { return facade().ArenaG1(); };
    askOnceFree<&Arena_Layer::SengG1>(*this, _isKnown ? facade().inBackground(ask) : ask());
}

// --- Pages

Node* Arena_Layer::page(int tab) {
    const int tag = kTagInfo + tab - 1;
    if (!getChildByTag(tag))
        if (Ref<Node> made = loadLayout<Node>(kPages[tab - 1], this)) addChild(made, 1, tag);
    return getChildByTag(tag);
}

void Arena_Layer::choose(int tab) {
    if (!_isKnown) return SengG1(0);
    const bool hasFormation = arenaState().entries[0].rank > 0;
    if (!hasFormation) tab = 3;
    _tabs.choose(tab);
    for (int other = 1; other <= 3; ++other) {
        showWhen(hasFormation || other == 3, {_tabs[other].button, _tabs[other].caption});
        if (other != tab) showWhen(false, {getChildByTag(kTagInfo + other - 1)});
    }
    showWhen(true, {page(tab)});
    if (auto* ranking = dynamic_cast<Arena_Rank*>(page(tab))) ranking->askFirst(0);
}

void Arena_Layer::Box4Button1(Node*, int) { choose(1); }
void Arena_Layer::Box4Button2(Node*, int) { choose(2); }
void Arena_Layer::Box4Button3(Node*, int) { choose(3); }

// --- What the server says

void Arena_Layer::playerChanged(const ServerReply& reply) {
    if (reply.changed(Part::Day) && _isKnown) SengG1(0);  // with its fights and its reward
}

void Arena_Layer::replyArrived(const ServerReply& reply) {
    if (reply.id == "G1") RefreshArenaScene();
    if (reply.id == "G2") choose(3);
    if (reply.id == "G3") setVisible(false);  // behind the fight, which needs all touches
    if (reply.id == "G1" && readNumber(reply.text) == 1)
        showAboveAll(gameText("arena_gift_info", arenaState().yesterdayRank));
    if (reply.id == "G4")
        if (auto* reward =
                openPopup<RedemptionCodeReward>("RedemptionCodeReward.ccbi", this, {.z = 64, .tag = 900}))
            reward->RefreshArenaInfo(reply.text);
    // A hasty finger may have opened the rules meanwhile: they would take the taps on the card.
    if (reply.id == "7A" && isVisible() && !getChildByTag(ArenaNoticeNode::kTag)) openPlayerCard(this);
}

// The first formation opens the other pages, also when the reply to it was lost.
void Arena_Layer::RefreshArenaScene() {
    const bool isFirst = !std::exchange(_isKnown, true);
    const bool hasFormation = arenaState().entries[0].rank > 0;
    choose(isFirst ? 1 : _tabs.chosen());
    if (hasFormation || !isFirst) return;
    showAboveAll(gameText("netretcode_CH"));
    if (auto* formation = dynamic_cast<Arena_SetFleet*>(page(3))) formation->SetFleetState(true);
}

// A reply that was lost on its way: what was asked may have happened.
void Arena_Layer::requestRefused(const ServerReply& reply) {
    if (!isLost(reply)) return;
    if (isOneOf(reply.id, {"G2", "G3", "G4", "G5"})) SengG1(0);
    if (reply.id == "G1") askAfterLoss<&Arena_Layer::SengG1>(*this, reply);
}

void Arena_Layer::fightIsOver() {
    setVisible(true);
    choose(1);
}

// --- Closing

void Arena_Layer::Box4Close(Node*, int) {
    tapped("Box4Close");
    closeInFourthFrame(this, &Arena_Layer::ClearLayer);
}

void Arena_Layer::ClearLayer() {
    unscheduleAll();
    leaveScreen(this);
}
