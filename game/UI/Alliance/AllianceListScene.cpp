/*
 * Asks the server for the ranking one page at a time and turns the E1 reply into rows. The reply's
 * text is split at "|", the pieces are cut by fixed widths into AllianceListRow, and an
 * AlliancePiece shows the result. Both list classes share fill(); the scene turns its own pages,
 * while the copy is handed its rows and the Shows value by its owner. onNodeLoaded has to run
 * before RefreshList, since it creates _list.
 */
#include "game/UI/Alliance/AllianceListScene.h"

#include "game/UI/Shared/Places.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/GameQenHelper.h"
#include "game/core/RecordCutter.h"

// The order of the cuts is the format: 4 for the id, 20 for the name, 2 for the members and 8 for
// the power, together the 34 of kWidth. A field added here has to change kWidth too.
AllianceListRow::AllianceListRow(std::string_view text) {
    RecordCutter cut(text);
    id = cut.view(4);
    name = cut.name(20);
    members = cut.digits(2);
    power = cut.digits(8);
}

namespace {

// The rank runs on across pages: index 0 is 1 on page 1 and 2 * kRowsOfPage + 1 on page 3. A row
// that can't be created is skipped. The callback holds rows by reference, so rows must outlive it.
void fill(RowList& list, const std::vector<std::string>& rows, int page, RowList::Shows shows) {
    list.fill(shows, static_cast<int>(rows.size()), [&](int index) {
        const AllianceListRow alliance(rows[index]);
        if (auto* row = list.add<AlliancePiece>("AlliancePiece.ccbi", index, RowList::tagOf(alliance.id)))
            row->RefreshAlliancePiece((page - 1) * kRowsOfPage + index + 1, alliance);
    });
}

int askForPage(int page) { return facade().UnionE1(page); }

}  // namespace

// --- The list

void AllianceListScene::bind(LayoutBinder& layout) {
    _pages.bind(layout);
    layout.handler("LeftPageButton", &AllianceListScene::LeftPageButton);
    layout.handler("RightPageButton", &AllianceListScene::RightPageButton);
}

void AllianceListScene::onNodeLoaded() {
    _list = createAllianceList(252, AlliancePiece::kHeight);
    _list->sayWhenEmpty("alliance_list_none");
    addChild(_list, 1, 8001);
    _pages.show(1, 1);
}

int AllianceListScene::askForNews() { return askForPage(_pages.page()); }

// retDataType is the page that was sent, retDataType2 a count that pagesFor() turns into pages. An
// empty text becomes zero rows without being split.
void AllianceListScene::replyArrived(const ServerReply& reply) {
    if (reply.id != "E1") return;
    RefreshList(reply.text.empty() ? std::vector<std::string>() : splitText(reply.text, "|"),
                readNumber(reply.values.get("retDataType")),
                pagesFor(readNumber(reply.values.get("retDataType2"))));
}

void AllianceListScene::RefreshList(const std::vector<std::string>& rows, int page, int pageCount) {
    HelperX::gameCCLog("RefreshList ok");
    const RowList::Shows shows = _pages.show(page, pageCount);
    leaveRoomForPages(*_list, pageCount > 1);
    fill(*_list, rows, page, shows);
}

void AllianceListScene::LeftPageButton(Node*, int) { _pages.turn(-1, askForPage); }
void AllianceListScene::RightPageButton(Node*, int) { _pages.turn(1, askForPage); }

// --- For members

void AllianceListSceneCopy::onNodeLoaded() {
    _list = createAllianceList(282, AlliancePiece::kHeight);
    addChild(_list, 1, 8001);
}

void AllianceListSceneCopy::RefreshList(const std::vector<std::string>& rows, int page, int pageCount,
                                        RowList::Shows shows) {
    HelperX::gameCCLog("AllianceListSceneCopy RefreshList ok");
    leaveRoomForPages(*_list, pageCount > 1);
    fill(*_list, rows, page, shows);
}

// --- A row

void AlliancePiece::bind(LayoutBinder& layout) {
    layout.member("rank_no", _rank);
    layout.member("rank_medal", _medal);
    layout.member("alliance_name", _title);
    layout.member("alliace_Numbe_of_members", _members);
    layout.member("power_value", _power);
    layout.member("alliance_list_check_info", _caption);
    layout.handler("CheckInfoButton", &AlliancePiece::CheckInfoButton);
}

void AlliancePiece::RefreshAlliancePiece(int rank, const AllianceListRow& alliance) {
    _id = alliance.id;
    _name = alliance.name;
    showPlace(_medal, _rank, rank);
    setFittedText(_title, _name);
    _members->setText(std::to_string(alliance.members));
    _power->setText(GameQenHelper::getUINumber(alliance.power));
    RefreshButtonTitle();
}

// Depends on _id, so RefreshAlliancePiece sets that first; playerChanged comes back here when the
// player's alliance data changes.
void AlliancePiece::RefreshButtonTitle() {
    setText(_caption, player().m_C_PlayerUnionInfo.hasAppliedTo(_id) ? "alliance_list_have_apply"
                                                                     : "alliance_list_check_info");
}

void AlliancePiece::playerChanged(const ServerReply& reply) {
    if (reply.changed(Part::Alliance)) RefreshButtonTitle();
}

void AlliancePiece::CheckInfoButton(Node*, int) {
    playClick();
    if (getActivateNodeState()) facade().UnionE3(_name, _id);
}
