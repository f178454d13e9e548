#pragma once

#include "common/gui/Destroyable.h"
#include "platform/display/TextField.h"
#include "starpak/ui/ITextField.h"

// Wraps a text in an outline font, so that it can be used like a text in a bitmap font. Makes the text smaller if it
// doesn't fit.
class TextFieldWrapper :
    public Object,
    public virtual Destroyable,
    public virtual ITextField,
    public virtual ITemplateText {
    CLASS()
public:
    explicit TextFieldWrapper(Ref<TextField> textField);
    // Wraps the object if it is a text in an outline font. Returns any other object as it is.
    static Ref<Object> wrap(Ref<DisplayObject> displayObject);

    // The text field that this object wraps; null after destroy().
    PROPERTY Ref<TextField> textField() const { return _textField; }
    PROPERTY const Text& name() const override { return _textField->name(); }
    PROPERTY Ref<Container> parent() const { return _textField->parent(); }

    PROPERTY Text text() const override { return _textField->text(); }
    PROPERTY void setText(Text text) override { _textField->setText(text); }
    PROPERTY Ref<Signal<>> changed() override { return _textField->textChanged(); }
    // The text as the artists wrote it, with its placeholders; "" if the package doesn't allow changing the text.
    PROPERTY Text initialText() const;
    void updateByVelocityParams(Ref<MapBase> dictionary);
    void setTemplateText(Text templateText) override;

    PROPERTY uint32_t color() const { return uint32_t(_textField->color()); }
    // Changes the colour of the text. Accepts a number, the name of a colour, or a text such as "#FF8000" (see
    // ColorKeys).
    PROPERTY void setColor(Value color);
    // The colour that the field had when it was wrapped.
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
    // Does nothing, because a text field has no children. Exists so that the wrapper can be used like other text
    // fields.
    PROPERTY void setMouseChildren(bool) {}

    // Releases the text field, which stays on the screen.
    void destroy() override { _textField = nullptr; }

private:
    Ref<TextField> _textField;
    uint32_t _initialColor;
};
