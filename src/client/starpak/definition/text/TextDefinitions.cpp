#include "starpak/definition/text/TextDefinitions.h"

#include "starpak/definition/RaraPak.h"
#include "starpak/definition/text/LocalizedStrings.h"
#include "starpak/definition/text/RaraPakLanguage.h"

void StaticTextDefinition::destroy()
{
    initialText = nullptr;
    fontDefinition = nullptr;
}

void DynamicTextDefinition::initModel(Ref<RaraPak> pak) { _localizedStrings = pak->localizedStrings(); }

Text DynamicTextDefinition::getInitialText(Text localizationKey) const
{
    Text text = RaraPakLanguage::getText(_localizedStrings, localizationKey);
    return text.isNull() ? initialText : text;
}

void DynamicTextDefinition::destroy()
{
    initialText = nullptr;
    align = nullptr;
    input = false;
    fontDefinition = nullptr;
    _localizedStrings = nullptr;
}
