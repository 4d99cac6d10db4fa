#pragma once

#include "engine/scene/Node.h"

// An attack on the place that the shared fleet knows. Whoever would end his own peace shield with it is asked
// before (question 81). The popup of a place goes when the fleet hub opens; a scout's report waits behind it.
void attackFrom(Node* asker);
void openAttack(Node* asker);  // without the question
