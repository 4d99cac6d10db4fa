#include "engine/draw/GlRenderer.h"

#include <GLES2/gl2.h>

#include <cstddef>
#include <cstring>

#include "engine/base/Log.h"
#include "engine/draw/Polygon.h"
#include "engine/draw/ShaderProgram.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

constexpr int kLargestPage = 2048;
constexpr int kMostPixels = 25'000'000;   // of all textures; beyond it they are made anew, as they are needed
constexpr int kSharedPixels = 512 * 512;  // larger pictures have a texture of their own

GlRenderer* currentRenderer = nullptr;
int contexts = 0;

// The picture with its outermost pixels repeated around it, so that nothing of its neighbours shows at its
// edges.
Picture withBorder(const Picture& picture) {
    Picture result(picture.width + 2, picture.height + 2);
    for (int y = 0; y < result.height; ++y) {
        const std::uint8_t* from =
            &picture.pixels[std::size_t(std::clamp(y - 1, 0, picture.height - 1)) * picture.width * 4];
        std::uint8_t* to = &result.pixels[std::size_t(y) * result.width * 4];
        std::memcpy(to, from, 4);
        std::memcpy(to + 4, from, std::size_t(picture.width) * 4);
        std::memcpy(to + 4 * (picture.width + 1), from + 4 * (picture.width - 1), 4);
    }
    return result;
}

}  // namespace

GlRenderer::GlRenderer() {
    currentRenderer = this;
    ++contexts;
    usual_ = make<ShaderProgram>(
        "usual", "void main() { gl_FragColor = v_fragmentColor * texture2D(u_texture, v_texCoord); }");
    GLint largest = kLargestPage;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largest);
    pageSide_ = std::min(largest, kLargestPage);
}

GlRenderer::~GlRenderer() {
    forgetTextures();
    if (buffer_) glDeleteBuffers(1, &buffer_);
    usual_ = nullptr;
    currentRenderer = nullptr;
}

GlRenderer* GlRenderer::current() { return currentRenderer; }

int GlRenderer::contextNumber() { return currentRenderer ? contexts : 0; }

void GlRenderer::contextLost() {
    ++contexts;
    buffer_ = 0;
    for (const Ref<Texture>& texture : textures_) texture->handle = 0;
    textures_.clear();
    pages_.clear();
}

void GlRenderer::forgetTextures() {
    for (const Ref<Texture>& texture : textures_) {
        glDeleteTextures(1, &texture->handle);
        texture->handle = 0;
    }
    textures_.clear();
    pages_.clear();
}

// --- Textures

Ref<Texture> GlRenderer::makeTexture(int width, int height, const std::uint8_t* pixels) {
    auto texture = make<Texture>();
    texture->pixels = width * height;
    glGenTextures(1, &texture->handle);
    glBindTexture(GL_TEXTURE_2D, texture->handle);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    textures_.push_back(texture);
    return texture;
}

GlRenderer::Page& GlRenderer::newPage() {
    Page page;
    page.texture = makeTexture(pageSide_, pageSide_, nullptr);
    constexpr int spot = 4;
    const std::vector<std::uint8_t> white(spot * spot * 4, 255);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, spot, spot, GL_RGBA, GL_UNSIGNED_BYTE, white.data());
    float middle = spot / 2.0f / static_cast<float>(pageSide_);
    page.texture->white = {middle, middle};
    page.top = spot;
    pages_.push_back(std::move(page));
    return pages_.back();
}

// Pictures stand in rows of about their height.
Point GlRenderer::place(Page*& page, int width, int height) {
    for (Page& known : pages_) {
        for (Shelf& shelf : known.shelves) {
            if (shelf.height < height || shelf.height > height + 8 + height / 4) continue;
            if (shelf.used + width > pageSide_) continue;
            page = &known;
            Point at{static_cast<float>(shelf.used), static_cast<float>(shelf.y)};
            shelf.used += width;
            return at;
        }
    }
    page = nullptr;
    for (Page& known : pages_)
        if (!page && known.top + height <= pageSide_) page = &known;
    if (!page) page = &newPage();
    Shelf shelf{page->top, height, width};
    page->top += height;
    page->shelves.push_back(shelf);
    return {0, static_cast<float>(shelf.y)};
}

bool GlRenderer::prepare(Frame& frame) {
    if (frame.texture && frame.texture->handle) return true;
    if (frame.broken) return false;
    Picture picture = frame.load();
    frame.broken = picture.empty();
    if (frame.broken) return false;
    if (picture.width * picture.height > kSharedPixels ||
        std::max(picture.width, picture.height) + 2 > pageSide_) {
        frame.texture = makeTexture(picture.width, picture.height, picture.pixels.data());
        frame.uv = {{0, 0}, {1, 1}};
        return true;
    }
    Picture bordered = withBorder(picture);
    Page* page = nullptr;
    Point at = place(page, bordered.width, bordered.height);
    glBindTexture(GL_TEXTURE_2D, page->texture->handle);
    glTexSubImage2D(GL_TEXTURE_2D, 0, static_cast<int>(at.x), static_cast<int>(at.y), bordered.width,
                    bordered.height, GL_RGBA, GL_UNSIGNED_BYTE, bordered.pixels.data());
    const float texel = 1 / static_cast<float>(pageSide_);
    frame.texture = page->texture;
    frame.uv = {{(at.x + 1) * texel, (at.y + 1) * texel},
                {static_cast<float>(picture.width) * texel, static_cast<float>(picture.height) * texel}};
    return true;
}

// --- Gathering

void GlRenderer::pushClip(const std::vector<Point>& corners) {
    std::vector<Point> clip = corners;
    polygon::makeCounterClockwise(clip);
    if (!batch_.clips.empty()) {
        const std::vector<Point>& outer = batch_.clips.back();
        for (std::size_t i = 0; i < outer.size(); ++i)
            polygon::cut(
                clip, outer[i], outer[(i + 1) % outer.size()], [](Point p) { return p; },
                [](Point a, Point b, float t) { return a + (b - a) * t; });
        if (outer.empty()) clip.clear();
    }
    if (clip.size() < 3) clip.clear();
    batch_.clips.push_back(std::move(clip));
}

void GlRenderer::popClip() { batch_.clips.pop_back(); }

void GlRenderer::choose(Texture* texture, ShaderProgram* program) {
    unsigned handle = program ? program->handle() : 0;
    if (!handle) handle = usual_->handle();
    if (!batch_.calls.empty() && batch_.calls.back().texture == texture &&
        batch_.calls.back().program == handle)
        return;
    batch_.calls.push_back({texture, handle, batch_.corners.size()});
}

// From points of the scene to the driver's -1 to 1.
GlRenderer::Corner GlRenderer::onScreen(const Corner& corner) const {
    return {{corner.position.x / designSize_.width * 2 - 1, corner.position.y / designSize_.height * 2 - 1},
            corner.uv,
            corner.color};
}

void GlRenderer::quad(const Affine& toWorld, const std::array<Vertex, 4>& corners, Texture* texture,
                      ShaderProgram* program) {
    const bool plain = !texture;
    if (plain) texture = whiteTexture();
    static constexpr int around[] = {0, 1, 3, 2};
    Corner quad[4];
    for (int i = 0; i < 4; ++i) {
        const Vertex& vertex = corners[around[i]];
        quad[i] = {toWorld.apply(vertex.position), plain ? texture->white : vertex.uv, vertex.color};
    }
    const Shown shown = shownOf(quad);
    if (shown == Shown::Nothing) return;
    choose(texture, program);
    if (shown == Shown::Part) return addCut(quad);
    const Corner a = onScreen(quad[0]), b = onScreen(quad[1]), c = onScreen(quad[2]), d = onScreen(quad[3]);
    batch_.corners.insert(batch_.corners.end(), {a, b, c, a, c, d});
}

// Any shared texture has a white spot: the one in use costs no new call.
Texture* GlRenderer::whiteTexture() {
    if (!batch_.calls.empty() && batch_.calls.back().texture->white.x >= 0)
        return batch_.calls.back().texture;
    return pages_.empty() ? newPage().texture : pages_.back().texture;
}

GlRenderer::Shown GlRenderer::shownOf(const Corner (&quad)[4]) const {
    if (batch_.clips.empty()) return Shown::Whole;
    const std::vector<Point>& clip = batch_.clips.back();
    if (clip.empty()) return Shown::Nothing;
    Shown shown = Shown::Whole;
    for (std::size_t edge = 0; edge < clip.size(); ++edge) {
        int inside = 0;
        for (const Corner& corner : quad)
            inside += polygon::side(clip[edge], clip[(edge + 1) % clip.size()], corner.position) >= 0;
        if (inside == 0) return Shown::Nothing;
        if (inside < 4) shown = Shown::Part;
    }
    return shown;
}

void GlRenderer::addCut(const Corner (&quad)[4]) {
    auto between = [](const Corner& a, const Corner& b, float t) {
        Corner corner{a.position + (b.position - a.position) * t, a.uv + (b.uv - a.uv) * t, a.color};
        for (int i = 0; i < 4; ++i)
            corner.color[i] = static_cast<std::uint8_t>(a.color[i] + (b.color[i] - a.color[i]) * t);
        return corner;
    };
    auto position = [](const Corner& corner) { return corner.position; };
    const std::vector<Point>& clip = batch_.clips.back();
    std::vector<Corner> rest(quad, quad + 4);
    for (std::size_t edge = 0; edge < clip.size() && !rest.empty(); ++edge)
        polygon::cut(rest, clip[edge], clip[(edge + 1) % clip.size()], position, between);
    for (std::size_t i = 2; i < rest.size(); ++i)
        for (std::size_t corner : {std::size_t{0}, i - 1, i})
            batch_.corners.push_back(onScreen(rest[corner]));
}

// --- Drawing

void GlRenderer::begin(Size designSize, Size pixels) {
    designSize_ = designSize;
    pixels_ = pixels;
    pixelsPerPoint = pixels.height / designSize.height;
    transform = {};
    int held = 0;
    for (const Ref<Texture>& texture : textures_) held += texture->pixels;
    if (held > kMostPixels) forgetTextures();
    glViewport(0, 0, static_cast<int>(pixels.width), static_cast<int>(pixels.height));
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

void GlRenderer::end() {
    drawCalls = static_cast<int>(batch_.calls.size());
    flush();
}

void GlRenderer::flush() {
    std::vector<Call>& calls = batch_.calls;
    std::vector<Corner>& corners = batch_.corners;
    if (!buffer_) glGenBuffers(1, &buffer_);
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(Corner)), corners.data(),
                 GL_STREAM_DRAW);
    auto attribute = [](unsigned index, int count, unsigned type, bool share, std::size_t offset) {
        glEnableVertexAttribArray(index);
        glVertexAttribPointer(index, count, type, share, sizeof(Corner),
                              reinterpret_cast<const void*>(offset));
    };
    attribute(0, 2, GL_FLOAT, false, offsetof(Corner, position));
    attribute(1, 4, GL_UNSIGNED_BYTE, true, offsetof(Corner, color));
    attribute(2, 2, GL_FLOAT, false, offsetof(Corner, uv));
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    unsigned program = 0;
    for (std::size_t i = 0; i < calls.size(); ++i) {
        std::size_t end = i + 1 < calls.size() ? calls[i + 1].first : corners.size();
        if (calls[i].program != program) glUseProgram(program = calls[i].program);
        glBindTexture(GL_TEXTURE_2D, calls[i].texture->handle);
        glDrawArrays(GL_TRIANGLES, static_cast<int>(calls[i].first), static_cast<int>(end - calls[i].first));
    }
    if (unsigned error = glGetError()) log::error("the graphics driver reports error 0x%04X", error);
    calls.clear();
    corners.clear();
}

Picture GlRenderer::readFrame() const {
    Picture picture(static_cast<int>(pixels_.width), static_cast<int>(pixels_.height));
    std::vector<std::uint8_t> upsideDown(picture.pixels.size());
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.data());
    const std::size_t row = std::size_t(picture.width) * 4;
    for (int y = 0; y < picture.height; ++y)
        std::memcpy(&picture.pixels[row * y], &upsideDown[row * (picture.height - 1 - y)], row);
    return picture;
}

Picture GlRenderer::capture(Node& node) {
    Batch around = std::exchange(batch_, {});
    const Affine transformAround = std::exchange(transform, {});
    GLint targetAround = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &targetAround);

    Ref<Texture> canvas =
        makeTexture(static_cast<int>(pixels_.width), static_cast<int>(pixels_.height), nullptr);
    unsigned target = 0;
    glGenFramebuffers(1, &target);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, canvas->handle, 0);
    Picture picture;
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE) {
        glViewport(0, 0, static_cast<int>(pixels_.width), static_cast<int>(pixels_.height));
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);
        node.visit(*this);
        flush();
        picture = readFrame();
    }
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<unsigned>(targetAround));
    glDeleteFramebuffers(1, &target);
    glDeleteTextures(1, &canvas->handle);
    std::erase(textures_, canvas);
    transform = transformAround;
    batch_ = std::move(around);
    return picture;
}

bool savePicture(Node& node, const std::string& path) {
    GlRenderer* renderer = GlRenderer::current();
    if (!renderer) {
        log::error("%s: there is no graphics context to draw with", path);
        return false;
    }
    return writePng(path, renderer->capture(node));
}

}  // namespace engine
