#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

class FlyingPrizesMiniGameData;
class FlyingPrizesMiniGameTask;
class FlyingPrizesPrize;
class RaraPak;
class TickupHelper;

class FlyingPrizesSounds : public MiniGameSounds {
    CLASS()
public:
    explicit FlyingPrizesSounds(Ref<RaraClip> view) : MiniGameSounds(view, "com.orvanta.minigame.flyingprizes.Sound_")
    {
    }
};

// How the value of a prize is written on it. The art specifies this.
struct FlyingPrizeWording {
    // Whether a prize that multiplies the bet shows the multiplier. Otherwise it shows the resulting coins.
    bool showsMultiplier = false;
    // Whether large amounts are shortened, for example to "5K".
    bool showsKMB = false;
    // Whether a multiplier is written as "X5" instead of "5X".
    bool showsSignBefore = false;
};

// A prize that flies by. Its clip plays "#Fly", which moves the child "prize". That contains a "button" and an
// "amountLabel", and plays "#Clicked".
class FlyingPrizesPrizeView : public Object, public virtual Destroyable {
    CLASS()
public:
    UNLISTED FlyingPrizesPrizeView(Ref<RaraPak> pak, Ref<FlyingPrizesPrize> prize, Text baseName,
        FlyingPrizeWording wording, double gameBet, Ref<FlyingPrizesSounds> sounds);
    // Returns the name of the clip for a prize. `baseName` is usually the direction in which the prize flies. If there
    // are several variants of the clip, they are numbered from 0.
    static Text linkageNameOf(Text programName, Text baseName, int variant);

    void init();
    // Whether the package contains a clip for this prize.
    PROPERTY bool isLegal() const { return bool(_clip); }
    void launch();
    void onTimeEnded();
    // The clip of the prize, or null after the prize has disappeared.
    PROPERTY Ref<RaraClip> clip() const { return _clip; }
    PROPERTY bool wasClicked() const { return _wasClicked; }
    PROPERTY Text programName() const;
    void destroy() override;

    const Ref<Signal<Ref<FlyingPrizesPrize>>> clickedSignal = make<Signal<Ref<FlyingPrizesPrize>>>();
    const Ref<Signal<>> tickupTotalWinAmountSignal = make<Signal<>>();

private:
    Text amountText() const;
    void onTouched();

    const Ref<RaraPak> _pak;
    const Ref<FlyingPrizesPrize> _prize;
    const Text _baseName;
    const FlyingPrizeWording _wording;
    const double _gameBet;
    const Ref<FlyingPrizesSounds> _sounds;
    Ref<RaraClip> _clip;
    Ref<SmartButton> _button;
    bool _wasClicked = false;
};

// An area from which prizes fly in one direction. Its clip is the child of "launchingAreas" with the name of the
// direction. Several areas can use the same clips for their prizes, if they have the same client property
// "prizeViewBaseName".
class FlyingPrizesMiniGameLaunchingArea : public Object {
    CLASS()
public:
    // Creates the area for a direction. `pauseMs` is the shortest time between two launches.
    FlyingPrizesMiniGameLaunchingArea(Ref<RaraClip> launchingAreas, Text directionName, double pauseMs);

    // Returns whether a prize can be launched now. If `isWhackARat` is true, the previous prize must have disappeared.
    bool isAvailable(bool isWhackARat) const;
    Text getPrizeViewBaseFqdnName() const;
    void addPrize(Ref<FlyingPrizesPrizeView> view);

private:
    const Ref<RaraClip> _clip;
    const double _pauseMs;
    Ref<FlyingPrizesPrizeView> _lastView;
    int _lastLaunchTime = 0;
};

// An area behind the prizes. It counts the touches that miss them.
class FlyingPrizesMissArea : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit FlyingPrizesMissArea(Ref<RaraClip> clip);

    void init();
    void activate();
    PROPERTY int missCount() const { return _missCount; }
    // The time of the first miss, or 0 if there was none.
    PROPERTY double firstMissTime() const { return _firstMissTime; }
    void destroy() override;

private:
    void onMiss();

    const Ref<RaraClip> _clip;
    Ref<SmartButton> _button;
    int _missCount = 0;
    double _firstMissTime = 0;
};

// Shows how often each prize was hit. For each prize, the panel has a child that is named "score_" and the prize's
// `programName`. It contains a "countLabel", and plays "#Hit".
class FlyingPrizesScorePanel : public Object {
    CLASS()
public:
    explicit FlyingPrizesScorePanel(Ref<RaraClip> panel);
    // Creates the panel for the view's child "scorePanel". Returns null if there is no such child.
    static Ref<FlyingPrizesScorePanel> init(Ref<FlyingPrizesMiniGameTask> task);

    void update(Text programName, int taps);

private:
    const Ref<RaraClip> _panel;
};

// Shows the result in the view's child "endPanel". It contains "endWinLabel", "energyPanel" with "energyLabel", a
// "claimButton", and the same children as a score panel.
class FlyingPrizesEndPanel : public Object, public virtual Destroyable {
    CLASS()
public:
    FlyingPrizesEndPanel(Ref<RaraClip> mainView, Ref<Map<Text, int>> taps, Ref<FlyingPrizesSounds> sounds);

    void init();
    PROPERTY bool shouldWaitForClaimButton() const { return bool(_claimButton); }
    // Shows the totals, and lets the coins fly. They must have been credited already.
    void show(double totalWin, double totalEnergy, Function<void()> onCompleted = nullptr);
    void destroy() override;

private:
    void flyCoins();
    void onClaimed();

    const Ref<RaraClip> _panel;
    const Ref<Map<Text, int>> _taps;
    const Ref<FlyingPrizesSounds> _sounds;
    Ref<SmartButton> _claimButton;
    Ref<TickupHelper> _winTickup;
    double _totalWin = 0;
    Function<void()> _onCompleted;
};

// Stops the prizes of games in the background while the player has another popup open.
class FlyingPrizesStopper : public Object {
    CLASS()
public:
    PROPERTY static Ref<FlyingPrizesStopper> instance();
    bool isStopped() const;

    // Scripts can set this to true to stop the prizes.
    bool stopped = false;

private:
    static inline Ref<FlyingPrizesStopper> _instance;
};
