/*
 * Holds the one settings object of the process and lets option texts change a few of its fields.
 */
#include "game/core/BuildSettings.h"

#include <charconv>

#include "engine/base/Text.h"

BuildSettings& buildSettings() {
    static auto* settings = new BuildSettings;  // worker threads log until the very end
    return *settings;
}

std::optional<int> numberWithin(std::string_view value, int least, int most) {
    const char* const end = value.data() + value.size();
    int number = 0;
    const auto [rest, error] = std::from_chars(value.data(), end, number);
    // Parsing stops at the first character that is no digit, so "80x" fails on rest; empty and
    // overflowing texts fail on error.
    if (error != std::errc() || rest != end || number < least || number > most) return {};
    return number;
}

bool setBuildOption(std::string_view option, std::string_view value) {
    BuildSettings& settings = buildSettings();
    if (option == "--server") {
        // The last colon counts, so a host may contain colons itself: "::1:8080" gives "::1" and
        // 8080.
        std::size_t colon = value.rfind(':');
        if (colon == 0 || colon == std::string_view::npos) return false;
        const std::optional<int> port = numberWithin(value.substr(colon + 1), 1, 65'535);
        // Refused before anything is assigned, so a bad port leaves the old address in place.
        if (!port) return false;
        settings.listServiceAddress = settings.listServiceName = value.substr(0, colon);
        settings.listServicePort = std::to_string(*port);
        return true;
    }
    const bool isPrefix = option == "--signature-prefix";
    if (!isPrefix && option != "--signature-suffix") return false;
    (isPrefix ? settings.signaturePrefix : settings.signatureSuffix) = value;
    return true;
}
