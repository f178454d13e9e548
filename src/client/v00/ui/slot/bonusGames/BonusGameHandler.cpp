/*
 * Runs a bonus game as a sequence of steps: a signal before the introduction, the stage's
 * introduction or continuation, the mediator's own task, the stage's ending and finally
 * endBonusGame(). A spin enters through onSpinEnded(), which first plays the symbols that
 * triggered the game, and an unfinished game enters through restoreState(), which goes straight to
 * the continuation. On both paths the mediator is told which case it is before startBonusGame()
 * sets it up. The running sequence is kept in _game so that destroy() can cancel it.
 */
#include "v00/ui/slot/bonusGames/BonusGameHandler.h"

#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinData.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/bonusGames/BonusGameComponentHolder.h"
#include "v00/ui/slot/bonusGames/IBonusGameMediator.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/controls/SlotMessageAreaMessagesHelper.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/painters/WinDisplayHelper.h"
#include "v00/ui/slot/win/WinningResultDisplayManager.h"

static constinit Log logger(BonusGameHandler::record);

static Ref<ISlotMainStage> mainStage() { return SlotRoomManager::instance->slotMainStage(); }

static void tellOfBonusGame()
{
    mainStage()->spinButton()->setEnabled(false);
    mainStage()->spinButton()->showEnabled(false);
    mainStage()->slotMessageArea()->messagesHelper()->setBonusGameMessage();
}

void BonusGameHandler::onSpinEnded()
{
    SlotView::setCurrentView(SlotView::BonusGame);
    bonusGameMediator->onSpinEndedWithBonus();
    tellOfBonusGame();
    // Without triggering symbols there is nothing to animate, and the game starts at once with its
    // introduction.
    auto trigger = slotPm->roomState()->getCurrentSpinResult()->feature<BonusGameSpinResultFeature>();
    if (!trigger || trigger->symbolCount() == 0)
        return startBonusGame();
    // This signal links the end of the win display to the start of the game. It carries no values
    // itself, so the argument for onIntroduction is bound here.
    auto shown = make<Signal<>>();
    shown->addOnce(this, &BonusGameHandler::startBonusGame, true);
    auto display = createWinDisplayHelper();
    display->installAnimatedPainter(trigger, true);
    display->addCompleteSignal(shown);
    winDisplayManager->play(display->getSequence());
}

void BonusGameHandler::restoreState()
{
    SlotView::setCurrentView(SlotView::BonusGame);
    bonusGameMediator->restoreState();
    tellOfBonusGame();
    startBonusGame(false);
}

Ref<WinDisplayHelper> BonusGameHandler::createWinDisplayHelper(Ref<SpinResult> spinResult)
{
    return make<WinDisplayHelper>(
        slotReelsManager, slotPm, spinResult ? spinResult : slotPm->roomState()->getCurrentSpinResult());
}

void BonusGameHandler::startBonusGame(bool onIntroduction)
{
    auto stage = mainStage();
    SlotView::setCurrentView(SlotView::BonusGame);
    slotReelsManager->clearPreviousWinAnimations();
    // Connected before the sequence runs, so that a dispatch during any of its steps is caught.
    // The connection ends with the first dispatch, because each game makes its own.
    stage->beforeReturningToRegularSpinMode()->addOnce(this, &BonusGameHandler::showSpinResult);
    // The container is null if the stage has no clip for bonus games.
    bonusGameMediator->setup(bonusGameHolder->bonusContainer());

    _game = make<TaskSequence>("Bonus Game Handler - start Bonus game", nullptr, true);
    // A failed step must not stop the sequence: endBonusGame() would not run, and the spin button
    // would keep looking disabled.
    _game->setSkipsFailures(true);
    _game->appendMethod({this, [this] { slotRoomSignals->bonusGameIntroductionBeforeStarting()->dispatch(); }});
    // The stage dispatches `done` when its part is over, and the next step waits for that.
    _game->appendAsyncMethod({this, [stage, onIntroduction](Ref<Signal<>> done) {
                                  onIntroduction ? stage->gotoBonusGameIntroduction(done)
                                                 : stage->gotoBonusGameContinue(done);
                              }});
    _game->appendTask(bonusGameMediator);
    _game->appendAsyncMethod({this, [stage](Ref<Signal<>> done) { stage->gotoBonusGameEnd(done); }});
    _game->getCompleteSignal()->addOnce(this, &BonusGameHandler::endBonusGame);
    _game->execute();
}

void BonusGameHandler::showSpinResult()
{
    if (auto result = slotPm->roomState()->getCurrentSpinResult())
        slotReelsManager->refreshCurrentSpinResult(result);
}

void BonusGameHandler::endBonusGame()
{
    logger.debug("Dispatching complete signal 'Bonus Game Ended'");
    // The sequence is complete, so destroy() must no longer cancel it.
    _game = nullptr;
    // The moves of a game can change the balance without displaying it, as
    // BonusGamePm::takeAnswer() does. The player sees the new balance from here on.
    userPm->updateVisualBalanceFromModel();
    // The game's win is added to what the spin has already won: 200 from the reels and 500 from
    // the game make 700. The amount is read before dispose() ends the mediator's work.
    if (auto spin = slotPm->roomState()->spinData)
        spin->winSoFar += bonusGameMediator->winAmount();
    bonusGameMediator->dispose();
    if (auto container = bonusGameHolder->bonusContainer())
        GuiUtils::removeAll(container);
    // Captures nothing and looks up the stage only when it runs, so the delayed call doesn't hold
    // on to the present one.
    auto returnToMainGame = [] {
        mainStage()->spinButton()->showEnabled(true);
        SlotRoomManager::instance->onBackFromBonusGame();
    };
    invokeLaterInRoom({this, returnToMainGame}, 1000);
}

void BonusGameHandler::destroy()
{
    // _game is emptied before the cancellation, so a second call finds nothing to cancel.
    if (auto game = std::exchange(_game, nullptr))
        game->cancel();
}
