/*
 * Declares the third page of a member's hall and the row that shows one of its events. The page
 * takes its asking and polling from AlliancePage and adds tabs, two lists and a page foot for
 * each.
 */
#pragma once

#include <vector>

#include "game/GamePlatFun/GameEngine/GameBaseClass/Tabs.h"
#include "game/UI/Alliance/AllianceListScene.h"

// What else a member finds: the events of his alliance, the other alliances, and the way out.
class AllianceOtherInfo : public AlliancePage {
public:
    // Counts from 1, so Others is 2 and Leaving is 3.
    enum Mode { Events = 1, Others, Leaving };
    struct Event {
        std::string text;
        long long time;
    };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;

    void showAllEvent(const std::vector<Event>& events, int page);
    void RefreshPage(const std::vector<std::string>& rows, int page, int pageCount);

    void AllianceEventButton(Node* sender, int event);
    void OtherAllianceButton(Node* sender, int event);
    void QuitAllianceButton(Node* sender, int event);
    void LeftPageButton(Node* sender, int event);
    void RightPageButton(Node* sender, int event);

protected:
    // AlliancePage calls this directly for the first request and inside inBackground for later
    // ones, so it must ask for whatever the page shows at that moment.
    int askForNews() override;

private:
    void choose(Mode mode);
    void turn(int step);
    void askWhetherToLeave(std::string_view home);

    bool _isLeaving = false;
    Tabs _tabs;
    // Each list keeps its own page number, so changing between them does not lose the other's
    // place.
    Pages _eventPages, _otherPages;
    Ref<RowList> _events;
    Ref<AllianceListSceneCopy> _others;
    Member<Node> _captions;
};

// What has happened, and when.
class AllianceEventPiece : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void show(const AllianceOtherInfo::Event& event);
    float height() const;

private:
    Member<Label> _text, _time;
};
