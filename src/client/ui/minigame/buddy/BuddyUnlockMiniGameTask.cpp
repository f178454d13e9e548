/*
 * Plays the reveal of a new buddy and puts that buddy into the player's team. setMiniGameData has
 * to come first, because initImpl takes the buddy from _data and getPakUrls asks it for the pak
 * list. startGameImpl then queues the steps, in which the grant comes before the collect button.
 * Bad data leads to a branch that plays no clip and grants nothing, yet both branches end in
 * dispatchComplete, so the game always finishes its queue the same way.
 */
#include "ui/minigame/buddy/BuddyUnlockMiniGameTask.h"

#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tasks/SignalBasedTask.h"
#include "common/tasks/TaskSequence.h"
#include "data/buddy/Buddy.h"
#include "data/buddy/BuddyTeam.h"
#include "data/minigame/BuddyMiniGameData.h"
#include "data/minigame/MiniGameData.h"
#include "platform/events/Event.h"
#include "platform/log/Log.h"
#include "pm/buddy/BuddyTeamPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/minigame/buddy/MirtazChestMiniGameTask.h"
#include "ui/mirtaz/BuddyPopups.h"
#include "ui/mirtaz/BuddyView.h"

static constinit Log logger(BuddyUnlockMiniGameTask::record);

void BuddyUnlockMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<BuddyUnlockMiniGameData>(data); }
Ref<MiniGameData> BuddyUnlockMiniGameTask::gameData() { return _data; }

Ref<List<Text>> BuddyUnlockMiniGameTask::getPakUrls()
{
    // Until initImpl has set _buddy, the list lacks the pak with the buddy's animation.
    auto urls = _data->pakUrls();
    if (_buddy)
        urls->push(_buddy->animationPakUrl);
    return urls;
}

void BuddyUnlockMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("Buddy_Unlock_Mini_Game");
    _buddy = _data->buddy;
}

void BuddyUnlockMiniGameTask::startGameImpl()
{
    auto steps = createSteps();
    if (_data->hasError() || !_buddy) {
        Text error = _data->hasError() ? _data->error : Text("There is no buddy to unlock");
        logger.error("{0}", error);
        _mainView->setVisible(false);
        // Other players get no popup: the error is just logged, and the steps run on to
        // dispatchComplete.
        if (auto notice = ApplicationPm::isDevModeOrTestPlayer() ? DebugMessagePopup::showSmallPopup(error) : nullptr)
            steps->appendTask(make<SignalBasedTask>(notice->getCompleteSignal()));
        // The popup isn't on the stage yet, and couldn't be closed now.
        steps->appendFrameDelay(1);
    } else {
        auto view = make<BuddyView>(_buddy);
        view->init(_mainView->fishRaraClip("unlockedBuddyView"));
        view->replaceAnimationClip(_buddy->createAnimationClip());
        // Kept on the clip so that onPlayDance can get the view back from the event's target.
        _mainView->putClientProperty("$view", view);
        _mainView->addEventListener("play_dance", {this, &BuddyUnlockMiniGameTask::onPlayDance});

        steps->appendClipPlay(_mainView, "#Introduction");
        steps->appendFrameDelay(1000);
        // Granted before the popup and the click on "collectButton", so the buddy doesn't depend
        // on that click.
        steps->appendMethod({this, &BuddyUnlockMiniGameTask::grant});
        steps->appendTask(ReplaceStrongerBuddyPopup::createFutureTask(
            _buddy, {this, [this] { keepLoaded(_buddy->animationPakUrl); }}));
        steps->appendTask(clickOn("collectButton"));
        steps->appendClipPlay(_mainView, "#Hide");
    }
    steps->appendMethod({this, &BuddyUnlockMiniGameTask::dispatchComplete});
    steps->execute();
}

void BuddyUnlockMiniGameTask::onPlayDance(Ref<Event> event)
{
    if (auto view = as<RaraClip>(event->target())->getClientProperty("$view").as<BuddyView>())
        view->playAnimationTaskAndIdle("BigWin");
}

void BuddyUnlockMiniGameTask::grantImpl()
{
    auto team = BuddyTeam::team;
    auto buddy = _data->buddy;
    if (_data->hasError() || !buddy || !team)
        return;
    // A buddy already in the team under this programName is updated in place, which avoids a
    // second entry.
    if (team->getBuddyByProgramName(buddy->programName))
        team->updateBuddy(buddy);
    else
        team->mirtaz->push(buddy);
    // Dispatched last, so that listeners find the team already changed.
    BuddyTeamPm::instance->buddyUpdated->dispatch(buddy);
}
