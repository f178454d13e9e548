/*
 * Plays one panel from start to finish: startGameImpl() fills its labels from _data, then queues
 * the introduction, the wait for the collect button, the outroduction, the payment and the
 * completion. setMiniGameData() has to come first, since the later methods read _data. pay() asks
 * for the grant before it launches the flight, and grantImpl() decides which amounts are credited.
 */
#include "ui/minigame/buddy/MirtazRewardsMiniGameTask.h"

#include "common/tasks/ITask.h"
#include "common/tasks/TaskSequence.h"
#include "data/minigame/BuddyMiniGameData.h"
#include "data/minigame/MiniGameData.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/CustomizedView.h"

void MirtazRewardsMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<MirtazRewardsMiniGameData>(data); }
Ref<MiniGameData> MirtazRewardsMiniGameTask::gameData() { return _data; }
void MirtazRewardsMiniGameTask::initImpl() { _mainView = createMiniGameView("General_Mirtaz_Mini_Game"); }

void MirtazRewardsMiniGameTask::startGameImpl()
{
    CustomizedView::create()
        ->winAmount(_data->winAmount())
        ->numericLabel("energyLabel", _data->energy)
        ->numericLabel("gemsLabel", _data->gems)
        ->apply(_mainView);
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#Introduction");
    steps->appendTask(clickOn("collectButton"));
    steps->appendClipPlay(_mainView, "#Outroduction");
    steps->appendMethod({this, &MirtazRewardsMiniGameTask::pay});
    steps->appendTask(hideOrWait("delayBeforeClose", 750));
    steps->appendMethod({this, &MirtazRewardsMiniGameTask::dispatchComplete});
    steps->execute();
}

void MirtazRewardsMiniGameTask::pay()
{
    grantUnseen();
    fly(_mainView->fishRaraClip("coinsSource"), _data->winAmount(), _data->energy, _data->gems);
}

void MirtazRewardsMiniGameTask::grantImpl()
{
    // A negative win counts as 0 coins: -5 credits nothing.
    addCoins(std::max(_data->winAmount(), 0.));
    addEnergy(_data->energy);
    addGems(_data->gems);
}
