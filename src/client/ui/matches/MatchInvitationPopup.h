#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class FriendMatchInvitationInfo;
class MatchBetControlPanel;
class MatchData;
class MatchHistoryView;
class MatchInvitation;
class MatchInvitationInfo;
class MatchInvitationPlayerView;
class MatchInvitationRequest;
class MatchInvitationStatusLabel;
class ProfilePicturesCache;
class SmartButton;

// Where a match begins: the player chooses a bet and looks for any opponent, or waits for a known one. It asks the
// server until the invitation is settled, and takes the player into the match. However it is closed before that, the
// invitation is withdrawn.
class MatchInvitationPopup : public BaseMessagePopup {
    CLASS()
public:
    static inline bool isFirstTimeDuringApp = true;

    // Without an invitation the opponent is a random one.
    MatchInvitationPopup(
        Ref<FriendMatchInvitationInfo> friendInvitationInfo, Ref<MatchInvitationInfo> matchInvitationInfo);

    PROPERTY bool isRandomInvitation() const { return !_friendInvitationInfo; }
    // Of a match that nobody has chosen one for: the open room, else the one that the lobby recommends.
    static double defaultRoomId();

    void doRequiredActionAndClosePopup() override { onCloseClicked(); }

protected:
    void showImpl() override;
    void popupShown() override;
    void beforeClosePopup() override;
    void popupHidden() override;
    void onKeyUp(Ref<KeyEvent> event) override;
    // A match that is approved is paid for, and has to be entered.
    bool ignoreHideAllPopupsRequest() override
    {
        return _phase == Phase::Approved || BaseMessagePopup::ignoreHideAllPopupsRequest();
    }

private:
    enum class Phase { Choosing, Asking, Withdrawn, Settled, Approved };

    void init();
    void disableMatchControls();
    void setCloseButtonVisible(bool visible);
    Text opponentName() const;
    double roomId() const;
    // -1 while there is none.
    double invitationId() const;

    bool checkBet();
    void onInviteRandomPlayer();
    void onInviteFriends();
    void onCloseClicked();
    void closeOnce();

    void startPolling();
    void requestOrPoll();
    void pollLater();
    void withdraw();
    bool isMeantForThis(const MatchInvitation& invitation) const;
    void onInvitationResponse(Ref<MatchInvitation> invitation);
    void settle(Ref<MatchInvitation> invitation);
    void offerActiveMatch();

    void onApproved();
    void announceMatch(bool hasAssets);
    void enterMatch(Ref<MatchData> match, bool hasAssets);

    // The server's last answer, and the request for a new invitation until it is answered.
    Ref<MatchInvitation> _matchInvitation;
    Ref<MatchInvitationRequest> _request;
    const Ref<MatchInvitationInfo> _matchInvitationInfo;
    const Ref<FriendMatchInvitationInfo> _friendInvitationInfo;
    Phase _phase = Phase::Choosing;
    unsigned nextPollSchedule = 0;

    Ref<MatchInvitationPlayerView> player1, player2;
    Ref<MatchBetControlPanel> _matchBetControlPanel;
    Ref<MatchHistoryView> _matchHistoryView;
    Ref<MatchInvitationStatusLabel> invitationStatusLabel;
    Ref<SmartButton> _inviteRandomPlayerButton, _inviteFriendsButton, _closeButton;
    Ref<ProfilePicturesCache> profilePicturesCache;
};
