/*
 * Declares the central object of an open slot room, which holds the controls and data views and
 * gives the rest of the room access to them through ISlotMainStage. The machine's main clip comes
 * in through `processClip` and is passed on to the parts in `visualAssets`. The `goto...` methods
 * move the stage between modes; the protected steps for free spins and bonus games can be
 * overridden and report their end through a signal. Subclasses create further parts in
 * `addExtraVisualAssets`, and one that overrides `processClip` or `destroy` has to call the base
 * method as well.
 */
#pragma once

#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"

// Declarations are enough here because the header only holds references to these classes. A source
// file that calls their methods has to include their headers.
class AutoSpinButton2;
class BonusGameComponentHolder;
class DoubleUpButton;
class FastPlayButton;
class ISlotReelsManager;
class MaxBetButton;
class PlayerJourneyViewManager;
class RaraPak;
class ResizableSlotAssetsManager;
class RoomDynamicAssetView;
class SlotBackground;
class SlotMachinePm;
class SlotRoomSignals;
class TaskSequence;
class TimeoutInfo;
class Tween;
class UserPm;

// Creates the controls and views of a slot room, connects them to the machine's main clip, and destroys them with the
// room.
class SlotMainStage : public Object, public virtual ISlotMainStage {
    CLASS()
public:
    // Events that the main clip dispatches during its transitions.
    static constexpr const char* BEFORE_ENTERING_FREE_SPINS_MODE = "beforeEnteringFreeSpinsMode";
    // The clip identifies its events by this text, so the value has to stay equal to the name used
    // in the clip, whatever the constant is called.
    static constexpr const char* BEFORE_RETURNING_TO_REGULAR_SPIN_MODE = "beforeReturningToRegularSpinMode";

    // The current room's instance, or null while no slot room is open.
    static inline Ref<SlotMainStage> instance;

    ON_INIT void init();
    // An override calls this first and only then initializes its own parts, as SlotMainStageWeb
    // does with its right panel.
    void processClip(Ref<RaraClip> mainClip) override;
    // Destroys all parts of the stage. Throws an error if `visualAssets` still contains something afterwards.
    void destroy() override;

    // The caller passes the signal through which it learns that the transition has ended, so a
    // path that never dispatches it leaves the caller waiting.
    void gotoFreeSpinsIntroduction(Ref<Signal<>> completeSignal) override;
    void gotoFreeSpinsBegin(Ref<Signal<>> completeSignal) override;
    void gotoFreeSpinsContinue(Ref<Signal<>> completeSignal) override;
    void gotoFreeSpinsEnd(Ref<Signal<>> completeSignal) override;
    void gotoBonusGameIntroduction(Ref<Signal<>> completeSignal) override;
    void gotoBonusGameContinue(Ref<Signal<>> completeSignal) override;
    void gotoBonusGameEnd(Ref<Signal<>> completeSignal) override;
    // This signal and the next one are created together with the stage, so listeners can be added
    // before a main clip has been processed.
    PROPERTY Ref<Signal<>> beforeEnteringFreeSpinsMode() override { return _beforeEnteringFreeSpinsMode; }
    PROPERTY Ref<Signal<>> beforeReturningToRegularSpinMode() override { return _beforeReturningToRegularSpinMode; }

    // Returns the same clip as `mainRaraClip`, so hiding or moving the component affects the whole
    // machine.
    PROPERTY Ref<RaraClip> component() override { return _mainRaraClip; }
    PROPERTY Ref<RaraClip> mainRaraClip() override { return _mainRaraClip; }
    // Null until the field has been assigned, because this signal has no initializer, unlike the
    // two free spins signals above.
    PROPERTY Ref<Signal<Ref<RaraClip>>> processMainRaraClip() override { return _processMainRaraClip; }
    Ref<Container> getGlassPane() override;
    // Always throws an error, because no slot stage has floating panels.
    PROPERTY Ref<List<Ref<FloatingPanel>>> floatingPanels() override;

    PROPERTY Ref<SlotMessageArea> slotMessageArea() override { return _slotMessageArea; }
    PROPERTY Ref<SlotTitleView> slotTitle() override { return _slotTitleView; }
    PROPERTY Ref<LedPanelView> ledPanelView() override { return _ledPanel; }
    PROPERTY Ref<FireJackpotViewManager> fireJackpotViewManager() override { return _fireJackpotViewManager; }
    // The start screen is kept in a field that is called a button; both names mean the same
    // object.
    PROPERTY Ref<FreeSpinsStartScreen> freeSpinsStartScreen() override { return _freeSpinsStartButton; }
    PROPERTY Ref<FreeSpinsMessageAreaAbstract> freeSpinsMessageArea() override { return _freeSpinsMessageArea; }

    PROPERTY Ref<SlotSpinButton> spinButton() override { return _slotSpinButton; }
    PROPERTY Ref<AutoSpinButton> autoSpinButton() override { return _autoSpinButton; }
    // This getter and the next three aren't part of ISlotMainStage, so code that holds only the
    // interface can't reach these buttons.
    PROPERTY Ref<AutoSpinButton2> autoSpinButton2() { return _autoSpinButton2; }
    PROPERTY Ref<FastPlayButton> fastPlayButton() { return _fastPlayButton; }
    PROPERTY Ref<MaxBetButton> maxBetButton() { return _maxBetButton; }
    PROPERTY Ref<DoubleUpButton> doubleUpButton() { return _doubleUpButton; }
    PROPERTY Ref<SlotControlPanel> slotControlPanel() override { return _slotControlPanel; }
    PROPERTY Ref<BetControlPanel> betControlPanel() override { return _betControlPanel; }
    void addSlotBetControls();
    // SlotRoomContests disables the controls when a match or tournament ends and enables them
    // again when the player enters a room with one of these running.
    void setSlotControlsEnabled(bool enabled) override;
    void showControlPanel() override;
    void fadeOutSlotControlPanel() override;
    // Only stores the flag. A panel that is already visible doesn't change until other code reads
    // the value.
    PROPERTY void setShouldShowFreeSpinsControlPanel(bool show) override { _shouldShowFreeSpinsControlPanel = show; }
    void resetAndHideFreeSpinsControls() override;

    // Used for a match that starts while the room is open. A player who enters the room during a
    // running match gets `gotoMatchContinue` instead.
    void gotoMatchIntroduction() override;
    void gotoMatchContinue() override;
    void gotoMatchOutroduction() override;
    // SlotRoomContests chooses between this and `gotoTournamentContinue` by the room state:
    // without spin data the tournament is introduced, with spin data it continues.
    void gotoTournamentIntroduction() override;
    void gotoTournamentContinue() override;
    void gotoAceTournamentMode() override;
    PROPERTY Ref<TournamentDataView> tournamentDataView() override { return _tournamentDataView; }
    PROPERTY Ref<AceTournamentViewManager> aceTournamentViewManager() override { return _aceTournamentViewManager; }
    PROPERTY Ref<SlotLeaderboardDataView> slotLeaderboardDataView() override { return _slotLeaderboardDataView; }
    PROPERTY Ref<RaraJackpotDataView> raraJackpotDataView() override { return _raraJackpotDataView; }
    PROPERTY Ref<BetLeaderboardGameViewManager> betLeaderboardViewManager() override
    {
        return _betLeaderboardViewManager;
    }
    PROPERTY Ref<MatchPlayersView> matchPlayersView() override { return _matchPlayersView; }
    PROPERTY Ref<MatchesMenuPanel> matchesMenuPanel() override { return _matchesMenuPanel; }
    // The clips that are visible only during a match or a tournament.
    Ref<List<Ref<RaraClip>>> createMatchControlsList();
    Ref<List<Ref<RaraClip>>> createTournamentControlsList();

    // Executes the transition, and cancels it if the player leaves the room before its end.
    void runTransition(Ref<TaskSequence> transition);

    // Subclasses build their own parts from these objects; SlotMainStageWeb hands `userPm` and
    // `slotPm` to its right panel, so they have to be injected before `addExtraVisualAssets` runs.
    INJECT Ref<ISlotReelsManager> slotReelsManager;
    INJECT Ref<UserPm> userPm;
    INJECT Ref<SlotMachinePm> slotPm;
    INJECT Ref<SlotRoomSignals> slotRoomSignals;
    INJECT Ref<SlotSpinButton> _slotSpinButton;
    INJECT Ref<SlotTitleView> _slotTitleView;
    INJECT Ref<FireJackpotViewManager> _fireJackpotViewManager;
    INJECT Ref<BetLeaderboardGameViewManager> _betLeaderboardViewManager;
    INJECT Ref<AceTournamentViewManager> _aceTournamentViewManager;
    INJECT Ref<ResizableSlotAssetsManager> _resizableSlotAssetsManager;
    // The only optional injection of this class. It can be null, so it needs a check before use.
    INJECT_OPTIONAL Ref<BonusGameComponentHolder> _bonusGameHolder;
    Ref<VisualAsset> _challengeViewManager;

protected:
    // Does nothing here. A part that an override creates without adding it to `visualAssets` has
    // to be initialized and destroyed by the subclass itself.
    virtual void addExtraVisualAssets() {}
    // Accepts any control type that has a `setEnabled` method taking a bool. Only that method is
    // stored, bound to the control, so buttons without a common base class fit into one list. Null
    // is skipped, which lets callers pass a control that doesn't exist. Adding a control twice
    // stores it twice.
    template <class Control> void addSlotBetControl(const Ref<Control>& control)
    {
        if (control)
            _slotBetControls.push_back({control, &Control::setEnabled});
    }
    // Destroys the object, if it isn't null, and removes it from `visualAssets`. Returns null, which callers assign to
    // their field.
    std::nullptr_t destroyIfNotNull(Ref<Object> object);
    virtual void hideAndDisposeOldWebMainGameControlPanel(Ref<RaraClip> mainClip);
    virtual void setFreeSpinsControlVisible(bool startScreenVisible, bool freeSpinsMode);

    // ---- Steps of the transitions; each dispatches `done` when it has ended ----
    virtual void onFreeSpinsIntroductionStarting(Ref<Signal<>> done);
    virtual void onFreeSpinsContinueStarting(Ref<Signal<>> done);
    virtual void onFreeSpinsOutroductionStarting(Ref<Signal<>> done);
    // Only the two outroductions, of free spins and of bonus games, have a separate step for their
    // completion.
    virtual void onFreeSpinsOutroductionCompleted(Ref<Signal<>> done);
    virtual void onBonusGameIntroductionStarting(Ref<Signal<>> done);
    virtual void onBonusGameContinueStarting(Ref<Signal<>> done);
    virtual void onBonusGameOutroductionStarting(Ref<Signal<>> done);
    virtual void onBonusGameOutroductionCompleted(Ref<Signal<>> done);

    // The parts of the stage, in the order in which they receive the machine's main clip.
    Ref<List<Ref<VisualAsset>>> visualAssets = make<List<Ref<VisualAsset>>>();

private:
    void createControls();
    void destroyParts();
    Ref<RaraPak> findMainRaraPak();
    bool disposeFromGpu();
    void setBonusHolderVisible(bool visible);
    void updateControlsForContest(bool contestRuns);
    void onBeforeEnteringFreeSpinsMode();
    void onBeforeReturningToRegularSpinMode();
    void onFreeSpinsBegun();
    void onFreeSpinsEnded();
    void onBonusGameEnded();
    void stopWaitingForRegularSpinMode();

    Ref<RaraClip> _mainRaraClip;
    Ref<SlotControlPanel> _slotControlPanel;
    Ref<FreeSpinsMessageAreaAbstract> _freeSpinsMessageArea;
    Ref<FreeSpinsStartScreen> _freeSpinsStartButton;
    Ref<SlotMessageArea> _slotMessageArea;
    Ref<SlotBackground> _slotBackground;
    Ref<BetControlPanel> _betControlPanel;
    Ref<FastPlayButton> _fastPlayButton;
    Ref<AutoSpinButton> _autoSpinButton;
    Ref<AutoSpinButton2> _autoSpinButton2;
    Ref<MaxBetButton> _maxBetButton;
    Ref<DoubleUpButton> _doubleUpButton;
    Ref<TournamentDataView> _tournamentDataView;
    Ref<SlotLeaderboardDataView> _slotLeaderboardDataView;
    Ref<RaraJackpotDataView> _raraJackpotDataView;
    Ref<MatchPlayersView> _matchPlayersView;
    Ref<MatchesMenuPanel> _matchesMenuPanel;
    Ref<List<Ref<RoomDynamicAssetView>>> _dynamicAssetViews;
    Ref<LedPanelView> _ledPanel;
    Ref<PlayerJourneyViewManager> _playerJourneyViewManager;
    // One bound `setEnabled` per bet control, filled by `addSlotBetControl`. Code that goes
    // through this list can switch the controls on or off but can't tell which control an entry
    // belongs to.
    std::vector<Function<void(bool)>> _slotBetControls;
    Ref<Container> _glassPane;
    Ref<Tween> visibilityTween;
    // True from the start, so the panel is allowed unless someone calls
    // `setShouldShowFreeSpinsControlPanel(false)`.
    bool _shouldShowFreeSpinsControlPanel = true;
    Ref<TimeoutInfo> _startScreenTimeout;
    Ref<Signal<Ref<RaraClip>>> _processMainRaraClip;
    Ref<Signal<>> _beforeEnteringFreeSpinsMode = make<Signal<>>();
    Ref<Signal<>> _beforeReturningToRegularSpinMode = make<Signal<>>();
    // A list instead of a single reference, so that several transitions can be tracked at once and
    // cancelled when the player leaves.
    std::vector<Ref<TaskSequence>> _transitions;
};
