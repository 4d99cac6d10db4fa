/*
 * Builds node trees from layout files and ties them to the objects of the game. Parsed files are
 * kept by name, and each load gets a LayoutBuilder of its own that walks the shared elements depth
 * first. A node is made, given its settings and bound, then gets its children, hears that it is
 * loaded, and last has its timelines started. Members and handlers are found by asking the host
 * through a LayoutBinder.
 */
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/layout/LoadedTimelines.h"
#include "engine/scene/Director.h"
#include "engine/service/Files.h"
#include "engine/service/PropertyList.h"

namespace engine {

namespace {

constexpr int kDeepestLoad = 32;  // classes whose init() or onNodeLoaded() loads a layout that holds them

// Asked for elements that carry no maker of their own; while it is unset, those elements can't be
// made.
std::function<Ref<Node>(std::string_view)> classMaker;
std::function<std::string(std::string_view)> textSource;

struct LayoutCache {
    std::unordered_map<std::string, std::shared_ptr<const LayoutFile>, TextHash, std::equal_to<>> byName;
};

// A failed parse is kept as a null pointer too, so a missing file is tried and logged once and not
// at each request.
std::shared_ptr<const LayoutFile> parsed(std::string_view name) {
    auto& known = shared<LayoutCache>()->byName;
    if (auto found = known.find(name); found != known.end()) return found->second;
    return known.emplace(name, parseLayoutFile(name)).first->second;
}

}  // namespace

std::string layoutText(std::string_view key) { return textSource ? textSource(key) : std::string(key); }

// --- Binding

void LayoutBinder::refuseMember() const { log::error("%s: the member %s is of another kind", place_, name_); }

// A null host fails the cast and is passed over, as is an object that is no LayoutHost or a binder
// without a name.
void LayoutBinder::askHost() {
    if (auto* host = dynamic_cast<LayoutHost*>(host_); host && !name_.empty()) host->bind(*this);
}

// Calls bind() directly, because askHost() would turn back a binder with an empty name.
std::vector<std::string> LayoutBinder::namesOf(Node* host) {
    std::vector<std::string> names;
    LayoutBinder binder(host, "");
    binder.names_ = &names;
    if (auto* asked = dynamic_cast<LayoutHost*>(host)) asked->bind(binder);
    return names;
}

// --- Building

class LayoutBuilder {
public:
    // One place for each actor number, so that nodes can be stored by number in whatever order
    // they are built.
    explicit LayoutBuilder(std::shared_ptr<const LayoutFile> file) : file_(std::move(file)) {
        actors_.resize(file_->moved.size());
    }

    // The root's timelines are handed over after the whole tree is built, so they aren't there yet
    // during the root's onNodeLoaded().
    Ref<Node> build(Size parent, Node* owner) {
        Ref<Node> root = build(file_->root, parent, owner);
        if (auto* host = dynamic_cast<LayoutHost*>(root.get())) host->setAniManager(rootTimelines_);
        return root;
    }

private:
    // The host is the nearest object of the game around the element.
    Ref<Node> build(const LayoutElement& element, Size parent, Node* host) {
        Ref<Node> node = element.make ? element.make() : classMaker ? classMaker(element.className) : nullptr;
        if (!node) {
            log::error("%s: no %s can be made", element.place, element.className);
            return {};
        }
        // Settings come before the children, since node->size() is what the children's shares are
        // measured against.
        for (const LayoutElement::Setting& setting : element.settings)
            setting.property->apply(*node, setting.value, parent);
        // The parent's size is kept with the node because the keys of a timeline may hold shares
        // of it.
        if (file_->moved[element.actor]) actors_[element.actor] = {node, parent};
        bind(element, node, host);

        // A node that is a host takes over for its children and timelines, while its own member
        // and handlers were bound to the host outside. A child that can't be made is left out and
        // its siblings are still built.
        auto* own = dynamic_cast<LayoutHost*>(node.get());
        Node* inner = own ? node.get() : host;
        for (const LayoutElement& child : element.children)
            if (Ref<Node> built = build(child, node->size(), inner)) node->addChild(built);
        if (own) own->onNodeLoaded();
        addTimelines(element, node, inner);
        return node;
    }

    void bind(const LayoutElement& element, Node* node, Node* host) {
        if (!element.member.empty()) {
            LayoutBinder binder(host, element.member);
            binder.place_ = element.place;
            binder.node_ = node;
            binder.askHost();
        }
        for (const LayoutElement::Handler& handler : element.handlers) {
            LayoutBinder binder(host, handler.name);
            // The cast is unchecked: an element with handlers must be a Control.
            binder.control_ = static_cast<Control*>(node);
            binder.event_ = handler.event;
            if (handler.event == ControlEvent::TouchUpInside) binder.control_->setTapName(handler.name);
            binder.askHost();
        }
    }

    void addTimelines(const LayoutElement& element, Node* node, Node* host) {
        bool isRoot = &element == &file_->root;
        if (element.timelines.empty() && !isRoot) return;
        // The actors are copied as they stand, so the children must be built by now. For an
        // element below the root, the action of a started timeline is what keeps this object
        // alive.
        auto timelines = make<LoadedTimelines>(file_, element, actors_, node, host);
        timelines->start();
        if (isRoot) rootTimelines_ = timelines;
    }

    std::shared_ptr<const LayoutFile> file_;
    std::vector<Actor> actors_;
    Ref<Timelines> rootTimelines_;
};

void LayoutReader::setClassMaker(std::function<Ref<Node>(std::string_view)> maker) {
    classMaker = std::move(maker);
}

void LayoutReader::setTextSource(std::function<std::string(std::string_view)> texts) {
    textSource = std::move(texts);
}

bool LayoutReader::exists(std::string_view file) { return !files::find(file).empty(); }

Ref<Node> LayoutReader::read(std::string_view file, Node* owner) {
    static int depth = 0;
    auto layout = parsed(file);
    if (!layout) return {};
    // Counts reads nested in one another: 32 may be open at once, and the next is refused before
    // it builds anything.
    if (depth == kDeepestLoad) {
        log::error("%s: its classes load it again and again", layout->root.place);
        return {};
    }
    ++depth;
    Ref<Node> root = LayoutBuilder(layout).build(Director::sharedDirector()->windowSize(), owner);
    --depth;
    return root;
}

Node* LayoutReader::showOnce(std::string_view file, Node* inside) {
    auto layout = parsed(file);
    // The namespace is spelled out because the bare name would find this method instead.
    return layout && inside ? engine::showOnce(layout, *inside) : nullptr;
}

Node* showOnce(const std::shared_ptr<const LayoutFile>& file, Node& inside) {
    const std::vector<LayoutTimeline>& timelines = file->root.timelines;
    // The length of this timeline sets when the nodes are removed, so it must start without a call
    // and must not loop.
    auto line =
        std::find_if(timelines.begin(), timelines.end(), [](const auto& line) { return line.starts; });
    if (line == timelines.end() || line->loops) {
        log::error("%s: what is shown once needs a timeline that starts by itself and ends",
                   file->root.place);
        return nullptr;
    }
    // Building already starts the timeline; the removal is a second action on the same root.
    Ref<Node> root = LayoutBuilder(file).build(inside.size(), &inside);
    if (!root) return nullptr;
    root->runAction(sequence({delay(line->length), call([](Node* shown) { shown->removeFromParent(); })}));
    inside.addChild(root);
    return root;
}

}  // namespace engine
