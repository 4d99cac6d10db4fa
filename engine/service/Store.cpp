/*
 * Keeps settings in memory as a sorted map and writes them to disk as text with a checksum.
 * Getters and setters go through settings(), which reads the file at first use and again when the
 * writable folder changes, so no caller has to load anything. Changes stay in memory until
 * flush(), and reading again drops those not yet flushed. protect() and unprotect() store nothing
 * but their key: they turn a secret into text and back with a key file in the same folder.
 */
#include "engine/service/Store.h"

#include <sodium.h>

#include <map>
#include <optional>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/service/Files.h"

namespace engine::store {

namespace {

// A line for each entry, its key and its text parted by a tab; the last line is the checksum of all before
// it.
constexpr char kFile[] = "settings";
constexpr char kChecksum[] = "checksum\t";
constexpr char kKeyFile[] = "device.key";
// libsodium must be initialised before its other functions are used, so this runs with the static
// initialisers.
[[maybe_unused]] const int sodiumReady = sodium_init();

struct Settings {
    std::map<std::string, std::string, std::less<>> texts;
    std::string folder;  // where they were read
    bool changed = false;
};

std::string toHex(std::string_view bytes) {
    std::string hex(bytes.size() * 2 + 1, '\0');
    sodium_bin2hex(hex.data(), hex.size(), reinterpret_cast<const unsigned char*>(bytes.data()),
                   bytes.size());
    hex.pop_back();
    return hex;
}

std::string checksum(std::string_view content) {
    std::string hash(crypto_generichash_BYTES_MIN, '\0');
    crypto_generichash(reinterpret_cast<unsigned char*>(hash.data()), hash.size(),
                       reinterpret_cast<const unsigned char*>(content.data()), content.size(), nullptr, 0);
    return toHex(hash);
}

// Leaves raw tabs and newlines to the file's own layout: a tab within a text becomes a backslash
// and a t, and a backslash is doubled.
std::string escaped(std::string_view text) {
    std::string line;
    for (char c : text) {
        bool special = c == '\\' || c == '\n' || c == '\t';
        if (special) line += '\\';
        line += c == '\n' ? 'n' : c == '\t' ? 't' : c;
    }
    return line;
}

// One pass from the left, so a doubled backslash before an n gives a backslash and an n, not a
// newline. A lone backslash at the end stays.
std::string unescaped(std::string_view line) {
    std::string text;
    for (std::size_t i = 0; i < line.size(); ++i) {
        if (line[i] != '\\' || i + 1 == line.size()) {
            text += line[i];
            continue;
        }
        char mark = line[++i];
        text += mark == 'n' ? '\n' : mark == 't' ? '\t' : mark;
    }
    return text;
}

// Nothing when the content is not whole.
std::optional<decltype(Settings::texts)> parse(std::string_view content) {
    // The last match counts, since a setting's own key may end in the same word.
    std::size_t end = content.rfind(kChecksum);
    if (end == std::string_view::npos ||
        content.substr(end) != kChecksum + checksum(content.substr(0, end)) + "\n")
        return std::nullopt;
    decltype(Settings::texts) texts;
    for (auto& line : splitText(content.substr(0, end), "\n")) {
        std::size_t tab = line.find('\t');
        if (tab == std::string::npos) continue;
        texts[unescaped(std::string_view(line).substr(0, tab))] =
            unescaped(std::string_view(line).substr(tab + 1));
    }
    return texts;
}

void read(Settings& settings) {
    // Clears the changed mark too. The folder is set before anything can fail, or settings() would
    // read again on each call.
    settings = {};
    settings.folder = files::writableFolder();
    std::string path = settings.folder + kFile;
    if (!files::exists(path)) return;
    if (auto content = files::readPath(path)) {
        if (auto texts = parse(*content)) {
            settings.texts = std::move(*texts);
            return;
        }
    }
    // An unreadable file comes here as well as one with a wrong checksum. Once moved aside, it is
    // not overwritten by the next flush().
    std::string kept = formatText("%s.damaged-%d", path, clock::now());
    log::error("%s is damaged; it is kept as %s, and new settings begin", path, kept);
    if (std::rename(path.c_str(), kept.c_str()) != 0) log::error("%s could not be renamed", path);
}

Settings& settings() {
    static auto* instance = new Settings;
    if (instance->folder != files::writableFolder()) read(*instance);
    return *instance;
}

// --- Secrets

// The key of this device, made on first use; readable to the game's user alone.
std::string deviceKey() {
    std::string path = files::writableFolder() + kKeyFile;
    if (auto known = files::readPath(path); known && known->size() == crypto_secretbox_KEYBYTES)
        return *known;
    std::string key(crypto_secretbox_KEYBYTES, '\0');
    crypto_secretbox_keygen(reinterpret_cast<unsigned char*>(key.data()));
    // A key that was not stored is not handed out: what it encrypts could not be opened after a
    // restart.
    if (files::replace(path, key)) return key;
    log::error("%s: the device's key could not be written", path);
    return {};
}

}  // namespace

std::string getText(std::string_view key, std::string_view fallback) {
    auto found = settings().texts.find(key);
    return found == settings().texts.end() ? std::string(fallback) : found->second;
}

void setText(std::string_view key, std::string_view text) {
    settings().texts.insert_or_assign(std::string(key), std::string(text));
    settings().changed = true;
}

bool getBool(std::string_view key, bool fallback) { return getText(key, fallback ? "1" : "0") == "1"; }

void setBool(std::string_view key, bool value) { setText(key, value ? "1" : "0"); }

void flush() {
    Settings& current = settings();
    if (!current.changed) return;
    std::string content;
    for (auto& [key, text] : current.texts) content += escaped(key) + "\t" + escaped(text) + "\n";
    // The sum is taken before its own line is appended, just as parse() cuts that line off before
    // it compares.
    content += kChecksum + checksum(content) + "\n";
    // After a failed write the mark stays, so the next flush() tries again.
    if (files::replace(current.folder + kFile, content))
        current.changed = false;
    else
        log::error("%s could not be written", current.folder + kFile);
}

void reload() { read(settings()); }

std::string protect(std::string_view secret) {
    if (secret.empty()) return {};
    std::string key = deviceKey();
    if (key.empty()) return {};
    // Nonce, authentication tag, then the encrypted secret: 24 + 16 + 5 bytes for a secret of 5,
    // written as 90 digits.
    std::string box(crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES + secret.size(), '\0');
    auto* nonce = reinterpret_cast<unsigned char*>(box.data());
    // A nonce must not serve twice under one key, so each call draws a new one, and equal secrets
    // give different texts.
    randombytes_buf(nonce, crypto_secretbox_NONCEBYTES);
    crypto_secretbox_easy(nonce + crypto_secretbox_NONCEBYTES,
                          reinterpret_cast<const unsigned char*>(secret.data()), secret.size(), nonce,
                          reinterpret_cast<const unsigned char*>(key.data()));
    return toHex(box);
}

std::string unprotect(std::string_view hidden) {
    constexpr std::size_t kOverhead = crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES;
    std::string box(hidden.size() / 2, '\0');
    std::size_t length = 0;
    auto* nonce = reinterpret_cast<unsigned char*>(box.data());
    const char* end = nullptr;
    // Decoding stops at the first character that is no hex digit, hence the check of end. With 40
    // bytes or fewer there is no secret, and the subtraction below could wrap.
    if (sodium_hex2bin(nonce, box.size(), hidden.data(), hidden.size(), nullptr, &length, &end) != 0 ||
        end != hidden.data() + hidden.size() || length <= kOverhead)
        return {};
    std::string key = deviceKey();
    std::string secret(length - kOverhead, '\0');
    if (key.empty() ||
        crypto_secretbox_open_easy(reinterpret_cast<unsigned char*>(secret.data()),
                                   nonce + crypto_secretbox_NONCEBYTES, length - crypto_secretbox_NONCEBYTES,
                                   nonce, reinterpret_cast<const unsigned char*>(key.data())) != 0)
        return {};
    return secret;
}

}  // namespace engine::store
