#pragma once

#include <string>

struct Reward;

// What every entry of the catalogue has to show, whatever it is. Base of the view models, so that one row or
// one popup shows all of them.
struct Thing {
    std::string name;
    std::string description;
    std::string icon;
};

// Empty for a reward that is none.
Thing thingOf(const Reward& reward);
