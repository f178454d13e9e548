#pragma once

#include "common/gui/Destroyable.h"

class PeriodicBonusClaimView;
class PeriodicBonusTimePendingView;
class RaraClip;
class TaskSequence;

// The place on the control panel where the periodic bonus counts down, and is then claimed.
class LobbyBonusArea : public Object, public virtual Destroyable {
    CLASS()
public:
    static Ref<List<Text>> getPakUrlsOnLobbyLoad();

    // Without a "bonusArea" in the panel it does nothing.
    void init(Ref<RaraClip> controlPanel);
    // A change that is under way gives way.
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
