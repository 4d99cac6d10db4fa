#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Object.h"
#include "engine/base/Text.h"
#include "engine/service/PropertyList.h"

// The texts of the chosen language. A set list names property lists joined by "|"; the first non-empty text
// under a key wins.
class GameBaseTextLoader : public Object {
public:
    static GameBaseTextLoader* sharedGameBaseTextLoader();
    static GameBaseTextLoader* sharedGameBaseTextLoaderWithSetList(std::string_view setList);

    virtual bool initWithSetList(std::string_view setList);
    void reloadWithSetList(std::string_view setList);
    // Empty when no file has the key. Valid until the next reload.
    const std::string& getTextWithKey(std::string_view key) const;

private:
    std::vector<TextTable> _texts;
};

// Makes words agree with the number before them: "3 crystal(s)" are crystals, "1 crystal(s)" is one.
std::string agreed(std::string text);

// A sentence of the texts, which end without a mark, with this one behind it; a Chinese one has its own.
std::string exclaimed(std::string sentence, std::string_view mark);

// The text under a key, its placeholders filled. Without values it stays as written: "50% faster".
template <class... Values>
std::string gameText(std::string_view key, const Values&... values) {
    const std::string& text = GameBaseTextLoader::sharedGameBaseTextLoader()->getTextWithKey(key);
    if constexpr (sizeof...(values) == 0)
        return agreed(text);
    else
        return agreed(formatText(text, values...));
}
