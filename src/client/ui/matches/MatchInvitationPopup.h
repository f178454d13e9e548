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

// Invites another player to a match. The player chooses a bet and searches for a random opponent, or waits for a known
// one. The popup polls the server until the invitation is accepted or declined, and then takes the player into the
// match. If the popup is closed before that, it withdraws the invitation.
class MatchInvitationPopup : public BaseMessagePopup {
    CLASS()
public:
    // Whether the popup has not been shown yet in this run. The first time, a voice welcomes the player.
    static inline bool isFirstTimeDuringApp = true;

    // Creates the popup for an invitation to a friend. If `friendInvitationInfo` is null, the opponent is a random
    // player.
    MatchInvitationPopup(
        Ref<FriendMatchInvitationInfo> friendInvitationInfo, Ref<MatchInvitationInfo> matchInvitationInfo);

    PROPERTY bool isRandomInvitation() const { return !_friendInvitationInfo; }
    // Returns the id of the room in which a match is played if no room was chosen for it. This is the room that the
    // player is in, or else the one that the lobby promotes most.
    static double defaultRoomId();

    void doRequiredActionAndClosePopup() override { onCloseClicked(); }

protected:
    void showImpl() override;
    void popupShown() override;
    void beforeClosePopup() override;
    void popupHidden() override;
    bool shouldClosePopupOnCloseKey() override { return _phase != Phase::Approved; }
    // Returns true if the popup stays open when all popups are hidden. This includes the time after a match was
    // approved, because it has been paid for and must be entered.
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
    // Returns the id of the invitation, or -1 if there is none yet.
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

    // The invitation as the server has last reported it.
    Ref<MatchInvitation> _matchInvitation;
    // The request for a new invitation; null after the server has answered it.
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
