#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/AskQuestion.h"
#include "game/UI/Shared/DialogText.h"

constexpr int kTagAgreement = 88888888;  // the agreement, opened from the question for it

// The thing that a question is about, as it stands when the question is put, and again when the player says
// yes.
struct Standing {
    std::string thing{};  // what tells it from others; empty when nothing can be done with it
    int price = 0;
    long long endsAt = 0;     // of a job, by the same clock both times
    const char* reason = "";  // why nothing can be done, a key; else the question's own text says it

    // Whether "yes" to this is one to what is there now: the same thing, no dearer, no longer.
    bool holdsFor(const Standing& now) const;
};

// The question before everything that costs, ends or cannot be taken back. Whoever opens it says by selectNo
// what "yes" does; 999 leaves it to a text code, the TransType (Question.h tells where each has its row).
//
//     askQuestion(this, "82", gameText("speedUp", price), {.z = 99}, {.m_strFleetId = fleet.get_FleetID()});
class SelectLayer : public GameBaseUINode, public QuestionArguments {
public:
    enum Number {
        kTransaction = 999,
        kBuyPlace = 34,          // a builder, from a building: SetVipInfo() puts the question
        kBuyPlaceShortcut = 35,  // from the shortcut bar: RefreshLayer() does
        kBuyPlaceNow = 36,
        kBuyCrystals = 3510,
        kBuyCrystalsShortcut = 3511,
        kServersAgain = 6666,
        kAgreement = 8852,
    };
    // For setButtonTitleLayer(), beside the numbers above; all others say yes and no.
    enum Captions { kCrystalCaptions = 2, kLevelCaptions = 3 };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void ask(int number, std::string_view question);
    void setNotice(std::string_view question) { _text.show(*this, _selectNotice, question); }
    const std::string& notice() const { return _selectNotice->text(); }
    void setButtonTitleLayer(int code);
    void setTransType(std::string_view code);
    const std::string& getTransType() const { return TransType; }
    void SocialSelect(const std::string& name, int index, int kind);
    void SetVipInfo();
    void RefreshLayer();

    void QuitButton(Node* sender, int event);
    void ConfirmButton(Node* sender, int event);
    void onBackButton1(Node* sender, int event);
    void Fullbutton(Node* sender, int event);
    void openShop();  // where crystals are sold
    void scheduleBuyGemLayer(float elapsed);
    void Trans_Process_By_TransType(const std::string& code);

    int selectNo = 0;
    Standing asked;  // by the question's row
    int m_iLastResult = 0;
    std::string m_strSocialName;
    int m_iSocialIndex = 0;
    std::string TransType;

private:
    void takeMeaning();  // the colour of "yes", and how stands what the question is about
    void confirm(float elapsed);
    void readAgreement();
    void offerBuilder(std::string_view priceKey, std::string_view levelKey, std::string_view levelCode,
                      int numberWhenSold);
    Node* sceneAbove() const;  // the game scene, else the highest of the next three ancestors

    Member<Label> _selectNotice, _quit, _confirm;
    DialogText _text;
    Member<ControlButton> _quitButton, _confirmButton;
};
