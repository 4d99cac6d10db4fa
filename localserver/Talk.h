#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "localserver/Pace.h"
#include "localserver/Realm.h"

// The chat and the pushes: who is here on a long connection, and what he hears.
class Talk {
public:
    using Send = std::function<void(int connection, std::string_view id, std::string_view body,
                                    std::string_view code)>;
    using Close = std::function<void(int connection)>;
    Talk(Realm& realm, Send send, Close close);

    // Messages of clients, and the end of their connections.
    void bind(int connection, const std::vector<std::string>& fields);
    void hear(int connection, std::string_view id, const std::vector<std::string>& line);
    void leave(int connection);

    void push(const Realm::Push& push);
    // Shows every connection that the server lives, and now and then a neighbour says something to everybody.
    // To be called every second.
    void passTime();

private:
    void whisper(const Island& sender, int connection, const std::string& recipient, std::string_view text);
    void sayToAll(std::string line);
    void sayToAlliance(const std::string& alliance, const std::string& line);
    std::string remarkOf(long long turn) const;
    void recall();
    void remember(std::string line);
    const std::string* playerOf(int connection) const;

    Realm& _realm;
    const Send _send;
    const Close _close;
    std::map<std::string, int, std::less<>> _listeners;  // their connections, by player
    std::deque<std::string> _history;                    // the latest lines for everybody
    Pace _pace{10, 20};
    Pace _warnings{1, 20};
    long long _lastRemark = 0;  // its turn: neighbours speak every three minutes
    long long _lastLife = 0;
};
