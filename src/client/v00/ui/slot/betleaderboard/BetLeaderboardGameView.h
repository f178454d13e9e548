#pragma once

#include "v00/ui/slot/leaderboards/LeaderboardFace.h"
#include "v00/ui/slot/tournaments/ContestPanel.h"

class BetLeaderboard;
class BetLeaderboardBetLevel;
class BetLeaderboardGameView;
class RaraPak;
class SlotRoomBetLeaderboardData;
class SoundDefinition;

// The sounds in the package of a leaderboard's panel. Sounds that are missing there are skipped.
class BetLeaderboardSounds : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit BetLeaderboardSounds(Ref<RaraPak> pak);
    // Plays the sound for "LeaderboardAppears", "RankUp" or "EndingSoon".
    void playRole(Text role);
    void destroy() override;

private:
    const Ref<List<Ref<SoundDefinition>>> _sounds = make<List<Ref<SoundDefinition>>>();
};

// The base class for the views in a bet leaderboard's panel.
class IBetLeaderboardView : public LeaderboardFace {
    CLASS()
public:
    virtual void init();
    PROPERTY Ref<RaraClip> view() const { return mainClip(); }
    virtual void updateView() = 0;

protected:
    IBetLeaderboardView(Text name, Ref<BetLeaderboardGameView> panel) : LeaderboardFace(name), _panel(panel) {}

    const Ref<BetLeaderboardGameView> _panel;
};

// Counts down to the start of the next leaderboard.
class BetLeaderboardNextGameView : public IBetLeaderboardView {
    CLASS()
public:
    explicit BetLeaderboardNextGameView(Ref<BetLeaderboardGameView> panel) : IBetLeaderboardView("nextGameView", panel)
    {
    }
    void updateView() override;
};

// Shows the standings at the bet level of the player's current bet. Data older than what is shown is ignored.
class BetLeaderboardGameFace : public IBetLeaderboardView {
    CLASS()
public:
    void initView();
    void updateView() override;
    void clearView();

protected:
    BetLeaderboardGameFace(Text name, Ref<BetLeaderboardGameView> panel) : IBetLeaderboardView(name, panel) {}

private:
    void showLevel(Ref<BetLeaderboardBetLevel> level);
    void showTime();

    Ref<BetLeaderboard> _shown;
    Ref<BetLeaderboardBetLevel> _shownLevel;
    int _lastSoundedSecond = -1;
};

// The large view of the standings.
class BetLeaderboardExpandedGameView : public BetLeaderboardGameFace {
    CLASS()
public:
    explicit BetLeaderboardExpandedGameView(Ref<BetLeaderboardGameView> panel)
        : BetLeaderboardGameFace("expandedView", panel)
    {
    }
};

// The small view of the standings.
class BetLeaderboardMinimizedGameView : public BetLeaderboardGameFace {
    CLASS()
public:
    explicit BetLeaderboardMinimizedGameView(Ref<BetLeaderboardGameView> panel)
        : BetLeaderboardGameFace("minimizedView", panel)
    {
    }
};

// The panel of one bet leaderboard beside the reels. When a run of the leaderboard ends, the panel stays for the next
// one.
class BetLeaderboardGameView : public ContestPanel {
    CLASS()
public:
    explicit BetLeaderboardGameView(Ref<SlotRoomBetLeaderboardData> data);
    void init() { createHolder("_BetLeaderboardGameView"); }
    // Creates the panel. If its package isn't loaded, nothing is ever shown.
    void prepareLeaderboard();
    void destroy() override;
    // Shows or hides the panel. While hidden, it is still updated.
    void setVisible(bool visible);

    // Hides the current view, then shows the new one, then calls the function. `view` may be null.
    void setCurrentView(Ref<IBetLeaderboardView> view, bool animate, Function<void()> func = nullptr);
    void onMinimizedClicked() { choose(false); }
    void onExpandClicked() { choose(true); }
    void onInfoClicked();

    // ---- Functions for the panel's views ----
    // The data from the last update, or null between the end of one leaderboard and the start of the next.
    PROPERTY Ref<BetLeaderboard> leaderboard() const { return _leaderboard; }
    PROPERTY Ref<BetLeaderboardBetLevel> leaderboardBetLevel() const;
    PROPERTY Ref<RaraClip> viewRaraClip() const { return _view; }
    PROPERTY Ref<BetLeaderboardSounds> sounds() const { return _sounds; }
    PROPERTY Text infoPopupPakUrl() const { return _infoPopupPakUrl; }
    PROPERTY bool showExpandedView() const { return _showExpandedView; }

private:
    void onRoomFullyInitialized();
    void updateView();
    void updateActiveView();
    void choose(bool expanded);
    Ref<BetLeaderboardGameFace> chosenView() const;
    void clearHiddenViews();

    const double _definitionId;
    const Text _roomPakUrl, _endPopupPakUrl, _infoPopupPakUrl;
    // The id of the leaderboard that is shown, or 0 if there is none.
    double _leaderboardId;
    Ref<BetLeaderboard> _leaderboard;
    Ref<RaraClip> _view;
    Ref<BetLeaderboardGameFace> _expandedView, _minimizedView;
    Ref<BetLeaderboardNextGameView> _nextGameView;
    Ref<IBetLeaderboardView> _currentView;
    Ref<BetLeaderboardSounds> _sounds;
    bool _showExpandedView = true;
};
