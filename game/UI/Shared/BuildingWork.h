#pragma once

#include <initializer_list>

#include "game/UI/Shared/ShowNotice.h"

// Begins the next level of the shared building, or tells why not: by the caller's texts, and when every
// builder is busy by offering a further one.
void raiseBuilding(Node* inside, std::initializer_list<ResultText> refusals);
