/*
 * Keeps the inserted text apart from the template around it, so that either can change without
 * losing the other. FieldTemplate stores the last inserted text in its helper and builds the shown
 * text again from the two parts.
 */
#include "starpak/ui/TemplateStringHelper.h"

Ref<TemplateStringHelper> TemplateStringHelper::create(Text value)
{
    // The split is at the first marker: "WIN {!} COINS" gives "WIN " and " COINS". A second marker
    // would stay in partB as plain text.
    constexpr std::string_view marker = "{!}";
    std::string_view whole = value.orEmpty();
    size_t at = whole.find(marker);
    if (at == std::string_view::npos)
        return nullptr;
    auto orNull = [](std::string_view part) { return part.empty() ? Text() : Text(part); };
    auto helper = make<TemplateStringHelper>();
    helper->source = value;
    helper->_partA = orNull(whole.substr(0, at));
    helper->_partB = orNull(whole.substr(at + marker.size()));
    return helper;
}

Text TemplateStringHelper::process(Text text) const
{
    return std::string(_partA.orEmpty()) + std::string(text.orEmpty()) + std::string(_partB.orEmpty());
}

Text FieldTemplate::fill(Text text) const
{
    if (text.isNull())
        text = "";
    if (!helper)
        return text;
    helper->originalText = text;
    return helper->process(text);
}

Text FieldTemplate::replace(Text templateText, Text shownText)
{
    if (templateText.isNull())
        templateText = "";
    if (helper && helper->source == templateText)
        return nullptr;
    // With an old template, the shown text includes that template's words, so the text inserted
    // last is kept instead.
    Text kept = helper ? helper->originalText : shownText;
    helper = TemplateStringHelper::create(templateText);
    if (initialText.isEmpty())
        initialText = templateText;
    if (!helper)
        return templateText;
    return kept.isNull() ? "" : kept;
}

Text FieldTemplate::translate(Text translation)
{
    Text inserted = helper ? helper->originalText : Text();
    Text oldInitialText = std::exchange(initialText, translation);
    // Here the initial text was the template itself or there was no template, so the translation
    // may bring a new one.
    if (!helper || helper->source == oldInitialText) {
        helper = TemplateStringHelper::create(translation);
        return helper && !inserted.isNull() ? fill(inserted) : translation;
    }
    // The template stays. An inserted text that is still the old initial text is translated too; a
    // text set later is kept.
    return fill(inserted == oldInitialText ? translation : inserted);
}
