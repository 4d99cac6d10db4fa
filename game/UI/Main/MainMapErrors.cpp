#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/UI/Main/MainMap.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/BuildingScreen.h"
#include "game/UI/Shared/Err1Bar.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/GameLockNotifyPool.h"
#include "game/core/GameQenHelper.h"
#include "game/core/Notifications.h"
#include "game/core/OneOf.h"
#include "game/rules/Refusals.h"

namespace {

// The building that the player opened last, as it is now. A plot that waits for its factory keeps the kind
// that was chosen for it.
const GamePlayerBuildingOne& readSelectedBuilding() {
    auto* building = GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    const int number = building->number;
    if (number < 1 || number > GamePlayerBuildingInfo::kBuildings) return *building;
    const int level = GamePlayerInfo::sharedGamePlayerInfo()->playerBuildingInfo.levelOf(number);
    if (level == 0 && building->isDemolishable)
        building->getOneBuildingInfobyType(number, building->type);
    else
        building->getOneBuildingInfobyNumber(number);
    return *building;
}

}  // namespace

// A refused request may still have changed the player: a job that ended meanwhile, a shop that is over.
void MainMapLayer_all::netReturnErrorToMainMapAll(const Payload& payload) {
    ServerReply refusal(payload.dict());
    const std::string &id = refusal.id, &code = refusal.code;
    if (!GameSysLoginInfo::sharedGameSysLoginInfo()->isPlayerWaiting())
        GameLockNotifyPool::sharedGameLockNotifyPool()->addNotifyMsg(notification::mainLock, "0");
    HelperX::gameCCLog("显示层收到网络错误返回:[%s]交易 errorcode[%s]", id, code);
    if (isOneOf(id, refusal::kProductionIds) && isOneOf(code, refusal::kProductionCodes))
        orderSettled(refusal);
    showChanges(refusal);
    ReplyListener::tell(*this, &ReplyListener::requestRefused, refusal);
    // What the game asks for by itself fails without a word, but for the server's own.
    const bool isSilent = refusal.isUnawaited() && code != "D6";
    if (!isSilent && id != "01" && !isOneOf(code, {NetFailure::nothing, NetFailure::tooShort}))
        showError(GameQenHelper::errorText(refusal.values));
}

// One popup at a time; what else goes wrong meanwhile waits for the notice strip. The server's own words come
// twice.
void MainMapLayer_all::showError(const std::string& text) {
    const auto* open = childByTag<Err1Bar>(kTagErrNotice);
    if (!open)
        ::showNotice(this, text, kNoticePlain, 9998, kTagErrNotice);
    else if (open->notice() != text)
        netReturnMsgToMainMapAll(text);
}

// --- Buildings

// Whose production has taken an order looks at its queue next.
void MainMapLayer_all::refreshBuildingScreen(const ServerReply& reply) {
    const int number = readSelectedBuilding().number;
    auto* screen = dynamic_cast<BuildingScreen*>(getChildByTag(kTagBuildingScreen + number));
    if (!screen) return;
    if (reply.code == "00" && isOneOf(reply.id, {"40", "41", "42", "50", "51", "52", "60", "61", "62"}))
        screen->BuildRefresh();
    else
        screen->catchUp();
}

void MainMapLayer_all::closeBuildingScreen(int number) {
    if (!getChildByTag(kTagBuildingScreen + number)) return;
    HelperX::gameCCLog("close");
    MainMapRefresh(kMapRestore);
    removeChildByTag(kTagBuildingScreen + number);
}

// What the player wanted has begun or is over, whether a reply tells it or a refusal. The screen of a new
// building closes.
void MainMapLayer_all::orderSettled(const ServerReply& reply) {
    const GamePlayerBuildingOne& building = readSelectedBuilding();
    if (reply.id == "30" && building.level == 0 && building.isBusy) closeBuildingScreen(building.number);
}

// A strengthening yard that is not built after all has nothing to show.
void MainMapLayer_all::buildingGivenUp(const ServerReply&) {
    const GamePlayerBuildingOne& building = readSelectedBuilding();
    if (building.number == GamePlayerBuildingInfo::kStrengtheningWorkshop && building.level == 0)
        closeBuildingScreen(building.number);
}
