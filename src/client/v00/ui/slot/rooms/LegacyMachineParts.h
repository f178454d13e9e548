#pragma once

#include "runtime/Runtime.h"

class Container;
class ISlotReelsManager;
class SlotMachinePm;
class SlotRoomSignals;
class TimeoutInfo;

// Objects that only a few older machines have in their rooms.

// The base class for objects that react when a spin starts and when its reels have stopped.
class SpinFollower : public Object {
    CLASS()
public:
    ON_INIT void init();

    INJECT Ref<ISlotReelsManager> reelsManager;
    INJECT Ref<SlotMachinePm> slotPm;

protected:
    virtual void onSpinStarted(bool isRespin) = 0;
    virtual void onReelsStopped() = 0;
};

// Keeps the wilds that have won a respin visible above the turning reels.
class HeldWildsBoard : public SpinFollower {
    CLASS()
protected:
    void onSpinStarted(bool isRespin) override;
    void onReelsStopped() override;

private:
    Ref<Container> _held;
};

class CandyRespinsTasksMediator : public HeldWildsBoard {
    CLASS(in candy)
};

class FunkyRespinsBoard : public HeldWildsBoard {
    CLASS(in funky)
};

// Darkens the reels below the held wilds during a respin.
class FunkyBlockerBoard : public SpinFollower {
    CLASS(in funky)
protected:
    void onSpinStarted(bool isRespin) override;
    void onReelsStopped() override;

private:
    bool _dims = false;
};

// Animates a random symbol every few seconds while the player doesn't spin.
class FunkyIdleSymbolManager : public SpinFollower {
    CLASS(in funky)
protected:
    void onSpinStarted(bool isRespin) override;
    void onReelsStopped() override;

private:
    void dance();

    Ref<TimeoutInfo> _nextDance;
};

class JungleRoomSignals : public SpinFollower {
    CLASS(in jungle)
public:
    // Dispatched when a free spin has been played, with the share of the free spins that are over, from 0 to 1.
    const Ref<Signal<double>> freeSpinPlayed = make<Signal<double>>();

protected:
    void onSpinStarted(bool) override {}
    void onReelsStopped() override;
};

// Shows the progress of the free spins: the later it is, the later the frame of the stage's clip "freeSpinsVine". The
// stage may have no such clip.
class FreeSpinsVineView : public Object {
    CLASS(in jungle)
public:
    ON_INIT void init();

    INJECT Ref<JungleRoomSignals> jungleSignals;
    INJECT Ref<SlotRoomSignals> roomSignals;

private:
    void grow(double part);
};
