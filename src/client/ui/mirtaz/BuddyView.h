#pragma once

#include "ui/mirtaz/BuddyClipView.h"

class Buddy;
class ITask;
class RaraClip;
class RaraClipsImageCache;

// Shows one buddy (a character of the player's team) on any screen. Its animation is added to the child
// "animationHolder" or, if there is none, to the clip itself. The child "state" has the labels "#Active", "#Frozen",
// "#Locked" and "#Revive".
class BuddyView : public BuddyClipView {
    CLASS()
public:
    // Creates the view for a clip with the frame label "@Init BuddyView otto", where "otto" is the buddy's
    // `programName`. Without a name, the clip's client property "buddy" is used, or else the leading buddy.
    static void initByRaraClip(Ref<RaraClip> clip);
    // The cache with the pictures of the players who have attacked the team.
    PROPERTY static Ref<RaraClipsImageCache> StrikeAttackers();

    explicit BuddyView(Ref<Buddy> buddy);
    void init(Ref<RaraClip> clip);
    PROPERTY Ref<Buddy> buddy() const { return _buddy; }
    PROPERTY void setBuddy(Ref<Buddy> buddy);
    // Whether this view is in the team popup. There, the "infoButton" opens the buddy's details.
    bool teamPopupView = false;
    // Updates the view when the player's balance changes, because "reviveOffer" shows whether the player can afford to
    // revive the buddy.
    void listenToCoinGemsChanges();

    void replaceAnimationClip(Ref<RaraClip> clip);
    // Plays an animation, and then the idle one. For "BigWin", the animation's label is "#BigWin". The returned task is
    // already running.
    Ref<ITask> playAnimationTaskAndIdle(Text name);
    void doReviveAnimationAndModel();

protected:
    void subscribe() override;
    void update() override;

private:
    void loadAnimation();
    void redraw(Ref<Buddy> buddy);
    void rest();
    void showInfo();

    Ref<Buddy> _buddy;
    Ref<RaraClip> _animation;
    Ref<ITask> _playing;
    bool _followsBalances = false, _isLoading = false, _isReviving = false;
    // The current label of the child "state".
    Text _state;
};
