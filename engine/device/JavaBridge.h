#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Names.h"

// Static methods of the app's Java activity, looked up by name and signature; a missing one is an answer, not
// an error. Without a JVM a table of stand-ins takes its place.
namespace engine::java {

// The activity's class path, such as "com/example/Activity".
void setActivityClass(std::string_view path);

struct Answer {
    std::string text;  // of a method that returns a text
    bool truth = false;
};
// Nothing when there is no such method. Arguments are texts.
std::optional<Answer> callStatic(std::string_view method, std::string_view signature,
                                 const std::vector<std::string>& arguments = {});

using StandIn = std::function<Answer(const std::vector<std::string>& arguments)>;
// The desktop's methods; an empty function takes one away.
void setStandIn(std::string_view method, std::string_view signature, StandIn function);

}  // namespace engine::java
