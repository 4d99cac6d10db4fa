#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

// A parsed layout file: what is left to do when nodes are built from it is to make them and set their values.

// A coordinate: a share of the parent and points on top.
struct Length {
    float share = 0, points = 0;
    float of(float whole) const { return share * whole + points; }
};
std::optional<Length> readLength(std::string_view text);

// The value of an attribute; a number or a truth stands in x.points.
struct LayoutValue {
    std::string text;
    Length x, y;
    Color color;

    float number() const { return x.points; }
    bool truth() const { return x.points != 0; }
    Point point(Size parent) const { return {x.of(parent.width), y.of(parent.height)}; }
    Point pair() const { return {x.points, y.points}; }
};

enum class LayoutForm {
    Text,
    Frame,  // the name of a picture that exists
    Number,
    Truth,  // yes or no
    Pair,   // two numbers, or one for both
    Place,  // two coordinates
    Color,  // #RRGGBB
    Align,  // left center right, top center bottom
};
// Nothing when the text is not of that form.
std::optional<LayoutValue> readLayoutValue(LayoutForm form, std::string_view text);

struct LayoutProperty {
    std::string_view className;  // Node: every class
    std::string_view name;
    LayoutForm form;
    void (*apply)(Node& node, const LayoutValue& value, Size parent);
};
const LayoutProperty* findLayoutProperty(std::string_view className, std::string_view name);
// What the game has under the key.
std::string layoutText(std::string_view key);
// Nothing for a class of the game.
using NodeMaker = Ref<Node> (*)();
NodeMaker findNodeMaker(std::string_view className);

struct LayoutFile;

struct LayoutTimeline {
    enum class Property { Position, Scale, Rotation, Opacity, Visible };
    enum class Ease { None, In, Out, Both };
    struct Key {
        float at = 0;
        Length x, y;
    };
    struct Track {
        int actor = 0;
        Property property = Property::Position;
        Ease ease = Ease::None;
        std::vector<Key> keys;  // by time
    };
    // A moment at which a handler is called, or a file shown.
    struct Event {
        float at = 0;
        std::string handler;
        std::shared_ptr<const LayoutFile> shown;
    };
    std::string name;
    bool starts = false, loops = false, anyPhase = false;
    float length = 0;
    std::vector<Track> tracks;
    std::vector<Event> events;  // by time
};

struct LayoutElement {
    struct Setting {
        const LayoutProperty* property;
        LayoutValue value;
    };
    struct Handler {
        int event;
        std::string name;
    };
    std::string className, member, place;  // place: file and line, for the log
    NodeMaker make = nullptr;
    std::vector<Setting> settings;  // in the order of the list of properties
    std::vector<Handler> handlers;
    std::vector<LayoutElement> children;
    std::vector<LayoutTimeline> timelines;
    int actor = -1;  // its number among the nodes that timelines move
};

struct LayoutFile {
    LayoutElement root;
    std::vector<bool> moved;  // for each actor, whether a timeline moves it
};

// Nothing, with a log line, when there is no such file or it has no root.
std::shared_ptr<const LayoutFile> parseLayoutFile(std::string_view file);

}  // namespace engine
