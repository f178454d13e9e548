#pragma once

#include "common/gui/Destroyable.h"
#include "ui/contests/ContestPopup.h"

class AceTournamentBetLevelDefinition;
class AceTournamentData;
class AceTournamentDefinition;
class AceTournamentJoinResponse;
class AceTournamentPlayerData;

// Lets the player choose a bet and join.
class AceTournamentJoinPopup : public ContestPopup {
    CLASS()
public:
    explicit AceTournamentJoinPopup(bool onRoomLogin);

protected:
    void showImpl() override;
    void beforeShowPopup() override;
    void popupHidden() override;

private:
    void init();
    void showFreeEntries();
    void setJoinButtonsResponsive(bool responsive);
    void onJoinClicked(int index, Ref<AceTournamentBetLevelDefinition> level);
    void onJoinAnimationEnded();
    void onJoinResponse(Ref<AceTournamentJoinResponse> response);
    // Whichever of the answer and the animation is last.
    void closeIfJoined();

    const Ref<AceTournamentDefinition> _definition;
    const bool onRoomLogin;
    // By the index of the level; null where the art has none.
    const Ref<List<Ref<SmartButton>>> _joinButtons = make<List<Ref<SmartButton>>>();
    bool joinAnimationRunning = false, joinedTournament = false;
    Ref<AceTournamentData> _joinedData;
};

// Tells that the server has not let the player join.
class AceTournamentRejectedPopup : public ContestPopup {
    CLASS()
public:
    AceTournamentRejectedPopup() { _closePopupOnBackButton = true; }

protected:
    void showImpl() override;
};

// Sends players on the web and on desktops to the stores of phones.
class AceTournamentCanvasRejectPopup : public ContestPopup {
    CLASS()
public:
    AceTournamentCanvasRejectPopup() { _shouldClosePopupOnCloseKey = false; }

protected:
    void showImpl() override;

private:
    void init();
};

// One during which the server is asked every two and a half seconds. Its art is in the room's package.
class AceTournamentWaitingPopup : public ContestPopup {
    CLASS()
protected:
    void createWaiting(Text linkage);
    void popupHidden() override;

private:
    void requestNewData();

    bool keepRequestingNewData = false;
};

// Counts down to the start: the first one tells of the players who come, the second speaks the last seconds.
class AceTournamentBeforeStartPopup : public AceTournamentWaitingPopup {
    CLASS()
public:
    AceTournamentBeforeStartPopup(Text postfix, bool modal, bool withDimmer, bool firstPopup);
    void updateView();

protected:
    void showImpl() override;
    bool shouldInstallDimmer() override { return _withDimmer; }
    void beforeShowPopup() override;
    void popupShown() override;
    void popupHidden() override;

private:
    void init();

    const Text _postfix;
    const bool _withDimmer, _firstPopup;
};

class AceTournamentCalculatingResultsPopup : public AceTournamentWaitingPopup {
    CLASS()
public:
    // The function is called when it has gone, also when it had gone before or the package can't be had.
    void loadEndPopupAndClosePopup(Function<void()> openTournamentEndPopup);

protected:
    void showImpl() override;
    bool shouldInstallDimmer() override { return false; }
    void beforeShowPopup() override;
    void popupHidden() override;
};

// All players, in the list "playersList", with the player's own row in the middle.
class AceTournamentEndPopupPlayersScroll : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit AceTournamentEndPopupPlayersScroll(Ref<RaraClip> popupClip);
    void update(Ref<List<Ref<AceTournamentPlayerData>>> players);
    void destroy() override;

private:
    Ref<ContestList> _list;
};

// The player's rank and prize. It is acknowledged and credited when it is shown.
class AceTournamentEndPopup : public ContestResultPopup {
    CLASS()
public:
    AceTournamentEndPopup(Ref<AceTournamentData> tournamentData, Function<void()> joinNewTournamentFunction);

protected:
    void showImpl() override;
    void popupShown() override;
    void beforeHidePopupAnimationStarts() override;
    Ref<BaseOrvixRPCObject> sendAcknowledgement() override;

private:
    void init();
    void initButtons();
    void onCollectClicked();
    void offerToPlayAgain();

    const Ref<AceTournamentData> _tournamentData;
    const Function<void()> _joinNewTournament;
    int _rank = 0;
    double _score = 0;
    Ref<SmartButton> _collectButton, _playAgainButton;
    Ref<RaraClip> _buttonsPanel;
};
