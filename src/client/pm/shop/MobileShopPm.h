#pragma once

#include "pm/shop/ShopPmBase.h"

class ApplicationLoginResponseMessage;

// The shop on phones and desktops. Outside of production, purchases cost no money. The same applies to testers who ask
// for it.
class MobileShopPm : public ShopPmBase {
    CLASS()
public:
    void performPurchase(Ref<PaymentAttempt> paymentAttempt) override;

    // Takes over the offers from the first login of each run, and requests their prices from the store.
    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
    Ref<List<Text>> storeProductIds() const;
};
