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

// Displays a big win: the amount is counted up over the reels, under a title that changes from "Big" up to the size of
// the win. In the main game, the first click on the spin button ends the counting, and the next one starts a spin.
//
// The origin of its clip is in the centre. The clip contains a "panel" with the text field "winAmountLabel" and a
// "title", and optionally a "burst" and "coins". These three play from a label for each size: "#Big", "#Mega" ...
// Durations and scales come from the room's GenericWinConfiguration, or else have default values. Nothing is displayed
// if the room has no such clip.
class BigWinAnimationTask : public AbstractTask {
    CLASS()
public:
    // Creates a task that displays `winAmount` with the clip `linkageName`. If `winAmount` is -1, it displays the win
    // of the current spin.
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
    // The size of the whole win, and the size of the amount counted so far.
    Ref<WinScale> _winScale, _shownScale;
    Ref<RaraClip> _clip, _panel;
    Ref<TickupHelper> _amount;
    // The steps of the display. Null unless the task is running.
    Ref<TaskSequence> _tasks;
    // Dispatched when the amount has been counted up. Null unless it is being counted.
    Ref<Signal<>> _counted;
    Ref<Tween> _panelTween;
    double _panelScale = 1;
};

// Displays a big win on a video machine.
class GenericBigWinAnimationTask222 : public BigWinAnimationTask {
    CLASS()
public:
    GenericBigWinAnimationTask222() : BigWinAnimationTask("com.orvanta.wins.BigWin", -1) {}

    // Adds the sounds from the task's package to the room: those for wins from "WinBig" upwards, and for their lines.
    static void putGenericSounds();

protected:
    // Ends the counting of the amount early, also in the message area.
    void hurry() override;
};

// Displays a big win on a machine with mechanical reels.
class GenericWinAnimationTask_Mechanic : public BigWinAnimationTask {
    CLASS()
public:
    explicit GenericWinAnimationTask_Mechanic(double winAmount = -1)
        : BigWinAnimationTask("com.orvanta.wins.BigWinMechanic", winAmount)
    {
    }
};
