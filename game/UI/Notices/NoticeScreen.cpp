#include "game/UI/Notices/NoticeScreen.h"

#include "engine/input/TouchDispatcher.h"
#include "engine/scene/Director.h"
#include "game/UI/Notices/AnnouncementDetails.h"
#include "game/UI/Shared/BusyLine.h"
#include "game/UI/Shared/LostReply.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/OneOf.h"

void NoticeScreen::bind(LayoutBinder& layout) {
    layout.member("lbl_resetCount", _serverTime);
    layout.handler("CloseButton", &NoticeScreen::CloseButton);
}

void NoticeScreen::onNodeLoaded() {
    _details = Layer::create();
    addChild(_details, 12, kTagDetails);
    scheduleOnce(&NoticeScreen::ShowAni, 0.4f);
}

void NoticeScreen::ShowAni(float) {
    schedule(&NoticeScreen::refreshTime, 1);
    refreshTime(0);
}

void NoticeScreen::refreshTime(float) { showServerTime(*_serverTime); }

// --- Lists

Ref<RowList> NoticeScreen::addList(int tag, int rowsTag) {
    const float height = Director::sharedDirector()->windowSize().height;
    Ref<RowList> list = RowList::create({{0, 100}, {640, height - 235}}, 155, rowsTag);
    list->setVisible(false);
    addChild(list, 11, tag);
    return list;
}

void NoticeScreen::showList(RowList* list) {
    if (_list) _list->setVisible(false);
    _list = list;
    _list->setVisible(true);
}

void NoticeScreen::comeIn(Node* row) {
    const float width = Director::sharedDirector()->windowSize().width;
    row->setPosition(row->position() + Point{width, 0});
    row->runAction(moveBy(0.3f, {-width, 0}));
}

// --- Details

void NoticeScreen::addNodeDetaile(const Notice& notice) {
    Ref<AnnouncementDetails> page = loadLayout<AnnouncementDetails>("AnnouncementDetails.ccbi", this);
    if (!page) return;
    showWhen(false, {_list, _serverTime});
    _details->removeAllChildren();
    _details->addChild(page, 16, kTagPage);
    page->show(notice);
}

void NoticeScreen::closeDetails() {
    _details->removeAllChildren();
    showWhen(true, {_list, _serverTime});
}

void NoticeScreen::askAgain(float) {
    askOnceFree<&NoticeScreen::askAgain>(*this, facade().inBackground([this] { return askForList(); }));
}

// What was tapped is out of date, or taken though its reply was lost; the list is as it is now.
void NoticeScreen::requestRefused(const ServerReply& reply) {
    if (reply.id == "C5") askAfterLoss<&NoticeScreen::askAgain>(*this, reply);
    if (!isOneOf(reply.id, {"C6", "C7"}) || !isOneOf(reply.code, {"CK", "CL", "CM", "D1", lostOrder::done}))
        return;
    closeDetails();
    AddNode();
}

void NoticeScreen::CloseButton(Node*, int) {
    playClick();
    if (!_details->getChildByTag(kTagPage)) return closeScreen(this, 0.05f);
    closeDetails();
    TouchDispatcher::sharedTouchDispatcher()->passOverSecondTap();  // which would close the list, too
}
