#pragma once

#include <string>

#include "engine/scene/Node.h"

// The report of a battle, as lists and chat lines name it.
struct ReportLink {
    enum List { Battles = 2, Arena = 5 };  // the lists of the mail box that hold reports

    std::string id;
    std::string title{};  // what the chat shows of it once it is shared
    int list = Battles;
    bool isShared = false;  // found in the chat: it can be watched, no more
};

// Opens it over the list or the window that names it, which waits hidden and comes back afterwards:
//
//     openBattleReport({.id = mailId, .title = title}, mailBox);
//     openBattleReport({.id = shareId, .isShared = true}, chatWindow);
//
// False when the game scene is gone. A deleted report shows in the reply "F5", as always.
bool openBattleReport(const ReportLink& link, Node* over);

// The screen that reads it.
class ReportReader {
public:
    virtual ~ReportReader() = default;
    virtual void read(const ReportLink& link, Node* list) = 0;
};
