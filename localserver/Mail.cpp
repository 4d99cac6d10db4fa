// The mail box: letters between players, and the reports of their fights.

#include "localserver/Mail.h"

#include <sodium.h>

#include <algorithm>

#include "game/core/NetMsgHead.h"
#include "localserver/Deeds.h"
#include "localserver/Neighbours.h"
#include "localserver/Plain.h"
#include "localserver/Raids.h"
#include "localserver/Request.h"

namespace {

// In the player's file. No text may hold them.
constexpr std::string_view kNextLetter = "\x1e", kNextField = "\x1f";

void keep(Island& island, const std::vector<Letter>& letters) {
    island.letters.clear();
    for (const Letter& letter : letters) {
        if (!island.letters.empty()) island.letters += kNextLetter;
        island.letters += joinText({letter.id, std::to_string(letter.kind), letter.title, letter.party,
                                    letter.isRead ? "1" : "0", std::to_string(letter.time), letter.text},
                                   kNextField);
    }
}

std::string newId() { return std::to_string(100'000'000 + randombytes_uniform(2'000'000'000)); }

std::vector<Letter> listOf(const Island& island, int list) {
    std::vector<Letter> letters = lettersOf(island);
    std::erase_if(letters, [&](const Letter& letter) { return letter.list() != list; });
    return letters;
}

int unread(const Island& island, int list) {
    const std::vector<Letter> letters = listOf(island, list);
    return std::count_if(letters.begin(), letters.end(), [](const Letter& letter) { return !letter.isRead; });
}

// New mails, new reports, fleets that are coming.
Answer news(Request& request) {
    return {formatText("%d|%d|%d", unread(request.island, Letter::Received),
                       unread(request.island, Letter::Battle),
                       threatsTo(request.player, request.realm).size())};
}

// How many there are, and a page of them.
Answer page(Request& request) {
    const std::vector<Letter> letters = listOf(request.island, request.number(1));
    std::string body = std::to_string(letters.size()) + '*';
    const Page shown(request.number(2), letters.size());
    for (std::size_t at = shown.first; at < shown.end; ++at) {
        const Letter& letter = letters[at];
        body += formatText("%s|%d|%s|%s|%d|%d*", letter.id, letter.kind, letter.title, letter.party,
                           letter.isRead, letter.time);
    }
    return {body};
}

Answer contentOf(const Letter& letter) {
    return {formatText("%d|%s|%s|%d|%s", letter.kind, letter.title, letter.party, letter.time, letter.text)};
}

// Somebody else's report is there for whom it was shared with.
Answer read(Request& request) {
    const std::string_view id = request.text(1);
    std::vector<Letter> letters = lettersOf(request.island);
    for (Letter& letter : letters) {
        if (letter.id != id) continue;
        letter.isRead = true;
        keep(request.island, letters);
        return contentOf(letter);
    }
    for (const auto& [player, island] : request.realm.islands)
        if (!id.empty() && island.letters.find(id) != std::string::npos)
            for (const Letter& letter : lettersOf(island))
                if (letter.id == id && (letter.kind == Letter::Battle || letter.kind == Letter::Arena))
                    return contentOf(letter);
    return {"", refusal::kNoSuchLetter};
}

// The own name stands in the request too, but the server knows who writes.
Answer write(Request& request) {
    constexpr std::size_t kFields = 5;
    Realm& realm = request.realm;
    if (request.fields.size() != kFields) return {"", refusal::kSigns};
    Island* receiver = realm.islands.named(request.text(2));
    if (!receiver) return {"", refusal::kNobody};
    if (!realm.letterPace.allows(request.island.id, realm.now)) return {"", refusal::kTooMany};
    post(realm, *receiver, Letter::Received, request.island.name, request.text(3), request.text(4));
    post(realm, request.island, Letter::Sent, receiver->name, request.text(3), request.text(4));
    if (isNeighbour(*receiver)) answerLetter(realm, *receiver, request.island);
    return {};
}

// "0" stands for all of the list.
Answer remove(Request& request) {
    std::vector<Letter> letters = lettersOf(request.island);
    std::erase_if(letters, [&](const Letter& letter) {
        return letter.list() == request.number(1) && (request.text(2) == "0" || request.text(2) == letter.id);
    });
    keep(request.island, letters);
    return {};
}

constexpr RequestRow kRequests[] = {
    {"24", news}, {"F2", page}, {"F3", read}, {"F4", write}, {"F5", remove},
};

}  // namespace

std::span<const RequestRow> mailRequests() { return kRequests; }

std::vector<Letter> lettersOf(const Island& island) {
    std::vector<Letter> letters;
    if (island.letters.empty()) return letters;
    for (const std::string& entry : splitText(island.letters, kNextLetter)) {
        const std::vector<std::string> fields = splitText(entry, kNextField);
        if (fields.size() != 7) continue;
        letters.push_back({fields[0], readNumber(fields[1]), fields[2], fields[3], fields[4] == "1",
                           readLong(fields[5]), fields[6]});
    }
    return letters;
}

void post(Realm& realm, Island& island, Letter::Kind kind, std::string_view from, std::string_view title,
          std::string_view text) {
    constexpr int kMost = 100;  // of a list; the oldest one goes
    // A reply has room for a page of titles, and for a text with what stands before it.
    constexpr std::size_t kLongestTitle = 200, kLongestText = NetMsgHead::longestBody - 2 * kLongestTitle;
    if (kind == Letter::Received && hasBlocked(island, from)) return;
    std::vector<Letter> letters = lettersOf(island);
    letters.insert(letters.begin(),
                   {newId(), kind, plain(cutUtf8(title, kLongestTitle), "|*\n"), plain(from, "|*\n"),
                    kind == Letter::Sent, realm.now, plain(cutUtf8(text, kLongestText), "|")});
    int inList = 0;
    std::erase_if(letters, [&, list = letters.front().list()](const Letter& letter) {
        return letter.list() == list && ++inList > kMost;
    });
    keep(island, letters);
    realm.islands.save(island);
    if (kind != Letter::Sent) realm.pushes.push_back({island.id, "94", ""});
}
