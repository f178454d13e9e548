#pragma once

#include "runtime/Runtime.h"

class ITask;

// Leads the player to the store's page of the game, to rate it.
class IAppRaterService : public Interface {
    INTERFACE()
    // Asks first. Null when it is not the time for that.
    virtual Ref<ITask> getRateUsTask() = 0;
    virtual void rateUs() = 0;
    virtual void init() = 0;
};

class AppRaterService : public Object {
    CLASS()
public:
    static inline Ref<IAppRaterService> instance;
};

class MobileAppRaterService : public Object, public virtual IAppRaterService {
    CLASS()
public:
    Ref<ITask> getRateUsTask() override;
    void rateUs() override;
    void init() override {}
    bool canShowReviewDialog();
};
