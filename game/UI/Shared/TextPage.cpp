/*
 * Shows a text in a scroll view that takes touches only when the text is higher than the window.
 * create makes the label before it calls show, which measures it.
 */
#include "game/UI/Shared/TextPage.h"

Ref<TextPage> TextPage::create(Rect window, float fontSize) {
    Ref<TextPage> page = engine::create<TextPage>();
    page->setPosition(window.origin);
    page->setViewSize(window.size);
    page->setContainer(Layer::create());
    page->_label = Label::create("", "Helvetica", fontSize);
    page->_label->setAnchor(0, 0);
    page->_label->setDimensions({window.size.width, 0});
    page->container()->addChild(page->_label, 3, kTagText);
    page->show("");
    return page;
}

void TextPage::show(std::string_view text) {
    constexpr float kAir = 30;  // above a text that scrolls
    _label->setText(text);
    const float room = viewSize().height, height = _label->size().height;
    const bool isLong = height > room;
    setTouchEnabled(isLong);
    container()->setSize(viewSize().width, isLong ? height + kAir : height);
    // Brings the text's top to the window's upper edge: a window of 400 and a text of 1000 give
    // -600, and -600 + 1000 = 400.
    setContentOffset({0, room - height});
}
