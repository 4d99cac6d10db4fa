#include "engine/draw/Label.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/draw/Font.h"
#include "engine/draw/Renderer.h"

namespace engine {

// The characters of a text with the places of their pens.
struct Label::Glyphs {
    struct Placed {
        char32_t character;
        std::size_t index;  // in the text
        Point pen;          // on the baseline, from the label's lower left corner
        const Font::Glyph* glyph = nullptr;
    };
    std::vector<Placed> placed;
    float pixels = 0;  // the size for which the glyphs were looked up
};

namespace {

struct Line {
    std::u32string characters;
    float width = 0;
    std::size_t first = 0;  // of its characters, in the text
};

// Whether it takes a place in a line.
bool isPlaced(char32_t character) { return character >= ' '; }

bool isWide(char32_t c) { return c >= 0x1100; }
// Marks that may not begin a line, or end one.
bool closes(char32_t c) {
    return std::u32string_view(U"，。、；：！？）》」』】…”’,.;:!?)]%").find(c) != std::u32string_view::npos;
}
bool opens(char32_t c) { return std::u32string_view(U"（《「『【“‘([").find(c) != std::u32string_view::npos; }

bool isDigit(char32_t c) { return c >= '0' && c <= '9'; }

bool mayBreakBetween(char32_t before, char32_t after) {
    // A number stays with what it counts: "Medal ×5", 24名, 第24名.
    if (after == U'×' || isDigit(before) || (before == U'第' && isDigit(after))) return false;
    if (before == ' ') return after != ' ';
    return (isWide(before) || isWide(after)) && !closes(after) && !opens(before) && after != ' ';
}

class LineBreaker {
public:
    // At most so many lines; 0 for as many as it takes.
    LineBreaker(Font& font, float size, float limit, std::size_t most)
        : font_(font), size_(size), limit_(limit), most_(most) {}

    std::vector<Line> lines(std::string_view text) {
        if (text.empty()) return {};
        while (!text.empty() && !cut_) {
            char32_t character = nextCharacter(text);
            if (character == '\n')
                isLastLine() ? cutLine() : endParagraph();
            else if (isPlaced(character))
                add(character);
        }
        if (!cut_) endParagraph();
        return std::move(lines_);
    }

private:
    float width(std::u32string_view characters) {
        float sum = 0;
        for (char32_t character : characters) sum += font_.advance(character, size_);
        return sum;
    }

    void add(char32_t character) {
        float advance = font_.advance(character, size_);
        if (limit_ > 0 && !line_.empty() && character != ' ' && width_ + advance > limit_) {
            if (isLastLine()) return cutLine();
            std::size_t at = line_.size();
            while (at > 0 && !mayBreakBetween(line_[at - 1], at < line_.size() ? line_[at] : character)) --at;
            // A word longer than the line breaks where it must.
            endLine(at > 0 ? beginOfThing(at) : line_.size());
            isContinued_ = true;
        }
        line_ += character;
        width_ += advance;
    }

    // In a Chinese list a short name stays whole: the line breaks before it, or before its 和 or 或.
    std::size_t beginOfThing(std::size_t at) const {
        constexpr std::size_t kLongest = 5;
        for (std::size_t begin = at; begin > 1 && at - begin <= kLongest; --begin) {
            const char32_t before = line_[begin - 1];
            if (before == U'、' || before == U'：') return begin;
            if (before == U'和' || before == U'或') return begin - 1;
        }
        return at;
    }

    void endParagraph() {
        if (isContinued_) joinLoneCharacter();
        endLine(line_.size());
        isContinued_ = false;
    }

    // Chinese words mostly have two characters: a last one that would stand alone takes the one before it
    // along, and the number in front of that.
    void joinLoneCharacter() {
        Line& above = lines_.back();
        std::u32string& characters = above.characters;
        const bool isAlone =
            !line_.empty() && isWide(line_[0]) && std::all_of(line_.begin() + 1, line_.end(), closes);
        if (!isAlone || characters.empty() || above.first + characters.size() != first_) return;
        if (!isWide(characters.back()) || closes(characters.back())) return;
        std::size_t at = characters.size() - 1;
        while (at > 0 && !mayBreakBetween(characters[at - 1], characters[at])) --at;
        const std::u32string joined = characters.substr(at);
        float width = 0;
        for (char32_t character : joined) width += font_.advance(character, size_);
        if (at == 0 || width_ + width > limit_) return;
        characters.resize(at);
        above.width -= width;
        line_.insert(0, joined);
        width_ += width;
        first_ -= joined.size();
    }

    // The rest begins the next line.
    void endLine(std::size_t at) {
        std::u32string rest = line_.substr(at);
        line_.resize(at);
        while (limit_ > 0 && !line_.empty() && line_.back() == ' ') line_.pop_back();
        lines_.push_back({line_, width(line_), first_});
        first_ += at;
        line_ = std::move(rest);
        width_ = width(line_);
    }

    bool isLastLine() const { return lines_.size() + 1 == most_; }
    // There is more than the last line can take. Chinese dots stand at half height, others on the line.
    void cutLine() {
        auto dots = [this] {
            const bool isChinese = !line_.empty() && isWide(line_.back());
            return std::u32string_view(isChinese ? U"…" : U"...");
        };
        while (!line_.empty() && (width_ + width(dots()) > limit_ || line_.back() == ' ')) {
            width_ -= font_.advance(line_.back(), size_);
            line_.pop_back();
        }
        line_ += dots();
        endLine(line_.size());
        cut_ = true;
    }

    Font& font_;
    float size_, limit_;
    std::size_t most_;
    std::vector<Line> lines_;
    std::u32string line_;
    float width_ = 0;
    std::size_t first_ = 0;  // of the line's characters, in the text
    bool cut_ = false;
    bool isContinued_ = false;  // the line goes on where the one above was full
};

template <class Side>
float shareOfRoom(Side side) {
    return static_cast<float>(side) / 2;
}

}  // namespace

Label::Label() : glyphs_(std::make_unique<Glyphs>()) { setAnchor(0.5f, 0.5f); }
Label::~Label() = default;

Ref<Label> Label::create(std::string_view text, std::string_view fontName, float fontSize) {
    auto label = make<Label>();
    label->fontName_ = fontName;
    label->setFontSize(fontSize);
    label->setText(text);
    return label;
}

void Label::setText(std::string_view text) {
    if (text == text_ && runs_.empty()) return;
    text_ = text;
    runs_.clear();
    layOut();
}

void Label::setRuns(std::initializer_list<Run> runs) {
    text_.clear();
    runs_.clear();
    std::size_t characters = 0;
    for (const Run& run : runs) {
        text_ += run.text;
        for (std::string_view rest = run.text; !rest.empty();) characters += isPlaced(nextCharacter(rest));
        runs_.push_back({characters, run.color});
    }
    layOut();
}

Color Label::colorAt(std::size_t character) const {
    for (const ColoredRun& run : runs_)
        if (character < run.end) return run.color;
    return runs_.empty() ? color() : runs_.back().color;  // dots may reach beyond the text
}

void Label::setFontName(std::string_view name) {
    fontName_ = name;
    layOut();
}

void Label::setFontSize(float size) {
    fontSize_ = std::max(1.0f, size);
    layOut();
}

void Label::setDimensions(Size box) {
    box_ = box;
    layOut();
}

void Label::fitWidth(float width) { setScale(std::min(1.0f, width / std::max(1.0f, size().width))); }

void Label::setAlign(Align align) {
    align_ = align;
    layOut();
}

void Label::setVerticalAlign(VerticalAlign align) {
    verticalAlign_ = align;
    layOut();
}

void Label::layOut() {
    Font& font = Font::named(fontName_);
    const Font::Metrics metrics = font.metrics(fontSize_);
    std::size_t most = 0;
    // A line shows when nearly all of it lies in the box; the first one always does.
    if (box_.width > 0 && box_.height > 0)
        most = static_cast<std::size_t>(std::max(1.0f, box_.height / metrics.lineHeight + 0.2f));
    const std::vector<Line> lines = LineBreaker(font, fontSize_, box_.width, most).lines(text_);

    Size text{0, metrics.lineHeight * static_cast<float>(lines.size())};
    for (const Line& line : lines) text.width = std::max(text.width, line.width);
    Size whole{box_.width > 0 ? box_.width : text.width, box_.height > 0 ? box_.height : text.height};

    *glyphs_ = {};
    float top = whole.height - std::floor((whole.height - text.height) * shareOfRoom(verticalAlign_));
    for (const Line& line : lines) {
        Point pen{std::floor((whole.width - line.width) * shareOfRoom(align_)), top - metrics.ascent};
        std::size_t index = line.first;
        for (char32_t character : line.characters) {
            if (character != ' ') glyphs_->placed.push_back({character, index, pen});
            ++index;
            pen.x += font.advance(character, fontSize_);
        }
        top -= metrics.lineHeight;
    }
    setSize(whole);
}

void Label::draw(Renderer& renderer) {
    const int opacity = drawnOpacity();
    if (opacity <= 0 || glyphs_->placed.empty()) return;
    // Letters reach beyond their box by less than their height.
    const Rect reach{{-fontSize_, -fontSize_}, {size().width + 2 * fontSize_, size().height + 2 * fontSize_}};
    if (!renderer.shows(renderer.transform, reach)) return;
    const float perPoint = renderer.pixelsPerPoint;
    if (glyphs_->pixels != fontSize_ * perPoint) {
        glyphs_->pixels = fontSize_ * perPoint;
        Font& font = Font::named(fontName_);
        for (Glyphs::Placed& placed : glyphs_->placed)
            placed.glyph = &font.glyph(placed.character, glyphs_->pixels);
    }
    constexpr Color kShadow{0, 0, 0};
    if (shadow_) drawGlyphs(renderer, {1, -2}, &kShadow, opacity * 4 / 5);
    drawGlyphs(renderer, {}, nullptr, opacity);
}

void Label::drawGlyphs(Renderer& renderer, Point offset, const Color* allOver, int opacity) const {
    const float perPoint = renderer.pixelsPerPoint;
    // At its natural size a text stands on whole pixels, so that it is sharp.
    const Affine& t = renderer.transform;
    const bool sharp = t.b == 0 && t.c == 0 && std::abs(t.a - 1) < 0.001f && std::abs(t.d - 1) < 0.001f;
    for (const Glyphs::Placed& placed : glyphs_->placed) {
        const Font::Glyph& glyph = *placed.glyph;
        if (!glyph.frame) continue;
        Point pen = placed.pen + offset;
        if (sharp)
            pen = {std::round((pen.x + t.tx) * perPoint) / perPoint - t.tx,
                   std::round((pen.y + t.ty) * perPoint) / perPoint - t.ty};
        Rect rect{{pen.x + static_cast<float>(glyph.left) / perPoint,
                   pen.y + static_cast<float>(glyph.bottom) / perPoint},
                  {glyph.frame->size.width / perPoint, glyph.frame->size.height / perPoint}};
        renderer.frame(t, rect, *glyph.frame, allOver ? *allOver : colorAt(placed.index), opacity);
    }
}

Digits::Digits() { setAnchor(0.5f, 0.5f); }

void Digits::setText(std::string_view text) {
    text_ = text;
    figures_.clear();
    Size whole;
    for (char figure : text) {
        std::string name = figure >= '0' && figure <= '9' ? std::string(1, figure)
                           : figure == '+'                ? "plus"
                           : figure == '-'                ? "minus"
                                                          : "";
        Ref<Frame> frame = name.empty() ? Ref<Frame>() : findFrame("digit_" + name + ".png");
        if (!frame) continue;
        whole.width += frame->size.width;
        whole.height = std::max(whole.height, frame->size.height);
        figures_.push_back(frame);
    }
    setSize(whole);
}

void Digits::draw(Renderer& renderer) {
    float x = 0;
    for (const Ref<Frame>& figure : figures_) {
        renderer.frame(renderer.transform, {{x, 0}, figure->size}, *figure, color(), drawnOpacity());
        x += figure->size.width;
    }
}

}  // namespace engine
