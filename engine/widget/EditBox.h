#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/Control.h"

namespace engine {

class EditBox;

class EditBoxDelegate {
public:
    virtual ~EditBoxDelegate() = default;
    virtual void editBoxEditingDidBegin(EditBox*) {}
    virtual void editBoxEditingDidEnd(EditBox*) {}
    virtual void editBoxTextChanged(EditBox*, const std::string& /*text*/) {}
    virtual void editBoxReturn(EditBox*) {}
};

// One line of typed text in UTF-8; its limit counts characters. While a box is edited, a tap elsewhere ends
// the editing: a control under it still acts, though none in a list and none that lies around the box, and
// nothing else hears of that tap. Its companions act and the editing goes on. However it ends, the delegate
// hears ended, once, then return when the return key has ended it; a box that leaves the stage ends silently.
// Every change is reported; text set by code calls nobody back.
class EditBox : public Control {
public:
    enum class InputMode { Any, SingleLine, EmailAddress, PhoneNumber, Numeric };

    EditBox();
    static Ref<EditBox> create(Size size, std::string_view backgroundFrame);
    ~EditBox() override;

    void setText(std::string_view text);
    const std::string& text() const { return text_; }
    void setPlaceholder(std::string_view text);
    void setBackground(std::string_view frame) { background_->setFrame(frame); }
    void setFont(std::string_view name, float size);
    void setFontColor(Color color);
    void setMaxLength(int characters) { maxLength_ = characters; }  // 0: no limit
    // For the keyboard; whatever is typed arrives.
    void setInputMode(InputMode mode) { inputMode_ = mode; }
    InputMode inputMode() const { return inputMode_; }
    void setPassword(bool masked);
    void setSensitive(bool sensitive) { sensitive_ = sensitive; }  // no suggestions by the keyboard
    bool isSensitive() const { return sensitive_ || masked_; }
    void setDelegate(Delegate<EditBoxDelegate> delegate) { delegate_ = delegate; }

    bool isEditing() const { return edited() == this; }
    static EditBox* edited();  // the one box being edited, if any
    void beginEditing();
    void endEditing() { finish(false); }
    void pressReturn() { finish(true); }
    bool endedByReturn() const { return endedByReturn_; }  // the last editing
    // The button that sends the text, or a neighbouring box: taps on them act while this one is edited.
    void addCompanion(Node* node) { companions_.emplace_back(node); }
    virtual void cancelEditing() { endEditing(); }  // Escape, or the phone's back key
    // From the keyboard, for the box being edited.
    void insert(std::string_view typed);
    void deleteBackward();

    void setSize(Size size) override;
    using Control::setSize;
    void setEnabled(bool enabled) override;
    void setVisible(bool visible) override;
    void onExit() override;
    void onFrame(float elapsed) override;
    void draw(Renderer& renderer) override;
    bool onTouchBegan(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;

private:
    void finish(bool byReturn);
    bool leavesTouch(const Touch& touch) const;
    void stopEditing();
    void changed();
    void refresh();
    std::string fitting(std::string text) const;
    void guardTouches();

    std::string text_, placeholder_;
    Ref<Label> label_;
    Ref<NineSlice> background_;
    Color fontColor_;
    int maxLength_ = 0;
    InputMode inputMode_ = InputMode::Any;
    bool masked_ = false, sensitive_ = false;
    float caretSeconds_ = 0;
    bool endedByReturn_ = false;
    std::vector<Weak<Node>> companions_;
    Delegate<EditBoxDelegate> delegate_;
};

}  // namespace engine
