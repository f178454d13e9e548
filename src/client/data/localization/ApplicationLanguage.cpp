/*
 * Matches countries to languages and fills the gaps that JSON data leaves in the localization
 * lists.
 */
#include "data/localization/ApplicationLanguage.h"

bool ApplicationLanguage::isUsedByCountry(Text country)
{
    Text wanted = country.trim().toLower();
    return std::ranges::any_of(countries->items(), [&](const Text& own) { return own.toLower() == wanted; });
}

// The server sends null instead of an empty list.
template <class T> static void emptyForNull(Ref<List<T>>& list)
{
    if (!list)
        list = make<List<T>>();
}

Ref<OrvixRPCObject> ApplicationLanguage::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // The base class must read the fields first, since it can replace the default lists with null.
    // `isUsedByCountry` relies on `countries` being a list.
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    emptyForNull(countries);
    emptyForNull(synonyms);
    return this;
}

Ref<OrvixRPCObject> AppLoginLocalizationData::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    emptyForNull(supportedLanguages);
    return this;
}
