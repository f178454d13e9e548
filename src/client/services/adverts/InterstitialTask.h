#pragma once

#include "services/adverts/AdvertTask.h"

class Advert;

// An advert that fills the screen.
class InterstitialTask : public AdvertTask {
    CLASS()
public:
    explicit InterstitialTask(int id) : AdvertTask(id) {}
    void show();
    // Dispatched once after show(). The argument says whether the advert was shown.
    const Ref<Signal<bool>> completeSignal = make<Signal<bool>>();

protected:
    Ref<Advert> createAdvert() override;
    void onFailed(Text reason) override;

private:
    void end(bool wasShown);
};
