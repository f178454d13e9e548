/*
 * Supplies the mobile and Windows parts of the start that OrvantaApplicationBase directs:
 * configuration, layout, logging, file cache, boot screen helper and main context. The base class
 * calls these overrides in a fixed order, and several rely on it, such as the layout helper on the
 * platform chosen while the configuration is read. Overrides that extend a base step call the base
 * version first. In lab mode the platform and brand can be replaced for an emulator.
 */
#include "OrvantaMobileApplication.h"

#include "Brand.h"
#include "GameProperties.h"
#include "MainApplicationContextMobile.h"
#include "OrvantaCommons.h"
#include "OrvantaMobileBootHelper.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/gui/StageHelper.h"
#include "common/gui/dev/GpuQuickTest.h"
#include "common/logging/DefaultLogFormatter.h"
#include "common/logging/OrvantaLoggingUtils.h"
#include "common/utils/HostVarsManager.h"
#include "gameBase/RoomContextFactoryManager.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "modules/ModuleMainBoot.h"
#include "platform/application/Application.h"
#include "platform/extensions/Extension.h"
#include "platform/files/File.h"
#include "services/assets/AssetsHelper.h"
#include "services/assets/MobileAssetsHelper.h"
#include "services/device/NexesManager.h"
#include "services/mail/MailService.h"
#include "services/mail/MobileMailService.h"
#include "services/rpc/OrvixDtoLibraries.h"
#include "ui/application/Mobile.h"
#include "ui/application/MobileBackupLogFileTask.h"
#include "ui/application/MobileFileUtils.h"
#include "ui/application/NewApplicationVersionPopup.h"
#include "ui/application/OrvantaMobileLogAppender.h"
#include "ui/application/TandivoGameControllerMobile.h"
#include "ui/application/VectorFontLoadTask.h"
#include "ui/application/cache/OrvixFileCache.h"
#include "ui/application/collection/PropertyBag.h"
#include "ui/application/layout/DeviceLayoutHelper.h"
#include "ui/application/layout/MobileDeviceLayoutHelper.h"
#include "ui/application/loaders/RaraPakAvailabilityHelpers.h"
#include "v00/ui/slot/rooms/LegacySlotsRoomContextFactory.h"
#include "v00/ui/slot/rooms/SlotsRoomContextFactory.h"

void OrvantaMobileApplication::initHostVarsManager()
{
    // Set before the base class reads the configuration, so it is in place for everything that
    // follows.
    PropertyBag::DefaultHasMapReaderWriter = make<JsonHasMapReaderWriter>();
    OrvantaApplicationBase::initHostVarsManager();
    // Comes after the base call, because it replaces the brand and platform set there.
    if (OrvixEnvironment::current->isLabMode())
        overrideForEmulator();
}

Ref<Record> OrvantaMobileApplication::getHostVarsObject() { return Mobile::getHostVarsObject(); }

void OrvantaMobileApplication::overrideForEmulator()
{
    // Android that names Windows as its operating system is taken for an emulator on a PC. The
    // name is lower-cased first, so its spelling doesn't matter.
    if (!Platform::current->isAndroid() || !Application::the().operatingSystem().toLower().contains("windows"))
        return;
    Platform::initByFromPlatformName(Platform::EMULATOR->name());
    // The base class has already stored the old platform under this key, so it has to be stored
    // again.
    GameProperties::putProperty(GameProperties::PLATFORM, Platform::current);
    try {
        overrideBrand();
    } catch (const std::exception&) {
        // Keep the edition from the configuration.
    }
}

void OrvantaMobileApplication::overrideBrand()
{
    // The old path is the fallback even if no file is there; should reading it throw, the caller
    // keeps the configured brand.
    Text path = make<File>(BRAND_PATH)->exists() ? BRAND_PATH : BRAND_PATH_OLD;
    Text name = MobileFileUtils::readFileLine(path);
    // An empty first line also leaves the configured brand in force.
    if (name.isEmpty())
        return;
    auto brand = Brand::fromLowerCasedProgramName(name);
    GameProperties::putProperty(GameProperties::BRAND, brand);
    Brand::init(brand);
}

// Runs after initHostVarsManager(), so it sees the platform after a possible change to the
// emulator.
void OrvantaMobileApplication::initDeviceLayoutHelper()
{
    if (Platform::current->isWindows())
        DeviceLayoutHelper::setInstance(make<WebDeviceLayoutHelper>());
    else
        DeviceLayoutHelper::setInstance(make<MobileDeviceLayoutHelper>());
}

// Runs before startApplication(), and so before initLogging() creates the appender for the log
// file.
Ref<ITask> OrvantaMobileApplication::createPreLaunchTask() { return make<MobileBackupLogFileTask>(); }

void OrvantaMobileApplication::onLaunchFailed(const Error& error)
{
    // Only this class's part: a subclass may need what the failed launch hasn't created.
    OrvantaMobileApplication::onInitSequenceStarts();
    // The launch can fail before the first step of the sequence has created a boot helper, so the
    // call above makes a new one to show the message.
    _bootHelper->onFileLoadError(error.message(), true);
}

// The core extension can be switched off through NexesManager; the modules are initialized in
// either case.
void OrvantaMobileApplication::firstTimeInit()
{
    if (!NexesManager::instance()->isIgnoreNex(NexName::Core))
        ExtensionsCore::the().start();
    ModuleMainBoot::init();
}

void OrvantaMobileApplication::initMailService() { MailService::instance = make<MobileMailService>(); }

void OrvantaMobileApplication::checkGpuQuickTest() { GpuQuickTest::checkGpuQuickTest(); }

// Runs once, at the first launch. The helpers and factories set here are static and serve later
// restarts too.
void OrvantaMobileApplication::initEnvironment()
{
    OrvantaApplicationBase::initEnvironment();
    RaraPakAvailabilityTask::defaultHelper = make<RaraPakAvailabilityHelper_MobileCache>();
    OrvantaCommons::preFetched_raraPakAvailabilityHelper = make<RaraPakAvailabilityHelper_MobileApplicationDirectory>();
    RoomContextFactoryManager::addKnownFactories();
    OrvixDtoLibrary_Shared::init();
    OrvixDtoLibrary_Slots::init();
    OrvixDtoLibrary_Base::init();
    OrvixDtoLibrary_Mobile::init();
    OrvantaLegacyRoomsHelper::helpMeOut(SlotsRoomContextFactory::instance);
    // Windows keeps the built-in popup times, while other platforms use zero for all three
    // defaults.
    if (!Platform::current->isWindows()) {
        BaseMessagePopup::DEFAULT_SHOW_DURATION = 0;
        BaseMessagePopup::DEFAULT_HIDE_DURATION = 0;
        BaseMessagePopup::DEFAULT_DELAY_BEFORE_HIDING = 0;
    }
}

Ref<VectorFontLoaderHelper> OrvantaMobileApplication::createVectorFontLoaderHelper(Text fontPak)
{
    return make<VectorFontMobileLoaderHelper>(fontPak);
}

void OrvantaMobileApplication::initLogging()
{
    OrvantaLoggingUtils::init(
        make<OrvantaMobileLogAppender>(HostVarsManager::getLogFile(), make<DefaultLogFormatter>()));
}

void OrvantaMobileApplication::initScreenOptimalSize()
{
    StageHelper::initD(TandivoGameControllerMobile::DESIGN_STAGE_SIZE());
}

// Runs at every start, so it must cope with what the previous run left behind. Unfinished files
// are removed before the new cache is created.
void OrvantaMobileApplication::initFileCache()
{
    OrvantaApplicationBase::initFileCache();
    Mobile::removeUnfinishedFiles();
    // After a restart during the start, the old cache may still exist, because no controller has destroyed it.
    if (OrvixFileCache::instance())
        OrvixFileCache::destroySingleton();
    OrvixFileCache::init();
    AssetsHelper::instance = make<MobileAssetsHelper>();
}

// First step of every start. After a restart the helper of the previous run still exists and is
// destroyed before a new one takes its place.
void OrvantaMobileApplication::onInitSequenceStarts()
{
    if (_bootHelper)
        _bootHelper->destroy();
    _bootHelper = make<OrvantaMobileBootHelper>(nativeStage(), this);
}

// Each start gets its own builder and thus a new main context.
Ref<IApplicationContextBuilder> OrvantaMobileApplication::createMainApplicationContext()
{
    return make<MainApplicationContextMobile>();
}

// Reached when reportLoginFailure() finds the version marker in the error of a login.
void OrvantaMobileApplication::onApplicationVersionNotSupported() { make<NewApplicationVersionPopup>(false)->show(); }
