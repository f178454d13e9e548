/*
 * Displays the number and the win of the free spins, and offers a screen to start them. The
 * abstract area holds the counters and counts the win up in the label that its subclass returns.
 * The bottom area borrows that label from the message area and writes the counters as a fraction.
 * Two signals tell listeners when a count of the win starts and ends. The start screen is
 * independent of both areas and turns a click or the space key into one signal.
 */
#include "common/gui/ContainerUtils.h"
#include "common/gui/MouseListener.h"
#include "common/gui/StageHelper.h"
#include "common/gui/TickupHelper.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/SafeHooks.h"
#include "data/slot/FreeSpinsData.h"
#include "platform/display/Touch.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/controls/BetControlPanel.h"
#include "v00/ui/slot/controls/FreeSpinsMessageAreaBottom.h"
#include "v00/ui/slot/controls/FreeSpinsStartScreen.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"

void FreeSpinsMessageAreaAbstract::init()
{
    // The label comes from a virtual method, so a subclass must have its labels ready before it
    // calls init().
    _tickupHelper = TickupHelper::fromTextField(getWinSoFarLabel().object());
    reset();
}

void FreeSpinsMessageAreaAbstract::reset()
{
    if (!_tickupHelper)
        return;
    // Has to be read before the value is cleared, because clearing ends the count.
    bool wasCounting = _tickupHelper->isTickupRunning();
    _tickupHelper->clearAndSetValue(0);
    // Its listeners stop the sound of the count.
    if (wasCounting)
        _tickupEnded->dispatch();
}

void FreeSpinsMessageAreaAbstract::syncWithModel(Ref<FreeSpinsData> freeSpinsData, bool isForcingShow)
{
    // Sets the value directly, without counting. Unlike the counting methods, this takes the win
    // of the data as it is and adds nothing for a respin.
    if (_tickupHelper)
        _tickupHelper->setValue(freeSpinsData->winSoFar);
    if (isForcingShow)
        forceShowWinSoFar();
    updateFreeSpinCounters(freeSpinsData->spinsRemaining, freeSpinsData->totalSpinsPlayed);
}

void FreeSpinsMessageAreaAbstract::destroy()
{
    _tickupHelper = DestroyUtils::destroy(_tickupHelper);
    _increase = DestroyUtils::destroy(_increase);
}

// ---- The spins ----

void FreeSpinsMessageAreaAbstract::updateFreeSpinCounters(int spinsRemaining, int totalSpinsPlayed)
{
    // Steps that are still to come would count on from here, to more spins than there are.
    _increase = DestroyUtils::destroy(_increase);
    this->spinsRemaining = spinsRemaining;
    this->totalSpinsPlayed = totalSpinsPlayed;
    updateSpinsCountView();
}

void FreeSpinsMessageAreaAbstract::setFreeSpinsLeftLabel(int, int)
{
    if (getSpinsLeftLabel())
        updateSpinsCountView();
}

void FreeSpinsMessageAreaAbstract::increaseFreeSpins(Ref<FreeSpinsData> freeSpinsData, int interDelayMillis)
{
    // The new total becomes visible with the next redraw, which is the first step queued below.
    totalSpinsPlayed = freeSpinsData->totalSpinsPlayed;
    DestroyUtils::destroy(_increase);
    _increase = make<TaskSequence>();
    // With 3 spins displayed and 8 in the data, five steps are queued. spinsRemaining stays 3
    // during the loop, since the steps run only after execute(). If the data has no more spins
    // than are displayed, nothing is queued and the display stays as it is.
    for (int shown = spinsRemaining; shown < freeSpinsData->spinsRemaining; ++shown) {
        _increase->appendMethod({this, &FreeSpinsMessageAreaAbstract::addOneSpin});
        _increase->appendFrameDelay(interDelayMillis);
    }
    _increase->execute();
}

void FreeSpinsMessageAreaAbstract::addOneSpin()
{
    ++spinsRemaining;
    updateSpinsCountView();
}

// ---- The win ----

void FreeSpinsMessageAreaAbstract::tickupWinAmount(
    Ref<FreeSpinsData> freeSpinsData, double tickUpDuration, double targetAmount)
{
    // A hook that returns true replaces the whole method, including both signals and the clip.
    if (notifyAspectSafely<"FreeSpinsMessageAreaAbstract.tickupWinAmount">(
            this, freeSpinsData, tickUpDuration, targetAmount)
        || !_tickupHelper)
        return;
    double target = computeFreeSpinsWinSoFar(freeSpinsData, targetAmount);
    // Comes before the count starts, because a subclass may first have to stop another count in
    // the same label.
    forceShowWinSoFar();
    _tickupHelper->tickup(target, tickUpDuration, {_tickupEnded, &Signal<>::dispatch});
    _tickupStarted->dispatch(tickUpDuration);
    ClipUtils::gotoAndPlay(getMessageAreaWinSequence(), "#PlayMessageAreaWinSequence");
}

void FreeSpinsMessageAreaAbstract::endTickupQuickly(Ref<FreeSpinsData> freeSpinsData, double targetAmount)
{
    if (notifyAspectSafely<"FreeSpinsMessageAreaAbstract.endTickupQuickly">(this, freeSpinsData, targetAmount)
        || !_tickupHelper)
        return;
    double target = computeFreeSpinsWinSoFar(freeSpinsData, targetAmount);
    // Heads for the target within half a second. tickupStarted is not dispatched for this, but
    // tickupEnded is when the target is reached.
    _tickupHelper->tickup(target, 0.5, {_tickupEnded, &Signal<>::dispatch});
}

double FreeSpinsMessageAreaAbstract::computeFreeSpinsWinSoFar(Ref<FreeSpinsData> freeSpinsData, double targetAmount)
{
    if (auto replaced = safelyReplaced<"FreeSpinsMessageAreaAbstract.computeFreeSpinsWinSoFar", double>(
            this, freeSpinsData, targetAmount))
        return *replaced;
    // NaN means that the caller gave no amount. It has to be tested with isnan(), as NaN is
    // unequal even to itself.
    double amount = std::isnan(targetAmount) ? freeSpinsData->winSoFar : targetAmount;
    auto spin = freeSpinsData->spinData;
    // While a respin is due, the win of the current spin is added on top: 200 from the free spins
    // and 50 from the spin give 250. Without a respin, the result is 200.
    return spin && spin->respinRequired ? amount + spin->winSoFar : amount;
}

void FreeSpinsMessageAreaAbstract::completeTickup(double duration)
{
    if (_tickupHelper)
        _tickupHelper->complete(duration);
}

void FreeSpinsMessageAreaAbstract::tickupByAmount(double winAmount, double betFactorWinTickupDuration)
{
    forceShowWinSoFar();
    if (!_tickupHelper)
        return;
    // A count that this one replaces ends with it, for whoever waits for that.
    Function<void()> onComplete;
    // If no count is running, onComplete stays empty and the new count ends without dispatching
    // tickupEnded.
    if (_tickupHelper->isTickupRunning())
        onComplete = {_tickupEnded, &Signal<>::dispatch};
    _tickupHelper->tickupByAmount(winAmount, betFactorWinTickupDuration, onComplete);
}

bool FreeSpinsMessageAreaAbstract::isTickupRunning() const { return _tickupHelper && _tickupHelper->isTickupRunning(); }

// ---- In the control panel ----

void FreeSpinsMessageAreaBottom::initComponent(
    Ref<Container> panel, Ref<SlotMessageArea> messageArea, Ref<BetControlPanel> betPanel)
{
    slotMessageArea = messageArea;
    betControlPanel = betPanel;
    spinsLeftLabel = as<ITextField>(ContainerUtils::fishSmartTextField(panel, "spinsLeftLabel"));
    freeSpinsTotalBetLabel = as<ITextField>(ContainerUtils::fishSmartTextField(panel, "freeSpinsTotalBetLabel"));
    // Must come last, since init() asks for the win label, which is read from slotMessageArea.
    init();
}

void FreeSpinsMessageAreaBottom::onBecomesVisible()
{
    // Copies the text as it is now. A later change of the bet label shows up here only when this
    // method is called again.
    if (freeSpinsTotalBetLabel)
        freeSpinsTotalBetLabel->setText(betControlPanel->getTotalBetLabelText());
}

void FreeSpinsMessageAreaBottom::forceShowWinSoFar()
{
    // The strip's own count would write into the same label.
    slotMessageArea->stopTickup();
    slotMessageArea->showWinAmount();
}

Ref<ITextField> FreeSpinsMessageAreaBottom::getWinSoFarLabel() { return slotMessageArea->winAmountLabel(); }

void FreeSpinsMessageAreaBottom::updateSpinsCountView()
{
    // With 3 spins played and 7 left, this gives "3/10". When spins are won, only the second
    // number grows.
    if (spinsLeftLabel)
        spinsLeftLabel->setText(Text::of(totalSpinsPlayed) + "/" + (totalSpinsPlayed + spinsRemaining));
}

// ---- The start screen ----

void FreeSpinsStartScreen::processClip(Ref<RaraClip> mainContainer)
{
    _component = mainContainer->fishRaraClip("_freeSpinsStartScreen");
    if (!_component)
        return;
    startButton = _component->fishRaraClip("startButton");
    if (startButton)
        MouseListener::addClickListener(startButton, {this, &FreeSpinsStartScreen::onPressed});
    // Created even if there is no button, because the space key dispatches it as well. It stays
    // null if the clip is missing.
    clicked = make<Signal<>>();
}

void FreeSpinsStartScreen::setVisible(bool visible)
{
    if (!_component)
        return;
    _component->setVisible(visible);
    // The key listener follows the visibility, so that the space key doesn't start anything while
    // the screen is hidden.
    listenToKeys(visible);
}

void FreeSpinsStartScreen::destroy()
{
    _component = startButton = nullptr;
    clicked = DestroyUtils::destroy(clicked);
    listenToKeys(false);
}

void FreeSpinsStartScreen::addClickCallback(Function<void()> callback)
{
    // The callback is called for one press only and must be added again for the next free spins.
    clicked->addOnce(callback);
    // A press while the introduction still played has ended the listening, with nobody to tell.
    listenToKeys(_component->visible());
}

void FreeSpinsStartScreen::onPressed()
{
    // Stops listening before the dispatch, so that a second press of the space key isn't reported,
    // and a callback can start the listening again.
    listenToKeys(false);
    if (clicked)
        clicked->dispatch();
}

void FreeSpinsStartScreen::onKeyUp(Ref<KeyEvent> event)
{
    if (event->keyCode == KeyEvent::Space)
        onPressed();
}

void FreeSpinsStartScreen::listenToKeys(bool listen)
{
    // Removal tolerates a missing stage, since destroy() also comes here.
    auto stage = StageHelper::stage();
    if (listen)
        stage->addEventListener("keyUp", {this, &FreeSpinsStartScreen::onKeyUp});
    else if (stage)
        stage->removeEventListener("keyUp", {this, &FreeSpinsStartScreen::onKeyUp});
}
