/*
 * Fills the body of a scout report from the shared GameWorldDetailedOne, which has to hold the
 * parsed report before onNodeLoaded runs. A player's island shows its owner, alliance and
 * resources; wild land shows its yield, its occupant and what that fleet had collected. The
 * defending ships are shown for both. The labels are set once, so a later change of the shared
 * report does not alter what already stands here.
 */
#include "game/UI/World/ScoutInformationLayer.h"

#include <ctime>

#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/GameQenHelper.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Holds.h"

namespace {

constexpr int kShipKinds = 28;

const GameWorldDetailedOne& target() { return *GameWorldDetailedOne::sharedGameWorldDetailedOne(); }
int cellX() { return readNumber(target().ore.cellX); }
int cellY() { return readNumber(target().ore.cellY); }

std::string timeText(long long seconds) {
    const std::time_t time = seconds;
    std::tm local{};
    localtime_r(&time, &local);
    // tm_mon counts from 0, hence the + 1, and the hour is that of the device's time zone. The
    // fifth of March at 9:07 becomes " 3-05  9:07", as %2d pads with a blank.
    return formatText("%2d-%02d %2d:%02d", local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min);
}

std::string product(int kind) { return gameText(formatText("scout_content_product_%d", kind)); }

// Six stacks: two digits of the ship's index, three of the count.
GamePlayerFleet garrison() {
    GamePlayerFleet fleet;
    RecordCutter cut(target().ore.fleet);
    for (int slot = 1; slot <= GamePlayerFleet::kSlots; ++slot) {
        // Cut in a statement of its own: C++ does not fix the order in which arguments are
        // evaluated, and the index must be read before the count. "01012" is ship 1, twelve of
        // them.
        const int index = cut.digits(2);
        fleet.setDiverErurQuantity(slot, index, cut.digits(3));
    }
    return fleet;
}

}  // namespace

void ScoutInformationLayer::bind(LayoutBinder& layout) {
    layout.member("scout_content_island", _island);
    layout.member("scout_content_time", _time);
    layout.member("scout_content_defend_name", _defender);
    layout.member("scout_content_defend_level", _defenceLevel);
    layout.member("scout_content_defend", _yield);
    layout.member("scout_info", _collected);
    layout.member("plunder", _plunder);
    layout.member("mine", _mine);
    // The layout numbers its labels from 1, the arrays count from 0.
    for (std::size_t i = 0; i < _resources.size(); ++i)
        layout.member(formatText("resource_%d_quantity", int(i) + 1), _resources[i]);
    for (std::size_t i = 0; i < _garrison.size(); ++i) {
        layout.member(formatText("shipNo%d_Icon", int(i) + 1), _garrison[i].icon);
        layout.member(formatText("shipNo%d_Info", int(i) + 1), _garrison[i].info);
    }
}

void ScoutInformationLayer::onNodeLoaded() {
    setText(_time, "scout_content_time", timeText(target().reportTime));
    setText(_defenceLevel, "fight_content_fight_defend_level", target().defenceLevel);
    showWhen(isPlayersIsland(target()), {_plunder});
    showWhen(!isPlayersIsland(target()), {_mine});
    // Only one of the two fills the labels of its kind; the node of the other kind has been hidden
    // above.
    isPlayersIsland(target()) ? showPlayer() : showWildLand();
    showGarrison();
}

void ScoutInformationLayer::showPlayer() {
    const std::string owner = nameFromSlot(target().name), alliance = nameFromSlot(target().allianceName);
    // A slot that is empty or holds "FFFF" counts as no alliance, and the owner's name then stands
    // without brackets.
    const bool isInAlliance = !alliance.empty() && alliance != "FFFF";
    setText(_island, "scout_content_player", isInAlliance ? formatText("%s(%s)", owner, alliance) : owner,
            cellX(), cellY());
    // Ships left in the garrison decide the text: with some, the owner is named as defender, with
    // none the other text is taken and no name.
    if (garrison().isShipAliveQuantity() > 0)
        setText(_defender, "fight_content_fight_type_8_1", owner);
    else
        setText(_defender, "fight_content_fight_type_8_2", "");
    for (std::size_t i = 0; i < _resources.size(); ++i)
        setText(_resources[i], "scout_content_player_plunder", product(int(i) + 1),
                GameQenHelper::getUINumber(target().resources[i]));
}

// How much the fleet that stays there had collected when the scout saw it.
void ScoutInformationLayer::showWildLand() {
    setText(_island, "scout_content_island", target().name, target().level, cellX(), cellY());
    // With occupation "0" the occupant's slot is not read at all, and the island counts as free.
    const std::string occupant = target().ore.occupation == "0" ? "" : nameFromSlot(target().ore.occupant);
    setText(_defender, "scout_content_defend_name",
            occupant.empty() ? gameText("fight_content_null") : occupant);
    setText(_yield, "scout_content_defend", GameQenHelper::getUINumber(60 * yieldAt(cellX(), cellY())),
            product(target().kind));
    showWhen(!occupant.empty(), {_collected});
    // Without an occupant there is no load to work out, and its label has just been hidden.
    if (occupant.empty()) return;
    // holdOf takes a whole fleet, so one is put together from the record: ships, cell, landing
    // time and load. It is a local copy, and the shared fleet that an attack aims stays as it was.
    GamePlayerFleet fleet = garrison();
    fleet.m_iPKType = Collects;
    fleet.iEndPOS_X = cellX();
    fleet.iEndPOS_Y = cellY();
    fleet.lStartTime = readLong(target().ore.landingTime);
    fleet.m_iMetalQuantity = readNumber(target().ore.loaded);
    // Worked out for the time of the report and not for now, so that the amount does not grow
    // while the report lies unread.
    setText(_collected, "scout_content_collect_num",
            GameQenHelper::getUINumber(holdOf(fleet, target().reportTime).filled), product(target().kind));
}

void ScoutInformationLayer::showGarrison() {
    const GamePlayerFleet ships = garrison();
    for (int slot = 1; slot <= GamePlayerFleet::kSlots; ++slot) {
        // Slots count from 1, the array from 0. It has 6 places, so kSlots must not be larger.
        Ships& shown = _garrison[slot - 1];
        const int index = ships.getDiverErurIndex(slot), count = ships.getDiverErurQuantity(slot);
        // A ship is looked up only if its index is from 1 to 28 and its count above 0. Any other
        // slot gets the empty picture and a blank text, so nothing is left over from the layout.
        const bool isThere = index >= 1 && index <= kShipKinds && count > 0;
        GamePlayerShipOne ship;
        if (isThere) ship.getOneShipInfobyIndex(index, 1);
        shown.icon->setFrame(isThere ? ship.icon : "empty_place.png");
        shown.info->setText(isThere ? formatText("%s(%d)", ship.name, count) : "");
    }
}
