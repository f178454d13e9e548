#pragma once

#include "common/gui/Destroyable.h"

class PeriodicBonusClaimView;
class PeriodicBonusTimePendingView;
class RaraClip;
class TaskSequence;

// The part of the lobby's control panel where the periodic bonus counts down and can then be claimed.
class LobbyBonusArea : public Object, public virtual Destroyable {
    CLASS()
public:
    static Ref<List<Text>> getPakUrlsOnLobbyLoad();

    // Connects this object to the panel's "bonusArea", if there is one.
    void init(Ref<RaraClip> controlPanel);
    // Shows the countdown or the button to claim the bonus, whichever fits the model. Cancels a change that is still
    // running.
    void updateStateByModel(bool animate = true);
    void destroy() override;

private:
    void onBonusReplaced();
    void showTimePendingView(bool animate);
    void showClaimView(bool animate);
    void onLoadFailed();
    void show(Ref<RaraClip> view, bool animate);
    void destroyViews();

    Ref<RaraClip> _area, _holder;
    Ref<PeriodicBonusClaimView> _claimView;
    Ref<PeriodicBonusTimePendingView> _timePendingView;
    Ref<TaskSequence> _change;
};
