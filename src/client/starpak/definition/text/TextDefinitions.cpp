/*
 * Supplies the texts of outline-font fields: a translation if there is one, otherwise the text
 * from the package. initModel() provides the package's own translations for this.
 */
#include "starpak/definition/text/TextDefinitions.h"

#include "starpak/definition/RaraPak.h"
#include "starpak/definition/text/RaraPakLanguage.h"

void OutlineTextDefinition::destroy()
{
    initialText = nullptr;
    fontDefinition = nullptr;
}

void DynamicTextDefinition::initModel(Ref<RaraPak> pak) { _localizedStrings = pak->localizedStrings(); }

Text DynamicTextDefinition::getTranslation(Text localizationKey) const
{
    return RaraPakLanguage::getText(_localizedStrings, localizationKey);
}

Text DynamicTextDefinition::getInitialText(Text localizationKey) const
{
    Text text = getTranslation(localizationKey);
    return text.isNull() ? initialText : text;
}

void DynamicTextDefinition::destroy()
{
    // This clears initialText, so getInitialText() has no fallback afterwards.
    OutlineTextDefinition::destroy();
    align = nullptr;
    _localizedStrings = nullptr;
}
