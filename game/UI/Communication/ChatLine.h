#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Label.h"

// A line of the chat as it shows: the channel's mark, who speaks, and what he says, each in its colour. It is
// read from the fields that the server sends; GameSysChatLogic.h tells them.
struct ChatLine {
    using Record = std::vector<std::string>;
    enum Place { Page, Strip };                                   // the strip has room for the beginning only
    explicit ChatLine(const Record& record, Place place = Page);  // without words when it cannot be read

    struct Part {
        std::string text;
        Color color{255, 255, 255};
    };
    Part mark, speaker, words;
    std::string report;       // the id of the battle report that the speaker shares
    bool isByPlayer = false;  // somebody with a card

    void show(Label* label) const {
        label->setRuns({{mark.text, mark.color}, {speaker.text, speaker.color}, {words.text, words.color}});
    }
    std::string text() const { return mark.text + speaker.text + words.text; }

private:
    void compose(const Record& record, Place place);
    void shorten();
};

// Whether the player still hears who speaks in this line: nobody of a former alliance, nor of his blacklist.
bool isHeard(const ChatLine::Record& record);
