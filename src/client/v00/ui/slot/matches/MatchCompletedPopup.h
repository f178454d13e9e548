#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class FriendMatchInvitationInfo;
class MatchBetControlPanel;
class MatchData;
class MatchHistoryView;
class MatchPlayerView;
class SmartButton;
class TaskSequence;
class TimeoutInfo;

// Opens when the player has no spin left in a match. It shows the opponent's last spins, then the result, and offers a
// rematch. If it is closed before the result is known, a notification reports the result later.
class MatchCompletedPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit MatchCompletedPopup(Ref<MatchData> matchData);

protected:
    void showImpl() override;
    void beforeShowPopup() override;
    void beforeClosePopup() override;
    void popupHidden() override;

private:
    void init();
    void check(Ref<MatchData> matchData);
    void poll();
    void onPolled(Ref<MatchData> matchData);
    void showResult(Ref<MatchData> matchData);
    Ref<RaraClip> createResultMessage(Ref<MatchData> matchData);
    void lookForRematchRequest();
    void onCloseClicked();
    void onRematchClicked();
    void giveRoomBack();

    // The newest data of the match.
    Ref<MatchData> _matchData;
    Ref<MatchPlayerView> _player0, _player1;
    Ref<MatchHistoryView> _historyView;
    Ref<MatchBetControlPanel> _betPanel;
    Ref<SmartButton> _rematchButton;
    Ref<TimeoutInfo> _pendingPoll;
    bool _isResultDisplayed = false, _isRematchRequestedByOpponent = false;
    Ref<FriendMatchInvitationInfo> _rematchInvitation;
    Text _resultSoundRole = "";
    Ref<TaskSequence> _resultSequence;
    int _opponentSpinRemaining = 0;
};
