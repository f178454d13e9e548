/*
 * Takes over both references and stamps the attempt with the timer's value at its creation.
 */
#include "pm/shop/PaymentAttempt.h"

#include "com/kelvark/CoreUtils.h"
#include "data/dynamiccontent/PurchaseSession.h"

PaymentAttempt::PaymentAttempt(Ref<ProductOffer> product, Ref<PurchaseSession> purchaseSession)
    : product(std::move(product)), purchaseSession(std::move(purchaseSession)), dateCreated(CoreUtils::getTimer2())
{
}
