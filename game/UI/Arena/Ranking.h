#pragma once

#include <string>
#include <vector>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/RowList.h"

// One player of a ranking, as "F1" and "G6" tell of him.
struct RankRow {
    explicit RankRow(const std::vector<std::string>& fields);

    int rank = 0;
    std::string name, level, value;
};

// A list of players by their rank. The player himself stands above it, whatever his rank, and is lit inside it
// too. Pages come when he asks for more: what he looks at stays where it is.
class Ranking {
public:
    enum List { Power = 1, Stars, Honours, Arena };

    void build(Node& page, List list, float below, float fromTop, int tag);
    // A page: the own row, then up to twenty others. One that comes twice changes nothing.
    void take(std::string_view text, int page);
    void replace(const RankRow& own, const std::vector<std::vector<std::string>>& rows);
    void setVisible(bool visible);
    bool isEmpty() const { return _rows.empty(); }

private:
    void refresh();

    List _kind = Power;
    std::vector<RankRow> _rows;
    bool _hasMore = false;
    Node* _page = nullptr;  // which holds this
    Ref<Node> _own;
    Ref<RowList> _list;
};

// A row.
class RankPiece : public GameBaseUINode {
public:
    static constexpr float kHeight = 68;

    void bind(LayoutBinder& layout) override;
    void RefreshPiece(const RankRow& row, Ranking::List list);

private:
    Member<Sprite> _medal, _star;
    Member<NineSlice> _plate;
    Member<Label> _rank, _name, _level, _value;
};

// The last row of a list that goes on.
class RankShowMore : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void ShowMoreRankButton(Node* sender, int event);

    int page = 2;
    int list = Ranking::Power;
};
