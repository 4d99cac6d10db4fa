#pragma once

#include "engine/draw/Renderer.h"

namespace engine {

// Draws with OpenGL ES 2. One exists at a time, made and destroyed while its context is current.
//
// A frame is gathered whole and handed to the driver at its end. Clipping cuts the triangles themselves, so
// it needs no call of its own; small pictures and glyphs share textures, so most of a screen is one call.
class GlRenderer : public Renderer {
public:
    GlRenderer();
    ~GlRenderer() override;
    static GlRenderer* current();
    // Tells one graphics context from the next; 0 without any.
    static int contextNumber();
    // The system has taken the context and given a new one: everything is made anew on its next use.
    void contextLost();

    void begin(Size designSize, Size pixels);
    void end();
    Picture readFrame() const;  // as last drawn
    // The node alone, as it stands, on nothing. Also in the middle of a frame.
    Picture capture(Node& node);

    void quad(const Affine& toWorld, const std::array<Vertex, 4>& corners, Texture* texture,
              ShaderProgram* program) override;
    bool prepare(Frame& frame) override;
    void pushClip(const std::vector<Point>& corners) override;
    void popClip() override;

private:
    struct Corner {
        Point position, uv;
        std::array<std::uint8_t, 4> color;
    };
    struct Call {
        Texture* texture;
        unsigned program;
        std::size_t first;  // corner
    };
    // What is gathered for one target.
    struct Batch {
        std::vector<Corner> corners;
        std::vector<Call> calls;
        std::vector<std::vector<Point>> clips;
    };
    struct Shelf {
        int y, height, used;
    };
    struct Page {
        Ref<Texture> texture;
        std::vector<Shelf> shelves;
        int top = 0;
    };

    enum class Shown { Nothing, Part, Whole };

    Shown shownOf(const Corner (&quad)[4]) const;  // of it inside the clip
    void addCut(const Corner (&quad)[4]);
    Texture* whiteTexture();
    void choose(Texture* texture, ShaderProgram* program);
    Corner onScreen(const Corner& corner) const;
    void flush();
    Ref<Texture> makeTexture(int width, int height, const std::uint8_t* pixels);
    Page& newPage();
    Point place(Page*& page, int width, int height);
    void forgetTextures();

    Batch batch_;
    Size designSize_, pixels_;
    unsigned buffer_ = 0;
    Ref<ShaderProgram> usual_;
    std::vector<Ref<Texture>> textures_;
    std::vector<Page> pages_;
    int pageSide_ = 2048;
};

}  // namespace engine
