#pragma once

#include "common/gui/Destroyable.h"

class FriendMatchInvitationInfo;
class MatchData;
class MatchUserData;
class ProfilePicturesCache;
class RaraClip;
class SmartButton;
class TickupHelper;

// By the clip's client property "mobileScale" or "webScale".
void scaleForPlatform(Ref<RaraClip> clip);

// The bet of a match and what it can win. The bet is a multiple of the slot rooms' total bet, and moves that along.
class MatchBetControlPanel : public Object, public virtual Destroyable {
    CLASS()
public:
    // A bet above 0 chooses the step of the ladder.
    MatchBetControlPanel(Ref<RaraClip> clip, double betAmount, bool betChangable);

    double getBetAmount() const;
    // They keep their look.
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

// How many matches each of the two has won against the other. A count of -1 hides it.
class MatchHistoryView : public Object {
    CLASS()
public:
    explicit MatchHistoryView(Ref<RaraClip> popup);

    void updateTextByMatchData(Ref<MatchData> matchData);
    void updateTextsByInvitation(Ref<FriendMatchInvitationInfo> invitation);
    // Counts that match too.
    void updateOnMatchEnded(Ref<MatchData> matchData);

    PROPERTY bool visible() const;
    PROPERTY void setVisible(bool visible);

    Ref<TickupHelper> createMatchesWonTickupHelper(Text instanceName);

private:
    void show(double byAppUser, double byOpponent);

    const Ref<RaraClip> _popup, _matchesWon;
    const Ref<TickupHelper> _byAppUser, _byOpponent;
};

// A seat in the invitation popup: "#Player" with "playerNameLabel", "levelLabel" in "level", and "profileImage"; or
// "#Empty", or "#Finding".
class MatchInvitationPlayerView : public Object, public virtual Destroyable {
    CLASS()
public:
    MatchInvitationPlayerView(Ref<RaraClip> clip, Ref<ProfilePicturesCache> pictures) : _clip(clip), _pictures(pictures)
    {
    }

    // The picture is that of the player's account, which is the social network's once that is connected.
    void updateInvitingUser(Text firstName, Text fbUserId, int levelNumber);
    // Null empties it.
    void updateInvitedUser(Ref<FriendMatchInvitationInfo> invitation);
    void switchToFindingMode();
    void updateAcceptingUser(Ref<MatchUserData> user);
    void destroy() override;

private:
    void showPlayer(Text name, int levelNumber, Text imageUrl);

    Ref<RaraClip> _clip;
    Ref<ProfilePicturesCache> _pictures;
};

// The status line of the invitation popup: a clip with the field "label".
class MatchInvitationStatusLabel : public Object {
    CLASS()
public:
    explicit MatchInvitationStatusLabel(Ref<RaraClip> clip) : _clip(clip) {}

    void clearText() { setText(""); }
    // While it waits, the clip plays "#Waiting"; else it stands at "#Still".
    void setText(Text text, bool isWaiting = false);

private:
    const Ref<RaraClip> _clip;
};
