#pragma once

#include "common/gui/Destroyable.h"
#include "platform/display/TextField.h"
#include "starpak/ui/ITextField.h"

// A text in an outline font, as the searches hand it out: it answers like a text in a bitmap font, and shrinks what
// does not fit.
class TextFieldWrapper :
    public Object,
    public virtual Destroyable,
    public virtual ITextField,
    public virtual ITemplateText {
    CLASS()
public:
    explicit TextFieldWrapper(Ref<TextField> textField);
    // The object as the searches hand it out: a text in an outline font in a new wrapper, anything else as it is.
    static Ref<Object> wrap(Ref<DisplayObject> displayObject);

    // Null after destroy().
    PROPERTY Ref<TextField> textField() const { return _textField; }
    PROPERTY const Text& name() const override { return _textField->name(); }
    PROPERTY Ref<Container> parent() const { return _textField->parent(); }

    PROPERTY Text text() const override { return _textField->text(); }
    PROPERTY void setText(Text text) override { _textField->setText(text); }
    PROPERTY Ref<Signal<>> changed() override { return _textField->textChanged(); }
    // With its places to fill; "" for a text that its package does not let change.
    PROPERTY Text initialText() const;
    void updateByVelocityParams(Ref<MapBase> dictionary);
    void setTemplateText(Text templateText) override;

    PROPERTY uint32_t color() const { return uint32_t(_textField->color()); }
    // A number, or a text as ColorKeys reads it.
    PROPERTY void setColor(Value color);
    // That of the field when it was wrapped.
    PROPERTY uint32_t initialColor() const { return _initialColor; }
    void resetColor() { setColor(_initialColor); }
    PROPERTY void setTextFieldAutoScale(bool autoScale) { _textField->setAutoScale(autoScale); }

    PROPERTY bool visible() const { return _textField->visible(); }
    PROPERTY void setVisible(bool visible) { _textField->setVisible(visible); }
    PROPERTY bool touchable() const { return _textField->touchable(); }
    PROPERTY void setTouchable(bool touchable) { _textField->setTouchable(touchable); }
    PROPERTY bool touchGroup() const { return _textField->touchGroup(); }
    PROPERTY void setTouchGroup(bool group) { _textField->setTouchGroup(group); }
    PROPERTY void setMouseEnabled(bool enabled) { _textField->setMouseEnabled(enabled); }
    // Changes nothing: there are none.
    PROPERTY void setMouseChildren(bool) {}

    // The field stays where it is.
    void destroy() override { _textField = nullptr; }

private:
    Ref<TextField> _textField;
    uint32_t _initialColor;
};
