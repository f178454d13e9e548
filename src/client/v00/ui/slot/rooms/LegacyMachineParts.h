#pragma once

#include "runtime/Runtime.h"

class Container;
class ISlotReelsManager;
class SlotMachinePm;
class SlotRoomSignals;
class TimeoutInfo;

// What a few older machines have beyond the usual objects.

// Hears each spin of the room begin and end.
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

// The wilds that have won a respin stay in sight while the reels turn below them.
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

// Dims all else during a respin.
class FunkyBlockerBoard : public SpinFollower {
    CLASS(in funky)
protected:
    void onSpinStarted(bool isRespin) override;
    void onReelsStopped() override;

private:
    bool _dims = false;
};

// While nobody spins, now and then a symbol dances.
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
    // With the part of the free spins that is played, from 0 to 1.
    const Ref<Signal<double>> freeSpinPlayed = make<Signal<double>>();

protected:
    void onSpinStarted(bool) override {}
    void onReelsStopped() override;
};

// The stage's "freeSpinsVine" grows through its frames as the free spins are played. A stage may lack it.
class FreeSpinsVineView : public Object {
    CLASS(in jungle)
public:
    ON_INIT void init();

    INJECT Ref<JungleRoomSignals> jungleSignals;
    INJECT Ref<SlotRoomSignals> roomSignals;

private:
    void grow(double part);
};
