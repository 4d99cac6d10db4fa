#include "game/GameFightShow/FightNodes.h"

#include "engine/base/Text.h"
#include "engine/service/NotificationCentre.h"
#include "game/core/Notifications.h"

void FightNode::tell(std::string_view notification) {
    NotificationCentre::sharedNotificationCentre()->postNotification(notification, this);
}

void EffectNode::bind(LayoutBinder& layout) {
    for (int attack : {1, 2, 3, 4, 13, 31, 33})
        layout.callback(formatText("on%sATKAni%dOver", _side, attack), &EffectNode::atkAniOver);
    for (int defence : {1, 2, 3, 4, 37})
        layout.callback(formatText("on%sDEFAni%dOver", _side, defence), &EffectNode::defAniOver);
    layout.callback(formatText("on%sDIEAni19Over", _side), &EffectNode::dieAniOver);
    layout.callback(formatText("on%sDEFAniHit_3_LeftOver", _side), &EffectNode::fieldAniOver);
}

void EffectNode::atkAniOver(Node*) { tell(notification::fightAttackOver); }
void EffectNode::defAniOver(Node*) { tell(notification::fightDefenceOver); }
void EffectNode::dieAniOver(Node*) { tell(notification::fightLossOver); }
void EffectNode::fieldAniOver(Node*) { tell(notification::fightSceneOver); }

void ShipNode::bind(LayoutBinder& layout) {
    layout.callback("amiAniOver", &ShipNode::onAmiAniOver);
    layout.callback("hitAniOver", &ShipNode::onHitAniOver);
    layout.callback("sinkAniOver", &ShipNode::onSinkAniOver);
}

void ShipNode::onAmiAniOver(Node*) { tell(notification::fightShipOver); }
void ShipNode::onHitAniOver(Node*) { tell(notification::fightShipOver); }
void ShipNode::onSinkAniOver(Node*) { setVisible(false); }

void ShipPKStateNode::bind(LayoutBinder& layout) {
    layout.member("attackValues", attackValues);
    layout.member("critValues", critValues);
    for (const char* name : {"onStateAni_Crit", "onStateAni_Normal", "onStateAni_Miss"})
        layout.callback(name, &ShipPKStateNode::onStateAniOver);
}

void ShipPKStateNode::onStateAniOver(Node*) { tell(notification::fightNumberOver); }

void CombatCutscenes::bind(LayoutBinder& layout) {
    for (const char* name : {"onLeftAni3Over", "onLeftAni4Over", "onRightAni3Over", "onRightAni4Over"})
        layout.callback(name, &CombatCutscenes::onAniOver);
}

void CombatCutscenes::onAniOver(Node*) { tell(notification::fightSceneOver); }
