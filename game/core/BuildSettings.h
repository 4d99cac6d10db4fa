#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What an operator changes before he ships the game. The defaults play against the local server; the desktop
// program can set some of them at its start, before anything else runs.
struct BuildSettings {
    std::string logTag = "farwater";

    // Every request is signed with these; the server knows them too.
    std::string signaturePrefix = "fw1";
    std::string signatureSuffix = "water";

    // The list of game servers: tried by number first, then by name.
    std::string listServiceAddress = "127.0.0.1";
    std::string listServiceName = "localhost";
    std::string listServicePort = "38188";

    // Channel SDK.
    std::string channelKey = "local-key";
    std::string channelSecret = "local-secret";
    std::string channelPrivateKey = "local-private-key";
    std::string loginVerificationAddress = "https://localhost/login";
#ifdef NDEBUG
    bool channelDebugMode = false;
#else
    bool channelDebugMode = true;
#endif

    // How players reach the customer service: QQ number, QQ group, mail address.
    std::string serviceAccount = "800000000";
    std::string serviceGroup = "100000000";
    std::string serviceMail = "service@farwater.example";

    // Download addresses from a server are opened only when they are https and lead to one of these hosts.
    std::vector<std::string> downloadHosts;
};

BuildSettings& buildSettings();

// The value of an option that takes a whole number: none when it is anything else, or outside this range.
std::optional<int> numberWithin(std::string_view value, int least, int most);

// Settings that a command line may change: "--server HOST:PORT" for the list service, "--signature-prefix" and
// "--signature-suffix". False when the option is none of them or the value does not fit.
bool setBuildOption(std::string_view option, std::string_view value);
