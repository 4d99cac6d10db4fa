#pragma once

#include <functional>
#include <string>

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/LostReply.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RowList.h"
#include "game/rules/Pages.h"

// A page of the alliance hall that asks the server for what it shows: when it first comes to the front, and
// again while the line is busy with something that the game asks by itself. After a lost reply it does so anew.
// Whenever it comes back to the front, and twice a minute while it shows, it looks for what others have done
// meanwhile.
class AlliancePage : public GameBaseUILayer, public ReplyListener {
public:
    void onEnter() override;
    void show();  // it has come to the front
    void requestRefused(const ServerReply& reply) override;

protected:
    virtual int askForNews() = 0;  // for what it shows at present
    void ask(std::function<int()> request);

private:
    void askAgain(float);
    void lookForNews(float);
    void showAfterLoss(float);

    std::function<int()> _request;
    bool _hasAsked = false;
};

// The foot of a list that comes page by page: an arrow to each side, dim where there is nothing more, and the
// page between them; nothing when one page holds all. It turns only when the request for the page was sent.
// Lists that take turns on one foot have one each, of which one is visible.
class Pages {
public:
    void bind(LayoutBinder& layout);
    // The same page that has come anew stays where the player has moved it; another one begins at its top.
    RowList::Shows show(int page, int count);            // no more than the server tells of
    RowList::Shows showOpenEnd(int page, bool hasNext);  // nobody knows how many there are
    void setVisible(bool visible);
    // From an arrow's handler: one page on, or back.
    void turn(int step, int (*request)(int page));

    int page() const { return _page; }

private:
    RowList::Shows turnTo(int page, bool hasNext, const std::string& text);
    void refresh();

    int _page = 1;
    bool _hasNext = false, _isVisible = true;
    std::string _text;
    Member<ControlButton> _left, _right;
    Member<Label> _caption;
};

// A list from so far below the window's top down to its foot.
Ref<RowList> createAllianceList(float fromTop, float rowHeight);
// The list ends above the arrows, or at the window's foot while there are none. Its rows come afterwards.
void leaveRoomForPages(RowList& list, bool areThere);

constexpr int pagesFor(int rows) { return rows > 0 ? (rows - 1) / kRowsOfPage + 1 : 1; }
