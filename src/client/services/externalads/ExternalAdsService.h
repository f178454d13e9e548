#pragma once

#include "runtime/Runtime.h"

// Shows adverts of others.
class IExternalAdsService : public Interface {
    INTERFACE()
};

class ExternalAdsService : public Object {
    CLASS()
public:
    static inline Ref<IExternalAdsService> instance;
};

// On devices without adverts.
class DummyExternalAdsService : public Object, public virtual IExternalAdsService {
    CLASS()
};

// It has none yet.
class MobileExternalAdsService : public Object, public virtual IExternalAdsService {
    CLASS()
};
