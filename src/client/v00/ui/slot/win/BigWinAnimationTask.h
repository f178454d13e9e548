#pragma once

#include "common/tasks/AbstractTask.h"

class EasingMethod;
class GenericWinConfiguration;
class ISlotRoomManager;
class RaraClip;
class TaskSequence;
class TickupHelper;
class Tween;
class WinScale;

// The show of a big win: the amount is counted up over the reels, under a title that grows from "Big" to the size of
// the win. In the main game the first click on the spin button ends the count; the next one spins.
//
// Its clip has its origin in the middle. In it is a "panel" with the text field "winAmountLabel" and a "title", and
// perhaps a "burst" and "coins". These three are played from a label for each size: "#Big", "#Mega" ... Times and sizes
// are those of the room's GenericWinConfiguration, as far as it has any. A room without the clip shows nothing.
class BigWinAnimationTask : public AbstractTask {
    CLASS()
public:
    // An amount of -1 is the win of the current spin.
    BigWinAnimationTask(Text linkageName, double winAmount);

    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    virtual void hurry();

private:
    void show();
    void count(Ref<Signal<>> counted);
    void onCounting();
    void growTo(Ref<WinScale> winScale);
    void celebrate();
    void hide(Ref<Signal<>> hidden);
    void onTaskComplete();

    Ref<Tween> scalePanel(double scale, double seconds, Ref<EasingMethod> ease);
    void play(Text part);
    void stopCounting();

    const Text _linkageName;
    double _winAmount, _totalBet = 0;
    Ref<ISlotRoomManager> _room;
    Ref<GenericWinConfiguration> _configuration;
    // Of the whole win, and of what has been counted so far.
    Ref<WinScale> _winScale, _shownScale;
    Ref<RaraClip> _clip, _panel;
    Ref<TickupHelper> _amount;
    // Null unless it runs.
    Ref<TaskSequence> _tasks;
    // Null unless the amount is being counted.
    Ref<Signal<>> _counted;
    Ref<Tween> _panelTween;
    double _panelScale = 1;
};

// That of the video machines.
class GenericBigWinAnimationTask222 : public BigWinAnimationTask {
    CLASS()
public:
    GenericBigWinAnimationTask222() : BigWinAnimationTask("com.orvanta.wins.BigWin", -1) {}

    // Gives the room the sounds that come with its package: for wins from "WinBig" on, and for their lines.
    static void putGenericSounds();

protected:
    // The message area counts beside it.
    void hurry() override;
};

// That of the machines with mechanical reels.
class GenericWinAnimationTask_Mechanic : public BigWinAnimationTask {
    CLASS()
public:
    explicit GenericWinAnimationTask_Mechanic(double winAmount = -1)
        : BigWinAnimationTask("com.orvanta.wins.BigWinMechanic", winAmount)
    {
    }
};
