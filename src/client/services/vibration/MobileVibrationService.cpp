/*
 * Connects the game's vibration calls to the phone's Vibrator extension. init() starts the
 * extension and then installs this object as the vibration service. Each of the other methods
 * first offers its call to the aspect hooks, and reaches the extension only if they haven't taken
 * the call over.
 */
#include "services/vibration/MobileVibrationService.h"

#include "Platform.h"
#include "common/utils/AspectHooks.h"
#include "platform/extensions/Device.h"
#include "platform/log/Log.h"
#include "services/device/NexesManager.h"

static bool isIgnored(Ref<NexName> name) { return NexesManager::instance()->isIgnoreNex(name); }
static bool isComputer() { return Platform::current->isEmulatorOrWindows(); }

void MobileVibrationService::init()
{
    if (isComputer() || isIgnored(NexName::Vibration) || _isStarted)
        return;
    Log logger(record);
    try {
        logger.info("Vibration init");
        Vibrator::the().start();
        logger.info("Vibration version:     {0}", Vibrator::the().version());
        // Set only after a successful start, so after an Error the next init() tries again.
        _isStarted = true;
        VibrationService::setInstance(Ref(this));
    } catch (const Error& error) {
        logger.error("Vibration Service init error::{0}", error.message());
    }
}

void MobileVibrationService::vibrate(Ref<List<int>> pattern)
{
    if (!notifyAspect<"MobileVibrationService.vibrate">(pattern))
        Vibrator::the().vibrate(0, pattern);
}

void MobileVibrationService::vibrateOnce(int durationMillis)
{
    if (!notifyAspect<"MobileVibrationService.vibrateOnce">(durationMillis))
        Vibrator::the().vibrate(durationMillis);
}

void MobileVibrationService::cancel()
{
    if (!notifyAspect<"MobileVibrationService.cancel">())
        Vibrator::the().cancel();
}
