#pragma once

#include <string>
#include <vector>

#include "game/UI/Shared/Reports.h"

// What a list of the mail box tells of a letter or a report. The first three are also the mail box's tabs.
struct MailLine {
    enum Kind { Received = 1, Battle = ReportLink::Battles, Sent = 3, Scout = 4, Arena = ReportLink::Arena };

    Kind kind = Sent;
    std::string id = "1";  // of a scout's report: the whole record, which has no other name
    std::string title;
    std::string party;  // who wrote it, or who got it
    long long time = 0;
    bool isUnread = true;
};

// An entry of one of the player's mail lists.
MailLine mailLine(MailLine::Kind kind, const std::vector<std::string>& entry);
// A report of a scout that the player keeps.
MailLine scoutLine(const std::string& record);

// How many are unread, of a list whose later pages may not have come.
std::string unreadWords(int unread, bool hasMore);
