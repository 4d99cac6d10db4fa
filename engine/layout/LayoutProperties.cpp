/*
 * Turns the words of a layout into things that work on nodes: a class name into a function that
 * makes the node, a class and property name into a table row, an attribute's text into a checked
 * value. The form in a row chooses how the text is read, and the row's function later sets the
 * value on a node. A coordinate keeps its share of the parent until that call, which passes the
 * parent's size, so a value read once can serve parents of different sizes. A text that doesn't
 * fit its form gives nothing instead of a default.
 */
#include <charconv>

#include "engine/base/Text.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/Label.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutFile.h"
#include "engine/scene/Layer.h"
#include "engine/service/Files.h"
#include "engine/widget/ControlButton.h"

namespace engine {

// --- Classes

namespace {

// Gives every class a maker of the same type, so that pointers to them fit in one table whatever
// class create() belongs to.
template <class T>
Ref<Node> makeNode() {
    return T::create();
}

// The names are the ones findNodeMaker compares, and some differ from the C++ class behind them:
// Button makes a ControlButton, Clip a ClippingNode.
constexpr struct {
    std::string_view name;
    NodeMaker make;
} kClasses[] = {
    {"Node", makeNode<Node>},
    {"Layer", makeNode<Layer>},
    {"ColorLayer", makeNode<ColorLayer>},
    {"Sprite", makeNode<Sprite>},
    {"NineSlice", makeNode<NineSlice>},
    {"Label", makeNode<Label>},
    {"Digits", makeNode<Digits>},
    {"Button", makeNode<ControlButton>},
    {"Particles", makeNode<Particles>},
    {"Clip", makeNode<ClippingNode>},
};

// --- Properties, set in this order: a picture or a text gives a node its size before `size` changes it.

using Form = LayoutForm;
using Value = const LayoutValue&;

// The cast is unchecked, so a setter may be applied only to a node of the class its row names; on
// another class the behaviour is undefined.
template <class T>
T& as(Node& node) {
    return static_cast<T&>(node);
}
Size sizeOf(Point point) { return {point.x, point.y}; }

// setDimensions takes both sides, so the height is read back and kept. Width and height can
// therefore be given alone or in either order.
void setLabelWidth(Node& node, Value value, Size) {
    as<Label>(node).setDimensions({value.number(), as<Label>(node).dimensions().height});
}
void setLabelHeight(Node& node, Value value, Size) {
    as<Label>(node).setDimensions({as<Label>(node).dimensions().width, value.number()});
}

// The state is a template parameter because apply is a plain function pointer and can't carry a
// state along; each state becomes a function of its own.
template <int state>
void setButtonPicture(Node& node, Value value, Size) {
    as<ControlButton>(node).setBackground(value.text, state);
}
// Name and size are set together, so the half that isn't given is read back from the title label,
// which must exist by then.
void setButtonFont(Node& node, Value value, Size) {
    auto& button = as<ControlButton>(node);
    button.setTitleFont(value.text, button.titleLabel()->fontSize());
}
void setButtonFontSize(Node& node, Value value, Size) {
    auto& button = as<ControlButton>(node);
    button.setTitleFont(button.titleLabel()->fontName(), value.number());
}

// The row for this stands above the one for opacity, so in table order an opacity given in the
// layout replaces the 255 set here.
void setLayerColor(Node& node, Value value, Size) {
    node.setColor(value.color);
    node.setOpacity(255);  // a layer without a colour shows nothing
}

// The order of rows carries meaning twice. A class's own row must stand above the Node row of the
// same name, or the search would stop at the general one. And where two rows set the same thing
// the lower one wins: a Label with both text and key shows the text of the key. The form must also
// suit what the function reads: point() for Place, pair() for Pair, number() for Number and Align,
// truth() for Truth. The lambdas capture nothing, as a function pointer demands.
constexpr LayoutProperty kProperties[] = {
    {"Sprite", "frame", Form::Frame, [](Node& n, Value v, Size) { as<Sprite>(n).setFrame(v.text); }},
    {"Sprite", "flip", Form::Truth, [](Node& n, Value v, Size) { as<Sprite>(n).setFlippedX(v.truth()); }},
    {"Sprite", "fit", Form::Pair, [](Node& n, Value v, Size) { as<Sprite>(n).setFit(sizeOf(v.pair())); }},
    {"NineSlice", "frame", Form::Frame, [](Node& n, Value v, Size) { as<NineSlice>(n).setFrame(v.text); }},

    {"Label", "font", Form::Text, [](Node& n, Value v, Size) { as<Label>(n).setFontName(v.text); }},
    {"Label", "fontSize", Form::Number, [](Node& n, Value v, Size) { as<Label>(n).setFontSize(v.number()); }},
    {"Label", "width", Form::Number, setLabelWidth},
    {"Label", "height", Form::Number, setLabelHeight},
    {"Label", "size", Form::Place,
     [](Node& n, Value v, Size p) { as<Label>(n).setDimensions(sizeOf(v.point(p))); }},
    {"Label", "align", Form::Align,
     [](Node& n, Value v, Size) { as<Label>(n).setAlign(Align(int(v.number()))); }},
    {"Label", "verticalAlign", Form::Align,
     [](Node& n, Value v, Size) { as<Label>(n).setVerticalAlign(VerticalAlign(int(v.number()))); }},
    {"Label", "shadow", Form::Truth, [](Node& n, Value v, Size) { as<Label>(n).setShadow(v.truth()); }},
    {"Label", "text", Form::Text, [](Node& n, Value v, Size) { as<Label>(n).setText(v.text); }},
    {"Label", "key", Form::Text, [](Node& n, Value v, Size) { as<Label>(n).setText(layoutText(v.text)); }},

    {"Digits", "text", Form::Text, [](Node& n, Value v, Size) { as<Digits>(n).setText(v.text); }},

    {"Button", "normal", Form::Frame, setButtonPicture<ControlButton::Normal>},
    {"Button", "down", Form::Frame, setButtonPicture<ControlButton::Highlighted>},
    {"Button", "disabled", Form::Frame, setButtonPicture<ControlButton::Disabled>},
    {"Button", "selected", Form::Frame, setButtonPicture<ControlButton::Selected>},
    {"Button", "font", Form::Text, setButtonFont},
    {"Button", "fontSize", Form::Number, setButtonFontSize},
    {"Button", "textColor", Form::Color,
     [](Node& n, Value v, Size) { as<ControlButton>(n).setTitleColor(v.color); }},
    {"Button", "titleAt", Form::Pair,
     [](Node& n, Value v, Size) { as<ControlButton>(n).setTitlePlace(v.pair()); }},
    {"Button", "text", Form::Text, [](Node& n, Value v, Size) { as<ControlButton>(n).setTitle(v.text); }},
    {"Button", "key", Form::Text,
     [](Node& n, Value v, Size) { as<ControlButton>(n).setTitle(layoutText(v.text)); }},
    {"Button", "zoom", Form::Truth,
     [](Node& n, Value v, Size) { as<ControlButton>(n).setZoomOnTouch(v.truth()); }},
    {"Button", "caption", Form::Number,
     [](Node& n, Value v, Size) { as<ControlButton>(n).setCaptionBelow(v.number()); }},
    {"Button", "enabled", Form::Truth,
     [](Node& n, Value v, Size) { as<ControlButton>(n).setEnabled(v.truth()); }},

    {"Button", "priority", Form::Number, [](Node& n, Value v, Size) { n.setTouchPriority(int(v.number())); }},

    {"Particles", "frame", Form::Frame, [](Node& n, Value v, Size) { as<Particles>(n).setFrame(v.text); }},
    {"Particles", "burst", Form::Number,
     [](Node& n, Value v, Size) { as<Particles>(n).setBurst(int(v.number())); }},
    {"Particles", "rate", Form::Number, [](Node& n, Value v, Size) { as<Particles>(n).setRate(v.number()); }},
    {"Particles", "life", Form::Number, [](Node& n, Value v, Size) { as<Particles>(n).setLife(v.number()); }},
    {"Particles", "area", Form::Pair,
     [](Node& n, Value v, Size) { as<Particles>(n).setArea(sizeOf(v.pair())); }},
    {"Particles", "velocity", Form::Pair,
     [](Node& n, Value v, Size) { as<Particles>(n).setVelocity(v.pair()); }},
    {"Particles", "spread", Form::Number,
     [](Node& n, Value v, Size) { as<Particles>(n).setSpread(v.number()); }},
    {"Particles", "pull", Form::Pair, [](Node& n, Value v, Size) { as<Particles>(n).setPull(v.pair()); }},
    {"Particles", "grow", Form::Pair,
     [](Node& n, Value v, Size) { as<Particles>(n).setGrow(v.pair().x, v.pair().y); }},
    {"Particles", "trail", Form::Truth, [](Node& n, Value v, Size) { as<Particles>(n).setTrail(v.truth()); }},
    {"Particles", "emitting", Form::Truth,
     [](Node& n, Value v, Size) { v.truth() ? as<Particles>(n).start() : as<Particles>(n).stop(); }},

    {"ColorLayer", "color", Form::Color, setLayerColor},

    {"Clip", "size", Form::Place,
     [](Node& n, Value v, Size p) {
         // The size comes first because the clipping rectangle is made from the node's size; the
         // other way round it would clip to the old one.
         n.setSize(sizeOf(v.point(p)));
         as<ClippingNode>(n).setRectangle({{}, n.size()});
     }},

    {"Node", "size", Form::Place, [](Node& n, Value v, Size p) { n.setSize(sizeOf(v.point(p))); }},
    {"Node", "pos", Form::Place, [](Node& n, Value v, Size p) { n.setPosition(v.point(p)); }},
    {"Node", "anchor", Form::Pair, [](Node& n, Value v, Size) { n.setAnchor(v.pair()); }},
    {"Node", "scale", Form::Pair,
     [](Node& n, Value v, Size) {
         // A single number fills both halves of the pair, so a scale of "1.5" stretches both axes
         // alike.
         n.setScaleX(v.pair().x);
         n.setScaleY(v.pair().y);
     }},
    {"Node", "rotation", Form::Number, [](Node& n, Value v, Size) { n.setRotation(v.number()); }},
    {"Node", "visible", Form::Truth, [](Node& n, Value v, Size) { n.setVisible(v.truth()); }},
    {"Node", "opacity", Form::Number, [](Node& n, Value v, Size) { n.setOpacity(int(v.number())); }},
    {"Node", "glow", Form::Truth, [](Node& n, Value v, Size) { n.setGlows(v.truth()); }},
    {"Node", "passOpacity", Form::Truth, [](Node& n, Value v, Size) { n.setPassesOpacity(v.truth()); }},
    {"Node", "color", Form::Color, [](Node& n, Value v, Size) { n.setColor(v.color); }},
    {"Node", "tag", Form::Number, [](Node& n, Value v, Size) { n.setTag(int(v.number())); }},
    {"Node", "z", Form::Number, [](Node& n, Value v, Size) { n.setZOrder(int(v.number())); }},
    {"Node", "priority", Form::Number, [](Node&, Value, Size) {}},  // its buttons have it from the parser
};

}  // namespace

// The comparison is exact, capitals included.
NodeMaker findNodeMaker(std::string_view className) {
    for (const auto& known : kClasses)
        if (known.name == className) return known.make;
    return nullptr;
}

// A class's own before the one of every node.
const LayoutProperty* findLayoutProperty(std::string_view className, std::string_view name) {
    // The first fitting row wins. For a Label, "size" gives the Label row, which sets the text's
    // dimensions; for a Sprite the search passes the Label and Clip rows and ends at the Node row.
    // The pointer leads into the constant table and stays valid while the program runs.
    for (const LayoutProperty& property : kProperties)
        if (property.name == name && (property.className == className || property.className == "Node"))
            return &property;
    return nullptr;
}

// --- Values

namespace {

// Reads a number off the front and leaves the rest in text. A text without one becomes NAN, which
// fails the comparison below just as infinity and huge numbers do. The limit also keeps later
// casts to int within 32 bits. After a failure neither text nor number should be used, for a plus
// may already be gone.
bool takeNumber(std::string_view& text, float& number) {
    if (text.starts_with('+')) text.remove_prefix(1);
    number = static_cast<float>(takeDecimal(text).value_or(NAN));
    return std::abs(number) < 1e9f;
}

// Nothing may follow the number: "12px" fails because "px" is left over. The number has to be
// taken first, since the second test looks at what remains.
std::optional<float> wholeNumber(std::string_view text) {
    float number = 0;
    return takeNumber(text, number) && text.empty() ? std::optional(number) : std::nullopt;
}

// With a share of zero the number stands wholly in points, where pair() finds it; a percentage or
// an edge word is refused.
std::optional<Length> onlyPoints(std::string_view text) {
    auto number = wholeNumber(text);
    return number ? std::optional(Length{0, *number}) : std::nullopt;
}

// The length is tested before the first character is looked at, so an empty text is refused early.
// from_chars stops at the first character that is no hex digit, hence the test of end: "#12G456"
// stops at G. "#FF8000" gives 255, 128, 0, as each cast keeps the lowest eight bits.
std::optional<Color> readColor(std::string_view text) {
    unsigned value = 0;
    if (text.size() != 7 || text[0] != '#') return {};
    auto [end, error] = std::from_chars(text.data() + 1, text.data() + 7, value, 16);
    if (error != std::errc{} || end != text.data() + 7) return {};
    return Color{std::uint8_t(value >> 16), std::uint8_t(value >> 8), std::uint8_t(value)};
}

// One word of a list, as its number in it.
std::optional<float> readWord(std::string_view text, std::initializer_list<std::string_view> words) {
    // Counting from zero makes the order of the list the meaning: with {"no", "yes"} a "yes" is 1,
    // which truth() takes as true. Reordering a list changes what layouts say.
    float number = 0;
    for (std::string_view word : words) {
        if (word == text) return number;
        ++number;
    }
    return {};
}

}  // namespace

// Accepts plain points, a percentage or an edge word, the last two with signed points behind them.
// "50%-20" becomes a share of 0.5 and -20 points, which is 180 in a parent of 400; "top-10" is a
// share of 1 and -10 points; "120" is 120 points with no share.
std::optional<Length> readLength(std::string_view text) {
    Length length;
    for (std::string_view edge : {"top", "right"}) {
        if (!text.starts_with(edge)) continue;
        length.share = 1;
        text.remove_prefix(edge.size());
    }
    // Without an edge word there must be a number. It lands in points first and moves to share
    // once a percent sign shows what it was.
    if (length.share == 0) {
        if (!takeNumber(text, length.points)) return {};
        if (text.empty()) return length;
        if (text.front() != '%') return {};
        text.remove_prefix(1);
        length = {length.points / 100, 0};
    }
    if (text.empty()) return length;
    // A sign has to part the share from the points, so "50%20" is refused. wholeNumber drops a
    // plus and keeps a minus.
    if (text.front() != '+' && text.front() != '-') return {};
    auto points = wholeNumber(text);
    return points ? std::optional(Length{length.share, *points}) : std::nullopt;
}

// The form decides which fields are filled; the others keep their defaults. Callers must therefore
// read the value by the same form.
std::optional<LayoutValue> readLayoutValue(LayoutForm form, std::string_view text) {
    LayoutValue value;
    auto number = [&](std::optional<float> read) {
        if (read) value.x.points = *read;
        return read ? std::optional(value) : std::nullopt;
    };
    switch (form) {
        case Form::Frame:
            // A picture that can't be found is refused while reading; one that is found is kept by
            // name, like any text.
            if (files::find(text).empty()) return {};
            [[fallthrough]];
        case Form::Text:
            value.text = text;
            return value;
        case Form::Number:
            return number(wholeNumber(text));
        case Form::Truth:
            return number(readWord(text, {"no", "yes"}));
        // The word alone doesn't tell the axis, so both lists are tried. "center" is 1 in each, so
        // it makes no difference that the sideways list answers first.
        case Form::Align: {
            auto sideways = readWord(text, {"left", "center", "right"});
            return number(sideways ? sideways : readWord(text, {"top", "center", "bottom"}));
        }
        case Form::Color: {
            auto color = readColor(text);
            if (color) value.color = *color;
            return color ? std::optional(value) : std::nullopt;
        }
        case Form::Pair:
        case Form::Place: {
            // With one word, front and back are the same, so a Pair of "2" reads as 2 and 2. A
            // Place needs both words, and three words fail for either form.
            auto words = splitText(text, " ");
            auto read = form == Form::Pair ? onlyPoints : readLength;
            auto x = read(words[0]), y = read(words.back());
            bool complete = words.size() == 2 || (words.size() == 1 && form == Form::Pair);
            if (!complete || !x || !y) return {};
            value.x = *x;
            value.y = *y;
            return value;
        }
    }
    return {};
}

}  // namespace engine
