#pragma once

#include "starpak/definition/MediaDefinition.h"

// Translations by string id and language.
class LocalizedStrings : public MediaDefinition {
    CLASS()
public:
    // The translations that all packages share. Each start of the application replaces them.
    PROPERTY static Ref<LocalizedStrings> Master();
    PROPERTY_AS(Master) static void setMaster(Ref<LocalizedStrings> master);

    void addEntry(Text languageName, Text stringId, Text translation);
    PROPERTY Ref<Map<Text, Ref<Map<Text, Text>>>> strings() const { return _strings; }
    // Returns the text with this id in the given language, or null if there is no translation.
    Text getString(Text languageName, Text stringId) const;
    // Returns the text for this key in the player's language, with its placeholders filled in.
    Text formatByServerKey(Text serverKey, Ref<Record> data = nullptr);

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;

private:
    static inline Ref<LocalizedStrings> _master;
    Ref<Map<Text, Ref<Map<Text, Text>>>> _strings = make<Map<Text, Ref<Map<Text, Text>>>>();
};

// A translation that a script adds to those of the packages.
class TranslationData : public Object {
    CLASS()
public:
    explicit TranslationData(Text language = nullptr, Text stringId = nullptr, Text translation = nullptr)
        : language(std::move(language)), stringId(std::move(stringId)), translation(std::move(translation))
    {
    }

    Text language, stringId, translation;
};

// An object on the screen that looks different in each language.
class ILocalizedDisplayObject : public Interface {
    INTERFACE()
    virtual void localizationChanged() = 0;
};
