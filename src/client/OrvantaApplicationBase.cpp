/*
 * Takes the application from the native stage to a running game controller. Being added to the
 * stage triggers the setup that is done once: launch configuration, device and a pre-launch task.
 * That task's completion calls startApplication(), which prepares shared services and then runs a
 * sequence of steps ending with the main context and its controller. A restart enters again at
 * startApplication(), so the one-time setup isn't repeated and steps for the first launch are left
 * out. Errors go to onLaunchFailed() before the sequence exists and to onBootError() while it
 * runs.
 */
#include "OrvantaApplicationBase.h"

#include "ApplicationContextHelper.h"
#include "ApplicationRestartHelper.h"
#include "ApplicationSplashScreenInitTask.h"
#include "BootLoginTask.h"
#include "BootSpriteHelper.h"
#include "Brand.h"
#include "CommonApplicationInformation.h"
#include "GameProperties.h"
#include "GameSignals.h"
#include "InitGameClock.h"
#include "OrvantaCommons.h"
#include "Platform.h"
#include "common/ApplicationExecution.h"
#include "common/CommonSignals.h"
#include "common/gui/StageHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/TimeoutHelper.h"
#include "gpu/GpuInitTask.h"
#include "platform/application/Application.h"
#include "platform/clock/Clock.h"
#include "platform/display/Image.h"
#include "platform/display/Window.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "pm/LocalizationPm.h"
#include "pm/PlayerLoggingPm.h"
#include "pm/scripts/ModulesInitTask.h"
#include "pm/scripts/ModulesPostInitTask.h"
#include "runtime/Context.h"
#include "services/assets/FileVersionManager.h"
#include "starpak/PakImageFormatsMismatchHandler.h"
#include "starpak/definition/images/CtexType.h"
#include "starpak/definition/starclip/RaraClipCommandInjectionManager.h"
#include "starpak/definition/starscript/SvmNativeSuperClassManager.h"
#include "starpak/externalCommands/ByOstrevo.h"
#include "starpak/externalCommands/DynamicRaraClipCommandInjector.h"
#include "ui/application/TandivoGameControllerBase.h"
#include "ui/application/VectorFontLoadTask.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/common/graphics/PooledImages.h"

static constinit Log logger(OrvantaApplicationBase::record);

constexpr int kFullScreenDelayMs = 500;
constexpr auto kFontPak = "gpu/core/application/native-paks/app-fonts.pak";

OrvantaApplicationBase::OrvantaApplicationBase()
{
    logger.info("Orvanta Mobile Application was created!");
    _instance = this;
    addEventListener("addedToStage", {this, &OrvantaApplicationBase::onAddedToStage});
}

void OrvantaApplicationBase::onAddedToStage()
{
    // Stored first, because the steps below and even the display of a launch error use the native
    // stage.
    _nativeStage = stage();
    // Being added to the stage again must not repeat the one-time setup.
    removeEventListener("addedToStage", {this, &OrvantaApplicationBase::onAddedToStage});
    logger.info("Orvanta Mobile Application was added to stage!");
    _addedToStageTime = Clock::the().milliseconds();
    ApplicationRestartHelper::isFirstLaunch = true;
    try {
        // The configuration comes first: it settles the brand and platform that the next steps
        // depend on.
        initHostVarsManager();
        initDeviceLayoutHelper();
        prepareDevice();
        auto preLaunch = createPreLaunchTask();
        // Listen before execute(), because a task may complete at once. startApplication() can
        // also run after this try block has been left, and therefore catches its own errors.
        preLaunch->getCompleteSignal()->addOnce(this, &OrvantaApplicationBase::startApplication);
        preLaunch->execute();
    } catch (const std::exception& error) {
        onLaunchFailed(Error::from(error));
    }
}

// Keeps the screen awake on mobile devices and Windows. On Windows the window is also maximized at
// once and switched to full screen 500 ms later.
void OrvantaApplicationBase::prepareDevice()
{
    if (!Platform::current || !Platform::current->isMobileOrWindows())
        return;
    Application::the().keepAwake(true);
    if (!Platform::current->isWindows())
        return;
    Window::the().maximize();
    TimeoutHelper::invokeLater(
        {this, [] { Window::the().setDisplayState("fullScreenInteractive"); }}, kFullScreenDelayMs);
}

// Reads the launch configuration and publishes the brand and platform. A missing brand or platform
// throws, which onAddedToStage() turns into a failed launch. Subclasses that override this must
// call it before they use or replace these values.
void OrvantaApplicationBase::initHostVarsManager()
{
    GameProperties::init();
    // Everything read from HostVarsManager below depends on this call.
    HostVarsManager::init(getHostVarsObject());
    HostVarsManager::parameters()->set("loadingStartTime", Clock::the().now());
    auto brand = Brand::fromLowerCasedProgramName(HostVarsManager::getBrand());
    if (!brand)
        throw Error("the launch configuration has no brand");
    if (!Platform::current)
        throw Error("the launch configuration has no platform");
    GameProperties::putProperty(GameProperties::BRAND, brand);
    GameProperties::putProperty(GameProperties::PLATFORM, Platform::current);
    Brand::init(brand);
    CtexType::current = CtexType::fromSuffix(HostVarsManager::getString("ctex_type"));
    CommonApplicationInformation::applicationName = brand->name();
    CommonApplicationInformation::applicationProgramName = brand->programName();
    LocalizationPm::bootInit();
    LazyFeature::init();
}

// Entry point of every start, the first one as well as restarts. If the preparation throws, no
// sequence is created and the launch counts as failed.
void OrvantaApplicationBase::startApplication()
{
    try {
        prepareStart();
    } catch (const std::exception& error) {
        onLaunchFailed(Error::from(error));
        return;
    }
    _startTasks = createStartTasks();
    // Connected before execute(), so that an error in the very first step is reported too.
    _startTasks->getErrorSignal()->add(this, &OrvantaApplicationBase::onBootError);
    _startTasks->execute();
}

void OrvantaApplicationBase::prepareStart()
{
    // Each start gets a new number, which tells it apart from the one before.
    ++ApplicationExecution::id;
    // This object outlives restarts. Adding the restart listener at every start would make one
    // request restart the application several times.
    if (ApplicationRestartHelper::isFirstLaunch) {
        UNCAUGHT_ERROR_EVENTS = uncaughtErrors();
        ApplicationRestartHelper::restartRequested()->add(this, &OrvantaApplicationBase::onRestartRequested);
        firstTimeInit();
        initMailService();
    }
    GameSignals::init();
    // Must follow GameSignals::init(), which provides the instance.
    GameSignals::instance->applicationVersionNotSupported->add(
        this, &OrvantaApplicationBase::onApplicationVersionNotSupported);
    CommonSignals::init();
    CommonSignals::notifyError->add(this, &OrvantaApplicationBase::onNotifyError);
    initLogging();
    // The query runs beside the start. No later step waits for its answer, so the GameClock may be
    // set at any time during the sequence or after it.
    make<InitGameClock>()->queryServerTime();
    initScreenOptimalSize();
    initFileCache();
    initOthers();
}

// Lists the steps in the order in which they run. The choice between first launch and restart is
// made here, while the list is put together, and not when a step is reached.
Ref<TaskSequence> OrvantaApplicationBase::createStartTasks()
{
    using Self = OrvantaApplicationBase;
    bool isFirstLaunch = ApplicationRestartHelper::isFirstLaunch;
    auto tasks = make<TaskSequence>();
    tasks->appendMethod({this, &Self::onInitSequenceStarts});
    // The GPU, the image pools and the fonts are set up once and stay in use through restarts.
    if (isFirstLaunch) {
        tasks->appendMethod({this, [this] { BootSpriteHelper::init(_nativeStage); }});
        tasks->appendMethod({this, &Self::checkGpuQuickTest});
        tasks->appendTask(make<GpuInitTask>(_nativeStage));
        tasks->appendMethod({this, &Self::initEnvironment});
        tasks->appendTask(make<VectorFontLoadTask>(createVectorFontLoaderHelper(kFontPak)));
    }
    // Has to come before the last step, whose masks and controller are added through StageHelper.
    tasks->appendMethod({this, &Self::initStageHelper});
    tasks->appendTask(make<ApplicationSplashScreenInitTask>());
    tasks->appendTask(make<BootLoginTask>());
    tasks->appendTask(make<ModulesInitTask>());
    tasks->appendTask(make<ModulesPostInitTask>());
    tasks->appendMethod({this, &Self::isClientLoggingEnabled_queryStatus});
    tasks->appendMethod({this, &Self::initContextAndAddTandivo});
    return tasks;
}

void OrvantaApplicationBase::initFileCache() { FileVersionManager::init(); }

void OrvantaApplicationBase::initEnvironment()
{
    PakImageFormatsMismatchHandler::init(_nativeStage);
    PooledParticleImage::createElements();
    PooledAnimatedBitmap::createElements();
}

void OrvantaApplicationBase::initOthers()
{
    // Every label is offered to the program's own commands first, and then to those that modules add.
    auto injectors = RaraClipCommandInjectionManager::instance();
    injectors->addRaraClipCommandInjector(make<ByOstrevo>());
    injectors->addRaraClipCommandInjector(DynamicRaraClipCommandInjector::instance());
    SvmNativeSuperClassManager::instance()->registerAll();
    OrvantaCommons::init();
}

void OrvantaApplicationBase::initStageHelper() { StageHelper::init(Window::the().stage(), _nativeStage); }

// Last step of a start. Without a context it stops early: there are no masks and no controller,
// and the shared mainApplicationContext is null as well.
void OrvantaApplicationBase::initContextAndAddTandivo()
{
    logger.info("Application Version: {0}", HostVarsManager::getApplicationVersion());
    auto context = ApplicationContextHelper::buildContext(createMainApplicationContext());
    OrvantaCommons::mainApplicationContext = context;
    if (!context)
        return;
    addNotchMask();
    addVirtualStageBoundsMask();
    auto controller = as<TandivoGameControllerBase>(context->get("tandivo"));
    // The controller is told that it was added only once it is on the stage.
    StageHelper::addChild(controller, StageLayer::Default);
    controller->afterAdded(true);
}

// Draws both areas as separate children, so that removeChildren() clears them together.
static void drawMask(Container& mask, Rectangle one, Rectangle other)
{
    for (auto& area : {one, other}) {
        auto canvas = make<Canvas>();
        canvas->drawRectangle(area.x, area.y, area.width, area.height);
        mask.addChild(canvas);
    }
}

// Adds a mask, and draws it again whenever the size of the screen changes. A mask for the old size could cover the
// game.
static void addMask(void (*draw)(Container&), Ref<StageLayer> layer)
{
    auto mask = make<Container>();
    draw(*mask);
    StageHelper::addChild(mask, layer);
    for (auto signal : {StageHelper::mobileDeviceOrientationChanged(), StageHelper::postResize()})
        signal->add(mask, [mask, draw] {
            // The draw functions only add shapes, so without this the shapes for the old size
            // would stay.
            mask->removeChildren();
            draw(*mask);
        });
}

// Covers the strips just outside two opposite edges of the virtual stage. With a notch of 40 and a
// stage of 800 by 600, they are 40 by 600 at x = -40 and x = 800. If the stage is turned, they lie
// above and below it instead.
static void drawNotchMask(Container& mask)
{
    auto stage = StageHelper::virtualStage();
    double notch = stage->notchSize(), width = stage->stageWidth(), height = stage->stageHeight();
    if (stage->isTurned())
        drawMask(mask, {0, -notch, width, notch}, {0, height, width, notch});
    else
        drawMask(mask, {-notch, 0, notch, height}, {width, 0, notch, height});
}

// Whether there is a notch is decided here, once per start; later changes of size only redraw an
// existing mask.
void OrvantaApplicationBase::addNotchMask()
{
    if (StageHelper::virtualStage()->notchSize() > 0
        && GameProperties::getNativeDeviceOrientation() == StageOrientation::Landscape)
        addMask(drawNotchMask, StageLayer::NotchMask);
}

// Covers the area beside the virtual stage on an upright tablet.
static void drawBoundsMask(Container& mask)
{
    auto stage = StageHelper::virtualStage();
    // The width of the gap comes from the virtual stage's position, the length from the real
    // stage.
    double side = stage->x(), length = StageHelper::stage()->stageHeight();
    // Without a gap the mask stays empty until the next change of size draws it again.
    if (side <= 0)
        return;
    // The strips are twice as wide as the gap and twice as long as the screen, starting half a
    // length before it. With a gap of 100, a length of 1000 and a stage width of 600, they are 200
    // by 2000 at y = -500, with x = -200 and x = 600.
    if (stage->isTurned())
        drawMask(mask, {-length / 2, -2 * side, 2 * length, 2 * side},
            {-length / 2, double(stage->stageHeight()), 2 * length, 2 * side});
    else
        drawMask(mask, {-2 * side, -length / 2, 2 * side, 2 * length},
            {double(stage->stageWidth()), -length / 2, 2 * side, 2 * length});
}

void OrvantaApplicationBase::addVirtualStageBoundsMask()
{
    // Add the mask even if there is nothing to cover yet, because the window can grow.
    if (GameProperties::getNativeDeviceOrientation() == StageOrientation::Portrait)
        addMask(drawBoundsMask, StageLayer::AboveAll);
}

// Reports a failed step to the log and to the client error report. It shows nothing to the player
// itself.
void OrvantaApplicationBase::onBootError(Text failureText)
{
    Text text = "#MOBILE_APP_INIT_FAILED#_error=" + failureText;
    logger.error("{0}", text);
    ClientActivityPm::staticLogClientError(text);
}

void OrvantaApplicationBase::onNotifyError(Text message)
{
    // A hook that returns true has taken over the message, and no popup is shown.
    if (notifyAspect<"OrvantaApplication.onNotifyError">(message))
        return;
    // Counts line breaks, not lines: a message of five lines still fits the small popup.
    if (std::ranges::count(message.orEmpty(), '\n') <= 4)
        DebugMessagePopup::showSmallPopup(message);
    else
        DebugMessagePopup::showBigPopup(message);
}

// Ends the current start and begins a new one. The reason is logged first, before anything is torn
// down.
void OrvantaApplicationBase::onRestartRequested(Text reason)
{
    logger.info("Restart Requested - {0}", reason);
    PlayerLoggingPm::instance()->logEvent("Application restarting, reason - " + reason, "application");
    // Cancel a start that is still running, because it would go on beside the new one.
    if (auto tasks = std::exchange(_startTasks, nullptr))
        tasks->cancel();
    // Passes startApplication() and not onAddedToStage(), so the launch configuration isn't read
    // again.
    ApplicationRestartHelper::restartApplication({this, &OrvantaApplicationBase::startApplication});
}
