/*
 * Sets up the stage of a fight and leads up to its first attack. refreshView runs the fight
 * through GamePKReplay, keeps the resulting list and builds waves, ships, effects and cutscenes.
 * Then onFrame prepares sounds and pictures in small portions while visit draws nothing, and begin
 * plays the opening, whose end leads through onVsAniOver to playPKAniList. The layout has to be
 * loaded and _fight filled in before any of this starts.
 */
#include "game/GameFightShow/CombatBackground.h"

#include <algorithm>

#include "engine/draw/ClippingNode.h"
#include "engine/scene/Director.h"
#include "engine/service/Sound.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/core/GameBaseSound.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"

namespace {

// Ships take kShipOrder plus up to 40 for nearness, so whatever is to cover them within the field
// needs more than 50.
constexpr int kFieldOrder = 6, kShipOrder = 10, kEffectOrder = 79, kLastingOrder = 80;
constexpr int kNumberOrder = 81, kRegionOrder = 5, kCutsceneOrder = 90;
constexpr int kUpperRegion = 8101, kLowerRegion = 8102;
constexpr float kAboveCount = 30;  // points from a count to its unit's water line
constexpr float kSkipAfter = 5, kStartAfter = 0.8f;
constexpr Color kOwn{0, 207, 244}, kEnemy{255, 59, 48};

constexpr const char* kSounds[] = {"battlevsbgm.mp3", "fight1.mp3",    "fight2.mp3",    "fight3.mp3",
                                   "fight4.mp3",      "fighthit1.mp3", "fighthit2.mp3", "fighthit3.mp3",
                                   "fighthit4.mp3",   "fightdeath.mp3"};

// Slots count from 1, with the left fighter's half first.
bool isLeft(int slot) { return slot <= CombatBackground::kSlots / 2; }

}  // namespace

bool CombatBackground::init() {
    if (!GameBaseUILayer::init()) return false;
    NotificationCentre* centre = NotificationCentre::sharedNotificationCentre();
    centre->addObserver(this, &CombatBackground::aniNotify_ATKOver, notification::fightAttackOver);
    centre->addObserver(this, &CombatBackground::aniNotify_DEFOver, notification::fightDefenceOver);
    centre->addObserver(this, &CombatBackground::aniNotify_PKStateOver, notification::fightNumberOver);
    centre->addObserver(this, &CombatBackground::aniNotify_CutscenesOver, notification::fightSceneOver);
    centre->addObserver(this, &CombatBackground::aniNotify_ShipAniOver, notification::fightShipOver);
    centre->addObserver(this, &CombatBackground::aniNotify_ShipDieAniOver, notification::fightLossOver);
    GameBaseSound* sounds = GameBaseSound::sharedGameBaseSound();
    sounds->gameStopSoundWithSoundPlayMode(1);
    sounds->gamePlaySoundWithSoundKey("backgroundBattle.mp3", true, false);
    return true;
}

void CombatBackground::bind(LayoutBinder& layout) {
    layout.member("button_skip", _skip);
    layout.member("fighter_bout", _round);
    layout.member("left_hit_red_bg", _redFlashes[0]);
    layout.member("right_hit_red_bg", _redFlashes[1]);
    layout.member("name_bg_up4", _upperEdge);
    layout.member("name_bg_down4", _lowerEdge);
    // The layout counts from 1 and names the side twice in a buff: the third one of side 2 is
    // fighter2_buff23, kept at [1][2].
    for (int side = 1; side <= 2; ++side) {
        layout.member(formatText("fighter%d_name", side), _names[side - 1]);
        layout.member(formatText("fighter%d_level", side), _levels[side - 1]);
        for (int buff = 1; buff <= kBuffs; ++buff)
            layout.member(formatText("fighter%d_buff%d%d", side, side, buff), _buffs[side - 1][buff - 1]);
    }
    // Names on the right start again at 1, so slot kSlots / 2 + 1 is right_ship1. The arrays use
    // the slot itself as index.
    for (int slot = 1; slot <= kSlots; ++slot) {
        const std::string place =
            isLeft(slot) ? formatText("left_ship%d", slot) : formatText("right_ship%d", slot - kSlots / 2);
        layout.member(place + "_quantity", _counts[slot]);
        layout.member(place + "_bg", _plates[slot]);
    }
    layout.handler("onSkipPK", &CombatBackground::onSkipPK);
    layout.handler("onBackButton1", &CombatBackground::onBackButton1);
    layout.callback("onVsAniOver", &CombatBackground::onVsAniOver);
}

void CombatBackground::onNodeLoaded() {
    _skip->setVisible(false);
    schedule(&CombatBackground::showSkipButton, kSkipAfter);
    // Ships, effects and cutscenes are hung in here by refreshView, which therefore must not run
    // before the layout has loaded.
    _field = Node::create();
    addChild(_field, kFieldOrder);
}

void CombatBackground::showSkipButton(float) { _skip->setVisible(true); }

// --- The start

void CombatBackground::PlayVsAni() {
    refreshView();
    // A negative result means that there is no fight to show: the report comes instead, and as
    // _beginsByItself stays unset, the opening does not play once the pictures are ready.
    if (_result < 0) return scheduleOnce(&CombatBackground::updateShowPKReport, 0);
    _beginsByItself = true;
}

// It shows as soon as its pictures are there, and takes all taps before; the sounds follow one by one. All at
// once would keep a frame waiting.
void CombatBackground::onFrame(float) {
    if (_sounds < std::size(kSounds)) sound::prepareEffect(kSounds[_sounds++]);
    // When proceed reports the end, dropping _pictures is what lets visit draw; the opening starts
    // in the same frame, so none of it is lost behind the blank screen.
    if (_pictures && _pictures->proceed()) {
        _pictures = nullptr;
        if (_beginsByItself) begin();
    }
    // Sounds and pictures finish independently, so the updates run until both are done.
    if (!_pictures && _sounds == std::size(kSounds)) setFrameUpdates(false);
}

void CombatBackground::visit(Renderer& renderer) {
    if (!_pictures) GameBaseUILayer::visit(renderer);
}

void CombatBackground::begin() {
    GameBaseSound::sharedGameBaseSound()->gamePlaySoundWithSoundKey("battlevsbgm.mp3", false, true);
    runCCBAnimationWithAniKey("vsAni", "G9");
}

void CombatBackground::Guid_PlayVsAni() {
    // Unlike PlayVsAni, this brings no skip button and does not set _beginsByItself: the field
    // appears when ready, but the opening waits for another call.
    unschedule(&CombatBackground::showSkipButton);
    refreshView();
}

void CombatBackground::onVsAniOver(Node*) {
    HelperX::gameCCLog("VS动画完成");
    scheduleOnce(&CombatBackground::updateShowPKStart, kStartAfter);
}

void CombatBackground::updateShowPKStart(float) {
    setPace(pace());
    playPKAniList(false);
}

// Long fights play faster, so that none lasts much longer than a minute.
float CombatBackground::pace() const {
    constexpr float kSecondsForEach = 1.1f, kWanted = 40;
    int attacks = 0;
    for (std::size_t i = 0; i < _replay.size(); ++i) {
        const FightEntry entry = readFightEntry(_replay[i]);
        // An entry counts once at most, and by its first item alone.
        attacks += !entry.items.empty() && entry.items[0].kind() == FightItem::Kind::Attack;
    }
    // Sixty attacks take 66 seconds, and 66 / 40 gives a pace of 1.65. Up to 36 attacks the pace
    // stays 1, and from 110 on it is held at 3.
    return std::clamp(static_cast<float>(attacks) * kSecondsForEach / kWanted, 1.0f, 3.0f);
}

// --- The battlefield

void CombatBackground::refreshView() {
    GamePKReplay* engine = GamePKReplay::sharedGamePKReplay();
    _result = engine->doPKWithFightersAndFlag(_fight.side, _fight.attacker, _fight.enemy,
                                              _fight.kind == FightType::Guide ? "99" : _fight.battle);
    if (_result < 0) HelperX::gameCCLog("战斗回放 解析异常");
    _replay = engine->m_pReplayList;
    // Adds up the losses on the right. A remainder below zero counts as none left: 50 ships at
    // first and -3 at the end are 50 sunk. The sum goes on top of what _fight.sunk holds, and the
    // nodes below are added anew as well, so this is to run once for a fight.
    for (std::size_t i = 0; i < engine->m_RightShips.size(); ++i)
        _fight.sunk +=
            engine->m_pRightInfo.shipdata[i].count - std::max(0, engine->m_RightShips[i].m_iShipNum);

    addWaves();
    showFighter(1, engine->m_pLeftInfo);
    showFighter(2, engine->m_pRightInfo);

    // Where an attack along a column shows: at its front unit.
    for (int column = 0; column < 3; ++column) {
        // Indexes 0 to 2 belong to slots 1 to 3 on the left, 3 to 5 to slots 7 to 9 on the right.
        _columns[column] = addEffect("LeftAni.ccbi", placeOf(1 + column), kLastingOrder, 2301 + column);
        _columns[3 + column] = addEffect("RightAni.ccbi", placeOf(7 + column), kLastingOrder, 2304 + column);
    }
    _cutscenes = loadLayout<CombatCutscenes>("CombatCutscenes.ccbi", this);
    const Size window = Director::sharedDirector()->windowSize();
    // Without its layout the fight goes on with no cutscenes.
    if (_cutscenes) {
        _cutscenes->setPosition(window.width / 2, window.height / 2);
        _field->addChild(_cutscenes, kCutsceneOrder, 10000);
    }
    // Comes after the whole field is built, and from here on visit draws nothing until the
    // preparation is through.
    _pictures = std::make_unique<Preparation>(*this);
    setFrameUpdates(true);
}

void CombatBackground::showFighter(int side, const FighterInfo& fighter) {
    _names[side - 1]->setText(fighter.nickName);
    _levels[side - 1]->setText(formatText("Lv.%d", fighter.level));
    const bool buffs[kBuffs] = {fighter.bufAtk,  fighter.bufDef,  fighter.bufRate,
                                fighter.bufMiss, fighter.bufCrti, fighter.bufTenacity};
    for (int i = 0; i < kBuffs; ++i) _buffs[side - 1][i]->setVisible(buffs[i]);
    // The colour follows the player's side, not left or right: with _fight.side at 2 the right
    // fighter gets kOwn.
    const Color colour = side == _fight.side ? kOwn : kEnemy;
    _levels[side - 1]->setColor(colour);
    for (int i = 0; i < kSlots / 2; ++i) {
        // For side 2 and i at 0 this is kSlots / 2 + 1, the first slot on the right.
        const int slot = (side - 1) * kSlots / 2 + i + 1;
        _plates[slot]->setColor(colour);
        addUnit(slot, fighter.shipdata[i]);
    }
}

// The count labels mark the places in the layout. This works for empty slots too, as their labels
// are hidden but keep their positions.
Point CombatBackground::placeOf(int slot) const { return _counts[slot]->position() + Point{0, kAboveCount}; }

void CombatBackground::addUnit(int slot, const FighterInfo::Ship& ship) {
    constexpr int kIcons = 28;
    // A slot without ships or with an icon outside 1 to 28 gets no nodes: its entry in _units
    // stays as it was, so code that walks the slots must expect empty ones.
    const bool isThere = ship.icon >= 1 && ship.icon <= kIcons && ship.count > 0;
    showWhen(isThere, {_counts[slot].get(), _plates[slot].get()});
    _counts[slot]->setText("");
    if (!isThere) return;

    const char* side = isLeft(slot) ? "Left" : "Right";
    // Slot 3 gives 2003; the right side counts from 1 again and starts at 1001.
    const int tags = isLeft(slot) ? 2000 + slot : 1000 + slot - kSlots / 2;
    const Point place = placeOf(slot);
    ShipUnit& unit = _units[slot];
    unit.ship = loadLayout<ShipNode>(formatText("%sShipNode%d.ccbi", side, ship.icon), this);
    if (!unit.ship) unit.ship = engine::create<ShipNode>();  // its effects and its count tell the rest
    unit.ship->setPosition(place);
    unit.ship->runCCBAnimationWithAniKey("ship1", "A0");
    // The nearer ones stand before the others.
    const Size window = Director::sharedDirector()->windowSize();
    // Lower on the screen is nearer: at a quarter of the window's height the result is 30 and the
    // ship's order 40, at three quarters 10 and 20.
    const int nearness = static_cast<int>((1 - place.y / window.height) * 40);
    _field->addChild(unit.ship, kShipOrder + nearness, tags);

    const std::string effects = formatText("%sAni.ccbi", side);
    unit.ani = addEffect(effects, place, kEffectOrder, tags + 200);
    unit.exAni = addEffect(effects, place, kLastingOrder, tags + 300);
    unit.state = loadLayout<ShipPKStateNode>("ShipPKStateNode.ccbi", this);
    // A bare node takes the place of a layout that fails to load, so that the calls that follow
    // need no check for null.
    if (!unit.state) unit.state = engine::create<ShipPKStateNode>();
    unit.state->setPosition(place);
    // Hangs in the layer itself and not in the field like the ship, so its order is weighed
    // against kFieldOrder and the numbers lie above the whole field.
    addChild(unit.state, kNumberOrder, tags + 400);
    unit.atFirst = ship.count;
    setShips(slot, ship.count);
}

Ref<EffectNode> CombatBackground::addEffect(std::string_view layout, Point place, int z, int tag) {
    Ref<EffectNode> effect = loadLayout<EffectNode>(layout, this);
    // Callers get a node in any case; without a layout it is a plain LeftAni for both sides.
    if (!effect) effect = make<LeftAni>();
    effect->setPosition(place);
    _field->addChild(effect, z, tag);
    return effect;
}

// Waves drift the other way in each half, parted by a slanted line through the middle of the water.
void CombatBackground::addWaves() {
    const auto [width, height] = Director::sharedDirector()->windowSize();
    const float upper = _upperEdge->position().y, lower = _lowerEdge->position().y;
    // An edge 640 wide gives 160: the border then runs from 160 below the edge's height at the
    // left of the window to 160 above it at the right. Both halves slant the same way, so with
    // edges of equal width their borders are parallel.
    const float upperSlant = _upperEdge->size().width / 4, lowerSlant = _lowerEdge->size().width / 4;
    const struct {
        std::vector<Point> corners;
        int tag, wavesTag;
        const char* timeline;
        float rotation;
    } halves[] = {
        {{{0, upper - upperSlant}, {width, upper + upperSlant}, {width, height}, {0, height}},
         kUpperRegion,
         20000,
         "move",
         0},
        {{{0, 0}, {width, 0}, {width, lower + lowerSlant}, {0, lower - lowerSlant}},
         kLowerRegion,
         20001,
         "move2",
         180},
    };
    for (const auto& half : halves) {
        Ref<ClippingNode> region = ClippingNode::create();
        // The clip keeps each half's waves on its own side of the border, as the waves of both are
        // centred on the same point in the middle of the window.
        region->setPolygon(half.corners);
        addChild(region, kRegionOrder, half.tag);
        Ref<CombatBgAni> waves = loadLayout<CombatBgAni>("CombatBgAni.ccbi", this);
        // The region stays in the scene, empty, when its waves cannot be loaded.
        if (!waves) continue;
        waves->setPosition(width / 2, height / 2);
        waves->setRotation(half.rotation);
        waves->runCCBAnimationWithAniKey(half.timeline, "A0");
        region->addChild(waves, kRegionOrder, half.wavesTag);
    }
}
