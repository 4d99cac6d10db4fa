/*
 * Runs two number boxes, x and y, and moves the sea map to the cell they name. Each box has a
 * wanted string beside it that lasts when the box is emptied: the typing callbacks keep the two in
 * step, and a search reads the string, not the box. The map is looked up in the scene at each tap.
 * onNodeLoaded has to run before the bar's own showCell, because it creates the boxes that
 * showCell fills.
 */
#include "game/UI/World/CoordinateBar.h"

#include <algorithm>

#include "game/UI/Shared/Screen.h"
#include "game/UI/World/WorldBg.h"

namespace {

constexpr int kPriority = -5;

}  // namespace

void CoordinateBar::bind(LayoutBinder& layout) {
    layout.member("xSprite", _coordinates[0].place);
    layout.member("ySprite", _coordinates[1].place);
    layout.handler("LocateButton", &CoordinateBar::LocateButton);
    layout.handler("SearchButton", &CoordinateBar::SearchButton);
    layout.handler("CollectButton", &CoordinateBar::CollectButton);
    layout.handler("InformationButton", &CoordinateBar::InformationButton);
}

void CoordinateBar::onNodeLoaded() {
    // The boxes take kTagX and then the number after it, so kTagY must stay one above kTagX.
    int tag = kTagX;
    for (Coordinate& coordinate : _coordinates) {
        coordinate.box = EditBox::create({88, 56}, "edit_field.png");
        coordinate.box->setFont("Helvetica-Bold", 24);
        coordinate.box->setMaxLength(3);
        coordinate.box->setInputMode(EditBox::InputMode::Numeric);
        coordinate.box->setTouchPriority(kPriority);
        coordinate.box->setPosition(coordinate.place->position());
        coordinate.box->setDelegate(this);
        coordinate.box->setText(coordinate.wanted);
        addChild(coordinate.box, 100, tag++);
    }
}

WorldBg* CoordinateBar::map() const {
    GameScene* game = gameScene();
    // Null when there is no game scene or no sea map in it, so the callers check before they use
    // it.
    return game ? game->root()->childByTag<WorldBg>(kTagWorldMap) : nullptr;
}

void CoordinateBar::RefreshPosition() { showCell(player().m_iWorldPosX, player().m_iWorldPosY); }

void CoordinateBar::showCell(int x, int y) {
    _coordinates[0].wanted = std::to_string(x);
    _coordinates[1].wanted = std::to_string(y);
    for (Coordinate& coordinate : _coordinates) coordinate.box->setText(coordinate.wanted);
}

// --- Typing

void CoordinateBar::editBoxTextChanged(EditBox*, const std::string&) {
    // Both boxes are checked, whichever was typed in. A lone 0 clears the box but leaves "1" as
    // what is wanted. Typing 5 matches neither case and reaches the wanted string only when
    // editing ends.
    for (Coordinate& coordinate : _coordinates) {
        const std::string& text = coordinate.box->text();
        if (text.size() <= 1 && readNumber(text) == 0) {
            coordinate.box->setText("");
            coordinate.wanted = "1";
        } else if (readNumber(text) > kWorldCells) {
            coordinate.wanted = std::to_string(kWorldCells);
            coordinate.box->setText(coordinate.wanted);
        }
    }
}

void CoordinateBar::editBoxEditingDidEnd(EditBox*) {
    for (Coordinate& coordinate : _coordinates) {
        // A box left empty gets its wanted number back, such as the 1 put there after a lone 0.
        if (coordinate.box->text().empty())
            coordinate.box->setText(coordinate.wanted);
        else
            coordinate.wanted = coordinate.box->text();
    }
}

// --- Buttons

void CoordinateBar::LocateButton(Node*, int) {
    tapped("LocateButton");
    if (WorldBg* world = map()) world->showCell(player().m_iWorldPosX, player().m_iWorldPosY);
}

void CoordinateBar::SearchButton(Node*, int) {
    tapped("SearchButton");
    auto cell = [](const Coordinate& coordinate) {
        // Clamped here as well, since the string may still be the blank it starts with, or "00",
        // which the check on typing lets through.
        return std::clamp(readNumber(coordinate.wanted), 1, kWorldCells);
    };
    if (WorldBg* world = map()) world->showCell(cell(_coordinates[0]), cell(_coordinates[1]));
}

void CoordinateBar::CollectButton(Node*, int) {
    constexpr int kOpensList = 2;
    tapped("CollectButton");
    if (facade().World73(kOpensList) == kRequestBusy) HelperX::gameCCLog("网络繁忙");
}

void CoordinateBar::InformationButton(Node*, int) {
    tapped("InformationButton");
    // In front of what a tap on an island opens at the same moment: behind it nobody could answer.
    Node* scene = gameScene() ? gameScene()->root() : nullptr;
    if (!scene || tellsOfFleetOut(scene)) return;
    // A yes to question 76 runs moveAnywhere, which looks for a fleet at sea itself before it asks
    // for the move.
    askQuestion(scene, 76, gameText("move_island_drift", gameText("sample_prop_name_1005")),
                {.z = 90, .tag = 176});
}
