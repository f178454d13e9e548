/*
 * Plays a jackpot win as one task sequence: the win amount is shown with its multiplier, the
 * player collects, the coins are paid, the jackpot is updated and the view hides. The data must be
 * set before the game starts or grants, since both read the amount from _data. Without a popup,
 * the win is granted and the task completes with no sequence at all.
 */
#include "ui/minigame/rewards/TimeProgressiveJackpotMiniGameTask.h"

#include "common/gui/TickupHelper.h"
#include "common/tasks/TaskSequence.h"
#include "data/minigame/TimeProgressiveJackpot.h"
#include "modules/ModuleClasses.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/rewards/MultiplierWinAnimationTask.h"

void TimeProgressiveJackpotMiniGameTask::setMiniGameData(Ref<MiniGameData> data)
{
    _data = as<TimeProgressiveJackpotMiniGameData>(data);
}

Ref<MiniGameData> TimeProgressiveJackpotMiniGameTask::gameData() { return _data; }
void TimeProgressiveJackpotMiniGameTask::grantImpl() { addCoins(_data->winAmount()); }

void TimeProgressiveJackpotMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("com.orvanta.timeProgressiveJackpot.JackpotWinView");
}

void TimeProgressiveJackpotMiniGameTask::startGameImpl()
{
    gotoArtByProgramName();
    auto steps = createSteps();
    steps->appendTask(make<MultiplierWinAnimationTask>(_mainView, "#Introduction",
        TickupHelper::fish(_mainView, "winAmountTickupLabel"), _data->winAmount(), _data->multiplier));
    steps->appendTask(clickOn("collectButton"));
    steps->appendClipPlay(_mainView, "#Outroduction");
    // Paying is a step after the collect button, so the coins are not granted while the win is
    // still being shown.
    steps->appendMethod({this, &TimeProgressiveJackpotMiniGameTask::pay});
    steps->appendTask(hideOrWait("delayBeforeCloseMillis", 500));
    steps->appendMethod({this, &TimeProgressiveJackpotMiniGameTask::updateJackpot});
    steps->appendClipPlay(_mainView, "#FullHide");
    steps->appendMethod({this, &TimeProgressiveJackpotMiniGameTask::dispatchComplete});
    steps->execute();
}

void TimeProgressiveJackpotMiniGameTask::pay()
{
    // The flight is the default. Art has to set this property to false to have the win granted
    // through grantUnseen() instead.
    if (_mainView->getClientProperty("fly_coins_to_top_bar", true).toBoolean())
        payWithFlight("coinsSource");
    else
        grantUnseen();
}

void TimeProgressiveJackpotMiniGameTask::updateJackpot()
{
    // The data may carry no jackpot, and then the module is not called.
    if (_data->jackpot)
        ModuleClasses::callInstance("TimeProgressiveJackpotPm", "updateJackpot", {_data->jackpot});
}

void TimeProgressiveJackpotMiniGameTask::executeWithoutPopupImpl(Ref<ITask>)
{
    grant();
    completeQuietly();
}
