#include "game/UI/Settings/SetGameParameter.h"

#include "engine/widget/ControlSwitch.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/GameBaseSound.h"
#include "game/core/Notifications.h"
#include "game/net/GameSysMsgInfo.h"

namespace {

GamePlayerConfigInfo& options() { return GamePlayerInfo::sharedGamePlayerInfo()->m_C_PlayerConfigInfo; }

void switchMusic(bool on) {
    facade().setMusicFlag(on);
    GameBaseSound* sound = GameBaseSound::sharedGameBaseSound();
    sound->setPlayMusicEnabled(on);
    sound->setSoundPlayStateWithSoundPlayMode(kPlayModeMusic, "background.mp3");
}

void switchEffects(bool on) {
    facade().setSoundFlag(on);
    GameBaseSound* sound = GameBaseSound::sharedGameBaseSound();
    sound->setPlaySoundEnabled(on);
    sound->setSoundPlayStateWithSoundPlayMode(kPlayModeEffects, "");
}

// From top to bottom, by tag from 91. Staying at open mines is stored the other way round.
constexpr int kTagFirstSwitch = 91, kOptions = 5;
constexpr struct {
    const char *on, *off;
    bool (*isOn)();
    void (*change)(bool on);
} kSwitches[] = {
    {"yes", "no", [] { return options().get_m_iAttack_Notification() == 1; },
     [](bool on) { options().set_m_iAttack_Notification(on); }},
    {"yes", "no", [] { return options().get_m_iComplete_Building_Notification() == 1; },
     [](bool on) { options().set_m_iComplete_Building_Notification(on); }},
    {"yes", "no", [] { return options().get_m_iEnergy_Full_Notification() == 1; },
     [](bool on) { options().set_m_iEnergy_Full_Notification(on); }},
    {"yes", "no", [] { return options().get_m_iAutoStayHere_For_Open_Mining() == 0; },
     [](bool on) { options().set_m_iAutoStayHere_For_Open_Mining(!on); }},
    {"yes", "no", [] { return options().get_m_iAutoSupplyShips() == 1; },
     [](bool on) { options().set_m_iAutoSupplyShips(on); }},
    {"open_setting", "close_setting", [] { return facade().m_strMusicFlag == "1"; }, switchMusic},
    {"open_setting", "close_setting", [] { return facade().m_strSoundFlag == "1"; }, switchEffects},
};

}  // namespace

void SetGameParameter::bind(LayoutBinder& layout) {
    layout.member("lbl_11", _attack);
    layout.member("lbl_12", _jobDone);
    layout.member("lbl_13", _energyFull);
    layout.member("lbl_24", _effects);
    layout.member("bg", _background);
    layout.handler("CloseButton", &SetGameParameter::CloseButton);
}

void SetGameParameter::onNodeLoaded() {
    _background->setSize(600, isShortWindow() ? 724 : 900);
    scheduleAddSwich();
    NotificationCentre::sharedNotificationCentre()->addObserver(this, &SetGameParameter::sendOptions,
                                                                notification::goesAway);
}

void SetGameParameter::scheduleAddSwich() { scheduleOnce(&SetGameParameter::setSwitch, 0.4f); }

void SetGameParameter::setSwitch(float) {
    auto beside = [](const Member<Label>& label) { return label->position() + Point{460, 20}; };
    const Point third = beside(_energyFull);
    const Point places[] = {beside(_attack),        beside(_jobDone),       third,
                            third + Point{0, -130}, third + Point{0, -210}, third + Point{0, -290},
                            beside(_effects)};
    static_assert(std::size(places) == std::size(kSwitches));
    for (std::size_t i = 0; i < std::size(kSwitches); ++i) {
        Ref<ControlSwitch> control = ControlSwitch::create(
            "Ui_resources/switch-mask.png", "Ui_resources/switch-on.png", "Ui_resources/switch-off.png",
            i % 2 ? "Ui_resources/switch-thumb1.png" : "Ui_resources/switch-thumb.png",
            Label::create(gameText(kSwitches[i].on), "Helvetica", 30),
            Label::create(gameText(kSwitches[i].off), "Helvetica", 30));
        if (!control) return;
        control->setPosition(places[i]);
        control->setTag(kTagFirstSwitch + static_cast<int>(i));
        control->addTarget(this, &SetGameParameter::valueChanged, ControlEvent::ValueChanged);
        control->setOn(kSwitches[i].isOn());  // before it shows: it must not slide there
        addChild(control, 10, control->tag());
    }
}

void SetGameParameter::valueChanged(Node* sender, int) {
    if (auto* control = dynamic_cast<ControlSwitch*>(sender))
        kSwitches[control->tag() - kTagFirstSwitch].change(control->isOn());
}

// The server's record has the options as they were before the player switched.
void SetGameParameter::playerChanged(const ServerReply&) {
    for (int i = 0; i < kOptions; ++i)
        if (auto* control = childByTag<ControlSwitch>(kTagFirstSwitch + i))
            kSwitches[i].change(control->isOn());
}

void SetGameParameter::sendOptions(const Payload&) {
    if (facade().playerId().empty()) return;
    const int result = facade().GiftC2(
        options().get_m_iAttack_Notification(), options().get_m_iComplete_Building_Notification(),
        options().get_m_iEnergy_Full_Notification(), options().get_m_iAutoStayHere_For_Open_Mining(),
        options().get_m_iAutoSupplyShips());
    if (result == kRequestBusy) GameSysMsgInfo::sharedGameSysMsgInfo()->ask(jobId::saveOptions);
}

void SetGameParameter::CloseButton(Node*, int) {
    playClick();
    sendOptions();
    stopAllActions();
    returnToSettings(parent());
    removeFromParent();
}
