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

// A part of a fire jackpot's view that shows the wins of some of its rewards.
class IDollarBallView : public virtual Destroyable {
    INTERFACE()
    virtual bool isRewardSupportedInView(Text rewardProgramName) = 0;
    virtual Ref<ITask> createWinTask(Ref<FireJackpotRewardData> rewardData) = 0;
};

class DollarBallReelSymbolDefinition : public Object {
    CLASS()
public:
    using Definitions = List<Ref<DollarBallReelSymbolDefinition>>;

    // Null when none stands for that reward.
    static Ref<DollarBallReelSymbolDefinition> findByProgramName(Ref<Definitions> definitions, Text programName);

    Text symbolName;
    // Blank for one that stands for no reward.
    Text rewardProgramName;
    Ref<RaraClipDefinition> clipDefinition;
};

// One reel: all symbols in a ring, of which one is seen, around the origin of its clip. Its configuration may set
// the "width" and "height" of that window, the "speed" in symbols a second, and the "stopDuration" in seconds.
class DollarBallSlotMachineReelView : public Object, public virtual Destroyable {
    CLASS()
public:
    DollarBallSlotMachineReelView(
        Ref<RaraClip> clip, Ref<DollarBallReelSymbolDefinition::Definitions> definitions, Value configuration);

    // Completes once it spins.
    Ref<ITask> createStatTask();
    // Completes once it rests.
    Ref<ITask> createStopTask(Text symbolName);
    void gotoStoppedOnResult(Text symbolName);
    void destroy() override { halt(); }

    // How many symbols have passed.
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

// Lists what the multiples of the bet pay now.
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

// A little slot machine in a fire jackpot's view. While the bet qualifies for all its rewards it spins with the room's
// reels, and stops on a line of the reward that was won, or on a mixed one.
class DollarBallSlotMachine : public Object, public virtual IDollarBallView {
    CLASS()
public:
    DollarBallSlotMachine(Ref<FireJackpotView> fireJackpotView, Ref<RaraClip> view);

    bool isRewardSupportedInView(Text rewardProgramName) override;
    // The clip goes to the first frame of that win at once.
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
    // Whatever it is doing, it then rests on its line.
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
    // By reel, the symbols on which it rests or is stopping.
    const Ref<List<Text>> _line = make<List<Text>>();
    // Of its start or its stop.
    Ref<TaskSequence> _sequence;
    Ref<TickupHelper> _winAmount;
    bool _awaitsResult = false;
};
