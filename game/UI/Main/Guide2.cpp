#include "game/UI/Main/Guide2.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Director.h"
#include "game/GameFightShow/CombatBackground.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameZoomLayer2.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/Err1Bar.h"
#include "game/UI/Shared/FightShow.h"
#include "game/UI/Shared/LockLayer.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/net/GameSysMsgInfo.h"

namespace {

constexpr int kTapPriority = -20, kButtonPriority = -19, kSkipPriority = -21;  // "Skip" lies in the tap area
constexpr float kMargin = 15;           // between a control and its frame
constexpr float kLookSeconds = 0.1f;    // between two looks at what else is open
constexpr float kCheckSeconds = 1;      // between two looks at what is done
constexpr float kStillSeconds = 0.12f;  // so long a control stands before it is pointed at
constexpr float kHeardSeconds = 0.4f;   // before them a tap was meant for what showed until then
constexpr float kLostSeconds = 2;       // without a control: the player, or a lost reply, has led elsewhere
// The adjutant stands before her plate, whose middle is the panel's origin.
constexpr float kPlateHalf = 78, kUsherTop = 184, kEdge = 8;
constexpr float kArrowWay = 50, kArrowHalf = 45;
constexpr float kIntroHeight = 170, kSpeechHeight = 220;  // of the plate's middle, when it points at nothing
constexpr float kIntroWidth = 530, kTextWidth = 376;
constexpr int kDark = 255, kDim = 100;  // of the curtains' own shade

Size window() { return Director::sharedDirector()->windowSize(); }

std::string textKey(int step) {
    if (step >= 90 && step <= 93) return formatText("guide_tip%d", step - 89);
    return formatText("guide_tip_%d", step == guide::kClosingCard ? 99 : step);
}

Rect areaOf(const Control& control, Size fixed) {
    const Size size = control.size();
    const Point middle = control.toWorldSpace({size.width / 2, size.height / 2});
    const Point corner = control.toWorldSpace({size.width, size.height});
    if (fixed.width <= 0)
        fixed = {2 * std::abs(corner.x - middle.x) + 2 * kMargin,
                 2 * std::abs(corner.y - middle.y) + 2 * kMargin};
    return {middle - Point{fixed.width / 2, fixed.height / 2}, fixed};
}

// A question or a notice, wherever it has opened.
bool hasDialog(const Node& tree, const Node* except) {
    if (!tree.isVisible() || &tree == except) return false;
    const bool isDialog = dynamic_cast<const SelectLayer*>(&tree) || dynamic_cast<const Err1Bar*>(&tree);
    if (isDialog && !tree.children().empty()) return true;
    return std::any_of(tree.children().begin(), tree.children().end(),
                       [=](const Ref<Node>& child) { return hasDialog(*child, except); });
}

// Such as the levels of VIP: it would take the taps on the adjutant. The wait lock soon goes by itself, and so
// does the shield of a screen that closes, at which nobody listens.
bool takesTapsFirst(const Node& tree, const Node* except) {
    if (!tree.isVisible() || &tree == except || dynamic_cast<const LockLayer*>(&tree)) return false;
    const auto* control = dynamic_cast<const Control*>(&tree);
    if (control && control->hasTargets() && control->touchPriority() < kSkipPriority) return true;
    return std::any_of(tree.children().begin(), tree.children().end(),
                       [=](const Ref<Node>& child) { return takesTapsFirst(*child, except); });
}

}  // namespace

void Guide2::bind(LayoutBinder& layout) {
    layout.member("_onBackButton1", _backButton);
    layout.member("close_button", _closeButton);
    layout.member("guide_text", _text);
    layout.member("Usher", _usher);
    layout.member("frame_icon", _frame);
    layout.member("frame_glow", _glow);
    layout.member("more", _more);
    layout.member("panel", _panel);
    layout.handler("onBackButton1", &Guide2::onBackButton1);
    layout.handler("CloseButton", &Guide2::CloseButton);
}

void Guide2::onNodeLoaded() {
    _tapButton = ControlButton::create();
    _tapButton->setPreferredSize({165, 74});
    _tapButton->setPosition(90, 70);
    _tapButton->setZoomOnTouch(false);
    _tapButton->setTouchPriority(kTapPriority);
    _tapButton->addTarget(this, &Guide2::PortButton1, ControlEvent::TouchUpInside);
    addChild(_tapButton, 3, kTagTapButton);
    _backButton->setOpacity(1);
    _backButton->setTouchPriority(kButtonPriority);
    _closeButton->setTouchPriority(kSkipPriority);
    setFrameUpdates(true);
    step = 0;
}

MainMapLayer_all* Guide2::scene() const { return dynamic_cast<MainMapLayer_all*>(parent()); }

bool Guide2::isReady() const {
    return isShown() && _tapButton->isVisible() && _heardFor >= kHeardSeconds && !facade().isPlayerWaiting();
}

// --- What it says

void Guide2::setText(int) {
    HelperX::gameCCLog("显示引导按键%d", step);
    const GuideStep* row = guide::stepOf(step);
    if (!row) return;
    _text->setDimensions({isIntro() ? kIntroWidth : kTextWidth, 0});
    _text->setPosition(isIntro() ? 0 : 84, 0);
    ::setText(_text, textKey(step));
    showWhen(!isIntro(), {_usher});
    showWhen(!isIntro() && step != guide::kClosingCard, {_closeButton});
    _lostFor = 0;
    row->kind == GuideStep::Anywhere ? pointAnywhere() : pointNowhere();
}

void Guide2::setNotice(const char* text) {
    _text->setText(text);
    _closeButton->setVisible(false);
    pointAnywhere();
    setVisible(!standsAside());
}

void Guide2::goTo(int next) {
    MainMapLayer_all* game = scene();
    if (!game) return;
    if (next == guide::kOver) return game->endGuide();
    step = guide::withoutDone(next);
    _ships = guide::shipsInPort();
    const GuideStep* row = guide::stepOf(step);
    if (!isIntro()) game->m_iGuideStep = step;
    if (row && row->stored > facade().m_iGuideStep) game->storeGuideStep(row->stored);
    setText(step);
}

// --- What it points at

// What it says can be read, and any tap goes on.
void Guide2::pointAnywhere() {
    pointNowhere();
    _heardFor = 0;
    _tapButton->setVisible(true);
    _tapButton->setPreferredSize(window());
    _tapButton->setPosition(window().width / 2, window().height / 2);
    _more->setVisible(true);
    speakAt(isIntro() ? kIntroHeight : kSpeechHeight);
}

void Guide2::pointNowhere() {
    _isPointing = false;
    _stillFor = 0;
    showWhen(false, {getChildByTag(kTagFrame), getChildByTag(kTagArrow), _tapButton, _more});
    const GuideStep* row = guide::stepOf(step);
    const bool waits = row && row->kind == GuideStep::Waits, isDark = row && row->kind == GuideStep::Points;
    drawCurtains({}, isIntro() || waits ? 0 : isDark ? kDark : kDim);
    if (waits) speakAt(kSpeechHeight);
}

void Guide2::pointAt(Rect frame, bool below, int darkness) {
    const bool isNew = !std::exchange(_isPointing, true);
    const Point middle = frame.origin + Point{frame.size.width / 2, frame.size.height / 2};
    _tapButton->setVisible(true);
    _tapButton->setPreferredSize(frame.size);
    _tapButton->setPosition(middle);
    drawCurtains(frame, darkness);

    Node* mark = getChildByTag(kTagFrame);
    Node* arrow = getChildByTag(kTagArrow);
    if (!mark || !arrow) return;
    constexpr float kGlow = 30;  // reaches so far around the frame
    _frame->setSize(frame.size);
    _glow->setSize({frame.size.width + 2 * kGlow, frame.size.height + 2 * kGlow});
    mark->setPosition(middle);
    const float way = frame.size.height / 2 + kArrowWay;
    arrow->setPosition(std::clamp(middle.x, kArrowHalf, window().width - kArrowHalf),
                       middle.y + (below ? -way : way));
    arrow->setRotation(below ? 180 : 0);
    const float tip = arrow->position().y + (below ? -kArrowHalf : kArrowHalf);
    if (!isNew) return;
    showWhen(true, {mark, arrow});
    mark->setScale(1.5f);
    mark->runAction(scaleTo(0.2f, 1));
    speakAt(below ? tip - kUsherTop : tip + kPlateHalf);
}

// Four curtains leave this area free.
void Guide2::drawCurtains(Rect hole, int opacity) {
    const Size all = window();
    const Rect curtains[] = {
        {{0, 0}, {hole.left(), all.height}},
        {{hole.right(), 0}, {all.width - hole.right(), all.height}},
        {{hole.left(), 0}, {hole.size.width, hole.bottom()}},
        {{hole.left(), hole.top()}, {hole.size.width, all.height - hole.top()}},
    };
    for (int i = 0; i < 4; ++i) {
        Node* curtain = getChildByTag(kTagCurtains + i);
        if (!curtain) continue;
        const Rect& area = curtains[i];
        curtain->setVisible(opacity > 0 && area.size.width > 0 && area.size.height > 0);
        curtain->setOpacity(opacity);
        curtain->setPosition(area.origin);
        curtain->setSize(area.size);
    }
}

// The height of the plate's middle, held inside the window.
void Guide2::speakAt(float height) {
    const Point place{window().width / 2,
                      std::clamp(height, kPlateHalf + kEdge, window().height - kUsherTop - kEdge)};
    _panel->stopAllActions();
    if (_text->text().empty() || !isRunning())
        _panel->setPosition(place);
    else
        _panel->runAction(moveTo(0.15f, place));
}

// --- How it follows the game

void Guide2::onFrame(float elapsed) {
    const GuideStep* row = guide::stepOf(step);
    _heardFor += elapsed;
    if (!scene() || isIntro()) return;
    if ((_sinceLook += elapsed) >= kLookSeconds) {
        _sinceLook = 0;
        const bool wasAside = !isVisible();
        setVisible(!standsAside());
        if (wasAside) _sinceCheck = kCheckSeconds;  // it may have been done meanwhile
    }
    if (!row || !isVisible() || facade().isPlayerWaiting()) {
        _lostFor = 0;
        return;
    }
    if ((_sinceCheck += elapsed) >= kCheckSeconds) {
        _sinceCheck = 0;
        if (_isUnsure) GameSysMsgInfo::sharedGameSysMsgInfo()->ask(jobId::fetchPlayer, "1");
        if (leaveOutWhatIsDone()) return;
    }
    if (row->kind != GuideStep::Anywhere) follow(*row, elapsed);
}

// Questions, notices and fights come first.
bool Guide2::standsAside() {
    const MainMapLayer_all& game = *scene();
    const GuideStep* row = guide::stepOf(step);
    const bool isFight = game.getChildByTag(kTagFight);
    const bool isFirstFight = step == guide::kFirstFight;
    if (isFight && isFirstFight) _hasFought = true;
    // The first fight is lost: the player goes his own way until he comes back into the game.
    if (!isFight && isFirstFight && _hasFought && guide::withoutDone(step) == step) {
        setFrameUpdates(false);
        return true;
    }
    const bool isInFight =
        row && (step == guide::kClosingCard || (row->place.size() > 0 && *row->place.begin() == kTagFight));
    const bool isReplay = game.getChildByTag(kTagFightReplay) || game.getChildByTag(kTagFightSeen);
    const bool isShop = game.getChildByTag(kTagGemShop);
    const bool onlyTells = !row || row->kind == GuideStep::Anywhere;
    return (isFight && !isInFight) || isReplay || isShop || hasDialog(game, this) ||
           (onlyTells && takesTapsFirst(game, this));
}

// When the answer to his order was lost, the first ship may be there before anybody has seen her under way.
bool Guide2::leaveOutWhatIsDone() {
    const bool isShipThere = step == guide::kOrdersShip && guide::shipsInPort() > _ships;
    const int next = guide::withoutDone(isShipThere ? guide::kShipIsThere : step);
    if (next == step || standsAside()) return false;
    goTo(next);
    return true;
}

void Guide2::follow(const GuideStep& row, float elapsed) {
    Control* control = guide::controlOf(*scene(), row);
    if (Node* target = control ? control : guide::placeOf(*scene(), row))
        moveIntoSight(*target, row, elapsed);
    if (row.kind == GuideStep::Waits) return;
    const bool waits = _isUnsure || (row.builds && !guide::hasBuilder());
    if (!control || waits) {
        if (_isPointing) pointNowhere();
        _lostFor = control ? 0 : _lostFor + elapsed;
        if (_lostFor > kLostSeconds) findTheWayBack(row);
        return;
    }
    _lostFor = 0;
    const Rect area = areaOf(*control, row.frame);
    const bool stands = distance(area.origin, _area.origin) < 0.5f && area.size == _area.size;
    _area = area;
    _stillFor = stands ? _stillFor + elapsed : 0;
    const bool isRewards = *row.place.begin() == kTagFight;  // they stand above their button, to be read
    if ((_isPointing && !stands) || (!_isPointing && _stillFor > kStillSeconds))
        pointAt(area, isRewards || area.origin.y + area.size.height / 2 > window().height / 2,
                isRewards ? kDim : kDark);
}

// What lies on a map glides to the middle of its window.
void Guide2::moveIntoSight(Node& target, const GuideStep& row, float elapsed) {
    auto* map = dynamic_cast<GameZoomLayer2*>(scene()->getChildByTag(*row.place.begin()));
    if (!map) return;
    constexpr float kGlide = 8;
    const Point middle{window().width / 2, (window().height - 50) / 2};
    const Point way = middle - target.toWorldSpace({target.size().width / 2, target.size().height / 2});
    map->setContentOffsetPos(map->getContentOffsetPos() +
                             way * (way.length() < 1 ? 1 : std::min(1.0f, elapsed * kGlide)));
}

void Guide2::findTheWayBack(const GuideStep& row) {
    _lostFor = 0;
    if (leaveOutWhatIsDone()) return;
    MainMapLayer_all& game = *scene();
    Node* screen = game.frontScreen();
    if (screen && screen->tag() != *row.place.begin()) return game.leaveScreen(screen);
    if (row.leaves) return goTo(row.next);
    if (const int earlier = guide::lastShown(game, step)) return goTo(earlier);
    game.enterPort();
}

void Guide2::replyArrived(const ServerReply& reply) {
    _sinceLook = kLookSeconds;  // it may have brought a fight
    if (reply.id == "22") _isUnsure = false;
    if (step > 0 && !isIntro()) leaveOutWhatIsDone();
    if (reply.id == "C7") leaveEmptyBoard();
}

// What the player has asked for may have been done all the same. What the guide waits for, the game asks for by
// itself.
void Guide2::requestRefused(const ServerReply& reply) {
    const GuideStep* row = guide::stepOf(step);
    _isUnsure |= !reply.isUnawaited() || (row && row->kind == GuideStep::Waits);
    if (reply.id == "C7") leaveEmptyBoard();
}

// All rewards of which it tells are taken.
void Guide2::leaveEmptyBoard() {
    const bool isEmpty = player().m_C_NoticeInfo.m_iRewardCount <= 0;
    if (isEmpty && _text->text() == gameText("newGift")) removeFromParent();
}

// --- Taps

void Guide2::PortButton1(Node*, int) {
    HelperX::gameCCLog("引导按键%d", step);
    if (_heardFor < kHeardSeconds) return;
    Ref<Guide2> held(this);
    const GuideStep* row = guide::stepOf(step);
    if (step == 0) {
        HelperX::gameCCLog("没有引导");
        return removeFromParent();
    }
    if (!row || !scene()) return;
    if (step == guide::kToBattle) return beginBattle();
    // The record may have told behind a notice that it is done: the same button could cost crystals now.
    if (!isIntro() && leaveOutWhatIsDone()) return;
    if (step == guide::kLastWord) return endIntro();
    if (row->kind == GuideStep::Anywhere) return goTo(row->next);
    Control* control = guide::controlOf(*scene(), *row);
    if (!control) return;
    if (control->tag() == kTagStageClose)
        scene()->PointCloseButton(control, ControlEvent::TouchDown);  // at which it listens
    else
        control->tap();
    if (!scene() || step != row->number) return;
    if (row->next)
        goTo(row->next);
    else if (!facade().isPlayerWaiting())  // nothing was sent
        goTo(row->otherwise);
}

void Guide2::beginBattle() {
    auto* show = scene()->childByTag<CombatBackground>(kTagGuideFight);
    if (!show) return battleIsOver();
    setVisible(false);
    show->runCCBAnimationWithAniKey("vsAni", "G9");
}

void Guide2::battleIsOver() {
    step = guide::kAfterBattle;
    setVisible(true);
    setText(step);
}

void Guide2::endIntro() {
    if (auto* show = scene()->childByTag<CombatBackground>(kTagGuideFight)) show->showPKReport();
    playClick();
    goTo(1);
}

void Guide2::CloseButton(Node*, int) {
    playClick();
    constexpr int kSkips = 888880, kTagQuestion = 88880;
    askQuestion(this, kSkips, gameText("guide_skip_prompt"), {.z = 90, .tag = kTagQuestion});
}

void Guide2::onBackButton1(Node*, int) { HelperX::gameCCLog("第 %d 步", step); }
