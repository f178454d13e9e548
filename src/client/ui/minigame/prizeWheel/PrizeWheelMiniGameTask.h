#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

class ITextField;
class PrizeWheelMiniGameData;
class PrizeWheelSpinner;
class TickupHelper;
class Tween;

class PrizeWheelMiniGameSounds : public MiniGameSounds {
    CLASS()
public:
    PrizeWheelMiniGameSounds(Ref<RaraClip> view, Text discriminator)
        : MiniGameSounds(view, "com.orvanta.minigame.prizewheel.", discriminator)
    {
    }
};

// The player spins a wheel one or more times. The server has decided where it stops. At the end, the player gets the
// sum of the coins, or a mini-game that was won.
class PrizeWheelMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask>) override;
    void destroy() override;

    // ---- For scripts. Parts that the art doesn't have are null ----
    PROPERTY Ref<SmartButton> spinButton() const { return _spinButton; }
    PROPERTY Ref<SmartButton> skipButton() const { return _skipButton; }
    PROPERTY Ref<SmartButton> collectButton() const { return _collectButton; }
    PROPERTY Ref<RaraClip> prizeWheel() const { return _wheel; }
    PROPERTY Ref<PrizeWheelSpinner> prizeWheelSpinner() const { return _spinner; }
    PROPERTY Ref<RaraClip> winningPrizeRaraClip() const { return _winningSlice; }
    PROPERTY Ref<ITextField> winAmountLabel() const;
    PROPERTY Ref<ITextField> spinsLeftLabel() const;
    PROPERTY Ref<ITextField> extraSpinsLabel() const;
    PROPERTY Ref<RaraClip> extraSpinsMessage() const { return _extraSpinsMessage; }
    PROPERTY Ref<TickupHelper> winSoFarLabelTickupHelper() const { return _winSoFarTickup; }
    PROPERTY Ref<PrizeWheelMiniGameSounds> sounds() const { return _sounds; }
    PROPERTY bool skipped() const { return _skipped; }
    PROPERTY bool isFirstSpin() const { return _isFirstSpin; }
    PROPERTY int spinsLeft() const { return _spinsLeft; }
    // The index of the current spin, starting at 0.
    PROPERTY int spinCount() const { return _spinCount; }
    PROPERTY double winSoFar() const { return _winSoFar; }
    // The mini-game that the player has won with the wheel, or null.
    PROPERTY Ref<MiniGameSessionData> prizedMiniGameSession() const { return _prizedSession; }

protected:
    void grantImpl() override;
    std::vector<Ref<MiniGameSessionData>> wonSessions() override;

private:
    void buildWheel();
    void fillPayTable();
    void showSpinsLeft();
    void playOnHover(Ref<SmartButton> button);

    void allowSpin();
    void spin();
    void startWheel();
    void stopWheel();
    void onWheelStopping();
    void skip();
    void showResult();
    void appendExtraSpins(TaskSequence& steps, int spins);
    void updateInfoPanel();

    void end();
    bool isMultiplierActive() const;
    void beforeWinAnimation();
    void beforeWinAnimation_Multiplier();
    void countWin(double from, double to, Text durationProperty, Function<void()> onComplete);
    void collect();
    void finish();

    Ref<PrizeWheelMiniGameData> _data;
    Ref<RaraClip> _wheel, _winningSlice, _extraSpinsMessage;
    Ref<PrizeWheelSpinner> _spinner;
    const Ref<Map<Text, Ref<RaraClip>>> _payTableEntries = make<Map<Text, Ref<RaraClip>>>();
    Ref<SmartButton> _spinButton, _skipButton, _collectButton;
    Ref<TickupHelper> _winSoFarTickup;
    Ref<Tween> _winTickup;
    Ref<PrizeWheelMiniGameSounds> _sounds;
    // The running steps that a click on the "skipButton" cancels: the introduction, or the start of a spin.
    Ref<TaskSequence> _skippable;
    Ref<MiniGameSessionData> _prizedSession;
    int _spinsLeft = 0;
    int _spinCount = 0;
    double _winSoFar = 0;
    bool _skipped = false;
    bool _isFirstSpin = true;
};
