#pragma once

#include "ui/application/layout/VisualAsset.h"

class AceTournamentBeforeStartPopup;
class AceTournamentCalculatingResultsPopup;
class AceTournamentData;
class AceTournamentDataView;
class AceTournamentEndPopup;
class AceTournamentFeedViewManager;
class AceTournamentFlyingObjectsView;
class AceTournamentJoinResponse;
class AceTournamentStatus;

// Controls the room during an ace tournament. Each second and after new data, it compares the tournament's status with
// the one displayed, and updates the popups, the spin button, the music and the panels.
class AceTournamentViewManager : public Object, public virtual VisualAsset {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<AceTournamentViewManager> instance;
    ON_INIT void init();
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    void processClip(Ref<RaraClip>) override {}
    PROPERTY Ref<RaraClip> component() override { return nullptr; }
    void destroy() override;

    // ---- Called only in the room of an ace tournament ----
    void prepareForTournaments();
    void onEnterRoom();
    void onJoinedTournament(Ref<AceTournamentData> data);

    // Returns the settings in the tournament's package. The result is empty if there are none.
    static Ref<MapBase> readSettings();
    PROPERTY Ref<AceTournamentFlyingObjectsView> flyingObjectsView() const { return _flyingObjectsView; }
    // Reports that the tournament has started. Only scripts dispatch this signal and listen to it.
    PROPERTY Ref<Signal<>> tournamentStarted() const { return _tournamentStarted; }

private:
    void onRoomFullyInitialized();
    void updateView();
    void showWaiting();
    void onStatusChanged();
    void stopPlay();
    void showEndApproaching();
    void clearView();

    void openEndPopup();
    void closeEndPopup(Function<void()> then);
    void playAgain();
    void onJoinedAgain(Ref<AceTournamentJoinResponse> response);
    void openJoinPopup();

    bool _isPrepared = false;
    // The tournament's data and status that are currently displayed.
    Ref<AceTournamentData> tournamentData;
    Ref<AceTournamentStatus> tournamentStatus;
    Ref<AceTournamentFlyingObjectsView> _flyingObjectsView;
    const Ref<List<Ref<AceTournamentDataView>>> dataViews = make<List<Ref<AceTournamentDataView>>>();
    Ref<AceTournamentFeedViewManager> feedViewManager;
    // The popups that were opened, even if the player has closed them.
    Ref<AceTournamentBeforeStartPopup> beforeStartPopup_1, beforeStartPopup_2;
    Ref<AceTournamentCalculatingResultsPopup> calculatingResultsPopup;
    Ref<AceTournamentEndPopup> tournamentEndedPopup;
    int secsBeforeStartForSecondPopup = 0, secsBeforeEndForIndication = 0;
    const Ref<Signal<>> _tournamentStarted = make<Signal<>>();
};
