#pragma once

#include "data/redshift/RedshiftEvent.h"

// Sends events to the analysts. There is none before the main context exists, and no way to them yet.
class RedshiftEventPm : public Object {
    CLASS()
public:
    static inline Ref<RedshiftEventPm> instance;

    virtual void logEvent(Ref<RedshiftEvent>) {}

private:
    ON_INIT void init() { instance = Ref(this); }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
