/*
 * Measures and draws characters with FreeType from fonts found on the machine. Font::named() hands
 * out four lasting fonts, which share faces opened on first use. Layout asks metrics() and
 * advance() in points, while glyph() gives a frame at a pixel size, whose picture is rendered
 * again when its texture needs it. A face holds one size and one loaded glyph at a time, so each
 * use goes through faceFor() first and takes its results before the next load.
 */
#include "engine/draw/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include "engine/base/Log.h"
#include "engine/service/Files.h"

namespace engine {

namespace {

enum FaceNumber { Proportional, OneWidth, FaceCount };

// With Latin, Chinese, Japanese and Korean glyphs, the best first; the second number is the face of one
// width.
struct FontFile {
    const char* path;
    int faces[FaceCount];
};
// Tried from the top, and the first file that opens for both faces wins. Files with the same
// number twice serve both widths with one face.
constexpr FontFile kFontFiles[] = {
    {"/usr/share/fonts/truetype/wqy/wqy-microhei.ttc", {0, 1}},
    {"/system/fonts/NotoSansCJK-Regular.ttc", {2, 2}},
    {"/system/fonts/DroidSansFallback.ttf", {0, 0}},
    {"/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf", {0, 0}},
};

// For characters that those lack, such as emoji.
constexpr const char* kSymbolFiles[] = {
    "/usr/share/fonts/truetype/ancient-scripts/Symbola_hint.ttf",
    "/system/fonts/NotoSansSymbols-Regular-Subsetted.ttf",
};

// They change or join the emoji around them, and have no picture of their own.
bool isModifier(char32_t c) {
    return c == 0x200D || (c >= 0xFE00 && c <= 0xFE0F) || (c >= 0x1F3FB && c <= 0x1F3FF);
}

// Strength of the drawn-on boldness, as a share of the size.
constexpr float kBoldness = 1.0f / 28;

// The character fills the upper half and the size in 1/64 the lower, so size 12 is stored as 768.
// Sizes that round to the same 1/64 share an entry.
std::uint64_t key(char32_t character, float size) {
    return std::uint64_t{character} << 32 | static_cast<std::uint32_t>(std::lround(size * 64));
}

}  // namespace

struct Font::Face {
    FT_Face face = nullptr;
    long size = 0;  // set on the face, in 1/64

    static Face* numbered(int number);
    static Face* symbols();

    bool open(FT_Library library, const char* path, int index) {
        if (FT_New_Face(library, path, index, &face) != 0) face = nullptr;
        return face;
    }
    bool use(float points) {
        // In FreeType's units of 1/64, held between 1 and 512 points: 16 gives 1024, and 600
        // becomes 32768. At 72 dots per inch a point is a pixel, so sizes in pixels fit here as
        // well.
        const long wanted = std::clamp(std::lround(points * 64), 64L, 512 * 64L);
        if (size == wanted) return true;
        if (FT_Set_Char_Size(face, 0, wanted, 72, 72) != 0) return false;
        // Noted only after success, so that a refused size is not taken for the one in force.
        size = wanted;
        return true;
    }
    bool has(char32_t character) const { return FT_Get_Char_Index(face, character) != 0; }

private:
    struct All;
};

struct Font::Face::All {
    Face faces[FaceCount], symbols;

    // Open until the process ends, like the library behind them.
    static All& shared() {
        static All* all = new All;
        return *all;
    }

private:
    // The symbols come from the first of their files that opens. The text faces must both come
    // from one file, or the next file is tried; the error is reached only when none gave both.
    All() {
        FT_Library library = nullptr;
        if (FT_Init_FreeType(&library) != 0) return;
        for (const char* path : kSymbolFiles)
            if (files::exists(path) && symbols.open(library, path, 0)) break;
        for (const FontFile& file : kFontFiles) {
            if (!files::exists(file.path)) continue;
            bool complete = true;
            for (int i = 0; i < FaceCount; ++i) complete &= faces[i].open(library, file.path, file.faces[i]);
            if (complete) return;
        }
        log::error("no font was found: texts keep their sizes and are not drawn");
    }
};

Font::Face* Font::Face::numbered(int number) {
    Face& face = All::shared().faces[number];
    return face.face ? &face : nullptr;
}

Font::Face* Font::Face::symbols() {
    Face& face = All::shared().symbols;
    return face.face ? &face : nullptr;
}

Font::Font(int face, bool bold) : face_(Face::numbered(face)), bold_(bold) {}
Font::~Font() = default;

Font& Font::named(std::string_view name) {
    // In pairs of plain and bold: "Courier-Bold" starts at 2 and goes on to 3. They are never
    // deleted, so the references handed out stay valid.
    static Font* fonts[] = {new Font(Proportional, false), new Font(Proportional, true),
                            new Font(OneWidth, false), new Font(OneWidth, true)};
    int index = name.starts_with("Courier") ? 2 : 0;
    if (name.find("Bold") != std::string_view::npos) ++index;
    return *fonts[index];
}

// The font's own face comes first, and the symbols only for a character that it lacks and they
// have. If neither has it, the own face stays and draws its sign for missing characters. The size
// set here holds only until the shared face is asked for another.
Font::Face* Font::faceFor(char32_t character, float size) const {
    if (!face_ || isModifier(character)) return nullptr;
    Face* symbols = face_->has(character) ? nullptr : Face::symbols();
    Face* face = symbols && symbols->has(character) ? symbols : face_;
    return face->use(size) ? face : nullptr;
}

// FreeType gives the descender as a negative number, so it is turned before adding. With 1024
// units, ascender 896 and descender -256, size 16 gives an ascent of 14 and a line of 18. Without
// a face, fixed shares of the size stand in.
Font::Metrics Font::metrics(float size) {
    if (!face_) return {std::round(size * 0.93f), std::ceil(size * 1.17f)};
    auto units = static_cast<float>(face_->face->units_per_EM);
    auto ascent = static_cast<float>(face_->face->ascender) / units;
    auto descent = static_cast<float>(-face_->face->descender) / units;
    return {std::round(size * ascent), std::ceil(size * (ascent + descent))};
}

float Font::advance(char32_t character, float size) {
    auto [known, isNew] = advances_.try_emplace(key(character, size));
    float& advance = known->second;
    if (!isNew) return advance;
    if (isModifier(character)) return advance = 0;
    // An estimate that stays when no glyph can be loaded: half the size below 0x1100, the full
    // size from there on. At size 20 that is 10 or 20.
    advance = std::round(character < 0x1100 ? size / 2 : size);
    Face* face = faceFor(character, size);
    // Loaded without hinting, so that the width follows the size alone. The linear advance comes
    // in 1/65536 of a point, and bold adds what the thicker outline takes: one point at size 28.
    if (face && FT_Load_Char(face->face, character, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) == 0)
        advance = std::round(static_cast<float>(face->face->glyph->linearHoriAdvance) / 65536 +
                             (bold_ ? size * kBoldness : 0));
    return advance;
}

// A glyph on the shared texture. Its picture is made anew whenever the texture is.
class Font::GlyphFrame : public Frame {
public:
    GlyphFrame(Font& font, char32_t character, float pixels)
        : font_(font), character_(character), pixels_(pixels) {}

    Picture load() const override {
        FT_GlyphSlot slot = render();
        if (!slot) return {};
        const FT_Bitmap& bitmap = slot->bitmap;
        Picture picture(static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows));
        for (unsigned y = 0; y < bitmap.rows; ++y) {
            // Rows are found by the pitch, since FreeType may make them longer than the width.
            const unsigned char* row = bitmap.buffer + static_cast<std::ptrdiff_t>(y) * bitmap.pitch;
            std::uint8_t* to = &picture.pixels[std::size_t{y} * bitmap.width * 4];
            // Coverage goes into all four channels: white already multiplied by its alpha, which a
            // corner's colour can then tint.
            for (unsigned x = 0; x < bitmap.width; ++x, to += 4) to[0] = to[1] = to[2] = to[3] = row[x];
        }
        return picture;
    }

    // The slot belongs to the face and is overwritten by the next load there, so callers must read
    // it at once.
    FT_GlyphSlot render() const {
        Face* drawn = font_.faceFor(character_, pixels_);
        if (!drawn) return nullptr;
        FT_Face face = drawn->face;
        if (FT_Load_Char(face, character_, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0) return nullptr;
        // Only outlines can be thickened. The strength is in 1/64 pixel: at 28 pixels it is 64,
        // one whole pixel.
        if (font_.bold_ && face->glyph->format == FT_GLYPH_FORMAT_OUTLINE)
            FT_Outline_Embolden(&face->glyph->outline, std::lround(pixels_ * 64 * kBoldness));
        if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) != 0) return nullptr;
        return face->glyph;
    }

private:
    Font& font_;
    char32_t character_;
    float pixels_;
};

// Blank or failed characters keep their empty entry and are not rendered again for the same size.
// The map does not move its entries when it grows, so the reference stays good.
const Font::Glyph& Font::glyph(char32_t character, float pixels) {
    auto [known, isNew] = glyphs_.try_emplace(key(character, pixels));
    Glyph& glyph = known->second;
    if (!isNew) return glyph;
    auto frame = make<GlyphFrame>(*this, character, pixels);
    FT_GlyphSlot slot = frame->render();
    if (!slot || slot->bitmap.width == 0 || slot->bitmap.rows == 0) return glyph;
    frame->size =
        frame->untrimmed = {static_cast<float>(slot->bitmap.width), static_cast<float>(slot->bitmap.rows)};
    glyph.frame = frame;
    glyph.left = slot->bitmap_left;
    // The top counts upwards from the baseline: a top of 10 with 13 rows puts the bottom at -3,
    // below the line.
    glyph.bottom = slot->bitmap_top - static_cast<int>(slot->bitmap.rows);
    return glyph;
}

}  // namespace engine
