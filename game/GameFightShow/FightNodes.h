#pragma once

#include <string>

#include "engine/draw/Label.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The pieces of the animated battle. They have no will of their own: the show runs their timelines, and at
// the end of each the node tells that it is over. The notification brings the node itself, since several
// battles may be on stage and a show hears only its own.
class FightNode : public GameBaseUINode {
public:
    const std::string& aniName() const { return _aniName; }
    const std::string& aniKey() const { return _aniKey; }
    // The first part of the key, which says whether the show waits for this end.
    std::string_view keyMark() const { return std::string_view(_aniKey).substr(0, _aniKey.find('|')); }

protected:
    void tell(std::string_view notification);
};

// What happens around a unit: its shots, what hits it, its end. Also what sweeps over a column of units.
class EffectNode : public FightNode {
public:
    void bind(LayoutBinder& layout) override;
    void atkAniOver(Node*);
    void defAniOver(Node*);
    void dieAniOver(Node*);
    void fieldAniOver(Node*);

protected:
    explicit EffectNode(std::string_view side) : _side(side) {}

private:
    std::string _side;  // in the names of its call-backs
};

class LeftAni : public EffectNode {
public:
    LeftAni() : EffectNode("Left") {}
};
class RightAni : public EffectNode {
public:
    RightAni() : EffectNode("Right") {}
};

// A unit's ships: "ship1" they stand, "act" they attack, "ami" they are aimed at, "hit" they are hit, "sink"
// they go down.
class ShipNode : public FightNode {
public:
    void bind(LayoutBinder& layout) override;
    void onAmiAniOver(Node*);
    void onHitAniOver(Node*);
    void onSinkAniOver(Node*);
};

// A unit's damage, as a figure that rises.
class ShipPKStateNode : public FightNode {
public:
    void bind(LayoutBinder& layout) override;
    void onStateAniOver(Node*);

    Member<Digits> attackValues, critValues;
};

// What happens over one half of the sea.
class CombatCutscenes : public FightNode {
public:
    void bind(LayoutBinder& layout) override;
    void onAniOver(Node*);
};

// The waves that drift through one half.
class CombatBgAni : public FightNode {};
