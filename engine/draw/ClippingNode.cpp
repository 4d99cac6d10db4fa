/*
 * Draws a node's children through a convex polygon by pushing it onto the renderer's clips around
 * the ordinary visit; with no corners set, the visit goes through unchanged and no point is
 * clipped away.
 */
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
    // The corners stay in node space and the renderer turns them to world space. Without the
    // matching pop, nodes drawn later would be cut as well.
    renderer.pushClip(renderer.transform * toParent(), corners_);
    Node::visit(renderer);
    renderer.popClip();
}

}  // namespace engine
