// Message families that are still to come: their requests find no server, and their replies change nothing.

#include "game/protocol/Reply.h"

std::span<const ReplyRow> productionReplies() { return {}; }
std::span<const ReplyRow> itemReplies() { return {}; }
std::span<const ReplyRow> commanderReplies() { return {}; }
