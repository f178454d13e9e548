/*
 * Runs the instant payout game as chains of task steps. The first chain plays the introduction,
 * waits for a click and hands over to the prize box task. onIntroCompleteImpl() then waits for the
 * collect button, and finish() chooses between further mini-games, a plain credit and flying
 * coins. The outcome is already fixed in _data, so the steps merely present it. setMiniGameData()
 * has to come before initImpl(), which fills the controls from that data.
 */
#include "ui/minigame/instantPayout/InstantPayoutMiniGameTask.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ListSearch.h"
#include "data/minigame/DecidedMiniGameData.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/CustomizedView.h"
#include "ui/minigame/PrizedMiniGamesHelper.h"
#include "ui/minigame/instantPayout/InstantPayoutPrizeBoxTask.h"

void InstantPayoutMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<InstantPayoutMiniGameData>(data); }
Ref<MiniGameData> InstantPayoutMiniGameTask::gameData() { return _data; }

void InstantPayoutMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("$com.orvanta.minigame.InstantPayoutPopup");
    // Without a view neither the sounds nor the view processor are created here, which is why
    // destroy() checks _sounds.
    if (!_mainView)
        return;
    // Lets the art ask for its controls to be filled again, in addition to the fixed points in the
    // step chains.
    _mainView->addEventListener("refresh-request", {this, &InstantPayoutMiniGameTask::processControls});
    _sounds = make<InstantPayoutSounds>(_mainView);
    processControls();
}

void InstantPayoutMiniGameTask::destroy()
{
    if (_sounds)
        _sounds->destroy();
    // The box task holds a Ref back to this game, so clearing the field breaks the circle between
    // the two.
    _prizeBoxPanel = nullptr;
}

// ---- The view ----

Ref<ViewControlsProcessor> InstantPayoutMiniGameTask::viewProcessor()
{
    if (!_viewProcessor)
        _viewProcessor = make<ViewControlsProcessor>(_mainView);
    return _viewProcessor;
}

Ref<SmartButton> InstantPayoutMiniGameTask::playIntroductionButton() const
{
    return _mainView->fishSmartButton("_playIntroductionButton");
}

// Called several times, because parts of the art only appear while it is playing.
void InstantPayoutMiniGameTask::processControls()
{
    auto controls = viewProcessor();
    // Has to be asked before the label is processed below. Once the win has been counted up, later
    // passes leave "winAmountLabel" alone, so that the count does not start again.
    bool isWinCounted = controls->hasProcessed("winAmountLabel");
    controls->gotoLabel("prizeArt", "#Prize_" + _data->prizeProgramName(), Text("#Prize_") + _data->prizeIndex);
    controls->showNumber("gameBetLabel", _data->bet);
    controls->showNumber("winAmountLabel2", _data->winAmount());
    if (!isWinCounted)
        controls->tickUp("winAmountLabel", _data->winAmount());
    controls->gotoLabel("prizeImageHolder", "#" + _data->prizeProgramName());
    controls->processClip("prizes", {this, &InstantPayoutMiniGameTask::dressPrizes});
    controls->processClip("prizeBoxPanel",
        {this, [this](Ref<RaraClip> panel) { _prizeBoxPanel = make<InstantPayoutPrizeBoxTask>(this, panel); }});
    showPrizeRange();
}

void InstantPayoutMiniGameTask::dressPrizes(Ref<RaraClip> prizes)
{
    // The box number advances for each prize, even when the art has no box for it, so a missing
    // "prize_1" does not move the third prize away from "prize_2".
    for (int i = 0; auto& prize : presentIn(_data->prizes))
        if (auto box = prizes->fishRaraClip(Text("prize_") + i++))
            InstantPayoutPrizeBoxTask::updatePrizeBox(box, _data, prize);
}

void InstantPayoutMiniGameTask::showPrizeRange()
{
    // The start values lie outside the expected amounts, so the first prize replaces both. Coins
    // of 500, 2000 and 1000 give 500 as the least, 2000 as the most and 3500 as the total.
    double least = std::numeric_limits<double>::max(), most = -1, total = 0;
    for (auto& prize : presentIn(_data->prizes)) {
        double coins = prize->computeWinAmount(_data->bet);
        least = std::min(least, coins);
        most = std::max(most, coins);
        total += coins;
    }
    // Uses the field directly, which works because processControls() has created the processor
    // before it calls this method.
    _viewProcessor->showNumber("minPrizeLabel", least);
    _viewProcessor->showNumber("maxPrizeLabel", most);
    _viewProcessor->showNumber("totalPrizesLabel", total);
}

// ---- The game ----

void InstantPayoutMiniGameTask::startGameImpl()
{
    silenceGameSoundsIfAsked(GameSoundMixerSource::InstantPayoutMiniGame);
    fetchAhead(_data->prizedMiniGameSessionDatas);
    _sounds->loop("Background");
    _sounds->play("Introduction");
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#PreIntroduction");
    steps->appendTask(clickOn("_playIntroductionButton"));
    steps->appendMethod({this, &InstantPayoutMiniGameTask::disablePlayIntroductionButton});
    steps->appendClipPlay(_mainView, "#Introduction");
    // The task is made only when this step is reached, because the panel with the boxes may first
    // appear during "#Introduction".
    steps->appendTask(madeLater({this, &InstantPayoutMiniGameTask::presentPrizeBoxes}));
    steps->appendMethod({this, &InstantPayoutMiniGameTask::onIntroCompleteImpl});
    steps->execute();
}

void InstantPayoutMiniGameTask::disablePlayIntroductionButton()
{
    // The button is looked up anew and may be absent from the current frame, hence the check.
    if (auto button = playIntroductionButton())
        button->setEnabled(false);
}

Ref<ITask> InstantPayoutMiniGameTask::presentPrizeBoxes()
{
    // Fills the controls first, since this pass can create _prizeBoxPanel. Art without such a
    // panel gets an empty task, and the chain continues directly.
    processControls();
    return _prizeBoxPanel ? Ref<ITask>(_prizeBoxPanel) : make<NoOpTask>();
}

void InstantPayoutMiniGameTask::onIntroCompleteImpl()
{
    // Art without a "collectButton" clip uses its close button to collect, and the same name then
    // serves for the lookup and the click.
    Text buttonName = _mainView->fishRaraClip("collectButton") ? "collectButton" : "closeButton";
    auto steps = createSteps();
    steps->appendMethod({this, &InstantPayoutMiniGameTask::processControls});
    // Looked up after processControls() has run in this chain, and kept because finish() may need
    // the button as the origin of the coins.
    steps->appendMethod({this, [this, buttonName] { _collectButton = _mainView->fishSmartButton(buttonName); }});
    steps->appendTask(clickOn(buttonName));
    steps->appendClipPlay(_mainView, "#Outroduction");
    steps->appendMethod({this, &InstantPayoutMiniGameTask::processControls});
    steps->appendMethod({this, &InstantPayoutMiniGameTask::finish});
    steps->execute();
}

void InstantPayoutMiniGameTask::finish()
{
    // The coins start at the clip "coinsSource" if there is one, otherwise at the button that was
    // clicked. With neither, they are credited without a flight.
    Ref<DisplayObject> source = _mainView->fishRaraClip("coinsSource");
    if (!source && _collectButton)
        source = _collectButton->displayObject();
    auto steps = createSteps();
    // This branch credits no coins, in line with grantImpl(), which adds none when the prize is a
    // mini-game.
    if (_data->winsMiniGame()) {
        steps->appendClipPlay(_mainView, "#MiniGame");
        steps->appendTask(PrizedMiniGamesHelper::createTaskForPrizes(_data->prizedMiniGameSessionDatas));
    } else if (!source || _mainView->getClientProperty("isCloseSilent").toBoolean()) {
        steps->appendMethod({this, &InstantPayoutMiniGameTask::grant});
    } else {
        // The credit comes before the flight, so the coins belong to the player before the
        // animation and the closing delay begin.
        steps->appendMethod({this, &InstantPayoutMiniGameTask::grantUnseen});
        steps->appendMethod({this, [source] { CoinsLauncherHelper::moveCoinsToTopBar(source); }});
        steps->appendTask(hideOrWait("delayBeforeClose", 500));
    }
    steps->appendMethod({this, &InstantPayoutMiniGameTask::dispatchComplete});
    steps->execute();
}

void InstantPayoutMiniGameTask::grantImpl()
{
    if (!_data->winsMiniGame())
        addCoins(_data->winAmount());
}

std::vector<Ref<MiniGameSessionData>> InstantPayoutMiniGameTask::wonSessions()
{
    // Sessions are taken from the data only if the prize is a mini-game; for coins, null is passed
    // on instead.
    return presentIn(_data->winsMiniGame() ? _data->prizedMiniGameSessionDatas : nullptr);
}

void InstantPayoutMiniGameTask::executeWithoutPopupImpl(Ref<ITask>)
{
    // Grants before any won games are run, so that coins do not depend on how those games proceed.
    grant();
    auto steps = createSteps();
    if (_data->winsMiniGame())
        steps->appendTask(PrizedMiniGamesHelper::createTaskForPrizes(_data->prizedMiniGameSessionDatas));
    steps->appendMethod({this, &InstantPayoutMiniGameTask::dispatchComplete});
    steps->execute();
}
