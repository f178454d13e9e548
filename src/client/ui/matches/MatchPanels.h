#pragma once

#include "common/gui/Destroyable.h"

class FriendMatchInvitationInfo;
class MatchData;
class MatchUserData;
class ProfilePicturesCache;
class RaraClip;
class SmartButton;
class TickupHelper;

// Scales the clip by its client property "mobileScale" or "webScale", depending on the platform.
void scaleForPlatform(Ref<RaraClip> clip);

// Shows the bet of a match and the prize, with buttons to change the bet. The bet is a multiple of the total bet for
// slot rooms, so the buttons change the total bet too.
class MatchBetControlPanel : public Object, public virtual Destroyable {
    CLASS()
public:
    // Shows the bet in the clip. If `betAmount` is above 0, the total bet is changed to match it. Otherwise, the
    // current total bet is used.
    MatchBetControlPanel(Ref<RaraClip> clip, double betAmount, bool betChangable);

    double getBetAmount() const;
    // Disables the buttons that change the bet.
    void disableButtons();
    void destroy() override;

private:
    void change(bool up);
    void draw();

    Ref<RaraClip> _clip;
    Ref<SmartButton> _betDownButton, _betUpButton;
    const bool _betChangable;
    double _betAmount;
    bool _betChanged = false;
};

// Shows how many matches each of the two players has won against the other. Hidden if one of the numbers is -1, which
// means that it is unknown.
class MatchHistoryView : public Object {
    CLASS()
public:
    explicit MatchHistoryView(Ref<RaraClip> popup);

    void updateTextByMatchData(Ref<MatchData> matchData);
    void updateTextsByInvitation(Ref<FriendMatchInvitationInfo> invitation);
    // Updates the numbers of matches won, after a match between the two players has ended.
    void updateOnMatchEnded(Ref<MatchData> matchData);

    PROPERTY bool visible() const;
    PROPERTY void setVisible(bool visible);

    Ref<TickupHelper> createMatchesWonTickupHelper(Text instanceName);

private:
    void show(double byAppUser, double byOpponent);

    const Ref<RaraClip> _popup, _matchesWon;
    const Ref<TickupHelper> _byAppUser, _byOpponent;
};

// Shows one of the two players in the invitation popup. Its clip has the labels "#Player", "#Empty" and "#Finding". At
// "#Player" it contains "playerNameLabel", "profileImage", and "level" with "levelLabel".
class MatchInvitationPlayerView : public Object, public virtual Destroyable {
    CLASS()
public:
    MatchInvitationPlayerView(Ref<RaraClip> clip, Ref<ProfilePicturesCache> pictures) : _clip(clip), _pictures(pictures)
    {
    }

    // Shows the player who uses this device. The picture is that of the player's account, and `fbUserId` is ignored.
    void updateInvitingUser(Text firstName, Text fbUserId, int levelNumber);
    // Shows the invited player, or an empty seat if `invitation` is null.
    void updateInvitedUser(Ref<FriendMatchInvitationInfo> invitation);
    void switchToFindingMode();
    void updateAcceptingUser(Ref<MatchUserData> user);
    void destroy() override;

private:
    void showPlayer(Text name, int levelNumber, Text imageUrl);

    Ref<RaraClip> _clip;
    Ref<ProfilePicturesCache> _pictures;
};

// The status line of the invitation popup: a clip with the text field "label".
class MatchInvitationStatusLabel : public Object {
    CLASS()
public:
    explicit MatchInvitationStatusLabel(Ref<RaraClip> clip) : _clip(clip) {}

    void clearText() { setText(""); }
    // Shows the text. The clip plays "#Waiting" if `isWaiting` is true; otherwise it stops at "#Still".
    void setText(Text text, bool isWaiting = false);

private:
    const Ref<RaraClip> _clip;
};
