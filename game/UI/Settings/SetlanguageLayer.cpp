/*
 * Lets the player pick the language of all texts from six buttons, of which the first kChoices
 * work. A tap runs through choose, which marks the row, tells the facade when the language is a
 * new one, and then has offerNewStart compare the facade's language with that of the open game.
 * Where the two differ the confirm button shows, otherwise a gray picture in its place; confirming
 * sends the game back to the login. Languages count from 1, the arrays from 0.
 */
#include "game/UI/Settings/SetlanguageLayer.h"

#include "game/UI/Shared/Screen.h"
#include "game/core/Languages.h"

namespace {

// Buttons that wait for their languages.
constexpr const char* kLater[] = {"日本語", "한국어", "Deutsch"};
constexpr int kChoices = std::size(kLanguages);
// The split between working and waiting rows hangs on this number. With four languages, kLater[i -
// kChoices] would begin at the fifth row, so "Deutsch" would drop out, while jpbutton would still
// do no more than write to the log.
static_assert(kChoices == 3,
              "a further one needs its place in SetlanguageLayer.ccbi, and its button's handler");

}  // namespace

void SetlanguageLayer::bind(LayoutBinder& layout) {
    constexpr const char* captions[] = {"_lcn", "_ltw", "_len", "_ljp", "_lkr", "_lde"};
    constexpr const char* buttons[] = {"_cnbutton", "_twbutton", "_enbutton",
                                       "_jpbutton", "_krbutton", "_debutton"};
    // Place i is the same language in both name lists and in kLanguages, and the handlers count on
    // it: twbutton chooses 2, which is place 1.
    for (int i = 0; i < kButtons; ++i) {
        layout.member(captions[i], _captions[i]);
        layout.member(buttons[i], _buttons[i]);
    }
    layout.member("_lset", _confirmPlace);
    layout.member("_setbutton", _confirmButton);
    layout.handler("cnbutton", &SetlanguageLayer::cnbutton);
    layout.handler("twbutton", &SetlanguageLayer::twbutton);
    layout.handler("enbutton", &SetlanguageLayer::enbutton);
    layout.handler("jpbutton", &SetlanguageLayer::jpbutton);
    layout.handler("krbutton", &SetlanguageLayer::krbutton);
    layout.handler("debutton", &SetlanguageLayer::debutton);
    layout.handler("SetButton", &SetlanguageLayer::SetButton);
    layout.handler("CloseButton", &SetlanguageLayer::CloseButton);
    layout.handler("onBackButton1", &SetlanguageLayer::onBackButton1);
}

void SetlanguageLayer::onNodeLoaded() {
    for (int i = 0; i < kButtons; ++i) {
        _buttons[i]->setVisible(i < kChoices);
        _captions[i]->setText(i < kChoices ? kLanguages[i].ownName : kLater[i - kChoices]);
    }
    if (facade().language() != 0) mark(facade().language());

    Ref<Label> confirm = Label::create(gameText("confirm"), "Helvetica", 30);
    confirm->setPosition(_confirmPlace->position());
    addChild(confirm, 1, kTagHighlight);
    _grayConfirm = NineSlice::create("buttongray_normal.png");
    if (_grayConfirm) {
        _grayConfirm->setPosition(_confirmButton->position());
        _grayConfirm->setSize(_confirmButton->size());
        addChild(_grayConfirm);
    }
    // Comes last, for it can hide the gray picture only once that exists.
    offerNewStart();
}

void SetlanguageLayer::offerNewStart() {
    const GameScene* game = gameScene();
    // Without a game scene this is false, so the gray picture stays and the confirm button is
    // hidden.
    const bool differs = game && game->language() != facade().language();
    if (_grayConfirm) _grayConfirm->setVisible(!differs);
    _confirmButton->setVisible(differs);
}

void SetlanguageLayer::mark(int language) {
    for (int i = 0; i < kButtons; ++i) {
        const bool chosen = i + 1 == language;
        _buttons[i]->setHighlighted(chosen);
        _captions[i]->setColor(chosen ? Color{0, 255, 0} : Color{255, 255, 255});
        _captions[i]->setFontName(chosen ? "Helvetica-Bold" : "Helvetica");
    }
}

void SetlanguageLayer::choose(int language) {
    mark(language);
    // Tapping the current language again asks for nothing. offerNewStart reads the facade's
    // language, so it has to follow this line.
    if (language != facade().language()) facade().ServerchangeDefTextList(language);
    offerNewStart();
}

void SetlanguageLayer::cnbutton(Node*, int) {
    HelperX::gameCCLog("cnbutton ok");
    choose(1);
}
void SetlanguageLayer::twbutton(Node*, int) {
    HelperX::gameCCLog("twbutton ok");
    choose(2);
}
void SetlanguageLayer::enbutton(Node*, int) {
    HelperX::gameCCLog("enbutton ok");
    choose(3);
}
void SetlanguageLayer::jpbutton(Node*, int) { HelperX::gameCCLog("jpbutton ok"); }
void SetlanguageLayer::krbutton(Node*, int) { HelperX::gameCCLog("krbutton ok"); }
void SetlanguageLayer::debutton(Node*, int) { HelperX::gameCCLog("debutton ok"); }
void SetlanguageLayer::onBackButton1(Node*, int) { HelperX::gameCCLog("onBackButton1 ok"); }

void SetlanguageLayer::SetButton(Node*, int) {
    HelperX::gameCCLog("SetButton ok");
    if (GameScene* game = gameScene()) game->backToLogin();
}

void SetlanguageLayer::CloseButton(Node*, int) {
    HelperX::gameCCLog("CloseButton ok");
    removeFromParent();
}
