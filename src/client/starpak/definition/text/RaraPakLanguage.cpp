/*
 * Looks up texts in a package's own translations and in the shared ones, and puts them into text
 * fields.
 */
#include "starpak/definition/text/RaraPakLanguage.h"

#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/text/LocalizedStrings.h"
#include "starpak/ui/OrvixTextField.h"

Text RaraPakLanguage::getText(Ref<LocalizedStrings> localizedStrings, Text key)
{
    if (key.isNull())
        return nullptr;
    // With the domain "shop", the key "title" becomes "shop.title", for the shared translations
    // too.
    if (localizedStrings)
        if (Text domain = localizedStrings->getString("General", "domain"); !domain.isNull())
            key = domain + "." + key;
    // The language is the outer loop: a shared text in the current language comes before the
    // package's own text in the default language.
    for (const Text& language : {CURRENT_LANGUAGE, DEFAULT_LANGUAGE})
        for (auto& table : {localizedStrings, LocalizedStrings::Master()})
            if (Text text = table ? table->getString(language, key) : Text(); !text.isNull())
                return text;
    return nullptr;
}

void RaraPakLanguage::updateTextIfExists(Ref<OrvixTextField> textField, Ref<RaraPak> pak, Text localizationKey)
{
    if (!pak || !pak->localizedStrings())
        return;
    if (Text text = getText(pak->localizedStrings(), localizationKey); !text.isNull())
        textField->setInitialText(text);
}

Text RaraPakLanguage::getCommonText(Text stringId)
{
    auto commons = RaraPakLibrary::getLibrary("gpu/core/application/commons.starpak");
    return commons ? getText(commons->localizedStrings(), stringId) : Text();
}
