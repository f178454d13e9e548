/*
 * Presents a gift that waits in the inbox, and holds back the inbox's own notification meanwhile.
 * The flow with a popup and the one without both call updateInbox(), which turns the notification
 * off and grants, and both end in finish(), which starts a timer to turn it on again. _mainView
 * tells them apart: it is null without a popup, and finish() and destroy() act on that.
 */
#include "ui/minigame/rewards/InboxDeliveryMiniGameTask.h"

#include "common/gui/ContainerUtils.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/minigame/RewardMiniGameData.h"
#include "pm/InboxPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/topbar/ITopBarView.h"

void InboxDeliveryMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<InboxDeliveryMiniGameData>(data); }
Ref<MiniGameData> InboxDeliveryMiniGameTask::gameData() { return _data; }

void InboxDeliveryMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("$com.orvanta.minigame.InboxDeliveryPopup");
    notifyAspect<"InboxDeliveryMiniGameTask">(named("task", Ref(this), "mainView", _mainView, "gameData", _data));
}

void InboxDeliveryMiniGameTask::startGameImpl()
{
    updateInbox();
    silenceGameSoundsIfAsked(GameSoundMixerSource::InboxDeliveryMiniGame);
    showMultiplier();
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#PreIntroduction");
    steps->appendTask(clickOn("playIntroductionButton"));
    steps->appendClipPlay(_mainView, "#Introduction");
    steps->appendMethod({this, &InboxDeliveryMiniGameTask::showBet});
    steps->appendTask(clickOn("collectButton"));
    steps->appendClipPlay(_mainView, "#Outroduction");
    steps->appendMethod({this, &InboxDeliveryMiniGameTask::finish});
    steps->execute();
}

void InboxDeliveryMiniGameTask::executeWithoutPopupImpl(Ref<ITask>)
{
    // Without a view, finish() uses its default delay of 1000 and destroy() leaves the
    // notification to the timer.
    _mainView = nullptr;
    updateInbox();
    finish();
}

void InboxDeliveryMiniGameTask::updateInbox()
{
    // Comes before grant(), because grantImpl() refreshes the inbox, and that may bring in the
    // very message that is being announced here.
    InboxPm::instance->setNewMessagesNotificationEnabled(false);
    grant();
}

void InboxDeliveryMiniGameTask::grantImpl()
{
    if (auto topBar = TopBarViewHelper::getInstance(); topBar && !_data->indicatorPakUrl.isNull())
        topBar->setNewMessageIndicatorPakName(_data->indicatorPakUrl);
    InboxPm::instance->refreshNow();
}

void InboxDeliveryMiniGameTask::showMultiplier()
{
    auto clip = _mainView->fishRaraClip("multiplierClip");
    if (!clip)
        return;
    // A multiplier of 5 asks for the frame "#Multiplier_5". "#Multiplier_Other" is for values that
    // have no frame of their own.
    clip->gotoAndStopIfExists(Text("#Multiplier_") + _data->multiplier, "#Multiplier_Other");
    ContainerUtils::updateSmartTextField(clip, "multiplierLabel", Text::of(_data->multiplier));
}

void InboxDeliveryMiniGameTask::showBet()
{
    ContainerUtils::updateSmartTextField(
        _mainView, "autoGiftBetLabel", NumberFormatUtils::formatNumber(_data->autoGiftBet));
}

void InboxDeliveryMiniGameTask::finish()
{
    double delay = _mainView ? _mainView->getClientProperty("enableNotificationsTimeoutMillis", 1000).toNumber() : 1000;
    // The call is bound to InboxPm and not to this task, so the task can complete without waiting
    // for it.
    TimeoutHelper::invokeLater({InboxPm::instance, &InboxPm::setNewMessagesNotificationEnabled}, delay, {true});
    completeQuietly();
}

// Enables the inbox's notification again. Without art, only the timer does that.
void InboxDeliveryMiniGameTask::destroy()
{
    // Also covers a task that is destroyed before finish() could start the timer.
    if (_mainView && InboxPm::instance)
        InboxPm::instance->setNewMessagesNotificationEnabled(true);
}
