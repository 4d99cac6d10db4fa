// What this server does not play yet: alliances, mail, rankings and the arena. The answers are empty but
// valid.

#include "localserver/Request.h"

namespace {

template <const char* body>
Answer plain(Request&) {
    return {body};
}

template <const char* code>
Answer refuse(Request&) {
    return {"", code};
}

Answer membership(Request& request) { return {request.write().membership()}; }

constexpr char kNoRows[] = "0|";
constexpr char kNoMails[] = "0*";
constexpr char kNoArena[] = "EEEE";  // the player has not set up his arena fleet
constexpr char kNothingFound[] = "E0";

constexpr RequestRow kRequests[] = {
    {"E1", plain<kNoRows>},        {"E2", refuse<kNothingFound>},
    {"E3", refuse<kNothingFound>}, {"E4", membership},
    {"E5", refuse<kNothingFound>}, {"E6", membership},
    {"E8", refuse<kNothingFound>}, {"EB", refuse<kNothingFound>},
    {"EC", refuse<kNothingFound>}, {"ED", refuse<kNothingFound>},
    {"EF", refuse<kNothingFound>}, {"F2", plain<kNoMails>},
    {"F3", refuse<kNothingFound>}, {"G1", plain<kNoArena>},
    {"G2", plain<kNoArena>},       {"G3", refuse<kNothingFound>},
    {"G4", refuse<kNothingFound>}, {"G5", refuse<kNothingFound>},
};

}  // namespace

std::span<const RequestRow> furtherRequests() { return kRequests; }
