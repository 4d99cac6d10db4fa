#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The question before everything that costs, ends or cannot be taken back. Whoever opens it says by selectNo what
// "yes" does; 999 leaves it to a text code, the TransType (SelectActions.cpp has the tables of both).
//
//     auto question = loadLayout<SelectLayer>("SelectLayer.ccbi", this);
//     question->ask(999, gameText("buyEnergy", price, 5));
//     question->setTransType("B6");
//     openPopup(question.get(), scene, {.z = 90, .tag = 7000});
class SelectLayer : public GameBaseUINode {
public:
    enum Number {
        kTransaction = 999,
        kBuyPlace = 34,          // a building place, from a building: SetVipInfo() puts the question
        kBuyPlaceShortcut = 35,  // from the shortcut bar: RefreshLayer() does
        kBuyPlaceNow = 36,
        kBuyCrystals = 3510,
        kBuyCrystalsShortcut = 3511,
        kServersAgain = 6666,
        kAgreement = 8852,
    };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void ask(int number, std::string_view question);
    void setNotice(std::string_view question);
    void setButtonTitleLayer(int code);
    void setTransType(std::string_view code) { TransType = code; }
    const std::string& getTransType() const { return TransType; }
    void SocialSelect(const std::string& name, int index, int kind);
    void SetVipInfo();
    void RefreshLayer();

    void QuitButton(Node* sender, int event);
    void ConfirmButton(Node* sender, int event);
    void onBackButton1(Node* sender, int event);
    void Fullbutton(Node* sender, int event);
    void onClearNode();
    void scheduleBuyGemLayer(float elapsed);
    void Trans_Process_By_TransType(const std::string& code);

    int selectNo = 0;
    // What the action needs.
    int m_iSelectArg = 0;         // a cell as x * 1000 + y, a task's type, a fleet's id
    std::string m_strProductId;   // of the first purchase
    std::string m_strMemberId;    // of an alliance's member
    int m_iMemberValue = 1;
    int m_iArenaArg = 0;          // the opponent's rank
    std::string m_strOpponentId;
    int m_iLastResult = 0;
    std::string m_strSocialName;
    int m_iSocialIndex = 0;
    std::string TransType;

    // --- For the actions.
    void sellCrystals(int number, std::string_view question);  // the dialog asks whether to buy some
    void openShop();
    Node* sceneAbove() const;  // the game scene, else the highest of the next three ancestors
    Label* confirmCaption() const { return _confirm.get(); }

private:
    void offerBuildingPlace(std::string_view priceKey, std::string_view levelKey, std::string_view levelCode,
                            int numberWhenSold);

    Ref<Label> _selectNotice, _title, _quit, _confirm;
    Ref<ControlButton> _backButton, _quitButton, _confirmButton;
};
