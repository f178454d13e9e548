/*
 * Plays the activities of a player's journey in a slot room. The first task takes them from the
 * model and makes a step for each kind it knows; a sequence runs the steps and then completes the
 * task. Hints and indicators that are shown go into the lists of the room's view manager, where a
 * later removal finds an indicator by its program name. The room may change while packages load,
 * so the tasks check isRoomOpen before they touch those lists.
 */
#include "v00/ui/slot/playerjourney/PlayerJourneyPlayActivitiesTask.h"

#include "common/gui/ContainerUtils.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/playerjourney/PlayerJourneyActivityData.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "ui/common/ClipView.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "v00/ui/slot/playerjourney/PlayerJourneyViewManager.h"
#include "v00/ui/slot/playerjourney/SlotRoomPlayerJourneyPm.h"

static constinit Log logger(PlayerJourneyPlayActivitiesTask::record);

static Ref<RaraClip> holderNamed(const Text& name)
{
    return ContainerUtils::fishClip(ContainerUtils::virtualStage, name);
}

// The listener must be added before execute, because a sequence whose steps finish at once could
// otherwise complete unheard. Failed steps are skipped, so that one activity doesn't stop those
// after it.
static void runThenComplete(const Ref<TaskSequence>& steps, Function<void()> complete)
{
    steps->setSkipsFailures(true);
    steps->getCompleteSignal()->addOnce(complete);
    steps->execute();
}

void PlayerJourneyPlayActivitiesTask::executeImpl(Ref<ExecutionContext>)
{
    auto model = SlotRoomPlayerJourneyPm::instance;
    // Without a model or activities the task still completes, so that whatever waits for it can go
    // on.
    auto activities = presentIn(model ? model->takeActivities() : nullptr);
    if (activities.empty())
        return dispatchComplete();
    auto steps = make<TaskSequence>();
    for (auto& activity : activities) {
        if (auto hint = as<PlayerJourneyHintActivityData>(activity))
            steps->appendTask(make<PlayerJourneyHintActivityTask>(hint));
        else if (auto install = as<PlayerJourneyInstallIndicatorActivityData>(activity))
            steps->appendTask(make<PlayerJourneyInstallIndicatorActivityTask>(install, _restoreMode));
        else if (auto remove = as<PlayerJourneyRemoveIndicatorActivityData>(activity))
            steps->appendTask(make<PlayerJourneyRemoveIndicatorActivityTask>(remove->programName));
        else if (auto game = as<PlayerJourneyMiniGameActivityData>(activity))
            steps->appendTask(make<PlayerJourneyMiniGameActivityTask>(game));
    }
    runThenComplete(steps, {this, &PlayerJourneyPlayActivitiesTask::dispatchComplete});
}

PlayerJourneyActivityTask::PlayerJourneyActivityTask() : _views(PlayerJourneyViewManager::instance) {}

// Compares with the manager remembered when the task was made. A different manager, such as that
// of another room, counts as closed too, which keeps an old task away from the new lists.
bool PlayerJourneyActivityTask::isRoomOpen() const { return _views && _views == PlayerJourneyViewManager::instance; }

PlayerJourneyHintActivityTask::PlayerJourneyHintActivityTask(Ref<PlayerJourneyHintActivityData> activity)
    : _activity(std::move(activity))
{
}

void PlayerJourneyHintActivityTask::executeImpl(Ref<ExecutionContext>)
{
    logger.info("Playing PlayerJourney Hint Task. hintType={0}, pakUrl={1}", _activity->hintType, _activity->pakUrl);
    // Completes before the package is loaded, so the next activity doesn't wait for the hint,
    // which appears when showHint is called.
    dispatchComplete();
    ClipView::load(_activity->pakUrl, {this, &PlayerJourneyHintActivityTask::showHint});
}

void PlayerJourneyHintActivityTask::showHint()
{
    if (!isRoomOpen())
        return;
    auto type = _activity->hintType;
    auto hint = make<PlayerJourneyRoomHintView>(_activity->pakUrl);
    if (!hint->view())
        return logger.error("Couldn't create Hint Clip, Returning. hintType={0}, pakUrl={1}", type, _activity->pakUrl);
    // An activity without a type uses the holder for General.
    Text name = hint->holderName("$_PlayerJourneyHintHolder_" + (type ? type : PlayerJourneyHintType::General)->name());
    auto holder = holderNamed(name);
    if (!holder)
        return logger.warn("Couldn't Find Hint HolderhintType={0}, holderInstanceName={1}", type, name);
    // Kept so that dropHint can find the view again when it hides or the task is cancelled.
    _view = hint;
    hint->hiddenSignal()->addOnce(this, &PlayerJourneyHintActivityTask::dropHint);
    hint->putOnHolderAndShow(holder);
    _views->hintViews->push(hint);
}

void PlayerJourneyHintActivityTask::dropHint()
{
    // The view leaves the list before it is destroyed. If the room has changed, the lists are left
    // alone, but the view is still destroyed.
    if (_view && isRoomOpen())
        _views->hintViews->remove(_view);
    _view = DestroyUtils::destroy(_view);
}

void PlayerJourneyHintActivityTask::cancel()
{
    dropHint();
    AbstractTask::cancel();
}

PlayerJourneyInstallIndicatorActivityTask::PlayerJourneyInstallIndicatorActivityTask(
    Ref<PlayerJourneyInstallIndicatorActivityData> activity, bool restoreMode)
    : _activity(std::move(activity)), _restoreMode(restoreMode)
{
}

void PlayerJourneyInstallIndicatorActivityTask::executeImpl(Ref<ExecutionContext>)
{
    logger.info("Playing PlayerJourney Install Indicator Task. pakUrl={0}", _activity->pakUrl);
    if (!_activity->pakUrl)
        return dispatchComplete();
    auto steps = make<TaskSequence>();
    // The package comes first, because install makes its view from it.
    steps->appendTask(make<RaraPakAvailabilityTask>(_activity->pakUrl, AvailabilityLevel::GPU));
    steps->appendMethod({this, &PlayerJourneyInstallIndicatorActivityTask::install});
    runThenComplete(steps, {this, &PlayerJourneyInstallIndicatorActivityTask::dispatchComplete});
}

void PlayerJourneyInstallIndicatorActivityTask::install()
{
    if (!isRoomOpen())
        return;
    auto indicator = make<PlayerJourneyIndicatorView>(_activity->pakUrl, _activity->programName);
    if (!indicator->view())
        return logger.error("Couldn't create Indicator Clip, Returning. pakUrl={0}", _activity->pakUrl);
    Text name = indicator->holderName("$_PlayerJourneyIndicatorHolder");
    auto holder = holderNamed(name);
    if (!holder)
        return logger.warn("Couldn't Find Indicator. holderInstanceName={0}", name);
    indicator->putOnHolderAndShow(holder, _restoreMode);
    _views->indicatorViews->push(indicator);
}

void PlayerJourneyRemoveIndicatorActivityTask::executeImpl(Ref<ExecutionContext>)
{
    logger.info("Playing PlayerJourney Remove Indicator Task. programName={0}", _programName);
    // Takes the first indicator with this name, so if two were installed, one removal leaves the
    // second. With the room closed there is no list, and nothing is found.
    _view = firstIn(isRoomOpen() ? _views->indicatorViews : nullptr,
        [&](auto& indicator) { return indicator.programName == _programName; });
    if (!_view) {
        logger.info("Couldn't find indicator with programName={0}, exiting", _programName);
        return dispatchComplete();
    }
    // The indicator leaves the list before the task completes, because the next activity may remove another one with
    // the same name.
    _view->hiddenSignal()->addOnce(this, [this] { dropIndicator(), dispatchComplete(); });
    // Hiding starts only when the listener is in place; the task stays open until the view reports
    // that it is hidden.
    _view->hide();
}

void PlayerJourneyRemoveIndicatorActivityTask::dropIndicator()
{
    if (_view && isRoomOpen())
        _views->indicatorViews->remove(_view);
    _view = DestroyUtils::destroy(_view);
}

void PlayerJourneyRemoveIndicatorActivityTask::cancel()
{
    dropIndicator();
    AbstractTask::cancel();
}

PlayerJourneyMiniGameActivityTask::PlayerJourneyMiniGameActivityTask(Ref<PlayerJourneyMiniGameActivityData> activity)
    : _activity(std::move(activity))
{
}

void PlayerJourneyMiniGameActivityTask::executeImpl(Ref<ExecutionContext>)
{
    logger.info("Playing PlayerJourney MiniGame Indicator Task");
    auto steps = make<TaskSequence>();
    if (auto game = _activity->miniGameData)
        turn([&] { steps->appendTask(MiniGameTaskFactory::createMiniGamePopupOrTask("PlayerJourney", game)); });
    // The removal follows the game, so the indicator stays until that step is over. Its task is
    // made now and remembers the present manager; if the room changes during the game, it finds
    // nothing to remove.
    if (!_activity->indicatorProgramName.isNull())
        steps->appendTask(make<PlayerJourneyRemoveIndicatorActivityTask>(_activity->indicatorProgramName));
    runThenComplete(steps, {this, &PlayerJourneyMiniGameActivityTask::dispatchComplete});
}
