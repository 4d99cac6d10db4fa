/*
 * Declares a screen that owns two row lists, one for each tab, and the bar that heads a group of
 * rows; which page is open is known only to _tabs, and isDailyPage asks there.
 */
#pragma once

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tabs.h"
#include "game/UI/Shared/PagedScreen.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RowList.h"

// The tasks: those of the story in their sections, and the five of the day.
class TaskLayer : public GameBaseUILayer, public PagedScreen, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    // 2 opens the daily tasks, any other number the story.
    void showPage(int page) override;
    void playerChanged(const ServerReply& reply) override;

    // elapsed has no effect on the result.
    void RefreshTaskList(float elapsed);
    void RefreshDailyTaskList();
    void RefreshDailyTaskState();
    // Does nothing, whatever is passed.
    void LockLayer(bool) {}

    void Box4Button1(Node* sender, int event);
    void Box4Button3(Node* sender, int event);
    void TaskCancelButton(Node* sender, int event);
    void TaskRefreshButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);

private:
    bool isDailyPage() const { return _tabs.chosen() == 2; }
    bool isRewardWaiting();  // says so

    Tabs _tabs;
    Member<Sprite> _storyDot, _dailyDot;
    Member<ControlButton> _cancel, _refresh;
    Member<Label> _cancelCaption, _refreshCaption, _resets;
    // Empty until onNodeLoaded; the refreshes use them unchecked, so none may run earlier.
    Ref<RowList> _story, _daily;
};

// The head of a section.
class TaskBar : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override { layout.member("task_type", task_type); }

    Member<Label> task_type;
};
