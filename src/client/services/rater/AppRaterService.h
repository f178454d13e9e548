#pragma once

#include "runtime/Runtime.h"

class ITask;

// Lets the player rate the game on its page in the store.
class IAppRaterService : public Interface {
    INTERFACE()
    // Returns a task that asks the player whether to rate the game, or null if this is not the time to ask.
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
