#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Text.h"
#include "engine/service/Files.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameQenHelper.h"
#include "game/core/NetMsgHead.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/LocalServer.h"

// One of several players on a local server. He talks to it as the game does, one connection for each request,
// and reads what it says of him with the game's own records.
class Player {
public:
    struct Reply {
        std::string code;
        std::string body;
    };

    Player(const LocalServer& server, const std::string& name, const std::string& account = "")
        : name(name), _server(server) {
        setDataVersion("113");
        const std::string device = account.empty() ? "000000" + name : account;
        id = request("10", {device, "device", "1", "000000"}).body;
        if (ask("20", {id, "1", "000000"}).code == "C6") {
            EXPECT_EQ(ask("21", {name, "1", "1", id, "000000"}).code, "00")
                << name << " is refused as a name";
        }
        look();
    }

    Reply ask(std::string_view message, std::vector<std::string> fields = {}) const {
        std::vector<std::string> all{id};
        all.insert(all.end(), fields.begin(), fields.end());
        return request(message, all);
    }
    // The server may end before it answers.
    bool isAnswered(std::string_view message, std::vector<std::string> fields = {}) const {
        fields.insert(fields.begin(), id);
        BareClient client(_server.port());
        client.send(GameQenHelper::getSendNetMsg("101", message, joinText(fields, "|")));
        return !client.receive().empty();
    }
    // The record and the fleets are as the server has them now.
    const PlayerRecord& look() {
        const Reply reply = ask("22", {"1"});
        EXPECT_EQ(record.read(reply.body, true), 0) << name << ' ' << reply.code << ' ' << reply.body;
        const std::string body = ask("80").body.substr(10);
        EXPECT_EQ(fleets.getShipInfoPKFromNetString(splitText(body, "**")[0], GamePlayerShipInfoPK::kFleets),
                  0);
        return record;
    }
    int amount(int resource) const { return record.playerResourcesInfo.amounts[resource]; }
    // Of this index, wherever they are: at home, waiting for repair or at sea.
    int ships(int index) const {
        return record.playerShipInfo.getShipQuantity(index) + fleets.getPKShipQuantity(index) +
               std::max(fleets.getShipQuantity_From_ALLTERM(index), 0);
    }
    // Sends ships of index 1 in each of the first slots.
    Reply send(std::string_view place, std::initializer_list<int> ships, bool stays = false) const {
        GamePlayerFleet fleet;
        int slot = 0;
        for (int count : ships) fleet.setDiverErurQuantity(++slot, 1, count);
        fleet.set_m_iPKType(1);
        fleet.set_iEndPOS_X(readNumber(place.substr(0, 3)));
        fleet.set_iEndPOS_Y(readNumber(place.substr(3)));
        fleet.set_AutoReturnFlag(stays);
        return ask("81", {fleet.getQenStringFleetInfo()});
    }
    // The reports in the mail box, the newest first, each as its fields.
    std::vector<std::vector<std::string>> reports(int list = 2) const {
        std::vector<std::vector<std::string>> reports;
        std::vector<std::string> pieces = splitText(ask("F2", {std::to_string(list), "1"}).body, "*");
        for (std::size_t at = 1; at + 1 < pieces.size(); ++at) {
            const std::string id = splitText(pieces[at], "|")[0];
            reports.push_back(splitText(splitText(ask("F3", {id}).body, "|")[4], "#"));
        }
        return reports;
    }
    std::string place() const { return formatText("%03d%03d", record.m_iWorldPosX, record.m_iWorldPosY); }

    const std::string name;
    std::string id;
    PlayerRecord record;
    GamePlayerShipInfoPK fleets;

    // The server starts anew with another record of his, or with another line of his file.
    void become(LocalServer& server, const std::function<void(PlayerRecord&)>& change) {
        look();
        change(record);
        changeFile(server, "record", PlayerRecordWriter(record, true).record());
        look();
    }
    void changeFile(LocalServer& server, const std::string& member, const std::string& value) const {
        server.stop();
        const std::string file = server.folder() / (id + ".player");
        std::string content = files::readPath(file).value();
        const std::size_t line = content.find('\n' + member + ' ') + member.size() + 2;
        content.replace(line, content.find('\n', line) - line, value);
        EXPECT_TRUE(files::replace(file, content));
        server.start();
    }

private:
    Reply request(std::string_view message, const std::vector<std::string>& fields) const {
        BareClient client(_server.port());
        client.send(GameQenHelper::getSendNetMsg("101", message, joinText(fields, "|")));
        const std::string reply = client.receive();
        const NetMsgHead head(reply);
        EXPECT_EQ(head.id, message);
        return {head.result, reply.substr(std::min(reply.size(), NetMsgHead::size))};
    }

    const LocalServer& _server;
};

// Fields of a line of the chat.
namespace line {
enum Field {
    Who,
    AllianceId,
    Version,
    Channel,
    Kind,
    Name,
    Profession,
    Level,
    Rank,
    Alliance,
    Power,
    Time,
    Text
};
}  // namespace line

// Somebody on a long connection.
class Ear {
public:
    Ear(const LocalServer& server, const Player& player) : _client(server.port()) {
        send(90, player.id + "|FFFF|101");
        EXPECT_EQ(NetMsgHead(_client.receive()).id, "90");
    }
    void send(int id, const std::string& body) {
        _client.send(GameQenHelper::getSendNetMsgLong("101", id, body));
    }
    // As a program would that claims to be somebody else.
    void say(int id, const std::string& text, const std::string& recipient = "",
             const std::string& kind = "1") {
        send(id, recipient + "|A001|101|5|" + kind + "|Game Master|2|70 V9|15|06Sharks|9999999|1|" + text);
    }
    // The next line. What is none is its id, its result and its fields.
    std::vector<std::string> next() {
        for (;;) {
            const std::string message = _client.receive();
            const NetMsgHead head(message);
            std::vector<std::string> fields =
                splitText(message.substr(std::min(message.size(), NetMsgHead::size)), "|");
            if (fields.size() == 13) return fields;
            fields.insert(fields.begin(), {head.id, head.result});
            if (head.id != "98") return fields;
        }
    }
    // The same without what neighbours say.
    std::vector<std::string> hear() {
        for (;;)
            if (std::vector<std::string> fields = next();
                fields.size() != 13 || fields[line::Name].starts_with("Captain."))
                return fields;
    }
    std::string text() { return hear().back(); }
    // Everything so far has been heard.
    void expectSilence(Ear& other, int id, const std::string& mark) {
        other.say(id, mark);
        EXPECT_EQ(text(), mark);
    }

private:
    BareClient _client;
};
