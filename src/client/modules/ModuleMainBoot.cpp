#include "modules/ModuleMainBoot.h"

#include "OrvantaCommons.h"
#include "modules/ModuleMain.h"
#include "platform/log/Log.h"

static constinit Log logger(ModuleMainBoot::record);

void ModuleMainBoot::init()
{
    logger.info("Modules Boot Init Started");
    OrvantaCommons::moduleNativeMode()->add(&ModuleMainBoot::onModuleNativeMode);
}

void ModuleMainBoot::onModuleNativeMode()
{
    logger.info("Loading Native Modules");
    make<ModuleMain>()->runMain();
}
