/*
 * Boots the game on a device and keeps it in step with the operating system. Three prerequisites,
 * the device model, the start link and on designers' builds the choice of an asset server, finish
 * in no fixed order, and each reports to one readiness check that starts the login once none is
 * outstanding. The login sequence leads into a second sequence of launch tasks, and both share one
 * error handler that offers a retry from the login request. One flag stays set from the login
 * until the launch ends, so a second login can't start in between. Afterwards the code reacts to
 * activation, closing, the Back key and requests to delete cached packages.
 */
#include "ui/application/TandivoGameControllerMobile.h"

#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "GameProperties.h"
#include "GameSignals.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/ApplicationExecution.h"
#include "common/CommonSignals.h"
#include "common/gui/StageHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/persistent/HostCookieManager.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/BuildTimeUtils.h"
#include "common/utils/DateFormatUtils.h"
#include "common/utils/EventListenerHelper.h"
#include "common/utils/HostApplicationState.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/TimeoutHelper.h"
#include "common/utils/UrlUtils.h"
#include "data/app/ApplicationLoginResponse.h"
#include "gameBase/GameGlobalVolume.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "gpu/GpuAccessState.h"
#include "platform/application/Application.h"
#include "platform/clock/Clock.h"
#include "platform/data/Uri.h"
#include "platform/display/Window.h"
#include "platform/extensions/Device.h"
#include "platform/files/File.h"
#include "platform/http/Http.h"
#include "platform/log/Log.h"
#include "platform/loop/Loop.h"
#include "pm/ClientActivityPm.h"
#include "pm/LocalizationPm.h"
#include "pm/UserPm.h"
#include "pm/shop/ShopPm.h"
#include "services/apple/AppleService.h"
#include "services/apple/MobileAppleService.h"
#include "services/appsFlyer/AppsFlyerService.h"
#include "services/appsFlyer/MobileAppsFlyerService.h"
#include "services/device/IDFAService.h"
#include "services/device/MobileDeviceService.h"
#include "services/device/MobileNewAppVersionService.h"
#include "services/device/NexesManager.h"
#include "services/externalads/ExternalAdsService.h"
#include "services/externalads/MobileExternalAdsService.h"
#include "services/facebook/FacebookService.h"
#include "services/pushnotifications/MobilePushNotificationsService.h"
#include "services/pushnotifications/PushNotificationsService.h"
#include "services/rater/AppRaterService.h"
#include "services/share/MobileShareService.h"
#include "services/share/ShareService.h"
#include "services/shop/EmulatorPaymentsService.h"
#include "services/shop/MobilePaymentsService.h"
#include "services/shop/WindowsPaymentsService.h"
#include "services/vibration/MobileVibrationService.h"
#include "services/zip/ZipService.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/AppLaunchRaraPakTask.h"
#include "ui/application/AppLaunchScriptTask.h"
#include "ui/application/AppSplashScreenContentTask.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/ApplicationPmMobile.h"
#include "ui/application/ApplicationSplashScreen.h"
#include "ui/application/AppsFlyerServiceConversationDataTask.h"
#include "ui/application/ErrorPopup.h"
#include "ui/application/FirstVersionLaunchTask.h"
#include "ui/application/MasterLanguageFileLoadTask.h"
#include "ui/application/MobileApplicationConfiguration.h"
#include "ui/application/MobileApplicationLoginRequestTask.h"
#include "ui/application/MobileFileUtils.h"
#include "ui/application/SharedBitmapFontsTask.h"
#include "ui/application/cache/DeleteApplicationCacheInDevModeTask.h"
#include "ui/application/cache/OrvixFileCache.h"
#include "ui/application/demo/AssetServerChooserPopup.h"
#include "ui/application/demo/ScriptTesterTask.h"
#include "ui/application/facebook/FacebookConnectionTasks.h"
#include "ui/application/facebook/MobileFacebookService.h"
#include "ui/application/layout/DeviceLayoutHelper.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/application/tutorial/TutorialHelper.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/lobby/SelvinaLobbyManagerMobile.h"
#include "ui/lobby/popups/ExitPopup.h"
#include "ui/topbar/ITopBarView.h"
#include "ui/topbar/LanguagePopup.h"
#include "ui/topbar/SettingsButtonMobile.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/paytable/PayTableView.h"

static constinit Log logger(TandivoGameControllerMobile::record);

using View = ApplicationGameView;

// These three drive the polling in checkDeviceModel. With exact timers the checks fall at 10, 60,
// 110 ms and so on. The one at 460 ms still reschedules because 460 is below 500, so the one at
// 510 ms is the last, even if there is no model by then.
constexpr int kFirstModelCheckMs = 10, kNextModelCheckMs = 50, kLongestModelWaitMs = 500;
constexpr int kBackKeyPriority = 5;
// Compared with a counter that is raised before the comparison: the first failure gives 1 >= 2,
// which is false, and the second gives 2 >= 2, which is true.
constexpr int kFailuresBeforeSupport = 2;
constexpr double kHoursOfABuild = 24;
// The order matters: readEmulatorArguments takes the first path that exists and doesn't look at
// the other.
constexpr const char* kEmulatorArguments[] = {"c:/kelvark/emulator/mobile-args.txt", "c:/mobile-args.txt"};
constexpr auto kDefaultDesignersAssetServer = "127.0.0.1:8080";

// Registers the listeners that must work independently of the stage. The rest of the setup waits
// for afterAdded.
void TandivoGameControllerMobile::init()
{
    TandivoGameControllerBase::init();
    TandivoGameController::instance = Ref(this);
    GameSignals::instance->iocMessage->add(this, &TandivoGameControllerMobile::sendMessage);
    GameSignals::instance->deletePakFromCacheRequest->add(
        this, &TandivoGameControllerMobile::onDeletePakFromCacheRequest);
    CommonSignals::PakReadIOError->add(this, &TandivoGameControllerMobile::onError2030);
}

// Undoes what init and afterAdded published in static fields, so that a controller created by a
// restart starts from empty ones. The services that initServices installs are left alone here,
// which is why that method checks whether they already exist.
void TandivoGameControllerMobile::destroyByContext()
{
    TandivoGameControllerBase::destroyByContext();
    removeChildren();
    TandivoGameController::instance = nullptr;
    instance = nullptr;
    _loginCorrelationId = deviceOs = deviceModel = enteredUrl = nullptr;
    exitPopup = nullptr;
    // The cache is created on demand, so there may be none to destroy if the controller goes away
    // early.
    if (OrvixFileCache::instance())
        OrvixFileCache::destroySingleton();
    ShopPm::instance = nullptr;
    // The next controller comes after the boot. If the player returned before that, the screen would stay black.
    if (!Application::the().isActive())
        EventListenerHelper::addOnce_(
            Application::the().events(), "activate", &TandivoGameControllerMobile::undoDeactivation);
}

// Passes on messages from the iocMessage signal, so that senders need no reference to this
// controller.
void TandivoGameControllerMobile::sendMessage(Ref<Object> message) { dispatchMessage(message); }

Ref<ITopBarView> TandivoGameControllerMobile::topBarView() { return _topBarView; }
Ref<SelvinaLobbyManager> TandivoGameControllerMobile::lobbyView() { return _lobbyView; }

// ---- The start ----

void TandivoGameControllerMobile::afterAdded(bool)
{
    logger.info(".\n.\n.\n.\n#### Game Controller Init Started ####\n.\n.\n.");
    logger.debug("This is a [Debug] Level Message");
    logger.info("============ Init Game Startup - Begin ({0} ms) ============", Clock::the().milliseconds());
    // Set before the other steps, so that code they call can already reach the controller through
    // the static field.
    instance = this;
    setName("Tandivo_Mobile");
    DeviceLayoutHelper::getInstance()->initDevicePPI();
    initRetryManager();
    initLanguage();
    initBeeper();
    logFoldersAndTime();
    initServices();
    // Without a stored volume the default of 1 applies.
    GameGlobalVolume::setGlobalSoundVolume(HostCookieManager::getAppCookie()->read("Volume", 1).toNumber());
    initSignals();
    // Must come before the readiness check below, because this step either waits for the start
    // link or marks it as not needed.
    initNativeEvents();
    auto configuration = MobileApplicationConfiguration::instance();
    GameProperties::putDeviceNativeId(configuration->getDeviceNativeId());
    GameProperties::putDeviceId(configuration->getDeviceId());
    if (configuration->isDeviceIdLost())
        NativeStageMessage::showNotificationImpl("Your game can't be saved. Disk full?", 0x660000, 15000);
    retrieveDeviceModel();
    SettingsButtonHelper::instance = make<SettingsButtonMobile>();
    if (OrvixEnvironment::current->isDesigners() && Platform::current->isAndroidOrIos())
        showDesignersAssetServerChooser();
    // Covers the case in which everything is ready already. Otherwise it only logs what is
    // outstanding, and the prerequisite that finishes last calls the check again.
    checkReadinessForApplicationLoginRequest();
    if (OrvixEnvironment::current == OrvixEnvironment::Designers)
        warnIfBuildIsOld();
}

void TandivoGameControllerMobile::logFoldersAndTime()
{
    double now = Clock::the().now();
    logger.info("File.applicationDirectory: {0}", File::application()->nativePath());
    logger.info("File.applicationStorageDirectory: {0}", File::storage()->nativePath());
    logger.info("File.documentsDirectory: {0}", File::documents()->nativePath());
    logger.info("File.userDirectory: {0}", File::user()->nativePath());
    logger.info("Local Time: {0}", DateFormatUtils::formatDateAndTime(now));
    logger.info("Timezone Offset in Minutes: {0}", Clock::the().minutesAheadOfUtc(now));
    logger.info("Brand: {0}", Brand::current->lowerCasedProgramName());
}

// Starts the service in a turn of its own, so that its failure doesn't stop the other services or the game.
template <class T> static void startService(const Ref<T>& service)
{
    // The lambda borrows the service by reference, so it must not be kept beyond this call.
    turn([&] { service->init(); });
}

// Creates the service unless it is still there after a restart.
template <class Service, class T> static void installOnce(Ref<T>& holder)
{
    // Static holders outlive the controller. Returning here keeps the running service and avoids a
    // second init().
    if (holder)
        return;
    auto service = make<Service>();
    // Types without an init() method compile too and are merely created.
    if constexpr (requires { service->init(); })
        startService(service);
    // The holder is filled only after init() has been tried, so code that runs during init() still
    // finds it empty. A failed start doesn't prevent the assignment, and the next restart then
    // keeps this object without starting it again.
    holder = service;
}

// Services fall into two groups. Those installed with installOnce are created and started a single
// time and survive restarts, while those passed to startService directly are started again by each
// new controller.
void TandivoGameControllerMobile::initServices()
{
    bool isWindows = Platform::current->isWindows();
    if (!PushNotificationsService::instance && isWindows)
        PushNotificationsService::instance = make<DummyPushNotificationsService>();
    else if (!PushNotificationsService::instance)
        PushNotificationsService::instance = make<MobilePushNotificationsService>();
    // Outside the checks above on purpose: an instance kept from before a restart is started again
    // as well.
    startService(PushNotificationsService::instance);
    installOnce<MobileDeviceService>(MobileWebServices::deviceService);
    installOnce<MobileNewAppVersionService>(MobileWebServices::newAppVersionService);
    if (!ApplicationConfigurationService::configurationService)
        ApplicationConfigurationService::configurationService = MobileApplicationConfiguration::instance();
    installOnce<MobileAppleService>(AppleService::appleService);
    startService(appsFlyerService);
    AppsFlyerService::instance = appsFlyerService;
    // Made anew for each controller, so the static field below is replaced instead of being kept.
    auto facebook = make<MobileFacebookService>();
    startService(facebook);
    FacebookService::instance = facebook;
    initPaymentService();
    notifyAspect<"TandivoGameControllerMobile.initPaymentService.after">(this);
    // These are the platforms on which isBackKey can recognise a key. On others the listener isn't
    // added, so onKeyDown isn't called from here.
    if (Platform::current->isAndroid() || Platform::current->isEmulatorOrWindows())
        ApplicationExecution::addEventListener(Application::the().events(), "keyDown",
            {this, &TandivoGameControllerMobile::onKeyDown}, false, kBackKeyPriority);
    installOnce<MobileAppRaterService>(AppRaterService::instance);
    isWindows ? installOnce<WebShareService>(ShareService::instance)
              : installOnce<MobileShareService>(ShareService::instance);
    // The zip code is skipped when its entry in NexesManager is set to be ignored, so callers
    // can't assume that ZipService has been initialised on every device.
    if (Platform::current->isAndroidOrIos() && !NexesManager::instance()->isIgnoreNex(NexName::ZipUtils))
        ZipService::init();
    startService(idfaService);
    isWindows ? installOnce<DummyExternalAdsService>(ExternalAdsService::instance)
              : installOnce<MobileExternalAdsService>(ExternalAdsService::instance);
    startService(mobileVibrationService);
}

// Chooses the store once per program run. PaymentsService::instance may remain null: when in-app
// billing is ignored in production, or when the production platform is neither Android, iOS nor
// Windows. Users of the field must expect that.
void TandivoGameControllerMobile::initPaymentService()
{
    if (PaymentsService::instance)
        return;
    // Created in production too, but there it is only reachable through its own static field and
    // isn't used as the payment service.
    EmulatorPaymentsService::instance = make<EmulatorPaymentsService>();
    // The environment is checked before the platform, so a real phone also gets the emulated store
    // outside production.
    if (!OrvixEnvironment::isProduction())
        PaymentsService::instance = EmulatorPaymentsService::instance;
    else if (NexesManager::instance()->isIgnoreNex(NexName::InAppBilling))
        return; // Nothing is sold then: the emulated store would give coins away.
    else if (Platform::current->isAndroidOrIos())
        PaymentsService::instance = make<MobilePaymentsService>();
    else if (Platform::current->isWindows())
        PaymentsService::instance = make<WindowsPaymentsService>();
}

// Holds back the login while the popup is open. The readiness check treats a non-null
// _designersAssetServerChooserPopup as an unfinished prerequisite.
void TandivoGameControllerMobile::showDesignersAssetServerChooser()
{
    auto configuration = MobileApplicationConfiguration::instance();
    // Only fills a gap: a server chosen earlier is kept and offered again.
    if (!configuration->getDesignersAssetsServerUrl())
        configuration->setDesignersAssetsServerUrl(kDefaultDesignersAssetServer);
    auto chooser = make<AssetServerChooserPopup>();
    _designersAssetServerChooserPopup = chooser;
    // The field is cleared before the check, which would otherwise still see an open popup and
    // wait forever. The listener is added before execute(), so a popup that completes at once is
    // noticed too.
    chooser->getCompleteSignal()->addOnce(this, [this] {
        _designersAssetServerChooserPopup = nullptr;
        checkReadinessForApplicationLoginRequest();
    });
    chooser->execute();
}

void TandivoGameControllerMobile::warnIfBuildIsOld()
{
    // The limit is inclusive: a build that is exactly 24 hours old already triggers the message.
    if (BuildTimeUtils::findHoursPassedSinceBuild(HostVarsManager::getString("buildTime", "-err-")) >= kHoursOfABuild)
        DebugMessagePopup::showSmallPopup("Dear Designer,\n your version might be outdated.\n"
                                          "If you see this message after D/D,\n please contact development team");
}

// ---- The device model and the link that started the program ----

void TandivoGameControllerMobile::retrieveDeviceModel()
{
    deviceModelRequestTime = Clock::the().milliseconds();
    logger.info("Start waiting for Device Model");
    TimeoutHelper::invokeLater({this, &TandivoGameControllerMobile::checkDeviceModel}, kFirstModelCheckMs);
    deviceOs = Application::the().operatingSystem();
    if (Platform::current->isIOS()) {
        // On iOS the system text ends with the model. "iPhone OS 17.1 iPhone14,2" has its last
        // blank at 14, which gives the model "iPhone14,2" and the system "iPhone OS 17.1". Without
        // a blank the index is -1: the whole text becomes the model, and std::max keeps the length
        // for the system at 0.
        int blank = deviceOs.lastIndexOf(" ");
        deviceModel = deviceOs.substring(blank + 1);
        deviceOs = deviceOs.substring(0, std::max(blank, 0));
    } else if (Platform::current->isEmulator()) {
        deviceModel = "MyEmulator";
    } else if (Platform::current->isWindows()) {
        deviceModel = "Windows PC";
    } else {
        auto& device = DeviceInformation::the();
        // Either part may be missing. trim() then removes the blank that was put between them.
        deviceModel = (Text(device.manufacturer().orEmpty()) + " " + device.model().orEmpty()).trim();
    }
    logger.info("Device Model is: {0}", deviceModel);
}

// Reschedules itself until there is a model or the time limit has passed. A missing model only
// delays the login and never blocks it, so code that sends the model must cope with an empty one.
void TandivoGameControllerMobile::checkDeviceModel()
{
    if (!deviceModel && Clock::the().milliseconds() - deviceModelRequestTime < kLongestModelWaitMs) {
        TimeoutHelper::invokeLater({this, &TandivoGameControllerMobile::checkDeviceModel}, kNextModelCheckMs);
        return;
    }
    logger.info("Finished waiting for Device Model, DispatchingLoginRequest");
    waitingForDeviceModelCompleted = true;
    checkReadinessForApplicationLoginRequest();
}

// Decides how the start link arrives. Phones and Windows get it with the "invoke" event, lab mode
// reads it from a file but still waits for the event, and elsewhere the prerequisite counts as met
// immediately.
void TandivoGameControllerMobile::initNativeEvents()
{
    using Self = TandivoGameControllerMobile;
    auto events = Application::the().events();
    if (Platform::current->isAndroidOrIos() || Platform::current->isWindows()) {
        ApplicationExecution::addEventListener(events, "invoke", {this, &Self::handleAppInvoke});
        ApplicationExecution::addEventListener(events, "deactivate", {this, &Self::onDeactivate});
        ApplicationExecution::addEventListener(events, "activate", {this, &Self::onActivate});
        ApplicationExecution::addEventListener(events, "closing", {this, &Self::handleClosing});
        // The program may have been deactivated during the boot, when nobody was listening.
        GameGlobalVolume::setSilenced(!Application::the().isActive());
    } else if (OrvixEnvironment::current->isLabMode()) {
        // Here the event carries a device ID and not a link, hence the separate handler. The login
        // still waits for it, although the link from the file is parsed right away.
        ApplicationExecution::addEventListener(events, "invoke", {this, &Self::handleEmulatorInvoke});
        enteredUrl = readEmulatorArguments();
        parseEnteredUrl();
    } else {
        // There is no "invoke" event in this environment.
        handleAppInvokeCompleted = true;
    }
}

Text TandivoGameControllerMobile::readEmulatorArguments()
{
    for (auto* path : kEmulatorArguments)
        if (make<File>(path)->exists())
            return MobileFileUtils::readFileLine(path);
    return "";
}

// Returns the first argument, or a null text if there are none, which lets callers test the result
// directly in a condition.
static Text logInvoke(const Ref<Event>& event)
{
    auto arguments = as<InvokeEvent>(event)->arguments;
    logger.info("handleAppInvoke arguments length: {0}", arguments->size());
    for (int i = 0; i < arguments->size(); ++i)
        logger.info("handleAppInvoke arg {0}: {1}", i, arguments[i]);
    return arguments->isEmpty() ? Text() : arguments[0];
}

void TandivoGameControllerMobile::handleAppInvoke(Ref<Event> event)
{
    logger.info("On Native Event - Event.INVOKE");
    // One event is enough for the start. Without the removal, a later "invoke" would run the
    // readiness check again during or after the login. The pair of object and method must match
    // the one used for adding.
    Application::the().events()->removeEventListener("invoke", {this, &TandivoGameControllerMobile::handleAppInvoke});
    if (Text url = logInvoke(event))
        enteredUrl = url;
    // After a restart the same event arrives again. HostVarsManager still has the link's values, except for a promotion
    // code that has been used.
    static constinit Ref<Event> lastEvent;
    // The static variable outlives the controller, which is how a repeated event is recognised.
    // exchange stores the new event and returns the previous one, so the link is parsed only if
    // the two differ.
    if (std::exchange(lastEvent, event) != event)
        parseEnteredUrl();
    // Set even when there was no link, since the login waits for the event and not for its
    // content.
    handleAppInvokeCompleted = true;
    checkReadinessForApplicationLoginRequest();
}

void TandivoGameControllerMobile::handleEmulatorInvoke(Ref<Event> event)
{
    logger.info("On Native Event - Event.INVOKE EMULATOR");
    Application::the().events()->removeEventListener(
        "invoke", {this, &TandivoGameControllerMobile::handleEmulatorInvoke});
    // Without an argument an override that was set earlier stays in force.
    if (Text deviceId = logInvoke(event))
        HostVarsManager::overrideDeviceNativeId = deviceId;
    handleAppInvokeCompleted = true;
    checkReadinessForApplicationLoginRequest();
}

// Turns the link into host variables that the rest of the game reads through HostVarsManager. The
// query part "a=1&b=2=3" gives a = "1" and b = "2=3", because only the first equals sign
// separates.
void TandivoGameControllerMobile::parseEnteredUrl()
{
    if (!enteredUrl)
        return;
    Text url = decodeLegacyEscapes(enteredUrl);
    auto parameters = make<Record>();
    // If there is no question mark, indexOf gives -1 and the substring starts at 0, so a bare list
    // of parameters works as well.
    for (auto& piece : url.substring(url.indexOf("?") + 1).split("&")) {
        int equals = piece.indexOf("=");
        // A piece without an equals sign ends up with an empty key and the whole piece as its
        // value, because the index is -1.
        Text key = piece.substring(0, std::max(equals, 0)), value = piece.substring(equals + 1);
        logger.info("parseEnteredUrl - url param: {0} = {1}", key, value);
        parameters->set(key, value);
    }
    HostVarsManager::addParameters(parameters);
}

// ---- The login ----

void TandivoGameControllerMobile::checkReadinessForApplicationLoginRequest()
{
    if (appLoginInProcess) {
        logger.error("Already was ready and sent LoginRequest. This shouldn't happen");
        return;
    }
    if (waitingForDeviceModelCompleted && handleAppInvokeCompleted && !_designersAssetServerChooserPopup) {
        logger.info("Application is Ready to Login");
        performApplicationLoginSequence();
        return;
    }
    logger.info("Application is YET ready to login (waitingForDeviceModelCompleted={0}, handleAppInvokeCompleted={1}, "
                "DesignersAssetServerChooserPopup_Running={2}) - waiting for prerequisites to complete",
        waitingForDeviceModelCompleted, handleAppInvokeCompleted, bool(_designersAssetServerChooserPopup));
}

// Each step of the start fills its part of the progress bar.
static void showProgress(double progress, double from, double to)
{
    GameSignals::instance->applicationStartupProgress->dispatch(toInt32((progress * (to - from) + from) * 100));
}

// Runs for the first login and for each retry. A retry builds a new sequence around the same
// injected request task, so that task must be able to run more than once.
void TandivoGameControllerMobile::performApplicationLoginSequence()
{
    // Set before execute(), because a sequence that fails immediately resets it in the error
    // handler. Setting it afterwards would leave the flag on with no login running.
    appLoginInProcess = true;
    auto tasks = make<TaskSequence>();
    _transition = tasks;
    tasks->appendTask(mobileApplicationLoginRequestTask);
    tasks->getProgressSignal()->add(
        this, [](Ref<ITask> task) { showProgress(task->getProgress(), 0, PROGRESS_UNTIL_LOGIN_RESPONSE); });
    tasks->getErrorSignal()->addOnce(this, &TandivoGameControllerMobile::onApplicationLoginSequenceError);
    tasks->getCompleteSignal()->addOnce(this, &TandivoGameControllerMobile::continueAppLoginFlowAfterLoginResponse);
    tasks->execute();
}

// Ends a failed attempt at any stage: the login request, the preparation of the launch tasks or
// the launch tasks themselves. Clearing the flag comes first, so that a new attempt is possible.
void TandivoGameControllerMobile::onApplicationLoginSequenceError(Text errorMessage)
{
    appLoginInProcess = false;
    ++appLoginErrorCount;
    // The popup may have to wait for another one to close. The lambda reads the counter only when
    // it runs, so failures that happen in the meantime are included.
    ErrorPopup::whenFree({this, [this, errorMessage] {
                              ErrorPopup::showOnAppLoginError(errorMessage,
                                  appLoginErrorCount >= kFailuresBeforeSupport,
                                  {this, &TandivoGameControllerMobile::retryApplicationLogin});
                          }});
    GameSignals::instance->loadPhase->dispatch("App Startup Failed - " + errorMessage);
    Text text = "#MOBILE_LOGIN_FLOW_FAILED#_error=" + errorMessage;
    ClientActivityPm::staticLogClientError(text);
    logger.error("{0}", text);
}

// Skips the readiness check, because the prerequisites were met before the first attempt. A
// failure in the launch tasks also leads back here and repeats the login request, so the progress
// bar must start over.
void TandivoGameControllerMobile::retryApplicationLogin()
{
    if (auto splash = ApplicationSplashScreen::instance)
        splash->startProgressFromStart();
    performApplicationLoginSequence();
}

// ---- What the first screen needs ----

void TandivoGameControllerMobile::continueAppLoginFlowAfterLoginResponse()
{
    Ref<TaskSequence> tasks;
    // An exception here would otherwise leave the player at a stuck progress bar. It is treated
    // like a failed login, with the stack text as the message.
    try {
        LazyFeature::initAfterLoginResponse();
        afterLoginResponse();
        tasks = createLaunchTasks();
    } catch (const std::exception& exception) {
        onApplicationLoginSequenceError(Error::from(exception).stackText());
        return;
    }
    _transition = tasks;
    // When the player goes straight to a room, the last part of the bar is left for the login to
    // that room. Otherwise these tasks fill it to the end.
    double end =
        TutorialHelper::instance->isLoadAppStraightToRoom() ? PROGRESS_UNTIL_ROOM_LOGIN_IN_STRAIGHT_TO_ROOM_MODE : 1;
    tasks->getProgressSignal()->add(
        this, [end](Ref<ITask> task) { showProgress(task->getProgress(), PROGRESS_UNTIL_LOGIN_RESPONSE, end); });
    tasks->getErrorSignal()->addOnce(this, &TandivoGameControllerMobile::onApplicationLoginSequenceError);
    tasks->getCompleteSignal()->addOnce(this, &TandivoGameControllerMobile::onLaunchCompleted);
    // A hook that returns true takes over the sequence and has to execute it, or the start stops
    // here. The listeners are attached beforehand, so they work in both cases.
    if (!notifyAspect<"GameController.continueAppLoginFlowAfterLoginResponse">(this, tasks))
        tasks->execute();
}

void TandivoGameControllerMobile::afterLoginResponse()
{
    _loginCorrelationId = appPm->applicationLoginResponse()->loginCorrelationId;
    // A testMode parameter in the start link has no effect for ordinary players, because the login
    // response must also identify a developer or test player.
    userPm->testMode = HostVarsManager::getBoolean("testMode") && appPm->devModeOrTestPlayer();
}

// Builds the list without running it. The order of the calls is the order of the tasks, so a task
// may rely on those appended before it.
Ref<TaskSequence> TandivoGameControllerMobile::createLaunchTasks()
{
    bool isStraightToRoom = TutorialHelper::instance->isLoadAppStraightToRoom();
    auto tasks = make<TaskSequence>();
    if (appPm->devModeOrTestPlayer())
        tasks->appendTask(ScriptTesterTask::getTask());
    tasks->appendTask(make<AppLaunchScriptTask>());
    tasks->appendTask(make<AppsFlyerServiceConversationDataTask>());
    tasks->appendTask(make<DeleteApplicationCacheInDevModeTask>());
    tasks->appendTask(make<FirstVersionLaunchTask>(appPm), 2);
    // The splash content and, further down, the lobby assets are left out when the player goes
    // straight to a room, as neither is shown first.
    if (!isStraightToRoom)
        tasks->appendTask(make<AppSplashScreenContentTask>());
    tasks->appendTask(make<SharedBitmapFontsTask>());
    tasks->appendTask(make<MasterLanguageFileLoadTask>());
    if (Brand::Mirtaz->isActive() && appPm->devModeOrTestPlayer() && TutorialHelper::instance->isLoadInTutorialMode())
        if (auto reset = SharedMap::invoke("Mirtaz.createResetBuddyTeamTask").as<ITask>())
            tasks->appendTask(reset);
    // The popup is itself a task, so the sequence pauses until the player has chosen.
    if (localizationPm->shouldShowLanguagePopup())
        tasks->appendTask(make<LanguagePopup>());
    tasks->appendTask(make<MobileAppLaunchRaraPakTask>(), 6);
    if (!isStraightToRoom)
        tasks->appendTask(lobbyView()->createCoreLobbyAssetMediaLoadTask(), 4);
    return tasks;
}

void TandivoGameControllerMobile::onLaunchCompleted()
{
    appLoginInProcess = false;
    logger.info("### Application Startup Sequence Completed ###");
    GameSignals::instance->loadPhase->dispatch("App Startup Completed!");
    auto splash = ApplicationSplashScreen::instance;
    // The view is built only after the splash screen's closing animation. On the way straight to a
    // room that animation isn't played here, since the progress bar still has the room login to
    // show.
    if (splash && !TutorialHelper::instance->isLoadAppStraightToRoom())
        splash->playOutro({this, &TandivoGameControllerMobile::initApplicationView});
    else
        initApplicationView();
}

void TandivoGameControllerMobile::connectToFacebookQuietly()
{
    if (!Platform::current->isWindows())
        make<ConnectToFacebookQuietlyTask>()->execute();
}

void TandivoGameControllerMobile::initSignals()
{
    TandivoGameControllerBase::initSignals();
    GameSignals::instance->roomLoginRequest->add(this, &TandivoGameControllerMobile::onRoomLoginRequest);
}

// ---- In the background ----

void TandivoGameControllerMobile::onDeactivate()
{
    logger.info("On Native Event - Event.DEACTIVATE");
    _lastDeactivationTime = Clock::the().milliseconds();
    GameGlobalVolume::setSilenced(true);
    Application::the().keepAwake(false);
    // iOS doesn't let a program use the GPU in the background and may end it if it tries.
    if (Platform::current->isIOS()) {
        GpuAccessState::setGpuAccessAllowed(false);
        HostApplicationState::setActive(false);
        Window::the().setRendering(false);
    }
    GameSignals::instance->appActivationStateChanged->dispatch(false);
}

void TandivoGameControllerMobile::onActivate()
{
    logger.info("On Native Event - Event.ACTIVATE");
    // The phone may have changed its network in the meantime.
    Http::the().renewConnections();
    // Comes before the restart check, so that sound and picture are back even if the controller is
    // about to be replaced.
    undoDeactivation();
    if (isRestartRequired()) {
        logger.info("### Restarting Application ###");
        ApplicationRestartHelper::requestRestart("Return from long deactivation");
        // Listeners don't get the activation signal in this case, because they are about to go
        // away with the old game.
        return;
    }
    GameSignals::instance->appActivationStateChanged->dispatch(true);
}

// The counterpart of onDeactivate. It is static because destroyByContext registers it for a time
// when this controller no longer exists, so it must not use any members.
void TandivoGameControllerMobile::undoDeactivation()
{
    Application::the().keepAwake(true);
    Loop::the().setFrameRate(StageHelper::lastFrameRate());
    GameGlobalVolume::setSilenced(false);
    if (!Platform::current->isWindows())
        Window::the().setDisplayState("fullScreenInteractive");
    if (Platform::current->isIOS()) {
        GpuAccessState::setGpuAccessAllowed(true);
        HostApplicationState::setActive(true);
        Window::the().setRendering(true);
    }
}

bool TandivoGameControllerMobile::isRestartRequired()
{
    // Tests whether the hook gave an answer, not what the answer is. A hook that answers false
    // therefore also replaces the rule below.
    if (auto replaced = notifyAspect<"TandivoGameControllerMobile.isRestartRequired", bool>())
        return *replaced;
    // Reading the time also resets it, so each deactivation is judged once. An activation without
    // a preceding deactivation finds -1 and never causes a restart.
    int time = std::exchange(_lastDeactivationTime, -1);
    bool isRequired = time != -1 && ApplicationRestartHelper::isRestartRequired(time);
    logger.info("Restart Required -> {0}", isRequired);
    return isRequired;
}

void TandivoGameControllerMobile::handleClosing()
{
    logger.info("On Native Event - Event.CLOSING");
    logger.info("handleClosing event was called");
    // Stops drawing before the exit, so that no frame is drawn while the program shuts down.
    Window::the().setRendering(false);
    Application::the().exit();
}

// ---- The Back key ----

static bool isBackKey(const Ref<KeyEvent>& key)
{
    // In the emulator Ctrl+Backspace stands in for the Back key of a phone.
    return key->keyCode == KeyEvent::Back
        || (Platform::current->isEmulator() && key->keyCode == KeyEvent::Backspace && key->ctrlKey);
}

// Performs at most one action per press, from the innermost layer outwards: an open popup, then
// the pay table, then the exit question or the way back to the lobby.
void TandivoGameControllerMobile::onKeyDown(Ref<Event> event)
{
    if (notifyAspect<"TandivoGameControllerMobile.onKeyDown">(this, event))
        return;
    if (!isBackKey(as<KeyEvent>(event)))
        return;
    auto view = View::currentView();
    logger.info("keyDown:Back event was called, current view is: {0}", view ? view->name() : Text());
    // On Android the default action of the Back key would leave the game. It is suppressed for
    // every Back press, also when nothing below reacts.
    event->preventDefault();
    event->stopPropagation();
    if (BaseMessagePopup::hasOpenModalWindow()) {
        auto popup = BaseMessagePopup::getOpenedModalWindows()->last();
        // A popup that refuses to be closed this way still swallows the key, so nothing behind it
        // reacts.
        if (popup->closePopupOnBackButton())
            popup->doRequiredActionAndClosePopup();
    } else if (auto payTable = PayTableView::onScreen()) {
        payTable->doRequiredActionAndClosePopup();
    } else if (view == View::Lobby || Brand::Mirtaz->isActive()) {
        toggleExitPopup();
    } else {
        BackToLobbyHelper::goBackWithDefaultTask();
    }
}

void TandivoGameControllerMobile::toggleExitPopup()
{
    // A popup that was closed in another way is still referenced but no longer visible, so the
    // next press opens a new one instead of closing nothing.
    if (exitPopup && exitPopup->popupVisible()) {
        // The field is emptied before the request, so code that runs during closing no longer
        // finds the popup here.
        std::exchange(exitPopup, nullptr)->popupCloseRequest();
        return;
    }
    exitPopup = make<ExitPopup>();
    exitPopup->show();
}

// ---- The cache ----

void TandivoGameControllerMobile::onDeletePakFromCacheRequest(Text pakName)
{
    if (pakName == "<Unused>") {
        DeleteUnusedMobileCacheHelper::performDelete();
        return;
    }
    // The library is unregistered first, so that it can't be looked up while its files are being
    // deleted.
    RaraPakLibrary::unregisterLibrary(pakName);
    OrvixFileCache::instance()->deleteCacheDirectory(pakName);
}

// Handles a package in the cache that can't be read. Only the one file goes, unlike in
// onDeletePakFromCacheRequest, and the library stays registered.
void TandivoGameControllerMobile::onError2030(Text pakName)
{
    // The package is downloaded again when it is needed.
    OrvixFileCache::instance()->deleteFile(UrlUtils::removeHttpProtocolAndGetParams(pakName));
}

void TandivoGameControllerMobile::flushCacheLruData() { OrvixFileCache::instance()->flushLRU(); }
