#pragma once

#include "starpak/definition/MediaDefinition.h"
#include "starpak/definition/text/RaraPakLanguage.h"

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

// An object on the screen that looks different in each language. A change of the language translates what is on the
// stage. Other objects are translated when they are next added to it.
class ILocalizedDisplayObject : public Interface {
    INTERFACE()
    // Translates the object to the current language.
    virtual void localizationChanged() = 0;

protected:
    // Must be called with `this` when the object has been created, and each time it is translated. If the language has
    // changed when the object is next added to the stage, localizationChanged() is called.
    template <class T> void rememberLanguage(T* self)
    {
        _language = RaraPakLanguage::CURRENT_LANGUAGE;
        self->addEventListener("addedToStage", {self, &ILocalizedDisplayObject::onAddedToStage});
    }

private:
    void onAddedToStage();

    // The language in which the object is shown.
    Text _language;
};
