/*
 * Loads an XML property list and flattens its top dictionary into a table of texts, pairing each
 * key with the element that follows it.
 */
#include "engine/service/PropertyList.h"

#include <algorithm>
#include <pugixml.hpp>

#include "engine/base/Log.h"
#include "engine/service/Files.h"

namespace engine {

TextTable readPropertyList(std::string_view file) {
    auto content = files::read(file);
    if (!content) {
        log::error("%s: no such property list", file);
        return {};
    }
    return parsePropertyList(*content, file);
}

TextTable parsePropertyList(std::string_view content, std::string_view nameForLog) {
    pugi::xml_document document;
    // The second flag keeps white space that is an element's only content, so a text of one space
    // isn't lost.
    auto parsed = document.load_buffer(content.data(), content.size(),
                                       pugi::parse_default | pugi::parse_ws_pcdata_single);
    if (!parsed) {
        auto broken = content.substr(0, parsed.offset);
        log::error("%s:%d: %s", nameForLog, 1 + std::count(broken.begin(), broken.end(), '\n'),
                   parsed.description());
        return {};
    }
    TextTable texts;
    auto entries = document.child("plist").child("dict");
    if (!entries) log::error("%s: holds no dictionary", nameForLog);
    for (auto key = entries.child("key"); key; key = key.next_sibling("key")) {
        auto value = key.next_sibling();
        while (value && value.type() != pugi::node_element) value = value.next_sibling();
        // A repeated key keeps its last value, and a key with nothing after it gets an empty text.
        texts.insert_or_assign(key.text().get(), value.text().get());
    }
    return texts;
}

}  // namespace engine
