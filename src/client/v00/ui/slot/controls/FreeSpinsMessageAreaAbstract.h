#pragma once

#include "common/gui/Destroyable.h"

class FreeSpinsData;
class ITextField;
class RaraClip;
class TaskSequence;
class TickupHelper;

// Displays how many free spins are left and what they have won. Subclasses choose the labels.
class FreeSpinsMessageAreaAbstract : public Object, public virtual Destroyable {
    CLASS()
public:
    void init();
    void reset();
    void syncWithModel(Ref<FreeSpinsData> freeSpinsData, bool isForcingShow);
    void destroy() override;

    // ---- The number of spins ----
    void updateFreeSpinCounters(int spinsRemaining, int totalSpinsPlayed);
    // Displays the current number of free spins again. The parameters are ignored.
    void setFreeSpinsLeftLabel(int spinsRemaining, int totalSpinsPlayed);
    // Increases the displayed number of free spins one by one, until it equals the number in `freeSpinsData`.
    void increaseFreeSpins(Ref<FreeSpinsData> freeSpinsData, int interDelayMillis);

    // ---- The win. Durations are in seconds. If `targetAmount` is NaN, the win of the data is used ----
    void tickupWinAmount(Ref<FreeSpinsData> freeSpinsData, double tickupSeconds, double targetAmount = NaN);
    void endTickupQuickly(Ref<FreeSpinsData> freeSpinsData, double targetAmount = NaN);
    // Displays the whole win at once, unless that is displayed already or is being counted up.
    void showWin(Ref<FreeSpinsData> freeSpinsData);
    // Makes the displayed win reach its final amount within this time.
    void completeTickup(double durationSeconds);
    // Adds an amount to the displayed win, without dispatching tickupStarted. Dispatches tickupEnded only if it
    // replaces a running count.
    void tickupByAmount(double winAmount, double betFactorWinTickupDuration);
    bool isTickupRunning() const;
    virtual void forceShowWinSoFar() {}
    // Dispatched when the displayed win starts to count up, with the duration in seconds.
    PROPERTY Ref<Signal<double>> tickupStarted() const { return _tickupStarted; }
    PROPERTY Ref<Signal<>> tickupEnded() const { return _tickupEnded; }

protected:
    // Return the label for the win so far, the label for the spins left, and the clip that is played for a win. Each
    // may be null.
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
