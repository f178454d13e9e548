/*
 * Adapts a plain text field to the interfaces for texts by forwarding to it, and remembers its
 * first colour.
 */
#include "common/gui/TextFieldWrapper.h"

#include "common/utils/ColorKeys.h"
#include "common/utils/VelocityStringUtils.h"
#include "starpak/ui/DynamicTextField.h"

// The colour is read from the member, because the parameter has already been moved from.
TextFieldWrapper::TextFieldWrapper(Ref<TextField> textField)
    : _textField(std::move(textField)), _initialColor(uint32_t(_textField->color()))
{
    setTextFieldAutoScale(true);
}

Ref<Object> TextFieldWrapper::wrap(Ref<DisplayObject> displayObject)
{
    if (auto textField = as<TextField>(displayObject))
        return make<TextFieldWrapper>(textField);
    return displayObject;
}

Text TextFieldWrapper::initialText() const
{
    auto dynamic = as<DynamicTextField>(_textField);
    return dynamic ? dynamic->initialText() : "";
}

void TextFieldWrapper::updateByVelocityParams(Ref<MapBase> dictionary)
{
    // Starts from the initial text each time, so the placeholders are still there for the next
    // update.
    setText(VelocityStringUtils::replace(initialText(), dictionary));
}

void TextFieldWrapper::setTemplateText(Text templateText)
{
    // A field that doesn't support templates is left unchanged.
    if (auto field = as<ITemplateText>(_textField))
        field->setTemplateText(templateText);
}

void TextFieldWrapper::setColor(Value color)
{
    _textField->setColor(color.isText() ? int(ColorKeys::parseColor(color.toText())) : color.toInt());
}
