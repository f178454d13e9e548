#pragma once

#include "ui/contests/ContestPopup.h"
#include "ui/contests/ContestResultPopup.h"

class TickupHelper;
class TournamentData;

// Shows the player's rank and prize in a tournament that has ended.
class TournamentEndedPopup : public ContestResultPopup {
    CLASS()
public:
    // If a TournamentLeaderBoardPopup opens this popup, `leaderBoardSource` is the `source` of that popup, otherwise
    // null.
    TournamentEndedPopup(Ref<TournamentData> data, Text leaderBoardSource);

    PROPERTY bool playAgainRequested() const { return _playAgainRequested; }

protected:
    void showImpl() override;
    void popupShown() override;
    Ref<BaseOrvixRPCObject> sendAcknowledgement() override;

private:
    void init();
    void showFacts();
    void initButtons();
    // Called when the player clicks a button. Returns true only the first time, because only the first button that the
    // player clicks counts.
    bool choose();
    void onCollectClicked();
    void onPlayAgainClicked();
    void playAgain();

    const Ref<TournamentData> _data;
    const Text _leaderBoardSource;
    int _rank = 0;
    Ref<SmartButton> _collectButton, _playAgainButton;
    Ref<TickupHelper> _winAmountLabel;
    bool _hasChosen = false, _playAgainRequested = false;
};
