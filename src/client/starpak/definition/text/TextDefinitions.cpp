#include "starpak/definition/text/TextDefinitions.h"

#include "starpak/definition/RaraPak.h"
#include "starpak/definition/text/LocalizedStrings.h"
#include "starpak/definition/text/RaraPakLanguage.h"

void OutlineTextDefinition::destroy()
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
    OutlineTextDefinition::destroy();
    align = nullptr;
    _localizedStrings = nullptr;
}
