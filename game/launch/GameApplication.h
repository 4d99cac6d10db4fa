#pragma once

#include "engine/device/Application.h"

// The game's entry: the engine calls it at launch and around the time in the background.
class GameApplication : public Application {
public:
    bool applicationDidFinishLaunching() override;
    void applicationDidEnterBackground() override;
    void applicationWillEnterForeground() override;
};
