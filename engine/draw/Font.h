#pragma once

#include <string_view>
#include <unordered_map>

#include "engine/draw/Frame.h"

namespace engine {

// One face at any size. The machine's own fonts are used; without any, texts keep their sizes and draw
// nothing.
class Font {
public:
    // Any name gives a font; "…-Bold" is bold, "Courier" has figures and letters of one width.
    static Font& named(std::string_view name);
    ~Font();

    struct Metrics {
        float ascent = 0, lineHeight = 0;  // points
    };
    Metrics metrics(float size);
    // Whole points, whatever stands beside the character.
    float advance(char32_t character, float size);

    // A character's picture at so many pixels, and where its lower left corner lies from the pen on the
    // baseline. Without a frame there is nothing to draw.
    struct Glyph {
        Ref<Frame> frame;
        int left = 0, bottom = 0;
    };
    const Glyph& glyph(char32_t character, float pixels);

private:
    class GlyphFrame;
    struct Face;
    Font(int face, bool bold);
    // The one that has it, at this size.
    Face* faceFor(char32_t character, float size) const;

    Face* face_;
    bool bold_;
    std::unordered_map<std::uint64_t, float> advances_;
    std::unordered_map<std::uint64_t, Glyph> glyphs_;
};

}  // namespace engine
