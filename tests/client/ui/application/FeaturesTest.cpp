// Tests which packages the game loads, depending on the device and the edition.

#include "tests/client/common/gui/OnDevice.h"

#include "common/ApplicationRestartSignal.h"
#include "data/app/ApplicationLoginResponse.h"
#include "pm/DynamicAssetsPm.h"
#include "services/assets/FileVersionManager.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/lazy/LazyFeature.h"

// Scheduled content, which usually comes with the login.
class Scheduled : public DynamicAssetsPm {
    CLASS()
public:
    void override_(Text overridden, Text url)
    {
        auto asset = make<StaticAssetOverrideDynamicAsset>();
        asset->overriddenStaticAssetUrl = overridden;
        asset->url = url;
        assets->push(asset);
    }
    // The requested type is ignored, so each query gets the same list, including what a test adds
    // or clears later.
    Ref<List<Ref<DynamicAsset>>> getDynamicAssets(Ref<DynamicAssetType>) override { return assets; }

    Ref<List<Ref<DynamicAsset>>> assets = make<List<Ref<DynamicAsset>>>();
};

// Features, the login response and the scheduled content are global, so the fixture sets them up
// for each test and resets them afterwards. A test first calls start() for a device, then deploy()
// for the files on the server, and, where the features should take these into account,
// LazyFeature::initAfterLoginResponse().
struct FeaturesTest : OnDevice {
    Ref<Scheduled> scheduled = make<Scheduled>();

    void SetUp() override
    {
        OnDevice::SetUp();
        FileVersionManager::init();
        DynamicAssetsPm::instance = scheduled;
        RaraPakLibrary::init();
    }
    void TearDown() override
    {
        DynamicAssetsPm::instance = nullptr;
        ApplicationLoginResponse::response = nullptr;
        // Overrides outlast a further login, so the restart signal is sent to keep them from
        // reaching the next test.
        ApplicationRestartSignal::signal()->dispatch();
        OnDevice::TearDown();
    }
    // The device has to be held first, because the features choose their files by platform and
    // brand when they are initialized. A test may call this repeatedly to change the device.
    void start(Ref<Platform> platform, Ref<Brand> brand)
    {
        hold(platform, brand, 1920, 1080);
        LazyFeature::init();
    }
    // Sets the list of files that the server offers below "gpu/".
    void deploy(std::initializer_list<const char*> files)
    {
        // The text starts as null, which marks the first entry, the one without a comma before it.
        // Two files "a" and "b" become two objects with the paths "gpu/a" and "gpu/b".
        Text list;
        for (auto* file : files)
            list = (list.isNull() ? Text("") : list + ",") + R"({"crc":1,"path":"gpu/)" + file + "\"}";
        ApplicationLoginResponse::response = make<ApplicationLoginResponse>();
        auto deployment = ApplicationLoginResponse::response->applicationDeployment = make<ApplicationDeployment>();
        deployment->parse(JSONObject::fromString("{\"files\":[" + list + "]}"));
    }
    // Returns the names of a feature's files, without their folders.
    static std::string filesOf(const Ref<LazyFeature>& feature)
    {
        std::string names;
        for (Text url : feature->urlsAsStrings()) {
            // Cuts at the last slash and at ".starpak", so "gpu/core/lobby/loader.starpak" becomes
            // "loader". A placeholder within the file name stays visible.
            Text file = url.substring(url.lastIndexOf("/") + 1);
            names += (names.empty() ? "" : " ") + file.substring(0, file.indexOf(".starpak")).str();
        }
        return names;
    }
};

// A brand's own file wins over the one in core, "-web" is added only on a desktop that has such a
// file, and a portrait device falls back to landscape.
TEST_F(FeaturesTest, PathsAreReplacedByFilesThatExist)
{
    constexpr auto loader = "gpu/${brand_or_core}/lobby/loader${web_if_exists}.starpak";
    constexpr auto popup = "gpu/${brand_or_core}/popup-${landscape_or_portrait}.starpak";
    constexpr auto both = "gpu/${brand_or_core}/bar-${landscape_or_portrait}${web_if_exists}";
    auto onPhone = [&] { start(Platform::ANDROID, Brand::Orvanta); };
    auto onDesktop = [&] { start(Platform::WINDOWS, Brand::Orvanta); };
    auto upright = [&] { start(Platform::IOS, Brand::Mirtaz); };

    // No deployment is known yet, so no folder can be chosen and the optional web suffix is
    // dropped.
    onPhone();
    EXPECT_EQ(BrandHelper::replaceVelocityStringsInUrl(loader), "gpu/NO_BRAND_OR_CORE_FOUND/lobby/loader.starpak")
        << "before the login";

    // The last rows fix the limits of the replacement. With a second placeholder in the name, the
    // landscape file is chosen although the portrait one is listed. Of two equal placeholders only
    // the first is replaced, and as the rest of the path is then no listed file, no folder is
    // found.
    struct {
        std::function<void()> device;
        std::initializer_list<const char*> files;
        const char *path, *resolved;
    } cases[] = {
        {onPhone, {"core/lobby/loader.starpak", "core/lobby/loader-web.starpak"}, loader, "core/lobby/loader.starpak"},
        {onDesktop, {"core/lobby/loader.starpak", "core/lobby/loader-web.starpak"}, loader,
            "core/lobby/loader-web.starpak"},
        {onDesktop, {"core/lobby/loader.starpak"}, loader, "core/lobby/loader.starpak"},
        {onPhone, {"core/lobby/loader.starpak", "brand/orvanta/lobby/loader.starpak"}, loader,
            "brand/orvanta/lobby/loader.starpak"},
        {upright, {"core/popup-landscape.starpak"}, popup, "core/popup-landscape.starpak"},
        {upright, {"core/popup-landscape.starpak", "brand/mirtaz/popup-portrait.starpak"}, popup,
            "brand/mirtaz/popup-portrait.starpak"},
        {upright, {"core/bar-portrait", "core/bar-landscape"}, both, "core/bar-landscape"},
        {onPhone, {"core/a"}, "gpu/${brand_or_core}/a", "core/a"},
        {onPhone, {"core/core"}, "gpu/${brand_or_core}/${brand_or_core}", "NO_BRAND_OR_CORE_FOUND/${brand_or_core}"},
    };
    for (auto& [device, files, path, resolved] : cases) {
        device();
        // Replaces the previous row's deployment, so files of earlier rows can't be found.
        deploy(files);
        EXPECT_EQ(BrandHelper::replaceVelocityStringsInUrl(path), Text("gpu/") + resolved);
    }

    // The design orientation follows the file that exists, not the device: on the same portrait
    // device it changes with the deployment.
    upright();
    deploy({"core/popup-landscape.starpak"});
    EXPECT_EQ(BrandHelper::getAssetDefaultDesignOrientation(popup), StageOrientation::Landscape);
    deploy({"core/popup-portrait.starpak"});
    EXPECT_EQ(BrandHelper::getAssetDefaultDesignOrientation(popup), StageOrientation::Portrait);
}

TEST_F(FeaturesTest, SettingsOfClipsDifferByEditionAndPlatform)
{
    auto clip = make<RaraClip>();
    start(Platform::IOS, Brand::Orvanta);
    // The clip has no such setting yet, so the caller's default is returned.
    EXPECT_EQ(BrandHelper::getClientProperty(clip, "OffsetX", 5), Value(5));
    // Each of these settings has priority over the ones before it.
    for (auto [key, value] :
        {std::pair{"OffsetX", 1}, {"OffsetX_IOS", 2}, {"OffsetX_Orvanta", 3}, {"OffsetX_Orvanta_IOS", 4}}) {
        clip->putClientProperty(key, value);
        EXPECT_EQ(BrandHelper::getClientProperty(clip, "OffsetX"), Value(value));
    }
    // The null hides both the default of 5 and the less specific settings, which are still present
    // with the values 1 to 3.
    clip->putClientProperty("OffsetX_Orvanta_IOS", nullptr);
    EXPECT_TRUE(BrandHelper::getClientProperty(clip, "OffsetX", 5).isNull()) << "a null is a setting";
    // For another brand and platform the specific keys don't match, which leaves the plain
    // "OffsetX".
    start(Platform::ANDROID, Brand::PLM);
    EXPECT_EQ(BrandHelper::getClientProperty(clip, "OffsetX"), Value(1));
}

TEST_F(FeaturesTest, EachDeviceGetsItsOwnFiles)
{
    start(Platform::ANDROID, Brand::Mirtaz);
    EXPECT_EQ(filesOf(LazyFeature::General), "commons brand-commons");
    EXPECT_EQ(filesOf(LazyFeature::LobbyLazySounds), "");
    // A feature without files counts as loaded at once, so code that waits for it isn't held up on
    // this device.
    EXPECT_TRUE(LazyFeature::LobbyLazySounds->isMediaLoaded()) << "there is nothing to load";
    start(Platform::WINDOWS, Brand::Orvanta);
    // No login response has been set, so the web placeholder is still in the name.
    EXPECT_EQ(
        filesOf(LazyFeature::General), "commons brand-commons lobby-sounds-web back-to-lobby${web_if_exists} level-up");
    start(Platform::WEB, Brand::PLM);
    EXPECT_EQ(filesOf(LazyFeature::Lobby),
        "lobby-main-web lobby-control-panel-web lobby-symbols lobby-symbols-coming-soon lobby-symbols-particles");

    EXPECT_EQ(LazyFeature::ServerTesting->name(), "Test");
    EXPECT_EQ(LazyFeature::VipPopup->featureUrl()->url, "gpu/${brand_or_core}/application/vip-popup.starpak");
    EXPECT_FALSE(LazyFeature::VipPopup->isMediaLoaded());
    // A single address exists only for a feature with one file. General has several, so asking for
    // its one address is an error.
    EXPECT_THROW(LazyFeature::General->featureUrl(), Error);
    // The list is a copy: adding to it leaves the feature's own files as they are.
    LazyFeature::VipPopup->urlsAsStrings()->push("more");
    EXPECT_EQ(LazyFeature::VipPopup->urlsAsStrings()->size(), 1);
}

TEST_F(FeaturesTest, TheServerCanReplaceBuiltInPackages)
{
    start(Platform::ANDROID, Brand::Orvanta);
    deploy({"core/application/vip-popup.starpak", "brand/orvanta/application/gifts-popup.starpak",
        "core/application/exit-popup.starpak", "core/application/double-up.starpak"});
    // An override is matched by the path with its placeholder, as the feature declares it. Of the
    // two addresses separated by "|", the first is registered as known ctex content and the second
    // becomes the feature's file.
    scheduled->override_("gpu/${brand_or_core}/application/vip-popup.starpak", "vip_ctex.starpak|season/vip.starpak");
    // The first override for a path wins, so this one has no effect.
    scheduled->override_("gpu/${brand_or_core}/application/vip-popup.starpak", "too-late.starpak");
    scheduled->override_("gpu/${brand_or_core}/application/gifts-popup.starpak", "season/gifts.starpak");
    // This path is already resolved and therefore matches no feature. The next override does name
    // the feature's path, but its address is refused, and the empty one after it is skipped, so
    // the exit popup keeps its built-in file.
    scheduled->override_("gpu/core/application/exit-popup.starpak", "named-by-its-folder.starpak");
    scheduled->override_("gpu/${brand_or_core}/application/exit-popup.starpak", "../../configuration.json");
    scheduled->override_(nullptr, nullptr);
    // The feature is created before the login is handled, so its path is resolved together with
    // those of the built-in ones.
    auto ofScript = LazyFeature::create("Season", Value("gpu/${brand_or_core}/application/double-up.starpak"));

    LazyFeature::initAfterLoginResponse();
    EXPECT_EQ(LazyFeature::VipPopup->featureUrl()->url, "season/vip.starpak");
    EXPECT_TRUE(DynamicAsset::isKnownDynamicContentCtexUrl("vip_ctex.starpak"));
    EXPECT_EQ(LazyFeature::GiftsPopup->featureUrl()->url, "season/gifts.starpak");
    EXPECT_EQ(LazyFeature::ExitPopup->featureUrl()->url, "gpu/core/application/exit-popup.starpak");
    EXPECT_EQ(ofScript->featureUrl()->url, "gpu/core/application/double-up.starpak");

    // An empty schedule doesn't undo an override that was applied before.
    scheduled->assets->clear();
    LazyFeature::initAfterLoginResponse();
    EXPECT_EQ(LazyFeature::VipPopup->featureUrl()->url, "season/vip.starpak") << "for as long as the process lives";
}

TEST_F(FeaturesTest, FindTheirFilesWhenTheNextLoginListsThem)
{
    start(Platform::ANDROID, Brand::Orvanta);
    deploy({"core/application/exit-popup.starpak"});
    // The first login doesn't list the VIP popup. Its path must keep the placeholder after this
    // failed search, or the second login would have nothing left to resolve.
    LazyFeature::initAfterLoginResponse();
    deploy({"core/application/vip-popup.starpak"});
    LazyFeature::initAfterLoginResponse();
    EXPECT_EQ(LazyFeature::VipPopup->featureUrl()->url, "gpu/core/application/vip-popup.starpak");
}

#include "tests/client/ui/application/FeaturesTest.classes.h"
