#pragma once

#include <string>
#include <string_view>
#include <vector>

class Realm;
struct Island;

// One letter or report in somebody's mail box.
struct Letter {
    // The lists of a mail box, as clients number them. What comes from nobody who could be answered stands among
    // the received ones.
    enum Kind { Received = 1, Battle, Sent, Arena = 5, FromNobody = 9 };
    int list() const { return kind == FromNobody ? Received : kind; }

    std::string id;  // its readers may share it in the chat: who knows it may read a report
    int kind = Received;
    std::string title;
    std::string party;  // who wrote it, or who gets it
    bool isRead = false;
    long long time = 0;
    std::string text;
};

// The newest first.
std::vector<Letter> lettersOf(const Island& island);

// Puts it into the mail box and tells the owner. He hears nothing from whom he has on his blacklist.
void post(Realm& realm, Island& island, Letter::Kind kind, std::string_view from, std::string_view title,
          std::string_view text);
