#include "app/shots/Walker.h"

namespace {

// Once it points at something; at its third step it waits itself.
Step at(const char* picture, int step) {
    auto isSeen = [=] { return step == 3 || highlight(*Walker::game()); };
    return {picture, [=] { return Walker::follow(step) && Walker::waitFor(isSeen); }};
}

bool tapAnywhere() { return Walker::tap(fromMiddle({})); }

}  // namespace

// A new player's first minutes.
Chapter guideChapter() {
    return {"guide",
            false,
            {
                {"card", [] { return Walker::enterPort(true); }, false},
                at("intro", 90),
                at("lost", 92),
                at("first-yard", 1),
                at("build-yard", 2),
                at("under-construction", 3),
                at("open-yard", 4),
                at("first-ship", 7),
                at("to-the-campaign", 10),
                at("first-island", 11),
                at("first-point", 12),
                at("first-fleet", 14),
                at("victory", 16),
                at("to-the-island", 19),
                at("first-plot", 20),
                at("first-factory", 22),
                at("factories", 29),
                at("to-the-port", 30),
                at("first-reward", 32),
                at("portrait", 37),
                at("leadership", 38),
                at("skill", 41),
                at("stores", 45),
                at("crate", 46),
                at("last-word", 49),
                {"skip-question", [] { return Walker::tap("CloseButton"); }},
                {"skipped", [] { return Walker::tap("confirm"); }},
                {"gifts-told", tapAnywhere},
                {"energy-question", [] { return tapAnywhere() && Walker::tap("onCharacterEnergeButton"); }},
            }};
}
