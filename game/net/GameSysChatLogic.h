#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/base/Object.h"
#include "engine/base/Shared.h"
#include "engine/service/NotificationCentre.h"

// The long connection as the game knows it: tied to the signed-in player, made again after each failure, and
// carrying his chat lines. What the server sends goes on to GameSysLoginInfo::newMsgFromSoketLong.
//
// A line has 13 fields: sender, alliance, "101", channel, kind, nickname, profession, level, rank, alliance's
// name, battle power, time, text. Channels: 1 world, 2 alliance, 3 private, 4 the game itself. Kinds: 1 text,
// 2 a shared battle report.
class GameSysChatLogic : public Object {
public:
    static GameSysChatLogic* sharedGameSysChatLogic() { return shared<GameSysChatLogic>(); }
    virtual bool init();

    void chatSysStart();
    void chatSysRestart();
    void chatSysClose();
    void setAutoConnect(bool on);
    bool getNetBingState() const { return m_bNetBingState; }
    // The account goes on elsewhere. A new connection would throw that one out, so none is made until the
    // player comes into the game again.
    bool isKicked() const { return m_bIsKicked; }

    // "_ChatContent", and "_ChatPlayerID" for a private line, "_ChatChannel" for the others. They answer 0,
    // or -1 without a connection.
    int chat_92_SendPrivateMsg(const Dict& line);
    int chat_93_SendWorldMsg(const Dict& line);
    int chat_96_SendUnionMsg(const Dict& line);
    int chat_93_SendWorldMsg_Battle(const Dict& report);
    int chat_96_SendUnionMsg_Battle(const Dict& report);

    // What the player is about to say: a line for each channel where he has begun one. A line that nobody has
    // heard comes back to its own, unless he has begun another there, and notification::chatDraft tells the
    // channel.
    struct Draft {
        std::string text, recipient;  // a player's name or an alliance's id
    };
    using Drafts = std::map<int, Draft>;
    Drafts drafts;
    void lineRefused();

    void netConnectSuccess(const Payload& payload);
    void netReadSuccess(const Payload& message);
    void netReadFail(const Payload& code);

private:
    // What each message brings: "95" an attack, or that the player is not what he was; "96" a line to the
    // alliance. The head is its text.
    void chat_90_ReadBinding(const std::string& head, const std::string& body);
    void chat_92_ReadPrivateMsg(const std::string& head, const std::string& body);
    void chat_93_ReadWorldOrUnionMsg(const std::string& head, const std::string& body);
    void chat_94_ReadNewMailAlart(const std::string& head, const std::string& body);
    void chat_95_ReadNewTaskAlert(const std::string& head, const std::string& body);
    void chat_96_ReadNavyTaskAlert(const std::string& head, const std::string& body);
    void chat_97_ReadKickOffLine(const std::string& head, const std::string& body);
    void chat_98_ReadServerHeartbeatSignal(const std::string& head, const std::string& body);
    void chat_9B_Read_PayOrderBank(const std::string& head, const std::string& body);
    void chat_9C_Read_SYSMsg(const std::string& head, const std::string& body);
    void readStopTime(const std::string& head, const std::string& body);

    struct Reader {
        std::string_view id;
        void (GameSysChatLogic::*read)(const std::string& head, const std::string& body);
    };
    static const Reader kReaders[];

    void lineArrived(std::string_view id, const std::string& body);
    int say(int id, int channel, const Draft& line);
    int sendLine(int id, const std::string& addressee, std::string_view channel, std::string_view kind,
                 const std::string& text);

    int m_iMsgID = 0;              // of the last message sent
    bool m_bNetBingState = false;  // the server knows whose connection it is
    bool m_bAutoConnect = true;
    bool m_bIsKicked = false;
    bool _isClosedHere = false;  // and not by a failure
    std::string _speaker;        // the id of the player whose lines these are
    Drafts _unheard;             // the last line, until it comes back from the server
};
