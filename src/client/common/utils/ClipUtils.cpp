#include "common/utils/ClipUtils.h"

#include "GameProperties.h"
#include "Platform.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"

Ref<RaraClip> ClipUtils::clipAround(Ref<ITextField> textField)
{
    auto* field = textField.object();
    return field->hasReflectedProperty("parent") ? field->getReflectedProperty("parent").as<RaraClip>() : nullptr;
}

// Null when no label begins so.
static Text labelStartingWith(const Ref<RaraClip>& clip, const Text& start)
{
    if (clip)
        for (const Text& label : clip->labels())
            if (label.startsWith(start.view()))
                return label;
    return nullptr;
}

bool ClipUtils::hasLabelStartWith(Ref<RaraClip> mc, Text labelName) { return !labelStartingWith(mc, labelName).isNull(); }

Text ClipUtils::readLabelPropertyString(Ref<RaraClip> mc, Text propertyName, Text defaultValue)
{
    Text prefix = propertyName.trim() + "=";
    if (prefix.contains("{Platform}"))
        prefix = prefix.replace("{Platform}", GameProperties::getPlatform()->getDesignClientType()->name());
    Text label = labelStartingWith(mc, prefix);
    return label.isNull() ? defaultValue : label.substring(prefix.length()).trim();
}

int ClipUtils::readLabelPropertyInt(Ref<RaraClip> mc, Text labelNamePrefix, int defaultValue)
{
    Text text = readLabelPropertyString(mc, labelNamePrefix, nullptr);
    return text.isNull() ? defaultValue : toInt32(leadingInteger(text.view()));
}

double ClipUtils::readLabelPropertyNumber(Ref<RaraClip> mc, Text labelNamePrefix, double defaultValue)
{
    double number = leadingNumber(readLabelPropertyString(mc, labelNamePrefix, nullptr).orEmpty());
    return std::isnan(number) ? defaultValue : number;
}
