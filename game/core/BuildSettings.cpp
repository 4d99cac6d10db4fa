#include "game/core/BuildSettings.h"

BuildSettings& buildSettings() {
    static auto* settings = new BuildSettings;  // worker threads log until the very end
    return *settings;
}
