/*
 * Holds the entries of the function menu, which MenuBar loads from its layout and hangs into the
 * container of its scroll view. The nine tap handlers share one signature, and the buttons and
 * labels lie in two arrays of equal length.
 */
#pragma once

#include <string_view>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The function menu: campaign, fleet, tasks, items, mail, rankings, settings, help, and marks for what waits.
class Menu0Bar : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void refreshNotice();

    void GuangqiaButton(Node* sender, int event);
    void JianduiButton(Node* sender, int event);
    void RenwuButton(Node* sender, int event);
    void WupinButton(Node* sender, int event);
    void YoujianButton(Node* sender, int event);
    void PaihangbanButton(Node* sender, int event);
    void ShezhiButton(Node* sender, int event);
    void FAQButton(Node* sender, int event);
    void MoreGameButton(Node* sender, int event);

private:
    // Sizes both arrays, so an index below it is in range for buttons and labels alike; it equals
    // the number of handlers above.
    static constexpr int kEntries = 9;
    bool isDrag() const;
    Node* open(std::string_view layout);

    Member<ControlButton> _buttons[kEntries];
    Member<Label> _labels[kEntries];
    Member<Sprite> _fleetNews, _taskNews, _mailNews;
};
