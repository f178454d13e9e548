#pragma once

#include "runtime/Runtime.h"

class ScheduledBonus;

// Bonuses that the player can claim from a certain time on. Popups and other content that the server has scheduled show
// them. The list comes with the first login of this run.
class ScheduledBonusPm : public Object {
    CLASS()
public:
    static inline Ref<ScheduledBonusPm> instance;
    // Registers the views and indicators of the bonuses, so that the artwork can contain them. Called at every start of
    // the application.
    void init();
    void onApplicationLoginResponse(Ref<Object> response);

    // getByDefinitionId() finds a bonus by the id of its definition, and getByProgramName() by its program name. They
    // return null if there is no such bonus.
    Ref<ScheduledBonus> getByDefinitionId(double definitionId) const;
    Ref<ScheduledBonus> getByProgramName(Text programName) const;

    // Sets the time from which the player can claim the bonus. Does nothing if the id is unknown.
    void updateEarliestTimeToClaim(double definitionId, double earliestTimeToClaim);
    PROPERTY Ref<Signal<Ref<ScheduledBonus>>> updated() const { return _updated; }

private:
    Ref<List<Ref<ScheduledBonus>>> _bonuses;
    const Ref<Signal<Ref<ScheduledBonus>>> _updated = make<Signal<Ref<ScheduledBonus>>>();
};
