/*
 * Runs the wheel game as a chain of task sequences, each leading to the next. After the
 * introduction, allowSpin(), spin(), startWheel(), stopWheel() and showResult() form a loop that
 * repeats until _spinsLeft is 0. Then end() leads to the won mini-game, to the win animation and
 * collect(), or directly to finish(). _data holds the decided outcome and _spinCount is the index
 * into it, so the wheel only displays what is already settled. skip() can cut in: it cancels the
 * running steps and goes straight to the result of the current spin.
 */
#include "ui/minigame/prizeWheel/PrizeWheelMiniGameTask.h"

#include "com/kelvark/CoreUtils.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/gui/prizewheel/PrizeWheelSpinConfiguration.h"
#include "common/gui/prizewheel/PrizeWheelSpinner.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/minigame/DecidedMiniGameData.h"
#include "data/prizewheel/PrizeWheelPrize.h"
#include "platform/log/Log.h"
#include "platform/loop/Loop.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/CustomizedView.h"
#include "ui/minigame/PrizedMiniGamesHelper.h"
#include "ui/minigame/prizeWheel/PrizeWheelViewHelper.h"

static constinit Log logger(PrizeWheelMiniGameTask::record);

// Returns null if the clip is null, so the label getters can also be called when the art lacks the
// part.
static Ref<ITextField> fieldOf(const Ref<RaraClip>& clip, const char* name)
{
    return clip ? as<ITextField>(clip->fishSmartTextField(name)) : nullptr;
}

// ---- Setting up ----

void PrizeWheelMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<PrizeWheelMiniGameData>(data); }
Ref<MiniGameData> PrizeWheelMiniGameTask::gameData() { return _data; }
Ref<ITextField> PrizeWheelMiniGameTask::winAmountLabel() const { return fieldOf(_mainView, "winAmountLabel"); }
Ref<ITextField> PrizeWheelMiniGameTask::spinsLeftLabel() const { return fieldOf(_mainView, "spinsLeftLabel"); }
Ref<ITextField> PrizeWheelMiniGameTask::extraSpinsLabel() const
{
    return fieldOf(_extraSpinsMessage, "extraSpinsLabel");
}

void PrizeWheelMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("com.orvanta.minigame.prizewheel.PrizeWheelMiniGamePopup");
    if (!_mainView)
        return;
    _sounds =
        make<PrizeWheelMiniGameSounds>(_mainView, _mainView->getClientProperty("SoundDiscriminator", "").toText());
    if ((_spinButton = _mainView->fishSmartButton("spinButton"))) {
        playOnHover(_spinButton);
        // The button stays unresponsive during the introduction. allowSpin() turns it on.
        _spinButton->setResponsive(false);
    }
    buildWheel();
    fillPayTable();
    _collectButton = _mainView->fishSmartButton("collectButton");
    CustomizedView::create()
        ->numericLabel("gameBetLabel", _data->bet)
        ->numericLabel("betLabel", _data->bet)
        ->label("winAmountLabel", "")
        ->apply(_mainView);
    _spinsLeft = _data->initialSpins;
    // This only warns. The game still starts, and allowSpin() then goes straight to end().
    if (_spinsLeft <= 0)
        DebugMessagePopup::showSmallPopup(Text("Check configuration, initialSpins: ") + _spinsLeft);
    showSpinsLeft();
    _winSoFarTickup = TickupHelper::fish(_mainView, "winSoFarLabel");
    if ((_extraSpinsMessage = _mainView->fishRaraClip("extraSpinsMessage")))
        _extraSpinsMessage->setVisible(false);
    _skipButton = _mainView->fishSmartButton("skipButton", {this, &PrizeWheelMiniGameTask::skip});
}

void PrizeWheelMiniGameTask::buildWheel()
{
    auto helper = make<PrizeWheelViewHelper>(_mainView, _data->prizes, _data->bet);
    helper->init();
    _wheel = helper->prizeWheel();
    auto configuration = PrizeWheelSpinConfiguration::fromDynamicObject(
        _mainView->getClientProperty("json_spinConfiguration").as<MapBase>());
    // The wheel gets as many slices as there are prizes, and a prize's index in the list is also
    // the index of its slice. stopWheel() and skip() rely on this.
    _spinner = make<PrizeWheelSpinner>(_wheel, _data->prizes->size(), configuration, helper->prizeWheelStyle());
    _spinner->setSlice(0);
}

void PrizeWheelMiniGameTask::fillPayTable()
{
    auto table = _mainView->fishRaraClip("payTable");
    for (auto& prize : presentIn(table ? _data->prizes : nullptr)) {
        // Prizes without a name or without art in the table are left out. Prizes that share a
        // programName share one entry, and the last of them sets its labels.
        auto entry = isBlank(prize->programName) ? nullptr : table->fishRaraClip("payTableEntry_" + prize->programName);
        if (!entry)
            continue;
        // The amount is a factor of the bet: for amount 5 and bet 200, the entry shows a win of
        // 1000 and a multiplier of 5.
        CustomizedView::create()
            ->raraClipGoto("prizeArt", "#" + prize->programName)
            ->numericLabel("multiplierWinAmountLabel", prize->amount * _data->bet)
            ->numericLabel("multiplierLabel", prize->amount)
            ->apply(entry);
        _payTableEntries->set(prize->programName, entry);
    }
}

void PrizeWheelMiniGameTask::showSpinsLeft()
{
    ContainerUtils::updateSmartTextField(_mainView, "spinsLeftLabel", Text::of(_spinsLeft));
}

void PrizeWheelMiniGameTask::playOnHover(Ref<SmartButton> button)
{
    button->mouseOver()->add(this, [this] { _sounds->play("ButtonOver"); });
}

void PrizeWheelMiniGameTask::startGameImpl()
{
    fetchAhead(_data->prizedMiniGameSessionDatas);
    silenceGameSoundsIfAsked(GameSoundMixerSource::PrizeWheelMiniGame);
    // The exchange makes this block run once per task object, so starting the game again doesn't
    // start the background loop a second time.
    if (std::exchange(_isFirstSpin, false)) {
        _sounds->loop("Background");
        _sounds->play("PopupIntro");
    }
    _skippable = createSteps();
    _skippable->appendClipPlay(_mainView, "#Introduction");
    // The listener is added before execute(), so that the completion is noticed even if the steps
    // finish at once.
    _skippable->getCompleteSignal()->addOnce(this, &PrizeWheelMiniGameTask::allowSpin);
    _skippable->execute();
}

void PrizeWheelMiniGameTask::destroy()
{
    DestroyUtils::destroyAll(arrayOf(_sounds, _spinButton, _spinner, _winSoFarTickup, _winTickup, _collectButton));
}

// ---- A spin ----

void PrizeWheelMiniGameTask::allowSpin()
{
    // showResult() uses the prize without a null check, so a spin that has no prize must not
    // begin. Setting _spinsLeft to 0 leads to end() below.
    if (_spinsLeft > 0 && !_data->getWinningPrizeBySpinIndex(_spinCount)) {
        logger.error("The wheel has no prize for its spin {0}, and ends", _spinCount);
        _spinsLeft = 0;
    }
    if (_spinsLeft <= 0)
        return end();
    // Without a spin button in the art, the wheel starts each spin by itself.
    if (!_spinButton)
        return spin();
    // The listener is good for one click, so a second click can't start another spin while the
    // wheel turns. It is added again for each spin.
    _spinButton->clicked()->addOnce(this, &PrizeWheelMiniGameTask::spin);
    _spinButton->setEnabled(true);
    _spinButton->setResponsive(true);
}

void PrizeWheelMiniGameTask::spin()
{
    // The spin is used up when it starts, not when its result is shown. Extra spins are added on
    // top of the lowered number.
    --_spinsLeft;
    showSpinsLeft();
    if (_spinButton) {
        _sounds->play("SpinClicked");
        _sounds->play("SpinIntro");
        _spinButton->setEnabled(false);
    }
    // Replaces the finished introduction, so that skip() cancels the steps of this spin.
    _skippable = createSteps();
    _skippable->appendClipPlay(_mainView, "#SpinStartIntroduction");
    _skippable->appendMethod({this, &PrizeWheelMiniGameTask::startWheel});
    _skippable->appendDelay(toInt32(Loop::the().frameRate() + 1));
    _skippable->appendMethod({this, &PrizeWheelMiniGameTask::stopWheel});
    _skippable->execute();
}

void PrizeWheelMiniGameTask::startWheel()
{
    _sounds->play("SpinStartLoopStop");
    _spinner->startSpin();
}

void PrizeWheelMiniGameTask::stopWheel()
{
    // Both listeners must be in place before stopSpin(). showResult() removes them again,
    // whichever way it was reached.
    _spinner->stopping()->addOnce(this, &PrizeWheelMiniGameTask::onWheelStopping);
    _spinner->stopped()->addOnce(this, &PrizeWheelMiniGameTask::showResult);
    try {
        _spinner->stopSpin(_data->getWinningPrizeIndexBySpinIndex(_spinCount));
    } catch (const Error& error) {
        logger.error("The wheel's art has no slice for a prize: {0}", error.message());
        // The prize still counts, because showResult() reads it from _data and not from the
        // position of the wheel.
        _spinner->stopImmediately(0);
        showResult();
    }
}

void PrizeWheelMiniGameTask::onWheelStopping() { _mainView->gotoAndPlayIfExists("#WheelStopping"); }

// Ends the current spin early and gives up the spins that remain. With _spinsLeft at 0,
// allowSpin() goes to end() after the result, unless the prize shown is ExtraSpins, which raises
// the number again. The payout doesn't shrink, since grantImpl() takes the win from _data and not
// from _winSoFar.
void PrizeWheelMiniGameTask::skip()
{
    _mainView->putClientProperty("$$skipped", true);
    _skipped = true;
    _spinsLeft = 0;
    _sounds->stop("SpinStartLoopStop");
    // The steps must be cancelled before the result is shown. Otherwise they would go on to start
    // and stop the wheel, or to allow a spin.
    if (_skippable)
        _skippable->cancel();
    if (_spinButton) {
        // If the game was waiting for a click, the listener is still there and could start a spin
        // after the skip.
        _spinButton->clicked()->remove(this, &PrizeWheelMiniGameTask::spin);
        _spinButton->setEnabled(false);
    }
    int slice = _data->getWinningPrizeIndexBySpinIndex(_spinCount);
    // A negative index means that there is no prize for this spin. For -1, the wheel is put on
    // slice 0 and the game goes to end() without a result.
    _spinner->stopImmediately(std::max(slice, 0));
    slice < 0 ? end() : showResult();
}

// ---- The result of a spin ----

void PrizeWheelMiniGameTask::showResult()
{
    // skip() and the error path of stopWheel() get here without the stopped signal, so the
    // listeners may still be waiting. A late signal would then show the same result twice.
    _spinner->stopping()->remove(this, &PrizeWheelMiniGameTask::onWheelStopping);
    _spinner->stopped()->remove(this, &PrizeWheelMiniGameTask::showResult);
    if (_skipButton)
        _skipButton->setEnabled(false);
    // After a skip, the labels are "#OnWheelStopped_Skipped" and "#Win_Skipped". The entry in the
    // pay table plays "#Win" in both cases.
    Text suffix = _skipped ? "_Skipped" : "";
    auto prize = _data->getWinningPrizeBySpinIndex(_spinCount);
    _winningSlice = _wheel->fishRaraClip(Text("prize") + _data->getWinningPrizeIndexBySpinIndex(_spinCount));

    auto steps = createSteps("PrizeWheelMiniGameTask.showResult");
    steps->appendClipPlay(_mainView, "#OnWheelStopped" + suffix);
    steps->appendMethod({_sounds, &MiniGameSounds::play}, {"WinningSlice"});
    steps->appendClipPlay(_winningSlice, "#Win" + suffix);
    steps->appendClipPlay(_payTableEntries->get(prize->programName), "#Win");
    if (prize->prizeType == PrizeWheelPrizeType::MiniGame)
        steps->appendMethod({this, [this] { _prizedSession = _data->wonSession(); }});
    // Raises _spinsLeft right away, while the steps are still being put together. The label
    // follows later, in updateInfoPanel().
    if (prize->prizeType == PrizeWheelPrizeType::ExtraSpins)
        appendExtraSpins(*steps, toInt32(prize->amount));
    steps->appendMethod({this, &PrizeWheelMiniGameTask::updateInfoPanel});
    // This must be the last step: updateInfoPanel() still needs the index of this spin, and
    // allowSpin() already checks the prize of the next one.
    steps->appendMethod({this, [this] { ++_spinCount; }});
    steps->getCompleteSignal()->addOnce(this, &PrizeWheelMiniGameTask::allowSpin);
    steps->execute();
}

void PrizeWheelMiniGameTask::appendExtraSpins(TaskSequence& steps, int spins)
{
    // With 1 initial spin, spin() lowers the number to 0, and a prize of 2 extra spins raises it
    // to 2. This happens even if the art has no message.
    _spinsLeft += spins;
    if (!_extraSpinsMessage)
        return;
    // The step runs after this method has returned, so it captures `spins` by value.
    steps.appendMethod({this, [this, spins] {
                            _extraSpinsMessage->setVisible(true);
                            ContainerUtils::updateSmartTextField(
                                _extraSpinsMessage, "extraSpinsLabel", Text::of(spins));
                            _sounds->play("ExtraSpinsMessage");
                        }});
    steps.appendClipPlay(_extraSpinsMessage, "#Play");
    steps.appendMethod(GuiUtils::hideObjectFunction(_extraSpinsMessage));
}

void PrizeWheelMiniGameTask::updateInfoPanel()
{
    showSpinsLeft();
    auto prize = _data->getWinningPrizeBySpinIndex(_spinCount);
    // Only Multiplier prizes add coins to the running sum.
    if (prize->prizeType != PrizeWheelPrizeType::Multiplier)
        return;
    // This sum is for display and for scripts. It is kept up to date even without a label, but the
    // payout doesn't use it.
    _winSoFar += prize->computePrize(_data->bet);
    if (!_winSoFarTickup)
        return;
    _sounds->loop("TotalWinTickupLoop");
    _winSoFarTickup->tickup(_winSoFar, 0.5, {this, [this] {
                                                 _sounds->stop("TotalWinTickupLoop");
                                                 _sounds->play("TotalWinTickupEnd");
                                             }});
}

// ---- The end ----

bool PrizeWheelMiniGameTask::isMultiplierActive() const
{
    // Both conditions are needed. If the art has no "#Win_Multiplier", the win is shown with the
    // multiplier already included.
    return _data->multiplier > 1 && _mainView->hasLabel("#Win_Multiplier");
}

void PrizeWheelMiniGameTask::end()
{
    if (_skipButton)
        _skipButton->setEnabled(false);
    _sounds->stop("Background", 0.5);
    // Includes a mini-game from a spin that was skipped.
    _prizedSession = _data->wonSession();
    auto steps = createSteps();
    // A won mini-game comes before the win animation. This branch completes without collect() or
    // finish(), as the coins are left to that mini-game.
    if (_prizedSession) {
        steps->appendClipPlay(_mainView, "#MiniGame");
        steps->appendTask(PrizedMiniGamesHelper::createTaskForPrize(_prizedSession, _mainView));
        steps->appendClipPlay(_mainView, "#MiniGame_Outroduction");
        steps->appendMethod({this, &PrizeWheelMiniGameTask::dispatchComplete});
    } else if (_mainView->hasLabel("#Win")) {
        // The view goes to "#Win" first, and only then does beforeWinAnimation() look up and fill
        // its labels.
        steps->appendClipStop(_mainView, "#Win");
        steps->appendMethod({this, &PrizeWheelMiniGameTask::beforeWinAnimation});
        steps->appendClipPlay(_mainView, "#Win");
        if (isMultiplierActive()) {
            steps->appendMethod({this, &PrizeWheelMiniGameTask::beforeWinAnimation_Multiplier});
            steps->appendClipPlay(_mainView, "#Win_Multiplier");
        }
        steps->appendMethod({this, &PrizeWheelMiniGameTask::collect});
    } else {
        // Without a "#Win" label there is nothing to collect by hand, so the win is granted at
        // once.
        steps->appendMethod({this, &PrizeWheelMiniGameTask::finish});
    }
    steps->execute();
}

void PrizeWheelMiniGameTask::beforeWinAnimation()
{
    _sounds->play("EndPopup");
    auto controls = make<ViewControlsProcessor>(_mainView);
    // _spinCount is already one past the last spin: after 3 spins it is 3, and the last prize has
    // index 2. If no spin was finished, the index is -1, hence the null check.
    if (auto last = _data->getWinningPrizeBySpinIndex(_spinCount - 1); last && isNotBlank(last->programName))
        controls->gotoLabel("winArt", "#" + last->programName);
    controls->showText("winMultiplierLabel", Text("x") + _data->multiplier);
    if (!winAmountLabel())
        return;
    _sounds->loop("EndPanelTickupLoop");
    // winAmount() includes the multiplier. For 1500 and a multiplier of 3, this counts from 0 to
    // 500, and the second animation counts from 500 to 1500. If the multiplier isn't active, it
    // counts from 0 to 1500 in one go.
    countWin(0, _data->winAmount() / (isMultiplierActive() ? _data->multiplier : 1), "tickUpDuration",
        {this, [this] {
             _sounds->stop("EndPanelTickupLoop");
             _sounds->play("EndPanelTickupEnd");
         }});
}

void PrizeWheelMiniGameTask::beforeWinAnimation_Multiplier()
{
    // The first count may still be running, and countWin() destroys it, perhaps before its
    // callback has stopped the loop.
    _sounds->stop("EndPanelTickupLoop");
    if (winAmountLabel())
        countWin(_data->winAmount() / _data->multiplier, _data->winAmount(), "tickUpDuration_Multiplier", nullptr);
}

void PrizeWheelMiniGameTask::countWin(double from, double to, Text durationProperty, Function<void()> onComplete)
{
    // Two counts must not write to the same label at the same time.
    DestroyUtils::destroy(_winTickup);
    double seconds = _mainView->getClientProperty(durationProperty, 2).toNumber();
    _winTickup = GuiUtils::tickUpNumber(winAmountLabel(), seconds, from, to, onComplete);
}

void PrizeWheelMiniGameTask::collect()
{
    // The button is looked up again here, after the win animation, instead of using the one found
    // in initImpl().
    _collectButton = _mainView->fishSmartButton("collectButton");
    if (!_collectButton)
        return finish();
    playOnHover(_collectButton);
    auto steps = createSteps();
    steps->appendTask(clickOn("collectButton"));
    steps->appendClipPlay(_mainView, "#Outroduction");
    steps->appendMethod({this, &PrizeWheelMiniGameTask::grantUnseen});
    steps->appendMethod({this, [this] { CoinsLauncherHelper::moveCoinsToTopBar(_collectButton->raraClip()); }});
    // The art can set how long the view stays open after the coins have started to fly.
    steps->appendDelay(_mainView->getClientProperty("delayBeforeCloseMillis", 750).toInt());
    steps->appendMethod({this, &PrizeWheelMiniGameTask::finish});
    steps->execute();
}

void PrizeWheelMiniGameTask::finish()
{
    // The win is granted before dispatchComplete() reports the end of the game.
    grant();
    if (_winningSlice)
        _winningSlice->gotoAndPlayIfExists("#Reset");
    _mainView->gotoAndPlayIfExists("#Reset");
    dispatchComplete();
}

// If a mini-game was won, that one pays the coins.
void PrizeWheelMiniGameTask::grantImpl()
{
    if (!_data->wonSession())
        addCoins(_data->winAmount());
}

// The list has one element even if no mini-game was won, and that element is then null.
std::vector<Ref<MiniGameSessionData>> PrizeWheelMiniGameTask::wonSessions() { return {_data->wonSession()}; }

// Completes without crediting the coins. This is left to the feature that has awarded the game.
void PrizeWheelMiniGameTask::executeWithoutPopupImpl(Ref<ITask>)
{
    auto steps = createSteps();
    steps->appendTask(PrizedMiniGamesHelper::createTaskForPrize(_data->wonSession()));
    steps->appendMethod({this, &PrizeWheelMiniGameTask::completeQuietly});
    steps->execute();
}
