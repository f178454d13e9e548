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

    // Find a bonus by the id of its definition, or by its program name. Both functions return null if there is no such
    // bonus.
    Ref<ScheduledBonus> getByDefinitionId(double definitionId) const;
    Ref<ScheduledBonus> getByProgramName(Text programName) const;

    // Sets the time from which the player can claim the bonus. Does nothing if the id is unknown.
    void updateEarliestTimeToClaim(double definitionId, double earliestTimeToClaim);
    PROPERTY Ref<Signal<Ref<ScheduledBonus>>> updated() const { return _updated; }

private:
    Ref<List<Ref<ScheduledBonus>>> _bonuses;
    const Ref<Signal<Ref<ScheduledBonus>>> _updated = make<Signal<Ref<ScheduledBonus>>>();
};
