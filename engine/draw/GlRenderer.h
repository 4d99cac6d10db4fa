#pragma once

#include "engine/draw/Packing.h"
#include "engine/draw/Renderer.h"

namespace engine {

// Draws with OpenGL ES 2. One exists at a time, made and destroyed while its context is current.
//
// A frame is gathered whole and handed to the driver at its end; what an opaque picture over the whole window
// hides is not drawn. Clipping cuts the quads themselves, so it needs no call of its own; small pictures and
// glyphs share a texture, so that most screens are one call, and one more for each large picture.
class GlRenderer : public Renderer {
public:
    GlRenderer();
    ~GlRenderer() override;
    static GlRenderer* current();
    // The system has taken the context and given a new one: everything is made anew on its next use.
    void contextLost();

    void begin(Size designSize, Size pixels);
    void end();
    Picture readFrame() const;  // as last drawn
    // The node alone, as it stands, on nothing. Also in the middle of a frame.
    Picture capture(Node& node);

    void quad(const Affine& toWorld, const std::array<Vertex, 4>& corners, Texture* texture) override;
    bool prepare(Frame& frame) override;
    void pushClip(const Affine& toWorld, std::span<const Point> corners) override;
    void popClip() override { --batch_.clipsOpen; }
    bool shows(const Affine& toWorld, Rect rect) const override;

private:
    struct Corner {
        Point position, place;  // on the texture, see DrawingProgram.h
        std::array<std::uint8_t, 4> color;
    };
    using Quad = std::array<Corner, 4>;  // counter-clockwise, in points of the scene
    // Quads one after the other that show the same texture.
    struct Call {
        Texture* texture;
        std::size_t first;  // quad
    };
    struct Clip {
        std::vector<Point> corners;  // none: nothing shows
        Rect box;                    // around them
        bool isBox = false;          // and nothing else

        bool hides(Rect rect) const;
    };
    // What is gathered for one target. The lists keep their room from frame to frame.
    struct Batch {
        std::vector<Corner> corners;  // four for each quad
        std::vector<Call> calls;
        std::vector<Clip> clips;
        std::size_t clipsOpen = 0;
    };
    // A texture that small pictures share.
    struct Page {
        Ref<Texture> texture;
        Packing packing;
        int height;
    };

    enum class Shown { Nothing, Part, Whole };

    const Clip& clip() const { return batch_.clipsOpen ? batch_.clips[batch_.clipsOpen - 1] : window_; }
    Shown shownOf(const Quad& quad, Rect box) const;  // how much of it lies inside the clip
    bool fillsWindow(const Quad& quad, Rect box) const;
    void add(Quad quad);
    void addCut(const Quad& quad);
    Texture* whiteTexture();
    void choose(Texture* texture);
    void flush();
    void readCornersFrom(std::size_t quad);
    void draw(const Call& call, std::size_t end);
    Ref<Texture> makeTexture(int width, int height, const std::uint8_t* pixels);
    Page& newPage();
    void forgetTextures(unsigned usedBefore);

    Batch batch_;
    Clip window_;
    std::vector<Corner> cut_, spareCorners_;
    std::vector<Point> sparePoints_;
    Size designSize_, toDriver_, pixels_;
    unsigned corners_ = 0, order_ = 0, program_ = 0;  // the driver's handles
    std::size_t cornersFrom_ = 0;                     // quad
    unsigned frame_ = 1;
    std::vector<Ref<Texture>> textures_;
    std::vector<Page> pages_;
    int pageSide_ = 4096;
};

}  // namespace engine
