#pragma once

#include <map>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/Text.h"
#include "localserver/Archive.h"

// Values may have several lines; a file has one for each.
std::string escaped(std::string_view value);
std::string unescaped(std::string_view line);

// All of one kind that the realm keeps, by their ids, each in a file of its own: a line of text for each
// member.
template <class Entry>
class Shelf {
public:
    struct Line {
        std::string_view name;
        std::string Entry::*member;
    };

    Shelf(Archive& archive, std::string_view ending, std::span<const Line> lines)
        : _archive(archive), _ending(ending), _lines(lines) {
        restore();
    }

    // Null when there is none.
    Entry* byId(std::string_view id) {
        const auto found = _entries.find(id);
        return found == _entries.end() ? nullptr : &found->second;
    }
    Entry* find(std::string Entry::*member, std::string_view value) {
        for (auto& [id, entry] : _entries)
            if (!value.empty() && entry.*member == value) return &entry;
        return nullptr;
    }
    Entry& add(const std::string& id) {
        Entry& entry = _entries[id];
        entry.id = id;
        return entry;
    }
    // Both with the archive's next keeping.
    void save(const Entry& entry) {
        std::string content;
        for (const auto& [name, member] : _lines)
            content.append(name).append(" ").append(escaped(entry.*member)).append("\n");
        _archive.put(entry.id + _ending, content);
    }
    void remove(const std::string& id) {
        _archive.put(id + _ending, "");
        _entries.erase(id);
    }
    // As the archive has them.
    void restore() {
        _entries.clear();
        for (const auto& [name, content] : _archive.files())
            if (!content.empty() && name.ends_with(_ending))
                read(add(name.substr(0, name.size() - _ending.size())), content);
    }

    auto begin() { return _entries.begin(); }
    auto end() { return _entries.end(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

protected:
    Archive& _archive;

private:
    void read(Entry& entry, std::string_view content) const {
        for (const std::string& line : splitText(content, "\n"))
            for (const auto& [name, member] : _lines)
                if (line.starts_with(name) && line.substr(name.size(), 1) == " ")
                    entry.*member = unescaped(std::string_view(line).substr(name.size() + 1));
    }

    const std::string _ending;
    const std::span<const Line> _lines;
    std::map<std::string, Entry, std::less<>> _entries;
};
