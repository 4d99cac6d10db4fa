#pragma once

#include <gtest/gtest.h>

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Text.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameQenHelper.h"
#include "game/core/NetMsgHead.h"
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
        if (ask("20", {id, "1", "000000"}).code == "C6") ask("21", {name, "1", "1", id, "000000"});
        look();
    }

    Reply ask(std::string_view message, std::vector<std::string> fields = {}) const {
        fields.insert(fields.begin(), id);
        return request(message, fields);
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
    std::string place() const { return formatText("%03d%03d", record.m_iWorldPosX, record.m_iWorldPosY); }

    const std::string name;
    std::string id;
    PlayerRecord record;
    GamePlayerShipInfoPK fleets;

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
