#include "starpak/ui/DynamicTextField.h"

#include "common/utils/AspectHooks.h"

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
    if (!localizationKey.isNull())
        rememberLanguage(this);
}

void DynamicTextField::setText(Text text) { OutlineTextField::setText(_template.fill(text)); }

void DynamicTextField::setTemplateText(Text templateText)
{
    if (notifyAspect<"DynamicTextField.setTemplateText">(this, templateText))
        return;
    if (Text next = _template.replace(templateText, text()); !next.isNull())
        setText(next);
}

// Returns the texts before and after the placeholder, such as "{x}". Returns nothing if there isn't exactly one.
static std::optional<std::pair<std::string_view, std::string_view>> aroundPlaceholder(std::string_view text)
{
    size_t begin = text.find('{'), end = text.find('}', begin);
    if (end == text.npos || text.find('{', end) != text.npos)
        return std::nullopt;
    return std::pair{text.substr(0, begin), text.substr(end + 1)};
}

// Translates a text whose placeholder is already filled in. If "LEVEL {x}" has become "LEVEL 15", the template "NIVEAU
// {x}" gives "NIVEAU 15".
static Text translate(std::string_view shown, std::string_view oldTemplate, const Text& newTemplate)
{
    auto before = aroundPlaceholder(oldTemplate), after = aroundPlaceholder(newTemplate.view());
    if (!before || !after || shown.size() < before->first.size() + before->second.size()
        || !shown.starts_with(before->first) || !shown.ends_with(before->second))
        return newTemplate;
    shown.remove_prefix(before->first.size());
    shown.remove_suffix(before->second.size());
    return std::string(after->first) + std::string(shown) + std::string(after->second);
}

void DynamicTextField::localizationChanged()
{
    // Some keys have no translation and only allow the text to be scaled down. The current text must stay then.
    Text translation = _definition->getTranslation(_localizationKey);
    if (translation.isNull())
        return;
    rememberLanguage(this);
    bool hasTemplate = bool(_template.helper);
    Text oldText = _template.initialText, translated = _template.translate(translation);
    if (!hasTemplate)
        translated = translate(text().orEmpty(), oldText.orEmpty(), translation);
    OutlineTextField::setText(translated);
}
