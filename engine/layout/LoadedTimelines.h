#pragma once

#include <memory>
#include <vector>

#include "engine/layout/Layout.h"
#include "engine/layout/LayoutFile.h"

namespace engine {

// A node that timelines move, and the size that its coordinates were reckoned from.
struct Actor {
    Weak<Node> node;
    Size parent;
};

// The file's nodes join this one and leave when the timeline that starts by itself is over. Nothing, with a
// log line, when none would ever be.
Node* showOnce(const std::shared_ptr<const LayoutFile>& file, Node& inside);

// The timelines that stand in one element. They know their nodes without keeping them.
class LoadedTimelines : public Timelines {
public:
    LoadedTimelines(std::shared_ptr<const LayoutFile> file, const LayoutElement& element,
                    std::vector<Actor> actors, Node* root, Node* host);

    bool has(std::string_view name) const override { return find(name) != nullptr; }
    void run(std::string_view name) override;
    void stop() override;
    bool isRunning() const override;
    void start();  // the one that starts by itself

private:
    class Playing;
    class Play;
    class Leading;
    class Following;

    const LayoutTimeline* find(std::string_view name) const;
    void run(const LayoutTimeline& timeline);
    void call(const std::string& handler, Node& root);

    std::shared_ptr<const LayoutFile> file_;
    const LayoutElement& element_;
    std::vector<Actor> actors_;
    Weak<Node> root_, host_;
    Weak<Playing> playing_;
};

}  // namespace engine
