#pragma once

#include <string>
#include <string_view>

// Walks through the screens offscreen, once for each window height and language, and saves a picture of each
// under the folder, in 1136-en/ and so on; `only` names the chapters and the settings that are wanted, such
// as "production,1136-en". Answers 0, or 1 when a step failed: standard error tells which, and its picture
// shows what stood there instead.
int takeShots(const std::string& folder, std::string_view only = {});
