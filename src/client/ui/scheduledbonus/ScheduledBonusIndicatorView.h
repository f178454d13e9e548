#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class ScheduledBonus;

// A sign that the scheduled bonus of the clip's "programName" can be claimed. It follows the model, not the clock.
class ScheduledBonusIndicatorView : public Object {
    CLASS()
public:
    static void initByRaraClip(Ref<RaraClip> clip) { make<ScheduledBonusIndicatorView>(clip); }
    explicit ScheduledBonusIndicatorView(Ref<RaraClip> clip);
    void onBonusUpdate(Ref<ScheduledBonus> bonus);

private:
    void onCardsUnlocked();
    void showState(Ref<ScheduledBonus> bonus, bool animate);

    const Ref<RaraClip> _clip;
    Text _programName;
    // The daily cards of a buddy team, which a player gets from a level on.
    bool _isOfLuckyCards = false;
    bool _showsClaimable = false;
};
