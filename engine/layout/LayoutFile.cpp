#include "engine/layout/LayoutFile.h"

#include <algorithm>
#include <map>
#include <pugixml.hpp>
#include <set>

#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "engine/widget/Control.h"

namespace engine {

namespace {

constexpr const char* kPlace = "place.in.file";  // added to each element as it is read

constexpr struct {
    std::string_view attribute;
    int event;
} kHandlers[] = {
    {"tap", ControlEvent::TouchUpInside},
    {"press", ControlEvent::TouchDown},
    {"leave", ControlEvent::DragExit},
};

constexpr struct {
    std::string_view name;
    LayoutTimeline::Property property;
    LayoutForm form;
} kMoved[] = {
    {"pos", LayoutTimeline::Property::Position, LayoutForm::Place},
    {"scale", LayoutTimeline::Property::Scale, LayoutForm::Pair},
    {"rotation", LayoutTimeline::Property::Rotation, LayoutForm::Number},
    {"opacity", LayoutTimeline::Property::Opacity, LayoutForm::Number},
    {"visible", LayoutTimeline::Property::Visible, LayoutForm::Truth},
};

constexpr std::string_view kEases[] = {"in", "out", "both"};  // LayoutTimeline::Ease

std::string_view trimmed(std::string_view text) {
    while (text.starts_with(' ')) text.remove_prefix(1);
    while (text.ends_with(' ')) text.remove_suffix(1);
    return text;
}

std::string_view placeOf(pugi::xml_node element) { return element.attribute(kPlace).value(); }
std::string_view fileOf(pugi::xml_node element) {
    std::string_view place = placeOf(element);
    return place.substr(0, place.rfind(':'));
}

// Puts the element's attributes in the place of each "${name}" in the element and below it, and takes those
// that were asked for out of the list of its properties.
class Filler : public pugi::xml_tree_walker {
public:
    explicit Filler(pugi::xml_node element) : element_(element) {}

    void fill() {
        visit(element_);
        element_.traverse(*this);
        for (const std::string& name : used_) element_.remove_attribute(name.c_str());
    }

private:
    bool for_each(pugi::xml_node& node) override {
        visit(node);
        return true;
    }

    void visit(pugi::xml_node node) {
        for (pugi::xml_attribute attribute : node.attributes()) {
            std::string value = attribute.value();
            std::size_t from = value.find("${");
            if (from == std::string::npos) continue;
            for (; from != std::string::npos; from = value.find("${", from)) {
                std::size_t to = value.find('}', from);
                std::string name = value.substr(from + 2, to - from - 2);
                pugi::xml_attribute given = element_.attribute(name.c_str());
                if (to == std::string::npos || !given || given == attribute) {
                    log::error("%s: nothing stands for %s", placeOf(node), value.substr(from));
                    value.resize(from);
                    break;
                }
                used_.insert(name);
                value.replace(from, to + 1 - from, given.value());
                from += std::string_view(given.value()).size();
            }
            attribute.set_value(value.c_str());
        }
    }

    pugi::xml_node element_;
    std::set<std::string> used_;
};

class Parser {
public:
    std::shared_ptr<const LayoutFile> parse(const std::string& file) {
        pugi::xml_node root = open(file);
        if (!root) return nullptr;
        Names names;
        auto element = readElement(root, {}, names);
        if (!element) return nullptr;
        parsed_.root = std::move(*element);
        return std::make_shared<const LayoutFile>(std::move(parsed_));
    }

private:
    // The nodes that a timeline can address: those of its own file.
    using Names = std::map<std::string, int, std::less<>>;
    using Files = std::vector<std::string>;

    pugi::xml_node open(const std::string& file);
    bool takeIn(pugi::xml_node element, const Files& around);
    std::optional<LayoutElement> readElement(pugi::xml_node node, const Files& around, Names& names);
    void readAttribute(LayoutElement& element, std::string_view name, std::string_view value);
    LayoutTimeline readTimeline(pugi::xml_node node, const LayoutElement& element, const Files& around,
                                const Names& names);
    std::shared_ptr<const LayoutFile> readShown(pugi::xml_node node, const Files& around);
    std::optional<LayoutTimeline::Track> readTrack(pugi::xml_node node, const LayoutElement& element,
                                                   const Names& names);

    std::map<std::string, pugi::xml_document> documents_;
    LayoutFile parsed_;
};

// Each element learns where it stands, since it may come to stand in another file.
void notePlaces(pugi::xml_node node, std::string_view file, std::string_view content, std::size_t& at,
                int& line) {
    for (pugi::xml_node child : node.children()) {
        if (child.type() != pugi::node_element) continue;
        auto offset = static_cast<std::size_t>(child.offset_debug());
        line += static_cast<int>(std::count(content.begin() + at, content.begin() + offset, '\n'));
        at = offset;
        child.append_attribute(kPlace) = formatText("%s:%d", file, line).c_str();
        notePlaces(child, file, content, at, line);
    }
}

pugi::xml_node Parser::open(const std::string& file) {
    auto [known, isNew] = documents_.try_emplace(file);
    pugi::xml_document& document = known->second;
    if (!isNew) return document.document_element();
    auto content = files::read(file);
    if (!content) {
        log::error("%s: no such layout", file);
        return {};
    }
    auto result = document.load_buffer(content->data(), content->size());
    int line = 1;
    std::size_t at = 0;
    if (!result) {
        auto end = content->begin() + std::min<std::ptrdiff_t>(result.offset, content->size());
        log::error("%s:%d: %s", file, line + std::count(content->begin(), end, '\n'), result.description());
        document.reset();
    }
    notePlaces(document, file, *content, at, line);
    return document.document_element();
}

// Takes the file that the element is like, or that it uses, into the element, and so on while that one is
// like another. False when the element is nothing without a file that cannot be had.
bool Parser::takeIn(pugi::xml_node element, const Files& around) {
    Files inside = around;
    inside.emplace_back(fileOf(element));
    while (true) {
        bool uses = std::string_view(element.name()) == "Use";
        const char* attribute = uses ? "layout" : "like";
        std::string file = element.attribute(attribute).value();
        element.remove_attribute(attribute);
        if (file.empty()) break;
        file += ".ccbi";
        if (std::find(inside.begin(), inside.end(), file) != inside.end()) {
            log::error("%s: %s contains itself", placeOf(element), file);
            return !uses;
        }
        inside.push_back(file);
        pugi::xml_node root = open(file);
        if (!root && uses) return false;
        if (uses) element.set_name(root.name());
        for (pugi::xml_attribute given : root.attributes())
            if (!element.attribute(given.name())) element.append_copy(given);
        pugi::xml_node own = element.first_child();
        for (pugi::xml_node child : root.children())
            own ? element.insert_copy_before(child, own) : element.append_copy(child);
    }
    Filler(element).fill();
    return std::string_view(element.name()) != "Use";
}

std::optional<LayoutElement> Parser::readElement(pugi::xml_node node, const Files& around, Names& names) {
    const bool isRoot = around.empty();
    const bool holdsFile = node.attribute("like") || std::string_view(node.name()) == "Use";
    if ((holdsFile || isRoot) && !takeIn(node, around)) return {};

    LayoutElement element;
    element.className = node.name();
    element.place = placeOf(node);
    element.make = findNodeMaker(element.className);
    element.actor = static_cast<int>(parsed_.moved.size());
    parsed_.moved.push_back(false);
    for (const char* attribute : {"member", "name"})
        if (pugi::xml_attribute name = node.attribute(attribute)) names.emplace(name.value(), element.actor);
    for (pugi::xml_attribute attribute : node.attributes())
        readAttribute(element, attribute.name(), attribute.value());
    std::sort(element.settings.begin(), element.settings.end(),
              [](const auto& one, const auto& other) { return one.property < other.property; });

    Names inner;
    Names& within = holdsFile ? inner : names;
    Files inside = around;
    inside.emplace_back(fileOf(node));
    for (pugi::xml_node child : node.children()) {
        if (child.type() != pugi::node_element || std::string_view(child.name()) == "Timeline") continue;
        if (pugi::xml_attribute priority = node.attribute("priority");
            priority && !child.attribute("priority"))
            child.append_copy(priority);
        if (auto read = readElement(child, inside, within)) element.children.push_back(std::move(*read));
    }
    for (pugi::xml_node child : node.children("Timeline")) {
        LayoutTimeline timeline = readTimeline(child, element, inside, within);
        // One of the same name takes the place of that of the file taken in.
        std::erase_if(element.timelines, [&](const auto& known) { return known.name == timeline.name; });
        element.timelines.push_back(std::move(timeline));
    }
    return element;
}

void Parser::readAttribute(LayoutElement& element, std::string_view name, std::string_view value) {
    if (name == kPlace || name == "name") return;
    if (name == "member") {
        element.member = value;
        return;
    }
    for (const auto& handler : kHandlers) {
        if (handler.attribute != name || element.className != "Button") continue;
        element.handlers.push_back({handler.event, std::string(value)});
        return;
    }
    const LayoutProperty* property = findLayoutProperty(element.className, name);
    if (!property) {
        log::error("%s: %s has no %s", element.place, element.className, name);
        return;
    }
    if (auto read = readLayoutValue(property->form, value))
        element.settings.push_back({property, std::move(*read)});
    else if (property->form == LayoutForm::Frame)
        log::error("%s: there is no picture %s", element.place, value);
    else
        log::error("%s: %s cannot be \"%s\"", element.place, name, value);
}

// --- Timelines

LayoutTimeline Parser::readTimeline(pugi::xml_node node, const LayoutElement& element, const Files& around,
                                    const Names& names) {
    LayoutTimeline timeline;
    timeline.name = node.attribute("name").value();
    timeline.starts = std::string_view(node.attribute("auto").value()) == "yes";
    timeline.loops = std::string_view(node.attribute("loop").value()) == "yes";
    timeline.anyPhase = std::string_view(node.attribute("phase").value()) == "any";
    for (pugi::xml_node part : node.children()) {
        std::string_view kind = part.name();
        auto at = readLayoutValue(LayoutForm::Number, part.attribute("at").value());
        if ((kind == "Call" || kind == "Show") && at) {
            LayoutTimeline::Event event{at->number(), part.attribute("handler").value(), {}};
            if (kind == "Show") event.shown = readShown(part, around);
            timeline.events.push_back(std::move(event));
            timeline.length = std::max(timeline.length, at->number());
        } else if (kind == "Track") {
            auto track = readTrack(part, element, names);
            if (!track) continue;
            timeline.length = std::max(timeline.length, track->keys.back().at);
            timeline.tracks.push_back(std::move(*track));
        } else if (part.type() == pugi::node_element) {
            log::error("%s: a timeline has no such %s", placeOf(part), kind);
        }
    }
    std::stable_sort(timeline.events.begin(), timeline.events.end(),
                     [](const auto& one, const auto& other) { return one.at < other.at; });
    return timeline;
}

// A file of its own: its nodes are built each time that it is shown, and know nobody outside.
std::shared_ptr<const LayoutFile> Parser::readShown(pugi::xml_node node, const Files& around) {
    node.remove_attribute("at");
    node.set_name("Use");
    LayoutFile outer = std::exchange(parsed_, {});
    Names names;
    std::shared_ptr<LayoutFile> shown;
    if (auto root = readElement(node, around, names)) {
        shown = std::make_shared<LayoutFile>(std::move(parsed_));
        shown->root = std::move(*root);
    }
    parsed_ = std::move(outer);
    return shown;
}

std::optional<LayoutTimeline::Track> Parser::readTrack(pugi::xml_node node, const LayoutElement& element,
                                                       const Names& names) {
    LayoutTimeline::Track track;
    std::string_view target = node.attribute("node").value(), property = node.attribute("property").value();
    auto named = names.find(target);
    if (!target.empty() && named == names.end()) {
        log::error("%s: there is no node %s", placeOf(node), target);
        return {};
    }
    track.actor = target.empty() ? element.actor : named->second;
    auto moved = std::find_if(std::begin(kMoved), std::end(kMoved),
                              [&](const auto& known) { return known.name == property; });
    if (moved == std::end(kMoved)) {
        log::error("%s: a timeline cannot change \"%s\"", placeOf(node), property);
        return {};
    }
    track.property = moved->property;
    if (pugi::xml_attribute ease = node.attribute("ease")) {
        auto known = std::find(std::begin(kEases), std::end(kEases), std::string_view(ease.value()));
        if (known == std::end(kEases))
            log::error("%s: ease cannot be \"%s\"", placeOf(node), ease.value());
        else
            track.ease = LayoutTimeline::Ease(known - std::begin(kEases) + 1);
    }
    for (const std::string& key : splitText(node.attribute("keys").value(), ";")) {
        std::string_view text = trimmed(key);
        if (text.empty()) continue;
        std::size_t colon = std::min(text.find(':'), text.size());
        auto at = readLayoutValue(LayoutForm::Number, text.substr(0, colon));
        auto value = readLayoutValue(moved->form, trimmed(text.substr(std::min(colon + 1, text.size()))));
        if (!at || !value || (!track.keys.empty() && at->number() < track.keys.back().at)) {
            log::error("%s: \"%s\" is no key that may stand here", placeOf(node), text);
            continue;
        }
        track.keys.push_back({at->number(), value->x, value->y});
    }
    if (track.keys.empty()) return {};
    parsed_.moved[track.actor] = true;
    return track;
}

}  // namespace

std::shared_ptr<const LayoutFile> parseLayoutFile(std::string_view file) {
    return Parser().parse(std::string(file));
}

}  // namespace engine
