#pragma once

#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Frame.h"
#include "engine/scene/Node.h"

namespace engine {

enum class Align { Left, Center, Right };
enum class VerticalAlign { Top, Center, Bottom };

// A text. Its size is right immediately after it was set, with and without a graphics context.
//  - No box: breaks at line feeds only. A height alone makes the box that high. A width and no height: wraps,
//    and the height follows. Both: wraps, and what the box cannot hold gives way to three dots.
//  - Left and top unless told otherwise. A glyph's advance does not depend on what follows.
//  - Any font name gives a usable font, "…-Bold" a bold one. Broken UTF-8 at the end is survived.
class Label : public Node {
public:
    Label();
    ~Label() override;
    static Ref<Label> create() { return engine::create<Label>(); }
    static Ref<Label> create(std::string_view text, std::string_view fontName, float fontSize);

    const std::string& text() const { return text_; }
    void setText(std::string_view text);
    // One text in several colours, which stay until another text is set.
    struct Run {
        std::string_view text;
        Color color;
    };
    void setRuns(std::initializer_list<Run> runs);
    void setFontName(std::string_view name);
    const std::string& fontName() const { return fontName_; }
    void setFontSize(float size);
    float fontSize() const { return fontSize_; }
    // The box; 0 leaves a side free.
    void setDimensions(Size box);
    Size dimensions() const { return box_; }
    void setAlign(Align align);
    void setVerticalAlign(VerticalAlign align);
    // A text that is wider is drawn smaller. Asked again after each new text.
    void fitWidth(float width);
    // A dark one behind the letters, for texts on bright or changing ground.
    void setShadow(bool shadow) { shadow_ = shadow; }
    void draw(Renderer& renderer) override;

private:
    void layOut();
    Color colorAt(std::size_t character) const;
    void drawGlyphs(Renderer& renderer, Point offset, const Color* allOver, int opacity) const;

    std::string text_, fontName_ = "Helvetica";
    float fontSize_ = 24;
    Size box_;
    Align align_ = Align::Left;
    VerticalAlign verticalAlign_ = VerticalAlign::Top;
    bool shadow_ = false;
    struct ColoredRun {
        std::size_t end;  // in characters of the text
        Color color;
    };
    std::vector<ColoredRun> runs_;
    struct Glyphs;
    std::unique_ptr<Glyphs> glyphs_;
};

// Bitmap figures for damage numbers: 0 to 9, "+" and "-" from the frames "digit_0.png" to "digit_9.png",
// "digit_plus.png" and "digit_minus.png". Other characters are left out.
class Digits : public Node {
public:
    Digits();
    static Ref<Digits> create() { return engine::create<Digits>(); }

    const std::string& text() const { return text_; }
    void setText(std::string_view text);
    void draw(Renderer& renderer) override;

private:
    std::string text_;
    std::vector<Ref<Frame>> figures_;
};

}  // namespace engine
