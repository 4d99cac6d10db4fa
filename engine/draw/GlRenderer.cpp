#include "engine/draw/GlRenderer.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <cstddef>
#include <cstring>

#include "engine/base/Log.h"
#include "engine/draw/Polygon.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

constexpr int kLargestPage = 2048;
constexpr int kPagesAtStart = 3;          // a session fills them; making one may take longer than a frame
constexpr int kMostPixels = 25'000'000;   // of all textures; beyond it those that nobody shows are given back
constexpr unsigned kKeptFrames = 120;     // how long a texture counts as shown
constexpr int kSharedPixels = 512 * 512;  // larger pictures have a texture of their own
constexpr std::size_t kQuadsAtOnce = 65536 / 4;  // as many as the driver's short numbers can name

GlRenderer* currentRenderer = nullptr;
int contexts = 0;

bool isOpaque(const Picture& picture) {
    for (std::size_t alpha = 3; alpha < picture.pixels.size(); alpha += 4)
        if (picture.pixels[alpha] < 255) return false;
    return true;
}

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
    GLint largest = kLargestPage;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largest);
    pageSide_ = std::min(largest, kLargestPage);
    for (int page = 0; page < kPagesAtStart; ++page) newPage();
}

GlRenderer::~GlRenderer() {
    forgetTextures(frame_ + 1);
    const unsigned buffers[] = {corners_, order_};
    glDeleteBuffers(2, buffers);
    for (unsigned program : programs_) glDeleteProgram(program);
    currentRenderer = nullptr;
}

GlRenderer* GlRenderer::current() { return currentRenderer; }

int GlRenderer::contextNumber() { return currentRenderer ? contexts : 0; }

void GlRenderer::contextLost() {
    ++contexts;
    programs_ = {};
    corners_ = order_ = 0;
    for (const Ref<Texture>& texture : textures_) texture->handle = 0;
    textures_.clear();
    pages_.clear();
}

// Their pictures are packed anew when something shows them again.
void GlRenderer::forgetTextures(unsigned usedBefore) {
    const auto isOld = [&](const Ref<Texture>& texture) { return texture->usedInFrame < usedBefore; };
    for (const Ref<Texture>& texture : textures_) {
        if (!isOld(texture)) continue;
        glDeleteTextures(1, &texture->handle);
        texture->handle = 0;
    }
    std::erase_if(pages_, [&](const Page& page) { return isOld(page.texture); });
    std::erase_if(textures_, isOld);
}

// --- Textures

Ref<Texture> GlRenderer::makeTexture(int width, int height, const std::uint8_t* pixels) {
    auto texture = make<Texture>();
    texture->pixels = width * height;
    texture->usedInFrame = frame_;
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
        frame.texture->isOpaque = isOpaque(picture);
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

// --- Clipping

namespace {

constexpr auto kItself = [](Point point) { return point; };

// But for what cutting has rounded.
bool isUpright(const std::vector<Point>& corners) {
    constexpr float kRounding = 0.001f;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const Point side = corners[(i + 1) % corners.size()] - corners[i];
        if (std::abs(side.x) > kRounding && std::abs(side.y) > kRounding) return false;
    }
    return corners.size() == 4;
}

bool isOutside(Rect rect, Rect box) {
    return rect.right() <= box.left() || rect.left() >= box.right() || rect.top() <= box.bottom() ||
           rect.bottom() >= box.top();
}

}  // namespace

void GlRenderer::pushClip(const Affine& toWorld, std::span<const Point> corners) {
    if (batch_.clipsOpen == batch_.clips.size()) batch_.clips.emplace_back();
    const std::vector<Point>& outer = clip().corners;
    Clip& inner = batch_.clips[batch_.clipsOpen++];
    inner.corners.clear();
    for (Point corner : corners) inner.corners.push_back(toWorld.apply(corner));
    polygon::makeCounterClockwise(inner.corners);
    const auto between = [](Point a, Point b, float t) { return a + (b - a) * t; };
    for (std::size_t i = 0; i < outer.size(); ++i)
        polygon::cut(inner.corners, sparePoints_, outer[i], outer[(i + 1) % outer.size()], kItself, between);
    if (outer.empty()) inner.corners.clear();
    if (inner.corners.size() < 3) inner.corners.clear();
    inner.box = inner.corners.empty() ? Rect{} : polygon::boxAround(inner.corners, kItself);
    inner.isBox = isUpright(inner.corners);
}

bool GlRenderer::shows(const Affine& toWorld, Rect rect) const {
    const Point corners[] = {toWorld.apply(rect.origin), toWorld.apply({rect.right(), rect.bottom()}),
                             toWorld.apply({rect.left(), rect.top()}),
                             toWorld.apply({rect.right(), rect.top()})};
    return !isOutside(polygon::boxAround(corners, kItself), clip().box);
}

GlRenderer::Shown GlRenderer::shownOf(const Quad& quad) const {
    const Rect box = polygon::boxAround(quad, [](const Corner& corner) { return corner.position; });
    const Rect seen = clip().box;
    if (isOutside(box, seen)) return Shown::Nothing;
    if (clip().isBox) {
        const bool isInside = box.left() >= seen.left() && box.right() <= seen.right() &&
                              box.bottom() >= seen.bottom() && box.top() <= seen.top();
        return isInside ? Shown::Whole : Shown::Part;
    }
    Shown shown = Shown::Whole;
    const std::vector<Point>& corners = clip().corners;
    for (std::size_t edge = 0; edge < corners.size(); ++edge) {
        int inside = 0;
        for (const Corner& corner : quad)
            inside +=
                polygon::side(corners[edge], corners[(edge + 1) % corners.size()], corner.position) >= 0;
        if (inside == 0) return Shown::Nothing;
        if (inside < 4) shown = Shown::Part;
    }
    return shown;
}

bool GlRenderer::fillsWindow(const Quad& quad) const {
    constexpr float kRounding = 0.1f;  // less than reaches the middle of a pixel
    const auto contains = [&](Rect rect) {
        return rect.left() <= kRounding && rect.bottom() <= kRounding &&
               rect.right() >= designSize_.width - kRounding && rect.top() >= designSize_.height - kRounding;
    };
    const bool isUpright =
        quad[0].position.x == quad[3].position.x && quad[0].position.y == quad[1].position.y;
    return isUpright &&
           contains(polygon::boxAround(quad, [](const Corner& corner) { return corner.position; })) &&
           clip().isBox && contains(clip().box);
}

// --- Gathering

void GlRenderer::quad(const Affine& toWorld, const std::array<Vertex, 4>& corners, Texture* texture) {
    static constexpr int around[] = {0, 1, 3, 2};
    Quad quad;
    for (int i = 0; i < 4; ++i) {
        const Vertex& vertex = corners[around[i]];
        quad[i] = {toWorld.apply(vertex.position), vertex.uv, grey ? kGrey : 0, vertex.color};
    }
    const Shown shown = shownOf(quad);
    if (shown == Shown::Nothing) return;
    const bool isPlain = !texture;
    if (isPlain) texture = whiteTexture();
    const bool isOpaque =
        (isPlain || texture->isOpaque) &&
        std::ranges::all_of(quad, [](const Corner& corner) { return corner.color[3] == 255; });
    if (isOpaque && fillsWindow(quad)) {
        batch_.runs.clear();
        batch_.corners.clear();
    }
    const Point across = quad[2].position - quad[0].position;
    choose(texture, std::abs(across.x * across.y));
    if (isPlain)
        for (Corner& corner : quad) corner.place = texture->white;
    if (shown == Shown::Part) return addCut(quad);
    for (const Corner& corner : quad) add(corner);
}

// In the driver's -1 to 1.
void GlRenderer::add(const Corner& corner) {
    Corner& added = batch_.corners.emplace_back(corner);
    added.position = {corner.position.x / designSize_.width * 2 - 1,
                      corner.position.y / designSize_.height * 2 - 1};
}

void GlRenderer::addCut(const Quad& quad) {
    const auto between = [](const Corner& a, const Corner& b, float t) {
        Corner corner{a.position + (b.position - a.position) * t, a.place + (b.place - a.place) * t,
                      a.texture, a.color};
        for (int i = 0; i < 4; ++i)
            corner.color[i] = static_cast<std::uint8_t>(a.color[i] + (b.color[i] - a.color[i]) * t);
        return corner;
    };
    const auto position = [](const Corner& corner) { return corner.position; };
    const std::vector<Point>& around = clip().corners;
    cut_.assign(quad.begin(), quad.end());
    for (std::size_t edge = 0; edge < around.size() && !cut_.empty(); ++edge)
        polygon::cut(cut_, spareCorners_, around[edge], around[(edge + 1) % around.size()], position,
                     between);
    // Two triangles make a quad; a last one alone is a quad with two corners in one place.
    for (std::size_t i = 1; i + 1 < cut_.size(); i += 2)
        for (std::size_t corner : {std::size_t{0}, i, i + 1, std::min(i + 2, cut_.size() - 1)})
            add(cut_[corner]);
}

// Any shared texture has a white spot: the last one in use costs no new call.
Texture* GlRenderer::whiteTexture() {
    for (auto run = batch_.runs.rbegin(); run != batch_.runs.rend(); ++run)
        if (run->texture->white.x >= 0) return run->texture;
    return pages_.empty() ? newPage().texture : pages_.front().texture;
}

void GlRenderer::choose(Texture* texture, float area) {
    texture->usedInFrame = frame_;
    if (batch_.runs.empty() || batch_.runs.back().texture != texture)
        batch_.runs.push_back({texture, batch_.corners.size() / 4, 0, 0});
    Run& run = batch_.runs.back();
    run.area += area;
    run.largest = std::max(run.largest, area);
}

// Small runs that take turns share a call, which draws from up to four textures. What covers much has one with its
// texture alone, since drivers may read every texture of a call for every pixel.
void GlRenderer::makeCalls() {
    constexpr float kMuch = 60'000, kMuchOfOne = 20'000;  // square points
    constexpr std::size_t kFewest = 4;  // runs: to change the program costs more than a call
    std::vector<Run>& runs = batch_.runs;
    runs.push_back({nullptr, batch_.corners.size() / 4, 2 * kMuch, 0});
    for (std::size_t run = 0, next; run + 1 < runs.size(); run = next) {
        Call call{{runs[run].texture}, runs[run].first, 0};
        const auto takes = [&](const Run& other) {
            if (other.area > kMuch || other.largest > kMuchOfOne) return false;
            for (Texture*& texture : call.textures) {
                if (!texture) texture = other.texture;
                if (texture == other.texture) return true;
            }
            return false;
        };
        for (next = run; takes(runs[next]);) ++next;
        if (next - run < kFewest) {
            call.textures = {runs[run].texture};
            next = run + 1;
        }
        call.end = runs[next].first;
        for (std::size_t i = run; i < next; ++i) {
            const auto number = std::ranges::find(call.textures, runs[i].texture) - call.textures.begin();
            if (number == 0) continue;
            for (std::size_t corner = runs[i].first * 4; corner < runs[i + 1].first * 4; ++corner)
                batch_.corners[corner].texture += static_cast<float>(number);
        }
        batch_.calls.push_back(call);
    }
}

// --- Drawing

void GlRenderer::begin(Size designSize, Size pixels) {
    designSize_ = designSize;
    pixels_ = pixels;
    pixelsPerPoint = pixels.height / designSize.height;
    transform = {};
    window_.corners.assign(
        {{}, {designSize.width, 0}, {designSize.width, designSize.height}, {0, designSize.height}});
    window_.box = {{}, designSize};
    window_.isBox = true;
    ++frame_;
    int held = 0;
    for (const Ref<Texture>& texture : textures_) held += texture->pixels;
    if (held > kMostPixels && frame_ > kKeptFrames) forgetTextures(frame_ - kKeptFrames);
    glViewport(0, 0, static_cast<int>(pixels.width), static_cast<int>(pixels.height));
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

void GlRenderer::end() {
    makeCalls();
    drawCalls = static_cast<int>(batch_.calls.size());
    flush();
}

void GlRenderer::flush() {
    if (!order_) {
        std::vector<std::uint16_t> order;
        for (std::size_t quad = 0; quad < kQuadsAtOnce; ++quad)
            for (int corner : {0, 1, 2, 0, 2, 3})
                order.push_back(static_cast<std::uint16_t>(quad * 4 + corner));
        glGenBuffers(1, &order_);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, order_);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(order.size() * sizeof order[0]),
                     order.data(), GL_STATIC_DRAW);
        glGenBuffers(1, &corners_);
    }
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, order_);
    glBindBuffer(GL_ARRAY_BUFFER, corners_);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(batch_.corners.size() * sizeof(Corner)),
                 batch_.corners.data(), GL_STREAM_DRAW);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    readCornersFrom(0);
    for (const Call& call : batch_.calls) draw(call);
    if (unsigned error = glGetError()) log::error("the graphics driver reports error 0x%04X", error);
    batch_.runs.clear();
    batch_.calls.clear();
    batch_.corners.clear();
}

// The driver's numbers count corners from this quad on. Once for all calls of nearly every frame: to tell it
// anew costs more than a call.
void GlRenderer::readCornersFrom(std::size_t quad) {
    cornersFrom_ = quad;
    const auto attribute = [&](unsigned part, int count, unsigned type, bool isShare, std::size_t offset) {
        glEnableVertexAttribArray(part);
        glVertexAttribPointer(part, count, type, isShare, sizeof(Corner),
                              reinterpret_cast<const void*>(quad * 4 * sizeof(Corner) + offset));
    };
    attribute(kPosition, 2, GL_FLOAT, false, offsetof(Corner, position));
    attribute(kTexturePlace, 3, GL_FLOAT, false, offsetof(Corner, place));  // with the texture's number
    attribute(kColor, 4, GL_UNSIGNED_BYTE, true, offsetof(Corner, color));
}

void GlRenderer::draw(const Call& call) {
    int textures = 0;
    for (; textures < kTexturesAtOnce && call.textures[textures]; ++textures) {
        glActiveTexture(static_cast<unsigned>(GL_TEXTURE0 + textures));
        glBindTexture(GL_TEXTURE_2D, call.textures[textures]->handle);
    }
    glActiveTexture(GL_TEXTURE0);
    if (textures > 2) textures = kTexturesAtOnce;
    unsigned& program = programs_[textures];
    if (!program) program = buildDrawingProgram(textures);
    glUseProgram(program);
    for (std::size_t first = call.first; first < call.end;) {
        const std::size_t start = first / kQuadsAtOnce * kQuadsAtOnce;
        if (start != cornersFrom_) readCornersFrom(start);
        const std::size_t quads = std::min(call.end, start + kQuadsAtOnce) - first;
        glDrawElements(GL_TRIANGLES, static_cast<int>(quads * 6), GL_UNSIGNED_SHORT,
                       reinterpret_cast<const void*>((first - start) * 6 * sizeof(std::uint16_t)));
        first += quads;
    }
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
        makeCalls();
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
