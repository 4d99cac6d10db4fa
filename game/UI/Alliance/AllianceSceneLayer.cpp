/*
 * Builds the hall's three pages for a stranger or a member, shows one per tab, and reacts to
 * replies that concern the membership. The alliance id is remembered on loading, and the whole
 * hall is tied to it: once a reply finds the player's id different, the hall leaves together with
 * what lies over it. Tabs, page tables and page tags run in the same order, which choose() relies
 * on to get from a tab to its page.
 */
#include "game/UI/Alliance/AllianceSceneLayer.h"

#include <utility>

#include "engine/service/NotificationCentre.h"
#include "game/UI/Alliance/AlliaceInformation.h"
#include "game/UI/Alliance/AllianceDonateLayer.h"
#include "game/UI/Alliance/AlliancePage.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/Notifications.h"
#include "game/rules/Alliance.h"
#include "game/rules/Refusals.h"

namespace {

struct Page {
    int tag;
    std::string_view layout, caption;
};
// The order is that of the tabs, and the tags must follow one another without a gap, since
// choose() counts up from the first.
constexpr Page kForStrangers[] = {
    {AllianceSceneLayer::kTagList, "AllianceListScene.ccbi", "alliance_list_scene_list"},
    {AllianceSceneLayer::kTagSearch, "AllianceSearch.ccbi", "alliance_list_scene_search"},
    {AllianceSceneLayer::kTagCreate, "AllianceCreate.ccbi", "alliance_list_scene_create"},
};
constexpr Page kForMembers[] = {
    {AllianceSceneLayer::kTagHome, "AllianceHomeLayer.ccbi", "alliance_scene_button_info"},
    {AllianceSceneLayer::kTagMembers, "AllianceMembersLayer.ccbi", "alliance_scene_button_member"},
    {AllianceSceneLayer::kTagOther, "AllianceOtherInfo.ccbi", "alliance_scene_button_other"},
};
const GamePlayerUnionInfo& membership() { return player().m_C_PlayerUnionInfo; }

// What has come of a request, in the notice strip.
std::string wordsFor(const ServerReply& reply) {
    const int action = reply.asked.m_iTransArg1;
    const std::string& name = reply.asked.m_strTransArg;
    // For E4 the action 1 means an application, and other values its withdrawal. Replies without
    // words give an empty string, for which replyArrived() posts nothing.
    if (reply.id == "E4")
        return gameText(action == 1 ? "alliance_scene_join_tip" : "alliance_scene_cancel_join_tip", name);
    if (reply.id != "EA") return {};
    switch (action) {
        case alliance::MakeLeader:
            return gameText("alliance_member_setting_set_sucess", name,
                            gameText("alliance_member_setting_leader"));
        case alliance::MakeDeputy:
            return gameText("alliance_member_setting_set_sucess", name,
                            gameText("alliance_member_setting_leader_1"));
        case alliance::MakeMember:
            return gameText("alliance_member_setting_set_sucess", name,
                            gameText("alliance_member_setting_member"));
        case alliance::Remove:
            return gameText("alliance_member_setting_remove_sucess", name);
        default:
            return {};
    }
}

}  // namespace

void AllianceSceneLayer::bind(LayoutBinder& layout) {
    _tabs.bind(layout, {{"_Box4Button1", "buttonNo1_name"},
                        {"_Box4Button2", "buttonNo2_name"},
                        {"_Box4Button3", "buttonNo3_name"}});
    layout.handler("Box4Button1", &AllianceSceneLayer::Box4Button1);
    layout.handler("Box4Button2", &AllianceSceneLayer::Box4Button2);
    layout.handler("Box4Button3", &AllianceSceneLayer::Box4Button3);
    layout.handler("CloseButton", &AllianceSceneLayer::CloseButton);
}

void AllianceSceneLayer::onNodeLoaded() {
    // Taken before the pages are built, as the later comparisons need the id that this hall was
    // made for.
    _alliance = membership().get_UnionID();
    RefreshAllianceScene();
    choose(1);
}

// When what was opened over it has gone, its page looks for news.
void AllianceSceneLayer::setVisible(bool visible) {
    // Read before the base class changes the visibility. The exchange runs only on a change from
    // hidden to visible, and the first such change merely sets the flag, so the page is asked
    // again from the second one on.
    const bool comesBack = visible && !isVisible() && std::exchange(_hasShown, true);
    GameBaseUINode::setVisible(visible);
    // With another id the pages on show belong to the old membership, so they are not asked again.
    if (comesBack && membership().get_UnionID() == _alliance) choose(_tabs.chosen());
}

void AllianceSceneLayer::RefreshAllianceScene() {
    int tab = 0;
    for (const Page& page : membership().isInUnion() ? kForMembers : kForStrangers) {
        setText(_tabs[++tab].caption, page.caption);
        // A layout that fails to load leaves its tab without a page; choose() skips it.
        if (Ref<Node> node = loadLayout<Node>(page.layout, this)) addChild(node, 1, page.tag);
    }
}

void AllianceSceneLayer::choose(int tab) {
    _tabs.choose(tab);
    // Tabs count from 1 and tags from the first page: for a member, tab 2 gives 901 + 2 - 1 = 902,
    // the members page.
    const int firstTag = membership().isInUnion() ? kTagHome : kTagList;
    for (int tag = firstTag; tag < firstTag + 3; ++tag) {
        Node* page = getChildByTag(tag);
        if (!page) continue;
        page->setVisible(tag == firstTag + tab - 1);
        // The search and founding pages are no AlliancePage, so they are only made visible. The
        // others are asked after setVisible(), and only the chosen one.
        if (auto* asking = dynamic_cast<AlliancePage*>(page); asking && page->isVisible()) asking->show();
    }
}

void AllianceSceneLayer::Box4Button1(Node*, int) {
    tapped("Box4Button1");
    choose(1);
}

void AllianceSceneLayer::Box4Button2(Node*, int) {
    tapped("Box4Button2");
    choose(2);
}

void AllianceSceneLayer::Box4Button3(Node*, int) {
    tapped("Box4Button3");
    choose(3);
}

// --- What the server says

void AllianceSceneLayer::replyArrived(const ServerReply& reply) {
    if (reply.id == "E3") AlliaceInformation::open(reply.text);
    // Who hands the leadership to another is himself a deputy from then on.
    if (reply.id == "EA" && reply.asked.m_iTransArg1 == alliance::MakeLeader)
        facade().m_iUnionDuty = alliance::Deputy;
    // Comes before the check of the membership, so that the words appear whether the hall stays or
    // goes.
    if (const std::string words = wordsFor(reply); !words.empty())
        NotificationCentre::sharedNotificationCentre()->postNotification(notification::mainPromptNow, words);
    if (membership().get_UnionID() == _alliance) return;
    leave();
    // Shown on the game scene and after leave(), because the hall that could have carried it is
    // gone by then.
    if (reply.id == "E5" && gameScene())
        gameScene()->onCreateErrNode(gameText("alliance_list_create_success", reply.asked.m_strTransArg), 1);
}

// Whether he has applied, or still belongs to it, is not what this device believes.
void AllianceSceneLayer::requestRefused(const ServerReply& reply) {
    if (reply.id == "E4" || reply.code == refusal::kNoMember) facade().catchUp();
}

// From the front to the hall: whatever was opened over it waits for the one before it.
void AllianceSceneLayer::leave() {
    GameScene* game = gameScene();
    if (!game) return;
    // Keeps this object alive to the end of the method, as its removal may drop the last other
    // reference while parent() is still to be read.
    const Ref<Node> held(this);
    game->root()->removeChildByTag(AlliaceInformation::kTag);
    game->root()->removeChildByTag(AllianceDonateLayer::kTagCurtain);  // its panel comes no more
    game->removeTop(4);
    // Takes away one screen after another until the hall itself or nothing is in front. It ends
    // because each leaveScreen() changes what screenInFront() gives.
    for (Node* front = game->screenInFront(); front && front != this; front = game->screenInFront())
        game->leaveScreen(front);
    // Without a parent the hall has been taken out already and must not leave twice.
    if (parent()) game->leaveScreen(this);
}

// --- Closing

void AllianceSceneLayer::CloseButton(Node*, int) {
    tapped("CloseButton");
    closeInFourthFrame(this, &AllianceSceneLayer::ClearLayer);
}

void AllianceSceneLayer::ClearLayer() {
    // Stops the timers first, so that none of them fires on a hall that is leaving.
    unscheduleAll();
    leaveScreen(this);
}
