#pragma once

#include "engine/widget/ControlButton.h"
#include "game/UI/Notices/NoticeScreen.h"

// The activities and the announcements of the server. It opens by itself when a player comes into the game,
// and its first request leads on to his fleets and friends.
class AnnouncementLayer : public NoticeScreen {
public:
    void onNodeLoaded() override;
    void replyArrived(const ServerReply& reply) override;

    void button01();  // the announcements
    void button02();  // the activities
    void addNodeDetaile(const Notice& notice) override;
    void closeDetails() override;

private:
    void ShowAni(float elapsed) override;
    int askForList() override;
    void AddNode() override;
    void build(Notice::Type type);
    void sendC5(float elapsed);
    void choose(Notice::Type type);

    Notice::Type _chosen = Notice::Activity;
    Ref<RowList> _activities, _announcements;
    bool _isBuilt[Notice::Announcement + 1]{};
};

// Its title bar: the two lists, a mark for unread news, the way to the reward board.
class AnnouncementTop : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void refreshNotice();
    void onAnnouncementTo() { turn(Announcement); }
    void onActivityTo() { turn(Activity); }
    void onAnnouncementBack() { turn(Lists); }
    void onActivityBack() { turn(Lists); }

    void onTopActivity(Node* sender, int event);
    void onTopAnnouncement(Node* sender, int event);
    void onButtonLeft(Node* sender, int event);
    void changeTitle(Node* node);
    void changeAniOver(Node* node);

private:
    enum State { Lists, Announcement, Activity };  // what is open
    void turn(State state);
    void mark(bool activities);

    State buttonState = Lists;
    Member<Label> _activities, _announcements;
    Member<Sprite> _chosen, _news, _chest;
    Member<ControlButton> _activityTab, _announcementTab, _board;
    Member<Node> _arrow;
};

// One notice in the lists.
class AnnouncementPiece : public GameBaseUILayer {
public:
    void bind(LayoutBinder& layout) override;
    void show(const Notice& notice);
    void Boxlist(Node* sender, int event);

private:
    void refreshTime(float elapsed);

    Notice _notice;
    Member<Label> _title, _timeCaption, _time;
    Member<NineSlice> _plate;
    Member<Sprite> _bar;
};
