#include "app/shots/Walker.h"

namespace {

// In place of the popup that stands.
bool readNext(std::string_view button) { return Walker::tap("onBackButton1") && Walker::tap(button); }
bool scrollDown() { return Walker::drag({320, 300}, {0, 400}), true; }

}  // namespace

// The commander: his ranks and awards, his skills, and all buildings in one list.
Chapter commanderChapter() {
    return {
        "commander",
        true,
        {
            {"commander", [] { return Walker::enterPort() && Walker::tap("onCharacterButton"); }},
            {"commander-rank", [] { return Walker::tap("RankInfoButton"); }},
            {"commander-leadership", [] { return readNext("CommandingInfoButton"); }},
            {"commander-reputation", [] { return readNext("FameInfoButton"); }},
            {"commander-defence", [] { return readNext("DefendInfoButton"); }},
            {"awards", [] { return readNext("FameUpdateButton"); }},
            {"award-question", [] { return Walker::tapRow("HonoursButton"); }},
            {"award-taken", [] { return Walker::tap("ConfirmButton"); }},
            {"skills", [] { return Walker::tap("Box2Button"); }},
            {"skill-about", [] { return Walker::tapRow("SkillInfoButton"); }},
            {"skill-raised", [] { return Walker::tap("close") && Walker::tapRow("SkillUpdateButton", 1); }},
            {"skills-below", scrollDown},
            {"skills-reset", [] { return Walker::tap("ResetButton"); }},
            {"buildings", [] { return Walker::tap("QuitButton") && Walker::tap("Box3Button"); }},
            {"building-about", [] { return Walker::tapRow("BoxInformationButton", 1); }},
            {"building-hurried",
             [] { return Walker::tap("close") && Walker::tapRow("BoxAcceleratedateButton"); }},
            {"buildings-below", [] { return Walker::tap("QuitButton") && scrollDown(); }},
        }};
}
