#pragma once

#include <string>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "engine/widget/EditBox.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// An account without a role on the chosen server: the player names the commander and picks a face.
class NewplayLayer : public GameBaseUINode, public EditBoxDelegate {
public:
    bool init() override;
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void HeadNo1(Node* sender, int event);
    void HeadNo2(Node* sender, int event);
    void RandomButton(Node* sender, int event);
    void SetupButton(Node* sender, int event);
    void onBackButton(Node* sender, int event);
    void onCreateErrNode(const std::string& text, int errType);
    void removeNode(float);

    void editBoxEditingDidBegin(EditBox* box) override;
    void editBoxEditingDidEnd(EditBox* box) override;
    void editBoxTextChanged(EditBox* box, const std::string& text) override;
    void editBoxReturn(EditBox* box) override;

private:
    void chooseHead(int number);

    int _head = 0;  // 1 or 2
    Ref<EditBox> _name;
    Member<Sprite> _head1, _head2;  // the marks of the choice
};
