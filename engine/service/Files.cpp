/*
 * Turns asset names into paths, and reads or replaces whole files. A name with a slash is joined
 * to the asset folder; a bare one is looked up in an index that the first such search builds and a
 * change of folder drops. Reading an asset goes through find, so an unknown name ends as nothing
 * before any file is opened.
 */
#include "engine/service/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>

namespace engine::files {

namespace {

struct Folders {
    std::string assets = "assets/";
    std::string writable = "./";
    std::map<std::string, std::string, std::less<>> byBareName;
    bool indexed = false;
};

Folders& folders() {
    static auto* instance = new Folders;
    return *instance;
}

std::string asFolder(std::string folder) {
    if (folder.empty()) folder = ".";
    // Paths are made by plain appending: "data" becomes "data/", and an empty folder becomes "./".
    if (folder.back() != '/') folder += '/';
    return folder;
}

void indexBareNames(Folders& known) {
    // Set even when the scan finds nothing, so a missing folder is not walked again at each
    // search.
    known.indexed = true;
    std::error_code ignored;
    std::filesystem::recursive_directory_iterator entries(known.assets, ignored), end;
    // emplace keeps the first path met for a name. The order of the walk is unspecified, so two
    // files of one name in different folders make the choice uncertain.
    for (; entries != end; entries.increment(ignored))
        if (entries->is_regular_file(ignored))
            known.byBareName.emplace(entries->path().filename().string(), entries->path().string());
}

}  // namespace

void setAssetFolder(std::string folder) {
    folders().assets = asFolder(std::move(folder));
    folders().byBareName.clear();
    folders().indexed = false;
}

void setWritableFolder(std::string folder) {
    folders().writable = asFolder(std::move(folder));
    std::error_code ignored;
    std::filesystem::create_directories(folders().writable, ignored);
}

std::string find(std::string_view name) {
    Folders& known = folders();
    if (name.empty()) return {};
    if (name.find('/') != std::string_view::npos) {
        std::string path = known.assets + std::string(name);
        return exists(path) ? path : std::string();
    }
    if (!known.indexed) indexBareNames(known);
    auto found = known.byBareName.find(name);
    return found == known.byBareName.end() ? std::string() : found->second;
}

std::optional<std::string> read(std::string_view asset) {
    std::string path = find(asset);
    if (path.empty()) return std::nullopt;
    return readPath(path);
}

std::string writableFolder() { return folders().writable; }

bool exists(const std::string& path) {
    std::error_code ignored;
    return std::filesystem::is_regular_file(path, ignored);
}

std::optional<std::string> readPath(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) return std::nullopt;
    std::string content(std::istreambuf_iterator<char>(file), {});
    if (file.bad()) return std::nullopt;
    return content;
}

bool replace(const std::string& path, std::string_view content) {
    // In the same folder, hence on the same file system, where rename can swap the file in one
    // step.
    std::string beside = path + ".new";
    int file = ::open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0) return false;
    bool written = true;
    while (written && !content.empty()) {
        // write may take only a part: of 10 bytes with 4 taken, the next round offers the other 6.
        ssize_t count = ::write(file, content.data(), content.size());
        written = count > 0;
        if (written) content.remove_prefix(static_cast<std::size_t>(count));
    }
    // The content must reach the disk before the rename, or a power cut could leave the final name
    // on an incomplete file.
    written = written && ::fsync(file) == 0;
    // close stands first so that it runs even after a failed write.
    written = ::close(file) == 0 && written;
    if (written && std::rename(beside.c_str(), path.c_str()) == 0) return true;
    ::unlink(beside.c_str());
    return false;
}

}  // namespace engine::files
