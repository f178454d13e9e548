/*
 * Changes text fields that a clip names by path: one command installs a template, the other
 * restarts a number from 0. Both take their words from the frame label at creation, and look up
 * the field only when they are invoked. If no suitable field is found, they leave the clip as it
 * is.
 */
#include "starpak/externalCommands/TextCommands.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/TextFieldWrapper.h"
#include "common/gui/TickupHelper.h"
#include "common/utils/NumberUtils.h"
#include "starpak/ui/OrvixTextField.h"
#include "starpak/utils/ObjectPaths.h"

Ref<OrvixCommand> TemplateTextCommand::fromFrameLabel(Text label)
{
    Text arguments = LabelPieces::after(label, ">");
    int mark = arguments.indexOf(">");
    Text text = arguments.substring(mark + 1).trim();
    // Quotes protect spaces at the ends from trim(): "\" coins\"" gives " coins". The length check
    // keeps a single quotation mark from counting as both the opening and the closing one.
    if (text.length() > 1 && text.startsWith("\"") && text.endsWith("\""))
        text = text.substring(1, text.length() - 1);
    return make<TemplateTextCommand>(arguments.substring(0, mark).trim(), text);
}

TemplateTextCommand::TemplateTextCommand(Text instanceName, Text templateText)
    : _instanceName(std::move(instanceName)), _templateText(std::move(templateText)),
      _key("TemplateTextCommand_" + _instanceName), _fieldKey(_key + "_Field")
{
}

void TemplateTextCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (!_instanceName)
        return;
    Value field = clip->fish(_instanceName);
    if (field.isNull())
        field = ObjectPaths::fetchObjectByPath(clip, _instanceName)->fetchLastMember();
    if (IgnoreOnInstalled) {
        // If the field has left with its frame and come back, it is a new one.
        if (clip->getClientProperty(_key) == Value(_templateText) && clip->getClientProperty(_fieldKey) == field)
            return;
        clip->putClientProperty(_key, _templateText);
        clip->putClientProperty(_fieldKey, field);
    }
    // A display object gets a wrapper first. A value that still doesn't accept templates after
    // this is ignored.
    if (auto object = field.as<DisplayObject>())
        field = TextFieldWrapper::wrap(object);
    if (auto text = field.as<ITemplateText>())
        text->setTemplateText(_templateText);
}

TickupCommand::TickupCommand(Text label)
{
    LabelPieces words(label);
    _path = words[1];
    _durationSeconds = NumberUtils::parseInt(words[2], 1);
}

void TickupCommand::invokeImpl(Ref<RaraClip> clip)
{
    auto field = as<OrvixTextField>(ContainerUtils::fishLoosePath(clip, _path));
    if (!field)
        return;
    auto helper = field->tickupHelper.as<TickupHelper>();
    // The text is only used for the first count. Later it may show a number from the middle of a
    // count, so the helper is asked for its target. Either way, the target must be read before the
    // helper is set to 0.
    double target = helper ? helper->tickupCommandTargetValue() : GuiUtils::guessNumber(field->text());
    if (!helper)
        helper = make<TickupHelper>(field);
    helper->setValue(0);
    helper->tickup(target, _durationSeconds);
}
