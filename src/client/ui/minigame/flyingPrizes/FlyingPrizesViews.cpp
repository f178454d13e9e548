/*
 * Shows the parts of the flying prizes game and reports touches to the task through signals and
 * callbacks. A prize view creates its clip in init(), is added to a launching area and then
 * launched. It drops the clip when the flight, the tap animation or the fade at the end is over.
 * The areas read this state to decide whether they are free. The end panel shares the map of taps
 * with the task, so it is initialized once the tapping is over.
 */
#include "ui/minigame/flyingPrizes/FlyingPrizesViews.h"

#include "GameClock.h"
#include "com/kelvark/CoreUtils.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/minigame/TimedMiniGameData.h"
#include "platform/tween/Tween.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/MiniGamePopup.h"
#include "ui/minigame/flyingPrizes/FlyingPrizesMiniGameTask.h"

// ---- FlyingPrizesPrizeView ----

FlyingPrizesPrizeView::FlyingPrizesPrizeView(Ref<RaraPak> pak, Ref<FlyingPrizesPrize> prize, Text baseName,
    FlyingPrizeWording wording, double gameBet, Ref<FlyingPrizesSounds> sounds)
    : _pak(pak), _prize(prize), _baseName(baseName), _wording(wording), _gameBet(gameBet), _sounds(sounds)
{
}

Text FlyingPrizesPrizeView::linkageNameOf(Text programName, Text baseName, int variant)
{
    // The program name "Gold", the base name "Left" and variant 0 give a name that ends in
    // "FlyingPrize_Gold_Left_0". The task's validate() builds its names here too, so both look for
    // the same items.
    return "com.orvanta.minigame.flyingprizes.FlyingPrize_" + programName + "_" + baseName + "_" + variant;
}

Text FlyingPrizesPrizeView::programName() const { return _prize->programName; }

void FlyingPrizesPrizeView::init()
{
    int variants = 0;
    // Variants are counted up to the first gap. If the art has 0, 1 and 3, two are found and 3 is
    // never shown.
    while (_pak->containsLinkageItem(linkageNameOf(programName(), _baseName, variants)))
        ++variants;
    // The view stays without a clip. The task has to ask isLegal() before it adds or launches the
    // view.
    if (variants == 0)
        return;
    _clip =
        _pak->createRaraClipInstance(linkageNameOf(programName(), _baseName, CollectionUtils::randomIndex(variants)));
    ContainerUtils::updateSmartTextField(_clip, "amountLabel", amountText());
    _button = _clip->fishSmartButton("button");
    if (!_button)
        _button = SmartButton::fromClip(_clip);
    // Not on click: until the finger is lifted, the prize would have flown on.
    _button->mouseDown()->addOnce(this, &FlyingPrizesPrizeView::onTouched);
}

Text FlyingPrizesPrizeView::amountText() const
{
    // A multiplier of 5 reads "X5" or "5X". If multipliers aren't to be shown, it falls through to
    // the amount in coins at the current bet.
    if (_prize->isMultiplier() && _wording.showsMultiplier)
        return _wording.showsSignBefore ? Text("X") + _prize->prizeValue : Text::of(_prize->prizeValue) + "X";
    double amount = _prize->computeAmount(_gameBet);
    return _wording.showsKMB ? NumberFormatUtils::shortenAndFormatNumber(amount, -1, 1)
                             : NumberFormatUtils::formatNumber(amount);
}

void FlyingPrizesPrizeView::launch()
{
    // A prize that nobody taps removes itself at the end of its flight.
    _clip->addEventListener("complete", {this, &FlyingPrizesPrizeView::destroy});
    if (!_clip->gotoAndPlayIfExists("#Fly"))
        _clip->play();
}

void FlyingPrizesPrizeView::onTouched()
{
    _wasClicked = true;
    // Stopping the flight keeps it from reaching "complete", which would remove the clip in the
    // middle of the "#Clicked" animation.
    _clip->stop();
    _clip->setTouchable(false);
    _sounds->play("PrizeClicked");
    // The order matters: the first signal adds the prize to the total, and the second makes the
    // panel count up to that total.
    clickedSignal->dispatch(_prize);
    tickupTotalWinAmountSignal->dispatch();
    // The clip is checked again because a listener of the signals may have destroyed this view.
    if (auto prize = _clip ? _clip->fishRaraClip("prize") : nullptr)
        AbstractMiniGameTask::play(prize, "#Clicked", {this, &FlyingPrizesPrizeView::destroy});
    else
        destroy();
}

void FlyingPrizesPrizeView::onTimeEnded()
{
    // A prize without a clip has already gone, and a tapped one is left to finish its own
    // animation.
    if (!_clip || _wasClicked)
        return;
    // A prize that is fading out can't be tapped any more.
    _button = DestroyUtils::destroy(_button);
    Tween::to(_clip, 0.25, {{"alpha", 0}})->completed->addOnce(this, &FlyingPrizesPrizeView::destroy);
}

void FlyingPrizesPrizeView::destroy()
{
    _button = DestroyUtils::destroy(_button);
    // The end of the flight, an animation and the task may each call this. The field is cleared
    // first, so a second call finds nothing to do, and a whack-a-rat area sees that it is free
    // again.
    if (auto clip = std::exchange(_clip, nullptr)) {
        clip->removeEventListener("complete", {this, &FlyingPrizesPrizeView::destroy});
        clip->removeFromParent();
    }
}

// ---- FlyingPrizesMiniGameLaunchingArea ----

FlyingPrizesMiniGameLaunchingArea::FlyingPrizesMiniGameLaunchingArea(
    Ref<RaraClip> launchingAreas, Text directionName, double pauseMs)
    : _clip(launchingAreas->fishRaraClip(directionName)), _pauseMs(pauseMs)
{
    if (!_clip)
        throw Error("There's no launching area '" + directionName + "'");
}

bool FlyingPrizesMiniGameLaunchingArea::isAvailable(bool isWhackARat) const
{
    if (!_lastView)
        return true;
    // With a pause of 500 ms and a launch at 10000, the area is busy at 10400 and free from 10500
    // on.
    bool isPausing = toInt32(double(CoreUtils::getTimer2()) - _lastLaunchTime) < _pauseMs;
    // In whack-a-rat mode, the last prize must also have disappeared, so that two never share a
    // place.
    return !isPausing && !(isWhackARat && _lastView->clip());
}

Text FlyingPrizesMiniGameLaunchingArea::getPrizeViewBaseFqdnName() const
{
    // By default the clip's own name selects the art. The property lets several areas use the same
    // prize views.
    return _clip->getClientProperty("prizeViewBaseName", _clip->name()).toText();
}

void FlyingPrizesMiniGameLaunchingArea::addPrize(Ref<FlyingPrizesPrizeView> view)
{
    _lastView = view;
    _lastLaunchTime = CoreUtils::getTimer2();
    _clip->addChild(view->clip());
}

// ---- FlyingPrizesMissArea ----

FlyingPrizesMissArea::FlyingPrizesMissArea(Ref<RaraClip> clip) : _clip(clip) {}

void FlyingPrizesMissArea::init() { _button = SmartButton::fromClip(_clip); }
// Needs the button from init(). The listener stays attached, so every touch counts, not just the
// first.
void FlyingPrizesMissArea::activate() { _button->mouseDown()->add(this, &FlyingPrizesMissArea::onMiss); }
void FlyingPrizesMissArea::destroy() { _button = DestroyUtils::destroy(_button); }

void FlyingPrizesMissArea::onMiss()
{
    if (++_missCount == 1)
        _firstMissTime = GameClock::instance->nowTime();
}

// ---- FlyingPrizesScorePanel ----

FlyingPrizesScorePanel::FlyingPrizesScorePanel(Ref<RaraClip> panel) : _panel(panel) {}

Ref<FlyingPrizesScorePanel> FlyingPrizesScorePanel::init(Ref<FlyingPrizesMiniGameTask> task)
{
    auto panel = task->mainView()->fishRaraClip("scorePanel");
    // The panel is optional. Callers have to check for null.
    return panel ? make<FlyingPrizesScorePanel>(panel) : nullptr;
}

void FlyingPrizesScorePanel::update(Text programName, int taps)
{
    // A prize without a counter in the art is skipped.
    if (auto score = _panel->fishRaraClip("score_" + programName)) {
        ContainerUtils::updateSmartTextFieldNumber(score, "countLabel", taps);
        score->gotoAndPlayIfExists("#Hit");
    }
}

// ---- FlyingPrizesEndPanel ----

static Ref<RaraClip> endPanelOf(const Ref<RaraClip>& mainView)
{
    auto panel = mainView->fishRaraClip("endPanel");
    // Art without a separate end panel has the labels and the button directly in the main view.
    return panel ? panel : mainView;
}

FlyingPrizesEndPanel::FlyingPrizesEndPanel(
    Ref<RaraClip> mainView, Ref<Map<Text, int>> taps, Ref<FlyingPrizesSounds> sounds)
    : _panel(endPanelOf(mainView)), _taps(taps), _sounds(sounds)
{
}

void FlyingPrizesEndPanel::init()
{
    _claimButton = _panel->fishSmartButton("claimButton");
    _winTickup = TickupHelper::fish(_panel, "endWinLabel");
    auto scores = make<FlyingPrizesScorePanel>(_panel);
    // Only prizes that were tapped are in the map. The counters of the others keep what the art
    // shows.
    for (Text name : _taps->keys())
        scores->update(name, _taps->get(name));
}

void FlyingPrizesEndPanel::show(double totalWin, double totalEnergy, Function<void()> onCompleted)
{
    _totalWin = totalWin;
    _onCompleted = onCompleted;
    if (_winTickup)
        _winTickup->tickup(totalWin, _panel->getClientProperty("tickupDuration", 1).toNumber());
    ContainerUtils::setVisible(_panel, "energyPanel", totalEnergy > 0);
    ContainerUtils::updateSmartTextFieldNumber(_panel, "energyLabel", totalEnergy);
    // Without a button the coins fly at once, and onCompleted isn't called. The caller must then
    // learn of the end in another way, as the task does from its animation.
    if (!_claimButton)
        return flyCoins();
    _claimButton->unResponsiveNextClick();
    _claimButton->clicked()->addOnce(this, &FlyingPrizesEndPanel::onClaimed);
}

void FlyingPrizesEndPanel::flyCoins()
{
    if (_totalWin > 0)
        CoinsLauncherHelper::moveCoinsToTopBar(_claimButton ? _claimButton->raraClip() : _panel);
}

void FlyingPrizesEndPanel::onClaimed()
{
    // The player may claim while the number is still counting up, so it jumps to the final value.
    if (_winTickup)
        _winTickup->clearAndSetValue(_totalWin);
    _sounds->play("Claimed");
    flyCoins();
    // The callback is taken out before it runs, so it runs at most once, even if it destroys this
    // panel.
    if (auto onCompleted = std::exchange(_onCompleted, nullptr))
        onCompleted();
}

void FlyingPrizesEndPanel::destroy()
{
    _onCompleted = nullptr;
    _claimButton = DestroyUtils::destroy(_claimButton);
    _winTickup = DestroyUtils::destroy(_winTickup);
}

// ---- FlyingPrizesStopper ----

Ref<FlyingPrizesStopper> FlyingPrizesStopper::instance()
{
    if (!_instance)
        _instance = make<FlyingPrizesStopper>();
    return _instance;
}

bool FlyingPrizesStopper::isStopped() const
{
    // Any open modal window holds up the launches, except popups that run a flying prizes game
    // themselves. Otherwise a hidden objects game would be stopped by its own popup.
    return stopped || std::ranges::any_of(BaseMessagePopup::getOpenedModalWindows()->items(), [](auto& window) {
        auto popup = as<MiniGamePopup>(window);
        return !popup || !as<FlyingPrizesMiniGameTask>(popup->miniGameTask());
    });
}
