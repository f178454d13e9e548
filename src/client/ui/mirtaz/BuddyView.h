#pragma once

#include "ui/mirtaz/BuddyClipView.h"

class Buddy;
class ITask;
class RaraClip;
class RaraClipsImageCache;

// One buddy, wherever it is shown. Its animation stands in "animationHolder", or else in the clip itself; the child
// "state" has the labels "#Active", "#Frozen", "#Locked" and "#Revive".
class BuddyView : public BuddyClipView {
    CLASS()
public:
    // For "@Init BuddyView otto"; without a name it is the client property "buddy", or else the leading one.
    static void initByRaraClip(Ref<RaraClip> clip);
    // The pictures of those who have struck the team.
    PROPERTY static Ref<RaraClipsImageCache> StrikeAttackers();

    explicit BuddyView(Ref<Buddy> buddy);
    void init(Ref<RaraClip> clip);
    PROPERTY Ref<Buddy> buddy() const { return _buddy; }
    PROPERTY void setBuddy(Ref<Buddy> buddy);
    // Its "infoButton" tells of it.
    bool teamPopupView = false;
    // "reviveOffer" shows whether the player can pay for it.
    void listenToCoinGemsChanges();

    void replaceAnimationClip(Ref<RaraClip> clip);
    // "BigWin" is the label "#BigWin". The task is running already.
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
    // What the state shows.
    Text _state;
};
