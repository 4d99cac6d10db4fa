/*
 * Shows one of two pages under a pair of tabs, the draws or the seven-day reward. showPage() marks
 * the tab, makes room in the list and loads the page's layout anew, also when the player's gifts
 * or account change. The reward page needs the current day: it is taken from the player's data
 * once the reward is collected, and otherwise asked of the server, whose reply B9 arrives in
 * replyArrived().
 */
#include "game/UI/Tasks/DailyBaiLeHui.h"

#include "engine/scene/Director.h"
#include "game/UI/Shared/BusyLine.h"
#include "game/UI/Shared/LostReply.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Tasks/DailyLotto.h"
#include "game/UI/Tasks/DailyRewardLayer2.h"

void DailyBaiLeHui::bind(LayoutBinder& layout) {
    _tabs.bind(layout, {{"_LottoButton", "Blh_button01_name"}, {"_RewadButton", "Blh_button02_name"}});
    layout.handler("CloseButton", &DailyBaiLeHui::CloseButton);
    layout.handler("LottoButton", &DailyBaiLeHui::onLottoButton);
    layout.handler("RewadButton", &DailyBaiLeHui::onRewadButton);
}

void DailyBaiLeHui::onNodeLoaded() {
    addScreenFrame(this, gameText("blh_title"));
    constexpr float kBelow = 55, kAbove = 215;
    // The list gets what the window leaves between frame and foot: 690 of a height of 960.
    const float height = Director::sharedDirector()->windowSize().height - kBelow - kAbove;
    _page = RowList::create({{0, kBelow}, {640, height}}, 0, 9100);
    addChild(_page, 2, 9001);
    showPage(1);
}

template <class Page>
Page* DailyBaiLeHui::openPage(std::string_view layout, float height, int tag) {
    // Asked before the list is altered. A reload of the open page keeps its scroll place, while a
    // change of page starts at the top.
    const bool isOpen = _page->container()->getChildByTag(tag);
    _page->makeRoom(height, isOpen ? RowList::Shows::SamePlace : RowList::Shows::Top);
    Ref<Page> page = loadLayout<Page>(layout, _page);
    if (page) _page->place(page, height, tag);
    return page.get();
}

void DailyBaiLeHui::showPage(int number) {
    constexpr float kWithFirstPurchase = 820, kWithout = 590, kSevenDays = 870;
    // Chosen before the page is built, because askForDay() gives up unless tab 2 is chosen.
    // Numbers other than 2 count as 1.
    _tabs.choose(number == 2 ? 2 : 1);
    if (number != 2) {
        // Without the block of the first purchase the page is 230 shorter.
        const bool isTaken = player().m_strFirstRecharge == "9";
        openPage<DailyLotto>("DailyLotto.ccbi", isTaken ? kWithout : kWithFirstPurchase, kTagLotto);
        return;
    }
    auto* days = openPage<DailyRewardLayer2>("DailyRewardLayer2.ccbi", kSevenDays, kTagReward);
    if (days && player().playerGiftInfo.get_getPopularityCount())
        days->setdayth(player().m_iAnnounceState);
    else
        askForDay(0);
}

// The server counts the days.
void DailyBaiLeHui::askForDay(float) {
    // A repeated request can come due after the player has gone to the other tab, where the day is
    // no longer needed.
    if (_tabs.chosen() != 2) return;
    const int result = facade().CommerderGetPopularity_Day();
    if (!askOnceFree<&DailyBaiLeHui::askForDay>(*this, result)) showResult(parent(), result);
}

void DailyBaiLeHui::requestRefused(const ServerReply& reply) {
    if (reply.id == "B9") askAfterLoss<&DailyBaiLeHui::askForDay>(*this, reply);
}

void DailyBaiLeHui::onLottoButton(Node*, int) {
    playClick();
    showPage(1);
}

void DailyBaiLeHui::onRewadButton(Node*, int) {
    playClick();
    showPage(2);
}

void DailyBaiLeHui::playerChanged(const ServerReply& reply) {
    if (reply.changed(Part::Gifts, Part::Account)) showPage(_tabs.chosen());
}

void DailyBaiLeHui::replyArrived(const ServerReply& reply) {
    constexpr int kDays = 7;
    if (reply.id != "B9") return;
    const int day = player().m_iAnnounceState;
    // The day places the button and is multiplied by the row height below, so a value outside 1 to
    // 7 ends here with a notice.
    if (day < 1 || day > kDays) {
        showNotice(parent(), gameText("netretcode_Other"));
        return;
    }
    // The page can have been changed while the request was under way.
    auto* days = _page->container()->childByTag<DailyRewardLayer2>(kTagReward);
    if (!days) return;
    days->setdayth(day);
    // In the short window the last days, and the button with them, stand below the edge.
    const float rowHeight = _page->container()->size().height / kDays;
    // With 870 of content a row is about 124 high. In a view of 690, day 5 ends at 621 and the
    // list stays, while day 6 ends at 746 and it scrolls to the foot.
    if (static_cast<float>(day) * rowHeight > _page->viewSize().height) _page->setContentOffset({}, 0.3f);
}

// The screen sinks, and the views behind it are back already.
void DailyBaiLeHui::CloseButton(Node*, int) {
    playClick();
    shieldFromTaps(this);
    if (GameScene* game = gameScene()) game->MainMapRefresh(kMapRestore);
    GameUILogic::sharedGameUILogic()->nodeSwitch(this, kActCallBack_Clean, kNodeSwitch_MoveDown);
}
