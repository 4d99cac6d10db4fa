/*
 * Reads and writes PNG files through libpng, and finds a picture's size from the head of its file
 * without decoding it. In memory the colours are multiplied by their alpha, in files they are not,
 * so reading multiplies and writing divides. Failure gives an empty size, an empty picture or
 * false.
 */
#include "engine/draw/Picture.h"

#include <png.h>

#include <cstring>
#include <fstream>

#include "engine/base/Log.h"

namespace engine {

namespace {

constexpr int kLargestSide = 16384;

// Rounds to the nearest: 200 at alpha 128 gives 25727 / 255, which is 100.
std::uint8_t share(unsigned value, unsigned alpha) {
    return static_cast<std::uint8_t>((value * alpha + 127) / 255);
}

}  // namespace

Size pngSize(const std::string& path) {
    unsigned char head[24];
    std::ifstream file(path, std::ios::binary);
    if (!file.read(reinterpret_cast<char*>(head), sizeof head)) return {};
    if (png_sig_cmp(head, 0, 8) != 0 || std::memcmp(head + 12, "IHDR", 4) != 0) return {};
    auto number = [&](int at) {
        // The highest byte comes first: 0, 0, 2, 128 is 640.
        return unsigned{head[at]} << 24 | head[at + 1] << 16 | head[at + 2] << 8 | head[at + 3];
    };
    unsigned width = number(16), height = number(20);
    if (width == 0 || height == 0 || width > kLargestSide || height > kLargestSide) return {};
    return {static_cast<float>(width), static_cast<float>(height)};
}

Picture readPng(const std::string& path) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_file(&image, path.c_str())) {
        log::error("%s: %s", path, image.message);
        return {};
    }
    if (image.width > kLargestSide || image.height > kLargestSide) {
        // Reading has begun but will not be finished, so what libpng holds must be released here.
        png_image_free(&image);
        log::error("%s: the picture is too large", path);
        return {};
    }
    image.format = PNG_FORMAT_RGBA;
    Picture picture(static_cast<int>(image.width), static_cast<int>(image.height));
    if (!png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr)) {
        log::error("%s: %s", path, image.message);
        return {};
    }
    for (std::size_t i = 0; i < picture.pixels.size(); i += 4) {
        std::uint8_t* pixel = &picture.pixels[i];
        if (pixel[3] == 255) continue;
        for (int channel = 0; channel < 3; ++channel) pixel[channel] = share(pixel[channel], pixel[3]);
    }
    return picture;
}

bool writePng(const std::string& path, const Picture& picture) {
    std::vector<std::uint8_t> plain = picture.pixels;
    for (std::size_t i = 0; i < plain.size(); i += 4) {
        unsigned alpha = plain[i + 3];
        // Opaque pixels would not change, and an alpha of 0 cannot be divided by.
        if (alpha == 255 || alpha == 0) continue;
        for (int channel = 0; channel < 3; ++channel)
            plain[i + channel] = static_cast<std::uint8_t>(std::min(255u, plain[i + channel] * 255 / alpha));
    }
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = picture.width;
    image.height = picture.height;
    image.format = PNG_FORMAT_RGBA;
    if (!picture.empty() && png_image_write_to_file(&image, path.c_str(), 0, plain.data(), 0, nullptr))
        return true;
    log::error("%s: the picture could not be written: %s", path, image.message);
    return false;
}

}  // namespace engine
