#pragma once

#include "services/adverts/AdvertTask.h"
#include "services/adverts/InterstitialTask.h"
#include "services/adverts/RewardedVideoAdTask.h"

// Loads adverts in advance, so that the game can show them at once.
class IAdvertsService : public Interface {
    INTERFACE()
    virtual void init() = 0;
};

// Gives access to the adverts of the first of the game's two advert networks.
class AdvertsService : public Object {
    CLASS()
public:
    // The current service. Null until the first login.
    static inline Ref<IAdvertsService> instance;
};

class DummyAdvertsService : public Object, public virtual IAdvertsService {
    CLASS()
public:
    void init() override {}
};
