#include "ui/application/TandivoGameControllerMobile.h"

#include "common/gui/StageHelper.h"
#include "platform/log/Log.h"
#include "platform/tween/Playing.h"
#include "ui/application/cache/OrvixFileCache.h"

static constinit Log logger(TandivoGameControllerMobile::record);

void TandivoGameControllerMobile::init() { TandivoGameController::instance = Ref(this); }

void TandivoGameControllerMobile::destroyByContext()
{
    TandivoGameController::instance = nullptr;
    if (OrvixFileCache::instance())
        OrvixFileCache::destroySingleton();
}

void TandivoGameControllerMobile::afterAdded(bool)
{
    logger.info("The application has started. Next come its login and the lobby, which are not built yet.");
}

void TandivoGameControllerMobile::beforeApplicationRestart()
{
    Playing::completeAll();
    StageHelper::destroy();
    removeChildren();
}
