#pragma once

#include "v00/ui/slot/leaderboards/LeaderboardFace.h"
#include "v00/ui/slot/tournaments/ContestPanel.h"

class BetLeaderboard;
class BetLeaderboardBetLevel;
class BetLeaderboardGameView;
class RaraPak;
class SlotRoomBetLeaderboardData;
class SoundDefinition;

// The sounds in a panel's own package. It need not have them all.
class BetLeaderboardSounds : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit BetLeaderboardSounds(Ref<RaraPak> pak);
    // "LeaderboardAppears", "RankUp" or "EndingSoon".
    void playRole(Text role);
    void destroy() override;

private:
    const Ref<List<Ref<SoundDefinition>>> _sounds = make<List<Ref<SoundDefinition>>>();
};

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

// Counts down to the start.
class BetLeaderboardNextGameView : public IBetLeaderboardView {
    CLASS()
public:
    explicit BetLeaderboardNextGameView(Ref<BetLeaderboardGameView> panel) : IBetLeaderboardView("nextGameView", panel)
    {
    }
    void updateView() override;
};

// The standings at the level of the player's bet. Older ones than it shows are passed over.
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

class BetLeaderboardExpandedGameView : public BetLeaderboardGameFace {
    CLASS()
public:
    explicit BetLeaderboardExpandedGameView(Ref<BetLeaderboardGameView> panel)
        : BetLeaderboardGameFace("expandedView", panel)
    {
    }
};

class BetLeaderboardMinimizedGameView : public BetLeaderboardGameFace {
    CLASS()
public:
    explicit BetLeaderboardMinimizedGameView(Ref<BetLeaderboardGameView> panel)
        : BetLeaderboardGameFace("minimizedView", panel)
    {
    }
};

// One bet leaderboard beside the reels, from run to run.
class BetLeaderboardGameView : public ContestPanel {
    CLASS()
public:
    explicit BetLeaderboardGameView(Ref<SlotRoomBetLeaderboardData> data);
    void init() { createHolder("_BetLeaderboardGameView"); }
    // One without a package stays unseen.
    void prepareLeaderboard();
    void destroy() override;
    // Hidden, it goes on all the same.
    void setVisible(bool visible);

    // Null for none. The old face goes, then the new one comes, then the function is called.
    void setCurrentView(Ref<IBetLeaderboardView> view, bool animate, Function<void()> func = nullptr);
    void onMinimizedClicked() { choose(false); }
    void onExpandClicked() { choose(true); }
    void onInfoClicked();

    // ---- For its faces ----
    // As found last; null between two runs.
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
    // The run that it follows; 0 for none.
    double _leaderboardId;
    Ref<BetLeaderboard> _leaderboard;
    Ref<RaraClip> _view;
    Ref<BetLeaderboardGameFace> _expandedView, _minimizedView;
    Ref<BetLeaderboardNextGameView> _nextGameView;
    Ref<IBetLeaderboardView> _currentView;
    Ref<BetLeaderboardSounds> _sounds;
    bool _showExpandedView = true;
};
