/*
 * Loads and shows the splash screen of the application, then hides the boot splash that was shown
 * before it. A pak named in the app cookie is preferred if it is on disk and its date has come;
 * otherwise the brand's own pak is used. If the preferred pak fails, the task tries the brand's
 * own, and only when that fails too does it report an error.
 */
#include "ApplicationSplashScreenInitTask.h"

#include "BootSpriteHelper.h"
#include "Brand.h"
#include "GameProperties.h"
#include "OrvantaApplicationBase.h"
#include "OrvantaCommons.h"
#include "Platform.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/TimeoutHelper.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/clock/Clock.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "ui/application/ApplicationSplashScreen.h"

static constinit Log logger(ApplicationSplashScreenInitTask::record);

// Applies if the clip doesn't set "min_time_to_hide_boot_screen".
constexpr int kMinimumBootSplashMs = 2000;

// An error during the check counts as a missing file, so the brand's own splash screen is used.
static bool isOnDisk(const Text& path)
{
    try {
        return make<File>(path)->exists();
    } catch (const std::exception& error) {
        logger.error("Could not determine if file {0} exists {1}", path, Error::from(error).stackText());
        return false;
    }
}

static Text findDueOverride()
{
    if (!Platform::current->isMobileOrWindows()) {
        logger.info("Dynamic Splash Screen - not active only for mobile or windows");
        return nullptr;
    }
    auto store = HostCookieManager::getAppCookie();
    Text path = store->read(ApplicationSplashScreen::OVERRIDE_COOKIE_FILE).to<Text>();
    if (path.isNull()) {
        logger.info("Dynamic Splash Screen - path not defined");
        return nullptr;
    }
    if (!isOnDisk(path)) {
        logger.info("Dynamic Splash Screen - path not found on disk: {0}", path);
        return nullptr;
    }
    double date = store->read(ApplicationSplashScreen::OVERRIDE_COOKIE_DATE, -1).toNumber();
    // A missing date reads as -1, and one that isn't a number as NaN. Every comparison with NaN is
    // false, so without this check such a date would pass as due below.
    if (std::isnan(date) || date == -1) {
        logger.info("Dynamic Splash Screen - date not defined");
        return nullptr;
    }
    double now = Clock::the().now();
    logger.info("Dynamic Splash Screen - path: {0}", path);
    logger.info("Dynamic Splash Screen - date: {0} (now={1})", date, now);
    // The date is only a start. Once it has passed, the override stays due for as long as the
    // cookie and the file exist.
    if (now < date) {
        logger.info("Dynamic Splash Screen - not in date range");
        return nullptr;
    }
    logger.info("Dynamic Splash Screen - path exists and in date range!");
    return path;
}

static Text ownSplash()
{
    return "gpu/brand/" + GameProperties::getBrand()->lowerCasedProgramName()
        + "/application/application-splash-screen.starpak";
}

void ApplicationSplashScreenInitTask::executeImpl(Ref<ExecutionContext>)
{
    Text path;
    // A failure to read the cookie leaves the path null, which leads to the brand's own splash
    // screen instead of failing the task.
    try {
        path = findDueOverride();
    } catch (const std::exception& error) {
        logger.error("Dynamic Splash Screen - error:\n{0}", Error::from(error).stackText());
    }
    load(path.isNull() ? ownSplash() : path);
}

void ApplicationSplashScreenInitTask::load(Text pakName)
{
    // Stored before the task runs, because onLoadFailed() reads it to tell which pak has failed.
    ApplicationSplashScreen::pakName = pakName;
    auto task = make<RaraPakAvailabilityTask>(
        pakName, AvailabilityLevel::GPU, OrvantaCommons::preFetched_raraPakAvailabilityHelper);
    task->getCompleteSignal()->addOnce(this, &ApplicationSplashScreenInitTask::onLoaded);
    task->getErrorSignal()->addOnce(this, &ApplicationSplashScreenInitTask::onLoadFailed);
    task->execute();
}

void ApplicationSplashScreenInitTask::onLoadFailed(Text failureText)
{
    Text pakName = ApplicationSplashScreen::pakName;
    logger.error("The splash screen {0} can't be loaded: {1}", pakName, failureText);
    // This can happen only once: the second attempt stores the brand's own pak, so another failure
    // takes the other branch and ends the task.
    if (pakName != ownSplash())
        load(ownSplash());
    else
        dispatchError("The splash screen can't be loaded: " + failureText);
}

void ApplicationSplashScreenInitTask::onLoaded()
{
    auto clip = GuiUtils::createClipIfExists("com.orvanta.application.ApplicationSplashScreen");
    if (!clip) {
        // A pak that loads but lacks the clip counts as failed, so an override without it is also
        // replaced by the brand's own.
        onLoadFailed("it has no splash screen");
        return;
    }
    auto splash = make<ApplicationSplashScreen>(clip);
    ApplicationSplashScreen::instance = splash;
    StageHelper::addChild(splash->component(), StageLayer::Default);
    hideBootSplash(clip->getClientProperty("min_time_to_hide_boot_screen", kMinimumBootSplashMs).toNumber());
    // The task doesn't wait for the boot splash, which may stay visible for a while longer.
    dispatchComplete();
}

// Keeps the boot splash visible for at least the given time since the application was added to the
// stage. If 1200 of 2000 ms have passed, it is hidden 800 ms from now.
void ApplicationSplashScreenInitTask::hideBootSplash(double minimumMs)
{
    int shown = toInt32(double(Clock::the().milliseconds()) - OrvantaApplicationBase::instance()->addedToStageTime());
    if (shown >= minimumMs)
        BootSpriteHelper::hideSplashFromNativeStage();
    else
        TimeoutHelper::invokeLater({this, [] { BootSpriteHelper::hideSplashFromNativeStage(); }}, minimumMs - shown);
}
