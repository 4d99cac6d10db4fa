#pragma once

#include <cstddef>
#include <string>
#include <string_view>

#include "engine/base/Text.h"

// The head of every message in both directions, on short and long connections.
struct NetMsgHead {
    static constexpr std::size_t size = 25;
    static constexpr std::size_t longestBody = 9999;  // bytes, as the head can tell them

    std::string prefix;  // of a request the protocol's, of a reply the server's data version
    int bodyLength;      // in bytes; a signature is not counted
    std::string dateTime;
    std::string id;
    std::string result;  // "00" is success

    // A message shorter than a head reads as empty fields.
    explicit NetMsgHead(std::string_view message)
        : prefix(field(message, 0, 3)),
          bodyLength(readNumber(field(message, 3, 4))),
          dateTime(field(message, 7, 14)),
          id(field(message, 21, 2)),
          result(field(message, 23, 2)) {}

private:
    static std::string_view field(std::string_view message, std::size_t at, std::size_t width) {
        return message.size() < size ? std::string_view() : message.substr(at, width);
    }
};
