#pragma once

#include "data/redshift/RedshiftEvent.h"

// Sends events to the analysts. No failure is seen.
class RedshiftEventPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<RedshiftEventPm> instance;

    // As the player's, unless it names a user.
    virtual void logEvent(Ref<RedshiftEvent> redshiftEvent);

private:
    ON_INIT void init() { instance = Ref(this); }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
