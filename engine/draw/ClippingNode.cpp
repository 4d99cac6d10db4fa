#include "engine/draw/ClippingNode.h"

#include "engine/draw/Polygon.h"
#include "engine/draw/Renderer.h"

namespace engine {

void ClippingNode::setRectangle(Rect rect) {
    setPolygon({{rect.left(), rect.bottom()},
                {rect.right(), rect.bottom()},
                {rect.right(), rect.top()},
                {rect.left(), rect.top()}});
}

bool ClippingNode::clipsAway(Point worldPoint) const {
    return !corners_.empty() && !polygon::contains(corners_, toNodeSpace(worldPoint));
}

void ClippingNode::visit(Renderer& renderer) {
    if (corners_.empty()) {
        Node::visit(renderer);
        return;
    }
    Affine toWorld = renderer.transform * toParent();
    std::vector<Point> corners;
    corners.reserve(corners_.size());
    for (Point corner : corners_) corners.push_back(toWorld.apply(corner));
    renderer.pushClip(corners);
    Node::visit(renderer);
    renderer.popClip();
}

}  // namespace engine
