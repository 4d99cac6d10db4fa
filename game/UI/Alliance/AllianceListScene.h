#pragma once

#include <string>
#include <vector>

#include "game/UI/Alliance/AlliancePage.h"

// One alliance, as a page of the ranking and a search tell of it.
struct AllianceListRow {
    static constexpr std::size_t kWidth = 34;
    explicit AllianceListRow(std::string_view text);

    std::string id, name;
    int members = 0, power = 0;
};

// The alliances of this server by their battle power, for who belongs to none.
class AllianceListScene : public AlliancePage {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void replyArrived(const ServerReply& reply) override;
    void RefreshList(const std::vector<std::string>& rows, int page, int pageCount);

    void LeftPageButton(Node* sender, int event);
    void RightPageButton(Node* sender, int event);

protected:
    int askForNews() override;

private:
    Pages _pages;
    Ref<RowList> _list;
};

// The same list without arrows, for members, who see the other alliances: the page around it turns it.
class AllianceListSceneCopy : public GameBaseUILayer {
public:
    void onNodeLoaded() override;
    void RefreshList(const std::vector<std::string>& rows, int page, int pageCount, RowList::Shows shows);

private:
    Ref<RowList> _list;
};

// A row of either, or what a search has found.
class AlliancePiece : public GameBaseUILayer, public ReplyListener {
public:
    static constexpr float kHeight = 85;

    void bind(LayoutBinder& layout) override;
    void playerChanged(const ServerReply& reply) override;
    void RefreshAlliancePiece(int rank, const AllianceListRow& alliance);
    void RefreshButtonTitle();  // whether the player has applied
    void CheckInfoButton(Node* sender, int event);

private:
    std::string _id, _name;
    Member<Label> _rank, _title, _members, _power, _caption;
    Member<Sprite> _medal;
};
