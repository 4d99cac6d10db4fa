#include "app/shots/Walker.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameElementNode.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Main/IslandMap.h"

namespace {

// The nearest one in the middle of the view, with a factory or without. Those far behind are not free yet.
bool tapPlot(bool isBuilt) {
    const Rect middle{{100, 220}, {420, 480}};
    const auto& plots = Walker::game()->planetMap()->children();
    for (auto child = plots.rbegin(); child != plots.rend(); ++child) {
        auto* plot = dynamic_cast<GameElementNode*>(child->get());
        if (!plot || (player().playerBuildingInfo.levelOf(plot->tag() - IslandMap::kTagPlot) > 0) != isBuilt)
            continue;
        const Point place = middleOf(*plot->tapButton());
        if (middle.contains(place)) return Walker::tap(place);
    }
    return false;
}

}  // namespace

// The island's plots and what stands on them.
Chapter plotsChapter() {
    return {
        "plots",
        true,
        {
            {"plots", [] { return Walker::enterPort() && Walker::tap("button"); }},
            {"factory", [] { return tapPlot(true); }},
            {"factory-removed", [] { return Walker::tap("Box3RemoveButton"); }},
            {"plot", [] { return Walker::tap("QuitButton") && Walker::tap("Box3Close") && tapPlot(false); }},
            {"plot-factory", [] { return Walker::tapRow("Boxlist", 1); }},
            {"plot-taken", [] { return Walker::tap("Box3BuildButton"); }},
        }};
}
