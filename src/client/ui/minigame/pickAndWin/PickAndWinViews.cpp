/*
 * Opens gift boxes, sends their prizes to the panels of the game and shows the final result. A
 * click on a box only dispatches boxClickedSignal; the box opens when showPrize() is called with
 * the prize. For a picked box, control then passes through the "#Open" animation to onOpened(),
 * where a copy of the prize may fly to its panel, and on to onArrived(), which has the game
 * refresh the matching number. A box that wasn't picked just shows its content. init() must run
 * first, since it finds the buttons and the labels.
 */
#include "ui/minigame/pickAndWin/PickAndWinViews.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/tweens/EasingMethod.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/minigame/DecidedMiniGameData.h"
#include "platform/tween/Tween.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/pickAndWin/PickAndWinMiniGameTask.h"

Ref<RaraClip> PickAndWinBonusPanelsHelper::takeTargetFor(Ref<PickAndWinPrize> prize)
{
    // The number goes up with every call, so call this once per prize: the first symbol gets
    // "miniGameSymbol0", the second "miniGameSymbol1".
    if (prize->isMiniGame())
        return boxesPanel->fishRaraClip(Text("miniGameSymbol") + _symbols++);
    return boxesPanel->fishRaraClip(prize->isMultiplierUp() ? "multiplierPanel"
            : prize->isPlusPick()                           ? "picksPanel"
                                                            : "winPanel");
}

// ---- A box ----

PickAndWinGiftBox::PickAndWinGiftBox(Ref<PickAndWinMiniGameTask> game, Ref<RaraClip> clip,
    Ref<PickAndWinBonusPanelsHelper> panels, bool shouldTweenPrizes, bool shouldShowPrizeWithKMB)
    : _game(game), _clip(clip), _panels(panels), _shouldTweenPrizes(shouldTweenPrizes),
      _shouldShowPrizeWithKMB(shouldShowPrizeWithKMB)
{
}

void PickAndWinGiftBox::init()
{
    // Without a clip there is no button either, so canBePicked() stays false.
    if (!_clip)
        return;
    auto touched = _clip->fishRaraClip("button");
    _button = SmartButton::fromClip(touched ? touched : _clip);
    _button->clicked()->add(this, [this] { boxClickedSignal->dispatch(this); });
    ContainerUtils::hideObject(_clip, "emitter");
}

void PickAndWinGiftBox::setResponsive(bool responsive)
{
    // A picked box stays unresponsive, even if the caller allows picks for all boxes again.
    if (_button)
        _button->setResponsive(responsive && !_picked);
}

void PickAndWinGiftBox::showPrize(Ref<PickAndWinPrize> prize, bool picked)
{
    _prize = prize;
    _picked = picked;
    setResponsive(false);
    if (!_clip)
        return;
    if (auto view = _clip->fishRaraClip("prize"))
        dress(view);
    if (!picked) {
        _clip->gotoAndPlayIfExists("#OpenNonPicked");
        return;
    }
    // Only picked boxes take a target. Otherwise the boxes opened at the end would use up symbol
    // panels.
    _target = _panels->takeTargetFor(prize);
    _game->sounds()->play(Text("Picked") + Value(prize->prizeType));
    setEmitting(_game->mainView()->getClientProperty("canShowEmitter", true).toBoolean());
    AbstractMiniGameTask::play(_clip, "#Open", {this, &PickAndWinGiftBox::onOpened});
}

void PickAndWinGiftBox::dress(Ref<RaraClip> view) const
{
    view->gotoAndStopIfExists(Text("#") + Value(_prize->prizeType));
    // The amount of a win is a factor of the bet: amount 5 at bet 200 shows 1000. Other prizes
    // show the plain amount, such as "+2".
    double coins = _prize->amount * as<PickAndWinMiniGameData>(_game->gameData())->bet;
    ContainerUtils::updateSmartTextField(view, "amountLabel",
        !_prize->isWinOrTerminator()  ? Text("+") + _prize->amount
            : _shouldShowPrizeWithKMB ? NumberFormatUtils::shortenAndFormatNumber(coins)
                                      : NumberFormatUtils::formatNumber(coins));
}

void PickAndWinGiftBox::setEmitting(bool isEmitting)
{
    auto emitter = _clip->fishRaraClip("emitter");
    // The signal goes out only on a change, so START and STOP alternate. Without an emitter,
    // _isEmitting stays false.
    if (!emitter || isEmitting == std::exchange(_isEmitting, isEmitting))
        return;
    emitter->setVisible(isEmitting);
    emitterActionSignal->dispatch(isEmitting ? EmitterAction::START.ref() : EmitterAction::STOP.ref());
}

void PickAndWinGiftBox::onOpened()
{
    auto view = _clip->fishRaraClip("prize");
    if (!_shouldTweenPrizes || !view || !_target)
        return onArrived();
    auto panel = _panels->boxesPanel;
    // The original stays in the box and a new clip flies. It has to be dressed again, and it must
    // not catch touches meant for the boxes below it.
    _flying = view->definition()->createRaraClip();
    _flying->setTouchable(false);
    dress(_flying);
    GuiUtils::addChildAtLocation(panel, _flying, GuiUtils::convertPoint(view, panel));
    Point goal = GuiUtils::convertPoint(_target, panel);
    Tween::to(_flying, 0.4, {{"x", goal.x}, {"y", goal.y}, {"scaleX", 0.4}, {"scaleY", 0.4}},
        {EasingMethod::SineEaseIn->tweenFunction()})
        ->completed->add(this, &PickAndWinGiftBox::onArrived);
}

void PickAndWinGiftBox::onArrived()
{
    GuiUtils::removeFromParent(std::exchange(_flying, nullptr));
    setEmitting(false);
    if (_target)
        _target->gotoAndPlayIfExists("#Arrived");
    // The numbers change only now, when the prize has landed. A mini-game symbol has no number to
    // refresh.
    if (_prize->isWinOrTerminator())
        _game->updateTotalWinView(true);
    else if (_prize->isMultiplierUp())
        _game->updateMultiplierView();
    else if (_prize->isPlusPick())
        _game->updatePicksLeftView();
}

void PickAndWinGiftBox::destroy()
{
    // This comes first because onOpened() and onArrived() use _game, which is null from here on.
    endCallbacks(this);
    GuiUtils::removeFromParent(std::exchange(_flying, nullptr));
    _button = DestroyUtils::destroy(_button);
    _game = nullptr;
}

// A clip listed here is not null, because canBePicked() requires a button and init() creates one
// only from a clip.
std::vector<Ref<RaraClip>> PickAndWinIdleAnimationManager::waitingClips() const
{
    std::vector<Ref<RaraClip>> clips;
    for (auto box : _boxes)
        if (box->canBePicked())
            clips.push_back(box->clip());
    return clips;
}

// ---- The end panel ----

void PickAndWinGiftEndPanel::init()
{
    if (auto panel = _view->fishRaraClip("endPanel"))
        _view = panel;
    _claimButton = _view->fishSmartButton("claimButton");
    _total = TickupHelper::fish(_view, "totalWinLabel");
}

void PickAndWinGiftEndPanel::show(double winWithoutMultiplier, int multiplier, Ref<Signal<>> done)
{
    ContainerUtils::updateSmartTextFieldNumber(_view, "baseWinLabel", winWithoutMultiplier);
    ContainerUtils::updateSmartTextField(_view, "endMultiplierLabel", Text("X") + multiplier);
    // For a win of 500 and a multiplier of 3, the labels show 500 and "X3", and the total counts
    // up to 1500.
    if (_total)
        _total->tickup(winWithoutMultiplier * multiplier, _view->getClientProperty("tickupDuration", 1.5).toNumber());
    // Without a claim button, `done` is not dispatched here, so callers need
    // shouldWaitForClaimButton() to know whether to wait.
    if (done && _claimButton) {
        _claimButton->unResponsiveNextClick();
        _claimButton->clicked()->addOnce(done, &Signal<>::dispatch);
    }
}

Ref<DisplayObject> PickAndWinGiftEndPanel::coinsOrigin() const
{
    return _claimButton ? _claimButton->raraClip() : _view;
}

void PickAndWinGiftEndPanel::destroy()
{
    _claimButton = DestroyUtils::destroy(_claimButton);
    _total = DestroyUtils::destroy(_total);
}
