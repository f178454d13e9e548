#include "starpak/ui/DynamicTextField.h"

#include "common/utils/SafeHooks.h"

static TextFormat formatOf(const DynamicTextDefinition& definition)
{
    auto format = OutlineTextField::formatOf(definition.fontDefinition, definition.fontSize, definition.textColor);
    format.horizontal = definition.align;
    if (!DynamicTextField::DEFAULT_V_ALIGN.isNull())
        format.vertical = DynamicTextField::DEFAULT_V_ALIGN;
    return format;
}

DynamicTextField::DynamicTextField(Ref<DynamicTextDefinition> definition, Ref<RaraPak> pak, Text localizationKey,
    Ref<List<Ref<RaraPakFilter>>> filters)
    : OutlineTextField(definition->bounds.width, definition->bounds.height * HEIGHT_FACTOR,
          definition->getInitialText(localizationKey), ::formatOf(*definition),
          {.wordWrap = false, .autoScale = !localizationKey.isNull(), .padding = DEFAULT_PADDING}, filters),
      _definition(definition), _localizationKey(localizationKey)
{
    checkFont(definition->fontDefinition, pak, definition->definitionId());
    Text initialText = text();
    _template = {TemplateStringHelper::create(initialText), initialText};
}

void DynamicTextField::setText(Text text) { OutlineTextField::setText(_template.fill(text)); }

void DynamicTextField::setTemplateText(Text templateText)
{
    if (notifyAspectSafely<"DynamicTextField.setTemplateText">(this, templateText))
        return;
    if (Text next = _template.replace(templateText, text()); !next.isNull())
        setText(next);
}

void DynamicTextField::localizationChanged()
{
    // A key may be there only to let the text shrink: then what the program has written stays.
    if (Text text = _definition->getTranslation(_localizationKey); !text.isNull())
        setText(text);
}
