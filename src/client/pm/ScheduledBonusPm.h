#pragma once

#include "runtime/Runtime.h"

class ScheduledBonus;

// The bonuses that content shows, each with a time of its own: those of the run's first login.
class ScheduledBonusPm : public Object {
    CLASS()
public:
    static inline Ref<ScheduledBonusPm> instance;
    // By the modules, in each run. From then on art can ask for views and indicators.
    void init();
    void onApplicationLoginResponse(Ref<Object> response);

    // Null when there is none.
    Ref<ScheduledBonus> getByDefinitionId(double definitionId) const;
    Ref<ScheduledBonus> getByProgramName(Text programName) const;

    // Nothing for an unknown one.
    void updateEarliestTimeToClaim(double definitionId, double earliestTimeToClaim);
    PROPERTY Ref<Signal<Ref<ScheduledBonus>>> updated() const { return _updated; }

private:
    Ref<List<Ref<ScheduledBonus>>> _bonuses;
    const Ref<Signal<Ref<ScheduledBonus>>> _updated = make<Signal<Ref<ScheduledBonus>>>();
};
