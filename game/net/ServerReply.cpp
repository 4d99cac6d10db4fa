#include "game/net/ServerReply.h"

#include <utility>

#include "engine/base/Text.h"
#include "game/core/NetMsgHead.h"
#include "game/core/OneOf.h"

namespace {

constexpr std::pair<const char*, int RequestArguments::*> kNumbers[] = {
    {"_Net_TransArg1", &RequestArguments::m_iTransArg1},
    {"_Net_TransArg2", &RequestArguments::m_iTransArg2},
    {"_Net_TransArg3", &RequestArguments::m_iTransArg3},
};
constexpr std::pair<const char*, std::string RequestArguments::*> kTexts[] = {
    {"_Net_TransText1", &RequestArguments::m_strTransArg},
    {"_Net_TransText2", &RequestArguments::m_strTransArg2},
    {"_Net_TransText3", &RequestArguments::m_strTransArg3},
};

}  // namespace

ServerReply::ServerReply(const Dict& notification)
    : id(notification.get("_Net_TransType")),
      code(notification.contains("_Net_RetCode") ? notification.get("_Net_RetCode") : "00"),
      text(notification.get("retData")),
      values(notification) {
    if (text.empty()) text = notification.get("_RetStr");  // of a push
    for (const auto& [key, field] : kNumbers) asked.*field = readNumber(notification.get(key));
    for (const auto& [key, field] : kTexts) asked.*field = notification.get(key);
}

std::string ServerReply::day() const {
    constexpr std::size_t kDate = 8;
    return NetMsgHead(values.get("_Net_Ret_HeadContent")).dateTime.substr(0, kDate);
}

bool ServerReply::isUnawaited() const { return values.contains("_Net_InBackground"); }

bool carriesPassword(std::string_view id) { return isOneOf(id, {"11", "12", "13"}); }
bool isLogin(std::string_view id) { return isOneOf(id, {"10", "11", "20", "21"}); }
bool isSilent(std::string_view id) { return isOneOf(id, {"22", "27"}); }

void addAsked(Dict& notification, const RequestArguments& asked) {
    if (carriesPassword(notification.get("_Net_TransType"))) return;
    for (const auto& [key, field] : kNumbers)
        if (asked.*field != 0) notification.set(key, std::to_string(asked.*field));
    for (const auto& [key, field] : kTexts)
        if (!(asked.*field).empty()) notification.set(key, asked.*field);
}

Dict requestError(std::string_view id, std::string_view code, const RequestArguments& asked,
                  bool isInBackground) {
    Dict error{{"_Net_TransType", std::string(id)}, {"_Net_RetCode", std::string(code)}};
    addAsked(error, asked);
    if (isInBackground) error.set("_Net_InBackground", "1");
    return error;
}
