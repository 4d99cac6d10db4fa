#include "game/UI/Shared/Err1Bar.h"

#include <algorithm>
#include <span>

#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/UI/Shared/GameScene.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/ScreenFrame.h"
#include "game/core/HelperX.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

constexpr int kItemList = 8002;  // on the items' screen
constexpr int kSettingsPage = 671;

// Who has asked, for the log, and what takes touches again behind the popup.
struct Asker {
    int errType;
    const char* log;
    int view = 0;
};
constexpr Asker kAskers[] = {
    {kNoticePort, " 港口界面", kTagPortZoom},
    {kNoticeItemList, " 建筑信息2界面", kItemList},
    {20, " 建筑信息1界面"},
    {61, " 建筑信息1界面"},
    {62, " 建筑信息1界面"},
    {40, " 技能界面"},
    {41, " 技能界面"},
    {42, " 技能界面"},
    {64, " 来自物品界面 "},
    {129, " 来自刷新任务界面 "},
    {229, " 来自重置技能界面 "},
    {839, " 来自执行任务界面 "},
};

}  // namespace

void Err1Bar::bind(LayoutBinder& layout) {
    layout.member("onErrNotice", _notice);
    layout.handler("ErrButton1", &Err1Bar::ErrButton1);
    layout.handler("onBackButton1", &Err1Bar::onBackButton1);
}

void Err1Bar::onBackButton1(Node*, int) { HelperX::gameCCLog("请点击确认按钮"); }

void Err1Bar::ErrButton1(Node*, int) {
    HelperX::gameCCLog("ErrButton1 ok");
    if (parent() && parent()->tag() == kTagMainScene) parent()->removeChildByTag(kLockTagTap);
    if (getActivateNodeState()) act();
    removeFromParent();
}

void Err1Bar::act() {
    if (errType == kNoticeSettings) return backToSettings();
    if (errType == kNoticeUpdate)
        return HelperX::openDownLoadURL(GameSysLoginInfo::sharedGameSysLoginInfo()->m_strDownloadURL);
    if (auto* scene = ancestorAs<GameScene>(1); scene && errType == kNoticeKicked) scene->backToLogin();
    for (const Asker& asker : kAskers) {
        if (asker.errType != errType) continue;
        HelperX::gameCCLog(asker.log);
        if (Node* view = asker.view && parent() ? parent()->getChildByTag(asker.view) : nullptr)
            view->setTouchEnabled(true);
        return;
    }
    HelperX::gameCCLog("错误编码 %d", errType);
}

void Err1Bar::backToSettings() {
    if (!parent()) return;
    returnToSettings(parent());
    parent()->removeChildByTag(kSettingsPage);
}

Err1Bar* showNotice(Node* parent, const std::string& text, int errType, int z, int tag) {
    auto* popup = openPopup<Err1Bar>("Err1Bar.ccbi", parent, {.z = z, .tag = tag});
    if (!popup) return nullptr;
    popup->errType = errType;
    // A server may refuse with a code that has no text yet.
    popup->setNotice(text.empty() ? gameText("netretcode_Other") : text);
    return popup;
}

bool showResult(Node* parent, int result, std::initializer_list<ResultText> texts, int errType, int z) {
    static constexpr ResultText kUsual[] = {
        {kRequestBusy, ""}, {kRequestNoServer, "netretcode_60"}, {kOtherResult, "netretcode_Other"}};
    if (result == kRequestSent) return true;
    auto find = [](std::span<const ResultText> rows, int wanted) {
        auto row = std::find_if(rows.begin(), rows.end(), [&](auto& one) { return one.result == wanted; });
        return row == rows.end() ? nullptr : &*row;
    };
    const std::span<const ResultText> own(texts.begin(), texts.size());
    const ResultText* row = find(own, result);
    if (!row) row = find(kUsual, result);
    if (!row) row = find(own, kOtherResult);
    if (!row) row = find(kUsual, kOtherResult);
    if (!row->key.empty()) showNotice(parent, gameText(row->key), errType, z);
    return false;
}
