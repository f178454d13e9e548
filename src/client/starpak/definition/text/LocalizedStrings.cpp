/*
 * Keeps translations in a map from string id to a map from language to text, and fills in their
 * placeholders. Display objects compare the language they were shown in with the current one when
 * they reach the stage.
 */
#include "starpak/definition/text/LocalizedStrings.h"

#include "common/utils/VelocityStringUtils.h"

Ref<LocalizedStrings> LocalizedStrings::Master()
{
    if (!_master)
        _master = make<LocalizedStrings>();
    return _master;
}

void LocalizedStrings::setMaster(Ref<LocalizedStrings> master) { _master = std::move(master); }

void LocalizedStrings::addEntry(Text languageName, Text stringId, Text translation)
{
    auto languages = _strings->get(stringId);
    if (!languages)
        _strings->set(stringId, languages = make<Map<Text, Text>>());
    languages->set(languageName, translation);
}

Text LocalizedStrings::getString(Text languageName, Text stringId) const
{
    auto languages = _strings->get(stringId);
    return languages ? languages->get(languageName) : Text();
}

// Without a translation, the key itself becomes the text, and its placeholders are filled in too.
Text LocalizedStrings::formatByServerKey(Text serverKey, Ref<Record> data)
{
    if (serverKey.isNull())
        serverKey = "";
    Text text = RaraPakLanguage::getText(this, serverKey);
    return VelocityStringUtils::replace(text.isNull() ? serverKey : text, data);
}

void ILocalizedDisplayObject::onAddedToStage()
{
    if (_language != RaraPakLanguage::CURRENT_LANGUAGE)
        localizationChanged();
}
