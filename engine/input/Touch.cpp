#include "engine/input/Touch.h"

#include "engine/scene/Director.h"

namespace engine {

Point Touch::viewLocation() const { return Director::sharedDirector()->toView(location); }
Point Touch::viewPrevious() const { return Director::sharedDirector()->toView(previous); }
Point Touch::viewStart() const { return Director::sharedDirector()->toView(start); }

}  // namespace engine
