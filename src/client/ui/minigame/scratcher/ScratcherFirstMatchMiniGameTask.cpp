/*
 * Deals out the symbols of symbolsOrder one by one, first to the cells that the player touches and
 * then to the untouched ones. Both draw on the same counter, _revealCount, so the order continues
 * where the player stopped. The base class calls uncover() for a touched cell and finishCard()
 * when the card is over.
 */
#include "ui/minigame/scratcher/ScratcherFirstMatchMiniGameTask.h"

#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "data/minigame/DecidedMiniGameData.h"
#include "starpak/ui/RaraClip.h"

using Card = ScratcherMiniGameTask;

void ScratcherFirstMatchMiniGameTask::initOwnControls()
{
    if (auto panels = _mainView->fishRaraClip("winPanels")) {
        _legend = make<ScratcherLegend>(panels, _data, "winPanel_");
        _legend->init();
    }
    _idleAnimations = make<ScratcherIdleAnimationManager>(_cells);
    _idleAnimations->start();
}

void ScratcherFirstMatchMiniGameTask::uncover(Ref<ScratcherSymbol> cell)
{
    // The index counts reveals, not cells: if cell 5 is touched first, it shows symbolsOrder[0].
    cell->getRevealSymbolTask(_data->symbolsOrder[_revealCount++])->execute();
}

void ScratcherFirstMatchMiniGameTask::finishCard()
{
    disableCells();
    // The property is in seconds, so the default of 1 gives a pause of 1000.
    int pause = toInt32(_mainView->getClientProperty("delayAfterLastSymbolClicked", 1).toNumber() * 1000);
    auto steps = createSteps();
    steps->appendMethod({this, &ScratcherFirstMatchMiniGameTask::stopIdleAnimations});
    steps->appendFrameDelay(pause);
    steps->appendMethod({_sounds, &MiniGameSounds::play}, {"OnMatch"});
    // Made only when this step is due, because uncoverTheRest() marks the cells as revealed as
    // soon as it is called.
    steps->appendTask(madeLater({this, &ScratcherFirstMatchMiniGameTask::uncoverTheRest}));
    steps->appendFrameDelay(pause);
    appendEnding(*steps);
    steps->execute();
}

void ScratcherFirstMatchMiniGameTask::stopIdleAnimations()
{
    if (!notifyAspect<"ScratcherScratchAllMiniGameTask.stopIdleAnimations">(this) && _idleAnimations)
        _idleAnimations->stop();
}

Ref<ITask> ScratcherFirstMatchMiniGameTask::uncoverTheRest()
{
    auto all = make<TaskRace>();
    for (auto cell : _cells)
        if (!cell->revealed())
            all->appendTask(cell->getRevealNonPickedSymbolTask(_data->symbolsOrder[_revealCount++]));
    return all;
}

void ScratcherFirstMatchMiniGameTask::onCollectButtonClicked()
{
    if (!notifyAspect<"ScratcherFirstMatchMiniGameTask.onCollectButtonClicked">(this))
        flyCoinsAndComplete();
}

void ScratcherFirstMatchMiniGameTask::destroy()
{
    Card::destroy();
    _idleAnimations = DestroyUtils::destroy(_idleAnimations);
}
