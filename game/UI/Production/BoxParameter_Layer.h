#pragma once

#include "game/UI/Shared/Cards.h"

// What the next level of the shared building asks for.
class BoxParameter_Layer : public GameBaseUINode {
public:
    static constexpr int kTag = 1201;  // on the panels of buildings

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override { refreshParameter(); }
    void refreshParameter();

private:
    NeedList _needs;
};
