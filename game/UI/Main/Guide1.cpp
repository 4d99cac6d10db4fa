/*
 * Shows the card's text and, on a tap or after three seconds, fills the shared fight record, shows
 * the guide's fight and hands over to the Guide2 overlay.
 */
#include "game/UI/Main/Guide1.h"

#include "game/UI/Main/GuideSteps.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/FightShow.h"
#include "game/UI/Shared/Screen.h"

void Guide1::bind(LayoutBinder& layout) {
    layout.member("title", _title);
    layout.member("_onBackButton1", _backButton);
    layout.handler("onBackButton1", &Guide1::onBackButton1);
}

void Guide1::onNodeLoaded() {
    setText(_title, "guide_tip");
    _backButton->setTouchPriority(-10);
    schedule(&Guide1::schedule_onBackButton1, 3);
}

void Guide1::schedule_onBackButton1(float) { onBackButton1(nullptr, 0); }

void Guide1::onBackButton1(Node*, int) {
    HelperX::gameCCLog("下一步 进入战斗");
    playClick();
    HelperX::gameCCLog("下一步 进入战斗 sound start");
    GameFightOne& fight = *GameFightOne::sharedGameFightOne();
    // Clears whatever an earlier fight left in the shared record, so it must precede the
    // assignments.
    fight = {};
    fight.kind = FightType::Guide;
    fight.side = 1;
    fight.attacker = player().m_strNickName;
    fight.enemy = gameText("mysticalFleet");
    // Guide2 later looks the fight up by this tag.
    showFight(fight, kTagGuideFight);
    if (MainMapLayer_all* scene = MainMapLayer_all::of(this)) scene->showGuide(guide::kFirstWord);
    // Comes last, since the scene is looked up from this card.
    removeFromParent();
}
