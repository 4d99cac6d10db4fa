#pragma once

#include <vector>

#include "engine/scene/Node.h"

namespace engine {

// Shows its children only inside a convex polygon, given in its own space; none set shows everything.
class ClippingNode : public Node {
public:
    static Ref<ClippingNode> create() { return engine::create<ClippingNode>(); }

    void setPolygon(std::vector<Point> corners) { corners_ = std::move(corners); }
    void setRectangle(Rect rect);
    const std::vector<Point>& polygon() const { return corners_; }
    bool clipsAway(Point worldPoint) const override;
    void visit(Renderer& renderer) override;

private:
    std::vector<Point> corners_;
};

}  // namespace engine
