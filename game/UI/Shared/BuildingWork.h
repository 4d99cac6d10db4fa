#pragma once

#include <initializer_list>

#include "game/UI/Shared/Rows.h"
#include "game/UI/Shared/ShowNotice.h"

// The job of a building, as its panel holds it.
constexpr RowJob::Names kBuildingJob{.bar = "Box3Progress",
                                     .waiting = "",
                                     .finish = "_Box3AccelerateButton",
                                     .quit = "_Box3QuitButton",
                                     .word = "accelerateBuild",
                                     .filling = "ty_29.png"};

// Begins the next level of the shared building, or tells why not: by the caller's texts, and when nothing but
// a free builder is missing by offering a further one.
void raiseBuilding(Node* inside, std::initializer_list<ResultText> refusals);
