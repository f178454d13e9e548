/*
 * Fills values into a text field through a template taken from its first text. Numbers are
 * formatted first and then take the same path as texts.
 */
#include "common/gui/TemplateLabelHelper.h"

#include "common/gui/ContainerUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "starpak/ui/ITextField.h"

TemplateLabelHelper::TemplateLabelHelper(Ref<ITextField> textField) : _textField(textField)
{
    // The template is read only here, so the helper must be created while the field still contains
    // "{}".
    if (Text text = textField->text(); text && text.contains("{}"))
        _template = text;
}

Ref<TemplateLabelHelper> TemplateLabelHelper::fishSmartTextField(Ref<Container> container, Text name)
{
    auto field = as<ITextField>(ContainerUtils::fishSmartTextField(container, name));
    return field ? make<TemplateLabelHelper>(field) : nullptr;
}

void TemplateLabelHelper::updateSmartTextField(Ref<Container> container, Text name, Value value)
{
    auto label = fishSmartTextField(container, name);
    if (label && value.isNumber())
        label->updateNumber(value.toNumber());
    else if (label)
        label->updateText(value.to<Text>());
}

void TemplateLabelHelper::updateNumber(double number)
{
    updateText(NumberFormatUtils::formatNumberByTextField(_textField, number));
}

void TemplateLabelHelper::updateText(Text text)
{
    // Every placeholder gets the same value: "{} / {}" with "5" becomes "5 / 5". With a template,
    // a null text counts as empty.
    _textField->setText(_template ? _template.replaceAll("{}", text.orEmpty()) : text);
}
