#include "BootSpriteHelper.h"

#include "ApplicationRestartHelper.h"
#include "OrvixEnvironment.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/utils/AspectHooks.h"
#include "platform/display/Image.h"
#include "platform/display/Stage.h"
#include "platform/log/Log.h"
#include "pm/RedshiftEventPm.h"

static constinit Log logger(BootSpriteHelper::record);

void BootSpriteHelper::init(Ref<Stage> nativeStage)
{
    _nativeStage = nativeStage;
    ApplicationRestartHelper::onEveryRestart(&BootSpriteHelper::hideSplashFromNativeStage);
    auto sprite = findBootSprite();
    sprite->getReflectedProperty("UNCAUGHT_ERROR_EVENTS")
        .to<Ref<Signal<Error>>>()
        ->add(&BootSpriteHelper::onUncaughtError);
    Text content;
    try {
        content = sprite->getReflectedProperty("logText").toText();
    } catch (const std::exception& error) {
        content = "<Failed to get log: " + Error::from(error).message() + ">";
    }
    logger.info("Boot log content: {0}", content);
}

Ref<Container> BootSpriteHelper::findBootSprite()
{
    if (_nativeStage)
        for (auto& child : _nativeStage->children())
            if (child->hasReflectedProperty("THE_BOOT_TAG"))
                return as<Container>(child);
    throw Error("Couldn't find the boot sprite!");
}

int BootSpriteHelper::getBootFinalPercentage()
{
    auto sprite = findBootSprite();
    bool isKnown = sprite->hasReflectedProperty("ORVANTA_BOOT_PERCENTAGE");
    int percentage = isKnown ? sprite->getReflectedProperty("ORVANTA_BOOT_PERCENTAGE").toInt() : 0;
    logger.info("Boot final percentage : {0}", percentage);
    return percentage;
}

void BootSpriteHelper::hideSplashFromNativeStage()
{
    auto splash = findBootSprite()->getChildByName("NativeSplash_Clip");
    splash->parent()->setVisible(false);
    // Free the pictures, because the next start creates its own.
    for (auto& child : as<Container>(splash)->children())
        if (auto picture = as<Image>(child); picture && picture->texture())
            picture->texture()->dispose();
}

static Text detailsOf(const Error& error)
{
    return "UncaughtErrorEvent - " + error.message() + "\nerrorID=" + error.id() + "\nerror=Error: " + error.message()
        + "\ntext=" + error.message() + "\n" + error.message() + "\n" + error.stackText() + "\n";
}

void BootSpriteHelper::onUncaughtError(Error error)
{
    Text text = detailsOf(error);
    Text dots = ".\n.\n.\n", line = "@@@-@@@-@@@\n@@@-@@@-@@@\n@@@-@@@-@@@\n";
    logger.error("\n{0}{1}Uncaught Error Intercepted!\n{2}\n{1}{0}", dots, line, text);
    if (OrvixEnvironment::isNotInProduction())
        DebugMessagePopup::showBigPopup(text);
    if (notifyAspect<"BootSpriteHelper.onUncaughtErrorEvent">(error))
        return;
    // Limit the reports. If a script fails at each answer of the server, it also fails at the answer to the report,
    // which would never end.
    constexpr int kMostReports = 100;
    static int reports = 0;
    if (RedshiftEventPm::instance && ++reports <= kMostReports)
        RedshiftEventPm::instance->logEvent(make<RedshiftEvent>("client_error")->logLongString(text));
}
