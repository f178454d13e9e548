// Tests what the game loads and prepares between the login and the lobby.

#include "tests/client/Assets.h"

#include "OrvixEnvironment.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/ScriptingUtils.h"
#include "data/dynamiccontent/ApplicationPopupDynamicAsset.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/PiggyBankPm.h"
#include "services/appsFlyer/MobileAppsFlyerService.h"
#include "services/facebook/FacebookService.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/definition/text/SharedOrvixTextFields.h"
#include "tools/starpak/PackageWriter.h"
#include "ui/application/AppLaunchRaraPakTask.h"
#include "ui/application/AppLaunchScriptTask.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/ApplicationPmMobile.h"
#include "ui/application/AppsFlyerServiceConversationDataTask.h"
#include "ui/application/FirstVersionLaunchTask.h"
#include "ui/application/MobileApplicationConfiguration.h"
#include "ui/application/SharedBitmapFontsTask.h"
#include "ui/application/facebook/MobileFacebookService.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/application/loaders/IUrlBytesLoader.h"
#include "ui/application/tutorial/TutorialHelper.h"

// The default asset is made anew at each call, so assets aren't shared between entries. Pass a
// subclass instance to get its behaviour. The fixed name is what the script test looks for in the
// log.
static Ref<DynamicAsset> assetOf(Text url, Ref<DynamicAsset> asset = make<DynamicAsset>())
{
    asset->name = "season";
    asset->url = url;
    return asset;
}

// Answers from a list in memory instead of a real schedule. Assets come back in the order in which
// the test listed them, and a type without assets gives an empty list, not null.
class ScheduledContent : public DynamicAssetsPm {
    CLASS()
public:
    Ref<List<Ref<DynamicAsset>>> getDynamicAssets(Ref<DynamicAssetType> type) override
    {
        auto found = make<List<Ref<DynamicAsset>>>();
        for (auto& [of, asset] : all)
            if (of == type)
                found->push(asset);
        return found;
    }
    // Pairs rather than a map, because one type can have several assets and their order matters.
    std::vector<std::pair<Ref<DynamicAssetType>, Ref<DynamicAsset>>> all;
};

// A popup that belongs to the login and to no other event. The plain base class serves as the
// counterexample in the test of the packages.
class GreetingPopup : public ApplicationPopupDynamicAsset {
    CLASS()
public:
    bool containsEvent(Ref<ApplicationPopupEvent> event) const override
    {
        return event == ApplicationPopupEvent::LoginToApplication;
    }
};

// With both flags false this is an ordinary start. They are independent, so a test can ask for a
// tutorial with or without going straight to a room.
class ChosenStart : public TutorialHelper {
    CLASS()
public:
    bool isLoadInTutorialMode() override { return tutorial; }
    bool isLoadAppStraightToRoom() override { return straightToRoom; }
    bool tutorial = false, straightToRoom = false;
};

// A model that can pretend that another version of the game was started before.
class UpdatedProgram : public ApplicationPmMobile {
    CLASS()
public:
    // A null version means that no version was started before. It doesn't influence isFirst, which
    // a test has to set by itself.
    explicit UpdatedProgram(Text before = nullptr) : before(before) {}
    bool isFirstLaunchForCurrentVersion() override { return isFirst; }
    Text lastLaunchedVersion() override { return before; }
    Ref<ApplicationLoginResponse> applicationLoginResponse() override { return ApplicationLoginResponse::response; }
    Text before;
    bool isFirst = true;
};

class ToldServer : public MobileAppsFlyerService {
    CLASS()
public:
    // Keeps just the last value and doesn't pass it on to the real service.
    void setConversationDataSend(bool enabled) override { sends = enabled; }
    bool sends = false;
};

// Both a task and a loader, so it can take the place of a download: the address is ignored and the
// bytes are those of the given text.
class FontList : public NoOpTask, public virtual IUrlBytesLoader {
    CLASS()
public:
    explicit FontList(Text text = nullptr) : _text(text) {}
    void setUrl(Text) override {}
    Ref<Bytes> byteArray() override { return make<Bytes>(_text.view()); }

private:
    Text _text;
};

struct LaunchTest : Assets {
    // Besides supplying the assets, this is the object that the tests pair with their listeners.
    Ref<ScheduledContent> content = make<ScheduledContent>();
    Ref<ChosenStart> start = make<ChosenStart>();
    // Every announced phase is followed by a comma and a space, so an empty string means that no
    // phase was announced.
    std::string phases;

    void SetUp() override
    {
        Assets::SetUp();
        GameProperties::putProperty(GameProperties::BRAND, Brand::current);
        DynamicAssetsPm::instance = content;
        TutorialHelper::instance = start;
        ApplicationPm::instance = make<UpdatedProgram>();
        PiggyBankPm::instance = make<PiggyBankPm>();
        FacebookService::instance = make<MobileFacebookService>();
        LazyFeature::init();
        StageHelper::record().setStatic("_deviceOrientation", StageOrientation::Landscape.ref());
        // The listener writes to a field of this fixture, so it is added anew for each test.
        GameSignals::instance->loadPhase->add(content, [this](Text text) { phases += text.str() + ", "; });
    }
    void TearDown() override
    {
        DynamicAssetsPm::instance = nullptr;
        TutorialHelper::instance = nullptr;
        ApplicationPm::instance = nullptr;
        PiggyBankPm::instance = nullptr;
        FacebookService::instance = nullptr;
        Assets::TearDown();
    }
    // Returns the name of the feature to which a package belongs, or else its address.
    static std::string nameOf(const Text& url)
    {
        // The first entry spells out std::pair because the type of the list is deduced from it;
        // the others are converted to it. The first feature that knows the address wins.
        for (auto [feature, name] : {std::pair{LazyFeature::General, "General"}, {LazyFeature::TopBar, "TopBar"},
                 {LazyFeature::FacebookConnectPopup, "Connect"}, {LazyFeature::FacebookSuccessPopup, "Connected"}})
            if (feature->getFeatureUrl(url))
                return name;
        return url.str();
    }
    // Returns which packages the launch would load, and up to which level.
    std::map<std::string, std::string> levels()
    {
        std::map<std::string, std::string> levels;
        // The second value in the data of the join point is the race of all package tasks. It is
        // read before anything is loaded, and each package is noted with its target level. A
        // package that occurred twice would keep the level of its later task.
        auto listen = [&](Ref<AspectJoinPoint> point) {
            for (auto task : point->data().as<Array>()->valueAt(1).as<TaskRace>()->getTasks())
                levels[nameOf(as<RaraPakAvailabilityTask>(task)->pakName())] =
                    as<RaraPakAvailabilityTask>(task)->targetLevel()->name().str();
            // Without this the launch would go on to load the packages, most of which exist only
            // as names.
            point->setHaltExecution(true);
        };
        // The listener writes to local variables by reference, so it has to run within execute()
        // below. Subscribing once keeps it from being called again by a later launch, when those
        // variables are gone.
        ScriptingUtils::subscribeOnce("AppLaunchRaraPakTask.start", {content, listen});
        auto task = make<MobileAppLaunchRaraPakTask>();
        task->execute();
        task->destroy();
        return levels;
    }
};

using Levels = std::map<std::string, std::string>;

TEST_F(LaunchTest, LoadsWhatThePlayerSeesFirstToTheGpu)
{
    // The entries cover one case each: a promotion goes to the GPU, an empty address is left out,
    // a popup for the login goes to the disk and a popup for no such event is left out. The last
    // one repeats "xp", which must keep the higher level of the promotion.
    content->all = {{DynamicAssetType::XpPromotion, assetOf("xp")}, {DynamicAssetType::ShopButton, assetOf("")},
        {DynamicAssetType::ApplicationPopup, assetOf("greeting", make<GreetingPopup>())},
        {DynamicAssetType::ApplicationPopup, assetOf("other", make<ApplicationPopupDynamicAsset>())},
        {DynamicAssetType::ApplicationPopup, assetOf("xp", make<GreetingPopup>())}};
    PiggyBankPm::instance->piggyBanks = make<List<Ref<PiggyBank>>>();
    // Two piggy banks that differ in lazy loading: the launch is expected to skip the lazy one.
    for (auto [url, lazy] : {std::pair{"piggy", false}, {"lazyPiggy", true}}) {
        PiggyBankPm::instance->piggyBanks->push(make<PiggyBank>());
        PiggyBankPm::instance->piggyBanks->last()->topBarPakUrl = url;
        PiggyBankPm::instance->piggyBanks->last()->topBarPakLazyLoading = lazy;
    }
    // A script can add packages too. "bonus" comes from here alone, while "greeting" is also the
    // address of a popup.
    SharedMap::registerInvoke(
        "DailyBonus.createAppLoginPakUrls", {content, [] { return arrayOf("bonus", "greeting"); }});
    // Whole maps are compared, so this also proves the absence of "other", "lazyPiggy" and the
    // empty address.
    EXPECT_EQ(levels(),
        (Levels{{"General", "GPU"}, {"TopBar", "GPU"}, {"xp", "GPU"}, {"piggy", "GPU"}, {"bonus", "Disk"},
            {"greeting", "Disk"}, {"Connect", "Disk"}, {"Connected", "Disk"}}));
}

TEST_F(LaunchTest, LoadsNoGreetingsForATutorial)
{
    // Without the tutorial this popup would be loaded, as the test above shows, so its absence
    // below is due to the tutorial.
    content->all = {{DynamicAssetType::ApplicationPopup, assetOf("greeting", make<GreetingPopup>())}};
    constexpr auto kWelcome = "gpu/core/application/tutorial-welcome-popup.starpak";
    // Gives the welcome popup a published package, so that the launch can find it.
    publish(kWelcome, make<Bytes>("welcome"));
    start->tutorial = true;
    EXPECT_EQ(levels(), (Levels{{"General", "GPU"}, {"TopBar", "GPU"}}));
    // The tutorial flag is still set. Together the two flags add the welcome popup, but just to
    // the disk.
    start->straightToRoom = true;
    EXPECT_EQ(levels(), (Levels{{"General", "GPU"}, {"TopBar", "GPU"}, {kWelcome, "Disk"}}));

    // This brand takes the addresses of its bars from scripts, so "top" and "bottom" replace the
    // TopBar feature. The welcome popup isn't expected either, although both flags are still set.
    Brand::init(Brand::Mirtaz);
    // Starting with a Text is needed, since two plain character pointers can't be added. The
    // getter copies the pointer because it is called after the loop has ended.
    for (auto* bar : {"top", "bottom"})
        SharedMap::registerGet(Text("Mirtaz.") + bar + "BarPakUrl", {content, [bar] { return Text(bar); }});
    EXPECT_EQ(levels(), (Levels{{"General", "GPU"}, {"top", "GPU"}, {"bottom", "GPU"}}));
}

TEST_F(LaunchTest, FailsWithThePackageThatCantBeLoaded)
{
    // Kept outside the listener so that the test can end the halted race itself, once with an
    // error and once with success.
    Ref<TaskRace> race;
    auto listen = [&](Ref<AspectJoinPoint> point) {
        race = point->data().as<Array>()->valueAt(1).as<TaskRace>();
        point->setHaltExecution(true);
    };
    // Subscribed for good, unlike in levels(): the second task has to be caught as well, and then
    // replaces the race.
    ScriptingUtils::subscribe("AppLaunchRaraPakTask.start", {content, listen});
    auto task = make<MobileAppLaunchRaraPakTask>();
    auto outcome = make<Outcome>(task);
    task->execute();
    // The message of the race must arrive unchanged as the failure of the whole launch.
    race->getErrorSignal()->dispatch("lobby.starpak is gone");
    EXPECT_EQ(outcome->failure, "lobby.starpak is gone");

    // The first task has already failed, so success needs a new one. From its execute() on, race
    // is the one of this task.
    auto second = make<MobileAppLaunchRaraPakTask>();
    outcome = make<Outcome>(second);
    second->execute();
    race->getCompleteSignal()->dispatch();
    EXPECT_EQ(outcome->completed, 1);
}

TEST_F(LaunchTest, LoadsScriptsInTheirOrder)
{
    // With neither script packages nor dynamic content there is nothing to load, and the task
    // completes without announcing a phase.
    EXPECT_EQ(run(make<AppLaunchScriptTask>())->completed, 1);
    EXPECT_EQ(phases, "");

    login->scriptPaks = make<List<Ref<ScriptPak>>>();
    // The package for rooms comes first in the list but must not be loaded at the launch; no file
    // is written for it below either.
    for (auto [level, url] :
        {std::pair{ScriptPakLevel::Room.ref(), "room"}, {ScriptPakLevel::Application.ref(), "application"}}) {
        login->scriptPaks->push(make<ScriptPak>());
        login->scriptPaks->last()->level = level;
        login->scriptPaks->last()->pakUrl = url;
    }
    // Listed against the expected order on purpose: application assets come first, then the script
    // packages of the application level, then the content for the login. The entry without an
    // address is logged and not counted.
    content->all = {{DynamicAssetType::AppLoginDynamicContent, assetOf("last")},
        {DynamicAssetType::ApplicationDynamicAsset, assetOf("")},
        {DynamicAssetType::ApplicationDynamicAsset, assetOf("first")}};
    for (Text name : {"first", "application", "last"})
        folder->resolve("application/assets/bundled/assets/" + name)->write(PackageWriter().write());
    RaraPakAvailabilityTask::defaultHelper = make<RaraPakAvailabilityHelper_MobileApplicationDirectory>();
    // An error in a listener doesn't make the task fail.
    aspects::signalOf("AppLaunchScriptTask.completed", true)->add([] { throw Error("no such clip"); });
    auto task = make<AppLaunchScriptTask>();
    auto outcome = make<Outcome>(task);
    task->execute();
    // The numbers in the log show the order of loading, with "room" missing and no gap for the
    // empty address.
    EXPECT_NE(log->lines.find("    1. first\n    2. application\n    3. last\n"), std::string::npos);
    EXPECT_NE(log->lines.find("DynamicAsset 'season' has no asset URLs"), std::string::npos);
    EXPECT_EQ(phases, "Application Scripts (3), ");
    // Waits for the end here, because the checks of the log and the phase above concern what
    // happens directly in execute().
    EXPECT_TRUE(ends(outcome));
    EXPECT_EQ(outcome->completed, 1) << outcome->failure.orEmpty();
}

TEST_F(LaunchTest, ClearsTheCacheForVersion36Only)
{
    // The cache is cleared when a 3.6 version starts after any earlier one, even after another
    // 3.6: 3.5.9 to 3.6.2 and 3.6.0 to 3.6.4 both lose the old package. A start without a previous
    // version keeps it, and so does the step from 3.6.4 to 3.7.0.
    struct {
        const char *before, *now;
        bool keeps;
    } cases[] = {
        {nullptr, "3.6.2", true}, {"3.5.9", "3.6.2", false}, {"3.6.0", "3.6.4", false}, {"3.6.4", "3.7.0", true}};
    // The package that comes with the application, together with the list that gives its checksum.
    folder->resolve("application/assets/bundled/assets/gpu/core/lobby.starpak")->writeText("lobby");
    folder->resolve("application/assets/bundled/assets/CRC.json")
        ->writeText(R"([{"path": "gpu/core/lobby.starpak", "crc": "5"}])");
    startIn("dev");
    for (auto [before, now, keeps] : cases) {
        SCOPED_TRACE(now);
        // Makes this the running version, which the task is expected to store as the last launched
        // one.
        HostVarsManager::addParameter("local_dev_forced_version", now);
        auto cache = OrvixFileCache::instance();
        // Written again for each case, since the case before may have removed it.
        auto old = cache->buildCacheFile("gpu/core/old.starpak", "1");
        old->writeText("old");
        cache->addFileToCache(old);
        EXPECT_EQ(run(make<FirstVersionLaunchTask>(make<UpdatedProgram>(before)))->completed, 1);
        EXPECT_EQ(cache->exists("gpu/core/old.starpak"), keeps);
        // The bundled package must be in the cache whether or not it was cleared, while the list
        // of checksums itself isn't copied there.
        EXPECT_TRUE(cache->exists("gpu/core/lobby.starpak"));
        EXPECT_FALSE(cache->exists("CRC.json"));
        EXPECT_EQ(MobileApplicationConfiguration::instance()->getLastLaunchedVersion(), now);
    }
}

TEST_F(LaunchTest, HasNothingToSetUpInAKnownVersion)
{
    // An older version with isFirst off: the flag decides, not the comparison of versions.
    auto program = make<UpdatedProgram>("3.5.0");
    program->isFirst = false;
    EXPECT_EQ(run(make<FirstVersionLaunchTask>(program))->completed, 1);
    EXPECT_EQ(phases, "");
    // Turned on again so that only the environment can be the reason for doing nothing.
    program->isFirst = true;
    OrvixEnvironment::current = OrvixEnvironment::Designers;
    EXPECT_EQ(run(make<FirstVersionLaunchTask>(program))->completed, 1);
    EXPECT_EQ(phases, "") << "designers have files of their own";
}

TEST_F(LaunchTest, ReportsTheAdvertIfTheServerAsks)
{
    auto service = make<ToldServer>();
    MobileAppsFlyerService::instance = service;
    // The value must match exactly, in lower case. The service is shared by all cases and still
    // says true after the first one, so "TRUE" passes only if the task really sets false instead
    // of leaving the service alone.
    for (auto [value, sends] : {std::pair{"true", true}, {"TRUE", false}, {"", false}}) {
        login->properties = make<Map<Text, Text>>();
        login->properties->set("AppsFlyerConversationDataMissing", value);
        EXPECT_EQ(run(make<AppsFlyerServiceConversationDataTask>())->completed, 1);
        EXPECT_EQ(service->sends, sends) << value;
    }
    MobileAppsFlyerService::instance = nullptr;
}

TEST_F(LaunchTest, KnowsSharedFontsOnlyWhenAScriptAsks)
{
    // Unless a script steps in, the task completes without reading any fonts.
    EXPECT_EQ(run(make<SharedBitmapFontsTask>())->completed, 1);
    EXPECT_FALSE(SharedOrvixTextFields::instance()->getDefinition("title.English"));

    // Replacing the result of "run" with false makes the task go on and load the list of fonts.
    auto download = [](Ref<AspectJoinPoint> point) { point->setReplacedData(false); };
    ScriptingUtils::subscribe("SharedBitmapFontsTask.run", {content, download});
    // No loader is supplied yet, so this attempt has to fail.
    EXPECT_TRUE(run(make<SharedBitmapFontsTask>())->failure.startsWith("Can't load"));
    // An object with "fonts" is read, whereas a bare array is valid JSON of the wrong shape and
    // must not complete the task.
    for (auto [list, isRead] : {std::pair{R"({"fonts": {"title.English": "title.starpak"}})", true}, {"[]", false}}) {
        auto task = make<SharedBitmapFontsTask>();
        // The capture names list again because a structured binding can't be captured directly
        // before C++20.
        task->_loadBytesTaskFactory = {content, [list = list] { return Ref<IUrlBytesLoader>(make<FontList>(list)); }};
        EXPECT_EQ(run(task)->completed, isRead ? 1 : 0) << list;
    }
    // The definition from the first list is still there after the second one was refused.
    EXPECT_TRUE(SharedOrvixTextFields::instance()->getDefinition("title.English"));
}

#include "tests/client/ui/application/LaunchTest.classes.h"
