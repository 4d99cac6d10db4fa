#pragma once

#include <string>

#include "engine/device/Application.h"

// Shows each kind of node once, until the game's first screens are there.
class Demo : public Application {
public:
    enum Tag { kPage = 1, kGreenButton = 2 };

    explicit Demo(std::string language) : language_(std::move(language)) {}
    bool applicationDidFinishLaunching() override;
    void applicationDidEnterBackground() override;
    void applicationWillEnterForeground() override;

private:
    std::string language_;
};
