/*
 * Declares the two-page daily screen, which hears of replies through ReplyListener and keeps its
 * current page in a RowList.
 */
#pragma once

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tabs.h"
#include "game/UI/Shared/PagedScreen.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RowList.h"

// The names suffice here, since the header uses neither class.
class DailyLotto;
class DailyRewardLayer2;

// What the day gives: draws, the reward of the first purchase and gift codes; and the seven-day reward.
class DailyBaiLeHui : public GameBaseUILayer, public PagedScreen, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void showPage(int page) override;
    void playerChanged(const ServerReply& reply) override;
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;

    void onLottoButton(Node* sender, int event);
    void onRewadButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);

private:
    // openPage() tells by these tags whether a page is already open, and replyArrived() finds the
    // seven days by theirs.
    static constexpr int kTagLotto = 9998, kTagReward = 9996;

    // Defined in the source file, so it can be instantiated only there.
    template <class Page>
    Page* openPage(std::string_view layout, float height, int tag);
    void askForDay(float elapsed);

    Tabs _tabs;
    Ref<RowList> _page;
};
