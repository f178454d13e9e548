#include "ui/lobby/BackToLobbyHelper.h"

#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "common/utils/AspectHooks.h"
#include "platform/log/Log.h"
#include "ui/application/TandivoGameController.h"

static constinit Log logger(BackToLobbyHelper::record);

void BackToLobbyHelper::goBackWithDefaultTask()
{
    if (notifyAspect<"BackToLobbyHelper.goBackWithDefaultTask">())
        return;
    if (Brand::Mirtaz->isActive())
        return;
    logger.info("goBackWithDefaultTask");
    goBack(BackToLobbyMode::Normal, nullptr);
}

void BackToLobbyHelper::goBack(Ref<BackToLobbyMode> mode, Ref<ITask> task)
{
    _mode = mode;
    _task = task;
    ApplicationRestartHelper::onNextRestart(&BackToLobbyHelper::reset);
    TandivoGameController::instance->performExitToLobby();
}

void BackToLobbyHelper::reset()
{
    _mode = nullptr;
    _task = nullptr;
}
