#pragma once

#include <string>
#include <string_view>

#include "engine/base/Dict.h"
#include "engine/base/Object.h"
#include "engine/base/Shared.h"
#include "engine/service/NotificationCentre.h"

struct NetMsgHead;

// The long connection's logic: binds it to the signed-in player, sends chat lines, reads what the server
// pushes and connects anew after a failure. What a message does to the model is the protocol facade's matter
// (newMsgFromSoketLong). Main thread only.
class GameSysChatLogic : public Object {
public:
    static GameSysChatLogic* sharedGameSysChatLogic() { return shared<GameSysChatLogic>(); }
    ~GameSysChatLogic() override;
    virtual bool init();

    void chatSysStart();
    void chatSysRestart();
    void chatSysClose();
    void setAutoConnect(bool on);
    // The server has accepted the player on the present connection; nothing can be sent before.
    bool getNetBingState() const { return m_bNetBingState; }

    // Chat lines: "_ChatContent" is the text, already cleaned of banned words, "_ChatChannel" "1" the world or
    // "2" the alliance, "_ChatPlayerID" whom a private line is for.
    void chat_92_SendPrivateMsg(const Dict& line);
    void chat_93_SendWorldMsg(const Dict& line);
    void chat_96_SendUnionMsg(const Dict& line);
    // Shared battle reports: "_ChatContent" is the report's id and its title, joined by "*". 0 sent, -1 not.
    int chat_93_SendWorldMsg_Battle(const Dict& report);
    int chat_96_SendUnionMsg_Battle(const Dict& report);

    void netConnectSuccess(const Payload& payload);
    void netReadSuccess(const Payload& message);
    void netReadFail(const Payload& code);

private:
    bool isBound();
    int sendLine(int id, const Dict& line, std::string_view channel, std::string_view kind);
    void send(std::string_view body);

    void chat_90_ReadBinding(const NetMsgHead& head, const std::string& body);
    void chat_92_ReadPrivateMsg(const NetMsgHead& head, const std::string& body);
    void chat_93_ReadWorldOrUnionMsg(const NetMsgHead& head, const std::string& body);
    void chat_94_ReadNewMailAlart(const NetMsgHead& head, const std::string& body);
    void chat_95_ReadNewTaskAlert(const NetMsgHead& head, const std::string& body);
    void chat_96_ReadNavyTaskAlert(const NetMsgHead& head, const std::string& body);
    void chat_97_ReadKickOffLine(const NetMsgHead& head, const std::string& body);
    void chat_98_ReadServerHeartbeatSignal(const NetMsgHead& head, const std::string& body);
    void chat_9B_Read_PayOrderBank(const NetMsgHead& head, const std::string& body);
    void chat_9C_Read_SYSMsg(const NetMsgHead& head, const std::string& body);

    int m_iMsgID = 0;  // of the message being sent
    bool m_bNetBingState = false;
    bool m_bAutoConnect = true;
};
