#pragma once

#include "ui/application/layout/VisualAsset.h"
#include "ui/rooms/IRoomMainStage.h"

class AceTournamentViewManager;
class AutoSpinButton;
class BetControlPanel;
class BetLeaderboardGameViewManager;
class Container;
class FireJackpotViewManager;
class FloatingPanel;
class FreeSpinsMessageAreaAbstract;
class FreeSpinsStartScreen;
class ITask;
class LedPanelView;
class MatchPlayersView;
class MatchesMenuPanel;
class RaraJackpotDataView;
class SlotControlPanel;
class SlotLeaderboardDataView;
class SlotMessageArea;
class SlotSpinButton;
class SlotTitleView;
class TournamentDataView;

// Everything that the player sees of a slot room: the machine's main clip, and the controls and views on it.
class ISlotMainStage : public virtual VisualAsset, public virtual IRoomMainStage {
    INTERFACE()
    // ---- Transitions. Each dispatches `completeSignal` when it has ended, perhaps before the function returns ----
    virtual void gotoFreeSpinsIntroduction(Ref<Signal<>> completeSignal) = 0;
    virtual void gotoFreeSpinsBegin(Ref<Signal<>> completeSignal) = 0;
    virtual void gotoFreeSpinsContinue(Ref<Signal<>> completeSignal) = 0;
    virtual void gotoFreeSpinsEnd(Ref<Signal<>> completeSignal) = 0;
    virtual void gotoBonusGameIntroduction(Ref<Signal<>> completeSignal) = 0;
    virtual void gotoBonusGameContinue(Ref<Signal<>> completeSignal) = 0;
    virtual void gotoBonusGameEnd(Ref<Signal<>> completeSignal) = 0;
    // Dispatched in the middle of the transition into or out of free spins, while its animation covers the reels. Add
    // listeners with addOnce() before the transition starts.
    PROPERTY virtual Ref<Signal<>> beforeEnteringFreeSpinsMode() = 0;
    PROPERTY virtual Ref<Signal<>> beforeReturningToRegularSpinMode() = 0;

    // ---- The main clip ----
    PROPERTY virtual Ref<RaraClip> mainRaraClip() = 0;
    // Dispatched once, when the stage has received its main clip.
    PROPERTY virtual Ref<Signal<Ref<RaraClip>>> processMainRaraClip() = 0;
    // A layer on top of the main clip, created by the first call.
    virtual Ref<Container> getGlassPane() = 0;
    PROPERTY virtual Ref<List<Ref<FloatingPanel>>> floatingPanels() = 0;

    // ---- Views ----
    PROPERTY virtual Ref<SlotMessageArea> slotMessageArea() = 0;
    PROPERTY virtual Ref<SlotTitleView> slotTitle() = 0;
    PROPERTY virtual Ref<LedPanelView> ledPanelView() = 0;
    PROPERTY virtual Ref<FireJackpotViewManager> fireJackpotViewManager() = 0;
    PROPERTY virtual Ref<FreeSpinsStartScreen> freeSpinsStartScreen() = 0;
    PROPERTY virtual Ref<FreeSpinsMessageAreaAbstract> freeSpinsMessageArea() = 0;

    // ---- Controls ----
    PROPERTY virtual Ref<SlotSpinButton> spinButton() = 0;
    PROPERTY virtual Ref<AutoSpinButton> autoSpinButton() = 0;
    PROPERTY virtual Ref<SlotControlPanel> slotControlPanel() = 0;
    PROPERTY virtual Ref<BetControlPanel> betControlPanel() = 0;
    // Enables or disables all controls that start a spin or change the bet.
    virtual void setSlotControlsEnabled(bool enabled) = 0;
    // Returns a task that shows or hides the controls beside the machine that belong to the main game. The caller
    // executes it.
    virtual Ref<ITask> createMainGameControlsVisibilityTask(
        bool visible, bool animate, Ref<Signal<>> completeSignal = nullptr) = 0;
    virtual void showControlPanel() = 0;
    virtual void fadeOutSlotControlPanel() = 0;
    PROPERTY virtual void setShouldShowFreeSpinsControlPanel(bool show) = 0;
    virtual void resetAndHideFreeSpinsControls() = 0;

    // ---- Contests ----
    virtual void gotoMatchIntroduction() = 0;
    virtual void gotoMatchContinue() = 0;
    virtual void gotoMatchOutroduction() = 0;
    virtual void gotoTournamentIntroduction() = 0;
    virtual void gotoTournamentContinue() = 0;
    virtual void gotoAceTournamentMode() = 0;
    PROPERTY virtual Ref<TournamentDataView> tournamentDataView() = 0;
    PROPERTY virtual Ref<AceTournamentViewManager> aceTournamentViewManager() = 0;
    PROPERTY virtual Ref<SlotLeaderboardDataView> slotLeaderboardDataView() = 0;
    PROPERTY virtual Ref<RaraJackpotDataView> raraJackpotDataView() = 0;
    PROPERTY virtual Ref<BetLeaderboardGameViewManager> betLeaderboardViewManager() = 0;
    PROPERTY virtual Ref<MatchPlayersView> matchPlayersView() = 0;
    PROPERTY virtual Ref<MatchesMenuPanel> matchesMenuPanel() = 0;

    // Returns this object. Declared here because both base interfaces have this function.
    UNLISTED Object* object() const override = 0;
};
