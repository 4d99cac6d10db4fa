/*
 * Runs the bar at the bottom of the game scene: a button that cycles through the maps and a scroll
 * view that holds the function menu. init builds the empty scroll view and bind takes the layout's
 * members; onNodeLoaded needs both done, since it fills the view and sets the first page. Arrow
 * taps and finger slides end in showPage, which keeps offset, arrows and masks in step. The view
 * button ends in showPlace, which does the same for its pictures and the three points.
 */
#include "game/UI/Main/MenuBar.h"

#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Main/Menu0Bar.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/WorldView.h"

namespace {

constexpr int kBarPriority = -9, kButtonPriority = -7;
constexpr Size kPages{1000, 125};
// The container's right edge would meet the view's at 490 - 1000 = -510, so this offset stays
// inside the pages.
constexpr float kSecondPage = -460;
constexpr float kDragDistance = 20;  // points from the start

// What the view button shows in the port, on the island and over the world.
struct Place {
    MapNumber number;
    const char *picture, *pressed;
};
constexpr Place kPlaces[] = {{kMapPort, "icon_base.png", "icon_basedown.png"},
                             {kMapPlanet, "icon_star.png", "icon_stardown.png"},
                             {kMapWorld, "icon_universe.png", "icon_universedown.png"}};
// These values index kPlaces, _points and the log texts in PortButton1, so all of them must keep
// the same order.
enum { Port, Planet, World };

}  // namespace

bool MenuBar::init() {
    if (!GameBaseUILayer::init()) return false;
    auto pages = Layer::create();
    pages->setSize(kPages);
    pages->setTag(kTagMenuContainer);
    _menu = ScrollView::create({490, 125}, pages.get());
    _menu->setDirection(ScrollView::Direction::Horizontal);
    _menu->setPosition(130, -10);
    _menu->setDelegate(this);
    addChild(_menu, 3, kTagMenuScroll);
    setTouchEnabled(true);
    return true;
}

void MenuBar::bind(LayoutBinder& layout) {
    layout.member("box", _box);
    layout.member("maskLeft", _maskLeft);
    layout.member("rightMask", _rightMask);
    layout.member("leftIcon", _leftIcon);
    layout.member("rightIcon", _rightIcon);
    layout.member("point1", _points[Port]);
    layout.member("point2", _points[Planet]);
    layout.member("point3", _points[World]);
    layout.member("left_button", _leftButton);
    layout.member("right_button", _rightButton);
    layout.handler("onLeftButton", &MenuBar::onLeftButton);
    layout.handler("onRightButton", &MenuBar::onRightButton);
    layout.handler("button", &MenuBar::button);
}

void MenuBar::onNodeLoaded() {
    // The function menu goes into the container, not the bar, so that it moves with the scroll
    // offset; functionMenu() finds it there by its tag. If the layout can't be loaded, the bar
    // stays without it.
    if (auto menu = loadLayout<Menu0Bar>("Menu0Bar.ccbi", this))
        _menu->container()->addChild(menu, 3, kTagFunctionMenu);

    _viewButton = ControlButton::create();
    _viewButton->setPreferredSize({88, 88});
    _viewButton->setPosition(55, 75);
    _viewButton->setZoomOnTouch(false);
    _viewButton->setTouchPriority(kButtonPriority);
    _viewButton->addTarget(this, &MenuBar::PortButton1, ControlEvent::TouchUpInside);
    addChild(_viewButton, 3, kTagViewButton);

    // Over the menu, whose buttons reach below the arrows.
    for (Node* node : std::initializer_list<Node*>{_maskLeft, _rightMask, _leftIcon, _rightIcon, _leftButton,
                                                   _rightButton})
        if (node) node->setZOrder(4);
    // Taken once, after the layout is bound: a box moved or resized later would not change where
    // slides may begin.
    _dragArea = _box->boundingBox();
    showPage(1);
    changeButtonIcon();
}

Menu0Bar* MenuBar::functionMenu() const { return _menu->container()->childByTag<Menu0Bar>(kTagFunctionMenu); }

void MenuBar::showPage(int page) {
    _page = page;
    const bool first = page == 1;
    _menu->setContentOffset({first ? 0 : kSecondPage, 0});
    showWhen(first, {_rightMask, _rightIcon});
    showWhen(!first, {_maskLeft, _leftIcon});
    // Just the arrow that leads to the other page can be tapped; on page 1 that is the right one.
    _leftButton->setEnabled(!first);
    _rightButton->setEnabled(first);
}

void MenuBar::onLeftButton(Node*, int) {
    HelperX::gameCCLog("onLeftButton");
    showPage(1);
}

void MenuBar::onRightButton(Node*, int) {
    HelperX::gameCCLog("onRightButton");
    showPage(2);
}

void MenuBar::showPlace(int place) {
    // A disabled button looks like a normal one; the pressed picture is for the highlighted state.
    _viewButton->setBackground(kPlaces[place].picture, ControlButton::Normal | ControlButton::Disabled);
    _viewButton->setBackground(kPlaces[place].pressed, ControlButton::Highlighted);
    for (int i = 0; i < 3; ++i) _points[i]->setVisible(i == place);
}

void MenuBar::changeButtonIcon() { showPlace(Port); }

// Port, island, world and back to the port; the world only once it is there.
void MenuBar::PortButton1(Node*, int) {
    tapped("PortButton");
    MainMapLayer_all* scene = MainMapLayer_all::of(this);
    if (!scene) return;
    scene->SetShowState(true);
    // Port is the answer for the world map, which has no branch of its own below; a map number
    // outside the three returns and leaves the button's picture as it was.
    int next = Port;
    if (scene->m_iMainMapNo == kMapPort)
        next = Planet;
    else if (scene->m_iMainMapNo == kMapPlanet)
        next = showWorld() ? World : Port;
    else if (scene->m_iMainMapNo != kMapWorld)
        return;
    static constexpr const char* kLogs[] = {"切换到港口", "切换到岛屿", "切换到世界"};
    HelperX::gameCCLog(kLogs[next]);
    // The number is stored before the refresh. From the port, for instance, next is Planet, so the
    // scene gets kMapPlanet and the button shows icon_star.png.
    scene->m_iMainMapNo = kPlaces[next].number;
    scene->MainMapRefresh(scene->m_iMainMapNo);
    showPlace(next);
}

bool MenuBar::showWorld() {
    // The caller must have found the scene already. Without a world node this gives false, and the
    // button leads from the island straight back to the port.
    auto* world = dynamic_cast<WorldView*>(MainMapLayer_all::of(this)->getChildByTag(kTagWorldMap));
    if (world) world->enter();
    return world;
}

void MenuBar::registerWithTouchDispatcher() {
    setTouchRole({.priority = kBarPriority, .drags = true});
    GameBaseUILayer::registerWithTouchDispatcher();
}

bool MenuBar::onTouchBegan(Touch* touch) {
    if (!parent() || !parent()->isVisible()) return false;
    _touchBegin = toNodeSpace(touch->location);
    const bool inside = _dragArea.contains(_touchBegin);
    // A touch outside the box is not taken, yet it counts as a drag until the next touch begins.
    _drag = !inside;
    return inside;
}

void MenuBar::onTouchMoved(Touch* touch) {
    // Once set, the flag stays for the whole touch, even if the finger comes back to where it
    // began. The distance counts in each direction: 25 points straight up is a drag, though it
    // turns no page.
    if (distance(_touchBegin, toNodeSpace(touch->location)) >= kDragDistance) _drag = true;
}

void MenuBar::onTouchEnded(Touch* touch) {
    if (!parent() || !parent()->isVisible()) return HelperX::gameCCLog("滑动层不可见");
    HelperX::gameCCLog("点击了我,提示信息");
    // Positive when the finger went left. From x 300 to 250 the way is 50, so page 2 comes; from
    // 250 to 300 it is -50, so page 1. At exactly 20 the page stays.
    const int way = static_cast<int>(_touchBegin.x - toNodeSpace(touch->location).x);
    // Also after a shorter way: it may have left the menu between its pages.
    showPage(way > kDragDistance ? 2 : way < -kDragDistance ? 1 : _page);
}
