/*
 * Runs a mini-game from its start to its follow-ups, either in a popup that loads the art first,
 * or in an executor that uses a clip on the stage or no art. Both report the start to MiniGamePm,
 * listen for the game's completion, and then run the sequence from followUpsOf(). Both also end
 * the game through a dismiss() that takes effect once, and that tells the game whether it was cut
 * off before completing. In the popup, `_stage` decides what closing means: while loading, the
 * game still runs without art, and while playing, it is settled first.
 */
#include "ui/minigame/MiniGamePopup.h"

#include "ApplicationRestartHelper.h"
#include "com/kelvark/CoreUtils.h"
#include "common/ApplicationRestartSignal.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/TimeoutHelper.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/minigame/MiniGameData.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "gameBase/popups/RaraClipWaitingMessage.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/minigame/AbstractMiniGameTask.h"
#include "ui/minigame/MiniGamePm.h"
#include "ui/minigame/MiniGameTaskFactory.h"

static constinit Log logger(MiniGamePopup::record);

static Ref<TaskSequence> followUpsOf(IMiniGameTask& game, const std::function<bool()>& showsPopup)
{
    auto tasks = make<TaskSequence>();
    // A prize game that fails doesn't keep the popup after it from being shown.
    tasks->setSkipsFailures(true);
    // If the factory can't create a task for the prize, this game must still end.
    turn([&] {
        if (auto prize = game.prizedMiniGameData())
            tasks->appendTask(
                MiniGameTaskFactory::createMiniGamePopupOrTask("MiniGamePopup.prizedMiniGameData", prize));
    });
    // showsPopup() is asked last, so scripts are consulted only if there is a popup to show.
    if (auto data = game.gameData(); data && data->postMiniGamePopup && showsPopup())
        tasks->appendTask(make<DynamicAssetPopup>(data->postMiniGamePopup));
    return tasks;
}

static bool closesOnComplete(IMiniGameTask& game)
{
    auto data = game.gameData();
    // Without game data, or without the hint, the game closes when it completes.
    return !data || data->runtimeHints->getValue(AbstractMiniGameTask::CLOSE_POPUP_ON_COMPLETE, true).toBoolean();
}

// ---- MiniGamePopup ----

MiniGamePopup::MiniGamePopup(Ref<IMiniGameTask> miniGameTask) : _miniGameTask(miniGameTask)
{
    _waitingMessage = miniGameTask->gameData()->popupWaitingMessage;
    setRetryType(RetryType::Prompt);
}

void MiniGamePopup::prepareOnStageHolder(Ref<RaraClip> holder)
{
    setPopupContainer(holder);
    // The holder's own message replaces the one from the game data. The art can set the timeout of
    // its close button in milliseconds, and 10000 applies if it doesn't.
    if (RaraClipWaitingMessage::isWaitingMessage(holder))
        _waitingMessage =
            make<RaraClipWaitingMessage>(holder, holder->getClientProperty("closeButtonTimeoutMillis", 10000).toInt());
}

void MiniGamePopup::showImpl()
{
    // Reported before loading begins, so a task for unstarted games can't start this one a second
    // time.
    MiniGamePm::onStarted(_miniGameTask->gameData());
    if (notifyAspect<"MiniGamePopup.show.before">(this))
        return;
    if (Text programName = _miniGameTask->gameData()->programName; isNotBlank(programName))
        _waitingMessageClipId = "MiniGamePopup::" + programName;
    _stage = Stage::Loading;
    try {
        initOnRaraPaksInGpu(_miniGameTask->getPakUrls(), {this, &MiniGamePopup::init}, true);
    } catch (const std::exception& error) {
        // Once init() has moved the stage on, an error no longer means that loading failed, so it
        // goes to the caller.
        if (_stage != Stage::Loading)
            throw;
        errorLoadingPopup(Error::from(error).message());
    }
    notifyAspect<"MiniGamePopup.show.after">(this);
}

void MiniGamePopup::init()
{
    if (notifyAspect<"MiniGamePopup.init.before">(this)) {
        // A script has taken over: it plays the game and pays the prize.
        _stage = Stage::Completed;
        return;
    }
    _shouldClosePopupOnCloseKey = ApplicationPm::isDevModeOrTestPlayer();
    _miniGameTask->init();
    auto view = _miniGameTask->mainView();
    if (!view) {
        logger.info("The mini-game {0} has no view, and runs without art", _miniGameTask->gameData()->toString());
        // The stage is still Loading, which makes dispatchComplete() run the game without art.
        return closePopup();
    }
    // The stage, the property and the listeners are set before startGame(), because a game may
    // complete during that call.
    _stage = Stage::Playing;
    view->putClientProperty(AbstractMiniGameTask::POPUP_PROPERTY, Ref(this));
    _miniGameTask->getCompleteSignal()->addOnce(this, &MiniGamePopup::onMiniGameTaskCompleted);
    ApplicationRestartHelper::onNextRestart({this, &MiniGamePopup::onRestart});
    popup = view;
    if (notifyAspect<"MiniGamePopup.init.after">(this))
        return;
    downloadAssetsAhead();
    _miniGameTask->startGame();
}

void MiniGamePopup::downloadAssetsAhead()
{
    // Nothing waits for these downloads: the game starts right after they are launched. Files are
    // only brought to the disk here, for the games and popups that may follow.
    auto downloads = make<TaskRace>("MiniGamePopup.downloadAssetsAhead", 2);
    auto fetch = [&](const Ref<List<Text>>& urls) {
        for (Text url : urls)
            if (isNotBlank(url))
                downloads->appendTask(make<RaraPakAvailabilityTask>(url, AvailabilityLevel::Disk));
    };
    if (auto prize = _miniGameTask->prizedMiniGameData())
        fetch(prize->pakUrls());
    if (auto asset = _miniGameTask->gameData()->postMiniGamePopup)
        fetch(asset->pakNames());
    downloads->execute();
}

// A popup inside a container on the stage leaves the rest of the screen undimmed.
bool MiniGamePopup::shouldInstallDimmer() { return !_popupContainer && BaseMessagePopup::shouldInstallDimmer(); }

bool MiniGamePopup::ignoreHideAllPopupsRequest()
{
    // A completed game that plays on has already reported its completion, so a request to hide all
    // popups must not remove it.
    bool goesOnInBackground = _stage == Stage::Completed && !closesOnComplete(*_miniGameTask);
    return goesOnInBackground || BaseMessagePopup::ignoreHideAllPopupsRequest();
}

void MiniGamePopup::onMiniGameTaskCompleted()
{
    _stage = Stage::Completed;
    if (notifyAspect<"MiniGamePopup.onMiniGameTaskCompleted">(this))
        return;
    auto followUps = followUpsOf(*_miniGameTask, [this] { return shouldShowPostMiniGamePopup(); });
    if (followUps->hasTasks()) {
        // The follow-ups take over the signal that the caller listens to, and the popup gets a new
        // one. Closing the popup dispatches the new signal, which starts the follow-ups. When they
        // end, the caller's signal is dispatched, so the caller sees one task that lasts until the
        // end.
        followUps->setCompleteSignal(getCompleteSignal());
        setCompleteSignal(make<Signal<>>());
        getCompleteSignal()->addOnce(followUps, [followUps] { followUps->execute(); });
    }
    // Only a game without follow-ups may stay open. If there are any, the popup closes even when
    // the hint asks to keep it, because its closing is what starts them.
    if (followUps->isEmpty() && !closesOnComplete(*_miniGameTask)) {
        // The game goes on in the background.
        stopBeingModal();
        dispatchComplete();
    } else if (!isClosing())
        closePopup();
    notifyAspect<"MiniGamePopup.onMiniGameTaskCompleted.after">(this);
}

bool MiniGamePopup::shouldShowPostMiniGamePopup()
{
    // The popup is shown unless a script answers false.
    return notifyAspect<"MiniGamePopup.shouldShowPostMiniGamePopup", bool>(this).value_or(true);
}

// Closes the popup if its holder has been removed, because the game would never end otherwise. A view that is only
// being moved is back on the stage when closeIfOffStage() is called.
void MiniGamePopup::onRemovedFromStage()
{
    BaseMessagePopup::onRemovedFromStage();
    if (!isClosing())
        TimeoutHelper::invokeLater({this, &MiniGamePopup::closeIfOffStage}, 0);
}

void MiniGamePopup::closeIfOffStage()
{
    if (popup && !popup->stage() && !isClosing())
        closePopup();
}

void MiniGamePopup::cancel()
{
    // Leaves the Loading stage before the base class cancels. Otherwise dispatchComplete() would
    // take this for a popup that closed early, and would run the game without art.
    if (_stage == Stage::Loading)
        dismiss();
    BaseMessagePopup::cancel();
}

// Settles the game before the popup is hidden. The next screen may ask the server for the balance in the meantime,
// which already includes the prize.
void MiniGamePopup::beforeClosePopup()
{
    // Only a game in progress has something to settle here. A completed one is past that, and one
    // that is still loading is handled by dispatchComplete().
    if (auto game = as<AbstractMiniGameTask>(_miniGameTask); game && _stage == Stage::Playing)
        turn([&] { game->settle(); });
}

void MiniGamePopup::popupHidden() { dismiss(); }

// The popup isn't closed in the usual way, and its complete signal isn't dispatched.
void MiniGamePopup::onRestart()
{
    dismiss();
    endCallbacks(this);
    if (popup)
        turn([this] { doPrivateDispose(); });
}

void MiniGamePopup::dismiss()
{
    // The stage changes first, so a nested or repeated call returns at once. The old stage is kept
    // to tell the game whether it was interrupted.
    auto stage = std::exchange(_stage, Stage::Dismissed);
    if (stage == Stage::Dismissed)
        return;
    // The listeners go before the game is dismissed, so a completion signalled during that call
    // can't start the follow-ups.
    ApplicationRestartSignal::signal()->remove(this, &MiniGamePopup::onRestart);
    _miniGameTask->getCompleteSignal()->remove(this, &MiniGamePopup::onMiniGameTaskCompleted);
    AbstractMiniGameTask::dismiss(_miniGameTask, stage != Stage::Completed);
}

void MiniGamePopup::dispatchComplete()
{
    if (_stage != Stage::Loading)
        return BaseMessagePopup::dispatchComplete();
    // The popup was closed before the game could begin, but the player still gets the prize.
    _stage = Stage::Dismissed;
    if (auto game = as<AbstractMiniGameTask>(_miniGameTask))
        turn([&] { game->grant(); });
    auto withoutArt = make<MiniGameExecutor>(_miniGameTask, false);
    withoutArt->getCompleteSignal()->addOnce(this, &MiniGamePopup::dispatchComplete);
    withoutArt->execute();
}

// ---- MiniGameExecutor ----

MiniGameExecutor::MiniGameExecutor(Ref<IMiniGameTask> miniGameTask, bool hasView)
    : _miniGameTask(miniGameTask), _hasView(hasView)
{
}

void MiniGameExecutor::executeImpl(Ref<ExecutionContext>)
{
    MiniGamePm::onStarted(_miniGameTask->gameData());
    // Set before anything can fail or complete, since the error handler and cutShort() use it to
    // tell whether the game is still open.
    _isPlaying = true;
    _miniGameTask->getCompleteSignal()->addOnce(this, &MiniGameExecutor::onMiniGameTaskCompleted);
    ApplicationRestartHelper::onNextRestart({this, &MiniGameExecutor::dismiss});
    try {
        if (!_hasView)
            return _miniGameTask->executeWithoutPopup(this);
        _view = _miniGameTask->mainView();
        // A view that has left the stage since the task was created can't be played on, so the
        // game ends and the task completes at once.
        if (!_view->stage())
            return cutShort();
        _view->addEventListener("removedFromStage", {this, &MiniGameExecutor::onViewRemoved});
        _miniGameTask->init();
        _miniGameTask->startGame();
    } catch (const std::exception& error) {
        // The game has already completed, so the error comes from a listener of its complete signal.
        if (!_isPlaying)
            throw;
        logger.error(
            "Error playing a mini-game: {0}\n{1}", Error::from(error).message(), Error::from(error).stackText());
        cutShort();
    }
}

void MiniGameExecutor::onMiniGameTaskCompleted()
{
    // From here on dismiss() reports a finished game, and cutShort() no longer completes the task,
    // which is now left to the follow-ups.
    _isPlaying = false;
    auto followUps = followUpsOf(*_miniGameTask, [] { return true; });
    if (!_view || closesOnComplete(*_miniGameTask))
        dismiss();
    else // It plays on until it completes once more, or its view goes.
        _miniGameTask->getCompleteSignal()->addOnce(this, &MiniGameExecutor::dismiss);
    // Connected before execute(), because a sequence without tasks may complete immediately. A
    // game that plays on in the background doesn't delay this.
    followUps->getCompleteSignal()->addOnce(this, &MiniGameExecutor::dispatchComplete);
    followUps->execute();
}

// A view that is only being moved is back on the stage when endIfOffStage() is called.
void MiniGameExecutor::onViewRemoved() { TimeoutHelper::invokeLater({this, &MiniGameExecutor::endIfOffStage}, 0); }

void MiniGameExecutor::endIfOffStage()
{
    // The view is null if dismiss() ran between the event and this delayed call.
    if (_view && !_view->stage())
        cutShort();
}

void MiniGameExecutor::cutShort()
{
    // Read before dismiss() resets it. If a view disappears during play, the task completes here.
    // If it disappears after the game has completed, the game is only dismissed, and the
    // follow-ups complete the task.
    bool wasPlaying = _isPlaying;
    dismiss();
    if (wasPlaying)
        dispatchComplete();
}

// Ends the game without dispatching the complete signal.
void MiniGameExecutor::cancel() { dismiss(); }

void MiniGameExecutor::dismiss()
{
    // Completion, cancelling, a restart and the loss of the view all lead here, and only the first
    // has an effect.
    if (std::exchange(_isDismissed, true))
        return;
    ApplicationRestartSignal::signal()->remove(this, &MiniGameExecutor::dismiss);
    _miniGameTask->getCompleteSignal()->remove(this, &MiniGameExecutor::onMiniGameTaskCompleted);
    _miniGameTask->getCompleteSignal()->remove(this, &MiniGameExecutor::dismiss);
    AbstractMiniGameTask::dismiss(_miniGameTask, std::exchange(_isPlaying, false));
    // Cleared and unhooked before the removal, so that taking an owned view off the stage isn't
    // mistaken for losing it.
    if (auto view = std::exchange(_view, nullptr)) {
        view->removeEventListener("removedFromStage", {this, &MiniGameExecutor::onViewRemoved});
        if (ownsView)
            view->removeFromParent();
    }
}
