#pragma once

#include "data/localization/ApplicationLanguage.h"

class ApplicationLoginResponseMessage;
class OrvixRPC;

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
    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    // By its name or a synonym, in any letter case; null when there is none, as below.
    Ref<ApplicationLanguage> getLanguageByName(Text name);
    Ref<ApplicationLanguage> getLanguageByCountry(Text country);
    Ref<ApplicationLanguage> createDefaultLanguageIfMissing();
    void chooseByDevice();
    void checkForTestingCountryHook();
    void performFirstTimeUpdateOnDB(bool hadNoPreferredLanguage);
    void logLanguageChangedEvent(Ref<ApplicationLanguage> language, Ref<ApplicationLanguage> old, Text source);
    void updateLanguageOnDB(Text languageName);
    void onUpdateLanguageOnDBSuccess(Ref<OrvixRPC> call);

    Ref<List<Ref<ApplicationLanguage>>> _languages = make<List<Ref<ApplicationLanguage>>>();
    Ref<ApplicationLanguage> _defaultLanguage, _preferredLanguage;
    Ref<Signal<>> _languageChanged = make<Signal<>>();
    // Until the next login.
    Text _testCountry;
};
