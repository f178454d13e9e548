// Tests in which language the player sees the game.

#include "tests/client/gameBase/popups/PopupFixture.h"

#include "common/persistent/HostCookieManager.h"
#include "common/utils/HostVarsManager.h"
#include "data/app/ApplicationLoginResponse.h"
#include "localization/LanguageFileParser.h"
#include "platform/application/manual/ManualApplication.h"
#include "platform/http/manual/ManualHttp.h"
#include "pm/LocalizationPm.h"
#include "pm/RedshiftEventPm.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRpcConfiguration.h"
#include "services/assets/FileVersionManager.h"
#include "services/device/MobileWebServices.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "services/rpc/OrvixDtoLibraries.h"
#include "starpak/definition/text/RaraPakLanguage.h"
#include "starpak/ui/ITextField.h"
#include "ui/application/MasterLanguageFileLoadTask.h"
#include "ui/application/loaders/IUrlBytesLoader.h"

// Reports the language and country a test has set. The model reads them at login, so a test may
// change them after start() as long as logIn() is still to come.
class AbroadDevice : public Object, public virtual IDeviceService {
    CLASS()
public:
    Text uniqueId() override { return nullptr; }
    int keyboardHeight() override { return 0; }
    int keyboardY() override { return 0; }
    Rectangle keyboardSoftKeyRectangle() override { return {}; }
    Ref<ConnectionType> connectionType() override { return ConnectionType::unknown; }
    Text language() override { return languageCode; }
    Text country() override { return countryCode; }
    Text languageCode, countryCode;
};

// Collects the events as text and doesn't pass them to the base class. For a language change the
// three strings are the new language, the old one and the reason, so without an old language two
// spaces stand in a row.
class CountedEvents : public RedshiftEventPm {
    CLASS()
public:
    void logEvent(Ref<RedshiftEvent> event) override
    {
        events += event->eventName.str() + ":";
        for (Text text : {event->string1, event->string2, event->string3})
            events += " " + text.str();
        events += "\n";
    }
    std::string events;
};

struct LocalizationTest : PopupTest {
    // mkdtemp replaces the XXXXXX in this very string, so `path` has to be declared before
    // `folder` and afterwards names the folder that was made.
    std::string path = (std::filesystem::temp_directory_path() / "language-test-XXXXXX").string();
    Ref<File> folder = make<File>(mkdtemp(path.data()));
    Ref<AbroadDevice> device = make<AbroadDevice>();
    Ref<CountedEvents> analysts = make<CountedEvents>();
    Ref<ManualHttp> http = make<ManualHttp>();
    Ref<LocalizationPm> model;
    Ref<User> player = make<User>();
    // Bavarian claims de-DE and German only de, which shows whether a full code goes before a bare
    // one. A test may point this to another list before logIn().
    const char* languages = R"([{"$":"RmZV","name":"English","countries":["United States"],"synonyms":["en"]},
        {"$":"RmZV","name":"German","countries":["Germany","Austria"],"synonyms":["de","de-CH"]},
        {"$":"RmZV","name":"Bavarian","countries":null,"synonyms":["de-DE"]},
        {"$":"RmZV","name":"Spanish","countries":["Spain"]}])";

    LocalizationTest()
    {
        width = 400;
        height = 300;
    }
    // Installs the storage folder, the hand-driven HTTP and the other services first and starts
    // the model last, since it gets none of them as an argument and has to find them installed.
    void SetUp() override
    {
        PopupTest::SetUp();
        HostVarsManager::init(
            make<Record>(std::initializer_list<Record::Entry>{{"environment", "production"}, {"platform", "ANDROID"},
                {"brand", "orvanta"}, {"version", "1.2.3"}, {"orvixRPC_address", "https://game.example/"}}));
        auto directories = make<Directories>();
        directories->storage = path;
        Directories::install(directories);
        HostCookieManager::getAppCookie()->close();
        Http::install(http);
        OrvixDtoLibrary_Shared::init();
        OrvixRpcConfiguration::instance()->init(nullptr, nullptr, nullptr, nullptr);
        Application::install(make<ManualApplication>());
        MobileWebServices::deviceService = device;
        RedshiftEventPm::instance = analysts;
        UserPm::instance = make<UserPm>();
        UserPm::instance->user = player;
        start();
    }
    // The model goes while its services are still installed, and the cookie is closed before the
    // folder is removed. The languages are reset because they are static and would carry over into
    // the next test.
    void TearDown() override
    {
        model->destroy();
        UserPm::instance = nullptr;
        RedshiftEventPm::instance = nullptr;
        MobileWebServices::deviceService = nullptr;
        Application::install(nullptr);
        Http::install(nullptr);
        HostCookieManager::getAppCookie()->close();
        folder->remove();
        RaraPakLanguage::CURRENT_LANGUAGE = RaraPakLanguage::CURRENT_LANGUAGE_FRAME_LABEL = nullptr;
        PopupTest::TearDown();
    }
    // Acts as a fresh start of the game. The old model is destroyed first, since the login signal
    // is shared and it could otherwise still answer. What the new model should remember has to be
    // stored before this call.
    void start()
    {
        if (model)
            model->destroy();
        LocalizationPm::bootInit();
        model = make<LocalizationPm>();
        model->init();
    }
    // Builds a response from `languages` and sends it over the shared signal. The model has done
    // its work when this returns, so tests check the outcome directly afterwards.
    void logIn()
    {
        auto response = make<ApplicationLoginResponse>();
        response->localizationData = make<AppLoginLocalizationData>();
        response->localizationData->fromJSONObject(
            JSONObject::fromString(Text("{\"supportedLanguages\":") + languages + "}"));
        ApplicationLoginResponseMessage::responseSignal()->dispatchWithData(
            make<ApplicationLoginResponseMessage>(response, true, true));
    }
    static Value stored(const char* key) { return HostCookieManager::getAppCookie()->read(key); }
    static void store(const char* key, Value value) { HostCookieManager::getAppCookie()->write(key, value); }
    Ref<ApplicationLanguage> language(const char* name)
    {
        for (Ref<ApplicationLanguage> one : model->languages())
            if (one->name == name)
                return one;
        return nullptr;
    }
};

TEST_F(LocalizationTest, TheDevicesLanguageIsTheDefault)
{
    // de with DE makes de-DE, which is Bavarian. de_AT has no language of its own and falls back
    // to de, German; upper case makes no difference. The last three end in English, the default,
    // which isn't stored, sent or logged.
    struct {
        const char *languageCode, *countryCode, *current;
        const char* event;
    } cases[] = {
        {"de", "DE", "Bavarian", "language_changed: Bavarian  Auto\n"},
        {"de_AT", "AT", "German", "language_changed: German  Auto\n"},
        {"DE", nullptr, "German", "language_changed: German  Auto\n"},
        {"en", "GB", "English", ""},
        {"fi", "FI", "English", ""},
        {nullptr, nullptr, "English", ""},
    };
    for (auto& [languageCode, countryCode, current, event] : cases) {
        // Clears the choice of the case before, which would otherwise be taken instead of the
        // device's language.
        store("preferred.language", nullptr);
        start();
        device->languageCode = languageCode;
        device->countryCode = countryCode;
        int calls = http->requests->size();
        analysts->events.clear();
        logIn();
        EXPECT_EQ(RaraPakLanguage::CURRENT_LANGUAGE, current);
        EXPECT_EQ(RaraPakLanguage::CURRENT_LANGUAGE_FRAME_LABEL, Text("#") + current);
        EXPECT_EQ(analysts->events, event);
        bool isChosen = bool(model->preferredLanguage());
        EXPECT_EQ(stored("preferred.language"), isChosen ? Value(current) : Value(nullptr));
        EXPECT_EQ(http->requests->size(), calls + isChosen) << "the server is told";
    }
}

TEST_F(LocalizationTest, AStoredLanguageIsSentUntilTheServerHasAnswered)
{
    store("preferred.language", "german");
    player->id = 12;
    start();
    EXPECT_EQ(RaraPakLanguage::CURRENT_LANGUAGE, "german") << "the splash screen already uses this language";
    // No reply comes between these logins, so each sends the language again. The stored spelling
    // stays german, while the game uses the name from the server's list.
    for (int login = 1; login <= 2; ++login) {
        logIn();
        EXPECT_EQ(RaraPakLanguage::CURRENT_LANGUAGE, "German");
        EXPECT_EQ(stored("preferred.language"), Value("german"));
        EXPECT_EQ(http->requests->size(), login);
        EXPECT_EQ(
            http->last()->fields->get("OrvixRPC_param"), R"({"object":{"language":"German","userId":12},"$":"42"})");
    }
    // This answer ends the repeats: the third login leaves the count at 2.
    http->last()->reply(R"({"success":true,"data":null})");
    logIn();
    EXPECT_EQ(http->requests->size(), 2);
    EXPECT_EQ(analysts->events, "");

    // Choosing the current language again sends nothing; a different one is sent and logged with
    // the old name.
    model->setPreferredLanguage(language("German"), "Manual");
    EXPECT_EQ(http->requests->size(), 2);
    model->setPreferredLanguage(language("Spanish"), "Manual");
    EXPECT_EQ(http->requests->size(), 3);
    EXPECT_EQ(analysts->events, "language_changed: Spanish German Manual\n");
}

TEST_F(LocalizationTest, AsksPlayersOfOtherCountriesForTheirLanguage)
{
    // The country is matched without regard to case or outer spaces. The United States have a
    // language too, but it is the default, so there is nothing to ask.
    for (auto [country, isAsked] :
        {std::pair{"Austria", true}, {" spain ", true}, {"United States", false}, {"Peru", false}, {nullptr, false}}) {
        player->country = country;
        logIn();
        EXPECT_EQ(model->shouldShowLanguagePopup(), isAsked) << player->country.orEmpty();
    }
    store("preferred.language", "Spanish");
    logIn();
    EXPECT_FALSE(model->shouldShowLanguagePopup());

    // Stands in for the player's country at the next login only, and leads to the question even
    // though a language is stored.
    LocalizationPm::hookTestCountry("Germany");
    logIn();
    EXPECT_TRUE(model->shouldShowLanguagePopup()) << "for a tester";
    logIn();
    EXPECT_FALSE(model->shouldShowLanguagePopup()) << "once";

    languages = "[]";
    logIn();
    EXPECT_EQ(RaraPakLanguage::DEFAULT_LANGUAGE, "English");
    EXPECT_FALSE(model->isCountrySupported("United States"));
}

// Updates all texts, as the settings do when the player has chosen a language.
static void refresh(const Ref<DisplayObject>& object)
{
    // An object is told before its children are read, so the walk goes through the children it has
    // after the change.
    if (auto localized = as<ILocalizedDisplayObject>(object))
        localized->localizationChanged();
    if (auto container = as<Container>(object))
        for (auto& child : container->children())
            refresh(child);
}

TEST_F(LocalizationTest, AChangeReachesWhatIsOnTheScreen)
{
    // The frames of Flag are named like the current frame label, a # and the language, and the
    // caption gets its text by the key welcome. So a change concerns both a clip and a text.
    folder->resolve("art/package.txt")->writeText(R"(font title name="Manrope Bold"
text caption text="" font=title size=36 color=#ffffff box=0,0,400,60 align=center
rectangle red width=400 height=20 color=#d03020
rectangle gold width=400 height=20 color=#f0c020
strings words
    welcome English=Welcome German=Willkommen
clip Flag localized=true
    frame #English @stop
        place red name=stripe
    frame #German @stop
        remove stripe
        place gold name=stripe
clip Greeting as=com.orvanta.test.Greeting
    frame
        place caption name=label key=welcome y=100
        place Flag y=180
)");
    RaraPakLibrary::registerLibrary(packageIn(path + "/art", "greeting.starpak"));
    device->languageCode = "en";
    logIn();
    auto greeting = RaraPakLibrary::createRaraClip("com.orvanta.test.Greeting");
    StageHelper::addChild(greeting, StageLayer::Default);
    auto label = as<ITextField>(greeting->fishSmartTextField("label"));

    EXPECT_EQ(label->text(), "Welcome");
    auto before = picture("Before");
    model->setPreferredLanguage(language("German"), "Manual");
    refresh(StageHelper::virtualStage());
    EXPECT_EQ(label->text(), "Willkommen");
    clock->advanceFrames(2);
    auto after = picture("After");
    EXPECT_NE(before->pixels, after->pixels);
}

// ---- The language file ----

TEST(LanguageFile, IsReadLineByLine)
{
    // The line before a header is dropped, [ English ] is trimmed, and sum is split at its first =
    // only. ]German[ and [French are no headers, so the second hello still belongs to English and
    // replaces the first. [German] counts despite the words after it.
    auto strings = make<LanguageFileParser>("lost=before any language\r\n[ English ]\r\n# A note = none\r\n"
                                            " hello = \"Hello \" \r\nsum=1 + 1 = 2\nquote=\"\nnothing\n=empty\n"
                                            "]German[\n[French\nhello=Hello again\n[German] of the north\nhello=Moin")
                       ->parse();
    for (auto [language, key, text] : std::initializer_list<std::array<const char*, 3>>{
             {"English", "hello", "Hello again"}, {"English", "sum", "1 + 1 = 2"}, {"English", "quote", "\""},
             {"English", "", "empty"}, {"English", "lost", nullptr}, {"German", "hello", "Moin"}})
        EXPECT_EQ(strings->getString(language, key), Text(language ? text : nullptr)) << key;
}

// Stands in for the loader of the language file. The address is static because the task makes its
// own loader through create(), so the test never holds the instance.
class GivenFile : public AbstractTask, public virtual IUrlBytesLoader {
    CLASS()
public:
    void setUrl(Text url) override { asked = url; }
    Ref<Bytes> byteArray() override { return make<Bytes>("[English]\nhello=Hello"); }
    static Ref<IUrlBytesLoader> create() { return make<GivenFile>(); }
    static inline Text asked;

protected:
    void executeImpl(Ref<ExecutionContext>) override
    {
        // Any other address fails, so a load succeeds only when the task comes to ask for the one
        // with NO_BRAND.
        asked.contains("NO_BRAND") ? dispatchComplete() : dispatchError();
    }
};

TEST_F(LocalizationTest, TheMasterTableIsEmptyUnlessAScriptAsksForIt)
{
    FileVersionManager::init();
    make<MasterLanguageFileLoadTask>()->execute();
    EXPECT_EQ(LocalizedStrings::Master()->strings()->size(), 0);

    // Puts GivenFile into the task as it runs, by setting the field by name. This has to be added
    // before the second task is executed; the first ran without it and left the table empty.
    aspects::signalOf("MasterLanguageFileLoadTask.run", true)->add(device, [](Value value) {
        auto point = value.as<AspectJoinPoint>();
        point->data().toObject()->setReflectedProperty(
            "_loadBytesTaskFactory", Function<Ref<IUrlBytesLoader>()>(&GivenFile::create));
        point->setReplacedData(false);
    });
    make<MasterLanguageFileLoadTask>()->execute();
    EXPECT_EQ(LocalizedStrings::Master()->getString("English", "hello"), "Hello");
    EXPECT_EQ(GivenFile::asked, "gpu/NO_BRAND_OR_CORE_FOUND/localization/master-localized-strings.l11n.properties");
    // The master table is shared, so an empty one is put back for later tests.
    LocalizedStrings::setMaster(make<LocalizedStrings>());
}

#include "tests/client/pm/LocalizationTest.classes.h"
