#pragma once

#include "ui/application/layout/VisualAsset.h"
#include "v00/ui/slot/leaderboards/LeaderboardFace.h"
#include "v00/ui/slot/tournaments/ContestPanel.h"

class SlotLeaderboardData;
class SlotLeaderboardDataView;
class SlotRoomLeaderboardPm;

// The base class for the views in the leaderboard's panel.
class ISlotLeaderboardView : public LeaderboardFace {
    CLASS()
public:
    virtual void init(Ref<RaraClip> panel) = 0;

protected:
    explicit ISlotLeaderboardView(Text name) : LeaderboardFace(name) {}
};

// Counts down to the start of the next leaderboard.
class SlotLeaderboardNextGameView : public ISlotLeaderboardView {
    CLASS()
public:
    SlotLeaderboardNextGameView() : ISlotLeaderboardView("nextGameView") {}
    void init(Ref<RaraClip> panel) override;
    void showPrizePoolOf(Ref<SlotLeaderboardData> data);
};

// Shows the standings of a running leaderboard. The user's score never decreases, and is updated only when the result
// of a spin has been shown.
class SlotLeaderboardGameFace : public ISlotLeaderboardView {
    CLASS()
public:
    void init(Ref<RaraClip> panel) override;
    void clearData();
    void onLeaderboardPollingDataArrived();
    void onVisuallyUpdateAppUserData();

protected:
    SlotLeaderboardGameFace(Text name, Ref<SlotLeaderboardDataView> dataView);

private:
    void update(bool mayChangeOwnScore);

    const Ref<SlotLeaderboardDataView> _dataView;
    Ref<SlotLeaderboardData> _shown;
};

// The large view of the standings.
class SlotLeaderboardDataViewExpanded : public SlotLeaderboardGameFace {
    CLASS()
public:
    explicit SlotLeaderboardDataViewExpanded(Ref<SlotLeaderboardDataView> dataView)
        : SlotLeaderboardGameFace("expandedView", dataView)
    {
    }
};

// The small view of the standings.
class SlotLeaderboardDataViewMinimized : public SlotLeaderboardGameFace {
    CLASS()
public:
    explicit SlotLeaderboardDataViewMinimized(Ref<SlotLeaderboardDataView> dataView)
        : SlotLeaderboardGameFace("minimizedView", dataView)
    {
    }
};

// The panel of the room's leaderboard beside the reels. Each second, it selects the view that suits the time.
class SlotLeaderboardDataView : public ContestPanel, public virtual IComponentHolder {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<SlotLeaderboardDataView> instance;

    SlotLeaderboardDataView() { instance = this; }
    void init();
    void prepareForLeaderboard();
    void destroy() override;
    PROPERTY Ref<RaraClip> component() override { return _mainSprite; }
    // Shows or hides the panel. While hidden, it isn't updated.
    void setVisible(bool visible);

    // Hides the current view while the new one appears. `view` may be null.
    void setCurrentView(Ref<ISlotLeaderboardView> view, bool animate);
    void onMinimizedClicked();
    void onExpandedClicked();

private:
    bool showsGame() const;
    void onLeaderboardPollingDataArrived();
    void onVisuallyUpdateAppUserData();
    void onTimerTick();
    // Update the panel: the first function before the leaderboard starts, the second while it is running. Both return a
    // description of what they have done, for the log.
    Text tickWhilePending(Ref<SlotLeaderboardData> data);
    Text tickWhileStarted(Ref<SlotLeaderboardData> data, bool isPolled);
    void beginGame();
    void refreshGameFaces();
    void logTick(Ref<SlotLeaderboardData> data, bool isPolled, Text action) const;

    Ref<SlotLeaderboardDataViewExpanded> _expandedView;
    Ref<SlotLeaderboardDataViewMinimized> _minimizedView;
    Ref<SlotLeaderboardNextGameView> _nextGameView;
    Ref<SlotRoomLeaderboardPm> _slotRoomLeaderboardPm;
    Ref<ISlotLeaderboardView> _currentView;
    bool _countdownTimerInstalled = false;
    // The data that has arrived since the panel was last updated.
    Ref<SlotLeaderboardData> _lastPolledData;
};
