#pragma once

#include "common/gui/Destroyable.h"

class FireJackpot;
class FireJackpotRewardData;
class FireJackpotView;
class ITask;
class RaraClip;
class RaraClipDefinition;
class SmartButton;
class TaskSequence;
class TickupHelper;
class Tween;

// The part of a fire jackpot's view that displays the wins of some of its rewards.
class IDollarBallView : public virtual Destroyable {
    INTERFACE()
    virtual bool isRewardSupportedInView(Text rewardProgramName) = 0;
    virtual Ref<ITask> createWinTask(Ref<FireJackpotRewardData> rewardData) = 0;
};

// A symbol of the small slot machine in a fire jackpot's view.
class DollarBallReelSymbolDefinition : public Object {
    CLASS()
public:
    using Definitions = List<Ref<DollarBallReelSymbolDefinition>>;

    // Returns the symbol for a reward, or null if there is none.
    static Ref<DollarBallReelSymbolDefinition> findByProgramName(Ref<Definitions> definitions, Text programName);

    Text symbolName;
    // The name of the reward that this symbol represents. Null or empty if it represents none.
    Text rewardProgramName;
    Ref<RaraClipDefinition> clipDefinition;
};

// One reel, which arranges all symbols in a ring around the origin of its clip and shows one of them. Its configuration
// can set the "width" and "height" of the visible area, the "speed" in symbols per second, and the "stopDuration" in
// seconds.
class DollarBallSlotMachineReelView : public Object, public virtual Destroyable {
    CLASS()
public:
    DollarBallSlotMachineReelView(
        Ref<RaraClip> clip, Ref<DollarBallReelSymbolDefinition::Definitions> definitions, Value configuration);

    // Returns a task that starts the reel. It completes when the reel is spinning.
    Ref<ITask> createStatTask();
    // Returns a task that stops the reel on a symbol. It completes when the reel has stopped.
    Ref<ITask> createStopTask(Text symbolName);
    void gotoStoppedOnResult(Text symbolName);
    void destroy() override { halt(); }

    // How many symbols have passed since the start.
    PROPERTY double position() const { return _position; }
    PROPERTY void setPosition(double position);

private:
    void spin();
    void stopOn(Ref<Signal<>> stopped, Text symbolName);
    void halt();
    int placeOf(Text symbolName) const;

    const Ref<List<Ref<RaraClip>>> _symbols = make<List<Ref<RaraClip>>>();
    double _height, _speed, _stopSeconds;
    double _position = 0;
    Ref<Tween> _motion;
};

// Displays what each reward that multiplies the bet pays at the current bet.
class ReelsPayTable : public Object, public virtual Destroyable {
    CLASS()
public:
    ReelsPayTable(Ref<RaraClip> view, Ref<FireJackpot> fireJackpot);
    void show();
    void hide(bool animate);
    void process();
    void destroy() override;

private:
    void close() { hide(true); }

    const Ref<RaraClip> _view;
    const Ref<FireJackpot> _fireJackpot;
    Ref<SmartButton> _closeButton;
};

// A small slot machine in a fire jackpot's view. If the bet qualifies for all its rewards, it spins together with the
// room's reels. It stops on equal symbols for the reward that was won, or else on a mixed line.
class DollarBallSlotMachine : public Object, public virtual IDollarBallView {
    CLASS()
public:
    DollarBallSlotMachine(Ref<FireJackpotView> fireJackpotView, Ref<RaraClip> view);

    bool isRewardSupportedInView(Text rewardProgramName) override;
    // Returns a task that displays the win of this reward. The first frame of its animation is shown immediately,
    // before the task is executed.
    Ref<ITask> createWinTask(Ref<FireJackpotRewardData> rewardData) override;
    void destroy() override;

    PROPERTY Ref<FireJackpotView> fireJackpotView() const { return _fireJackpotView; }
    PROPERTY double fireJackpotId() const { return _fireJackpotId; }

private:
    void readSymbols();
    void onBetChanged(double totalBet);
    bool isQualified(double totalBet) const;
    void onSpinStarted();
    void onReelStopping(int reelNumber);
    void onFireJackpotUpdated();
    void stopOnReward(Ref<FireJackpotRewardData> reward);
    void onGameStateChanged();
    void chooseLine(Ref<FireJackpotRewardData> reward);
    // Stops all reels immediately on the symbols of `_line`.
    void comeToRest();
    void endSequence();

    Ref<RaraClip> _view;
    Ref<FireJackpotView> _fireJackpotView;
    const double _fireJackpotId;
    Value _configuration;
    const Ref<DollarBallReelSymbolDefinition::Definitions> _symbolDefinitions =
        make<DollarBallReelSymbolDefinition::Definitions>();
    const Ref<List<Ref<DollarBallSlotMachineReelView>>> _reels = make<List<Ref<DollarBallSlotMachineReelView>>>();
    int _numReels = 0;
    Ref<FireJackpotRewardData> _winningReward;
    Ref<ReelsPayTable> _payTable;
    Ref<SmartButton> _payTableButton;
    // The symbol of each reel on which it has stopped or is stopping.
    const Ref<List<Text>> _line = make<List<Text>>();
    // The tasks that start or stop the reels.
    Ref<TaskSequence> _sequence;
    Ref<TickupHelper> _winAmount;
    bool _awaitsResult = false;
};
