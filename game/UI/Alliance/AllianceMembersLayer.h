#pragma once

#include <string>
#include <string_view>

#include "game/GamePlatFun/GameEngine/GameBaseClass/Tabs.h"
#include "game/Gameplayerinfo/AllianceRecords.h"
#include "game/UI/Alliance/AlliancePage.h"

// Who belongs to the own alliance, and, for those who lead it, who would like to.
class AllianceMembersLayer : public AlliancePage {
public:
    enum Mode { Members = 1, Applications };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;

    void RefreshList(std::string_view members, int page, int pageCount);  // 0 pages: as many as before
    void RefreshAppcationLish(std::string_view applications);
    void RefreshNumber(int members, int mostMembers);

    void Button01(Node* sender, int event);
    void Button02(Node* sender, int event);
    void LeftPageButton(Node* sender, int event);
    void RightPageButton(Node* sender, int event);

protected:
    int askForNews() override;

private:
    void choose(Mode mode);

    Tabs _tabs;
    Pages _pages;
    int _pageCount = 1;
    Ref<RowList> _members, _applications;
    Member<Label> _count;
};

// A member; the whole row opens what can be done with him.
class AllianceMemberPiece : public GameBaseUILayer {
public:
    static constexpr float kHeight = 85;

    void bind(LayoutBinder& layout) override;
    void RefreshAllianceMemberPiece(const AllianceMemberRecord& member);
    void MemberOperateButton(Node* sender, int event);

private:
    Node* hall() const;

    AllianceMemberRecord _member;
    Member<ControlButton> _face;
    Member<Sprite> _duty;
    Member<Label> _name, _level, _seen, _given, _power;
};

// Somebody who would like to join.
class AllianceApplicationPiece : public GameBaseUILayer {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshApplicationInfo(const AllianceApplicationRecord& applicant);
    void AgreeButton(Node* sender, int event);
    void Refuse_Button(Node* sender, int event);

private:
    void answer(int decision);

    std::string _applicant;
    Member<Label> _name, _level, _power;
};
