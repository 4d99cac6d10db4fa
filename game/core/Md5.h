#pragma once

#include <array>
#include <cstddef>
#include <cstdint>

// The MD5 digest (RFC 1321), in one call or piece by piece.
struct MD5Context {
    std::array<std::uint32_t, 4> state;
    std::uint64_t bits;
    std::array<std::uint8_t, 64> block;
};

void MD5Init(MD5Context& context);
void MD5Update(MD5Context& context, const void* data, std::size_t length);
void MD5Final(std::uint8_t (&digest)[16], MD5Context& context);
void md5_calc_64(std::uint8_t (&digest)[16], const void* data, std::size_t length);
