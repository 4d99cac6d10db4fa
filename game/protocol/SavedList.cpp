/*
 * Joins a list's entries with "*" and their fields with "#" for saving, and edits such a list in
 * place by operation and index.
 */
#include "game/protocol/SavedList.h"

#include <algorithm>

#include "engine/base/Text.h"

// With two fields, {"Ann", "1", "x"} and {"Bob"} become "Ann#1*": surplus fields are cut, and the
// short entry leaves only its separator.
std::string savedListText(const GamePlayerInfo::Rows& list, std::size_t fields) {
    std::vector<std::string> entries;
    for (const auto& entry : list)
        entries.push_back(entry.size() < fields ? ""
                                                : savedEntryText({entry.begin(), entry.begin() + fields}));
    return joinText(entries, "*");
}

std::string savedEntryText(const std::vector<std::string>& entry) {
    std::vector<std::string> fields = entry;
    // A name with one of the separators would come back as other entries.
    for (std::string& field : fields)
        std::replace_if(
            field.begin(), field.end(), [](char c) { return c == '#' || c == '*' || c == '|'; }, ' ');
    return joinText(fields, "#");
}

int editSavedList(GamePlayerInfo::Rows& list, int operation, int index, std::vector<std::string> entry) {
    if (operation != 2 && operation != 3) return 5;
    // An entry beyond the 40th is refused even if the list holds it.
    if (index < 0 || index >= std::min<int>(list.size(), kSavedListSize)) return 4;
    if (operation == 2)
        list[index] = std::move(entry);
    else
        list.erase(list.begin() + index);
    return 0;
}
