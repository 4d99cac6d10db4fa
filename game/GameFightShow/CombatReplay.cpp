#include <algorithm>
#include <cmath>
#include <numbers>

#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GameFightShow/CombatBackground.h"
#include "game/core/GameBaseSound.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/HelperX.h"

namespace {

constexpr float kLongestWait = 3;  // seconds: what should have ended by then never will
constexpr float kEndAfter = 0.8f;

void playSound(std::string_view file) {
    GameBaseSound::sharedGameBaseSound()->gamePlaySoundWithSoundKey(file, false, true);
}

bool isLeft(int slot) { return slot <= CombatBackground::kSlots / 2; }

// A further attack is announced by a sign and no shot.
bool isSign(int code) { return code >= 13 && code <= 16; }

std::string_view attackSound(int code) {
    switch (code) {
        case 1:
        case 31:
            return "fight1.mp3";
        case 2:
            return "fight2.mp3";
        case 3:
        case 33:
            return "fight3.mp3";
        case 4:
            return "fight4.mp3";
        default:
            return "";
    }
}

std::string_view hitSound(int code) {
    switch (code) {
        case 5:
            return "fighthit1.mp3";
        case 6:
            return "fighthit2.mp3";
        case 7:
        case 37:
            return "fighthit3.mp3";
        case 8:
            return "fighthit4.mp3";
        default:
            return "";
    }
}

}  // namespace

// --- One entry after another

// An entry that starts nothing is over at once.
void CombatBackground::playPKAniList(bool showsNumbers) {
    _waiting = Waiting::Nothing;
    for (; !_isOver && _pkRound < _replay.size(); ++_pkRound, showsNumbers = false) {
        const FightEntry entry = readFightEntry(_replay[_pkRound]);
        if (entry.isEnd) return endReplay();
        _round->setText(gameText("回合: %s", entry.round));
        if (!play(entry, showsNumbers)) continue;
        scheduleOnce(&CombatBackground::updateWaitOver, kLongestWait);
        return;
    }
}

// Answers whether the show now waits for a timeline's end.
bool CombatBackground::play(const FightEntry& entry, bool showsNumbers) {
    int index = -1;
    bool lossShown = false;
    for (const FightItem& item : entry.items) {
        ++index;
        if (!unit(item.slot)) continue;
        const bool isFirst = _waiting == Waiting::Nothing;
        if (showsNumbers) {
            showDamage(item, index, isFirst, item.isDestroyed && !lossShown);
            lossShown |= item.isDestroyed;
            continue;
        }
        switch (item.kind()) {
            case FightItem::Kind::Attack:
                playAttack(item, index);
                break;
            case FightItem::Kind::Stun:
            case FightItem::Kind::StunEnd:
                playStun(item);
                break;
            case FightItem::Kind::FollowUp:
                if (playFollowUp(item)) _waiting = Waiting::Effect;
                break;
            case FightItem::Kind::Hit:
                playHit(item, index, isFirst);
                break;
        }
    }
    return _waiting != Waiting::Nothing;
}

void CombatBackground::goOn() {
    ++_pkRound;
    playPKAniList(false);
}

// A timeline that is missing, or whose unit has gone, must not leave the battle standing.
void CombatBackground::updateWaitOver(float) {
    HelperX::gameCCLog("wait over, PKRound:(%d)", static_cast<int>(_pkRound));
    if (_waiting == Waiting::Hit)
        playPKAniList(true);
    else if (_waiting != Waiting::Nothing)
        goOn();
}

CombatBackground::ShipUnit* CombatBackground::unit(int slot) {
    return slot >= 1 && slot <= kSlots && _units[slot].ship ? &_units[slot] : nullptr;
}

// --- What the items show

void CombatBackground::playAttack(const FightItem& item, int index) {
    for (int target : item.targets)
        if (ShipUnit* aimed = unit(target))
            aimed->ship->runCCBAnimationWithAniKey("ami", std::to_string(target));
    unit(item.slot)->ship->runCCBAnimationWithAniKey("act", "");
    playSound(attackSound(item.code));
    const bool sign = isSign(item.code);
    unit(item.slot)->ani->runCCBAnimationWithAniKey(formatText("ani%d", sign ? 13 : item.code),
                                                    formatText("A1|%d", sign ? 13 : index));
    if (!sign) shoot(item);
    _waiting = Waiting::Attack;
}

void CombatBackground::playStun(const FightItem& item) {
    EffectNode& mark = *unit(item.slot)->exAni;
    const bool begins = item.kind() == FightItem::Kind::Stun;
    mark.setVisible(begins);
    if (begins) mark.runCCBAnimationWithAniKey("emiAni", "A0");
}

// A sweep along a column or over a whole fleet; other shots need none.
bool CombatBackground::playFollowUp(const FightItem& item) {
    const int effect = item.effect;
    const bool isStrike = effect == 4 || effect == 10;
    const bool isColumn = (effect >= 1 && effect <= 3) || (effect >= 7 && effect <= 9);
    if (!isStrike && !isColumn) return false;
    if (isColumn) {
        _columns[effect <= 3 ? effect - 1 : effect - 4]->runCCBAnimationWithAniKey("hit3_left", "A1|1");
    } else if (_cutscenes) {
        _cutscenes->runCCBAnimationWithAniKey(effect == 4 ? "pk_fx4_up" : "pk_fx4_down", "A1|1");
        HitRedAni(effect == 4 ? 1 : 2);
        ShockAni(0.5f);
    }
    for (int target : item.targets)
        if (ShipUnit* hit = unit(target)) hit->ship->runCCBAnimationWithAniKey("hit", std::to_string(target));
    return true;
}

void CombatBackground::playHit(const FightItem& item, int index, bool isFirst) {
    if (!item.isMiss) playSound(hitSound(item.code));
    unit(item.slot)->ani->runCCBAnimationWithAniKey(
        item.isMiss ? "miss" : formatText("ani%d", item.animation()),
        formatText(isFirst ? "A1|%d" : "A2|%d", index));
    _waiting = Waiting::Hit;
}

void CombatBackground::showDamage(const FightItem& item, int index, bool isFirst, bool isFirstLoss) {
    ShipUnit& hit = *unit(item.slot);
    const char* timeline = item.isCritical ? "critAni" : item.isMiss ? "missAni" : "normalAni";
    if (item.isCritical) HitRedAni(isLeft(item.slot) ? 1 : 2);
    if (!item.isMiss) {
        Digits& figures = item.isCritical ? *hit.state->critValues : *hit.state->attackValues;
        figures.setText(item.damage);
        // They stay within the window while they are at their largest.
        const float width = size().width, largest = item.isCritical ? 1.35f : 0.84f;
        const float half = std::min(figures.size().width * largest / 2 + 8, width / 2);
        const Point place = placeOf(item.slot);
        hit.state->setPosition(std::clamp(place.x, half, width - half), place.y);
    }
    hit.state->runCCBAnimationWithAniKey(timeline, formatText(isFirst ? "A1|%d" : "A2|%d", index));
    _waiting = Waiting::Numbers;
    if (item.isDestroyed) {
        playSound("fightdeath.mp3");
        hit.ani->runCCBAnimationWithAniKey("ani19", isFirstLoss ? "A0" : "AF");
        hit.ship->runCCBAnimationWithAniKey("sink", "");
    }
    setShips(item.slot, item.isDestroyed ? 0 : item.ships);
}

// A unit that has lost more than half of its ships burns. One without ships has gone; its hull is still going
// down.
void CombatBackground::setShips(int slot, int ships) {
    ShipUnit& changed = _units[slot];
    const bool hasLost = ships < changed.ships;
    changed.ships = ships;
    if (ships > 0) {
        Label& count = *_counts[slot];
        count.setText(std::to_string(ships));
        if (!hasLost) return;
        count.stopAllActions();
        count.runAction(sequence({scaleTo(0.07f, 1.45f), scaleTo(0.2f, 1)}));
        if (2 * ships < changed.atFirst && !changed.fire) {
            changed.fire = loadLayout("FxBurning.ccbi", this);
            if (changed.fire) changed.ship->addChild(changed.fire, 1);
        }
        return;
    }
    if (changed.fire) changed.fire->removeFromParent();
    _counts[slot]->setVisible(false);
    _plates[slot]->setVisible(false);
    changed.exAni->setVisible(false);
}

// --- Shots: from unit to unit, landing when the attack's timeline is over

namespace {

struct Shot {
    const char* layout;
    int z;
    Point from;          // the muzzle, from the water line; towards the bow
    float waits, flies;  // seconds
    float landing;       // above the target's water line
    bool turns = true;   // into its way
};

constexpr int kUnderTheHulls = 9, kOverTheHulls = 78;

const Shot& shotOf(int code) {
    static constexpr Shot kShell{"ShotShell.ccbi", kOverTheHulls, {52, 24}, 0.12f, 0.46f, 14};
    static constexpr Shot kTorpedo{"ShotTorpedo.ccbi", kUnderTheHulls, {60, -4}, 0.05f, 0.74f, -4};
    static constexpr Shot kMissile{"ShotMissile.ccbi", kOverTheHulls, {10, 30}, 0.1f, 0.54f, 16};
    static constexpr Shot kPlanes{"ShotPlanes.ccbi", kOverTheHulls, {20, 34}, 0.05f, 0.9f, 60};
    return code == 2 ? kTorpedo : code == 3 || code == 33 ? kMissile : code == 4 ? kPlanes : kShell;
}

}  // namespace

void CombatBackground::shoot(const FightItem& item) {
    const Shot& shot = shotOf(item.code);
    std::vector<Point> places;
    for (int target : item.targets)
        if (unit(target)) places.push_back(placeOf(target));
    if (places.empty()) return;
    if (item.code == 4) {  // one flight for the whole fleet
        Point middle;
        for (Point place : places) middle = middle + place * (1.0f / static_cast<float>(places.size()));
        places = {middle};
    }
    const Point muzzle{isLeft(item.slot) ? shot.from.x : -shot.from.x, shot.from.y};
    const Point from = placeOf(item.slot) + muzzle;
    for (Point place : places) {
        const Point to = place + Point{0, shot.landing}, way = to - from;
        Node* flying = LayoutReader::showOnce(shot.layout, _field);
        if (!flying) return;
        flying->setZOrder(shot.z);
        flying->setPosition(from);
        flying->setRotation(-std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
        if (way.x < 0) flying->setScaleY(-flying->scaleY());  // what is up in the picture stays up
        flying->runAction(sequence({delay(shot.waits), moveTo(shot.flies, to)}));
    }
}

void CombatBackground::HitRedAni(int side) {
    if (side != 1 && side != 2) return;
    Sprite& flash = *_redFlashes[side - 1];
    flash.setVisible(true);
    flash.stopAllActions();
    flash.setOpacity(0);
    flash.runAction(
        sequence({delay(0.3f), fadeTo(0.2f, 200), fadeTo(0.15f, 50), fadeTo(0.2f, 200), fadeOut(0.15f)}));
}

// The whole scene trembles.
void CombatBackground::ShockAni(float delayed) {
    if (parent()) parent()->runAction(sequence({delay(delayed), shake(0.1f, 6)}));
}

// --- Ends of timelines

FightNode* CombatBackground::own(const Payload& payload) const {
    auto* node = payload.as<FightNode>();
    for (const Node* around = node; around; around = around->parent())
        if (around == this) return node;
    return nullptr;
}

void CombatBackground::aniNotify_ATKOver(const Payload& payload) {
    if (own(payload) && _waiting == Waiting::Attack) goOn();
}

void CombatBackground::aniNotify_DEFOver(const Payload& payload) {
    FightNode* node = own(payload);
    if (node && node->keyMark() == "A1" && _waiting == Waiting::Hit) playPKAniList(true);
}

void CombatBackground::aniNotify_PKStateOver(const Payload& payload) {
    FightNode* node = own(payload);
    if (node && node->keyMark() == "A1" && _waiting == Waiting::Numbers) goOn();
}

void CombatBackground::aniNotify_CutscenesOver(const Payload& payload) {
    FightNode* node = own(payload);
    if (node && node->keyMark() == "A1" && _waiting == Waiting::Effect) goOn();
}

// Aimed at or hit: the ships stand again.
void CombatBackground::aniNotify_ShipAniOver(const Payload& payload) {
    FightNode* node = own(payload);
    if (node && (node->aniName() == "ami" || node->aniName() == "hit"))
        node->runCCBAnimationWithAniKey("ship1", "");
}

void CombatBackground::aniNotify_ShipDieAniOver(const Payload& payload) {
    FightNode* node = own(payload);
    if (node && node->aniKey() == "A0") ShockAni(0.01f);
}

// --- The end of the replay

void CombatBackground::endReplay() {
    _isOver = true;
    unschedule(&CombatBackground::updateWaitOver);
    if (tag() == kTagFightSeen) return scheduleOnce(&CombatBackground::updateShowPKReport, kEndAfter);
    unschedule(&CombatBackground::showSkipButton);
    scheduleOnce(&CombatBackground::updateShowPKOver, kEndAfter);
}
