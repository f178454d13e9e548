#pragma once

#include "common/tasks/AbstractTask.h"

class PlayerJourneyHintActivityData;
class PlayerJourneyIndicatorView;
class PlayerJourneyInstallIndicatorActivityData;
class PlayerJourneyMiniGameActivityData;
class PlayerJourneyRoomHintView;
class PlayerJourneyViewManager;

// Plays the steps of the player's journey that are due, one after the other. A step that can't be shown is logged and
// passed over: the spin waits for this.
class PlayerJourneyPlayActivitiesTask : public AbstractTask {
    CLASS()
public:
    // In restore mode the room has just been entered.
    explicit PlayerJourneyPlayActivitiesTask(bool restoreMode = false) : _restoreMode(restoreMode) {}

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    const bool _restoreMode;
};

// The base of the steps. Each belongs to the room in which it was made, and shows nothing once that is left.
class PlayerJourneyActivityTask : public AbstractTask {
    CLASS()
public:
    PlayerJourneyActivityTask();

protected:
    bool isRoomOpen() const;

    const Ref<PlayerJourneyViewManager> _views;
};

// It completes at once; the hint comes when its package is there.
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

// Of the first indicator of that name.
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

class PlayerJourneyMiniGameActivityTask : public PlayerJourneyActivityTask {
    CLASS()
public:
    explicit PlayerJourneyMiniGameActivityTask(Ref<PlayerJourneyMiniGameActivityData> activity);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    const Ref<PlayerJourneyMiniGameActivityData> _activity;
};
