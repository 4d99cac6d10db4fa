#pragma once

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Notices/Notice.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RowList.h"

// What the announcements and the reward board have in common: lists of notices, and in their place the
// details of the one that was tapped.
class NoticeScreen : public GameBaseUILayer, public ReplyListener {
public:
    enum Tag { kTagActivities = 8001, kTagNotices = 8002, kTagDetails = 8003, kTagPage = 6100 };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void requestRefused(const ServerReply& reply) override;

    virtual void addNodeDetaile(const Notice& notice);
    virtual void closeDetails();
    void CloseButton(Node* sender, int event);

protected:
    virtual int askForList() = 0;         // of the server
    virtual void AddNode() = 0;           // fills the list that shows
    virtual void ShowAni(float elapsed);  // once the screen stands

    Ref<RowList> addList(int tag, int rowsTag);
    void showList(RowList* list);
    template <class Row>
    void fill(RowList& list, std::string_view layout, Notice::Type type, std::string_view emptyKey) {
        const std::vector<Notice> notices = noticesOf(type);
        list.sayWhenEmpty(emptyKey);
        list.refill(static_cast<int>(notices.size()), [&](int index) {
            Row* row = list.add<Row>(layout, index, RowList::tagOf(notices[index].id));
            if (!row) return;
            row->show(notices[index]);
            comeIn(row);
        });
    }

private:
    static void comeIn(Node* row);  // from the right
    void askAgain(float elapsed);
    void refreshTime(float elapsed);

    Ref<RowList> _list;  // that shows, or waits for the details to close
    Ref<Layer> _details;
    Member<Label> _serverTime;
};
