/*
 * Shows one job of a ship queue and lets the player finish or cancel it. Whoever makes the row
 * sets its tag, line kind, ship index, count and seconds left before calling refreshShipSequence.
 * Both buttons first look up the line of the shared building and then the job's present place in
 * that queue, and do nothing when either is not found.
 */
#include "game/UI/Production/ShipbuildingSequence.h"

#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/UI/Production/ShipLines.h"
#include "game/UI/Shared/Screen.h"

void ShipbuildingSequence::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "Boxlogo", .title = "BoxUame", .number = "_Boxnumber"});
    _job.bind(layout);
    layout.member("Boxdqsl", _caption);
    layout.handler("BoxAcceleratedateButton", &ShipbuildingSequence::BoxAcceleratedateButton);
    layout.handler("BoxquitButton", &ShipbuildingSequence::BoxquitButton);
}

void ShipbuildingSequence::onNodeLoaded() { _face.show(*GamePlayerShipOne::sharedGamePlayerShipOne(), ""); }

void ShipbuildingSequence::refreshShipSequence() {
    const GamePlayerShipOne& ship = *GamePlayerShipOne::sharedGamePlayerShipOne();
    // The time is for the whole job: 3 ships of 60 seconds give 180. Refits and strengthening both
    // use refitSeconds. The shared ship must still be the one of this job.
    const int seconds = jobCount * (lineKind == 1 ? ship.buildSeconds : ship.refitSeconds);
    HelperX::gameCCLog("buildNumber =%d timeall =%d timeleft = %d", jobCount, seconds, secondsLeft);
    _face.showNumber(std::to_string(jobCount), _caption.get());
    _job.show(true, seconds, secondsLeft);
}

int ShipbuildingSequence::placeNow(const ShipLine& line) const {
    // A tag of 1002 means the row was made for place 2; the ship index and count help to find the
    // job again. The callers take 0 as gone.
    return GamePlayerWorkingInfo::placeNow(shipQueue(line), tag() - 1000, shipIndex, jobCount);
}

void ShipbuildingSequence::BoxAcceleratedateButton(Node*, int) {
    tapped("BoxAcceleratedateButton");
    const ShipLine* line = shipLineOf(GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->number);
    if (!line || placeNow(*line) == 0) return;
    // Only the first job runs, so the time left is worked out from the first slot.
    const int stored = shipQueue(*line)[0].seconds;
    askToFinish(this, 51, GamePlayerInfo::sharedGamePlayerInfo()->secondsLeft(stored), tag() + 6000,
                line->building);
}

// The running job is lost with what has been done: that is asked before.
void ShipbuildingSequence::BoxquitButton(Node*, int) {
    tapped("BoxquitButton");
    Node* screen = screenAround(this);
    const ShipLine* line = shipLineOf(GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->number);
    const int place = line ? placeNow(*line) : 0;
    if (place == 0) return;
    // Place 1 is the running job: its question gets tag 7001, and the cancel call is not made
    // here. Jobs further back go straight to the facade below.
    if (place == 1) {
        askQuestion(screen, 52, gameText("BuildBoard_cancel_prompt"), {.z = 99, .tag = 7000 + place},
                    {.m_iSelectArg = line->building});
        return;
    }
    HelperX::gameCCLog(line->cancelLog);
    showResult(screen, (GameSysLoginInfo::sharedGameSysLoginInfo()->*line->cancel)(place),
               {{2, "netretcode_11"}, {8, "order_nearly_done"}});
}
