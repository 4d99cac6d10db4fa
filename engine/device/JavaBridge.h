#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Names.h"

// The crossing between the game and the app's Java side. Texts are UTF-8 here, whatever Java makes of them.
namespace engine::java {

struct Answer {
    std::string text;  // of a method that returns a text
    bool truth = false;
};

// A static Java method, looked up by name and signature; its arguments are texts, its result a text, a truth
// or nothing. No answer when there is no such method. Without a JVM a table of stand-ins takes its place.
// Main thread only.
std::optional<Answer> callStatic(std::string_view classPath, std::string_view method,
                                 std::string_view signature, const std::vector<std::string>& arguments = {});

using StandIn = std::function<Answer(const std::vector<std::string>& arguments)>;
// The desktop's methods; an empty function takes one away.
void setStandIn(std::string_view method, std::string_view signature, StandIn function);

// What Java calls: a native method takes two texts and answers "OK", on whatever Java thread it is called.
// The pointers are the environment, the texts and the answer as the JVM hands them over.
using NativeMethod = void (*)(const std::string& first, const std::string& second);
void* answerNative(void* environment, void* first, void* second, NativeMethod method);

}  // namespace engine::java
