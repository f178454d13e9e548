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

// Leads the room through an ace tournament: each second, and with all news, it compares the tournament's status with
// the one that it showed, and has popups, spin button, music and panels follow.
class AceTournamentViewManager : public Object, public virtual VisualAsset {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<AceTournamentViewManager> instance;
    ON_INIT void init();
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    void processClip(Ref<RaraClip>) override {}
    PROPERTY Ref<RaraClip> component() override { return nullptr; }
    void destroy() override;

    // ---- In the room of an ace tournament only ----
    void prepareForTournaments();
    void onEnterRoom();
    void onJoinedTournament(Ref<AceTournamentData> data);

    // What the tournament's package sets; empty where it sets nothing.
    static Ref<MapBase> readSettings();
    PROPERTY Ref<AceTournamentFlyingObjectsView> flyingObjectsView() const { return _flyingObjectsView; }
    // For scripts, which also raise it.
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
    // As shown last.
    Ref<AceTournamentData> tournamentData;
    Ref<AceTournamentStatus> tournamentStatus;
    Ref<AceTournamentFlyingObjectsView> _flyingObjectsView;
    const Ref<List<Ref<AceTournamentDataView>>> dataViews = make<List<Ref<AceTournamentDataView>>>();
    Ref<AceTournamentFeedViewManager> feedViewManager;
    // Those that were opened, also when the player has closed them since.
    Ref<AceTournamentBeforeStartPopup> beforeStartPopup_1, beforeStartPopup_2;
    Ref<AceTournamentCalculatingResultsPopup> calculatingResultsPopup;
    Ref<AceTournamentEndPopup> tournamentEndedPopup;
    int secsBeforeStartForSecondPopup = 0, secsBeforeEndForIndication = 0;
    const Ref<Signal<>> _tournamentStarted = make<Signal<>>();
};
