/*
 * Takes the player out of a room, and optionally runs a task afterwards. The public methods choose
 * a mode and end in goBack, which stores mode and task in static members and asks the controller
 * for the exit. enterRoom goes through leaveLobby, which runs the task at once if there is nothing
 * to leave. Several entry points first call notifyAspect and stop if it returns true.
 */
#include "ui/lobby/BackToLobbyHelper.h"

#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "common/tasks/MethodTask.h"
#include "common/utils/AspectHooks.h"
#include "platform/log/Log.h"
#include "pm/LobbyPm.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/BackToLobbySplashScreen.h"
#include "ui/application/TandivoGameController.h"
#include "ui/rooms/SharedRoomManager.h"
#include "ui/rooms/SharedSlotRoomVars.h"

static constinit Log logger(BackToLobbyHelper::record);

static bool isExitUnderWay() { return bool(BackToLobbySplashScreen::current); }

bool BackToLobbyHelper::isExitNeeded()
{
    // A room that is still loading counts too, as does an exit whose splash screen is showing.
    return SharedRoomManager::isActive() || ApplicationGameView::currentView() == ApplicationGameView::RoomLoader
        || isExitUnderWay();
}

void BackToLobbyHelper::goBackWithDefaultTask()
{
    if (notifyAspect<"BackToLobbyHelper.goBackWithDefaultTask">())
        return;
    if (Brand::Mirtaz->isActive())
        return;
    logger.info("goBackWithDefaultTask");
    goBack(BackToLobbyMode::Normal, nullptr);
}

void BackToLobbyHelper::goBackWithTask_StayInLobby(Ref<ITask> taskOnShowLobby)
{
    logger.info("goBackWithTask_StayInLobby");
    if (!Brand::Mirtaz->isActive())
        goBack(BackToLobbyMode::WithTask_StayInLobby, taskOnShowLobby);
}

void BackToLobbyHelper::leaveFailedRoom()
{
    // goBackWithDefaultTask does nothing for this brand, so the failed room is left by a restart.
    if (Brand::Mirtaz->isActive())
        ApplicationRestartHelper::requestRestart("The room failed");
    else
        goBackWithDefaultTask();
}

void BackToLobbyHelper::leaveLobby(Ref<ITask> taskOnLeaveLobby)
{
    if (notifyAspect<"BackToLobbyHelper.leaveLobby">(taskOnLeaveLobby))
        return;
    logger.info("leaveLobby");
    if (isExitNeeded())
        goBack(BackToLobbyMode::WithTask_LeaveLobby, taskOnLeaveLobby);
    else
        taskOnLeaveLobby->execute();
}

void BackToLobbyHelper::enterRoom(double roomId)
{
    if (notifyAspect<"BackToLobbyHelper.enterRoom">(roomId))
        return;
    logger.info("enterRoom roomId={0}", roomId);
    // A room that is entered again keeps its VIP bets. Leaving it resets the options.
    auto open = SharedRoomManager::instance;
    // Must be read before the exit, which resets the options. With room 12 open and vipRoom set,
    // enterRoom(12) remembers true, while enterRoom(13) remembers false.
    bool isVip = open && open->roomId() == roomId && SharedSlotRoomVars::instance()->vipRoom;
    auto enter = [roomId, isVip] {
        // Only ever turns the option on. If something else has set it by now, a remembered false
        // doesn't clear it.
        SharedSlotRoomVars::instance()->vipRoom |= isVip;
        LobbyPm::instance->requestLoginToRoomById(roomId);
    };
    leaveLobby(make<MethodTask>("enterRoom", AnyFunction{LobbyPm::instance, enter}, nullptr, false));
}

void BackToLobbyHelper::goBack(Ref<BackToLobbyMode> mode, Ref<ITask> task)
{
    // Popups that close during the exit also request an exit to the lobby.
    if (isExitUnderWay() && (mode->isStayInLobby() || !_mode->isStayInLobby()))
        return;
    _mode = mode;
    _task = task;
    // The members are static and would outlive a restart. Without the reset, an old task could
    // carry over.
    ApplicationRestartHelper::onNextRestart(&BackToLobbyHelper::reset);
    // There is no controller while the application starts.
    if (auto controller = TandivoGameController::instance)
        controller->performExitToLobby();
}

void BackToLobbyHelper::reset()
{
    _mode = nullptr;
    _task = nullptr;
}
