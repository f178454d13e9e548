/*
 * Lets every cell show its own symbol and adds a button that uncovers the whole card. Both ways to
 * end the card meet in finishCard(): the base class calls it after the deciding touch, and the
 * button calls it directly. _isScratchedAtOnce tells the two apart and decides on the first pause
 * and on the animation of the remaining cells.
 */
#include "ui/minigame/scratcher/ScratcherScratchAllMiniGameTask.h"

#include "common/gui/SmartButton.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"

void ScratcherScratchAllMiniGameTask::initOwnControls()
{
    _scratchAllButton =
        _mainView->fishSmartButton("scratchAllButton", {this, &ScratcherScratchAllMiniGameTask::onScratchAllClicked});
    if (_scratchAllButton)
        _scratchAllButton->mouseOver()->add(this, [this] { _sounds->play("SymbolOver"); });
    _legend = make<ScratcherLegend>(_mainView, _data);
    _legend->init();
}

// No name is passed, so the cell keeps the symbol that symbolsOrder has at its index.
void ScratcherScratchAllMiniGameTask::uncover(Ref<ScratcherSymbol> cell) { cell->getRevealSymbolTask()->execute(); }

void ScratcherScratchAllMiniGameTask::onScratchAllClicked()
{
    _sounds->play("ScratchAllClicked");
    // Must be set before finishCard(), which reads it while it builds the sequence.
    _isScratchedAtOnce = true;
    finishCard();
}

void ScratcherScratchAllMiniGameTask::finishCard()
{
    if (_scratchAllButton) {
        _scratchAllButton->setResponsive(false);
        // Keeps the button from starting the ending a second time.
        _scratchAllButton->clicked()->remove(this, &ScratcherScratchAllMiniGameTask::onScratchAllClicked);
    }
    disableCells();
    auto steps = createSteps();
    // After a touch, the reveal of the last cell gets time to play. After a click on the button,
    // no cell has just been uncovered.
    if (!_isScratchedAtOnce)
        steps->appendFrameDelay(900);
    steps->appendMethod({_sounds, &MiniGameSounds::play}, {"OnMatch"});
    steps->appendTask(madeLater({this, &ScratcherScratchAllMiniGameTask::uncoverTheRest}));
    steps->appendFrameDelay(200);
    appendEnding(*steps);
    steps->execute();
}

Ref<ITask> ScratcherScratchAllMiniGameTask::uncoverTheRest()
{
    auto all = make<TaskRace>();
    if (_scratchAllButton)
        all->appendClipPlay(_scratchAllButton->raraClip(), "#Hide");
    for (auto cell : _cells)
        if (!cell->revealed())
            all->appendTask(_isScratchedAtOnce ? cell->getRevealSymbolTask() : cell->getRevealNonPickedSymbolTask());
    return all;
}

void ScratcherScratchAllMiniGameTask::onCollectButtonClicked()
{
    if (notifyAspect<"ScratcherScratchAllMiniGameTask.onCollectButtonClicked">(this))
        return;
    if (_mainView->getClientProperty("coinsLauncher", true).toBoolean())
        return flyCoinsAndComplete();
    // No coins fly to the top bar, so the displayed balance has to be updated here.
    UserPm::instance->updateVisualBalanceFromModel();
    onScratcherComplete();
}
