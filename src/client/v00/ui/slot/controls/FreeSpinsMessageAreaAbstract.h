#pragma once

#include "common/gui/Destroyable.h"

class FreeSpinsData;
class ITextField;
class RaraClip;
class TaskSequence;
class TickupHelper;

// Counts the free spins and what they have won so far. A subclass says which labels show that.
class FreeSpinsMessageAreaAbstract : public Object, public virtual Destroyable {
    CLASS()
public:
    void init();
    void reset();
    void syncWithModel(Ref<FreeSpinsData> freeSpinsData, bool isForcingShow);
    void destroy() override;

    // ---- The spins ----
    void updateFreeSpinCounters(int spinsRemaining, int totalSpinsPlayed);
    // Shows the counters as they are held, whatever it is given.
    void setFreeSpinsLeftLabel(int spinsRemaining, int totalSpinsPlayed);
    // One by one up to those of the data.
    void increaseFreeSpins(Ref<FreeSpinsData> freeSpinsData, int interDelayMillis);

    // ---- The win. Times are in seconds; a target of NaN is the win of the data ----
    void tickupWinAmount(Ref<FreeSpinsData> freeSpinsData, double tickupSeconds, double targetAmount = NaN);
    void endTickupQuickly(Ref<FreeSpinsData> freeSpinsData, double targetAmount = NaN);
    // The running count takes that long in all.
    void completeTickup(double durationSeconds);
    // Dispatches neither signal, unless it replaces a running count: then tickupEnded follows when this one is done.
    void tickupByAmount(double winAmount, double betFactorWinTickupDuration);
    bool isTickupRunning() const;
    virtual void forceShowWinSoFar() {}
    // With the duration.
    PROPERTY Ref<Signal<double>> tickupStarted() const { return _tickupStarted; }
    PROPERTY Ref<Signal<>> tickupEnded() const { return _tickupEnded; }

protected:
    // Each may be null.
    virtual Ref<ITextField> getWinSoFarLabel() = 0;
    virtual Ref<ITextField> getSpinsLeftLabel() = 0;
    virtual Ref<RaraClip> getMessageAreaWinSequence() = 0;
    virtual void updateSpinsCountView() = 0;

    int spinsRemaining = 0;
    int totalSpinsPlayed = 0;

private:
    double computeFreeSpinsWinSoFar(Ref<FreeSpinsData> freeSpinsData, double targetAmount);
    void addOneSpin();

    Ref<TickupHelper> _tickupHelper;
    Ref<TaskSequence> _increase;
    const Ref<Signal<double>> _tickupStarted = make<Signal<double>>();
    const Ref<Signal<>> _tickupEnded = make<Signal<>>();
};
