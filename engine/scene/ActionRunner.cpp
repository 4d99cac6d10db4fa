#include "engine/scene/ActionRunner.h"

#include "engine/scene/Director.h"

namespace engine {

void Node::Actions::stop(Node& node) {
    for (std::size_t i = 0; i < entries.size(); ++i) {
        if (entries[i].over) continue;
        entries[i].over = true;
        entries[i].run->stop(node);
    }
    if (!advancing) entries.clear();
    for (const auto& follower : followers) follower->stop(node);
    followers.clear();
}

void Node::Actions::advance(Node& node, float elapsed) {
    advancing = true;
    for (std::size_t i = 0, count = entries.size(); i < count; ++i) {
        if (entries[i].over || !node.running_) continue;
        Action::Run* run = entries[i].run.get();  // stays where it is when new actions move the entries
        if (run->advance(node, elapsed) >= 0) entries[i].over = true;
    }
    advancing = false;
    std::erase_if(entries, [](const Entry& entry) { return entry.over; });
}

std::vector<Weak<Node>>& ActionRunner::nodes() {
    static auto* list = new std::vector<Weak<Node>>;
    return *list;
}

bool ActionRunner::hasWork(const Node& node) {
    return node.running_ && (node.frameUpdates_ || (node.actions_ && !node.actions_->entries.empty()));
}

void ActionRunner::wake(Node& node) {
    if (node.isActing_ || !hasWork(node)) return;
    node.isActing_ = true;
    nodes().push_back(&node);
}

void ActionRunner::follow(Node& node, std::unique_ptr<Action::Run> run) {
    if (!node.actions_) node.actions_ = std::make_unique<Node::Actions>();
    auto& followers = node.actions_->followers;
    std::erase_if(followers, [&](const auto& known) { return known->advance(node, 0) >= 0; });
    followers.push_back(std::move(run));
}

void ActionRunner::update(float elapsed) {
    for (std::size_t i = 0, count = nodes().size(); i < count; ++i) {
        Ref<Node> node = nodes()[i].lock();
        if (!node || !node->running_) continue;
        const float ownTime = elapsed * node->pace();
        if (node->frameUpdates_) node->onFrame(ownTime);
        if (node->running_ && node->actions_) node->actions_->advance(*node, ownTime);
        Director::sharedDirector()->handlerReturned();
    }
    std::erase_if(nodes(), [](const Weak<Node>& weak) {
        Ref<Node> node = weak.lock();
        if (node && !hasWork(*node)) node->isActing_ = false;
        return !node || !node->isActing_;
    });
}

void Node::runAction(const Ref<Action>& action) {
    if (!action) return;
    if (!actions_) actions_ = std::make_unique<Actions>();
    actions_->entries.push_back({action->begin()});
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
