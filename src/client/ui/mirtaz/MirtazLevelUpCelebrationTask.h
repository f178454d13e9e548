#pragma once

#include "common/tasks/AbstractTask.h"
#include "pm/CoinLedger.h"

class BuddyChallenge;
class BuddyChallengeLevelUp;
class DisplayObjectMover;
class ExecutionContext;
class ITask;
class RaraClip;
class RedshiftEvent;
class RetryResponse;
class SmartButton;
class TaskSequence;
class TouchEvent;

// Celebrates a completed level of the team in the room, and pays the rewards when the player collects them. The view
// stays until dispose() is called.
class MirtazLevelUpCelebrationTask : public AbstractTask {
    CLASS()
public:
    MirtazLevelUpCelebrationTask(Ref<BuddyChallenge> completedChallenge, Ref<BuddyChallengeLevelUp> levelUpData);

    // A clip from the room that becomes a part of the celebration, without changing its place on the screen. May be
    // null.
    Ref<RaraClip> introOnSlot;
    PROPERTY Ref<TaskSequence> tasks() const { return _tasks; }
    // The clip of the celebration, or null until its package has been loaded.
    PROPERTY Ref<RaraClip> view() const { return _view; }

    void logStart(int phase);
    void logEnd(int phase);
    void cancel() override;
    void dispose();

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    bool isEarlyLevel() const;
    void onRetryResponse(Ref<RetryResponse> response);
    Ref<ITask> takeLoading();
    void onPackageFailed();
    void buildView();
    void fillRewards();
    void placeView();
    void fitToStage();
    void placeConnectPanel();
    void run();
    void moveCollectButton();
    void collect();
    void payOut(CoinLedger::Show show = CoinLedger::Show::AtOnce);
    void connect();
    void onTouch(Ref<TouchEvent> event);
    void report(Ref<RedshiftEvent> event);
    void stopWatching();

    const Ref<BuddyChallenge> _challenge;
    const Ref<BuddyChallengeLevelUp> _levelUp;
    bool _isPaid = false;
    int _phase = 0;
    Ref<ITask> _loading;
    Ref<RaraClip> _view;
    // Moves the view from its place in the room to the popup layer.
    Ref<DisplayObjectMover> _lift;
    Ref<SmartButton> _collectButton, _connectButton;
    Ref<TaskSequence> _tasks;
};
