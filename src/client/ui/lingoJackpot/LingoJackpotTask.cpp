/*
 * Builds a sequence for one jackpot: indicators fly from the reels to the symbol clips of the
 * view, they are removed, and the view takes over the new data. After a win, the win animation,
 * the mini-game or popup, and the reset of the view follow. The indicators in flight are kept in
 * _flying, so that both the sequence and cancel can take them off the stage.
 */
#include "ui/lingoJackpot/LingoJackpotTask.h"

#include "common/gui/DisplayObjectMover.h"
#include "common/gui/GuiUtils.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/lingojackpot/LingoJackpotData.h"
#include "data/lobby/RoomState.h"
#include "platform/tween/Tween.h"
#include "starpak/definition/RaraPak.h"
#include "ui/lingoJackpot/LingoJackpotClips.h"
#include "ui/lingoJackpot/LingoJackpotReelSymbolDecorator.h"
#include "ui/lingoJackpot/LingoJackpotView.h"
#include "ui/lingoJackpot/LingoJackpotViewManager.h"
#include "ui/lingoJackpot/LingoJackpotWinPopup.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"

using View = LingoJackpotView;
using Decorator = LingoJackpotReelSymbolDecorator;

static void playSoundOf(Ref<LingoJackpotData> jackpot, const char* name)
{
    if (auto pak = pakOfLingoJackpot(jackpot))
        pak->playSound(Text("com.orvanta.lingojackpot.sounds.") + name);
}

LingoJackpotTask::LingoJackpotTask(Ref<LingoJackpotData> jackpotData)
    : _jackpotData(jackpotData), _view(LingoJackpotViewManager::instance->getView(jackpotData->id))
{
}

// Compares the data objects themselves, not their contents. View::show stores the object it is
// given, so the same object is not presented twice.
bool LingoJackpotTask::wantsToStart(Ref<ExecutionContext>) { return _view && _view->jackpotData() != _jackpotData; }

void LingoJackpotTask::executeImpl(Ref<ExecutionContext>)
{
    auto tasks = _tasks = make<TaskSequence>();
    tasks->setSkipsFailures(true);
    // createFlights runs right here, while the sequence is being built. The indicators leave the
    // reels and the sound starts before the first task is executed.
    tasks->appendTask(createFlights());
    tasks->appendMethod({this, &LingoJackpotTask::removeFlying});
    // The new counts appear only now, when the symbols have arrived. The steps after a win rely on
    // the view having this data.
    tasks->appendMethod({_view, &View::show, _jackpotData});
    if (_jackpotData->hasBeenWon())
        appendWin(tasks);
    tasks->getCompleteSignal()->addOnce(this, &LingoJackpotTask::dispatchComplete);
    tasks->execute();
}

Ref<ITask> LingoJackpotTask::createFlights()
{
    auto flights = make<TaskRace>();
    auto result = SlotMachinePm::instance->roomState()->getCurrentSpinResult();
    auto feature = LingoJackpotSpinResultFeature::searchSpindResult(result, _jackpotData->id);
    // Locations and names are parallel lists that can differ in length, so the loop ends with the
    // shorter one.
    for (int i = 0;
        feature && feature->symbolNames && i < std::min(feature->symbolCount(), feature->symbolNames->size()); ++i) {
        auto symbol = SlotRoomManager::instance->slotReelsManager()->getReelSymbol(feature->getSymbolLocation(i));
        auto indicator = symbol ? symbol->getChildByName(Decorator::indicatorNameOf(_jackpotData->id)) : nullptr;
        auto target = _view->findSymbolClip(feature->symbolNames[i]);
        // Such a symbol just doesn't fly. It still counts, because View::show takes the totals
        // from the jackpot's data and not from the flights.
        if (!indicator || !target || !target->stage())
            continue;
        DisplayObjectMover::moveToStage(indicator);
        // Both rectangles are measured in the indicator's new parent, so this must come after the
        // move to the stage.
        Rectangle from = indicator->getBounds(indicator->parent()), to = target->getBounds(indicator->parent());
        // Moves the centre of the indicator onto the centre of the target, wherever its
        // registration point is. With x = 110, from.x = 100, from.width = 40, to.x = 300 and
        // to.width = 60, x becomes 110 + 200 + 10 = 320. The centre goes from 120 to 330, which is
        // the same shift of 210.
        double x = indicator->x() + to.x - from.x + (to.width - from.width) / 2;
        double y = indicator->y() + to.y - from.y + (to.height - from.height) / 2;
        // The delay grows with the number of indicators already flying: 0, 0.15, 0.3 and so on.
        // Skipped symbols leave no gap, because the list and not the loop index is counted.
        flights->appendTween(
            Tween::to(indicator, 0.5, {{"x", x}, {"y", y}}, {Easing::backIn})->delay(0.15 * _flying->size()));
        _flying->push(indicator);
    }
    if (!_flying->isEmpty())
        playSoundOf(_jackpotData, "Collect");
    return flights;
}

// Clears the list as well, so a cancel after the regular removal finds nothing left to remove.
void LingoJackpotTask::removeFlying()
{
    for (auto indicator : _flying)
        indicator->removeFromParent();
    _flying->clear();
}

void LingoJackpotTask::appendWin(Ref<TaskSequence> tasks)
{
    // The clip is looked up when this step runs, not when the sequence is built. The view can end
    // during the flights.
    tasks->appendAsyncTask({this, [this]() -> Ref<ITask> {
                                playSoundOf(_jackpotData, "Win");
                                // A view that has ended must not be shown again, and clips don't play outside the
                                // stage.
                                auto clip = _view->mainView();
                                return make<ClipPlayTask>(
                                    clip && clip->visible() && clip->stage() ? clip : nullptr, "#Win");
                            }});
    if (_jackpotData->hasMiniGameData())
        tasks->appendTask(MiniGameTaskFactory::createMiniGamePopupOrTask("LingoJackpot", _jackpotData->miniGameData));
    else
        tasks->appendTask(make<LingoJackpotWinPopup>(_jackpotData));
    // Comes last, so the completed symbols and the prize that was won stay visible until the
    // mini-game or popup is over.
    tasks->appendMethod({_view, &View::beginAnew});
}

void LingoJackpotTask::cancel()
{
    // The sequence goes first, so that no later step runs. The indicators are on the stage by now
    // and wouldn't disappear with the reels, so they are removed here.
    DestroyUtils::destroy(std::exchange(_tasks, nullptr));
    removeFlying();
}
