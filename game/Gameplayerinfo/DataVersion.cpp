/*
 * Holds the server's data version as text and number in one shared object. Until one is set the
 * number is 0, which selects the old layout.
 */
#include "game/Gameplayerinfo/DataVersion.h"

#include "engine/base/Shared.h"
#include "engine/base/Text.h"

namespace {

constexpr int kLastOldVersion = 112;

struct Version {
    std::string text;
    int number = 0;
};

}  // namespace

const std::string& dataVersion() { return shared<Version>()->text; }

void setDataVersion(std::string_view version) {
    *shared<Version>() = {std::string(version), readNumber(version)};
}

bool hasNewLayouts() { return shared<Version>()->number > kLastOldVersion; }

// Version 112 gives 1, version 113 gives 113.
int layoutVariant() { return hasNewLayouts() ? shared<Version>()->number : kOldLayout; }
