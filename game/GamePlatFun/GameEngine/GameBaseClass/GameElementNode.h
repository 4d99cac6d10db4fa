#pragma once

#include <initializer_list>
#include <string>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/service/NotificationCentre.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/ControlButtonEx.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// One building or lot on a map, from "GameElement.ccbi": picture, name, level, state mark, the time of an
// upgrade, and for some buildings an effect. A tap posts the notification that the map has named for it, with
// the element as the payload.
class GameElementNode : public GameBaseUINode {
public:
    enum Tag { kTagPicture = 11, kTagProgress = 1000, kTagGray = 2000, kTagSmoke = 3000 };

    bool init() override;
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    // The building's picture, which takes the taps where it is drawn; one that keeps the button's images
    // takes them in its whole rectangle. Again whenever the building changes.
    void initGameElementNode(std::string_view frameName, bool keepButtonImages);
    // Prepares the hidden grey picture, once; whoever needs it shows it.
    void CreateGray(std::string_view frameName);
    void setLevelInfoVisibled(std::string_view text, bool visible);
    void setDisabled(bool disabled);  // neither picture nor tap
    void setOpacity(int opacity) override;
    void setTouchEnabled(bool enabled) override;  // of the tap button
    // Shows an upgrade in place of the one before. The map hears of its end by the progress notification.
    void startProgress(long long now, long long start, long long end, bool showText);
    // The same for an upgrade of so many seconds, or none.
    void showUpgrade(bool runs, long long seconds, long long secondsLeft);
    // The effect of the building with this number, unless it runs already.
    void playAni(int buildingNumber);
    void stopAni();  // what it showed is gone
    // Smoke rises from these places of the picture while the building stands.
    void smokeFrom(std::initializer_list<Point> chimneys);

    template <class T, class Owner>
    void initTapNotify(T* target, void (Owner::*method)(const Payload&), std::string_view name) {
        _tapNotification = name;
        NotificationCentre::sharedNotificationCentre()->addObserver(target, method, name);
    }
    void cleanTapNotify(const Object* target, std::string_view name);
    template <class T, class Owner>
    void initProgressNotify(T* target, void (Owner::*method)(const Payload&), std::string_view name) {
        _progressNotification = name;
        NotificationCentre::sharedNotificationCentre()->addObserver(target, method, name);
    }
    void cleanProgresNotify(const Object* target, std::string_view name);

    void onElementOGTap(Node* sender, int event);
    void onElementTap(Node* sender);

    ControlButtonEx* tapButton() const { return _tapButton; }
    Sprite* picture() const { return _picture; }

    // From the layout; the maps set them too.
    Member<Label> levelLabel, nameLabel;
    Member<Sprite> levelBackground, progressBackground, stateMark;
    Member<NineSlice> nameBackground;

private:
    Ref<ControlButtonEx> _tapButton;
    Ref<Sprite> _picture;
    Member<Sprite> _arena, _silicon, _shipyard, _refitYard;  // effects
    std::string _tapNotification, _progressNotification;
};
