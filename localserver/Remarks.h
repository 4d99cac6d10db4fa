#pragma once

#include <string_view>

class Realm;
struct Island;

// What neighbours say. Who speaks, and what, follows from the clock alone.

struct Remark {
    const Island* speaker = nullptr;  // nobody when the realm has no neighbours
    std::string_view text;
};
// To everybody; each count brings another one.
Remark remarkAt(const Realm& realm, long long count);

// Neighbours sleep a third of the day, each at his own time.
bool isAwake(const Island& neighbour, long long now);
std::string_view answerOf(const Island& neighbour, long long now);  // to a whisper
std::string_view replyOf(const Island& neighbour, long long now);   // to a letter
