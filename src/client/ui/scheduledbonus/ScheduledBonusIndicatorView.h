#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class ScheduledBonus;

// Shows that a scheduled bonus, which is available at certain times, can be claimed. The clip's client property
// "programName" chooses the bonus. The view is only updated when the model changes; it has no countdown of its own.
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
    // Whether the bonus consists of the daily cards of a buddy team. The player can only claim them from a certain
    // level on.
    bool _isOfLuckyCards = false;
    bool _showsClaimable = false;
};
