#pragma once

#include "game/GameplayerOne/GamePlayerTechnologyOne.h"
#include "game/UI/Shared/Cards.h"

// Makes it the shared technology, as it is now: requests act on that one.
const GamePlayerTechnologyOne& chooseTechnology(int number);

// A technology in the research centre's list: what it takes, or how far its research has come.
class YjyBox1 : public UnfoldingRow {
public:
    void bind(LayoutBinder& layout) override;

    void show(int technology);
    void BoxAcceleratedateButton(Node* sender, int event);
    void BoxquitButton(Node* sender, int event);

    int technologyNumber = 1;

protected:
    Ref<Node> makeCard() override;

private:
    RowFace _face;
    RowJob _job;
    Member<Sprite> _clock;
    Member<Label> _levelNeeded;
    Member<NineSlice> shadownode;
    Member<ControlButton> _list;
};

// The card under it: what it does, what it asks for, and the button that begins.
class YjyBox2 : public GameBaseUINode {
public:
    static constexpr int kTagNeeds = 885;

    void bind(LayoutBinder& layout) override;
    void show(int technology);
    void TechBuildButton(Node* sender, int event);

    int technologyNumber = 1;

private:
    Member<Label> _techdescribe, lbl_Notice;
    Member<Sprite> techLogo;
    Member<ControlButton> _techBuildButton;
};

// What the next level of the shared technology takes.
class Yjybox2_Layer : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void refreshParameter();

private:
    static constexpr int kLines = 7;
    NeedList _needs;
    Member<Sprite> _pictures[kLines];
};
