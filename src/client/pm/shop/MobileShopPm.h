#pragma once

#include "pm/shop/ShopPmBase.h"

class ApplicationLoginResponseMessage;

// The shop of phones and desktops. Outside production, and for a tester who asks for it, nothing costs money.
class MobileShopPm : public ShopPmBase {
    CLASS()
public:
    void performPurchase(Ref<PaymentAttempt> paymentAttempt) override;

    // The run's first login brings the offers, and the store is asked for their prices.
    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
    Ref<List<Text>> storeProductIds() const;
};
