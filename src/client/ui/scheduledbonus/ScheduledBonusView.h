#pragma once

#include "common/gui/Destroyable.h"

class CountdownTimer;
class RaraClip;
class ScheduledBonus;
class ScheduledBonusClaimResponse;
class ScheduledBonusClaimView;
class ScheduledBonusPendingView;
class SmartButton;

// A scheduled bonus in a clip of scheduled content: it counts down, is claimed, and counts down again. The clip has the
// frames "#Claim" and "#Pending", and may show the bonus's mini-game in a "miniGameInfo".
class ScheduledBonusView : public Object, public virtual Destroyable {
    CLASS()
public:
    // For the bonus of the clip's "programName".
    static void onInitRequest(Ref<RaraClip> clip);

    // Without a bonus of that id, it shows that of the clip's "scheduledBonusProgramName".
    ScheduledBonusView(double definitionId, Ref<RaraClip> clip);
    void init();
    void updateState();
    // For testers: makes it due.
    void onResetButtonHookClicked();

    PROPERTY Ref<ScheduledBonus> scheduledBonus() const;
    PROPERTY bool canClaimNow() const;
    // Null once it is destroyed.
    PROPERTY Ref<RaraClip> view() const { return _clip; }
    PROPERTY Ref<ScheduledBonusClaimView> claimView() const { return _claimView; }
    PROPERTY Ref<ScheduledBonusPendingView> pendingView() const { return _pendingView; }

    PROPERTY void setDestroyOnRemovedFromStage(bool destroy);
    void destroy() override;

private:
    void showMiniGame();
    // It can be claimed elsewhere, too.
    void followModel();
    void destroyStates();
    void onReset(Ref<ScheduledBonus> bonus);

    const double _definitionId;
    Ref<RaraClip> _clip;
    const Text _fallbackProgramName;
    Ref<ScheduledBonusClaimView> _claimView;
    Ref<ScheduledBonusPendingView> _pendingView;
};

// The frame "#Claim": a "claimButton", or a "lockedMessage" for a player whose levels are too low.
class ScheduledBonusClaimView : public Object, public virtual Destroyable {
    CLASS()
public:
    ScheduledBonusClaimView(Ref<RaraClip> clip, Ref<ScheduledBonusView> owner) : _clip(clip), _owner(owner) {}
    void init();
    void destroy() override;

private:
    void claim();
    void allowClaim();
    // Also after the view is gone.
    void onClaimed(Ref<ScheduledBonusClaimResponse> response);

    const Ref<RaraClip> _clip;
    const Ref<ScheduledBonusView> _owner;
    Ref<SmartButton> _button;
};

// The frame "#Pending": a "timeLeftLabel", and for testers a "resetButton".
class ScheduledBonusPendingView : public Object, public virtual Destroyable {
    CLASS()
public:
    ScheduledBonusPendingView(Ref<RaraClip> clip, Ref<ScheduledBonusView> owner) : _clip(clip), _owner(owner) {}
    void init();
    void onBonusUpdated() { _owner->updateState(); }
    void destroy() override;

private:
    void onDue();

    const Ref<RaraClip> _clip;
    const Ref<ScheduledBonusView> _owner;
    Ref<CountdownTimer> _countdown;
    Ref<SmartButton> _resetButton;
    unsigned _timeoutId = 0;
};
