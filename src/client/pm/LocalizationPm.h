#pragma once

#include "data/localization/ApplicationLanguage.h"

// The language that the player has: chosen, else the device's, else English.
class LocalizationPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<LocalizationPm> instance;

    // Before the server is known: from the store.
    static void bootInit();

    PROPERTY Ref<List<Ref<ApplicationLanguage>>> languages() const { return _languages; }
    PROPERTY Ref<ApplicationLanguage> defaultLanguage() const { return _defaultLanguage; }
    // Null while nobody has chosen, and the device's is none of ours.
    PROPERTY Ref<ApplicationLanguage> preferredLanguage() const { return _preferredLanguage; }
    // The source is "Auto", or "Manual" for the player's own choice. The caller refreshes what is shown.
    void setPreferredLanguage(Ref<ApplicationLanguage> value, Text source);
    // Told by whoever has refreshed the screen in another language.
    PROPERTY Ref<Signal<>> languageChanged() const { return _languageChanged; }

    // Whether the player is to be asked at the start.
    bool shouldShowLanguagePopup();
    bool isCountrySupported(Text country);
    // For testers: the next login takes the player for one from there.
    static void hookTestCountry(Text country);

    ON_INIT void init();
    ON_DESTROY void destroy();

private:
    Ref<List<Ref<ApplicationLanguage>>> _languages = make<List<Ref<ApplicationLanguage>>>();
    Ref<ApplicationLanguage> _defaultLanguage, _preferredLanguage;
    Ref<Signal<>> _languageChanged = make<Signal<>>();
    Text _testCountry;
};
