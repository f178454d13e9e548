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

// How the art wants the worth of a prize to be written on it.
struct FlyingPrizeWording {
    // Else a multiplier shows its coins.
    bool showsMultiplier = false;
    bool showsKMB = false;
    bool showsSignBefore = false;
};

// One prize on its way. Its symbol plays "#Fly", and moves the child "prize", which has a "button", an "amountLabel"
// and the animation "#Clicked".
class FlyingPrizesPrizeView : public Object, public virtual Destroyable {
    CLASS()
public:
    UNLISTED FlyingPrizesPrizeView(Ref<RaraPak> pak, Ref<FlyingPrizesPrize> prize, Text baseName,
        FlyingPrizeWording wording, double gameBet, Ref<FlyingPrizesSounds> sounds);
    // Those of one prize and direction are numbered from 0.
    static Text linkageNameOf(Text programName, Text baseName, int variant);

    void init();
    // Whether the package has a symbol for it.
    PROPERTY bool isLegal() const { return bool(_clip); }
    void launch();
    void onTimeEnded();
    // Null when it has gone.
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

// The child of "launchingAreas" that is named as its direction. Its client property "prizeViewBaseName" lets several
// share their symbols.
class FlyingPrizesMiniGameLaunchingArea : public Object {
    CLASS()
public:
    // The pause between two launches is in milliseconds.
    FlyingPrizesMiniGameLaunchingArea(Ref<RaraClip> launchingAreas, Text directionName, double pauseMs);

    // A hole holds one at a time.
    bool isAvailable(bool isWhackARat) const;
    Text getPrizeViewBaseFqdnName() const;
    void addPrize(Ref<FlyingPrizesPrizeView> view);

private:
    const Ref<RaraClip> _clip;
    const double _pauseMs;
    Ref<FlyingPrizesPrizeView> _lastView;
    int _lastLaunchTime = 0;
};

// Lies behind the prizes, and counts the touches that reach it.
class FlyingPrizesMissArea : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit FlyingPrizesMissArea(Ref<RaraClip> clip);

    void init();
    void activate();
    PROPERTY int missCount() const { return _missCount; }
    // 0 without a miss.
    PROPERTY double firstMissTime() const { return _firstMissTime; }
    void destroy() override;

private:
    void onMiss();

    const Ref<RaraClip> _clip;
    Ref<SmartButton> _button;
    int _missCount = 0;
    double _firstMissTime = 0;
};

// The child "scorePanel": "score_" and a program name has a "countLabel", and plays "#Hit".
class FlyingPrizesScorePanel : public Object {
    CLASS()
public:
    explicit FlyingPrizesScorePanel(Ref<RaraClip> panel);
    // Null when the art has none.
    static Ref<FlyingPrizesScorePanel> init(Ref<FlyingPrizesMiniGameTask> task);

    void update(Text programName, int taps);

private:
    const Ref<RaraClip> _panel;
};

// The child "endPanel", with "endWinLabel", "energyPanel" and its "energyLabel", a score panel's children, and a
// "claimButton".
class FlyingPrizesEndPanel : public Object, public virtual Destroyable {
    CLASS()
public:
    FlyingPrizesEndPanel(Ref<RaraClip> mainView, Ref<Map<Text, int>> taps, Ref<FlyingPrizesSounds> sounds);

    void init();
    PROPERTY bool shouldWaitForClaimButton() const { return bool(_claimButton); }
    // The coins are in the player's model already: they only fly.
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

// Holds back the prizes of games in the background while the player has another popup before them.
class FlyingPrizesStopper : public Object {
    CLASS()
public:
    PROPERTY static Ref<FlyingPrizesStopper> instance();
    bool isStopped() const;

    // For scripts.
    bool stopped = false;

private:
    static inline Ref<FlyingPrizesStopper> _instance;
};
