#pragma once

// The engine keeps its symbols apart from the graphics driver's; the code above it speaks of nodes,
// labels and texts without a prefix.
namespace engine {}
using namespace engine;
