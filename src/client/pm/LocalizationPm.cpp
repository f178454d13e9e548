/*
 * Decides which language the application shows and keeps the device and the server informed of it.
 * At boot the stored name takes effect before there is any login. The login then brings the
 * supported languages, settles the default, and takes the stored choice or else one that fits the
 * device. A change of preference goes through setPreferredLanguage(), which updates the
 * RaraPakLanguage globals, stores the name, logs the event and calls the server. Most steps first
 * ask an aspect hook, which can replace them.
 */
#include "pm/LocalizationPm.h"

#include "Brand.h"
#include "OrvixEnvironment.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/AspectHooks.h"
#include "data/app/ApplicationLoginResponse.h"
#include "platform/log/Log.h"
#include "pm/RedshiftEventPm.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "services/device/MobileWebServices.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "starpak/definition/text/RaraPakLanguage.h"
#include "starpak/utils/NativeStageMessage.h"

static constinit Log logger(LocalizationPm::record);

static constexpr const char* kEnglish = "English";
// The keys under which the device stores these values.
static constexpr const char* kPreferred = "preferred.language";
static constexpr const char* kServerKnows = "db.first.time.updated";
static constexpr const char* kTestCountry = "LocalizationPm.testCountry";

// The name and the frame label have to change together: "English" goes with the label "#English".
static void setCurrentLanguage(Text name)
{
    RaraPakLanguage::CURRENT_LANGUAGE = name;
    RaraPakLanguage::CURRENT_LANGUAGE_FRAME_LABEL = "#" + name;
}
static void setDefaultLanguage(Text name)
{
    RaraPakLanguage::DEFAULT_LANGUAGE = name;
    RaraPakLanguage::DEFAULT_LANGUAGE_FRAME_LABEL = "#" + name;
}

void LocalizationPm::bootInit()
{
    // Nothing can be checked against the supported languages yet, so the stored name is used as it
    // is. The login looks it up again.
    if (Text stored = HostCookieManager::getAppCookie()->read(kPreferred).to<Text>(); !stored.isNull())
        setCurrentLanguage(stored);
    setDefaultLanguage(kEnglish);
}

void LocalizationPm::init()
{
    instance = this;
    ApplicationLoginResponseMessage::responseSignal()->register_(
        "Subscriber_LanguagePm", {this, &LocalizationPm::onApplicationLoginResponseMessage});
}

void LocalizationPm::destroy()
{
    instance = nullptr;
    _languageChanged->removeAll();
    _languages->clear();
    _defaultLanguage = _preferredLanguage = nullptr;
}

// ---- The login ----

void LocalizationPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    if (notifyAspect<"LocalizationPm.onInit.before">(message))
        return;
    auto data = message->response()->localizationData;
    _languages = data ? data->supportedLanguages : make<List<Ref<ApplicationLanguage>>>();
    // Needs the list from the line above. With no localization data that list is empty, and
    // English is created, so there is a default name to read below.
    _defaultLanguage = createDefaultLanguageIfMissing();
    setDefaultLanguage(_defaultLanguage->name);
    logger.info("Default language is {0}", _defaultLanguage->name);

    // A stored name that is no longer supported gives null and is treated like no choice at all.
    _preferredLanguage = getLanguageByName(HostCookieManager::getAppCookie()->read(kPreferred).to<Text>());
    // Remembered before chooseByDevice(), which may set a preference. performFirstTimeUpdateOnDB()
    // has to know whether the choice came from the device's store.
    bool hadNoPreferredLanguage = !_preferredLanguage;
    if (hadNoPreferredLanguage)
        chooseByDevice();
    // Has to run before the current language is set, because a test country drops the preference.
    checkForTestingCountryHook();
    setCurrentLanguage((_preferredLanguage ? _preferredLanguage : _defaultLanguage)->name);
    performFirstTimeUpdateOnDB(hadNoPreferredLanguage);
    logger.info("Current language is {0}", RaraPakLanguage::CURRENT_LANGUAGE);
    notifyAspect<"LocalizationPm.onInit.after">(message);
}

Ref<ApplicationLanguage> LocalizationPm::createDefaultLanguageIfMissing()
{
    if (auto replaced = notifyAspect<"LocalizationPm.createDefaultLanguageIfMissing", Ref<ApplicationLanguage>>(this))
        return *replaced;
    Ref<ApplicationLanguage> english;
    for (Ref<ApplicationLanguage> language : _languages)
        if (language->name == kEnglish)
            english = language;
    if (english)
        return english;
    // This stand-alone English isn't added to the supported languages, so getLanguageByName()
    // doesn't find it.
    english = make<ApplicationLanguage>();
    english->name = kEnglish;
    english->countries = make<List<Text>>(std::initializer_list<Text>{"United States", "United Kingdom", "Canada"});
    return english;
}

void LocalizationPm::chooseByDevice()
{
    auto device = MobileWebServices::deviceService;
    Text language = device ? device->language() : nullptr;
    Text country = device ? device->country() : nullptr;
    logger.info("Device language code is: {0}", language);
    logger.info("Device country code is : {0}", country);
    if (language.isNull())
        return;
    // Keeps what precedes the underscore, so "en_US" becomes "en". With the country "US", "en-US"
    // is then tried before plain "en", which lets a regional variant win.
    if (int end = language.indexOf("_"); end > 0)
        language = language.substring(0, end);
    auto found = getLanguageByName(language + "-" + country);
    if (!found)
        found = getLanguageByName(language);
    // If nothing fits, the preference stays null. The default language is then shown, and the
    // language popup remains possible.
    if (found)
        setPreferredLanguage(found, "Auto");
}

void LocalizationPm::checkForTestingCountryHook()
{
    if (notifyAspect<"LocalizationPm.checkForTestingCountryHook">(this))
        return;
    auto store = HostCookieManager::getAppCookie();
    _testCountry = store->read(kTestCountry).to<Text>();
    if (_testCountry.isNull())
        return;
    // The test country works for one start only: it is erased from the store here, while
    // _testCountry keeps it for shouldShowLanguagePopup(). The stored language isn't touched, just
    // the preference of this run.
    store->write(kTestCountry, nullptr);
    _preferredLanguage = nullptr;
}

Ref<ApplicationLanguage> LocalizationPm::getLanguageByName(Text name)
{
    if (auto replaced = notifyAspect<"LocalizationPm.getLanguageByName", Ref<ApplicationLanguage>>(this, name))
        return *replaced;
    if (name.isNull())
        return nullptr;
    // Compares without regard to case and skips null names. The same test serves for a language's
    // name and its synonyms, and the first language that matches is returned.
    auto isIt = [wanted = name.toLower()](const Text& own) { return !own.isNull() && own.toLower() == wanted; };
    for (Ref<ApplicationLanguage> language : _languages)
        if (isIt(language->name) || std::ranges::any_of(language->synonyms->items(), isIt))
            return language;
    return nullptr;
}

Ref<ApplicationLanguage> LocalizationPm::getLanguageByCountry(Text country)
{
    if (auto replaced = notifyAspect<"LocalizationPm.getLanguageByCountry", Ref<ApplicationLanguage>>(this, country))
        return *replaced;
    if (!country.isNull())
        for (Ref<ApplicationLanguage> language : _languages)
            if (language->isUsedByCountry(country))
                return language;
    return nullptr;
}

bool LocalizationPm::isCountrySupported(Text country)
{
    if (auto replaced = notifyAspect<"LocalizationPm.isCountrySupported", bool>(this, country))
        return *replaced;
    return bool(getLanguageByCountry(country));
}

// ---- The choice ----

void LocalizationPm::setPreferredLanguage(Ref<ApplicationLanguage> value, Text source)
{
    if (notifyAspect<"LocalizationPm.preferredLanguage.change">(value))
        return;
    // The value must not be null, as its name is read next. The old preference is kept for the
    // event and for the comparison below.
    auto old = std::exchange(_preferredLanguage, value);
    setCurrentLanguage(value->name);
    HostCookieManager::getAppCookie()->write(kPreferred, value->name);
    logLanguageChangedEvent(value, old, source);
    // Choosing the same language again stores it once more but doesn't bother the server.
    if (value != old)
        updateLanguageOnDB(value->name);
}

void LocalizationPm::logLanguageChangedEvent(
    Ref<ApplicationLanguage> language, Ref<ApplicationLanguage> old, Text source)
{
    if (notifyAspect<"LocalizationPm.logLanguageChangedEvent">(this, language, old, source))
        return;
    // All players start with English.
    Text oldName = old ? old->name : kEnglish;
    // A first choice of English therefore logs nothing. A first choice of another language does,
    // with an empty text as the old name.
    if (language->name == oldName)
        return;
    RedshiftEventPm::instance->logEvent(make<RedshiftEvent>("language_changed")
            ->logString(language->name)
            ->logString(old ? old->name : "")
            ->logString(source));
}

bool LocalizationPm::shouldShowLanguagePopup()
{
    if (auto replaced = notifyAspect<"LocalizationPm.shouldShowLanguagePopup", bool>(this))
        return *replaced;
    // Once there is a preference, chosen by the player or from the device, the popup isn't
    // offered.
    if (Brand::WELKOR->isActive() || Brand::Harvale->isActive() || Brand::Mirtaz->isActive() || _preferredLanguage)
        return false;
    if (OrvixEnvironment::current->isStudioMode())
        return true;
    Text country = _testCountry.isNull() ? UserPm::instance->user->country : _testCountry;
    // The popup needs a country that the default language doesn't cover but another supported one
    // does. With the English created above, a player from "Canada" isn't asked.
    return !country.isNull() && !_defaultLanguage->isUsedByCountry(country) && isCountrySupported(country);
}

void LocalizationPm::hookTestCountry(Text country)
{
    // Only stored here. checkForTestingCountryHook() reads it at a login, hence the request to
    // restart.
    HostCookieManager::getAppCookie()->write(kTestCountry, country);
    NativeStageMessage::showNotification("Test country is: " + country + " - please restart app");
}

// ---- The server's copy ----

void LocalizationPm::performFirstTimeUpdateOnDB(bool hadNoPreferredLanguage)
{
    if (notifyAspect<"LocalizationPm.performFirstTimeUpdateOnDB">(this, hadNoPreferredLanguage))
        return;
    // Covers a language that was already stored while no successful update has been recorded. A
    // language just chosen from the device needs no call here, since setPreferredLanguage() has
    // made it.
    if (!hadNoPreferredLanguage && !HostCookieManager::getAppCookie()->hasValue(kServerKnows))
        updateLanguageOnDB(RaraPakLanguage::CURRENT_LANGUAGE);
}

void LocalizationPm::updateLanguageOnDB(Text languageName)
{
    if (notifyAspect<"LocalizationPm.updateLanguageOnDB">(this, languageName))
        return;
    auto request = make<GenericData>()->add("userId", UserPm::instance->user->id)->add("language", languageName);
    auto call = make<OrvixRPC>("userFacade", "updateUserLanguage", request);
    call->onSuccess()->add(this, &LocalizationPm::onUpdateLanguageOnDBSuccess);
    call->call();
}

void LocalizationPm::onUpdateLanguageOnDBSuccess(Ref<OrvixRPC> call)
{
    // Written only on success. After a failed call the mark stays absent, and the next login with
    // a stored language tries again.
    if (!notifyAspect<"LocalizationPm.onUpdateLanduageOnDBSuccess">(this, call))
        HostCookieManager::getAppCookie()->write(kServerKnows, "y");
}
