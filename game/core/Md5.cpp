/*
 * Computes MD5 over data that may arrive in pieces of any size. The context carries everything
 * between calls: the running state, the bits seen so far and the block being filled. MD5Update
 * folds each full 64-byte block into the state, and MD5Final sends the padding through the same
 * path before it writes the digest. A context needs MD5Init first, and again before it is reused
 * after MD5Final.
 */
#include "game/core/Md5.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>

namespace {

using Words = std::array<std::uint32_t, 64>;

// Built once, on first use: each word is the whole part of 2^32 times |sin(i + 1)|, in radians, so
// the first is 0xd76aa478.
const Words& sineWords() {
    static const Words words = [] {
        Words made{};
        for (int i = 0; i < 64; ++i)
            made[i] = static_cast<std::uint32_t>(std::floor(std::fabs(std::sin(i + 1.0)) * 4294967296.0));
        return made;
    }();
    return words;
}

std::uint32_t littleEndian(const std::uint8_t* bytes) {
    // The top byte is widened first, because shifting a promoted byte of 128 or more by 24 would
    // not fit a signed int.
    return bytes[0] | bytes[1] << 8 | bytes[2] << 16 | static_cast<std::uint32_t>(bytes[3]) << 24;
}

void digestBlock(std::array<std::uint32_t, 4>& state, const std::uint8_t* block) {
    static constexpr int shifts[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
    const Words& sines = sineWords();
    // Copies, since the old state is added back at the end.
    auto [a, b, c, d] = state;
    for (int i = 0; i < 64; ++i) {
        std::uint32_t mixed;
        int word;
        switch (i / 16) {
            case 0:
                mixed = (b & c) | (~b & d), word = i;
                break;
            case 1:
                mixed = (d & b) | (~d & c), word = (5 * i + 1) % 16;
                break;
            case 2:
                mixed = b ^ c ^ d, word = (3 * i + 5) % 16;
                break;
            default:
                mixed = c ^ (b | ~d), word = 7 * i % 16;
                break;
        }
        // Takes in the old a before the registers rotate; b then adds the rotated sum to its own
        // old value.
        mixed += a + sines[i] + littleEndian(block + 4 * word);
        a = d;
        d = c;
        c = b;
        b += std::rotl(mixed, shifts[i / 16][i % 4]);
    }
    state = {state[0] + a, state[1] + b, state[2] + c, state[3] + d};
}

}  // namespace

void MD5Init(MD5Context& context) { context = {{0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476}, 0, {}}; }

void MD5Update(MD5Context& context, const void* data, std::size_t length) {
    auto* bytes = static_cast<const std::uint8_t*>(data);
    // Read before the bit count grows: it tells where the last call stopped filling the block.
    std::size_t filled = context.bits / 8 % 64;
    context.bits += std::uint64_t{length} * 8;
    while (length > 0) {
        std::size_t taken = std::min(length, 64 - filled);
        std::memcpy(context.block.data() + filled, bytes, taken);
        bytes += taken;
        length -= taken;
        filled += taken;
        // An unfinished block stays in the context for the next call.
        if (filled < 64) return;
        digestBlock(context.state, context.block.data());
        filled = 0;
    }
}

void MD5Final(std::uint8_t (&digest)[16], MD5Context& context) {
    std::uint8_t ending[72] = {0x80};
    // From 1 to 64 bytes, so that data, padding and the 8-byte length end on a block border. After
    // 3 bytes it is 53; after 56 it is 64, which takes a second block.
    std::size_t padding = 64 - (context.bits / 8 + 8) % 64;
    // Stored before MD5Update runs, because that call counts the padding too.
    for (int i = 0; i < 8; ++i) ending[padding + i] = static_cast<std::uint8_t>(context.bits >> 8 * i);
    MD5Update(context, ending, padding + 8);
    for (int i = 0; i < 16; ++i) digest[i] = static_cast<std::uint8_t>(context.state[i / 4] >> 8 * (i % 4));
}

void md5_calc_64(std::uint8_t (&digest)[16], const void* data, std::size_t length) {
    MD5Context context;
    MD5Init(context);
    MD5Update(context, data, length);
    MD5Final(digest, context);
}
