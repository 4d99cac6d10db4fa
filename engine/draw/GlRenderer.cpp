/*
 * Gathers a frame's quads as corners in one list, with a new call wherever the texture changes,
 * and gives them to the driver in flush(). begin() must come first, as it sets the window, the
 * scale and the frame's number; quads and clips follow, then end(). Each quad is turned to world
 * space, checked against the innermost clip, and dropped, cut or added whole. prepare() puts
 * pictures on shared pages or textures of their own. A texture handle of 0 tells a frame that it
 * must be prepared again.
 */
#include "engine/draw/GlRenderer.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <cstring>
#include <utility>

#include "engine/base/Log.h"
#include "engine/draw/DrawingProgram.h"
#include "engine/draw/Polygon.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

constexpr int kPageSide = 4096;         // as wide as the driver allows up to this
constexpr int kFirstPageHeight = 3072;  // holds what a session shows; the others are made when it is full
constexpr int kNextPageHeight = 1024;
constexpr int kMostPixels = 25'000'000;   // of all textures; beyond it those that nobody shows are given back
constexpr unsigned kKeptFrames = 120;     // how long a texture counts as shown
constexpr int kSharedPixels = 512 * 512;  // larger pictures have a texture of their own
// Each quad has four corners, so 16384 quads use the numbers 0 to 65535.
constexpr std::size_t kQuadsAtOnce = 65536 / 4;  // as many as the driver's short numbers can name

GlRenderer* currentRenderer = nullptr;

bool isOpaque(const Picture& picture) {
    for (std::size_t alpha = 3; alpha < picture.pixels.size(); alpha += 4)
        if (picture.pixels[alpha] < 255) return false;
    return true;
}

// With its outermost pixels repeated around it, so that nothing of its neighbours shows at its edges.
Picture withBorder(const Picture& picture) {
    Picture result(picture.width + 2, picture.height + 2);
    for (int y = 0; y < result.height; ++y) {
        // Rows are held inside the picture: one of 3 rows is copied as 0, 0, 1, 2, 2. The picture
        // must not be empty, which prepare() has ruled out before.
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

// Needs a current graphics context, since it asks the driver for its limit and makes the first
// page at once.
GlRenderer::GlRenderer() {
    currentRenderer = this;
    GLint largest = kPageSide;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largest);
    pageSide_ = std::min(largest, kPageSide);
    newPage();
}

GlRenderer::~GlRenderer() {
    // One past the present frame makes every texture count as old, so all are deleted.
    forgetTextures(frame_ + 1);
    const unsigned buffers[] = {corners_, order_};
    glDeleteBuffers(2, buffers);
    glDeleteProgram(program_);
    currentRenderer = nullptr;
}

GlRenderer* GlRenderer::current() { return currentRenderer; }

// The driver's objects went with the context, so nothing is deleted here and only the numbers are
// dropped. Frames still hold their textures and see from the handle 0 that these are gone;
// buffers, program and pages are made again when needed.
void GlRenderer::contextLost() {
    corners_ = order_ = program_ = 0;
    for (const Ref<Texture>& texture : textures_) texture->handle = 0;
    textures_.clear();
    pages_.clear();
}

// Their frames are prepared anew when something shows them again.
void GlRenderer::forgetTextures(unsigned usedBefore) {
    const auto isOld = [&](const Ref<Texture>& texture) { return texture->usedInFrame < usedBefore; };
    for (const Ref<Texture>& texture : textures_) {
        if (!isOld(texture)) continue;
        glDeleteTextures(1, &texture->handle);
        // Frames may still hold this texture, and prepare() goes by the handle.
        texture->handle = 0;
    }
    // The page goes with its texture, or new pictures would be packed onto a deleted one.
    std::erase_if(pages_, [&](const Page& page) { return isOld(page.texture); });
    std::erase_if(textures_, isOld);
}

// --- Textures

Ref<Texture> GlRenderer::makeTexture(int width, int height, const std::uint8_t* pixels) {
    // Leaves the new texture bound, which newPage() relies on. Null pixels reserve the room
    // without filling it.
    auto texture = make<Texture>();
    texture->pixels = width * height;
    texture->usedInFrame = frame_;
    glGenTextures(1, &texture->handle);
    glBindTexture(GL_TEXTURE_2D, texture->handle);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    // OpenGL ES 2 samples textures whose sides are no powers of two only when clamped and without
    // mipmaps, and pictures come in any size.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    textures_.push_back(texture);
    return texture;
}

GlRenderer::Page& GlRenderer::newPage() {
    const int height = std::min(pages_.empty() ? kFirstPageHeight : kNextPageHeight, pageSide_);
    pages_.push_back({makeTexture(pageSide_, height, nullptr), {pageSide_, height}, height});
    Page& page = pages_.back();
    constexpr int spot = 4;
    const std::vector<std::uint8_t> white(spot * spot * 4, 255);
    // The spot is reserved before any picture and written at 0, 0, so the packing has to give its
    // first piece there.
    page.packing.place(spot, spot);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, spot, spot, GL_RGBA, GL_UNSIGNED_BYTE, white.data());
    // The middle of the spot, 2 pixels in, so that smoothing between neighbouring pixels meets
    // only white. On a page 4096 wide this is 2/4096 across.
    page.texture->white = {spot / 2.0f / static_cast<float>(pageSide_),
                           spot / 2.0f / static_cast<float>(height)};
    return page;
}

// Costs nothing while the frame's texture lives. A frame whose pixels could not be had is marked
// and not loaded again. Otherwise the picture gets its own texture or a place on a page, and uv
// tells where.
bool GlRenderer::prepare(Frame& frame) {
    if (frame.texture && frame.texture->handle) return true;
    if (frame.broken) return false;
    Picture picture = frame.load();
    frame.broken = picture.empty();
    if (frame.broken) return false;
    // The 2 is for the border. Height is held against the lower kind of page, since any page may
    // have to take the picture: with pages 1024 high, one of 1023 rows gets its own texture.
    if (picture.width * picture.height > kSharedPixels || picture.width + 2 > pageSide_ ||
        picture.height + 2 > std::min(kNextPageHeight, pageSide_)) {
        frame.texture = makeTexture(picture.width, picture.height, picture.pixels.data());
        frame.texture->isOpaque = isOpaque(picture);
        frame.uv = {{0, 0}, {1, 1}};
        return true;
    }
    Picture bordered = withBorder(picture);
    std::optional<Point> at;
    Page* page = nullptr;
    for (std::size_t i = 0; !at; ++i) {
        // Older pages are tried first, so that gaps left on them are filled before another page is
        // made.
        page = i < pages_.size() ? &pages_[i] : &newPage();
        at = page->packing.place(bordered.width, bordered.height);
    }
    glBindTexture(GL_TEXTURE_2D, page->texture->handle);
    glTexSubImage2D(GL_TEXTURE_2D, 0, static_cast<int>(at->x), static_cast<int>(at->y), bordered.width,
                    bordered.height, GL_RGBA, GL_UNSIGNED_BYTE, bordered.pixels.data());
    const Size texel{1 / static_cast<float>(pageSide_), 1 / static_cast<float>(page->height)};
    frame.texture = page->texture;
    // Skips the border: a picture placed at 10 starts at pixel 11. Pages differ in height, so the
    // shares are reckoned from this page's own.
    frame.uv = {
        {(at->x + 1) * texel.width, (at->y + 1) * texel.height},
        {static_cast<float>(picture.width) * texel.width, static_cast<float>(picture.height) * texel.height}};
    return true;
}

// --- Clipping

namespace {

constexpr auto kItself = [](Point point) { return point; };

// A rectangle along the axes, but for what cutting has rounded.
bool isBox(const std::vector<Point>& corners) {
    constexpr float kRounding = 0.001f;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const Point side = corners[(i + 1) % corners.size()] - corners[i];
        if (std::abs(side.x) > kRounding && std::abs(side.y) > kRounding) return false;
    }
    return corners.size() == 4;
}

}  // namespace

// An empty clip hides everything, and touching edges count as hidden. Only boxes are compared, so
// under a slanted clip a "no" may still turn out to show nothing.
bool GlRenderer::Clip::hides(Rect rect) const {
    return corners.empty() || rect.right() <= box.left() || rect.left() >= box.right() ||
           rect.top() <= box.bottom() || rect.bottom() >= box.top();
}

void GlRenderer::pushClip(const Affine& toWorld, std::span<const Point> corners) {
    // Closed clips stay in the list and are used again with their memory. Growing comes first,
    // because it could move the clip that outer refers to.
    if (batch_.clipsOpen == batch_.clips.size()) batch_.clips.emplace_back();
    // Taken before the new clip counts as open, while clip() still gives the one around it.
    const std::vector<Point>& outer = clip().corners;
    Clip& inner = batch_.clips[batch_.clipsOpen++];
    inner.corners.clear();
    for (Point corner : corners) inner.corners.push_back(toWorld.apply(corner));
    // A mirroring transform turns the order round, and both the cutting and shownOf() take the
    // inside to be on one fixed side of each edge.
    polygon::makeCounterClockwise(inner.corners);
    const auto between = [](Point a, Point b, float t) { return a + (b - a) * t; };
    // Cut along each edge of the clip around it, so a nested clip can only narrow what is seen.
    for (std::size_t i = 0; i < outer.size(); ++i)
        polygon::cut(inner.corners, sparePoints_, outer[i], outer[(i + 1) % outer.size()], kItself, between);
    // With nothing around it the loop has cut nothing, so the new clip is emptied here. Fewer than
    // three corners enclose no area.
    if (outer.empty() || inner.corners.size() < 3) inner.corners.clear();
    inner.box = inner.corners.empty() ? Rect{} : polygon::boxAround(inner.corners, kItself);
    inner.isBox = isBox(inner.corners);
}

// Tests the upright box around the turned rectangle: it may say yes for something just out of
// sight, but not no for something visible.
bool GlRenderer::shows(const Affine& toWorld, Rect rect) const {
    const Point corners[] = {toWorld.apply(rect.origin), toWorld.apply({rect.right(), rect.bottom()}),
                             toWorld.apply({rect.left(), rect.top()}),
                             toWorld.apply({rect.right(), rect.top()})};
    return !clip().hides(polygon::boxAround(corners, kItself));
}

// Against a box, comparing boxes is enough. Against another shape each edge is asked: four corners
// outside one edge hide the quad, and four inside all edges leave it whole. Part is the careful
// answer in between, and cutting may still leave nothing of it.
GlRenderer::Shown GlRenderer::shownOf(const Quad& quad, Rect box) const {
    if (clip().hides(box)) return Shown::Nothing;
    if (clip().isBox) {
        const Rect seen = clip().box;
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

bool GlRenderer::fillsWindow(const Quad& quad, Rect box) const {
    constexpr float kRounding = 0.1f;  // less than reaches the middle of a pixel
    const auto contains = [&](Rect rect) {
        return rect.left() <= kRounding && rect.bottom() <= kRounding &&
               rect.right() >= designSize_.width - kRounding && rect.top() >= designSize_.height - kRounding;
    };
    // Only a quad with upright sides fills the box around it. The comparison is exact, and a
    // missed case merely costs the saving.
    const bool isUpright =
        quad[0].position.x == quad[3].position.x && quad[0].position.y == quad[1].position.y;
    return isUpright && contains(box) && clip().isBox && contains(clip().box);
}

// --- Gathering

void GlRenderer::quad(const Affine& toWorld, const std::array<Vertex, 4>& corners, Texture* texture) {
    // Corners arrive row by row and are put in order around the quad, as cutting and the two
    // triangles in flush() need them.
    static constexpr int around[] = {0, 1, 3, 2};
    Quad quad;
    for (int i = 0; i < 4; ++i) {
        const Vertex& vertex = corners[around[i]];
        quad[i] = {toWorld.apply(vertex.position), vertex.uv, vertex.color};
        if (grey) quad[i].place.x += kGrey;
    }
    const Rect box = polygon::boxAround(quad, [](const Corner& corner) { return corner.position; });
    const Shown shown = shownOf(quad, box);
    if (shown == Shown::Nothing) return;
    const bool isPlain = !texture;
    if (isPlain) texture = whiteTexture();
    // Only an unclipped view of full alpha can replace what was gathered: one see-through corner
    // or a texture with holes would let the background show.
    const bool hidesWhatIsBehind =
        (isPlain || texture->isOpaque) &&
        std::ranges::all_of(quad, [](const Corner& corner) { return corner.color[3] == 255; });
    if (hidesWhatIsBehind && fillsWindow(quad, box)) {
        // Everything gathered so far lies behind this quad and need not be drawn. This must happen
        // before choose(), which notes the new call's start from the number of corners.
        batch_.calls.clear();
        batch_.corners.clear();
    }
    choose(texture);
    if (isPlain)
        for (Corner& corner : quad) corner.place = texture->white;
    if (shown == Shown::Part) return addCut(quad);
    add(quad);
}

// In the driver's -1 to 1.
void GlRenderer::add(Quad quad) {
    // With a window 800 wide the factor is 0.0025, so x = 600 becomes 0.5.
    for (Corner& corner : quad)
        corner.position = {corner.position.x * toDriver_.width - 1, corner.position.y * toDriver_.height - 1};
    batch_.corners.insert(batch_.corners.end(), quad.begin(), quad.end());
}

// Cuts the quad along every clip edge, working out place and colour anew at each cut, then splits
// what is left into quads that share its first corner. Five corners 0 to 4 give 0, 1, 2, 3 and
// then 0, 3, 4, 4. Fewer than three give nothing.
void GlRenderer::addCut(const Quad& quad) {
    const auto between = [](const Corner& a, const Corner& b, float t) {
        Corner corner{a.position + (b.position - a.position) * t, a.place + (b.place - a.place) * t, a.color};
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
        add({cut_[0], cut_[i], cut_[i + 1], cut_[std::min(i + 2, cut_.size() - 1)]});
}

// Any shared texture has a white spot: the last one in use costs no new call.
Texture* GlRenderer::whiteTexture() {
    for (auto call = batch_.calls.rbegin(); call != batch_.calls.rend(); ++call)
        if (call->texture->white.x >= 0) return call->texture;
    return pages_.empty() ? newPage().texture : pages_.front().texture;
}

// Marks the texture as shown and opens a call when it differs from the last one. A call notes only
// its first quad and runs to where the next begins, so this comes before the quad's corners are
// added.
void GlRenderer::choose(Texture* texture) {
    texture->usedInFrame = frame_;
    if (batch_.calls.empty() || batch_.calls.back().texture != texture)
        batch_.calls.push_back({texture, batch_.corners.size() / 4});
}

// --- Drawing

void GlRenderer::begin(Size designSize, Size pixels) {
    designSize_ = designSize;
    toDriver_ = {2 / designSize.width, 2 / designSize.height};
    pixels_ = pixels;
    pixelsPerPoint = pixels.height / designSize.height;
    transform = {};
    // Listed counter-clockwise like the pushed clips, which are cut along these edges.
    window_.corners.assign(
        {{}, {designSize.width, 0}, {designSize.width, designSize.height}, {0, designSize.height}});
    window_.box = {{}, designSize};
    window_.isBox = true;
    ++frame_;
    int held = 0;
    for (const Ref<Texture>& texture : textures_) held += texture->pixels;
    // The second test keeps the subtraction from running below zero: at frame 50 it would wrap to
    // a huge number and forget everything. At frame 500, textures last used before 380 go. Nothing
    // is gathered yet, so no call loses its texture.
    if (held > kMostPixels && frame_ > kKeptFrames) forgetTextures(frame_ - kKeptFrames);
    glViewport(0, 0, static_cast<int>(pixels.width), static_cast<int>(pixels.height));
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

void GlRenderer::end() {
    // Counted before flush() empties the batch.
    drawCalls = static_cast<int>(batch_.calls.size());
    flush();
}

void GlRenderer::flush() {
    // The order of corners is the same for all quads, so it is made once and again after a lost
    // context. Quad 1 gives 4, 5, 6, 4, 6, 7.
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
    // Colours are expected already multiplied by their alpha, so they are added as they are.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    if (!program_) program_ = buildDrawingProgram();
    glUseProgram(program_);
    // The corner buffer must be bound by now, because the driver ties the attributes to the buffer
    // bound at this moment.
    readCornersFrom(0);
    for (std::size_t call = 0; call < batch_.calls.size(); ++call) {
        const bool isLast = call + 1 == batch_.calls.size();
        draw(batch_.calls[call], isLast ? batch_.corners.size() / 4 : batch_.calls[call + 1].first);
    }
    if (unsigned error = glGetError()) log::error("the graphics driver reports error 0x%04X", error);
    batch_.calls.clear();
    batch_.corners.clear();
}

// The driver's numbers count corners from this quad on. Once for all calls of nearly every frame: to tell it
// anew costs more than a call.
void GlRenderer::readCornersFrom(std::size_t quad) {
    cornersFrom_ = quad;
    const auto attribute = [&](unsigned part, int count, unsigned type, bool isShare, std::size_t offset) {
        glEnableVertexAttribArray(part);
        // With a buffer bound, the pointer is an offset in bytes into it. Colours are read as
        // shares, so 255 arrives as 1.
        glVertexAttribPointer(part, count, type, isShare, sizeof(Corner),
                              reinterpret_cast<const void*>(quad * 4 * sizeof(Corner) + offset));
    };
    attribute(kPosition, 2, GL_FLOAT, false, offsetof(Corner, position));
    attribute(kTexturePlace, 2, GL_FLOAT, false, offsetof(Corner, place));
    attribute(kColor, 4, GL_UNSIGNED_BYTE, true, offsetof(Corner, color));
}

void GlRenderer::draw(const Call& call, std::size_t end) {
    glBindTexture(GL_TEXTURE_2D, call.texture->handle);
    for (std::size_t first = call.first; first < end;) {
        // Calls are split where the short numbers run out. For quads 16000 to 17000 the first
        // round starts at 0 and draws 384, and the second reads from 16384 and draws the other
        // 616.
        const std::size_t start = first / kQuadsAtOnce * kQuadsAtOnce;
        if (start != cornersFrom_) readCornersFrom(start);
        const std::size_t quads = std::min(end, start + kQuadsAtOnce) - first;
        glDrawElements(GL_TRIANGLES, static_cast<int>(quads * 6), GL_UNSIGNED_SHORT,
                       reinterpret_cast<const void*>((first - start) * 6 * sizeof(std::uint16_t)));
        first += quads;
    }
}

Picture GlRenderer::readFrame() const {
    Picture picture(static_cast<int>(pixels_.width), static_cast<int>(pixels_.height));
    std::vector<std::uint8_t> upsideDown(picture.pixels.size());
    // Rows then follow each other without padding, as the copying below reckons.
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.data());
    const std::size_t row = std::size_t(picture.width) * 4;
    for (int y = 0; y < picture.height; ++y)
        std::memcpy(&picture.pixels[row * y], &upsideDown[row * (picture.height - 1 - y)], row);
    return picture;
}

// Draws the node alone into a texture as large as the window and reads it back. It uses the sizes
// from the last begin(), so one must have come before. The batch with its clips and the transform
// are set aside, so this can happen while a frame is being gathered.
Picture GlRenderer::capture(Node& node) {
    Batch around = std::exchange(batch_, {});
    const Affine transformAround = std::exchange(transform, {});
    GLint targetAround = 0;
    // The window's own target need not be 0 on every platform, so the present one is remembered.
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
        // Clear, not black as in begin(), so that the picture keeps its transparency where the
        // node draws nothing.
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);
        node.visit(*this);
        // The visit only gathers quads; they must reach the canvas before it is read.
        flush();
        picture = readFrame();
    }
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<unsigned>(targetAround));
    glDeleteFramebuffers(1, &target);
    glDeleteTextures(1, &canvas->handle);
    // The handle is already deleted, so the canvas must leave the list, or it would count towards
    // the memory held and be deleted a second time.
    std::erase(textures_, canvas);
    transform = transformAround;
    batch_ = std::move(around);
    return picture;
}

// Works only while a renderer exists; otherwise it logs the path and gives false without writing.
bool savePicture(Node& node, const std::string& path) {
    GlRenderer* renderer = GlRenderer::current();
    if (!renderer) {
        log::error("%s: there is no graphics context to draw with", path);
        return false;
    }
    return writePng(path, renderer->capture(node));
}

}  // namespace engine
