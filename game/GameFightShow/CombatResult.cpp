#include "engine/input/TouchDispatcher.h"
#include "engine/service/Sound.h"
#include "game/GameFightShow/CombatBackground.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/core/GameBaseSound.h"
#include "game/core/HelperX.h"

namespace {

constexpr int kPopupOrder = 399, kPopupTag = 99;

}  // namespace

void CombatBackground::onBackButton1(Node*, int) { HelperX::gameCCLog("点击跳过按钮  或等待战斗结束"); }

// All that is still to come happens at once: what stands on the water then is the engine's result.
void CombatBackground::onSkipPK(Node*, int) {
    if (getChildByTag(kPopupTag)) return;
    sound::stopEffects();
    tapped("popScene");
    _isOver = true;
    unscheduleAll();
    _skip->setVisible(false);
    setPace(1);
    showOutcome();
    if (tag() == kTagFightSeen)
        showPKReport();
    else
        showPKOver();
}

void CombatBackground::showOutcome() {
    for (; _pkRound < _replay.size(); ++_pkRound) {
        const FightEntry entry = readFightEntry(_replay[_pkRound]);
        if (entry.isEnd) break;
        for (const FightItem& item : entry.items) {
            if (!unit(item.slot) || item.kind() != FightItem::Kind::Hit) continue;
            setShips(item.slot, item.isDestroyed ? 0 : item.ships);
        }
    }
    for (ShipUnit& gone : _units)
        if (gone.ship && gone.ships == 0) gone.ship->setVisible(false);
}

void CombatBackground::updateShowPKOver(float) { showPKOver(); }

// How the fight ends for who watches: with a popup, or the show closes by itself.
void CombatBackground::showPKOver() {
    setPace(1);
    const int result = _replay.empty() ? 0 : readFightEntry(_replay[_replay.size() - 1]).result;
    const bool hasHeld = result == 0 && _fight.side == 2;  // a draw is the defender's, as in his report
    const bool won = result == 1 || hasHeld;
    const bool isContest = _fight.kind == FightType::UnionStage || _fight.kind == FightType::Arena;
    HelperX::gameCCLog(won ? "战斗结束!胜利" : result == 0 ? "战斗结束!平局" : "战斗结束!失败");
    if (!won) return showResult(isContest ? "WinLayer.ccbi" : "LoseLayer.ccbi", false);
    if (_fight.kind == FightType::Arena) return showResult("WinLayer.ccbi", true);
    if (_fight.kind == FightType::Player || tag() == kTagFightReplay) return showPKReport();

    if (_host && _host->goesOnAfterWin()) return;
    showResult("WinLayer.ccbi", true);
    if (_host) _host->victoryShown();
}

// Without its popup the show has nothing to wait for.
void CombatBackground::showResult(std::string_view layout, bool won) {
    if (getChildByTag(kPopupTag)) return;
    Ref<Node> popup = loadLayoutIfThere(layout, this);
    if (!popup) {
        if (_host) _host->restoreViews();
        return showPKReport();
    }
    if (auto* result = dynamic_cast<FightResultPopup*>(popup.get())) result->showResult(_fight, won);
    openPopup(popup, this, {.z = kPopupOrder, .tag = kPopupTag});
}

void CombatBackground::updateShowPKReport(float) { showPKReport(); }

// More taps may be on their way to "Skip": where that was, the report has the button that plays the fight anew.
void CombatBackground::showPKReport() {
    TouchDispatcher::sharedTouchDispatcher()->passOverTapsOn(*_skip);
    sound::stopEffects();
    GameBaseSound* sounds = GameBaseSound::sharedGameBaseSound();
    sounds->gameStopSoundWithSoundPlayMode(1);
    sounds->gamePlaySoundWithSoundKey("background.mp3", true, false);
    Ref<CombatBackground> held(this);
    removeFromParent();
    if (_result < 0 && _host) _host->battleRefused();
}
