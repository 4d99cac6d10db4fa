#pragma once

#include <string>

#include "engine/scene/Node.h"

// What other players' names lead to, wherever they stand.

// His card, over the screen that has asked for it: to be called when "7A" has been answered.
void openPlayerCard(Node* screen);
// The private page of the chat, ready for a line to him. The screen waits and comes back afterwards.
void whisperTo(const std::string& name, Node* screen);
