#pragma once

#include "runtime/Runtime.h"

class Container;
class ITextField;

// Writes values into a text field. Each "{}" in the text that the field had at first is replaced with the value; if
// there is no "{}", the value becomes the whole text.
class TemplateLabelHelper : public Object {
    CLASS()
public:
    explicit TemplateLabelHelper(Ref<ITextField> textField);
    // Returns a helper for the text field with this name, or null if there is no such field.
    static Ref<TemplateLabelHelper> fishSmartTextField(Ref<Container> container, Text name);
    // Writes the value into the text field with this name. Does nothing if there is no such field.
    static void updateSmartTextField(Ref<Container> container, Text name, Value value);

    // Shows the number in the text field, in the format that the art specifies for it.
    void updateNumber(double number);
    void updateInt(int number) { updateNumber(number); }
    void updateText(Text text);
    PROPERTY Ref<ITextField> textField() const { return _textField; }

private:
    const Ref<ITextField> _textField;
    Text _template;
};
