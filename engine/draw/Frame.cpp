/*
 * Finds pictures by name and keeps one shared frame for each, reading only the size at first. The
 * pixels come later through load(), either from a picture handed over by keepDecoded() or from the
 * file.
 */
#include "engine/draw/Frame.h"

#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/draw/DecodedPictures.h"
#include "engine/service/Files.h"
#include "engine/service/PropertyList.h"

namespace engine {

namespace {
struct FrameCache {
    std::unordered_map<std::string, Ref<Frame>, TextHash, std::equal_to<>> byName;
    std::unordered_map<const Frame*, Picture> decoded;
};
}  // namespace

void keepDecoded(const Frame& frame, Picture picture) {
    shared<FrameCache>()->decoded[&frame] = std::move(picture);
}

Picture Frame::load() const {
    // Taken out, not copied: a kept picture serves one load(), and later ones read the file.
    auto kept = shared<FrameCache>()->decoded.extract(this);
    return kept ? std::move(kept.mapped()) : readPng(path_);
}

Ref<Frame> findFrame(std::string_view name) {
    auto& known = shared<FrameCache>()->byName;
    if (auto found = known.find(name); found != known.end()) return found->second;
    // The empty entry is made before the file is looked for. If that fails it stays, so later
    // questions give nothing without a second search or log line.
    Ref<Frame>& frame = known.emplace(name, Ref<Frame>()).first->second;
    std::string path = files::find(name);
    Size size = path.empty() ? Size{} : pngSize(path);
    if (size == Size{}) {
        log::error(path.empty() ? "%s: no such picture" : "%s: the file is no picture", name);
        return {};
    }
    frame = make<Frame>();
    frame->name = name;
    frame->path_ = path;
    frame->size = frame->untrimmed = size;
    return frame;
}

}  // namespace engine
