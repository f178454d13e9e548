/*
 * Subscribes to the two mode signals and starts the ModuleMain that the fired one asks for. Both
 * handlers let aspects step in twice: before the entry object exists, to replace the whole start,
 * and after its creation, to take over the run.
 */
#include "modules/ModuleMainBoot.h"

#include "OrvantaCommons.h"
#include "common/utils/AspectHooks.h"
#include "modules/ModuleMain.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"

static constinit Log logger(ModuleMainBoot::record);

void ModuleMainBoot::init()
{
    logger.info("Modules Boot Init Started");
    OrvantaCommons::moduleNativeMode()->add(&ModuleMainBoot::onModuleNativeMode);
    OrvantaCommons::moduleScriptMode()->add(&ModuleMainBoot::onModuleScriptMode);
    ModulesKeepMeLinked::keepMeLinked();
}

void ModuleMainBoot::onModuleNativeMode()
{
    logger.info("Loading Native Modules");
    if (notifyAspect<"ModuleMainBoot.onModuleNativeMode">())
        return;
    auto entry = make<ModuleMain>();
    if (!notifyAspect<"ModuleMainBoot.onModuleNativeMode.2">(entry))
        entry->runMain();
}

void ModuleMainBoot::onModuleScriptMode()
{
    logger.info("Loading Script Modules");
    if (notifyAspect<"ModuleMainBoot.onModuleScriptMode">())
        return;
    auto entry = RaraPakLibrary::createInstance("modules.ModuleMain");
    // A script's object has no C++ type here, so runMain() must be called by name.
    if (!notifyAspect<"ModuleMainBoot.onModuleScriptMode.2">(entry))
        entry->callReflected("runMain", {});
}
