#include "game/core/BuildSettings.h"

#include "engine/base/Text.h"

BuildSettings& buildSettings() {
    static auto* settings = new BuildSettings;  // worker threads log until the very end
    return *settings;
}

bool setBuildOption(std::string_view option, std::string_view value) {
    BuildSettings& settings = buildSettings();
    if (option == "--server") {
        std::size_t colon = value.rfind(':');
        if (colon == 0 || colon == std::string_view::npos) return false;
        int port = readNumber(value.substr(colon + 1));
        if (port < 1 || port > 65535) return false;
        settings.listServiceAddress = settings.listServiceName = value.substr(0, colon);
        settings.listServicePort = std::to_string(port);
        return true;
    }
    const bool isPrefix = option == "--signature-prefix";
    if (!isPrefix && option != "--signature-suffix") return false;
    (isPrefix ? settings.signaturePrefix : settings.signatureSuffix) = value;
    return true;
}
