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
constexpr FontFile kFontFiles[] = {
    {"/usr/share/fonts/truetype/wqy/wqy-microhei.ttc", {0, 1}},
    {"/system/fonts/NotoSansCJK-Regular.ttc", {2, 2}},
    {"/system/fonts/DroidSansFallback.ttf", {0, 0}},
    {"/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf", {0, 0}},
};

// Strength of the drawn-on boldness, as a share of the size.
constexpr float kBoldness = 1.0f / 28;

std::uint64_t key(char32_t character, float size) {
    return std::uint64_t{character} << 32 | static_cast<std::uint32_t>(std::lround(size * 64));
}

}  // namespace

struct Font::Face {
    FT_Face face = nullptr;
    long size = 0;  // set on the face, in 1/64

    static Face* numbered(int number) {
        static Face* faces = open();
        return faces[number].face ? &faces[number] : nullptr;
    }

private:
    static Face* open() {
        auto* faces = new Face[FaceCount];  // until the process ends, like the library behind them
        FT_Library library = nullptr;
        if (FT_Init_FreeType(&library) != 0) return faces;
        for (const FontFile& file : kFontFiles) {
            if (!files::exists(file.path)) continue;
            for (int i = 0; i < FaceCount; ++i)
                if (FT_New_Face(library, file.path, file.faces[i], &faces[i].face) != 0)
                    faces[i].face = nullptr;
            if (faces[Proportional].face && faces[OneWidth].face) return faces;
        }
        log::error("no font was found: texts keep their sizes and are not drawn");
        return faces;
    }
};

Font::Font(int face, bool bold) : face_(Face::numbered(face)), bold_(bold) {}
Font::~Font() = default;

Font& Font::named(std::string_view name) {
    static Font* fonts[] = {new Font(Proportional, false), new Font(Proportional, true),
                            new Font(OneWidth, false), new Font(OneWidth, true)};
    int index = name.starts_with("Courier") ? 2 : 0;
    if (name.find("Bold") != std::string_view::npos) ++index;
    return *fonts[index];
}

bool Font::use(float size) {
    if (!face_) return false;
    long wanted = std::clamp(std::lround(size * 64), 64L, 512 * 64L);
    if (face_->size == wanted) return true;
    if (FT_Set_Char_Size(face_->face, 0, wanted, 72, 72) != 0) return false;
    face_->size = wanted;
    return true;
}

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
    advance = std::round(character < 0x1100 ? size / 2 : size);
    if (use(size) && FT_Load_Char(face_->face, character, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) == 0)
        advance = std::round(static_cast<float>(face_->face->glyph->linearHoriAdvance) / 65536 +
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
            const unsigned char* row = bitmap.buffer + static_cast<std::ptrdiff_t>(y) * bitmap.pitch;
            std::uint8_t* to = &picture.pixels[std::size_t{y} * bitmap.width * 4];
            for (unsigned x = 0; x < bitmap.width; ++x, to += 4) to[0] = to[1] = to[2] = to[3] = row[x];
        }
        return picture;
    }

    FT_GlyphSlot render() const {
        if (!font_.use(pixels_)) return nullptr;
        FT_Face face = font_.face_->face;
        if (FT_Load_Char(face, character_, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0) return nullptr;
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
    glyph.bottom = slot->bitmap_top - static_cast<int>(slot->bitmap.rows);
    return glyph;
}

}  // namespace engine
