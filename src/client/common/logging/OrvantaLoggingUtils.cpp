/*
 * Installs the log's appender, writes a header that describes the installation, and switches the
 * log level afterwards. init() passes through setOrvantaLoggerLevel(), which remembers the level
 * in _level. The toggle reads it from there to choose the other level.
 */
#include "common/logging/OrvantaLoggingUtils.h"

#include "Brand.h"
#include "GameProperties.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "com/kelvark/JsonLogger.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ColorKeys.h"
#include "common/utils/HostVarsManager.h"
#include "platform/clock/Clock.h"
#include "platform/data/DateFields.h"
#include "starpak/utils/NativeStageMessage.h"

static constinit Log logger(OrvantaLoggingUtils::record);

void OrvantaLoggingUtils::init(Ref<ILogContentHolder> iLogContentHolder)
{
    logContentHolder = iLogContentHolder;
    // Install the appender before the first message, so that the header goes to the new setup.
    LogSetup::replace(LogLevel::Debug, {iLogContentHolder->getAppender()});
    // Forget the level of an earlier init(). Otherwise setOrvantaLoggerLevel() would return early
    // for Debug, and the levels wouldn't be set again.
    _level.reset();
    setOrvantaLoggerLevel(LogLevel::Debug);
    logger.info("Logging initialized. App Uptime: {0}", Clock::the().milliseconds());

    // The header shows -1 if no player id is stored.
    Value userId = HostCookieManager::getAppCookie()->read("USER_ID", -1);
    Text version = HostVarsManager::getApplicationVersion();
    Text platform = GameProperties::getPlatform()->name();
    Text brand = Brand::current->name();
    Text environment = OrvixEnvironment::current->name();
    logger.info("\n \n*\nTime        : {0}\nEnvironment : {1}\nUserId      : {2}\nBrand       : {3}\nVersion     : "
                "{4}\nBuild       : {5}\nPlatform    : {6}\n*",
        defaultDateText(Clock::the().now()), environment, userId, brand, version,
        HostVarsManager::getString("buildTime"), platform);
    logger.info("{0}",
        JsonLogger::format("Log Init",
            {"logVersion", 1, "environment", environment, "brand", brand, "cookieUserId", userId, "version", version,
                "platform", platform}));
}

void OrvantaLoggingUtils::setOrvantaLoggerLevel(LogLevel level)
{
    // Scripts are asked first, even if the level stays the same.
    if (notifyAspect<"OrvantaLoggingUtils.setOrvantaLoggerLevel">(nameOf(level)) || level == _level)
        return;
    _level = level;
    logger.info("Switching 'com.orvanta' Log Level to {0}", nameOf(level));
    LogSetup::setLevel("com.orvanta", level);
    // The platform's classes stay at Warn, whichever level is chosen.
    LogSetup::setLevel("platform", LogLevel::Warn);
}

void OrvantaLoggingUtils::toggleOrvantaLoggerLevel()
{
    // Every level but Info, and also an unset one, switches to Info.
    auto level = _level == LogLevel::Info ? LogLevel::Debug : LogLevel::Info;
    setOrvantaLoggerLevel(level);
    NativeStageMessage::showNotification("Log Level is now: " + nameOf(level), ColorKeys::blue);
}
