#include "localserver/Archive.h"

#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <filesystem>
#include <utility>

#include "engine/service/Files.h"
#include "game/core/RecordCutter.h"

namespace {

constexpr std::string_view kJournal = "journal";

// For each file its name and length, then its content.
std::string journalOf(const Archive::Files& files) {
    std::string text;
    for (const auto& [name, content] : files) text += formatText("%s %d\n", name, content.size()) + content;
    return text;
}

Archive::Files read(std::string_view journal) {
    Archive::Files files;
    RecordCutter cut(journal);
    while (cut.left() > 0) {
        const std::string name = cut.until(" ");
        files[name] = cut.text(static_cast<std::size_t>(std::max(cut.number("\n"), 0)));
    }
    return cut.complete() ? files : Archive::Files();
}

}  // namespace

Archive::Archive(std::string folder) : _folder(std::move(folder)) {
    std::filesystem::create_directories(_folder);
    if (const auto journal = files::readPath(pathOf(kJournal))) {
        _journal = read(*journal);
        copyFromJournal();
    }
    for (const auto& entry : std::filesystem::directory_iterator(_folder))
        if (entry.is_regular_file())
            if (auto content = files::readPath(entry.path())) _files[entry.path().filename()] = *content;
    for (const auto& [name, content] : _journal) _files[name] = content;
}

bool Archive::keep() {
    Files changed = std::exchange(_changed, {});
    if (changed.empty()) return true;
    // A single file is replaced as a whole anyway.
    const bool needsJournal = changed.size() > 1 || files::exists(pathOf(kJournal));
    if (needsJournal || !write(changed.begin()->first, changed.begin()->second)) {
        Files journal = changed;
        journal.merge(Files(_journal));
        if (!files::replace(pathOf(kJournal), journalOf(journal))) return false;
        _journal = std::move(journal);
        copyFromJournal();
    }
    for (auto& [name, content] : changed) _files[name] = std::move(content);
    return true;
}

// What cannot be written now stays in the journal, and follows with the next one.
void Archive::copyFromJournal() {
    std::erase_if(_journal, [this](const auto& file) { return write(file.first, file.second); });
    if (_journal.empty()) ::unlink(pathOf(kJournal).c_str());
}

bool Archive::write(std::string_view name, std::string_view content) const {
    if (content.empty()) return ::unlink(pathOf(name).c_str()) == 0 || errno == ENOENT;
    return files::replace(pathOf(name), content);
}
