/*
 * Holds two forms built around a name box: one looks for an alliance, the other founds one. Each
 * checks the typed name on the device and sends a request only when it passes. The search shows
 * its answer as a single row, which each new result or refusal replaces; the founding form shows
 * the price and the player's money, and turns the result of its request into a notice. Both put
 * their notices on the parent, not on themselves.
 */
#include "game/UI/Alliance/AllianceSearch.h"

#include <algorithm>

#include "game/UI/Shared/Screen.h"
#include "game/core/GameQenHelper.h"
#include "game/rules/Alliance.h"
#include "game/rules/Prices.h"

namespace {

constexpr int kTagName = 100, kTagFound = 1001;

// The box takes size and position from a node of the layout, so bind() must have filled that node
// and the button before. The caller keeps the returned reference to read the text later.
Ref<EditBox> addNameBox(Node& page, const Node& place, ControlButton* button) {
    Ref<EditBox> box = EditBox::create(place.size(), "ccbResources/empty.png");
    box->setFontColor({255, 255, 255});
    box->setMaxLength(alliance::kMostLetters);
    box->setSensitive(true);
    box->setPosition(place.position());
    box->addCompanion(button);
    page.addChild(box, 100, kTagName);
    return box;
}

bool hasSeparator(std::string_view name) {
    // One of these characters anywhere in the name is enough, a space included: "Red Fox" is
    // turned down. An empty name has none of them and passes.
    if (name.find_first_of("*%&$#@| ") == std::string_view::npos) return false;
    HelperX::gameCCLog("你输入了系统分隔符！");
    return true;
}

}  // namespace

// --- The search

void AllianceSearch::bind(LayoutBinder& layout) {
    layout.member("input_position", _place);
    layout.member("row_position", _rowPlace);
    layout.member("captions", _captions);
    layout.member("search_alliance_button", _search);
    layout.handler("SearchAllianceButton", &AllianceSearch::SearchAllianceButton);
}

void AllianceSearch::onNodeLoaded() { _name = addNameBox(*this, *_place, _search.get()); }

void AllianceSearch::SearchAllianceButton(Node*, int) {
    tapped("SearchAllianceButton");
    _name->endEditing();
    HelperX::gameCCLog("Text Input: %s", _name->text());
    if (hasSeparator(_name->text())) {
        showNotice(parent(), gameText("netretcode_CJ"), 1, 999);
        // The row found earlier stays, since nothing was asked.
        return;
    }
    facade().UnionE2(_name->text());
}

void AllianceSearch::replyArrived(const ServerReply& reply) {
    if (reply.id == "E2") RefreshList(reply.text);
}

// Nobody is called so: the one from before goes.
void AllianceSearch::requestRefused(const ServerReply& reply) {
    if (reply.id == "E2") RefreshList("");
}

void AllianceSearch::RefreshList(std::string_view found) {
    // The first four characters of the reply are the rank, and the row of the alliance starts
    // right after them. A text that is not empty is expected to hold at least those four.
    constexpr std::size_t kRank = 4;
    // Removed before anything else, so that there is at most one row under this tag and an empty
    // text leaves none.
    removeChildByTag(kTagFound);
    // The captions belong to the row and go with it.
    showWhen(!found.empty(), {_captions});
    if (found.empty()) return;
    Ref<AlliancePiece> row = loadLayout<AlliancePiece>("AlliancePiece.ccbi", this);
    if (!row) return;
    row->setPosition(_rowPlace->position());
    addChild(row, 1, kTagFound);
    row->RefreshAlliancePiece(readNumber(found.substr(0, kRank)), AllianceListRow(found.substr(kRank)));
}

// --- Founding

void AllianceCreate::bind(LayoutBinder& layout) {
    layout.member("input_position", _place);
    layout.member("lbl2", _price);
    layout.member("lbl3", _money);
    layout.member("alliance_create_button", _found);
    layout.handler("AllianceCreateButton", &AllianceCreate::AllianceCreateButton);
}

void AllianceCreate::onNodeLoaded() {
    setText(_price, "alliance_list_scene_money_require", GameQenHelper::getUINumber(price::kFoundAlliance));
    showMoney();
    _name = addNameBox(*this, *_place, _found.get());
}

void AllianceCreate::showMoney() {
    setText(_money, "alliance_list_scene_current_money",
            GameQenHelper::getUINumber(player().playerResourcesInfo.getmoneyNumber()));
}

void AllianceCreate::playerChanged(const ServerReply& reply) {
    // Other changes to the player leave the money as it is shown.
    if (reply.changed(Part::Resources)) showMoney();
}

void AllianceCreate::AllianceCreateButton(Node*, int) {
    tapped("AllianceCreateButton");
    _name->endEditing();
    const std::string& name = _name->text();
    HelperX::gameCCLog("Text Input: %s", name);
    // The characters are checked before the emptiness, and either failure returns before a request
    // is sent.
    if (!GameQenHelper::mayBeCalled(name)) return onCreateErrNode(gameText("netretcode_E0"));
    if (name.empty()) return onCreateErrNode(gameText("alliance_list_scene_name_require"));
    HelperX::gameCCLog("UnionName is ok");
    // The numbers are results of the request, each paired with the text that explains it.
    showResult(parent(), facade().UnionE5(name),
               {{2, "netretcode_E2"}, {3, "you have alliance"}, {4, "alliance_name_too_long"}}, 1, 999);
}

void AllianceCreate::onCreateErrNode(const std::string& text) {
    HelperX::gameCCLog("AllianceCreate::onCreateErrNode %s", text);
    showNotice(parent(), text, 1, 999);
}
