#pragma once

#include <map>
#include <string>
#include <string_view>

// The files that the realm is kept in. What one deed changes is written as one: all of it into a journal,
// then each file by itself, then the journal goes. A start that finds one finishes it. Whenever the server
// ends, everything has happened or nothing.
class Archive {
public:
    using Files = std::map<std::string, std::string, std::less<>>;  // contents by name

    explicit Archive(std::string folder);

    const std::string& folder() const { return _folder; }
    const Files& files() const { return _files; }  // as they were kept last; without content: it has gone
    // Without content the file goes.
    void put(const std::string& name, std::string content) { _changed[name] = std::move(content); }
    // Whatever was put since the last time. False when there can be no journal: then the files are as before.
    [[nodiscard]] bool keep();

private:
    std::string pathOf(std::string_view name) const { return _folder + '/' + std::string(name); }
    bool write(std::string_view name, std::string_view content) const;
    void copyFromJournal();

    const std::string _folder;
    Files _files;
    Files _changed;
    Files _journal;  // what still has to go from there into its file
};
