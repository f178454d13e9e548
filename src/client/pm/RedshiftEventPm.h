#pragma once

#include "data/redshift/RedshiftEvent.h"

// Sends events to the analysts. There is none before the main context exists.
class RedshiftEventPm : public Object {
    CLASS()
public:
    static inline Ref<RedshiftEventPm> instance;

    virtual void logEvent(Ref<RedshiftEvent> event) = 0;
};
