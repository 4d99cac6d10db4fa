#include "game/UI/Notices/AnnouncementNode.h"

#include "game/UI/Shared/Screen.h"

namespace {

constexpr Point kRest{39, 30};

void letMapsTouch(bool touches) {
    if (GameScene* game = gameScene()) game->MainMapRefresh(touches ? kMapUnlockTouch : kMapLockTouch);
}

}  // namespace

void AnnouncementNode::bind(LayoutBinder& layout) {
    layout.member("node_button", node_button);
    layout.member("showicon", showicon);
    layout.handler("NodeButton", &AnnouncementNode::NodeButton);
    layout.handler("downaction1", &AnnouncementNode::downaction1);
    layout.handler("moveoutsideaction1", &AnnouncementNode::moveoutsideaction1);
}

void AnnouncementNode::onNodeLoaded() { play_ani(player().m_C_NoticeInfo.m_bNewNotice); }

void AnnouncementNode::playerChanged(const ServerReply& reply) {
    if (reply.changed(Part::Notices)) play_ani(player().m_C_NoticeInfo.m_bNewNotice);
}

void AnnouncementNode::play_ani(bool plays) {
    if (plays == _isPlaying) return;
    _isPlaying = plays;
    showicon->stopAllActions();
    showicon->setPosition(kRest);
    if (plays)
        showicon->runAction(repeatForever(
            sequence({moveTo(0.3f, {39, 20}), moveTo(0.1f, {39, 24}), delay(0.9f), moveTo(0.3f, kRest)})));
}

void AnnouncementNode::NodeButton(Node*, int) {
    playClick();
    letMapsTouch(true);
    openScreen("AnnouncementLayer");
}

void AnnouncementNode::downaction1(Node*, int) { letMapsTouch(false); }

void AnnouncementNode::moveoutsideaction1(Node*, int) {
    node_button->setHighlighted(false);
    letMapsTouch(true);
}
