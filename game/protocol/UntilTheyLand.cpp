// Message families that are still to come: their requests find no server, and their replies change nothing.

#include "game/net/GameSysLoginInfo.h"
#include "game/protocol/Reply.h"

std::span<const ReplyRow> worldReplies() { return {}; }
std::span<const ReplyRow> fleetReplies() { return {}; }
std::span<const ReplyRow> socialReplies() { return {}; }
std::span<const ReplyRow> mailReplies() { return {}; }
int GameSysLoginInfo::World73() { return kRequestNoServer; }
int GameSysLoginInfo::ShipPK80() { return kRequestNoServer; }
int GameSysLoginInfo::ShipPK82Auto(const std::string&, int) { return kRequestNoServer; }
int GameSysLoginInfo::MailTopF2(int, int) { return kRequestNoServer; }

std::span<const ReplyRow> productionReplies() { return {}; }
std::span<const ReplyRow> itemReplies() { return {}; }
std::span<const ReplyRow> commanderReplies() { return {}; }
