#pragma once

#include "game/UI/Items/PropsSceneLayer.h"

// The limited-time shop: what the server sells cheaper just now.
class PropsTimeLayer : public PropsSceneLayer {
public:
    void onNodeLoaded() override;
    void showPage(int number) override;
    void playerChanged(const ServerReply& reply) override;
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;

    void market_all_node(float elapsed);

protected:
    std::vector<Entry> entries(int kind) const override;
    const char* emptyKey(int kind) const override;

private:
    void askAgain(float);

    bool _isKnown = false;
};
