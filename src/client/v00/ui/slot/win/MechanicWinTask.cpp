/*
 * Shows payouts by moving the content of the winning symbols from the reels to the layer above
 * them, where their animations run in one TaskRace with a minimum delay and an optional extra
 * task. executeImpl sets this up. uninstall undoes it, whether the task ends by itself, is
 * cancelled, or the reels clear their win animations. _lifted and _painted record what has to be
 * undone, and a non-null _tasks means that there is something to undo. The classes at the end set
 * the task up for all payouts at once or for one at a time.
 */
#include "v00/ui/slot/win/MechanicWinTask.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/IPlayable.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/data/slot/SymbolFrameLabel.h"
#include "v00/ui/slot/AssetRole.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/PaylinesView.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"
#include "v00/ui/slot/reels/painters/WinAmountTicker.h"

// The minimum duration of the display, even if the symbols' animations are shorter.
static constexpr int kLeastDurationMs = 1000;
// Where the amount is displayed: the distance from the top of its cell, as a share of the cell's height.
static constexpr double kAmountPlace = 0.85;

static Ref<MechanicWinTask::Payouts> currentPayouts()
{
    auto result = SlotRoomManager::instance->currentRoomState()->getCurrentSpinResult();
    return result ? result->getPayoutSpinResultFeatures() : make<MechanicWinTask::Payouts>();
}

MechanicWinTask::MechanicWinTask(Ref<Payouts> payouts, Ref<IPaylinesView> paylines, ExtraTaskSource extraTask)
    : _paylines(std::move(paylines)), _payouts(std::move(payouts)), _extraTask(std::move(extraTask))
{
}

void MechanicWinTask::executeImpl(Ref<ExecutionContext>)
{
    auto payouts = _payouts ? _payouts : currentPayouts();
    // The local reference keeps the race alive until the end of this method, even if it completes
    // within execute() and uninstall() clears _tasks.
    auto tasks = _tasks = make<TaskRace>();
    _reels = SlotRoomManager::instance->slotReelsManager();
    // The layer is removed then, together with the symbols' clips if they weren't moved back.
    _reels->clearingPreviousWinAnimations()->add(this, &MechanicWinTask::uninstall);
    if (dimsReels)
        _reels->installDimmer();
    showLines(payouts);
    for (auto payout : payouts)
        if (auto cells = payout->getSymbolLocations())
            for (auto cell : cells)
                showSymbol(cell);
    // Only the first payout gets an amount, which suits the tasks from the factory below: they
    // hold a single payout.
    if (showsAmount)
        showAmount(payouts->first());

    tasks->appendFrameDelay(kLeastDurationMs);
    if (auto extra = _extraTask ? _extraTask() : nullptr)
        tasks->appendTask(extra);
    tasks->getCompleteSignal()->addOnce(this, &MechanicWinTask::onShown);
    // An error ends the display like a normal completion. Otherwise the symbols would stay off
    // their reels and the task would never complete.
    tasks->getErrorSignal()->addOnce(this, &MechanicWinTask::onShown);
    tasks->execute();
}

void MechanicWinTask::showLines(const Ref<Payouts>& payouts)
{
    if (!_paylines)
        return;
    _paylines->setVisible(true);
    // The index of a payout in this list is added to firstColorIndex. A payout that the factory
    // shows alone at index 3 thus gets 3 and not 0.
    for (int i = 0; i < payouts->size(); ++i)
        if (auto line = _paylines->getPaylineByBetLineNumber(payouts[i]->betLineNumber))
            line->show(firstColorIndex + i);
}

void MechanicWinTask::showSymbol(const Ref<SymbolLocation>& cell)
{
    auto symbol = _reels->getReelSymbol(cell);
    // Payouts can share a cell, for example where two lines cross. The first one lifts the symbol;
    // lifting it again would add a second frame and play the animation twice.
    if (!symbol || _lifted->has(symbol))
        return;
    auto holder = make<Container>();
    _reels->getWinPaintLayer()->addOnLocation(holder, cell);
    symbol->threeDfyObjectByReelSymbol(holder, true);
    _painted->push(holder);
    // Added before the symbol's content, so that the frame lies beneath it.
    if (auto frame = showsFrames ? SlotRoomManager::createClip(AssetRole::WinningSymbolFrame, false) : nullptr)
        holder->addChild(frame);

    // A symbol without this label is still lifted and framed, but not animated.
    if (symbol->symbolDef->hasFrame(SymbolFrameLabel::Win))
        _tasks->appendClipPlay(
            as<RaraClip>(symbol->getPlayable()->displayObject()), SymbolFrameLabel::Win, shouldStopPlayable);
    // Remembers which content was taken, so that uninstall can tell whether the symbol has been
    // given another one in the meantime.
    _lifted->set(symbol, symbol->content());
    holder->addChild(symbol->content());
}

void MechanicWinTask::showAmount(const Ref<PayoutSpinResultFeature>& payout)
{
    auto cells = payout->getSymbolLocations();
    Text linkage = SlotRoomManager::instance->getClipDefinition(AssetRole::WinAmountTicker);
    // Without a definition for this role, the name is built from the room: the asset name "Lion"
    // gives "com.orvanta.lion.WinAmountTicker". If the library lacks that too, no amount is shown.
    if (!linkage)
        linkage = "com.orvanta." + SlotRoomManager::instance->room()->assetName.toLower() + ".WinAmountTicker";
    if (!cells || cells->isEmpty() || !RaraPakLibrary::containsLinkage(linkage))
        return;
    auto ticker = make<WinAmountTicker>(linkage);
    ticker->setText(NumberFormatUtils::formatNumber(payout->winAmount));
    // Takes the middle cell: index 2 of five cells, and also of four. In a cell with y = 200 and a
    // height of 100, the amount is placed at y = 285.
    Rectangle cell = _reels->getSymbolBoundsAtLocation(cells[cells->size() / 2]);
    GuiUtils::addChildAtLocation(
        _reels->getWinPaintLayer(), ticker->clip(), {cell.x + cell.width / 2, cell.y + cell.height * kAmountPlace});
    _painted->push(ticker->clip());
}

void MechanicWinTask::onShown()
{
    // The symbols have to be back on their reels before the completion is reported, because a
    // listener may start the next display at once, and that may lift the same symbols.
    uninstall();
    dispatchComplete();
}

void MechanicWinTask::uninstall()
{
    // Makes repeated calls harmless, including one that arrives while the tasks are being
    // destroyed. It also covers a cancel before the start, when _reels is still null.
    auto tasks = std::exchange(_tasks, nullptr);
    if (!tasks)
        return;
    _reels->clearingPreviousWinAnimations()->remove(this, &MechanicWinTask::uninstall);
    tasks->destroy();
    for (auto [symbol, content] : _lifted) {
        // The symbol has other content by now. The old one stays in its holder and is removed with
        // it below.
        if (symbol->content() != content)
            continue;
        symbol->addChildAt(content, 0);
        // If shouldStopPlayable is false, the clip goes back to the reel while its animation is
        // still running.
        if (auto clip = as<RaraClip>(content); clip && shouldStopPlayable && clip->hasLabel(SymbolFrameLabel::Win))
            clip->gotoAndStop(SymbolFrameLabel::Bitmap);
    }
    _lifted->clear();
    while (!_painted->isEmpty())
        _painted->pop()->removeFromParent();
    if (_paylines)
        _paylines->setVisible(false);
    // dimsReels must not change while the task runs, or the dimmer would stay installed, or be
    // removed without having been installed.
    if (dimsReels)
        _reels->uninstallDimmer();
}

// ---- Tasks and factory based on MechanicWinTask ----

GenericSymbolsShowcaseTask_Mechanic::GenericSymbolsShowcaseTask_Mechanic(
    ExtraTaskSource extraTask, bool showsFrames, bool dimsReels)
    : MechanicWinTask(
          nullptr, SlotRoomManager::instance->slotReelsManager()->reelsFrameView()->paylinesView(), extraTask)
{
    // The parameters hide the members of the same name, hence "this->".
    this->showsFrames = showsFrames;
    this->dimsReels = dimsReels;
}

PayoutShoggleAnimationTaskFactory_GenericMechanical::PayoutShoggleAnimationTaskFactory_GenericMechanical(
    Ref<IPaylinesView> neonPaylines, ExtraTaskSource extraTask, bool showsFrames, bool dimsReels)
    : _neonPaylines(std::move(neonPaylines)), _extraTask(std::move(extraTask)), _showsFrames(showsFrames),
      _dimsReels(dimsReels)
{
}

Ref<ITask> PayoutShoggleAnimationTaskFactory_GenericMechanical::createAnimationTask(
    Ref<PayoutShoggleTask> payoutShoggleTask, int currentIndex)
{
    auto payouts = make<MechanicWinTask::Payouts>();
    payouts->push(payoutShoggleTask->getCurrentPayout(currentIndex));
    auto task = make<MechanicWinTask>(payouts, _neonPaylines, _extraTask);
    // Copied when the task is created, so a later change to the factory affects only the tasks
    // that follow.
    task->shouldStopPlayable = shouldStopPlayable;
    task->showsFrames = _showsFrames;
    task->dimsReels = _dimsReels;
    // Counts the payouts of the whole spin, as the list for this task holds just one.
    task->showsAmount = currentPayouts()->size() > 1;
    task->firstColorIndex = currentIndex;
    return task;
}
