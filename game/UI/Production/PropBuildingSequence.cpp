#include "game/UI/Production/PropBuildingSequence.h"

#include "game/GameplayerOne/GamePlayerServiceOne.h"
#include "game/UI/Shared/Screen.h"

void PropBuildingSequence::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "Boxlogo", .title = "BoxUame", .number = "_Boxnumber"});
    _job.bind(layout);
    layout.member("Boxdqsl", _caption);
    layout.handler("BoxAcceleratedateButton", &PropBuildingSequence::BoxAcceleratedateButton);
    layout.handler("BoxquitButton", &PropBuildingSequence::BoxquitButton);
}

void PropBuildingSequence::onNodeLoaded() {
    const GamePlayerServiceOne& item = *GamePlayerServiceOne::sharedGamePlayerServiceOne();
    _face.show(item, "");
    _secondsPerItem = item.seconds;
}

void PropBuildingSequence::refreshPropSequence() {
    _face.showNumber(std::to_string(jobCount), _caption.get());
    _job.show(true, _secondsPerItem * jobCount, secondsLeft);
}

int PropBuildingSequence::placeNow() const {
    const GamePlayerWorkingInfo& jobs = GamePlayerInfo::sharedGamePlayerInfo()->playerWorkingInfo;
    return jobs.placeNow(jobs.items, place, itemNumber, jobCount);
}

void PropBuildingSequence::BoxAcceleratedateButton(Node*, int) {
    tapped("BoxAcceleratedateButton");
    if (placeNow() == 0) return;
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    askToFinish(this, 61, player.secondsLeft(player.playerWorkingInfo.items[0].seconds), 7000 + place);
}

// The running job is lost with what has been done: that is asked before.
void PropBuildingSequence::BoxquitButton(Node*, int) {
    tapped("BoxquitButton");
    Node* screen = screenAround(this);
    const int now = placeNow();
    if (now == 0) return;
    if (now == 1) {
        askQuestion(screen, 62, gameText("BuildBoard_cancel_prompt"), {.z = 98, .tag = 7000 + now});
        return;
    }
    showResult(screen, GameSysLoginInfo::sharedGameSysLoginInfo()->PropCancelWorking(now),
               {{2, "netretcode_11"}, {8, "order_nearly_done"}}, 62);
}
