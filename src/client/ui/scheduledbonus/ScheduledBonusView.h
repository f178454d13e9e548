#pragma once

#include "common/gui/Destroyable.h"

class CountdownTimer;
class RaraClip;
class ScheduledBonus;
class ScheduledBonusClaimResponse;
class ScheduledBonusClaimView;
class ScheduledBonusPendingView;
class SmartButton;

// Shows a bonus that the player can claim at certain times: first a countdown, and then a button to claim it. The clip
// has the labels "#Pending" and "#Claim", and may contain "miniGameInfo" for the bonus's mini-game.
class ScheduledBonusView : public Object, public virtual Destroyable {
    CLASS()
public:
    // Creates the view for the bonus that the clip's client property "programName" names.
    static void onInitRequest(Ref<RaraClip> clip);

    // Shows the bonus with this id in the clip. If there is none, the clip's client property
    // "scheduledBonusProgramName" chooses the bonus.
    ScheduledBonusView(double definitionId, Ref<RaraClip> clip);
    void init();
    void updateState();
    // Lets testers claim the bonus at once.
    void onResetButtonHookClicked();

    PROPERTY Ref<ScheduledBonus> scheduledBonus() const;
    PROPERTY bool canClaimNow() const;
    // The clip that shows the bonus, or null after the view has been destroyed.
    PROPERTY Ref<RaraClip> view() const { return _clip; }
    PROPERTY Ref<ScheduledBonusClaimView> claimView() const { return _claimView; }
    PROPERTY Ref<ScheduledBonusPendingView> pendingView() const { return _pendingView; }

    PROPERTY void setDestroyOnRemovedFromStage(bool destroy);
    void destroy() override;

private:
    void showMiniGame();
    // Updates the view if the bonus has been claimed elsewhere.
    void followModel();
    void destroyStates();
    void onReset(Ref<ScheduledBonus> bonus);

    const double _definitionId;
    Ref<RaraClip> _clip;
    const Text _fallbackProgramName;
    Ref<ScheduledBonusClaimView> _claimView;
    Ref<ScheduledBonusPendingView> _pendingView;
};

// Shows a bonus that can be claimed now, at the label "#Claim" of the bonus's clip. It contains a "claimButton", and a
// "lockedMessage" if the player's level or VIP level is too low.
class ScheduledBonusClaimView : public Object, public virtual Destroyable {
    CLASS()
public:
    ScheduledBonusClaimView(Ref<RaraClip> clip, Ref<ScheduledBonusView> owner) : _clip(clip), _owner(owner) {}
    void init();
    void destroy() override;

private:
    void claim();
    void allowClaim();
    // Handles the server's answer to the claim, even if the view has been destroyed in the meantime.
    void onClaimed(Ref<ScheduledBonusClaimResponse> response);

    const Ref<RaraClip> _clip;
    const Ref<ScheduledBonusView> _owner;
    Ref<SmartButton> _button;
};

// Shows a bonus for which the player still has to wait, at the label "#Pending" of the bonus's clip. It contains a
// "timeLeftLabel", and a "resetButton" for testers.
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
