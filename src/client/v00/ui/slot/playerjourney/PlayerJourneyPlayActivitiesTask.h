#pragma once

#include "common/tasks/AbstractTask.h"

class PlayerJourneyHintActivityData;
class PlayerJourneyIndicatorView;
class PlayerJourneyInstallIndicatorActivityData;
class PlayerJourneyMiniGameActivityData;
class PlayerJourneyRoomHintView;
class PlayerJourneyViewManager;

// Executes the activities of the player's journey that the server has sent, one after the other. An activity that can't
// be shown is logged and skipped, because the spin waits for this task.
class PlayerJourneyPlayActivitiesTask : public AbstractTask {
    CLASS()
public:
    // Creates the task. `restoreMode` is true if the player has just entered the room, instead of having spun.
    explicit PlayerJourneyPlayActivitiesTask(bool restoreMode = false) : _restoreMode(restoreMode) {}

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    const bool _restoreMode;
};

// The base class for the tasks that execute an activity of the player's journey, such as showing a hint. Each belongs
// to the room in which it was created, and shows nothing after the player has left that room.
class PlayerJourneyActivityTask : public AbstractTask {
    CLASS()
public:
    PlayerJourneyActivityTask();

protected:
    bool isRoomOpen() const;

    const Ref<PlayerJourneyViewManager> _views;
};

// Shows a hint. The task completes at once; the hint appears when its package is loaded.
class PlayerJourneyHintActivityTask : public PlayerJourneyActivityTask {
    CLASS()
public:
    explicit PlayerJourneyHintActivityTask(Ref<PlayerJourneyHintActivityData> activity);
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void showHint();
    void dropHint();

    const Ref<PlayerJourneyHintActivityData> _activity;
    Ref<PlayerJourneyRoomHintView> _view;
};

// Loads an indicator, which is a clip that stays on the screen until it is removed, and shows it.
class PlayerJourneyInstallIndicatorActivityTask : public PlayerJourneyActivityTask {
    CLASS()
public:
    PlayerJourneyInstallIndicatorActivityTask(
        Ref<PlayerJourneyInstallIndicatorActivityData> activity, bool restoreMode);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void install();

    const Ref<PlayerJourneyInstallIndicatorActivityData> _activity;
    const bool _restoreMode;
};

// Removes the first indicator that has the name given by the server.
class PlayerJourneyRemoveIndicatorActivityTask : public PlayerJourneyActivityTask {
    CLASS()
public:
    explicit PlayerJourneyRemoveIndicatorActivityTask(Text programName) : _programName(programName) {}
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void dropIndicator();

    const Text _programName;
    Ref<PlayerJourneyIndicatorView> _view;
};

// Starts a mini-game, and then removes the indicator that belongs to it.
class PlayerJourneyMiniGameActivityTask : public PlayerJourneyActivityTask {
    CLASS()
public:
    explicit PlayerJourneyMiniGameActivityTask(Ref<PlayerJourneyMiniGameActivityData> activity);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    const Ref<PlayerJourneyMiniGameActivityData> _activity;
};
