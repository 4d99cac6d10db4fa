#pragma once

#include <string_view>

#include "engine/scene/Node.h"

// The list of servers, from the login and from the settings, and the account list beside it: they stand
// behind a curtain, which opens first; they follow this much later.
constexpr float kListDelay = 0.1f;
void openListCurtain(Node* screen);
void openLoginList(std::string_view layout, Node* screen, int tag);
void openServerList(Node* screen, int tag);
