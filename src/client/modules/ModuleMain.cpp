#include "modules/ModuleMain.h"

#include "ApplicationContextHelper.h"
#include "services/retry/ModulesRetryManagerImpl.h"
#include "ui/utils/MarqueeTextFieldHelper.h"

void ModuleMain::runMain()
{
    make<ModulesRetryManagerImpl>()->init();
    ApplicationContextHelper::postInit(&MarqueeTextFieldHelper::install);
}
