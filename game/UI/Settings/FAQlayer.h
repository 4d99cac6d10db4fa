#pragma once

#include <vector>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameScrollView.h"

// Questions and answers in four categories: buildings, ships, crystals, alliances. A category's list is
// written when it is first looked at, after a line of light has swept down.
class FAQlayer : public GameBaseUILayer, public ScrollViewDelegate {
public:
    bool init() override;
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void registerWithTouchDispatcher() override;
    bool onTouchBegan(Touch*) override { return true; }

    void Building(Node* sender, int event);
    void Ship(Node* sender, int event);
    void Gem(Node* sender, int event);
    void Union(Node* sender, int event);
    void CloseButton(Node* sender, int event);

    void RefreshAni(float);
    void RefreshInfo();

private:
    static constexpr int kCategories = 4;
    struct Category {
        Ref<GameScrollView> view;
        Ref<Layer> list;
        Ref<ControlButton> button;
        Member<Sprite> icon;
        std::vector<Ref<Label>> questions, answers;
        bool written = false;
    };
    void addCategory(int number);
    void choose(int number);
    void setListHeight(Category& category, float height);

    Category _categories[kCategories];
    int _current = 0;
    float _viewHeight = 0;
    Member<NineSlice> _background;
    Member<ControlButton> _closeButton;
    Member<Sprite> _line;
};
