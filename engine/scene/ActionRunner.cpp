/*
 * Keeps a list of the nodes that have something to do and gives them their time each frame. wake()
 * puts a node on the list when it gets an action, wants frame updates or enters the stage;
 * update() serves the list and then drops those without work. isActing_ mirrors being on the list,
 * so both must change together.
 */
#include "engine/scene/ActionRunner.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Director.h"

namespace engine {

void Node::Actions::stop(Node& node) {
    for (std::size_t i = 0; i < entries.size(); ++i) {
        if (entries[i].over) continue;
        // Marked before the call, so a run whose stop() leads back here is not stopped twice.
        entries[i].over = true;
        entries[i].run->stop(node);
    }
    // During advance() the entries must stay, since its loop still holds an index and a run that
    // may be executing.
    if (!advancing) entries.clear();
    for (const auto& follower : followers) follower->stop(node);
    followers.clear();
}

void Node::Actions::advance(Node& node, double since) {
    const float pace = node.pace();
    const double now = ActionRunner::clock();
    advancing = true;
    // The count is taken beforehand: actions added by a call-back wait for the next pass.
    for (std::size_t i = 0, count = entries.size(); i < count; ++i) {
        if (entries[i].over || !node.running_) continue;
        Action::Run* run = entries[i].run.get();  // stays where it is when new actions move the entries
        // An action counts from its own beginning if that is later: last served at 10.0 and begun
        // at 10.05, it gets 0.05 s at 10.1.
        const auto elapsed = static_cast<float>(now - std::max(since, entries[i].begun));
        if (run->advance(node, elapsed * pace) >= 0) entries[i].over = true;
    }
    advancing = false;
    std::erase_if(entries, [](const Entry& entry) { return entry.over; });
}

std::vector<ActionRunner::Acting>& ActionRunner::nodes() {
    // Never destroyed, so it can still be used while other static objects are torn down.
    static auto* list = new std::vector<Acting>;
    return *list;
}

bool ActionRunner::hasWork(const Node& node) {
    return node.running_ && (node.frameUpdates_ || (node.actions_ && !node.actions_->entries.empty()));
}

void ActionRunner::wake(Node& node) {
    if (node.isActing_ || !hasWork(node)) return;
    node.isActing_ = true;
    // Time counts from now, so what passed before the node was on stage is not made up for.
    nodes().push_back({&node, clock_});
}

void ActionRunner::follow(Node& node, std::unique_ptr<Action::Run> run) {
    if (!node.actions_) node.actions_ = std::make_unique<Node::Actions>();
    auto& followers = node.actions_->followers;
    // Followers get no frames, so those that are over are found and dropped here, by asking with
    // no time.
    std::erase_if(followers, [&](const auto& known) { return known->advance(node, 0) >= 0; });
    followers.push_back(std::move(run));
}

void ActionRunner::update(float elapsed) {
    constexpr std::size_t kTurns = 6;
    static std::size_t frame = 0;
    ++frame;
    clock_ += elapsed;
    for (std::size_t i = 0, count = nodes().size(); i < count; ++i) {
        // Holds the node through its call-backs, which may remove it from the tree.
        Ref<Node> node = nodes()[i].node.lock();
        if (!node || !node->running_) continue;
        // The entry at index 3 has its turn in frames 3, 9, 15. A skipped node keeps its old
        // `until`, so its next turn covers the whole gap.
        if ((frame + i) % kTurns != 0 && !node->isShown()) continue;
        const double since = std::exchange(nodes()[i].until, clock_);
        if (node->frameUpdates_) node->onFrame(static_cast<float>(clock_ - since) * node->pace());
        if (node->running_ && node->actions_) node->actions_->advance(*node, since);
        Director::sharedDirector()->handlerReturned();
    }
    std::erase_if(nodes(), [](const Acting& acting) {
        Ref<Node> node = acting.node.lock();
        // Clearing the flag lets wake() add the node again later.
        if (node && !hasWork(*node)) node->isActing_ = false;
        return !node || !node->isActing_;
    });
}

void Node::runAction(const Ref<Action>& action) {
    if (!action) return;
    if (!actions_) actions_ = std::make_unique<Actions>();
    actions_->entries.push_back({action->begin(), ActionRunner::clock()});
    ActionRunner::wake(*this);
}

void Node::stopAllActions() {
    if (actions_) actions_->stop(*this);
}

void Node::setFrameUpdates(bool wanted) {
    frameUpdates_ = wanted;
    ActionRunner::wake(*this);
}

}  // namespace engine
