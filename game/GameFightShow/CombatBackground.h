#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/Preparation.h"
#include "engine/draw/Sprite.h"
#include "engine/service/NotificationCentre.h"
#include "engine/widget/ControlButton.h"
#include "game/GameFightShow/FightEntry.h"
#include "game/GameFightShow/FightHost.h"
#include "game/GameFightShow/FightNodes.h"
#include "game/battle/GamePKReplay.h"

// The animated battle. It lets the battle engine fight and plays the replay, one entry after another: an
// entry starts timelines, and the end of one of them starts the next entry. It never talks to the server.
//
// Two fleets of up to six units lie on the night sea, the attacker's above with their bows to the right, the
// other's below. Slots are 1 to 6 and 7 to 12, three in front and three behind. Everything on the water
// stands in one field, so that shots cross it: torpedoes run under the hulls, shells and planes over them.
class CombatBackground : public GameBaseUILayer {
public:
    static constexpr int kSlots = 12, kBuffs = 6;

    bool init() override;
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void onFrame(float elapsed) override;
    void visit(Renderer& renderer) override;
    bool hasPictures() const { return !_pictures; }  // until then what it covers stays in sight

    // --- The start: first what to show, then one of the two.
    void setInfo(const GameFightOne& fight, FightHost* host = nullptr) {
        _fight = fight;
        _host = host;
    }
    void PlayVsAni();
    void Guid_PlayVsAni();  // the guide runs "vsAni" when it comes to it, and nobody skips
    void onVsAniOver(Node*);
    void updateShowPKStart(float);
    void showSkipButton(float);

    // --- The replay (CombatReplay.cpp)
    void playPKAniList(bool showsNumbers);
    void HitRedAni(int side);
    void ShockAni(float delay);

    // --- The end (CombatResult.cpp)
    void onSkipPK(Node*, int);
    void onBackButton1(Node*, int);
    void updateShowPKOver(float);
    void showPKOver();
    void updateShowPKReport(float);
    void showPKReport();

private:
    // A stack of ships with all that plays on it.
    struct ShipUnit {
        Ref<ShipNode> ship;
        Ref<EffectNode> ani, exAni;  // its shots and hits; what lies on it for longer
        Ref<ShipPKStateNode> state;
        Ref<Node> fire;
        int atFirst = 0, ships = 0;
    };
    // What has to end before the replay goes on.
    enum class Waiting { Nothing, Attack, Effect, Hit, Numbers };

    void refreshView();
    void begin();
    void showFighter(int side, const FighterInfo& fighter);
    void addUnit(int slot, const FighterInfo::Ship& ship);
    void addWaves();
    Ref<EffectNode> addEffect(std::string_view layout, Point place, int z, int tag);

    ShipUnit* unit(int slot);
    Point placeOf(int slot) const;  // of its water line, in the field
    float pace() const;
    bool play(const FightEntry& entry, bool showsNumbers);
    void playAttack(const FightItem& item, int index);
    void playStun(const FightItem& item);
    bool playFollowUp(const FightItem& item);
    void playHit(const FightItem& item, int index, bool isFirst);
    void showDamage(const FightItem& item, int index, bool isFirst, bool isFirstLoss);
    void shoot(const FightItem& item);
    void setShips(int slot, int ships);
    void goOn();
    void updateWaitOver(float);
    void aniNotify_ATKOver(const Payload& payload);
    void aniNotify_DEFOver(const Payload& payload);
    void aniNotify_PKStateOver(const Payload& payload);
    void aniNotify_CutscenesOver(const Payload& payload);
    void aniNotify_ShipAniOver(const Payload& payload);
    void aniNotify_ShipDieAniOver(const Payload& payload);
    // The posted node, when it is one of this show's.
    FightNode* own(const Payload& payload) const;

    void endReplay();
    void showOutcome();
    void showResult(std::string_view layout, bool won);

    std::unique_ptr<Preparation> _pictures;  // until it shows
    std::size_t _sounds = 0;                 // that stand ready
    bool _beginsByItself = false;

    GameFightOne _fight;
    FightHost* _host = nullptr;
    ReplayList _replay;
    int _result = 0;  // the engine's: below 0 it refused the battle
    std::size_t _pkRound = 0;
    Waiting _waiting = Waiting::Nothing;
    bool _isOver = false;

    std::array<ShipUnit, kSlots + 1> _units;  // by slot
    Ref<Node> _field;
    std::array<Ref<EffectNode>, 6> _columns;  // three on the left, three on the right
    Ref<CombatCutscenes> _cutscenes;

    Member<ControlButton> _skip;
    std::array<Member<Label>, 2> _names, _levels;
    std::array<std::array<Member<Sprite>, kBuffs>, 2> _buffs;
    Member<Label> _round;
    std::array<Member<Label>, kSlots + 1> _counts;
    std::array<Member<Sprite>, kSlots + 1> _plates;
    std::array<Member<Sprite>, 2> _redFlashes;
    Member<Sprite> _upperEdge, _lowerEdge;
};
