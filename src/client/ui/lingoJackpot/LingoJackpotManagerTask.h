#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class LingoJackpotData;
class LingoJackpotView;
class TaskSequence;
class TickupHelper;

// Shows what a spin did for the room's lingo jackpots, one after the other.
class LingoJackpotManagerTask : public AbstractTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<TaskSequence> _tasks;
};

// For one of them: its symbols fly from the reels to its view. When all are complete, its mini-game follows, which pays
// its own prize; or else its popup. The balance in the spin's answer lacks either.
class LingoJackpotTask : public AbstractTask {
    CLASS()
public:
    explicit LingoJackpotTask(Ref<LingoJackpotData> jackpotData);

    // Not for data that were shown already, as they are with a respin.
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<ITask> createFlights();
    void removeFlying();
    void appendWin(Ref<TaskSequence> tasks);

    const Ref<LingoJackpotData> _jackpotData;
    const Ref<LingoJackpotView> _view;
    Ref<TaskSequence> _tasks;
    const Ref<List<Ref<DisplayObject>>> _flying = make<List<Ref<DisplayObject>>>();
};

// Counts up the prize in "com.orvanta.lingojackpot.WinPopup" of the jackpot's room package, and pays it: once,
// whichever way it is closed, and also without art.
class LingoJackpotWinPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit LingoJackpotWinPopup(Ref<LingoJackpotData> jackpotData);

protected:
    void showImpl() override;
    void beforeClosePopup() override;
    void popupHidden() override;

private:
    void onCollectClicked();
    void pay();

    const Ref<LingoJackpotData> _jackpotData;
    Ref<TickupHelper> _prize;
    bool _isPaid = false;
};
