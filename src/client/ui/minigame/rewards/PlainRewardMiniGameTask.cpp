/*
 * Takes a reward from its introduction through the collect click to the grant. Without coins
 * collect() grants directly, and finish() then calls grant() once more, so grant() has to tolerate
 * a second call. That second call is what pays when finish() is reached without a popup.
 */
#include "ui/minigame/rewards/PlainRewardMiniGameTask.h"

#include "common/gui/CountdownTimer.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/tasks/TaskSequence.h"
#include "data/minigame/MiniGameData.h"
#include "starpak/ui/RaraClip.h"

PlainRewardMiniGameTask::PlainRewardMiniGameTask(
    Ref<MiniGameData> data, Text linkageName, Ref<GameSoundMixerSource> soundSource)
    : _data(data), _linkageName(linkageName), _soundSource(soundSource)
{
}

void PlainRewardMiniGameTask::initImpl()
{
    _mainView = createMiniGameView(_linkageName);
    // fillView() runs only with a view, so overrides and countDownTo() can use _mainView
    // unchecked.
    if (!_mainView)
        return;
    gotoMiniGameArtByProgramName();
    fillView();
}

void PlainRewardMiniGameTask::startGameImpl()
{
    if (_soundSource)
        silenceGameSoundsIfAsked(_soundSource);
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#Introduction");
    steps->appendTask(clickOn("collectButton"));
    steps->appendClipPlay(_mainView, "#Outroduction");
    steps->appendMethod({this, &PlainRewardMiniGameTask::collect});
    // With coins the default wait is 500, which gives them time to fly. Without coins there is
    // nothing to wait for.
    steps->appendTask(hideOrWait("delayBeforeCloseMillis", coins() > 0 ? 500 : 0));
    steps->appendMethod({this, &PlainRewardMiniGameTask::finish});
    steps->execute();
}

void PlainRewardMiniGameTask::collect()
{
    if (coins() > 0)
        payWithFlight("coinsSource");
    else
        grant();
}

void PlainRewardMiniGameTask::finish()
{
    grant();
    dispatchComplete();
}

void PlainRewardMiniGameTask::countDownTo(double time)
{
    if (auto label = _mainView->fishSmartTextField("timeLeftLabel"))
        CountdownTimer::installUntilRemovedFromStage(label, time);
}
