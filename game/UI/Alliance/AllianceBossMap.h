#pragma once

#include <array>
#include <string_view>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "engine/widget/ScrollView.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/Contest.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/SeaRoute.h"

// How one stage of the elite challenge stands: whether it has been beaten today, and the ships that are left
// in its six stacks.
struct AllianceStageStatus {
    static constexpr std::size_t kWidth = 19;
    explicit AllianceStageStatus(std::string_view text);
    int left() const;

    bool isBeaten = false;
    std::array<int, 6> ships{};
};

// The sea of the elite challenge: twenty stages that all members wear down together. While it shows
// it asks now and then how they stand, since others fight too.
class AllianceBossMap : public GameBaseUINode, public ReplyListener, public Contest {
public:
    static constexpr int kTag = 9777;

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void onEnter() override;
    void setVisible(bool visible) override;
    void playerChanged(const ServerReply& reply) override;
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;
    void fightIsOver() override { setVisible(true); }

    void CreateMap();
    void RefreshInfo(std::string_view status);
    static std::string shipPNG(int stage);
    static Point getshipPosition(int stage);
    void CloseButton(Node* sender, int event);

private:
    void ask(float);
    void lookForNews(float);
    void showFightsToday();
    void lookAt(int stage);

    Ref<ScrollView> _view;
    Ref<Layer> _sea;
    Ref<SeaRoute> _route;
    Member<Label> _fights;
    bool _hasShown = false;
};

// A stage: its flagship and what is left of the enemy, or the box that it has left behind.
class AllianceShipNode : public GameBaseUINode {
public:
    enum State { Stands = 1, Shut, Opened };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override { _button->standsFor(_picture); }
    void RefreshLayer(const AllianceStageStatus& status, int stage);
    void ShipButton(Node* sender, int event);
    State state() const { return _state; }

private:
    State _state = Stands;
    AllianceStageStatus _status{""};
    int _stage = 1;
    Member<ControlButton> _button;
    Member<Sprite> _picture, _glow;
    Member<Node> _bar, _left;
    Member<Label> _number, _name;
    Member<NineSlice> _plate;  // as wide as the name needs
};
