#pragma once

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RowList.h"

// The VIP levels from the player's own on: what each brings, and how far the next one is.
class VIPLayer : public GameBaseUILayer, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void playerChanged(const ServerReply& reply) override;

    void RefreshVipLayer();
    void RechargeButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);

private:
    Member<Label> _level;
    Ref<RowList> _cards;
};

class VIPPiece : public GameBaseUINode {
public:
    static constexpr float kHeight = 245;

    void bind(LayoutBinder& layout) override;
    void RefreshPiece(int level);
    // On the card of the present level only.
    void RefreshVipProgress(int current, int span, int done);

private:
    int _level = 0;
    Member<Label> _title, _privileges, _progress;
    Member<Sprite> _filling;
    Member<NineSlice> _groove;
};
