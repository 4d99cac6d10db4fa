#include "engine/input/Touch.h"

#include "engine/scene/Director.h"

namespace engine {

Point Touch::viewLocation() const { return Director::sharedDirector()->toView(location); }

}  // namespace engine
