/*
 * Checks two rules of the node tree: how children are ordered, and that a schedule ticks once for
 * each second of a long step.
 */
#include <gmock/gmock.h>

#include "tests/support/Stage.h"

using testing::ElementsAre;

namespace {

TEST(NodeTree, ChildrenStandByZThenByOrderOfAdding) {
    auto parent = Node::create();
    for (int tag : {1, 2, 3, 4}) parent->addChild(Node::create(), tag == 2 ? -1 : 0, tag);
    auto tags = [&] {
        std::vector<int> found;
        for (auto& child : parent->children()) found.push_back(child->tag());
        return found;
    };
    EXPECT_THAT(tags(), ElementsAre(2, 1, 3, 4));
    parent->getChildByTag(1)->setZOrder(5);
    EXPECT_THAT(tags(), ElementsAre(2, 3, 4, 1));
    // Coming back to 0 counts as a new arrival, so tag 1 now stands behind 3 and 4.
    parent->getChildByTag(1)->setZOrder(0);
    EXPECT_THAT(tags(), ElementsAre(2, 3, 4, 1));
}

class Ticker : public Node {
public:
    void tick(float) { ++ticks; }
    int ticks = 0;
};

TEST(Timers, AnHourHas3600Seconds) {
    Stage stage;
    auto ticker = stage.add(make<Ticker>());
    ticker->schedule(&Ticker::tick, 1);
    // One long step must not swallow any ticks.
    stage.step(3600);
    EXPECT_EQ(ticker->ticks, 3600);
}

}  // namespace
