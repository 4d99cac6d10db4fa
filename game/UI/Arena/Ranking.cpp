#include "game/UI/Arena/Ranking.h"

#include <algorithm>

#include "engine/scene/Director.h"
#include "game/UI/Shared/Places.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/TextColors.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Pages.h"

RankRow::RankRow(const std::vector<std::string>& fields) {
    enum Field { Rank, Name, Level, Value, Fields };
    if (fields.size() < Fields) return;
    rank = readNumber(fields[Rank]);
    name = fields[Name];
    level = fields[Level];
    value = fields[Value];
}

// --- The list

void Ranking::build(Node& page, List list, float below, float fromTop, int tag) {
    const float height = Director::sharedDirector()->windowSize().height - below - fromTop;
    _kind = list;
    _page = &page;
    _list = RowList::create({{0, below}, {640, height - RankPiece::kHeight - 6}}, RankPiece::kHeight);
    page.addChild(_list, 1, tag);
}

void Ranking::setVisible(bool visible) { showWhen(visible, {_list, _own}); }

void Ranking::take(std::string_view text, int page) {
    std::vector<std::string> rows = splitText(text, "*");
    rows.pop_back();  // behind the last "*" stands none
    if (rows.empty() || static_cast<int>(_rows.size()) != kRowsOfPage * (page - 1)) return;
    const RankRow own(splitText(rows[0], "|"));
    std::vector<RankRow> added;
    for (std::size_t i = 1; i < rows.size(); ++i)
        if (RankRow row(splitText(rows[i], "|")); row.rank > 0) added.push_back(std::move(row));
    _hasMore = added.size() >= kRowsOfPage && page < kMostPages;
    _rows.insert(_rows.end(), added.begin(), added.end());

    if (_own) _own->removeFromParent();
    Ref<RankPiece> row = loadLayout<RankPiece>("RankPiece.ccbi", _page);
    _own = row;
    if (row) {
        const Rect window = _list->boundingBox();
        row->setPosition(0, window.top() + 6);
        row->setVisible(_list->isVisible());
        _page->addChild(row, 1, 1000);
        row->RefreshPiece(own, _kind);
    }
    refresh();
}

void Ranking::replace(const RankRow& own, const std::vector<std::vector<std::string>>& rows) {
    if (isEmpty()) return;
    const std::size_t held = std::min(_rows.size(), rows.size());
    for (std::size_t i = 0; i < held; ++i) _rows[i] = RankRow(rows[i]);
    if (auto* row = dynamic_cast<RankPiece*>(_own.get())) row->RefreshPiece(own, _kind);
    refresh();
}

void Ranking::refresh() {
    const int count = static_cast<int>(_rows.size());
    _list->refill(count + _hasMore, [&](int index) {
        if (index < count) {
            const int tag = RowList::tagOf(_rows[index].name);
            if (auto* row = _list->add<RankPiece>("RankPiece.ccbi", index, tag))
                row->RefreshPiece(_rows[index], _kind);
        } else if (auto* more = _list->add<RankShowMore>("RankShowMore.ccbi", index, 990 + _kind)) {
            more->page = count / kRowsOfPage + 1;
            more->list = _kind;
        }
    });
}

// --- A row

void RankPiece::bind(LayoutBinder& layout) {
    layout.member("plate", _plate);
    layout.member("rank_medal", _medal);
    layout.member("lbl_rank", _rank);
    layout.member("lbl_name", _name);
    layout.member("lbl_level", _level);
    layout.member("lbl_power", _value);
    layout.member("lbl_star_icon", _star);
}

void RankPiece::RefreshPiece(const RankRow& row, Ranking::List list) {
    constexpr Color kFirst[] = {textColor::kGold, {208, 222, 232}, {255, 150, 90}};
    const bool isOwn = row.name == player().m_strNickName;
    const Color color = isOwn                            ? textColor::kGood
                        : row.rank >= 1 && row.rank <= 3 ? kFirst[row.rank - 1]
                                                         : textColor::kText;
    _plate->setFrame(isOwn ? "row_chosen.png" : "row_plate.png");
    showPlace(_medal, _rank, row.rank);
    setFittedText(_name, row.name);
    _name->setColor(color);
    _level->setText(formatText("LV.%d", readNumber(row.level)));
    _value->setText(row.value);
    _value->setColor(color);
    _star->setVisible(list == Ranking::Stars);
}

void RankShowMore::bind(LayoutBinder& layout) {
    layout.handler("ShowMoreRankButton", &RankShowMore::ShowMoreRankButton);
}

void RankShowMore::ShowMoreRankButton(Node*, int) {
    playClick();
    showResult(screenAround(this),
               list == Ranking::Arena ? facade().ArenaG6(page) : facade().MailTopF1(list, page),
               {{kOtherResult, "cannotConnect"}}, kNoticePlain, 101);
}
