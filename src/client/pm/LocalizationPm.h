#pragma once

#include "data/localization/ApplicationLanguage.h"

class ApplicationLoginResponseMessage;
class OrvixRPC;

// The player's language: the one that the player has chosen, or else that of the device, or else English.
class LocalizationPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<LocalizationPm> instance;

    // Uses the language that is saved on the device, before the server has been reached.
    static void bootInit();

    PROPERTY Ref<List<Ref<ApplicationLanguage>>> languages() const { return _languages; }
    PROPERTY Ref<ApplicationLanguage> defaultLanguage() const { return _defaultLanguage; }
    // The player's language. Null if the player hasn't chosen one, and that of the device isn't supported.
    PROPERTY Ref<ApplicationLanguage> preferredLanguage() const { return _preferredLanguage; }
    // Sets the language, but doesn't update the screen. The source is "Manual" if the player has chosen the language,
    // and otherwise "Auto".
    void setPreferredLanguage(Ref<ApplicationLanguage> value, Text source);
    // Dispatched when the screen is shown in another language. The code that changes the screen has to dispatch it.
    PROPERTY Ref<Signal<>> languageChanged() const { return _languageChanged; }

    // Returns whether the player should be asked for the language at the start.
    bool shouldShowLanguagePopup();
    bool isCountrySupported(Text country);
    // Lets testers pretend at the next login that the player is in this country.
    static void hookTestCountry(Text country);

    ON_INIT void init();
    ON_DESTROY void destroy();
    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    // Finds a language by its name or a synonym, in upper or lower case. Returns null if there is none.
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
    // The country that a tester has chosen for this login.
    Text _testCountry;
};
