#pragma once

#include "runtime/Runtime.h"

class ScheduledBonus;

// Bonuses that the player can claim from a certain time on. Scheduled content shows them. The list comes with the first
// login of this run.
class ScheduledBonusPm : public Object {
    CLASS()
public:
    static inline Ref<ScheduledBonusPm> instance;
    // Registers the views and indicators of the bonuses, so that the artwork can contain them. Called by the modules in
    // each run of the application.
    void init();
    void onApplicationLoginResponse(Ref<Object> response);

    // These functions return null if there is no such bonus.
    Ref<ScheduledBonus> getByDefinitionId(double definitionId) const;
    Ref<ScheduledBonus> getByProgramName(Text programName) const;

    // Does nothing if the id is unknown.
    void updateEarliestTimeToClaim(double definitionId, double earliestTimeToClaim);
    PROPERTY Ref<Signal<Ref<ScheduledBonus>>> updated() const { return _updated; }

private:
    Ref<List<Ref<ScheduledBonus>>> _bonuses;
    const Ref<Signal<Ref<ScheduledBonus>>> _updated = make<Signal<Ref<ScheduledBonus>>>();
};
