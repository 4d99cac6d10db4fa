#pragma once

#include <string>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/UI/Arena/Ranking.h"
#include "game/UI/Shared/ReplyListener.h"

class RewardButton;

// The arena's first page: how the player stands there, what yesterday's place brings, and whom he can
// challenge.
class Arena_Info : public GameBaseUILayer, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void playerChanged(const ServerReply& reply) override;

    void RefreshArenaInfo();
    void RefreshRewardState();

    void InfoButton(Node* sender, int event);
    void G5Button(Node* sender, int event);
    void RewardButton(Node* sender, int event);
    void NoticeButton(Node* sender, int event);

private:
    void updateTime(float elapsed);
    void showFightsLeft();

    Ref<RowList> _opponents;
    Member<Sprite> _medal;
    Member<Label> _rank, _name, _level, _fights, _countdown, _yesterday;
    Member<ControlButton> _speedUp, _reward;
    Member<Node> _cells;  // what yesterday's place brings
};

// An opponent: a tap on the row shows his card.
class Arena_challenge_piece : public GameBaseUILayer {
public:
    static constexpr float kHeight = 105;

    void bind(LayoutBinder& layout) override;
    void RefreshPieceInfo(bool canFight, const GamePlayerArena::ArenaEntry& opponent, int placesUp);
    void AttackButton(Node* sender, int event);
    void InfoButton(Node* sender, int event);

private:
    bool _canFight = false;
    GamePlayerArena::ArenaEntry _opponent;
    Member<Sprite> _medal, _up;
    Member<Label> _rank, _name, _level, _placesUp;
    Member<ControlButton> _attack;
};

// The second page: all who fight here.
class Arena_Rank : public GameBaseUILayer, public ReplyListener {
public:
    void onNodeLoaded() override;
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;
    void askFirst(float);     // for what it does not have yet
    void RefreshArenaRank();  // after a fight, with the rows that are held

private:

    Ranking _ranking;
};

// The reward of a rank in the arena: crystals and an item.
class RedemptionCodeReward : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshArenaInfo(std::string_view reward);  // rank, item id, crystals
    void QuitButton(Node* sender, int event);
};
