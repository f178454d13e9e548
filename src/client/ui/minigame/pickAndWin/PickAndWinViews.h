#pragma once

// The views of the mini-game in which the player opens gift boxes (PickAndWinMiniGameTask).

#include "runtime/Enum.h"
#include "ui/minigame/AbstractMiniGameTask.h"
#include "ui/minigame/IdleClipsAnimator.h"

class PickAndWinMiniGameTask;
class PickAndWinPrize;
class TickupHelper;

class PickAndWinSounds : public MiniGameSounds {
    CLASS()
public:
    explicit PickAndWinSounds(Ref<RaraClip> view) : MiniGameSounds(view, "com.orvanta.slot.pickandwin.") {}
};

// Whether the particle emitter of a gift box starts or stops.
class EmitterAction : public Enum {
    CLASS()
public:
    static Constant<EmitterAction> START, STOP;
};

// Finds the panels to which the prizes fly: "winPanel", "multiplierPanel" and "picksPanel". The player can also collect
// symbols to win another mini-game; they fly to "miniGameSymbol0", "miniGameSymbol1" ... Each panel plays "#Arrived".
class PickAndWinBonusPanelsHelper : public Object {
    CLASS()
public:
    explicit PickAndWinBonusPanelsHelper(Ref<RaraClip> boxesPanel) : boxesPanel(std::move(boxesPanel)) {}
    // Returns the panel to which this prize flies, or null if the art has none. For the symbols of a mini-game, each
    // call returns the next panel.
    Ref<RaraClip> takeTargetFor(Ref<PickAndWinPrize> prize);

    const Ref<RaraClip> boxesPanel;

private:
    int _symbols = 0;
};

// A gift box. Its clip contains a "button", a "prize" with a label for each type and an "amountLabel", and perhaps an
// "emitter". It plays "#Idle", "#Open" and "#OpenNonPicked". The clip may be null.
class PickAndWinGiftBox : public Object, public virtual Destroyable {
    CLASS()
public:
    PickAndWinGiftBox(Ref<PickAndWinMiniGameTask> game, Ref<RaraClip> clip, Ref<PickAndWinBonusPanelsHelper> panels,
        bool shouldTweenPrizes, bool shouldShowPrizeWithKMB);
    void init();

    // Opens the box. If the player has picked it, the prize then flies to its panel, which shows the new number.
    void showPrize(Ref<PickAndWinPrize> prize, bool picked);
    PROPERTY bool picked() const { return _picked; }
    bool canBePicked() const { return _button && !_picked; }
    PROPERTY Ref<RaraClip> clip() const { return _clip; }
    void setResponsive(bool responsive);
    void destroy() override;

    const Ref<Signal<Ref<PickAndWinGiftBox>>> boxClickedSignal = make<Signal<Ref<PickAndWinGiftBox>>>();
    const Ref<Signal<Ref<EmitterAction>>> emitterActionSignal = make<Signal<Ref<EmitterAction>>>();

private:
    void dress(Ref<RaraClip> view) const;
    void setEmitting(bool isEmitting);
    void onOpened();
    void onArrived();

    Ref<PickAndWinMiniGameTask> _game;
    const Ref<RaraClip> _clip;
    const Ref<PickAndWinBonusPanelsHelper> _panels;
    const bool _shouldTweenPrizes, _shouldShowPrizeWithKMB;
    Ref<SmartButton> _button;
    Ref<PickAndWinPrize> _prize;
    Ref<RaraClip> _target, _flying;
    bool _picked = false;
    bool _isEmitting = false;
};

// Plays the idle animations of the boxes that can still be picked.
class PickAndWinIdleAnimationManager : public IdleClipsAnimator {
    CLASS()
public:
    explicit PickAndWinIdleAnimationManager(Ref<List<Ref<PickAndWinGiftBox>>> boxes) : _boxes(boxes) {}

protected:
    std::vector<Ref<RaraClip>> waitingClips() const override;

private:
    const Ref<List<Ref<PickAndWinGiftBox>>> _boxes;
};

// Shows the result in the view's child "endPanel". It contains "baseWinLabel", "endMultiplierLabel", "totalWinLabel",
// and perhaps a "claimButton".
class PickAndWinGiftEndPanel : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit PickAndWinGiftEndPanel(Ref<RaraClip> mainView) : _view(std::move(mainView)) {}
    void init();

    PROPERTY bool shouldWaitForClaimButton() const { return bool(_claimButton); }
    // Shows the result. `done` is dispatched when the player clicks the "claimButton".
    void show(double winWithoutMultiplier, int multiplier, Ref<Signal<>> done = nullptr);
    PROPERTY Ref<DisplayObject> coinsOrigin() const;
    void destroy() override;

private:
    Ref<RaraClip> _view;
    Ref<SmartButton> _claimButton;
    Ref<TickupHelper> _total;
};
