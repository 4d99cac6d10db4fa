#pragma once

#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "engine/widget/ScrollView.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

class Menu0Bar;

// The bottom of the game scene: the button that leads from the port to the island, the world and back, and
// the function menu in two pages.
class MenuBar : public GameBaseUILayer, public ScrollViewDelegate {
public:
    enum Tag { kTagViewButton = 400 };

    bool init() override;
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void PortButton1(Node* sender, int event);
    void changeButtonIcon();  // another way has led back to the port
    void onLeftButton(Node* sender, int event);
    void onRightButton(Node* sender, int event);
    void button(Node*, int) {}

    // The finger slides the menu: what it leaves is no tap.
    bool isDrag() const { return _drag; }
    Menu0Bar* functionMenu() const;

    void registerWithTouchDispatcher() override;
    bool onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;

private:
    void showPage(int page);
    void showPlace(int place);
    bool showWorld();

    Ref<ScrollView> _menu;
    Member<ControlButton> _viewButton, _leftButton, _rightButton;
    Member<NineSlice> _box;
    Member<Sprite> _maskLeft, _rightMask, _leftIcon, _rightIcon;
    Member<Sprite> _points[3];
    Rect _dragArea;
    Point _touchBegin;
    int _page = 1;
    bool _drag = false;
};
