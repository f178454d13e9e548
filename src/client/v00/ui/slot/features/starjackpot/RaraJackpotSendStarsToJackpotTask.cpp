/*
 * Collects the star indicators from the reel symbols, moves them to the stage and flies each to
 * the jackpot's score bar in a sequence of its own. The settings of both parts of the flight come
 * from the first indicator's clip and apply to all stars. Completion is reported by a timer from
 * those settings and doesn't depend on the flights, so arrival and cleanup may follow later. The
 * arrival, a five-second limit and the end of the room can each end the show, and a null _flights
 * tells the limit that the arrival was already handled.
 */
#include "v00/ui/slot/features/starjackpot/RaraJackpotSendStarsToJackpotTask.h"

#include "common/gui/DisplayObjectMover.h"
#include "common/gui/GuiUtils.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/tweens/EasingMethod.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/starjackpot/RaraJackpotData.h"
#include "platform/tween/Tween.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotConfiguration.h"
#include "v00/ui/slot/features/starjackpot/StarsJackpotReelSymbolDecorator.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/starjackpot/RaraJackpotDataView.h"
#include "v00/ui/slot/starjackpot/RaraJackpotParts.h"
#include "v00/ui/slot/starjackpot/SlotRoomRaraJackpotPm.h"

using Decorator = StarsJackpotReelSymbolDecorator;

// NaN has to be caught here, because it would spread through the sums and products made from these
// settings, such as a star's x plus "deltaX".
double RaraJackpotSendStarsToJackpotTask::numberOf(const Value& settings, const char* key)
{
    double number = FireJackpotConfiguration::entryOf(settings, key).toNumber();
    return std::isnan(number) ? 0 : number;
}

static Ref<ISlotMainStage> mainStage() { return SlotRoomManager::instance->slotMainStage(); }

bool RaraJackpotSendStarsToJackpotTask::wantsToStart(Ref<ExecutionContext>)
{
    if (!SlotRoomRaraJackpotPm::instance->isJackpotActive())
        return false;
    auto result = SlotMachinePm::instance->roomState()->getCurrentSpinResult();
    // Stored for executeImpl(), which uses it without a check, so this method must have returned
    // true before the task is executed.
    _feature = result ? result->feature<RaraJackpotSpinResultFeature>() : nullptr;
    return bool(_feature);
}

void RaraJackpotSendStarsToJackpotTask::executeImpl(Ref<ExecutionContext>)
{
    for (auto& cell : presentIn(_feature->getSymbolLocations())) {
        auto symbol = SlotRoomManager::instance->slotReelsManager()->getReelSymbol(cell);
        auto indicator = symbol ? as<RaraClip>(symbol->getChildByName(Decorator::INDICATOR_NAME)) : nullptr;
        // A symbol that is found through more than one location gives its star once; otherwise two
        // flights would pull at the same clip.
        if (indicator && !_indicators->contains(indicator))
            _indicators->push(indicator);
    }
    // The local reference keeps the race usable if it completes inside execute() and
    // onStarsArrived() clears _flights.
    auto flights = _flights = make<TaskRace>();
    if (!_indicators->isEmpty()) {
        _firstLeg = _indicators->first()->getClientProperty("json_tween1_configuration");
        _secondLeg = _indicators->first()->getClientProperty("json_tween2_configuration");
        // This timer isn't cleared when the stars arrive. It then finds _flights null and just
        // removes indicators that are left.
        invokeLaterInRoom({this, &RaraJackpotSendStarsToJackpotTask::onTimeIsUp}, 5000);
        // The stars are on the stage, which continues to exist after the room.
        SlotRoomSignals::instance->roomDestroying()->add(this, &RaraJackpotSendStarsToJackpotTask::removeIndicators);
        RaraJackpotRoomSounds::instance()->StarsFlying->play();
    }
    Point target = mainStage()->raraJackpotDataView()->scoreBar()->getReelSymbolRaraGhostTarget();
    for (int index = 0; index < _indicators->size(); ++index) {
        // Comes before createFlight(), which takes the star's x and y as the start of its path;
        // these depend on the parent.
        DisplayObjectMover::moveToStage(_indicators[index]);
        flights->appendTask(createFlight(index, target));
    }
    flights->getCompleteSignal()->addOnce(this, &RaraJackpotSendStarsToJackpotTask::onStarsArrived);
    flights->execute();
    // A "completeInSecs" of 1.5 completes the task after 1500 ms. If the entry is missing, the
    // delay is 0.
    invokeLaterInRoom({this, &RaraJackpotSendStarsToJackpotTask::dispatchComplete},
        toInt32(numberOf(_firstLeg, "completeInSecs") * 1000));
}

Ref<ITask> RaraJackpotSendStarsToJackpotTask::createFlight(int index, Point target)
{
    auto star = _indicators[index];
    auto leg = [&](const Value& settings, std::vector<Tween::Goal> goals) {
        // An ease function that isn't known leaves the tween with the default easing.
        auto easing = EasingMethod::from(FireJackpotConfiguration::entryOf(settings, "easeFunction").to<Text>());
        return Tween::to(star, numberOf(settings, "durationSeconds"), std::move(goals),
            easing ? Easing{easing->tweenFunction()} : Easing{});
    };
    double x = star->x(), y = star->y();
    auto tasks = make<TaskSequence>();
    // Staggers the stars by their index: with 0.2 seconds they wait 0, 200 and 400 ms.
    tasks->appendDelay(toInt32(numberOf(_firstLeg, "delayBeforeStartInSecs") * 1000 * index));
    tasks->appendClipPlay(star, "#Start");
    // Also grows with the index, so the gaps widen. With 0.1 seconds here, the third star waits
    // another 200 ms after its "#Start".
    tasks->appendDelay(toInt32(numberOf(_firstLeg, "delayAfterStartInSecs") * 1000 * index));
    tasks->appendTween(
        leg(_firstLeg, {{"x", x + numberOf(_firstLeg, "deltaX")}, {"y", y + numberOf(_firstLeg, "deltaY")}}));
    // A missing entry or 0 becomes 1, so that "#End" waits for the whole tween; a smaller fraction
    // lets it begin during the flight.
    double goesOnAt = numberOf(_secondLeg, "completeAtProgress");
    // The middle point bends the path upwards. It is taken from the star's first position, not
    // from the end of the first part: from (100, 500) to (300, 100) it is (200, 200), 100 above
    // the straight line's middle.
    tasks->appendTween(
        leg(_secondLeg, {{"x", target.x, {(x + target.x) / 2}}, {"y", target.y, {(y + target.y) / 2 - 100}}}),
        goesOnAt > 0 ? goesOnAt : 1);
    tasks->appendClipPlay(star, "#End");
    return tasks;
}

void RaraJackpotSendStarsToJackpotTask::onStarsArrived()
{
    DestroyUtils::destroy(std::exchange(_flights, nullptr));
    // The stars stay for two more seconds after their arrival, unless the limit or the end of the
    // room removes them sooner.
    invokeLaterInRoom({this, &RaraJackpotSendStarsToJackpotTask::removeIndicators}, 2000);
    if (SlotRoomManager::instance)
        mainStage()->raraJackpotDataView()->onSendStarsToJackpotCompleted();
}

void RaraJackpotSendStarsToJackpotTask::onTimeIsUp()
{
    // Continues as if the stars had arrived, because the player's score would otherwise never be updated.
    if (_flights)
        onStarsArrived();
    removeIndicators();
}

// May run several times, from timers and from the room's signal. After the first run the list is
// empty and _flights is null, so a repeat finds nothing to remove.
void RaraJackpotSendStarsToJackpotTask::removeIndicators()
{
    DestroyUtils::destroy(std::exchange(_flights, nullptr));
    for (auto indicator : _indicators)
        indicator->removeFromParent();
    _indicators->clear();
    if (auto destroying = SlotRoomSignals::instance->roomDestroying())
        destroying->remove(this, &RaraJackpotSendStarsToJackpotTask::removeIndicators);
}
