#pragma once

#include <vector>

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tabs.h"
#include "game/UI/Mail/MailLine.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RowList.h"

class EmailPiece;

// The mail box: letters that came, reports of battles and scouts, letters that were sent. Each tab has a list
// of its own, which keeps its place.
class EmailLayer : public GameBaseUILayer, public ReplyListener {
public:
    static constexpr int kTabs = 3;
    enum Tag { kTagList = 4001, kTagRows = 4100, kTagShowMore = 992 };  // a list for each tab

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void setVisible(bool visible) override;
    void playerChanged(const ServerReply& reply) override;
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;

    void refreshEmailLayer(float elapsed);

    void Box4Button1(Node* sender, int event);
    void Box4Button2(Node* sender, int event);
    void Box4Button3(Node* sender, int event);
    void WriteEmailButton(Node* sender, int event);
    void ClearEmailButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);

private:
    void choose(int tab);
    void askForLetters(float elapsed);
    void lookForNews(float elapsed);

    void RefreshEmailLayerFrist();
    void RefreshEmailLayerAgain();
    std::vector<MailLine> linesOfTab() const;
    void addRow(const MailLine& line, int index, void (EmailPiece::*show)());
    void addShowMore(int index);
    bool hasMore() const;
    void showCounts();
    int countAll() const;
    void showNews();

    Tabs _tabs;
    RowList& list() const { return *_lists[_tabs.chosen() - 1]; }
    Ref<RowList> _lists[kTabs];
    int _totals[kTabs]{};  // what the server has
    bool _isFresh = true;  // nothing has been shown yet
    Member<Label> _count, _unread;
    Member<Node> _mailNews, _reportNews, _clear;
};
