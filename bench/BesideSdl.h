/*
 * Measures the engine's frames against SDL's renderer drawing the same quads. BesideSdl poses as a
 * renderer of the engine: look() has the director draw the scene into it once, which records quads
 * in pixels with their clips, and frame() then replays that list in a second window. Both windows
 * have a GL context of their own on the same thread, so whatever makes SDL's current must hand
 * ours back. FrameTimes collects the times of either side.
 */
#pragma once

#include <GLES2/gl2.h>
#include <SDL.h>

#include <map>

#include "bench/Measure.h"
#include "engine/draw/Polygon.h"

// Of a frame, in milliseconds: all threads until the picture is there, and the main one until the driver has all that
// it needs.
class FrameTimes {
public:
    // The main thread's time is read before glFinish, so that waiting for the driver doesn't count
    // for it; the time of all threads is read after, when the picture is done.
    void add(const std::function<void()>& frame) {
        const double all = processorMilliseconds(), main = threadMilliseconds();
        frame();
        main_.push_back(threadMilliseconds() - main);
        glFinish();
        all_.push_back(processorMilliseconds() - all);
    }
    // A median, so that a few slow frames hardly move the result.
    double all() const { return median(all_); }
    double main() const { return median(main_); }

private:
    std::vector<double> all_, main_;
};

// The same pictures of a frame, drawn by SDL's own renderer in a window of its own: what the engine's frames
// are measured against.
class BesideSdl : public Renderer {
public:
    // Our window and context are noted first, because creating the renderer makes SDL's own
    // context current. That one is picked up right after, and ours is put back at the end. The
    // hints must be set before the renderer is created, or they come too late for it.
    BesideSdl() : ours_(SDL_GL_GetCurrentWindow()), context_(SDL_GL_GetCurrentContext()) {
        SDL_GetWindowSize(ours_, &width_, &height_);
        SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
        SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
        window_ = SDL_CreateWindow("beside", 0, 0, width_, height_, SDL_WINDOW_OPENGL);
        renderer_ = SDL_CreateRenderer(window_, -1, SDL_RENDERER_ACCELERATED);
        contextOfSdl_ = SDL_GL_GetCurrentContext();
        // For colours already multiplied by their alpha: the source is added whole, and what lies
        // below is kept by one minus the source's alpha.
        blend_ = SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                            SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                            SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
        SDL_GL_MakeCurrent(ours_, context_);
    }
    // The renderer goes before its window and takes its textures along, so textures_ needs no
    // cleaning up of its own.
    ~BesideSdl() override {
        SDL_DestroyRenderer(renderer_);
        SDL_DestroyWindow(window_);
        SDL_GL_MakeCurrent(ours_, context_);
    }

    // The running scene as it stands.
    void look() {
        // Starts from empty lists, so looking again replaces the old scene. With a window 1136
        // pixels high and a scene of 568 points, a point is 2 pixels.
        quads_.clear();
        clips_.clear();
        pixelsPerPoint = static_cast<float>(height_) / Director::sharedDirector()->windowSize().height;
        Director::sharedDirector()->draw(*this);
    }
    // What has been looked at, once more.
    void frame(FrameTimes& times) {
        // The contexts are changed outside the measured part, so the switch is charged to neither
        // side.
        SDL_GL_MakeCurrent(window_, contextOfSdl_);
        times.add([this] { draw(); });
        SDL_GL_MakeCurrent(ours_, context_);
    }

    void quad(const Affine& toWorld, const std::array<Vertex, 4>& corners, Texture* texture) override {
        // The texture comes from the frame that prepare() was given last, so prepare() has to come
        // before a textured quad. A quad without a texture keeps null and is drawn in plain
        // colour.
        Quad quad{texture ? packed(*frame_) : nullptr, {}, {}, false};
        float left = 1e9f, right = -1e9f, bottom = 1e9f, top = -1e9f;
        for (int i = 0; i < 4; ++i) {
            const Point place = toWorld.apply(corners[i].position);
            left = std::min(left, place.x), right = std::max(right, place.x);
            bottom = std::min(bottom, place.y), top = std::max(top, place.y);
            const auto& color = corners[i].color;
            // The engine counts y from the bottom and SDL from the top, so the height is turned
            // round.
            quad.corners[i] = {
                {place.x * pixelsPerPoint, static_cast<float>(height_) - place.y * pixelsPerPoint},
                {color[0], color[1], color[2], color[3]},
                {corners[i].uv.x, corners[i].uv.y}};
        }
        // Without a clip the whole window is what is seen. A quad that lies outside, or only
        // touches the edge, is left out.
        const Rect seen = clips_.empty() ? Rect{{}, Director::sharedDirector()->windowSize()} : clips_.back();
        if (right <= seen.left() || left >= seen.right() || top <= seen.bottom() || bottom >= seen.top())
            return;
        // Only a quad that reaches over the edge of its clip needs SDL to cut it; one wholly
        // inside is drawn without, which saves changes of state between quads.
        quad.isCut = !clips_.empty() && (left < seen.left() || right > seen.right() ||
                                         bottom < seen.bottom() || top > seen.top());
        // SDL wants the upper left corner: at one pixel to the point and a height of 1136, a clip
        // from y 100 to 300 begins at 836 and is 200 high.
        quad.clip = {static_cast<int>(seen.left() * pixelsPerPoint),
                     height_ - static_cast<int>(seen.top() * pixelsPerPoint),
                     static_cast<int>(seen.size.width * pixelsPerPoint),
                     static_cast<int>(seen.size.height * pixelsPerPoint)};
        quads_.push_back(quad);
    }
    bool prepare(Frame& frame) override {
        frame_ = &frame;
        return GlRenderer::current()->prepare(frame);
    }
    // A turned clip becomes the upright box around it. Each entry is already cut down to the one
    // below it, so the last alone tells what is seen: 80 to 150 inside 0 to 100 leaves 80 to 100.
    // Boxes that don't meet get a width or height of 0, not a negative one.
    void pushClip(const Affine& toWorld, std::span<const Point> corners) override {
        Rect box = polygon::boxAround(corners, [&](Point corner) { return toWorld.apply(corner); });
        if (!clips_.empty()) {
            const Rect outer = clips_.back();
            const Point low{std::max(box.left(), outer.left()), std::max(box.bottom(), outer.bottom())};
            const Point high{std::min(box.right(), outer.right()), std::min(box.top(), outer.top())};
            box = {low, {std::max(0.0f, high.x - low.x), std::max(0.0f, high.y - low.y)}};
        }
        clips_.push_back(box);
    }
    void popClip() override { clips_.pop_back(); }
    // Nothing is held back here; quad() sorts out what can't be seen.
    bool shows(const Affine&, Rect) const override { return true; }

private:
    struct Quad {
        SDL_Texture* texture;
        std::array<SDL_Vertex, 4> corners;
        SDL_Rect clip;
        bool isCut;
    };

    // One texture of SDL's for each of ours, filled with something: what is on it costs the same.
    SDL_Texture* packed(const Frame& frame) {
        // A reference to the entry in the map, so that the assignment below fills it and the next
        // quad with this texture finds it.
        SDL_Texture*& texture = textures_[frame.texture.get()];
        if (texture) return texture;
        // A shared texture is taken to be square and gets its side from the number of its pixels:
        // 1,048,576 give 1024. One that isn't shared is as large as its frame.
        const bool isShared = frame.texture->white.x >= 0;
        const int side = isShared ? static_cast<int>(std::lround(std::sqrt(frame.texture->pixels))) : 0;
        const int width = isShared ? side : static_cast<int>(frame.size.width);
        const int height = isShared ? side : static_cast<int>(frame.size.height);
        texture =
            SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
        const std::vector<std::uint8_t> pixels(std::size_t(width) * height * 4, 128);
        SDL_UpdateTexture(texture, nullptr, pixels.data(), width * 4);
        SDL_SetTextureBlendMode(texture, blend_);
        SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
        // Making the texture has left SDL's context current, while the engine is still in the
        // middle of drawing with ours.
        SDL_GL_MakeCurrent(ours_, context_);
        return texture;
    }

    void draw() {
        // Two triangles that share the edge between corners 1 and 2, which suits corners given in
        // rows: 0 and 1, then 2 and 3.
        static constexpr int kOrder[] = {0, 1, 2, 1, 3, 2};
        SDL_SetRenderDrawColor(renderer_, 0, 0, 0, 255);
        SDL_RenderClear(renderer_);
        SDL_SetRenderDrawBlendMode(renderer_, blend_);
        bool isClipping = false;
        for (const Quad& quad : quads_) {
            // The clip is set for a quad that is cut and lifted at the next one that isn't; runs
            // of uncut quads leave it alone.
            if (quad.isCut || isClipping) SDL_RenderSetClipRect(renderer_, quad.isCut ? &quad.clip : nullptr);
            isClipping = quad.isCut;
            SDL_RenderGeometry(renderer_, quad.texture, quad.corners.data(), 4, kOrder, 6);
        }
        if (isClipping) SDL_RenderSetClipRect(renderer_, nullptr);
        // With batching on, SDL may hold the commands back; the flush brings them into the time
        // that is being measured.
        SDL_RenderFlush(renderer_);
    }

    SDL_Window *ours_, *window_ = nullptr;
    SDL_GLContext context_, contextOfSdl_ = nullptr;
    SDL_Renderer* renderer_ = nullptr;
    SDL_BlendMode blend_{};
    int width_ = 0, height_ = 0;
    const Frame* frame_ = nullptr;
    std::map<const Texture*, SDL_Texture*> textures_;
    std::vector<Quad> quads_;
    std::vector<Rect> clips_;
};

// Whole frames of ours and of SDL's in turn, so that both meet the same machine.
inline void printBesideSdl(Window& window, const char* name,
                           const std::function<void(int frame)>& before = {}) {
    constexpr int kFrames = 100;
    BesideSdl beside;
    // Once and before the measuring: SDL's times hold only the drawing of the recorded quads,
    // while ours hold the whole frame and whatever `before` does.
    beside.look();
    FrameTimes ours, sdl;
    for (int i = 0; i < kFrames; ++i) {
        ours.add([&] {
            if (before) before(i);
            window.frame(1.0f / 60);
        });
        beside.frame(sdl);
    }
    // The second and fourth numbers are ratios and not milliseconds: 2 ms of ours against 4 of
    // SDL's print 0.50, and less than 1 means that ours took less.
    std::printf("%s: %.2f ms of the processor, %.2f of SDL's renderer; on the main thread %.2f ms, %.2f\n",
                name, ours.all(), ours.all() / sdl.all(), ours.main(), ours.main() / sdl.main());
}
