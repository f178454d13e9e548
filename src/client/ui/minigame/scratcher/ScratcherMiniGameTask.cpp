/*
 * Takes a scratch card from its introduction to the payout, and leaves it to the derived classes
 * how a cell is uncovered and how the card finishes. showGame() builds the cells, and each touch
 * arrives in onCellClicked(), which calls finishCard() once isOver() holds. The sequence of
 * finishCard() closes with appendEnding(), whose end panel grants the win. Collecting leads to
 * onScratcherComplete(), which claims a won mini-game before the task completes.
 */
#include "ui/minigame/scratcher/ScratcherMiniGameTask.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/minigame/DecidedMiniGameData.h"
#include "platform/log/Log.h"
#include "pm/CoinLedger.h"
#include "pm/UserPm.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/MiniGamePm.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/minigame/PrizedMiniGamesHelper.h"

static constinit Log logger(ScratcherMiniGameTask::record);

void ScratcherMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<ScratcherMiniGameData>(data); }
Ref<MiniGameData> ScratcherMiniGameTask::gameData() { return _data; }
void ScratcherMiniGameTask::grantImpl() { addCoins(_data->winAmount()); }
std::vector<Ref<MiniGameSessionData>> ScratcherMiniGameTask::wonSessions() { return {_data->wonSession()}; }

void ScratcherMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("ScratcherPopup");
    // Without a view there are no sounds either, so _sounds stays null.
    if (!_mainView)
        return;
    ContainerUtils::hideObject(_mainView, "endPanel");
    _sounds = make<ScratcherSounds>(_mainView);
}

void ScratcherMiniGameTask::startGameImpl()
{
    if (_mainView->hasLabel("#GameIntoduction"))
        _sounds->play("Introduction");
    silenceGameSoundsIfAsked(GameSoundMixerSource::ScratcherMiniGame);
    _sounds->loop("Background");
    play(_mainView, "#GameIntoduction", {this, &ScratcherMiniGameTask::showGame});
}

void ScratcherMiniGameTask::destroy()
{
    DestroyUtils::destroyAll(arrayOf(_sounds, _tickup, _legend));
    // Destroying a cell also removes its touch listener from the container.
    DestroyUtils::destroyAll(_cells);
}

// ---- The card ----

void ScratcherMiniGameTask::showGame()
{
    // The view stands still at this label while initControls() looks up its clips. The animation
    // starts only after that.
    bool isAnimated = _mainView->gotoAndStopIfExists("#ShowGame");
    turn([this] { initControls(); });
    if (isAnimated) {
        _sounds->play("ShowGame");
        _mainView->gotoAndPlay("#ShowGame");
    }
    // This also holds for an empty list. A card that nobody can touch would otherwise wait forever
    // for a click.
    if (std::ranges::none_of(_cells->items(), &ScratcherSymbol::canBeTouched)) {
        logger.error("The scratch card has no cell to touch");
        finishCard();
    }
}

void ScratcherMiniGameTask::initControls()
{
    ContainerUtils::updateSmartTextField(_mainView, "gameBetLabel", NumberFormatUtils::formatNumber(_data->bet));
    auto container = _mainView->fishRaraClip("symbolsContainer");
    // Makes one cell per entry, so 9 entries look for "symbol0" to "symbol8". If the container or
    // the order is missing, the card gets no cells, which showGame() handles.
    for (int i = 0; container && _data->symbolsOrder && i < _data->symbolsOrder->size(); ++i) {
        auto cell = make<ScratcherSymbol>(container, i, _data);
        cell->init();
        cell->overSignal->add(this, [this] { _sounds->play("SymbolOver"); });
        cell->clickedSignal->addOnce(this, &ScratcherMiniGameTask::onCellClicked);
        _cells->push(cell);
    }
    initOwnControls();
}

void ScratcherMiniGameTask::onCellClicked(Ref<ScratcherSymbol> cell)
{
    _sounds->play("SymbolClicked");
    // Has to come before the symbol is read below, since uncovering may give the cell another
    // symbol than the one at its own index.
    uncover(cell);
    if (auto panel = _legend ? _legend->panelOf(cell->symbolName()) : nullptr)
        panel->showNextIndicator();
    if (cell->symbolName() == _data->winningSymbol)
        ++_winningSymbolCount;
    // finishCard() disables the cells, so no later touch gets here and the card finishes only
    // once.
    if (isOver())
        finishCard();
}

// Returns true even if the card has too few winning symbols, but no cell is left to touch.
bool ScratcherMiniGameTask::isOver() const
{
    // The count grows by one per touch, so it can't skip the target: with a target of 3, the third
    // winning symbol ends the card. The cell just touched has already been disabled, so it no
    // longer counts as touchable when it is the last one.
    return _winningSymbolCount == _data->matchCountToWin
        || std::ranges::none_of(_cells->items(), &ScratcherSymbol::canBeTouched);
}

void ScratcherMiniGameTask::disableCells()
{
    for (auto cell : _cells)
        cell->disable();
}

// ---- The end ----

void ScratcherMiniGameTask::appendEnding(TaskSequence& steps)
{
    // The task must not be made earlier, because showWin() compares symbol names that may still
    // change while the remaining cells are uncovered.
    steps.appendTask(madeLater({this, &ScratcherMiniGameTask::showWin}));
    steps.appendMethod({this, &ScratcherMiniGameTask::showEndPanel});
}

Ref<ITask> ScratcherMiniGameTask::showWin()
{
    auto all = make<TaskRace>();
    // By now the untouched cells have been uncovered too, so winning symbols that the player has
    // not found are highlighted as well.
    for (auto cell : _cells)
        all->appendTask(cell->symbolName() == _data->winningSymbol ? cell->getHighlightWinningSymbolTask()
                                                                   : cell->getDimSymbolTask());
    if (_legend)
        all->appendTask(_legend->getHighlightWinningSymbolTask(_data->winningSymbol));
    return all;
}

void ScratcherMiniGameTask::showEndPanel()
{
    auto panel = _mainView->gotoAndStopIfExists("#ShowEndPanel") ? _mainView->fishRaraClip("endPanel") : nullptr;
    // Without an end panel there is nothing to collect, so the win is granted and the card
    // completes at once.
    if (!panel) {
        grant();
        return onScratcherComplete();
    }
    panel->setVisible(true);
    if (_data->wonSession())
        panel->gotoAndStopIfExists("#MiniGame");
    // Looked up after the panel has changed its frame, so that it is the button of the frame that
    // is shown.
    _collectButton = panel->fishSmartButton("collectButton", {this, &ScratcherMiniGameTask::onCollectButtonClicked});
    _sounds->play("EndPopup");
    _mainView->gotoAndPlay("#ShowEndPanel");
    if (auto label = as<ITextField>(panel->fishSmartTextField("winAmountLabel")))
        _tickup = GuiUtils::tickUpNumber(
            label, _mainView->getClientProperty("tickupDuration", 2).toNumber(), 0, _data->winAmount());
    // The win is granted as soon as the panel appears, not on the click. The collect handlers only
    // bring the displayed balance up to date and complete the card.
    grantUnseen();
    // If the art has no button, the game goes on as if it had been clicked.
    if (!_collectButton)
        onCollectButtonClicked();
}

void ScratcherMiniGameTask::flyCoinsAndComplete()
{
    // The delay gives the coins time to fly. It applies even if nothing was won and no coins are
    // launched.
    TimeoutHelper::invokeLater({this, &ScratcherMiniGameTask::onScratcherComplete}, 750);
    if (_data->winAmount() > 0)
        CoinsLauncherHelper::moveCoinsToTopBar(_collectButton ? _collectButton->raraClip() : _mainView);
}

void ScratcherMiniGameTask::onScratcherComplete()
{
    if (notifyAspect<"ScratcherMiniGameTask.onScratcherComplete">(this))
        return;
    auto session = _data->wonSession();
    if (!session)
        return dispatchComplete();
    // onClaimed() may run after this task has ended, and checks for that itself. The last callback
    // completes the card without a prized mini-game.
    MiniGamePm::instance->claimPrizedMiniGame(Ref(this), session->sessionId,
        {lasting(this), &ScratcherMiniGameTask::onClaimed}, {this, &ScratcherMiniGameTask::dispatchComplete});
}

void ScratcherMiniGameTask::onClaimed(Ref<MiniGameSessionClaimResponse> response)
{
    // Set before the task completes, so that whoever handles the completion can already read it
    // through prizedMiniGameData().
    _prizedMiniGame = response ? response->miniGameData : nullptr;
    if (!hasEnded())
        dispatchComplete();
    else if (_prizedMiniGame && MiniGamePm::instance)
        // The card has been closed in the meantime, but the server has paid.
        MiniGameTaskFactory::createMiniGamePopupOrTask("MiniGamePopup.prizedMiniGameData", _prizedMiniGame)->execute();
}

// ---- For scripts ----

void ScratcherMiniGameTask::downloadPakAhead()
{
    if (!notifyAspect<"ScratcherMiniGameTask.downloadPakAhead">(this))
        fetchAhead(make<List<Ref<MiniGameSessionData>>>(std::vector{_data->wonSession()}));
}

void ScratcherMiniGameTask::updateBalance(double winAmount)
{
    if (notifyAspect<"ScratcherMiniGameTask.updateBalance">(named("task", Ref(this), "winAmount", winAmount)))
        return;
    auto player = UserPm::instance;
    // Starts from the displayed balance, not from the real one: if 1000 is displayed and 250 is
    // won, the display moves to 1250. The ledger is credited separately below.
    player->updateOnlyVisualBalance(player->userBalanceVisual() + winAmount, 0.5);
    CoinLedger::credit(winAmount, _data, CoinLedger::Show::Later);
}
