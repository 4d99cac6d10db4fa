#pragma once

// The fields of an entry in the player's mail lists: mail[MailListEntry::mailTitle].
struct MailListEntry {
    enum Field {
        mailID,
        mailType,
        mailTitle,  // of a report: its kind, then two digits of length and a player's name
        mailTo,     // the other party; "GM" is the game itself
        mailFlag,   // "0" while unread
        mailTime,   // epoch seconds
        fields      // and more, which nobody reads
    };
};
