#pragma once

#include "common/tasks/NoOpTask.h"

class InterstitialEvent;

// Shows adverts of others.
class IExternalAdsService : public Interface {
    INTERFACE()
    // Not built yet: the adverts.
    virtual void initAdMob() {}
    virtual Ref<ITask> getShowInterstitialTask(Ref<InterstitialEvent>) { return make<NoOpTask>(); }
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

// Not built yet: the adverts; it has none.
class MobileExternalAdsService : public Object, public virtual IExternalAdsService {
    CLASS()
};
