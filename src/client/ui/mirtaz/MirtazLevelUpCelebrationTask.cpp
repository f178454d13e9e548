/*
 * Celebrates a completed buddy challenge and credits its rewards. executeImpl() loads the clip
 * package, buildView() fills and places the view, and run() plays a sequence: introduction, wait
 * for the collect button, crediting. If the package fails or the task is cancelled, the rewards
 * are credited without that sequence; all these ways go through payOut(), which pays only once.
 * `_loading` is set only while the package is awaited, and whoever empties it through
 * takeLoading() decides how loading ends. Touches and clicks on the connect button are reported
 * along the way.
 */
#include "ui/mirtaz/MirtazLevelUpCelebrationTask.h"
#include "com/kelvark/GreenThreadManager.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/DisplayObjectMover.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/StageLayer.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/retry/RetryManager.h"
#include "common/sound/GameSoundMixer.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/tasks/ExecutionContext.h"
#include "common/tasks/SignalBasedTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/buddy/Buddy.h"
#include "data/buddy/BuddyChallenge.h"
#include "data/buddy/BuddyTeam.h"
#include "data/redshift/RedshiftEvent.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "modules/DeviceHelpers.h"
#include "platform/display/OnStage.h"
#include "platform/display/Touch.h"
#include "pm/BulkRedshiftEventSender.h"
#include "pm/buddy/SlotRoomBuddyPm.h"
#include "services/facebook/FacebookService.h"
#include "starpak/ui/RaraClip.h"
#include "ui/mirtaz/BuddyRoomViews.h"
#include "ui/mirtaz/MirtazHelpers.h"

constexpr auto kEventName = "Mirtaz_New_Level_Up.E03_Celebration";
// The phase number is appended to the event name, so the introduction is measured as
// "Mirtaz_New_Level_Up.E03_Celebration10". Touch reports carry the same number.
constexpr int kLoading = 0, kIntroduction = 10, kWaiting = 11, kCrediting = 12;

MirtazLevelUpCelebrationTask::MirtazLevelUpCelebrationTask(
    Ref<BuddyChallenge> completedChallenge, Ref<BuddyChallengeLevelUp> levelUpData)
    : _challenge(completedChallenge), _levelUp(levelUpData)
{
}

// Decides whether "level_up_da" is hidden and whether the collect button moves to its second
// location. It applies to level numbers 0 and 1, which the view shows as 1 and 2.
bool MirtazLevelUpCelebrationTask::isEarlyLevel() const { return _challenge->levelNumber <= 1; }

void MirtazLevelUpCelebrationTask::executeImpl(Ref<ExecutionContext>)
{
    logStart(kLoading);
    _loading = make<RaraPakAvailabilityTask>(BuddyTeam::levelUpPakUrl(), AvailabilityLevel::GPU)
                   ->applyAsyncRead(GreenThreadPriority::High);
    _loading->registerRetry(RetryType::PromptWithCancel, "MirtazLevelUpCelebrationTask",
        {this, &MirtazLevelUpCelebrationTask::onRetryResponse});
    // Both signals must be connected before execute(), since the package may be ready at once and
    // the completion would otherwise be missed.
    _loading->getCompleteSignal()->addOnce(this, &MirtazLevelUpCelebrationTask::buildView);
    _loading->getErrorSignal()->addOnce(this, &MirtazLevelUpCelebrationTask::onPackageFailed);
    // Before execute(): if the package is already loaded, it builds the view at once.
    logEnd(kLoading);
    _loading->execute();
}

void MirtazLevelUpCelebrationTask::onRetryResponse(Ref<RetryResponse> response)
{
    // Any other answer changes nothing here: the task goes on waiting for the signals of
    // `_loading`.
    if (response->cancel)
        onPackageFailed();
}

// Ends the retry session, which would otherwise keep this object and its view alive.
Ref<ITask> MirtazLevelUpCelebrationTask::takeLoading()
{
    if (_loading)
        RetryManager::unregisterFromSession(
            _loading->retryId(), {this, &MirtazLevelUpCelebrationTask::onRetryResponse});
    // Leaves null behind, so a later caller can see that loading has already ended.
    return std::exchange(_loading, nullptr);
}

// The server has paid the rewards, so they are credited without the celebration.
void MirtazLevelUpCelebrationTask::onPackageFailed()
{
    // Both the error signal and a cancelled retry prompt lead here. The second one finds no
    // loading task and returns, so completion isn't dispatched twice. As `_loading` is already
    // empty when cancel() runs, a signal raised by it would do no harm either.
    auto loading = takeLoading();
    if (!loading)
        return;
    loading->cancel();
    payOut();
    dispatchComplete();
}

void MirtazLevelUpCelebrationTask::buildView()
{
    // From here on a failure can no longer end the task, because onPackageFailed() finds nothing
    // to take.
    takeLoading();
    _view = GuiUtils::createClip("Mirtaz_Level_Up_Celebration");
    if (isEarlyLevel())
        ContainerUtils::hideObject(_view, "level_up_da");
    ContainerUtils::updateSmartTextFieldNumber(_view, "levelNumberLabel", _challenge->levelNumber + 1);
    fillRewards();
    auto leader = Buddy::getLeadingBuddy();
    ContainerUtils::updateSmartTextField(_view, "chapterNameLabel", leader ? leader->chapterName : nullptr);
    _collectButton = _view->fishSmartButton("collectButton");
    // The order matters: the panel's position is converted into the coordinates of the placed
    // view, and run() looks at `_connectButton`, which placeConnectPanel() sets.
    placeView();
    placeConnectPanel();
    // Places the panel again when the player connects or disconnects, so it disappears after a
    // successful connection. stopWatching() removes this listener.
    FacebookService::instance->connectionStateChangedSignal()->add(
        this, &MirtazLevelUpCelebrationTask::placeConnectPanel);
    run();
}

void MirtazLevelUpCelebrationTask::fillRewards()
{
    auto rewards = _view->fishRaraClip("rewards");
    if (!rewards)
        return;
    // Counts the rewards shown so far, which is also the index of the next free place. With 0
    // coins and 5 energy, the energy takes "reward_0" and the clip stops at "#Count_1"; with both,
    // coins take "reward_0", energy "reward_1", and it stops at "#Count_2".
    int count = 0;
    for (auto [label, amount] :
        {std::pair<const char*, double>{"#Reward_Coins", _levelUp->coins}, {"#Reward_Energy", _levelUp->energy}}) {
        // Written this way round, the test skips NaN as well as zero and negative amounts.
        if (!(amount > 0))
            continue;
        if (auto reward = ClipUtils::fishAndStop(rewards, Text("reward_") + count, label))
            ContainerUtils::updateSmartTextFieldNumber(reward, "valueLabel", amount);
        ++count;
    }
    rewards->gotoAndStopIfExists(Text("#Count_") + count);
}

void MirtazLevelUpCelebrationTask::placeView()
{
    if (auto room = SlotRoomBuddyView::instance)
        room->levelUpCelebrationHolder()->addChild(_view);
    else
        StageHelper::addChild(_view, StageLayer::Popup);
    fitToStage();
    if (introOnSlot)
        DisplayObjectMover::createWith(introOnSlot)->moveTo(_view);
    // Otherwise, the button could be out of reach.
    listenOnStage(_view, StageHelper::postResize(), {this, [this] {
                                                         fitToStage();
                                                         placeConnectPanel();
                                                     }});
}

void MirtazLevelUpCelebrationTask::fitToStage()
{
    // On a resize the previous move is undone first, so that the view is lifted anew from its
    // place in the room and not from the popup layer.
    if (_lift)
        _lift->restore();
    // A view that was lifted once is lifted again even if the room has gone since. Without a room
    // the view is already on the popup layer and is only centred: a virtual stage of 1024 x 768
    // puts it at 512, 384.
    if (_lift || SlotRoomBuddyView::instance)
        _lift = DisplayObjectMover::moveToStage(_view, StageLayer::Popup);
    else
        GuiUtils::setLocationXY(_view, StageHelper::virtualStageWidth() / 2., StageHelper::virtualStageHeight() / 2.);
}

void MirtazLevelUpCelebrationTask::placeConnectPanel()
{
    auto panel = _view->fishRaraClip("connectToFacebookPanel");
    if (!panel)
        return;
    // Level number 0 never shows the panel, connected or not. If it is hidden when the view is
    // built, `_connectButton` stays null and run() adds no step for it.
    panel->setVisible(!FacebookService::instance->isUserConnected() && _challenge->levelNumber > 0);
    if (!panel->visible())
        return;
    _connectButton = panel->fishSmartButton("connectToFacebookButton");
    // Takes the middle of the stage's lower edge, for example 512, 768 on a stage of 1024 x 768,
    // and converts it to the panel's parent. Only y is used. The result depends on where the view
    // lies, so this has to follow fitToStage().
    Point bottom{StageHelper::virtualStageWidth() / 2., double(StageHelper::virtualStageHeight())};
    panel->setY(StageHelper::virtualToLocal(panel->parent(), bottom).y);
}

void MirtazLevelUpCelebrationTask::run()
{
    LevelUpFpsHelper::start();
    StageHelper::stage()->addEventListener("touch", {this, &MirtazLevelUpCelebrationTask::onTouch});
    GameSoundMixer::instance()->requestPause(GameSoundMixerSource::BuddyChallengeCompletedMessageOnReels);
    if (isEarlyLevel())
        TimeoutHelper::invokeLater({this, &MirtazLevelUpCelebrationTask::moveCollectButton}, 200);

    // The steps run one after another, and each phase is enclosed by logStart() and logEnd() to
    // measure it.
    _tasks = make<TaskSequence>();
    _tasks->appendMethod({this, &MirtazLevelUpCelebrationTask::logStart, kIntroduction});
    _tasks->appendClipPlay(_view, "#Introduction");
    _tasks->appendMethod({this, &MirtazLevelUpCelebrationTask::logEnd, kIntroduction});

    _tasks->appendMethod({this, &MirtazLevelUpCelebrationTask::logStart, kWaiting});
    // The click is connected only after the introduction, so the connect button does nothing
    // before that.
    if (_connectButton)
        _tasks->appendMethod(
            {this, [this] { _connectButton->clicked()->add(this, &MirtazLevelUpCelebrationTask::connect); }});
    // Without a collect button there is nothing to wait for, and crediting follows the
    // introduction directly.
    if (_collectButton)
        _tasks->appendTask(make<SignalBasedTask>(_collectButton->clicked()));
    _tasks->appendMethod({this, &MirtazLevelUpCelebrationTask::logEnd, kWaiting});

    _tasks->appendMethod({this, &MirtazLevelUpCelebrationTask::logStart, kCrediting});
    _tasks->appendMethod({this, &MirtazLevelUpCelebrationTask::collect});
    _tasks->appendMethod({this, &MirtazLevelUpCelebrationTask::logEnd, kCrediting});
    // Comes after crediting, so touches are still reported during that phase, and before
    // completion is dispatched.
    _tasks->appendMethod({this, &MirtazLevelUpCelebrationTask::stopWatching});
    _tasks->getCompleteSignal()->addOnce(this, &MirtazLevelUpCelebrationTask::dispatchComplete);
    _tasks->execute();
}

void MirtazLevelUpCelebrationTask::moveCollectButton()
{
    if (auto button = _view->fishRaraClip("mainCollectBt"))
        button->gotoAndStopIfExists("secondLocation");
}

void MirtazLevelUpCelebrationTask::collect()
{
    // With a button, coins fly from it to the top bar, so the credit is made with Show::Later.
    // Without one there is no starting point for the flight, and the credit is made with
    // Show::AtOnce.
    payOut(_collectButton ? CoinLedger::Show::Later : CoinLedger::Show::AtOnce);
    if (_collectButton)
        CoinsLauncherHelper::moveCoinsToTopBar(_collectButton->raraClip());
}

void MirtazLevelUpCelebrationTask::payOut(CoinLedger::Show show)
{
    // The flag is set before anything is credited, so even a call made during the crediting can't
    // pay again. A cancel() after collect() therefore adds nothing.
    if (std::exchange(_isPaid, true))
        return;
    CoinLedger::credit(_levelUp->coins, _levelUp, show);
    SlotRoomBuddyPm::credit(_levelUp->energy, 0, _levelUp);
}

void MirtazLevelUpCelebrationTask::cancel()
{
    // A player who leaves before collecting still gets the rewards.
    payOut();
    stopWatching();
    endCallbacks(this);
    // `_loading` exists only before the view is built and `_tasks` only afterwards, so at most one
    // of the two has to be stopped.
    if (auto loading = takeLoading())
        loading->cancel();
    if (_tasks)
        _tasks->destroy();
}

void MirtazLevelUpCelebrationTask::dispose()
{
    GuiUtils::removeFromParent(_view);
    // Removed separately, because it is moved into the view only in placeView(), which doesn't run
    // if the package fails.
    GuiUtils::removeFromParent(introOnSlot);
}

// ---- Analytics ----

void MirtazLevelUpCelebrationTask::logStart(int phase)
{
    // Remembered for onTouch(). logEnd() leaves it as it is, so a touch between two phases counts
    // towards the one started last.
    _phase = phase;
    MirtazRedshiftEventsHelper::instance()->logStart(Text(kEventName) + phase, Ref(this));
}

void MirtazLevelUpCelebrationTask::logEnd(int phase)
{
    MirtazRedshiftEventsHelper::instance()->logEnd(Text(kEventName) + phase);
}

void MirtazLevelUpCelebrationTask::connect()
{
    // Reported before the connection flow starts, so the click is logged however the flow ends.
    report(make<RedshiftEvent>(Text(kEventName) + ".FBClick"));
    FacebookService::instance->getConnectToFacebookPopupsFlowTask()->execute();
}

void MirtazLevelUpCelebrationTask::onTouch(Ref<TouchEvent> event)
{
    for (auto touch : event->touches) {
        // Moves and other phases are left out, so a simple tap gives two events, one for its
        // beginning and one for its end.
        if (touch->phase() != TouchPhase::Began && touch->phase() != TouchPhase::Ended)
            continue;
        // The touch and the button's origin are both given in global coordinates, so they can be
        // compared to see whether a tap missed the button. The button part is absent if there is
        // none.
        Text places = "touch=" + GuiUtils::pointToText({touch->globalX(), touch->globalY()});
        if (auto button = _collectButton ? _collectButton->raraClip() : nullptr)
            places += " button=" + GuiUtils::pointToText(button->localToGlobal({}));
        // The order of the values tells them apart: a touch at level number 3 while waiting logs
        // the numbers 3 and 11, then the touch phase and the places.
        report(make<RedshiftEvent>(Text(kEventName) + ".Touch")
                ->logNumber(_challenge->levelNumber)
                ->logNumber(_phase)
                ->logString(touch->phase()->name())
                ->logString(places));
    }
}

void MirtazLevelUpCelebrationTask::report(Ref<RedshiftEvent> event)
{
    LevelUpFpsHelper::setOnNumber9(event);
    AppStartTime::setOnNumber10(event);
    BulkRedshiftEventSender::instance()->logEvent(event);
}

void MirtazLevelUpCelebrationTask::stopWatching()
{
    // The stage and the Facebook service outlive this task, so their listeners have to be removed
    // here, with the same object and method as when they were added. Both the normal end and
    // cancel() come through here.
    LevelUpFpsHelper::stop();
    StageHelper::stage()->removeEventListener("touch", {this, &MirtazLevelUpCelebrationTask::onTouch});
    FacebookService::instance->connectionStateChangedSignal()->remove(
        this, &MirtazLevelUpCelebrationTask::placeConnectPanel);
}
