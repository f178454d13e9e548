#pragma once

#include "runtime/Runtime.h"

class Container;
class ITextField;

// Writes a value into a text field in place of every "{}" that the field had when the helper was made; into one that
// had none, the value alone.
class TemplateLabelHelper : public Object {
    CLASS()
public:
    explicit TemplateLabelHelper(Ref<ITextField> textField);
    // Null when there is no such field.
    static Ref<TemplateLabelHelper> fishSmartTextField(Ref<Container> container, Text name);
    // A missing field is passed over.
    static void updateSmartTextField(Ref<Container> container, Text name, Value value);

    // As the art wants numbers to be written there.
    void updateNumber(double number);
    void updateInt(int number) { updateNumber(number); }
    void updateText(Text text);
    PROPERTY Ref<ITextField> textField() const { return _textField; }

private:
    const Ref<ITextField> _textField;
    Text _template;
};
