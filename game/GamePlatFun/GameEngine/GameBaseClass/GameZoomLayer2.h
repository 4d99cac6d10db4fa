#pragma once

#include "engine/draw/ClippingNode.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Layer.h"

// One large picture behind a window of the screen: a finger drags it, two fingers zoom it, and it always
// covers the window. It moves only while a finger moves.
class GameZoomLayer2 : public Layer {
public:
    static Ref<GameZoomLayer2> create() { return engine::create<GameZoomLayer2>(); }

    // The picture by its file or frame name, and the part of the screen that shows it.
    void initLayerWithFile(std::string_view picture, Rect viewRect, float minZoom, float maxZoom,
                           int touchPriority);
    // What lies on the map is a child of its picture.
    Sprite* content() const { return _content; }

    void setExTouchEnabeld(bool enabled) { setTouchEnabled(enabled); }
    bool isHeld() const { return _fingers > 0; }
    void setContentOffsetPos(Point position);  // held within the limits
    Point getContentOffsetPos() const;
    void ctZoom(float scale);

    // The nearest place that leaves the window covered.
    Point getContentMovePos(Point position) const;
    // The place after a zoom: an edge that has come into the screen goes back to its border, and a side that
    // covers it follows the offset.
    Point getCTLayerOffsetPos(Point position, Rect box, Point offset) const;
    // Smooths the way of the fingers' middle; what it gave before may be taken off.
    Point getFiltering(Point point, bool subtract);

    void onTouchesBegan(const Touches& touches) override;
    void onTouchesMoved(const Touches& touches) override;
    void onTouchesEnded(const Touches& touches) override;

private:
    // Two fingers as they lie on the screen.
    struct Pinch {
        Point middle;
        float distance = 0;
    };
    enum class Turn { Undecided, Falling, Rising };

    static Pinch pinchOf(const Touches& touches);
    bool leavesOut(float step);
    void zoomBy(float factor, Point follow);

    Ref<Sprite> _content;
    std::size_t _fingers = 0;
    Rect _view;
    float _minZoom = 1, _maxZoom = 1;
    Pinch _last;  // of the last move that counted
    bool _pinched = false;
    Point _filtered;
    // The sideways steps of the fingers' middle: which way they went first, and the last one.
    Turn _turn = Turn::Undecided;
    float _firstStep = 0, _lastStep = 0;
};
