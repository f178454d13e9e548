#pragma once

#include "ui/application/layout/LayoutHelper.h"
#include "ui/application/layout/VisualAsset.h"
#include "ui/application/layout2/ILayoutComponent.h"

class NumberTickupHelper;
class RaraJackpotData;
class RaraJackpotDataEntryView;
class RaraJackpotPlayer;
class RaraJackpotProfilePicturesHelper;
class RaraJackpotScoreBar;
class SlotRoomRaraJackpotPm;
class SmartButton;

// The panel of the rara jackpot beside the reels: its prize pool, the bar of collected stars, the best players, and
// hints. The current frame label of its clip is its state: "#Waiting", "#Playing", "#GameEnded", or a transition
// between them. The panel stays empty if the room has no such jackpot.
class RaraJackpotDataView :
    public Object,
    public virtual Destroyable,
    public virtual IComponentHolder,
    public virtual LayoutableAsset,
    public virtual ILayoutComponent {
    CLASS()
public:
    static constexpr int TIME_BETWEEN_HINT_DISPLAY_IN_MS = 60'000;
    static constexpr int MIN_TIME_BETWEEN_PLAYER_IMAGES_ON_SCOREBAR = 0;
    // The percentages of the bar at which a hint says how many stars are left.
    static constexpr int STARS_PERCENT_HINTS_LIST[] = {50, 70, 90};

    RaraJackpotDataView();
    void init();
    // Returns whether the panel's clip is available. If it isn't, logs an error.
    static bool checkArt();
    void prepareForJackpot();
    void setVisible(bool visible);
    void destroy() override;

    // Displays the player's own progress. Called when the stars of a spin have flown to the bar.
    void onSendStarsToJackpotCompleted();
    // Resets the panel for the next jackpot.
    void clearData();

    // Returns the current frame label of the panel's clip, such as "#Playing", or "" before prepareForJackpot() is
    // called.
    PROPERTY Text currentViewState() const;
    PROPERTY Ref<RaraJackpotScoreBar> scoreBar() const { return _scoreBar; }

    PROPERTY Ref<RaraClip> component() override { return _root; }
    PROPERTY Ref<DisplayObject> view() override;
    PROPERTY Ref<DisplayObject> bounds() override { return _bounds; }
    PROPERTY Rectangle viewBounds() override;
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { return _layoutConfiguration; }
    void prepareLayoutComponent() override {}
    void layoutComponent(Ref<Dimension>, Ref<Insets>) override {}
    void postLayout() override {}

private:
    void findParts();
    void onInfoButtonClicked();

    // ---- States ----
    void onDataArrived() { onJackpotPollingDataArrived(false); }
    void onJackpotPollingDataArrived(bool firstTime);
    void startPlaying();
    void executeGameEndedFlow();
    void onScoreBarAnimationComplete();
    void moveFromPlayingToGameEnded();
    void moveFromGameEndedToWaiting();

    // ---- Displayed values ----
    void updateView();
    void loadPlayerPictures();
    bool waitsForStars();
    void clearAppUserAnimationsFlag();
    void updatePrizePool();
    void updateLeaderboard();
    void onScoreBarAnimationUpdate();

    // ---- Hints ----
    bool canHint(int afterMilliseconds) const;
    void playHint(Text label);
    void playRandomHint();
    void playStarsLeftHint(double fraction);
    void playFirstPlaceChangedHint(Ref<RaraJackpotPlayer> player);

    Ref<SlotRoomRaraJackpotPm> _model;
    Ref<RaraJackpotData> jackpotData, lastLeaderboardUpdatejackpotData;
    Text isAppUserAnimationsRunning;
    bool jackpotWonPlayed = false, updateAppUserFlow = false, gameEndedFlowExecuted = false;
    int lastTimeHintPlayed = 0, lastTimeFirstPlaceChangedHintPlayed = 0, lastTimePlayerImagePlayedOnScoreBar = 0;
    int lastPlayedHintIndex = -1, maxHintIndex = -1;
    std::vector<int> scorePercentForStarsHints{
        std::begin(STARS_PERCENT_HINTS_LIST), std::end(STARS_PERCENT_HINTS_LIST)};
    const Ref<Signal<>> scoreBarAnimationComplete = make<Signal<>>(), scoreBarAnimationUpdate = make<Signal<>>();
    Ref<RaraJackpotProfilePicturesHelper> profilePicturesHelper;

    Ref<RaraClip> _root, _mainClip, _infoPanel;
    Ref<DisplayObject> _bounds;
    Ref<IOrvixLayoutConfiguration> _layoutConfiguration;
    Ref<NumberTickupHelper> _prizePool;
    Ref<RaraJackpotScoreBar> _scoreBar;
    Ref<SmartButton> _infoButton;
    const Ref<List<Ref<RaraJackpotDataEntryView>>> _entries = make<List<Ref<RaraJackpotDataEntryView>>>();
    Ref<RaraJackpotDataEntryView> _ownEntry;
};
